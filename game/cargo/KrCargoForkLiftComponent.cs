using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>The forks of a forklift. They hold one piece of cargo firmly, and nobody leaves the machine meanwhile.</summary>
public sealed partial class KrCargoForkLiftComponent : KrMachineComponent, IKrLoadComponent, IKrPreventMachineSwitch,
    IKrAnswersAction
{
    private readonly List<KrCargoObject?> connectedCargo = [];
    private KrCargoObject? triggeredCargo;
    private bool forceDisconnect;

    /// <summary>Metres above the foot of a piece at which forks touch it from below.</summary>
    private const float TouchesFrom = 0.14f;

    /// <summary>Metres in a frame. Less is only a joint that gives way.</summary>
    private const float RisesBy = 0.001f;

    private KrCargoObject? risingUnder;
    private float lastHeight;

    /// <summary>Keeps the forks out of the way of what they have just put down.</summary>
    public KrForkLiftForkTrigger? forkTriggerComponent;

    public KrCargoObject? ConnectedCargo
    {
        get => connectedCargo.Count > 0 ? connectedCargo[0] : null;
        private set => connectedCargo[0] = value;
    }

    public bool CargoConnected { get; private set; }

    private static KrCargoManager? Manager => KrCargoManager.Instance;

    public string ErrorMessageMachineSwitch => KrText.cantExitDisconnectCargo.Translate();

    public bool HasUseForAction => CargoConnected || triggeredCargo;

    public bool CanEnterMachine() => true;

    public bool CanExitMachine() => !CargoConnected;

    public bool CanSwitchToMachine(KrMachine targetMachine) => !CargoConnected;

    public override void InitComponent()
    {
        if (connectedCargo.Count == 0) connectedCargo.Add(null);
    }

    public override void UpdateComponent()
    {
        if (KrInputManager.ActionWentDown) ToggleCargoConnection();
        if (CargoConnected || !triggeredCargo) return;
        DrawGhost(triggeredCargo);
        LiftFromBelow(triggeredCargo);
    }

    /// <summary>Forks that rise under a piece take it along, though nobody has pressed the button.</summary>
    private void LiftFromBelow(KrCargoObject cargo)
    {
        // On the machine: its springs lift it, too, when it has put something down.
        float height = machine.MainTransform!.ToLocalPoint(Transform.Position).Y;
        bool isRising = cargo == risingUnder && height > lastHeight + RisesBy;
        risingUnder = cargo;
        lastHeight = height;
        if (isRising && Transform.Position.Y - cargo.Transform.Position.Y > TouchesFrom) this.Toggle(null, cargo);
    }

    /// <summary>Shows how the piece would lie on the forks.</summary>
    private void DrawGhost(KrCargoObject cargo)
    {
        Quaternion turn = Quaternion.Normalize(Transform.Rotation * cargo.forkOffset.rotation);
        cargo.DrawGhost(Transform.ToWorldPoint(cargo.forkOffset.position), turn);
    }

    /// <summary>Forks that a coupler holds are set down empty, and on the ground.</summary>
    public override bool CanDisconnect() =>
        !CargoConnected && Physics.Raycast(Transform.Position, -Vector3.UnitY, out _, HandsOverFrom, KrLayerManager.SolidObjects);

    public override void OnComponentDisconnected()
    {
        if (triggeredCargo) RemoveTriggeredCargo(triggeredCargo);
    }

    public override void ResetComponent(ResetObjectType setType) => ForceDisconnect();

    public override void OnSelfDestruct() => ForceDisconnect();

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if (!IsStateActive) ShowButton(false);
        else if (triggeredCargo || CargoConnected) ShowButton(true);
    }

    public override void OnStore()
    {
        var record = new KrCargoForkLiftComponentPersistence { isConnected = CargoConnected && ConnectedCargo };
        componentData = record;
        base.OnStore();
        if (!record.isConnected) return;
        record.cargoID = ConnectedCargo!.cargoID;
        record.cargoUID = ConnectedCargo.CargoUID;
        record.cargo = ConnectedCargo.GeneratePersistenceData(isInstantiated: true);
    }

    public override void OnRestore()
    {
        base.OnRestore();
        if (componentData is not KrCargoForkLiftComponentPersistence { isConnected: true } record || !Manager) return;
        KrCargoPersistence data = record.cargo ?? new KrCargoPersistence { cargoID = record.cargoID, cargoUID = record.cargoUID };
        data.currentPosition = Transform.Position;
        data.currentRotation = Quaternion.Identity;
        data.isInstantiated = true;
        KrCargoManager.CargoRef? piece = Manager.AddFromPersistence(data, Manager.CargoParent, isLoaded: false);
        if (piece is null || !piece.obj) return;
        piece.obj.ActivateRigidbody();
        SetTriggeredCargo(piece.obj);
        Connect(piece.obj);
    }
}
