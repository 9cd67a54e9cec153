namespace Kr;

/// <summary>While a digger waits before marked ground, the view stands aside: the cab would hide that.</summary>
internal sealed class WaitBeforeWork
{
    /// <summary>Degrees by which it stands aside, and seconds after which the machine waits.</summary>
    private const float Aside = 35, Rests = 2;

    private float rested;
    private bool isBefore;

    /// <summary>Degrees from the machine's heading at which the view has to look, if this decides it.</summary>
    /// <param name="findWork">Finds marked ground near a place.</param>
    public float? Propose(in KrDriving now, Func<Vector3, Vector3?>? findWork, Transform machine)
    {
        rested = now.Stands ? rested + now.Seconds : 0;
        if (rested == 0) isBefore = false;
        if (!isBefore && rested > Rests)
        {
            rested -= Rests; // looks again after as long
            isBefore = findWork?.Invoke(machine.Position) is { } work && machine.ToLocalPoint(work).Z > 0;
        }
        return isBefore ? Aside : null;
    }
}
