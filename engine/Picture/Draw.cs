using System.Numerics;

namespace Kr.Engine;

/// <summary>Draws that last one frame.</summary>
public static class Draw
{
    internal readonly record struct Call(Mesh Mesh, Matrix4x4 At, Material Material, int Layer, ShaderValues? Values, ShadowCasting Shadows,
        Camera? OnlyFor, Color Tint);

    private static readonly List<Call> calls = [];
    private static int frame;

    /// <summary>Shows a mesh in this frame, to all cameras or to one.</summary>
    public static void Mesh(Mesh mesh, in Matrix4x4 at, Material material, int layer = 0, ShaderValues? values = null,
        ShadowCasting shadows = ShadowCasting.On, Camera? onlyFor = null, Color? tint = null)
    {
        Forget();
        calls.Add(new Call(mesh, at, material, layer, values, shadows, onlyFor, tint ?? Color.White));
    }

    /// <summary>The draws of the present game frame.</summary>
    internal static ReadOnlySpan<Call> Calls
    {
        get
        {
            Forget();
            return System.Runtime.InteropServices.CollectionsMarshal.AsSpan(calls);
        }
    }

    private static void Forget()
    {
        if (frame == Clock.Frame) return;
        frame = Clock.Frame;
        calls.Clear();
    }
}
