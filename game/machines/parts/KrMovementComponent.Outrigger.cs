namespace Kr.MachineSystem;

// Outriggers: legs that are set on the ground, lift the machine and hold it.
public partial class KrMovementComponent
{
    /// <summary>The leg is on the ground.</summary>
    protected bool isOnGround;

    /// <summary>The leg, or one that hangs on this part.</summary>
    private bool isStabilizerPart;
    private KrMovementComponent? childStabilizer;

    private readonly List<KrMovementComponent> stabilizerParts = [];   // the leg and what carries it
    private float[] connectedStabilizersDiff = [];                     // heights of the other feet when the machine is level
    private bool isStabilized, finalPositionReached, stabalizerReleasePressed, stabilizerIsBlocked;
    private float stabilizerNotOnGroundCount;
    private bool highlightedStabilizers, stabilizersToggled;
    private Action? maxStateCallback;

    public bool FinalPositionReached => finalPositionReached;

    /// <summary>Some part of this outrigger moves by itself.</summary>
    public bool StabilizerChainIsAutoMoving
    {
        get
        {
            foreach (KrMovementComponent part in stabilizerParts) if (part.IsAutoMoving) return true;
            return false;
        }
    }

    /// <summary>The states of the leg and of what carries it, added up.</summary>
    public float StabilizerChainWay
    {
        get
        {
            float way = 0;
            foreach (KrMovementComponent part in stabilizerParts) way += part.state;
            return way;
        }
    }

    /// <summary>The leg at the end of this part's chain.</summary>
    public KrMovementComponent? ChildStabilizer
    {
        get => childStabilizer;
        set
        {
            if (!value) return;
            childStabilizer = value;
            isStabilizerPart = true;
        }
    }

    /// <summary>The leg holds the machine.</summary>
    public bool IsStabilized
    {
        get => isStabilized;
        set
        {
            if (value) Stand();
            else LetGo();
        }
    }

    private void SetupStabilizer()
    {
        Array.Resize(ref connectedStabilizersIgnoreDiff, connectedStabilizers.Length);
        connectedStabilizersDiff = new float[connectedStabilizers.Length];
        for (int i = 0; i < connectedStabilizers.Length; i++)
        {
            if (connectedStabilizersIgnoreDiff[i]) continue;
            KrMovementComponent other = connectedStabilizers[i];
            if (other) connectedStabilizersDiff[i] = FootHeight(other) - FootHeight(this);
            else Log.Error($"The KrMovementComponent on {Name} has wrong setup! Check Movement Settings/Connected Stabilizer.", Object);
        }
        connectedStabilizers = [.. connectedStabilizers.Where(static leg => leg)];
        for (KrMovementComponent? part = this; part; part = part.parent)
        {
            part.ChildStabilizer = this;
            stabilizerParts.AddIfNotContained(part);
        }
        machine.RegisterStabilizer(this);
    }

    private float FootHeight(KrMovementComponent leg) => machine.MainTransform!.ToWorldPoint(leg.stabilizerPosition).Y;

    private void CheckStabilizers()
    {
        if (machine.StabilizersBlocked && autoInputExtendDirection != AutoInputDirection.TargetState)
        {
            Stop();
            BlockExtending();
        }
        if (!isStabilizer) return;
        if (!isOnGround) WaitForGround();
        componentRigidbody!.Mass = mass;
        if (isStabilized && StandsTooHigh()) BlockExtending();
    }

    private void BlockExtending()
    {
        if (autoInputExtendDirection == AutoInputDirection.Positive) blockPositiveInput = true;
        else if (autoInputExtendDirection == AutoInputDirection.Negative) blockNegativeInput = true;
    }

    /// <summary>A leg that finds no ground is shown to the player; then all legs are taken in again.</summary>
    private void WaitForGround()
    {
        bool isWaiting = stabilizerIsBlocked || !StabilizerChainIsAutoMoving && lastAutoMovement == AutoInputMovement.Extend;
        if (!isWaiting)
        {
            stabilizerNotOnGroundCount = 0;
            highlightedStabilizers = stabilizersToggled = false;
            return;
        }
        if (!highlightedStabilizers && stabilizerNotOnGroundCount >= stabilizerNotOnGroundSeconds)
        {
            highlightedStabilizers = true;
            HighlightChain();
            if (machine == KrMachineManager.CurrentMachine) machine.TellOfLeg();
        }
        if (!stabilizersToggled && stabilizerNotOnGroundCount >= stabilizerNotOnGroundToggleSeconds)
        {
            stabilizersToggled = true;
            machine.ToggleStabilizer();
        }
        stabilizerNotOnGroundCount += Clock.Step;
    }

