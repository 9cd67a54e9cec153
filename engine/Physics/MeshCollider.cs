using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// The front sides of a mesh, for ground, buildings and loads of any shape. Setting the mesh again takes over its changed vertices.
/// On a dynamic body it is met by queries and triggers only.
/// </summary>
public sealed class MeshCollider : Collider
{
    private static readonly Mesh noMesh = new();

    private Mesh? mesh;
    private MeshSurface? surface;
    private Vector3? knownScale;                      // of the vertices that the surface has

    public Mesh? Mesh
    {
        get => mesh;
        set
        {
            mesh = value;
            knownScale = null;
            Reshape();
        }
    }

    /// <summary>
    /// Metres below its level faces from which a thing comes up again; set it before the mesh. Ground needs some, or a heavy machine would
    /// press through it what is thin.
    /// </summary>
    public float Thickness { get; set; }

    private protected override IColliderForm Shape(Vector3 scale)
    {
        surface ??= new MeshSurface(this) { Thickness = Thickness };
        if (knownScale != scale) surface.SetMesh(mesh ?? noMesh, scale);
        knownScale = scale;
        return surface;
    }
}
