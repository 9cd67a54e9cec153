/*
 * Builds flat rectangles, boxes and spheres from sizes, centred on the origin except for the box
 * that stands on it. The public methods for rectangles and boxes only choose directions or heights
 * and leave the work to Quad and Box, while Sphere computes its own rings. All of them end in
 * Finish, which adds the colour and the bounds. For positive sizes, the triangles share one
 * winding: the cross product of the edges from the first corner to the second and to the third
 * points the way of the normal.
 */
namespace Kr;

/// <summary>Makes small meshes for markers and areas.</summary>
public static class KrMeshCreator
{
    /// <summary>
    /// Each triple runs backwards through its corners in Quad; turning the order round would make
    /// the triangles face against their normal.
    /// </summary>
    private static readonly int[] quadIndices = [2, 1, 0, 5, 4, 3];

    // Vertices of a box by face; 0 to 3 at the bottom, 4 to 7 above them.
    private static readonly (Vector3 Normal, int[] Vertices)[] boxFaces =
    [
        (-Vector3.UnitY, [0, 1, 2, 3]),
        (-Vector3.UnitX, [7, 4, 0, 3]),
        (Vector3.UnitZ, [4, 5, 1, 0]),
        (-Vector3.UnitZ, [6, 7, 3, 2]),
        (Vector3.UnitX, [5, 6, 2, 1]),
        (Vector3.UnitY, [7, 6, 5, 4]),
    ];

    /// <summary>A rectangle that lies flat and is seen from above.</summary>
    public static Mesh Plane(float width, float height, string name, Color? vColor = null) =>
        Quad(width, height, name, vColor, static (x, y) => new(x, 0, y), Vector3.UnitY);

    /// <summary>An upright rectangle that is seen from behind, looking forward.</summary>
    public static Mesh PlaneXY(float width, float height, string name, Color? vColor = null) =>
        Quad(width, height, name, vColor, static (x, y) => new(x, y, 0), -Vector3.UnitZ);

    /// <summary>
    /// The corners are given in two dimensions, and place decides which plane they span. The normal
    /// must fit that plane and the winding of quadIndices.
    /// </summary>
    private static Mesh Quad(float width, float height, string name, Color? color, Func<float, float, Vector3> place, Vector3 normal)
    {
        // Two triangles with three corners each; the two on the diagonal are there twice. In the
        // texture the axes are swapped: corner (0.5, -0.5) gets (0, 1).
        Vector2[] corners = [new(0.5f, -0.5f), new(0.5f, 0.5f), new(-0.5f, -0.5f), new(0.5f, 0.5f), new(-0.5f, 0.5f), new(-0.5f, -0.5f)];
        return Finish(new Mesh(name)
        {
            Vertices = Array.ConvertAll(corners, c => place(c.X * width, c.Y * height)),
            Normals = Filled(corners.Length, normal),
            Uv = Array.ConvertAll(corners, static c => new Vector2(c.Y + 0.5f, c.X + 0.5f)),
            Indices = [.. quadIndices],
        }, color);
    }

    /// <summary>A box around the origin.</summary>
    public static Mesh Cube(float x, float y, float z, string name) => Box(x, -y / 2, y / 2, z, name, null);

    /// <summary>A box that stands on the origin.</summary>
    public static Mesh CubeCenterBottom(float x, float y, float z, string name, Color32? color = null) => Box(x, 0, y, z, name, color);

    /// <summary>
    /// Takes the bottom and top as heights, so that the caller decides where the origin lies: a
    /// height of 2 runs from -1 to 1 for Cube and from 0 to 2 for CubeCenterBottom.
    /// </summary>
    private static Mesh Box(float width, float bottom, float top, float depth, string name, Color32? color)
    {
        float x = width / 2, z = depth / 2;
        Vector3[] vertices =
        [
            new(-x, bottom, z), new(x, bottom, z), new(x, bottom, -z), new(-x, bottom, -z),
            new(-x, top, z), new(x, top, z), new(x, top, -z), new(-x, top, -z),
        ];
        // The 8 corners become 24 vertices, four for each face, because a corner needs a different
        // normal on each of its three faces.
        return Finish(new Mesh(name)
        {
            Vertices = [.. boxFaces.SelectMany(face => face.Vertices, (_, vertex) => vertices[vertex])],
            Normals = [.. boxFaces.SelectMany(static face => Filled(4, face.Normal))],
            Uv = [.. boxFaces.SelectMany(static _ => new Vector2[] { new(1, 1), new(0, 1), new(0, 0), new(1, 0) })],
            Indices = [.. Enumerable.Range(0, boxFaces.Length).SelectMany(static f => FaceIndices(4 * f))],
        }, color);
    }

