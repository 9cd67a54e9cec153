using System.Runtime.Intrinsics;

namespace Kr.Content.Modelling;

/// <summary>Up to four boxes along the axes.</summary>
internal readonly struct FourBoxes
{
    public const int Count = 4;

    private readonly Vector128<float> minX, minY, minZ, maxX, maxY, maxZ;

    public FourBoxes(ReadOnlySpan<(Vector3 Min, Vector3 Max)> boxes)
    {
        Span<float> corners = stackalloc float[6 * Count];
        corners.Fill(float.MaxValue); // a missing box is a point that no ray reaches
        for (int i = 0; i < boxes.Length; i++)
            for (int axis = 0; axis < 3; axis++)
            {
                corners[axis * Count + i] = boxes[i].Min[axis];
                corners[(axis + 3) * Count + i] = boxes[i].Max[axis];
            }
        minX = Vector128.Create<float>(corners);
        minY = Vector128.Create<float>(corners[Count..]);
        minZ = Vector128.Create<float>(corners[(2 * Count)..]);
        maxX = Vector128.Create<float>(corners[(3 * Count)..]);
        maxY = Vector128.Create<float>(corners[(4 * Count)..]);
        maxZ = Vector128.Create<float>(corners[(5 * Count)..]);
    }

    /// <summary>A bit for each box that the ray meets: it enters the last of the three slabs before it leaves the first, or ends.</summary>
    public uint Met(in ShortRay ray)
    {
        Vector128<float> x1 = (minX - ray.X) * ray.InverseX, x2 = (maxX - ray.X) * ray.InverseX;
        Vector128<float> y1 = (minY - ray.Y) * ray.InverseY, y2 = (maxY - ray.Y) * ray.InverseY;
        Vector128<float> z1 = (minZ - ray.Z) * ray.InverseZ, z2 = (maxZ - ray.Z) * ray.InverseZ;
        Vector128<float> enter = Vector128.MaxNative(
            Vector128.MaxNative(Vector128.MinNative(x1, x2), Vector128.MinNative(y1, y2)),
            Vector128.MaxNative(Vector128.MinNative(z1, z2), Vector128<float>.Zero));
        Vector128<float> leave = Vector128.MinNative(
            Vector128.MinNative(Vector128.MaxNative(x1, x2), Vector128.MaxNative(y1, y2)),
            Vector128.MinNative(Vector128.MaxNative(z1, z2), ray.Reach));
        return Vector128.LessThanOrEqual(enter, leave).ExtractMostSignificantBits();
    }
}
