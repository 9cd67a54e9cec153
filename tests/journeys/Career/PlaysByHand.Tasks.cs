using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

// What is asked for, and who can do it.
public sealed partial class PlaysByHand
{
    /// <summary>The task with which a player would begin. What only guides him towards another one comes last.</summary>
    private static KrMissionCondition? NextTask() => Mission!.ActiveSubmission!.ActiveConditions
        .Where(static task => task is not (KrConditionGroup or KrConditionWaitForSeconds or KrConditionWaitForConditions))
        .OrderBy(static task => task is KrConditionMachineTrigger).FirstOrDefault();

    private void Work(KrMissionCondition task)
    {
        switch (task)
        {
            case KrConditionDigging hole: Dig(hole); break;
            case KrConditionUnloadBulk fill: Fill(fill); break;
            case KrConditionFlatten: Push<KrConditionFlatten>(); break;
            case KrConditionTerrainSculpting: Push<KrConditionTerrainSculpting>(); break;
            case KrConditionRipping field: Rip(field); break;
            case KrConditionCompacting field: Roll(field); break;
            case KrConditionDeliverObjects cargo: Deliver(cargo); break;
            case KrConditionConcrete forms: Pour(forms); break;
            case KrConditionDrilling hole: Drill(hole); break;
            case KrConditionRoadWorks road: Rebuild(road); break;
            case KrConditionMachineTrigger place: GoTo(place); break;
            case KrConditionCurrentMachine seat: GetInto(seat); break;
            case KrConditionTransportObject rider: Carry(rider); break;
            case KrConditionClearArea: Leave(); break;
            case KrConditionStartNavigation: ShowTheWay(); break;
            case KrConditionContextMenu: Sign(); break;
            default: throw new JourneyException($"nobody knows how to do {task.GetType().Name}");
        }
    }

    /// <summary>From the yard of the stage before, whose map shows the next one.</summary>
    private void ShowTheWay()
    {
        bool isToTheCity = id == "Expansion_EVOIII";
        Take(DROVIK_VS_D31_DumperCrane);
        if (isToTheCity) BringTo("HomebaseEVO2");
        ShowTheWayTo(isToTheCity ? "HomebaseEVO3" : "HomebaseEVO2");
    }

    /// <summary>Drives to a marked place, along the roads.</summary>
    private void GoTo(KrConditionMachineTrigger task)
    {
        const float Longest = 400;
        const int MostWords = 6; // somebody may have something to say on the way
        bool canGo = Machine.driveType == KrMachineDriveType.Wheel && Machine.currentMachineState == KrMachineState.Drive;
        if (!canGo) Take(DROVIK_VS_D31_DumperCrane);
        // The sports car slides off the road at the speed of a truck's driver.
        bool isCareful = Machine.HasConnectedPassiveCoupling || Machine.data.machineID == KR_SportsCar;
        if (task.areaType == KrMissionAreaType.Location)
        {
            if (isCareful) Tow(() => !IsOn(task), Layout.Shared[task.locationID].At(0, 10));
            else Drive(() => !IsOn(task), Longest, Layout.Shared[task.locationID].At(0, 10));
            return;
        }
        Vector3 middle = task.markerPoints.Aggregate(Vector3.Add) / task.markerPoints.Count;
        if (!task.useWorldPosition) middle = task.Transform.ToWorldPoint(middle);
        bool isOnSite = Mission!.site && KrUtil.Distance2d(middle, Mission.Transform.Position) < Wide;
        Vector3 onSite = Mission.Transform.ToLocalPoint(middle);
        if (isOnSite && IsOnRoad) Follow(middle.OnMap()); // straight on
        else if (isOnSite) GoOnto(onSite.X, onSite.Z);
        else
        {
            for (int i = 0; i < MostWords && IsOn(task); i++)
            {
                if (isCareful) Tow(() => !IsOn(task) || KrUIManager.ActiveWindow, middle.OnMap());
                else Drive(() => !IsOn(task) || KrUIManager.ActiveWindow, Longest, middle.OnMap());
                if (!KrUIManager.ActiveWindow) break;
                DismissWindows(1);
            }
        }
        Until(() => !IsOn(task), "the machine is in its place", 5);
    }

    /// <summary>Takes each machine off the site, by the list of places.</summary>
    private void Leave()
    {
        foreach (KrMachine.MachineData data in Mission!.location!.Machines.ToArray())
        {
            if (!data.IsInstantiated || data == Mission.craneArea?.CurrentMachine) continue;
            Enter(data.machineID);
            BringTo(Plant);
        }
    }

    /// <summary>Opens the menu of the place where the machine stands, and signs what its entry on top offers.</summary>
    private void Sign()
    {
        Tap(KeyCode.T);
        Pass(0.8f);
        SignLease("lease");
        Pass(2);
    }
}
