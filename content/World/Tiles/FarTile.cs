/*
 * Bakes the far view of one tile from the layout, and stores or restores such tiles. Bake lays a
 * coarse lattice of ground, puts road ribbons and bridges over it, then sorts the things standing
 * there into one mesh of buildings and lists of tree copies by kind. The saving methods pass the
 * same three parts through a binary stream, in the order in which the record declares them.
 */
using Kr.Content.World.TestTrack;

namespace Kr.Content.World;

/// <summary>The same 150 m from afar: coarse ground with ribbons for roads, all buildings in one mesh, and trees of a few cards.</summary>
/// <param name="Trees">For each of <see cref="Stock.FarTrees"/>.</param>
public sealed record FarTile(Mesh Land, Mesh Buildings, MeshCopy[][] Trees)
{
    /// <summary>
    /// Twenty squares across 150 m make each 7.5 m wide.
    /// </summary>
    private const int Squares = 20;

    private const string LandName = "far land", BuildingsName = "far buildings";

    public static FarTile Bake(Layout layout, Int2 index)
    {
        Oblong area = Tile.AreaOf(index);
        var lattice = new Lattice(layout.Ground, area, Squares);
        var land = new Mesher();
        var buildings = new Mesher();
        // Ground near a road is sunk by 0.35 m, because squares this coarse would otherwise poke
        // through the ribbons laid over it. Ribbon puts its lower strip at -0.1, which still
        // clears the sunken ground.
        int Vertex(in Knot k) => land.Add(k.Low - Vector3.UnitY * (k.Edges.Road is > -8 and < 7 ? 0.35f : 0), k.Normal,
            k.Edges.Road < 0 ? Cutter.Surface(k) : k.Edges.Paved < 0 ? new Spot(0, Gravel: 0.8f, Asphalt: 0.55f) : k.Cover);
        // Squares up to 19 also read knot x + 1 or z + 1, so the lattice needs 21 knots each way.
        for (int z = 0; z < Squares; z++)
            for (int x = 0; x < Squares; x++)
                land.Fan(Vertex(lattice[x, z]), Vertex(lattice[x, z + 1]), Vertex(lattice[x + 1, z + 1]), Vertex(lattice[x + 1, z]));
        lattice.AddSkirt(land);
        foreach (Roadway road in layout.Network.Roads) Ribbon(land, road, area);
        foreach (Bridges bridge in Bridges.On(layout.Network, area))
        {
            bridge.Deck(land, buildings, null, 10);
            // Bridge frames share the mesh of the buildings, so that mesh can have content in a
            // tile without a house.
            buildings.Append(bridge.Frame(coarse: true));
        }

        Thing[] things = [.. layout.Lots.Things.At(area.Middle), .. Greenery.On(layout, area)];
        foreach (Thing thing in things.Where(static t => t.Item.Role == Role.Building))
            buildings.Append(thing.Item.Distant, thing.Matrix, thing.Tint);
        MeshCopy[] StandIns(int kind) =>
            [.. from t in things where t.Item.StandIn.Size > 0 && t.Item.StandIn.Kind == kind
                select new MeshCopy(Matrix4x4.CreateScale(t.Item.StandIn.Size) * t.Matrix, t.Tint)];
        return new(land.Finish(LandName), buildings.Finish(BuildingsName), [.. Stock.FarTrees.Select((_, kind) => StandIns(kind))]);
    }

    private static void Ribbon(Mesher land, Roadway road, Oblong area)
    {
        const float Step = 8;
        // Pieces start at multiples of 8 m from the road's beginning, whatever the tile, so those
        // of neighbouring tiles meet. On a road of 20 m they start at 0, 8 and 16, and the last is
        // asked for up to 24.
        for (float from = 0; from < road.Line.Length; from += Step)
        {
            // The middle of a piece decides for all of it: one that crosses the tile's edge is
            // laid whole or not at all. Bridged pieces are left to Bridges.
            if (!area.Contains(road.Line.At(from + Step / 2)) || road.IsBridged(from + Step / 2)) continue;
            Section a = road.SectionAt(from), b = road.SectionAt(from + Step);
            void Lay(float near, float far, float up, Spot cover) =>
                land.Quad(road.PlaceAt(from, -near, up), road.PlaceAt(from + Step, -far, up), road.PlaceAt(from + Step, far, up),
                    road.PlaceAt(from, near, up), cover);
            Lay(a.Half, b.Half, 0.15f, road.Kind.IsLoose ? new(0, Gravel: 0.85f, Soil: 0.5f, Crop: 0.12f) : new(0, Asphalt: 1, Wet: 0.08f));
            // The wider strip lies 0.25 m below the road's own ribbon, which therefore covers its
            // middle and leaves only the sides in view.
            if (a.Kerb > 0.5f) Lay(a.Outer, b.Outer, -0.1f, new(0, Gravel: 0.8f, Asphalt: 0.55f));
        }
    }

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
            foreach (MeshCopy[] kind in tile.Trees) ModelFile.WriteArray(file, kind);
        }
    }

    /// <summary>
    /// Takes the parts in the order in which WriteAll puts them down. The mesh names come from the
    /// constants, not from the stream.
    /// </summary>
    private static FarTile Read(BinaryReader file)
    {
        Mesh land = ModelFile.ReadMesh(file, LandName);
        Mesh buildings = ModelFile.ReadMesh(file, BuildingsName);
        var trees = new MeshCopy[Stock.FarTrees.Length][];
        for (int kind = 0; kind < trees.Length; kind++) trees[kind] = ModelFile.ReadArray<MeshCopy>(file);
        return new(land, buildings, trees);
    }
}
