using Kr.Localization;
using Kr.Mission;
using static Kr.UI.KrUIVirtualInput;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions;

/// <summary>Looks on at a digger's bucket from one load to the next.</summary>
internal sealed class Bites
{
    /// <summary>
    /// Shares of a bucket: enough to end a bite, worth emptying when the arm can't go on, worth it when hardly more is to be had, and what
    /// is left in one that has been emptied.
    /// </summary>
    private const float LOADED = 0.6f, WORTH_IT = 0.25f, SOME = 0.1f, EMPTY = 0.08f;

    /// <summary>The share of its way at which the stick is in.</summary>
    private const float IS_IN = 0.1f;

    /// <summary>Metres from its hole at which a digger begins to manoeuvre, and from which it rather turns round than backs up.</summary>
    public const float ARRIVED = 13, TURNS = 35;

    /// <summary>The share of its way at which the bucket is curled.</summary>
    private const float IS_CURLED = 0.2f;

    /// <summary>The same for an opened one.</summary>
    internal const float IS_OPEN = 0.97f;

    /// <summary>Metres that the teeth go into the ground for a bite: where the bucket has been before it would only scrape.</summary>
    private const float DEEP = 0.15f;

    /// <summary>Metres over the site at which the empty bucket is clear of its hole.</summary>
    private const float CLEAR = 0.3f;

    /// <summary>Metres below the bucket within which the ground would hold an arm that is pulled in or pushed out.</summary>
    private const float ROOM = 0.1f;

    /// <summary>Seconds after which an arm that doesn't move is stuck.</summary>
    private const float STUCK = 0.7f;

    private const InputElement Left = InputElement.Thumbstick_Left, Right = InputElement.Thumbstick_Right;

    private readonly Func<Func<Digger, Situation>, Situation> with;

    /// <summary>The bucket is on the ground or in it.</summary>
    private readonly Situation touches;

    /// <summary>The arm brings no more into the bucket, which is still in its hole.</summary>
    private readonly Situation isOver;

    private readonly Situation isCurled;

    /// <param name="with">Makes a situation of the digger at work: it may be known from the beginning, or chosen by the player.</param>
    /// <param name="hole">Its middle on the site.</param>
    public Bites(Func<Func<Digger, Situation>, Situation> with, Vector2 hole)
    {
        this.with = with;
        Situation isIn = with(static digger => When.InTheGround(digger, DEEP)), standsOnGround = IsHeld(static digger => digger.Boom);
        Situation cuts = When.From(isIn, with(When.InTheAir));
        touches = task => cuts(task) || standsOnGround(task);
        isOver = IsOver();
        isCurled = with(static digger => When.Before(digger.Machine, digger.Bucket, IS_CURLED));
        Situation leansOnWall = IsHeld(static digger => digger.Bucket);
        CanCurl = task => !isCurled(task) && !leansOnWall(task);
        Situation isFull = Holds(LOADED), hasSome = Holds(SOME), isWorthIt = Holds(WORTH_IT);
        Situation isEnough = task => isWorthIt(task) || task.Progress >= GroundCoach.LITTLE_LEFT && hasSome(task);
        HasLoad = When.From(
            task => isFull(task) || isEnough(task) && (isCurled(task) || isOver(task) || !touches(task)),
            When.Not(Holds(EMPTY)));
        Approach = ComeNear(hole);
        Hints = Bite();
    }

    /// <summary>It is to be lifted first where the wall of the hole is in its way.</summary>
    private Situation CanCurl { get; }

    /// <summary>The bucket is to be emptied.</summary>
    public Situation HasLoad { get; }

    /// <summary>To a place from where the arm comes to the whole hole.</summary>
    public KrMissionHint[] Approach { get; }

    /// <summary>From wherever the empty bucket is to the next load.</summary>
    public KrMissionHint[] Hints { get; }

    /// <summary>Keeps in the bucket what it has taken, be it a load or less.</summary>
    public KrMissionHint[] Curl(Situation isDue) =>
    [
        new(KrText.Hint_curl, When.All(When.From(Holds(LOADED), When.Not(Holds(WORTH_IT))), isDue, CanCurl)) { Control = Right },
        new(KrText.Hint_curlSome, When.All(isDue, CanCurl)) { Control = Right },
    ];

    /// <summary>Empties the bucket where it is.</summary>
    public KrMissionHint[] Empty(Situation hasLoad) =>
    [
        new(KrText.Hint_lift, When.All(hasLoad, with(static digger => When.Barred(digger, STUCK)))) { Control = Right },
        new(KrText.Hint_reachOut, When.All(hasLoad, IsOpen())) { Control = Left }, // near the digger it still looks up
        new(KrText.Hint_open, hasLoad) { Control = Right },
    ];

    private Situation IsOpen() => with(static digger => When.Past(digger.Machine, digger.Bucket, IS_OPEN));

    private Situation IsOver()
    {
        Situation isIn = IsIn(), isStuck = IsStuck(static digger => digger.Stick), isWedged = IsStuck(static digger => digger.Bucket);
        return When.From(task => touches(task) && (isIn(task) || ArmAim.MissesMarks(task) || isStuck(task)) || isWedged(task), IsOut());
    }

