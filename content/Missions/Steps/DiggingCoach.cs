using Kr.Localization;
using Kr.Mission;
using Kr.UI;

namespace Kr.Content.Missions;

/// <summary>
/// Looks on while a hole is dug with whatever digger the player has, and leads its bucket from one load to the next. Where the earth goes
/// is up to him.
/// </summary>
/// <param name="hole">Its middle on the site.</param>
internal class DiggingCoach(Vector2 hole) : HintGuide
{
    /// <summary>
    /// Shares of a bucket: worth emptying where a bite brings no more, worth it when hardly anything is left to dig, and left in one that
    /// has been emptied.
    /// </summary>
    private const float WORTH_IT = 0.25f, SOME = 0.1f, EMPTY = 0.08f;

    /// <summary>What a bite has to bring for another one to follow before the bucket is emptied.</summary>
    private const float FAIR = 0.12f;

    /// <summary>Metres from its hole at which a digger begins to manoeuvre, and from which it rather turns round than backs up.</summary>
    protected const float ARRIVED = 13, TURNS = 35;

    /// <summary>The share of its way at which the stick is out so far that an open bucket empties.</summary>
    private const float UNFOLDED = 0.5f;

    private readonly NextBite bite = new();
    private PlayersDigger? digger;
    private bool hasToldDepth;

    /// <summary>The bucket is to be emptied.</summary>
    private bool hasLoad;

    /// <summary>The bucket has been lifted since the last bite, and what was in it when that began.</summary>
    private bool wasLifted = true;
    private float loadBefore = 1;

