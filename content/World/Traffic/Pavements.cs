/*
 * Turns the pavements of one stage into linked walking paths and wraps them in an agent spawner.
 * The constructor first walks both sides of the arms at the stage's junctions and then rounds the
 * corners; the order matters, because corners are built from what the walks left in the shared
 * ends. A walk samples the road and cuts its path where the pavement is missing. An arm and a side
 * together name one end of a pavement, and seen from the arm at its other end the same pavement
 * has the opposite side.
 */
using Kr.TrafficSystem;

namespace Kr.Content.World.Traffic;

/// <summary>Where people walk: along the pavements, and round the corners of the blocks.</summary>
internal sealed class Pavements
{
    /// <summary>
    /// A path needs seven points, as 7 * 2 reaches Shortest, though seven points span just 12
    /// metres.
    /// </summary>
    private const float Step = 2, Narrowest = 1.2f, Shortest = 14;

    /// <summary>Metres between two points that a spawner knows.</summary>
    private const float Spacing = 3;

    private readonly Layout layout;
    private readonly List<KrPath> paths = [];

    /// <summary>Which path begins or ends at a junction, on the right (1) or left (-1) of whoever leaves by this arm.</summary>
    private readonly Dictionary<(Arm, int), KrPath.Link> ends = [];

    /// <summary>Seen to from the other end.</summary>
    private readonly HashSet<(Arm, int)> walked = [];

    private Pavements(Layout layout, KrEVOStage stage)
    {
        this.layout = layout;
        // The stage must be one of Plan.Stages; otherwise this is null and the filter below fails
        // at the first junction that is no gate.
        Stage part = Array.Find(Plan.Stages, other => other.Id == stage)!;
        List<Junction> junctions = layout.Network.Junctions.FindAll(junction => !junction.IsGate && part.Contains(junction.At));
        foreach (Arm arm in junctions.SelectMany(static junction => junction.Arms))
            foreach (int side in new[] { -1, 1 })
                if (arm.Road.Kind != RoadKind.Drive && !walked.Contains((arm, side))) Walk(arm, side);
        foreach (Junction junction in junctions) RoundCorners(junction);
    }

    /// <summary>More people live in the city than in the country.</summary>
    public static KrAgentSpawner? Make(KrEVOStage stage)
    {
        KrPath[] paths = [.. new Pavements(Layout.Shared, stage).paths];
        if (paths.Length == 0) return null;
        return new(paths)
        {
            minPopulation = stage == KrEVOStage.EVO3 ? 14 : 4,
            maxPopulation = stage == KrEVOStage.EVO3 ? 60 : 54,
        };
    }

    /// <summary>Metres from the kerb, clear of the lamps, trees and benches of that kind of road.</summary>
    private static float FromKerb(RoadKind kind) =>
        kind == RoadKind.Avenue ? 2.9f : kind == RoadKind.Street ? 1.4f : kind == RoadKind.Lane ? 0.45f : 1;

    private void Walk(Arm arm, int side)
    {
        Arm? end = RoadLanes.EndOf(arm);
        float from = side > 0 ? arm.RightMouth : arm.LeftMouth;
        // In a dead end one walks to the end of the road's line, which lies at its length or at 0
        // depending on Way. Otherwise the far mouth is taken off: arms at 100 and 200 with a far
        // mouth of 12 give a reach of 88.
        float reach = end is null
            ? arm.Way > 0 ? arm.Road.Line.Length - arm.Along : arm.Along
            : MathF.Abs(end.Along - arm.Along) - (side > 0 ? end.LeftMouth : end.RightMouth);
        var course = new List<Vector3>();
        bool beginsAtJunction = true;
        for (float away = from; away <= reach; away += Step)
        {
            Section section = arm.SectionAt(away);
            bool isWalkable = section.Walk > Narrowest && section.Kerb > 0.5f;
            RoadKind kind = arm.Road.KindAt(arm.Along + arm.Way * away);
            if (isWalkable) course.Add(layout.Ground.On(arm.At(away, side * FromMiddle(arm, away, side, section.Half + FromKerb(kind)))));
            else
            {
                // A gap closes the piece so far. Later pieces don't touch the first junction, so
                // they must not be entered in ends for it.
                Finish(reachesEnd: false);
                beginsAtJunction = false;
            }
        }
        Finish(reachesEnd: end is not null);
        // Marked even if every piece was too short, so that the far arm doesn't lay a second path
        // over this one.
        if (end is not null) walked.Add((end, -side));

        void Finish(bool reachesEnd)
        {
            if (course.Count * Step >= Shortest)
            {
                var path = new KrPath(course, Spacing);
                paths.Add(path);
                if (beginsAtJunction) ends[(arm, side)] = new(path, ComesToEnd: false);
                if (reachesEnd) ends[(end!, -side)] = new(path, ComesToEnd: true);
            }
            course = [];
        }
    }

