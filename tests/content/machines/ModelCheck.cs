using System.Numerics;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Content.Tests;

/// <summary>Finds the faults that pictures hide: faces turned inside out, and solids that hang in the air.</summary>
internal static partial class ModelCheck
{
    /// <summary>Outlines that can't be bent or shrunk give vertices that are no numbers, and with them the whole model vanishes.</summary>
    public static List<string> WithoutPlace(Model model) =>
    [
        .. from part in model.Parts
        from i in Enumerable.Range(0, part.Form.Vertices.Count)
        let vertex = part.Form.Vertices[i]
        where !float.IsFinite(vertex.Position.LengthSquared()) || !float.IsFinite(vertex.Normal.LengthSquared())
        select $"{part.Name} after {part.Form.Vertices[Math.Max(0, i - 40)].Position:0.00}",
    ];

    /// <summary>Slivers, which narrow bevels and sharp bends of thin tubes have, do not count: nobody sees them.</summary>
    public static List<Vector3> InsideOut(Model model)
    {
        const float Sliver = 0.006f;
        var found = new List<Vector3>();
        foreach (var (a, b, c) in Triangles(model))
        {
            Vector3 face = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
            float longest = MathF.Sqrt(Math.Max(Vector3.DistanceSquared(a.Position, b.Position),
                Math.Max(Vector3.DistanceSquared(b.Position, c.Position), Vector3.DistanceSquared(c.Position, a.Position))));
            if (face.Length() > Sliver * longest && Vector3.Dot(face, a.Normal + b.Normal + c.Normal) < 0) found.Add(a.Position);
        }
        return found;
    }

    /// <summary>
    /// Groups triangles that share corners into solids, then looks for solids whose box touches no other; the ground counts as one.
    /// </summary>
    public static List<Vector3> Loose(Model model)
    {
        const float Slack = 0.012f;
        List<Bounds> solids = Solids(model);
        return [.. solids.Where(s => s.Min.Y >= 0.02f && !solids.Exists(o => o != s && Touch(s, o, Slack))).Select(s => s.Center)];
    }

    private static bool Touch(Bounds a, Bounds b, float slack) => new Bounds(a.Center, a.Size + new Vector3(2 * slack)).Intersects(b);

    private static List<Bounds> Solids(Model model)
    {
        var ids = new Dictionary<(int, int, int), int>();
        var leader = new List<int>();
        int Lead(int i)
        {
            while (leader[i] != i) i = leader[i] = leader[leader[i]];
            return i;
        }
        int Id(Vector3 p)
        {
            var key = ((int)MathF.Round(p.X * 2000), (int)MathF.Round(p.Y * 2000), (int)MathF.Round(p.Z * 2000));
            if (ids.TryGetValue(key, out int id)) return id;
            leader.Add(leader.Count);
            return ids[key] = leader.Count - 1;
        }
        var corners = new List<(Vector3 At, int Id)>();
        foreach (var (a, b, c) in Triangles(model))
        {
            int middle = Lead(Id(b.Position));
            leader[Lead(Id(a.Position))] = middle;
            leader[Lead(Id(c.Position))] = middle;
            foreach (Vertex p in new[] { a, b, c }) corners.Add((p.Position, Id(p.Position)));
        }
        return [.. corners.GroupBy(c => Lead(c.Id)).Select(solid => Bounds.Of([.. solid.Select(c => c.At)]))];
    }

    /// <summary>In the model's frame at rest. Leaf cards have two sides and hang free.</summary>
    private static IEnumerable<(Vertex, Vertex, Vertex)> Triangles(Model model)
    {
        foreach (Part part in model.Parts)
        {
            Matrix4x4 at = part.Frame;
            Vertex Placed(int i)
            {
                Vertex c = part.Form.Vertices[i];
                return c with { Position = Vector3.Transform(c.Position, at), Normal = Vector3.TransformNormal(c.Normal, at) };
            }
            List<int> t = part.Form.Triangles;
            for (int i = 0; i < t.Count; i += 3)
                if (part.Form.Vertices[t[i]].Surface.Kind != SurfaceKind.Leaf)
                    yield return (Placed(t[i]), Placed(t[i + 1]), Placed(t[i + 2]));
        }
    }
}
