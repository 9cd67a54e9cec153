namespace Kr.Content.World.TestTrack;

/// <summary>
/// Turns a description of the land into ground to see and to drive on. East is x, north is z, both relative to the parent object.
/// </summary>
public sealed class Land(Func<float, float, Spot> describe)
{
    /// <summary>What all ground is drawn with; its weights are in the vertices.</summary>
    public static readonly Material Material = new("Ground", "land");

    private const int Cells = 40;   // squares along a tile's edge

    /// <summary>An oblong that is left out, for ground that can be dug. Its edges lie on edges of the squares there.</summary>
    public (float West, float South, float East, float North) Opening { get; init; }

    public Spot At(float x, float z) => describe(x, z);

    public Vector3 On(float x, float z, float above = 0) => new(x, describe(x, z).Height + above, z);

    /// <summary>A piece of ground, whose coarse mesh is shown from a distance.</summary>
    internal readonly record struct Piece(Vector2 Corner, Mesh Mesh, Mesh Coarse, float FarDistance, bool IsSolid);

    /// <summary>
    /// Builds square rings of tiles round the middle, each with coarser squares than the one inside it: `Half` its half width, `Step` a
    /// square's edge. Tiles of solid rings can be driven on.
    /// </summary>
    public void Build(SceneObject parent, params (float Half, float Step, bool IsSolid)[] rings)
    {
        foreach (Piece piece in Make(rings)) Place(parent, piece);
    }

    /// <summary>The pieces of such rings. Any thread may make them.</summary>
    internal List<Piece> Make(params (float Half, float Step, bool IsSolid)[] rings)
    {
        var pieces = new List<Piece>();
        float hole = 0;
        foreach (var (half, step, isSolid) in rings)
        {
            float size = step * Cells;
            int tiles = (int)MathF.Round(2 * half / size);
            var places = new List<Vector2>();
            for (int i = 0; i < tiles; i++)
                for (int j = 0; j < tiles; j++)
                {
                    Vector2 corner = new(-half + i * size, -half + j * size), middle = corner + new Vector2(size / 2);
                    if (Math.Max(MathF.Abs(middle.X), MathF.Abs(middle.Y)) > hole) places.Add(corner);
                }
            Mesh[] meshes = new Mesh[places.Count];
            Mesh[] coarse = new Mesh[places.Count];
            Parallel.For(0, meshes.Length, i =>
            {
                meshes[i] = Tile(places[i], step, Cells);
                coarse[i] = Tile(places[i], step * 2, Cells / 2);
            });
            for (int i = 0; i < meshes.Length; i++) pieces.Add(new(places[i], meshes[i], coarse[i], 2.5f * size, isSolid));
            hole = half;
        }
        return pieces;
    }

    internal static void Place(SceneObject parent, Piece piece)
    {
        var tile = new SceneObject("Ground", parent);
        tile.Transform.LocalPosition = new(piece.Corner.X, 0, piece.Corner.Y);
        tile.Add<MeshRenderer>(r =>
        {
            r.Mesh = piece.Mesh;
            r.FarMesh = piece.Coarse;
            r.FarDistance = piece.FarDistance;
            r.Material = Material;
            r.Shadows = ShadowCasting.Off;
        });
        if (piece.IsSolid) tile.Add<MeshCollider>(c => c.Mesh = piece.Mesh);
    }

    /// <summary>A square grid with a skirt that hangs from its rim, so that no slit shows where the steps change.</summary>
    private Mesh Tile(Vector2 corner, float step, int cells)
    {
        int width = cells + 3;   // a row for the skirt on either side
        var spots = new Spot[width * width];
        for (int j = 0; j < width; j++)
            for (int i = 0; i < width; i++) spots[j * width + i] = describe(corner.X + (i - 1) * step, corner.Y + (j - 1) * step);

        var mesh = new Mesh("land")
        {
            Vertices = new Vector3[spots.Length],
            Normals = new Vector3[spots.Length],
            Colors = new Color32[spots.Length],
            Surfaces = new SurfaceVertex[spots.Length]
        };
        for (int j = 0; j < width; j++)
            for (int i = 0; i < width; i++)
            {
                int x = Math.Clamp(i, 1, width - 2), z = Math.Clamp(j, 1, width - 2), from = z * width + x, to = j * width + i;
                float skirt = x == i && z == j ? 0 : step * 0.5f;
                mesh.Vertices[to] = new((x - 1) * step, spots[from].Height - skirt, (z - 1) * step);
                mesh.Normals[to] = Vector3.Normalize(new(spots[from - 1].Height - spots[from + 1].Height, 2 * step,
                    spots[from - width].Height - spots[from + width].Height));
                mesh.Colors[to] = spots[from].Weights;
                mesh.Surfaces[to] = spots[from].Surface;
            }
        mesh.Indices = Squares(mesh.Vertices, width);
        if (corner.X < Opening.East && corner.X + step * cells > Opening.West) mesh.Indices = WithoutOpening(mesh, corner);
        mesh.RecalculateBounds();
        return mesh;
    }

    private int[] WithoutOpening(Mesh mesh, Vector2 corner) => [.. mesh.Indices.Chunk(3).Where(t =>
    {
        Vector3 middle = (mesh.Vertices[t[0]] + mesh.Vertices[t[1]] + mesh.Vertices[t[2]]) / 3;
        float x = corner.X + middle.X, z = corner.Y + middle.Z;
        return x < Opening.West || x > Opening.East || z < Opening.South || z > Opening.North;
    }).SelectMany(t => t)];

    /// <summary>Cuts each square along its flatter diagonal.</summary>
    internal static int[] Squares(Vector3[] vertices, int width)
    {
        int height = vertices.Length / width, next = 0;
        var indices = new int[(width - 1) * (height - 1) * 6];
        for (int j = 0; j < height - 1; j++)
            for (int i = 0; i < width - 1; i++)
            {
                int a = j * width + i, b = a + 1, c = a + width, d = c + 1;
                bool isFlatFromA = MathF.Abs(vertices[a].Y - vertices[d].Y) < MathF.Abs(vertices[b].Y - vertices[c].Y);
                foreach (int vertex in isFlatFromA ? [a, c, d, a, d, b] : new[] { a, c, b, b, c, d }) indices[next++] = vertex;
            }
        return indices;
    }
}
