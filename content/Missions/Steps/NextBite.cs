using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>
/// Finds where a digger's next bite should begin, and leads the empty bucket there. It is always pulled towards the digger, and takes what
/// lies on its way: the marked ground is looked at in lanes, which begin at what the arm swings about.
/// </summary>
internal sealed class NextBite
{
    /// <summary>Metres between the places that are looked at, and how many there are at most along a side of the marked ground.</summary>
    private const float STEP = 0.3f;
    private const int MOST = 60;

    /// <summary>Metres of earth that don't count.</summary>
    private const float CRUMBS = 0.02f;

    /// <summary>A lane begins where at least this share of its deepest earth is left.</summary>
    private const float DEEP = 0.5f;

    /// <summary>The share of its reach within which an arm is folded, and pulls no bucket.</summary>
    private const float NEAREST = 0.5f;

    /// <summary>What a lane has to bring more than the last one, or the sign would jump to and fro.</summary>
    private const float BETTER = 1.1f;

    /// <summary>Buckets for which a digger stops where it is, and that a bite has to bring while more is left elsewhere.</summary>
    private const float SEVERAL = 5, FAIR = 0.15f;

    /// <summary>Shares of what the best bite would bring: the arm points well enough, and has to swing.</summary>
    private const float GOOD = 0.7f, POOR = 0.4f;

    /// <summary>Buckets of earth for which the arm is pulled in, or the share of the best bite where that brings less.</summary>
    private const float ENOUGH = 0.2f, SOME = 0.3f;

    /// <summary>Radians beside the best bite that make no difference. A long arm misses a narrow strip by little more.</summary>
    private const float CLOSE = 0.06f;

    /// <summary>Metres beyond the farthest earth at which a bite begins: at least, at best and at most.</summary>
    private const float NEAR = 0, BEST = 0.3f, FAR = 0.9f;

    /// <summary>The share of the bucket's length by which teeth that point back come down nearer than what it turns on.</summary>
    private const float TEETH = 0.3f;

    /// <summary>How many times as far from the best an arm may come down that is already set: it still takes most of the earth.</summary>
    private const float ONCE_SET = 2;

    /// <summary>Seconds for which a look at the ground counts.</summary>
    private const float VALID = 0.25f;

    private readonly List<(Vector3 Place, float Left)> places = [];

    /// <summary>What the arm comes to: the way there from what it swings about, and buckets.</summary>
    private readonly List<(Vector2 Way, float Left)> earth = [];

    /// <summary>Buckets of it in each direction.</summary>
    private readonly Lanes lanes = new();

    private readonly Func<KrMissionCondition, Word?> swing, tilt;
    private readonly Lever reach;
    private readonly Latch isSet = new();
    private PlayersDigger digger = null!;
    private double surveyed = double.MinValue;
    private int lane;

    public NextBite()
    {
        swing = Lever.Swing(KrText.Hint_swingBack, _ => Found?.Aside, _ => !PointsWell,
            isThere: task => ArmReach.IsOverMarks(task, digger.PlaceOnGround), near: CLOSE);
        tilt = Lever.Tilt(_ => digger.Lean, () => !digger.IsOpen);
        reach = new(_ => Found?.Beyond, NEAR, BEST, FAR, Lever.REACHES) { EaseOnceSet = ONCE_SET };
    }

    /// <summary>Where earth is left: covered is what lies below the digger, close to it, or where its arm doesn't swing.</summary>
    public enum Where { Nowhere, InReach, Covered, OutOfReach }

    /// <param name="Start">Where it should begin.</param>
    /// <param name="Aside">Radians by which the arm points to the right of that.</param>
    /// <param name="Worth">What the arm would bring from where it points, as a share of what the best bite brings.</param>
    /// <param name="Beyond">Metres by which the bucket would come down beyond what lies before the arm.</param>
    public readonly record struct Bite(Vector3 Start, float Aside, float Worth, float Beyond);

    /// <summary>As of the last look. None where the arm comes to nothing that is left.</summary>
    public Bite? Found { get; private set; }

    /// <summary>
    /// Where the earth lies that is next. Whoever drives goes on until several buckets are in reach, or all that is left.
    /// </summary>
    public Where Next { get; private set; }

    /// <summary>The nearest earth to which the arm doesn't come.</summary>
    public Vector3 Beyond { get; private set; }

    /// <summary>Metres that are left to dig where it is most.</summary>
    public float Deepest { get; private set; }

    /// <summary>The arm points to where enough is left.</summary>
    private bool PointsWell => Found is { Worth: >= GOOD };

    /// <summary>Enough lies between the bucket and the digger: the arm has only to be pulled in.</summary>
    public bool IsAhead { get; private set; }

    public void Look(KrMissionCondition task, PlayersDigger player)
    {
        digger = player;
        Vector3 axis = digger.Axis + ArmReach.WayToStop(digger.Machine);
        if (Clock.Now >= surveyed + VALID) Survey(task, axis);
        Found = Next == Where.InReach ? Plan(axis) : null;
        IsAhead = Found is not null && FindAhead(axis) >= MathF.Min(ENOUGH, SOME * lanes[lane]);
    }

