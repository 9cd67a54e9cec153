using System.Numerics;
using System.Runtime.InteropServices;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>Tells whether the player's digger comes to the marked ground from where it stands.</summary>
internal static class ArmReach
{
    /// <summary>How much of an arm's length comes to the ground: it begins high up, and is never quite straight.</summary>
    private const float SHARE = 0.8f;

    /// <summary>The share of boom and stick that they come to from the boom's foot when they are pushed out.</summary>
    private const float STRAIGHT = 0.95f;

    /// <summary>Metres from the middle of a digger within which it can't dig: it stands there, or its blade does.</summary>
    private const float BELOW = 1.8f;

    /// <summary>Metres beside the marked ground from which on the bucket takes nothing of it.</summary>
    private const float BESIDE = 0.3f;

    /// <summary>The arm doesn't even come to the nearest side of what is to be dug.</summary>
    public static bool IsTooShort(KrMissionCondition task) =>
        Find(task) is var (marks, place, machine, bucket) && DistanceTo(marks, place) > SHARE * LengthOfArm(bucket, machine);

    /// <summary>The arm doesn't come to the middle of what is to be dug: the farther half would remain.</summary>
    public static bool IsTooShortForAll(KrMissionCondition task)
    {
        if (Find(task) is not var (marks, _, machine, bucket) || Swing(machine, bucket) is not var (axis, reach)) return false;
        return Vector2.Distance(Middle(marks), task.Transform.ToLocalPoint(axis).OnMap()) > reach;
    }

    /// <summary>What the arm swings about, and how far it comes from there.</summary>
    internal static (Vector3 Axis, float Reach)? Swing(KrMachine machine, KrDiggingComponent bucket)
    {
        if (StickOf(bucket) is not { Parent: { } foot } stick) return null;
        float length = Vector3.Distance(bucket.Transform.Position, stick.Position) + Vector3.Distance(stick.Position, foot.Position);
        Vector3 axis = AxisOf(foot, machine);
        return (axis, STRAIGHT * length + KrUtil.Distance2d(foot.Position, axis));
    }

    /// <summary>There may be a coupler between the stick and the bucket.</summary>
    private static Transform? StickOf(KrDiggingComponent bucket) =>
        bucket.forAndBackMovementComponent is var stick && stick ? stick!.Transform : bucket.Transform.Parent;

    /// <summary>What the arm swings about. Its foot comes along, and is farther from the hole while the bucket is over a truck.</summary>
    private static Vector3 AxisOf(Transform foot, KrMachine machine)
    {
        Vector3 axis = foot.Position;
        for (Transform joint = foot; joint != machine.MainTransform && joint.Parent is { } next; joint = next)
            if (joint.Object.Get<KrMovementComponent>() is var part && part && part.Swings) axis = joint.Position;
        return axis;
    }

    /// <summary>The digger stands on what is to be dug.</summary>
    public static bool IsInTheWay(KrMissionCondition task) =>
        Find(task) is var (marks, place, _, _) && (DistanceTo(marks, place) < BELOW || LastEarth.IsCovered(task));

    /// <summary>The bucket has been pulled in so far that it scrapes beside the marked ground.</summary>
    public static bool IsPulledIn(KrMissionCondition task)
    {
        if (Find(task) is not var (marks, place, _, bucket)) return false;
        Vector2 work = task.Transform.ToLocalPoint(bucket.Transform.Position).OnMap();
        return DistanceTo(marks, work) > BESIDE && Vector2.Distance(work, place) < Vector2.Distance(Middle(marks), place);
    }

    /// <summary>The arm points past the marked ground: no way in or out brings the bucket there.</summary>
    public static bool PointsPast(KrMissionCondition task)
    {
        const float Farthest = 9, Step = 0.25f;
        if (Find(task) is not var (marks, _, _, bucket) || StickOf(bucket) is not { Parent: { } foot }) return false;
        Vector2 from = task.Transform.ToLocalPoint(foot.Position).OnMap();
        Vector2 way = Vector2.Normalize(task.Transform.ToLocalPoint(bucket.Transform.Position).OnMap() - from);
        for (float far = 0; far < Farthest; far += Step)
            if (DistanceTo(marks, from + far * way) < BESIDE) return false;
        return true;
    }

