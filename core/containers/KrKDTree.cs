namespace Kr;

/// <summary>
/// Finds points by place. Every answer is an index into the array that the tree was made from. Levels split by x and by height
/// in turn; horizontal queries ignore the height.
/// </summary>
public sealed partial class KrKDTree
{
    private const int None = -1;

    // Lower holds what is not above the pivot on the node's axis. It always follows its node, Upper follows all of Lower.
    private readonly record struct Node(Vector3 Pivot, int PivotIndex, int Axis, int Lower, int Upper);

    private readonly record struct Range(Vector3 Point, float Inner, float Outer, bool IsHorizontal)
    {
        public bool IsRing => Inner >= 0;
    }

    private readonly Node[] nodes;
    private int built;

    private KrKDTree(Vector3[] points)
    {
        nodes = new Node[points.Length];
        int[] order = [.. Enumerable.Range(0, points.Length)];
        if (points.Length > 0) Build(points, order, 0);
    }

    public static KrKDTree makeFromPoints(Vector3[]? points)
    {
        if (points is null or []) Log.Warning("Kd-Tree is initialized without elements. There where no points passed");
        return new KrKDTree(points ?? []);
    }

    private int Build(Vector3[] points, Span<int> order, int axis)
    {
        int at = built++, pivot = Partition(points, order, axis), other = 1 - axis;
        int lower = pivot > 0 ? Build(points, order[..pivot], other) : None;
        int upper = pivot + 1 < order.Length ? Build(points, order[(pivot + 1)..], other) : None;
        nodes[at] = new Node(points[order[pivot]], order[pivot], axis, lower, upper);
        return at;
    }

    /// <summary>Brings what is not above the pivot before it, the rest behind it; gives the pivot's position.</summary>
    private static int Partition(Vector3[] points, Span<int> order, int axis)
    {
        int split = MedianOfThree(points, order, axis), next = 1, last = order.Length - 1;
        float value = points[order[split]][axis];
        (order[0], order[split]) = (order[split], order[0]);
        while (next <= last)
        {
            bool isAbove = points[order[next]][axis] > value;
            int other = isAbove ? last-- : next - 1;
            (order[next], order[other]) = (order[other], order[next]);
            if (!isAbove) next++;
        }
        return next - 1;
    }

    private static int MedianOfThree(Vector3[] points, Span<int> order, int axis)
    {
        int last = order.Length - 1, middle = last / 2;
        float a = points[order[0]][axis], b = points[order[last]][axis], c = points[order[middle]][axis];
        if (a > b) return c > a ? 0 : b > c ? last : middle;
        return a > c ? 0 : c > b ? last : middle;
    }

    /// <summary>The point nearest in all three dimensions; -1 when the tree is empty.</summary>
    public int findNearest(Vector3 point)
    {
        float best = float.MaxValue;
        int nearest = None;
        if (nodes.Length > 0) FindNearest(0, point, ref best, ref nearest);
        return nearest;
    }

    private void FindNearest(int at, Vector3 point, ref float best, ref int nearest)
    {
        ref readonly Node node = ref nodes[at];
        float distance = Vector3.DistanceSquared(node.Pivot, point);
        if (distance < best)
        {
            best = distance;
            nearest = node.PivotIndex;
        }
        float toSplit = node.Pivot[node.Axis] - point[node.Axis];
        var (near, far) = toSplit >= 0 ? (node.Lower, node.Upper) : (node.Upper, node.Lower);
        if (near != None) FindNearest(near, point, ref best, ref nearest);
        if (far != None && best > toSplit * toSplit) FindNearest(far, point, ref best, ref nearest);
    }

    /// <summary>Adds the points whose horizontal distance is at most the radius.</summary>
    public void findNearestInRadius(Vector3 point, float radius, List<int> list) => Search(new(point, -1, radius * radius, true), list);

    /// <summary>Adds the points between two horizontal distances, without those exactly at one of them.</summary>
    public void FindNearestBetweenRadius(Vector3 point, float innerRadius, float outerRadius, List<int> list) =>
        Search(new(point, innerRadius * innerRadius, outerRadius * outerRadius, true), list);

    private void Search(in Range range, List<int> list)
    {
        if (nodes.Length > 0) Search(0, range, list);
    }

    private void Search(int at, in Range range, List<int> list)
    {
        ref readonly Node node = ref nodes[at];
        Vector3 offset = node.Pivot - range.Point;
        if (range.IsHorizontal) offset.Y = 0;
        float distance = offset.LengthSquared();
        if (range.IsRing ? distance > range.Inner && distance < range.Outer : distance <= range.Outer) list.Add(node.PivotIndex);
        float toSplit = offset[node.Axis];
        var (near, far) = toSplit >= 0 ? (node.Lower, node.Upper) : (node.Upper, node.Lower);
        if (near != None) Search(near, range, list);
        if (far != None && toSplit * toSplit < range.Outer) Search(far, range, list);
    }

    /// <summary>Adds the points inside a polygon of x and z.</summary>
    public void findNearestInPolygon(ReadOnlySpan<Vector2> polygon, List<int> list)
    {
        foreach (ref readonly Node node in nodes.AsSpan())
            if (PolygonContainsPoint(polygon, node.Pivot.X, node.Pivot.Z)) list.Add(node.PivotIndex);
    }

    /// <summary>The points in a rectangle around a place, turned by so many degrees.</summary>
    public List<int> findNearestInRotatedRect(Vector3 point, float width, float height, float rotation)
    {
        var list = new List<int>();
        var rect = new Rect(-width / 2, -height / 2, width, height);
        Quaternion turnBack = Turn.Euler(0, -rotation, 0);
        foreach (ref readonly Node node in nodes.AsSpan())
            if (rect.ContainsTopView(Vector3.Transform(node.Pivot - point, turnBack))) list.Add(node.PivotIndex);
        return list;
    }

    public static bool PolygonContainsPoint(ReadOnlySpan<Vector2> polygon, float px, float py)
    {
        bool inside = false;
        for (int i = 0, j = polygon.Length - 1; i < polygon.Length; j = i++)
        {
            Vector2 a = polygon[i], b = polygon[j];
            bool spans = py >= a.Y && py < b.Y || py >= b.Y && py < a.Y;
            if (spans && px < (b.X - a.X) * (py - a.Y) / (b.Y - a.Y) + a.X) inside = !inside;
        }
        return inside;
    }
}
