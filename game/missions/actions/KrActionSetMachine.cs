using System.Collections;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;

namespace Kr.Mission;

/// <summary>
/// Brings a machine to where the mission needs it: the player's own, or one that is lent for the mission. What was brought into the world
/// for the mission goes with it.
/// </summary>
public sealed class KrActionSetMachine : KrMissionAction
{
    public enum SetMachineMethod { Position = 0, Location = 1, None = 2 }

    /// <summary>Where a machine comes into the world before it has its place.</summary>
    private const string LendingLocation = "TutorialArea";

    public SetMachineMethod setMachineMethod;

    /// <summary>Undefined for the machine that the player is in.</summary>
    public KrMachine.MachineID machineID;
    public bool useSelectedMachine;
    [Unused] public bool useTriggeredMachine;

    /// <summary>The player sits in it afterwards.</summary>
    public bool switchToMachine;

    /// <summary>It is lent to a player who doesn't own it.</summary>
    public bool rentMachine;
    public KrMissionObjectLifespan lifespan = KrMissionObjectLifespan.MissionEnd;

    /// <summary>The pose is one in the world, not in this object's space.</summary>
    public bool useWorldPosition;
    public Vector3 position;
    public Quaternion rotation = Quaternion.Identity;
    public string locationID = "mission";

    /// <summary>Moves the pose for machines that need another one, such as those whose tool is behind.</summary>
    public Func<KrMachine, KrPoint, KrPoint>? fit;

    /// <summary>It stands there folded, as it has come on its trailer.</summary>
    public bool isFolded;

    /// <summary>It is in the world because of the mission.</summary>
    private bool isMissionMachine;
    private bool machineSet;

    public override string InfoText => useSelectedMachine ? "Selected Machine" : useTriggeredMachine ? "Triggered Machine"
        : machineID == KrMachine.MachineID.Undefined ? "Current Machine" : machineID.ToString();

    private static KrMachineManager Machines => KrMachineManager.Instance;

    public override List<KrMachine.MachineID> GetRequieredMachineIDs() =>
        useTriggeredMachine || useSelectedMachine || rentMachine || machineID == KrMachine.MachineID.Undefined ? [] : [machineID];

    public override void InitAction()
    {
        if (useSelectedMachine) machineID = Mission.selectedMachine;
        else if (useTriggeredMachine) machineID = Mission.lastTriggeredMachine;
    }

    public override IEnumerator DoAction()
    {
        if (machineID != KrMachine.MachineID.Undefined && !BringIn()) yield break;
        KrMachine? machine = machineID != KrMachine.MachineID.Undefined ? Machines.GetMachine(machineID)
            : useSelectedMachine || useTriggeredMachine ? null : KrMachineManager.CurrentMachine;
        if (!machine || !machineSet && !Place(machine)) yield break;
        machineSet = true;
        if (switchToMachine && KrMachineManager.CurrentMachine != machine) yield return SwitchTo(machine);
        if (machine && machine.data.type == KrMachineType.Stationary && Mission.hasCraneArea && Mission.craneArea.CraneAreaInitialized)
            Mission.craneArea.AddMachineAsCraneAreaMachine(machine.data);
    }

    private bool BringIn()
    {
        if (!Machines.IsMachineInMotorpool(machineID)) return Lend();
        switch (Machines.GetMachineData(machineID).machineExistence)
        {
            case KrMachineExistence.Stored:
                isMissionMachine = Machines.SpawnStoredMachine(
                    machineID, KrLocationManager.GetHomebaseID(Mission.EvoStage), overrideMaxMachineCounter: true, instant: true,
                    isTold: false);
                break;
            case KrMachineExistence.Temporary:
                Log.Info(DebugHeader + "Found left over machine. Using it for this action now.");
                isMissionMachine = true;
                break;
        }
        return true;
    }

    private bool Lend()
    {
        if (rentMachine)
            return isMissionMachine = Machines.GetTemporaryVehicle(machineID, LendingLocation, skipMaxMachineCountCheck: true);
        Log.Error(
            $"{DebugHeader}Set Machine Action wants a machine ('{machineID}') that the player doesn't own. "
            + "This is an error in mission design.");
        KrUIWindowController.ShowMessageWindow(KrText.machineNotOwned.Translate(KrTextManager.GetTranslation(machineID)));
        return false;
    }

