using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using Kr.Content.World.Sites;
using Kr.Content.World.Traffic;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.Sound;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;
using static Kr.MachineSystem.KrMachineCategoryRank;

namespace Kr.Content.Missions.AlderVale;

/// <summary>
/// Half a year ago a hillside came down on the only road to the river port, and on the post van. Whoever digs through opens the next
/// stage.
/// </summary>
internal sealed class TheGorge : MissionPlan
{
    private const string VAN = "Cargo_PostVan", BURIED = "Gorge buried van", FOOT_OF_WALL = "Footing";

    /// <summary>Metres from the middle of the road to that of the wall, and the length of an element.</summary>
    private const float WALL = 8, ELEMENT = 5.05f;

    /// <summary>Height and width of the wall's footing, and how much of its length a mixer's chute reaches from one place.</summary>
    private const float FOOTING = 0.5f, BROAD = 2.4f, POURED = 6;

    /// <summary>Metres that the gravel lies deep.</summary>
    private const float BED = 0.15f;

    /// <summary>What came down: over the road and far up its northern side.</summary>
    private static readonly Patch slide = new(0, new(-14, -9), new(11, -8), new(14, 4), new(10, 20), new(-10, 21), new(-15, 6));

    /// <summary>
    /// Fifteen cubic metres over the whole road where one comes from Alder Vale, before the slide gets steep. The player takes four fifths,
    /// which is three lanes for a blade or ten full buckets, and the crew does the rest.
    /// </summary>
    private static readonly Vector2 foot = new(-10.9f, 0);

    private static readonly Patch breach = Patch.Box(height: 0, foot, width: 3, depth: 8);

    /// <summary>What is left of the slide where the van sticks in it. A blade goes past that with half a metre to spare.</summary>
    private static readonly Vector2 van = new(3, 3.4f), side = new(2.6f, -0.4f);

    private static readonly Patch rest = Patch.Box(height: 0, new(van.X, 2.3f), width: 8, depth: 10.2f);

    private static readonly Patch flank = Patch.Box(height: 0, side, width: 6, depth: 3.4f);

    /// <summary>What the crew's machines have left of the road.</summary>
    private static readonly Patch road = Patch.Box(height: 0, Vector2.Zero, width: 15, depth: 6.5f);

    /// <summary>Seven cubic metres: one load.</summary>
    private static readonly Slab footing = Slab.Box(FOOTING, new(0, WALL), width: POURED, depth: BROAD);

    private static readonly Patch bed = Patch.Box(height: -BED, Vector2.Zero, width: 16, depth: 6);

    /// <summary>Where most of a load has to lie, tipped in one go. The crew spreads it over the bed.</summary>
    private static readonly Patch load = Patch.Box(height: 0, Vector2.Zero, width: 3.4f, depth: 3.4f);

    /// <summary>What is open in the end.</summary>
    private static readonly Patch whole = Patch.Box(height: 0, Vector2.Zero, width: 50, depth: 8);

    /// <summary>Held by the wall.</summary>
    private static readonly Patch bank = Patch.Box(height: 0, new(0, 15), width: 20, depth: 12);

    public override string Id => "EVOI_Gatekeeper_50x50_01";

    public override string Site => "EVO2_Gatekeeper";

    public override int Fee => 125_000;

    /// <summary>Where one comes from Alder Vale, before the slide.</summary>
    protected override (Vector2 Rear, float Turn)[] StandsIn(int part) => [(new(-20.5f, 0), 90), (new(-23, -5), 90)];

    public override Action<Form> Result => static f =>
    {
        Wall(f, 7);
        GorgeRoad.Build(f);
        f.Moving(Motions.Passing(0.4, 6.4, Motions.Straight((-44, 0.1, 1.75), (44, 0.1, 1.75))), PostVan);
        f.At((10.8, 0, 8.8), () => Letterbox(f), yaw: -90);
        Latecomer(f);
    };

    public override (string Name, Action<Form> Build)[] Props => [(FOOT_OF_WALL, Footing)];

    public override (int Part, ConstructionMusicType Type)[] Music => [(5, ConstructionMusicType.EPIC)];

