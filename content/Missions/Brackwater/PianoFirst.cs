/*
 * Describes a contract in four parts: wall frames, a floor with its screed, a grand piano, and two
 * roof panels. Parts holds what happens and what the player has to do, in order, while Stages
 * holds what is built around that work. Both rely on the same heights and slots, so a gap left by
 * a stage is the place where the next part has something set. The building is described once, in
 * house, and the project, the falsework and the finished piano house are made from it.
 */
using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions.Brackwater;

/// <summary>A house with stairs that are too narrow: the grand piano goes in before the roof goes on.</summary>
internal sealed class PianoFirst : MissionPlan
{
    /// <summary>
    /// HOUSE is registered in Props, put up by Show and taken away at Complete as HOUSE + " 0", so
    /// these uses must keep the same name.
    /// </summary>
    private const string WORKS = "SteelFactory", PLANT = "GravelPlantEVO2", ROOF = "Cargo_PrecastRoof", PIANO = "Cargo_Piano",
        HOUSE = "Piano house";

    /// <summary>
    /// Metres from floor to floor, and of wall between them. The difference of 0.2 is a floor's
    /// thickness: a wall that begins at 2.9 ends at 5.6, and the floor on it reaches 5.8.
    /// </summary>
    private const float STOREY = 2.9f, WALL = 2.7f;

    private static readonly Building house = Styles.Apartments(8, 10, 3) with
    {
        Depth = 7.5, Storey = STOREY, Extra = 0, Bay = 2.5, Wall = BrickOld, Base = BrickDark, Balconies = 0, Accent = ShopBlue,
        Glazing = Glazing.Moulded, Frontage = Frontage.Door, Roof = Roof.Flat, Rooms = RoomKind.Home,
    };

    /// <summary>
    /// Static fields are set from top to bottom, so house must stay above this one, and this one
    /// above walls.
    /// </summary>
    private static readonly Project project = Project.Of(house, Methods.PrecastPanels, 25, 25);

    /// <summary>
    /// Taken by its position among the project's steps: if their order changes, the player gets
    /// other pieces to set.
    /// </summary>
    private static readonly World.Sites.Step walls = project.Steps[2];

    /// <summary>What is left open in the floors for the player, as the kit has it: from the left, and towards the street.</summary>
    private static readonly Slot[] slabs = [new(Goods.Slab, (2.6, WALL, 2.45)), new(Goods.Slab, (2.6, WALL, 0))];

    /// <summary>
    /// 3 * 2.9 - 0.2 = 8.5 metres, where walls of 2.7 end that stand on the floor at 5.8.
    /// </summary>
    private static readonly Slot[] roof = [new(ROOF, (2.55, 3 * STOREY - 0.2, 2.45)), new(ROOF, (2.55, 3 * STOREY - 0.2, 0))];

    /// <summary>
    /// With the two places in roof these make a grid of two by three. No place may be in both
    /// arrays, or it would be filled twice.
    /// </summary>
    private static readonly Slot[] restOfRoof =
    [
        new(ROOF, (2.55, 3 * STOREY - 0.2, -2.45)), new(ROOF, (-2.55, 3 * STOREY - 0.2, 2.45)), new(ROOF, (-2.55, 3 * STOREY - 0.2, 0)),
        new(ROOF, (-2.55, 3 * STOREY - 0.2, -2.45)),
    ];

    /// <summary>Six cubic metres on top of the slabs.</summary>
    private static readonly Slab screed = Slab.Box(height: 0.2f, new(1.9f, -0.9f), width: 6.4f,
        depth: 4.7f) with { Floor = STOREY + 0.02f };

    public override string Id => "EVOII_Residential_25x25_01";

    public override int Fee => 140_000;

    public override Action<Form> Result => static f =>
    {
        project.After(f);
        PianoHouse.Build(f, house);
    };

    public override (string Name, Action<Form> Build)[] Props => [(HOUSE, walls.ByCrew)];

