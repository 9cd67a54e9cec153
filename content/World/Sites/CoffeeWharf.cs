using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>Before a warehouse for coffee: sacks that have just come ashore, and a bar at which one can taste them.</summary>
internal static class CoffeeWharf
{
    /// <param name="front">Metres from the site's middle to the wall of the warehouse.</param>
    public static void Build(Form f, double front)
    {
        Sign(f, front);
        Bar(f);
        Sacks(f);
        for (int i = 0; i < 2; i++) f.At((i * 12 - 6, 0.06, front), () => OpenDoor(f, i));
        f.At((11.8, 0.5, front + 0.05), () => Mural(f));
        f.At((5.4, 0.06, front + 1.9), () => Roaster(f));
        foreach (double x in new[] { -16.5, 16.5 }) f.At((x, 0, 11.4), () => Gardening.Border(f, 6, 1.1, (int)x), yaw: 0);
        foreach (double x in new[] { -13.5, 0, 11.8 }) f.At((x, x > 1 ? 5.2 : 4.6, front), () => Lights.OnWall(f));
    }

    /// <summary>
    /// A door of 4.6 by 4.8 m is rolled up, in a frame that is deep enough for a shop: shelves of sacks and tins in warm light.
    /// </summary>
    private static void OpenDoor(Form f, int number)
    {
        const double Half = 2.3, Top = 4.7, Deep = 0.75;
        f.Use(warm).Sheet(-Half, 0, Half, Top, 0.06).Use(MerchantOrange).Box((-Half - 0.25, 0, 0), (-Half, Top, Deep), 0.02)
            .Box((Half, 0, 0), (Half + 0.25, Top, Deep), 0.02).Box((-Half - 0.25, Top, 0), (Half + 0.25, Top + 0.5, Deep), 0.02)
            .Use(SignWhite).Words(number == 0 ? "BEANS" : "ROASTERY", (0, Top + 0.25, Deep + 0.02), 0.34, 3.6);
        foreach (double x in new[] { -1.2, 1.2 }) f.At((x, Top, 0.45), () => Lights.Hanging(f, 0.35));
        Finish[] tins = [ShopRed.Lighter(24), CraneBlue, BrennarYellow, PelgarTurquoise, Linen];
        for (int row = 0; row < 4; row++)
        {
            double y = 0.5 + row * 0.86;
            f.Use(Larch).Box((-Half, y, 0.06), (Half, y + 0.07, 0.6), 0);
            for (int i = 0; i < (f.Coarse ? 0 : 9); i++)
            {
                double x = i * 0.5 - 2;
                if ((i / 3 + row + number) % 2 == 0)
                    f.Use(Khaki.Lighter(20 + i % 3 * 8)).Box((x - 0.22, y + 0.07, 0.14), (x + 0.22, y + 0.56, 0.54), 0.1);
                else f.Use(tins[(i + row * 2) % tins.Length]).Cylinder((x, y + 0.07, 0.34), (x, y + 0.5, 0.34), 0.16, 12, 0.02)
                    .Use(FrameWhite)
                    .Cylinder((x, y + 0.2, 0.34), (x, y + 0.36, 0.34), 0.165, 12, 0);
            }
        }
    }

    private static readonly Finish warm = new(0xB47A3C, SurfaceKind.Sign, 0.3);

    /// <summary>On the blank end of the wall: a cup as high as two men, with a ship in its steam.</summary>
    private static void Mural(Form f) => f.At((0, 0, 0), () =>
    {
        Draw(0.06, ShopBrown, Contour.Arc(0, 2.5, 2.15, 0, 350, 35));
        Draw(0.08, SignGold, Contour.Arc(0, 2.5, 2, 0, 350, 35));
        Draw(0.1, ShopBrown, Contour.Arc(0, 2.5, 1.9, 0, 350, 35));
        f.Use(FrameWhite).Box((-1.25, 0.98, 0.1), (1.25, 1.1, 0.13), 0.01);
        Draw(0.14, FrameWhite, Contour.Arc(0.95, 1.95, 0.5, 0, 350, 20));
        Draw(0.15, ShopBrown, Contour.Arc(0.95, 1.95, 0.3, 0, 350, 20));
        Draw(0.16, FrameWhite, (-1, 2.5), (-0.85, 1.6), (-0.5, 1.15), (0.5, 1.15), (0.85, 1.6), (1, 2.5));
        Draw(0.18, CraneBlue, (-0.93, 2.12), (-0.9, 1.92), (0.9, 1.92), (0.93, 2.12));
        foreach (double x in new[] { -0.5, 0, 0.5 })
            Draw(0.16, Linen, Contour.Sheet(0.12, (x, 2.75), (x + 0.14, 3), (x - 0.1, 3.3), (x + 0.12, 3.6), (x, 3.9 - Math.Abs(x) * 0.5)));

        void Draw(double z, Finish paint, params Flat[] outline) => f.Use(paint.On(SurfaceKind.Plastic)).Face(z, false, outline);
    });

