namespace Kr.Mission;

/// <summary>Fulfilled after a time, which goes on while the game is paused.</summary>
public sealed class KrConditionWaitForSeconds : KrMissionCondition
{
    public int seconds = 5;

    /// <summary>Unscaled seconds since the start of the game; 0 before the first check.</summary>
    private double conditionStartTime;

    public override string InfoText => seconds.ToString();

    public override bool ShowInMissionOverviewOverride => false;

    public override bool CountInProgressOverride => false;

    public override void OnResetCondition() => conditionStartTime = 0;

    public override float CheckCondition()
    {
        if (conditionStartTime != 0) return Clock.UnscaledNow > conditionStartTime + seconds ? 1 : 0;
        conditionStartTime = Clock.UnscaledNow;
        return 0;
    }
}
