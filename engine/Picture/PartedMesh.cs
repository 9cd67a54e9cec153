using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// Draws what consists of many parts, such as a machine, with one call, however the parts move. Its renderers say where each part is and
/// how it looks; the joined meshes hold the corners of all.
/// </summary>
public sealed class PartedMesh : Component
{
    /// <summary>What the graphics card can look up for one call.</summary>
    public const int MostParts = 200;

    internal static readonly List<PartedMesh> All = [];

    /// <summary>In the order in which their meshes were joined.</summary>
    public MeshRenderer[] Parts { get; private set; } = [];

    public Mesh? Mesh { get; private set; }

    /// <summary>Takes over beyond <see cref="FarDistance"/>.</summary>
    public Mesh? FarMesh { get; private set; }

    public float FarDistance { get; set; }

    /// <summary>Its shader is "Parts".</summary>
    public Material? Material { get; set; }

    public void Set(MeshRenderer[] parts, Mesh mesh, Mesh far)
    {
        (Parts, Mesh, FarMesh) = (parts, mesh, far);
        if (IsActiveAndEnabled) Claim(true);
    }

    /// <summary>Puts meshes for the world shader into one; texture corners keep the number of the part.</summary>
    public static void Join(ReadOnlySpan<Mesh> parts, Mesh into)
    {
        int corners = 0, indices = 0;
        foreach (Mesh part in parts) (corners, indices) = (corners + part.Vertices.Length, indices + part.Indices.Length);
        (into.Vertices, into.Normals, into.Colors) = (new Vector3[corners], new Vector3[corners], new Color32[corners]);
        (into.Surfaces, into.Uv, into.Indices) = (new SurfaceVertex[corners], new Vector2[corners], new int[indices]);
        (corners, indices) = (0, 0);
        for (int i = 0; i < parts.Length; i++)
        {
            Mesh part = parts[i];
            part.Vertices.CopyTo(into.Vertices, corners);
            part.Normals.CopyTo(into.Normals, corners);
            part.Colors.CopyTo(into.Colors, corners);
            part.Surfaces.CopyTo(into.Surfaces, corners);
            Array.Fill(into.Uv, new(i, 0), corners, part.Vertices.Length);
            foreach (int index in part.Indices) into.Indices[indices++] = index + corners;
            corners += part.Vertices.Length;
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
}
