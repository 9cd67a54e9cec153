namespace Kr;

/// <summary>While a digger waits before marked ground, the view stands aside: the cab would hide that.</summary>
internal sealed class BesideWork
{
    /// <summary>Degrees by which it stands aside; seconds after which a digger waits, and until it looks again for work.</summary>
    private const float Aside = 35, Rests = 2, LooksAgain = 0.3f;

    private float rested, nextLook = Rests;
    private bool isBeforeWork;

    /// <summary>Degrees from the machine's heading at which the view has to look, if this decides it.</summary>
    /// <param name="findWork">Finds marked ground near a place.</param>
    public float? Propose(in KrDriving now, Func<Vector3, Vector3?>? findWork, Transform machine)
    {
        if (!now.Stands)
        {
            rested = 0;
            nextLook = Rests;
            isBeforeWork = false;
        }
        rested += now.Seconds;
        if (rested > nextLook)
        {
            nextLook = rested + LooksAgain;
            isBeforeWork = findWork?.Invoke(machine.Position) is { } work && machine.ToLocalPoint(work).Z > 0;
        }
        return isBeforeWork ? Aside : null;
    }
}
