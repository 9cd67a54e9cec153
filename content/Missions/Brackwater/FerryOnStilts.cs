using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using Kr.Localization;
using Kr.Mission;
using Kr.Sound;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions.Brackwater;

/// <summary>A landing on piles, built before sunrise. Last comes the glass of the harbour light.</summary>
internal sealed class FerryOnStilts : MissionPlan
{
    private const float NIGHT = 0.2f, DAWN = 0.27f;

    /// <summary>Metres over the ground: the beams on their piles, the slabs on the beams, and the light.</summary>
    private const float SEAT = 0.56f, FLOOR = SEAT + 0.71f, LIGHT = 6;

    /// <summary>Half of the distance between the piles, and how far from the street they stand.</summary>
    private const float APART = 6, BACK = 6;

    /// <summary>The middle of the tower that bears the light.</summary>
    private static readonly Vector2 tower = new(13, 8.5f);

    /// <summary>What the camera goes round in the end, from the street to over the water.</summary>
    private static readonly Vector3 light = new(9, 4, 7);

    public override string Id => "EVOII_Special_50x25_01";

    public override string Site => "EVO2_Quay_001";

    public override int Fee => 150_000;

    public override Action<Form> Result => static f =>
    {
        Landing(f);
        Tower(f);
        f.At((tower.X, LIGHT, -tower.Y), () =>
        {
            f.Use(WindowLit).Cylinder((0, 0.1, 0), (0, 2, 0), 0.9, 16, 0).Light((0, 1.2, 0)).Use(Copper)
                .Cone((0, 2, 0), (0, 3, 0), 1.3, 0.1, 16, 0);
        });
        foreach (double x in new[] { -14, -2 }) f.At((x, 0, 3), () => Furniture.Bench(f), yaw: 180);
        foreach (double x in new[] { -19, 19 }) f.At((x, 0, 8), () => Furniture.Mast(f, 7), yaw: 180);
    };

    public override (int Part, Action<Form> Build)[] Stages => [(1, Tower)];

    public override (int Part, ConstructionMusicType Type)[] Music => [(0, ConstructionMusicType.SUSPENSE)];

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Special,
        evoStages = [KrEVOStage.EVO2],
        contractor = nameof(KrText.Varga),
        difficulty = 3,
        playableOnlyOnce = true,
        neededPlayerLevel = 10,
        requiredPlayedMissions = ["EVOII_Industrial_25x25_01"],
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hour(NIGHT, stands: true, KrMissionObjectLifespan.MissionEnd), FlyIn(), Note(KrText.Varga, KrText.Ferry_note),
                Hedda(KrText.Ferry_drill)),
            Pile(new Vector2(-APART, BACK), new Vector2(APART, BACK)),
        ],
        [
            Happens(Lay(new Piece("Ferry beam 1", Goods.MainBeam, new(-8, 0.1f, -7), 90),
                    new Piece("Ferry beam 2", Goods.MainBeam, new(-8, 0.1f, -8.5f), 90),
                    new Piece("Ferry slab 1", Goods.Slab, new(3, 0.1f, -8), 90),
                    new Piece("Ferry slab 2", Goods.Slab, new(9, 0.1f, -8), 90)),
                Hedda(KrText.Ferry_beams)),
            Set(Goods.MainBeam, isOwn: true, (new(0, SEAT, BACK - 0.8f), 90), (new(0, SEAT, BACK + 0.8f), 90))
                .EachOpens(SettingCoach.Setting(new(0, BACK), KrText.Hint_takeUp)),
            Set(Goods.Slab, isOwn: true, (new(-2.55f, FLOOR, BACK), 90), (new(2.55f, FLOOR, BACK), 90))
                .EachOpens(SettingCoach.Setting(new(0, BACK), KrText.Hint_takeUp)),
            Crew(),
        ],
        [
            Happens(Lay(new Piece("Ferry glass", Goods.GlassFront, new(6, 0.1f, -6), 90)), Hedda(KrText.Ferry_glass)),
            Set(Goods.GlassFront, isOwn: true, (new(tower.X, LIGHT, tower.Y), 90))
                .EachOpens(SettingCoach.Setting(tower, KrText.Hint_takeUp)),
            Complete(Hour(DAWN), UseUp(Goods.GlassFront, 1), UseUp(Goods.MainBeam, 2),
                UseUp(Goods.Slab, 2)),
            Happens(FlyOnSite(7, (new(25, 4, -10), light), (new(32, 6, 9), light), (new(22, 8, 24), light)),
                Note(KrText.Varga, KrText.Ferry_word)),
        ],
    ];

    /// <summary>A deck on piles beyond the wall of the quay, with steps down to the water.</summary>
    private static void Landing(Form f)
    {
        const double Wall = -12.5, End = -20, Half = 9, Deck = 0.35, Water = -4;
        f.Use(Larch).SolidBlock((-Half, 0.15, End), (Half, Deck, Wall + 3)).Use(WoodDark);
        foreach (double x in new[] { -Half + 0.4, -3, 3, Half - 0.4 })
            foreach (double z in new[] { End + 0.4, Wall - 2 }) f.Cylinder((x, Water - 3, z), (x, 1.3, z), 0.24, 10, 0);
        // No rail on the land side, and a gap where the ferry lies.
        f.At((0, Deck, (End + Wall + 3) / 2), () => f.Use(FrameWhite).Around(Form.Oblong(2 * Half, Wall + 3 - End), (length, side) =>
        {
            foreach (double from in side == 2 ? new[] { 0, length - 6 } : side == 0 ? [] : [0.0])
                f.At((from, 0, 0), () =>
                {
                    double rail = side == 2 ? 6 : length;
                    Industry.Railing(f.Solid((0, 0, -0.05), (rail, 1.1, 0.05)), rail);
                });
        }));
        for (double y = Deck; y > Water + 0.4; y -= 0.3)
            f.Use(Larch).Block((-2, y - 0.3, End - (Deck - y) * 1.4 - 0.5), (2, y - 0.2, End - (Deck - y) * 1.4));
        f.At((-5, Deck, -16), () => Shelter(f));
    }

    private static void Shelter(Form f)
    {
        f.Use(ShopBlue).Block((-2.2, 0, -1), (2.2, 2.3, -0.9)).Use(Zinc).Block((-2.5, 2.3, -1.3), (2.5, 2.42, 1.2)).Use(FrameWhite);
        foreach (double x in new[] { -2.1, 2.1 }) f.Beam((x, 0, 0.9), (x, 2.3, 0.9), 0.1);
        f.Words("FERRY", (0, 2.08, -0.88), 0.36, 3).At((0, 0, -0.4), () => Furniture.Bench(f));
    }

    /// <summary>Four legs with a platform for the light.</summary>
    private static void Tower(Form f) => f.At((tower.X, 0, -tower.Y), () =>
    {
        const double Half = 2;
        f.Use(DrovikRed);
        foreach (double x in new[] { -Half, Half })
            foreach (double z in new[] { -0.9, 0.9 }) f.SolidBlock((x - 0.1, 0, z - 0.1), (x + 0.1, LIGHT - 0.15, z + 0.1));
        f.BothSides(() =>
        {
            for (double y = 0; y < LIGHT - 1; y += 2)
                f.Beam((-Half, y, 0.9), (Half, y + 1.9, 0.9), 0.06).Beam((Half, y, 0.9), (-Half, y + 1.9, 0.9), 0.06);
        });
        f.Use(WornSteel).SolidBlock((-Half - 0.2, LIGHT - 0.15, -1.2), (Half + 0.2, LIGHT, 1.2));
    });
}
