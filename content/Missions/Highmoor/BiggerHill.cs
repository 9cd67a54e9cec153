using Kr.Content.World.Buildings;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions.Highmoor;

/// <summary>
/// A sledging hill that the Committee votes higher while the player works. The trees go on top, and so does his crane truck.
/// </summary>
internal sealed class BiggerHill : MissionPlan
{
    private const string TREE = "Tree_Cargo", TURF = "Pallet_Sod_01", PLANT = "GravelPlantEVO3";

    /// <summary>Metres that the hill is high: as ordered, after the first vote, and in the end.</summary>
    private const float ORDERED = 1, VOTED = 2.5f, BIG = 4.5f;

    /// <summary>The sun waits in each part.</summary>
    private const float MORNING = 0.36f, FORENOON = 0.44f, NOON = 0.52f, LATE = 0.66f, DUSK = 0.797f;

    /// <summary>The way up begins near the street. The top is level.</summary>
    private static readonly Vector2 foot = new(0, -19), top = new(0, 6);

    /// <summary>Half of the hill's width before its sides fall off, and over how many metres they do.</summary>
    private const float HALF = 7, SIDE = 9;

    private static readonly Patch land = Patch.Box(0, Vector2.Zero, 40, 44);

    private static readonly Patch waste = Patch.Box(0, new(0, 2), 20, 6);

    /// <summary>One load covers it as it slides out: twelve cubic metres.</summary>
    private static readonly Patch heap = Patch.Box(0, new(0, 2), 5.5f, 5);

    /// <summary>The way up, to be made even.</summary>
    private static readonly Patch run = Patch.Box(0, new(0, -5), 11, 22);

    public override string Id => "EVOIII_Landscape_50x50_01";

    public override string Site => "EVO3_Land_001";

    public override int Fee => 360_000;

    public override Action<Form> Result => static f =>
    {
        f.Use(Lawn).Block((-24.8, -0.3, -24.8), (24.8, 0.03, 24.8));
        Hill(f);
        foreach (double x in new[] { -5, 5 }) Grounds.Tree(f, (x, BIG - 0.1, -14), 6); // as the player has planted them
        Patch hill = Ridge(land, BIG);
        HillPark.Build(f, (x, z) => hill.HeightAt(new((float)x, (float)-z)));
        foreach (double x in new[] { -21, 21 })
            for (double z = -20; z < 21; z += 8) Grounds.Tree(f, (x, 0, z), 7);
    };

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.LandDevelopment,
        evoStages = [KrEVOStage.EVO3],
        contractor = nameof(KrText.Wren),
        difficulty = 3,
        playableOnlyOnce = true,
        neededPlayerLevel = 12,
        requiredPlayedMissions = ["EVOIII_Residential_50x25_01"],
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true), FlyIn(), Note(KrText.Wren, KrText.Hill_note), Hedda(KrText.Hill_rip)),
            Rip(waste, minutes: 2, rank: KrMachineCategoryRank.Rank2).Opens(GroundCoach.Ripping(new(0, 2))),
            Crew(SendAway(), Flat()), // no truck gets backwards over fresh furrows
        ],
        [
            Happens(Hour(FORENOON, stands: true), Hedda(KrText.Hill_soil)),
            Fill(heap, GroundType.SOIL, minutes: 6, PLANT, upTo: 0.45f)
                .Opens(FillingCoach.Filling(new(0, 2), PLANT, "SOIL")),
            Crew(SendAway(), Shape(Ridge(land, VOTED))),
            Happens(Hedda(KrText.Hill_vote)),
        ],
        [
            Happens(Hour(NOON, stands: true), Shape(WayUp.Bumpy(0.25f)), Hedda(KrText.Hill_shape)),
            Sculpt(WayUp, minutes: 5.5f, done: 0.4f, rank: KrMachineCategoryRank.Rank3).Opens(GroundCoach.Pushing(new(0, -5))),
            Crew(SendAway(), Shape(Ridge(land, BIG))),
            Happens(Hedda(KrText.Hill_again)),
        ],
        [
            Happens(Hour(LATE, stands: true), Hedda(KrText.Hill_top)),
            Park(new(0, 11), width: 9, depth: 9).Opens(Hint(KrText.Hill_climb)),
            (Set(TREE, isOwn: false, (new(-5, BIG, 14), 0), (new(5, BIG, 14), 0))
            & Set(TURF, isOwn: false, (new(-4.5f, BIG, 10.5f), 0), (new(4.5f, BIG, 10.5f), 0)))
                .EachOpens(SettingCoach.Setting(new(0, 11), KrText.Hint_buyCargo, SettingCoach.GoodsOf("BuildingMerchantEVO3"))),
            Complete(Hour(DUSK, stands: true), UseUp(TREE, 2), UseUp(TURF, 2)),
            Happens(FlyTo(new(new(-5.2f, 3.6f, -5.8f), new(-1.1f, 4.6f, -2.9f), 64), 9,
                (new(-1.2f, 6.4f, 3.6f), new(0, 6.6f, 11)), (new(-2.6f, 6.3f, -0.4f), new(0, 6.8f, 11)),
                (new(-6.6f, 5.3f, -6.2f), new(0.4f, 6.2f, 6))), NextMorning()),
            Happens(Note(KrText.Wren, KrText.Hill_word)),
        ],
    ];

    /// <summary>A part of the hill as it was voted first.</summary>
    private static Patch WayUp => Ridge(land, VOTED) with { Corners = run.Corners };

    private static Patch Ridge(Patch area, float height) => area.Ridged(height, foot, top, HALF, SIDE);

    /// <summary>The same shape for good: grass, with steps below it that carry people and machines.</summary>
    private static void Hill(Form f)
    {
        const int Columns = 24, Rows = 26;
        Patch hill = Ridge(land, BIG);
        Point Spot(double x, double z) => (x, hill.HeightAt(new((float)x, (float)-z)) - 0.05, z);
        f.Loft([.. Enumerable.Range(0, Rows + 1).Select(row => Enumerable.Range(0, Columns + 1)
            .Select(column => Spot(20.0 * (2.0 * column / Columns - 1), 22.0 * (2.0 * row / Rows - 1))).ToArray())],
            static (row, column) => Lawn.Lighter((int)(5 * Math.Sin(row * 0.7 + Math.Sin(column * 0.5) * 2))));
        for (double z = -21; z < 20; z += 1)
        {
            double height = hill.HeightAt(new(0, (float)-z - 0.5f));
            if (height > 0.1) f.Solid((-HALF, 0, z), (HALF, height, z + 1));
        }
    }
}
