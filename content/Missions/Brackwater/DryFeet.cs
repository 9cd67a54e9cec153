/*
 * Sets out a mission in four parts: a sump is dug and shored, a floor poured, pipes and a
 * generator set, and walls and a roof put up. After that the lake is lowered by exchanging one
 * water prop for the next while the screen is black. Props makes those waters from the depths,
 * together with the things lying on the lake's bed, and Parts shows and removes them by name.
 * Result draws the finished pump house, basin and pipe at the places where the player has worked.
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

namespace Kr.Content.Missions.Brackwater;

/// <summary>
/// A pump house at the end of the causeway. When it runs, the lake sinks and gives up what it has taken: first of all a road.
/// </summary>
internal sealed class DryFeet : MissionPlan
{
    /// <summary>
    /// LAKE and FINDS name props, and the steps build their names from them as well. The cargo
    /// names are used both to lay pieces out and to use them up, so one constant keeps the two in
    /// agreement.
    /// </summary>
    private const string SHORING = "Shoringpanel_01", PIPES = "Pallet_Pipe_01", GENERATOR = Goods.Generator, ROOF = "Cargo_PrecastRoof",
        PLANT = "GravelPlantEVO2", LAKE = "Lake", FINDS = "Finds";

    /// <summary>Shares of the day. Each part has its hour, at which the sun waits.</summary>
    private const float MORNING = 0.34f, NOON = 0.48f, AFTERNOON = 0.6f, EVENING = 0.7f;

    /// <summary>Metres to the bottom of the sump, and over the ground of the floor and of the walls' tops.</summary>
    private const float BOTTOM = -2.1f, FLOOR = 0.28f, WALL = FLOOR + 2.7f;

    /// <summary>How deep the lake is before the pumps start, and after each step.</summary>
    private static readonly float[] depths = [1.2f, 0.8f, 0.5f];

    /// <summary>
    /// Plan coordinates, from which the digging, the floor, the cargo's places and the hints are
    /// measured. Forms need Y negated, as in Result.
    /// </summary>
    private static readonly Vector2 sump = new(-6, 3), house = new(2.5f, 2.9f);

    /// <summary>Fourteen cubic metres.</summary>
    private static readonly Patch pit = Patch.Box(-1, sump, 5, 2.8f), shaft = Patch.Box(BOTTOM, sump, 4, 3);

    /// <summary>Eight cubic metres: one load.</summary>
    private static readonly Slab floor = Slab.Box(0.25f, house, width: 6.4f, depth: 5);

    public override string Id => "EVOII_Gatekeeper_25x25_01";

    public override string Site => "EVO3_Gatekeeper_003_01";

    public override int Fee => 145_000;

    public override Action<Form> Result => static f =>
    {
        // Centred on the poured floor, which at 6.4 metres is a little wider than the house's 6.2.
        CausewayWalk.PumpHouse(f, new(6.2, 5.6, 1)
        {
            Seed = 24, Storey = 3.2, Glazing = Glazing.Arched, Frontage = Frontage.Door, Roof = Roof.Hipped, Pitch = 35, Wall = BrickOld,
            Base = Sandstone, Cover = TileSlate, Accent = ShopBlue, HasFlowers = true,
        }, (house.X, 0, -house.Y));
        // The sump's place (-6, 3) written out with its second axis negated. It doesn't follow
        // when sump is moved.
        f.At((-6, 0, -3), () =>
        {
            CausewayWalk.Basin(f);
            // From the basin to the house: 5.4 from a middle at -6 ends at -0.6, which is also the
            // house's side, 2.5 - 6.2 / 2.
            f.Use(CraneBlue).Cylinder((5.4, CausewayWalk.Mouth, 0), (1.7, CausewayWalk.Mouth, 0), 0.25, 18);
            // Rings round the pipe, each 12 centimetres long and 11 wider in radius than the pipe
            // itself.
            foreach (double x in new[] { 1.76, 3.5, 4.9 }) f.Use(CraneBlue.Lighter(-20))
                .Cylinder((x - 0.06, CausewayWalk.Mouth, 0), (x + 0.06, CausewayWalk.Mouth, 0), 0.36, 18, 0.01);
            // The pipe's underside is 0.25 below its axis. The support ends at 0.23, so it reaches
            // two centimetres into the pipe and leaves no gap.
            f.Use(OldStone).SolidBlock((2.9, 0, -0.35), (3.3, CausewayWalk.Mouth - 0.23, 0.35));
        });
        CausewayWalk.PumpGarden(f);
    };

    public override (string Name, Action<Form> Build)[] Props =>
    [
        .. depths.Select(static (depth, i) => ($"{LAKE} {i}", (Action<Form>)(f => DrownedMeadow.Water(f, depth)))),
        (FINDS, Finds),
    ];

    public override (int Part, ConstructionMusicType Type)[] Music => [(3, ConstructionMusicType.EPIC)];

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Gatekeeper,
        evoStages = [KrEVOStage.EVO2],
        contractor = nameof(KrText.Okonkwo),
        difficulty = 3,
        playableOnlyOnce = true,
        neededPlayerLevel = 10,
        requiredPurchasedMachines = 4,
        unlockedMissions = ["EVOII_Gatekeeper_50x25_01"],
    };

    /// <summary>
    /// The player digs one metre deep, and the crew deepens that to the 2.1 at which the shoring
    /// stands. The walls are set before the roof, which rests at their tops. A shown prop is
    /// removed by its name with " 0" added, so "Lake 1" goes as "Lake 1 0". Each water is taken
    /// away and the next one shown under the same black screen, so the change itself stays unseen.
    /// The counts in Complete match what was set: one shoring, two pipes, one generator, three
    /// walls and one roof.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true), Show(Id, FINDS), Show(Id, LAKE + " 0", isSolid: false),
                FlyIn(), Note(KrText.Okonkwo, KrText.DryFeet_note), Hedda(KrText.DryFeet_sump)),
            Dig(pit, minutes: 4.5f, done: 0.55f, rank: KrMachineCategoryRank.Rank3).Opens(Coaches.DiggingWithAny(sump)),
            Crew(SendAway(), Flat(), Shape(shaft), Lay(new Piece("Sump box", SHORING, new(-6, 0.1f, -5), 90))),
            Set(SHORING, isOwn: true, (new(sump.X, BOTTOM, sump.Y), 90)).EachOpens(SettingCoach.Setting(sump, KrText.Hint_takeUp)),
        ],
        [
            Happens(Hour(NOON, stands: true), Hedda(KrText.DryFeet_floor)),
            Pour(floor).Opens(PouringCoach.Pouring(house, PLANT)),
            Crew(),
        ],
        [
            Happens(Lay(new Piece("Pump pipes 1", PIPES, new(-3, 0.1f, -6.5f), 90),
                new Piece("Pump pipes 2", PIPES, new(-3, 0.1f, -8.5f), 90),
                    new Piece("Pump engine", GENERATOR, new(2, 0.1f, -7), 90)),
                Hour(AFTERNOON, stands: true), Hedda(KrText.DryFeet_pumps)),
            (Set(PIPES, isOwn: true, (new(sump.X, 0, 6.6f), 90), (new(sump.X, 0, -0.4f), 90))
            & Set(GENERATOR, isOwn: true, (new(house.X, FLOOR, 3.4f), 90)))
                .EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_takeUp)),
        ],
        [
            Happens(Lay([.. Enumerable.Range(0, 3).Select(static i => new Piece($"Pump wall {i}", Goods.PrecastWall,
                new(-3, 0.1f, -5.5f - i * 1.3f), 90)),
                    new Piece("Pump roof", ROOF, new(4, 0.1f, -7), 90)]),
                Hour(EVENING, stands: true), Hedda(KrText.DryFeet_walls)),
            Set(Goods.PrecastWall, isOwn: true, (new(house.X, FLOOR, 5.3f), 90), (new(house.X - 2.65f, FLOOR, 2.7f), 0),
                (new(house.X + 2.65f, FLOOR, 2.7f), 180)).EachOpens(SettingCoach.Setting(house, KrText.Hint_takeUp)),
            Crew(),
            Set(ROOF, isOwn: true, (new(house.X, WALL, house.Y - 1.25f), 90)).EachOpens(SettingCoach.Setting(house, KrText.Hint_takeUp)),
            Happens(Hedda(KrText.DryFeet_run)),
            Happens(Black(), Remove(LAKE + " 0 0"), Show(Id, LAKE + " 1", isSolid: false), Pause(1)),
            Happens(Over()),
            Happens(Black(), Remove(LAKE + " 1 0"), Show(Id, LAKE + " 2", isSolid: false), Pause(1)),
            Happens(Over()),
            Complete(Remove(LAKE + " 2 0"), UseUp(SHORING, 1), UseUp(PIPES, 2), UseUp(GENERATOR, 1), UseUp(Goods.PrecastWall, 3),
                UseUp(ROOF, 1)),
            Happens(Over()),
            Happens(FlyTo(new(new(-3.9f, 1.5f, -9.4f), new(0.9f, 3.9f, 2.4f), 60), 8, (new(-8.9f, 1.5f, -1), new(-4, 1.3f, 3)),
                (new(-9, 1.7f, -6), new(-2, 1.8f, 2.5f))), Note(KrText.Okonkwo, KrText.DryFeet_word)),
        ],
    ];

    /// <summary>Looks at the lake for a moment.</summary>
    private static Act Over()
    {
        // Acts take plan coordinates with the height in between, so Y isn't negated here as it is
        // in forms. Both views share this target, which keeps the lake in sight while the camera
        // moves and sinks by a metre.
        Vector3 lake = new(DrownedMeadow.Middle.X, -3, DrownedMeadow.Middle.Y);
        return FlyOnSite(3, (new(-13, 5, 4), lake), (new(-16, 4, 6), lake));
    }

    /// <summary>The dyke stays when the lake has gone.</summary>
    private static void Finds(Form f)
    {
        DrownedMeadow.Dyke(f);
        // Rolled by 78 degrees, so that it lies nearly flat on its side. The boat only leans, by
        // 12.
        PutDown(new(1, -8), () => Bicycle(f), 78);
        PutDown(new(7, 1), () => Boat(f), 12);

        void PutDown(Vector2 fromMiddle, Action find, double roll)
        {
            const float AboveGrass = 0.1f;
            // The offset is in plan coordinates, and so is the place that GroundAt is asked about.
            // Only the form's own position negates Y. The height is taken from the bed at that
            // very place, so a find can be moved without sinking in or floating.
            Vector2 place = DrownedMeadow.Middle + fromMiddle;
            f.At((place.X, DrownedMeadow.GroundAt(place) + AboveGrass, -place.Y), find, yaw: -25, roll: roll);
        }
    }

    private static void Bicycle(Form f)
    {
        f.Use(Rubber);
        // The axis is as high as the tyre's outer radius, 0.34, so the wheels touch the ground at
        // zero. The profile goes from radius 0.31 to 0.34 over a width of four centimetres.
        foreach (double x in new[] { -0.52, 0.52 }) f.Lathe((x, 0.34, -0.02), (x, 0.34, 0.02), 20, (0, 0.31), (0, 0.34), (0.04, 0.34),
            (0.04, 0.31));
        // The beams share their end points, such as (-0.1, 0.32) at the bottom, so a moved joint
        // has to be changed in each beam that meets there.
        f.Use(ShopRed).Beam((-0.52, 0.34, 0), (-0.1, 0.32, 0), 0.03).Beam((-0.1, 0.32, 0), (-0.22, 0.85, 0), 0.03)
            .Beam((-0.52, 0.34, 0), (-0.2, 0.75, 0), 0.025).Beam((-0.2, 0.75, 0), (0.36, 0.78, 0), 0.03)
            .Beam((-0.1, 0.32, 0), (0.36, 0.74, 0), 0.03).Beam((0.52, 0.34, 0), (0.34, 0.95, 0), 0.03);
        f.Use(OstrinBlack).Box((-0.34, 0.84, -0.07), (-0.1, 0.9, 0.07), 0.02).Beam((0.33, 0.95, -0.26), (0.33, 0.95, 0.26), 0.025);
    }

    private static void Boat(Form f)
    {
        // Only one side is described, and BothSides gives the other. The bow's points lie at zero
        // on the third axis, so the two halves close there.
        f.Use(WoodWhite).BothSides(() => f.Pane((-1.7, 0.6, 0.62), (-1.7, 0, 0.3), (1.2, 0, 0.34), (1.2, 0.62, 0.7))
            .Pane((1.2, 0.62, 0.7), (1.2, 0, 0.34), (2.1, 0.25, 0), (2.3, 0.75, 0)));
        // The floor and the stern board follow the hull's measures: 0.32 lies between its lower
        // edges of 0.3 and 0.34, and 0.62 is its width at the stern.
        f.Use(Larch).Block((-1.7, 0, -0.32), (1.2, 0.05, 0.32)).Block((-1.74, 0, -0.62), (-1.68, 0.6, 0.62))
            .Block((-0.8, 0.36, -0.6), (-0.5, 0.41, 0.6))
            .Block((0.5, 0.36, -0.62), (0.8, 0.41, 0.62)).Solid((-1.7, 0, -0.5), (1.8, 0.5, 0.5));
    }
}
