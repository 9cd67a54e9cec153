/*
 * Puts a machine where the task wanted it when the player skips the task. OnConditionFulfill calls
 * PlaceMachine, which takes a machine from ChooseMachine and then tries one place after another:
 * the pose from TargetPose, the middle of the marked area, and last a location. The first attempt
 * that succeeds ends the search. Stationary machines leave this path early and go to the mission's
 * crane area.
 */
using Kr.MachineSystem;
using FunctionCategory = Kr.MachineSystem.KrMachine.MachineData.FunctionCategory;

namespace Kr.Mission;

// Whoever skips the task finds the machine where it was wanted.
public sealed partial class KrConditionMachineTrigger
{
    private void PlaceMachine()
    {
        if (ChooseMachine() is not { } chosen || !chosen)
        {
            Log.Error(
                DebugHeader
                + "Could not find machine to fulfill Machine Trigger! In most cases you skipped without having the selected machine or a "
                + "machine "
                    + "with the defined category.");
            return;
        }
        // Recorded before any place is tried, so the machine counts as last triggered even if it
        // can't be put anywhere. ChooseMachine has read the old value by then.
        if (setLastTriggeredMachine) Mission.lastTriggeredMachine = chosen.data.machineID;
        if (chosen.data.type == KrMachineType.Stationary)
        {
            if (Mission.hasCraneArea && Mission.craneArea.CraneAreaInitialized) Mission.craneArea.AddMachineAsCraneAreaMachine(chosen.data);
            else Log.Error(DebugHeader + "Mission tries to set stationary machine but no crane area can be found.");
            return;
        }
        KrPoint target = TargetPose();
        if (chosen.SetToPosition(target.position, target.rotation, includeGlobalPoints: false, SetObjectParams.ClearResetStore)) return;
        if (KrAdministration.DevelopmentBuild) TellWhatBlocks(chosen.data, target);
        if (areaType == KrMissionAreaType.Area && markerPoints.Count > 0)
        {
            // The wanted pose is blocked at this point. The centre is taken over X and Z only, so
            // the height comes from the first corner, before the point is turned into world space.
            Vector3 middle = KrMissionHelper.GetXZCenterOfPoints(markerPoints) with { Y = markerPoints[0].Y };
            if (!useWorldPosition) middle = Transform.ToWorldPoint(middle);
            if (chosen.SetToPosition(middle, target.rotation, includeGlobalPoints: false, SetObjectParams.ClearResetStore)) return;
        }
        KrLocation? yard = KrMissionHelper.GetLocation(locationID, Mission);
        yard ??= Mission.location;
        bool isMoved = yard is not null && chosen.SetToLocation(yard, true, false, SetObjectParams.ClearResetStore, instant: false);
        Log.Info($"{DebugHeader}Fulfill position is blocked. " + (isMoved
            ? $"Setting machine to location '{yard!.uid}'." : "Could not find a location for the mission. Nothing will happen."));
    }

    private void TellWhatBlocks(KrMachine.MachineData data, KrPoint place)
    {
        List<IDynamicObject> inTheWay = KrPositionManager.Instance.GetAllObjectsInAreaExludingMachine(
            place.position, place.rotation, data.triggerSize, data.triggerCenter, data.machineID, KrPositionManager.SweepTestParams.None);
        Log.Info($"{DebugHeader}Objects hit by SweepTest:\n{string.Join('\n', inTheWay)}");
    }

    private KrMachine? ChooseMachine()
    {
        KrMachineManager machines = KrMachineManager.Instance;
        switch (selectionType)
        {
            case KrMissionMachineSelection.SelectedMachine: return machines.GetMachine(Mission.selectedMachine);
            case KrMissionMachineSelection.MachineID:
                bool isAny = checkCurrentMachine || machineID == KrMachine.MachineID.Undefined;
                return isAny ? KrMachineManager.CurrentMachine : machines.GetMachine(machineID);
        }
        // Reached for the other selection types. The machine that triggered last wins if it still
        // fits the category; otherwise the instantiated one with the highest rank does, or null if
        // there is none.
        if (Mission.lastTriggeredMachine != KrMachine.MachineID.Undefined
            && machines.GetMachine(Mission.lastTriggeredMachine) is { } last && last.data.HasMachineCategory(category, rank))
            return last;
        return machines.ActiveMachineData.Where(data => data.IsInstantiated && data.HasMachineCategory(category, rank))
            .MaxBy(RankOf)?.machineInstance;
    }

    /// <summary>
    /// A machine may list the category in several functions, and its best rank counts.
    /// DefaultIfEmpty keeps Max from throwing when no function matches.
    /// </summary>
    private KrMachineCategoryRank RankOf(KrMachine.MachineData data) =>
        data.functionCategories.Where(function => function.category == category).Select(static (FunctionCategory function) => function.rank)
            .DefaultIfEmpty().Max();

    private KrPoint TargetPose()
    {
        // In an area the pose follows useWorldPosition, like the corners. Elsewhere only a pose
        // for "mission" is relative to this Transform; for other locations it is used as it
        // stands.
        bool isLocal = areaType == KrMissionAreaType.Area ? !useWorldPosition : locationID == "mission";
        return isLocal
            ? new(Transform.ToWorldPoint(fulfillPosition.position), Transform.Rotation * fulfillPosition.rotation)
            : fulfillPosition;
    }
}