    /// <summary>The side to which the player swings his loads.</summary>
    private bool emptiesRight;

    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (!When.HasBucket) return When.ChangeTo(KrText.Hint_digger);
        if (LargerMachine.ForHole(task, hole) is { } larger) return larger;
        PlayersDigger? before = digger;
        digger = PlayersDigger.Find(before);
        if (digger is null) return When.PlayerFar(hole, ARRIVED)(task) ? Word.To(Hole(task), KrText.Hint_toHole) : EarthLeft.Show(task);
        hasLoad &= digger == before;
        bite.Look(task, digger);
        TellDepth();
        if (wasLifted && digger.Touches) loadBefore = digger.Load;
        wasLifted = !digger.Touches && (wasLifted || digger.IsLifted);
        float worth = task.Progress >= GroundCoach.LITTLE_LEFT ? SOME : WORTH_IT;
        hasLoad = hasLoad ? digger.Load >= EMPTY : digger.IsLoaded || digger.Load >= worth && IsEnough(task, digger);
        if ((digger.IsDriving || !hasLoad) && Place(task, digger) is { } place) return place;
        return Check(task, digger, hasLoad) ?? (hasLoad ? Carry(task, digger) : Fill(task, digger));
    }

    private void TellDepth()
    {
        const float Little = 0.2f; // metres
        if (hasToldDepth || bite.Deepest < Little) return;
        hasToldDepth = true;
        string text = KrText.Hint_depth.Translate(Written.Number(bite.Deepest, "0.0"));
        KrUIWindowController.ShowMessageWindow(text, KrUIMessageWindow.KrUIMessageWindowData.TimeToRead(text));
    }

    protected Vector3 Hole(KrMissionCondition task) => When.OnSite(task, hole);

    /// <summary>The bite is over, and another one would bring too little. Whoever swings a part of a load away empties it.</summary>
    private bool IsEnough(KrMissionCondition task, PlayersDigger digger) =>
        (TakesNoMore(digger) || digger.IsCurled || digger.IsLifted) && (digger.Load - loadBefore < FAIR || IsAside(task, digger));

    /// <summary>What comes before the bucket's next move.</summary>
    protected virtual Word? Check(KrMissionCondition task, PlayersDigger digger, bool hasLoad) => null;

    /// <summary>Leads the digger to where its arm comes to the marked ground. Null when it stands there, ready to work.</summary>
    private Word? Place(KrMissionCondition task, PlayersDigger digger)
    {
        Vector3 goal = Hole(task);
        bool isBehind = digger.Machine.MainTransform!.ToLocalPoint(goal).Z < 0, isTurnedAway = !digger.SwingsTo(goal);
        bool isTooShort = ArmReach.IsTooShort(task, digger);
        bool isTooFar = isTooShort || bite.Next == NextBite.Where.OutOfReach, isTooClose = bite.Next == NextBite.Where.Covered;
        if (digger.IsDriving)
        {
            float way = KrUtil.Distance2d(digger.Machine.GetPosition(), goal);
            if (isTurnedAway && way < ARRIVED) return KrText.Hint_turnRound;
            if (isTooFar)
                return Word.To(isTooShort ? goal : bite.Beyond, isBehind && way < TURNS ? KrText.Hint_backToHole : KrText.Hint_toHole);
            if (isTooClose) return isBehind ? KrText.Hint_pullForward : KrText.Hint_backUp;
            return digger.Machine.StabilizersMoving ? KrText.Hint_legsMove : KrText.Hint_wakeArm;
        }
        if (!isTooFar && !isTurnedAway && !isTooClose) return null;
        if (Fold(digger) is { } fold) return fold;
        if (isTooFar) return KrText.Hint_tooFar;
        if (isTurnedAway) return KrText.Hint_turnRoundFirst;
        return isBehind ? KrText.Hint_tooCloseBehind : KrText.Hint_tooClose;
    }

    /// <summary>The arm must be at rest before the digger can drive.</summary>
    private static Word? Fold(PlayersDigger digger)
    {
        if (Keeps(digger.Stick)) return digger.Stick.state > digger.Stick.initialState ? KrText.Hint_pullIn : KrText.Hint_reachOut;
        if (Keeps(digger.Boom)) return digger.Boom.state > digger.Boom.initialState ? KrText.Hint_lowerABit : KrText.Hint_lift;
        return null;

        static bool Keeps(KrMovementComponent part) => !part.CanSwitchMode(KrMachineState.Drive);
    }

    /// <summary>The arm brings no more into the bucket.</summary>
    private bool TakesNoMore(PlayersDigger digger) => digger.IsStopped || digger.IsPulledIn || !bite.IsAhead;

    /// <summary>
    /// Leads the empty bucket to its next load, wherever it is. Low over the ground it stays as long as it takes something there, also
    /// where another place would bring more.
    /// </summary>
    private Word Fill(KrMissionCondition task, PlayersDigger digger)
    {
        if (digger.IsOnItsBack) return KrText.Hint_liftToOpen;
        if (digger.IsLifted) return ToBite(task, bite.Swing(task) ?? bite.Reach(task) ?? LetDown(task));
        if (TakesNoMore(digger) || digger.Touches && digger.IsCurled)
            return digger.IsEmpty && !ArmReach.IsOverMarks(task, digger.Teeth) ? KrText.Hint_liftBeside : KrText.Hint_liftEmpty;
        if (!digger.Touches) return digger.Slides ? KrText.Hint_pointBack : ToBite(task, LetDown(task));
        return digger.Slides ? new Word(KrText.Hint_teethSlide) { IsAim = true } : KrText.Hint_bite;
    }

    private Word LetDown(KrMissionCondition task) => bite.Tilt(task) ?? (digger!.ComesNoLower ? KrText.Hint_pullIn : KrText.Hint_lower);

    /// <summary>A small sign stands over the place. Whoever still read it there would overshoot.</summary>
    private Word ToBite(KrMissionCondition task, Word way) =>
        way with { Goal = bite.Found?.Start ?? Hole(task), IsSpot = true, IsAim = true };

    /// <summary>Keeps in the bucket what it has taken, and brings that to where it can be emptied.</summary>
    protected Word Carry(KrMissionCondition task, PlayersDigger digger)
    {
        if (digger.CanCurl) return digger.IsLoaded ? KrText.Hint_curl : KrText.Hint_curlSome;
        return digger.IsLifted ? Empty(task, digger) : KrText.Hint_lift;
    }

    /// <summary>
    /// What falls out of the bucket would be in the way of the next bites. It may fall on either side. From the middle of the hole it is
    /// sent to where the player still sees it.
    /// </summary>
    protected virtual Word Empty(KrMissionCondition task, PlayersDigger digger)
    {
        const float Middle = 0.1f; // radians
        if (IsAside(task, digger)) return Open(digger, KrText.Hint_emptyHere);
        float angle = digger.AsideOf(Hole(task));
        float side = MathF.Abs(angle) > Middle ? angle : -AsideOfView((digger.Pin - digger.Axis).OnMap());
        if (MathF.Abs(side) > Middle) emptiesRight = side > 0;
        return new(KrText.Hint_swingAway) { Keys = [Word.TurnKey(emptiesRight ? 1 : -1)] };
    }

    /// <summary>The heap that falls out there doesn't reach the marked ground.</summary>
    private bool IsAside(KrMissionCondition task, PlayersDigger digger)
    {
        const float Aside = 0.8f, Spreads = 1.3f; // radians, and widths of the bucket
        return MathF.Abs(digger.AsideOf(Hole(task))) >= Aside && !ArmReach.IsOverMarks(task, digger.Pin, Spreads * digger.Width);
    }

    /// <summary>On a folded arm, an open bucket still looks up.</summary>
    protected static Word Open(PlayersDigger digger, KrText open) =>
        digger.IsOpen && digger.Stick.state < UNFOLDED ? KrText.Hint_reachOut : open;

    /// <summary>Radians by which an arm points to the right of where the player looks.</summary>
    private static float AsideOfView(Vector2 arm) =>
        Camera.Main is var view && view ? ArmAim.AngleBetween(arm, view.Transform.Forward.OnMap()) : 0;
}