    public override Patch[] Ground => [slide.Heaped(2.5f).Lumpy(1.6f)];

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Gatekeeper,
        evoStages = [KrEVOStage.EVO1],
        contractor = nameof(KrText.Okonkwo),
        difficulty = 2,
        playableOnlyOnce = true,
        neededPlayerLevel = 5,
        requiredPurchasedMachines = 2,
        unlockedEvoStage = KrEVOStage.EVO2,
        nextMissionToStart = "Expansion_EVOII",
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Sun(0),
                Fly(6, (Over(110, 60, 14), Over(175, 75, 2)), (Over(140, 52, 9), Over(177, 78, 2)), (Over(166, 55, 7), Over(178, 80, 1))),
                Note(KrText.Okonkwo, KrText.Gorge_note), Hedda(KrText.Gorge_dig)),
            Clear(breach, done: 0.8f, rank: Rank3).Opens(Coaches.ClearingWithAny(foot)),
            Crew(Shape([slide, rest.Heaped(1.1f)]), Stand(new Piece(BURIED, VAN, new(van.X, 0, van.Y), 78))),
        ],
        [
            Happens(Sun(1), Hedda(KrText.Gorge_yellow)),
            Clear(flank, minutes: 3, done: 0.6f, rank: Rank3).Opens(Coaches.ClearingWithAny(side)),
            Crew(Remove(BURIED), Shape(rest), Lay(new Piece("Gorge van", VAN, new(van.X, 0.05f, van.Y), 78))),
            Happens(Hedda(KrText.Gorge_van, KrText.Gorge_aside)),
            Set(VAN, isOwn: true, (new(6, 0, -8.5f), 90)).EachOpens(SettingCoach.Setting(van, KrText.Hint_takeUp)),
        ],
        [
            Happens(Sun(2), Shape(road.Bumpy(0.3f)), Hedda(KrText.Gorge_level)),
            Level(road, minutes: 3, done: 0.6f, rank: Rank2).Opens(GroundCoach.Pushing(Vector2.Zero)),
            Crew(Flat()), // what was pushed off the road would bar it
        ],
        [
            Happens(Sun(3), Hedda(KrText.Gorge_footing)),
            Pour(footing).Opens(PouringCoach.Pouring(new(0, WALL), "GravelPlantEVO1")),
            Crew(Show(Id, FOOT_OF_WALL)), // machines that were sent away would block the only road to the site
        ],
        [
            Happens(Sun(4),
                Lay([.. Enumerable.Range(0, 3).Select(static i =>
                    new Piece($"Gorge wall {i}", RetainingWalls.Element, new(i * 3 - 5.6f, 0.05f, -6.5f)))]),
                Hedda(KrText.Gorge_wall)),
            Set(RetainingWalls.Element, isOwn: true, [.. Enumerable.Range(-1, 3).Select(static i =>
                (new Vector3(i * ELEMENT, FOOTING + Slab.ABOVE_GROUND, WALL), 90f))])
                .EachOpens(SettingCoach.Setting(new(0, 0), KrText.Hint_takeUp)),
            Crew(Shape([bank.Heaped(2.4f)])),
        ],
        [
            Happens(Sun(5), Hedda(KrText.Gorge_gravel)),
            Fill(load, GroundType.GRAVEL, minutes: 5, upTo: 0.4f)
                .Opens(FillingCoach.Filling(Vector2.Zero, "GravelPlantEVO1", "GRAVEL")),
            Crew(Shape(bed), Shape(bed with { Height = 0 }, GroundType.GRAVEL)),
            Roll(bed, minutes: 2.5f, rank: Rank2).Opens(GroundCoach.Rolling(Vector2.Zero)),
            Clear().Opens(Hint(KrText.Gorge_clear)),
            Complete(UseUp(VAN, 1), UseUp(RetainingWalls.Element, 3), Remove(FOOT_OF_WALL + " 0")),
            Happens(AlongTheRoad()),
            Happens(Note(KrText.Okonkwo, KrText.Gorge_word), Hedda(KrText.Gorge_letter)),
        ],
    ];

    /// <summary>It moves on a little with each part, and waits there: between these rocks it is only bright round noon.</summary>
    private static Act Sun(int part) => Hour(0.475f + part * 0.008f, stands: true);

    /// <summary>Beside the first van that comes through, and back to where one can park.</summary>
    private static Act AlongTheRoad() => FlyTo(new(new(11, 1.7f, -5.3f), new(4.5f, 1.75f, -7), 58), 8,
        (new(0, 5, -1), new(-16, 5.4f, 1)),
        (new(4, 4, -2.5f), new(-10, 3.6f, 0)), (new(9.6f, 2.4f, -4.4f), new(0, 2, -4)));

    /// <summary>The player has poured its middle, the crew the rest.</summary>
    private static void Footing(Form f)
    {
        const double Top = FOOTING + Slab.ABOVE_GROUND, Poured = POURED / 2, End = 7.7, Half = BROAD / 2;
        foreach (int way in new[] { -1, 1 })
            f.Use(Concrete).SolidBlock((way < 0 ? -End : Poured, 0, -WALL - Half), (way < 0 ? -Poured : End, Top, -WALL + Half));
    }

    private static void Wall(Form f, int elements)
    {
        double half = elements * ELEMENT / 2;
        f.Use(Concrete).SolidBlock((-half, 0, -WALL - BROAD / 2), (half, FOOTING, -WALL + BROAD / 2));
        for (int i = 0; i < elements; i++) f.Put(RetainingWalls.Element, ((i + 0.5) * ELEMENT - half, FOOTING, -WALL));
        f.Solid((-half, 0, -WALL - 0.7), (half, FOOTING + 2.7, -WALL + 0.7));
        f.Use(Kerb).Block((-half, FOOTING + 2.7, -WALL + 0.4), (half, FOOTING + 2.85, -WALL + 0.8));
    }

    /// <summary>The last rock of the slide is half a year late. It comes down the new road, and parks between the lines.</summary>
    private static void Latecomer(Form f)
    {
        const double Radius = 1.5, Comes = 3.6, Turns = 6.3, Stops = 8.2, Leans = 8.8, Road = 0.12;
        Point turn = (-8.5, Road + Radius, 0.3), parked = (5, 0.06 + Radius, 7.65);
        Func<double, Point> down = share => Hopping(double.Lerp(-46, turn.X, share), turn),
            aside = Motions.Curved(turn, (-1, turn.Y, 0.6), (1.2, turn.Y, 7.3), parked);
        f.Moving(Motions.During(Comes, Turns, Motions.RollingOn(Comes, Turns, down, Radius)), rock => Rock(rock, Radius));
        f.Moving(Motions.During(Turns, double.MaxValue, Motions.RollingOn(Turns, Stops, share => aside(share * (2 - share)), Radius)),
            rock => Rock(rock, Radius));
        f.Solid((parked.X - 1.3, 0, parked.Z - 1.3), (parked.X + 1.3, 2.8, parked.Z + 1.3));
        Surprises.Dust(f, Stops - 0.25, (parked.X - 1, 0.1, parked.Z + 1.2), (parked.X + 1.2, 0.1, parked.Z - 1.2), 0.5);
        f.At((5.3, 0, 10.4), () => f.Use(WornSteel).SolidBlock((-0.05, 0, -0.05), (0.05, 3.1, 0.05)).Use(MarnockBlue)
            .Box((-0.6, 2, 0.05), (0.6, 3.2, 0.1), 0.03).Use(SignWhite).Words("P", (0, 2.6, 0.11), 0.95), yaw: 110);
        // Whoever has ducked first is the first to lean on it.
        f.At((5.3, 0.06, 5.2), () => Surprises.Reacts(f, Turns, static waits => Figures.CheeringChild(waits, 2),
            static ducks => Surprises.Reacts(ducks, Leans, static hides => Figures.DuckingChild(hides, 2),
                static leans => leans.At((0, 0, 0.5), () => Figures.StoppingChild(leans, 2)))));
        foreach (var (x, z, who) in new[] { (2.9, 4.3, 12), (1.7, 4.2, 4) })
            f.At((x, 0.06, z), () => Surprises.Reacts(f, Turns - 0.2, (waits => Figures.Stand(waits, who), -70),
                (sees => Figures.Startle(sees, who), 40)));
    }

    /// <summary>Its edges make it hop, less and less.</summary>
    private static Point Hopping(double x, Point last)
    {
        const double Every = 6.3, High = 0.9, Lower = 0.022;
        double still = last.X - x;
        return (x, last.Y + Math.Min(High, Lower * still) * Math.Abs(Math.Sin(Math.PI * still / Every)), last.Z);
    }

    private static void Rock(Form f, double radius)
    {
        const float Lump = 0.41f, Flat = 0.75f; // its radius, and how much lower it is than wide
        float size = (float)radius / Lump;
        f.Within(Matrix4x4.CreateScale(size, size / Flat, size), () =>
            Undergrowth.Lump(f, 5, Limestone.Lighter(-34), sharp: true, f.Coarse ? 4 : 12));
    }

    /// <summary>The one that was dug out, washed and painted.</summary>
    private static void PostVan(Form f)
    {
        Car.Van.Parked(f, BrennarYellow.On(Engine.SurfaceKind.Lacquer));
        foreach (int yaw in new[] { 0, 180 })
            f.At((0, 0, 0), () => f.Use(MarnockBlue).Words("ALDER POST", (yaw == 0 ? -0.7 : 0.7, 1.05, 1.02), 0.3, 2.6), yaw: yaw);
    }

    /// <summary>Where the van was found.</summary>
    private static void Letterbox(Form f) => f.Use(WornSteel).SolidBlock((-0.06, 0, -0.06), (0.06, 0.9, 0.06)).Use(SignGold)
        .Box((-0.24, 0.85, -0.2), (0.24, 1.45, 0.2), 0.05).Use(OstrinBlack).Block((-0.16, 1.28, 0.19), (0.16, 1.31, 0.215));
}