    /// <summary>The machine leans away from this leg, which must not push further.</summary>
    private bool StandsTooHigh()
    {
        Transform main = machine.MainTransform!;
        float foot = FootHeight(this), upright = main.Up.Y;
        for (int i = 0; i < connectedStabilizers.Length; i++)
        {
            if (connectedStabilizersIgnoreDiff[i]) continue;
            float whenLevel = foot + upright * connectedStabilizersDiff[i];
            if (whenLevel - FootHeight(connectedStabilizers[i]) > connectedStabilizerThreshold) return true;
        }
        return false;
    }

    /// <summary>Input moves the leg. In one direction it comes off the ground and lets the machine down.</summary>
    private void PressStabilizer(bool releases)
    {
        stabalizerReleasePressed = releases;
        if (!releases) return;
        if (isStabilized) IsStabilized = false;
        isOnGround = finalPositionReached = false; // also one that waited for the others: next time it stands elsewhere
    }

    private void Stand()
    {
        if (!setKinematicOnMaxState) FixBody();
        isStabilized = true;
        if (!canSendMaxCallback) return;
        if (state >= stabilizingState) OnFinalStabilizerPositionReached();
        else maxStateCallback = OnFinalStabilizerPositionReached;
    }

    private void FixBody()
    {
        componentRigidbody!.IsKinematic = true;
        componentRigidbody.Interpolate = false;
    }

    private void LetGo()
    {
        if (machine.IsActive && componentRigidbody)
        {
            componentRigidbody.IsKinematic = false;
            componentRigidbody.Interpolate = true;
        }
        isStabilized = finalPositionReached = isOnGround = false;
        stabilizerNotOnGroundCount = 0;
        maxStateCallback = null;
        OnUnstabilize();
    }

    /// <summary>At once, with what carries it.</summary>
    public void TakeLegIn()
    {
        LetGo();
        ForgetStabilizing();
        foreach (KrMovementComponent part in stabilizerParts)
        {
            part.EndAutoMove();
            part.lastAutoMovement = AutoInputMovement.Retract;
            part.Stop();
            part.SetState(part.retractionState, updateChildren: true);
        }
    }

    private void OnUnstabilize()
    {
        if (machine.isStabilized) machine.SetStabilizedMode(false, true);
    }

    /// <summary>The pose no longer fits a leg that holds the machine.</summary>
    private void LoseStand()
    {
        finalPositionReached = false;
        machine.SetStabilizedMode(false, true);
        IsStabilized = false;
    }

    private bool ConnectedStabilizerStood() =>
        Array.Exists(connectedStabilizers,
            static leg => leg.componentData is Persistence.KrMovementComponentPersistence { isStabilized: true });

    private void ForgetStabilizing()
    {
        stabilizerIsBlocked = highlightedStabilizers = stabilizersToggled = isOnGround = false;
        stabilizerNotOnGroundCount = 0;
    }

    private void CheckFinalStabilizerPosition()
    {
        if (maxStateCallback is null || state < stabilizingState) return;
        Action callback = maxStateCallback;
        maxStateCallback = null;
        callback();
    }

    /// <summary>The first leg that is out far enough stops all others: the machine stands.</summary>
    private void OnFinalStabilizerPositionReached()
    {
        for (KrMovementComponent? part = this; part; part = part.parent) part.EndAutoMove();
        if (!finalPositionReached)
        {
            if (setKinematicOnMaxState) FixBody();
            machine.SetStabilizedMode(true, true);
            finalPositionReached = true;
        }
        foreach (KrMovementComponent leg in connectedStabilizers)
        {
            if (leg.finalPositionReached) continue;
            leg.finalPositionReached = true;
            leg.OnFinalStabilizerPositionReached();
            if (leg.setKinematicOnMaxState && !leg.isStabilized) leg.IsStabilized = true;
        }
    }
}
