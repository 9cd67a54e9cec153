/*
 * Builds a cube from 24 corners and 12 triangles, divides its triangles as often as asked, and
 * makes a sphere by pushing the vertices of such a cube out to radius 1. The lists, the cache and
 * the counter belong to the build in progress: CreateCube resets them, addVertex and
 * GetMiddlePoint fill them. One creator can therefore build many meshes in turn, but not two at
 * the same time. Finish derives normals, bounds and tangents from the finished places.
 */
namespace Kr.Debugging;

/// <summary>Builds cubes and balls of any fineness, from -1 to 1 on each axis.</summary>
public sealed class MeshCreator
{
    /// <summary>The four corners of each face with their texture coordinates, in the order in which they are added.</summary>
    private static readonly (Vector3 Place, Vector2 Uv)[] cubeCorners =
    [
        (new(-1, -1, 1), new(1, 0)), (new(-1, 1, 1), new(1, 1)), (new(1, 1, 1), new(0, 1)), (new(1, -1, 1), new(0, 0)),
        (new(1, -1, 1), new(1, 0)), (new(1, 1, 1), new(1, 1)), (new(1, 1, -1), new(0, 1)), (new(1, -1, -1), new(0, 0)),
        (new(1, -1, -1), new(1, 0)), (new(1, 1, -1), new(1, 1)), (new(-1, 1, -1), new(0, 1)), (new(-1, -1, -1), new(0, 0)),
        (new(-1, -1, -1), new(1, 0)), (new(-1, 1, -1), new(1, 1)), (new(-1, 1, 1), new(0, 1)), (new(-1, -1, 1), new(0, 0)),
        (new(1, 1, 1), new(0, 0)), (new(1, 1, -1), new(0, 1)), (new(-1, 1, -1), new(1, 1)), (new(-1, 1, 1), new(1, 0)),
        (new(1, -1, 1), new(0, 0)), (new(1, -1, -1), new(0, 1)), (new(-1, -1, -1), new(1, 1)), (new(-1, -1, 1), new(1, 0)),
    ];

    /// <summary>The two triangles of a side, of the top and of the bottom.</summary>
    private static readonly int[] side = [0, 3, 2, 2, 1, 0], top = [0, 1, 2, 2, 3, 0], bottom = [1, 0, 3, 3, 2, 1];

    private readonly List<Vector3> positions = [];
    private readonly List<Vector2> uvs = [];

    /// <summary>The vertex in the middle of two others, by both their numbers.</summary>
    private readonly Dictionary<long, int> middlePointIndexCache = [];
    /// <summary>
    /// The number of the next vertex, equal to the length of positions and of uvs.
    /// </summary>
    private int index;

    public Mesh CreateCube(int subdivisions)
    {
        // Leftovers of the last build would shift the vertex numbers and let the cache answer with
        // vertices of another mesh.
        positions.Clear();
        uvs.Clear();
        middlePointIndexCache.Clear();
        index = 0;
        foreach ((Vector3 place, Vector2 uv) in cubeCorners) addVertex(place, uv);
        List<int> triangles = [.. Faces()];
        // Each round makes four times as many triangles: three rounds turn 12 into 768.
        for (int i = 0; i < subdivisions; i++) triangles = Divide(triangles);
        var mesh = new Mesh("Cube")
        {
            Vertices = [.. positions],
            Indices = [.. triangles],
            Uv = [.. uvs],
            Colors = [.. Enumerable.Repeat(new Color32(255, 255, 255, 255), positions.Count)],
        };
        Finish(mesh);
        return mesh;
    }

    public Mesh CreateSphere(int subdivisions)
    {
        Mesh mesh = CreateCube(subdivisions);
        mesh.Name = "Sphere";
        // The corner (1, 1, 1) moves to about (0.58, 0.58, 0.58), while the middle of a finely
        // divided face stays where it is.
        for (int i = 0; i < mesh.Vertices.Length; i++) mesh.Vertices[i] = Vector3.Normalize(mesh.Vertices[i]);
        // The cube was finished already, but its normals, bounds and tangents don't fit the moved
        // vertices.
        Finish(mesh);
        return mesh;
    }

