using Kr.Sound;

namespace Kr.MachineSystem;

/// <summary>A crane's hook. It takes one piece of cargo at a time, which hangs from it on a rope and swings.</summary>
public partial class KrHookComponent : KrMachineComponent, IKrLoadComponent, IKrAnswersAction
{
    /// <summary>Cargo of any of these ranks can be lifted.</summary>
    public KrMachineCategoryRank cargoRank = KrMachineCategoryRank.Rank1;

    /// <summary>Metres. Told by the machine's data sheet.</summary>
    public int workingHeight = 5;

    /// <summary>The hook moves as the crane moves it, whatever pulls at it: so a load can neither tip the crane nor shake it.</summary>
    public bool kinematicHook = true;

    // The rope

    /// <summary>Where the rope holds on to the hook, in its own space.</summary>
    public Vector3 jointAnchorOffset;

    /// <summary>Where the ropes begin, in the hook's own space. The mark on the ground lies below it.</summary>
    public Vector3 ropeOffset;

    public Material? ropeMaterial;
    public Color32 ropeColor = Color.White;

    /// <summary>Metres from a rope's middle to its surface.</summary>
    public float ropeThickness = 0.03f;

    public int ropeSides = 5;

    // How the load may swing, in metres and degrees

    public JointMotion xMotion = JointMotion.Limited;
    public JointMotion yMotion = JointMotion.Limited;
    public JointMotion zMotion = JointMotion.Limited;

    /// <summary>A load turns freely on its rope, unless the hook limits it.</summary>
    public JointMotion xAngularMotion = JointMotion.Free;
    public JointMotion yAngularMotion = JointMotion.Free;
    public JointMotion zAngularMotion = JointMotion.Free;

    /// <summary>The length is set for each load.</summary>
    [Unused] public JointLimit motionLimit;

    [Unused] public JointLimit lowAngularXLimit;
    [Unused] public JointLimit highAngularXLimit;
    [Unused] public JointLimit angularYLimit;
    [Unused] public JointLimit angularZLimit;

    // Turning the load

    /// <summary>The player may turn the load.</summary>
    public bool rotateableHook = true;

    /// <summary>How hard the player turns the load. A heavy one turns as fast as a light one.</summary>
    public float rotatableHookStrength = 250;

    /// <summary>Share of the turning that ends in a second when the control is let go.</summary>
    public float rotateHookSlowDownLerp = 1;

    // The mark on the ground

    public bool showIndicator = true;

    /// <summary>For cranes whose driver sees hook and goal from far above: the way between them is marked, too.</summary>
    public bool showWay;

    /// <summary>Metres. It follows from the height of the hook or its load: from far above, a small mark couldn't be seen.</summary>
    public float indicatorSize = 0.3f;

    public readonly KrComponentSoundDataHodler soundData = new();

    private readonly List<KrCargoObject?> connectedCargo = [];
    private KrCargoObject? triggeredCargo;
    private int solidNoGroundManipulator;

    /// <summary>What hangs on the hook, if anything.</summary>
    public KrCargoObject? ConnectedCargo
    {
        get => connectedCargo.Count > 0 ? connectedCargo[0] : null;
        private set => connectedCargo[0] = value;
    }

    public bool HasConnectedCargo { get; private set; }

    [Unused] public bool CargoConnected => HasConnectedCargo;

    public override void InitComponent()
    {
        solidNoGroundManipulator = KrLayerManager.SolidObjects & ~KrLayerManager.Mask(KrLayer.GroundManipulator);
        if (connectedCargo.Count == 0) connectedCargo.Add(null);
        if (kinematicHook) SetStaysKinematicFlag();
        int booms = KrLayerManager.Mask(KrLayer.M_CompIgnore) | KrLayerManager.Mask(KrLayer.M_CompIgnore_Active);
        holdsHook = solidNoGroundManipulator & ~booms;
        rotateHookValue = 0;
        ForgetMovers();
    }

    public override void UpdateComponent()
    {
        if (triggeredCargo && triggeredCargo.IsFixated) RemovedTriggeredCargo(triggeredCargo);
        if (KrInputManager.ActionWentUp) AnswerAction();
        if (showIndicator) DrawIndicator();
        if (HasConnectedCargo && rotateableHook) ReadRotation();
    }

    public override void FixedUpdateComponent()
    {
        DrawLoadAlong();
        GiveRope();
        StayAbove();
        if (HasConnectedCargo && rotateHookValue != 0) TurnCargo();
        soundData.ProcessAudio();
    }

    public override void LateUpdateComponent()
    {
        MeasureSpeed();
        LookWhetherCaught();
        UpdateRope();
    }

    /// <summary>While the machine is parked or another one is driven.</summary>
    public override void OnLateUpdate() => UpdateRope();

    public override void ResetComponent(ResetObjectType setType)
    {
        if (ConnectedCargo) ForceDisconnect(ConnectedCargo);
        if (triggeredCargo) RemovedTriggeredCargo(triggeredCargo);
    }

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if (machine.IsPlayers) KrHookMark.Tint(isTriggered: false);
        Sought = null;
        placeOfLast = null;
        if (ConnectedCargo && ConnectedCargo.Body is { } load) PassThroughMachine(load);
        if (IsStateActive)
        {
            UnregisterFromLateUpdate();
            UpdateInputMode();
        }
        else RegisterForLateUpdate(KrMachineManager.Instance);
        ForgetMovers();
        if (machine.IsPlayers && KrCargoManager.Instance) KrCargoManager.Instance.HookComponentActive = IsStateActive;
    }

    /// <summary>A hook block that carries something cannot be put down.</summary>
    public override bool CanDisconnect() => !HasConnectedCargo;

    public bool HasUseForAction => HasConnectedCargo || triggeredCargo;

    public override void OnSelfDestruct()
    {
        if (ConnectedCargo) ForceDisconnect(ConnectedCargo);
        DestroyRope();
    }

    private static KrCargoManager? Manager => KrCargoManager.Instance;
}
