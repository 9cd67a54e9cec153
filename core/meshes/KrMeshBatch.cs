/*
 * Collects the data of several meshes in shared lists, already moved to their places. Each Add
 * appends one mesh, and Take turns the lists into a single mesh and empties them for the next
 * batch.
 */
namespace Kr;

/// <summary>Joins several meshes to one, so that they are drawn together.</summary>
public sealed class KrMeshBatch
{
    private readonly List<Vector3> vertices = [], normals = [];
    private readonly List<Color32> colors = [];
    private readonly List<SurfaceVertex> surfaces = [];
    private readonly List<int> indices = [];

    public int VertexCount => vertices.Count;

    public void Add(Mesh mesh, Matrix4x4 place)
    {
        // Must run before the vertices are added, while their count is still the offset of this
        // mesh: after a mesh of 4 vertices, index 2 becomes 6.
        foreach (int index in mesh.Indices) indices.Add(vertices.Count + index);
        foreach (Vector3 vertex in mesh.Vertices) vertices.Add(Vector3.Transform(vertex, place));
        // Normals are directions, so the shift in the matrix must not move them.
        foreach (Vector3 normal in mesh.Normals) normals.Add(Vector3.TransformNormal(normal, place));
        colors.AddRange(mesh.Colors);
        surfaces.AddRange(mesh.Surfaces);
    }

    /// <summary>Gives what has been added, and begins anew.</summary>
    public Mesh Take(string name)
    {
        // The lists are copied into new arrays, so clearing them below leaves the mesh intact.
        var mesh = new Mesh(name)
        {
            Vertices = [.. vertices],
            Normals = [.. normals],
            Colors = [.. colors],
            Surfaces = [.. surfaces],
            Indices = [.. indices],
        };
        mesh.RecalculateBounds();
        vertices.Clear();
        normals.Clear();
        colors.Clear();
        surfaces.Clear();
        indices.Clear();
        return mesh;
    }
}
