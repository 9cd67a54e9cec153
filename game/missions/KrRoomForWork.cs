using Kr.Localization;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Kr.Mission;

/// <summary>
/// Nothing new appears inside a machine. What stands where the mission puts something up, or where the ground is worked next, is put beside
/// the work first, and the player is told.
/// </summary>
internal static class KrRoomForWork
{
    /// <summary>Metres over the ground above which something new lies on a bed or a floor, and not in a machine's way.</summary>
    private const float Lifted = 0.5f;

    /// <summary>Metres round a form in which only its stakes stand: who is to pour may be as near as that.</summary>
    private const float Stakes = 0.7f;

    /// <summary>Seconds for which the player reads of it.</summary>
    private const float Shown = 5;

    /// <summary>
    /// For a task that begins. On ground that is to be worked, and where pieces are to be set, who does that may stay: the machine in which
    /// the player sits, or one that the mission has lent him.
    /// </summary>
    public static void Make(KrMissionCondition task)
    {
        if (task is KrConditionConcrete { concreteTemplate: not null } pour) Make(task, [WithinBoards(pour.FindArea())]);
        else if (AreasToWorkIn(task) is { Length: > 0 } areas)
            PutAside(task, machine => !MayStay(machine, task) && areas.Any(area => IsOver(machine, area)));
    }

    private static Vector3[][] AreasToWorkIn(KrMissionCondition task) => task switch
    {
        KrConditionTerrainBase { markerPoints.Count: > 2 } or KrConditionRoadWorks => [.. KrWorkAhead.AreasOf(task)],
        KrConditionDeliverObjects { deliverMethod: KrConditionDeliverObjects.DeliverMethod.Position } =>
            [.. KrWorkAhead.AreasOf(task).Where(static slot => IsOnGround(slot[0]))],
        _ => [],
    };

    private static bool MayStay(KrMachine machine, KrMissionCondition task) =>
        (machine == KrMachineManager.CurrentMachine || machine.data.machineExistence == KrMachineExistence.Temporary)
        && (KrWorkAhead.IsFor(task, machine) || task is KrConditionDigging && machine.diggingComponents.Length > 0); // any shovel will do

    /// <summary>For things of which these are the outlines on the ground.</summary>
    public static void Make(KrMissionCondition task, IReadOnlyCollection<Vector3[]> areas)
    {
        if (areas.Count > 0) PutAside(task, machine => areas.Any(area => IsOver(machine, area)));
    }

    /// <summary>Outlines of what is solid in a new thing.</summary>
    public static IEnumerable<Vector3[]> SolidsOf(SceneObject thing) =>
        from box in thing.GetAllInChildren<BoxCollider>()
        where !box.IsTrigger && IsOnGround(box.Transform.ToWorldPoint(box.Center - box.Size / 2))
        select KrWorkAhead.Corners(new(box.Center * box.Transform.WorldScale, box.Size * box.Transform.WorldScale),
            new(box.Transform.Position, box.Transform.Rotation));

    public static bool IsOnGround(Vector3 place) => place.Y < KrTerrainManager.GetTerrainHeightAtPosition(place) + Lifted;

    private static void PutAside(KrMissionCondition task, Func<KrMachine, bool> isInTheWay)
    {
        if (task.Mission.site is not { } site || !site || !KrMachineManager.Instance) return;
        KrWorkAhead? ahead = null;
        foreach (KrMachine.MachineData data in KrMachineManager.Instance.ActiveMachineDataCopy)
        {
            if (!data.IsInstantiated || data.machineInstance is not { } machine || !machine) continue;
            if (!CanGo(machine) || !isInTheWay(machine)) continue;
            ahead ??= new(task, site, isIncluded: true);
            if (!Put(machine, MiddleOf(machine), site, ahead))
            {
                machine.SetToNextGlobalJumpPoint(machine.GetPosition(), SetObjectParams.ResetStore);
                BringCamera(machine);
            }
            string name = KrTextManager.GetTranslation(machine.data.machineID);
            KrUIWindowController.ShowMessageWindow(KrText.hud_PutAside.Translate(name), Shown, 0);
        }
    }

    /// <summary>Puts a machine where the site has room for it.</summary>
    /// <param name="old">The middle of the place from which it comes.</param>
    /// <returns>False if there is none: it stays where it is.</returns>
    public static bool Put(KrMachine machine, KrPoint old, KrConstructionSite site, KrWorkAhead ahead) =>
        Put(machine, KrActionCallBack.FindRoom(machine, old, site, ahead));

    /// <param name="room">For the middle of the machine. One at the world's origin is none.</param>
    public static bool Put(KrMachine machine, KrPoint room)
    {
        if (room.IsNull()) return false;
        machine.SetObject(room, SetObjectParams.ResetStore, ResetObjectType.SetPosition);
        BringCamera(machine);
        return true;
    }

    /// <summary>The player's view goes along at once.</summary>
    private static void BringCamera(KrMachine machine)
    {
        if (machine == KrMachineManager.CurrentMachine && KrCameraManager.Instance) KrCameraManager.Instance.UpdateMachineTarget(true);
    }

    /// <summary>Another one brings it, or it stands on its pad.</summary>
    public static bool CanGo(KrMachine machine) =>
        machine.MachineType != KrMachineType.Stationary && !machine.IsInTransportMode && !machine.HasConnectedActiveCoupling;

    public static KrPoint MiddleOf(KrMachine machine)
    {
        Quaternion rotation = machine.GetRotation();
        return new(machine.GetPosition() + Vector3.Transform(machine.CenterOffset, rotation), rotation);
    }

    private static Vector3[] WithinBoards(Vector3[] form)
    {
        var inner = new Vector3[form.Length];
        for (int i = 0; i < form.Length; i++)
        {
            Vector3 next = Vector3.Normalize(form[(i + 1) % form.Length] - form[i]);
            Vector3 last = Vector3.Normalize(form[(i + form.Length - 1) % form.Length] - form[i]);
            inner[i] = form[i] + (next + last) * Stakes;
        }
        return inner;
    }

    /// <summary>Only its wheels or tracks count: chute, bumper and arm of whoever is to work there hang over the place.</summary>
    private static bool IsOver(KrMachine machine, Vector3[] area)
    {
        Vector3[] wheels = WheelsOf(machine);
        return KrMath.PolygonIntersection(wheels, area) || KrMath.PointInPolygon(wheels, area[0])
            || KrMath.PointInPolygon(area, wheels[0]);
    }

    /// <summary>Outline of what stands on the ground.</summary>
    private static Vector3[] WheelsOf(KrMachine machine)
    {
        var frame = new KrPoint(machine.GetPosition(), machine.GetRotation());
        var box = new Bounds(machine.CenterOffset, Vector3.Zero);
        foreach (Wheel wheel in machine.Object.GetAllInChildren<Wheel>())
        {
            Vector3 hub = frame.WorldToLocal(wheel.Transform.Position);
            box = box.Including(new Bounds(hub, new(wheel.Radius * 2)));
        }
        return KrWorkAhead.Corners(box, frame);
    }
}
