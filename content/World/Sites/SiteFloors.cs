using Kr.Persistence;

namespace Kr.Content.World.Sites;

/// <summary>Where something that was built on a site covers the ground with a floor, paving or water: no grass grows through it.</summary>
internal sealed class SiteFloors
{
    /// <summary>Metres of a square of the plan, how far a tuft leans over, and how high one grows.</summary>
    private const float Square = 0.25f, Tuft = 0.4f, Blade = 0.3f;

    /// <summary>Less steep faces than this are floors: the upward part of their normal.</summary>
    private const float Level = 0.8f;

    private readonly Mesh mesh;
    private readonly Matrix4x4 toMesh;
    private readonly int across, deep;

    /// <summary>Drawn by whoever asks first, which is never the thread that shows the picture.</summary>
    private readonly Lazy<bool[]> squares;

    public SiteFloors(string site, KrSceneryData thing)
    {
        Site = site;
        mesh = thing.mesh;
        Matrix4x4.Invert(Matrix4x4.CreateFromQuaternion(thing.rotation) * Matrix4x4.CreateTranslation(thing.position), out toMesh);
        Vector3 size = mesh.Bounds.Size;
        across = (int)(size.X / Square) + 1;
        deep = (int)(size.Z / Square) + 1;
        Vector3 middle = thing.position + Vector3.Transform(mesh.Bounds.Center, thing.rotation);
        Area = Oblong.Round(new(middle.X, middle.Z), size.Length() / 2);
        squares = new(Draw);
    }

    public string Site { get; }

    /// <summary>On the map; more than it covers.</summary>
    public Oblong Area { get; }

    public bool Cover(float x, float z)
    {
        if (!Area.Contains(new(x, z))) return false;
        Vector3 here = Vector3.Transform(new(x, 0, z), toMesh) - mesh.Bounds.Min;
        return Has(here.X, here.Z) || Has(here.X - Tuft, here.Z) || Has(here.X + Tuft, here.Z) || Has(here.X, here.Z - Tuft)
            || Has(here.X, here.Z + Tuft);
    }

    private bool Has(float x, float z)
    {
        int column = (int)MathF.Floor(x / Square), row = (int)MathF.Floor(z / Square);
        return column >= 0 && column < across && row >= 0 && row < deep && squares.Value[row * across + column];
    }

    private bool[] Draw()
    {
        bool[] drawn = new bool[across * deep];
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            int first = mesh.Indices[i];
            if (mesh.Normals[first].Y < Level || mesh.Surfaces[first].Kind == SurfaceKind.Leaf) continue;
            Vector3 a = mesh.Vertices[first], b = mesh.Vertices[mesh.Indices[i + 1]], c = mesh.Vertices[mesh.Indices[i + 2]];
            bool isOnGround = MathF.Min(a.Y, MathF.Min(b.Y, c.Y)) < Blade && MathF.Max(a.Y, MathF.Max(b.Y, c.Y)) > 0;
            if (isOnGround) Draw(drawn, Flat(a), Flat(b), Flat(c));
        }
        return drawn;

        Vector2 Flat(Vector3 corner) => new(corner.X - mesh.Bounds.Min.X, corner.Z - mesh.Bounds.Min.Z);
    }

    /// <summary>Takes the squares whose middle lies in a triangle.</summary>
    private void Draw(bool[] drawn, Vector2 a, Vector2 b, Vector2 c)
    {
        Vector2 low = Vector2.Min(a, Vector2.Min(b, c)) / Square, high = Vector2.Max(a, Vector2.Max(b, c)) / Square;
        for (int row = (int)low.Y; row <= high.Y && row < deep; row++)
            for (int column = (int)low.X; column <= high.X && column < across; column++)
            {
                Vector2 middle = new Vector2(column + 0.5f, row + 0.5f) * Square;
                float ab = Beside(a, b, middle), bc = Beside(b, c, middle), ca = Beside(c, a, middle);
                drawn[row * across + column] |= ab >= 0 && bc >= 0 && ca >= 0 || ab <= 0 && bc <= 0 && ca <= 0;
            }
    }

    /// <summary>On which side of a line a place lies: positive on one, negative on the other.</summary>
    private static float Beside(Vector2 from, Vector2 to, Vector2 place) =>
        (to.X - from.X) * (place.Y - from.Y) - (to.Y - from.Y) * (place.X - from.X);
}
