namespace Kr.Persistence;

// Tiles as they look from afar. The far world has all of them in memory and shows them by itself; these are the ones that the grid covers.
public sealed partial class KrPersistenceManager
{
    /// <summary>A tile's ground from afar.</summary>
    public sealed record MeshTileCoordWrapper(Mesh mesh, Int2 coord);

    private readonly List<Int2> lowResDrawCoords = [];
    private readonly Dictionary<Int2, Mesh> lowResMeshs = new(80);
    private readonly List<MeshTileCoordWrapper> lowResIterationList = [];

    /// <summary>Tiles of the grid that are shown as from afar, because nothing near is drawn there.</summary>
    public static List<Int2> LowResDrawCoords => Instance.lowResDrawCoords;

    /// <summary>The near ground of the tile has gone, or has come to be seen.</summary>
    internal void SetLowResActive(Int2 tile, bool value)
    {
        bool hasChanged = value ? lowResDrawCoords.AddIfNotContained(tile) : lowResDrawCoords.RemoveBySwap(tile);
        if (hasChanged && farWorld is not null) farWorld.ShowGround(tile, value);
    }

    private void LoadLowResMesh(Int2 tile)
    {
        if (lowResMeshs.ContainsKey(tile) || Resources.Load<Mesh>(LowResPathOf(tile)) is not { } mesh) return;
        lowResMeshs[tile] = mesh;
        lowResIterationList.Add(new(mesh, tile));
        lowResDrawCoords.AddIfNotContained(tile);
    }

    private void UnloadLowRes(Int2 tile)
    {
        if (!lowResMeshs.Remove(tile, out Mesh? mesh)) return;
        int index = lowResIterationList.FindIndex(entry => ReferenceEquals(entry.mesh, mesh));
        lowResIterationList.RemoveAtBySwap(index);
        lowResDrawCoords.RemoveBySwap(tile);
        Resources.Release<Mesh>(LowResPathOf(tile));
    }

    private static string LowResPathOf(Int2 tile) => $"_LowResTiles/LRT_{tile.x}_{tile.y}";
}
