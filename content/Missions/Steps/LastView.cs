namespace Kr.Content.Missions;

/// <summary>
/// The picture with which a film ends: where the camera stands and what it looks at, in metres from the middle of the site to the right, up
/// and away from the street, and the degrees from its lower to its upper edge.
/// </summary>
internal readonly record struct LastView(Vector3 Eye, Vector3 Target, float Lens = LastView.USUAL_LENS)
{
    public const float USUAL_LENS = 60;
}
