using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions.Highmoor;

/// <summary>Flats that wrap round a protected tree. Every load has to go over it.</summary>
internal sealed class RoundTheOldLime : MissionPlan
{
    private const string WORKS = "SteelFactoryEVO3", PLANT = "GravelPlantEVO3", BOARDS = "Pallet_MDF_01", SLATES = "Pallet_Roof_02",
        TREE = "Old lime";

    /// <summary>Shares of the day. Each part has its hour, at which the sun waits.</summary>
    private const float MORNING = 0.36f, NOON = 0.5f, AFTERNOON = 0.62f, EVENING = 0.7f;

    private const float STOREY = 2.9f, WALL = 2.7f, ROOF = 4 * STOREY;

    /// <summary>Metres from the middle, where the tree stands, to that of each wing, and from there to the back.</summary>
    private const float ASIDE = 12, BACK = 2;

    private static readonly Building wing = Styles.Apartments(28, 11, 4) with
    {
        Depth = 10, Storey = STOREY, Extra = 0, Bay = 2.5, Balconies = 2,
        Wall = PlasterClay.Lighter(16), Base = Sandstone, Accent = PlasterIvory,
    };

    private static readonly Building link = wing with { Width = 13, Depth = 4.6, Balconies = 0,
        Wall = PlasterHoney.Lighter(10), Seed = 29,
    };

    /// <summary>The wing that the player works at.</summary>
    private static readonly Vector2 left = new(-ASIDE, BACK);

    /// <summary>Eight cubic metres, shallow enough to be dug with few buckets.</summary>
    private static readonly Patch pit = Patch.Box(-0.8f, left, 4.4f, 2.4f);

    /// <summary>No earth comes up through the floor.</summary>
    private static readonly Patch under = Patch.Box(-0.2f, left, 11.6f, 10.6f);

    /// <summary>Eight cubic metres on top of the slabs.</summary>
    private static readonly Slab screed = Slab.Box(0.2f, left, width: 8, depth: 5) with { Floor = 3 * STOREY + 0.02f };

    public override string Id => "EVOIII_Residential_50x25_01";

    public override int Fee => 310_000;

    public override CranePad Crane => new(new(20.6f, 0, 7), CranePad.FOR_HEAVY) { Size = 7, First = 1 };

    public override Action<Form> Result => static f =>
    {
        foreach (double x in new[] { -ASIDE, ASIDE })
            (wing with { Seed = x < 0 ? 28 : 30, HasFlowers = true, Roof = Roof.None }).Build(f, (x, 0, -BACK));
        link.Build(f, (0, 0, -BACK - 2.6));
        LimeCourt.Build(f);
        OldLime(f);
    };

    public override (string Name, Action<Form> Build)[] Props => [(TREE, static f =>
    {
        OldLime(f);
        f.At((0, 0, 3), () => f.Around(Form.Oblong(5, 5), (length, _) => Furniture.Fence(f, length, ConeOrange, 1.3)));
    })];

    public override (int Part, Action<Form> Build)[] Stages =>
    [
        (0, static f =>
        {
            // Two walls are the player's, and one that looks at the tree.
            f.Use(Concrete).SolidBlock((-ASIDE - 5.9, -0.4, -BACK - 5.4), (-ASIDE + 5.9, 0.03, -BACK + 5.4));
            f.At((-ASIDE, 0, -BACK), () => f.Use(RawConcrete).SolidBlock((-5.5, 0, -5.3), (5.5, WALL, -5))
                .SolidBlock((-5.8, 0, -5), (-5.5, WALL, 5)));
            Rest(f, 0, 1);
        }),
        (1, static f =>
        {
            f.At((-ASIDE, 0, -BACK), () =>
            {
                for (int floor = 1; floor < 3; floor++)
                {
                    f.Use(RawConcrete).SolidBlock((-5.8, floor * STOREY - 0.2, -5.3), (5.8, floor * STOREY, 5.3));
                    Falsework.Walls(f, wing, floor * STOREY, WALL);
                }
                // The ceiling has a gap of two slabs.
                f.Use(RawConcrete).SolidBlock((-5.8, 3 * STOREY - 0.2, -5.3), (-2.5, 3 * STOREY, 5.3))
                    .SolidBlock((2.5, 3 * STOREY - 0.2, -5.3), (5.8, 3 * STOREY, 5.3))
                    .SolidBlock((-2.5, 3 * STOREY - 0.2, -5.3), (2.5, 3 * STOREY, -2.45))
                    .SolidBlock((-2.5, 3 * STOREY - 0.2, 2.45), (2.5, 3 * STOREY, 5.3));
            });
            Rest(f, 1, 3);
        }),
        (2, static f =>
        {
            f.At((-ASIDE, 0, -BACK), () =>
            {
                Falsework.Walls(f, wing, 3 * STOREY, WALL);
                f.Use(RawConcrete).SolidBlock((-5.8, ROOF - 0.2, -5.3), (5.8, ROOF, 5.3));
            });
            Rest(f, 3, 4);
        }),
    ];