    /// <summary>Swings the arm to where the bite begins. Once it is there, it may stay until little is left.</summary>
    public Word? Swing(KrMissionCondition task)
    {
        Word? way = swing(task);
        // The hint ends before the arm rests. Whoever lets go at once stops short, and has to go on.
        bool isAimed = way is null && Found is { } bite && (PointsWell || MathF.Abs(bite.Aside) < CLOSE);
        return isSet.Holds(isAimed, lasts: Found is not { Worth: < POOR }) ? null : way;
    }

    /// <summary>The arm has to come in or go out for it.</summary>
    public Word? Reach(KrMissionCondition task) => !digger.IsPushedOut && reach.IsLess(task) ? KrText.Hint_reachOut
        : !digger.IsPulledIn && reach.IsMore(task) ? KrText.Hint_pullIn : null;

    /// <summary>Turns the teeth down.</summary>
    public Word? Tilt(KrMissionCondition task) => tilt(task);

    private void Survey(KrMissionCondition task, Vector3 axis)
    {
        surveyed = Clock.Now;
        earth.Clear();
        lanes.Clear();
        Next = Where.Nowhere;
        Deepest = 0;
        if (ArmReach.MarksOf(task) is not { } marks) return;
        float step = EarthLeft.Find(task, marks, STEP, MOST, places), share = step * step / digger.Bucket.MaxFillAmount;
        float reaches = digger.Reach, half = digger.Width / 2, inReach = 0, covered = 0, outOfReach = 0, nearest = float.MaxValue;
        foreach (var (place, depth) in places)
        {
            if (depth <= CRUMBS) continue;
            Deepest = MathF.Max(Deepest, depth);
            Vector2 way = (place - axis).OnMap();
            Where where = Sort(place, way.Length(), reaches);
            if (where == Where.Covered) covered += depth * share;
            else if (where == Where.OutOfReach)
            {
                outOfReach += depth * share;
                if (way.Length() >= nearest) continue;
                nearest = way.Length();
                Beyond = place;
            }
            else
            {
                inReach += depth * share;
                earth.Add((way, depth * share));
                lanes.Add(way, depth * share, half);
            }
        }
        if (lanes.Most > BETTER * lanes[lane]) lane = lanes.Best;
        float elsewhere = covered + outOfReach;
        bool isWorthIt = lanes[lane] >= MathF.Min(FAIR, elsewhere) && (!digger.IsDriving || inReach >= MathF.Min(SEVERAL, elsewhere));
        if (inReach > 0 && isWorthIt) Next = Where.InReach;
        else if (elsewhere > 0) Next = covered >= outOfReach ? Where.Covered : Where.OutOfReach;
    }

    private Where Sort(Vector3 place, float away, float reaches)
    {
        if (away > reaches) return Where.OutOfReach;
        if (away < NEAREST * reaches) return Where.Covered;
        KrMachine machine = digger.Machine;
        bool isBelow = KrMath.PointInPolygon(machine.MachineBounds, machine.MainTransform!.ToLocalPoint(place) with { Y = 0 });
        return isBelow || !digger.SwingsTo(place) ? Where.Covered : Where.InReach;
    }

    private Bite Plan(Vector3 axis)
    {
        float half = digger.Width / 2, comesDown = KrUtil.Distance2d(digger.PlaceOnGround, axis) - TEETH * digger.Length;
        Vector2 arm = (digger.Pin - axis).OnMap(), best = Lanes.DirectionOf(lane);
        int here = Lanes.Of(arm);
        float beginning = BeginningOf(lane, half), next = lanes[here] > 0 ? BeginningOf(here, half) : beginning;
        Vector3 start = axis + (beginning * best).At(0);
        return new(start with { Y = KrTerrainManager.GetTerrainHeightAtPosition(start) }, ArmAim.AngleBetween(arm, best),
            lanes[here] / lanes[lane], comesDown - next);
    }

    /// <summary>Buckets of earth that are left before the teeth.</summary>
    private float FindAhead(Vector3 axis)
    {
        float half = digger.Width / 2, teeth = KrUtil.Distance2d(digger.Teeth, axis), ahead = 0;
        int here = MathF.Abs(Found!.Value.Aside) < CLOSE ? lane : Lanes.Of((digger.Pin - axis).OnMap());
        foreach (var (way, left) in earth)
            if (way.Length() < teeth && Lanes.IsOn(here, way, half)) ahead += left;
        return ahead;
    }

    /// <summary>The farthest place that isn't nearly done.</summary>
    private float BeginningOf(int lane, float half)
    {
        float deepest = 0, farthest = 0;
        foreach (var (way, left) in earth)
            if (Lanes.IsOn(lane, way, half)) deepest = MathF.Max(deepest, left);
        foreach (var (way, left) in earth)
            if (left >= DEEP * deepest && Lanes.IsOn(lane, way, half)) farthest = MathF.Max(farthest, way.Length());
        return farthest;
    }
}