    /// <summary>Where machines may wait, people pass behind them.</summary>
    private float FromMiddle(Arm arm, float away, int side, float usual)
    {
        // A lay-by's side is counted along the road's line, an arm's side along its own direction:
        // the right of an arm with Way -1 is side -1 of the road.
        foreach (LayBy layBy in layout.LayBys)
            if (layBy.Road == arm.Road && layBy.Side == side * arm.Way)
                usual = Math.Max(usual, layBy.FootwayAt(arm.Along + arm.Way * away));
        return usual;
    }

    /// <summary>People stay on their block: from the right side of one street they come to the left side of the next.</summary>
    private void RoundCorners(Junction junction)
    {
        // Sorted by angle from +Y towards +X, so that neighbours in the array enclose one corner;
        // the last arm is paired with the first.
        Arm[] round = [.. junction.Arms.Where(static arm => arm.Road.Kind != RoadKind.Drive)
            .OrderBy(static arm => MathF.Atan2(arm.Outwards.X, arm.Outwards.Y))];
        for (int i = 0; i < round.Length; i++)
        {
            Arm one = round[i];
            Arm two = round[(i + 1) % round.Length];
            if (one != two && ends.TryGetValue((one, 1), out KrPath.Link first) && ends.TryGetValue((two, -1), out KrPath.Link second))
                Join(first, second, one, two);
        }
    }

    private void Join(KrPath.Link first, KrPath.Link second, Arm one, Arm two)
    {
        Vector3 from = first.ComesToEnd ? first.Path.points[^1] : first.Path.points[0];
        Vector3 to = second.ComesToEnd ? second.Path.points[^1] : second.Path.points[0];
        // Ends this close are linked to each other without a corner between them.
        if (Vector3.Distance(from, to) < 1)
        {
            Connect(first, second);
            Connect(second, first);
            return;
        }
        var corner = new KrPath(Arc(from.OnMap(), to.OnMap(), one.Outwards, two.Outwards), Spacing);
        paths.Add(corner);
        Connect(first, new(corner, ComesToEnd: false));
        Connect(second, new(corner, ComesToEnd: true));
        corner.beforeStart = first;
        corner.afterEnd = second;
    }

    private static void Connect(KrPath.Link end, KrPath.Link next)
    {
        if (end.ComesToEnd) end.Path.afterEnd = next;
        else end.Path.beforeStart = next;
    }

    /// <summary>A part of a circle that touches both pavements.</summary>
    private List<Vector3> Arc(Vector2 from, Vector2 to, Vector2 one, Vector2 two)
    {
        const int Pieces = 7;
        float cross = one.X * two.Y - one.Y * two.X;
        Vector2 way = to - from;
        // Where the lines of the two arms cross, measured from the first end along its arm. Nearly
        // parallel arms have no usable crossing, so the midpoint is taken and the curve becomes
        // flat.
        float share = MathF.Abs(cross) > 0.2f ? (way.X * two.Y - way.Y * two.X) / cross : 0;
        Vector2 corner = MathF.Abs(cross) > 0.2f ? from + one * share : (from + to) / 2;
        // The middle point's weight in a rational curve. Arms at a right angle give 0.707, a
        // quarter circle if both ends are equally far from the corner; opposite arms give 1.
        float weight = MathF.Sqrt(Math.Max(0, (1 - Vector2.Dot(one, two)) / 2));
        var course = new List<Vector3>();
        for (int i = 0; i <= Pieces; i++)
        {
            float t = (float)i / Pieces;
            float a = (1 - t) * (1 - t);
            float b = 2 * weight * t * (1 - t);
            float c = t * t;
            course.Add(layout.Ground.On((a * from + b * corner + c * to) / (a + b + c)));
        }
        return course;
    }
}
