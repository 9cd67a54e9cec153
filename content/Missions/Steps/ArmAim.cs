using Kr.Content.World;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.Content.Missions.ArmReach;

namespace Kr.Content.Missions;

/// <summary>Tells where the bucket of the player's digger would bite if the boom were lowered.</summary>
internal static class ArmAim
{
    /// <summary>Metres beside the marked ground from which on the bucket takes nothing of it.</summary>
    private const float BESIDE = 0.3f;

    /// <summary>No marked ground lies between the teeth and the digger: the bucket scrapes beside it, or has come through it.</summary>
    public static bool MissesMarks(KrMissionCondition task)
    {
        const float Step = 0.3f;
        if (Find(task) is not var (marks, _, _, bucket) || StickOf(bucket) is not { Parent: { } foot }) return false;
        Vector2 teeth = task.Transform.ToLocalPoint(TeethOf(bucket)).OnMap();
        Vector2 way = task.Transform.ToLocalPoint(foot.Position).OnMap() - teeth;
        float length = way.Length();
        for (float at = 0; at < length; at += Step)
            if (DistanceTo(marks, teeth + way * (at / length)) <= BESIDE) return false;
        return true;
    }

    /// <summary>The lowered bucket would come down on the marked ground.</summary>
    public static bool IsOverMarks(KrMissionCondition task)
    {
        if (Find(task) is not var (marks, _, _, bucket) || StickOf(bucket) is not { Parent: { } foot }) return false;
        Vector3 ahead = Vector3.Normalize((bucket.Transform.Position - foot.Position) with { Y = 0 });
        Vector3 place = foot.Position + ReachOnGround(bucket, foot) * ahead;
        return DistanceTo(marks, task.Transform.ToLocalPoint(place).OnMap()) <= 0;
    }

    /// <summary>Metres by which a place lies to the right of an arm, or to the left below 0; all the way to it behind the arm.</summary>
    /// <param name="arm">Its direction.</param>
    internal static float Aside(Vector2 way, Vector2 arm)
    {
        float aside = way.X * arm.Y - way.Y * arm.X;
        return Vector2.Dot(arm, way) > 0 ? aside : MathF.CopySign(way.Length(), aside);
    }

    /// <summary>Radians by which an arm points to the right of a place.</summary>
    internal static float AngleBetween(Vector2 arm, Vector2 way) =>
        MathF.Atan2(arm.X * way.Y - arm.Y * way.X, Vector2.Dot(arm, way));

    /// <summary>Metres from the boom's foot to where the lowered bucket would bite.</summary>
    internal static float ReachOnGround(KrDiggingComponent bucket, Transform foot)
    {
        float height = HeightOnGround(bucket, foot) - foot.Position.Y;
        return MathF.Sqrt(MathF.Max(0, Vector3.DistanceSquared(bucket.Transform.Position, foot.Position) - height * height));
    }

    /// <summary>
    /// The height of the pin once the boom is lowered and the teeth are on the ground. That is taken where an arm ends that is level, as it
    /// almost is then. With the ground below the pin as it is now, reach and lean would change while the boom comes down over a hole.
    /// </summary>
    private static float HeightOnGround(KrDiggingComponent bucket, Transform foot)
    {
        Vector3 arm = bucket.Transform.Position - foot.Position;
        Vector3 place = foot.Position + arm.Length() * Vector3.Normalize(arm with { Y = 0 });
        return KrTerrainManager.GetTerrainHeightAtPosition(place) + LengthOf(bucket);
    }

    /// <summary>How far the lowered bucket's teeth point away from the digger; radians, less than 0 if they point to it.</summary>
    public static float? Lean(KrMissionCondition task)
    {
        if (Find(task) is not var (_, _, _, bucket) || StickOf(bucket) is not { Parent: { } foot }) return null;
        Vector3 pin = bucket.Transform.Position;
        Vector3 arm = pin - foot.Position;
        Vector3 teeth = TeethOf(bucket) - pin;
        float lean = MathF.Atan2(Vector3.Dot(teeth, Vector3.Normalize(arm with { Y = 0 })), -teeth.Y);
        float height = HeightOnGround(bucket, foot) - foot.Position.Y;
        return lean - AngleAt(arm.Y) + AngleAt(height); // by which the boom turns on its way down

        float AngleAt(float y) => MathF.Asin(Math.Clamp(y / arm.Length(), -1, 1));
    }

    /// <summary>Metres from the pin to the teeth.</summary>
    public static float LengthOf(KrDiggingComponent bucket) => Vector3.Distance(TeethOf(bucket), bucket.Transform.Position);

    /// <summary>Metres from the first tooth to the last. They stand farther apart across the bucket than in any other direction.</summary>
    public static float WidthOf(KrDiggingComponent bucket)
    {
        Vector3 least = bucket.earthCheckPoints[0], most = least;
        foreach (Vector3 tooth in bucket.earthCheckPoints)
        {
            least = Vector3.Min(least, tooth);
            most = Vector3.Max(most, tooth);
        }
        Vector3 size = most - least;
        return MathF.Max(size.X, MathF.Max(size.Y, size.Z));
    }

    private static Vector3 TeethOf(KrDiggingComponent bucket)
    {
        Vector3 sum = default;
        foreach (Vector3 tooth in bucket.earthCheckPoints) sum += tooth;
        return bucket.Transform.ToWorldPoint(sum / bucket.earthCheckPoints.Length);
    }
}
