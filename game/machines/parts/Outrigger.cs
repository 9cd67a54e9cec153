namespace Kr.MachineSystem;

/// <summary>
/// A leg and what carries it, such as a beam that slides out first. It is set on the ground, lifts the machine together with the others,
/// and holds it. Its settings are in KrMovementComponent.Outrigger.cs.
/// </summary>
internal sealed class Outrigger(KrMovementComponent leg)
{
    private readonly List<KrMovementComponent> stabilizerParts = [];   // the leg and what carries it
    private float[] connectedStabilizersDiff = [];                     // heights of the other feet when the machine is level
    private bool isStabilized, finalPositionReached, stabilizerIsBlocked;
    private float stabilizerNotOnGroundCount;
    private bool highlightedStabilizers, stabilizersToggled;
    private Action? maxStateCallback;

    public KrMovementComponent Leg => leg;

    public bool IsOnGround { get; private set; }

    /// <summary>Input takes the leg off the ground.</summary>
    public bool IsReleased { get; private set; }

    /// <summary>The machine stands on this leg and on all others.</summary>
    public bool FinalPositionReached => finalPositionReached;

    /// <summary>The leg has stood on the ground for a while, and is now out far enough to hold the machine.</summary>
    public bool IsDue => maxStateCallback is not null && IsOutFarEnough;

    private bool IsOutFarEnough => leg.state >= leg.stabilizingState;

    public bool IsAutoMoving
    {
        get
        {
            foreach (KrMovementComponent part in stabilizerParts) if (part.IsAutoMoving) return true;
            return false;
        }
    }

