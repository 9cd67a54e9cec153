using Kr.Content.Roads;
using Kr.Content.World;
using Kr.Content.World.Buildings;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;
using Grounds = Kr.Content.World.Sites.Grounds;

namespace Kr.Content.Missions.Highmoor;

/// <summary>
/// A market street between stalls, wide enough for the little machines only. The first hole is dry; in the second there is a spring.
/// </summary>
internal sealed class SomewhereALeak : MissionPlan
{
    private const string PIPE = "ConcreteCanal_Module_1m", DUCTS = "Pallet_PVC_Pipes_01", PLANT = "GravelPlantEVO3", MARKET = "Market",
        SPRING = "Spring", STREET = "Street", PAVEMENT = "Pavement", BESIDE = "Beside the lane";

    /// <summary>Metres to the bottom of the second hole.</summary>
    private const float BOTTOM = -0.8f;

    /// <summary>The sun waits in each part.</summary>
    private const float MORNING = 0.36f, FORENOON = 0.42f, NOON = 0.5f, AFTERNOON = 0.58f, LATE = 0.66f;

    private static readonly Vector2 dry = new(-7, 0), wet = new(5, 0);

    /// <summary>Two cubic metres, then four.</summary>
    private static readonly Patch first = Patch.Box(-0.5f, dry, 2, 2), second = Patch.Box(BOTTOM, wet, 2.5f, 2);

    /// <summary>Six cubic metres over the pipe: one load, which covers it as it slides out.</summary>
    private static readonly Patch trench = Patch.Box(-0.5f, wet, 4, 3);

    /// <summary>The parts in which the lane is worked on.</summary>
    private const int MILLING = 0, PAVING = 4;

    /// <summary>90 square metres. The old lane is milled, the new one laid when the pipes are in.</summary>
    private static readonly Lane old = new("LeakOld", Vector3.Zero, Width: 3, Length: 30, Turn: 90), lane = old with { Name = "LeakNew" };

    /// <summary>From the middle of the old lane to where the street is untouched.</summary>
    private static readonly double along = old.Length / 2 + 0.4, aside = old.Width / 2 + 0.4;

    /// <summary>From the middle of the street to its pavements, and its top: so thin that machines don't sink into it.</summary>
    private const double HalfStreet = 5, Top = 0.03;

    public override string Id => "EVOIII_Roadworks_50x25_01";

    public override string Site => "EVO3_Roadworks_002";

    public override int Fee => 360_000;

    public override Action<Form> Result => static f =>
    {
        Stalls(f);
        SpringMarket.Build(f);
    };

    public override (string Name, Action<Form> Build)[] Props =>
    [
        (MARKET, Stalls),
        // Just above the new lane.
        (STREET, static f => f.At((0, 0.1, 0), () =>
        {
            Grounds.Asphalt(f, length: 50, width: 10);
            f.Use(Flagstones).BothSides(() => f.Block((-25, -0.3, 5), (25, 0.14, 12.5)));
        })),
        (PAVEMENT, RoundTheSite),
        (BESIDE, BesideTheLane),
        (SPRING, static f => f.Use(Window).Cylinder((wet.X, BOTTOM - 0.2, 0), (wet.X, BOTTOM + 0.3, 0), 0.95, 20, 0)),
    ];

