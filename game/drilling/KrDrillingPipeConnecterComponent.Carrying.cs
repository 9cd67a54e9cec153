/*
 * Joins a pipe to the drive and parts them again. Connect goes through CanConnect to
 * Internal_Connect, which stands the pipe up, moves the rig over it, parents it and starts a
 * countdown; FixedUpdateComponent then brings the drive to the pipe's end until it arrives or the
 * time is up. Disconnect and ForceDisconnect both end in Release. The flag, slot 0 of the list and
 * the pipe's own owner and loaded marks change together in Internal_Connect and Release, so a new
 * way in or out should use these two.
 */
using Kr.Localization;
using Kr.Sound;
using Kr.UI;

namespace Kr.MachineSystem;

// Taking a pipe and letting it go.
public partial class KrDrillingPipeConnecterComponent : IKrLoadComponent
{
    private const KrMachineCategoryRank AllRanks =
        KrMachineCategoryRank.Rank1 | KrMachineCategoryRank.Rank2 | KrMachineCategoryRank.Rank3 | KrMachineCategoryRank.Rank4;

    /// <summary>Metres by which the axes of drive and pipe may differ.</summary>
    private const float Aligned = 0.02f;

    /// <summary>Metres by which the drive is pulled on to a pipe that it takes, and seconds in which it has to be there.</summary>
    private const float Pull = 0.12f, TimeToCome = 3;

    /// <summary>
    /// Slot 0 is the pipe in hand. Release sets it to null and keeps the slot, so readers of
    /// CargoObjects must expect a null entry.
    /// </summary>
    private readonly List<KrCargoObject?> connectedCargo = [];
    private bool cargoConnected;

    /// <summary>Where the pipe stands while the drive comes to it, and how long it may still take.</summary>
    private KrPoint pipePlace;
    /// <summary>
    /// Above zero the drive is still on its way; zero or less means that the approach is over.
    /// </summary>
    private float timeToCome;

    public bool HasConnectedCargo => cargoConnected;

    public KrCargoObject? ConnectedCargo
    {
        get => connectedCargo.Count > 0 ? connectedCargo[0] : null;
        // Writes to an existing slot and throws on an empty list, so the list needs an entry
        // before a pipe is connected.
        private set => connectedCargo[0] = value;
    }

    public virtual List<KrCargoObject?> CargoObjects => connectedCargo;

    public virtual KrMachineCategoryRank CargoRank => AllRanks;

    public virtual KrMachineCategory MachineCategory => KrMachineCategory.RotaryDrill;

    public virtual bool CanConnect(KrCargoObject? target)
    {
        if (cargoConnected || ConnectedCargo || !target || !target.IsFree || target != triggeredCargo) return false;
        // Release leaves a pipe in this same state, so one that was let go can be taken again.
        if (target.initState != KrCargoObject.CargoState.IsForceStatic) return false;
        if (target.data.IsDrillingCargo) return true;
        Log.Info($"Only Cargos: {KrCargoManager.CARGOID_DRILLHEAD}, {KrCargoManager.CARGOID_DRILLPIPE} and "
            + $"{KrCargoManager.CARGOID_COMBINED_DRILLPIPE} can be connected to the auger");
        return false;
    }

    public virtual void Connect(KrCargoObject? target)
    {
        if (!target || cargoConnected || !CanConnect(target))
        {
            Log.Info("KrDrillingPipeConnecter.Connect: return Connect() cause: "
                + "target == null || this.cargoConnected || !this.CanConnect(target)");
            return;
        }
        Internal_Connect(target);
        KrUIWindowController.ShowMessageWindow(KrText.DrillingPipeConnected, 2);
    }

    public virtual bool CanDisconnect(KrCargoObject? target) => target && target == ConnectedCargo;

