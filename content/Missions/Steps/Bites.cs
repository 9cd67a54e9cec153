using System.Numerics;
using Kr.Localization;
using Kr.Mission;
using static Kr.UI.KrUIVirtualInput;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions;

/// <summary>Looks on at a digger's bucket from one load to the next.</summary>
internal sealed class Bites
{
    /// <summary>
    /// Shares of a bucket: worth emptying, worth it when the bite is over, and what is left in one that has been emptied.
    /// </summary>
    private const float LOADED = 0.6f, SOME = 0.1f, EMPTY = 0.08f;

    /// <summary>The share of its way at which the stick is in.</summary>
    private const float IS_IN = 0.35f;

    /// <summary>Metres from its hole at which a digger begins to manoeuvre, and from which it rather turns round than backs up.</summary>
    public const float ARRIVED = 13, TURNS = 35;

    /// <summary>Metres beyond the middle of the marked ground at which a bite begins.</summary>
    private const float BEYOND = 0.3f;

    /// <summary>The share of its way at which the bucket is curled.</summary>
    private const float IS_CURLED = 0.2f;

    /// <summary>
    /// Radians by which the lowered bucket's teeth may point away from the digger, or to it, and where they should be: it would slide over
    /// the earth, or stand on its back.
    /// </summary>
    private const float AWAY = 0.5f, ON_ITS_BACK = 0.32f, UPRIGHT = 0.08f;

    /// <summary>Metres beside what is to be dug: the arm has to swing, and points well enough.</summary>
    private const float ASIDE = 0.7f, STRAIGHT = 0.2f;

    /// <summary>Metres over the site at which the empty bucket is clear of its hole.</summary>
    private const float CLEAR = 0.3f;

    /// <summary>Seconds after which an arm that doesn't move is stuck.</summary>
    private const float STUCK = 0.7f;

    private const InputElement Left = InputElement.Thumbstick_Left, Right = InputElement.Thumbstick_Right;

    private readonly Func<Func<Digger, Situation>, Situation> with;

    /// <summary>The bucket is on the ground or in it.</summary>
    private readonly Situation touches;

    /// <summary>The arm brings no more into the bucket, which is still in its hole.</summary>
    private readonly Situation isOver;

    /// <param name="with">Makes a situation of the digger at work: it may be known from the beginning, or chosen by the player.</param>
    /// <param name="hole">Its middle on the site.</param>
    public Bites(Func<Func<Digger, Situation>, Situation> with, Vector2 hole)
    {
        this.with = with;
        Situation isInTheAir = with(When.InTheAir), standsOnGround = IsHeld(static digger => digger.Boom);
        touches = task => !isInTheAir(task) || standsOnGround(task);
        isOver = IsOver();
        Situation isCurled = with(static digger => When.Before(digger.Machine, digger.Bucket, IS_CURLED));
        Situation leansOnWall = IsHeld(static digger => digger.Bucket);
        CanCurl = task => !isCurled(task) && !leansOnWall(task);
        Situation isFull = Holds(LOADED), hasSome = Holds(SOME);
        HasLoad = When.From(task => isFull(task) || hasSome(task) && (isCurled(task) || isOver(task)), When.Not(Holds(EMPTY)));
        Approach = ComeNear(hole);
        Hints = Bite();
    }

    /// <summary>It is to be lifted first where the wall of the hole is in its way.</summary>
    public Situation CanCurl { get; }

    /// <summary>The bucket is to be emptied.</summary>
    public Situation HasLoad { get; }

    /// <summary>To a place from where the arm comes to the whole hole.</summary>
    public KrMissionHint[] Approach { get; }

    /// <summary>From wherever the empty bucket is to the next load.</summary>
    public KrMissionHint[] Hints { get; }

    private Situation IsOver()
    {
        Situation isIn = IsIn(), isStuck = IsStuck(static digger => digger.Stick), isWedged = IsStuck(static digger => digger.Bucket);
        return When.From(task => touches(task) && (isIn(task) || ArmAim.IsPulledIn(task) || isStuck(task)) || isWedged(task), IsOut());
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

    private KrMissionHint[] Bite()
    {
        Situation isIn = IsIn(), isOut = with(static digger => When.Past(digger.Machine, digger.Stick, Coaches.IS_OUT));
        Situation isShort = When.From(task => isIn(task) || !LastEarth.IsSought(task) && ArmAim.OffsetFromMiddle(task) is { Y: < 0 },
            task => isOut(task) || ArmAim.OffsetFromMiddle(task) is { Y: > BEYOND });
        Func<KrMissionCondition, float?> aside = static task => (LastEarth.OffsetFrom(task) ?? ArmAim.OffsetFromMiddle(task))?.X;
        return
        [
            new(KrText.Hint_pullIn, Folds(static digger => digger.Stick, isPast: true)) { Control = Left },
            new(KrText.Hint_reachOut, Folds(static digger => digger.Stick, isPast: false)) { Control = Left },
            new(KrText.Hint_lift, Folds(static digger => digger.Boom, isPast: false)) { Control = Right },
            new(KrText.Hint_lowerABit, Folds(static digger => digger.Boom, isPast: true)) { Control = Right },
            new(KrText.Hint_tooCloseBehind, When.All(ArmReach.IsInTheWay, ArmReach.IsToDriveOn)),
            new(KrText.Hint_tooClose, ArmReach.IsInTheWay),
            new(KrText.Hint_turnRoundFirst, ArmReach.IsTurnedAway),
            new(KrText.Hint_tooFar, ArmReach.IsTooShortForAll),
            new(KrText.Hint_liftEmpty, isOver) { Control = Right },
            new(KrText.Hint_bite, touches) { Control = Left },
            Coaches.Swing(KrText.Hint_swingBack, "LeftLeft", When.TooLarge(aside, ASIDE, STRAIGHT)),
            Coaches.Swing(KrText.Hint_swingBack, "LeftRight", When.TooLarge(task => -aside(task), ASIDE, STRAIGHT)),
            new(KrText.Hint_reachOut, isShort) { Control = Left },
            new(KrText.Hint_pointDown, When.TooLarge(static task => -ArmAim.Lean(task), ON_ITS_BACK, UPRIGHT)) { Control = Right },
            new(KrText.Hint_pointBack, When.TooLarge(ArmAim.Lean, AWAY, UPRIGHT)) { Control = Right },
            LastEarth.Hint,
            new(KrText.Hint_lower, static _ => true) { Control = Right },
        ];
    }

    /// <summary>The digger has to drive elsewhere, and its arm must be at rest for that.</summary>
    private Situation Folds(Func<Digger, int> part, bool isPast) =>
        When.All(with(digger => When.KeepsFromDriving(digger.Machine, part(digger), isPast)), IsMisplaced);

    private static bool IsMisplaced(KrMissionCondition task) =>
        ArmReach.IsTurnedAway(task) || ArmReach.IsInTheWay(task) || ArmReach.IsTooShortForAll(task);
}
