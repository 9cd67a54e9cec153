/*
 * Checks what ViewList.Fill picks for a view and how it groups that into batches and instances.
 * Each test puts things before a camera that is left where it was created, fills a list through
 * See or by hand, and reads the batches, the instances or SeesWater. Covered are the choice by
 * distance, shadow views, layers, water, things carried by a machine and the thinning of copies.
 */
using System.Numerics;
using Kr.Engine;
using Xunit;

namespace Engine.Tests;

public sealed class ViewListTests : EngineTest
{
    private static readonly Material material = new("World");

    /// <summary>
    /// The test framework makes a new object of this class for each case, so tests may change the
    /// bounds or surfaces of these meshes without touching other cases.
    /// </summary>
    private readonly Mesh near = Square("near"), far = Square("far");
    private readonly Camera camera = new SceneObject("Camera").Add<Camera>();

    /// <summary>
    /// One fixed level, so that the distances in the tests do not depend on settings that were in
    /// force before.
    /// </summary>
    public ViewListTests() => PictureSettings.Apply(PictureLevel.Medium);

    private static Mesh Square(string name)
    {
        var mesh = new Mesh(name) { Vertices = [new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)], Indices = [0, 1, 2, 0, 2, 3] };
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        return mesh;
    }

    /// <summary>
    /// Fills a new list on each call, so that the picture and the shadow of one scene can be
    /// compared without leftovers.
    /// </summary>
    private ViewList See(bool isShadow = false)
    {
        var list = new ViewList();
        list.Fill(new View(camera) { IsShadow = isShadow });
        return list;
    }

    /// <summary>
    /// FarDistance is 50 and EndDistance 100. At 20 the picture takes the near mesh but the shadow
    /// already the far one, at 60 both take the far one, at 120 nothing is drawn, and -20 lies
    /// behind the camera.
    /// </summary>
    [Theory]
    [InlineData(20, "near", "far")]
    [InlineData(60, "far", "far")]
    [InlineData(120, null, null)]
    [InlineData(-20, null, null)]
    public void DistanceDecidesWhichMeshIsDrawn(float away, string? seen, string? shadow)
    {
        new SceneObject("Thing") { Transform = { Position = new(0, 0, away) } }.Add<MeshRenderer>(r =>
        {
            r.Mesh = near;
            r.FarMesh = far;
            r.FarDistance = 50;
            r.EndDistance = 100;
            r.Material = material;
        });
        // Without a batch SingleOrDefault gives an empty Batch whose Mesh is null, which fits the
        // null in the cases. More than one batch would throw.
        Assert.Equal(seen, See().Batches.ToArray().SingleOrDefault().Mesh?.Name);
        Assert.Equal(shadow, See(isShadow: true).Batches.ToArray().SingleOrDefault().Mesh?.Name);
    }

    [Theory]
    [InlineData("World", 2, 1, true)]
    [InlineData("World", 0.02f, 1, false)]   // a plate that lies on the ground
    [InlineData("World", 2, 40, false)]   // a house
    [InlineData("Paving", 2, 1, false)]
    public void OnlyWhatStandsOnTheGroundDarkensIt(string surface, float height, float width, bool isFound)
    {
        new SceneObject("Thing") { Transform = { Position = new(0, 0, 30) } }.Add<MeshRenderer>(r =>
        {
            r.Mesh = near;
            // Only the bounds change while the vertices stay the same square, so it is the bounds
            // that decide about height and width.
            r.Mesh.Bounds = new(Vector3.Zero, new(width, height, width));
            r.Material = new Material(surface);
        });
        var list = new ViewList();
        list.Fill(new View(camera) { IsShadow = true, IsFromBelow = true });
        Assert.Equal(isFound, list.BatchCount == 1);
        // Each case still casts an ordinary shadow: what is left out is left out only for the view
        // from below.
        Assert.Single(See(isShadow: true).Batches.ToArray());
    }

    /// <summary>The picture is only mirrored where somebody sees it: that takes a pass of its own.</summary>
    [Theory]
    [InlineData(SurfaceKind.Water, 30, true)]
    [InlineData(SurfaceKind.Water, 90, false)]
    [InlineData(SurfaceKind.Water, -30, false)]
    [InlineData(SurfaceKind.Stone, 30, false)]
    public void WaterIsSeenFromNearBy(SurfaceKind kind, float away, bool isSeen)
    {
        // Water is marked on the vertices, not on the material, and the array needs one entry for
        // each vertex.
        near.Surfaces = [.. near.Vertices.Select(_ => new SurfaceVertex(kind))];
        new SceneObject("Pond") { Transform = { Position = new(0, 0, away) } }.Add<MeshRenderer>(r =>
        {
            r.Mesh = near;
            r.Material = material;
        });
        Assert.Equal(isSeen, See().SeesWater);
        // A shadow view must not report water, even where the picture does.
        Assert.False(See(isShadow: true).SeesWater);
    }

    [Fact]
    public void EqualThingsAreDrawnTogetherAndHiddenLayersNotAtAll()
    {
        for (int i = 0; i < 5; i++)
            new SceneObject("Thing") { Layer = i == 4 ? 9 : 0, Transform = { Position = new(i, 0, 10) } }.Add<MeshRenderer>(r =>
            {
                r.Mesh = near;
                r.Material = material;
            });
        // Clears bit 9 alone, which hides the fifth thing, the one with i = 4.
        camera.LayerMask = ~(1u << 9);
        ViewList seen = See();
        Assert.Equal(4, Assert.Single(seen.Batches.ToArray()).Count);
        // RowX.W is the x position. The values are sorted because the order of the instances
        // within a batch is not part of the rule.
        Assert.Equal([0f, 1, 2, 3], seen.Instances.ToArray().Select(i => i.RowX.W).Order());
    }

    /// <summary>Leaves that a machine carries keep their shape by what is opacity for ropes and mirrors: those weren't seen.</summary>
    [Theory, InlineData("World", 0), InlineData("Unlit", 1)]
    public void RopesOfAMachineAreNotClear(string shader, float expected)
    {
        new SceneObject("Thing") { Transform = { Position = new(0, 0, 10) } }.Add<MeshRenderer>(r =>
        {
            r.Mesh = near;
            r.Material = new Material(shader);
            r.IsCarried = true;
        });
        // For a carried thing the World material gets 0 in Tint.W, as the mark for leaves, while
        // Unlit must keep 1, since there the value is read as opacity.
        Assert.Equal(expected, Assert.Single(See().Instances.ToArray()).Tint.W);
    }

    /// <summary>Saplings on a parked truck had lost them while the player took them off with another machine.</summary>
    [Fact]
    public void Plants_on_a_machine_keep_their_leaves_whoever_drives_that()
    {
        PartedMesh truck = new SceneObject("Truck").Add<PartedMesh>();
        new SceneObject("Sapling") { Transform = { Position = new(0, 0, 10) } }.Add<MeshRenderer>(r =>
        {
            r.Mesh = near;
            r.Material = material;
            r.IsCarried = true;
            r.Carrier = truck;
        });
        // Having a Carrier must not take away the 0 that marks a carried plant.
        Assert.Equal(0, Assert.Single(See().Instances.ToArray()).Tint.W);
    }

    /// <summary>The earth in its bucket hung in the air.</summary>
    [Theory, InlineData(0.2f), InlineData(2)]
    public void What_lies_in_a_machine_fades_with_it(float shown)
    {
        // This machine has no parts of its own, so the single instance found below is the earth.
        PartedMesh whole = new SceneObject("Excavator").Add<PartedMesh>();
        whole.Shown = shown;
        new SceneObject("Earth") { Transform = { Position = new(0, 0, 10) } }.Add<MeshRenderer>(r =>
        {
            r.Mesh = near;
            r.Material = new Material("Fill");
            r.Carrier = whole;
        });
        // The value of the carrier is passed on as it is: 2 is not cut down to 1.
        Assert.Equal(shown, Assert.Single(See().Instances.ToArray()).Shown);
    }

    /// <summary>
    /// Up to ThinDistance all 8 copies are drawn, then their number falls evenly to none at
    /// EndDistance. At 75, halfway between 50 and 100, 4 of 8 are left.
    /// </summary>
    [Theory]
    [InlineData(10, 8)]
    [InlineData(50, 8)]
    [InlineData(75, 4)]
    [InlineData(101, 0)]
    public void CopiesThinOutTowardsTheirEnd(float away, int drawn)
    {
        new SceneObject("Meadow") { Transform = { Position = new(0, 0, away) } }.Add<MeshCopies>(c =>
        {
            c.Mesh = near;
            c.Material = material;
            c.ThinDistance = 50;
            c.EndDistance = 100;
            c.IsSmall = true;
            c.Set([.. Enumerable.Repeat(new MeshCopy(Matrix4x4.Identity), 8)]);
        });
        Assert.Equal(drawn, See().Batches.ToArray().Sum(b => b.Count));
    }
}
