/*
 * Builds the traffic network once from the shared layout: lanes along the roads, ways through the
 * junctions and the traffic lights. Each suitable arm first yields a stretch of parallel lanes
 * towards the next junction; then every junction joins its incoming stretches to the outgoing
 * ones. That order is needed, because joining looks up both sides in the shared list of stretches.
 * Ways that come too near each other are recorded as conflicts, and lanes and ways are chained
 * through Next. Lights are collected while the junctions are joined, so the network is put
 * together last.
 */
using Kr.TrafficSystem;

namespace Kr.Content.World.Traffic;

/// <summary>The lanes of all roads, and the ways from lane to lane through the junctions, worked out from the plan.</summary>
internal sealed class RoadLanes
{
    /// <summary>Metres before the end of the round kerb where one waits: before a crossing, or right at the other road.</summary>
    private const float LineAtCrossing = 5.3f, LineAtKerb = -2.2f;

    /// <summary>Metres between the middles of two ways on which cars would touch.</summary>
    private const float TooNear = 2.6f;

    /// <summary>Shorter lanes have no room for a car between two junctions.</summary>
    private const float Shortest = 9;

    private const float Sample = 1;

    /// <summary>
    /// Built at first use, so Layout.Shared isn't asked for before somebody needs the lanes.
    /// </summary>
    private static readonly Lazy<RoadLanes> shared = new(static () => new(Layout.Shared));

    private readonly Layout layout;
    private readonly List<Stretch> stretches = [];
    private readonly List<TrafficLight> lights = [];

    private RoadLanes(Layout layout)
    {
        this.layout = layout;
        List<Junction> junctions = layout.Network.Junctions.FindAll(static junction => !junction.IsGate);
        foreach (Arm arm in junctions.SelectMany(static junction => junction.Arms)) AddStretch(arm);
        // Spread into a list at once, not left as a lazy query: Cross also fills lights, which
        // must be complete when the network is made.
        List<TrafficLane> ways = [.. junctions.SelectMany(Cross)];
        TrafficLane[] all = [.. stretches.SelectMany(static stretch => stretch.Lanes), .. ways];
        Network = new(all, [.. lights]);
    }

    /// <summary>The lanes of one direction between two junctions, the inner one first.</summary>
    private sealed record Stretch(Arm Start, Arm End, TrafficLane[] Lanes);

    public static RoadLanes Shared => shared.Value;

    public KrTrafficSystemRoadNetwork Network { get; }

    /// <summary>Numbers of the nodes in an area.</summary>
    public List<int> NodesIn(Oblong area)
    {
        var found = new List<int>();
        TrafficSystemNode[] nodes = Network.trafficSystemNodes;
        for (int i = 0; i < nodes.Length; i++)
            if (area.Contains(nodes[i].position.OnMap())) found.Add(i);
        return found;
    }

    /// <summary>The same road at the next junction with other streets; null in a dead end.</summary>
    public static Arm? EndOf(Arm start)
    {
        Arm? end = start.Other;
        // A gate is passed by taking the arm of the same road that runs on in the same direction.
        // Without such an arm the result is null.
        while (end is { Junction.IsGate: true })
        {
            Arm gate = end;
            end = gate.Junction.Arms.Find(arm => arm.Road == gate.Road && arm.Way == start.Way)?.Other;
        }
        return end;
    }

    private static KrEVOStage StageAt(Vector3 place) =>
        Array.Find(Plan.Stages, stage => stage.Contains(place.OnMap()))?.Id ?? KrEVOStage.None;

    /// <summary>Metres from the middle of a junction to where those wait who come in.</summary>
    private static float LineOf(Arm arm)
    {
        // The line lies further out than the mouth if there is a crossing, and further in if not:
        // a mouth at 10 metres gives 15.3 or 7.8. It is never nearer to the middle than 1 metre.
        Section section = arm.SectionAt(arm.Mouth);
        bool hasCrossing = section.Kerb > 0.9f && section.Half > 4.5f;
        return Math.Max(arm.Mouth + (hasCrossing ? LineAtCrossing : LineAtKerb), 1);
    }

    /// <summary>
    /// Adds the direction that leaves this arm; the opposite one comes from the arm at the other
    /// end.
    /// </summary>
    private void AddStretch(Arm start)
    {
        if (start.Road.Kind == RoadKind.Drive || start.Road.Kind.IsLoose || EndOf(start) is not { } end) return;
        // From where the kerb beside the lane is straight; the other side's may be so only further on.
        float from = start.Along + start.Way * (start.RightMouth > 0 ? start.RightMouth : start.Mouth);
        // Way makes the distance positive in both directions. From 110 to a junction at 200 whose
        // line is at 15.3, 74.7 metres remain.
        float length = start.Way * (end.Along - from) - LineOf(end);
        if (length < Shortest) return;
        // The narrowest and slowest place decides for the whole stretch, as its lanes neither end
        // nor begin on the way.
        int lanes = int.MaxValue;
        float limit = float.MaxValue;
        for (float gone = 0; gone <= length; gone += Sample)
        {
            RoadKind kind = start.Road.KindAt(from + start.Way * gone);
            lanes = Math.Min(lanes, kind.Lanes);
            limit = Math.Min(limit, kind.Speed);
        }
        stretches.Add(new(start, end, [.. Enumerable.Range(0, lanes).Select(lane => MakeLane(start, from, length, lane, limit))]));
    }

