using Kr.Content.World.TestTrack;
using Kr.Mission;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.Trials;

/// <summary>For the makers of the game: a pile in the field of the proving ground, to be drilled and poured.</summary>
internal sealed class TestPile01 : MissionPlan
{
    public static readonly Vector3 Spot = Yard.Middle + new Vector3(75, 0, 16);

    public override string Id => "Test_Pile_01";

    public override KrMissionMetaData Record =>
        new() { missionType = KrMissionType.Test, evoStages = [KrEVOStage.EVO1], contractor = "Hedda Rook" };

    public override int Fee => 2000;

    public override Step[][] Parts => [[Pile(Spot, Vector2.Zero)], [Wait(3)]];
}
