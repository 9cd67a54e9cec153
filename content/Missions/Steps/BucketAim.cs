using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.BucketOnGround;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions;

/// <summary>Brings the empty bucket of the player's digger to where the next bite begins.</summary>
internal sealed class BucketAim
{
    /// <summary>Radians by which the teeth of a bucket that cuts may point to the digger, and away from it.</summary>
    private const float TO_DIGGER = 0.57f, AWAY = 0.31f;

    private readonly Func<KrMissionCondition, Word?> swing = NextBite.SwingingBack();
    private readonly Func<KrMissionCondition, Word?> tilt = Lever.Tilt(ArmAim.Lean, static () => !IsOpen);
    private readonly Lever reach = NextBite.Reaching();

    /// <summary>What has been set for this bite may stay while it does: else one hint would undo what another has asked for.</summary>
    private readonly Situation points, reaches, cuts;

    public BucketAim()
    {
        points = When.From(task => swing(task) is null, NextBite.PointsBadly);
        reaches = When.From(task => !reach.IsLess(task) && !reach.IsMore(task), When.Not(NextBite.Reaches));
        cuts = When.From(task => tilt(task) is null, static task => ArmAim.Lean(task) is < -TO_DIGGER or > AWAY);
    }

    /// <summary>The arm has to come in or go out for it.</summary>
    public bool HasToReach(KrMissionCondition task) => !reaches(task);

    /// <summary>Null when the arm points there.</summary>
    public Word? Swing(KrMissionCondition task) => points(task) ? null : swing(task);

    /// <summary>What to do once the arm points there.</summary>
    public Word Lower(KrMissionCondition task)
    {
        if (HasToReach(task))
        {
            if (!IsPushedOut && reach.IsLess(task)) return KrText.Hint_reachOut;
            if (!IsPulledIn && reach.IsMore(task)) return KrText.Hint_pullIn;
        }
        return cuts(task) ? KrText.Hint_lower : tilt(task) ?? KrText.Hint_lower;
    }

    /// <summary>A small sign stands over the place.</summary>
    public static Word Show(KrMissionCondition task, Word word) => word with { Goal = NextBite.StartOf(task), IsSpot = true };
}
