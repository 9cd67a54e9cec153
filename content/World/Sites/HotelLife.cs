/*
 * Furnishes a hotel's forecourt and the gardens on both sides of the house. Square is the way in:
 * it lays the paving, then has the canopy, the sign, the tennis court and the rose garden built on
 * the same form, and sets trees, tables, flags and guests between them. Canopy and sign are placed
 * from the site's own origin, whereas court and garden first move to an origin of their own, so
 * their numbers count from their middles.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>Guests of a hotel: in the street before it, and at the pool on its roof.</summary>
internal static class HotelLife
{
    /// <summary>The square between the hotel's doors and the street, which lies towards +z.</summary>
    public static void Square(Form f)
    {
        // The paving's top at 0.05 is the height at which everything on the square is set down;
        // the carpet ends 0.015 above it, or the two surfaces would coincide.
        f.Use(Flagstones).Block((-24.4, -0.3, 9.6), (24.4, 0.05, 24.6)).Use(ShopRed.On(SurfaceKind.Cloth))
            .Block((-1.3, 0, 9.4), (1.3, 0.065, 14.2));
        f.At((0, 0.05, 18), () => Furniture.Fountain(f));
        Canopy(f);
        Blade(f);
        Court(f);
        RoseGarden(f);
        foreach (double x in new[] { -20, -13, 13, 20 })
            f.At((x, 0.05, 19.4), () =>
            {
                YardThings.TreeGrate(f);
                Gardening.Tree(f, (0, 0, 0), 7, Habit.StreetLime);
            });
        f.At((-19.4, 0.05, 12.6), () => Gatherings.Cafe(f, 4, 4, ShopRed)).At((9.6, 0.05, 12.6), () => Gatherings.Cafe(f, 1, 4, Mustard));
        for (int i = 0; i < 5; i++) f.At((i * 1.6 - 23, 0.05, 23.4), () => Furniture.Flag(f, i % 2 == 0 ? ShopRed : CraneBlue));
        foreach (double x in new[] { -9, 9 })
            foreach (double z in new[] { 12, 22 }) f.At((x, 0.05, z), () => Lights.Lantern(f));
        foreach (var (x, z, yaw, who) in new[] { (-4.0, 20.0, 140.0, 8), (4.6, 17, 250, 0), (5.4, 16.4, 60, 2), (-2.2, 14.6, 185, 4),
            (11, 22, -90, 5), (-11, 21, 80, 9) })
            f.At((x, 0.05, z), () => Figures.Talk(f, who), yaw: yaw);
        f.At((-1.9, 0.05, 15.2), () => f.Use(ShopBrown).Box((-0.3, 0, -0.12), (0.3, 0.5, 0.12), 0.03).Use(ShopRed)
            .Box((0.4, 0, -0.1), (0.8, 0.62, 0.1), 0.03));
        f.At((16, 0.05, 22.6), () => Gatherings.OnBench(f, 7), yaw: 180);
    }

    /// <summary>A sign as high as four storeys, on the corner that one sees from afar.</summary>
    private static void Blade(Form f)
    {
        const string Name = "HOTEL";
        const double Foot = 8, Letter = 2.3;
        // The board grows upwards with the name: five letters of 2.3 and a margin of 0.4 take it
        // from 8 to 19.9.
        f.Use(ShopRed).Box((10.9, Foot, 9.6), (11.3, Foot + Name.Length * Letter + 0.4, 12), 0.04);
        // The origin is the middle of the board, so a quarter turn either way puts the same
        // letters on both faces, 0.02 in front of its half thickness of 0.2.
        foreach (int side in new[] { -1, 1 })
            f.At((11.1, 0, 10.8), () =>
            {
                // Counted from the top, since the name reads downwards: the first letter is
                // centred at 18.55, the last at 9.35.
                for (int i = 0; i < Name.Length; i++)
                    f.Use(SignGold).Words($"{Name[i]}", (0, Foot + 0.2 + (Name.Length - i - 0.5) * Letter, 0.22), 1.7, 1.9);
            }, yaw: side * 90);
    }

    /// <summary>Tennis on red clay, beside the house.</summary>
    private static void Court(Form f) => f.At((18.4, 0, -3.6), () =>
    {
        const double Half = 11.9, Singles = 4.1, Doubles = 5.5, Service = 6.4, Line = 0.05, Top = 0.075;
        f.Use(clay).Block((-6, -0.2, -13.6), (6, 0.06, 13.4)).Use(FrameWhite);
        // These lines rely on the white chosen at the end of the statement above. Line is half
        // their width, and Top keeps them 0.015 above the clay.
        foreach (double x in new[] { -Doubles, -Singles, Singles, Doubles }) f.Floor(x - Line, -Half, x + Line, Half, Top);
        foreach (double z in new[] { -Half, Half }) f.Floor(-Doubles, z - Line, Doubles, z + Line, Top);
        foreach (double z in new[] { -Service, Service }) f.Floor(-Singles, z - Line, Singles, z + Line, Top);
        f.Floor(-Line, -Service, Line, Service, Top).Use(OstrinBlack.On(SurfaceKind.Cloth)).Block((-5.8, 0.08, -0.02), (5.8, 0.9, 0.02))
            .Use(FrameWhite).Block((-5.8, 0.88, -0.03), (5.8, 0.97, 0.03));
        f.At((-2, 0.06, 9.4), () => Figures.Work(f, 1), yaw: 175).At((2.2, 0.06, -9), () => Figures.Cheer(f, 6), yaw: -10);
        f.At((-5.5, 0.06, 1.6), () => Furniture.Bench(f), yaw: 90);
        foreach (double z in new[] { -13.8, 13.6 }) f.At((-6, 0, z), () => Undergrowth.Hedge(f, 3, 12, 0.7, 1.3, LeafOak));
        foreach (double z in new[] { -8, 8 }) f.At((6.1, 0, z), () => Furniture.Mast(f, 6), yaw: -90);
    });

    private static readonly Finish clay = new(0x9A5238, SurfaceKind.Earth);

    /// <summary>Where guests have breakfast between the beds.</summary>
    private static void RoseGarden(Form f) => f.At((-18.2, 0, -4), () =>
    {
        Gardening.Path(f, Ballast.Lighter(18), 1.6, (0, 13.6), (0, -12));
        Gardening.Terrace(f, Ballast.Lighter(18), (0, 0, 0), 3.4);
        f.At((0, 0.05, 0), () => Furniture.Fountain(f));
        // The left beds start at -5 and are 3.7 wide, so they end at -1.3, mirroring the right
        // ones and clearing the path. The last argument differs for each bed, from 9 to 31.
        foreach (double z in new[] { -10.4, -6.4, 6.2, 10.2 })
            foreach (int side in new[] { -1, 1 }) f.At((side > 0 ? 1.3 : -5, 0, z), () => Gardening.Border(f, 3.7, 1.7,
                (int)z + side + 20));
        f.At((0, 0, 12), () => Gardening.RoseArch(f, 1.1)).At((-4.4, 0, 0), () => Gatherings.OnBench(f, 2), yaw: 90);
    });

    private static void Canopy(Form f)
    {
        // Lettering and lit ceiling stand 0.02 and 0.01 clear of the box, so that neither
        // coincides with its faces.
        f.Use(FrameDark).Box((-3, 3.3, 9.4), (3, 3.55, 13.6), 0.03).Use(SignGold).Words("MERIDIAN", (0, 3.42, 13.62), 0.2, 5)
            .Use(WindowLit).Floor(-2.6, 9.8, 2.6, 13.2, 3.29);
        foreach (double x in new[] { -2.8, 2.8 }) f.Use(SignGold).Cylinder((x, 0, 13.2), (x, 3.3, 13.2), 0.07, 10, 0)
            .At((x * 1.25, 0.05, 12.8), () => Furniture.Planter(f, (int)x + 4));
        // Below the underside at 3.3, so that the canopy itself does not come between the lamps
        // and the carpet.
        foreach (double x in new[] { -1.5, 1.5 }) f.Light((x, 3.2, 12));
    }
}
