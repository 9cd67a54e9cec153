using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>
/// Looks on while forms or a crane's bucket are filled over a mixer's chute or out of a pump's hose, from the plant to the last corner,
/// whichever truck the player has.
/// </summary>
/// <param name="place">Of what is to be filled, on the site.</param>
/// <param name="chute">Where concrete is to be had.</param>
/// <param name="bucket">Finds the opening of the one that is to be filled; nothing for forms.</param>
internal sealed class PouringCoach(
    Vector2 place, Func<KrMissionCondition, Vector3> chute, Func<KrMissionCondition, Bounds?>? bucket = null) : HintGuide
{
    /// <summary>Shares of a drum: as good as empty, and full enough to leave the plant.</summary>
    private const float EMPTY = 0.02f, FULL = 0.95f;

    /// <summary>The part of a load that isn't worth the way to the site.</summary>
    private const float SCRAPS = 0.3f;

    /// <summary>Metres from what is to be filled at which the truck begins to manoeuvre.</summary>
    private const float ARRIVED = 17;

    /// <summary>Metres from which one sees the place painted before a bucket. Whoever goes there at once arrives 29 m away.</summary>
    private const float IN_SIGHT = 32;

    /// <summary>Metres that may be missing from a pump's reach once it stands on its legs.</summary>
    private const float ALREADY_STANDS = 1.5f;

    private static readonly string[] plants = ["GravelPlantEVO1", "GravelPlantEVO2", "GravelPlantEVO3"];

    private readonly Func<KrMissionCondition, bool> isBelowChute = When.Below(GroundType.CONCRETE);
    private readonly Func<KrMissionCondition, bool> isNotNear = When.PlayerFar(place, ARRIVED);
    private readonly Func<KrMissionCondition, bool> isOutOfSight = When.PlayerFar(place, IN_SIGHT);
    private readonly PumpStand stand = new();
    private readonly RunOn turning = new(), reaching = new();
    private readonly BackingUp backingUp = new(isBucket: bucket is not null);
    private int barredSide;

    /// <param name="slab">Its middle on the site.</param>
    /// <param name="plant">Where concrete is sold.</param>
    public static Act Pouring(Vector2 slab, string plant)
    {
        Vector3 mouth = MouthAt(plant);
        return Coaches.Coach(() => new PouringCoach(slab, _ => mouth));
    }

    /// <summary>Fills a hole that has just been drilled, with concrete from the nearest plant.</summary>
    public static Act Filling(Vector2 hole) => Coaches.CoachAfter(DrillingCoach.LeavingTheHole, () => new PouringCoach(hole,
        static task => plants.Select(MouthAt).MinBy(mouth => KrUtil.Distance2d(mouth, task.Transform.Position))));

    public static Vector3 MouthAt(string plant) => Coaches.MouthOf(plant, "CONCRETE");

    /// <summary>What has to be filled. Null before it is there.</summary>
    private Bounds? GoalOf(KrMissionCondition task) => bucket is null ? PumpStand.BoardsOf(task) : bucket(task);

    private KrText Name(KrText forms, KrText ofBucket) => bucket is null ? forms : ofBucket;

    protected internal override Word? Decide(KrMissionCondition task)
    {
        ConcreteTruck? truck = ConcreteTruck.Find();
        bool isTooHigh = bucket is null && task is KrConditionConcrete { IsTooHighForChute: true };
        if (isTooHigh && truck is not { ReachesUp: true }) return KrText.Hint_pumpOrBucket;
        if (truck is null) return KrText.Hint_mixer;
        Bounds? goal = GoalOf(task);
        if (truck.IsPump && PumpStand.IsTooShort(task, goal)) return KrText.Hint_longerBoom;
        float load = LoadFor(task, GroundType.CONCRETE, truck.Drum.MaxFillAmount, FULL);
        if (isBelowChute(task) && truck.Drum.FillState < load)
            return KrGravelPlantUnloader.IsAnyUnloading ? KrText.Hint_fills : KrText.Hint_fillDrum;
        bool stands = truck.IsPump && !When.IsDriving;
        if (stands && (truck.Drum.FillState < EMPTY || !PumpStand.Reaches(goal, ALREADY_STANDS)))
            return When.ToDriveOff(KrText.Hint_foldPump);
        bool isEmpty = truck.Drum.FillState < (isNotNear(task) && When.IsDriving ? SCRAPS * load : EMPTY);
        if (isEmpty) return Word.To(chute(task), KrText.Hint_concreteChute);
        if (truck.Outlet.IsPouring && !IsFilling(truck, goal))
            return Name(truck.IsPump ? KrText.Hint_hoseMisses : KrText.Hint_chuteMisses, KrText.Bucket_misses);
        if (!truck.IsPump) return UseChute(task, truck, goal);
        return stands ? UsePump(truck, goal) : PlacePump(task, goal);
    }

    /// <summary>What falls out lands in a form or bucket, and not on the bare ground, where it helps nobody.</summary>
    private bool IsFilling(ConcreteTruck truck, Bounds? goal) =>
        truck.Outlet.IsFillingForm || truck.Outlet.IsPouring && IsOver(truck, goal);

    /// <summary>Out of a hose, concrete falls straight down. A bucket's opening is narrower than the bucket.</summary>
    private bool IsOver(ConcreteTruck truck, Bounds? goal) => truck.Outlet.IsOverConcrete && (bucket is null || !truck.IsPump
        || goal is { } opening && KrUtil.Distance2d(truck.Outlet.raycastTransform!.Position, opening.Center) < opening.Size.X / 2);

    private Word PlacePump(KrMissionCondition task, Bounds? goal)
    {
        if (!stand.IsOnTheWay(task, goal)) return KrText.Hint_legs;
        if (stand.Find(task, goal) is { position: var free })
            return Word.To(free, Name(KrText.Hint_pumpStand, KrText.Bucket_pumpStand)) with { Stand = () => stand.OutlineOf(task, goal) };
        return PumpStand.Reaches(goal) ? LegRoom.WayOut(KrMachineManager.CurrentMachine!) : ToSite(task, KrText.Hint_pumpToSite);
    }

    private Word ToSite(KrMissionCondition task, KrText forms) => Word.To(When.OnSite(task, place), Name(forms, KrText.Hint_cargoToSite));

    private Word? UsePump(ConcreteTruck truck, Bounds? goal)
    {
        if (When.AreLegsMoving) return KrText.Hint_legsMove;
        if (!truck.Outlet.checkComponents[0].Check()) return KrText.Hint_raisePump;
        if (!Array.TrueForAll(truck.Outlet.checkComponents, static arm => arm.Check())) return KrText.Hint_unfoldPump;
        if (IsFilling(truck, goal)) return Name(KrText.Hint_moveHose, KrText.Hint_fills);
        if (IsOver(truck, goal)) return KrText.Hint_pump;
        return goal is { } place ? MoveHose(truck, place) : null;
    }

    /// <summary>Turns the boom first. Then only its length is wrong.</summary>
    private Word? MoveHose(ConcreteTruck truck, Bounds goal)
    {
        const float Round = 0.7f; // share of a bucket's opening: the hose may be off both ways
        float room = MathF.Min(goal.Size.X, goal.Size.Z) / 2 * (bucket is null ? 1 : Round), aside = HoseCoach.AsideOf(goal);
        if (turning.BringsThere(aside, room)) return null;
        if (MathF.Abs(aside) < room)
        {
            float missing = HoseCoach.MissingTo(goal);
            if (bucket is not null && (reaching.BringsThere(missing, room) || MathF.Abs(missing) < room)) return null;
            if (HoseCoach.Reach(goal, Name(KrText.Hint_hoseOut, KrText.Bucket_hoseOut)) is { } reach) return reach;
        }
        return HoseCoach.HangsTooLow(goal) ? KrText.Hint_raisePump : TurnHose(truck, MathF.Sign(aside));
    }

    /// <summary>By the shorter way, unless something stands there: then the other way round.</summary>
    /// <param name="side">1 when the goal lies to the right of the boom, and -1 to the left.</param>
    private Word TurnHose(ConcreteTruck truck, int side)
    {
        string held = truck.HeldTurn;
        if (held == Word.TurnKey(side)) barredSide = side;
        else if (held == Word.TurnKey(-side) || side != barredSide) barredSide = 0;
        return Word.Named(Name(KrText.Hint_hoseOver, KrText.Bucket_hoseOver), Word.TurnKey(barredSide == 0 ? side : -side));
    }

    private Word UseChute(KrMissionCondition task, ConcreteTruck truck, Bounds? goal)
    {
        if (isNotNear(task)) return bucket is null || isOutOfSight(task) ? ToSite(task, KrText.Hint_toBoards) : BackUp(task, truck, goal);
        if (IsFilling(truck, goal))
            return (truck.HasChute && task is KrConditionConcrete { Forms: var forms } && goal is { } boards && bucket is null
                ? backingUp.NextPlace(forms, truck, boards) : null) ?? Name(KrText.Hint_everyCorner, KrText.Hint_fills);
        if (truck.Outlet.IsOverConcrete) return KrText.Hint_pour;
        return BackUp(task, truck, goal, goal is { } opening ? backingUp.Next(task, truck, opening) : null);
    }

    /// <summary>A small sign stands over what is to be filled. Where that is a bucket, the place before it is painted.</summary>
    /// <param name="move">Null where the truck only has to back up.</param>
    private Word BackUp(KrMissionCondition task, ConcreteTruck truck, Bounds? goal, Word? move = null)
    {
        Vector3 middle = goal?.Center ?? When.OnSite(task, place);
        return (move ?? Name(KrText.Hint_swingChute, KrText.Bucket_swingChute)) with
        {
            Goal = middle,
            IsSpot = true,
            Stand = bucket is null ? null : () => truck.StandBefore(task.Transform.ToLocalPoint(middle).OnMap()),
        };
    }
}
