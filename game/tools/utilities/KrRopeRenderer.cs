/*
 * Builds a tube-like mesh by repeating a cross-section at each point of a path. Extrude fills one
 * ring of vertices per path point, and Triangles joins each ring to the next. Both rely on the
 * same numbering: point j of ring i is vertex i * round + j.
 */
namespace Kr.Deprecated;

/// <summary>Draws a flat shape along a curve into a mesh.</summary>
[Unused]
public sealed class KrRopeRenderer : KrBehaviour
{
    /// <summary>Texture lengths in each point of the path.</summary>
    private const float TextureShare = 5;

    public KrBezier bezier = null!;
    public Shape2D shape2D = null!;
    public Material? mat;

    /// <summary>A cross-section.</summary>
    public sealed class Shape2D
    {
        public Vector2[] verts2D = [];
        public Vector2[] normals2D = [];

        /// <summary>Where each point lies across the texture.</summary>
        public float[] us = [];

        /// <summary>Two numbers of points for each edge.</summary>
        public int[] lines = [];
    }

    public static Mesh Extrude(Mesh mesh, Shape2D shape, IReadOnlyList<OrientedPoint> path)
    {
        // The number of points in a ring; normals2D and us need at least as many entries.
        int round = shape.verts2D.Length;
        mesh.Vertices = new Vector3[round * path.Count];
        mesh.Normals = new Vector3[round * path.Count];
        mesh.Uv = new Vector2[round * path.Count];
        for (int i = 0; i < path.Count; i++)
            for (int j = 0; j < round; j++)
            {
                mesh.Vertices[i * round + j] = path[i].LocalToWorld(new(shape.verts2D[j], 0));
                // Normals are only turned, not moved, since they are directions.
                mesh.Normals[i * round + j] = path[i].LocalToWorldDirection(new(shape.normals2D[j], 0));
                // With 10 path points the second coordinate runs from 0 to 9/50 = 0.18.
                mesh.Uv[i * round + j] = new(shape.us[j], i / (path.Count * TextureShare));
            }
        // There is one segment fewer than points, so a path of one point or none gets no
        // triangles.
        mesh.Indices = [.. Triangles(shape.lines, round, path.Count - 1)];
        mesh.RecalculateBounds();
        mesh.Changed();
        return mesh;
    }

    private static IEnumerable<int> Triangles(int[] lines, int round, int segments)
    {
        for (int i = 0; i < segments; i++)
            for (int line = 0; line < lines.Length; line += 2)
            {
                int a = i * round + lines[line];
                int b = i * round + lines[line + 1];
                // Two triangles with the same winding share the diagonal from b to a + round. With
                // 4 points per ring, segment 1 and the edge 0, 1 give 8, 4, 5 and 5, 9, 8.
                foreach (int corner in (int[])[a + round, a, b, b, b + round, a + round]) yield return corner;
            }
    }
}
