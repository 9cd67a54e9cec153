using Kr.Persistence;

namespace Kr.Content.World;

/// <summary>
/// Makes near tiles when they are asked for, on any thread, and keeps those that were wanted last: whoever drives to and fro along a border
/// does not have them made again and again.
/// </summary>
internal static class TileStore
{
    private const int Kept = 28;

    private static readonly Dictionary<Int2, Lazy<(Tile Tile, KrSceneNodeObject Data)>> tiles = [];

    /// <summary>The one that was asked for last is the last.</summary>
    private static readonly List<Int2> order = [];

    public static KrSceneNodeObject DataOf(Int2 index) => Find(index).Value.Data;

    public static Tile Get(Int2 index) => Find(index).Value.Tile;

    /// <summary>Makes the tiles that are seen first from a place.</summary>
    public static void Prepare(Vector3 place)
    {
        const float Near = 60;
        foreach (Int2 tile in WorldTiles.All)
            if (Tile.AreaOf(tile).DistanceTo(place.OnMap()) < Near) _ = Get(tile);
    }

    private static Lazy<(Tile Tile, KrSceneNodeObject Data)> Find(Int2 index)
    {
        lock (tiles)
        {
            order.Remove(index);
            order.Add(index);
            if (tiles.TryGetValue(index, out var known)) return known;
            if (order.Count > Kept)
            {
                tiles.Remove(order[0]);
                order.RemoveAt(0);
            }
            return tiles[index] = new(() => Make(index));
        }
    }

    private static (Tile, KrSceneNodeObject) Make(Int2 index)
    {
        Tile tile = Tile.Bake(Layout.Shared, index);
        return (tile, TileData.Of(index, tile));
    }
}