    /// <summary>
    /// Lowered to the ground as it is, the bucket would point its teeth away from the digger: pulled in, it slides over the earth.
    /// </summary>
    public static bool HasTeethAway(KrMissionCondition task)
    {
        if (Find(task) is not var (_, _, _, bucket) || StickOf(bucket) is not { Parent: { } foot }) return false;
        Vector3 pin = bucket.Transform.Position;
        Vector3 arm = pin - foot.Position;
        Vector3 teeth = TeethOf(bucket) - pin;
        float lean = MathF.Atan2(Vector3.Dot(teeth, Vector3.Normalize(arm with { Y = 0 })), -teeth.Y);
        float height = KrTerrainManager.GetTerrainHeightAtPosition(pin) + teeth.Length() - foot.Position.Y;
        return lean > AngleAt(arm.Y) - AngleAt(height); // by which the boom turns on its way down

        float AngleAt(float y) => MathF.Asin(Math.Clamp(y / arm.Length(), -1, 1));
    }

    private static Vector3 TeethOf(KrDiggingComponent bucket)
    {
        Vector3 sum = default;
        foreach (Vector3 tooth in bucket.earthCheckPoints) sum += tooth;
        return bucket.Transform.ToWorldPoint(sum / bucket.earthCheckPoints.Length);
    }

    /// <summary>The marked ground, where the player's digger stands as seen from there, and its bucket.</summary>
    internal static (List<Vector3> Marks, Vector2 Place, KrMachine Machine, KrDiggingComponent Bucket)? Find(KrMissionCondition task)
    {
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!machine || machine!.MachineType == KrMachineType.Stationary) return null;
        KrDiggingComponent? bucket = FindBucket(machine);
        if (!bucket || task is not KrConditionTerrainBase { markerPoints: { Count: > 2 } marks }) return null;
        return (marks, task.Transform.ToLocalPoint(machine.GetPosition()).OnMap(), machine, bucket!);
    }

    private static Vector2 Middle(List<Vector3> marks)
    {
        Vector2 sum = default;
        foreach (Vector3 mark in marks) sum += mark.OnMap();
        return sum / marks.Count;
    }

    /// <summary>The machine stands still while its arm works.</summary>
    public static bool StandsToWork => KrMachineManager.CurrentMachine is var machine && machine
        && machine.currentMachineState == KrMachineState.Function1 && FindBucket(machine) is var bucket && bucket && !bucket.isFrontLoader;

    /// <summary>A backhoe has two: that on its arm counts.</summary>
    private static KrDiggingComponent? FindBucket(KrMachine machine)
    {
        KrDiggingComponent? found = null;
        foreach (KrMachineComponent part in machine.machineComponents)
            if (part is KrDiggingComponent bucket && (!found || found!.isFrontLoader)) found = bucket;
        return found;
    }

    /// <summary>Metres from joint to joint, however the arm is folded.</summary>
    private static float LengthOfArm(KrDiggingComponent bucket, KrMachine machine)
    {
        float length = 0;
        for (Transform joint = bucket.Transform; joint != machine.MainTransform && joint.Parent is { } next; joint = next)
            length += Vector3.Distance(joint.Position, next.Position);
        return length;
    }

    /// <summary>Metres to the nearest side of an area, none inside.</summary>
    private static float DistanceTo(List<Vector3> marks, Vector2 place)
    {
        if (KrMath.PointInPolygon(CollectionsMarshal.AsSpan(marks), new(place.X, 0, place.Y))) return 0;
        float nearest = float.MaxValue;
        for (int i = 0; i < marks.Count; i++)
        {
            Vector2 from = marks[i].OnMap();
            Vector2 side = marks[(i + 1) % marks.Count].OnMap() - from;
            float along = Math.Clamp(Vector2.Dot(place - from, side) / side.LengthSquared(), 0, 1);
            nearest = MathF.Min(nearest, Vector2.Distance(place, from + along * side));
        }
        return nearest;
    }
}