    private static TrafficLane MakeLane(Arm start, float from, float length, int lane, float limit)
    {
        var course = new List<Vector3>();
        // Rounded up, so points are at most a metre apart and the last one lies exactly at the
        // end: 74.7 metres give 75 steps and 76 points.
        int steps = (int)MathF.Ceiling(length / Sample);
        for (int i = 0; i <= steps; i++)
            course.Add(start.Road.PlaceAt(from + start.Way * length * i / steps, start.Way * (lane + 0.5f) * RoadKind.LaneWidth));
        return new(course, limit, StageAt) { Draw = DrawOf(start.Road.KindAt(from + start.Way * length / 2)) };
    }

    private static int DrawOf(RoadKind kind) => kind == RoadKind.Avenue ? 4 : kind == RoadKind.Country || kind == RoadKind.Street ? 2 : 1;

    /// <summary>All ways through a junction, and who may not use them at the same time.</summary>
    private List<TrafficLane> Cross(Junction junction)
    {
        var ways = new List<(TrafficLane Way, List<Vector3> Course)>();
        // A light is made once for each incoming stretch and shared by its ways. The arm one came
        // by is left out, so nobody turns back.
        foreach (Stretch coming in stretches.FindAll(stretch => stretch.End.Junction == junction))
        {
            TrafficLight? light = junction.HasLights ? AddLight(coming) : null;
            foreach (Stretch leaving in stretches.FindAll(stretch => stretch.Start.Junction == junction && stretch.Start != coming.End))
                ways.AddRange(Join(coming, leaving, light));
        }
        // Needs all ways of the junction. The raw courses are compared; ways that leave the same
        // lane share their first point and so always conflict.
        foreach (var (way, course) in ways)
            way.Conflicts = [.. ways.Where(other => other.Way != way && AreNear(course, other.Course)).Select(static other => other.Way)];
        foreach (var from in ways.GroupBy(static way => way.Way.From!)) from.Key.Next = [.. from.Select(static way => way.Way)];
        return ways.ConvertAll(static way => way.Way);
    }

    private IEnumerable<(TrafficLane Way, List<Vector3> Course)> Join(Stretch coming, Stretch leaving, TrafficLight? light)
    {
        Vector2 into = -coming.End.Outwards;
        Vector2 onwards = leaving.Start.Outwards;
        float ahead = Vector2.Dot(into, onwards);
        float right = Vector2.Dot(Line.Right(into), onwards);
        // Within about 37 degrees of straight on counts as 0; otherwise 1 is right and -1 is left.
        int turn = ahead > 0.8f ? 0 : MathF.Sign(right);
        int outer = coming.Lanes.Length - 1;
        for (int lane = 0; lane <= outer; lane++)
        {
            // One turns right from the outermost lane and left from the innermost. Straight on,
            // lanes keep their number as far as the road ahead has it: two lanes into one both end
            // in lane 0.
            if (turn > 0 && lane < outer || turn < 0 && lane > 0) continue;
            TrafficLane to = turn < 0 ? leaving.Lanes[0] : turn > 0 ? leaving.Lanes[^1]
                : leaving.Lanes[Math.Min(lane, leaving.Lanes.Length - 1)];
            TrafficLane from = coming.Lanes[lane];
            List<Vector3> course = Bend(from.Path, to.Path);
            // Priority or a light counts 2, and not turning left counts 1, so a left turn with
            // priority (2) still ranks above going straight without it (1).
            int rank = (coming.End.HasRightOfWay || light is not null ? 2 : 0) + (turn < 0 ? 0 : 1);
            yield return (new TrafficLane(course, Math.Min(from.Limit, to.Limit), StageAt)
            {
                From = from,
                Next = [to],
                Turn = turn,
                Rank = rank,
                Light = light,
            }, course);
        }
    }

