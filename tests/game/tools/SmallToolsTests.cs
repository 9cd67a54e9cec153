/*
 * Tries four small helpers without a common fixture: the grouping of points, the drawing of a
 * shape along a curve, a movable object and the names of gears. The scene tests make their own
 * objects and clear them away, as the game loop and the scene outlive a test.
 */
using System.Numerics;
using Kr;
using Kr.Deprecated;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

public sealed class SmallToolsTests
{
    [Fact]
    public void SortsPointsIntoGroups()
    {
        Vector2[] points = [new(0, 0), new(10, 9), new(1, 1), new(0, 1), new(9, 10), new(10, 10)];
        int[] groups = KMeansDemo.ClusterVector2(points, 2);
        // The numbers of the groups are not fixed, so the test compares members with each other:
        // points 0, 2 and 3 lie near the origin, 1, 4 and 5 near (10, 10).
        Assert.Equal(groups[0], groups[2]);
        Assert.Equal(groups[0], groups[3]);
        Assert.All(new[] { 4, 5 }, i => Assert.Equal(groups[1], groups[i]));
        Assert.NotEqual(groups[0], groups[1]);
        Assert.Equal([0], KMeansDemo.ClusterVector2([Vector2.One], 3));
    }

    [Fact]
    public void DrawsAShapeAlongACurve()
    {
        var start = new SceneObject("Start");
        var end = new SceneObject("End");
        end.Transform.Position = new(0, 0, 4);
        var curve = new Kr.Deprecated.KrBezier { startPoint = start, endPoint = end };
        OrientedPoint[] path = curve.GetPath(2);
        Assert.Equal((start.Transform.Position, end.Transform.Position), (path[0].pos, path[1].pos));

        var shape = new KrRopeRenderer.Shape2D
        {
            verts2D = [new(0, 0), new(1, 0), new(0, 1)], normals2D = [-Vector2.One, Vector2.UnitX, Vector2.UnitY], us = [0, 0.5f, 1],
            lines = [0, 1, 1, 2],
        };
        Mesh rope = KrRopeRenderer.Extrude(new Mesh(), shape, path);
        // Two path points times three shape points give 6 vertices. One stretch times two lines,
        // each of two triangles, gives 12 indices.
        Assert.Equal((6, 12), (rope.Vertices.Length, rope.Indices.Length));
        // The second ring begins at vertex 3, so the first line's quad is 0, 1, 4, 3, cut into two
        // triangles.
        Assert.Equal([3, 0, 1, 1, 4, 3], rope.Indices[..6]);
        start.Destroy();
        end.Destroy();
    }

    /// <summary>
    /// Without movement the height stays at 0.25 although the position is 5. Both moving modes
    /// swing 0.1 to either side of that.
    /// </summary>
    [Theory]
    [InlineData(MovableObject.AutoMovement.None, 0.25f, 0.25f)]
    [InlineData(MovableObject.AutoMovement.Sine, 0.15f, 0.35f)]
    [InlineData(MovableObject.AutoMovement.Triangle, 0.15f, 0.35f)]
    public void MovesAnObjectWithinItsLimits(MovableObject.AutoMovement mode, float low, float high)
    {
        GameLoop.Reset();
        var thing = new SceneObject("Board");
        thing.Add<MovableObject>(board =>
        {
            board.position = 5;
            board.autoMode = mode;
        });
        float lowest = float.MaxValue;
        float highest = float.MinValue;
        for (int i = 0; i < 150; i++)
        {
            GameLoop.Frame(Clock.Step);
            GameLoop.EndFrame();
            // The first frames are left out, so that the start does not count as a limit.
            if (i < 5) continue;
            lowest = MathF.Min(lowest, thing.Transform.Position.Y);
            highest = MathF.Max(highest, thing.Transform.Position.Y);
        }
        Assert.Equal(low, lowest, 0.01f);
        Assert.Equal(high, highest, 0.01f);
        thing.SetActive(false);
        // Switching the object off has to put it back to its height of zero.
        Assert.Equal(0, thing.Transform.Position.Y);
        GameLoop.Reset();
    }

    [Theory]
    [InlineData(3, "3")]
    [InlineData(0, "N")]
    [InlineData(-1, "R")]
    [InlineData(-2, "R2")]
    public void NamesGears(int gear, string name) => Assert.Equal(name, KrVehicleTelemetry.GetGearStr(gear));
}
