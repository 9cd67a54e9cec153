using System.Numerics;
using System.Runtime.InteropServices;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>Near the end of a hole it is hard to see where it isn't deep enough yet: a sign stands there.</summary>
internal static class LastEarth
{
    /// <summary>The share of the work from which on the sign is needed.</summary>
    private const float FROM = 0.75f;

    /// <summary>Metres between the places that are looked at, and from the sign within which the bucket has arrived.</summary>
    private const float STEP = 0.4f, ARRIVED = 0.8f;

    public static KrMissionHint Hint => new(KrText.Hint_lastEarth, static task => task.Progress > FROM && IsElsewhere(task))
    {
        Goal = Find,
        IsSpot = true,
    };

    private static bool IsElsewhere(KrMissionCondition task) => ArmReach.Find(task) is var (_, _, _, bucket)
        && KrUtil.Distance2d(bucket.Transform.Position, Find(task)) > ARRIVED;

    /// <summary>Where most is left above the bottom that is wanted.</summary>
    private static Vector3 Find(KrMissionCondition task)
    {
        Vector3 found = task.Transform.Position;
        if (task is not KrConditionTerrainBase { markerPoints: var marks }) return found;
        ReadOnlySpan<Vector3> area = CollectionsMarshal.AsSpan(marks);
        float most = 0;
        for (float x = marks.Min(static mark => mark.X) + STEP / 2; x < marks.Max(static mark => mark.X); x += STEP)
            for (float z = marks.Min(static mark => mark.Z) + STEP / 2; z < marks.Max(static mark => mark.Z); z += STEP)
            {
                if (!KrMath.PointInPolygon(area, new(x, 0, z))) continue;
                Vector3 place = task.Transform.ToWorldPoint(new Vector3(x, 0, z));
                float left = LeftAt(ref place);
                if (left <= most) continue;
                most = left;
                found = place;
            }
        return found;
    }

    /// <summary>Metres above the bottom that is wanted. Puts the place onto the ground.</summary>
    private static float LeftAt(ref Vector3 place)
    {
        if (!KrTerrainManager.GetStaticTerrainAtWorldPosition(place, out KrTerrain? cell)) return 0;
        KrTerrain top = cell.TopTerrain;
        KrTerrainTextureIndex at = top.GetTetxureIndices(place);
        place.Y = top.GetSmoothedHeightAtWorldPosition(place);
        return place.Y - top.GetMinHeightAtIndex(at.x, at.y);
    }
}
