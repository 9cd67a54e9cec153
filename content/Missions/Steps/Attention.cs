namespace Kr.Content.Missions;

/// <summary>Whoever remembers something begins anew after a pause: meanwhile, anything may have happened.</summary>
internal sealed class Attention
{
    private const float LONGEST = 0.6f;

    private double last = double.MinValue;

    /// <summary>Notes that somebody looks.</summary>
    /// <returns>Whether nobody has for a while.</returns>
    public bool Resume()
    {
        bool hasLapsed = Clock.Now - last > LONGEST;
        last = Clock.Now;
        return hasLapsed;
    }
}
