using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Kr.Content.Modelling;

/// <summary>Triangles sorted into boxes within boxes, asked only whether a short ray meets any of them.</summary>
internal sealed class RayTree
{
    private const int MostInLeaf = 6;

    /// <summary>Stands for 0 in a direction: dividing by it gives no infinity.</summary>
    private const float AlmostNothing = 1e-30f;

    /// <summary>
    /// A leaf has a count; otherwise the first child follows and `First` is the second. The fourth numbers of the corners are 0 and 1, the
    /// beginning and the end of each ray.
    /// </summary>
    private readonly record struct Node(Vector128<float> Min, Vector128<float> Max, int First, int Count);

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
        nodes.Add(new(new Vector4(min, 0).AsVector128(), new Vector4(max, 1).AsVector128(), first, count));
        if (count <= MostInLeaf) return;

        Vector3 size = max - min;
        int axis = size.X > size.Y && size.X > size.Z ? 0 : size.Y > size.Z ? 1 : 2, half = count / 2;
        var keys = new float[count];
        for (int i = 0; i < count; i++) keys[i] = middles[order[first + i]][axis];
        keys.AsSpan().Sort(order.AsSpan(first, count));
        Build(triangles, middles, first, half);
        nodes[node] = nodes[node] with { First = nodes.Count, Count = 0 };
        Build(triangles, middles, first + half, count - half);
    }

    public bool Hits(Vector3 from, Vector3 direction, float reach)
    {
        int last = -1;
        return Hits(from, direction, reach, ref last);
    }

    /// <param name="last">
    /// The triangle that a ray like this has met before, or -1: it is tried first. Afterwards the one that this ray has met.
    /// </param>
    public bool Hits(Vector3 from, Vector3 direction, float reach, ref int last)
    {
        if (nodes.Count == 0) return false;
        if (last >= 0 && Hits(from, direction, reach, vertices.AsSpan(3 * last, 3))) return true;
        Span<int> stack = stackalloc int[64];
        int depth = 0;
        stack[depth++] = 0;
        Vector128<float> start = new Vector4(from, 0).AsVector128(), inverse = Vector128.Create(1 / NotZero(direction.X),
            1 / NotZero(direction.Y), 1 / NotZero(direction.Z), reach);
        Span<Node> all = CollectionsMarshal.AsSpan(nodes);
        while (depth > 0)
        {
            int i = stack[--depth];
            ref Node node = ref all[i];
            if (!Meets(node, start, inverse)) continue;
            if (node.Count == 0)
            {
                stack[depth++] = node.First;
                stack[depth++] = i + 1;
                continue;
            }
            for (int t = node.First; t < node.First + node.Count; t++)
            {
                if (!Hits(from, direction, reach, vertices.AsSpan(3 * t, 3))) continue;
                last = t;
                return true;
            }
        }
        return false;
    }

    private static float NotZero(float way) => way == 0 ? AlmostNothing : way;

    /// <summary>The last of the three slabs and the ray's beginning is entered before the first of them, or the ray, ends.</summary>
    private static bool Meets(in Node node, Vector128<float> start, Vector128<float> inverse)
    {
        Vector128<float> a = (node.Min - start) * inverse, b = (node.Max - start) * inverse;
        Vector128<float> near = Vector128.MinNative(a, b), far = Vector128.MaxNative(a, b);
        near = Vector128.MaxNative(near, Vector128.Shuffle(near, Vector128.Create(2, 3, 0, 1)));
        far = Vector128.MinNative(far, Vector128.Shuffle(far, Vector128.Create(2, 3, 0, 1)));
        near = Vector128.MaxNative(near, Vector128.Shuffle(near, Vector128.Create(1, 0, 3, 2)));
        far = Vector128.MinNative(far, Vector128.Shuffle(far, Vector128.Create(1, 0, 3, 2)));
        return near.ToScalar() <= far.ToScalar();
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
