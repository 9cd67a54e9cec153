using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.Brackwater;

/// <summary>Sewer pipes and a manhole in a trench into which nobody can see: the camera on the hook can.</summary>
internal sealed class RopewalkBelow : MissionPlan
{
    private const string SHORING = "Shoringpanel_01", PIPE = "ConcreteCanal_Module_2_5m", BASE = "ConcreteCanal_ManholeModule_01",
        RING = "ConcreteCanal_ManholeModule_02", CONE = "ConcreteCanal_ManholeModule_03";

    /// <summary>Shares of the day. Each part has its hour, at which the sun waits.</summary>
    private const float MORNING = 0.4f, NOON = 0.5f, AFTERNOON = 0.62f, EVENING = 0.7f;

    /// <summary>Metres to the bottom of the trench, and from the street's middle to what is laid out beside it.</summary>
    private const float BOTTOM = -2.3f, ASIDE = -8.5f;

    /// <summary>The player begins with half a dozen buckets, the crew digs the rest.</summary>
    private static readonly Patch pit = Patch.Box(-1, new(0.5f, 0), 5, 2), trench = Patch.Box(BOTTOM, Vector2.Zero, 16, 3);

    /// <summary>What is left open for one load of sand, beside the manhole.</summary>
    private static readonly Patch gap = Patch.Box(-0.3f, new(-3, 0), 5.5f, 3.2f);

    public override string Id => Ropewalk.FIRST;

    public override string Site => Ropewalk.SITE;

    public override int Fee => 86_000;

    public override Action<Form> Result => Ropewalk.Filled;

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.RoadWorks,
        evoStages = [KrEVOStage.EVO2],
        contractor = nameof(KrText.Varga),
        difficulty = 3,
        neededPlayerLevel = 5,
        unlockedMissions = [Ropewalk.SECOND],
        unlockedBuildingTypes = [KrBuildingType.RoadWorks, KrBuildingType.IndustrialFacility],
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true), FlyDownTheStreet(), Note(KrText.Varga, KrText.RopewalkBelow_note),
                Hedda(KrText.RopewalkBelow_dig)),
            Dig(pit, minutes: 4, done: 0.55f, rank: KrMachineCategoryRank.Rank3).Opens(Coaches.DiggingWithAny(Vector2.Zero)),
            Crew(SendAway(), Flat(), Shape(trench), Lay(new Piece("Shoring 1", SHORING, new(-5, 0, ASIDE), 90),
                new Piece("Shoring 2", SHORING, new(5, 0, ASIDE), 90))),
            Happens(Hedda(KrText.RopewalkBelow_shoring)),
            Set(SHORING, isOwn: true, (new(-6.3f, BOTTOM, 0), 90), (new(6.3f, BOTTOM, 0), 90))
                .EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_takeUp)),
        ],
        [
            Happens(Lay(new Piece("Sewer 1", PIPE, new(-6, 0, ASIDE), 90), new Piece("Sewer 2", PIPE, new(-2, 0, ASIDE), 90),
                    new Piece("Sewer 3", PIPE, new(2, 0, ASIDE), 90)),
                Hour(NOON, stands: true), Hedda(KrText.RopewalkBelow_pipes)),
            Set(PIPE, isOwn: true, (new(-3.7f, BOTTOM, 0), 90), (new(-1.15f, BOTTOM, 0), 90), (new(1.4f, BOTTOM, 0), 90))
                .EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_takeUp)),
        ],
        [
            Happens(Lay(new Piece("Manhole base", BASE, new(-2, 0, ASIDE)), new Piece("Manhole ring", RING, new(1, 0, ASIDE)),
                    new Piece("Manhole cone", CONE, new(4, 0, ASIDE))),
                Hour(AFTERNOON, stands: true), Hedda(KrText.RopewalkBelow_manhole, KrText.RopewalkBelow_camera)),
            Set(BASE, isOwn: true, (new(Ropewalk.MANHOLE, BOTTOM, 0), 90))
                .EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_takeUp)),
            Set(RING, isOwn: true, (new(Ropewalk.MANHOLE, BOTTOM + 1, 0), 90))
                .EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_takeUp)),
            Set(CONE, isOwn: true, (new(Ropewalk.MANHOLE, BOTTOM + 1.8f, 0), 90))
                .EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_takeUp)),
            Crew(SendAway(), UseUp(SHORING, 2), UseUp(PIPE, 3), UseUp(BASE, 1), UseUp(RING, 1), UseUp(CONE, 1), // all lies below the sand
                Shape(trench with { Height = 0 }), Shape(gap)), // in sand a full lorry would get stuck
        ],
        [
            Happens(Hour(EVENING, stands: true), Hedda(KrText.RopewalkBelow_sand)),
            Fill(gap, GroundType.SAND, minutes: 5, Ropewalk.PLANT)
                .Opens(FillingCoach.Filling(Vector2.Zero, Ropewalk.PLANT, "SAND")),
            Complete(Forenoon()),
            Happens(Music(Ropewalk.SONG), FlyTo(new(new(-15.7f, 1.2f, 0.75f), new(-11.3f, 0.9f, 0.05f), 44), 8.6f,
                (new(-32, 4.2f, 2), new(-16, 1, 0)), (new(-22.5f, 4, 1.7f), new(-12, 1, 0))),
                Note(KrText.Varga, KrText.RopewalkBelow_word)),
        ],
    ];
}
