using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>
/// Finds where a digger's next bite should begin. The bucket is always pulled towards the digger, and takes what lies on its way: the
/// marked ground is looked at in lanes, which begin at what the arm swings about.
/// </summary>
internal static class NextBite
{
    /// <summary>The share of the task from which on it is hard to see where the hole isn't deep enough yet.</summary>
    private const float FROM = 0.2f;

    /// <summary>Metres between the places that are looked at, and how many there are at most along a side of the marked ground.</summary>
    private const float STEP = 0.3f;
    private const int MOST = 60;

    /// <summary>Metres of earth that are worth a bite, and those that still count when nothing more is left.</summary>
    private const float WORTH_IT = 0.05f, CRUMBS = 0.01f;

    /// <summary>A lane begins where at least this share of its deepest earth is left.</summary>
    private const float DEEP = 0.5f;

    /// <summary>The share of its reach within which an arm is folded, and pulls no bucket.</summary>
    private const float NEAREST = 0.5f;

    /// <summary>What a lane has to bring more than the last one, or the sign would jump to and fro.</summary>
    private const float BETTER = 1.1f;

    /// <summary>Buckets that aren't worth it while more is left elsewhere, and for which a digger may stay where it stands.</summary>
    private const float SCRAPS = 0.3f, SEVERAL = 5;

    /// <summary>Shares of what the best bite would bring: the arm points well enough, and has to swing.</summary>
    private const float GOOD = 0.7f, POOR = 0.4f;

    /// <summary>Radians beside the best bite that make no difference. A long arm misses a narrow strip by little more.</summary>
    private const float CLOSE = 0.06f;

    /// <summary>Metres beyond the farthest earth at which a bite begins: at least, at best and at most.</summary>
    private const float NEAR = 0, BEST = 0.3f, FAR = 0.9f;

    /// <summary>How many times as far from the best an arm may come down that is already set: it still takes most of the earth.</summary>
    private const float ONCE_SET = 2;

    private static readonly List<(Vector3 Place, float Left)> places = [];

    /// <summary>All that is left: the way there from what the arm swings about, and metres.</summary>
    private static readonly List<(Vector2 Way, float Left, Where Where)> rest = [];

    /// <summary>What the next bites can take of it.</summary>
    private static readonly List<(Vector2 Way, float Left)> earth = [];

    /// <summary>Buckets of earth that are left in each of these.</summary>
    private static readonly float[] buckets = new float[Enum.GetValues<Where>().Length];

    /// <summary>How much of it lies in each direction.</summary>
    private static readonly Lanes lanes = new();

    /// <summary>Seconds for which a survey counts.</summary>
    private const float VALID = 0.25f;

    /// <summary>The tasks to which the last survey and the next bite belong.</summary>
    private static readonly Latest<KrMissionCondition> surveyed = new(), asked = new();

    /// <summary>What the last survey has found, and the lane that brings most.</summary>
    private static (double At, Where Left, int Lane) survey;

    /// <summary>Several hints ask for it in the same moment.</summary>
    private static (double At, Bite? Bite) next;

    /// <summary>Where earth is left: covered is what lies below the digger, close to it, or where its arm doesn't swing.</summary>
    private enum Where { Nowhere, InReach, Covered, OutOfReach }

    /// <param name="Start">Where it should begin.</param>
    /// <param name="Aside">Radians by which the arm points to the right of that.</param>
    /// <param name="Worth">What the arm would bring from where it points, as a share of what the best bite brings.</param>
    /// <param name="Beyond">Metres by which the bucket would come down beyond what lies before the arm.</param>
    public readonly record struct Bite(Vector3 Start, float Aside, float Worth, float Beyond);

    /// <summary>Shows a shovel that has no arm where earth is left.</summary>
    public static Word? Show(KrMissionCondition task) =>
        task.Progress > FROM && Find(task) is { } bite ? new Word(KrText.Hint_lastEarth) { Goal = bite.Start, IsSpot = true } : null;

    public static Vector3 StartOf(KrMissionCondition task) => Find(task)?.Start ?? task.Transform.Position;

