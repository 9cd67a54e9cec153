using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.ArmReach;

namespace Kr.Content.Missions;

/// <summary>Looks on while a hole is dug with whatever digger the player has. Where the earth goes is up to him.</summary>
internal sealed class AnyDiggerCoach(Vector2 hole) : HintGuide
{
    private readonly BucketOnGround bucket = new();

    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (!When.HasBucket) return KrText.Hint_digger;
        if (LargerMachine.ForDigging(task, hole) is { } larger) return larger;
        if (Place(task) is { } place) return place;
        return bucket.Fill(task) ?? NextBite.Show(task);
    }

    /// <summary>Leads the digger to where its arm comes to the marked ground. Null when it stands there, ready to work.</summary>
    private Word? Place(KrMissionCondition task)
    {
        bool isTooShort = IsTooShort(task);
        if (StandsToWork && (isTooShort || NextBite.IsOutOfReach(task))) return KrText.Hint_tooFar;
        if (IsAsleep && !isTooShort && IsTurnedAway(task)) return KrText.Hint_turnRound;
        if (isTooShort || IsAsleep && NextBite.IsToComeCloser(task)) return Word.To(When.OnSite(task, hole), KrText.Hint_toHole);
        if (IsAsleep && NextBite.IsToMakeRoom(task)) return IsToDriveOn(task) ? KrText.Hint_pullForward : KrText.Hint_backUp;
        if (IsAsleep) return KrText.Hint_wakeArm;
        if (!StandsToWork || !NextBite.IsCovered(task)) return null;
        return IsToDriveOn(task) ? KrText.Hint_tooCloseBehind : KrText.Hint_tooClose;
    }
}
