using Kr.Content.Cargo;
using Kr.Content.World;
using Kr.Content.World.Buildings;
using Kr.Content.World.Sites;
using Grounds = Kr.Content.World.Sites.Grounds;
using Kr.Localization;
using Kr.Mission;
using Kr.Sound;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions.Highmoor;

/// <summary>
/// Home with the giants: a blade of 18 metres goes through the village, and on the heath a wind turbine rises whose rotor turns ever after.
/// </summary>
internal sealed class WindOverTheHeath : MissionPlan
{
    private const string WORKS = "SteelFactory", TOWER = "Cargo_TurbineTower", NACELLE = "Cargo_TurbineNacelle",
        BLADE = "Cargo_TurbineBlade",
        ROTOR = "Rotor";

    /// <summary>Shares of the day: when the work begins, and when the sun stands behind whoever looks up at the rotor.</summary>
    private const float MORNING = 0.4f, EARLY = 0.3f;

    /// <summary>Metres of a piece of the tower, over the ground on which it stands, and of the hub before the tower.</summary>
    private const float PIECE = 20, FOOT = 0.3f, HUB = FOOT + 2 * PIECE + 1.5f, BEFORE = 3;

    /// <summary>Where the rotor is put together on the ground, and metres from its hub to the middle of a blade.</summary>
    private static readonly Vector2 star = new(0, -8);

    private const float OUT = 10.2f;

    private static readonly Vector2 foot = new(4, 12), hole = new(-6, 4);

    /// <summary>13 cubic metres.</summary>
    private static readonly Patch pit = Patch.Box(-1.1f, hole, width: 3.6f, depth: 3.3f);

    private static readonly Slab raft = Slab.Box(0.27f, foot, width: 5.4f, depth: 5.4f);

    /// <summary>Degrees in a second, in the wind that there always is on the heath.</summary>
    private const double SPIN = 50;

    /// <summary>Made once: they come back each time that the site comes into reach.</summary>
    private static readonly Lazy<Structure> blades = new(static () => new(ROTOR, Blades));

    public override string Id => "EVOIII_Special_50x50_01";

    public override string Site => "EVO1_Heath_002";

    public override int Fee => 490_000;

    public override Action<Form> Result => static f =>
    {
        f.Use(Concrete).SolidBlock((foot.X - 2.7, -0.2, -foot.Y - 2.7), (foot.X + 2.7, FOOT, -foot.Y + 2.7));
        f.At((foot.X, 0, -foot.Y), () =>
        {
            f.Put(TOWER, (0, FOOT, 0)).Put(TOWER, (0, FOOT + PIECE, 0)).Put(NACELLE, (0, FOOT + 2 * PIECE, 0), -90);
            f.Solid((-1.5, 0, -1.5), (1.5, 40, 1.5)).Use(FrameDark).Block((-0.5, FOOT, 1.5), (0.5, FOOT + 2.1, 1.72));
            Lamps(f);
        });
        WindHill.Build(f, (foot.X, 0, -foot.Y));
    };

    /// <summary>One over the door, a ring of them between the tower's pieces, and red ones that warn pilots.</summary>
    private static void Lamps(Form f)
    {
        const double Ring = 1.46, Top = FOOT + 2 * PIECE + 3;
        f.Use(Bulb).Block((-0.18, FOOT + 2.4, 1.44), (0.18, FOOT + 2.6, 1.7)).Light((0, FOOT + 2.4, 2));
        for (int i = 0; i < 12; i++)
            f.At((0, FOOT + PIECE, 0), () => f.Use(Bulb).Block((-0.09, -0.12, Ring - 0.1), (0.09, 0.12, Ring + 0.08)), yaw: i * 30);
        foreach (double x in new[] { -0.9, 0.9 }) f.Use(SignRed).Block((x - 0.16, Top, -0.2), (x + 0.16, Top + 0.4, 0.2));
    }

    /// <summary>Beside the blades on the ground, where a crane reaches the tower's top.</summary>
    protected override (Vector2 Rear, float Turn)[] StandsIn(int part) => part >= 2 ? [(new(-21, 12), 90)] : [];

