namespace Kr.Content.Missions;

/// <summary>
/// Notes when it is asked. Whoever remembers something begins anew after a pause: meanwhile, anything may have happened.
/// </summary>
internal sealed class Attention
{
    private const float LONGEST = 0.6f;

    private double last = double.MinValue;

    /// <summary>Nobody has asked for a while.</summary>
    public bool HasLapsed
    {
        get
        {
            bool hasLapsed = Clock.Now - last > LONGEST;
            last = Clock.Now;
            return hasLapsed;
        }
    }
}
