namespace Kr.Mission;

/// <summary>
/// Tells when the player has to be shown what is left of a piece of work: it lies scattered, it is hard to see, or nothing comes of what he
/// does.
/// </summary>
/// <param name="from">The share of the work from which on all of the rest is shown.</param>
public sealed class KrRestOfWork(float from = KrRestOfWork.SCATTERED)
{
    /// <summary>Shares from which on the work has begun, and from which on its rest lies scattered.</summary>
    public const float BEGUN = 0.1f, SCATTERED = 0.65f;

    /// <summary>The share that counts as a step forward.</summary>
    private const float STEP = 0.01f;

    /// <summary>Seconds without a step forward after which the work has stalled.</summary>
    private const float STALLED = 30;

    /// <summary>Marks that came and went would only confuse.</summary>
    private bool isShown;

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
        isShown = progress >= from || progress >= BEGUN && (isShown || Clock.Now >= since + STALLED);
        return isShown && progress < 1;
    }
}
