using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Traffic;

/// <summary>Heads and necks of people in the streets, above their hips.</summary>
internal static class Heads
{
    public static void Add(Form f, Look look)
    {
        f.Use(look.Skin).Loft(8, (0.54, -0.012, 0.05, 0.05), (0.6, -0.006, 0.05, 0.05), (0.69, 0.004, 0.05, 0.052));
        f.Loft(12, (0.63, 0.05, 0, 0), (0.634, 0.048, 0.026, 0.024), (0.65, 0.04, 0.05, 0.042), (0.68, 0.026, 0.073, 0.059),
            (0.715, 0.016, 0.086, 0.069), (0.755, 0.01, 0.09, 0.074), (0.8, 0.005, 0.091, 0.075), (0.84, -0.002, 0.076, 0.062),
            (0.862, -0.004, 0, 0));
        if (!f.Coarse) Face(f, look);
        if (look.Helmet is { } helmet) Helmet(f.Use(helmet));
        Hair(f, look);
    }

    private static void Face(Form f, Look look)
    {
        f.Loft(5, (0.7, 0.098, 0.004, 0.006), (0.708, 0.104, 0.015, 0.015), (0.73, 0.1, 0.011, 0.01), (0.768, 0.092, 0.004, 0.006));
        f.Use(look.Skin.Lighter(-34)).Loft(6, (0.676, 0.09, 0.006, 0.018), (0.681, 0.093, 0.009, 0.024), (0.686, 0.09, 0.008, 0.018));
        f.BothSides(() =>
        {
            f.Use(look.Skin).Loft(5, new(0.71, -0.006, 0.008, 0.004, 0.072), new(0.735, -0.01, 0.015, 0.009, 0.077),
                new(0.762, -0.012, 0.017, 0.009, 0.077), new(0.774, -0.012, 0.006, 0.004, 0.074));
            f.At((0.091, 0.75, 0.032), () =>
            {
                f.Use(look.Skin.Towards(HairBlack, 0.75)).Block((-0.01, -0.005, -0.011), (0.001, 0.005, 0.01));
                f.Use(look.Skin.Towards(look.Hair, 0.7)).Block((-0.01, 0.013, -0.018), (0.007, 0.022, 0.016));
            }, yaw: -20);
        });
    }

    private static void Hair(Form f, Look look)
    {
        const int Clipped = 12;
        f.Use(look.Cut == HairCut.Short ? look.Hair.Lighter(Clipped) : look.Hair);
        f.Loft(12, new(0.735, -0.012, 0.07, 0.06, Tilt: 0.7), new(0.742, -0.014, 0.09, 0.079, Tilt: 0.75),
            new(0.765, -0.012, 0.102, 0.084, Tilt: 0.64), new(0.812, -0.01, 0.104, 0.084, Tilt: 0.36),
            new(0.85, -0.008, 0.092, 0.074, Tilt: 0.14), new(0.874, -0.006, 0.06, 0.048, Tilt: 0.05), new(0.884, -0.006, 0, 0));
        f.Use(look.Hair);
        switch (look.Cut)
        {
            case HairCut.Short when look.Helmet is null:
                Top(f);
                break;
            case HairCut.Parted:
                Fringe(f);
                break;
            case HairCut.Bob:
                Fringe(f);
                f.Loft(10, (0.615, -0.045, 0.035, 0.07), (0.625, -0.045, 0.058, 0.086), (0.68, -0.042, 0.068, 0.092),
                    (0.76, -0.032, 0.074, 0.09), (0.82, -0.022, 0.06, 0.07));
                break;
            case HairCut.Long:
                Fringe(f);
                f.Loft(10, (0.44, -0.118, 0.012, 0.05), (0.47, -0.112, 0.026, 0.078), (0.56, -0.084, 0.042, 0.088),
                    (0.66, -0.05, 0.062, 0.09), (0.76, -0.032, 0.074, 0.09), (0.82, -0.022, 0.06, 0.07));
                break;
            case HairCut.Tail:
                Fringe(f);
                f.Loft(6, (0.54, -0.132, 0, 0), (0.6, -0.142, 0.019, 0.018), (0.7, -0.152, 0.025, 0.025), (0.77, -0.14, 0.026, 0.024),
                    (0.81, -0.105, 0.02, 0.018));
                break;
        }
    }

    /// <summary>Falls from the parting on the right across the forehead.</summary>
    private static void Fringe(Form f) => f.Loft(8, new(0.79, 0.086, 0.006, 0.026, -0.042), new(0.806, 0.086, 0.016, 0.042, -0.024),
        new(0.838, 0.072, 0.024, 0.05, -0.006), new(0.868, 0.044, 0.03, 0.04, 0.012), new(0.884, 0.02, 0.02, 0.02, 0.02));

    /// <summary>Thicker than the clipped sides, and brushed up in front.</summary>
    private static void Top(Form f) => f.Loft(8, new(0.822, 0.088, 0.006, 0.034, 0.012), new(0.842, 0.084, 0.02, 0.05, 0.008),
        new(0.868, 0.054, 0.04, 0.056, 0.003), new(0.884, 0.024, 0.044, 0.042, -0.002), new(0.889, 0.01, 0, 0));

    private static void Helmet(Form f) => f.Loft(14, (0.796, 0.012, 0.1, 0.085), (0.792, 0.026, 0.146, 0.116),
        (0.792, 0.026, 0.146, 0.116), (0.804, 0.01, 0.126, 0.108), (0.804, 0.01, 0.126, 0.108), (0.85, -0.002, 0.118, 0.1),
        (0.895, -0.004, 0.086, 0.072), (0.918, -0.004, 0, 0));
}