    /// <summary>The ground or a wall holds a part, and will until the bucket is lifted.</summary>
    private Situation IsHeld(Func<Digger, int> part) => When.From(IsStuck(part), IsOut());

    /// <summary>The bucket is clear of its hole.</summary>
    private Situation IsOut() => with(static digger => When.OutOfTheHole(digger, CLEAR));

    private Situation IsIn() => with(static digger => When.Before(digger.Machine, digger.Stick, IS_IN));

    private Situation IsStuck(Func<Digger, int> part) => with(digger => When.Stuck(digger.Machine, part(digger), STUCK));

    private Situation Holds(float share) => with(digger => When.Filled(digger.Machine, share, digger.Load));

    private KrMissionHint[] ComeNear(Vector2 hole)
    {
        Situation drives = with(static digger => When.Drives(digger.Machine));
        Situation isFar = with(digger => When.Far(digger.Machine, hole, ARRIVED));
        Func<KrMissionCondition, Vector3> goal = task => When.OnSite(task, hole);
        return
        [
            new(KrText.Hint_backToHole, When.All(isFar, ArmReach.IsBehind, When.Not(with(digger => When.Far(digger.Machine, hole, TURNS)))))
            {
                Goal = goal,
            },
            new(KrText.Hint_toHole, isFar) { Goal = goal },
            new(KrText.Hint_pullForward, When.All(drives, ArmReach.IsInTheWay, ArmReach.IsToDriveOn)),
            new(KrText.Hint_backUp, When.All(drives, ArmReach.IsInTheWay)),
            new(KrText.Hint_turnRound, When.All(drives, ArmReach.IsTurnedAway)),
            new(KrText.Hint_backToHole, When.All(drives, ArmReach.IsTooShortForAll, ArmReach.IsBehind)) { Goal = goal },
            new(KrText.Hint_toHole, When.All(drives, ArmReach.IsTooShortForAll)) { Goal = goal },
            new(KrText.Hint_legsMove, When.All(drives, with(static digger => When.MovesItsLegs(digger.Machine)))),
            new(KrText.Hint_wakeArm, drives),
        ];
    }

    private KrMissionHint[] Bite() =>
    [
        new(KrText.Hint_pullIn, Folds(static digger => digger.Stick, isPast: true)) { Control = Left },
        new(KrText.Hint_reachOut, Folds(static digger => digger.Stick, isPast: false)) { Control = Left },
        new(KrText.Hint_lift, Folds(static digger => digger.Boom, isPast: false)) { Control = Right },
        new(KrText.Hint_lowerABit, Folds(static digger => digger.Boom, isPast: true)) { Control = Right },
        new(KrText.Hint_tooCloseBehind, When.All(ArmReach.IsInTheWay, ArmReach.IsToDriveOn)),
        new(KrText.Hint_tooClose, ArmReach.IsInTheWay),
        new(KrText.Hint_turnRoundFirst, ArmReach.IsTurnedAway),
        new(KrText.Hint_tooFar, ArmReach.IsTooShortForAll),
        BucketOnGround.Lifting,
        BucketOnGround.Beside(isOver),
        new(KrText.Hint_liftEmpty, task => isOver(task) || touches(task) && isCurled(task)) { Control = Right }, // curled, it can't bite
        BucketOnGround.PointingDown,
        new(KrText.Hint_bite, touches) { Control = Left },
        .. Array.ConvertAll(Aim(), static hint => hint with { Goal = NextBite.StartOf, IsSpot = true }),
    ];

    /// <summary>Brings the empty bucket to where the next bite begins.</summary>
    private KrMissionHint[] Aim()
    {
        KrMissionHint[] swing = NextBite.SwingingBack(static _ => true);
        Situation isOpen = IsOpen(), isInHole = When.Not(IsOut());
        Situation canReachOut = with(static digger => When.Before(digger.Machine, digger.Stick, Coaches.IS_OUT));
        Lever reach = NextBite.Reaching();
        Situation restsOnGround = When.From(
            When.Not(with(static digger => When.InTheAir(digger))), When.Not(with(static digger => When.Lower(digger, ROOM))));
        return
        [
            new(KrText.Hint_liftEmpty, task => restsOnGround(task) && (reach.IsLess(task) || reach.IsMore(task))) { Control = Right },
            .. swing.Select(hint => new KrMissionHint(KrText.Hint_liftEmpty, When.All(isInHole, hint.IsDue)) { Control = Right }),
            .. swing,
            new(KrText.Hint_reachOut, When.All(canReachOut, reach.IsLess)) { Control = Left },
            new(KrText.Hint_pullIn, When.All(When.Not(IsIn()), reach.IsMore)) { Control = Left },
            .. Lever.Tilt(ArmAim.Lean, When.Not(isOpen)),
            new(KrText.Hint_lower, static _ => true) { Control = Right },
        ];
    }

    /// <summary>The digger has to drive elsewhere, and its arm must be at rest for that.</summary>
    private Situation Folds(Func<Digger, int> part, bool isPast) =>
        When.All(with(digger => When.KeepsFromDriving(digger.Machine, part(digger), isPast)), IsMisplaced);

    private static bool IsMisplaced(KrMissionCondition task) =>
        ArmReach.IsTurnedAway(task) || ArmReach.IsInTheWay(task) || ArmReach.IsTooShortForAll(task);
}