    /// <summary>A drum of brass over a fire, and a pan in which the beans cool. It is rolled out when the weather is fine.</summary>
    private static void Roaster(Form f)
    {
        f.Use(ShopRed).Box((-1.1, 0.35, -0.5), (0.9, 0.75, 0.5), 0.04).Use(brass).Cylinder((-1, 1.35, 0), (0.8, 1.35, 0), 0.68, 24, 0.05)
            .Cone((-0.1, 2, 0), (-0.1, 2.7, 0), 0.3, 0.62, 16, 0.02).Use(FrameDark)
            .Cylinder((0.8, 1.35, 0), (0.95, 1.35, 0), 0.55, 20, 0.03)
            .Tube(0.12, 0.4, (-0.8, 1.9, -0.2), (-0.8, 3.3, -0.2), (-0.8, 3.3, -1.2));
        foreach (double x in new[] { -1, 0.75 })
            foreach (double z in new[] { -0.42, 0.42 }) f.Use(FrameDark).Block((x - 0.05, 0, z - 0.05), (x + 0.05, 0.4, z + 0.05));
        f.Use(brass).Cylinder((1.8, 0.55, 0), (1.8, 0.85, 0), 0.75, 24, 0.04).Use(ShopBrown.On(SurfaceKind.Earth))
            .Cylinder((1.8, 0.8, 0), (1.8, 0.87, 0), 0.68, 20, 0).Use(FrameDark).Cylinder((1.8, 0, 0), (1.8, 0.55, 0), 0.12, 10, 0);
        f.At((1.7, 0, 1.2), () => Figures.Work(f, 10), yaw: 180).At((0, 3.6, 0), () => Lights.Hanging(f, 0.1));
    }

    private static void Sign(Form f, double front) => f.At((0, 5.55, front + 0.05), () =>
    {
        f.Use(ShopBrown).Box((-6.2, 0, 0), (6.2, 1.5, 0.14), 0.03).Use(SignGold).Words("HARBOUR COFFEE", (0.8, 0.75, 0.16), 0.95, 9.6);
        f.At((-5.3, 0.75, 0.16), () => f.Use(FrameWhite).Side(0, 0.03, 0, (-0.42, 0.3), (0.34, 0.3), (0.24, -0.35), (-0.3, -0.35))
            .Use(SignGold)
            .Side(0, 0.03, 0, (-0.5, -0.42), (0.42, -0.42), (0.42, -0.5), (-0.5, -0.5)));
    });

    private static void Bar(Form f)
    {
        f.At((-9.4, 0.06, 7.6), () =>
        {
            f.Use(Larch).SolidBlock((-1.8, 0, -0.7), (1.8, 1.05, 0.7)).Use(ShopBrown).Box((-1.95, 1.05, -0.85), (1.95, 1.13, 0.85), 0.01)
                .Use(brass)
                .Cylinder((0.8, 1.13, -0.1), (0.8, 1.75, -0.1), 0.22, 14, 0.03)
                    .Cone((0.8, 1.75, -0.1), (0.8, 1.95, -0.1), 0.22, 0.04, 14, 0);
            for (int i = 0; i < 5; i++) f.Use(FrameWhite).Cylinder((i * 0.26 - 1.4, 1.13, 0.35), (i * 0.26 - 1.4, 1.22, 0.35), 0.05, 8, 0);
            foreach (double x in new[] { -1.8, 1.8 }) f.Use(FrameDark).Beam((x, 0, -0.7), (x, 2.6, -0.7), 0.07)
                .Beam((x, 0, 0.7), (x, 2.6, 0.7), 0.07);
            for (int i = 0; i < 8; i++) f.Use(i % 2 == 0 ? ShopBrown.On(SurfaceKind.Cloth) : Sailcloth)
                .Front(i * 0.5 - 2, i * 0.5 - 1.5, 0, (-1, 2.6), (0, 3), (1.2, 2.5), (1.2, 2.55), (0, 3.05), (-1, 2.65));
            f.At((0.2, 0, -1.1), () => Figures.Work(f, 1)).At((-0.9, 0, 1.4), () => Figures.Talk(f, 8), yaw: 180)
                .At((0.3, 0, 1.6), () => Figures.Stand(f, 9), yaw: 190);
            f.At((0, 2.6, 0), () => Lights.Hanging(f, 0.1));
        });
        for (int i = 0; i < 3; i++)
            f.At((-5.4 + i * 3.2, 0.06, 8.6 + i % 2 * 1.3), () =>
            {
                Furniture.Table(f, i == 1 ? Mustard : ShopBrown);
                f.At((-0.25, 0, -0.8), () => Figures.Sit(f, i * 3 + 2), yaw: 14);
            }, yaw: i * 50);
        foreach (double x in new[] { -12, 2.6 }) f.At((x, 0.06, 10.8), () => Lights.Post(f));
        Lights.Festoon(f, (-12, 3.3, 10.8), (2.6, 3.3, 10.8), 0.7);
        f.At((3.6, 0.06, 10.6), () => Boards.Chalked(f, "BLACK", "WHITE", "BOTH"));
    }

    private static readonly Finish brass = new(0xC9962E, SurfaceKind.Chrome);

    private static void Sacks(Form f)
    {
        foreach (var (x, z, turn) in new[] { (8.4, 7.2, 4), (10.4, 7.5, -8), (9.2, 9.3, 14) })
            f.At((x, 0.06, z), () =>
            {
                TestTrack.Stores.Pallet(f);
                for (int i = 0; i < 9; i++) f.Use(Khaki.Lighter(18 + i % 3 * 7))
                    .Box((i % 3 * 0.4 - 0.6, 0.15 + i / 3 * 0.24, -0.38), (i % 3 * 0.4 - 0.22, 0.38 + i / 3 * 0.24, 0.38), 0.08);
            }, yaw: turn);
        f.At((7.2, 0.06, 9.6), () => Figures.Labourer(f, 1), yaw: 60).At((11.8, 0.06, 9.6), () => Figures.Labourer(f, 4), yaw: -120);
    }
}
