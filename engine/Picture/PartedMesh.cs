using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// Draws what consists of many parts, such as a machine, with one call, however the parts move. Its renderers say where each part is and
/// how it looks; the joined meshes hold the vertices of all.
/// </summary>
public sealed class PartedMesh : FadingComponent
{
    /// <summary>What the GPU can look up for one call.</summary>
    public const int MostParts = 200;

    internal static readonly List<PartedMesh> All = [];

    private Instance[] rest = [];
    private int seenPose = -1, seenShown;
    private bool isStill;

    /// <summary>The renderers that were joined, in the order of their meshes.</summary>
    public MeshRenderer[] Parts { get; private set; } = [];

    public Mesh? Mesh { get; private set; }

    /// <summary>The coarse mesh that is drawn beyond <see cref="FarDistance"/>.</summary>
    public Mesh? FarMesh { get; private set; }

    public float FarDistance { get; set; }

    /// <summary>The material of the whole; its shader is "Parts".</summary>
    public Material? Material { get; set; }

    /// <summary>The machine on which it rides. Both fade, each by itself, but not while the player drives there.</summary>
    public PartedMesh? Deck { get; set; }

    internal override bool IsDrawn => IsActiveAndEnabled && Parts.Length > 0 && !IsCarried && !(Deck && Deck.IsCarried);

    internal override Vector4 Place =>
        isStill && Sphere.W > 0 ? Sphere : Parts.Length > 0 ? new(Parts[0].Transform.Position, 8) : default;

    internal override bool Surrounds(Vector3 place) => false;

    internal override bool Bears(Vector3 place)
    {
        foreach (MeshRenderer part in Parts)
            if (part.IndexInAll >= 0 && part.Mesh && part.Bears(place)) return true;
        return false;
    }

    internal override bool Crosses(Vector3 from, Vector3 to, float beside)
    {
        foreach (MeshRenderer part in Parts)
            if (part.IndexInAll >= 0 && part.Mesh && part.Crosses(from, to, beside / 2)) return true;
        return false;
    }

    public void Set(MeshRenderer[] parts, Mesh mesh, Mesh far)
    {
        Parts = parts;
        Mesh = mesh;
        FarMesh = far;
        if (IsActiveAndEnabled) Claim(true);
    }

    /// <summary>Puts meshes for the world shader into one; texture coordinates keep the number of the part.</summary>
    public static void Join(ReadOnlySpan<Mesh> parts, Mesh into)
    {
        int vertices = 0, indices = 0;
        foreach (Mesh part in parts)
        {
            vertices = vertices + part.Vertices.Length;
            indices = indices + part.Indices.Length;
        }
        into.Vertices = new Vector3[vertices];
        into.Normals = new Vector3[vertices];
        into.Colors = new Color32[vertices];
        into.Surfaces = new SurfaceVertex[vertices];
        into.Uv = new Vector2[vertices];
        into.Indices = new int[indices];
        vertices = 0;
        indices = 0;
        for (int i = 0; i < parts.Length; i++)
        {
            Mesh part = parts[i];
            part.Vertices.CopyTo(into.Vertices, vertices);
            part.Normals.CopyTo(into.Normals, vertices);
            part.Colors.CopyTo(into.Colors, vertices);
            part.Surfaces.CopyTo(into.Surfaces, vertices);
            Array.Fill(into.Uv, new(i, 0), vertices, part.Vertices.Length);
            foreach (int index in part.Indices) into.Indices[indices++] = index + vertices;
            vertices += part.Vertices.Length;
        }
        into.RecalculateBounds();
        into.Changed();
    }

    protected internal override void OnEnable()
    {
        All.Add(this);
        Claim(true);
    }

    protected internal override void OnDisable()
    {
        All.Remove(this);
        Claim(false);
    }

    private void Claim(bool mine)
    {
        foreach (MeshRenderer part in Parts) part.IsDrawnWithOthers = mine;
    }

    // A thing whose parts rest, such as a parked machine, is looked at once and not part by part in each frame.

    /// <summary>
    /// Its parts neither move nor change their looks until this is set to false. It may still be moved as a whole, with its first part, and
    /// be hidden.
    /// </summary>
    public bool IsStill
    {
        get => isStill;
        set
        {
            isStill = value;
            seenPose = -1;
        }
    }

    /// <summary>Middle of all parts in the world and, in W, how far they reach.</summary>
    internal Vector4 Sphere { get; private set; }

    /// <summary>Beyond this distance none of the parts is drawn; 0 for none.</summary>
    internal float EndDistance { get; private set; }

    internal ReadOnlySpan<Instance> LookOnce()
    {
        int pose = Parts[0].Transform.Version, shown = 0;
        foreach (MeshRenderer part in Parts) if (part.IndexInAll >= 0) shown++;
        if (pose == seenPose && shown == seenShown && rest.Length == Parts.Length) return rest;
        seenPose = pose;
        seenShown = shown;
        if (rest.Length != Parts.Length) rest = new Instance[Parts.Length];
        var low = new Vector3(float.MaxValue);
        var high = new Vector3(float.MinValue);
        EndDistance = 0;
        for (int i = 0; i < Parts.Length; i++)
        {
            MeshRenderer part = Parts[i];
            rest[i] = default;
            if (part.IndexInAll < 0 || part.Mesh is not { } shape) continue;
            part.Locate(shape);
            rest[i] = ViewList.InstanceOf(part);
            var middle = new Vector3(part.Sphere.X, part.Sphere.Y, part.Sphere.Z);
            low = Vector3.Min(low, middle - new Vector3(part.Sphere.W));
            high = Vector3.Max(high, middle + new Vector3(part.Sphere.W));
            EndDistance = MathF.Max(EndDistance, part.EndDistance);
        }
        Sphere = low.X > high.X ? default : new((low + high) / 2, Vector3.Distance(low, high) / 2);
        return rest;
    }
}
