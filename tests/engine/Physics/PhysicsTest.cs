using System.Numerics;
using Kr.Engine;

namespace Engine.Tests;

/// <summary>
/// An empty world with a few quick ways to fill it. Nothing is at the origin by accident: every test places what it needs.
/// </summary>
public abstract class PhysicsTest : IDisposable
{
    protected PhysicsTest() => GameLoop.Reset();

    public void Dispose()
    {
        GameLoop.Reset();
        GC.SuppressFinalize(this);
    }

    protected static Vector3 V(float x, float y, float z) => new(x, y, z);

    protected static void Steps(int count)
    {
        for (int i = 0; i < count; i++)
        {
            GameLoop.Frame(Clock.Step);
            GameLoop.EndFrame();
        }
    }

    /// <summary>A static box of 1 m or another size.</summary>
    protected static BoxCollider Box(Vector3 at, Vector3? size = null, int layer = 0, bool trigger = false, SceneObject? parent = null)
    {
        var o = new SceneObject("box", parent) { Layer = layer };
        if (parent == null) o.Transform.Position = at; else o.Transform.LocalPosition = at;
        return o.Add<BoxCollider>(b =>
        {
            b.Size = size ?? Vector3.One;
            b.IsTrigger = trigger;
        });
    }

    /// <summary>A box with a body of its own.</summary>
    protected static Body Block(Vector3 at, float mass = 1, Vector3? size = null, int layer = 0, bool trigger = false,
        bool kinematic = false, SceneObject? parent = null) =>
        Box(at, size, layer, trigger, parent).Object.Add<Body>(b =>
        {
            b.Mass = mass;
            b.IsKinematic = kinematic;
        });

    /// <summary>Four cells of level ground around a point.</summary>
    protected static List<GroundCollider> Flat(float height = 0, int perEdge = 17)
    {
        var cells = new List<GroundCollider>();
        for (int i = 0; i < 4; i++)
        {
            var o = new SceneObject("ground");
            o.Transform.Position = V(i % 2 * 25 - 25, 0, i / 2 * 25 - 25);
            GroundCollider cell = o.Add<GroundCollider>();
            cell.SetHeights(Enumerable.Repeat(height, perEdge * perEdge).ToArray());
            cells.Add(cell);
        }
        return cells;
    }

    protected static void Near(Vector3 expected, Vector3 actual, float within) =>
        Assert.True(Vector3.Distance(expected, actual) <= within, $"expected {expected}, was {actual}");
}