    /// <summary>
    /// Splits a face of four successive vertices into two triangles: first = 4 gives 7, 5, 4 and 7,
    /// 6, 5.
    /// </summary>
    private static int[] FaceIndices(int first) => [first + 3, first + 1, first, first + 3, first + 2, first + 1];

    /// <summary>A sphere of <paramref name="latitude"/> rings between its poles, each of <paramref name="longitude"/> vertices.</summary>
    public static Mesh Sphere(float radius, int longitude, int latitude, string name, Color32 color)
    {
        // One vertex more per ring for the seam, and two for the poles: longitude 4 and latitude 2
        // give rings of 5 and 12 vertices.
        int ring = longitude + 1, count = ring * latitude + 2;
        var vertices = new Vector3[count];
        var uv = new Vector2[count];
        vertices[0] = new(0, radius, 0);
        uv[0] = new(0, 1);
        vertices[^1] = new(0, -radius, 0);
        uv[^1] = new(0, 0);
        for (int lat = 0; lat < latitude; lat++)
        {
            // The angle from the upper pole leaves out both poles, which have their own vertices:
            // two rings lie at 60 and 120 degrees.
            var (sinHeight, cosHeight) = MathF.SinCos(MathF.PI * (lat + 1) / (latitude + 1));
            for (int lon = 0; lon <= longitude; lon++) // the last repeats the first, where the texture meets itself
            {
                // The last column takes the angle 0 itself, as a full turn could round to a
                // slightly different place and open the seam.
                var (sin, cos) = MathF.SinCos(lon == longitude ? 0 : lon * MathF.Tau / longitude);
                int at = lon + lat * ring + 1;
                vertices[at] = radius * new Vector3(sinHeight * cos, cosHeight, sinHeight * sin);
                uv[at] = new((float)lon / longitude, 1 - (float)(lat + 1) / (latitude + 1));
            }
        }
        // With the centre at the origin, the direction of a vertex is also its normal, which needs
        // a radius other than 0.
        return Finish(new Mesh(name)
        {
            Vertices = vertices,
            Normals = Array.ConvertAll(vertices, Vector3.Normalize),
            Uv = uv,
            Indices = SphereIndices(longitude, latitude, count),
        }, color);
    }

    /// <summary>
    /// Relies on the order that Sphere writes: upper pole, rings from top to bottom, lower pole.
    /// For longitude 4 and latitude 2, the caps take 4 triangles each and the band between them 8,
    /// so 48 of the 72 indices are used.
    /// </summary>
    private static int[] SphereIndices(int longitude, int latitude, int count)
    {
        var indices = new List<int>(6 * count);
        int ring = longitude + 1;
        for (int lon = 0; lon < longitude; lon++) indices.AddRange([lon + 2, lon + 1, 0]);
        // One band fewer than there are rings; with a single ring the two caps meet and this adds
        // nothing.
        for (int lat = 0; lat < latitude - 1; lat++)
            for (int lon = 0; lon < longitude; lon++)
            {
                int at = lon + lat * ring + 1, below = at + ring;
                indices.AddRange([at, at + 1, below + 1, at, below + 1, below]);
            }
        // Counts back from the lower pole through the last ring: of 12 vertices, the first
        // triangle is 11, 9, 10.
        for (int lon = 0; lon < longitude; lon++) indices.AddRange([count - 1, count - lon - 3, count - lon - 2]);
        // Six for each vertex; those that no triangle needs stay 0.
        return [.. indices, .. new int[6 * count - indices.Count]];
    }

    /// <summary>
    /// Needs the vertices in place, since both the number of colours and the bounds come from them.
    /// Without a colour, Colors is left as it was.
    /// </summary>
    private static Mesh Finish(Mesh mesh, Color32? color)
    {
        if (color is { } all) mesh.Colors = Filled(mesh.Vertices.Length, all);
        mesh.RecalculateBounds();
        return mesh;
    }

    private static T[] Filled<T>(int count, T value)
    {
        var array = new T[count];
        Array.Fill(array, value);
        return array;
    }
}
