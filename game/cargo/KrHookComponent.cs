using Kr.Sound;

namespace Kr.MachineSystem;

/// <summary>A crane's hook. It takes one piece of cargo at a time, which hangs from it on a rope and swings.</summary>
public partial class KrHookComponent : KrMachineComponent, IKrLoadComponent, IKrAnswersAction
{
    /// <summary>Cargo of any of these ranks can be lifted.</summary>
    public KrMachineCategoryRank cargoRank = KrMachineCategoryRank.Rank1;

    /// <summary>Metres. Told by the machine's data sheet.</summary>
    public int workingHeight = 5;

    public readonly KrComponentSoundDataHodler soundData = new();

    /// <summary>The hook moves as the crane moves it, whatever pulls at it: so a load can neither tip the crane nor shake it.</summary>
    public bool kinematicHook = true;

    private readonly List<KrCargoObject?> connectedCargo = [];
    private KrCargoObject? triggeredCargo;
    private bool forceDisconnect;
    private int solidNoGroundManipulator;

    /// <summary>What hangs on the hook, if anything.</summary>
    public KrCargoObject? ConnectedCargo
    {
        get => connectedCargo.Count > 0 ? connectedCargo[0] : null;
        private set => connectedCargo[0] = value;
    }

    public bool HasConnectedCargo { get; private set; }

    public bool CargoConnected => HasConnectedCargo;

    public override void InitComponent()
    {
        solidNoGroundManipulator = KrLayerManager.SolidObjects & ~KrLayerManager.Mask(KrLayer.GroundManipulator);
        if (connectedCargo.Count == 0) connectedCargo.Add(null);
        if (kinematicHook) SetStaysKinematicFlag();
        int booms = KrLayerManager.Mask(KrLayer.M_CompIgnore) | KrLayerManager.Mask(KrLayer.M_CompIgnore_Active);
        holdsHook = solidNoGroundManipulator & ~booms;
        rotateHookValue = 0;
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
        TintIndicator(isTriggered: false);
        if (ConnectedCargo && ConnectedCargo.Body is { } load && load) PassThroughMachine(load);
        if (IsStateActive)
        {
            UnregisterFromLateUpdate();
            UpdateInputMode();
        }
        else RegisterForLateUpdate(KrMachineManager.Instance);
        ground = null; // another arm may be coupled by the next time
        if (KrCargoManager.Instance) KrCargoManager.Instance.HookComponentActive = IsStateActive;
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
