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

    /// <summary>Metres between the places that are looked at.</summary>
    private const float STEP = 0.4f;

    /// <summary>
    /// Metres beside the sign, before it and beyond it, from where the bucket goes through the earth there when it is pulled in.
    /// </summary>
    private const float BESIDE = 0.4f, SHORT = -0.1f, BEYOND = 1;

    /// <summary>What the last search has found. Several hints ask for it in the same moment.</summary>
    private static (KrMissionCondition? Task, double At, Vector3? Place, bool IsCovered) found;

    public static KrMissionHint Hint => new(KrText.Hint_lastEarth, IsElsewhere)
    {
        Goal = static task => Find(task) ?? task.Transform.Position,
        IsSpot = true,
    };

    /// <summary>A shovel that has no arm is always shown the place.</summary>
    private static bool IsElsewhere(KrMissionCondition task) => IsSought(task) && Find(task) is not null
        && (OffsetFrom(task) is not { } offset || ArmAim.IsFree && !HasArrived(offset));

    /// <summary>Metres by which the lowered bucket would come to the right of the place and beyond it.</summary>
    public static Vector2? OffsetFrom(KrMissionCondition task) =>
        IsSought(task) && Find(task) is { } place ? ArmAim.OffsetFrom(task, place) : null;

    private static bool HasArrived(Vector2 offset) => MathF.Abs(offset.X) < BESIDE && offset.Y is > SHORT and < BEYOND;

    /// <summary>Enough is dug for a sign to tell where to go on.</summary>
    public static bool IsSought(KrMissionCondition task) => task.Progress > FROM;

    /// <summary>All that is left lies below the digger, where no bucket comes.</summary>
    public static bool IsCovered(KrMissionCondition task) =>
        IsSought(task) && Find(task) is null && found.IsCovered;

    /// <summary>Where most is left within the arm's reach, if anything is.</summary>
    private static Vector3? Find(KrMissionCondition task)
    {
        if (found.Task == task && found.At == Clock.Now) return found.Place;
        Vector3? place = Search(task, isCovered: false);
        found = (task, Clock.Now, place, place is null && Search(task, isCovered: true) is not null);
        return place;
    }

    /// <param name="isCovered">Looks below the digger, where no bucket comes.</param>
    private static Vector3? Search(KrMissionCondition task, bool isCovered)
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
        Vector3? best = null;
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
                best = place with { Y = KrTerrainManager.GetTerrainHeightAtPosition(place) };
            }
        return best;
    }

    private static bool IsBelow(KrMachine machine, Vector3 place) =>
        KrMath.PointInPolygon(machine.MachineBounds, machine.MainTransform!.ToLocalPoint(place) with { Y = 0 });
}
