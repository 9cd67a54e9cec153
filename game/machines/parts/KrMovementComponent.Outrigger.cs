namespace Kr.MachineSystem;

// What others ask of a leg, or of a part that carries one. How a leg stands is decided in Outrigger.
public partial class KrMovementComponent
{
    /// <summary>The leg that this part is, or that hangs on it. Null for all other parts.</summary>
    private Outrigger? legInChain;

    /// <summary>The part itself as a leg. Null also for what only carries one.</summary>
    internal Outrigger? Outrigger => isStabilizer ? legInChain ??= new(this) : null;

    /// <summary>The leg at the end of this part's chain.</summary>
    public KrMovementComponent? ChildStabilizer
    {
        get => legInChain?.Leg;
        set
        {
            if (value) legInChain = value.Outrigger;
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
    public bool StabilizerChainIsAutoMoving => legInChain is { IsAutoMoving: true };

    private bool IsOnGround => Outrigger is { IsOnGround: true };

    private void CheckOutrigger()
    {
        if (legInChain is null) return;
        if (machine.StabilizersBlocked && autoInputExtendDirection != AutoInputDirection.TargetState)
        {
            Stop();
            BlockExtending();
        }
        if (!isStabilizer) return;
        componentRigidbody!.Mass = mass;
        legInChain.Check();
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
