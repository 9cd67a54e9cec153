/*
 * Checks the tree meshes in Stock: the far version must keep roughly the size of the near one with
 * at most half its indices, and avenue trees must leave the view of the shops open.
 */
using Kr.Content.World;
using Kr.Engine;

namespace Content.Tests;

public sealed class TreeTests
{
    /// <summary>Metres below which a driver sees shops and their signs; width of a crown that still shows the houses beside it.</summary>
    private const float ClearView = 4, Widest = 5.5f;

    public static TheoryData<string> BroadTrees =>
    [
        .. from item in Stock.All
            where item.Role == Role.Tree && item.StandIn is { Kind: 0, Size: > 0 }
            select item.Name,
    ];

    [Theory, MemberData(nameof(BroadTrees))]
    public void From_afar_a_tree_keeps_its_outline_for_a_fraction_of_the_triangles(string name)
    {
        const float Alike = 0.3f;
        Mesh near = Stock.Get(name).Look.Near, far = Stock.Get(name).Look.Far;
        Assert.InRange(far.Bounds.Size.X / near.Bounds.Size.X, 1 - Alike, 1 + Alike);
        Assert.InRange(far.Bounds.Size.Y / near.Bounds.Size.Y, 1 - Alike, 1 + Alike);
        Assert.InRange(far.Indices.Length, 1, near.Indices.Length / 2);
    }

    [Theory]
    [InlineData("StreetLime")]
    [InlineData("Plane")]
    public void Below_the_narrow_crowns_of_an_avenue_one_sees_the_shops(string name)
    {
        Mesh tree = Stock.Get(name).Look.Near;
        // Surfaces runs parallel to Vertices, so the index tells the leaves from the rest of the
        // tree, whose lower parts would spoil the minimum.
        float lowest = tree.Vertices.Where((_, i) => tree.Surfaces[i].Kind == SurfaceKind.Leaf).Min(static leaf => leaf.Y);
        Assert.InRange(lowest, ClearView, tree.Bounds.Max.Y / 2);
        Assert.InRange(MathF.Max(tree.Bounds.Size.X, tree.Bounds.Size.Z), 3, Widest);
    }
}
