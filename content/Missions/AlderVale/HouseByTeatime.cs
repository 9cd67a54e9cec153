/*
 * Puts up a two-storey timber house in stages, the player's steps alternating with the crew's. One
 * Building feeds the frame, which gives the stages and the places for walls, trusses and tree, and
 * also the finished plot, so a change to its measures reaches them all. Parts pours the slab and
 * then sets cargo, while Crew steps show the next stage, until Finish removes the stages. In
 * Result a clock calls at a set second of the film, and the guests at the tea table answer it.
 */
using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions.AlderVale;

/// <summary>A timber house, put up like one of cards by the first tower crane, with a tree on its ridge before tea.</summary>
internal sealed class HouseByTeatime : MissionPlan
{
    /// <summary>The sun waits in each part: however long the player takes, it will be teatime.</summary>
    private const float MORNING = 0.36f, LATE_MORNING = 0.43f, NOON = 0.5f, AFTERNOON = 0.59f, TEATIME = 0.66f;

    /// <summary>
    /// The first four name the stages in Props and Show, and Finish removes them under the same
    /// names with " 0" added, so a new stage has to enter all three places.
    /// </summary>
    private const string GROUND = "Ground floor", UPSTAIRS = "Upstairs", TRUSSES = "Trusses", RIDGE = "Ridge",
        WOOL = "Pallet_Insulation_01",
        BOARDS = "Pallet_Drywall_01", TREE = "Tree_Cargo";

    /// <summary>How deep the raft lies, and how thick the share is that the player pours: six cubic metres, which is one load.</summary>
    private const float RAFT = 0.3f, POURED = 0.25f;

    private static readonly Building house = Styles.FamilyHouse(4) with
    {
        Width = 10, Depth = 7.5, Storeys = 2, Storey = 2.9, Glazing = Glazing.Shuttered, Roof = Roof.Eaves, Pitch = 36, HasDormers = false,
        Wall = Larch, Base = PlasterChalk, Accent = ShopRed,
    };

    /// <summary>
    /// Static fields are set in the order written, so house must stay above this line, as onRaft
    /// must above slab.
    /// </summary>
    private static readonly TimberFrame frame = new(house);

    /// <summary>At its edge to the street, where no corner is too far for a mixer's chute.</summary>
    private static readonly Vector2 onRaft = new(0, -1.9f);

    /// <summary>
    /// 5.6 × 4.4 × 0.25 m is 6.16 cubic metres. With its middle at -1.9 it ends at -4.1, which is
    /// 0.15 m inside the edge of the pit at -4.25.
    /// </summary>
    private static readonly Slab slab = Slab.Box(POURED, onRaft, width: 5.6f, depth: 4.4f) with { Floor = -RAFT, Flow = 3.6f };

    public override string Id => "EVOI_Residential_25x25_02";

    public override int Fee => 74_000;

    public override Action<Form> Result => static f =>
    {
        new Plot(house, 25, 25, setback: 0).Finished(f);
        // Half the depth, 3.75 m, is the front wall. Tea counts from the same CALLS, so the guests
        // stay in time with the clock.
        f.At((-2.5, house.Height, house.Depth / 2), () => CuckooClock.Build(f, CALLS));
        f.At((-3.4, 0, 8.6), () => Tea(f), yaw: 4);
        foreach (double x in new[] { -4.9, -2.35 }) // between the storeys
            LittleThings.Bunting(f, (x, 3.15, 3.95), (x + 2.5, 3.15, 3.95), 0.16);
        // Finish has used up the tree that was set, so the result brings its own, at the height of
        // that step.
        f.Put(TREE, (0, frame.Ridge, 0)); // where the player has set it
    };

    public override CranePad Crane => new(new(8.6f, 0, 8.3f), Height: 12) { First = 1 };

    public override (string Name, Action<Form> Build)[] Props =>
        [(GROUND, frame.Ground), (UPSTAIRS, frame.Upstairs), (TRUSSES, frame.Trussed), (RIDGE, frame.Topped)];

    /// <summary>
    /// Half a metre wider than the house on each side. Its depth is also the floor of the slab, so
    /// both follow RAFT.
    /// </summary>
    public override Patch[] Ground => [Patch.Box(-RAFT, Vector2.Zero, width: 11, depth: 8.5f)];

