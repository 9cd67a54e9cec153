using Kr.Persistence;

namespace Kr.MachineSystem;

/// <summary>
/// A part of a machine. It never works by itself: its machine sets it up and calls it in each frame and physics step,
/// as long as the machine's states suit it.
/// </summary>
public abstract class KrMachineComponent : KrBehaviour
{
    public enum Axis { X = 0, Y = 1, Z = 2 }

    /// <summary>The states in which the part works. Every template must set it.</summary>
    public KrMachineState machineState;

    public KrCouplingState couplingState = KrCouplingState.Always;

    /// <summary>Parts with a lower order are set up and called first. A part must not come before the one it hangs on.</summary>
    public int componentOrder = 25;

    /// <summary>Number of the part's record in saved games, set by the template; 0 keeps nothing.</summary>
    public uint componentUID;

    /// <summary>The machine that the part belongs to, set in the first pass of the set-up.</summary>
    public KrMachine machine = null!;

    /// <summary>What the saved game knows of the part. It belongs to the part from a restore to the next save.</summary>
    public KrMachineComponentPersistence? componentData;

    /// <summary>All passes of the set-up have run.</summary>
    public bool isInitialized;

    /// <summary>The part belongs to a tool that hangs on no machine now.</summary>
    public bool isDisconnected;

    /// <summary>The part's body is the machine's main body.</summary>
    public bool isMainComponent;

    /// <summary>The rigid body on the part's own object, if any.</summary>
    protected internal Body? cachedRigidbody;
    protected internal bool hasRigidbody;

    /// <summary>The body is never made dynamic.</summary>
    protected internal bool staysKinematic;

    /// <summary>Of several parts on one object, one at a time decides over the body there.</summary>
    private bool controlsRigidbody = true;

    private Vector3 defaultPositionOffset, currentPositionOffset;
    private Quaternion defaultRotationOffset = Quaternion.Identity, currentRotationOffset = Quaternion.Identity;

    public bool IsMachineActive => machine.IsActive;

    /// <summary>The part works in the machine's present states.</summary>
    public bool IsStateActive =>
        (machineState & machine.currentMachineState) != 0 && (couplingState & machine.currentCouplingState) != 0;

    /// <summary>Second pass of the set-up: the part finds what it needs.</summary>
    public virtual void InitComponent() { }

    public virtual void UpdateComponent() { }

    public virtual void FixedUpdateComponent() { }

    public virtual void LateUpdateComponent() { }

    /// <summary>The part has just been put back to its rest pose.</summary>
    public virtual void ResetComponent(ResetObjectType setType) { }

    /// <summary>Told at every change, also when the part does not work in the new state.</summary>
    public virtual void OnMachineStateChange(KrMachineState lastState, KrMachineState newState) { }

    public virtual void OnSkillTreeChange() { }

    public virtual bool IsConnectable(Transform newParent, Vector3 connectedPos, Quaternion connectedRot) => true;

    public virtual bool CanDisconnect() => true;

    public virtual void OnComponentConnected(Transform? newParent, Vector3 connectedPos, Quaternion connectedRot) { }

    public virtual void OnComponentDisconnected() { }

    public virtual void SetToTransportPosition() { }

    /// <summary>The machine is about to leave the world.</summary>
    public virtual void OnSelfDestruct() { }

    /// <summary>The machine has just been placed.</summary>
    public virtual void OnSetMachine(SetObjectParams setParams, ResetObjectType setType) { }

    /// <summary>The machine is loaded onto a transport deck or taken off it; also told once at the set-up.</summary>
    public virtual void OnTransportModeChanged(bool enable) { }

    /// <summary>
    /// A part with more to keep puts a record of its own class into <see cref="componentData"/>, then calls this, then fills it.
    /// </summary>
    public virtual void OnStore()
    {
        componentData ??= new KrMachineComponentPersistence();
        componentData.uid = componentUID;
    }

    public virtual void OnRestore() => componentData ??= new KrMachineComponentPersistence();

    public void SetMachineState(KrMachineState lastState, KrMachineState newState) => OnMachineStateChange(lastState, newState);

    [Unused] public void ConnectComponent(KrConnectableMachineComponent connector) => isDisconnected = false;

    [Unused] public void DisconnectComponent(KrConnectableMachineComponent connector) => isDisconnected = true;

