using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Kr.Content.Missions.Trials;

/// <summary>For the makers of the game: all that can be asked of the ground, one after the other.</summary>
internal sealed class TestGround01 : MissionPlan
{
    private static readonly Patch pit = Patch.Box(-1.2f, new(-5.5f, 0), 6, 7).Sloping(0.9f, new(-5.5f, 0), new(-5.5f, 3.5f));
    private static readonly Patch lawn = Patch.Box(0, new(5, 1), 10, 12);

    public override string Id => "Test_Ground_01";

    public override string Site => "EVO1_Start_002";

    public override Patch[] Ground => [lawn.Heaped(0.5f).Bumpy(0.25f)];

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Test, buildingType = KrBuildingType.Special, evoStages = [KrEVOStage.EVO1], isHidden = true,
    };

    public override Step[][] Parts =>
    [
        [Happens(Bring(Kobbin_E05_CompactExcavator, new(-5.5f, -6), 0, isEntered: true)), Dig(pit)],
        [Happens(Bring(Ostrin_Z80_Dozer, new(5, -8.5f), 0, isLent: true, isEntered: true)), Level(lawn)],
        [Fill(pit, GroundType.SAND, minutes: 1)],
        [Happens(Bring(Quist_C11_Compactor, new(5, -8.5f), 0, isLent: true, isEntered: true)), Roll(lawn), Rip(lawn)],
        [Sculpt(lawn.Heaped(0.8f))],
    ];
}
