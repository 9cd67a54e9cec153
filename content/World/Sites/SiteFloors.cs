using Kr.Persistence;

namespace Kr.Content.World.Sites;

/// <summary>
/// Where something that was built on a site covers the ground with a floor, paving or water: no grass grows through it. It grows on lawns
/// that were laid there, however high they lie.
/// </summary>
internal sealed class SiteFloors
{
    /// <summary>Metres of a square of the plan, how far a tuft leans over, and how high one grows.</summary>
    private const float Square = 0.25f, Tuft = 0.4f, Blade = 0.3f;

    /// <summary>Less steep faces than this are floors: the upward part of their normal.</summary>
    private const float Level = 0.8f;

    /// <summary>Metres by which steps and paving may lie in a lawn.</summary>
    private const float Sunk = 0.1f;

    /// <summary>The upward part of the steepest lawn's normal.</summary>
    private const float Slope = 0.5f;

    private readonly Mesh mesh;
    private readonly Matrix4x4 toMesh;
    private readonly int across, deep;

    private readonly float ground;

    /// <summary>Drawn by whoever asks first, which is never the thread that shows the picture.</summary>
    private readonly Lazy<bool[]> squares;

    /// <summary>How high the lawn lies in each square over the thing's foot; not a number without one.</summary>
    private readonly Lazy<float[]> lawns;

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
        ground = thing.position.Y;
        squares = new(Draw);
        lawns = new(DrawLawns);
    }

    public string Site { get; }

    /// <summary>On the map; more than it covers.</summary>
    public Oblong Area { get; }

    public bool Cover(float x, float z) => Find(x, z) is { } here && (Has(here) || Has(here - Vector2.UnitX * Tuft)
        || Has(here + Vector2.UnitX * Tuft) || Has(here - Vector2.UnitY * Tuft) || Has(here + Vector2.UnitY * Tuft));

    private bool Has(Vector2 here) => SquareAt(here) is { } square && squares.Value[square];

    /// <summary>How high a lawn lies at a place of the map, if there is one.</summary>
    public float? LawnAt(float x, float z) =>
        Find(x, z) is { } here && SquareAt(here) is { } square && !float.IsNaN(lawns.Value[square]) ? ground + lawns.Value[square] : null;

    /// <summary>Metres from the plan's corner to a place of the map, unless that is too far away.</summary>
    private Vector2? Find(float x, float z)
    {
        if (!Area.Contains(new(x, z))) return null;
        Vector3 here = Vector3.Transform(new(x, 0, z), toMesh) - mesh.Bounds.Min;
        return new(here.X, here.Z);
    }

    private int? SquareAt(Vector2 here)
    {
        int column = (int)MathF.Floor(here.X / Square), row = (int)MathF.Floor(here.Y / Square);
        return column >= 0 && column < across && row >= 0 && row < deep ? row * across + column : null;
    }

    private float[] DrawLawns()
    {
        float[] heights = new float[across * deep];
        heights.AsSpan().Fill(float.NaN);
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            int first = mesh.Indices[i];
            if (mesh.Surfaces[first].Kind != SurfaceKind.Lawn || mesh.Normals[first].Y < Slope) continue;
            Vector3 a = mesh.Vertices[first], b = mesh.Vertices[mesh.Indices[i + 1]], c = mesh.Vertices[mesh.Indices[i + 2]];
            foreach (int square in Below(a, b, c)) heights[square] = Highest(heights[square], HeightIn(square, a, b, c));
        }
        return heights;

        static float Highest(float known, float height) => known > height ? known : height;
    }

    private bool[] Draw()
    {
        bool[] drawn = new bool[across * deep];
        float[] lawn = lawns.Value;
        float[] heights = Array.FindAll(lawn, static height => !float.IsNaN(height));
        float lowest = heights.Length > 0 ? heights.Min() - Sunk : float.MaxValue, highest = heights.Length > 0 ? heights.Max() + Blade : 0;
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            int first = mesh.Indices[i];
            if (mesh.Normals[first].Y < Level || mesh.Surfaces[first].Kind is SurfaceKind.Leaf or SurfaceKind.Lawn) continue;
            Vector3 a = mesh.Vertices[first], b = mesh.Vertices[mesh.Indices[i + 1]], c = mesh.Vertices[mesh.Indices[i + 2]];
            float low = MathF.Min(a.Y, MathF.Min(b.Y, c.Y)), high = MathF.Max(a.Y, MathF.Max(b.Y, c.Y));
            bool isOnGround = low < Blade && high > 0, isOnLawn = low < highest && high > lowest;
            if (!isOnGround && !isOnLawn) continue; // most of a house
            foreach (int square in Below(a, b, c))
                drawn[square] |= float.IsNaN(lawn[square]) ? isOnGround : HeightIn(square, a, b, c) - lawn[square] is > -Sunk and < Blade;
        }
        return drawn;
    }

    /// <summary>The height of a triangle's plane in the middle of a square.</summary>
    private float HeightIn(int square, Vector3 a, Vector3 b, Vector3 c)
    {
        Vector3 normal = Vector3.Cross(b - a, c - a);
        float x = (square % across + 0.5f) * Square + mesh.Bounds.Min.X, z = (square / across + 0.5f) * Square + mesh.Bounds.Min.Z;
        return a.Y - (normal.X * (x - a.X) + normal.Z * (z - a.Z)) / normal.Y;
    }

    /// <summary>The squares whose middle lies in a triangle.</summary>
    private IEnumerable<int> Below(Vector3 first, Vector3 second, Vector3 third)
    {
        Vector2 a = Flat(first), b = Flat(second), c = Flat(third);
        Vector2 low = Vector2.Min(a, Vector2.Min(b, c)) / Square, high = Vector2.Max(a, Vector2.Max(b, c)) / Square;
        for (int row = (int)low.Y; row <= high.Y && row < deep; row++)
            for (int column = (int)low.X; column <= high.X && column < across; column++)
            {
                Vector2 middle = new Vector2(column + 0.5f, row + 0.5f) * Square;
                float ab = Beside(a, b, middle), bc = Beside(b, c, middle), ca = Beside(c, a, middle);
                if (ab >= 0 && bc >= 0 && ca >= 0 || ab <= 0 && bc <= 0 && ca <= 0) yield return row * across + column;
            }

        Vector2 Flat(Vector3 corner) => new(corner.X - mesh.Bounds.Min.X, corner.Z - mesh.Bounds.Min.Z);
    }

    /// <summary>On which side of a line a place lies: positive on one, negative on the other.</summary>
    private static float Beside(Vector2 from, Vector2 to, Vector2 place) =>
        (to.X - from.X) * (place.Y - from.Y) - (to.Y - from.Y) * (place.X - from.X);
}
