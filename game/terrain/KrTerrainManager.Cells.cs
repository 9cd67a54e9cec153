using System.Diagnostics.CodeAnalysis;
using Kr.FileSystem;
using Kr.Localization;
using Kr.Persistence;

namespace Kr.Scene.Terrain;

public sealed partial class KrTerrainManager
{
    private const int GridSlots = 255 * 255;

    /// <summary>The lowest layers of the loaded cells by <see cref="GetTerrainId"/>.</summary>
    public static KrTerrain?[] terrainGrid = new KrTerrain?[GridSlots];

    public static HashSet<int> terrainGridIds = [];

    /// <summary>The ids are unique within the world: from 3.2 km west and south of its middle to as far east and north.</summary>
    public static int GetTerrainId(int x, int y) => x + 127 << 8 & 0xFF00 | y + 127 & 0xFF;

    public static Int2 GetTerrainIndices(Vector3 worldPosition) =>
        new((int)MathF.Floor(worldPosition.X / SITE_TERRAIN_SIZE), (int)MathF.Floor(worldPosition.Z / SITE_TERRAIN_SIZE));

    private static bool IsInWorld(int x, int y) => x is >= -127 and <= 126 && y is >= -127 and <= 128;

    /// <summary>
    /// Makes the cell that begins at (25 x, 25 y); one that is there already is dropped unsaved. It takes the shape that the player left,
    /// otherwise the delivered one, otherwise it is flat.
    /// </summary>
    /// <param name="orientation">Degrees by which the site's mission data is turned: 0, 90, 180 or 270.</param>
    /// <param name="planar">There is no delivered shape.</param>
    /// <param name="fromBackup">Takes the copy that was kept when a mission began.</param>
    /// <returns>The lowest layer. Those above it come and go.</returns>
    public KrTerrain LoadTerrain(int x, int y, int orientation, bool planar, GroundType groundType, float baseHeight, bool fromBackup)
    {
        if (!IsInWorld(x, y)) throw new ArgumentOutOfRangeException(nameof(x), $"The world has no cell {x}, {y}.");
        UnLoadTerrain(x, y, false);
        KrTerrain cell = KrTerrain.CreateInstance(Object);
        int id = GetTerrainId(x, y);
        terrainGrid[id] = cell;
        terrainGridIds.Add(id);
        using BinaryReader? reader = GetHeightReader(x, y, fromBackup, planar);
        cell.Init(new(SITE_TERRAIN_SIZE), new(SITE_TERRAIN_TEXTURE_SIZE, SITE_TERRAIN_TEXTURE_SIZE), new(x, y), orientation,
            groundType, planar, baseHeight, null, reader, null);
        if (fromBackup) cell.MarkAsChanged(); // the file still holds what the player has gone back from
        return cell;
    }

    public void UnLoadTerrain(int x, int y, bool save)
    {
        int id = GetTerrainId(x, y);
        if (!IsInWorld(x, y) || !terrainGridIds.Remove(id)) return;
        KrTerrain? cell = terrainGrid[id];
        terrainGrid[id] = null;
        if (!cell) return;
        if (save) cell.SaveHeightData(false);
        cell.Unload(true);
    }

    public void SaveTerrain(int id, bool asBackup)
    {
        KrTerrain? cell = (uint)id < GridSlots ? terrainGrid[id] : null;
        if (cell) cell.SaveHeightData(asBackup);
    }

    public static bool GetStaticTerrainAtIndex(int indexX, int indexY, [NotNullWhen(true)] out KrTerrain? terrain)
    {
        terrain = GetStaticTerrainAtIndex(indexX, indexY);
        return terrain;
    }

    /// <summary>The top layer of a cell; null when it is not loaded.</summary>
    public static KrTerrain? GetStaticTerrainAtIndex(int indexX, int indexY)
    {
        if (!IsInWorld(indexX, indexY)) return null;
        KrTerrain? cell = terrainGrid[GetTerrainId(indexX, indexY)];
        return cell ? cell.TopTerrain : null;
    }

