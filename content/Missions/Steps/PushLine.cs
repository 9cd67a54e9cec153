namespace Kr.Content.Missions;

/// <summary>A straight way for a blade, on the map.</summary>
/// <param name="Stand">Where its machine turns into that way.</param>
/// <param name="From">Where the blade begins.</param>
/// <param name="End">As far as earth is pushed.</param>
internal readonly record struct PushLine(Vector2 Stand, Vector2 From, Vector2 End)
{
    public float Length => Vector2.Distance(From, End);

    public Vector2 Along => Vector2.Normalize(End - From);

    public float DistanceOf(Vector2 place) => Vector2.Dot(place - From, Along);

    public float AsideOf(Vector2 place) => Vector2.Distance(place, From + DistanceOf(place) * Along);

    /// <summary>From there, a blade would take nearly the same way.</summary>
    public bool IsLike(Vector2 stand, Vector2 along)
    {
        const float Near = 1, Parallel = 0.97f; // metres, and the cosine of a small angle
        return AsideOf(stand) < Near && Vector2.Dot(along, Along) > Parallel;
    }
}
