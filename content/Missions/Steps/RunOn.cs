namespace Kr.Content.Missions;

/// <summary>Knows when to let go of something heavy: it runs on, and the player reads a moment late that it is far enough.</summary>
internal sealed class RunOn
{
    private float last;
    private double lastLook;

    /// <summary>It isn't there yet, but comes there by itself, or goes past.</summary>
    /// <param name="missing">Metres to its goal, below 0 to the other side.</param>
    /// <param name="room">Metres within which it is there.</param>
    public bool BringsThere(float missing, float room)
    {
        const float Late = 0.9f, Forgotten = 0.6f; // seconds
        double since = Clock.Now - lastLook;
        float speed = since is > 0 and < Forgotten ? (float)((missing - last) / since) : 0;
        last = missing;
        lastLook = Clock.Now;
        float atRest = missing + speed * Late;
        return MathF.Abs(missing) >= room && (MathF.Abs(atRest) < room || MathF.Sign(atRest) != MathF.Sign(missing));
    }
}
