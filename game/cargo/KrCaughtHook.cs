namespace Kr.MachineSystem;

/// <summary>
/// Finds out that an empty hook is caught on a roof or the like: its crane pushes on, and it stands still. Where the arm itself is held,
/// lifting the hook wouldn't help.
/// </summary>
/// <param name="parts">All that moves the hook.</param>
internal sealed class KrCaughtHook(KrMovementComponent[] parts)
{
    /// <summary>Metres by which it has to rise, or come away, before it counts as free.</summary>
    private const float ToGoOn = 2;

    /// <summary>Seconds, and metres per second.</summary>
    private const float CaughtAfter = 1.5f, StandsStill = 0.05f;

    /// <summary>The share of its way within which a part is at its end, where pushing does nothing.</summary>
    private const float AtEnd = 0.03f;

    private Vector3? place;
    private float pushedFor;

    /// <summary>The crane takes it no further before it has been lifted.</summary>
    public bool IsCaught => place is not null;

    /// <param name="hook">Where it is; null while it holds something, or could.</param>
    public void Watch(Vector3? hook, float speed)
    {
        bool isPushed = Array.Exists(parts, static part => part.Push != 0 && !part.IsAutoMoving && !part.IsHeldBack
            && (part.Swings || part.state is > AtEnd and < 1 - AtEnd));
        pushedFor = isPushed && speed < StandsStill ? pushedFor + Clock.Delta : 0;
        if (hook is not { } now || place is { } old && IsAway(now, old)) place = null;
        else if (pushedFor > CaughtAfter) place = now;
    }

    private static bool IsAway(Vector3 now, Vector3 old) => now.Y > old.Y + ToGoOn || KrUtil.Distance2d(now, old) > ToGoOn;
}
