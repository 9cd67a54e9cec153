using Kr.Content.World;
using Kr.Mission;
using static Kr.KrPositionManager;

namespace Kr.Content.Missions;

/// <summary>
/// Finds a place before a site's building from which a concrete pump reaches the boards: on firm, free ground, straight in from the street.
/// </summary>
internal sealed class PumpStand
{
    /// <summary>Metres to the boards from which on walls, trees and fences are there to be looked at.</summary>
    private const float NEAR = 70;

    /// <summary>Metres from the edge of the boards that the concrete runs by itself.</summary>
    private const float RUNS = 1.5f;

    /// <summary>Metres beside the truck that its legs take, and before and behind it.</summary>
    private const float LEGS = 1.6f, ROOM = 0.6f;

    /// <summary>Metres more on each side, where there is room: nobody stops right in the middle of the marked place.</summary>
    private const float ASTRAY = 0.6f;

    /// <summary>Metres between two places that are tried, and to the street from the edge of the site.</summary>
    private const float STEP = 1, TO_STREET = 6;

    /// <summary>Metres from a wall to the turret of a truck that stands right before it.</summary>
    private const float BEFORE_WALL = 4;

    /// <summary>Seconds until another look, where there was no place.</summary>
    private const float PAUSE = 3;

    private static readonly int walls = KrLayerManager.Mask(KrLayer.Default);

    /// <summary>Where this pump should stand.</summary>
    private (KrMachine? Pump, Vector3 Goal, KrPoint? Place, double At) found;

    /// <summary>Where the player's pump should stand, and how it is turned.</summary>
    public KrPoint? Find(KrMissionCondition task, Bounds? boards)
    {
        KrMachine? pump = KrMachineManager.CurrentMachine;
        Vector3 goal = boards?.Center ?? default;
        bool isKnown = found.Pump == pump && KrUtil.Distance2d(found.Goal, goal) < STEP // buckets are moved
            && (found.Place is not null || Clock.UnscaledNow < found.At + PAUSE);
        if (isKnown) return found.Place;
        found = (pump, goal, Search(task, boards, ASTRAY) ?? Search(task, boards, 0), Clock.UnscaledNow);
        return found.Place;
    }

    /// <summary>Where the player's pump stands now, its hose comes to most of the boards.</summary>
    /// <param name="spare">Metres that may be missing.</param>
    public static bool Reaches(Bounds? boards, float spare = 0) => boards is not { } goal
        || PumpReach.OfPlayer() is not { } reach || Turret is not { } turret || MissingFrom(turret.Position, reach, goal) <= spare;

    /// <summary>The player's boom doesn't come so high, or not so far over the edge, wherever on the site it stands.</summary>
    public static bool IsTooShort(KrMissionCondition task, Bounds? boards)
    {
        if (boards is not { Center: var middle } || PumpReach.OfPlayer() is not { } reach) return false;
        float up = middle.Y - task.Transform.Position.Y - HeightOfJoint; // the pump may still be down in the valley
        return InsideWall(task, middle) is { } inside
            ? reach.Over(up, BEFORE_WALL) < BEFORE_WALL + inside
            : reach.Over(up, float.PositiveInfinity) == 0;
    }

    /// <summary>Metres from the wall that looks to the street to the middle of the boards. Null where there is no wall.</summary>
    private static float? InsideWall(KrMissionCondition task, Vector3 boards)
    {
        KrConstructionSite? site = task.Mission ? task.Mission.site : null;
        if (!site) return null;
        Vector3 street = site.Transform.ToLocalPoint(boards) with { Y = 0, Z = -site.zLength / 2f - TO_STREET };
        Vector3 from = site.Transform.ToWorldPoint(street);
        float wall = WallBefore(from, boards, from.Y);
        return float.IsInfinity(wall) ? null : KrUtil.Distance2d(from, boards) - wall;
    }

    /// <summary>The player drives, and hasn't arrived in the place that is shown, or stopped in another that will do.</summary>
    public bool IsOnTheWay(KrMissionCondition task, Bounds? boards)
    {
        const float Arrived = 1.5f, Stopped = 1;
        KrMachine pump = KrMachineManager.CurrentMachine!;
        if (!Reaches(boards) || !LegRoom.IsUnder(pump)) return true;
        return pump.AbsCurrentSpeed > Stopped && Find(task, boards) is { } place
            && KrUtil.Distance2d(pump.GetPosition(), place.position) > Arrived;
    }

    public static Transform? Turret =>
        KrMachineManager.CurrentMachine!.transformChains is [{ transformChain: [var turret, ..] }, ..] ? turret : null;

    /// <summary>Metres from the turret's foot to the first joint.</summary>
    private static float HeightOfJoint =>
        KrMachineManager.CurrentMachine!.transformChains[0].transformChain[1].Position.Y - KrMachineManager.CurrentMachine.GetPosition().Y;

