namespace Kr.Content.Modelling;

/// <summary>
/// Cuts triangles into groups whose boxes are small, as a ray meets a box the less often the smaller its surface is. Each cut reorders the
/// triangles of one group.
/// </summary>
internal sealed class TriangleSorter
{
    /// <summary>Places along the longest side where a group may be cut.</summary>
    private const int Slices = 16;

    private readonly Vector3[] triangles;
    private readonly (Vector3 Min, Vector3 Max)[] boxes;
    private readonly int[] order;

    public TriangleSorter(Vector3[] triangles)
    {
        this.triangles = triangles;
        order = [.. Enumerable.Range(0, triangles.Length / 3)];
        boxes = Array.ConvertAll(order, i =>
        {
            Vector3 a = triangles[3 * i], b = triangles[3 * i + 1], c = triangles[3 * i + 2];
            return (Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
        });
    }

    private static (Vector3 Min, Vector3 Max) Nothing => (new(float.MaxValue), new(float.MinValue));

    /// <summary>Neighbours in the order of the moment.</summary>
    public readonly record struct Group(int First, int Count);

    /// <summary>Cuts a group, and then always the largest piece that is more than one leaf, into as many as wanted.</summary>
    public List<Group> Split(Group all, int wanted)
    {
        var groups = new List<Group> { all };
        while (groups.Count < wanted)
        {
            Group largest = groups.Where(static group => group.Count > FourTriangles.Most).DefaultIfEmpty()
                .MaxBy(group => SurfaceOf(BoxOf(group)));
            if (largest.Count == 0) break;
            int half = Cut(largest);
            groups[groups.IndexOf(largest)] = new(largest.First, half);
            groups.Add(new(largest.First + half, largest.Count - half));
        }
        return groups;
    }

    public (Vector3 Min, Vector3 Max) BoxOf(Group group)
    {
        var box = Nothing;
        foreach (int triangle in Of(group)) box = Join(box, boxes[triangle]);
        return box;
    }

    public Vector3[] CornersOf(Group group)
    {
        var corners = new Vector3[3 * group.Count];
        for (int i = 0; i < group.Count; i++) triangles.AsSpan(3 * order[group.First + i], 3).CopyTo(corners.AsSpan(3 * i));
        return corners;
    }

    private Span<int> Of(Group group) => order.AsSpan(group.First, group.Count);

    /// <summary>Puts the triangles of one side in front, and gives their number.</summary>
    private int Cut(Group group)
    {
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (int triangle in Of(group))
        {
            min = Vector3.Min(min, MiddleOf(triangle));
            max = Vector3.Max(max, MiddleOf(triangle));
        }
        Vector3 size = max - min;
        int axis = size.X > size.Y && size.X > size.Z ? 0 : size.Y > size.Z ? 1 : 2;
        float start = min[axis], slices = size[axis] > 0 ? Slices / size[axis] : 0;
        int SliceOf(int triangle) => Math.Min(Slices - 1, (int)((MiddleOf(triangle)[axis] - start) * slices));

        Span<(Vector3 Min, Vector3 Max)> filled = stackalloc (Vector3, Vector3)[Slices];
        Span<int> counts = stackalloc int[Slices];
        filled.Fill(Nothing);
        counts.Clear();
        foreach (int triangle in Of(group))
        {
            int slice = SliceOf(triangle);
            filled[slice] = Join(filled[slice], boxes[triangle]);
            counts[slice]++;
        }
        int cut = BestCut(filled, counts, group.Count);
        if (cut == 0) return CutInHalf(group, axis);

        Span<int> own = Of(group);
        int front = 0;
        for (int i = 0; i < own.Length; i++)
            if (SliceOf(own[i]) < cut)
            {
                (own[front], own[i]) = (own[i], own[front]);
                front++;
            }
        return front;
    }

    /// <summary>The first slice of the second side, or 0 when almost all triangles would be on one.</summary>
    private static int BestCut(Span<(Vector3 Min, Vector3 Max)> filled, Span<int> counts, int total)
    {
        const int LeastPart = 16;
        Span<float> behind = stackalloc float[Slices];
        var box = Nothing;
        int count = 0;
        for (int i = Slices - 1; i > 0; i--)
        {
            box = Join(box, filled[i]);
            count += counts[i];
            behind[i] = Cost(box, count);
        }
        box = Nothing;
        count = 0;
        int best = 0;
        float least = float.MaxValue;
        for (int i = 1; i < Slices; i++)
        {
            box = Join(box, filled[i - 1]);
            count += counts[i - 1];
            float cost = Cost(box, count) + behind[i];
            if (Math.Min(count, total - count) <= total / LeastPart || cost >= least) continue;
            best = i;
            least = cost;
        }
        return best;
    }

    private int CutInHalf(Group group, int axis)
    {
        float[] places = Array.ConvertAll(Of(group).ToArray(), triangle => MiddleOf(triangle)[axis]);
        places.AsSpan().Sort(Of(group));
        return group.Count / 2;
    }

    private Vector3 MiddleOf(int triangle) => (boxes[triangle].Min + boxes[triangle].Max) / 2;

    /// <summary>Tests that a ray is likely to need: they grow with the surface that it may meet, and with the leaves behind it.</summary>
    private static float Cost((Vector3 Min, Vector3 Max) box, int count) =>
        count == 0 ? 0 : SurfaceOf(box) * ((count + FourTriangles.Most - 1) / FourTriangles.Most);

    private static float SurfaceOf((Vector3 Min, Vector3 Max) box)
    {
        Vector3 size = box.Max - box.Min;
        return size.X * size.Y + size.Y * size.Z + size.Z * size.X;
    }

    private static (Vector3 Min, Vector3 Max) Join((Vector3 Min, Vector3 Max) a, (Vector3 Min, Vector3 Max) b) =>
        (Vector3.Min(a.Min, b.Min), Vector3.Max(a.Max, b.Max));
}