    /// <summary>Seconds of the film after which the house says what time it is.</summary>
    private const double CALLS = 6.2;

    /// <summary>
    /// The z of a form is the negative of the scene's: the path first looks at (-3.4, -8.6), which
    /// is the table that Result puts at (-3.4, 8.6).
    /// </summary>
    protected override Act Film => FlyTo(new(new(8.2f, 3.4f, -12.9f), new(-0.4f, 5.3f, -4.2f), 52), 8,
        (new(-0.9f, 1.6f, -8), new(-3.4f, 0.9f, -8.6f)), (new(1.6f, 2.3f, -9.4f), new(-3.2f, 2, -7)),
        (new(5, 3, -11.4f), new(-1.8f, 4, -5.5f)));

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.StandardHouseResidential,
        evoStages = [KrEVOStage.EVO1],
        contractor = nameof(KrText.Sable),
        difficulty = 1,
        timePrediction = 26,
        neededPlayerLevel = 4,
        requiredPlayedMissions = ["EVOI_Residential_25x25_01"],
        needsTerrains = true,
        xLength = 25,
        zLength = 25,
    };

    /// <summary>
    /// UseUp takes the count of the walls from frame.Walls, but for the trusses it is a plain 2,
    /// which has to match the places in frame.Trusses.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true), FlyIn(), Note(KrText.Sable, KrText.Teatime_note), Hedda(KrText.Teatime_left)),
            Pour(slab).Opens(PouringCoach.Pouring(onRaft, "GravelPlantEVO1")),
            Crew(SendAway(), Show(Id, GROUND)),
        ],
        [
            Happens(Hour(LATE_MORNING, stands: true), Hedda(KrText.Teatime_crane)),
            Set(isOwn: false, frame.Walls).EachOpens(SettingFromStore()),
            Crew(UseUp(Goods.TimberWall, frame.Walls.Length), Show(Id, UPSTAIRS)),
        ],
        [
            Happens(Hour(NOON, stands: true), Hedda(KrText.Teatime_inside)),
            (Set(WOOL, isOwn: false, (new(-2, frame.Floor, 0), 0))
            & Set(BOARDS, isOwn: false, (new(1.5f, frame.Floor, 0), 0))).EachOpens(SettingFromStore()),
            Crew(UseUp(WOOL, 1), UseUp(BOARDS, 1), Show(Id, TRUSSES)),
        ],
        [
            Happens(Hour(AFTERNOON, stands: true), Hedda(KrText.Teatime_roof)),
            Set(isOwn: false, frame.Trusses).EachOpens(SettingFromStore()),
            Crew(UseUp(Goods.Truss, 2), Show(Id, RIDGE)),
        ],
        [
            Happens(Hour(TEATIME, stands: true), Hedda(KrText.Teatime_tree)),
            Set(TREE, isOwn: false, (new(0, frame.Ridge, 0), 0)).EachOpens(SettingFromStore()),
            .. Finish(Hour(NOON, stands: true), UseUp(TREE, 1), Remove(GROUND + " 0", UPSTAIRS + " 0", TRUSSES + " 0", RIDGE + " 0")),
            Happens(Note(KrText.Sable, KrText.Teatime_word), Hedda(KrText.Teatime_tea)),
        ],
    ];

    /// <summary>In the front garden, for everybody who has helped.</summary>
    private static void Tea(Form f)
    {
        LittleThings.TeaTable(f);
        // Both poses of a guest get the same number, here 2, and have to keep it. The guests leap
        // up one after another, at 6.6, 6.9 and 7.2 seconds.
        Surprises.LeapsUp(f, CALLS + 0.4, -0.7, 170, static sits => Figures.Sit(sits, 2), static sees => Figures.Point(sees, 2));
        Surprises.LeapsUp(f, CALLS + 0.7, 0.1, 170, static sits => Figures.SittingChild(sits, 3),
            static sees => Figures.CheeringChild(sees, 3));
        Surprises.LeapsUp(f, CALLS + 1, 0.8, 170, static sits => Figures.Sit(sits, 11), static sees => Figures.Startle(sees, 11));
        f.At((0.6, 0, 0.85), () => Figures.Sit(f, 6), yaw: 180);
    }

    private static Act SettingFromStore() => SettingCoach.Setting(Vector2.Zero, KrText.Hint_buyCargo, SettingCoach.Merchant);
}
