/*
 * Lets the player park a crane once before a hospital and lift a roof garden and a giraffe from
 * there in three parts. Each part lays its pieces on the forecourt and has them set on the roof.
 * Pictures and lawn are props that Show puts up during play; Complete removes them and uses up the
 * last pieces, because Result draws the whole garden itself. On the site the roof begins at Y
 * 12.5, in the drawings at z -12.5.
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

/// <summary>
/// A garden goes up to the roof of the children's hospital, and with it a climbing giraffe: past nine floors of drawings.
/// </summary>
internal sealed class GiraffeForWardNine : MissionPlan
{
    /// <summary>
    /// Each name ties together the Lay, Set and UseUp of a piece, and the count in UseUp has to
    /// match the pieces set: two trees, one giraffe.
    /// </summary>
    private const string AIR = "Cargo_ACUnit", MEMBRANE = "Pallet_VaporRetarder_01", TURF = "Pallet_Sod_01", TREE = "Tree_Cargo",
        GIRAFFE = "Cargo_Giraffe";

    /// <summary>
    /// Names under which Show finds the props. Remove asks for them with " 0" added.
    /// </summary>
    private const string DRAWINGS = "Drawings", LAWN = "Lawn";

    /// <summary>
    /// About 10:05. It is set once, with a lifespan up to the mission's end.
    /// </summary>
    private const float MORNING = 0.42f;

    /// <summary>Metres to the roof, which begins at the site's rear edge. The house stands a little lower than the forecourt.</summary>
    private const float ROOF = 27.42f, EDGE = 12.5f;

    /// <summary>Metres by which the lawn lies lower while pieces are set on it: otherwise it would hide the mark below the hook.</summary>
    private const float UNDER_MARKS = 0.12f;

    /// <summary>Where the largest crane stands in the smallest forecourt.</summary>
    private static readonly Vector2 stand = new(3, -2);

    /// <summary>
    /// Show takes this Id together with a prop's name.
    /// </summary>
    public override string Id => "EVOIII_Special_25x25_01";

    public override string Site => "EVO3_Rooftop_001";

    public override int Fee => 230_000;

    /// <summary>
    /// Zero is the front edge of the roof here, so z -3.7 is the same line as EDGE + 3.7 in Parts,
    /// 16.2 on the site. The pictures are drawn from the site's own zero, as Drawings moves back by
    /// EDGE itself.
    /// </summary>
    public override Action<Form> Result => static f => f.At((0, ROOF, -EDGE), () =>
    {
        // Behind it stands the house of the lifts.
        Lawn(f);
        WardGarden.Build(f);
        // Where the player has set the trees, 7.5 to either side, so both places have to change
        // together.
        foreach (double x in new[] { -7.5, 7.5 }) Grounds.Tree(f, (x, 0.1, -3.7), 4);
        // At 12 the units stand outside the railing, which ends at 9.2.
        foreach (double x in new[] { -12, 12 }) f.Put(AIR, (x, 0, -3.7));
        // 18.4 by 5.4 about the same middle as the lawn of 18 by 5, which leaves 0.2 all round.
        f.At((0, 0.1, -3.7), () => f.Use(FrameWhite).Around(Form.Oblong(18.4, 5.4), (length, _) => Industry.Railing(f, length)));
    }).At((0, 0, 0), () => Drawings(f));

    /// <summary>
    /// The lawn is 0.14 thick and lowered by 0.12, so during play it rises just 0.02 over the roof.
    /// Result draws it at full height.
    /// </summary>
    public override (string Name, Action<Form> Build)[] Props =>
        [(DRAWINGS, Drawings), (LAWN, static f => f.At((0, ROOF - UNDER_MARKS, -EDGE), () => Lawn(f)))];

    /// <summary>No crane of this size turns in from the street.</summary>
    protected override (Vector2 Rear, float Turn)[] StandsIn(int part) => [(stand with { Y = -11 }, 0)];

    /// <summary>
    /// Part 2 is the lift of the giraffe.
    /// </summary>
    public override (int Part, ConstructionMusicType Type)[] Music => [(2, ConstructionMusicType.SUSPENSE)];

    /// <summary>
    /// The required mission is the Id of BiggerHill, written out as text, so the two have to change
    /// together.
    /// </summary>
    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Special,
        evoStages = [KrEVOStage.EVO3],
        contractor = nameof(KrText.Wren),
        difficulty = 4,
        neededPlayerLevel = 14,
        requiredPlayedMissions = ["EVOIII_Landscape_50x50_01"],
    };

    /// <summary>
    /// Every piece is the mission's own, so each has to be laid before the Set that needs it. In
    /// the garden part the crew uses up membrane and turf before it shows the lawn, which takes
    /// their place, and then lays the trees. The giraffe lies where the first turf was, a spot that
    /// is free by then.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true, KrMissionObjectLifespan.MissionEnd), Show(Id, DRAWINGS, isSolid: false),
                Lay(new Piece("Air plant 1", AIR, new(-9, 0.1f, -6)), new Piece("Air plant 2", AIR, new(-6, 0.1f, -6))),
                FlyOnSite(6, (new(7, 25, -13), new(3, 25, EDGE)), (new(5, 14, -15), new(3, 13, EDGE)), (new(2, 5, -17), new(0, 2, EDGE))),
                Note(KrText.Wren, KrText.Giraffe_note), Hedda(KrText.Giraffe_crane, KrText.Giraffe_air)),
            Guide(Park(stand, width: 5, depth: 18, heading: 0, crane: KrMachineCategoryRank.Rank4)
                .Opens(Objective(hasText: false), Hint(KrText.Giraffe_park)))
            & Set(AIR, isOwn: true, (new(-12, ROOF, EDGE + 3.7f), 90), (new(12, ROOF, EDGE + 3.7f), 90))
                .EachOpens(SettingCoach.Setting(stand, KrText.Hint_takeUp)),
        ],
        [
            Happens(Lay(new Piece("Membrane", MEMBRANE, new(-10, 0.1f, -5)), new Piece("Turf 1", TURF, new(-8, 0.1f, -5)),
                    new Piece("Turf 2", TURF, new(-6, 0.1f, -5))), Hedda(KrText.Giraffe_garden)),
            (Set(MEMBRANE, isOwn: true, (new(0, ROOF, EDGE + 3.7f), 0)) & Set(TURF, isOwn: true, (new(-2, ROOF, EDGE + 3.7f), 0),
                (new(2, ROOF, EDGE + 3.7f), 0)))
                .EachOpens(SettingCoach.Setting(stand, KrText.Hint_takeUp)),
            Crew(UseUp(MEMBRANE, 1), UseUp(TURF, 2), Show(Id, LAWN, isSolid: false),
                Lay(new Piece("Roof tree 1", TREE, new(-10, 0.1f, -8)), new Piece("Roof tree 2", TREE, new(-8, 0.1f, -8)))),
            Set(TREE, isOwn: true, (new(-7.5f, ROOF, EDGE + 3.7f), 0), (new(7.5f, ROOF, EDGE + 3.7f), 0))
                .EachOpens(SettingCoach.Setting(stand, KrText.Hint_takeUp)),
        ],
        [
            Happens(Lay(new Piece("Giraffe", GIRAFFE, new(-8, 0.1f, -5))), Hedda(KrText.Giraffe_last, KrText.Giraffe_wave)),
            Set(GIRAFFE, isOwn: true, (new(4, ROOF, EDGE + 3.7f), 0)).EachOpens(SettingCoach.Setting(stand, KrText.Hint_takeUp)),
            Complete(UseUp(AIR, 2), UseUp(TREE, 2), UseUp(GIRAFFE, 1), Remove(DRAWINGS + " 0", LAWN + " 0")),
            Happens(Music("fair"), FlyTo(new(new(-5.4f, 30.4f, 11), new(3.6f, 31, 15.2f), 57), 9.5f,
                (new(-4.6f, 28.9f, 16.4f), new(0, 29, 16.2f)), (new(-5.6f, 29.4f, 13.6f), new(2, 30, 15.6f)))),
            Happens(Note(KrText.Wren, KrText.Giraffe_word)),
        ],
    ];

    /// <summary>
    /// The paint needs its class name, because plain Lawn means this method here.
    /// </summary>
    private static void Lawn(Form f) => f.Use(Paints.Lawn).Block((-9, 0, -6.2), (9, 0.14, -1.2));

    /// <summary>What the children have stuck to their windows: giraffes, houses and suns.</summary>
    private static void Drawings(Form f)
    {
        // The middle of the highest sheet is at most at 6.1 + 6 × 3.3125 + 0.5 = 26.475, which
        // stays below the roof at 27.42.
        const double Storey = 3.3125, FirstWindows = 6.1, Pane = 2;
        const int Storeys = 7, Panes = 22;
        (Finish Colour, double Left, double Low, double Right, double High)[][] motifs =
        [
            [(Mustard, -0.25, -0.1, 0.15, 0.12), (Mustard, -0.25, -0.45, -0.17, 0), (Mustard, 0.07, -0.45, 0.15, 0),
                (Mustard, 0.07, 0, 0.17, 0.45), (Mustard, 0.07, 0.4, 0.32, 0.5)],
            [(ShopBlue, -0.28, -0.4, 0.28, 0.05), (ShopRed, -0.34, 0.05, 0.34, 0.18), (ShopRed, -0.2, 0.18, 0.2, 0.32),
                (Mustard, -0.08, -0.4, 0.1, -0.1)],
            [(ShopGreen, -0.36, -0.45, 0.36, -0.25), (ShopRed, -0.15, 0, 0.2, 0.35), (ShopGreen, 0, -0.3, 0.06, 0)],
        ];
        // Draws are taken in a fixed order, one for a window left empty and more for one with a
        // sheet. An added or moved draw changes the sheets after it.
        var dice = new Dice(9);
        for (int i = 0; i < Storeys * Panes; i++)
        {
            // Of 7 × 22 = 154 windows about 62 get a sheet.
            if (!dice.Chance(0.4)) continue;
            var motif = dice.Pick(motifs);
            // The remainder gives the window in its row, the whole division below gives the
            // storey. For i = 45 that is window 1 of storey 2: x is (1.5 - 11) × 2 = -19 and y is
            // 6.1 + 6.625 = 12.725, before the dice shift them.
            double x = (i % Panes + 0.5 - Panes / 2) * Pane + dice.Between(-0.3, 0.3);
            double y = FirstWindows + i / Panes * Storey + dice.Between(0, 0.5);
            // Five centimetres before the front of the house, so that the sheets do not sink into
            // it.
            f.At((x, y, 0.05 - EDGE), () =>
            {
                // The paper is 0.01 thick and the colours 0.02, so the motif stands out from it.
                f.Use(FrameWhite).Block((-0.42, -0.56, 0), (0.42, 0.56, 0.01));
                foreach (var (colour, left, low, right, high) in motif) f.Use(colour).Block((left, low, 0), (right, high, 0.02));
            }, pitch: dice.Between(-7, 7));
        }
    }
}
