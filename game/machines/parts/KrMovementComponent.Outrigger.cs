namespace Kr.MachineSystem;

// What others ask of a leg, or of a part that carries one. How a leg stands is decided in Outrigger.
public partial class KrMovementComponent
{
    /// <summary>Of the leg that this part is, or that hangs on it.</summary>
    private Outrigger? outrigger;

    /// <summary>Null for what is no leg itself.</summary>
    internal Outrigger? Outrigger => isStabilizer ? outrigger ??= new(this) : null;

    /// <summary>The leg at the end of this part's chain.</summary>
    public KrMovementComponent? ChildStabilizer
    {
        get => outrigger?.Leg;
        set
        {
            if (value) outrigger = value.Outrigger;
        }
    }

    /// <summary>The leg holds the machine.</summary>
    public bool IsStabilized
    {
        get => Outrigger is { IsStabilized: true };
        set
        {
            if (Outrigger is { } leg) leg.IsStabilized = value;
        }
    }

    [Unused] public bool FinalPositionReached => Outrigger is { FinalPositionReached: true };

    /// <summary>Some part of this outrigger moves by itself.</summary>
    public bool StabilizerChainIsAutoMoving => outrigger is { IsAutoMoving: true };

    private bool IsOnGround => Outrigger is { IsOnGround: true };

    private void CheckOutrigger()
    {
        if (outrigger is null) return;
        if (machine.StabilizersBlocked && autoInputExtendDirection != AutoInputDirection.TargetState)
        {
            Stop();
            BlockExtending();
        }
        if (!isStabilizer) return;
        componentRigidbody!.Mass = mass;
        outrigger.Check();
    }

    internal void BlockExtending()
    {
        if (autoInputExtendDirection == AutoInputDirection.Positive) blockPositiveInput = true;
        else if (autoInputExtendDirection == AutoInputDirection.Negative) blockNegativeInput = true;
    }

    internal void RetractAtOnce()
    {
        EndAutoMove();
        lastAutoMovement = AutoInputMovement.Retract;
        Stop();
        SetState(retractionState, updateChildren: true);
    }
}
