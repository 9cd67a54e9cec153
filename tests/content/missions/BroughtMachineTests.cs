/*
 * Builds a mission from its plan and walks through its tasks in order, keeping a list of the
 * machines that stand on the site by then. Each machine set down relative to its action becomes a
 * rectangle on the ground, which is compared with those already there and then with the places
 * where the task wants its cargo. Faults are gathered as sentences, so that one failure names all
 * of a mission's.
 */
using System.Numerics;
using Kr;
using Kr.Content.Machines;
using Kr.Content.Missions;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;

namespace Content.Tests;

/// <summary>Machines that a mission itself puts down, each at a place of its plan.</summary>
public sealed class BroughtMachineTests : FleetFixture
{
    /// <summary>Metres by which a machine may be over a slot or another machine: arms and bumpers hang over.</summary>
    private const float Overhang = 0.5f;

    private sealed record Stand(string Machine, Vector3[] Outline, int Task);

    public static TheoryData<string> Missions => [.. AllMissions.Ids];

    public BroughtMachineTests()
    {
        KrMachineManager.Instance.Object.DestroyNow();
        new SceneObject("company").Add<KrMachineManager>(Catalogue.Set);
        Seconds(1);
    }

    [Theory, MemberData(nameof(Missions))]
    public void They_stand_in_no_lane_on_no_slot_and_not_in_each_other(string id)
    {
        MissionPlan plan = Array.Find(AllMissions.Plans, plan => plan.Id == id)!;
        KrMission mission = plan.Build().Get<KrMission>()!;
        List<KrMissionCondition> tasks = MissionTasks.Of(mission);
        var faults = new List<string>();
        List<Stand> stands = [];
        foreach (var (i, task) in tasks.Index())
        {
            // Clearing comes before the task's own machines are added, so these stay in the list
            // for the tasks after it.
            if (task.initActions.Exists(static action => action is KrActionClearSite)) stands.Clear();
            foreach (KrActionSetMachine bring in task.initActions.Concat(task.fullfillActions).OfType<KrActionSetMachine>())
            {
                if (bring.setMachineMethod != KrActionSetMachine.SetMachineMethod.Position) continue;
                if (bring.useWorldPosition && IsInLane(bring.position.OnMap())) faults.Add($"{bring.machineID} stands in a lane");
                if (bring.useWorldPosition || bring.machineID == KrMachine.MachineID.Undefined) continue;
                // A machine that is brought a second time has moved; without this it would be said
                // to stand in its own former place.
                stands.RemoveAll(stand => stand.Machine == bring.machineID.ToString());
                var stand = new Stand(bring.machineID.ToString(), OutlineOf(bring), i);
                faults.AddRange(from other in stands
                                where Meet(stand.Outline, other.Outline)
                                select $"{stand.Machine} stands in {other.Machine}");
                stands.Add(stand);
            }
            if (task is not KrConditionDeliverObjects { deliverMethod: KrConditionDeliverObjects.DeliverMethod.Position } pieces) continue;
            // A slot counts as a single point, and is checked against the machines that this task
            // brings at its end as well.
            faults.AddRange(from slot in Enumerable.Range(0, pieces.cargoIDs.Count)
                            from stand in stands
                            where KrMath.PointInPolygon(stand.Outline, pieces.PoseOf(slot).position)
                            select $"{stand.Machine} stands on the place of {pieces.cargoIDs[slot]}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private static bool IsInLane(Vector2 place) => Layout.Shared.Ground.EdgesAt(place) is { Lane: 1, Road: < 0 } edges
        && MathF.Abs(edges.Right) < RoadKind.LaneWidth;

    private static Vector3[] OutlineOf(KrActionSetMachine bring)
    {
        KrMachine.MachineData machine = KrMachineManager.Instance.GetMachineData(bring.machineID);
        // The overhang comes off at each side: a machine 3 m wide reaches 1.5 - 0.5 = 1 m to
        // either side of its middle.
        Vector3 half = machine.triggerSize / 2 - new Vector3(Overhang);
        KrPoint place = new(bring.Transform.ToWorldPoint(bring.position), bring.Transform.Rotation * bring.rotation);
        return [.. new[] { (-1, -1), (-1, 1), (1, 1), (1, -1) }
            .Select(corner => place.LocalToWorld(new(corner.Item1 * half.X, 0, corner.Item2 * half.Z)))];
    }

    /// <summary>
    /// The corner tests find an outline that lies wholly inside the other, where no edges cross;
    /// one corner is enough, since the others are then inside too.
    /// </summary>
    private static bool Meet(Vector3[] one, Vector3[] other) =>
        KrMath.PolygonIntersection(one, other) || KrMath.PointInPolygon(one, other[0]) || KrMath.PointInPolygon(other, one[0]);
}
