using System.Runtime.InteropServices;
using Kr.Content.World;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>
/// Finds the push that soonest brings earth from where there is too much of it to where it lacks. It leads through the place where the
/// machine stands, or one behind it, to which it backs up: there it turns. Only from beside the marked ground it may drive elsewhere first.
/// </summary>
internal sealed class BestPush
{
    /// <summary>Metres between the places that are looked at, and how many of them a side of the marked ground has at most.</summary>
    private const float STEP = 0.5f;
    private const int MOST = 40;

    /// <summary>Metres round the marked ground from where earth is brought back, and to places where a machine may begin.</summary>
    private const float AROUND = 6, BESIDE = 4;

    /// <summary>Metres of a push that is worth the way there.</summary>
    private const float SHORTEST = 3;

    /// <summary>Metres of earth that a player sees marked, and over which no machine backs up.</summary>
    private const float SEEN = 0.04f, BARS = 0.5f;

    /// <summary>Directions that are tried, clockwise from straight ahead, and metres of each to either side of the machine.</summary>
    private const int DIRECTIONS = 36, FAR = 24;

    /// <summary>Metres between the places to which it may back up, and to the last of them.</summary>
    private const int APART = 2, BEHIND = 14;

    /// <summary>Metres and radians in a second, and seconds that go by until somebody has begun with what he is told.</summary>
    private const float SPEED = 1.5f, TURNS = 0.5f, BEGINS = 2;

    /// <summary>What it is worth to push earth off the marked ground, of which a part still needs it.</summary>
    private const float SPOILT = 0.2f;

    /// <summary>The share of what a push promises that it has to bring. Else the next one takes another way.</summary>
    private const float KEPT = 0.3f;

    private readonly List<(Vector2 Place, float Left, bool IsMarked)> ground = [];

    private readonly List<PushLine> inVain = [];

    /// <summary>Metre by metre along a push: cubic metres that are too many and that are missing, and the highest earth.</summary>
    private readonly (float Over, float Missing, float Highest, bool IsMarked)[] line = new (float, float, float, bool)[2 * FAR];

    private PushLine? best;
    private float most, promised, worthOfSpoil;

    /// <summary>Cubic metres that were too many or missing at the last look.</summary>
    private float wrong;

    /// <param name="hasPushed">The one that was found last has been tried.</param>
    /// <returns>Null when nothing is left that can be pushed.</returns>
    public PushLine? Find(KrMissionCondition task, PlayersDozer dozer, bool hasPushed)
    {
        if (task is not KrConditionTerrainBase { markerPoints: { Count: > 2 } marks } wanted) return null;
        float wrongBefore = wrong, area = Survey(task, marks, fills: wanted.ConditionType != TerrainConditionType.HEIGHTS_DOWN);
        if (wrongBefore - wrong > KEPT * promised) inVain.Clear();
        else if (hasPushed && best is { } last) inVain.Add(last);
        best = null;
        most = 0;
        Vector2 seat = dozer.Seat;
        float half = dozer.HalfWidth, toBlade = Vector2.Distance(dozer.Place, seat);
        LayOut(seat, dozer.Ahead, half, area);
        int behind = dozer.IsHeldBehind ? 0 : RoomBehind();
        bool turnsHere = behind < APART || !dozer.IsLoaded; // that would spread what it has pushed together
        foreach (var (stand, isBehind) in FindStands(task, marks, seat, dozer.Ahead, behind))
        {
            bool isThere = stand == seat;
            Vector2 way = stand - seat, arrives = isThere || isBehind ? dozer.Ahead : way;
            float drive = isThere ? 0 : SecondsToTurn(dozer.Ahead, arrives) + BEGINS + way.Length() / SPEED;
            float first = MathF.Atan2(arrives.X, arrives.Y);
            for (int i = 0; i < DIRECTIONS; i++)
            {
                if (isThere && i > 0 && !turnsHere) break;
                var (sin, cos) = MathF.SinCos(first + i * MathF.Tau / DIRECTIONS);
                var along = new Vector2(sin, cos);
                if (IsInVain(stand, along)) continue;
                LayOut(stand, along, half, area);
                Try(new(stand, isBehind, default, along, 0), toBlade, dozer.Blade.MostLoad, drive + SecondsToTurn(arrives, along));
            }
        }
        if (best is null) inVain.Clear();
        return best;
    }

    private bool IsInVain(Vector2 stand, Vector2 along)
    {
        foreach (PushLine tried in inVain) if (tried.IsLike(stand, along)) return true;
        return false;
    }

    private static float SecondsToTurn(Vector2 from, Vector2 to)
    {
        const float Straight = 0.01f, Round = MathF.PI / 2, Searches = 5; // radians, and seconds of who has the arrow behind him
        float angle = MathF.Abs(ArmAim.AngleBetween(from, to));
        return angle < Straight ? 0 : BEGINS + angle / TURNS + (angle > Round ? Searches : 0);
    }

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
        wrong = all * step * step;
        worthOfSpoil = sum > all / 10 ? 1 : SPOILT;
        return step * step;
    }

    /// <summary>Metres to which a machine can back up on the line that is laid out.</summary>
    private int RoomBehind()
    {
        int barred = Array.FindLastIndex(line, FAR - 1, BEHIND, static metre => metre.Highest > BARS);
        return barred < 0 ? BEHIND : FAR - 1 - barred;
    }

    /// <summary>Where the machine is, places behind it, and some around the marked ground for who isn't there yet.</summary>
    private static IEnumerable<(Vector2 Place, bool IsBehind)> FindStands(
        KrMissionCondition task, List<Vector3> marks, Vector2 seat, Vector2 ahead, int room)
    {
        yield return (seat, false);
        for (int back = APART; back <= room; back += APART) yield return (seat - back * ahead, true);
        if (ArmReach.DistanceTo(marks, task.Transform.ToLocalPoint(seat.At(0)).OnMap()) < BESIDE / 2) yield break;
        Vector2 middle = ArmReach.Middle(marks);
        for (int i = 0; i < marks.Count; i++)
            for (int half = 0; half < 2; half++)
            {
                Vector2 edge = Vector2.Lerp(marks[i].OnMap(), marks[(i + 1) % marks.Count].OnMap(), half / 2f);
                yield return (task.Transform.ToWorldPoint((edge + BESIDE * Vector2.Normalize(edge - middle)).At(0)).OnMap(), false);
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

    /// <summary>
    /// Lets the blade begin at the first earth ahead, or back up to each metre before, the nearest first: behind a high heap it doesn't
    /// come.
    /// </summary>
    /// <param name="before">Seconds until the machine stands there and looks that way.</param>
    private void Try(PushLine push, float toBlade, float room, float before)
    {
        int last = Math.Min(Array.FindLastIndex(line, static metre => metre.IsMarked) + 1, line.Length - 1);
        int first = Array.FindIndex(line, FAR + (int)toBlade, static metre => metre.Over > 0);
        for (int begin = first < 0 ? last : Math.Min(first, last); begin >= 0; begin--)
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
                float worth = done / (before + (way < 0 ? BEGINS : 0) + BEGINS + (MathF.Abs(way) + at - begin) / SPEED);
                if (worth <= most) continue;
                most = worth;
                promised = done;
                best = push with { From = push.Stand + (begin - FAR) * push.Along, Length = MathF.Max(SHORTEST, at - begin + 1) };
            }
        }
    }
}