    /// <summary>All that is left lies below the digger or beside its arm, where no bucket comes.</summary>
    public static bool IsCovered(KrMissionCondition task) => WhereLeft(task) == Where.Covered;

    /// <summary>All that is left lies farther away than the arm comes.</summary>
    public static bool IsOutOfReach(KrMissionCondition task) => WhereLeft(task) == Where.OutOfReach;

    /// <summary>Most of what is left lies too far away for a digger that stops here.</summary>
    public static bool IsToComeCloser(KrMissionCondition task) =>
        IsToMove(task) && buckets[(int)Where.OutOfReach] > buckets[(int)Where.Covered];

    /// <summary>Most of it lies below a digger that stops here.</summary>
    public static bool IsToMakeRoom(KrMissionCondition task) =>
        IsToMove(task) && buckets[(int)Where.OutOfReach] <= buckets[(int)Where.Covered];

    private static bool IsToMove(KrMissionCondition task)
    {
        if (WhereLeft(task) == Where.Nowhere) return false;
        float elsewhere = buckets[(int)Where.OutOfReach] + buckets[(int)Where.Covered];
        return buckets[(int)Where.InReach] < MathF.Min(SEVERAL, elsewhere);
    }

    /// <summary>The arm points to where enough is left.</summary>
    public static bool PointsWell(KrMissionCondition task) => Find(task) is { Worth: >= GOOD };

    /// <summary>Little is left where the arm points to.</summary>
    public static bool PointsBadly(KrMissionCondition task) => Find(task) is { Worth: < POOR };

    /// <summary>Swings the arm to where the bite begins. Once it is there, it may stay until little is left.</summary>
    public static Func<KrMissionCondition, Word?> SwingingBack()
    {
        Func<KrMissionCondition, Word?> swing = Lever.Swing(
            KrText.Hint_swingBack, static task => Find(task)?.Aside, When.Not(PointsWell), isThere: ArmAim.IsOverMarks, near: CLOSE);
        Func<KrMissionCondition, bool> isSet = When.From(task => swing(task) is null && IsAimed(task), PointsBadly);
        return task => isSet(task) ? null : swing(task);
    }

    /// <summary>The hint ends before the arm rests. Who lets go at once stops short, and has to go on.</summary>
    private static bool IsAimed(KrMissionCondition task) => Find(task) is { } bite && (bite.Worth >= GOOD || MathF.Abs(bite.Aside) < CLOSE);

    /// <summary>Brings the bucket to where the bite begins.</summary>
    public static Lever Reaching() =>
        new(static task => Find(task)?.Beyond, NEAR, BEST, FAR, Lever.REACHES) { EaseOnceSet = ONCE_SET };

    private static Where WhereLeft(KrMissionCondition task)
    {
        Find(task);
        return survey.Left;
    }

    public static Bite? Find(KrMissionCondition task)
    {
        if (asked.Is(task) && next.At == Clock.Now) return next.Bite;
        asked.Set(task);
        next = (Clock.Now, null);
        if (ArmReach.Find(task) is not var (_, _, machine, bucket) || ArmReach.Swing(machine, bucket) is not var (axis, reach)) return null;
        if (!surveyed.Is(task) || Clock.Now >= survey.At + VALID) Survey(task, bucket, axis, reach);
        if (survey.Left == Where.InReach) next.Bite = bucket.isFrontLoader ? Deepest(axis) : Plan(bucket, axis);
        return next.Bite;
    }

    private static void Survey(KrMissionCondition task, KrDiggingComponent bucket, Vector3 axis, float reach)
    {
        survey = (Clock.Now, Where.Nowhere, surveyed.Is(task) ? survey.Lane : 0);
        surveyed.Set(task);
        LookForEarth(task, axis, reach);
        survey.Left = ChooseEarth(bucket);
        if (survey.Left != Where.InReach) return;
        float half = ArmAim.WidthOf(bucket) / 2;
        lanes.Clear();
        foreach (var (way, left) in earth) lanes.Add(way, left, half);
        if (lanes.Most > BETTER * lanes[survey.Lane]) survey.Lane = lanes.Best;
    }

