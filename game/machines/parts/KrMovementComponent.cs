using Kr.Localization;
using Kr.Persistence;
using Kr.Sound;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>
/// Moves one part of a machine, such as a boom, on the body that it hangs on: it turns about the x axis of its joint or slides along it.
/// Its state tells how far it stands out, from 0 at the low limit to 1 at the high one.
/// </summary>
public partial class KrMovementComponent : KrMachineComponent, IKrPreventFunctionSwitch, IKrPreventMachineSwitch
{
    public enum KrMovementType { Rotation = 0, Translation = 1 }

    /// <summary>0 at the low limit, 1 at the high one. A part that turns freely begins anew after each full turn.</summary>
    public float state;

    /// <summary>False when the template is faulty: the part then never moves.</summary>
    protected bool properSetup = true;

    protected bool hasLimits;

    /// <summary>The state to which the part is retracted.</summary>
    private float retractionState;

    // A connector has attached the part, with this rotation, before it was set up.
    private bool getsConnected;
    private Quaternion connectedRot;

    public bool HasLimits => hasLimits;

    public override void InitComponent()
    {
        FindMovementBlocker();
        if (useCustomCoM && cachedRigidbody)
        {
            cachedRigidbody.InertiaTensor = Vector3.One;
            cachedRigidbody.InertiaTensorRotation = Quaternion.Identity;
        }
        InitialSetupAndCheck();
        if (HasJoint) SetupJoint();
        inputAxis = NoAxis;
        UpdateInputMode();
        if (HasJoint) SetupPose();
        if (!properSetup)
            Log.Warning($"[MovmentComponent]: Component has no proper setup. IT WON'T MOVE! Name: {Name} UID: {componentUID}", Object);
    }

    private void SetupPose()
    {
        Outrigger?.SetUp();
        if (getsConnected)
        {
            SetState(RotationToState(connectedRot), updateChildren: true);
            getsConnected = false;
        }
        else if (!hasChildComponent) OnChainInitialized(this);
        if (state >= stabilizingState) IsStabilized = true;
        retractionState = autoInputRetractDirection switch
        {
            AutoInputDirection.Negative => 0,
            AutoInputDirection.Positive => 1,
            _ => initialState,
        };
    }

    /// <summary>Finds joint, body and parent, and tells what is wrong with the template. Most faults keep the part from moving.</summary>
    public List<string> InitialSetupAndCheck()
    {
        var messages = new List<string>();
        properSetup = true;
        hasLimits = lowLimit != 0 || highLimit != 0;
        if (!joint) joint = Get<ConfigurableJoint>();
        if (!componentRigidbody) componentRigidbody = Get<Body>();
        parentTransform = joint && joint.ConnectedBody ? joint.ConnectedBody.Transform : null;

        Check(IsAxisName(inputAxis_krDefault) && IsAxisName(inputAxis_SaeEuro), "No Input axis defined!");
        Check(joint, "Could not find joint!");
        Check(!joint || parentTransform is not null, "No connected body set!");
        Check(!joint || joint.Anchor == Vector3.Zero, "Anchor has to be 0/0/0! *");
        Check(componentRigidbody, "Could not find rigidbody!");
        Check(machineState != KrMachineState.Undefined, "No function state defined!");
        Check(hasLimits || movementType == KrMovementType.Rotation, "Translation Components must have a defined limit!");
        if (componentRigidbody) TakeBody(componentRigidbody);
        if (parentTransform is null) messages.Add("No parent set!");
        else FindParent(parentTransform);
        if (parent && parent.componentOrder >= componentOrder)
            messages.Add("Component order of child should be higher than parents component order. *");
        return messages;

        void Check(bool isRight, string message)
        {
            if (isRight) return;
            messages.Add(message);
            properSetup = false;
        }
    }

    private static bool IsAxisName(string name) => name is not ("" or NoAxis);

    private void TakeBody(Body body)
    {
        mass = body.Mass;
        body.SolverIterations = solverIterations;
        if (useCustomCoM) body.CenterOfMass = customCoM;
    }

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if (lastState == KrMachineState.Off && IsStabilized) IsStabilized = true;
        HandleCollisionComponent(IsStateActive);
        if (HasJoint) Stop();
    }

    public override void ResetComponent(ResetObjectType setType)
    {
        Outrigger?.ForgetGround();
        EndAutoMove();
        moveToStateCallback = null;
        lastAutoMovement = AutoInputMovement.None;
        if (!HasJoint) return;
        Stop();
        SetTarget(0);
        bool isTrailerLeg = isStabilizer && machine.MachineType == KrMachineType.Trailer;
        // Legs on the ground behind a tractor would uncouple it, also those that were still on their way up.
        if (isTrailerLeg && machine.HasConnectedActiveCoupling) SetState(0);
        else if (setInitialState && !(isTrailerLeg && IsStateActive)) SetState(initialState);
        UpdateState();
        ProcessGlobalLimits();
        Outrigger?.FollowState();
    }

    public override void SetToTransportPosition()
    {
        if (setTransportationState && HasJoint) SetState(transportationState, updateChildren: true);
    }

    public override void OnStore()
    {
        var record = new KrMovementComponentPersistence();
        componentData = record;
        base.OnStore();
        record.state = state;
        record.isStabilized = IsStabilized;
        record.lastAutoMovement = lastAutoMovement;
    }

    public override void OnRestore()
    {
        base.OnRestore();
        if (componentData is not KrMovementComponentPersistence record || !HasJoint) return;
        SetState(Math.Clamp(record.state, 0, 1));
        lastAutoMovement = record.lastAutoMovement;
        UpdateState();
        Outrigger?.FollowSavedState();
    }

    public bool HasHighlightMesh => hasHighlightMesh;

    public MeshRenderer? HighlightMesh => highlightMesh;

    public string ErrorMessageFunctionSwitch => Name;

    public string ErrorMessageMachineSwitch => KrText.cantSwitchWhileAutoMoving.Translate();

    /// <summary>A machine does not drive while its boom is out of its rest pose.</summary>
    public virtual bool CanSwitchMode(KrMachineState targetState) =>
        targetState != KrMachineState.Drive || ignoreRetractionState || isStabilizer || legInChain is not null || IsNear(initialState)
            || MovesOnlyWhileDriving;

    /// <summary>
    /// The machine works, and this part obeys the player only when it drives: the bed of a tipper, raised before its crane was unfolded.
    /// </summary>
    private bool MovesOnlyWhileDriving =>
        (machine.currentMachineState & (KrMachineState.Function1 | KrMachineState.Function2)) != 0
            && (machineState & machine.currentMachineState) == 0 && (machineState & KrMachineState.Drive) != 0;

    /// <summary>A part that turns freely is also near when it lacks a little to a full turn.</summary>
    private bool IsNear(float restState) =>
        MathF.Abs(state - restState) <= retractionStateThreshold
        || !hasLimits && MathF.Abs(state + restState - 1) < retractionStateThreshold;

    public virtual bool CanEnterMachine() => true;

    public virtual bool CanExitMachine() => !StabilizerChainIsAutoMoving;

    public virtual bool CanSwitchToMachine(KrMachine targetMachine) => true;
}