    /// <summary>The lane is as wide as its machines: who arrives beside it would have to line up first.</summary>
    protected override (Vector2 Rear, float Turn)[] StandsIn(int part) =>
        part is MILLING or PAVING ? [(new(-24.5f, 0), 90), (new(24.5f, 0), -90)] : [];

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.RoadWorks,
        evoStages = [KrEVOStage.EVO3],
        contractor = nameof(KrText.Okonkwo),
        difficulty = 3,
        playableOnlyOnce = true,
        neededPlayerLevel = 11,
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true), Show(Id, MARKET), Show(Id, STREET), FlyDownTheStreet(), Remove(STREET + " 0"),
                Show(Id, PAVEMENT, isSolid: false), Show(Id, BESIDE, isSolid: false), Note(KrText.Okonkwo, KrText.Leak_note),
                Hedda(KrText.Leak_little)),
            Mill(old).Opens(RoadCoach.Milling(Vector2.Zero)),
            Crew(SendAway(), Remove(BESIDE + " 0")), // both would be where the holes are to be
        ],
        [
            Happens(Hour(FORENOON, stands: true), Hedda(KrText.Leak_here)),
            Dig(first, minutes: 2, done: 0.5f).Opens(Coaches.DiggingWithAny(dry)),
            Happens(Hedda(KrText.Leak_dry)),
            Crew(SendAway(), Flat()), // a bucket may still be in the hole
            Dig(second, minutes: 4, done: 0.4f, rank: KrMachineCategoryRank.Rank2).Opens(Coaches.DiggingWithAny(wet)),
            Crew(SendAway(), Show(Id, SPRING, isSolid: false)),
            Happens(Hedda(KrText.Leak_spring)),
        ],
        [
            Happens(Hour(NOON, stands: true), Hedda(KrText.Leak_pipe)),
            (Set(PIPE, isOwn: false, (new(wet.X - 0.2f, BOTTOM, 0), 90)) & Set(DUCTS, isOwn: false, (new(wet.X, 0, 4.6f), 90)))
                .EachOpens(SettingCoach.Setting(wet, KrText.Hint_buyCargo, SettingCoach.GoodsOf("BuildingMerchantEVO3"))),
            Crew(SendAway(), Remove(SPRING + " 0"), UseUp(PIPE, 1), UseUp(DUCTS, 1), Flat(), Shape(trench)),
        ],
        [
            Happens(Hour(AFTERNOON, stands: true), Hedda(KrText.Leak_gravel)),
            Fill(trench, GroundType.GRAVEL, minutes: 4.5f, PLANT)
                .Opens(FillingCoach.Filling(wet, PLANT, "GRAVEL")),
            Crew(SendAway(), Flat(), Shape(trench with { Height = 0 }, GroundType.GRAVEL)), // a truck may still be tipping
        ],
        [
            Happens(Hour(LATE, stands: true), Show(Id, BESIDE, isSolid: false), Hedda(KrText.Leak_pave)),
            Pave(lane).Opens(RoadCoach.Paving(Vector2.Zero)),
            Smooth(lane).Opens(RoadCoach.Smoothing(Vector2.Zero)),
            Complete(Remove(MARKET + " 0", PAVEMENT + " 0", BESIDE + " 0")),
            Happens(FlyTo(new(new(-8.4f, 1.3f, 7.8f), new(4.6f, 1.5f, 6.9f), 44), 8, (new(-4.6f, 2.1f, 6.4f), new(4.4f, 1.2f, 7.1f)),
                (new(-5.8f, 1.9f, 6.6f), new(4.4f, 1.2f, 7.1f)), (new(-7.4f, 1.5f, 7.2f), new(4.5f, 1.4f, 7))),
                Note(KrText.Okonkwo, KrText.Leak_word)),
        ],
    ];

    /// <summary>Along one side of the street. The other side is kept free for those who work.</summary>
    private static void Stalls(Form f)
    {
        for (int i = 0; i < 7; i++) f.At((i * 6 - 18, 0, 5.8), () => Fixtures.Stall(f, i % 2 == 0 ? ShopRed : ShopGreen), yaw: 180);
    }

    /// <summary>The asphalt on both sides of the lane, where the holes are to be.</summary>
    private static void BesideTheLane(Form f) =>
        f.Use(Grounds.NewAsphalt).BothSides(() => f.Block((-along, -0.2, aside), (along, Top, HalfStreet)));

    /// <summary>What nobody digs up: the pavements, and the street before and behind the lane.</summary>
    private static void RoundTheSite(Form f)
    {
        const double HalfSite = 12.5, End = 25;
        f.Use(Grounds.NewAsphalt);
        foreach (double x in new[] { -End, along }) f.Block((x, -0.2, -HalfStreet), (x + End - along, Top, HalfStreet));
        f.Use(Flagstones).BothSides(() => f.Block((-End, -0.2, HalfStreet), (End, Top + 0.03, HalfSite)));
    }
}
