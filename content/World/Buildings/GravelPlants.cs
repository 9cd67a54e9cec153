using Kr.Content.Cargo;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>
/// Plants that sell loose material: a row of green bins to drive under, a mixing tower and silos beside it, and heaps behind these. The
/// origin is the middle of the row, the street lies towards +z. Before and behind the bins the ground is free, so that lorries drive
/// through.
/// </summary>
public static class GravelPlants
{
    /// <summary>Height of the mouths.</summary>
    public const float Mouth = 4.5f;

    /// <summary>Height of the steel necks from which the hoses hang.</summary>
    public const float Neck = 5.65f;

    private const double Lane = 7, TopOfBins = 12;

    /// <summary>How far before the bins their lanes are laid out, so that a lorry can line up, and how far behind.</summary>
    private const double LaneBefore = 22, LaneBehind = 12;

    /// <summary>The bins from left to right as seen from the street, and where the middle of each lane lies.</summary>
    public static readonly (string Name, double X)[]
        All = [("SOIL", -2 * Lane), ("GRAVEL", -Lane), ("SAND", 0), ("CONCRETE", Lane), ("ASPHALT", 2 * Lane)],
        Small = [("GRAVEL", -Lane), ("CONCRETE", 0), ("ASPHALT", Lane)];

    /// <summary>Metres of the bay in which lorries tip: from front to back the longest of them has room.</summary>
    public const float BayWidth = 11, BayDepth = 13;

    private static readonly Finish steel = SheetGreen.Lighter(-14), dustyConcrete = RawConcrete.Towards(Sand, 0.5);

    /// <summary>With five bins and its store, 78 by 45 m.</summary>
    public static void Works(Form f, string name)
    {
        double end = Row(f, name, All);
        foreach (var (x, z, radius, stuff) in new[] { (30.0, -22.0, 9.0, Ballast), (50, -22, 9, Sand), (50, -1, 7.5, Clod) })
            Industry.Heap(f, (end + x - 17.5, 0, z), radius, stuff);
        Industry.Conveyor(f, (end + 44, 0.8, -27), (end + 8, 20, 1), steel);
        for (int i = 0; i < 5; i++) Industry.Mound(f, (end + 43 - i * 2.6, -0.1, -26 + i * 2 + i % 2), 1.5 - i * 0.2, Ballast.Lighter(12));
    }

    /// <summary>With three bins, for lessons.</summary>
    public static void School(Form f, string name) => Row(f, name, Small);

    /// <summary>
    /// A bay of 11 by 13 m in which lorries tip what they want to sell. They come from any side: nothing stands at its edges.
    /// </summary>
    public static void TippingBay(Form f)
    {
        const double Wide = BayWidth / 2, Deep = BayDepth / 2, Line = 0.35;
        f.Use(dustyConcrete.Lighter(-22)).Block((-Wide, -0.3, -Deep), (Wide, 0.03, Deep));
        LayPlates(f, Wide, Deep);
        foreach (var (x, z, radius) in new[]
            { (-5.4, -4.8, 1.2), (-5.6, 1.9, 0.9), (-4.1, -6.5, 1.3), (2.4, -6.5, 1.4), (5.5, -5.6, 1.2), (5.6, 0.4, 0.8) })
            Industry.Mound(f, (x, -0.3 * radius, z), radius, x < 0 ? Sand : Ballast.Lighter(20));
        foreach (var (i, (x, z)) in new Flat[] { (-3.6, -3.5), (-3.9, 2.2), (3.4, -4.4), (0.4, 3.8), (3.7, 1.6), (-3.4, 5.2) }.Index())
            f.At((x, 0.028, z), () => YardMarks.Spilt(f, i, i % 2 == 0 ? Sand : Clod, dustyConcrete.Lighter(-8)), yaw: 40 * i);
        f.Use(BrennarYellow.Towards(Sand, 0.5)).BothSides(() => f.Block((-Wide, 0.04, Deep - Line), (Wide, 0.05, Deep)));
        foreach (double x in new[] { -Wide, Wide - Line }) f.Block((x, 0.04, Line - Deep), (x + Line, 0.05, Deep - Line));
        // Beside the bay, for the driver's view is behind his lorry.
        foreach (double x in new[] { 7.1, 11.1 }) f.Use(Galvanised).SolidBlock((x - 0.08, 0, 3.4), (x + 0.08, 4.4, 3.56));
        f.Use(ShopGreen).Block((6.5, 3.1, 3.56), (11.7, 4.5, 3.66)).Use(SignWhite).Words("WE BUY", (9.1, 3.8, 3.68), 0.8, 4.8);
    }

