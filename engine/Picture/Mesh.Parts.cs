using System.Numerics;

namespace Kr.Engine;

/// <summary>Triangles of one mesh that need a pass of their own.</summary>
internal enum MeshPart { Solid, Leaves, Glass }

public sealed partial class Mesh
{
    private static int lastId;

    private readonly int[] partSizes = new int[3];
    private int measuredVersion;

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
        for (int i = 0; i + 2 < Indices.Length; i += 3) partSizes[(int)PartOf(Indices[i])] += 3;
    }

    internal MeshPart PartOf(int vertex) => (uint)vertex >= (uint)Surfaces.Length ? MeshPart.Solid : Surfaces[vertex].Kind switch
    {
        SurfaceKind.Leaf => MeshPart.Leaves, SurfaceKind.Glass => MeshPart.Glass, _ => MeshPart.Solid,
    };
}
