using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.Sound;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions.Brackwater;

/// <summary>The breach in the causeway: culverts for the water, and earth on which the next load already drives.</summary>
internal sealed class GroundToStandOn : MissionPlan
{
    private const string CULVERT = "ConcreteCanal_Module_4_5m", PLANT = "GravelPlantEVO2";

    /// <summary>Shares of the day. Each part has its hour, at which the sun waits.</summary>
    private const float MORNING = 0.36f, NOON = 0.5f, AFTERNOON = 0.62f;

    /// <summary>Metres to the bottom of the breach.</summary>
    private const float BOTTOM = -2.3f;

    private const float ASIDE = CausewayWalk.CulvertsAside;

    private static readonly Patch breach = Patch.Box(BOTTOM, Vector2.Zero, 12, 20);

    /// <summary>Sixteen cubic metres beside the culverts, as far as a load slides from the edge. The crew fills the rest.</summary>
    private static readonly Patch flank = Patch.Box(BOTTOM, new(4.3f, 0), 3.4f, 6);

    private static readonly Patch road = Patch.Box(0, Vector2.Zero, 20, 10);

    /// <summary>Fourteen cubic metres, which a load of twenty fills: some of it comes to lie beside them.</summary>
    private static readonly Patch bed = Patch.Box(-0.4f, Vector2.Zero, 7, 5);

    public override string Id => "EVOII_Gatekeeper_50x25_01";

    public override string Site => "EVO3_Gatekeeper_003_02";

    public override int Fee => 180_000;

    /// <summary>On the port's side, with their rear ends towards the gap: nobody gets over it yet.</summary>
    protected override (Vector2 Rear, float Turn)[] StandsIn(int part) => [(new(9.5f, -0.8f), 90), (new(23, -0.8f), 90)];

    public override Patch[] Ground => [breach];

    public override Action<Form> Result => CausewayWalk.Embankment;

    public override (int Part, ConstructionMusicType Type)[] Music => [(2, ConstructionMusicType.EPIC)];

    protected override Act Film => FlyTo(new(new(2.6f, 2.45f, -16.6f), new(0.5f, 0.95f, -13.6f), 40), 8.4f,
        (new(9.5f, 3.4f, -19), new(-1, 2.2f, -7)), (new(7.4f, 2.4f, -19.4f), new(-0.6f, 1.9f, -9)),
        (new(5.2f, 1.7f, -18.8f), new(0, 1.6f, -11)));

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Gatekeeper,
        evoStages = [KrEVOStage.EVO2],
        contractor = nameof(KrText.Okonkwo),
        difficulty = 3,
        playableOnlyOnce = true,
        neededPlayerLevel = 10,
        isUnlockedByMission = true,
        unlockedMissions = ["EVOII_Gatekeeper_50x25_02"],
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Lay([.. Enumerable.Range(0, 4).Select(static i => new Piece($"Culvert {i}", CULVERT,
                new(i * 3.2f + 9.5f, 0.1f, -8.6f)))]),
                Hour(MORNING, stands: true), FlyIn(), Note(KrText.Okonkwo, KrText.Breach_note), Hedda(KrText.Breach_culverts)),
            Set(CULVERT, isOwn: true, (new(-ASIDE, BOTTOM, 2.3f), 0), (new(ASIDE, BOTTOM, 2.3f), 0), (new(-ASIDE, BOTTOM, -2.3f), 0),
                (new(ASIDE, BOTTOM, -2.3f), 0)).EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_takeUp)),
        ],
        [
            Happens(Hour(NOON, stands: true), Hedda(KrText.Breach_soil, KrText.Breach_reverse)),
            Fill(flank, GroundType.SOIL, minutes: 6, PLANT, upTo: BOTTOM + 0.8f)
                .Opens(FillingCoach.Filling(new(4.3f, 0), PLANT, "SOIL")),
            Crew(Flat(), Shape(road.Bumpy(0.14f))),
            Level(road, minutes: 3, rank: KrMachineCategoryRank.Rank3).Opens(GroundCoach.Pushing(Vector2.Zero)),
        ],
        [
            Happens(Hour(AFTERNOON, stands: true), Shape(bed), Hedda(KrText.Breach_gravel)),
            Fill(bed, GroundType.GRAVEL, minutes: 5.7f, PLANT)
                .Opens(FillingCoach.Filling(Vector2.Zero, PLANT, "GRAVEL")),
            Crew(Shape(road with { Height = -0.3f }), Shape(road, GroundType.GRAVEL)), // all of it is new gravel
            Roll(road, minutes: 3, rank: KrMachineCategoryRank.Rank3).Opens(GroundCoach.Rolling(Vector2.Zero)),
            .. Finish(),
            Happens(Note(KrText.Okonkwo, KrText.Breach_word)),
        ],
    ];
}
