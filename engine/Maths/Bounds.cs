/*
 * Boxes, rays and flat rectangles as small value types for geometric tests. Bounds stores only
 * centre and size, so its corners are worked out at each read, and growing a box goes through the
 * corners and back by FromMinMax. Touching faces count as inside or meeting for Bounds, while Rect
 * leaves out its right and upper edges.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Kr.Engine;

/// <summary>A box along the axes, by its centre and full size.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct Bounds(Vector3 Center, Vector3 Size)
{
    public readonly Vector3 Extents => Size / 2;

    public readonly Vector3 Min => Center - Size / 2;

    public readonly Vector3 Max => Center + Size / 2;

    /// <summary>
    /// Does not sort the corners: min must not exceed max on any axis, or the size turns negative
    /// and Contains finds nothing.
    /// </summary>
    public static Bounds FromMinMax(Vector3 min, Vector3 max) => new((min + max) / 2, max - min);

    public static Bounds Of(ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty) return default;
        Vector3 min = points[0], max = points[0];
        foreach (Vector3 p in points)
        {
            min = Vector3.Min(min, p);
            max = Vector3.Max(max, p);
        }
        return FromMinMax(min, max);
    }

    /// <summary>
    /// Growing a default box also takes in the origin, as that box is a point there; Of starts from
    /// a real point.
    /// </summary>
    public readonly Bounds Including(Vector3 point) => FromMinMax(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public readonly Bounds Including(Bounds other) => FromMinMax(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public readonly bool Contains(Vector3 p) =>
        p.X >= Min.X && p.Y >= Min.Y && p.Z >= Min.Z && p.X <= Max.X && p.Y <= Max.Y && p.Z <= Max.Z;

    public readonly bool Intersects(Bounds other) =>
        Min.X <= other.Max.X && Max.X >= other.Min.X && Min.Y <= other.Max.Y && Max.Y >= other.Min.Y && Min.Z <= other.Max.Z
        && Max.Z >= other.Min.Z;

    /// <summary>Whether a line from one point to another enters the box.</summary>
    public readonly bool Crosses(Vector3 from, Vector3 to)
    {
        // Shares of the way at which the line passes each pair of faces. It hits if the last
        // entry, at least 0, is no later than the first exit, at most 1: from x = -3 to 3 through
        // -1 to 1, 1/3 against 2/3.
        Vector3 way = to - from, a = (Min - from) / way, b = (Max - from) / way, enters = Vector3.Min(a, b), leaves = Vector3.Max(a, b);
        return MathF.Max(MathF.Max(enters.X, enters.Y), MathF.Max(enters.Z, 0))
            <= MathF.Min(MathF.Min(leaves.X, leaves.Y), MathF.Min(leaves.Z, 1));
    }

    /// <summary>The box along the world's axes around this box after the transformation.</summary>
    public readonly Bounds Transformed(in Matrix4x4 m)
    {
        Vector3 e = Extents;
        // Absolute values add up the furthest reach of any corner without transforming all eight.
        // A quarter turn about z makes size (4, 2, 2) into (2, 4, 2).
        var size = new Vector3(
            MathF.Abs(e.X * m.M11) + MathF.Abs(e.Y * m.M21) + MathF.Abs(e.Z * m.M31),
            MathF.Abs(e.X * m.M12) + MathF.Abs(e.Y * m.M22) + MathF.Abs(e.Z * m.M32),
            MathF.Abs(e.X * m.M13) + MathF.Abs(e.Y * m.M23) + MathF.Abs(e.Z * m.M33)) * 2;
        return new(Vector3.Transform(Center, m), size);
    }
}

/// <summary>A ray; the direction has length 1.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;
}

/// <summary>A rectangle by its lower left corner and size.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct Rect(float X, float Y, float Width, float Height)
{
    public readonly Vector2 Position => new(X, Y);

    public readonly Vector2 Size => new(Width, Height);

    public readonly Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public readonly float XMax => X + Width;

    public readonly float YMax => Y + Height;

    public readonly bool Contains(Vector2 p) => p.X >= X && p.Y >= Y && p.X < XMax && p.Y < YMax;
}
