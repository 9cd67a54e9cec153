using System.Numerics;
using System.Runtime.InteropServices;

namespace Kr.Engine;

/// <summary>What the GPU gets for each copy of a mesh.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct Instance
{
    public const int Size = 80;

    /// <summary>Parts that are looked up by number begin at a multiple of this: GPUs want blocks at multiples of 256 bytes.</summary>
    public const int Step = 16;

    /// <summary>World coordinates are the products of these with (local place, 1).</summary>
    public Vector4 RowX, RowY, RowZ;

    public Vector4 Tint;

    public float Dirt;

    /// <summary>From 0 for what vanishes in the distance to 1.</summary>
    public float Shown;

    /// <summary>Product of the numbers of the lamps that are on.</summary>
    public float Lights;

    public float ReceivesShadows;

    public Instance(in Matrix4x4 at, Vector4 tint, float dirt, bool receivesShadows)
    {
        RowX = new(at.M11, at.M21, at.M31, at.M41);
        RowY = new(at.M12, at.M22, at.M32, at.M42);
        RowZ = new(at.M13, at.M23, at.M33, at.M43);
        Tint = tint;
        Dirt = dirt;
        Shown = 1;
        Lights = 1;
        ReceivesShadows = receivesShadows ? 1 : 0;
    }

    /// <summary>The world sphere around a mesh at a place.</summary>
    public static Vector4 SphereOf(Mesh mesh, in Matrix4x4 at)
    {
        float x = new Vector3(at.M11, at.M12, at.M13).LengthSquared(), y = new Vector3(at.M21, at.M22, at.M23).LengthSquared();
        float scale = MathF.Sqrt(MathF.Max(MathF.Max(x, y), new Vector3(at.M31, at.M32, at.M33).LengthSquared()));
        return new(Vector3.Transform(mesh.Middle, at), mesh.Radius * scale);
    }
}