    /// <summary>Concrete is cast in plates, none quite as pale as the next.</summary>
    private static void LayPlates(Form f, double wide, double deep)
    {
        const int Across = 3, Along = 4;
        const double Joint = 0.03;
        double width = 2 * wide / Across;
        double length = 2 * deep / Along;
        for (int i = 0; i < Across * Along; i++)
        {
            double x = i % Across * width - wide;
            double z = i / Across * length - deep;
            f.Use(dustyConcrete.Lighter(i * 7 % 5 * 4 - 16)).Floor(x + Joint, z + Joint, x + width - Joint, z + length - Joint, 0.04);
        }
    }

    /// <summary>Bins on their posts, with the tower. Gives where the row ends.</summary>
    private static double Row(Form f, string name, (string Name, double X)[] bins)
    {
        foreach (var (label, x) in bins)
            f.At((x, 0, 0), () => Bin(f, label)).At((x, 0, 0), () => LaneOf(f, label)).At((x, 0, 0), () => Spill(f, label));
        double end = bins.Length * Lane / 2;
        for (double x = -end; x <= end; x += Lane) f.At((x, 0, 0), () => Posts(f));
        f.Use(steel).Block((-end - 0.2, 7.6, -3.1), (end + 0.2, 8, -2.7)).Block((-end - 0.2, 7.85, 2.7), (end + 0.2, 8.2, 3.12))
            .Block((-end - 0.4, TopOfBins, -3.3), (end + 0.4, TopOfBins + 0.25, 3.3));
        f.At((-end - 0.3, TopOfBins + 0.25, 3.2), () => Industry.Railing(f.Use(BrennarYellow), 2 * end + 0.6));
        f.Use(CladSilver).Block((-end + 1.5, TopOfBins + 0.25, -1.5), (end + 0.5, TopOfBins + 2.6, 1.3));

        Building tower = Styles.Warehouse(3, 10, 10, 7) with
        {
            Storeys = 3, Bay = 5, Wall = CladSand, Accent = steel, Frontage = Frontage.Door, Roof = Roof.Eaves, Sign = "",
        };
        tower.Build(f, (end + 6, 0, -1));
        Locations.Headboard(f, name, (end + 6, 19.6, 4.45), 11, ShopGreen, SignWhite);
        for (int i = 0; i < 3; i++) Industry.Silo(f, (end + 14 + i % 2 * 4.4, 0, 3 - i * 4), 1.9, 17, BrennarWhite, steel);
        f.Put(Goods.Cabin, (end + 6, 0.1, 9)).Solid((end + 3, 0, 7.8), (end + 9, 2.7, 10.2));
        return end;
    }

    private static void Bin(Form f, string label)
    {
        f.Use(CladGreen).SolidBlock((-3.2, 8, -3), (3.2, TopOfBins, 3)).Solid((-1.6, 6, -1.6), (1.6, 8, 1.6));
        f.At((0, 0, 0), () => f.Use(steel).Lathe((0, Neck - 0.25, 0), (0, Neck + 0.75, 0), 8, (0, 0), (0, 0.5), (0.35, 0.5), (2.6, 3.1)),
            yaw: 22.5);
        foreach (int turn in new[] { 0, 180 })
            f.At((0, 0, 0),
                () => f.Use(FrameWhite).Ledge(-2.6, 8.5, 2.6, 9.8, 3.08, 3).Use(FrameDark).Words(label, (0, 9.15, 3.11), 0.85, 4.6),
                yaw: turn);
        f.Use(Bulb).Block((-0.3, 7.7, 2.7), (0.3, 7.85, 3)).Light((0, 7.5, 3.2));
    }

