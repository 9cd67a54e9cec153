/*
 * Builds a hotel in three parts: the player bores a pile, sets three panes above the fifth storey
 * and pours a pool on the roof. Stages lets the house grow in between, first to five storeys and
 * then to seven. The heights half and roof are computed from the one hotel and carry through
 * crane, panes, pool, stages and Result, so a change of storeys moves them together. Pool draws
 * the finished deck that takes the place of a roof.
 */
using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using Kr.Sound;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions.Highmoor;

/// <summary>A hotel whose swimming pool is on the roof, at the very end of the longest pump's reach.</summary>
internal sealed class DeepEnd : MissionPlan
{
    private const string WORKS = "SteelFactoryEVO3", PLANT = "GravelPlantEVO3";

    /// <summary>
    /// Shares of a day, about 10:05 and 19:05. The first holds through the parts until Complete
    /// sets the second.
    /// </summary>
    private const float MORNING = 0.42f, DUSK = 0.795f;

    /// <summary>A boom of 41 metres comes over the edge of this roof, and not much further.</summary>
    private const int FLOORS = 7, GLAZED = 5;

    /// <summary>Metres from the middle to the panes that the player sets, and how far they stand inside the edge.</summary>
    private const float FRONT = 9.1f;

    /// <summary>
    /// The house measures 22.8 by 19, so its walls stand 11.4 and 9.5 from the middle. Pool repeats
    /// these numbers as literals and FRONT lies 0.4 inside the second, so they have to follow a
    /// change here.
    /// </summary>
    private static readonly Building hotel = Styles.Offices(33, 22.8, 19, FLOORS) with
    {
        Extra = 0, Bay = 1.9, Glazing = Glazing.Grid, Corners = default, Panes = PaneGreen, Wall = PlasterChalk, Base = Granite,
            Frames = FrameDark,
        Rooms = RoomKind.Home, Balconies = 3, Sign = "HOTEL",
    };

    /// <summary>
    /// half is the floor on top of the five glazed storeys. Both need hotel above them, and pool
    /// needs roof, as static fields are initialised in the order of the text.
    /// </summary>
    private static readonly float half = (float)hotel.FloorOf(GLAZED), roof = (float)hotel.Height;

    /// <summary>Behind the middle of the gate, so that rig and mixer come there straight from the street.</summary>
    private static readonly Vector2 pile = new(0, -15);

    /// <summary>The shallow end: eight cubic metres.</summary>
    private static readonly Slab pool = Slab.Box(0.25f, new(0, -5.5f), width: 8, depth: 4) with { Floor = roof + 0.05f };

    /// <summary>
    /// AboveTheWeather requires this mission by the same text, so the two have to change together.
    /// </summary>
    public override string Id => "EVOIII_HighRise_50x50_01";

    public override int Fee => 430_000;

    /// <summary>
    /// The cast drops the fraction before 4 is added: a half of 18.5 would give 22.
    /// </summary>
    public override CranePad Crane => new(new(19, 0, 8), Height: (int)half + 4) { Size = 8, First = 1 };

    public override Action<Form> Result => static f =>
    {
        (hotel with { Roof = Roof.None }).Build(f); // the deck takes the place of what stands on other roofs
        // The same three places along the front as in Parts, so a pane moved there has to move
        // here too.
        foreach (double x in new[] { -3.9, 0, 3.9 }) f.Put(Goods.GlassFront, (x, half, 9.6)); // the player's panes
        // Its deck ends 1.15 above the roof, the height at which RoofPool is built next.
        Pool(f);
        f.At((0, roof + 1.15, 0), () => RoofPool.Build(f));
        HotelLife.Square(f);
    };

    /// <summary>
    /// Stages add up: the second draws just the upper two storeys and relies on the first to stand
    /// below them. Each goes with the part it is numbered by and prepares the next.
    /// </summary>
    public override (int Part, Action<Form> Build)[] Stages =>
    [
        (0, static f =>
        {
            (hotel with { Storeys = GLAZED, Roof = Roof.None, Sign = "" }).Build(f);
            // The player's panes are set at this height in part 1.
            Falsework.Deck(f, hotel, half, hasRail: false);
            Falsework.Core(f, half + 7);
        }),
        (1, static f =>
        {
            // Two storeys, lifted onto the five below. The sign is left out of both stages and
            // appears with Result.
            f.At((0, half, 0), () =>
                (hotel with { Storeys = FLOORS - GLAZED, Frontage = Frontage.Same, Roof = Roof.None, Sign = "" }).Build(f));
            // The pool's floor lies 0.05 above this height.
            Falsework.Deck(f, hotel, roof, hasRail: true);
        }),
    ];

