using System.Runtime.InteropServices;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>Looks over marked ground for what is left to be taken away.</summary>
internal static class EarthLeft
{
    /// <summary>Shows a shovel that has no arm where most of it lies.</summary>
    public static Word? Show(KrMissionCondition task)
    {
        const float From = 0.2f, Step = 0.5f; // share of the task from which on that is hard to see, and metres
        const int Most = 30;
        if (task.Progress <= From || ArmReach.MarksOf(task) is not { } marks) return null;
        List<(Vector3 Place, float Left)> found = [];
        Find(task, marks, Step, Most, found);
        if (found.Count == 0) return null;
        Vector3 place = found.MaxBy(static one => one.Left).Place;
        place.Y = KrTerrainManager.GetTerrainHeightAtPosition(place);
        return new Word(KrText.Hint_lastEarth) { Goal = place, IsSpot = true };
    }

    /// <param name="marks">The corners of the marked ground.</param>
    /// <param name="step">Metres between the places that are looked at.</param>
    /// <param name="most">How many there are at most along a side of the marked ground. On a large one they lie farther apart.</param>
    /// <param name="found">Is filled with these places, and the metres that are left on each.</param>
    /// <returns>Metres between the places.</returns>
    public static float Find(
        KrMissionCondition task, List<Vector3> marks, float step, int most, List<(Vector3 Place, float Left)> found)
    {
        found.Clear();
        ReadOnlySpan<Vector3> area = CollectionsMarshal.AsSpan(marks);
        KrMath.PolygonExtents(area, out Vector3 first, out Vector3 last);
        step = MathF.Max(step, MathF.Max(last.X - first.X, last.Z - first.Z) / most);
        for (float x = first.X + step / 2; x < last.X; x += step)
            for (float z = first.Z + step / 2; z < last.Z; z += step)
            {
                if (!KrMath.PointInPolygon(area, new(x, 0, z))) continue;
                Vector3 place = task.Transform.ToWorldPoint(new Vector3(x, 0, z));
                if (!KrTerrainManager.GetStaticTerrainAtWorldPosition(place, out KrTerrain? cell)) continue; // nobody is near
                float left = cell.TopTerrain.HeightLeftAt(place);
                if (left > 0) found.Add((place, left));
            }
        return step;
    }
}
