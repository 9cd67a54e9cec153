namespace Kr.Content.World;

/// <summary>A flight of the camera over a location, and what it looks at meanwhile. Both are smooth curves through their points.</summary>
/// <param name="Seconds">Without the moment of rest at either end.</param>
public sealed record Film(Vector3[] Way, Vector3[] Looks, float Seconds = 6)
{
    public const float Rest = 1;
}
