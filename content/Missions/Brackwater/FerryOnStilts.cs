/*
 * Builds a ferry landing in three parts: piles, then beams with slabs on them, then the glass on
 * top of a tower. Parts says what the player does, while Stages and Result draw what stands there
 * meanwhile and at the end. LIGHT and tower are shared by the steps and the model, so the glass
 * and the platform under it move together.
 */
using Kr.Content.Cargo;
using Kr.Content.World.Sites;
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
    /// <summary>
    /// Shares of the day: 0.2 is twelve minutes to five, 0.32 about twenty to eight.
    /// </summary>
    private const float NIGHT = 0.2f, MORNING = 0.32f;

    /// <summary>Metres over the ground: the beams on their piles, the slabs on the beams, and the light.</summary>
    private const float SEAT = 0.56f, FLOOR = SEAT + 0.71f, LIGHT = 6;

    /// <summary>Half of the distance between the piles, and how far from the street they stand.</summary>
    private const float APART = 6, BACK = 6;

    /// <summary>The middle of the tower that bears the light.</summary>
    private static readonly Vector2 tower = new(13, 8.5f);

    public override string Id => "EVOII_Special_50x25_01";

    public override string Site => "EVO2_Quay_001";

    public override int Fee => 150_000;

    /// <summary>
    /// The tower is drawn here again, by the same method as in Stages, so that it doesn't change
    /// its shape when the finished landing takes over.
    /// </summary>
    public override Action<Form> Result => static f =>
    {
        Tower(f);
        // The form's third axis runs against that of the steps, hence the minus: the glass is set
        // at 8.5 and drawn at -8.5, which is the same spot.
        FerryLanding.Build(f, (tower.X, 0, -tower.Y), LIGHT);
    };

    /// <summary>
    /// Parts count from zero. The tower belongs to the part with beams and slabs, because the part
    /// after it sets the glass at the height of the platform.
    /// </summary>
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

    /// <summary>
    /// What is laid out has to be cleared up in Complete: UseUp counts two beams, two slabs and one
    /// glass, and Remove repeats the names given to the pieces. A piece added to Lay needs its
    /// entry in both.
    /// </summary>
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
            Complete(Hour(MORNING), UseUp(Goods.GlassFront, 1), UseUp(Goods.MainBeam, 2),
                UseUp(Goods.Slab, 2), Remove("Ferry beam 1", "Ferry beam 2", "Ferry slab 1", "Ferry slab 2", "Ferry glass")),
            Happens(FlyTo(new(new(-2.3f, 2.8f, 5), new(-3.8f, 2.5f, 9.6f), 52), 8.2f, (new(0.2f, 2.9f, 4.6f), new(-3.4f, 2.3f, 9.4f)),
                (new(-1.2f, 2.8f, 4.7f), new(-3.7f, 2.4f, 9.6f))),
                Note(KrText.Varga, KrText.Ferry_word)),
        ],
    ];

    /// <summary>Four legs with a platform for the light.</summary>
    private static void Tower(Form f) => f.At((tower.X, 0, -tower.Y), () =>
    {
        const double Half = 2;
        f.Use(DrovikRed);
        // Four legs, 0.2 metres thick, end at 5.85, where the platform begins.
        foreach (double x in new[] { -Half, Half })
            foreach (double z in new[] { -0.9, 0.9 }) f.SolidBlock((x - 0.1, 0, z - 0.1), (x + 0.1, LIGHT - 0.15, z + 0.1));
        f.BothSides(() =>
        {
            // Three crosses, from 0, 2 and 4 metres. The last one ends at 5.9, within the
            // thickness of the platform, so no gap shows.
            for (double y = 0; y < LIGHT - 1; y += 2)
                f.Beam((-Half, y, 0.9), (Half, y + 1.9, 0.9), 0.06).Beam((Half, y, 0.9), (-Half, y + 1.9, 0.9), 0.06);
        });
        // The top lies exactly at LIGHT, the height at which the glass is set. The edge reaches
        // beyond the legs on all sides.
        f.Use(WornSteel).SolidBlock((-Half - 0.2, LIGHT - 0.15, -1.2), (Half + 0.2, LIGHT, 1.2));
    });
}
