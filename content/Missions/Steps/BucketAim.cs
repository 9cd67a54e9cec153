using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.BucketOnGround;

namespace Kr.Content.Missions;

/// <summary>Brings the empty bucket of the player's digger to where the next bite begins.</summary>
internal sealed class BucketAim
{
    private readonly Func<KrMissionCondition, Word?> swing = NextBite.SwingingBack();
    private readonly Func<KrMissionCondition, Word?> tilt = Lever.Tilt(ArmAim.Lean, static () => !IsOpen);
    private readonly Lever reach = NextBite.Reaching();

    /// <summary>The arm has to come in or go out for it.</summary>
    public bool HasToReach(KrMissionCondition task) => reach.IsLess(task) || reach.IsMore(task);

    /// <summary>Null when the arm points there.</summary>
    public Word? Swing(KrMissionCondition task) => swing(task);

    /// <summary>What to do once the arm points there.</summary>
    public Word Lower(KrMissionCondition task)
    {
        if (!IsPushedOut && reach.IsLess(task)) return KrText.Hint_reachOut;
        if (!IsPulledIn && reach.IsMore(task)) return KrText.Hint_pullIn;
        return tilt(task) ?? KrText.Hint_lower;
    }

    /// <summary>A small sign stands over the place.</summary>
    public static Word Show(KrMissionCondition task, Word word) => word with { Goal = NextBite.StartOf(task), IsSpot = true };
}
