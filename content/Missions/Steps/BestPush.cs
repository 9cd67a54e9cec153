using System.Runtime.InteropServices;
using Kr.Content.World;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>
/// Finds the push that soonest brings earth from where there is too much of it to where it lacks. It leads through the place where the
/// machine stands, or one behind it, to which it backs up: there it turns.
/// </summary>
internal sealed class BestPush
{
    /// <summary>
    /// Metres between the places that are looked at, also where what is shaved off is narrow, and how many of them a side of the marked
    /// ground has at most.
    /// </summary>
    private const float STEP = 0.75f, FINE = 0.5f;
    private const int MOST = 32;

    /// <summary>Metres round the marked ground from where earth is brought back.</summary>
    private const float AROUND = 6;

    /// <summary>Metres of a push that is worth the way there.</summary>
    private const float SHORTEST = 3;

    /// <summary>Metres of earth that a player sees marked, and over which no machine backs up.</summary>
    private const float SEEN = 0.04f, BARS = 0.5f;

    /// <summary>Directions that are tried, and metres of each to either side of the machine.</summary>
    private const int DIRECTIONS = 36, FAR = 24;

    /// <summary>Metres between the places to which it may back up, and to the last of them.</summary>
    private const int APART = 2, BEHIND = 20;

    /// <summary>Radians to either side within which a machine on wheels comes to what lies ahead.</summary>
    private const float BENDS = 0.6f;

    /// <summary>Metres and radians in a second, and seconds until somebody has begun, or has found an arrow behind him.</summary>
    private const float SPEED = 1.5f, TURNS = 0.5f, BEGINS = 3, SEARCHES = 8;

    /// <summary>What it is worth to push earth off the marked ground, of which a part still needs it.</summary>
    private const float SPOILT = 0.2f;

    /// <summary>The share of what a push promises that it has to bring. Else the next one takes another way.</summary>
    private const float KEPT = 0.3f;

    private readonly List<(Vector2 Place, float Left, bool IsMarked)> ground = [];

    private readonly List<PushLine> inVain = [];

    /// <summary>Metre by metre along a push: cubic metres that are too many and that are missing, and the highest earth.</summary>
    private readonly (float Over, float Missing, float Highest, bool IsMarked)[] line = new (float, float, float, bool)[2 * FAR];

    /// <summary>Machines on wheels shave off what is too high. It fills the hollows ahead, and may stay on the marked ground.</summary>
    private bool shaves;

    private PushLine? best;
    private float most, promised, worthOfSpoil;

    /// <summary>Cubic metres that were too many or missing at the last look.</summary>
    private float wrong;

    /// <param name="hasPushed">The one that was found last has been tried.</param>
    /// <returns>Null when nothing is left that can be pushed.</returns>
    public PushLine? Find(KrMissionCondition task, PlayersDozer dozer, bool hasPushed)
    {
        if (task is not KrConditionTerrainBase { markerPoints: { Count: > 2 } marks } wanted) return null;
        shaves = !dozer.TurnsWhereItStands;
        bool fills = !shaves && wanted.ConditionType != TerrainConditionType.HEIGHTS_DOWN;
        float wrongBefore = wrong, area = Survey(task, marks, fills);
        if (wrongBefore - wrong > KEPT * promised) inVain.Clear();
        else if (hasPushed && best is { } last) inVain.Add(last);
        best = null;
        most = 0;
        Vector2 seat = dozer.Seat;
        float half = dozer.HalfWidth, ahead = MathF.Atan2(dozer.Ahead.X, dozer.Ahead.Y);
        LayOut(seat, dozer.Ahead, half, area);
        int room = dozer.IsHeldBehind ? 0 : RoomBehind();
        bool wouldSpread = !shaves && dozer.IsLoaded && room >= APART; // what it has pushed together, where it turns at once
        float widest = shaves ? BENDS : MathF.PI;
        for (int back = wouldSpread ? APART : 0; back <= room; back += APART)
        {
            Vector2 stand = seat - back * dozer.Ahead;
            float drive = back == 0 ? 0 : BEGINS + back / SPEED;
            for (int i = 0; i < DIRECTIONS; i++)
            {
                float turn = widest * (2f * i / DIRECTIONS - 1);
                var (sin, cos) = MathF.SinCos(ahead + turn);
                var along = new Vector2(sin, cos);
                if (IsInVain(stand, along)) continue;
                LayOut(stand, along, half, area);
                float turns = shaves ? 0 : SecondsToTurn(MathF.Abs(turn)); // wheels turn on the way
                Try(stand, along, dozer.ToBlade, dozer.Blade.MostLoad, drive + turns);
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

    private static float SecondsToTurn(float angle)
    {
        const float Straight = 0.01f, Round = MathF.PI / 2;
        return angle < Straight ? 0 : BEGINS + angle / TURNS + (angle > Round ? SEARCHES : 0);
    }

    /// <returns>Square metres for which each place stands.</returns>
    private float Survey(KrMissionCondition task, List<Vector3> marks, bool fills)
    {
        ground.Clear();
        ReadOnlySpan<Vector3> corners = CollectionsMarshal.AsSpan(marks);
        KrMath.PolygonExtents(corners, out Vector3 first, out Vector3 last);
        float step = MathF.Max(shaves ? FINE : STEP, MathF.Max(last.X - first.X, last.Z - first.Z) / MOST), sum = 0, all = 0;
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
    /// Lets the blade push on from there, or back up to each metre before, the nearest first: behind a high heap it doesn't come.
    /// </summary>
    /// <param name="before">Seconds until the machine stands there and looks that way.</param>
    private void Try(Vector2 stand, Vector2 along, float toBlade, float room, float before)
    {
        int last = shaves ? Array.FindLastIndex(line, static metre => metre is { IsMarked: true, Over: > 0 })
            : Math.Min(Array.FindLastIndex(line, static metre => metre.IsMarked) + 1, line.Length - 1);
        for (int begin = Math.Min(FAR + (int)toBlade, last); begin >= 0; begin--)
        {
            float back = FAR + toBlade - begin;
            int rear = begin - (int)(2 * toBlade);
            if (back >= 1 && rear >= 0 && line[rear].Highest > BARS) return;
            float carried = 0, taken = 0, filled = 0;
            for (int at = begin; at <= last; at++)
            {
                float more = MathF.Min(line[at].Over, room - carried), fills = MathF.Min(carried + more, line[at].Missing);
                carried += more - fills;
                filled += fills;
                if (line[at].IsMarked) taken += more;
                float done = 2 * filled + (at == last ? worthOfSpoil * MathF.Max(0, taken - filled) : 0);
                float worth = done / (before + (back >= 1 ? BEGINS + back / SPEED : 0) + BEGINS + (at - begin) / SPEED);
                if (worth <= most) continue;
                most = worth;
                promised = done;
                Vector2 from = stand + (back >= 1 ? begin - FAR : toBlade) * along;
                best = new(stand, from, from + MathF.Max(SHORTEST, at - begin + 1) * along);
            }
        }
    }
}
