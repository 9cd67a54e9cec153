namespace Kr.Mission;

/// <summary>Holds conditions and actions together. It is fulfilled at once and over with its important children.</summary>
public sealed class KrConditionGroup : KrMissionCondition
{
    public string groupName = "";

    public override string InfoText => groupName;

    public override bool ShowInMissionOverviewOverride => false;

    public override bool CountInProgressOverride => false;

    public override bool ShowObjectiveOverride => false;

    public override float CheckCondition() => 1;
}
