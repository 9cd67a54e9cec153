using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;

namespace Journeys;

/// <summary>
/// Between two parts of a mission the crew clears the site. The machine in which the player sits is inside the fence again afterwards, and
/// so are the others where there is room. None of them is in the way of what comes next.
/// </summary>
public sealed class ComesBackToTheSite : MissionJourney
{
    /// <summary>Missions, and the parts of each that begin on a site that was cleared.</summary>
    private static readonly Dictionary<string, int[]> cleared = new()
    {
        ["EVOI_Landscape_25x25_01"] = [1, 2],
        ["EVOI_Residential_25x25_01"] = [1, 2, 3],
        ["EVOI_Industrial_50x25_01"] = [1, 2],
        ["EVOIII_Residential_50x25_01"] = [1, 3],
    };

    public override IEnumerable<string> Cases => cleared.Keys;

    private static KrMachine[] Machines => [.. KrMachineManager.Instance.ActiveMachineData
        .Where(static data => data.IsInstantiated && data.type != KrMachineType.Stationary).Select(static data => data.machineInstance!)];

    protected override void Play()
    {
        BeginAfter(20, [], Case);
        for (int part = 0; IsAt(Case, part); part++)
        {
            AwaitWork(Case, part);
            if (!IsAt(Case, part)) break;
            if (cleared[Case].Contains(part)) CheckPlaces($"part {part + 1}");
            BringIn();
            Finish(part);
        }
    }

    /// <summary>To both sides of the middle, where the work is.</summary>
    private void BringIn()
    {
        const float Apart = 7;
        KrMachine[] machines = Machines;
        for (int i = 0; i < machines.Length; i++)
            machines[i].SetObject(OnSite((i - (machines.Length - 1) / 2f) * Apart, -3), Mission!.Transform.Rotation,
                SetObjectParams.ResetStore, ResetObjectType.SetPosition);
        Pass(1);
    }

    /// <summary>As if the player had done all the work.</summary>
    private void Finish(int part)
    {
        for (double end = Clock.UnscaledNow + 120; IsAt(Case, part); DismissWindows(1))
        {
            Check(Clock.UnscaledNow < end, $"part {part + 1} ends");
            foreach (KrMissionCondition task in Mission!.ActiveSubmission!.ActiveConditions.ToArray())
                if (task is not KrConditionGroup && task.State == KrMissionConditionState.Active) task.FulfillCondition();
        }
    }

    private void CheckPlaces(string name)
    {
        Pass(1);
        See(name);
        LookAtSite(name + " site", Mission!.Transform, new(11, 22, -13 - Mission.site!.zLength / 2f));
        Vector3[] slots = [.. Mission.ActiveSubmission!.AllVisibleImportantConditions.OfType<KrConditionDeliverObjects>()
            .SelectMany(static task => task.positions.Select((_, i) => task.PoseOf(i).position))];
        Check(Mission.site.PointOnSite(KrMachineManager.CurrentMachine!.GetPosition()), $"{name}: the player is inside the fence");
        foreach (KrMachine machine in Machines)
        {
            if (!Mission.site.PointOnSite(machine.GetPosition())) continue;
            KrMachine.MachineID id = machine.data.machineID;
            Vector3[] corners = [.. machine.MachineBounds.Select(machine.machineTrigger!.Transform.ToWorldPoint)];
            Check(!slots.Any(slot => KrMath.PointInPolygon(corners, slot)), $"{name}: {id} doesn't stand where a piece is to be set");
            Check(!IsInBuilding(machine), $"{name}: {id} doesn't stand in a building");
        }
    }

    private static bool IsInBuilding(KrMachine machine)
    {
        const float High = 30, OverGround = 0.3f;
        return KrPositionManager.Instance.CheckAllStaticObjects(machine.GetPosition(), machine.GetRotation(), machine.machineTrigger!.Size,
            machine.machineTrigger.Center, High, High - OverGround, KrPositionManager.SweepTestParams.IncorporateCenterOffset);
    }
}
