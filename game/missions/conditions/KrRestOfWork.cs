namespace Kr.Mission;

/// <summary>
/// Tells when the player has to be shown what is left of a piece of work: it lies scattered, or nothing comes of what he
/// does.
/// </summary>
/// <param name="isHardToSee">What is done looks much like what isn't: all of the rest is shown as soon as the work has begun.</param>
public sealed class KrRestOfWork(bool isHardToSee = false)
{
    /// <summary>The share of the work from which on the rest lies scattered, and is shown all the time.</summary>
    private const float SCATTERED = 0.65f;

    /// <summary>Shares from which on it has begun, and that count as a step forward.</summary>
    private const float BEGUN = 0.1f, STEP = 0.01f;

    /// <summary>Seconds without a step forward after which the work has stalled.</summary>
    private const float STALLED = 30;

    private float before;
    private double since;

    /// <param name="progress">The share that is done; 1 is enough.</param>
    public bool IsToBeShown(float progress)
    {
        if (MathF.Abs(progress - before) >= STEP)
        {
            before = progress;
            since = Clock.Now;
        }
        if (progress is < BEGUN or >= 1) return false;
        return isHardToSee || progress >= SCATTERED || Clock.Now >= since + STALLED;
    }
}