    /// <summary>Opens what a cell begins with; null when that is flat ground.</summary>
    private BinaryReader? GetHeightReader(int x, int y, bool fromBackup, bool planar)
    {
        const int Texels = SITE_TERRAIN_TEXTURE_SIZE * SITE_TERRAIN_TEXTURE_SIZE;
        string name = KrTerrain.GetFileName(x, y), backup = name + KrTerrain.BACKUP_EXTENSION;
        bool exists = KrProfileManager.ActiveFiles is { } files && files.Exists(fromBackup ? backup : name);
        if (OpenProfileFile(fromBackup ? backup : name, Texels) is { } edited) return edited;
        if (exists && !fromBackup && OpenProfileFile(backup, Texels) is { } before) return before;
        if (planar) return null;
        if (OpenDeliveredFile(KrTerrain.GetFilePath(x, y), Texels) is { } delivered) return delivered;
        Log.Error($"Terrain source data was not found. Filename '{KrTerrain.GetFilePath(x, y)}'.");
        return null;
    }

    /// <summary>
    /// Opens one of the player's files; null when there is none or nothing of it can be used. A damaged one is set aside, and it or one
    /// that got lost gives way to the newest sound version that the backups of the company hold.
    /// </summary>
    internal BinaryReader? OpenProfileFile(string? name, int texels)
    {
        if (name is null || KrProfileManager.ActiveFiles is not { } files || files.WasDeleted(name)) return null;
        bool exists = files.Exists(name);
        BinaryReader? rest = null;
        if (exists)
        {
            using (Stream stream = files.OpenRead(name)!) rest = KrTerrainFile.Open(stream, texels, out exists);
            if (exists) return rest;
            Log.Error($"Failed loading Terrain on first attempt. {name} is damaged; a copy is kept as {name}.damaged.");
            using Stream damaged = files.OpenRead(name)!;
            files.Write(name + ".damaged", damaged.CopyTo);
        }
        if (TakeOlderVersion(files, name, texels) is { } older)
        {
            KrAdministration.TellRestoreError(KrText.restoreError_groundRestored);
            return older;
        }
        if (files.Exists(name)) KrAdministration.TellRestoreError(KrText.restoreError_groundLost);
        return rest;
    }

    /// <summary>The version that is found becomes the file again with the next save.</summary>
    private static BinaryReader? TakeOlderVersion(KrSlotFiles files, string name, int texels)
    {
        foreach (byte[] older in KrSerializableObjectManager.ReadOlderVersions(name))
        {
            BinaryReader? reader = KrTerrainFile.Open(new MemoryStream(older), texels, out bool isWhole);
            if (!isWhole) continue;
            files.Write(name, stream => stream.Write(older));
            return reader;
        }
        return null;
    }

    internal static BinaryReader? OpenDeliveredFile(string name, int texels)
    {
        if (!KrFileManager.StreamingFileExists(name)) return null;
        using Stream? stream = KrFileManager.GetStreamFromStreamingAssetsWithoutKeepingStream(name);
        return stream is null ? null : KrTerrainFile.Open(stream, texels, out _);
    }

    /// <summary>Forgets what the player did to a cell; false when that was nothing.</summary>
    public bool DeleteTerrainFromProfile(int x, int y) => DeleteFile(KrTerrain.GetFileName(x, y));

    public static bool HasBackup(int x, int y) =>
        KrProfileManager.ActiveFiles is { } files && files.Exists(KrTerrain.GetFileName(x, y) + KrTerrain.BACKUP_EXTENSION);

    public void DeleteBackup(int x, int y) => DeleteFile(KrTerrain.GetFileName(x, y) + KrTerrain.BACKUP_EXTENSION);

    /// <summary>Forgets the load of a bed, given by the path of its file.</summary>
    public bool DeleteVehicleTerrainFromProfile(string path) => DeleteFile(Path.GetFileName(path));

    private static bool DeleteFile(string name)
    {
        if (KrProfileManager.ActiveFiles is not { } files || !files.Exists(name)) return false;
        try { files.Delete(name); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, name); // the disk is full: an old file that stays does less harm than a game that stops
            return false;
        }
        return true;
    }
}
