using Kr.Mission;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.Trials;

/// <summary>For the makers of the game: waits for them.</summary>
internal sealed class TestFlow01 : MissionPlan
{
    public override string Id => "Test_Flow_01";

    public override KrMissionMetaData Record => new() { missionType = KrMissionType.Test, isHidden = true, evoStages = [KrEVOStage.EVO1] };

    public override Step[][] Parts => [[Debug(), Wait(2)]];
}