    /// <summary>Between the street and the pit: on tracks it is a long way round the tree.</summary>
    protected override (Vector2 Rear, float Turn)[] StandsIn(int part) => part == 0 ? [(new(left.X, -10.6f), 0)] : [];

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.StandardHouseResidential,
        evoStages = [KrEVOStage.EVO3],
        contractor = nameof(KrText.Sable),
        difficulty = 3,
        neededPlayerLevel = 10,
        unlockedBuildingTypes = [KrBuildingType.HighRise],
        needsTerrains = true,
        xLength = 50,
        zLength = 25,
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true), Show(Id, TREE), FlyIn(), Note(KrText.Sable, KrText.OldLime_note),
                Hedda(KrText.OldLime_dig)),
            Dig(pit, minutes: 4.5f, done: 0.65f, rank: KrMachineCategoryRank.Rank3).Opens(Coaches.DiggingWithAny(left)),
            Crew(SendAway(), Flat(), Shape(under)),
        ],
        [
            // On the far side of the tree
            Happens(Lay([.. Enumerable.Range(0, 3).Select(static i => new Piece($"Lime wall {i}", Goods.PrecastWall,
                    new(15, 0.1f, -6.5f - i * 2), 90))]),
                Hour(NOON, stands: true), Hedda(KrText.OldLime_crane, KrText.OldLime_leaf)),
            Set(Goods.PrecastWall, isOwn: true, (new(-ASIDE - 2.6f, 0.03f, BACK - 5.15f), 90),
                (new(-ASIDE + 2.6f, 0.03f, BACK - 5.15f), 90),
                (new(-ASIDE + 5.65f, 0.03f, BACK - 2), 180)).EachOpens(SettingCoach.Setting(left, KrText.Hint_takeUp)),
            Crew(),
        ],
        [
            Happens(Hour(AFTERNOON, stands: true), Hedda(KrText.OldLime_floor)),
            Set(Goods.Slab, isOwn: false, (new(left.X, 3 * STOREY - 0.2f, left.Y - 1.22f), 90),
                (new(left.X, 3 * STOREY - 0.2f, left.Y + 1.22f), 90))
                .EachOpens(SettingCoach.Setting(left, KrText.Hint_buySteel, SettingCoach.GoodsOf(WORKS))),
            Pour(screed, minutes: 7).Opens(PouringCoach.Pouring(left, PLANT)),
            Crew(SendAway()), // the pump's boom would hang over the roof, in the way of what comes next
        ],
        [
            Happens(Lay(new Piece("Lime boards", BOARDS, new(12, 0.1f, -8), 90), new Piece("Lime slates 1", SLATES, new(14.5f, 0.1f, -8)),
                    new Piece("Lime slates 2", SLATES, new(16.5f, 0.1f, -8))),
                Hour(EVENING, stands: true), Hedda(KrText.OldLime_roof)),
            (Set(BOARDS, isOwn: true, (new(left.X - 2, ROOF, left.Y), 90))
            & Set(SLATES, isOwn: true, (new(left.X + 1, ROOF, left.Y), 0), (new(left.X + 3, ROOF, left.Y), 0)))
                .EachOpens(SettingCoach.Setting(left, KrText.Hint_takeUp)),
            Complete(Forenoon(), Remove(TREE + " 0"), UseUp(Goods.PrecastWall, 3), UseUp(Goods.Slab, 2), UseUp(BOARDS, 1),
                UseUp(SLATES, 2)),
            Happens(FlyTo(new(new(-0.8f, 1.2f, -10.2f), new(0, 3.1f, -3), 60), 8,
                    (new(-4.6f, 1.7f, -6.4f), new(0, 2.4f, -3)), (new(-3.9f, 1.6f, -8), new(0, 2.7f, -3)),
                    (new(-2.4f, 1.4f, -9.6f), new(0, 3, -3))),
                Note(KrText.Sable, KrText.OldLime_word)),
        ],
    ];

    private static void OldLime(Form f) => f.At((0, 0, 3), () =>
        World.Plants.Trees.Broad(f.Solid((-0.5, 0, -0.5), (0.5, 4, 0.5)), 28, 13, f.Coarse ? 260 : 4200, old));

    /// <summary>Three hundred years have made its trunk stout and its boughs wide.</summary>
    private static readonly World.Plants.Habit old = World.Plants.Habit.Lime with
    {
        Breadth = 0.86f, Stout = 0.046f, Unruly = 0.15f, Boughs = 26,
    };

    /// <summary>The crew keeps up in the other wing and in the link.</summary>
    private static void Rest(Form f, int from, int to)
    {
        foreach (var (house, x, z) in new[] { (wing, (double)ASIDE, (double)-BACK), (link, 0, -BACK - 2.6) })
            f.At((x, 0, z), () =>
            {
                double w = house.Width / 2 + 0.3, d = house.Depth / 2 + 0.3;
                for (int floor = from; floor < to; floor++)
                {
                    Falsework.Walls(f, house, floor * STOREY, WALL);
                    f.Use(RawConcrete).SolidBlock((-w, floor * STOREY + WALL, -d), (w, (floor + 1) * STOREY, d));
                }
            });
    }
}
