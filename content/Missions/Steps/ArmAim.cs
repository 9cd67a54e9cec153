using System.Numerics;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.Content.Missions.ArmReach;

namespace Kr.Content.Missions;

/// <summary>Tells where the bucket of the player's digger would bite if the boom were lowered.</summary>
internal static class ArmAim
{
    /// <summary>The share of a bucket that isn't worth emptying.</summary>
    private const float LITTLE = 0.1f;

    /// <summary>Metres beside the marked ground from which on the bucket takes nothing of it.</summary>
    private const float BESIDE = 0.3f;

    /// <summary>The bucket has been pulled in so far that its teeth scrape beside the marked ground.</summary>
    public static bool IsPulledIn(KrMissionCondition task)
    {
        if (Find(task) is not var (marks, place, _, bucket)) return false;
        Vector2 work = task.Transform.ToLocalPoint(TeethOf(bucket)).OnMap();
        return DistanceTo(marks, work) > BESIDE && Vector2.Distance(work, place) < Vector2.Distance(Middle(marks), place);
    }

    /// <summary>Metres by which the lowered bucket would come to the right of the middle of the marked ground and beyond it.</summary>
    public static Vector2? OffsetFromMiddle(KrMissionCondition task) =>
        Find(task) is var (marks, _, _, _) ? OffsetFrom(task, MiddleOf(task, marks)) : null;

    /// <summary>The bucket hangs in the air, and brings nothing along.</summary>
    public static bool IsFree => PlayersBucket is var bucket && bucket && bucket!.FillState < LITTLE
        && TeethOf(bucket) is var teeth && teeth.Y > KrTerrainManager.GetTerrainHeightAtPosition(teeth);

    private static KrDiggingComponent? PlayersBucket =>
        KrMachineManager.CurrentMachine is var machine && machine ? FindBucket(machine!) : null;

    /// <summary>Metres by which the lowered bucket would come to the right of a place and beyond it.</summary>
    internal static Vector2? OffsetFrom(KrMissionCondition task, Vector3 place)
    {
        if (Find(task) is not var (_, _, _, bucket) || bucket.isFrontLoader || StickOf(bucket) is not { Parent: { } foot }) return null;
        Vector3 arm = bucket.Transform.Position - foot.Position, way = place - foot.Position;
        float height = HeightOnGround(bucket) - foot.Position.Y;
        float reach = MathF.Sqrt(MathF.Max(0, arm.LengthSquared() - height * height));
        Vector2 ahead = Vector2.Normalize(arm.OnMap());
        float aside = ahead.X * way.Z - ahead.Y * way.X, along = Vector2.Dot(ahead, way.OnMap());
        return new Vector2(along > 0 ? aside : MathF.CopySign(way.Length(), aside), reach - along); // or it lies behind the arm's back
    }

    /// <summary>Where the pin is when the teeth are on the ground below it.</summary>
    private static float HeightOnGround(KrDiggingComponent bucket)
    {
        Vector3 pin = bucket.Transform.Position;
        return KrTerrainManager.GetTerrainHeightAtPosition(pin) + LengthOf(bucket);
    }

    /// <summary>How far the lowered bucket's teeth point away from the digger; radians, less than 0 if they point to it.</summary>
    public static float? Lean(KrMissionCondition task)
    {
        if (Find(task) is not var (_, _, _, bucket) || StickOf(bucket) is not { Parent: { } foot }) return null;
        Vector3 pin = bucket.Transform.Position;
        Vector3 arm = pin - foot.Position;
        Vector3 teeth = TeethOf(bucket) - pin;
        float lean = MathF.Atan2(Vector3.Dot(teeth, Vector3.Normalize(arm with { Y = 0 })), -teeth.Y);
        float height = HeightOnGround(bucket) - foot.Position.Y;
        return lean - AngleAt(arm.Y) + AngleAt(height); // by which the boom turns on its way down

        float AngleAt(float y) => MathF.Asin(Math.Clamp(y / arm.Length(), -1, 1));
    }

    /// <summary>Metres from the pin to the teeth.</summary>
    public static float LengthOf(KrDiggingComponent bucket) => Vector3.Distance(TeethOf(bucket), bucket.Transform.Position);

    private static Vector3 TeethOf(KrDiggingComponent bucket)
    {
        Vector3 sum = default;
        foreach (Vector3 tooth in bucket.earthCheckPoints) sum += tooth;
        return bucket.Transform.ToWorldPoint(sum / bucket.earthCheckPoints.Length);
    }
}
