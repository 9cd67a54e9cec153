using Kr.Content.Cargo;
using Kr.Content.Roads;
using Kr.Content.World;
using Kr.Content.World.Buildings;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using Kr.Sound;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;
using static Kr.MachineSystem.KrMachineCategoryRank;

namespace Kr.Content.Missions.Highmoor;

/// <summary>
/// The concert hall for which Hedda tendered thirty years ago. Every trade has its turn, each is asked for by another client, and the last
/// job is a small hole, dug with the first excavator.
/// </summary>
internal sealed class TheLantern : MissionPlan
{
    private const string PLANT = "GravelPlantEVO3", PIANO = "Cargo_Piano";

    /// <summary>What the crew puts up for the pieces that wait high above the ground.</summary>
    private const string BOARDS = "Boards for the ribs", HIGH_BOARDS = "Boards for the panes";

    private const KrMachine.MachineID FIRST = KrMachine.MachineID.Kobbin_E05_CompactExcavator;

    /// <summary>Shares of the day. Each part has its hour, at which the sun waits.</summary>
    private const float MORNING = 0.35f, FORENOON = 0.43f, NOON = 0.52f, AFTERNOON = 0.62f, EVENING = 0.72f, DUSK = 0.76f, NIGHT = 0.9f;

    /// <summary>From the middle to the boards on which pieces wait high up in the hall: a mobile crane reaches them from outside.</summary>
    private const float DECK = -7;

    /// <summary>Where a mobile crane stands. It is sent away before the crew builds on, for its boom would be caught in the hall.</summary>
    private static readonly Vector2 outside = new(-9, -29);

    private static readonly Vector2 lake = new(-30, 22), pile = new(26, -26), seedling = new(20, -34), stage = new(8, -24);

    /// <summary>The deepest part of the lake: 13 cubic metres.</summary>
    private static readonly Patch deep = Patch.Box(-1.1f, lake, width: 4, depth: 3);

    /// <summary>100 square metres of shore. The crew digs it roughly; it only wants smoothing.</summary>
    private static readonly Patch shore = Patch.Box(0, lake, width: 12, depth: 8);

    private static readonly Slab plinth = Slab.Box(0.25f, new(0, -22), width: 8, depth: 4);

    /// <summary>Metres from the middle to the edge of the flagstones round the hall.</summary>
    private const float FORECOURT = 30;

    /// <summary>The drive from the street: 160 square metres, for which one hopper is enough. Flagstones lead on to the hall.</summary>
    private static readonly Lane drive = new("Lantern", new(0, 0, -51.5f), Width: 7.5f, Length: 21, Turn: 0);

    /// <summary>One bucket of the smallest excavator, four times.</summary>
    private static readonly Patch hole = Patch.Box(-0.35f, seedling, width: 1.8f, depth: 1.8f);

    public override string Id => "EVOIII_Gatekeeper_125x125_01";

    public override string Site => "EVO4_Gatekeeper";

    public override int Fee => 1_070_000;

    public override CranePad Crane => new(new(28, 0, 0), Height: 34) { Size = 8, First = 2, Last = 4 };

    public override Action<Form> Result => static f =>
    {
        Lantern.Park(f, 125, 125);
        Drive(f, top: 0.075); // between flagstones
        Lantern.Steps(f);
        LanternNight.Hall(f);
        Lantern.Seedling(f);
        LanternNight.Build(f);
    };

    public override (int Part, Action<Form> Build)[] Stages =>
    [
        (1, static f =>
        {
            Lantern.Plinth(f);
            Lantern.Frame(f, 3);
        }),
        (2, Lantern.Heart),
        (3, static f =>
        {
            Lantern.Finished(f);
            f.Use(Flagstones).Cylinder((0, -0.2, 0), (0, 0.05, 0), FORECOURT, 48, 0).Block((-3.75, -0.2, FORECOURT - 1), (3.75, 0.05, 41));
        }),
        (4, static f => Drive(f, top: 0.04)),
    ];

    public override (string Name, Action<Form> Build)[] Props =>
        [(BOARDS, static f => Deck(f, 15)), (HIGH_BOARDS, static f => Deck(f, 21))];

    /// <summary>
    /// Beside the lake, where a rig only has to roll up to its hole, and where a crane reaches into the hall: the street is sixty metres
    /// away.
    /// </summary>
    protected override (Vector2 Rear, float Turn)[] StandsIn(int part) => part switch
    {
        0 => [(new(lake.X, 1), 0), (new(lake.X - 8, 1), 0)],
        1 => [(pile with { Y = pile.Y - 13 }, 0)],
        2 or 3 => [(new(-9, -37), 0)],
        _ => [],
    };

