namespace Kr;

// What the delivered game never uses.
public partial class KrKDTree
{
    private readonly List<int> found = [];

    [Unused]
    public List<int> findNearestInRadius(Vector3 point, float radius)
    {
        var list = new List<int>();
        findNearestInRadius(point, radius, list);
        return list;
    }

    [Unused]
    public List<int> findNearestInRadius3D(Vector3 point, float radius)
    {
        var list = new List<int>();
        Search(new(point, -1, radius * radius, false), list);
        return list;
    }

    /// <summary>Writes the points within a radius into an array that the caller keeps, and gives their number.</summary>
    [Unused]
    public int FindNearestInRadius3DNonAlloc(Vector3 point, float radius, int[]? results)
    {
        if (results is null or [])
        {
            Log.Warning("Calling Kd-Tree query NonAlloc without result list.");
            return 0;
        }
        found.Clear();
        Search(new(point, -1, radius * radius, false), found);
        if (found.Count > results.Length)
            Log.Warning("Kd-Tree search exceeded maximum result count. Consider passing a bigger array.");
        int count = Math.Min(found.Count, results.Length);
        found.CopyTo(0, results, 0, count);
        return count;
    }

    [Unused]
    public List<int> findNearestInRect(Vector3 point, float width, float height) => findNearestInRotatedRect(point, width, height, 0);

    /// <summary>
    /// Whether a point lies on the same side of every edge of a chain, or exactly on the line through one. The chain is not closed.
    /// </summary>
    [Unused]
    public static bool IsInPolygon(ReadOnlySpan<Vector2> polygon, Vector2 point)
    {
        int side = 0;
        bool isOneSided = true;
        for (int k = 0; k < polygon.Length - 1; k++)
        {
            Vector2 from = polygon[k], edge = polygon[k + 1] - from, way = point - from;
            int sign = MathF.Sign(way.Y * edge.X - way.X * edge.Y);
            if (sign == 0) return true;
            isOneSided &= side == 0 || side == sign;
            side = sign;
        }
        return isOneSided;
    }
}
