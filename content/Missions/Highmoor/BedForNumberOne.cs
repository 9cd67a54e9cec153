/*
 * Describes a mission in four parts: a pit is dug, a yard levelled, three beams are hung, and a
 * tram is fetched and set on its rails. Parts holds what the player does, Stages what the crew
 * adds with parts 1 and 2, and Result the finished scene. Places on the site are Vector2, whose Y
 * changes its sign in the drawings: rails at -14.5 are drawn at z 14.5. Track and Cover draw the
 * rails and the planks over the pit for both Stages and Result.
 */
using Kr.Content.Cargo;
using Kr.Content.World;
using Kr.Content.World.Buildings;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions.Highmoor;

/// <summary>A depot, and for its first guest a ride through the town: the city's oldest tram is lowered onto its rails.</summary>
internal sealed class BedForNumberOne : MissionPlan
{
    /// <summary>
    /// The works sell the beams, and the tram lies there until it is hauled.
    /// </summary>
    private const string WORKS = "SteelFactoryEVO3", TRAM = TramYard.Tram;

    /// <summary>
    /// About 12:29. Part 0 sets it with a lifespan up to the mission's end, since no later part
    /// sets an hour.
    /// </summary>
    private const float NOON = 0.52f;

    /// <summary>The middle of the rails before the hall, and of the tram on them.</summary>
    private static readonly Vector2 rails = new(0, -14.5f), berth = new(-8, -14.5f);

    /// <summary>
    /// The hall's 40 by 14 metres come back in floor, the patch that the crew lowers under it, so
    /// the two have to change together.
    /// </summary>
    private static readonly Building depot = Styles.Warehouse(34, 40, 14, 7.7) with
    {
        Frontage = Frontage.Gates, OpenRooms = TramYard.Beds, Roof = Roof.Eaves, Pitch = 7, Wall = BrickRed, Accent = ShopGreen,
    };

    /// <summary>
    /// Needs depot above it and the steps below it, because static fields are initialised in the
    /// order of the text.
    /// </summary>
    private static readonly Project hall = Project.Of(depot, Methods.SteelFrames, 75, 50);

    /// <summary>
    /// Picked by position among the project's steps, so these indices have to be checked if the
    /// building method changes.
    /// </summary>
    private static readonly World.Sites.Step columns = hall.Steps[2], beams = hall.Steps[3], roof = hall.Steps[4];

    /// <summary>Dead straight: from here one looks at the bellies of trams. 13 cubic metres.</summary>
    private static readonly Vector2 pitMiddle = new(-17, rails.Y);

    /// <summary>
    /// Shared by the pit and its planks, so that the cover is as long as the hole.
    /// </summary>
    private const float PIT_LENGTH = 9;

    /// <summary>
    /// 9 × 1.6 × 0.9 makes 12.96 cubic metres. Along x the pit runs from -21.5 to -12.5.
    /// </summary>
    private static readonly Patch pit = Patch.Box(-0.9f, pitMiddle, width: PIT_LENGTH, depth: 1.6f);

    /// <summary>So far from the pit that no bulldozer ends in it.</summary>
    private static readonly Vector2 yardMiddle = new(9, -13);

    /// <summary>
    /// Runs from -1 to 19 along x, which leaves 11.5 metres to the nearer end of the pit.
    /// </summary>
    private static readonly Patch yard = Patch.Box(0, yardMiddle, width: 20, depth: 10);

    /// <summary>Under the hall.</summary>
    private static readonly Patch floor = Patch.Box(-0.3f, Vector2.Zero, width: 40, depth: 14);

    public override string Id => "EVOIII_Industrial_75x50_01";

    public override string Site => "EVO3_Industrial_001";

    /// <summary>At the end of the pit, along which an excavator digs it with the fewest bites.</summary>
    protected override (Vector2 Rear, float Turn)[] StandsIn(int part) => part == 0 ? [(new(-4.1f, -17.1f), -65)] : [];

    public override int Fee => 450_000;

    public override Action<Form> Result => static f =>
    {
        hall.After(f);
        f.At((rails.X, 0, -rails.Y), () => Track(f, 60));
        // 0.16 is the top of the rails in Track, and also the height at which Parts sets the tram
        // down.
        f.At((TramYard.FirstDoor, 0.16, -rails.Y), () => NumberOne.Build(f, bed: 10.7));
        TramYard.Build(f, -rails.Y);
    };

