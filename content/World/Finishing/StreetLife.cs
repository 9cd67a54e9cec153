/*
 * Builds four pavement scenes, a flower stall, a band, an ice-cream cart and a bookstall, by
 * adding shapes and people to the form it is given. Each scene has its own origin on the ground,
 * and At sets a person or bucket at a place within it. A paint chosen with Use holds for the
 * shapes after it until the next Use, so the order in a chain matters. The three stalls also
 * declare a named box with Stands, which the band doesn't.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Finishing;

/// <summary>What brings people out on a pavement. Everything is seen from +z, and has somebody who minds it.</summary>
internal static class StreetLife
{
    private static readonly Finish[] blossoms = [BlossomRose, BlossomGold, FlowerWhite, BlossomPale, BlossomRose.Lighter(24)];

    /// <summary>Buckets full of flowers on three steps, 2.6 m along x.</summary>
    public static void Flowers(Form f)
    {
        const double Half = 1.3;
        f.Stands("Flowers", (-Half, 0, -0.6), (Half, 1.2, 0.7));
        for (int step = 0; step < 3; step++)
        {
            // The steps climb away from the viewer: tops at 0.2, 0.5 and 0.8 m, middles at z 0.45,
            // 0.03 and -0.39. Each is 0.4 m deep, so 0.02 m stays open between two.
            double high = 0.2 + step * 0.3, z = 0.45 - step * 0.42;
            f.Use(ShopGreen.On(SurfaceKind.Wood)).Block((-Half, 0, z - 0.2), (Half, high, z + 0.2));
            // A for loop has one variable for all its passes, and the lambda reads it, so this
            // counts on At building at once.
            for (int i = 0; i < 5; i++)
                f.At((i * 0.52 - 1.04, high, z), () =>
                {
                    f.Use(Zinc.On(SurfaceKind.Steel)).Cone((0, 0, 0), (0, 0.26, 0), 0.12, 0.16, 10, 0);
                    // Five buckets show the five colours once in each row. The shift by two per
                    // step keeps a colour from standing right behind itself: the rows begin with
                    // colours 0, 2 and 4.
                    Undergrowth.Bush(f, i + step * 5, 0.55, 0.5, f.Coarse ? 3 : 20, blossoms[(i + step * 2) % blossoms.Length]);
                });
        }
        // A yaw of 0 looks along +z, so customers in front turn by about 180 to face the stall.
        f.At((-1.8, 0, -0.2), () => Figures.Stand(f, 12), yaw: 20).At((0.5, 0, 1.6), () => Figures.Point(f, 17), yaw: 180)
            .At((-0.5, 0, 1.7), () => Figures.Child(f, 4), yaw: 172);
    }

    /// <summary>Accordion, drum and double bass.</summary>
    public static void Band(Form f, bool hasHat = true)
    {
        f.At((0, 0, 0), () => Accordionist(f, 20)).At((1.5, 0, -0.2), () =>
        {
            Figures.Work(f, 15);
            f.Use(CraneBlue.On(SurfaceKind.Lacquer)).Cylinder((0, 0.5, 0.55), (0, 0.95, 0.55), 0.32, 18, 0.02).Use(Linen)
                .Cylinder((0, 0.95, 0.55), (0, 0.965, 0.55), 0.3, 18, 0).Use(FrameDark);
            foreach (double x in new[] { -0.25, 0.25 }) f.Beam((x, 0, 0.55), (x * 0.7, 0.5, 0.55), 0.03);
        }, yaw: -14).At((-1.5, 0, -0.2), () =>
        {
            Figures.PlayBass(f, 18);
            Finish wood = new(0x8A4A24, SurfaceKind.Lacquer);
            f.Use(wood).Side(0.3, 0.5, 0.03, (-0.1, 0.15), (0.5, 0.15), (0.56, 0.5), (0.42, 0.78), (0.5, 1.1), (0.26, 1.32), (0.14, 1.32),
                (-0.1, 1.1), (-0.02, 0.78), (-0.16, 0.5)).Use(FrameDark).Beam((0.2, 0.6, 0.52), (0.2, 1.95, 0.46), 0.05);
        }, yaw: 14);
        if (hasHat) f.Use(ShopBrown).Cone((0.7, 0, 1.5), (0.7, 0.12, 1.5), 0.1, 0.16, 12, 0); // for coins
    }

    public static void Accordionist(Form f, int who)
    {
        Figures.PlayAccordion(f, who);
        f.Use(ShopRed.On(SurfaceKind.Lacquer)).Box((-0.32, 1, 0.2), (-0.16, 1.38, 0.42), 0.02)
            .Box((0.16, 1, 0.2), (0.32, 1.38, 0.42), 0.02).Use(FrameWhite);
        // Six folds, each 0.04 m wide with 0.013 m between them, fill the space from -0.16 to 0.16
        // between the two boxes. They take the white set at the end of the chain above.
        for (int i = 0; i < 6; i++) f.Box((i * 0.053 - 0.16, 1.03, 0.22), (i * 0.053 - 0.12, 1.35, 0.4), 0);
    }

    /// <summary>A box on two wheels under a striped roof.</summary>
    public static void IceCart(Form f)
    {
        f.Stands("IceCart", (-0.9, 0, -0.45), (0.9, 2, 0.45));
        f.Use(TrevaBlue).Box((-0.9, 0.4, -0.45), (0.9, 1.1, 0.45), 0.05).Use(FrameWhite).Box((-0.95, 1.1, -0.5), (0.95, 1.16, 0.5), 0.01)
            .Words("ICES", (0, 0.76, 0.47), 0.42, 1.5);
        foreach (double x in new[] { -0.85, 0.85 })
            foreach (double z in new[] { -0.4, 0.4 }) f.Use(FrameWhite).Block((x - 0.02, 1.1, z - 0.02), (x + 0.02, 2.1, z + 0.02));
        // Six strips of 0.36 m reach from -1.08 to 1.08. The outline runs along the underside over
        // the ridge, then back along the top.
        for (int i = 0; i < 6; i++)
            f.Use(i % 2 == 0 ? KobbinRaspberry.On(SurfaceKind.Cloth) : Sailcloth).Front(i * 0.36 - 1.08, i * 0.36 - 0.72, 0, (-0.75, 2),
                (0, 2.4),
                (0.75, 2), (0.75, 2.05), (0, 2.46), (-0.75, 2.05));
        // The axle is as high as the rim's radius, 0.36 m, so the wheels touch the ground. They
        // stand just outside the box's sides.
        foreach (double z in new[] { -0.52, 0.48 })
            f.Use(WoodDark).Lathe((0.4, 0.36, z), (0.4, 0.36, z + 0.05), 18, (0, 0.3), (0, 0.36), (0.05, 0.36), (0.05, 0.3));
        f.Use(FrameDark).Block((-0.75, 0, -0.3), (-0.7, 0.4, 0.3));
        foreach (var (x, scoop) in new[] { (-0.5, BlossomRose), (0.0, Linen), (0.5, Mustard) })
            f.Use(scoop.On(SurfaceKind.Cloth)).Cylinder((x, 1.16, 0), (x, 1.24, 0), 0.17, 12, 0.03);
        f.At((0, 0, -0.9), () => Figures.Work(f, 13)).At((1.35, 0, 0.9), () => Figures.Child(f, 1), yaw: 225)
            .At((-1.3, 0, 1), () => Figures.Child(f, 5), yaw: 140);
    }

    /// <summary>Old books on a trestle table, 2.4 m along x.</summary>
    public static void Books(Form f)
    {
        f.Stands("Books", (-1.2, 0, -0.4), (1.2, 1, 0.4));
        f.Use(ShopBlue.On(SurfaceKind.Cloth)).Box((-1.2, 0.3, -0.42), (1.2, 0.8, 0.42), 0.01);
        Finish[] backs = [ShopRed, ShopGreen, Mustard, CraneBlue, ShopBrown, Linen];
        // Fifteen books to a row, and whole-number division picks the row: book 17 is third in the
        // front row, with its top at 1.05 m. Steps of 5 in 6 colours give neighbours, and books
        // behind one another, different backs.
        for (int i = 0; i < (f.Coarse ? 0 : 30); i++)
            f.Use(backs[i * 5 % 6]).Box((i % 15 * 0.15 - 1.12, 0.8, i / 15 * 0.36 - 0.32), (i % 15 * 0.15 - 1, 1.02 + i % 4 * 0.03,
                i / 15 * 0.36 - 0.12), 0);
        f.At((0.2, 0, -0.9), () => Figures.Stand(f, 14)).At((-0.6, 0, 0.95), () => Figures.Work(f, 19), yaw: 180)
            .At((0.6, 0, 1.05), () => Figures.Stand(f, 16), yaw: 186);
    }
}
