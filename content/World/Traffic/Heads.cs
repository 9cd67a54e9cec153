using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Traffic;

/// <summary>Heads and necks of people. Heights are those above the hips, before a head is made larger or smaller.</summary>
internal static class Heads
{
    private const double Neck = 0.585;

    private static readonly CrossSection[] skull =
    [
        (0.628, 0.046, 0, 0), (0.632, 0.045, 0.028, 0.026), (0.648, 0.038, 0.053, 0.045), (0.678, 0.025, 0.074, 0.061),
        (0.715, 0.016, 0.0865, 0.071), (0.755, 0.01, 0.0905, 0.0755), (0.8, 0.005, 0.091, 0.076), (0.84, -0.002, 0.076, 0.062),
        (0.862, -0.004, 0, 0),
    ];

    public static void Add(Form f, Look look)
    {
        const double Lower = 0.022; // necks are short
        f.Use(look.Skin).Loft(8, (0.5, -0.012, 0.05, 0.052), (0.585, -0.008, 0.049, 0.05), (0.68, 0.004, 0.049, 0.051));
        f.At((0, Neck - Lower, 0), () => f.At((0, -Neck, 0), () =>
        {
            f.Use(look.Skin).Loft(12, skull);
            if (!f.Coarse) Face(f, look);
            if (look.Helmet is { } helmet) Helmet(f.Use(helmet));
            Hair(f, look);
            if (look.SunHat is { } straw) SunHat(f.Use(straw), look);
        }), scale: look.HeadSize);
    }

    private static void Face(Form f, Look look)
    {
        f.Use(look.Skin.Lighter(5)).Loft(5, (0.703, 0.097, 0.004, 0.006), (0.71, 0.103, 0.014, 0.0145), (0.728, 0.1, 0.0105, 0.0095),
            (0.764, 0.092, 0.004, 0.006));
        Mouth(f, look);
        f.BothSides(() =>
        {
            f.Use(look.Skin).Loft(5, new(0.71, -0.006, 0.008, 0.004, 0.072), new(0.735, -0.01, 0.015, 0.009, 0.077),
                new(0.762, -0.012, 0.017, 0.009, 0.077), new(0.774, -0.012, 0.006, 0.004, 0.074));
            if (look.HasSunglasses)
                f.Use(OstrinBlack.On(SurfaceKind.Plastic)).Patch(On(0.754, 4, 6), On(0.733, 12, 6), On(0.732, 30, 6), On(0.745, 40, 6),
                    On(0.766, 42, 6), On(0.768, 5, 6));
            else Eye(f, look);
            Finish brow = look.Skin.Towards(look.Hair, 0.75);
            f.Use(brow).Patch(On(0.7795, 24, 4), On(0.7735, 38, 4), On(0.7795, 37, 4), On(0.7865, 24, 4), On(0.783, 12, 4),
                On(0.7745, 12, 4));
        });
    }

    /// <summary>The lid is a dark line above it.</summary>
    private static void Eye(Form f, Look look)
    {
        f.Use(FrameWhite.On(SurfaceKind.Cloth)).Patch(On(0.7485, 13, 2), On(0.743, 20, 2), On(0.743, 28, 2), On(0.75, 35, 2),
            On(0.7595, 29, 2), On(0.7605, 19, 2));
        f.Use(look.Hair.Towards(HairBlack, 0.6)).Patch(On(0.745, 20.5, 3), On(0.745, 26.5, 3), On(0.752, 29, 3), On(0.7595, 27, 3),
            On(0.7595, 20, 3), On(0.752, 18, 3));
        f.Use(look.Skin.Towards(HairBlack, 0.7)).Patch(On(0.7525, 12, 3.5), On(0.7605, 19, 3.5), On(0.7645, 20, 3.5), On(0.7575, 11, 3.5))
            .Patch(On(0.7605, 19, 3.5), On(0.7595, 29, 3.5), On(0.7635, 30, 3.5), On(0.7645, 20, 3.5))
            .Patch(On(0.7595, 29, 3.5), On(0.751, 36, 3.5), On(0.7545, 38, 3.5), On(0.7635, 30, 3.5));
    }

    /// <summary>Its corners are higher than its middle.</summary>
    private static void Mouth(Form f, Look look)
    {
        const double Corner = 21;
        Finish lips = look.Skin.Towards(new(0x8E2F2C, SurfaceKind.Cloth), 0.45);
        if (look.Laughs)
        {
            f.Use(lips.Lighter(-40)).Patch(On(0.686, 0, 3), On(0.688, -Corner, 3), On(0.67, -12, 3), On(0.664, 0, 3), On(0.67, 12, 3),
                On(0.688, Corner, 3));
            f.Use(FrameWhite.On(SurfaceKind.Cloth)).Patch(On(0.685, 0, 4), On(0.6865, -16, 4), On(0.6785, -13, 4), On(0.6765, 0, 4),
                On(0.6785, 13, 4), On(0.6865, 16, 4));
            return;
        }
        double[] degrees = [-Corner, -11, 0, 11, Corner];
        f.Use(lips);
        for (int i = 0; i < degrees.Length - 1; i++)
            f.Patch(On(Lower(degrees[i]), degrees[i], 3), On(Lower(degrees[i + 1]), degrees[i + 1], 3),
                On(Upper(degrees[i + 1]), degrees[i + 1], 3), On(Upper(degrees[i]), degrees[i], 3));

        static double Lower(double at) => 0.6715 + 0.0135 * at * at / (Corner * Corner);

        static double Upper(double at) => 0.6795 + 0.0075 * at * at / (Corner * Corner);
    }

