using System.Numerics;
using System.Runtime.InteropServices;

namespace Kr.Content.Modelling;

/// <summary>Triangles sorted into boxes within boxes, asked only whether a short ray meets any of them.</summary>
internal sealed class RayTree
{
    private const int MostInLeaf = 6;

    /// <summary>A leaf has a count; otherwise the first child follows and `First` is the second.</summary>
    private readonly record struct Node(Vector3 Min, Vector3 Max, int First, int Count);

    private readonly List<Node> nodes = [];
    private readonly Vector3[] vertices;
    private readonly int[] order;

    public RayTree(Vector3[] triangles)
    {
        int count = triangles.Length / 3;
        order = [.. Enumerable.Range(0, count)];
        var middles = new Vector3[count];
        for (int i = 0; i < count; i++) middles[i] = (triangles[3 * i] + triangles[3 * i + 1] + triangles[3 * i + 2]) / 3;
        if (count > 0) Build(triangles, middles, 0, count);
        vertices = new Vector3[triangles.Length];
        for (int i = 0; i < count; i++) triangles.AsSpan(3 * order[i], 3).CopyTo(vertices.AsSpan(3 * i));
    }

    private void Build(Vector3[] triangles, Vector3[] middles, int first, int count)
    {
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        for (int i = first; i < first + count; i++)
            foreach (Vector3 p in triangles.AsSpan(3 * order[i], 3))
            {
                min = Vector3.Min(min, p);
                max = Vector3.Max(max, p);
            }
        int node = nodes.Count;
        nodes.Add(new(min, max, first, count));
        if (count <= MostInLeaf) return;

        Vector3 size = max - min;
        int axis = size.X > size.Y && size.X > size.Z ? 0 : size.Y > size.Z ? 1 : 2, half = count / 2;
        var keys = new float[count];
        for (int i = 0; i < count; i++) keys[i] = middles[order[first + i]][axis];
        keys.AsSpan().Sort(order.AsSpan(first, count));
        Build(triangles, middles, first, half);
        nodes[node] = new(min, max, nodes.Count, 0);
        Build(triangles, middles, first + half, count - half);
    }

    public bool Hits(Vector3 from, Vector3 direction, float reach)
    {
        if (nodes.Count == 0) return false;
        Span<int> stack = stackalloc int[64];
        int depth = 0;
        stack[depth++] = 0;
        Vector3 inverse = Vector3.One / direction;
        Span<Node> all = CollectionsMarshal.AsSpan(nodes);
        while (depth > 0)
        {
            int i = stack[--depth];
            ref Node node = ref all[i];
            Vector3 a = (node.Min - from) * inverse, b = (node.Max - from) * inverse, near = Vector3.Min(a, b), far = Vector3.Max(a, b);
            if (Math.Max(Math.Max(near.X, near.Y), Math.Max(near.Z, 0)) > Math.Min(Math.Min(far.X, far.Y), Math.Min(far.Z, reach)))
                continue;
            if (node.Count == 0)
            {
                stack[depth++] = node.First;
                stack[depth++] = i + 1;
                continue;
            }
            for (int t = node.First; t < node.First + node.Count; t++)
                if (Hits(from, direction, reach, vertices.AsSpan(3 * t, 3))) return true;
        }
        return false;
    }

    private static bool Hits(Vector3 from, Vector3 direction, float reach, ReadOnlySpan<Vector3> triangle)
    {
        Vector3 first = triangle[0], ab = triangle[1] - first, ac = triangle[2] - first, p = Vector3.Cross(direction, ac);
        float determinant = Vector3.Dot(ab, p);
        if (MathF.Abs(determinant) < 1e-9f) return false;
        float f = 1 / determinant;
        Vector3 s = from - first;
        float u = f * Vector3.Dot(s, p);
        if (u < 0 || u > 1) return false;
        Vector3 q = Vector3.Cross(s, ab);
        float v = f * Vector3.Dot(direction, q);
        if (v < 0 || u + v > 1) return false;
        float distance = f * Vector3.Dot(ac, q);
        return distance > 0.001f && distance < reach;
    }
}
