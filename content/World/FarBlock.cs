/*
 * Holds ground and trees twice, merged for the whole block and separately for each tile, and
 * switches between the two; buildings exist only by tile. ShowGround and ShowThings each keep a
 * set of hidden tiles: while it is empty the merged object shows, otherwise the single ones of the
 * tiles not in it.
 */
using Kr.Content.World.TestTrack;

namespace Kr.Content.World;

/// <summary>
/// Some far tiles side by side. While all of them are seen from afar they are drawn together, for one by one they would be a thousand draw
/// calls; next to the player each is drawn or hidden alone.
/// </summary>
internal sealed class FarBlock
{
    private const int Across = 3;

    private const float TreesCoarseFrom = 650;

    private sealed record Part(SceneObject Ground, SceneObject Trees, SceneObject Buildings);

    private readonly Dictionary<Int2, Part> parts = [];
    private readonly HashSet<Int2> withoutGround = [], withoutThings = [];
    private readonly SceneObject wholeGround, wholeTrees;

    public FarBlock(SceneObject parent, Dictionary<Int2, FarTile> tiles)
    {
        var root = new SceneObject("Block", parent);
        wholeGround = Distance.Show(root,
            tiles.Values.Aggregate(new Mesher(), static (all, tile) => all.Append(tile.Land)).Finish("far land"), Land.Material).Object;
        wholeTrees = Grow(root, tiles.Values);
        foreach (var (index, tile) in tiles)
        {
            SceneObject ground = Distance.Show(root, tile.Land, Land.Material).Object, trees = Grow(root, [tile]);
            // Both sets start empty, so the merged objects show and the single ones must not be
            // drawn over them.
            ground.SetActive(false);
            trees.SetActive(false);
            parts[index] = new(ground, trees, Distance.Show(root, tile.Buildings, Models.Material).Object);
        }
    }

    /// <summary>
    /// Rounds down, not towards zero: tiles -3 to -1 belong to block -1, and 0 to 2 to block 0.
    /// </summary>
    public static Int2 Of(Int2 tile) => new((int)MathF.Floor((float)tile.x / Across), (int)MathF.Floor((float)tile.y / Across));

    public void ShowGround(Int2 tile, bool isShown)
    {
        // Remove and Add return false if nothing changes, so a repeated call ends here.
        if (isShown ? !withoutGround.Remove(tile) : !withoutGround.Add(tile)) return;
        wholeGround.SetActive(withoutGround.Count == 0);
        foreach (var (index, part) in parts) part.Ground.SetActive(withoutGround.Count > 0 && !withoutGround.Contains(index));
    }

    /// <summary>
    /// The tile must be one of this block, or the lookup of its part throws.
    /// </summary>
    public void ShowThings(Int2 tile, bool isShown)
    {
        if (isShown ? !withoutThings.Remove(tile) : !withoutThings.Add(tile)) return;
        parts[tile].Buildings.SetActive(isShown);
        wholeTrees.SetActive(withoutThings.Count == 0);
        foreach (var (index, part) in parts) part.Trees.SetActive(withoutThings.Count > 0 && !withoutThings.Contains(index));
    }

    private static SceneObject Grow(SceneObject root, IEnumerable<FarTile> tiles)
    {
        var trees = new SceneObject("Trees", root);
        for (int kind = 0; kind < Stock.FarTrees.Length; kind++)
        {
            MeshCopy[] copies = [.. tiles.SelectMany(tile => tile.Trees[kind])];
            // A kind without copies is skipped, but the parent is returned even when empty, so
            // callers can switch it.
            if (copies.Length > 0) Distance.Grow(trees, kind, copies, TreesCoarseFrom);
        }
        return trees;
    }
}
