using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Kr.Content.Modelling;

/// <summary>
/// Triangles sorted into boxes within boxes, asked only whether a short ray meets any of them. Four boxes, or four triangles, are tested at
/// a time.
/// </summary>
internal sealed class RayTree
{
    /// <summary>More than wait in the deepest tree: each cut leaves a sixteenth or more on either side.</summary>
    private const int MostWaiting = 512;

    private readonly List<FourBoxes> nodes = [];

    /// <summary>What lies in each node's four boxes: the number of another node, or the complement (~) of that of four triangles.</summary>
    private readonly List<int> contents = [];

    private readonly List<FourTriangles> leaves = [];

    public RayTree(Vector3[] triangles)
    {
        if (triangles.Length > 0) Add(new TriangleSorter(triangles), new(0, triangles.Length / 3));
    }

    public bool Hits(Vector3 from, Vector3 direction, float reach)
    {
        int last = -1;
        return Hits(from, direction, reach, ref last);
    }

    /// <param name="last">
    /// Where a ray like this has met a triangle before, or -1: it is tried there first. Afterwards where this ray has met one.
    /// </param>
    [SkipLocalsInit]
    public bool Hits(Vector3 from, Vector3 direction, float reach, ref int last)
    {
        if (nodes.Count == 0) return false;
        var ray = new ShortRay(from, direction, reach);
        ReadOnlySpan<FourTriangles> triangles = CollectionsMarshal.AsSpan(leaves);
        if (last >= 0 && triangles[last].AreMet(ray)) return true;
        ReadOnlySpan<FourBoxes> boxes = CollectionsMarshal.AsSpan(nodes);
        ReadOnlySpan<int> inside = CollectionsMarshal.AsSpan(contents);
        Span<int> waiting = stackalloc int[MostWaiting];
        waiting[0] = 0;
        int count = 1;
        while (count > 0)
        {
            int node = waiting[--count];
            for (uint met = boxes[node].Met(ray); met != 0; met &= met - 1)
            {
                int content = inside[FourBoxes.Count * node + BitOperations.TrailingZeroCount(met)];
                if (content >= 0) waiting[count++] = content;
                else if (triangles[~content].AreMet(ray))
                {
                    last = ~content;
                    return true;
                }
            }
        }
        return false;
    }

    private int Add(TriangleSorter sorter, TriangleSorter.Group all)
    {
        List<TriangleSorter.Group> groups = sorter.Split(all, FourBoxes.Count);
        int node = nodes.Count;
        nodes.Add(new([.. groups.Select(sorter.BoxOf)]));
        CollectionsMarshal.SetCount(contents, FourBoxes.Count * nodes.Count);
        for (int i = 0; i < groups.Count; i++)
        {
            int content = groups[i].Count <= FourTriangles.Most ? ~AddLeaf(sorter, groups[i]) : Add(sorter, groups[i]);
            contents[FourBoxes.Count * node + i] = content;
        }
        return node;
    }

    private int AddLeaf(TriangleSorter sorter, TriangleSorter.Group group)
    {
        leaves.Add(new(sorter.CornersOf(group)));
        return leaves.Count - 1;
    }
}
