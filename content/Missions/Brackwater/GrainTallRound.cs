/*
 * Raises a round silo in four parts: a pit, two rings poured by bucket from a crane, and a lid.
 * Parts gives the player's steps, Stages adds a piece of shaft after each of the first three, and
 * Result draws the whole silo with its yard. Shaft serves both, and FIRST, SECOND and TOP are at
 * once the ends of its pieces and the heights at which the player pours or sets.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions.Brackwater;

/// <summary>A silo that goes up ring upon ring, out of the swinging bucket of a tower crane.</summary>
internal sealed class GrainTallRound : MissionPlan
{
    /// <summary>
    /// BOARDS and LID are used for laying out, setting and using up, and BUCKET for laying out and
    /// for the coach, so each step looks for the very goods that were laid.
    /// </summary>
    private const string BOARDS = "Pallet_WallFormWork_01", BUCKET = "ConcreteBucket01", LID = "Cargo_PrecastRoof",
        PLANT = "GravelPlantEVO2";

    /// <summary>Metres over the ground of the two rings that the player pours, and of the top.</summary>
    private const float FIRST = 6, SECOND = 14, TOP = 20;

    /// <summary>
    /// Ring has its rectangles written out for this radius: their corner at 1.36 and 2.2 lies 2.59
    /// metres from the middle, just inside the wall. With a smaller radius the poured concrete
    /// would stick out.
    /// </summary>
    private const double RADIUS = 2.6;

    /// <summary>The middles of the shaft, and of the bucket that waits to be filled.</summary>
    private static readonly Vector2 silo = new(-2.5f, 1.5f), stand = new(3, -5);

    /// <summary>Seven cubic metres.</summary>
    private static readonly Patch pit = Patch.Box(-0.8f, silo, 4, 2.2f);

    /// <summary>
    /// FerryOnStilts requires this id before it can be played.
    /// </summary>
    public override string Id => "EVOII_Industrial_25x25_01";

    public override string Site => "EVO2_Industrial_003";

    public override int Fee => 175_000;

    /// <summary>
    /// First is 1, the part in which boards and bucket are laid out; the part before it digs.
    /// </summary>
    public override CranePad Crane => new(new(7, 0, 6.5f), CranePad.FOR_HEAVY) { Size = 8, First = 1 };

    public override Action<Form> Result => static f =>
    {
        Shaft(f, 0, TOP);
        // From here the middle of the silo is the origin, so heights and radii need no offset. The
        // form's third axis runs against that of the steps, hence the minus.
        f.At((silo.X, 0, -silo.Y), () =>
        {
            GrainYard.Dough(f, TOP, RADIUS, static lid =>
            {
                // The roof reaches 0.25 metres over the wall and ends at 1.6, where the miller
                // stands. Whoever changes its height has to lift him too.
                lid.Use(Zinc).Cone((0, 0, 0), (0, 1.6, 0), RADIUS + 0.25, 0.5, 24, 0);
                lid.Moving(Motions.Between(0, GrainYard.Eaten), miller => // he always wanted to get higher
                    miller.At((0, 1.6, 0), () => Figures.Cheer(miller, 3), scale: 1.2));
            });
            f.Use(WornSteel);
            // Eleven pieces of 30 degrees make 330, which leaves the width of one piece open.
            f.Around(Contour.Arc(0, 0, RADIUS, 0, -330, 11), (length, _) => Industry.Railing(f, length), TOP);
            f.At((0, 0, 0), () => Ladder(f), yaw: LADDER);
            f.At((0, 0, 0), () => GrainYard.Ears(f, RADIUS, TOP), yaw: FACE);
            GrainYard.Pigeons(f, TOP, RADIUS);
            // The letters sit below the shuttering, which begins 1.4 metres under the top, and
            // 0.06 metres off the wall so that they don't sink into it.
            f.At((0, TOP - 2.25, 0), () => f.Use(TileRed).LettersRound("TOLLIVER", 0.62, RADIUS + 0.06), yaw: FACE);
        });
        // Outside the silo's own frame again, so its place is added by hand. Conveyor and Harvest
        // get the same two ends; otherwise the grain would leave the belt.
        Point foot = (8, 1.2, 6), head = (silo.X + 1, TOP + 1.8, -silo.Y);
        Industry.Conveyor(f, foot, head, CladGreen, OstrinYellow);
        GrainYard.Harvest(f, foot, head);
        GrainYard.Build(f);
        f.At((8.1, 0, 6), () => GrainYard.Intake(f));
    };

    /// <summary>
    /// Each piece begins where the one before ends, and its top is the height for the next part: 6
    /// for the first pour, 14 for the second, 20 for the lid.
    /// </summary>
    public override (int Part, Action<Form> Build)[] Stages =>
    [
        (0, static f => Shaft(f, 0, FIRST)),
        (1, static f => Shaft(f, FIRST, SECOND)),
        (2, static f => Shaft(f, SECOND, TOP)),
    ];

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.IndustrialFacility,
        evoStages = [KrEVOStage.EVO2],
        contractor = nameof(KrText.Tolliver),
        difficulty = 2,
        playableOnlyOnce = true,
        neededPlayerLevel = 9,
        requiredPlayedMissions = ["EVOII_Residential_25x25_01"],
    };

    /// <summary>
    /// Every part but the last ends with Crew. The bucket is filled twice and so stays until
    /// Complete, which removes it by its name, while boards and lid are used up by their count.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens(FlyIn(), Note(KrText.Tolliver, KrText.Grain_note), Hedda(KrText.Grain_dig)),
            Dig(pit, minutes: 4, done: 0.65f, rank: KrMachineCategoryRank.Rank3).Opens(Coaches.DiggingWithAny(silo)),
            Crew(SendAway(), Flat()),
        ],
        [
            Happens(Lay(new Piece("Grain boards 1", BOARDS, new(-9.5f, 0.1f, -6), 90),
                new Piece("Grain boards 2", BOARDS, new(-6, 0.1f, -6), 90),
                    new Piece("Grain bucket", BUCKET, new(stand.X, 0.1f, stand.Y), 90)),
                Hedda(KrText.Grain_crane, KrText.Grain_bucket)),
            Set(BOARDS, isOwn: true, (new(2, 0, 2.8f), 0), (new(2, 0, -0.2f), 0))
                .EachOpens(SettingCoach.Setting(silo, KrText.Hint_takeUp)),
            Pour(Ring(FIRST), minutes: 7, byBucket: true).Opens(BucketCoach.Pouring(silo, BUCKET, stand, PLANT)),
            Crew(),
        ],
        [
            Happens(Hedda(KrText.Grain_higher)),
            Pour(Ring(SECOND), minutes: 7, byBucket: true).Opens(BucketCoach.Pouring(silo, BUCKET, stand, PLANT)),
            Crew(),
        ],
        [
            Happens(Lay(new Piece("Grain lid", LID, new(-7, 0.1f, -8.5f), 90)), Hedda(KrText.Grain_lid)),
            Set(LID, isOwn: true, (new(silo.X, TOP, silo.Y), 90)).EachOpens(SettingCoach.Setting(silo, KrText.Hint_takeUp)),
            Complete(Forenoon(), Remove("Grain bucket"), UseUp(BOARDS, 2), UseUp(LID, 1)),
            Happens(FlyTo(new(new(1.7f, 1.6f, -17.8f), new(-0.5f, 8.9f, 0), 77), 7.8f,
                (new(-8.9f, 2, -12.4f), new(-8.7f, 1.2f, -9)), (new(-7.4f, 3, -16), new(-7, 3, -6)),
                (new(-3, 2.8f, -17.8f), new(-3.4f, 7, 0))),
                Note(KrText.Tolliver, KrText.Grain_word)),
        ],
    ];

    /// <summary>Three and a half cubic metres: two buckets, also of those who have learned nothing about larger ones.</summary>
    private static Slab Ring(float height) => new(0.22f, new(silo.X - 2.2f, silo.Y - 1.2f, 4.4f, 2.4f),
        new(silo.X - 1.36f, silo.Y - 2.2f, 2.72f, 1), new(silo.X - 1.36f, silo.Y + 1.2f, 2.72f, 1)) { Floor = height };

    /// <summary>Degrees from the street at which one reads the name, and at which one climbs up where it hides nothing.</summary>
    private const double FACE = -6, LADDER = -118;

    /// <summary>
    /// Built as if it faced the street; Result turns it to its side with LADDER.
    /// </summary>
    private static void Ladder(Form f)
    {
        f.Use(WornSteel).Block((-0.3, 0.5, RADIUS), (-0.24, TOP + 1, RADIUS + 0.3)).Block((0.24, 0.5, RADIUS), (0.3, TOP + 1,
            RADIUS + 0.3));
        // Rungs every half metre from 1 to 19.5, set within the depth of the rails. A coarse form
        // does without them.
        for (double y = 1; y < TOP && !f.Coarse; y += 0.5) f.Sheet(-0.3, y, 0.3, y + 0.05, RADIUS + 0.25);
    }

    /// <summary>A part of the shaft, with the form that climbs on it.</summary>
    private static void Shaft(Form f, double from, double to) => f.At((silo.X, 0, -silo.Y), () =>
    {
        // Just under one over the root of two: the inner corners of the two crossed boxes, at 1.82
        // and 1.82, lie 2.57 metres from the middle and so almost on the round wall.
        const double Half = RADIUS * 0.7;
        f.Use(Concrete).Cylinder((0, from, 0), (0, to, 0), RADIUS, 32, 0).Solid((-Half, from, -RADIUS), (Half, to, RADIUS))
            .Solid((-RADIUS, from, -Half), (RADIUS, to, Half));
        // Darker bands every two metres, none at either end: a piece from 6 to 14 gets them at 8,
        // 10 and 12. They stand 0.012 metres out, or they would flicker in the wall's surface.
        for (double y = from + 2; y < to && !f.Coarse; y += 2)
            f.Use(Concrete.Lighter(-14)).Cylinder((0, y, 0), (0, y + 0.06, 0), RADIUS + 0.012, 32, 0);
        // Measured down from the top of the piece, so the shuttering and the red platform round it
        // sit at 6, 14 or 20 metres without numbers of their own. Each pair is a height along the
        // axis and a radius.
        f.Use(Shuttering).Lathe((0, to - 1.4, 0), (0, to, 0), 32, (0, RADIUS), (0, RADIUS + 0.1), (1.38, RADIUS + 0.1), (1.38, RADIUS));
        f.Use(DrovikRed).Lathe((0, to - 1, 0), (0, to, 0), 32, (0, RADIUS + 0.1), (0, RADIUS + 0.8), (0.08, RADIUS + 0.8),
            (0.08, RADIUS + 0.1));
    });
}
