namespace Kr.Content.Missions;

/// <summary>
/// Notices that the player has pushed a part's lever for some time, in one push or in several short ones, but what it touches is stronger.
/// </summary>
internal sealed class Stall
{
    /// <summary>Seconds of pushing, and without any before the last pushes are forgotten.</summary>
    private const float SECONDS = 0.7f, FORGETS = 3;

    private readonly Attention attention = new();
    private float before, pushedFor;
    private double last, lastPush;
    private bool wasPushed;

    /// <summary>The last push was towards state 1.</summary>
    public bool IsForwards { get; private set; }

    public bool Holds(KrMovementComponent part)
    {
        const float Still = 0.01f, End = 0.005f; // shares of its way
        bool hasLapsed = attention.Resume(), isForwards = part.IsAskedToExtend;
        bool isPushed = !hasLapsed && (part.IsHeldBack || part.Push != 0 && part.state is > End and < 1 - End);
        bool hasMoved = MathF.Abs(part.state - before) > Still, hasTurned = isPushed && isForwards != IsForwards;
        if (hasMoved || hasTurned || Clock.Now > lastPush + FORGETS)
        {
            before = part.state;
            pushedFor = 0;
        }
        else if (isPushed && wasPushed) pushedFor += (float)(Clock.Now - last);
        last = Clock.Now;
        wasPushed = isPushed;
        if (!isPushed) return false;
        lastPush = Clock.Now;
        IsForwards = isForwards;
        return pushedFor >= SECONDS;
    }

    /// <summary>The part has come free: it takes as long as the first time before it counts as stuck again.</summary>
    public void Forget() => pushedFor = 0;
}
