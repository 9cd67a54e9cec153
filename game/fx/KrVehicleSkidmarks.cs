namespace Kr.VisualFx;

/// <summary>What a machine's wheels leave on hard ground, as one mesh. The oldest marks fade and make room for new ones.</summary>
public sealed class KrVehicleSkidmarks
{
    private const float GroundOffset = 0.03f;

    private static readonly int maxMarks = KrDeviceSpecs.isLowMemoryDevice ? 256 : 512;

    private readonly KrMarkSection[] marksSection = new KrMarkSection[maxMarks];
    private readonly Mesh mesh = new("skid marks");
    private int numMarks;
    private bool dirty;

    internal KrVehicleSkidmarks(SceneObject holder, Material? material)
    {
        mesh.Vertices = new Vector3[4 * maxMarks];
        mesh.Normals = new Vector3[4 * maxMarks];
        mesh.Colors = new Color32[4 * maxMarks];
        mesh.Uv = new Vector2[4 * maxMarks];
        mesh.Indices = new int[6 * maxMarks];
        Array.Fill(mesh.Normals, Vector3.UnitY);
        for (int quad = 0; quad < maxMarks; quad++)
        {
            int v = quad * 4, i = quad * 6;
            mesh.Indices[i] = v;
            mesh.Indices[i + 1] = v + 2;
            mesh.Indices[i + 2] = v + 1;
            mesh.Indices[i + 3] = v + 2;
            mesh.Indices[i + 4] = v + 3;
            mesh.Indices[i + 5] = v + 1;
        }
        Renderer = holder.Add<MeshRenderer>(r =>
        {
            r.Mesh = mesh;
            r.Material = material;
            r.Shadows = ShadowCasting.Off;
        });
        Renderer.Enabled = false;
    }

    internal MeshRenderer Renderer { get; }

    /// <summary>Adds a section and gives its running number, or -1 when there is nothing to see.</summary>
    public int AddSkidMark(Vector3 position, Vector3 normal, float intensity, float width, int lastIndex, Color32 color)
    {
        if (intensity < 0) return -1;
        ref KrMarkSection section = ref marksSection[numMarks % maxMarks];
        Vector3 at = position + normal * GroundOffset, aside = Vector3.Zero;
        if (lastIndex != -1)
        {
            Vector3 way = Vector3.Cross(at - marksSection[lastIndex % maxMarks].pos, normal);
            if (way.LengthSquared() > 1e-8f) aside = Vector3.Normalize(way) * (width / 2);
        }
        section = new() { pos = at, posl = at + aside, posr = at - aside, intensity = MathF.Min(intensity,
            1), lastIndex = lastIndex, color = color };
        dirty = true;
        return numMarks++;
    }

    /// <summary>Draws anew what has changed.</summary>
    public void UpdateSkidmarks()
    {
        if (!dirty || !mesh) return;
        dirty = false;
        int quad = 0, oldest = numMarks - maxMarks;
        for (int i = 0; i < Math.Min(numMarks, maxMarks); i++)
        {
            ref KrMarkSection now = ref marksSection[i];
            if (now.lastIndex == -1 || now.lastIndex <= oldest) continue;
            Write(quad++, marksSection[now.lastIndex % maxMarks], now, KrMath.InverseLerp(oldest, oldest + maxMarks / 2, now.lastIndex));
        }
        Array.Clear(mesh.Colors, quad * 4, mesh.Colors.Length - quad * 4);
        Renderer.Enabled = quad > 0;
        mesh.Bounds = Bounds.Of(mesh.Vertices.AsSpan(0, quad * 4));
        mesh.Changed();
    }

    private void Write(int quad, in KrMarkSection from, in KrMarkSection to, float shown)
    {
        int v = quad * 4;
        mesh.Vertices[v] = from.posl;
        mesh.Vertices[v + 1] = from.posr;
        mesh.Vertices[v + 2] = to.posl;
        mesh.Vertices[v + 3] = to.posr;
        mesh.Colors[v] = mesh.Colors[v + 1] = from.color with { A = (byte)(shown * from.intensity * 255) };
        mesh.Colors[v + 2] = mesh.Colors[v + 3] = to.color with { A = (byte)(shown * to.intensity * 255) };
        mesh.Uv[v] = Vector2.Zero;
        mesh.Uv[v + 1] = Vector2.UnitX;
        mesh.Uv[v + 2] = new(0, 3 * Vector3.Distance(from.posl, to.posl));
        mesh.Uv[v + 3] = new(1, 3 * Vector3.Distance(from.posr, to.posr));
    }

    /// <summary>Wipes an area away, given by x and z of its lower and upper corner.</summary>
    public void ClearMarks(Vector2 min, Vector2 max)
    {
        for (int i = 0; i < Math.Min(numMarks, maxMarks); i++)
        {
            ref KrMarkSection section = ref marksSection[i];
            if (section.pos.X < min.X || section.pos.X >= max.X || section.pos.Z < min.Y || section.pos.Z >= max.Y) continue;
            section.intensity = 0;
            dirty = true;
        }
    }

    public void ResetSkidMarks()
    {
        numMarks = 0;
        dirty = true;
        Array.Clear(marksSection);
    }
}
