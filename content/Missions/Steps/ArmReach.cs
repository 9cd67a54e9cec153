using System.Runtime.InteropServices;
using Kr.Content.World;
using Kr.Mission;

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

    /// <summary>The arm doesn't even come to the nearest side of what is to be dug.</summary>
    public static bool IsTooShort(KrMissionCondition task) =>
        Find(task) is var (marks, place, machine, bucket) && DistanceTo(marks, place) > SHARE * LengthOfArm(bucket, machine);

    /// <summary>The arm doesn't come to the middle of what is to be dug, or not to what is left of it.</summary>
    public static bool IsTooShortForAll(KrMissionCondition task)
    {
        if (Find(task) is not var (marks, _, machine, bucket) || Swing(machine, bucket) is not var (axis, reach)) return false;
        Vector2 place = task.Transform.ToLocalPoint(axis + WayToStop(machine)).OnMap();
        return Vector2.Distance(Middle(marks), place) > reach || NextBite.IsOutOfReach(task);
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
    internal static Transform? StickOf(KrDiggingComponent bucket) =>
        bucket.forAndBackMovementComponent is var stick && stick ? stick!.Transform : bucket.Transform.Parent;

    /// <summary>What the arm swings about. Its foot comes along, and is farther from the hole while the bucket is over a truck.</summary>
    private static Vector3 AxisOf(Transform foot, KrMachine machine) =>
        FindSwing(foot, machine) is var swing && swing ? swing!.Transform.Position : foot.Position;

    /// <summary>Where a boom can be swung on a house that turns, the house.</summary>
    internal static KrMovementComponent? FindSwing(Transform foot, KrMachine machine)
    {
        KrMovementComponent? found = null;
        for (Transform joint = foot; joint != machine.MainTransform && joint.Parent is { } next; joint = next)
            if (joint.Object.Get<KrMovementComponent>() is var part && part && part.Swings) found = part;
        return found;
    }

    /// <summary>The digger stands on what is to be dug.</summary>
    public static bool IsInTheWay(KrMissionCondition task) =>
        Find(task) is var (marks, place, _, _) && (DistanceTo(marks, place) < BELOW || NextBite.IsCovered(task));

    /// <summary>The marked ground lies before a backhoe, whose arm swings only behind it.</summary>
    public static bool IsTurnedAway(KrMissionCondition task) => Find(task) is var (marks, _, machine, bucket)
        && IsBeside(FindSwing(bucket.Transform, machine), machine, MiddleOf(task, marks));

    /// <summary>The arm doesn't swing so far round.</summary>
    internal static bool IsBeside(KrMovementComponent? swing, KrMachine machine, Vector3 place)
    {
        const float Widest = 1.4f; // radians
        if (!swing || !swing!.HasLimits) return false;
        Transform body = machine.MainTransform!;
        Vector3 foot = body.ToLocalPoint(swing.Transform.Position);
        Vector2 way = (body.ToLocalPoint(place) - foot).OnMap();
        return MathF.Abs(MathF.Atan2(way.X, MathF.Sign(foot.Z) * way.Y)) > Widest;
    }

    /// <summary>Forwards the digger comes off the marked ground: it lies behind it, or has to in the end.</summary>
    public static bool IsToDriveOn(KrMissionCondition task) => IsBehind(task) || IsTurnedAway(task);

    /// <summary>The marked ground lies behind the machine.</summary>
    public static bool IsBehind(KrMissionCondition task) =>
        Find(task) is var (marks, _, machine, _) && machine.MainTransform!.ToLocalPoint(MiddleOf(task, marks)).Z < 0;

    /// <summary>The marked ground, where the player's digger comes to rest as seen from there, and its bucket.</summary>
    internal static (List<Vector3> Marks, Vector2 Place, KrMachine Machine, KrDiggingComponent Bucket)? Find(KrMissionCondition task)
    {
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!machine || machine!.MachineType == KrMachineType.Stationary) return null;
        KrDiggingComponent? bucket = FindBucket(machine);
        if (!bucket || task is not KrConditionTerrainBase { markerPoints: { Count: > 2 } marks }) return null;
        return (marks, task.Transform.ToLocalPoint(machine.GetPosition() + WayToStop(machine)).OnMap(), machine, bucket!);
    }

    /// <summary>How far the machine still rolls when the player is told to stop.</summary>
    internal static Vector3 WayToStop(KrMachine machine)
    {
        const float Reaction = 0.6f, PerSpeed = 0.25f; // seconds, and seconds for each metre a second
        float speed = machine.CurrentSpeed / 3.6f;
        return machine.MainTransform!.Forward * (speed * (Reaction + MathF.Abs(speed) * PerSpeed));
    }

    internal static Vector3 MiddleOf(KrMissionCondition task, List<Vector3> marks) => task.Transform.ToWorldPoint(Middle(marks).At(0));

    internal static Vector2 Middle(List<Vector3> marks)
    {
        Vector2 sum = default;
        foreach (Vector3 mark in marks) sum += mark.OnMap();
        return sum / marks.Count;
    }

    /// <summary>The machine stands still while its arm works.</summary>
    public static bool StandsToWork =>
        BucketOnArm && KrMachineManager.CurrentMachine!.currentMachineState == KrMachineState.Function1;

    /// <summary>The machine drives, and its arm can't dig. A wheel loader's shovel always can.</summary>
    public static bool IsAsleep => BucketOnArm && When.IsDriving;

    /// <summary>That of the player's digger. A wheel loader has none: its shovel lies flat on the ground to dig.</summary>
    public static KrDiggingComponent? BucketOnArm => KrMachineManager.CurrentMachine is var machine && machine
        && FindBucket(machine) is var bucket && bucket && !bucket.isFrontLoader ? bucket : null;

    /// <summary>A backhoe has two: that on its arm counts.</summary>
    internal static KrDiggingComponent? FindBucket(KrMachine machine)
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

    /// <summary>What a bucket lets fall there comes down on the ground that is to be dug.</summary>
    internal static bool IsOverMarks(KrMissionCondition task, Vector3 place)
    {
        const float Spreads = 0.5f; // metres
        return task is KrConditionTerrainBase { markerPoints: { Count: > 2 } marks }
            && DistanceTo(marks, task.Transform.ToLocalPoint(place).OnMap()) < Spreads;
    }

    /// <summary>Metres to the nearest side of an area, none inside.</summary>
    internal static float DistanceTo(List<Vector3> marks, Vector2 place)
    {
        if (KrMath.PointInPolygon(CollectionsMarshal.AsSpan(marks), new(place.X, 0, place.Y))) return 0;
        float nearest = float.MaxValue;
        for (int i = 0; i < marks.Count; i++)
            nearest = MathF.Min(nearest, KrMath.DistanceToSegment(place, marks[i].OnMap(), marks[(i + 1) % marks.Count].OnMap()));
        return nearest;
    }
}
