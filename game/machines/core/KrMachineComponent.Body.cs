namespace Kr.MachineSystem;

// The rigid body that a part may have, and its place on the machine.
public abstract partial class KrMachineComponent
{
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
