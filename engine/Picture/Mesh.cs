using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// Triangles in plain memory. The renderer uploads them when it first sees their <see cref="Version"/>:
/// call <see cref="Changed"/> after writing into an array. A front is seen clockwise.
/// </summary>
public sealed partial class Mesh : EngineObject
{
    public Mesh(string name = "") => Name = name;

    public Vector3[] Vertices { get; set; } = [];

    public Vector3[] Normals { get; set; } = [];

    /// <summary>Vertex colours; alpha tells the world shader how much open sky the vertex sees.</summary>
    public Color32[] Colors { get; set; } = [];

    /// <summary>Only for meshes drawn with the world shader.</summary>
    public SurfaceVertex[] Surfaces { get; set; } = [];

    public Vector2[] Uv { get; set; } = [];

    public Vector2[] Uv2 { get; set; } = [];

    public Vector4[] Tangents { get; set; } = [];

    public int[] Indices { get; set; } = [];

    /// <summary>A box around the vertices; set it by hand or call <see cref="RecalculateBounds"/>.</summary>
    public Bounds Bounds { get; set; }

    public int Version { get; private set; } = 1;

    /// <summary>Call after writing into any of the arrays.</summary>
    public void Changed()
    {
        Version = Version + 1;
        ShapeVersion = ShapeVersion + 1;
    }

    /// <summary>Call after writing into <see cref="Colors"/> only; cheaper than <see cref="Changed"/>.</summary>
    public void ColorsChanged() => Version++;

    public void RecalculateBounds() => Bounds = Bounds.Of(Vertices);

    /// <summary>Smooth normals, weighted by the triangles' areas.</summary>
    public void RecalculateNormals()
    {
        if (Normals.Length != Vertices.Length) Normals = new Vector3[Vertices.Length];
        Array.Clear(Normals);
        for (int i = 0; i < Indices.Length; i += 3)
        {
            int a = Indices[i], b = Indices[i + 1], c = Indices[i + 2];
            Vector3 n = Vector3.Cross(Vertices[b] - Vertices[a], Vertices[c] - Vertices[a]);
            Normals[a] += n;
            Normals[b] += n;
            Normals[c] += n;
        }
        for (int i = 0; i < Normals.Length; i++)
        {
            float length = Normals[i].Length();
            Normals[i] = length > 1e-12f ? Normals[i] / length : Vector3.UnitY;
        }
    }
}
