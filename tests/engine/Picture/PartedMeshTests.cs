/*
 * Checks how a PartedMesh puts several renderers into one draw. Join merges the part meshes into
 * one whole mesh, Set ties the renderers to it, and ViewList.Fill then gives one batch per thing,
 * with one instance per part in the order of the parts. The tests read the positions back from the
 * W of the instance rows. A part that is switched off keeps its slot, filled with zeros.
 */
using System.Numerics;
using Kr.Engine;
using Xunit;

namespace Engine.Tests;

public sealed class PartedMeshTests : EngineTest
{
    private static readonly Material parts = new("Parts"), world = new("World");

    /// <summary>A thing of three parts side by side; the last one is switched off.</summary>
    private static PartedMesh Create(Mesh whole, Mesh triangle, float away)
    {
        var root = new SceneObject("Thing") { Transform = { Position = new(0, 0, away) } };
        MeshRenderer[] renderers = [.. Enumerable.Range(0, 3).Select(i =>
        {
            var part = new SceneObject($"Part {i}", root);
            // The parts stand at x = -1, 0 and 1, and the RowX check in the second test counts on
            // that.
            part.Transform.LocalPosition = new(i - 1, 0, 0);
            return part.Add<MeshRenderer>(r =>
            {
                r.Mesh = triangle;
                r.Material = world;
            });
        })];
        renderers[2].Enabled = false;
        return root.Add<PartedMesh>(p =>
        {
            p.Material = parts;
            p.Set(renderers, whole, whole);
        });
    }

    private static Mesh Triangle()
    {
        var triangle = new Mesh("triangle")
        {
            Vertices = [new(0, 0, 0), new(0, 1, 0), new(1, 0, 0)], Normals = new Vector3[3], Colors = new Color32[3],
            Surfaces = new SurfaceVertex[3], Indices = [0, 1, 2],
        };
        triangle.RecalculateBounds();
        return triangle;
    }

    [Fact]
    public void AThingAtRestIsLookedAtAgainWhenItIsMovedOrHiddenAsAWhole()
    {
        Mesh triangle = Triangle(), whole = new("whole");
        PartedMesh.Join([triangle, triangle, triangle], whole);
        PartedMesh thing = Create(whole, triangle, 10);
        thing.IsStill = true;
        var view = new View(new SceneObject("Camera").Add<Camera>());
        var seen = new ViewList();
        // The third part is off, so its place is all zeros and its depth reads 0 instead of 10.
        Assert.Equal([10f, 10, 0], Depths());
        thing.Object.Transform.Position = new(0, 0, 12);
        Assert.Equal([12f, 12, 0], Depths());
        thing.Parts[1].Enabled = false;
        Assert.Equal([12f, 0, 0], Depths());
        thing.Parts[1].Enabled = true;
        // The thing stops being still before a single part is moved. While it is still, the test
        // only asks that moving the whole or switching a part is noticed.
        thing.IsStill = false;
        thing.Parts[1].Transform.LocalPosition = new(0, 0, 3);
        // The root stands at 12 and the part 3 further on, which makes 15.
        Assert.Equal([12f, 15, 0], Depths());

        float[] Depths()
        {
            seen.Fill(view);
            Batch batch = Assert.Single(seen.Batches.ToArray());
            return [.. seen.Instances.Slice(batch.First, batch.Count).ToArray().Select(static part => part.RowZ.W)];
        }
    }

    [Fact]
    public void EachThingIsOneDrawWithAPlaceForEveryPart()
    {
        Mesh triangle = Triangle();
        var whole = new Mesh("whole");
        PartedMesh.Join([triangle, triangle, triangle], whole);
        // Join writes the number of the part into Uv.X of each of its vertices, and shifts the
        // indices by the vertices before them, here by 3 for each part.
        Assert.Equal([0f, 0, 0, 1, 1, 1, 2, 2, 2], whole.Uv.Select(uv => uv.X));
        Assert.Equal([0, 1, 2, 3, 4, 5, 6, 7, 8], whole.Indices);

        PartedMesh near = Create(whole, triangle, 10), far = Create(whole, triangle, 20);
        var view = new View(new SceneObject("Camera").Add<Camera>());
        var seen = new ViewList();
        seen.Fill(view);
        Assert.Equal(2, seen.BatchCount);
        foreach (Batch batch in seen.Batches)
        {
            // A batch has to begin at a multiple of Instance.Step, so there may be unused
            // instances between one thing and the next. Read through First and Count, never
            // straight through.
            Assert.Equal(0, batch.First % Instance.Step);
            ReadOnlySpan<Instance> places = seen.Instances.Slice(batch.First, batch.Count);
            float away = places[0].RowZ.W;
            Assert.Equal([new(1, 0, 0, -1), new(1, 0, 0, 0), default], places.ToArray().Select(p => p.RowX));
            Assert.Contains(away, new[] { 10f, 20f });
        }

        far.Object.Destroy();
        // With the PartedMesh off, its renderers draw themselves again with their own triangle and
        // material.
        near.Enabled = false;
        Frame();
        seen.Fill(view);
        Assert.Equal(2, Assert.Single(seen.Batches.ToArray()).Count);   // the two parts that are on, as copies of one mesh
    }
}
