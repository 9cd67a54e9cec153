namespace Kr;

/// <summary>
/// While a loader's bucket works, or a digger waits before marked ground, the view stands aside: the cab would hide that.
/// </summary>
internal sealed class BesideWork
{
    /// <summary>Degrees by which it stands aside; seconds after which a digger waits, and until it looks again for work.</summary>
    private const float Aside = 35, Rests = 2, LooksAgain = 0.3f;

    /// <summary>Metres back after which a loader no longer shunts, and a digger no longer waits; ahead, it takes fewer.</summary>
    private const float DrivesOn = 7, DrivesOff = 0.5f, SoonerAhead = 1.5f;

    /// <summary>Metres for which a degree on the spot counts: whoever turns away from his heap looks for where to bring it.</summary>
    private const float TurnsAway = 0.2f;

    private float rested, sinceLook, left;

    public bool IsAside => left > 0;

    /// <summary>Degrees from the machine's heading at which the view has to look, if this decides it.</summary>
    /// <param name="findWork">Finds marked ground near a place.</param>
    public float? Propose(in KrDriving now, Func<Vector3, Vector3?>? findWork, Func<bool>? isToolAtWork, Transform machine)
    {
        left -= now.Stands ? TurnsAway * MathF.Abs(now.Turned) : MathF.Max(-now.Metres, SoonerAhead * now.Metres);
        rested = now.Stands ? rested + now.Seconds : 0;
        sinceLook += now.Seconds;
        if (sinceLook > LooksAgain)
        {
            sinceLook = 0;
            if (isToolAtWork?.Invoke() == true) left = DrivesOn;
            else if (left < DrivesOff && rested > Rests && findWork?.Invoke(machine.Position) is { } work
                && machine.ToLocalPoint(work).Z > 0) left = DrivesOff;
        }
        return IsAside ? Aside : null;
    }
}
