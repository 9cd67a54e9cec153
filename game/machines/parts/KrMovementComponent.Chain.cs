namespace Kr.MachineSystem;

// Parts that hang on each other, such as boom, stick and bucket, and wait for each other.
public partial class KrMovementComponent
{
    [Flags]
    public enum SlowDownChainBasedDirection { Off = 1, Positive = 2, Negative = 4, Both = Positive | Negative }

    /// <summary>The part retracts only while its parent's state is at most this. Follows from the parent.</summary>
    protected float childStateRetractDelay = 1;

    /// <summary>The outermost part that hangs on this one.</summary>
    public KrMovementComponent? lastComponentInChain;

    /// <summary>Weight of the part's body in the template.</summary>
    protected float mass;

    private KrMovementComponent? parent, child;
    private bool childMassesSet;
    private Vector3 lastDirection = Vector3.UnitZ;

    public Transform? CustomSlowDownPositionTransform { get; set; }

    /// <summary>The part on which this one hangs.</summary>
    public KrMovementComponent? ParentComponent => parent;

    [Unused] public KrMovementComponent? ChildComponent => child;

    [Unused] public bool HasParentComponent => parent;

    private bool hasChildComponent => child;

    private void FindParent(Transform carrier)
    {
        parent = carrier.Object.Get<KrMovementComponent>();
        if (!parent) return;
        parent.child = this;
        if (!parent.useCustomChildStateDelay) parent.childStateDelay = 1 - parentStateDelay;
        childStateRetractDelay = 1 - parent.childStateExtendDelay;
    }

    /// <summary>Runs for every part up the chain whenever one more has been set up below.</summary>
    private void OnChainInitialized(KrMovementComponent last)
    {
        for (KrMovementComponent? part = this; part; part = part.parent)
        {
            if (part.setInitialState) part.SetState(part.initialState, updateChildren: true);
            if (last != part) part.lastComponentInChain = last;
            part.RememberRestPose();
        }
    }

    /// <summary>A part has been taken off: the ones above end with the part that held it.</summary>
    private void LeaveChain()
    {
        if (child) child.parent = null;
        for (KrMovementComponent? part = parent; part; part = part.parent) part.lastComponentInChain = part == parent ? null : parent;
        if (parent && parent.child == this) parent.child = null;
        child = parent = null;
    }

    private void SetChildMasses()
    {
        float weight = mass;
        for (KrMovementComponent? part = this; part; part = part.child)
        {
            part.mass = weight /= childMassesFactor;
            if (part.componentRigidbody) part.componentRigidbody.Mass = weight;
            part.childMassesSet = true;
        }
    }

    private bool IsAheadOfPartners()
    {
        foreach (KrMovementComponent partner in syncedComponents)
            if (partner.state < state - SyncDiffState) return true;
        return false;
    }

    private bool IsBehindPartners()
    {
        foreach (KrMovementComponent partner in syncedComponents)
            if (partner.state > state + SyncDiffState) return true;
        return false;
    }

    private bool ChainAllowsExtending =>
        !(parent && parent.state < parentStateDelay) && !(child && child.state < childStateExtendDelay);

    private bool ChainAllowsRetracting =>
        !(child && child.state > childStateDelay) && !(parent && parent.state > childStateRetractDelay);

    /// <summary>Brings the part back over the bound that its parent's state sets.</summary>
    private void KeepWithinParentRestriction()
    {
        if (!parent || parentStateRestriction is not { Keys.Count: > 0 }) return;
        float bound = parentStateRestriction.Evaluate(parent.state);
        if (parentStateRestricsToAbove ? state < bound : state > bound) MoveToState(bound);
    }

    private void SlowDownLongChain(float input)
    {
        SlowDownChainBasedDirection direction = input > SlideDeadZone ? SlowDownChainBasedDirection.Positive
            : input < -SlideDeadZone ? SlowDownChainBasedDirection.Negative : 0;
        if ((slowDownChainBased & direction) == 0 || inputPressedForLongTime) return;
        Transform? tip = useCustomSlowDownPositionTransform ? CustomSlowDownPositionTransform
            : lastComponentInChain ? lastComponentInChain.Transform : null;
        if (tip is null) return;
        Vector3 reach = tip.Position - Transform.Position;
        float length = reach.Length();
        if (length > customSlowDownMinLength)
        {
            float turned = MathF.Atan2(Vector3.Cross(lastDirection, reach).Length(), Vector3.Dot(lastDirection, reach));
            float tipSpeed = turned / Clock.Step * length;
            if (tipSpeed > maxSpeed)
            {
                float limit = maxSpeed * maxSpeed / tipSpeed;
                TargetSpeed = Math.Clamp(TargetSpeed, -limit, limit);
            }
        }
        lastDirection = reach;
    }
}
