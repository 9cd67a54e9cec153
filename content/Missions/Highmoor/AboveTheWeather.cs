/*
 * Sets out a contract in five parts, in which the player digs and shores a pit and then hangs
 * pieces of a tower. Parts gives the order of play; Stages, keyed by the index of a part, gives
 * what the crew has standing for the part after it. Both read the slots of one shared project: of
 * columns, slabs and glass the player takes the first few and the crew the rest. Result shows the
 * finished tower and its square.
 */
using Kr.Content.Cargo;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using Kr.Sound;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.Highmoor;

/// <summary>
/// A tower in one day: from the deepest pit in the morning to the highest hook at night, above the lit city. Cranes are sent away before
/// the crew builds on, for the tower would grow through their booms.
/// </summary>
internal sealed class AboveTheWeather : MissionPlan
{
    private const string WORKS = "SteelFactoryEVO3", PANEL = "Shoringpanel_01", CROWN = Goods.Crown;

    /// <summary>
    /// Shares of a day: 0.5 is noon and 0.88 about 21:07. DUSK is used after NIGHT, so completing
    /// the mission turns the sun back to about 18:58.
    /// </summary>
    private const float MORNING = 0.36f, NOON = 0.5f, AFTERNOON = 0.64f, EVENING = 0.74f, NIGHT = 0.88f, DUSK = 0.79f;

    /// <summary>
    /// Has to stand above the steps taken from it, since static fields are initialised in the order
    /// in which they are written.
    /// </summary>
    private static readonly Project tower = Projects.OfficeTower(35);

    private static readonly World.Sites.Step columns = tower.Steps[2], slabs = tower.Steps[3], glass = tower.Steps[4], top = tower.Steps[5];

    /// <summary>
    /// Keeps the pit clear of the tower: the shaft, 3.4 deep, runs from -15.7 to -12.3, and the
    /// basement ends at -9.8.
    /// </summary>
    private static readonly Vector2 middle = new(0, -14);

    /// <summary>
    /// Both the floor of the shaft and the height at which the panels are set, 0.8 below what the
    /// player digs. If the two differed, the panels would hang in the air or sink in.
    /// </summary>
    private const float BOTTOM = -2.4f;

    /// <summary>The player digs 14 cubic metres, and the crew the rest, so that two boxes have room.</summary>
    private static readonly Patch pit = Patch.Box(-1.6f, middle, width: 4, depth: 2.2f),
        shaft = Patch.Box(BOTTOM, middle, width: 5.8f, depth: 3.4f);

    /// <summary>Under the tower's floor.</summary>
    private static readonly Patch basement = Patch.Box(-0.3f, Vector2.Zero, width: 23.4f, depth: 19.6f);

    public override string Id => "EVOIII_HighRise_50x50_02";

    public override int Fee => 470_000;

    public override CranePad Crane => new(new(19, 0, 14), Height: 48) { Size = 8, First = 1 };

    /// <summary>
    /// Delegates joined with + run in turn on the same form, first the tower and then its square.
    /// </summary>
    public override Action<Form> Result => tower.After + TowerSquare.Build;

    /// <summary>
    /// Part 0 leaves out columns 0 to 2, which the player sets in part 1; two slabs and three
    /// pieces of glass follow in the same way. The start of each range has to equal the Take in the
    /// next part, or a piece would stand twice or be missing.
    /// </summary>
    public override (int Part, Action<Form> Build)[] Stages =>
    [
        (0, columns.ByCrew + Progress.Pieces(columns.Slots[3..])),
        (1, slabs.ByCrew + Progress.Pieces(slabs.Slots[2..])),
        (2, glass.ByCrew + Progress.Pieces(glass.Slots[3..])),
        (3, top.Standing),
    ];

    public override (int Part, ConstructionMusicType Type)[] Music =>
        [(2, ConstructionMusicType.SUSPENSE), (3, ConstructionMusicType.SUSPENSE), (4, ConstructionMusicType.EPIC)];

    /// <summary>
    /// The required mission is the Id of DeepEnd, written out as text, so the two have to change
    /// together.
    /// </summary>
    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.HighRise,
        evoStages = [KrEVOStage.EVO3],
        contractor = nameof(KrText.Sable),
        difficulty = 3,
        neededPlayerLevel = 16,
        requiredPlayedMissions = ["EVOIII_HighRise_50x50_01"],
        needsTerrains = true,
        xLength = 50,
        zLength = 50,
    };

    /// <summary>
    /// isOwn is false where goods are bought at the works, and true for the top, whose crown the
    /// last part lays on the site before it is set.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true), FlyIn(), Note(KrText.Sable, KrText.Weather_note), Hedda(KrText.Weather_down)),
            Dig(pit, minutes: 5, done: 0.55f, rank: KrMachineCategoryRank.Rank4)
                .Opens(Objective(hasText: false), Coaches.DiggingWithAny(middle)),
            Crew(SendAway(), Flat(), Shape(shaft)),
            Set(PANEL, isOwn: false, (new(-1.2f, BOTTOM, middle.Y), 0), (new(1.2f, BOTTOM, middle.Y), 0))
                .EachOpens(SettingCoach.Setting(middle, KrText.Hint_buySteel, SettingCoach.GoodsOf(WORKS))),
            Crew(Shape([basement, shaft with { Height = 0 }])),
        ],
        [
            Happens(Hour(NOON, stands: true), Hedda(KrText.Weather_columns)),
            Set(isOwn: false, [.. columns.Slots.Take(3)]).Opens(FromWorks()),
            Crew(SendAway()),
        ],
        [
            Happens(Hour(AFTERNOON, stands: true), Hedda(KrText.Weather_slabs)),
            Set(isOwn: false, [.. slabs.Slots.Take(2)]).Opens(FromWorks()),
            Crew(SendAway()),
        ],
        [
            Happens(Hour(EVENING, stands: true), Hedda(KrText.Weather_glass)),
            Set(isOwn: false, [.. glass.Slots.Take(3)]).Opens(FromWorks()),
            Crew(SendAway()),
        ],
        [
            Happens(Hour(NIGHT, stands: true, KrMissionObjectLifespan.MissionEnd),
                Lay(new Piece("Crown of the tower", CROWN, new(12, 0.1f, -17))),
                Hedda(KrText.Weather_crown, KrText.Weather_breath)),
            Set(isOwn: true, top.Slots).EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_takeUp, needsTower: true)),
            Complete(Hour(DUSK, stands: true), Shadows(), UseUp(CROWN, 1)),
            Happens(FlyTo(new(new(-4.4f, 47.2f, -13), new(-1.1f, 52, -1.4f), 61), 9, (new(-4.6f, 46, -8.6f), new(0.6f, 46.8f, 1)),
                (new(-5, 46.1f, -9.6f), new(0.4f, 47.8f, 0.5f)), (new(-4.7f, 46.8f, -11.6f), new(-0.4f, 50.2f, -0.6f))), NextMorning()),
            Happens(Hedda(KrText.Weather_word)),
        ],
    ];

    /// <summary>
    /// Shared by columns, slabs and glass, which are all set about the tower's middle. The panels
    /// have a coach of their own because they go into the pit.
    /// </summary>
    private static Act FromWorks() => SettingCoach.Setting(Vector2.Zero, KrText.Hint_buySteel, SettingCoach.GoodsOf(WORKS));
}
