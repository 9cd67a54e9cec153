namespace Kr.Content.Missions;

/// <summary>A straight way for a blade, on the map.</summary>
/// <param name="Stand">Where its machine turns into that way.</param>
/// <param name="IsBehind">It backs up to there.</param>
/// <param name="From">Where the blade begins.</param>
internal readonly record struct PushLine(Vector2 Stand, bool IsBehind, Vector2 From, Vector2 Along, float Length)
{
    /// <summary>Metres beside it at which somebody has gone elsewhere.</summary>
    private const float ELSEWHERE = 3;

    public Vector2 End => From + Length * Along;

    public float DistanceOf(Vector2 place) => Vector2.Dot(place - From, Along);

    /// <summary>A blade there has come past its end, or gone elsewhere.</summary>
    public bool IsLeftBy(Vector2 blade) => DistanceOf(blade) > Length || IsBeside(blade);

    public bool IsBeside(Vector2 blade) => AsideOf(blade) > ELSEWHERE;

    /// <summary>From there, a blade would take nearly the same way.</summary>
    public bool IsLike(Vector2 stand, Vector2 along)
    {
        const float Near = 1, Parallel = 0.97f; // metres, and the cosine of a small angle
        return AsideOf(stand) < Near && Vector2.Dot(along, Along) > Parallel;
    }

    private float AsideOf(Vector2 place) => Vector2.Distance(place, From + DistanceOf(place) * Along);

    /// <summary>Beside this one, so that it leads through a place.</summary>
    public PushLine Through(Vector2 place) => this with { From = place - DistanceOf(place) * Along };
}
