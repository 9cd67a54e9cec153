using Kr.Content.Cargo;
using Kr.Content.World.TestTrack;
using Kr.Mission;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.Trials;

/// <summary>For the makers of the game: a tower crane on the proving ground, and bricks that the player has to buy for it.</summary>
internal sealed class TestCrane01 : MissionPlan
{
    public static readonly Vector3 Pad = Yard.Middle + new Vector3(-6, 0, -14);

    public override string Id => "Test_Crane_01";

    public override KrMissionMetaData Record =>
        new() { missionType = KrMissionType.Test, evoStages = [KrEVOStage.EVO1], contractor = "Hedda Rook" };

    public override int Fee => 1000;

    public override CranePad Crane => new(Pad, Height: 15);

    public override Step[][] Parts =>
    [
        [Set(Goods.Bricks, isOwn: false, (Yard.Middle + new Vector3(4, 0, -14), 0), (Yard.Middle + new Vector3(8, 0, -14), 90))],
    ];
}
