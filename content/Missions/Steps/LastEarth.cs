using System.Numerics;
using System.Runtime.InteropServices;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>After a few bites it is hard to see where a hole isn't deep enough yet: a sign stands there.</summary>
internal static class LastEarth
{
    /// <summary>The share of the task from which on the sign is needed.</summary>
    private const float FROM = 0.2f;

    /// <summary>Metres between the places that are looked at, and from the sign within which the bucket has arrived.</summary>
    private const float STEP = 0.4f, ARRIVED = 0.55f;

    public static KrMissionHint Hint => new(KrText.Hint_lastEarth, static task => task.Progress > FROM && IsElsewhere(task))
    {
        Goal = static task => Find(task) ?? task.Transform.Position,
        IsSpot = true,
    };

    /// <summary>The bucket is over the place that the sign has shown.</summary>
    public static bool IsHere(KrMissionCondition task) => task.Progress > FROM && DistanceTo(task) <= ARRIVED;

    private static bool IsElsewhere(KrMissionCondition task) => DistanceTo(task) > ARRIVED;

    /// <summary>Metres from the bucket to the place, if there is one.</summary>
    private static float? DistanceTo(KrMissionCondition task) => Find(task) is { } place && ArmReach.Find(task) is var (_, _, _, bucket)
        ? KrUtil.Distance2d(bucket.Transform.Position, place) : null;

    /// <summary>All that is left lies below the digger, where no bucket comes.</summary>
    public static bool IsCovered(KrMissionCondition task) =>
        task.Progress > FROM && Find(task) is null && Find(task, isCovered: true) is not null;

    /// <summary>Where most is left within the arm's reach, if anything is.</summary>
    private static Vector3? Find(KrMissionCondition task, bool isCovered = false)
    {
        if (ArmReach.Find(task) is not var (marks, _, machine, bucket)) return null;
        if (ArmReach.Swing(machine, bucket) is not var (axis, reach)) return null;
        Vector3 least = marks[0], last = marks[0];
        foreach (Vector3 mark in marks)
        {
            least = Vector3.Min(least, mark);
            last = Vector3.Max(last, mark);
        }
        ReadOnlySpan<Vector3> area = CollectionsMarshal.AsSpan(marks);
        Vector3? found = null;
        float most = 0;
        for (float x = least.X + STEP / 2; x < last.X; x += STEP)
            for (float z = least.Z + STEP / 2; z < last.Z; z += STEP)
            {
                Vector3 place = task.Transform.ToWorldPoint(new Vector3(x, 0, z));
                if (KrUtil.Distance2d(place, axis) > reach || !KrMath.PointInPolygon(area, new(x, 0, z))) continue;
                if (IsBelow(machine, place) != isCovered) continue;
                if (!KrTerrainManager.GetStaticTerrainAtWorldPosition(place, out KrTerrain? cell)) continue;
                float left = cell.TopTerrain.HeightLeftAt(place);
                if (left <= most) continue;
                most = left;
                found = place with { Y = KrTerrainManager.GetTerrainHeightAtPosition(place) };
            }
        return found;
    }

    private static bool IsBelow(KrMachine machine, Vector3 place) =>
        KrMath.PointInPolygon(machine.MachineBounds, machine.MainTransform!.ToLocalPoint(place) with { Y = 0 });
}
