namespace Kr.Content.Modelling;

/// <summary>
/// From the kit's axes (x forward, y up, z right) to the game's (x right, y up, z forward): x and z change places, and with them
/// the side from which a triangle is seen clockwise.
/// </summary>
public static class GameAxes
{
    public static Vector3 Turned(Vector3 v) => new(v.Z, v.Y, v.X);

    public static Quaternion Turned(Quaternion q) => new(-q.Z, -q.Y, -q.X, q.W);

    public static Mark Turned(Mark mark) => new(mark.Name, Turned(mark.From), Turned(mark.To), Turned(mark.Towards));

    public static Mesh MeshOf(string name, Form form)
    {
        var mesh = new Mesh(name);
        Fill(mesh, form);
        return mesh;
    }

    public static void Fill(Mesh mesh, Form form)
    {
        int count = form.Vertices.Count;
        Vector3[] vertices = new Vector3[count];
        Vector3[] normals = new Vector3[count];
        Color32[] colors = new Color32[count];
        SurfaceVertex[] surfaces = new SurfaceVertex[count];
        for (int i = 0; i < count; i++)
        {
            Vertex c = form.Vertices[i];
            vertices[i] = Turned(c.Position);
            normals[i] = Turned(c.Normal);
            colors[i] = c.Color;
            surfaces[i] = c.Surface;
        }
        if (form.Vertices.Exists(c => c.Step != default))
            mesh.Tangents = [.. form.Vertices.Select(c => new Vector4(c.Step.Z, c.Step.Y, c.Step.X, -c.Step.W))];
        int[] indices = [.. form.Triangles];
        for (int i = 0; i < indices.Length; i += 3) (indices[i + 1], indices[i + 2]) = (indices[i + 2], indices[i + 1]);
        mesh.Vertices = vertices;
        mesh.Normals = normals;
        mesh.Colors = colors;
        mesh.Surfaces = surfaces;
        mesh.Indices = indices;
        mesh.RecalculateBounds();
        mesh.Changed();
    }
}