    public override (int Part, ConstructionMusicType Type)[] Music => [(3, ConstructionMusicType.SUSPENSE)];

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Special,
        evoStages = [KrEVOStage.EVO3],
        contractor = nameof(KrText.Plum),
        difficulty = 4,
        playableOnlyOnce = true,
        neededPlayerLevel = 16,
        requiredPlayedMissions = ["EVOIII_Special_25x25_01"],
        finalStatePrefabPath = PathOfProp("EVOIII_Special_50x50_01", ROTOR),
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true, KrMissionObjectLifespan.MissionEnd), FlyIn(),
                Note(KrText.Plum, KrText.Wind_note), Hedda(KrText.Wind_cable)),
            Dig(pit, minutes: 4, done: 0.55f, rank: KrMachineCategoryRank.Rank4).Opens(Coaches.DiggingWithAny(hole)),
            Crew(Shape(pit with { Height = 0 })),
            Pour(raft).Opens(PouringCoach.Pouring(foot, "GravelPlantEVO1")),
        ],
        [
            Happens(LayOut(new Piece("Turbine blade 1", BLADE, AtWorks)), Film(WORKS), Hedda(KrText.Wind_blade, KrText.Wind_corners)),
            Haul(1, BLADE, WORKS).Opens(MovingCoach.Hauling(BLADE, star)),
        ],
        [
            Happens(Lay(new Piece("Turbine blade 2", BLADE, new(-17, 0.1f, -8), 0),
                new Piece("Turbine blade 3", BLADE, new(-20, 0.1f, -8), 0)),
                Hedda(KrText.Wind_star)),
            Set(BLADE, isOwn: true, [.. Enumerable.Range(0, 3).Select(static i => Ray(i * 120))])
                .EachOpens(SettingCoach.Setting(star, KrText.Hint_takeUp)),
            Crew(),
        ],
        [
            Happens(
                Lay(new Piece("Turbine tower 1", TOWER, new(12, 0.1f, 0)), new Piece("Turbine tower 2", TOWER, new(16, 0.1f, 0)),
                    new Piece("Turbine nacelle", NACELLE, new(-12, 0.1f, -2))),
                Hedda(KrText.Wind_tower)),
            Set(TOWER, isOwn: true, (new(foot.X, FOOT, foot.Y), 0), (new(foot.X, FOOT + PIECE, foot.Y), 0))
                .EachOpens(SettingCoach.Setting(foot, KrText.Hint_takeUp)),
            Set(NACELLE, isOwn: true, (new(foot.X, FOOT + 2 * PIECE, foot.Y), 180))
                .EachOpens(SettingCoach.Setting(foot, KrText.Hint_takeUp)),
            Complete(Hour(EARLY, stands: true), UseUp(BLADE, 3), UseUp(TOWER, 2), UseUp(NACELLE, 1),
                Put(Id, ROTOR, areSolid: false, (Vector3.Zero, 0))),
            Happens(FlyTo(new(new(-2.2f, 1.1f, -25.6f), new(4.2f, 16.5f, 10), 74), 10, (new(-6.5f, 3.4f, -31), new(4, 19, 12)),
                (new(-5, 2.4f, -29), new(4, 18, 12)))),
            Happens(Note(KrText.Plum, KrText.Wind_word), Hedda(KrText.Wind_down)),
        ],
    ];

    public override void RegisterProps()
    {
        base.RegisterProps();
        Resources.Register(PathOfProp(Id, ROTOR), static () =>
        {
            var root = new SceneObject(ROTOR);
            var rotor = new SceneObject("Blades", root);
            rotor.Transform.SetLocalPose(new(foot.X, HUB, foot.Y - BEFORE), Turn.Euler(0, SiteLooks.TOWARDS_STREET, 0));
            blades.Value.Put(rotor, Vector3.Zero);
            rotor.Add<Rotor>(static blades => blades.Driven = static seconds => SPIN * WindHill.Blown(seconds));
            return root;
        });
    }

    /// <summary>Three of them, in the plane of x and y.</summary>
    private static void Blades(Form f)
    {
        for (int i = 0; i < 3; i++)
            f.At((0, 0, 0), () => f.Use(FrameWhite.On(SurfaceKind.Paint))
                .Side(-0.14, 0.14, 0.04, (-0.5, 1), (0.5, 1), (1.25, 4.4), (0.22, 19), (-0.1, 19), (-0.55, 4.4)),
                pitch: i * 120);
    }

    /// <summary>A blade on the ground, its root at the hub.</summary>
    private static (Vector3 Place, float Turn) Ray(float degrees)
    {
        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return (new(star.X + OUT * sin, 0, star.Y + OUT * cos), degrees);
    }

    /// <summary>Before the gantry, which is in the way of booms.</summary>
    private static Vector3 AtWorks => Layout.Shared[WORKS].FromMiddle(-2, -26, above: 0.1f);
}