    public virtual bool CanTransfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent) =>
        this.CanHandOver(targetObject, targetLoadingComponent);

    public virtual void Transfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent) =>
        this.HandOver(targetObject, targetLoadingComponent);

    /// <summary>The player's button.</summary>
    public void ToggleCargoConnection() => this.Toggle(ConnectedCargo, triggeredCargo);

    private void Internal_Connect(KrCargoObject target)
    {
        target.LeaveTriggerOf(this);
        cargoConnected = true;
        target.owningLoadingComponent = this;
        target.ToggleCollider(false);
        // The order matters: the joint that MoveOver measures depends on the upright pose, and
        // pipePlace has to record that pose before the pipe becomes a child of the moving drive.
        StandUp(target);
        MoveOver(target);
        pipePlace = new(target.Transform);
        target.AttachToParent(Transform);
        timeToCome = TimeToCome;
        target.cargoRef.IsLoaded = true;
        ConnectedCargo = target;
        Tell(target, isConnected: true);
        soundData.DispatchSoundEvent(SoundEvent.On);
    }

    /// <summary>A pipe that lies or leans stands upright in the same place.</summary>
    private static void StandUp(KrCargoObject pipe)
    {
        // Turning about the pivot shifts a middle that lies elsewhere, so the shift is taken back:
        // a middle that went from X 4 to X 3 moves the pipe by +1. The height isn't corrected.
        Vector3 before = MiddleOf(pipe);
        pipe.Transform.Rotation = Turn.Euler(-90, 0, 0);
        Vector3 after = MiddleOf(pipe);
        pipe.Transform.Position += new Vector3(before.X - after.X, 0, before.Z - after.Z);
    }

    private static Vector3 MiddleOf(KrCargoObject pipe) =>
        pipe.Transform.ToWorldPoint(pipe.cargoTrigger ? pipe.cargoTrigger.Center : default);

    /// <summary>
    /// The pipe's own offset wins, then the end of its trigger box, then the pivot. Z is set to
    /// half the length, not added to the centre: a length of 6 gives Z 3.
    /// </summary>
    private static Vector3 JointOf(KrCargoObject pipe)
    {
        if (pipe.userCustomCargoJointOffset) return pipe.Transform.ToWorldPoint(pipe.customCargoJointOffset);
        return pipe.cargoTrigger is { } box && box
            ? pipe.Transform.ToWorldPoint(box.Center with { Z = box.Size.Z / 2 })
            : pipe.Transform.Position;
    }

    /// <summary>The whole rig moves, until its drive stands exactly over the pipe.</summary>
    private void MoveOver(KrCargoObject pipe)
    {
        // Height is left out, since ComeToPipe closes that gap with the drive.
        Vector3 offset = (JointOf(pipe) - ConnectionPointTriggerWorld) with { Y = 0 };
        KrCameraTarget? view = KrCameraManager.Instance ? KrCameraManager.Instance.CurrentTarget : null;
        if (view)
        {
            view.DeactivateCamera();
            view.SetActive();
        }
        // Each axis is tested by itself: 0.05 in X alone moves the rig, while 0.01 in X with 0.015
        // in Z leaves it where it is.
        if (MathF.Abs(offset.X) > Aligned || MathF.Abs(offset.Z) > Aligned)
            machine.SetObject(machine.GetPosition() + offset, machine.GetRotation(), SetObjectParams.IgnoreCenterOffset,
                ResetObjectType.SetPosition);
    }

    public override void FixedUpdateComponent()
    {
        RestOnPipe();
        SwingGently();
        if (timeToCome > 0) ComeToPipe();
    }

    /// <summary>The drive comes to the pipe's end. The pipe stays where it is until then.</summary>
    private void ComeToPipe()
    {
        KrMovementComponent? drive = mcDrillingCylinder;
        if (!drive || ConnectedCargo is not { } pipe || !pipe)
        {
            timeToCome = 0;
            return;
        }
        // As a child the pipe would follow the drive, so its recorded pose is written back in each
        // step.
        pipe.Transform.SetPose(pipePlace.position, pipePlace.rotation);
        Vector3 end = pipe.Transform.ToWorldPoint(new(0, 0, pipe.cargoTrigger ? pipe.cargoTrigger.Size.Z / 2 : 0));
        float missing = ConnectionPointTriggerWorld.Y - end.Y;
        timeToCome -= Clock.Step;
        bool isThere = MathF.Abs(missing) < Aligned / 2;
        if (isThere) timeToCome = 0;
        else drive.Trim(Math.Clamp(missing, -Pull, Pull) / (drive.highLimit - drive.lowLimit));
        // Locked during the approach; arrival or the end of the time frees it, even if a gap
        // remains.
        drive.canMoveComponent = timeToCome <= 0;
    }

    public virtual void Disconnect(KrCargoObject? target)
    {
        if (!cargoConnected || ConnectedCargo is not { } pipe || !pipe)
            Log.Info("Disconnect: !this.cargoConnected || this.ConnectedCargo == null");
        else if (!CanDisconnect(target)) Log.Info("Disconnect: !this.forceDisconnect && !this.CanDisconnect(target)");
        else Release(pipe);
    }

    private void Release(KrCargoObject pipe)
    {
        // Letting go in mid-approach ends the countdown, so ComeToPipe no longer runs to unlock
        // the drive; that has to happen here.
        timeToCome = 0;
        if (mcDrillingCylinder) mcDrillingCylinder.canMoveComponent = true;
        pipe.ToggleCollider(true);
        cargoConnected = false;
        pipe.owningLoadingComponent = null;
        pipe.cargoRef.IsLoaded = false;
        pipe.RemoveFromParent();
        // Listeners are told while ConnectedCargo still holds the pipe but HasConnectedCargo is
        // already false.
        Tell(pipe, isConnected: false);
        ConnectedCargo = null;
        pipe.DeactivateRigidbody(KrCargoObject.CargoState.IsForceStatic);
        if (machine == KrMachineManager.CurrentMachine) KrUIWindowController.ShowMessageWindow(KrText.DrillingPipeDisconnected, 2);
        soundData.DispatchSoundEvent(SoundEvent.On);
        UpdateInputMode();
    }

    public void ForceDisconnect()
    {
        if (ConnectedCargo) ForceDisconnect(ConnectedCargo);
    }

    public virtual void ForceDisconnect(KrCargoObject? target)
    {
        // Doesn't ask CanDisconnect, so an override that refuses can't prevent it; a target other
        // than the pipe in hand is ignored.
        if (cargoConnected && target && target == ConnectedCargo) Release(target);
    }

    private void Tell(KrCargoObject pipe, bool isConnected) => KrEvents.DrillingPipeConnected.Fire(
        KrCargoManager.Instance, new KrCargoConnectedArgs(isConnected, pipe.CargoUID, pipe.cargoID, machine.data.machineID));
}