    /// <summary>Scraps in reach count only when hardly more is left elsewhere. A shovel comes everywhere.</summary>
    private static Where ChooseEarth(KrDiggingComponent bucket)
    {
        earth.Clear();
        float inReach = buckets[(int)Where.InReach], covered = buckets[(int)Where.Covered], outOfReach = buckets[(int)Where.OutOfReach];
        bool isWorthIt = inReach > 0 && (bucket.isFrontLoader || inReach >= MathF.Min(SCRAPS, MathF.Max(covered, outOfReach)));
        if (!isWorthIt && covered + outOfReach > 0) return covered >= outOfReach ? Where.Covered : Where.OutOfReach;
        foreach (var (way, left, where) in rest)
            if (where == Where.InReach && (left > WORTH_IT || !isWorthIt)) earth.Add((way, left));
        return earth.Count > 0 ? Where.InReach : Where.Nowhere;
    }

    /// <summary>A shovel comes there by driving.</summary>
    private static Bite Deepest(Vector3 axis) => new(OnGround(axis, earth.MaxBy(static place => place.Left).Way), 0, 1, 0);

    private static Vector3 OnGround(Vector3 axis, Vector2 way)
    {
        Vector3 place = axis + way.At(0);
        return place with { Y = KrTerrainManager.GetTerrainHeightAtPosition(place) };
    }

    private static Bite? Plan(KrDiggingComponent bucket, Vector3 axis)
    {
        if (ArmReach.StickOf(bucket) is not { Parent: { } foot }) return null;
        float half = ArmAim.WidthOf(bucket) / 2, reach = ArmAim.ReachOnGround(bucket, foot) + KrUtil.Distance2d(foot.Position, axis);
        Vector2 arm = Vector2.Normalize((bucket.Transform.Position - axis).OnMap()), best = Lanes.DirectionOf(survey.Lane);
        int here = Lanes.Of(arm);
        float beginning = BeginningOf(survey.Lane, half), next = lanes[here] > 0 ? BeginningOf(here, half) : beginning;
        return new Bite(OnGround(axis, beginning * best), ArmAim.AngleBetween(arm, best), lanes[here] / lanes[survey.Lane], reach - next);
    }

    /// <summary>The farthest place that isn't nearly done.</summary>
    private static float BeginningOf(int lane, float half)
    {
        float deepest = 0, farthest = 0;
        foreach (var (way, left) in earth)
            if (Lanes.IsOn(lane, way, half)) deepest = MathF.Max(deepest, left);
        foreach (var (way, left) in earth)
            if (left >= DEEP * deepest && Lanes.IsOn(lane, way, half)) farthest = MathF.Max(farthest, way.Length());
        return farthest;
    }

    private static void LookForEarth(KrMissionCondition task, Vector3 axis, float reach)
    {
        rest.Clear();
        Array.Clear(buckets);
        if (ArmReach.Find(task) is not var (marks, _, machine, bucket)) return;
        float step = EarthLeft.Find(task, marks, STEP, MOST, unknown: 0, places);
        KrMovementComponent? swing = ArmReach.FindSwing(bucket.Transform, machine);
        float nearest = bucket.isFrontLoader ? 0 : NEAREST * reach;
        foreach (var (place, left) in places)
        {
            if (left <= CRUMBS) continue;
            Where where = Sort(machine, swing, place, KrUtil.Distance2d(place, axis), nearest, reach);
            rest.Add(((place - axis).OnMap(), left, where));
            if (left > WORTH_IT) buckets[(int)where] += left * step * step / bucket.MaxFillAmount;
        }
    }

    private static Where Sort(KrMachine machine, KrMovementComponent? swing, Vector3 place, float away, float nearest, float reach)
    {
        if (away > reach) return Where.OutOfReach;
        if (away < nearest) return Where.Covered;
        bool isBelow = KrMath.PointInPolygon(machine.MachineBounds, machine.MainTransform!.ToLocalPoint(place) with { Y = 0 });
        return isBelow || ArmReach.IsBeside(swing, machine, place) ? Where.Covered : Where.InReach;
    }
}