    public override (int Part, ConstructionMusicType Type)[] Music =>
        [(0, ConstructionMusicType.SUSPENSE), (2, ConstructionMusicType.SUSPENSE)];

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.HighRise,
        evoStages = [KrEVOStage.EVO3],
        contractor = nameof(KrText.Sable),
        difficulty = 3,
        neededPlayerLevel = 15,
        requiredPlayedMissions = ["EVOIII_Residential_50x25_01"],
        needsTerrains = true,
        xLength = 50,
        zLength = 50,
    };

    /// <summary>
    /// The pile stands 5.5 metres before the front at -9.5, and the coach for pouring points half a
    /// metre before it, not at the pool. The last flight mixes heights taken from roof with fixed
    /// ones such as 37 and 27, which have to be adjusted by hand if the house changes its height.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true, KrMissionObjectLifespan.MissionEnd), FlyIn(),
                Note(KrText.Sable, KrText.DeepEnd_note), Hedda(KrText.DeepEnd_roof, KrText.DeepEnd_pile)),
            Pile(pile),
            Crew(),
        ],
        [
            Happens(Hedda(KrText.DeepEnd_glass)),
            Set(Goods.GlassFront, isOwn: false, (new(-3.9f, half, -FRONT), 90), (new(0, half, -FRONT), 90), (new(3.9f, half, -FRONT), 90))
                .EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_buySteel, SettingCoach.GoodsOf(WORKS))),
            Crew(SendAway()),
        ],
        [
            Happens(Hedda(KrText.DeepEnd_pool)),
            Pour(pool, minutes: 7).Opens(PouringCoach.Pouring(new(0, -10), PLANT)),
            Complete(Hour(DUSK, stands: true), Shadows()),
            Happens(FlyTo(new(new(0.7f, roof + 3.1f, -9.3f), new(1.3f, roof + 2.75f, -4), 60), 9, (new(-13, 37, -23), new(0, 27, -4)),
                (new(2, 34.5f, -21), new(0.4f, 27.3f, -3)), (new(1.2f, roof + 5, -13), new(1.4f, roof + 2, -3.6f))), NextMorning()),
            Happens(Note(KrText.Sable, KrText.DeepEnd_word)),
        ],
    ];

    /// <summary>
    /// Draws everything with the roof's height as zero. RoofPool.Round splits a rectangle into
    /// pieces round the pool and hands each to the callback, so the same opening stays free in
    /// walls, cornice and deck.
    /// </summary>
    private static void Pool(Form f) => f.At((0, roof, 0), () =>
    {
        const int Boards = 76;
        // 19 metres over 76 boards make 0.25 each, 0.23 of it wood. The first runs from -9.5 to
        // -9.27.
        const double Board = 19.0 / Boards, Gap = 0.02;
        // A cornice all round closes the walls; the deck lies in it.
        foreach (var (paint, x, z, low, high) in new[] { (PlasterChalk, 11.9, 10.0, -0.3, 0.95), (Limestone, 12.15, 10.25, 0.95, 1.12),
            (WoodDark, 11.4, 9.5, 1, 1.125) })
            RoofPool.Round(-x, x, -z, z, (left, far, right, near) => f.Use(paint).Block((left, low, far), (right, high, near)));
        // Closes the cornice from below: its top at -0.3 is where the walls begin.
        f.Use(Limestone).Box((-12.05, -0.42, -10.15), (12.05, -0.3, 10.15), 0.02);
        // Serves the coarse deck, and is the mean of the five shades that the single boards take
        // below.
        f.Use(Larch.Lighter(-6));
        if (f.Coarse) RoofPool.Round(-11.4, 11.4, -9.5, 9.5, (x, z, right, front) => f.Block((x, 1.1, z), (right, 1.15, front)));
        // A coarse form has its plain deck already and skips the boards.
        for (int i = 0; i < Boards && !f.Coarse; i++)
        {
            // Five shades in a mixed order, so that neighbours differ: -14, -6, 2, -10, -2, and
            // then again from the start.
            f.Use(Larch.Lighter(i * 7 % 5 * 4 - 14));
            RoofPool.Round(-11.4, 11.4, i * Board - 9.5, (i + 1) * Board - Gap - 9.5, (x, z, right, front) =>
                f.Floor(x, z, right, front, 1.15));
        }
        foreach (double x in new[] { -7.8, 7.8 }) // one sunshade for each pair
            f.Use(WoodPale).Beam((x, 1.15, 4.2), (x, 3.8, 4.2), 0.06).Use((x > 0 ? ShopRed : Mustard).On(Engine.SurfaceKind.Cloth))
                .Cone((x, 3.35, 4.2), (x, 3.95, 4.2), 1.5, 0.05, 10, 0);
        // Half of 22.6 by 18.8 is 11.3 by 9.4, so the railing stands 0.1 inside the deck's edge.
        f.Use(FrameSilver).Around(Form.Oblong(22.6, 18.8), (length, _) => Industry.Railing(f, length), 1.15);
    });
}
