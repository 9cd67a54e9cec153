using System.IO.Compression;
using Kr.Persistence;

namespace Kr.Scene.Terrain;

public sealed partial class KrTerrain
{
    public const string PATH = "TerrainData/", FILE_EXTENSION = ".td", BACKUP_EXTENSION = ".backup", FILE_PREFIX = "gr_";

    /// <summary>The file of a cell as it was delivered, among the streaming assets.</summary>
    public static string GetFilePath(int indexX, int indexY) => PATH + GetFileName(indexX, indexY);

    public static string GetFileName(int x, int y) => $"{FILE_PREFIX}{x}_{y}{FILE_EXTENSION}";

    /// <summary>Writes the whole stack. It belongs to the saved game as soon as the game is saved.</summary>
    /// <param name="saveAsBackup">Keeps it beside the cell's own file, to go back to.</param>
    public void SaveHeightData(bool saveAsBackup)
    {
        if (!isBaseTerrain)
        {
            Log.Warning("Can't serialize data of a terrain that is not a base terrain.");
            return;
        }
        if (KrProfileManager.ActiveFiles is not { } files) return;
        string name = cargoComponent
            ? Path.GetFileName(cargoComponent.GetVehicleTerrainProfilePath()!)
            : GetFileName(terrainIndex.x, terrainIndex.y);
        files.Write(saveAsBackup ? name + BACKUP_EXTENSION : name, stream => KrTerrainFile.Write(stream, this, CompressionLevel.Fastest));
        if (saveAsBackup) return;
        for (KrTerrain? layer = this; layer; layer = layer.overlyingTerrain) layer.currentTerrainState &= ~TerrainDataStates.MODIFIED;
    }

    /// <summary>A bed that has never been loaded has no file: its floor is flat.</summary>
    private BinaryReader? CreateHeightReaderForVehichleTerrain() =>
        Manager.OpenProfileFile(Path.GetFileName(cargoComponent!.GetVehicleTerrainProfilePath()), encodedColorArray.Length) ??
        KrTerrainManager.OpenDeliveredFile(cargoComponent.GetVehicleComponentTerrainPath(), encodedColorArray.Length);

    /// <summary>Takes this layer from a file, and those above it if there are any.</summary>
    private bool Read(BinaryReader reader)
    {
        try
        {
            if (isBaseTerrain) groundType = (GroundType)reader.ReadByte();
            FindFlow();
            KrTerrainFile.ReadTexels(reader, encodedColorArray);
            volume = 0;
            foreach (ref KrEncodedTerrainDataValue texel in encodedColorArray.AsSpan()) volume += texel.height;
            if (reader.BaseStream.Position < reader.BaseStream.Length) CreateLayer((GroundType)reader.ReadByte(), reader);
            return true;
        }
        catch (IOException e)
        {
            Log.Error($"Restoring terrain {this} failed. {e.Message}");
            return false;
        }
    }
}
