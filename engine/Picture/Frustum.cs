using System.Numerics;

namespace Kr.Engine;

public enum Containment { Outside, Inside, Cut }

/// <summary>The six planes of what a camera sees: left, right, bottom, top, near, far. Their normals point inwards.</summary>
public struct Frustum
{
    private Planes planes;

    [System.Runtime.CompilerServices.InlineArray(6)]
    private struct Planes { private Vector4 first; }

    /// <summary>From a matrix that takes the world to clip space, z from -w to w.</summary>
    public Frustum(in Matrix4x4 m)
    {
        Vector4 x = new(m.M11, m.M21, m.M31, m.M41), y = new(m.M12, m.M22, m.M32, m.M42);
        Vector4 z = new(m.M13, m.M23, m.M33, m.M43), w = new(m.M14, m.M24, m.M34, m.M44);
        planes[0] = Unit(w + x);
        planes[1] = Unit(w - x);
        planes[2] = Unit(w + y);
        planes[3] = Unit(w - y);
        planes[4] = Unit(w + z);
        planes[5] = Unit(w - z);
    }

    /// <summary>Inward normal and, in W, the plane's distance from the origin against it.</summary>
    public readonly Vector4 this[int plane] => planes[plane];

    private static Vector4 Unit(Vector4 plane) => plane / MathF.Max(new Vector3(plane.X, plane.Y, plane.Z).Length(), 1e-20f);

    public readonly float Distance(int plane, Vector3 point) => Vector4.Dot(planes[plane], new Vector4(point, 1));

    /// <summary>Whether any of a sphere may be seen.</summary>
    public readonly bool Sees(Vector3 center, float radius)
    {
        var point = new Vector4(center, 1);
        for (int i = 0; i < 6; i++) if (Vector4.Dot(planes[i], point) < -radius) return false;
        return true;
    }

    public readonly Containment Test(Bounds box)
    {
        Vector3 half = box.Extents;
        var result = Containment.Inside;
        for (int i = 0; i < 6; i++)
        {
            Vector4 plane = planes[i];
            float reach = Vector3.Dot(half, Vector3.Abs(new(plane.X, plane.Y, plane.Z)));
            float distance = Vector4.Dot(plane, new Vector4(box.Center, 1));
            if (distance < -reach) return Containment.Outside;
            if (distance < reach) result = Containment.Cut;
        }
        return result;
    }
}