    /// <summary>From the end of one lane into the beginning of another, as a car steers: straight on, and round the corner.</summary>
    private List<Vector3> Bend(KrPath from, KrPath to)
    {
        const float WidestBend = 12.5f, Round = 0.55f, Slight = 0.39f;
        Vector2 start = from.points[^1].OnMap();
        Vector2 end = to.points[0].OnMap();
        Vector2 into = Vector2.Normalize(start - from.points[^2].OnMap());
        Vector2 onwards = Vector2.Normalize(to.points[1].OnMap() - end);
        Vector2 way = end - start;
        float cross = into.X * onwards.Y - into.Y * onwards.X;
        // Distances from start forwards, and from end backwards, to where both lines cross. For
        // parallel lines these are infinite or not a number, which hasCorner rules out by testing
        // cross first.
        float before = (way.X * onwards.Y - way.Y * onwards.X) / cross;
        float behind = (into.X * way.Y - into.Y * way.X) / cross;
        bool hasCorner = MathF.Abs(cross) > 0.3f && before > 0 && behind > 0;
        // The curve begins and ends equally far from the corner, and straight pieces fill the
        // rest. With 8 metres before and 15 behind, it starts at once and 7 straight metres
        // follow.
        float bend = hasCorner ? Math.Min(WidestBend, Math.Min(before, behind)) : 0;
        Vector2 one = hasCorner ? start + into * (before - bend) : start;
        Vector2 two = hasCorner ? end - onwards * (behind - bend) : end;
        float lever = hasCorner ? bend * Round : way.Length() * Slight;
        IEnumerable<Vector2> corner = Curve(one, one + into * lever, two - onwards * lever, two);
        List<Vector2> course = [.. Between(start, one), .. corner, .. Between(two, end)];
        // Both ends are the lanes' own points, height included, so that lane and way meet exactly.
        // Skip drops the computed start, which would double the first; the pieces leave out their
        // own last points.
        return [from.points[^1], .. course.Skip(1).Select(place => place.At(layout.Ground.HeightAt(place))), to.points[0]];
    }

    private static IEnumerable<Vector2> Between(Vector2 from, Vector2 to)
    {
        int steps = (int)(Vector2.Distance(from, to) / Sample);
        for (int i = 0; i < steps; i++) yield return Vector2.Lerp(from, to, (float)i / steps);
    }

    private static IEnumerable<Vector2> Curve(Vector2 from, Vector2 one, Vector2 two, Vector2 to)
    {
        int steps = Math.Max(4, (int)(Vector2.Distance(from, to) / Sample));
        for (int i = 0; i < steps; i++)
        {
            float t = (float)i / steps;
            float s = 1 - t;
            yield return s * s * s * from + 3 * s * s * t * one + 3 * s * t * t * two + t * t * t * to;
        }
    }

    /// <summary>
    /// Compares every pair of points on the map; height plays no part.
    /// </summary>
    private static bool AreNear(List<Vector3> one, List<Vector3> two) =>
        one.Exists(a => two.Exists(b => Vector2.DistanceSquared(a.OnMap(), b.OnMap()) < TooNear * TooNear));

    /// <summary>The signals stand to the right of those who come, and on wide roads also hang over their lanes.</summary>
    private TrafficLight AddLight(Stretch coming)
    {
        const float Post = 4.5f, FromKerb = 0.7f, Low = 2.3f, High = 5.6f, ArmLength = 5;
        Arm arm = coming.End;
        Vector2 outwards = arm.Outwards;
        float half = arm.SectionAt(arm.Mouth + Post).Half;
        // The side is negative because the arm looks outwards: the right of those who come in is
        // its left.
        Vector3 foot = layout.Ground.On(arm.At(arm.Mouth + Post, -half - FromKerb));
        bool hasArm = arm.Road.KindAt(arm.Along).Lanes > 1;
        List<TrafficLight.Head> heads = [Head(0, Low)];
        // The arm reaches back over the road: with a half width of 6, the post stands 6.7 metres
        // from the middle and this head hangs 2 metres from it.
        if (hasArm) heads.Add(Head(ArmLength - 0.3f, High));
        float line = LineOf(arm);
        Vector3 middle = arm.At(line, -half / 2).At(coming.Lanes[0].Path.points[^1].Y);
        // Arms roughly in line with the junction's first arm, on either side, form one group, and
        // the cross streets the other.
        bool isSecond = MathF.Abs(Vector2.Dot(outwards, arm.Junction.Arms[0].Outwards)) < 0.7f;
        // Depends on the junction's place alone, so all its lights get the same number, from 0 to
        // below 40: a junction at (100, 50) gives 850 % 40 = 10.
        float round = MathF.Abs(arm.Junction.At.X * 7 + arm.Junction.At.Y * 3) % 40;
        var light = new TrafficLight(round, isSecond, new KrPoint(middle, Turn.Look(-outwards.At(0))), half / 2 + 0.5f, [.. heads]);
        lights.Add(light);
        return light;

        // The lenses stand above each other, green lowest.
        TrafficLight.Head Head(float overRoad, float height)
        {
            const float First = 0.18f, Next = 0.32f, Proud = 0.36f;
            Vector3 lens = foot + (Line.Right(outwards) * overRoad + outwards * Proud).At(height + First);
            // Passed from the top lens to the lowest, and turned outwards to face those who come.
            return new(lens + new Vector3(0, 2 * Next, 0), lens + new Vector3(0, Next, 0), lens, Turn.Look(outwards.At(0)));
        }
    }
}
