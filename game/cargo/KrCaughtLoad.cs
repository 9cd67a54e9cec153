namespace Kr.MachineSystem;

/// <summary>Stops a crane that would pull on although its load is caught.</summary>
/// <param name="parts">All that moves the hook.</param>
internal sealed class KrCaughtLoad(KrMovementComponent[] parts)
{
    /// <summary>Metres of rope that a caught load pulls out before the crane stops.</summary>
    private const float Most = 0.8f;

    /// <summary>Less than this is only a load that swings.</summary>
    private const float Grows = 0.0005f;

    private readonly KrHookBar bar = new(parts);
    private float last;

    public bool IsCaught { get; private set; }

    /// <param name="pulledOut">Metres by which the load hangs further from the hook than its rope is long.</param>
    public void Watch(float pulledOut)
    {
        IsCaught = pulledOut > Most;
        bar.Watch(IsCaught, pulledOut > last + Grows);
        last = pulledOut;
    }
}
