/*
 * Uses the garbage collector to check that a renderer drops its reference to a mesh once Mesh is
 * null. A helper shows and clears the mesh, and hands back only a weak reference, which must be
 * dead after a collection.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Kr.Engine;
using Xunit;

namespace Engine.Tests;

public sealed class MeshRendererTests : EngineTest
{
    /// <summary>Renderers are lent out again and again, and many wait for a long time.</summary>
    [Fact]
    public void ARendererLetsGoOfAMeshThatItDoesNotShowAnyMore()
    {
        MeshRenderer renderer = new SceneObject("Renderer").Add<MeshRenderer>();
        WeakReference shown = Show(renderer);
        GC.Collect();
        Assert.False(shown.IsAlive);
    }

    /// <summary>
    /// Not inlined, because a mesh held in a local of the test itself could still be alive when the
    /// collection runs.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference Show(MeshRenderer renderer)
    {
        var mesh = new Mesh("triangle") { Vertices = [Vector3.Zero, Vector3.UnitX, Vector3.UnitY], Indices = [0, 1, 2] };
        renderer.Mesh = mesh;
        Assert.True(renderer.Place.W > 0, "it has been looked at, as for each picture");
        renderer.Mesh = null;
        return new(mesh);
    }
}
