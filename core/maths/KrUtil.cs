namespace Kr;

/// <summary>Distances on the ground plane and other small helpers.</summary>
public static class KrUtil
{
    public static float Distance2dSqr(Vector3 v1, Vector3 v2)
    {
        float x = v1.X - v2.X, z = v1.Z - v2.Z;
        return x * x + z * z;
    }

    public static float Distance2d(Vector3 v1, Vector3 v2)
    {
        double x = v1.X - v2.X, z = v1.Z - v2.Z;
        return (float)Math.Sqrt(x * x + z * z);
    }

    public static bool InRadius(Vector3 v1, Vector3 v2, float radius) => InRadiusSqr(Distance2dSqr(v1, v2), radius);

    /// <summary>For a distance that is squared already.</summary>
    public static bool InRadiusSqr(float distance, float radius) => distance < radius * radius;

    /// <summary>An index beyond the end takes the last element.</summary>
    [Unused]
    public static void RemoveAt<T>(ref T[] arr, int index)
    {
        if (index < arr.Length - 1) Array.Copy(arr, index + 1, arr, index, arr.Length - index - 1);
        Array.Resize(ref arr, arr.Length - 1);
    }

    /// <summary>The vertices that lie on the edge of the rectangle around all of them.</summary>
    public static int[] GetEdgeIndices(ReadOnlySpan<Vector3> verts)
    {
        KrMath.PolygonExtents(verts, out Vector3 min, out Vector3 max);
        var found = new List<int>();
        for (int i = 0; i < verts.Length; i++)
        {
            Vector3 v = verts[i];
            if (NearlyEqual(v.X, min.X) || NearlyEqual(v.X, max.X) || NearlyEqual(v.Z, min.Z) || NearlyEqual(v.Z, max.Z)) found.Add(i);
        }
        return [.. found];
    }

    /// <summary>Compares in relation to the values' size: near 0 only equal values pass.</summary>
    public static bool NearlyEqual(float a, float b, float epsilon = 0.001f)
    {
        if (a == b) return true;
        float difference = MathF.Abs(a - b);
        if (a == 0 || b == 0 || difference < float.Epsilon) return false;
        return difference / (MathF.Abs(a) + MathF.Abs(b)) < epsilon;
    }
}