    /// <summary>On the skin of a face, so many millimetres before it.</summary>
    private static Point On(double y, double degrees, double proud)
    {
        int above = Array.FindIndex(skull, section => section.Y >= y);
        CrossSection high = skull[above];
        CrossSection low = skull[above - 1];
        double share = (y - low.Y) / (high.Y - low.Y);
        return new CrossSection(y, double.Lerp(low.X, high.X, share), double.Lerp(low.Deep, high.Deep, share),
            double.Lerp(low.Wide, high.Wide, share)).At(-degrees, proud / 1000);
    }

    private static void Hair(Form f, Look look)
    {
        const int Clipped = 12;
        f.Use(look.Cut == HairCut.Short ? look.Hair.Lighter(Clipped) : look.Hair);
        f.Loft(12, new(0.735, -0.012, 0.07, 0.06, Tilt: 0.7), new(0.742, -0.014, 0.09, 0.079, Tilt: 0.75),
            new(0.765, -0.012, 0.102, 0.084, Tilt: 0.64), new(0.812, -0.01, 0.105, 0.086, Tilt: 0.36),
            new(0.852, -0.008, 0.094, 0.077, Tilt: 0.14), new(0.878, -0.006, 0.062, 0.05, Tilt: 0.05), new(0.889, -0.006, 0, 0));
        f.Use(look.Hair);
        bool isBare = look.Helmet is null && look.SunHat is null;
        switch (look.Cut)
        {
            case HairCut.Short when isBare:
                Top(f);
                break;
            case HairCut.Parted when isBare:
                Fringe(f);
                break;
            case HairCut.Bob:
                if (isBare) Fringe(f);
                f.Loft(10, (0.615, -0.045, 0.035, 0.07), (0.625, -0.045, 0.058, 0.088), (0.68, -0.042, 0.07, 0.096),
                    (0.76, -0.032, 0.076, 0.093), (0.82, -0.022, 0.06, 0.07));
                break;
            case HairCut.Long:
                if (isBare) Fringe(f);
                f.Loft(10, (0.46, -0.112, 0.012, 0.05), (0.49, -0.108, 0.028, 0.078), (0.57, -0.084, 0.045, 0.09),
                    (0.66, -0.05, 0.065, 0.094), (0.76, -0.032, 0.076, 0.093), (0.82, -0.022, 0.06, 0.07));
                break;
            case HairCut.Tail:
                if (isBare) Fringe(f);
                f.Loft(6, (0.56, -0.13, 0, 0), (0.61, -0.142, 0.022, 0.021), (0.7, -0.152, 0.029, 0.029), (0.77, -0.14, 0.029, 0.027),
                    (0.81, -0.105, 0.02, 0.018));
                break;
        }
    }

    /// <summary>Falls from the parting on the right across the forehead.</summary>
    private static void Fringe(Form f) => f.Loft(8, new(0.79, 0.086, 0.006, 0.026, -0.042), new(0.806, 0.086, 0.016, 0.042, -0.024),
        new(0.838, 0.072, 0.026, 0.053, -0.006), new(0.872, 0.044, 0.034, 0.045, 0.01), new(0.892, 0.02, 0.022, 0.022, 0.015));

    /// <summary>Thicker than the clipped sides, and brushed up in front.</summary>
    private static void Top(Form f) => f.Loft(8, new(0.822, 0.088, 0.006, 0.034, 0.012), new(0.842, 0.084, 0.02, 0.052, 0.008),
        new(0.872, 0.054, 0.044, 0.06, 0.003), new(0.893, 0.024, 0.048, 0.046, -0.002), new(0.9, 0.01, 0, 0));

    private static void Helmet(Form f) => f.Loft(14, (0.796, 0.012, 0.1, 0.085), (0.792, 0.026, 0.146, 0.116),
        (0.792, 0.026, 0.146, 0.116), (0.804, 0.01, 0.126, 0.108), (0.804, 0.01, 0.126, 0.108), (0.85, -0.002, 0.118, 0.1),
        (0.895, -0.004, 0.086, 0.072), (0.918, -0.004, 0, 0));

    /// <summary>The brim hangs a little, and a ribbon runs round the crown.</summary>
    private static void SunHat(Form f, Look look)
    {
        CrossSection rim = (0.797, 0, 0.168, 0.152);
        CrossSection band = (0.826, -0.002, 0.109, 0.092);
        f.Loft(12, (0.812, 0, 0.1, 0.084), rim, rim, band, band, (0.88, -0.004, 0.1, 0.084), (0.908, -0.004, 0.07, 0.058), (0.912, -0.004,
            0, 0));
        f.Use(look.Coat == look.Skin ? look.Legs : look.Coat)
            .Loft(12, band.Grown(0.003) with { Y = 0.828 }, band.Grown(0.002) with { Y = 0.85 });
    }
}