    /// <summary>Fits the tangents to normals and texture coordinates.</summary>
    public static void RecalculateTangents(Mesh mesh)
    {
        var along = new Vector3[mesh.Vertices.Length];
        var across = new Vector3[mesh.Vertices.Length];
        for (int i = 0; i < mesh.Indices.Length; i += 3) AddTangents(mesh, i, along, across);
        var tangents = new Vector4[mesh.Vertices.Length];
        for (int i = 0; i < tangents.Length; i++)
        {
            Vector3 normal = mesh.Normals[i];
            // Taking away the part along the normal leaves a tangent square to it, even where
            // several triangles were summed.
            Vector3 tangent = Vector3.Normalize(along[i] - normal * Vector3.Dot(normal, along[i]));
            // The sign tells whether the texture runs mirrored on the surface, so that the third
            // direction can be rebuilt from normal and tangent.
            float hand = Vector3.Dot(Vector3.Cross(normal, along[i]), across[i]) < 0 ? -1 : 1;
            tangents[i] = new Vector4(tangent, hand);
        }
        mesh.Tangents = tangents;
    }

    private static void AddTangents(Mesh mesh, int triangle, Vector3[] along, Vector3[] across)
    {
        ReadOnlySpan<int> corners = mesh.Indices.AsSpan(triangle, 3);
        Vector3 x1 = mesh.Vertices[corners[1]] - mesh.Vertices[corners[0]];
        Vector3 x2 = mesh.Vertices[corners[2]] - mesh.Vertices[corners[0]];
        Vector2 w1 = mesh.Uv[corners[1]] - mesh.Uv[corners[0]];
        Vector2 w2 = mesh.Uv[corners[2]] - mesh.Uv[corners[0]];
        // Solves the two edges for the directions in which U and V grow. With w1 = (1, 0) and w2 =
        // (0, 1) share is 1, along is x1 and across is x2. The triangle must cover some area of
        // the texture.
        float share = 1 / (w1.X * w2.Y - w2.X * w1.Y);
        foreach (int corner in corners)
        {
            // Summed, not set, because triangles that share a corner share its tangent.
            along[corner] += (x1 * w2.Y - x2 * w1.Y) * share;
            across[corner] += (x2 * w1.X - x1 * w2.X) * share;
        }
    }

    private static IEnumerable<int> Faces()
    {
        // Faces own four corners each, in the order of cubeCorners: 0 to 3 are the sides, 4 the
        // top, 5 the bottom. The first index of the bottom is 5 * 4 + 1 = 21.
        for (int face = 0; face < 6; face++)
            foreach (int corner in face switch { 4 => top, 5 => bottom, _ => side }) yield return face * 4 + corner;
    }

    private static void Finish(Mesh mesh)
    {
        // Normals come first, since the tangents are computed from them.
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        RecalculateTangents(mesh);
        mesh.Changed();
    }

    /// <summary>Four triangles in place of each.</summary>
    private List<int> Divide(List<int> triangles)
    {
        var finer = new List<int>(triangles.Count * 4);
        for (int i = 0; i < triangles.Count; i += 3)
        {
            int a = triangles[i];
            int b = triangles[i + 1];
            int c = triangles[i + 2];
            int ab = GetMiddlePoint(a, b);
            int bc = GetMiddlePoint(b, c);
            int ca = GetMiddlePoint(c, a);
            // Three corner triangles and the middle one, all wound like the old triangle, so that
            // they face the same way.
            finer.AddRange([a, ab, ca, b, bc, ab, c, ca, bc, ab, bc, ca]);
        }
        return finer;
    }

    private int GetMiddlePoint(int p1, int p2)
    {
        // The smaller number goes into the upper half, so an edge gives the same key from both of
        // its triangles: 3 and 7 or 7 and 3. Without this the neighbours would get separate
        // vertices. Edges between cube faces still have one vertex per face, because their corners
        // have different numbers.
        long key = ((long)Math.Min(p1, p2) << 32) + Math.Max(p1, p2);
        if (middlePointIndexCache.TryGetValue(key, out int middle)) return middle;
        middle = addVertex((positions[p1] + positions[p2]) / 2, (uvs[p1] + uvs[p2]) / 2);
        middlePointIndexCache.Add(key, middle);
        return middle;
    }

    private int addVertex(Vector3 p, Vector2 uv)
    {
        positions.Add(p);
        uvs.Add(uv);
        return index++;
    }
}