    private bool Place(KrMachine machine)
    {
        if (setMachineMethod == SetMachineMethod.None) return true;
        bool hasPose = setMachineMethod == SetMachineMethod.Position;
        if (hasPose && useWorldPosition && position == Vector3.Zero)
            Log.Error(DebugHeader + "Position is zero and world space is enabled. This is an error!");
        KrPoint place = hasPose ? GetPose(machine) : default;
        // Where the player has parked something, a place nearby does better than a machine that never comes.
        bool isAnywhere = place.IsNull();
        if (isAnywhere)
            place = KrMissionHelper.GetLocation(locationID, Mission)?.GetFreeJumpPoint(machine, includeGlobalPoints: true,
                includeCoupledMachine: false) ?? default;
        if (place.IsNull())
        {
            Log.Error(
                DebugHeader
                + "No empty position found to set machine. Is something blocking the definded position? Have a look at the previous error. "
                    + "Skipping action now.");
            return false;
        }
        SetObjectParams way = SetObjectParams.ClearReset;
        if (isAnywhere) way |= SetObjectParams.BackToTheWallInsteadOfCenterOffset;
        if (isFolded) way |= SetObjectParams.SetTransportPosition;
        machine.SetObject(place, way, ResetObjectType.SetPosition);
        return true;
    }

    /// <summary>Nothing when something stands there.</summary>
    private KrPoint GetPose(KrMachine machine)
    {
        KrPoint wanted = fit is null ? new(position, rotation) : fit(machine, new(position, rotation));
        KrPoint pose = useWorldPosition ? wanted
            : new(Transform.ToWorldPoint(wanted.position), Transform.Rotation * wanted.rotation);
        // Nothing to reserve: it stands there at once. Whoever skips a part has several machines stand there in one frame, one after the
        // other.
        List<IDynamicObject> inTheWay = KrPositionManager.Instance.GetAllObjectsInAreaExludingMachine(pose.position, pose.rotation,
            machine.data.triggerSize, machine.data.triggerCenter, machine.data.machineID, KrPositionManager.SweepTestParams.None);
        if (inTheWay.Count == 0) return pose;
        if (KrAdministration.DevelopmentBuild) Log.Info($"{DebugHeader}Objects hit by SweepTest:\n{string.Join('\n', inTheWay)}");
        return default;
    }

    private IEnumerator SwitchTo(KrMachine machine)
    {
        if (KrMachineManager.CurrentMachine is { } current && !current.CanExitMachine())
        {
            Log.Info(DebugHeader + "Can't exit current machine. Waiting...");
            while (current && !current.CanExitMachine()) yield return null;
        }
        if (machine && !machine.CanEnterMachine())
        {
            Log.Info(DebugHeader + "Can't enter new machine. Waiting...");
            while (machine && !machine.CanEnterMachine()) yield return null;
        }
        if (machine) Machines.SwitchMachine(machine, skipExitCheck: false, skipLoadingscreen: false, null);
    }

    private void UnloadVehicle()
    {
        if (!isMissionMachine) return;
        isMissionMachine = false;
        if (Machines.GetMachine(machineID) is not { } machine) return;
        if (machine == KrMachineManager.CurrentMachine)
        {
            KrMachine? before = Mission.machineActiveOnStart == KrMachine.MachineID.Undefined
                ? null
                : Machines.GetMachine(Mission.machineActiveOnStart);
            if (before && before != machine) Machines.SwitchMachine(before, skipExitCheck: true, skipLoadingscreen: true, null);
            else Machines.SwitchToNextMachine(skipExitCheck: true, skipLoadingscreen: true);
        }
        else if (machine.IsInAutoPilotMode) machine.DeactivateAutoPilot();
        MachineUnloadMode mode = machine.data.machineExistence == KrMachineExistence.Temporary
            ? MachineUnloadMode.Destroy
            : MachineUnloadMode.Store;
        Machines.UnloadMachine(machineID, mode, out _, KrMachine.UnloadTime.NextFrame);
    }

    public override void OnConditionFulfill(KrMissionOperation operation)
    {
        if (lifespan == KrMissionObjectLifespan.ConditionFulfill) UnloadVehicle();
    }

    public override void OnConditionEnd(KrMissionOperation operation)
    {
        if (lifespan is KrMissionObjectLifespan.ConditionFulfill or KrMissionObjectLifespan.ConditionEnd) UnloadVehicle();
    }

    public override IEnumerator OnSubmissionEnd(KrMissionOperation operation)
    {
        if (lifespan == KrMissionObjectLifespan.SubmissionEnd) UnloadVehicle();
        yield return null;
    }

    /// <summary>A mission that is only put aside finds the machine again.</summary>
    public override void OnMissionEnd(KrMissionOperation operation)
    {
        if (lifespan != KrMissionObjectLifespan.KeepAlive && !Mission.IsPutAside) UnloadVehicle();
    }

    public override void OnResetAction() => machineSet = false;

    public override IEnumerator OnRestore()
    {
        InitAction();
        isMissionMachine = machineID != KrMachine.MachineID.Undefined
            && Machines.GetMachineData(machineID) is { IsInstantiated: true, machineExistence: KrMachineExistence.Temporary };
        yield break;
    }
}
