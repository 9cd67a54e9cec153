namespace Kr.Content.Modelling;

/// <summary>
/// Bakes into a model's vertices what a flat colour lacks: ambient occlusion, and the dirt that sits in crevices and near the ground.
/// </summary>
public static class Baker
{
    /// <summary>Goes up when baking changes: models baked before are baked anew.</summary>
    public const int Edition = 2;

    private const int Rays = 40;
    private const float Reach = 1.2f, DirtHeight = 1.5f;
    private static readonly Vector3[] directions = Sphere();

    // The game goes on meanwhile.
    private static readonly ParallelOptions halfTheCores = new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) };

    public static void Bake(Model model)
    {
        List<Part> kinds = [.. model.Parts.Where(p => p.Form.Vertices.Count > 0).DistinctBy(p => p.Form)];
        foreach (Part part in kinds) Refiner.Refine(part.Form, model.LongestEdge);

        RayTree whole = Obstacles(model.Parts.Where(p => !p.Hidden));
        foreach (Part part in kinds)
        {
            Occlude(part, part.Spins ? Obstacles([part]) : whole, model.Coarse ? 0.4f : 0.75f);
            for (int pass = 0; pass < 2; pass++) Smooth(part.Form);
        }
    }

    private static RayTree Obstacles(IEnumerable<Part> parts)
    {
        var vertices = new List<Vector3>();
        foreach (Part part in parts)
        {
            Matrix4x4 at = part.Frame;
            foreach (int i in part.Form.Triangles)
                if (part.Form.Vertices[i].Surface.Kind != SurfaceKind.Glass)
                    vertices.Add(Vector3.Transform(part.Form.Vertices[i].Position, at));
        }
        return new([.. vertices]);
    }

    /// <summary>`mud` is the dirt at the ground; big triangles would drag it up a whole wall.</summary>
    private static void Occlude(Part part, RayTree obstacles, float mud)
    {
        const int Block = 256;
        Form form = part.Form;
        Matrix4x4 at = part.Frame;
        bool spins = part.Spins;
        int count = form.Vertices.Count;
        float axle = Math.Clamp(1 - at.Translation.Y / DirtHeight, 0, 1);
        Parallel.For(0, (count + Block - 1) / Block, halfTheCores, block =>
        {
            GiveWay();
            Span<int> met = stackalloc int[Rays]; // neighbours mostly lie in the shadow of the same thing
            met.Fill(-1);
            foreach (ref Vertex c in form.AllVertices[(block * Block)..Math.Min(count, (block + 1) * Block)])
            {
                if (c.Surface.Kind is SurfaceKind.Leaf or SurfaceKind.Room) continue;
                Vector3 normal = Vector3.Normalize(Vector3.TransformNormal(c.Normal, at)), place = Vector3.Transform(c.Position, at);
                float open = Openness(obstacles, place + normal * 0.012f, normal, met);
                float low = spins ? axle : Math.Clamp(1 - place.Y / DirtHeight, 0, 1), dust = spins ? 0 : 0.14f * Math.Max(0, normal.Y);
                c.Color.A = Form.Byte(0.12f + 0.88f * open);
                c.Surface.Dirt = Form.Byte(c.Surface.Dirt / 255f + mud * low + 0.45f * (1 - open) + dust);
            }
        });
    }

    /// <summary>The loading screen has all processors to itself: the player waits for it, and nobody for this.</summary>
    private static void GiveWay()
    {
        const int Rest = 20, MostRests = 500;
        for (int i = 0; i < MostRests && KrAdministration.GameLoading && !MainThread.WaitsForWork; i++) Thread.Sleep(Rest);
    }

    private static float Openness(RayTree obstacles, Vector3 from, Vector3 normal, Span<int> met)
    {
        int open = 0;
        for (int r = 0; r < Rays; r++)
        {
            Vector3 direction = Vector3.Normalize(normal * 1.02f + directions[r]);   // more rays straight up than along the face
            float reach = Reach * (0.15f + 0.85f * ((r * 7 + 3) % Rays) / Rays);   // near things darken more than far ones
            if (!obstacles.Hits(from, direction, reach, ref met[r])) open++;
        }
        return open / (float)Rays;
    }

    /// <summary>Evens out the ambient occlusion between neighbours on one face: big sheets would show their triangles otherwise.</summary>
    private static void Smooth(Form form)
    {
        Span<Vertex> vertices = form.AllVertices;
        var sum = new int[vertices.Length];
        var count = new int[vertices.Length];
        List<int> triangles = form.Triangles;
        for (int i = 0; i < triangles.Count; i++)
        {
            int a = triangles[i], b = triangles[i % 3 == 2 ? i - 2 : i + 1];
            sum[a] += vertices[b].Color.A;
            sum[b] += vertices[a].Color.A;
            count[a]++;
            count[b]++;
        }
        for (int i = 0; i < vertices.Length; i++)
            if (count[i] > 0 && vertices[i].Surface.Kind != SurfaceKind.Leaf)
                vertices[i].Color.A = (byte)((vertices[i].Color.A + sum[i] / count[i]) / 2);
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
