using Kr.Content.Cargo;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.Brackwater;

/// <summary>Ducts, gravel and a crown in the middle of the road: the engineer tests the fall with a marble.</summary>
internal sealed class RopewalkMarble : MissionPlan
{
    private const string DUCT = "PlasticCanal_Module_2m", CABLE = Goods.CableDrum, DRUM = Goods.EmptyDrum, MARBLE = "Marble";

    /// <summary>Shares of the day. Each part has its hour, at which the sun waits.</summary>
    private const float MORNING = 0.36f, NOON = 0.5f, AFTERNOON = 0.62f, EVENING = 0.7f;

    /// <summary>Metres to the bottom of the ducts, and from the street's middle to what is laid out beside it.</summary>
    private const float BOTTOM = -0.7f, ASIDE = -8.5f;

    /// <summary>Half of the road's width, and by how much its middle is higher than its edges: 2.5 per cent.</summary>
    private const float HALF = 3, CROWN = 0.075f;

    private const float SECONDS_OF_THE_TEST = 5;

    private static readonly Patch ducts = Patch.Box(BOTTOM, new(-4, 0), 8, 1.2f);

    /// <summary>One load, as it slides out of the truck; the crew fills the rest.</summary>
    private static readonly Patch bed = Patch.Box(-0.3f, Vector2.Zero, 5.5f, 3.2f);

    private static readonly Patch road = Patch.Box(0, Vector2.Zero, 40, 2 * HALF);

    private static readonly Patch crowned = road.Sloping(CROWN, new(0, -HALF), Vector2.Zero).Sloping(-CROWN, Vector2.Zero, new(0, HALF));

    public override string Id => Ropewalk.SECOND;

    public override string Site => Ropewalk.SITE;

    public override int Fee => 105_000;

    public override Patch[] Ground => [ducts];

    public override Action<Form> Result => Ropewalk.Rolled;

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.RoadWorks,
        evoStages = [KrEVOStage.EVO2],
        contractor = nameof(KrText.Okonkwo),
        difficulty = 3,
        neededPlayerLevel = 7,
        isUnlockedByMission = true,
        unlockedMissions = [Ropewalk.THIRD],
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Lay(new Piece("Duct 1", DUCT, new(-8, 0, ASIDE), 90), new Piece("Duct 2", DUCT, new(-5.5f, 0, ASIDE), 90),
                    new Piece("Duct 3", DUCT, new(-3, 0, ASIDE), 90), new Piece("Mains", CABLE, new(1, 0, ASIDE), 90),
                    new Piece("Empty drum", DRUM, new(5, 0, ASIDE), 90)),
                Hour(MORNING, stands: true), FlyDownTheStreet(), Note(KrText.Okonkwo, KrText.RopewalkMarble_note),
                Hedda(KrText.RopewalkMarble_ducts)),
            (Set(DUCT, isOwn: true, (new(-6.6f, BOTTOM, 0), 90), (new(-4.5f, BOTTOM, 0), 90), (new(-2.4f, BOTTOM, 0), 90))
            & Set(CABLE, isOwn: true, (new(3, 0, -4.8f), 90)) & Set(DRUM, isOwn: true, (new(6.5f, 0, -4.8f), 90)))
                .EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_takeUp)),
            Crew(Flat(), Shape(bed)),
        ],
        [
            Happens(Hour(NOON, stands: true), Hedda(KrText.RopewalkMarble_gravel)),
            Fill(bed, GroundType.GRAVEL, minutes: 5.7f, Ropewalk.PLANT)
                .Opens(FillingCoach.Filling(Vector2.Zero, Ropewalk.PLANT, "GRAVEL")),
            Crew(Shape(road with { Height = -0.4f }), Shape(crowned.Bumpy(0.14f), GroundType.GRAVEL)), // all of it is new gravel
        ],
        [
            Happens(Hour(AFTERNOON, stands: true), Hedda(KrText.RopewalkMarble_crown)),
            Sculpt(crowned, minutes: 4.7f, done: 0.5f, rank: KrMachineCategoryRank.Rank2).Opens(GroundCoach.Pushing(Vector2.Zero)),
            Crew(Shape(crowned, GroundType.GRAVEL)), // to the millimetre, for the marble
        ],
        [
            Happens(Hour(EVENING, stands: true), Hedda(KrText.RopewalkMarble_roll)),
            Roll(road, minutes: 2.7f, rank: KrMachineCategoryRank.Rank3).Opens(GroundCoach.Rolling(Vector2.Zero)),
            Happens(Black(), SendAway(), Pause()),
            Happens(Hedda(KrText.RopewalkMarble_test), Put(Id, MARBLE, areSolid: false, (new(0, CROWN + Marble.Radius, 0), 0)),
                FlyOnSite(SECONDS_OF_THE_TEST + 1, (new(-1.3f, 0.75f, 0.6f), new(0, 0.12f, -0.2f)),
                    (new(-1.1f, 0.6f, -0.8f), new(0, 0.1f, -1.2f)), (new(-1.2f, 0.5f, -3.6f), new(0, 0.05f, -2.9f)))),
            Complete(Forenoon(), Remove(MARBLE + " 0"), UseUp(DUCT, 3), UseUp(CABLE, 1), UseUp(DRUM, 1)),
            Happens(Music(Ropewalk.SONG), FlyTo(new(new(-9, 2.3f, -0.8f), new(-12.6f, 1.6f, 0.2f), 62), 8.4f,
                    (new(-9.8f, 2.5f, -1.1f), new(-14, 1.6f, -0.2f)), (new(-9.5f, 2.4f, -0.95f), new(-13.2f, 1.6f, 0))),
                Note(KrText.Okonkwo, KrText.RopewalkMarble_word)),
        ],
    ];

    public override void RegisterProps()
    {
        base.RegisterProps();
        Marble.Register(PathOfProp(Id, MARBLE), new(0, -CROWN, 0.1f - HALF), SECONDS_OF_THE_TEST);
    }
}