    public override (int Part, ConstructionMusicType Type)[] Music =>
        [(1, ConstructionMusicType.SUSPENSE), (3, ConstructionMusicType.SUSPENSE), (5, ConstructionMusicType.EPIC)];

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Gatekeeper,
        evoStages = [KrEVOStage.EVO3],
        contractor = nameof(KrText.Sable),
        difficulty = 4,
        playableOnlyOnce = true,
        neededPlayerLevel = 18,
        requiredPurchasedMachines = 8,
        nextMissionToStart = "Expansion_EVOIV",
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true),
                FlyOnSite(6, (new(-46, 30, -100), new(0, 2, 0)), (new(-30, 18, -74), new(0, 1, 0)), (new(-14, 8, -50), new(-10, 0, 0))),
                Note(KrText.Sable, KrText.Lantern_note), Hedda(KrText.Lantern_kept, KrText.Lantern_lake)),
            Dig(deep, minutes: 4, done: 0.55f, rank: Rank4).Opens(Objective(hasText: false), Coaches.DiggingWithAny(lake)),
            Crew(Shape(shore.Bumpy(0.14f))),
            Level(shore, minutes: 3, done: 0.6f, rank: Rank3).Opens(GroundCoach.Pushing(lake)),
            Crew(),
        ],
        [
            Happens(Hour(FORENOON, stands: true), Note(KrText.Okonkwo, KrText.Lantern_piles)),
            Pile(pile),
            Crew(),
            Pour(plinth).Opens(PouringCoach.Pouring(new(0, -22), PLANT)),
            Crew(Show(Id, BOARDS)),
        ],
        [
            Happens(Hour(NOON, stands: true),
                Lay(new Piece("Rib 1", Goods.MainBeam, new(12, 0.1f, -30), 90), new Piece("Rib 2", Goods.MainBeam, new(12, 0.1f, -32), 90),
                    new Piece("Rib 3", Goods.MainBeam, new(12, 0.1f, -34), 90)),
                Note(KrText.Varga, KrText.Lantern_ribs)),
            Set(Goods.MainBeam, isOwn: true, (new(0, 15, DECK - 3), 90), (new(0, 15, DECK), 90),
                (new(0, 15, DECK + 3), 90))
                .EachOpens(SettingCoach.Setting(outside, KrText.Hint_takeUp)),
            Crew(SendAway(), UseUp(Goods.MainBeam, 3), Remove(BOARDS + " 0"), Show(Id, HIGH_BOARDS)), // the heart grows in their place
        ],
        [
            Happens(Hour(AFTERNOON, stands: true),
                Lay(new Piece("Lantern pane 1", Goods.GlassFront, new(10, 0.1f, -28), 90),
                    new Piece("Lantern pane 2", Goods.GlassFront, new(10, 0.1f, -30), 90),
                    new Piece("Lantern pane 3", Goods.GlassFront, new(10, 0.1f, -32), 90),
                        new Piece("Grand piano", PIANO, new(16, 0.1f, -28))),
                Note(KrText.Plum, KrText.Lantern_glass)),
            Set(Goods.GlassFront, isOwn: true, (new(-4, 21, DECK), 90), (new(0, 21, DECK), 90),
                (new(4, 21, DECK), 90))
                .EachOpens(SettingCoach.Setting(outside, KrText.Hint_takeUp)),
            Happens(Hedda(KrText.Lantern_piano)),
            Set(PIANO, isOwn: true, (new(stage.X, 0, stage.Y), 90)).EachOpens(SettingCoach.Setting(stage, KrText.Hint_takeUp)),
            Crew(SendAway(), UseUp(Goods.GlassFront, 3), Remove(HIGH_BOARDS + " 0")),
        ],
        [
            Happens(Hour(EVENING, stands: true), Note(KrText.Tolliver, KrText.Lantern_road)),
            Pave(drive, Rank2).Opens(RoadCoach.Paving(new(0, -52))),
            Smooth(drive, Rank2).Opens(RoadCoach.Smoothing(new(0, -52))),
        ],
        [
            Happens(Black(), SendAway(), Hour(DUSK, stands: true),
                Bring(FIRST, new(seedling.X, seedling.Y - 3.6f), 0, isLent: true, isEntered: true), Pause()),
            Happens(Note(KrText.Wren, KrText.Lantern_item), Hedda(KrText.Lantern_small, KrText.Lantern_hole)),
            Dig(hole, minutes: 1, done: 0.6f).Opens(Coaches.DiggingWithAny(seedling)),
            Complete(Hour(DUSK), UseUp(PIANO, 1)),
            Happens(Music("fair"), Fireworks(Layout.Shared[Site].FromMiddle(123, -31), Layout.Shared[Site].FromMiddle(93, -86)),
                FlyTo(new(new(-51, 4.2f, 30.5f), new(-2, 15.5f, 3), 58), 16, (new(25.5f, 2, -42), new(5, 12, 0)),
                    (new(20, 12, -58), new(0, 14, 0)), (new(-50, 20, -40), new(0, 15, 0)))),
            Happens(Hedda(KrText.Lantern_word)),
        ],
    ];

    /// <summary>What the player has paved, from the street to the square round the hall.</summary>
    private static void Drive(Form f, double top) =>
        f.Use(Tar.On(Engine.SurfaceKind.Concrete)).Block((-3.75, -0.2, 41), (3.75, top, 62));

    /// <summary>Boards high up inside, on which the next pieces wait.</summary>
    private static void Deck(Form f, double height) => f.At((0, 0, -DECK), () =>
    {
        f.Use(WoodPale).SolidBlock((-7, height - 0.15, -5), (7, height, 5)).Use(Galvanised);
        foreach (double x in new[] { -6.8, 6.8 })
            foreach (double z in new[] { -4.8, 4.8 }) f.Beam((x, 0, z), (x, height - 0.15, z), 0.14);
    });
}