    // The rigid body that a part may have, and its place on the machine.

    public bool ControlsRigidbody => controlsRigidbody;

    private bool MovesOnMachine => controlsRigidbody && !staysKinematic && !isMainComponent && machine.MainTransform is not null;

    /// <summary>First pass of the set-up.</summary>
    public void PreInitComponet(KrMachine machine)
    {
        this.machine = machine;
        if (machineState == KrMachineState.Undefined)
            Log.Error($"MachineState of {GetType().Name} not set! Please fix this! ", Object);
        cachedRigidbody = Get<Body>();
        hasRigidbody = cachedRigidbody;
        if (!hasRigidbody) controlsRigidbody = false;
    }

    /// <summary>Third pass of the set-up: parts with an order before this one have already taken what they control.</summary>
    public void PostInitComponent()
    {
        if (hasRigidbody)
        {
            CalculateComponentOffsets(initialOffsets: true);
            if (controlsRigidbody)
                foreach (KrMachineComponent other in OthersOnObject.Where(part => (part.machineState & machineState) != 0))
                    other.controlsRigidbody = false;
        }
        isInitialized = true;
    }

    public void ClaimRigidbodyControl()
    {
        controlsRigidbody = true;
        foreach (KrMachineComponent other in OthersOnObject) other.controlsRigidbody = false;
    }

    private IEnumerable<KrMachineComponent> OthersOnObject => Object.GetAll<KrMachineComponent>().Where(part => part != this);

    /// <summary>Keeps the body kinematic for good.</summary>
    public void SetStaysKinematicFlag()
    {
        if (!hasRigidbody)
        {
            Log.Warning("Trying to set 'staysKinematic' flag on component without rigidbody!", Object);
            return;
        }
        cachedRigidbody!.IsKinematic = staysKinematic = true;
        ClaimRigidbodyControl();
    }

    public void SetMainComponent()
    {
        if (!hasRigidbody)
        {
            Log.Warning("Trying to set 'isMainComponent' flag on component without rigidbody!", Object);
            return;
        }
        isMainComponent = true;
        ClaimRigidbodyControl();
    }

    /// <summary>Remembers where the part stands on the machine, as its rest pose or only until the next placement.</summary>
    public void CalculateComponentOffsets(bool initialOffsets)
    {
        if (!MovesOnMachine) return;
        Transform main = machine.MainTransform!;
        Vector3 position = main.ToLocalPoint(Transform.Position);
        Quaternion rotation = Quaternion.Inverse(main.Rotation) * Transform.Rotation;
        if (initialOffsets)
        {
            defaultPositionOffset = position;
            defaultRotationOffset = rotation;
        }
        else
        {
            currentPositionOffset = position;
            currentRotationOffset = rotation;
        }
    }

    /// <summary>Puts the part back to where it was remembered.</summary>
    public void RestoreComponentOffsets(bool initialOffsets)
    {
        if (!MovesOnMachine) return;
        PrepareRigidbody(setKinematic: true, forceValues: false);
        if (initialOffsets)
        {
            currentPositionOffset = defaultPositionOffset;
            currentRotationOffset = defaultRotationOffset;
        }
        Transform main = machine.MainTransform!;
        Transform.SetPose(main.ToWorldPoint(currentPositionOffset), main.Rotation * currentRotationOffset);
        PrepareRigidbody(setKinematic: false, forceValues: false);
    }

    public void OverrideComponentOffset(Vector3 position, Quaternion rotation)
    {
        defaultPositionOffset = position;
        defaultRotationOffset = rotation;
    }

    /// <summary>Freezes the part's body or lets it go. Only a part of an activated machine is let go, unless forced.</summary>
    public void PrepareRigidbody(bool setKinematic, bool forceValues)
    {
        if (!controlsRigidbody || staysKinematic || !cachedRigidbody) return;
        Body body = cachedRigidbody;
        if (setKinematic)
        {
            if (!body.IsKinematic || forceValues)
            {
                body.IsKinematic = true;
                body.Interpolate = false;
            }
        }
        else if (machine.IsActive || forceValues)
        {
            body.IsKinematic = false;
            body.Interpolate = true;
            body.AngularVelocity = body.Velocity = Vector3.Zero;
        }
    }
}
