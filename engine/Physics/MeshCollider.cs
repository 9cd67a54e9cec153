namespace Kr.Engine;

/// <summary>
/// The front sides of a mesh, for ground, buildings and loads of any shape. Setting the mesh again takes over its changed vertices.
/// On a dynamic body it is met by rays and overlaps only.
/// </summary>
public sealed class MeshCollider : Collider
{
    public Mesh? Mesh { get; set; }
}