    /// <summary>
    /// Beams 0 to 2 are left out with part 1, because the player hangs them in part 2.
    /// </summary>
    public override (int Part, Action<Form> Build)[] Stages =>
    [
        (1, columns.ByCrew + Progress.Pieces(columns.Slots) + beams.ByCrew + Progress.Pieces(beams.Slots[3..])
            + (static f => f.At((rails.X, 0, -rails.Y), () => Cover(f)))),
        (2, roof.ByCrew + Progress.Pieces(roof.Slots) + (static f => f.At((rails.X, 0, -rails.Y), () => Track(f, 60)))),
    ];

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.IndustrialFacility,
        evoStages = [KrEVOStage.EVO3],
        contractor = nameof(KrText.Varga),
        difficulty = 3,
        playableOnlyOnce = true,
        neededPlayerLevel = 16,
        requiredPlayedMissions = ["EVOIII_Roadworks_100x25_01"],
    };

    /// <summary>
    /// The tram has to lie at the works before Haul can fetch it, and is set at the berth only
    /// after that, turned by 90 to stand along the rails. Complete uses up the tram and the same
    /// three beams that Set names and Stages leaves out, because Result draws hall and tram itself.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens(Hour(NOON, stands: true, KrMissionObjectLifespan.MissionEnd), FlyIn(),
                Note(KrText.Varga, KrText.NumberOne_note), Hedda(KrText.NumberOne_pit)),
            Dig(pit, minutes: 5, done: 0.55f, rank: KrMachineCategoryRank.Rank4).Opens(Coaches.DiggingWithAny(pitMiddle)),
            Gone(),
        ],
        [
            Happens(Shape([yard.Bumpy(0.14f)]), Hedda(KrText.NumberOne_yard)),
            Level(yard, minutes: 4, done: 0.6f, rank: KrMachineCategoryRank.Rank3).Opens(GroundCoach.Pushing(yardMiddle)),
            Crew(SendAway(), Shape(floor), Shape(pit with { Height = 0 })), // trucks have to pass: it gets its cover
        ],
        [
            Happens(Hedda(KrText.NumberOne_beams)),
            Set(isOwn: false, [.. beams.Slots.Take(3)]).EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_buySteel,
                SettingCoach.GoodsOf(WORKS))),
            Crew(SendAway()),
        ],
        [
            Happens(LayOut(new Piece("Number One", TRAM, AtWorks)), Film(WORKS), Hedda(KrText.NumberOne_fetch, KrText.NumberOne_bell)),
            Haul(1, TRAM, WORKS).Opens(MovingCoach.Hauling(TRAM, berth)),
            Happens(Hedda(KrText.NumberOne_rails)),
            Set(TRAM, isOwn: true, (new(berth.X, 0.16f, berth.Y), 90)).EachOpens(SettingCoach.Setting(berth, KrText.Hint_takeUp)),
            Complete(UseUp([.. beams.Slots.Take(3)]), UseUp(TRAM, 1)),
            Happens(FlyTo(new(new(-13.4f, 2, -16.6f), new(-10.7f, 3.4f, -8), 54), 8.5f, (new(-7.6f, 2, -20.9f), new(-10.5f, 2.2f, -14.5f)),
                (new(-10, 2.2f, -23.5f), new(-11, 2.8f, -12)))),
            Happens(Note(KrText.Varga, KrText.NumberOne_word)),
        ],
    ];

    /// <summary>It sleeps in the steelworks' yard.</summary>
    private static Vector3 AtWorks => Layout.Shared[WORKS].FromMiddle(0, above: 0.1f);

    /// <summary>
    /// Lays the track along x about the caller's origin: a length of 60 reaches from -30 to 30. The
    /// rails begin 0.6 from the middle and the planks end at 0.58, which leaves two centimetres on
    /// either side.
    /// </summary>
    private static void Track(Form f, double length)
    {
        f.Use(Cobbles).Block((-length / 2, -0.1, -1.6), (length / 2, 0.1, 1.6)).Use(WornSteel).BothSides(() =>
            f.SolidBlock((-length / 2, 0, 0.6), (length / 2, 0.16, 0.72)));
        // The planks reach 0.13: over the stones at 0.1, so that they show, and under the top of
        // the rails at 0.16.
        Cover(f);
    }

    /// <summary>Planks over the pit, between the rails.</summary>
    private static void Cover(Form f)
    {
        // The first plank runs from -4.5 to -4.22 about the pit's middle: 0.28 of wood, then 0.02
        // of gap. pitMiddle.X is counted from the caller's origin, which fits because the track is
        // placed at rails.X, and that is 0.
        const double Plank = 0.3, Gap = 0.02, Half = 0.58;
        f.Use(WoodPale);
        for (double x = -PIT_LENGTH / 2; x < PIT_LENGTH / 2; x += Plank)
            f.Block((pitMiddle.X + x, -0.05, -Half), (pitMiddle.X + x + Plank - Gap, 0.13, Half));
    }
}
