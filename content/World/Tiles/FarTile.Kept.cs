/*
 * Writes the baked far tiles to a binary stream and reads them back. WriteAll and Read have to
 * keep the same order of fields, as nothing in between marks where one tile ends.
 */
using Kr.Content.Modelling;
using Kr.Engine;

namespace Kr.Content.World;

// Far tiles are kept from one start of the game to the next.
public sealed partial record FarTile
{
    internal static Dictionary<Int2, FarTile> ReadAll(BinaryReader file)
    {
        var tiles = new Dictionary<Int2, FarTile>();
        for (int left = file.ReadInt32(); left > 0; left--)
        {
            Int2 index = new(file.ReadInt32(), file.ReadInt32());
            tiles[index] = Read(file);
        }
        return tiles;
    }

    internal static void WriteAll(BinaryWriter file, Dictionary<Int2, FarTile> tiles)
    {
        file.Write(tiles.Count);
        foreach (var (index, tile) in tiles)
        {
            file.Write(index.x);
            file.Write(index.y);
            ModelFile.WriteMesh(file, tile.Land);
            ModelFile.WriteMesh(file, tile.Buildings);
            // The number of kinds isn't written. Read takes it from Stock.FarTrees, so a file only
            // fits a build with as many kinds in the same order; otherwise everything after the
            // first tile's trees is read from the wrong place.
            foreach (MeshCopy[] kind in tile.Trees) ModelFile.WriteArray(file, kind);
        }
    }

    private static FarTile Read(BinaryReader file)
    {
        Mesh land = ModelFile.ReadMesh(file, LandName);
        Mesh buildings = ModelFile.ReadMesh(file, BuildingsName);
        var trees = new MeshCopy[Stock.FarTrees.Length][];
        for (int kind = 0; kind < trees.Length; kind++) trees[kind] = ModelFile.ReadArray<MeshCopy>(file);
        return new(land, buildings, trees);
    }
}
