using Kr.Content.World.TestTrack;
using Kr.Mission;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.Trials;

/// <summary>For the makers of the game: a slab shaped like a boot on the proving ground, to be filled by whatever pours concrete.</summary>
internal sealed class TestPour01 : MissionPlan
{
    public static readonly Vector3 Middle = Yard.Middle + new Vector3(16, 0.03f, -14);

    /// <summary>Three cubic metres.</summary>
    public static readonly Slab Boot = new(0.25f, new(-1.5f, -2, 1.8f, 4), new(0.3f, -2, 2.4f, 2));

    public override string Id => "Test_Pour_01";

    public override KrMissionMetaData Record =>
        new() { missionType = KrMissionType.Test, evoStages = [KrEVOStage.EVO1], contractor = "Hedda Rook" };

    public override int Fee => 2000;

    public override Step[][] Parts => [[Pour(Boot, middle: Middle)], [Wait(3)]];
}
