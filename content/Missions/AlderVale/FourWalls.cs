using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions.AlderVale;

/// <summary>A whole house in one day: a tank for rain, a slab, bricks, and a roof before dusk.</summary>
internal sealed class FourWalls : MissionPlan
{
    private const string WALLS = "Walls";

    private const float MORNING = 0.33f, NOON = 0.5f, AFTERNOON = 0.62f, EVENING = 0.7f, SUPPER = 0.785f;

    /// <summary>Metres over the ground of the boards on which the roof waits: a small crane lifts tiles no higher than 2.2 m.</summary>
    private const float SCAFFOLD = 1.5f;

    /// <summary>For the rainwater: four cubic metres.</summary>
    private static readonly Patch tank = Patch.Box(height: -0.6f, middle: new(-7.5f, 3), width: 2.6f, depth: 2.6f);

    /// <summary>Six cubic metres: one load, and no corner is too far for the chute.</summary>
    private static readonly Slab floor = Slab.Box(height: 0.25f, middle: Vector2.Zero, width: 5.6f, depth: 4.4f) with { Flow = 3.6f };

    private static readonly Building cottage = Styles.FamilyHouse(7) with
    {
        Width = 6.6, Depth = 5.2, Storeys = 1, Storey = 2.8, Glazing = Glazing.Shuttered, Roof = Roof.Eaves, Pitch = 43, HasDormers = true,
        Wall = BrickOld, Accent = ShopGreen, Cover = TileRed,
    };

    public override string Id => "EVOI_Residential_25x25_01";

    public override int Fee => 64_000;

    public override Action<Form> Result => static f =>
    {
        new Plot(cottage, 25, 25, setback: 0) { RoofMoves = Surprises.LidOfHouse(HOUSE_BOILS, TAKEN_OFF) }.Finished(f);
        f.At((0, cottage.Height, 0), () => Surprises.SteamsOut(f, HOUSE_BOILS + 0.4, TAKEN_OFF, (cottage.Width / 2, cottage.Depth / 2)));
        f.At((tank.Middle.X, 0, -tank.Middle.Y), () => RainTank.Build(f), yaw: 20);
        f.At((-5.2, 0, 4.7), () => Tea(f), yaw: -6);
    };

    /// <summary>Seconds of the film after which the kettle boils, then the whole house, and somebody takes it off.</summary>
    private const double BOILS = 3.4, HOUSE_BOILS = 6.1, TAKEN_OFF = 45;

    /// <summary>They laugh at the kettle until they hear the roof.</summary>
    private static void Tea(Form f)
    {
        LittleThings.TeaTable(f);
        f.At((-0.45, 0.74, 0), () => Surprises.Boils(f, BOILS));
        foreach (double x in new[] { -1.05, 1.05 }) f.At((x, 0.74, 0), () => Lights.Candle(f));
        Surprises.LeapsUp(f, HOUSE_BOILS + 0.9, -0.95, 150, sits => Figures.Sit(sits, 3), sees => Figures.Startle(sees, 3));
        Surprises.LeapsUp(f, HOUSE_BOILS + 0.5, -0.3, 150, sits => Figures.SittingChild(sits, 4), sees => Figures.StartledChild(sees, 4));
        Surprises.LeapsUp(f, HOUSE_BOILS + 0.7, 0.35, 150, sits => Figures.Sit(sits, 8), sees => Figures.Point(sees, 8));
        Surprises.LeapsUp(f, HOUSE_BOILS + 1.1, 1, 150, sits => Figures.Sit(sits, 17), sees => Figures.Startle(sees, 17));
    }

    public override (string Name, Action<Form> Build)[] Props => [(WALLS, Walls)];

    /// <summary>From the kettle to the house, which does the same.</summary>
    protected override Act Film => FlyTo(new(new(-3.2f, 2.6f, -11.9f), new(-1.3f, 3.1f, -1), 58), 8,
        (new(-6.5f, 1.7f, -7.4f), new(-5.6f, 1.15f, -4.7f)), (new(-6.2f, 1.8f, -8), new(-5.2f, 1.4f, -4.4f)),
        (new(-4.4f, 2.3f, -10.8f), new(-2.6f, 2.5f, -2)));

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.StandardHouseResidential,
        evoStages = [KrEVOStage.EVO1],
        contractor = nameof(KrText.Plum),
        difficulty = 1,
        neededPlayerLevel = 3,
        requiredPlayedMissions = [KrMissionManager.START_TUTORIAL_ID],
        needsTerrains = true,
        xLength = 25,
        zLength = 25,
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true), FlyIn(), Note(KrText.Plum, KrText.FourWalls_note), Hedda(KrText.FourWalls_tank)),
            Dig(tank, minutes: 4, done: 0.32f).Opens(Coaches.DiggingWithAny(new(-7.5f, 3))),
            Crew(SendAway(), Flat()),
        ],
        [
            Happens(Hour(NOON, stands: true), Hedda(KrText.FourWalls_slab)),
            Pour(floor).Opens(PouringCoach.Pouring(Vector2.Zero, "GravelPlantEVO1")),
            Crew(SendAway()),
        ],
        [
            Happens(Hour(AFTERNOON, stands: true), Hedda(KrText.FourWalls_bricks)),
            Set(Goods.Bricks, isOwn: false, (new(-4.4f, 0, -2.2f), 0), (new(-4.4f, 0, -0.6f), 0), (new(4.4f, 0, -2.2f), 0),
                (new(4.4f, 0, -0.6f), 0)).EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_buyCargo, SettingCoach.Merchant)),
            Crew(SendAway(), UseUp(Goods.Bricks, 4), Show(Id, WALLS)),
        ],
        [
            Happens(Hour(EVENING, stands: true), Hedda(KrText.FourWalls_roof)),
            (Set(Goods.Rafters, isOwn: false, (new(-1.9f, SCAFFOLD, -3.7f), 90), (new(-1.9f, SCAFFOLD, -4.9f), 90))
            & Set(Goods.RoofTiles, isOwn: false, (new(1.3f, SCAFFOLD, -4.3f), 0), (new(2.8f, SCAFFOLD, -4.3f), 0)))
                .EachOpens(SettingCoach.Setting(Vector2.Zero, KrText.Hint_buyCargo, SettingCoach.Merchant)),
            .. Finish(Hour(SUPPER, stands: true), UseUp(Goods.Rafters, 2), UseUp(Goods.RoofTiles, 2), Remove(WALLS + " 0")),
            Happens(NextMorning(), Note(KrText.Plum, KrText.FourWalls_kettle)),
        ],
    ];

    /// <summary>The crew has built them; the boards before them carry what the roof is made of.</summary>
    private static void Walls(Form f)
    {
        const double Front = 5.2 / 2;
        (cottage with { Roof = Roof.None }).Build(f);
        f.Use(Timber);
        for (double x = -3.1; x < 3.3; x += 0.62) f.Beam((x, 2.88, -2.7), (x, 2.88, 2.7), 0.1, 0.18);
        f.Use(WoodPale).Block((-4.2, SCAFFOLD - 0.08, Front + 0.4), (4.2, SCAFFOLD, Front + 3.1));
        f.Solid((-4.2, SCAFFOLD - 0.7, Front + 0.4), (4.2, SCAFFOLD, Front + 3.1)).Use(Galvanised); // a heavy load goes through thin boards
        foreach (double x in new[] { -4.1, -1.4, 1.4, 4.1 })
            foreach (double z in new[] { Front + 0.5, Front + 3 }) f.Beam((x, 0, z), (x, SCAFFOLD - 0.08, z), 0.07);
    }
}
