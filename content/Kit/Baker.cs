using System.Numerics;
using System.Runtime.InteropServices;
using Kr.Engine;

namespace Kr.Content.Kit;

/// <summary>Bakes into a model's corners what a flat colour lacks: dark crevices, and the dirt that sits in them and near the ground.</summary>
public static class Baker
{
    private const int Rays = 40;
    private const float Reach = 1.2f, DirtHeight = 1.5f;
    private static readonly Vector3[] directions = Sphere();

    // The game goes on meanwhile.
    private static readonly ParallelOptions halfTheCores = new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) };

    public static void Bake(Model model)
    {
        List<Part> kinds = [.. model.Parts.Where(p => p.Form.Corners.Count > 0).DistinctBy(p => p.Form)];
        foreach (Part part in kinds) Refine(part.Form, model.LongestEdge);

        RayTree whole = Obstacles(model.Parts.Where(p => !p.Hidden));
        foreach (Part part in kinds)
        {
            Shade(part, part.Spins ? Obstacles([part]) : whole);
            for (int pass = 0; pass < 2; pass++) Smooth(part.Form);
        }
    }

    private static RayTree Obstacles(IEnumerable<Part> parts)
    {
        var corners = new List<Vector3>();
        foreach (Part part in parts)
        {
            Matrix4x4 at = part.Frame;
            foreach (int i in part.Form.Triangles)
                if (part.Form.Corners[i].Surface.Kind != SurfaceKind.Glass) corners.Add(Vector3.Transform(part.Form.Corners[i].Position, at));
        }
        return new([.. corners]);
    }

    private static void Shade(Part part, RayTree obstacles)
    {
        const int Block = 256;
        var (form, at, spins) = (part.Form, part.Frame, part.Spins);
        int count = form.Corners.Count;
        float axle = Math.Clamp(1 - at.Translation.Y / DirtHeight, 0, 1);
        Parallel.For(0, (count + Block - 1) / Block, halfTheCores, block =>
        {
            foreach (ref Corner c in form.AllCorners[(block * Block)..Math.Min(count, (block + 1) * Block)])
            {
                if (c.Surface.Kind == SurfaceKind.Leaf) continue;
                Vector3 normal = Vector3.Normalize(Vector3.TransformNormal(c.Normal, at)), place = Vector3.Transform(c.Position, at);
                float open = Openness(obstacles, place + normal * 0.012f, normal);
                float low = spins ? axle : Math.Clamp(1 - place.Y / DirtHeight, 0, 1), dust = spins ? 0 : 0.14f * Math.Max(0, normal.Y);
                c.Color.A = Form.Byte(0.12f + 0.88f * open);
                c.Surface.Dirt = Form.Byte(c.Surface.Dirt / 255f + 0.75f * low + 0.45f * (1 - open) + dust);
            }
        });
    }

    private static float Openness(RayTree obstacles, Vector3 from, Vector3 normal)
    {
        int open = 0;
        for (int r = 0; r < Rays; r++)
        {
            Vector3 direction = Vector3.Normalize(normal * 1.02f + directions[r]);   // more rays straight up than along the face
            float reach = Reach * (0.15f + 0.85f * ((r * 7 + 3) % Rays) / Rays);   // near things darken more than far ones
            if (!obstacles.Hits(from, direction, reach)) open++;
        }
        return open / (float)Rays;
    }

    /// <summary>Evens out the shade between neighbours on one face: big sheets would show their triangles otherwise.</summary>
    private static void Smooth(Form form)
    {
        Span<Corner> corners = form.AllCorners;
        var sum = new int[corners.Length];
        var count = new int[corners.Length];
        List<int> triangles = form.Triangles;
        for (int i = 0; i < triangles.Count; i++)
        {
            int a = triangles[i], b = triangles[i % 3 == 2 ? i - 2 : i + 1];
            sum[a] += corners[b].Color.A;
            sum[b] += corners[a].Color.A;
            count[a]++;
            count[b]++;
        }
        for (int i = 0; i < corners.Length; i++)
            if (count[i] > 0 && corners[i].Surface.Kind != SurfaceKind.Leaf) corners[i].Color.A = (byte)((corners[i].Color.A + sum[i] / count[i]) / 2);
    }

    /// <summary>Splits long edges, so that shade can vary along a big sheet. Both neighbours of an edge decide alike: no cracks.</summary>
    private static void Refine(Form form, float longest)
    {
        while (RefineOnce(form, longest)) { }
    }

    private static bool RefineOnce(Form form, float longest)
    {
        bool again = false;
        var halves = new Dictionary<(int, int), int>();
        int[] old = [.. form.Triangles];
        form.Triangles.Clear();
        void Put(int a, int b, int c) => form.Triangles.AddRange([a, b, c]);

        for (int i = 0; i < old.Length; i += 3)
        {
            int a = old[i], b = old[i + 1], c = old[i + 2];
            if (form.Corners[a].Surface.Kind == SurfaceKind.Leaf) { Put(a, b, c); continue; }
            int ab = Half(form, halves, a, b, longest), bc = Half(form, halves, b, c, longest), ca = Half(form, halves, c, a, longest);
            int cuts = (ab >= 0 ? 1 : 0) + (bc >= 0 ? 1 : 0) + (ca >= 0 ? 1 : 0);
            if (cuts == 0) { Put(a, b, c); continue; }
            again = true;
            if (cuts == 3) { Put(a, ab, ca); Put(ab, b, bc); Put(ca, bc, c); Put(ab, bc, ca); continue; }
            while (cuts == 1 ? ab < 0 : ca >= 0) (a, b, c, ab, bc, ca) = (b, c, a, bc, ca, ab);   // until the cut edges come first
            if (cuts == 1) { Put(a, ab, c); Put(ab, b, c); }
            else { Put(ab, b, bc); Put(a, ab, bc); Put(a, bc, c); }
        }
        return again;
    }

    private static int Half(Form form, Dictionary<(int, int), int> halves, int a, int b, float longest)
    {
        Corner p = form.Corners[a], q = form.Corners[b];
        if (Vector3.DistanceSquared(p.Position, q.Position) <= longest * longest) return -1;
        var edge = a < b ? (a, b) : (b, a);
        if (halves.TryGetValue(edge, out int half)) return half;
        Vector3 normal = p.Normal + q.Normal;
        form.Corners.Add(p with
        {
            Position = (p.Position + q.Position) / 2,
            Normal = normal.LengthSquared() > 0.01f ? Vector3.Normalize(normal) : p.Normal,
            Surface = p.Surface with { Wear = (byte)((p.Surface.Wear + q.Surface.Wear) / 2), Dirt = (byte)((p.Surface.Dirt + q.Surface.Dirt) / 2) },
            Step = (p.Step + q.Step) / 2,
        });
        return halves[edge] = form.Corners.Count - 1;
    }

    private static Vector3[] Sphere()
    {
        var points = new Vector3[Rays];
        for (int i = 0; i < Rays; i++)
        {
            float y = 1 - 2 * (i + 0.5f) / Rays, r = MathF.Sqrt(1 - y * y), turn = i * 2.399963f;
            points[i] = new(MathF.Cos(turn) * r, y, MathF.Sin(turn) * r);
        }
        return points;
    }
}
