using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.ArmReach;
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

    /// <summary>Metres from its hole at which a digger begins to manoeuvre, and from which it rather turns round than backs up.</summary>
    public const float ARRIVED = 13, TURNS = 35;

    /// <summary>The share of its way at which the bucket is curled.</summary>
    private const float IS_CURLED = 0.2f;

    /// <summary>Metres over the site at which the empty bucket is clear of its hole.</summary>
    private const float CLEAR = 0.3f;

    /// <summary>Metres below the bucket within which the ground would hold an arm that is pulled in or pushed out.</summary>
    private const float ROOM = 0.1f;

    private readonly Digger digger;
    private readonly Vector2 hole;
    private readonly BucketOnGround ground = new();
    private readonly BucketAim aim = new();
    private readonly Situation pointsWell = When.From(NextBite.PointsWell, NextBite.PointsBadly);
    private readonly Situation isClear, isCurled, isBarred, isFull, restsOnGround;

    /// <summary>A wall holds the bucket, and will until it is lifted.</summary>
    private readonly Situation leansOnWall;

    /// <summary>The arm brings no more into the bucket, which is still in its hole.</summary>
    private readonly Situation isOver;

    /// <param name="hole">Its middle on the site.</param>
    public Bites(Digger digger, Vector2 hole)
    {
        this.digger = digger;
        this.hole = hole;
        isClear = When.OutOfTheHole(digger, CLEAR);
        isCurled = When.Before(digger.Machine, digger.Bucket, IS_CURLED);
        isBarred = When.Barred(digger, BucketOnGround.STUCK);
        isFull = When.From(Holds(LOADED), When.Not(Holds(WORTH_IT)));
        restsOnGround = When.From(When.Not(When.InTheAir(digger)), When.Not(When.Lower(digger, ROOM)));
        leansOnWall = When.From(IsStuck(digger.Bucket), isClear);
        isOver = IsOver();
        HasLoad = IsLoaded();
    }

    /// <summary>The bucket is to be emptied.</summary>
    public Situation HasLoad { get; }

    /// <summary>Leads the digger to a place from where its arm comes to the whole hole. Null when it stands there, ready to work.</summary>
    public Word? Approach(KrMissionCondition task)
    {
        Vector3 goal = When.OnSite(task, hole);
        if (When.Far(digger.Machine, hole, ARRIVED)(task))
        {
            bool backsUp = IsBehind(task) && !When.Far(digger.Machine, hole, TURNS)(task);
            return Word.To(goal, backsUp ? KrText.Hint_backToHole : KrText.Hint_toHole);
        }
        if (!When.Drives(digger.Machine)(task)) return null;
        if (IsInTheWay(task)) return IsToDriveOn(task) ? KrText.Hint_pullForward : KrText.Hint_backUp;
        if (IsTurnedAway(task)) return KrText.Hint_turnRound;
        if (IsTooShortForAll(task)) return Word.To(goal, IsBehind(task) ? KrText.Hint_backToHole : KrText.Hint_toHole);
        return When.MovesItsLegs(digger.Machine)(task) ? KrText.Hint_legsMove : KrText.Hint_wakeArm;
    }

    /// <summary>
    /// Keeps in the bucket what it has taken, be it a load or less. Null when it does, or has to be lifted first from the wall of its hole.
    /// </summary>
    public Word? Curl(KrMissionCondition task)
    {
        bool isLoad = isFull(task);
        if (isCurled(task) || leansOnWall(task)) return null;
        return isLoad ? KrText.Hint_curl : KrText.Hint_curlSome;
    }

    /// <summary>Empties the bucket where it is.</summary>
    public Word Empty(KrMissionCondition task)
    {
        if (isBarred(task) && !BucketOnGround.IsUp) return KrText.Hint_lift;
        return BucketOnGround.IsOpen ? KrText.Hint_reachOut : KrText.Hint_open; // near the digger it still looks up
    }

    /// <summary>Leads the empty bucket to its next load, wherever it is.</summary>
    public Word Fill(KrMissionCondition task)
    {
        if (Leave(task) is { } leave) return leave;
        if (ground.IsOnItsBack(task)) return KrText.Hint_liftToOpen;
        bool takesNoMore = isOver(task);
        if (takesNoMore && BucketOnGround.IsEmpty && !BucketOnGround.IsPulledIn && !pointsWell(task)) return KrText.Hint_liftBeside;
        if (takesNoMore || ground.Touches(task) && isCurled(task)) return KrText.Hint_liftEmpty; // curled, it can't bite
        if (ground.Slides(task)) return KrText.Hint_pointBack;
        return ground.Touches(task) ? KrText.Hint_bite : BucketAim.Show(task, Aim(task));
    }

    /// <summary>The digger has to drive elsewhere, and its arm must be at rest for that. Null when it stands well.</summary>
    private Word? Leave(KrMissionCondition task)
    {
        bool isInTheWay = IsInTheWay(task), isTurnedAway = IsTurnedAway(task);
        if (!isInTheWay && !isTurnedAway && !IsTooShortForAll(task)) return null;
        if (KeepsFromDriving(digger.Stick, isPast: true)) return KrText.Hint_pullIn;
        if (KeepsFromDriving(digger.Stick, isPast: false)) return KrText.Hint_reachOut;
        if (KeepsFromDriving(digger.Boom, isPast: false)) return KrText.Hint_lift;
        if (KeepsFromDriving(digger.Boom, isPast: true)) return KrText.Hint_lowerABit;
        if (isInTheWay) return IsToDriveOn(task) ? KrText.Hint_tooCloseBehind : KrText.Hint_tooClose;
        return isTurnedAway ? KrText.Hint_turnRoundFirst : KrText.Hint_tooFar;

        bool KeepsFromDriving(int part, bool isPast) => When.KeepsFromDriving(digger.Machine, part, isPast)(task);
    }

    /// <summary>On the ground an arm moves neither in and out nor aside.</summary>
    private Word Aim(KrMissionCondition task)
    {
        if (restsOnGround(task) && aim.HasToReach(task)) return KrText.Hint_liftEmpty;
        if (aim.Swing(task) is { } swing) return isClear(task) ? swing : KrText.Hint_liftEmpty;
        return aim.Lower(task);
    }

    private Situation IsOver()
    {
        Situation isIn = When.Before(digger.Machine, digger.Stick, BucketOnGround.IS_IN);
        Situation isStuck = IsStuck(digger.Stick), isWedged = IsStuck(digger.Bucket);
        return When.From(
            task => ground.Touches(task) && (isIn(task) || ArmAim.MissesMarks(task) || isStuck(task)) || isWedged(task), isClear);
    }

    private Situation IsLoaded()
    {
        Situation isEnough = Holds(LOADED), isWorthIt = Holds(WORTH_IT), isSome = Holds(SOME);
        return When.From(
            task => isEnough(task) || (isWorthIt(task) || task.Progress >= GroundCoach.LITTLE_LEFT && isSome(task))
                && (isCurled(task) || isOver(task) || !ground.Touches(task)),
            When.Not(Holds(EMPTY)));
    }

    private Situation IsStuck(int part) => When.Stuck(digger.Machine, part, BucketOnGround.STUCK);

    private Situation Holds(float share) => When.Filled(digger.Machine, share, digger.Load);
}
