namespace Kr.Content.Missions;

/// <summary>A straight way for a blade, on the map.</summary>
/// <param name="Stand">Where its machine turns into that way.</param>
/// <param name="From">Where the blade begins.</param>
internal readonly record struct PushLine(Vector2 Stand, Vector2 From, Vector2 Along, float Length)
{
    public float DistanceOf(Vector2 place) => Vector2.Dot(place - From, Along);

    public float AsideOf(Vector2 place) => Vector2.Distance(place, From + DistanceOf(place) * Along);

    /// <summary>Beside this one, so that it leads through a place.</summary>
    public PushLine Through(Vector2 place) => this with { From = place - DistanceOf(place) * Along };
}
