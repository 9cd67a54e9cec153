/*
 * Lets a forklift mark one piece of cargo, lift it, carry it and put it down or hand it to another
 * holder. SetTriggeredCargo marks a piece; UpdateComponent then shows its ghost and takes it when
 * the player presses the button or the forks rise under it. Both ways go through Toggle, which
 * calls back into Connect, Disconnect or Transfer. Connect accepts only the marked piece, so
 * marking comes first, also when a stored load is restored. The mark stays set while the piece is
 * carried and is cleared on release. InitComponent must run before Connect, since it makes the
 * slot for the piece.
 */
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using HelpType = Kr.UI.KrUIHUDHelpController.HelpType;

namespace Kr.MachineSystem;

/// <summary>The forks of a forklift. They hold one piece of cargo firmly, and nobody leaves the machine meanwhile.</summary>
public sealed class KrCargoForkLiftComponent : KrMachineComponent, IKrLoadComponent, IKrPreventMachineSwitch, IKrAnswersAction
{
    /// <summary>
    /// Has one slot, null while the forks are empty. It is a list because CargoObjects gives it out
    /// and HandOver searches it for the piece.
    /// </summary>
    private readonly List<KrCargoObject?> connectedCargo = [];
    private KrCargoObject? triggeredCargo;

    /// <summary>Metres above the foot of a piece at which forks touch it from below.</summary>
    private const float TouchesFrom = 0.14f;

    /// <summary>Metres in a frame. Less is only a joint that gives way.</summary>
    private const float RisesBy = 0.001f;

    /// <summary>
    /// The piece that was marked at the last measurement. lastHeight is compared only while it is
    /// still the same one.
    /// </summary>
    private KrCargoObject? risingUnder;
    private float lastHeight;

    /// <summary>Keeps the forks out of the way of what they have just put down.</summary>
    public KrForkLiftForkTrigger? forkTriggerComponent;

    /// <summary>Metres above solid ground from which the forks hand their load over.</summary>
    private const float HandsOverFrom = 0.6f;

    private const KrMachineCategoryRank AllRanks =
        KrMachineCategoryRank.Rank1 | KrMachineCategoryRank.Rank2 | KrMachineCategoryRank.Rank3 | KrMachineCategoryRank.Rank4;

    /// <summary>
    /// Reading before InitComponent gives null; writing then would throw, as there is no slot yet.
    /// </summary>
    public KrCargoObject? ConnectedCargo
    {
        get => connectedCargo.Count > 0 ? connectedCargo[0] : null;
        private set => connectedCargo[0] = value;
    }

    /// <summary>
    /// Changed by Connect and Release only. It does not say that the piece still exists, so OnStore
    /// and Release check the object as well.
    /// </summary>
    public bool CargoConnected { get; private set; }

    private static KrCargoManager? Manager => KrCargoManager.Instance;

    public string ErrorMessageMachineSwitch => KrText.cantExitDisconnectCargo.Translate();

    public bool HasUseForAction => CargoConnected || triggeredCargo;

    public bool CanEnterMachine() => true;

    public bool CanExitMachine() => !CargoConnected;

    public bool CanSwitchToMachine(KrMachine targetMachine) => !CargoConnected;

    public override void InitComponent()
    {
        // A repeated call must neither add a second slot nor drop a piece that is held.
        if (connectedCargo.Count == 0) connectedCargo.Add(null);
    }

    public override void UpdateComponent()
    {
        if (KrInputManager.ActionWentDown)
        {
            if (HasUseForAction) ToggleCargoConnection();
            else this.TellNothingToTake(KrText.hud_NothingToLift.Translate());
        }
        // Comes after the button, which may just have taken the marked piece or cleared the mark.
        if (CargoConnected || !triggeredCargo) return;
        DrawGhost(triggeredCargo);
        LiftFromBelow(triggeredCargo);
    }

    /// <summary>Forks that rise under a piece take it along, though nobody has pressed the button.</summary>
    private void LiftFromBelow(KrCargoObject cargo)
    {
        // On the machine: its springs lift it, too, when it has put something down.
        float height = machine.MainTransform!.ToLocalPoint(Transform.Position).Y;
        // The first frame under a piece only records the height, since a rise needs an earlier
        // value for the same piece. From 0.500 to 0.5005 is no rise, from 0.500 to 0.502 is one.
        bool isRising = cargo == risingUnder && height > lastHeight + RisesBy;
        risingUnder = cargo;
        lastHeight = height;
        // With null as the held piece, Toggle can only pick up. If the piece has a holder already,
        // that holder must agree to the transfer.
        if (isRising && Transform.Position.Y - cargo.Transform.Position.Y > TouchesFrom) this.Toggle(null, cargo);
    }

