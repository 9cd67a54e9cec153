using Kr.Content.World.Plants;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>An area of a site whose ground gets a new height: level, unless it is told to rise.</summary>
/// <param name="Height">Metres above the level of the site.</param>
/// <param name="Corners">In their order: metres from the site's middle, to the right and away from the street.</param>
internal sealed record Patch(float Height, params Vector2[] Corners)
{
    /// <summary>Metres and texels along each side of a cell of the site.</summary>
    private const int CELL = 25, TEXELS = 128;

    private Func<Vector2, float>? relief;

    public List<Vector3> Marks => [.. Corners.Select(static corner => new Vector3(corner.X, 0, corner.Y))];

    public static Patch Box(float height, Vector2 middle, float width, float depth)
    {
        Vector2 half = new Vector2(width, depth) / 2;
        return new(height, middle - half, middle + half with { X = -half.X }, middle + half, middle + half with { Y = -half.Y });
    }

    /// <summary>A heap whose top is so much higher than its edge. A negative number makes a hollow.</summary>
    public Patch Heaped(float by)
    {
        float reach = MathF.Sqrt(Corners.Max(corner => Vector2.DistanceSquared(corner, Middle))) / 2;
        return Rising(place => by * Smooth(EdgeDistance(place) / reach));
    }

    /// <summary>A ramp, so much higher at one place than at another.</summary>
    public Patch Sloping(float by, Vector2 from, Vector2 to)
    {
        Vector2 way = to - from;
        return Rising(place => by * Math.Clamp(Vector2.Dot(place - from, way) / way.LengthSquared(), 0, 1));
    }

    /// <summary>Humps and hollows of so many metres, as a digger leaves them. The edge stays as it is.</summary>
    public Patch Bumpy(float by)
    {
        const float Shortest = 2.7f, Steepest = 0.33f; // tracks get stuck between steeper ones
        float length = MathF.Min(Shortest, Steepest / by);
        return Rising(place =>
            by * MathF.Sin(place.X * length) * MathF.Cos(place.Y * length * 0.8f + place.X) * Smooth(EdgeDistance(place)));
    }

    /// <summary>Lumps of up to so many metres, no two alike, as earth lies that has come down by itself.</summary>
    public Patch Lumpy(float by) =>
        Rising(place => by * (Relief.Rough(place.X * 0.45f + 50, place.Y * 0.45f + 50) - 0.5f) * Smooth(EdgeDistance(place) / 2));

    /// <summary>Humps across the area, one behind the other to the right, each so long and so high.</summary>
    public Patch Humped(float by, float length) =>
        Rising(place => by * (1 - MathF.Cos((place.X - Middle.X) * MathF.Tau / length)) / 2 * Smooth(EdgeDistance(place)));

    /// <summary>
    /// A hill that rises along a way and stays as high beyond its end. It falls off to both sides, from half of its width on and over so
    /// many metres.
    /// </summary>
    public Patch Ridged(float by, Vector2 from, Vector2 to, float half, float slope)
    {
        Vector2 way = to - from;
        Vector2 across = Vector2.Normalize(new(-way.Y, way.X));
        return Rising(place => by * Math.Clamp(Vector2.Dot(place - from, way) / way.LengthSquared(), 0, 1)
            * Smooth(1 - (MathF.Abs(Vector2.Dot(place - from, across)) - half) / slope) * Smooth(EdgeDistance(place) / slope * 2));
    }

    /// <summary>
    /// What is wanted of each cell of the site, column by column from the left, each from the street inwards. Where areas overlap, the last
    /// one counts.
    /// </summary>
    public static List<KrTerrainConditionFraction> InCells(KrMissionMetaData site, params Patch[] areas)
    {
        var cells = new List<KrTerrainConditionFraction>();
        for (float x = -site.xLength / 2f; x < site.xLength / 2f; x += CELL)
            for (float z = -site.zLength / 2f; z < site.zLength / 2f; z += CELL)
                cells.Add(InCell(new(x, z), areas));
        return cells;
    }

    private static KrTerrainConditionFraction InCell(Vector2 corner, Patch[] areas)
    {
        var wanted = new SortedDictionary<int, float>();
        foreach (Patch area in areas)
            foreach (int texel in area.FindTexels(corner)) wanted[texel] = area.HeightAt(corner + MiddleOf(texel));
        var cell = new KrTerrainConditionFraction(null) { planarMinHeight = areas[0].Height, conditionIndices = [.. wanted.Keys] };
        if (Array.TrueForAll(areas, area => area.relief is null && area.Height == areas[0].Height)) return cell;
        // Beside the areas nobody may dig deeper than at their edge: on a hill a blade would sink into a pit of its own.
        cell.targetHeights = new float[TEXELS * TEXELS];
        for (int texel = 0; texel < cell.targetHeights.Length; texel++)
            cell.targetHeights[texel] = areas.Min(area => area.HeightAt(area.NearestTo(corner + MiddleOf(texel))));
        foreach ((int texel, float height) in wanted) cell.targetHeights[texel] = height;
        return cell;
    }

    /// <summary>Metres above the level of the site.</summary>
    public float HeightAt(Vector2 place) => relief is null ? Height : Height + relief(place);

    private Vector2 NearestTo(Vector2 place) => Vector2.Clamp(place, Corners.Aggregate(Vector2.Min), Corners.Aggregate(Vector2.Max));

    private Patch Rising(Func<Vector2, float> more) =>
        this with { relief = relief is { } before ? place => before(place) + more(place) : more };

    /// <summary>Cubic metres between the level ground here and a height.</summary>
    public float VolumeUpTo(float height) => MathF.Abs(Contour.Area(Corners)) * (height - Height);

    public Vector2 Middle => Corners.Aggregate(static (sum, corner) => sum + corner) / Corners.Length;

    /// <summary>Metres from a place inside to the nearest side.</summary>
    private float EdgeDistance(Vector2 place)
    {
        float nearest = float.MaxValue;
        for (int i = 0; i < Corners.Length; i++)
            nearest = MathF.Min(nearest, KrMath.DistanceToSegment(place, Corners[i], Corners[(i + 1) % Corners.Length]));
        return nearest;
    }

    private static float Smooth(float share) => KrMath.SmoothStep(Math.Clamp(share, 0, 1));

    private IEnumerable<int> FindTexels(Vector2 corner)
    {
        Vector3[] marks = [.. Marks];
        Vector2 low = (Corners.Aggregate(Vector2.Min) - corner) * TEXELS / CELL;
        Vector2 high = (Corners.Aggregate(Vector2.Max) - corner) * TEXELS / CELL;
        for (int y = Math.Max(0, (int)low.Y); y < Math.Min(TEXELS, high.Y); y++)
            for (int x = Math.Max(0, (int)low.X); x < Math.Min(TEXELS, high.X); x++)
            {
                Vector2 middle = corner + MiddleOf(x + y * TEXELS);
                if (KrMath.PointInPolygon(marks, new(middle.X, 0, middle.Y))) yield return x + y * TEXELS;
            }
    }

    private static Vector2 MiddleOf(int texel) => new Vector2(texel % TEXELS + 0.5f, texel / TEXELS + 0.5f) * CELL / TEXELS;
}
