/*
 * Gathers flat quads for painted lines and seams in two shared lists, so that many lines become
 * one mesh. The two Line methods append to the lists, and Fill copies them into a Mesh with one
 * paint for the whole, so another colour needs another Strips. Lines added later reach the mesh
 * when Fill is called again.
 */
namespace Kr.Content.World.TestTrack;

/// <summary>Painted lines that lie on the ground, gathered into one mesh.</summary>
public sealed class Strips
{
    private const float Above = 0.012f;

    private readonly List<Vector3> vertices = [];
    private readonly List<int> indices = [];

    /// <summary>A line beside a way from one distance to another, `drop` metres below its middle.</summary>
    public void Line(Way way, float right, float width, float from, float to, float drop)
    {
        // One piece for about 3 m, and at least one: 10 m give 3 pieces and 4 pairs of points.
        int steps = Math.Max(1, (int)((to - from) / 3)), first = vertices.Count;
        for (int i = 0; i <= steps; i++)
        {
            var (at, along) = way.Place(from + (to - from) * i / steps, right);
            Vector3 side = Way.Right(along) * width / 2, up = Vector3.UnitY * (Above - drop);
            vertices.AddRange([at - side + up, at + side + up]);
        }
        for (int i = 0; i < steps; i++)
        {
            // A pair is left, then right, so a + 2 and a + 3 are the next pair. The order of the
            // indices decides which side of the face is its front.
            int a = first + 2 * i;
            indices.AddRange([a, a + 2, a + 3, a, a + 3, a + 1]);
        }
    }

    /// <summary>A straight line on level ground.</summary>
    public void Line(Vector3 from, Vector3 to, float width)
    {
        // The ends must differ on the map, or there is no direction to normalise.
        Vector3 side = Way.Right(Vector3.Normalize(to - from)) * width / 2, up = Vector3.UnitY * Above;
        int first = vertices.Count;
        vertices.AddRange([from - side + up, from + side + up, to - side + up, to + side + up]);
        indices.AddRange([first, first + 2, first + 3, first, first + 3, first + 1]);
    }

    public void Fill(Mesh mesh, Finish? finish = null)
    {
        Finish paint = finish ?? Paints.RoadMarking;
        mesh.Vertices = [.. vertices];
        mesh.Indices = [.. indices];
        mesh.Normals = new Vector3[vertices.Count];
        Array.Fill(mesh.Normals, Vector3.UnitY);
        mesh.Colors = new Color32[vertices.Count];
        Array.Fill(mesh.Colors, Color.Hex(paint.Rgb));
        mesh.Surfaces = new SurfaceVertex[vertices.Count];
        Array.Fill(mesh.Surfaces, new SurfaceVertex(paint.Kind, Wear: 140, Dirt: 60));
        mesh.RecalculateBounds();
        mesh.Changed();
    }
}