    /// <summary>Shows how the piece would lie on the forks.</summary>
    private void DrawGhost(KrCargoObject cargo)
    {
        // The same offset becomes the local pose in Connect, so the ghost is right only while both
        // use it alike.
        Quaternion turn = Quaternion.Normalize(Transform.Rotation * cargo.forkOffset.rotation);
        cargo.DrawGhost(Transform.ToWorldPoint(cargo.forkOffset.position), turn);
    }

    /// <summary>Forks that a coupler holds are set down empty, and on the ground.</summary>
    public override bool CanDisconnect() =>
        !CargoConnected && Physics.Raycast(Transform.Position, -Vector3.UnitY, out _, HandsOverFrom, KrLayerManager.SolidObjects);

    public override void OnComponentDisconnected()
    {
        // CanDisconnect refuses while a piece is carried, so only a mark is cleared here.
        if (triggeredCargo) RemoveTriggeredCargo(triggeredCargo);
    }

    /// <summary>
    /// Puts the load down for every kind of reset, without asking CanDisconnect.
    /// </summary>
    public override void ResetComponent(ResetObjectType setType) => ForceDisconnect();

    public override void OnSelfDestruct() => ForceDisconnect();

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if (!IsStateActive) ShowButton(false);
        else if (triggeredCargo || CargoConnected) ShowButton(true);
    }

    public override void OnStore()
    {
        // A piece that no longer exists is stored as no load, which lets the lines after the early
        // return use ConnectedCargo unchecked.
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
        // A record without full cargo data still brings the piece back from its two IDs.
        KrCargoPersistence data = record.cargo ?? new KrCargoPersistence { cargoID = record.cargoID, cargoUID = record.cargoUID };
        data.currentPosition = Transform.Position;
        data.currentRotation = Quaternion.Identity;
        data.isInstantiated = true;
        KrCargoManager.CargoRef? piece = Manager.AddFromPersistence(data, Manager.CargoParent, isLoaded: false);
        if (piece is null || !piece.obj) return;
        piece.obj.ActivateRigidbody();
        // Connect ignores a piece that isn't marked. If marking is refused, the piece stays in the
        // world unattached.
        SetTriggeredCargo(piece.obj);
        Connect(piece.obj);
    }

    // Taking cargo, letting it go and handing it over.

    public List<KrCargoObject?> CargoObjects => connectedCargo;

    public KrMachineCategoryRank CargoRank => AllRanks;

    public KrMachineCategory MachineCategory => KrMachineCategory.ForkLift;

    /// <summary>
    /// Ranks are not compared here; the piece must be marked by these forks and free.
    /// </summary>
    public bool CanConnect(KrCargoObject? target) => !CargoConnected && target && target == triggeredCargo && target.IsFree;

    /// <summary>
    /// With no other holder in reach the piece may be put down at any height. Otherwise that holder
    /// must accept it and solid ground must be near; only the height failure shows a message.
    /// </summary>
    public bool CanDisconnect(KrCargoObject? target)
    {
        if (!target || target != ConnectedCargo) return false;
        if (!target.triggeredLoadingComponent.IsAlive()) return true;
        if (!target.triggeredLoadingComponent.CanConnect(target)) return false;
        // One of the two places is enough. With the piece at local Z 0.5 and a trigger 1.2 by 0.8,
        // the far end is at 0.5 + 0.4 = 0.9 along the forks.
        if (IsLowAt(Transform.Position) || IsLowAt(FarEndOf(target))) return true;
        KrUIWindowController.ShowMessageWindow(KrText.cargoToHighAboveGround, 2);
        return false;
    }

    private static bool IsLowAt(Vector3 place) =>
        Physics.Raycast(place, -Vector3.UnitY, out _, HandsOverFrom, KrLayerManager.SolidObjects);

    /// <summary>It reaches over a truck's floor before the forks do.</summary>
    private Vector3 FarEndOf(KrCargoObject held) =>
        Transform.ToWorldPoint(new(0, 0, held.Transform.LocalPosition.Z + MathF.Min(held.triggerSize.X, held.triggerSize.Z) / 2));

    public bool CanTransfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent) =>
        this.CanHandOver(targetObject, targetLoadingComponent);

    public void Transfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent) =>
        this.HandOver(targetObject, targetLoadingComponent);

    /// <summary>The player's button.</summary>
    public void ToggleCargoConnection() => this.Toggle(ConnectedCargo, triggeredCargo);

    public void Connect(KrCargoObject? target)
    {
        if (!target || CargoConnected || !CanConnect(target)) return;
        // triggeredCargo itself stays set, because LetGo needs it to clear the mark later.
        target.LeaveTriggerOf(this);
        CargoConnected = true;
        target.owningLoadingComponent = this;
        target.AttachToParent(Transform);
        // The pose is relative to the forks, so it has to follow the attaching.
        target.Transform.SetLocalPose(target.forkOffset.position, target.forkOffset.rotation);
        target.IsForked = true;
        ConnectedCargo = target;
        Tell(target, isConnected: true);
        if (!KrAdministration.IsConsole || !machine.IsActive) return;
        KrUIHUDController.RemoveHelpItem(HelpType.ConnectCargo);
        KrUIHUDController.RemoveHelpItem(HelpType.LocationMenu);
        KrUIHUDController.AddHelpItem(HelpType.DisconnectCargo, KrText.HUDHelpItems_Disconnect, KrMenuControllerButtons.A);
    }

    /// <summary>
    /// Does nothing when CanDisconnect refuses; ForceDisconnect skips that question.
    /// </summary>
    public void Disconnect(KrCargoObject? target)
    {
        if (CargoConnected && CanDisconnect(target)) Release();
    }

    private void Release()
    {
        CargoConnected = false;
        // If the piece is gone, only the flag and the slot are cleared.
        if (ConnectedCargo is { } carried && carried) LetGo(carried);
        ConnectedCargo = null;
        if (!KrAdministration.IsConsole || !machine.IsActive) return;
        KrUIHUDController.RemoveHelpItem(HelpType.DisconnectCargo);
        KrUIHUDController.CheckLocationHelpItem(machine.data, HelpType.LocationMenu, KrMenuControllerButtons.A);
    }

    private void LetGo(KrCargoObject carried)
    {
        RemoveTriggeredCargo(carried);
        // Fired before the owner and the parent are removed, so the piece still belongs to the
        // forks at that moment, as it does when Connect fires its event.
        Tell(carried, isConnected: false);
        carried.owningLoadingComponent = null;
        carried.IsForked = false;
        carried.RemoveFromParent();
        if (forkTriggerComponent) forkTriggerComponent.DisconnectCargo(carried);
    }

    private void Tell(KrCargoObject cargo, bool isConnected) =>
        KrEvents.CargoConnected.Fire(Manager, new KrCargoConnectedArgs(isConnected, cargo.CargoUID, cargo.cargoID, machine.data.machineID));

    public void ForceDisconnect(KrCargoObject? target)
    {
        if (target && target == ConnectedCargo) ForceDisconnect();
    }

    public void ForceDisconnect()
    {
        if (CargoConnected) Release();
    }

    /// <summary>Chooses the piece before the forks. False when they have one already.</summary>
    public bool SetTriggeredCargo(KrCargoObject targetCargo)
    {
        // A piece chosen by another hook or fork is refused. One lying on a truck's bed is not, so
        // it can be unloaded.
        if (CargoConnected || triggeredCargo || targetCargo.IsClaimed()) return false;
        triggeredCargo = targetCargo;
        targetCargo.IsTriggered = true;
        targetCargo.triggeredLoadingComponent = this;
        if (KrAdministration.IsConsole && machine.IsActive)
        {
            KrUIHUDController.AddHelpItem(HelpType.ConnectCargo, KrText.HUDHelpItems_Connect, KrMenuControllerButtons.A);
            KrUIHUDController.RemoveHelpItem(HelpType.LocationMenu);
        }
        else ShowButton(true);
        return true;
    }

    public bool RemoveTriggeredCargo(KrCargoObject targetCargo)
    {
        // Compares IDs, not references. A piece other than the marked one leaves the mark alone.
        if (!triggeredCargo || triggeredCargo.CargoUID != targetCargo.CargoUID) return false;
        triggeredCargo.IsTriggered = false;
        triggeredCargo.LeaveTriggerOf(this);
        triggeredCargo = null;
        if (KrAdministration.IsConsole && machine.IsActive)
        {
            KrUIHUDController.RemoveHelpItem(HelpType.ConnectCargo);
            KrUIHUDController.CheckLocationHelpItem(machine.data, HelpType.LocationMenu, KrMenuControllerButtons.A);
        }
        else ShowButton(false);
        return true;
    }

    public void ShowAction()
    {
        if (IsStateActive && HasUseForAction) ShowButton(true);
    }

    private void ShowButton(bool isShown)
    {
        // The coupler that holds the forks has the same button, and always needs it.
        if (!isShown && componentUID >= KrMachine.MAX_MACHINECOMPONENT_UID) return;
        // A machine that the player isn't using must not change the button.
        if (machine.IsActive && KrUIHUDController.Instance is { } hud)
            hud.SetupSpecialActionButton(isShown, isShown, KrMachineCategory.ForkLift);
    }
}
