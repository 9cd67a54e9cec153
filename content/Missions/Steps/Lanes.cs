namespace Kr.Content.Missions;

/// <summary>
/// How much lies in each direction from a middle, such as what an arm swings about. Each direction has a lane that is as wide as the tool.
/// </summary>
internal sealed class Lanes
{
    /// <summary>All around the middle, clockwise from straight ahead.</summary>
    public const int COUNT = 120;

    private static readonly Vector2[] directions = [.. Enumerable.Range(0, COUNT).Select(DirectionOf)];

    private readonly float[] amounts = new float[COUNT];

    /// <param name="lane">Counted on beyond the last one, and to the left below 0.</param>
    public float this[int lane] => amounts[Wrap(lane)];

    public float Most => amounts.Max();

    /// <summary>The lane on which most lies.</summary>
    public int Best => Array.IndexOf(amounts, Most);

    public void Clear() => Array.Clear(amounts);

    /// <summary>Puts a place on as many lanes as the tool is wide there.</summary>
    /// <param name="way">To the place, from the middle.</param>
    /// <param name="half">Of the tool's width.</param>
    public void Add(Vector2 way, float amount, float half)
    {
        int middle = Of(way), aside = 1 + (int)(MathF.Asin(MathF.Min(1, half / way.Length())) * COUNT / MathF.Tau);
        for (int lane = middle - aside; lane <= middle + aside; lane++)
            if (IsOn(Wrap(lane), way, half)) amounts[Wrap(lane)] += amount;
    }

    /// <summary>The lane in whose middle a place lies.</summary>
    public static int Of(Vector2 way) => Wrap((int)MathF.Round(MathF.Atan2(way.X, way.Y) * COUNT / MathF.Tau));

    public static bool IsOn(int lane, Vector2 way, float half)
    {
        Vector2 ahead = directions[lane];
        return Vector2.Dot(ahead, way) > 0 && MathF.Abs(ahead.X * way.Y - ahead.Y * way.X) <= half;
    }

    public static Vector2 DirectionOf(int lane)
    {
        var (sin, cos) = MathF.SinCos(lane * MathF.Tau / COUNT);
        return new(sin, cos);
    }

    private static int Wrap(int lane) => (lane + COUNT) % COUNT;
}