    /// <summary>
    /// A stage prepares the part after it: the gap of stage 0 is filled with slabs in part 1, the
    /// floor of stage 1 carries the piano in part 2, and stage 2 leaves two panels for part 3.
    /// </summary>
    public override (int Part, Action<Form> Build)[] Stages =>
    [
        (0, static f =>
        {
            // A floor with a gap of two slabs.
            f.Use(RawConcrete).SolidBlock((-5.3, WALL, -4.05), (0, STOREY, 4.05)).SolidBlock((0, WALL, -4.05), (5.3, STOREY, -1.25));
        }),
        (1, static f =>
        {
            Falsework.Walls(f, house, STOREY, WALL);
            // From 5.6 to 5.8 metres. Its top is the height at which part 2 has the piano set, so
            // the two must move together.
            f.Use(RawConcrete).SolidBlock((-5.3, 2 * STOREY - 0.2, -4.05), (5.3, 2 * STOREY, 4.05));
            Falsework.Walls(f, house, 2 * STOREY, WALL);
        }),
        (2, Progress.Pieces(restOfRoof)),
    ];

    /// <summary>
    /// The required mission is named by the Id of RoomForCoffee and has to match it. The lengths
    /// are those given to the project, 25 by 25.
    /// </summary>
    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.StandardHouseResidential,
        evoStages = [KrEVOStage.EVO2],
        contractor = nameof(KrText.Sable),
        difficulty = 2,
        neededPlayerLevel = 8,
        requiredPlayedMissions = ["EVOII_Industrial_50x25_01"],
        needsTerrains = true,
        xLength = 25,
        zLength = 25,
    };

    /// <summary>
    /// The slabs come before the screed, which starts at 2.92, just above their top at 2.9. Only
    /// the piano is the player's own and is laid out by Lay; frames, slabs and panels are goods of
    /// the works. Complete uses up just these bought pieces.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens(Show(Id, HOUSE), LayOut(new Piece("Piano rack", "Cargo_WallFrame", SettingCoach.GoodsOf(WORKS))),
                FlyIn(), Note(KrText.Sable, KrText.Piano_note), Hedda(KrText.Piano_stairs, KrText.Piano_rack)),
            Set(isOwn: false, walls.Slots).EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_buySteel, SettingCoach.GoodsOf(WORKS))),
            Crew(),
        ],
        [
            Happens(Hedda(KrText.Piano_floor)),
            Set(isOwn: false, slabs).EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_buySteel, SettingCoach.GoodsOf(WORKS))),
            Pour(screed, minutes: 7).Opens(PouringCoach.Pouring(Vector2.Zero, PLANT)),
            Crew(),
        ],
        [
            Happens(Lay(new Piece("Piano", PIANO, new(-4, 0.1f, -8.5f), 90)), Hedda(KrText.Piano_now)),
            Set(PIANO, isOwn: true, (new(2.2f, 2 * STOREY, -1.2f), 90)).EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_takeUp)),
            Crew(),
        ],
        [
            Happens(Hedda(KrText.Piano_roof)),
            Set(isOwn: false, roof).EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_buySteel, SettingCoach.GoodsOf(WORKS))),
            Complete(Hour(0.785f, stands: true), Remove(HOUSE + " 0"), UseUp(walls.Slots), UseUp(slabs), UseUp(roof)),
            Happens(Music("piano"), FlyTo(new(new(4.7f, 9.95f, -6), new(4.1f, 10.3f, -1.5f), 53), 8,
                    (new(0.4f, 11.8f, -6.2f), new(2.2f, 10.9f, -1)), (new(1.6f, 11.2f, -7), new(2.6f, 10.6f, -1)),
                    (new(3.4f, 10.5f, -7), new(3.4f, 10.5f, -1.5f))),
                NextMorning(), Hedda(KrText.Piano_plays), Note(KrText.Sable, KrText.Piano_word)),
        ],
    ];
}
