using System.Numerics;

namespace Kr.Engine;

/// <summary>Triangles of one mesh that need a pass of their own.</summary>
internal enum MeshPart { Solid, Leaves, Glass }

/// <summary>
/// Triangles in plain memory. The renderer uploads them when it first sees their <see cref="Version"/>:
/// call <see cref="Changed"/> after writing into an array. A front is seen clockwise.
/// </summary>
public sealed class Mesh : EngineObject
{
    private static int lastId;

    private readonly int[] partSizes = new int[3];
    private int measuredVersion;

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

    internal int Id { get; } = Interlocked.Increment(ref lastId);

    /// <summary>Grows when anything but the colours has changed.</summary>
    internal int ShapeVersion { get; private set; } = 1;

    /// <summary>What the renderer keeps for this mesh.</summary>
    internal object? Uploaded { get; set; }

    /// <summary>What colliders need of the mesh, if it was worked out ahead.</summary>
    internal MeshSurface.Prepared? PreparedSolid { get; private set; }

    /// <summary>
    /// Works out ahead what colliders need of the mesh, which may take milliseconds. Any thread may, as long as nobody else uses the mesh
    /// yet.
    /// </summary>
    public void PrepareSolid() => PreparedSolid = MeshSurface.Prepare(this);

    internal Vector3 Middle { get; private set; }

    internal float Radius { get; private set; }

    /// <summary>Where it shows open water; null for nearly all meshes.</summary>
    internal Bounds? Water { get; private set; }

    /// <summary>Number of indices of a part.</summary>
    internal int SizeOf(MeshPart part) => partSizes[(int)part];

    /// <summary>Frees its memory on the GPU; from then on it equals null.</summary>
    public void Destroy() => IsDestroyed = true;

    /// <summary>Finds out where the mesh is and which passes it needs; does nothing while it has not changed.</summary>
    internal void Measure()
    {
        if (measuredVersion == ShapeVersion) return;
        measuredVersion = ShapeVersion;
        if (Bounds.Size == default && Vertices.Length > 1) RecalculateBounds();
        Middle = Bounds.Center;
        Radius = Bounds.Size.Length() / 2;
        Array.Clear(partSizes);
        if (Surfaces.Length != Vertices.Length)
        {
            partSizes[0] = Indices.Length;
            return;
        }
        Bounds? water = null;
        for (int i = 0; i + 2 < Indices.Length; i += 3)
        {
            int corner = Indices[i];
            partSizes[(int)PartOf(corner)] += 3;
            if (Surfaces[corner].Kind != SurfaceKind.Water) continue;
            water = water?.Including(Vertices[corner]) ?? new Bounds(Vertices[corner], Vector3.Zero);
        }
        Water = water;
    }

    internal MeshPart PartOf(int vertex) => (uint)vertex >= (uint)Surfaces.Length ? MeshPart.Solid : Surfaces[vertex].Kind switch
    {
        SurfaceKind.Leaf => MeshPart.Leaves, SurfaceKind.Glass => MeshPart.Glass, _ => MeshPart.Solid,
    };
}
