/*
 * Halves edges in passes until no triangle outside leaves has an edge longer than allowed. In each
 * pass EdgesToSplit marks edges, AddHalf appends one vertex for each of them, and Split rebuilds
 * the triangle list around these vertices. One dictionary carries the pass: its keys are the
 * marked edges, its values -1 at first and then the number of the new vertex. Edges are known by
 * vertex numbers, so two triangles share a cut only where they share both vertices.
 */
namespace Kr.Content.Modelling;

/// <summary>
/// Splits triangles at their longest edge until none is too long, so that ambient occlusion can vary along a big sheet. Neighbours split
/// a common edge together: no cracks.
/// </summary>
internal static class Refiner
{
    private readonly record struct Edge(int Low, int High)
    {
        /// <summary>
        /// Puts the lower number first, so that neighbours running along an edge in opposite
        /// directions find the same key: 7 to 3 and 3 to 7 both give (3, 7).
        /// </summary>
        public static Edge Of(int a, int b) => a < b ? new(a, b) : new(b, a);
    }

    public static void Refine(Form form, float longest)
    {
        while (true)
        {
            Dictionary<Edge, int> halves = EdgesToSplit(form, longest);
            if (halves.Count == 0) return;
            // Overwrites values of keys that exist already, which the running enumeration allows;
            // adding a key here would break it.
            foreach (Edge edge in halves.Keys) halves[edge] = AddHalf(form, edge);
            Split(form, halves);
        }
    }

    /// <summary>The longest edges of big triangles, and those of every triangle that would be cut elsewhere first.</summary>
    private static Dictionary<Edge, int> EdgesToSplit(Form form, float longest)
    {
        var split = new Dictionary<Edge, int>();
        List<int> t = form.Triangles;
        for (int i = 0; i < t.Count; i += 3)
            if (form.Vertices[t[i]].Surface.Kind != SurfaceKind.Leaf && LongestOf(form, i) is var (edge, length)
                && length > longest * longest)
                split[edge] = -1;

        // Marking a longest edge may touch a further triangle, so this repeats until a round adds
        // nothing. Leaves are not exempt here: one that shares a marked edge must be cut too.
        for (bool grew = split.Count > 0; grew;)
        {
            grew = false;
            for (int i = 0; i < t.Count; i += 3)
            {
                bool isCut = split.ContainsKey(Edge.Of(t[i], t[i + 1])) || split.ContainsKey(Edge.Of(t[i + 1], t[i + 2]))
                    || split.ContainsKey(Edge.Of(t[i + 2], t[i]));
                if (isCut && split.TryAdd(LongestOf(form, i).Edge, -1)) grew = true;
            }
        }
        return split;
    }

    private static (Edge Edge, float LengthSquared) LongestOf(Form form, int triangle)
    {
        (Edge Edge, float Length) best = default;
        for (int k = 0; k < 3; k++)
        {
            Edge edge = Edge.Of(form.Triangles[triangle + k], form.Triangles[triangle + (k + 1) % 3]);
            float length = Vector3.DistanceSquared(form.Vertices[edge.Low].Position, form.Vertices[edge.High].Position);
            if (length > best.Length) best = (edge, length);
        }
        return best;
    }

    private static int AddHalf(Form form, Edge edge)
    {
        Vertex p = form.Vertices[edge.Low], q = form.Vertices[edge.High];
        // Normals that nearly cancel out give no usable direction; when their sum is no longer
        // than 0.1, the normal of the lower-numbered end is kept.
        Vector3 normal = p.Normal + q.Normal;
        form.Vertices.Add(p with
        {
            Position = (p.Position + q.Position) / 2,
            Normal = normal.LengthSquared() > 0.01f ? Vector3.Normalize(normal) : p.Normal,
            Surface = p.Surface with
            {
                Wear = (byte)((p.Surface.Wear + q.Surface.Wear) / 2),
                Dirt = (byte)((p.Surface.Dirt + q.Surface.Dirt) / 2)
            },
            Step = (p.Step + q.Step) / 2,
        });
        return form.Vertices.Count - 1;
    }

    private static void Split(Form form, Dictionary<Edge, int> halves)
    {
        // A copy, because the list is emptied and refilled while the old triangles are read.
        int[] old = [.. form.Triangles];
        form.Triangles.Clear();
        void Put(int a, int b, int c)
        {
            // The first cut goes through the longest edge, so the halves are never thinner than the whole.
            int ab = halves.GetValueOrDefault(Edge.Of(a, b), -1);
            // Edges that end in a new vertex are not among the keys and give -1, so the recursion
            // ends: one marked edge makes two triangles, two make three, three make four.
            int bc = halves.GetValueOrDefault(Edge.Of(b, c), -1);
            int ca = halves.GetValueOrDefault(Edge.Of(c, a), -1);
            // An unmarked edge counts as -1, below any real length, and so is never chosen over a
            // marked one.
            float Length(int half, int from, int to) =>
                half < 0 ? -1 : Vector3.DistanceSquared(form.Vertices[from].Position, form.Vertices[to].Position);
            float first = Length(ab, a, b), second = Length(bc, b, c), third = Length(ca, c, a);
            if (first < 0 && second < 0 && third < 0) form.Triangles.AddRange([a, b, c]);
            else if (first >= second && first >= third)
            {
                Put(a, ab, c);
                Put(ab, b, c);
            }
            else if (second >= third)
            {
                Put(b, bc, a);
                Put(bc, c, a);
            }
            else
            {
                Put(c, ca, b);
                Put(ca, a, b);
            }
        }
        for (int i = 0; i < old.Length; i += 3) Put(old[i], old[i + 1], old[i + 2]);
    }
}
