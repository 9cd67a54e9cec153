namespace Kr;

/// <summary>Tests of points against turned boxes, and boxes seen from above.</summary>
public static class BoundsExtensions
{
    /// <summary>Whether a point lies in a box, given by centre and half size in the frame of a pose; faces count.</summary>
    public static bool Contains(Vector3 center, Vector3 extents, Vector3 testPoint, Vector3 position, Quaternion rotation, float radius = 0)
    {
        Vector3 p = Vector3.Abs(Vector3.Transform(testPoint - position, Quaternion.Inverse(rotation)) - center);
        return p.X <= extents.X + radius && p.Y <= extents.Y + radius && p.Z <= extents.Z + radius;
    }

    /// <summary>The box's outline on the map: x to the right, z upwards.</summary>
    [Unused] public static Rect GenerateTopViewRect(this Bounds bounds) => new(bounds.Min.X, bounds.Min.Z, bounds.Size.X, bounds.Size.Z);
}
