/*
 * Appends the meshes below a holder to common lists and makes one mesh of them, with normals and
 * bounds worked out at the end; without a holder the mesh is empty.
 */
namespace Kr.MachineSystem;

/// <summary>Joins the meshes of a form into one.</summary>
internal static class KrConcreteMesh
{
    /// <summary>All meshes below an object, in the space of another one.</summary>
    public static Mesh Combine(SceneObject? holder, Transform space)
    {
        var vertices = new List<Vector3>();
        var colors = new List<Color32>();
        var surfaces = new List<SurfaceVertex>();
        var indices = new List<int>();
        IEnumerable<MeshRenderer> parts = holder ? holder.GetAllInChildren<MeshRenderer>(includeInactive: true) : [];
        foreach (MeshRenderer part in parts)
        {
            if (part.Mesh is not { } mesh) continue;
            // A part's indices count from its own first vertex, so they are shifted by the
            // vertices already there: after a part with 4, index 2 becomes 6.
            int first = vertices.Count;
            foreach (Vector3 vertex in mesh.Vertices) vertices.Add(space.ToLocalPoint(part.Transform.ToWorldPoint(vertex)));
            foreach (int index in mesh.Indices) indices.Add(first + index);
            colors.AddRange(mesh.Colors);
            surfaces.AddRange(mesh.Surfaces);
        }
        // Colours or surfaces whose number differs from that of the vertices are dropped whole.
        var all = new Mesh("Concrete")
        {
            Vertices = [.. vertices],
            Colors = colors.Count == vertices.Count ? [.. colors] : [],
            Surfaces = surfaces.Count == vertices.Count ? [.. surfaces] : [],
            Indices = [.. indices],
        };
        all.RecalculateNormals();
        all.RecalculateBounds();
        return all;
    }
}
