namespace Kr.Content.World;

/// <summary>Gathers flat pieces of plain colour for the map.</summary>
internal sealed class MapLines
{
    private readonly List<Vector3> vertices = [];
    private readonly List<Color32> colors = [];
    private readonly List<int> indices = [];

    /// <summary>Adds a piece by its corners, clockwise as seen from above.</summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Color32 color)
    {
        int first = vertices.Count;
        vertices.AddRange([a, b, c, d]);
        colors.AddRange([color, color, color, color]);
        indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
    }

    public Mesh Finish(string name)
    {
        var mesh = new Mesh(name)
        {
            Vertices = [.. vertices],
            Normals = [.. Enumerable.Repeat(Vector3.UnitY, vertices.Count)],
            Colors = [.. colors],
            Uv = new Vector2[vertices.Count],
            Indices = [.. indices],
        };
        mesh.RecalculateBounds();
        return mesh;
    }
}
