/*
 * Tests the debug meshes, the line drawing and the nested stopwatch. Mesh checks rely on counts
 * and geometry, so they hold for either winding as long as it is the same throughout.
 */
using Kr;
using Kr.Debugging;
using Kr.Engine;
using System.Numerics;

namespace Game.Tests;

public sealed class DebugShapesTests
{
    [Fact]
    public void BuildsCubesAndBalls()
    {
        var creator = new MeshCreator();
        Mesh cube = creator.CreateCube(0);
        Assert.Equal((24, 12 * 3), (cube.Vertices.Length, cube.Indices.Length));
        // One subdivision gives 3 * 3 vertices on each of six faces, 54, against 2 * 2 * 6 = 24
        // without.
        Assert.Equal(54, creator.CreateCube(1).Vertices.Length);
        for (int i = 0; i < cube.Indices.Length; i += 3)
        {
            Vector3 a = cube.Vertices[cube.Indices[i]];
            Vector3 b = cube.Vertices[cube.Indices[i + 1]];
            Vector3 c = cube.Vertices[cube.Indices[i + 2]];
            // The cube is centred on the origin, so the sum of the corners points outward through
            // the triangle.
            Vector3 outward = a + b + c;
            Assert.True(Vector3.Dot(Vector3.Cross(b - a, c - a), outward) * FrontSide(cube) > 0, $"triangle {i / 3} looks outward");
        }

        Mesh ball = creator.CreateSphere(3);
        // 12 triangles of a cube, split into four three times: 12 * 64 = 768.
        Assert.Equal(768 * 3, ball.Indices.Length);
        Assert.All(ball.Vertices, static place => Assert.Equal(1, place.Length(), 4));
        Assert.All(ball.Tangents, static tangent => Assert.False(float.IsNaN(tangent.X)));
    }

    [Fact]
    public void TemporaryLinesReplaceEachOther()
    {
        var mesh = new Mesh();
        Vector3[] quad = KrDebugDraw.MakeQuad(Vector3.UnitX, new(1, 0, 2), 0.5f);
        Assert.Equal(0.5f, Vector3.Distance(quad[0], quad[1]), 4);
        KrDebugDraw.AddLine(mesh, quad, tmp: true);
        KrDebugDraw.AddLine(mesh, quad, tmp: true);
        Assert.Equal((4, 6), (mesh.Vertices.Length, mesh.Indices.Length));
        KrDebugDraw.AddLine(mesh, quad, tmp: false);
        Assert.Equal((8, 12), (mesh.Vertices.Length, mesh.Indices.Length));
        // The pattern 0, 1, 2, 1, 3, 2 of a quad, moved on by the four vertices already there.
        Assert.Equal([4, 5, 6, 5, 7, 6], mesh.Indices[6..]);
    }

    [Fact]
    public void TimesSectionsWithinSections()
    {
        using var outer = new KrStopwatchProfiler();
        using var inner = new KrStopwatchProfiler();
        outer.Start();
        // A section may be started again while it runs; each Start counts as a call and needs its
        // own Stop, innermost first.
        outer.Start();
        inner.Start();
        Thread.Sleep(5);
        inner.Stop();
        outer.Stop();
        outer.Stop();
        Assert.Equal(2, outer.NumberOfCalls);
        Assert.Equal(outer.ElapsedMilliseconds - inner.ElapsedMilliseconds, outer.ElapsedMillisecondsSelf, 3);
        Assert.Null(KrStopwatchProfiler.ProfilerStack.Peek());
    }

    /// <summary>1 where fronts run one way round, -1 where they run the other.</summary>
    private static float FrontSide(Mesh mesh) => Vector3.Dot(mesh.Normals[mesh.Indices[0]], new(0, 0, 1)) > 0
        ? MathF.Sign(Vector3.Cross(mesh.Vertices[mesh.Indices[1]] - mesh.Vertices[mesh.Indices[0]],
            mesh.Vertices[mesh.Indices[2]] - mesh.Vertices[mesh.Indices[0]]).Z)
        : 0;
}