    /// <summary>The ribbed hose at the end of a chute, a metre long.</summary>
    public static void Hose(Form f)
    {
        const int Ribs = 7;
        const double Wide = 0.42, Narrow = 0.36;
        var profile = new Flat[2 * Ribs + 1];
        for (int i = 0; i < profile.Length; i++) profile[i] = ((double)i / (2 * Ribs), i % 2 == 0 ? Wide : Narrow);
        f.Use(Rubber).Lathe((0, 0, 0), (1, 0, 0), 12, profile);
    }

    /// <summary>A track of concrete with yellow edges. Its name is read by whoever comes from the street.</summary>
    private static void LaneOf(Form f, string label)
    {
        const double Wide = 2.7, Line = 0.25, Letters = 1.5;
        f.Use(RawConcrete).Block((-Wide, -0.3, -LaneBehind), (Wide, 0.04, LaneBefore));
        f.Use(BrennarYellow);
        foreach (double x in new[] { -Wide, Wide - Line }) f.Block((x, 0.04, -LaneBehind), (x + Line, 0.05, LaneBefore));
        f.At((0, 0.05, LaneBefore - Letters),
            () => f.Use(SignWhite).Words(label, (0, 0, 0), Letters, 2 * (Wide - 2 * Line), face: SignFace.Road), roll: -90);
    }

    /// <summary>What fell beside the lorries.</summary>
    private static void Spill(Form f, string label)
    {
        Finish stuff = label switch { "SOIL" => Clod, "SAND" => Sand, "ASPHALT" => Coal, "CONCRETE" => Ballast.Lighter(24), _ => Ballast };
        foreach (var (x, z, radius) in new[] { (-2.75, 0.6, 0.85), (2.8, -0.7, 1.0), (-2.6, -1.6, 0.5), (2.5, 1.4, 0.45) })
            Industry.Mound(f, (x, -0.06, z), radius, stuff);
    }

    /// <summary>Bays of concrete blocks along x, open towards +z, with four kinds of grain.</summary>
    public static void StoreBays(Form f)
    {
        const double Wide = 7, Deep = 7, Block = 0.8, High = 2.4;
        Finish[] stuffs = [Sand.Lighter(14), Ballast.Lighter(34), Coal.Lighter(10), BrickRed.On(SurfaceKind.Earth)];
        double end = stuffs.Length * Wide / 2;
        for (int i = 0; i < stuffs.Length; i++)
            Industry.Heap(f, ((i + 0.5) * Wide - end, 0, -0.4 - i % 2 * 0.5), 3.1 - i % 3 * 0.3, stuffs[i]);
        for (int i = 0; i <= stuffs.Length; i++) Wall(i * Wide - end - Block / 2, -Deep / 2, i * Wide - end + Block / 2, Deep / 2);
        Wall(-end, -Deep / 2 - Block, end, -Deep / 2);

        void Wall(double left, double back, double right, double front)
        {
            f.Use(RawConcrete).SolidBlock((left, -0.3, back), (right, High, front)).Use(Tar);
            bool isAcross = right - left > front - back;
            double length = isAcross ? right - left : front - back;
            for (double y = Block; y < High && !f.Coarse; y += Block)
                f.Block((left - 0.01, y, back - 0.01), (right + 0.01, y + 0.02, front + 0.01));
            for (int i = 0; i * 1.6 < length && !f.Coarse; i++)
                for (int row = 0; row < 3; row++)
                {
                    double at = i * 1.6 + row % 2 * 0.8;
                    if (at <= 0 || at >= length) continue;
                    if (isAcross) f.Block((left + at, row * Block, back - 0.01), (left + at + 0.02, (row + 1) * Block, front + 0.01));
                    else f.Block((left - 0.01, row * Block, back + at), (right + 0.01, (row + 1) * Block, back + at + 0.02));
                }
        }
    }

    /// <summary>A pair that carries two neighbouring bins, guarded against lorries.</summary>
    private static void Posts(Form f) => f.BothSides(() => f.Use(steel).SolidBlock((-0.2, 0, 2.7), (0.2, TopOfBins + 0.1, 3.1))
        .Beam((0, 1.2, 2.9), (0, 7.6, -2.9), 0.14).Use(BrennarYellow).Block((-0.35, 0, 2.5), (0.35, 1.2, 3.3)));
}
