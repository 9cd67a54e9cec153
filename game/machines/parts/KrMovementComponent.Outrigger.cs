namespace Kr.MachineSystem;

// A leg's settings, and what others ask of a leg or of a part that carries one. How a leg stands is decided in Outrigger.
public partial class KrMovementComponent
{
    /// <summary>The part is a leg. The settings below are read only then.</summary>
    public bool isStabilizer;

    /// <summary>The leg's foot in the space of the machine's main body.</summary>
    public Vector3 stabilizerPosition;

    /// <summary>The other legs: the machine stands when all of them do.</summary>
    public KrMovementComponent[] connectedStabilizers = [];

    /// <summary>Legs whose height does not matter to this one.</summary>
    public bool[] connectedStabilizersIgnoreDiff = [];

    /// <summary>Metres by which the machine's sides may differ in height while the legs push.</summary>
    public float connectedStabilizerThreshold = 0.1f;

    /// <summary>The state in which the leg holds the machine.</summary>
    public float stabilizingState = 0.92f;

    /// <summary>The leg's body is fixed when it holds the machine, otherwise as soon as it stands.</summary>
    [Unused] public bool setKinematicOnMaxState;

    /// <summary>The leg may tell that it has reached its final position.</summary>
    public bool canSendMaxCallback = true;

    /// <summary>The leg lets go by positive input.</summary>
    [Unused] public bool flipStabilizing;

    /// <summary>Any ground below counts, whichever way the leg points.</summary>
    [Unused] public bool useUpVectorForStabilizing;

    /// <summary>The leg feels the ground only beyond a state.</summary>
    [Unused] public bool checkStateForStabalizing;
    [Unused] public float startStabilizingState;

    /// <summary>Seconds after which a leg without ground is shown, and after which all legs are taken in again.</summary>
    public float stabilizerNotOnGroundSeconds = 3, stabilizerNotOnGroundToggleSeconds = 5;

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