    public static Bounds? BoardsOf(KrMissionCondition task) =>
        task is KrConditionConcrete { Forms: [var form, ..] } && form && form.Get<MeshRenderer>() is { } surface
            ? surface.WorldBounds : null;

    /// <summary>Metres by which the hose doesn't come to the farthest corner; below 0 where it does.</summary>
    private static float MissingFrom(Vector3 turret, PumpReach reach, Bounds boards)
    {
        Vector3 middle = boards.Center, away = Vector3.Abs(middle - turret) + boards.Size / 2;
        float ground = KrMachineManager.CurrentMachine!.GetPosition().Y;
        float farthest = reach.Over(middle.Y - ground - HeightOfJoint, WallBefore(turret, middle, ground));
        return new Vector2(away.X, away.Z).Length() - RUNS - farthest;
    }

    /// <summary>Metres from a place to the wall that carries the boards.</summary>
    private static float WallBefore(Vector3 place, Vector3 boards, float ground)
    {
        const float BelowFloor = 0.6f, LeastFloor = 2;
        if (boards.Y < ground + LeastFloor) return float.PositiveInfinity;
        Vector3 from = place with { Y = boards.Y - BelowFloor }, way = (boards - place) with { Y = 0 };
        return Physics.Raycast(from, way, out RayHit hit, way.Length(), walls, TriggerQuery.Ignore) ? hit.Distance : float.PositiveInfinity;
    }

    /// <param name="spare">Metres that stay free beside the legs.</param>
    private static KrPoint? Search(KrMissionCondition task, Bounds? goal, float spare)
    {
        KrMachine pump = KrMachineManager.CurrentMachine!;
        if (goal is not { } boards || PumpReach.OfPlayer() is not { } reach || Turret is not { } turret) return null;
        KrConstructionSite? site = task.Mission ? task.Mission.site : null;
        if (!site || KrUtil.Distance2d(pump.GetPosition(), boards.Center) > NEAR) return null;
        Transform ground = site.Transform;
        float ahead = pump.MainTransform!.ToLocalPoint(turret.Position).Z;
        Vector3 middle = ground.ToLocalPoint(boards.Center);
        float edge = -site.zLength / 2f;
        (Vector3 Place, float Missing)? best = null;
        for (float z = edge - TO_STREET; z < middle.Z; z += STEP)
            for (float x = -site.xLength / 2f; x <= site.xLength / 2f; x += STEP)
            {
                Vector3 place = ground.ToWorldPoint(new Vector3(x, 0, z));
                float missing = MissingFrom(place + ground.Forward * ahead, reach, boards);
                if (missing > 0 || best is { } other && other.Missing <= missing) continue;
                if (IsFree(pump, place, ground.Rotation, spare) && LegRoom.IsAt(pump, LegRoom.OnWheels(pump, new(place, ground.Rotation))))
                    best = (place, missing);
            }
        return best is { } chosen ? new KrPoint(chosen.Place, ground.Rotation) : null;
    }

    /// <summary>Nothing stands there, above it, or on the way in from the street.</summary>
    private static bool IsFree(KrMachine pump, Vector3 place, Quaternion rotation, float spare)
    {
        const float OverKerbs = 0.6f, High = 4, Above = 12;
        const SweepTestParams Offset = SweepTestParams.IncorporateCenterOffset;
        KrPositionManager free = KrPositionManager.Instance;
        Vector3 size = pump.machineTrigger!.Size + new Vector3(2 * (LEGS + spare), 0, 2 * ROOM), middle = pump.machineTrigger.Center;
        Vector3 behind = place - Vector3.Transform(Vector3.UnitZ, rotation) * size.Z;
        return !IsTaken(place, size) && !IsTaken(behind, size with { X = pump.machineTrigger.Size.X + ROOM })
            && !free.CheckAllStaticObjects(place, rotation, size, middle, High, Above, Offset | SweepTestParams.Invert);

        bool IsTaken(Vector3 at, Vector3 room) => free.CheckAreaForObjects<IDynamicObject>(
            SweepCriteria.StaticObjects | SweepCriteria.CargoObjects, at, rotation, room, middle, High, High - OverKerbs, Offset).IsFound;
    }

    /// <summary>The corners of the truck where it should stand, in the task's own space.</summary>
    public List<Vector3> OutlineOf(KrMissionCondition task, Bounds? boards)
    {
        if (Find(task, boards) is not { } place) return [];
        BoxCollider box = KrMachineManager.CurrentMachine!.machineTrigger!;
        return StandOutline.At(task, place, box.Center.OnMap(), box.Size.X + ROOM, box.Size.Z + ROOM);
    }
}