    /// <summary>The states of the leg and of what carries it, added up.</summary>
    public float Way
    {
        get
        {
            float way = 0;
            foreach (KrMovementComponent part in stabilizerParts) way += part.state;
            return way;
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

    public void SetUp()
    {
        Array.Resize(ref leg.connectedStabilizersIgnoreDiff, leg.connectedStabilizers.Length);
        connectedStabilizersDiff = new float[leg.connectedStabilizers.Length];
        for (int i = 0; i < leg.connectedStabilizers.Length; i++)
        {
            if (leg.connectedStabilizersIgnoreDiff[i]) continue;
            KrMovementComponent other = leg.connectedStabilizers[i];
            if (other) connectedStabilizersDiff[i] = FootHeight(other) - FootHeight(leg);
            else
                Log.Error($"The KrMovementComponent on {leg.Name} has wrong setup! Check Movement Settings/Connected Stabilizer.",
                    leg.Object);
        }
        leg.connectedStabilizers = [.. leg.connectedStabilizers.Where(static other => other)];
        for (KrMovementComponent? part = leg; part; part = part.ParentComponent)
        {
            part.ChildStabilizer = leg;
            stabilizerParts.AddIfNotContained(part);
        }
        leg.machine.RegisterStabilizer(leg);
    }

    private float FootHeight(KrMovementComponent other) => leg.machine.MainTransform!.ToWorldPoint(other.stabilizerPosition).Y;

    /// <summary>Before each step of the leg.</summary>
    public void Check()
    {
        if (!IsOnGround) WaitForGround();
        stabilizerIsBlocked = false;
        if (isStabilized && StandsTooHigh()) leg.BlockExtending();
    }

    /// <summary>A leg that finds no ground is shown to the player; then all legs are taken in again.</summary>
    private void WaitForGround()
    {
        bool isWaiting = stabilizerIsBlocked || !IsAutoMoving && leg.IsAutoMovingExtended;
        if (!isWaiting)
        {
            stabilizerNotOnGroundCount = 0;
            highlightedStabilizers = stabilizersToggled = false;
            return;
        }
        if (!highlightedStabilizers && stabilizerNotOnGroundCount >= leg.stabilizerNotOnGroundSeconds)
        {
            highlightedStabilizers = true;
            leg.HighlightChain();
            if (leg.machine == KrMachineManager.CurrentMachine) leg.machine.TellOfLeg();
        }
        if (!stabilizersToggled && stabilizerNotOnGroundCount >= leg.stabilizerNotOnGroundToggleSeconds)
        {
            stabilizersToggled = true;
            leg.machine.ToggleStabilizer();
        }
        stabilizerNotOnGroundCount += Clock.Step;
    }

    /// <summary>The machine leans away from this leg, which must not push further.</summary>
    private bool StandsTooHigh()
    {
        float foot = FootHeight(leg), upright = leg.machine.MainTransform!.Up.Y;
        for (int i = 0; i < leg.connectedStabilizers.Length; i++)
        {
            if (leg.connectedStabilizersIgnoreDiff[i]) continue;
            float whenLevel = foot + upright * connectedStabilizersDiff[i];
            if (whenLevel - FootHeight(leg.connectedStabilizers[i]) > leg.connectedStabilizerThreshold) return true;
        }
        return false;
    }

    /// <summary>A leg on the ground waits for the others; when all stand, those that move by themselves hold the machine.</summary>
    public void Touch()
    {
        if (IsReleased) return;
        if (!leg.checkStateForStabalizing || leg.state > leg.startStabilizingState) IsOnGround = true;
        if (!Array.TrueForAll(leg.connectedStabilizers, static other => other.Outrigger!.IsOnGround)) leg.blockPositiveInput = true;
        else if (!isStabilized && leg.IsAutoMoving) Stand();
    }

    /// <summary>The outrigger has hit something on its way, and all others stop with it.</summary>
    public void Block() => stabilizerIsBlocked = leg.machine.StabilizersBlocked = true;

    /// <summary>Input moves the leg, or no longer does. In one direction it comes off the ground and lets the machine down.</summary>
    public void TakeInput(bool releases)
    {
        IsReleased = releases;
        if (!releases) return;
        if (isStabilized) LetGo();
        IsOnGround = finalPositionReached = false; // also one that waited for the others: next time it stands elsewhere
    }

    private void Stand()
    {
        if (!leg.setKinematicOnMaxState) FixBody();
        isStabilized = true;
        if (!leg.canSendMaxCallback) return;
        if (IsOutFarEnough) OnFinalStabilizerPositionReached();
        else maxStateCallback = OnFinalStabilizerPositionReached;
    }

    private void FixBody()
    {
        leg.componentRigidbody!.IsKinematic = true;
        leg.componentRigidbody.Interpolate = false;
    }

    private void LetGo()
    {
        if (leg.machine.IsActive && leg.componentRigidbody)
        {
            leg.componentRigidbody.IsKinematic = false;
            leg.componentRigidbody.Interpolate = true;
        }
        isStabilized = finalPositionReached = IsOnGround = false;
        stabilizerNotOnGroundCount = 0;
        maxStateCallback = null;
        if (leg.machine.isStabilized) leg.machine.SetStabilizedMode(false, true);
    }

    /// <summary>At once, with what carries it.</summary>
    public void TakeIn()
    {
        LetGo();
        ForgetGround();
        foreach (KrMovementComponent part in stabilizerParts) part.RetractAtOnce();
    }

    public void ForgetGround()
    {
        stabilizerIsBlocked = highlightedStabilizers = stabilizersToggled = IsOnGround = false;
        stabilizerNotOnGroundCount = 0;
    }

    /// <summary>The leg has been put into another state at once: it holds the machine there, or no longer does.</summary>
    public void FollowState()
    {
        if (!isStabilized && IsOutFarEnough) Stand();
        else if (isStabilized && !IsOutFarEnough) LoseStand();
    }

    /// <summary>The same for a state out of a saved game.</summary>
    public void FollowSavedState()
    {
        highlightedStabilizers = true; // what a leg lacks was said before the game was left
        // The first leg that is out far enough has stopped the others: they hold the machine where they are.
        if (IsOutFarEnough || !OtherStoodWhenSaved()) FollowState();
    }

    private bool OtherStoodWhenSaved() =>
        Array.Exists(leg.connectedStabilizers,
            static other => other.componentData is Persistence.KrMovementComponentPersistence { isStabilized: true });

    /// <summary>The pose no longer fits a leg that holds the machine.</summary>
    private void LoseStand()
    {
        finalPositionReached = false;
        leg.machine.SetStabilizedMode(false, true);
        LetGo();
    }

    public void CheckFinalPosition()
    {
        if (!IsDue) return;
        Action callback = maxStateCallback!;
        maxStateCallback = null;
        callback();
    }

    /// <summary>The first leg that is out far enough stops all others: the machine stands.</summary>
    private void OnFinalStabilizerPositionReached()
    {
        for (KrMovementComponent? part = leg; part; part = part.ParentComponent) part.EndAutoMove();
        if (!finalPositionReached)
        {
            if (leg.setKinematicOnMaxState) FixBody();
            leg.machine.SetStabilizedMode(true, true);
            finalPositionReached = true;
        }
        foreach (KrMovementComponent connected in leg.connectedStabilizers)
        {
            Outrigger other = connected.Outrigger!;
            if (other.finalPositionReached) continue;
            other.finalPositionReached = true;
            other.OnFinalStabilizerPositionReached();
            if (connected.setKinematicOnMaxState && !other.isStabilized) other.Stand();
        }
    }
}
