using System.Numerics;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Content.Tests;

/// <summary>Finds the faults that pictures hide: faces turned inside out, and solids that hang in the air.</summary>
internal static class ModelCheck
{
    /// <summary>Faces closer than this change places from frame to frame.</summary>
    private const float Apart = 0.0008f;

    /// <summary>Nobody sees less than this many square metres.</summary>
    private const float Speck = 0.3e-4f;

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

    private sealed record Sheet(Vector3 A, Vector3 B, Vector3 C, Vector3 Normal, float Height, Color32 Color, Bounds Box, string Part)
    {
        /// <summary>Heights of sheets that aren't quite parallel tell little about how close they are in one place.</summary>
        public float DistanceTo(Vector3 at) => MathF.Abs(Vector3.Dot(Normal, at - A));
    }

    /// <summary>Finds where two colours lie in one plane, face alike and can be seen.</summary>
    public static List<string> TwoColoured(Model model)
    {
        List<Sheet> sheets = Sheets(model);
        var whole = new RayTree([.. sheets.SelectMany(s => new[] { s.A, s.B, s.C })]);
        var found = new List<string>();
        foreach (var plane in sheets.GroupBy(s =>
            (MathF.Round(s.Normal.X * 99), MathF.Round(s.Normal.Y * 99), MathF.Round(s.Normal.Z * 99))))
        {
            Sheet[] sorted = [.. plane.OrderBy(s => s.Height)];
            for (int i = 0; i < sorted.Length; i++)
                for (int j = i + 1; j < sorted.Length && sorted[j].Height - sorted[i].Height < Apart; j++)
                {
                    Sheet a = sorted[i], b = sorted[j];
                    if (a.Color == b.Color || !a.Box.Intersects(b.Box)) continue;
                    var (at, area) = Shared(a, b);
                    if (area > Speck && b.DistanceTo(at) < Apart && IsSeen(whole, at, a.Normal)) found.Add($"{a.Part}/{b.Part} {at:0.000}");
                }
        }
        return found;
    }

    private static List<Sheet> Sheets(Model model)
    {
        var sheets = new List<Sheet>();
        foreach (Part part in model.Parts.Where(p => !p.Hidden))
        {
            Matrix4x4 at = part.Frame;
            List<int> t = part.Form.Triangles;
            for (int i = 0; i < t.Count; i += 3)
            {
                Vertex first = part.Form.Vertices[t[i]];
                if (first.Surface.Kind == SurfaceKind.Leaf) continue;
                Vector3 a = Vector3.Transform(first.Position, at), b = Vector3.Transform(part.Form.Vertices[t[i + 1]].Position, at),
                    c = Vector3.Transform(part.Form.Vertices[t[i + 2]].Position, at), normal = Vector3.Cross(b - a, c - a);
                if (normal.Length() < Speck) continue;
                normal = Vector3.Normalize(normal);
                sheets.Add(new(a, b, c, normal, Vector3.Dot(normal, a), first.Color, Padded(Bounds.Of([a, b, c])), part.Name));
            }
        }
        return sheets;
    }

    private static Bounds Padded(Bounds box) => new(box.Center, box.Size + new Vector3(Apart));

    /// <summary>Cuts one triangle along the edges of the other.</summary>
    private static (Vector3 Middle, float Area) Shared(Sheet a, Sheet b)
    {
        List<Vector3> left = [a.A, a.B, a.C];
        foreach (var (from, to) in new[] { (b.A, b.B), (b.B, b.C), (b.C, b.A) })
        {
            Vector3 inward = Vector3.Cross(b.Normal, to - from);
            var next = new List<Vector3>();
            for (int i = 0; i < left.Count; i++)
            {
                Vector3 p = left[i], q = left[(i + 1) % left.Count];
                float u = Vector3.Dot(p - from, inward), v = Vector3.Dot(q - from, inward);
                if (u >= 0) next.Add(p);
                if (u >= 0 != v >= 0) next.Add(Vector3.Lerp(p, q, u / (u - v)));
            }
            left = next;
            if (left.Count < 3) return default;
        }
        Vector3 sum = Vector3.Zero, middle = Vector3.Zero;
        for (int i = 0; i < left.Count; i++)
        {
            middle += left[i] / left.Count;
            sum += Vector3.Cross(left[i] - left[0], left[(i + 1) % left.Count] - left[0]);
        }
        return (middle, sum.Length() / 2);
    }

    /// <summary>Whether light gets there from any of a few directions.</summary>
    private static bool IsSeen(RayTree whole, Vector3 at, Vector3 normal)
    {
        Vector3 side = Vector3.Normalize(Vector3.Cross(normal, MathF.Abs(normal.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX));
        Vector3 up = Vector3.Cross(side, normal);
        Vector3 from = at + normal * 0.001f;
        foreach (Vector3 tilt in new[] { Vector3.Zero, side, -side, up, -up })
            if (!whole.Hits(from, Vector3.Normalize(normal + tilt * 0.7f + new Vector3(1e-4f)), 6)) return true;
        return false;
    }
}
