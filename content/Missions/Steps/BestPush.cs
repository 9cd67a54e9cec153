using System.Runtime.InteropServices;
using Kr.Content.World;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>
/// Finds the push that soonest brings earth from where there is too much of it to where it lacks. It leads through the place where the
/// machine stands: there it turns, and backs up. Only from beside the marked ground it may drive elsewhere first.
/// </summary>
internal sealed class BestPush
{
    /// <summary>Metres between the places that are looked at, and how many of them a side of the marked ground has at most.</summary>
    private const float STEP = 0.5f;
    private const int MOST = 40;

    /// <summary>Metres round the marked ground from where earth is brought back, and to places where a machine may begin.</summary>
    private const float AROUND = 6, BESIDE = 4;

    /// <summary>Metres of earth that a player sees marked, and over which no machine backs up.</summary>
    private const float SEEN = 0.04f, BARS = 0.5f;

    /// <summary>Directions that are tried, and metres of each to either side of the machine.</summary>
    private const int DIRECTIONS = 36, FAR = 24;

    /// <summary>Metres and radians in a second, and seconds that go by until somebody has begun with what he is told.</summary>
    private const float SPEED = 1.5f, TURNS = 0.5f, BEGINS = 2;

    /// <summary>What it is worth to push earth off the marked ground, of which a part still needs it.</summary>
    private const float SPOILT = 0.2f;

    private readonly List<(Vector2 Place, float Left, bool IsMarked)> ground = [];

    /// <summary>Metre by metre along a push: cubic metres that are too many and that are missing, and the highest earth.</summary>
    private readonly (float Over, float Missing, float Highest, bool IsMarked)[] line = new (float, float, float, bool)[2 * FAR];

    private PushLine? best;
    private float most, worthOfSpoil;

    /// <returns>Null when nothing is left that can be pushed.</returns>
    public PushLine? Find(KrMissionCondition task, PlayersDozer dozer)
    {
        best = null;
        most = 0;
        if (task is not KrConditionTerrainBase { markerPoints: { Count: > 2 } marks } wanted) return null;
        float area = Survey(task, marks, fills: wanted.ConditionType != TerrainConditionType.HEIGHTS_DOWN);
        Vector2 seat = dozer.Machine.GetPosition().OnMap();
        float half = dozer.HalfWidth, toBlade = Vector2.Distance(dozer.Place, seat);
        foreach (Vector2 stand in FindStands(task, marks, seat))
        {
            bool isThere = stand == seat;
            Vector2 arrives = isThere ? dozer.Ahead : stand - seat;
            float drive = isThere ? 0 : BEGINS + SecondsToTurn(dozer.Ahead, arrives) + arrives.Length() / SPEED;
            for (int i = 0; i < DIRECTIONS; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / DIRECTIONS);
                var along = new Vector2(sin, cos);
                LayOut(stand, along, half, area);
                Try(stand, along, toBlade, dozer.Blade.MostLoad, BEGINS + drive + SecondsToTurn(arrives, along));
            }
        }
        return best;
    }

    private static float SecondsToTurn(Vector2 from, Vector2 to) => MathF.Abs(ArmAim.AngleBetween(from, to)) / TURNS;

    /// <returns>Square metres for which each place stands.</returns>
    private float Survey(KrMissionCondition task, List<Vector3> marks, bool fills)
    {
        ground.Clear();
        ReadOnlySpan<Vector3> corners = CollectionsMarshal.AsSpan(marks);
        KrMath.PolygonExtents(corners, out Vector3 first, out Vector3 last);
        float step = MathF.Max(STEP, MathF.Max(last.X - first.X, last.Z - first.Z) / MOST), sum = 0, all = 0;
        for (float x = first.X - AROUND; x < last.X + AROUND; x += step)
            for (float z = first.Z - AROUND; z < last.Z + AROUND; z += step)
            {
                Vector3 place = task.Transform.ToWorldPoint(new Vector3(x, 0, z));
                KrTerrainTextureIndex at = KrTerrainManager.GetStaticTerrainTextureIndices(place);
                if (!at.terrain) continue;
                float left = at.TopTerrain!.GetHeightAtIndex(at.x, at.y) - at.terrain.GetMinHeightAtIndex(at.x, at.y);
                bool isMarked = KrMath.PointInPolygon(corners, new(x, 0, z));
                if (left < 0 && !(fills && isMarked)) left = 0;
                if (isMarked || left > SEEN) ground.Add((place.OnMap(), left, isMarked));
                if (!isMarked) continue;
                sum += left;
                all += MathF.Abs(left);
            }
        worthOfSpoil = sum > all / 10 ? 1 : SPOILT;
        return step * step;
    }

    /// <summary>Where the machine is, and places around the marked ground for who isn't there yet.</summary>
    private static IEnumerable<Vector2> FindStands(KrMissionCondition task, List<Vector3> marks, Vector2 seat)
    {
        yield return seat;
        if (ArmReach.DistanceTo(marks, task.Transform.ToLocalPoint(seat.At(0)).OnMap()) < BESIDE / 2) yield break;
        Vector2 middle = ArmReach.Middle(marks);
        for (int i = 0; i < marks.Count; i++)
            for (int half = 0; half < 2; half++)
            {
                Vector2 edge = Vector2.Lerp(marks[i].OnMap(), marks[(i + 1) % marks.Count].OnMap(), half / 2f);
                yield return task.Transform.ToWorldPoint((edge + BESIDE * Vector2.Normalize(edge - middle)).At(0)).OnMap();
            }
    }

    private void LayOut(Vector2 stand, Vector2 along, float half, float area)
    {
        Array.Clear(line);
        foreach (var (place, left, isMarked) in ground)
        {
            Vector2 way = place - stand;
            if (MathF.Abs(way.X * along.Y - way.Y * along.X) > half) continue;
            int at = (int)MathF.Floor(Vector2.Dot(way, along)) + FAR;
            if (at < 0 || at >= line.Length) continue;
            ref var metre = ref line[at];
            metre.Highest = MathF.Max(metre.Highest, left);
            metre.IsMarked |= isMarked;
            if (left > SEEN) metre.Over += left * area;
            else if (left < -SEEN) metre.Missing -= left * area;
        }
    }

    /// <summary>Lets the blade begin at each metre, the farthest first: behind a high heap it doesn't come.</summary>
    /// <param name="before">Seconds until the machine stands there and looks that way.</param>
    private void Try(Vector2 stand, Vector2 along, float toBlade, float room, float before)
    {
        int last = Math.Min(Array.FindLastIndex(line, static metre => metre.IsMarked) + 1, line.Length - 1);
        for (int begin = last; begin >= 0; begin--)
        {
            float way = begin - FAR - toBlade;
            int rear = begin - (int)(2 * toBlade);
            if (way < 0 && rear >= 0 && line[rear].Highest > BARS) return;
            float carried = 0, taken = 0, filled = 0;
            for (int at = begin; at <= last; at++)
            {
                float more = MathF.Min(line[at].Over, room - carried), fills = MathF.Min(carried + more, line[at].Missing);
                carried += more - fills;
                filled += fills;
                if (line[at].IsMarked) taken += more;
                float done = 2 * filled + (at == last ? worthOfSpoil * MathF.Max(0, taken - filled) : 0);
                float worth = done / (before + (MathF.Abs(way) + at - begin) / SPEED);
                if (worth <= most) continue;
                most = worth;
                best = new(stand, stand + (begin - FAR) * along, along, at - begin + 1);
            }
        }
    }
}
