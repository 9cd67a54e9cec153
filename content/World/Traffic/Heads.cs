/*
 * Draws a neck, a head, its hair and what is worn on it into a Form, as a Look describes them. Add
 * sets up a frame in which the head is scaled, then calls Face, Hair and the hats; a coarse form
 * gets a bare skull without a face. Features of the face are placed by height and by degrees from
 * the nose, and On turns these into points just before the skin. The skull's sections are
 * therefore shared by the mesh and by what lies on it: whoever changes them moves eyes, brows and
 * mouth as well.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Traffic;

/// <summary>Heads and necks of people. Heights are those above the hips, before a head is made larger or smaller.</summary>
internal static class Heads
{
    /// <summary>
    /// The height about which a head is scaled, so that it stays on its neck whatever its size.
    /// </summary>
    private const double Neck = 0.585;

    /// <summary>
    /// From the chin up: height, shift forward, half the depth and half the width. On needs the
    /// heights to rise, and Blush counts on the places of the fourth and fifth sections.
    /// </summary>
    private static readonly CrossSection[] skull =
    [
        (0.627, 0.046, 0, 0), (0.632, 0.045, 0.029, 0.029), (0.648, 0.038, 0.053, 0.05), (0.678, 0.025, 0.074, 0.0665),
        (0.715, 0.016, 0.0865, 0.0755), (0.755, 0.01, 0.0905, 0.0785), (0.8, 0.005, 0.091, 0.077), (0.84, -0.002, 0.076, 0.062),
        (0.862, -0.004, 0, 0),
    ];

    /// <summary>Heights of the mouth's middle and of the eyes, and degrees from the nose to either eye.</summary>
    private const double Mouth = 0.673, Eyes = 0.7505, EyeAside = 24.5;

    /// <summary>Half the width and height of an eye.</summary>
    private const double EyeWide = 0.0155, EyeHigh = 0.0104;

    public static void Add(Form f, Look look)
    {
        const double Lower = 0.022, BelowChin = 0.7; // necks are short
        // Drawn outside the scaled frame, so a child's large head has no thicker neck. It ends at
        // 0.68, inside the skull, which hides its upper end.
        f.Use(look.Skin).Loft(8, (0.5, -0.012, 0.05, 0.052), (0.585, -0.008, 0.049, 0.05),
            new(0.68, 0.004, 0.049, 0.051) { Shade = BelowChin });
        // The inner shift brings the neck's height to zero, the outer one scales about that point
        // and puts it back 0.022 lower. With a size of 1.07 the crown at 0.862 comes to 0.563 +
        // 1.07 * 0.277 = 0.859.
        f.At((0, Neck - Lower, 0), () => f.At((0, -Neck, 0), () =>
        {
            f.Use(look.Skin);
            if (f.Coarse) f.Loft(12, skull);
            else Face(f, look);
            if (look.Helmet is { } helmet) Helmet(f.Use(helmet));
            Hair(f, look);
            if (look.SunHat is { } straw) SunHat(f.Use(straw), look);
        }), scale: look.HeadSize);
    }

    private static void Face(Form f, Look look)
    {
        const int Sides = 16;
        // Marks where the skull's vertices begin. Blush has to run before anything else is lofted,
        // for it counts from here in rings.
        int first = f.Vertices.Count;
        f.Loft(Sides, skull);
        Blush(f.AllVertices[first..], Sides, look.Skin);
        f.Use(look.Skin.Towards(Lips, 0.07)).Loft(7, (0.7, 0.092, 0.005, 0.006), (0.7055, 0.1, 0.0135, 0.0135),
            (0.7155, 0.1025, 0.0155, 0.0145), (0.73, 0.1, 0.0115, 0.0098), (0.764, 0.092, 0.004, 0.006));
        if (look.Laughs) Laugh(f, look);
        else Smile(f, look);
        // What follows is drawn for one half of the face and mirrored: ear, eye or lens, and brow.
        f.BothSides(() =>
        {
            f.Use(look.Skin.Towards(Lips, 0.07)).Loft(6, new(0.708, -0.006, 0.008, 0.004, 0.074), new(0.732, -0.01, 0.016, 0.011, 0.081),
                new(0.762, -0.012, 0.019, 0.012, 0.082), new(0.776, -0.012, 0.007, 0.005, 0.077));
            // A lens takes the place of the eye. It stands 6 mm before the skin and begins 4
            // degrees from the nose, which leaves a gap of 8 between the two.
            if (look.HasSunglasses)
                f.Use(OstrinBlack.On(SurfaceKind.Plastic)).Patch(On(0.754, 4, 6), On(0.733, 12, 6), On(0.732, 30, 6), On(0.745, 40, 6),
                    On(0.766, 42, 6), On(0.768, 5, 6));
            else Eye(f, look);
            f.Use(look.Skin.Towards(look.Hair, 0.85));
            Stroke(f, 4.5, (11, 0.7755, 0.781), (20, 0.7805, 0.7875), (30, 0.7805, 0.787), (40, 0.7735, 0.777));
        });
    }

    /// <summary>Reddens the cheeks of a skull with so many sides.</summary>
    private static void Blush(Span<Vertex> skull, int sides, Finish skin)
    {
        const int Cheeks = 4, Jaws = 3;
        const float Cheek = 0.26f, Jaw = 0.1f;
        // A ring has one vertex more than it has sides, as the seam counts twice. With 16 sides
        // the cheeks are 4 * 17 + 2 = 70 and 82, the jaws 53 and 65.
        foreach (var (level, share) in new[] { (Cheeks, Cheek), (Jaws, Jaw) })
            foreach (int side in new[] { 2, sides - 2 }) skull[level * (sides + 1) + side].Color = skin.Towards(Lips, share).Colour;
    }

    /// <summary>The upper lid is a dark line that grows thicker outwards, and a spark shows where the light comes from.</summary>
    private static void Eye(Form f, Look look)
    {
        const double Iris = 0.0093, Pupils = 0.005, Spark = 0.0021, InnerSide = -0.0008, Raised = 0.0016;
        double size = look.EyeSize;
        // Shut: a single line that sags in the middle takes the place of the whole eye. The discs
        // below would shrink to a point at this size.
        if (size == 0)
        {
            f.Use(look.Skin.Towards(Pupil, 0.8));
            Stroke(f, 4, (EyeAside - 12, Eyes, Eyes + 0.003), (EyeAside, Eyes - 0.005, Eyes - 0.001), (EyeAside + 12, Eyes, Eyes + 0.003));
            return;
        }
        // Each disc stands farther out than the one before, from 2 to 4.2 mm, so that white, iris,
        // pupil and spark cover one another in this order and don't flicker.
        Disc(f.Use(EyeWhite), size, 0, 0, EyeWide, EyeHigh, 2, 10);
        Disc(f.Use(look.Eyes), size, InnerSide, Raised, Iris, Iris, 3, 10);
        Disc(f.Use(Pupil), size, InnerSide, Raised, Pupils, Pupils, 3.6, 8);
        Disc(f.Use(EyeWhite), size, 0.0026, 0.0042, Spark, Spark, 4.2, 5);
        f.Use(look.Skin.Towards(Pupil, 0.8));
        // Degrees round the eye, from its corner at the nose over the top to the outer one. The
        // strip starts at 0.9, within the white's edge, and reaches 1.1 at the first place and
        // 1.325 at the last.
        double[] around = [188, 150, 115, 80, 45, 4];
        for (int i = 0; i < around.Length - 1; i++)
            f.Patch(Rim(i, 0.9), Rim(i + 1, 0.9), Rim(i + 1, Thick(i + 1)), Rim(i, Thick(i)));

        double Thick(int i) => 1.1 + 0.045 * i;

        Point Rim(int i, double share)
        {
            var (sin, cos) = Math.SinCos(double.DegreesToRadians(around[i]));
            return OnEye(size, EyeWide * cos * share, EyeHigh * sin * share, 4);
        }
    }

    /// <summary>A round piece of an eye, so far outwards and above its middle; half as wide and high as it is.</summary>
    private static void Disc(Form f, double size, double aside, double up, double wide, double high, double proud, int corners)
    {
        var rim = new Point[corners];
        for (int i = 0; i < corners; i++)
        {
            var (sin, cos) = Math.SinCos(Math.Tau * i / corners);
            // Each corner is laid on the skin by itself, so that the disc bends with the face.
            rim[i] = OnEye(size, aside + wide * cos, up + high * sin, proud);
        }
        f.Patch(rim);
    }

    /// <summary>Metres outwards from the middle of an eye, and above it, for one of the usual size.</summary>
    private static Point OnEye(double size, double aside, double up, double proud)
    {
        // Taken as the skin's distance from the middle of the head, it turns metres along the skin
        // into degrees: half an eye, 0.0155 m, is about 10.8 degrees.
        const double Round = 0.082;
        return On(Eyes + size * up, EyeAside + double.RadiansToDegrees(size * aside / Round), size * size * proud); // a larger one bulges
    }

    /// <summary>A line over the face through places that each have a lower and an upper edge.</summary>
    private static void Stroke(Form f, double proud, params (double Degrees, double Low, double High)[] places)
    {
        // One patch between each two neighbours. A patch is flat while the skin bends: over 12
        // degrees its middle sinks by about half a millimetre, which the distance before the skin
        // has to make up for.
        for (int i = 0; i < places.Length - 1; i++)
        {
            var from = places[i];
            var to = places[i + 1];
            f.Patch(On(from.Low, from.Degrees, proud), On(to.Low, to.Degrees, proud), On(to.High, to.Degrees, proud),
                On(from.High, from.Degrees, proud));
        }
    }

    /// <summary>Its corners are higher than its middle, and end in dimples.</summary>
    private static void Smile(Form f, Look look)
    {
        f.Use(look.Skin.Towards(Lips, 0.62));
        // Begins at 0 degrees, so that the mirrored halves meet below the nose.
        f.BothSides(() => Stroke(f, 3.5, (0, Mouth - 0.0045, Mouth + 0.0035), (12, Mouth - 0.002, Mouth + 0.005),
            (22, Mouth + 0.0045, Mouth + 0.009), (29, Mouth + 0.0125, Mouth + 0.0145)));
    }

    private static void Laugh(Form f, Look look)
    {
        const double Upper = Mouth + 0.012;
        // Layers from the skin outwards: lips at 3 mm, the dark opening at 4, then teeth and a
        // lighter strip at the bottom, both at 5. These two can share a distance because their
        // heights stay apart.
        f.BothSides(() =>
        {
            f.Use(look.Skin.Towards(Lips, 0.62));
            Stroke(f, 3, (0, Mouth - 0.0165, Upper + 0.003), (13, Mouth - 0.0125, Upper + 0.0045), (23, Mouth - 0.001, Upper + 0.006),
                (30, Upper + 0.004, Upper + 0.0065));
            f.Use(Lips.Towards(Pupil, 0.72));
            Stroke(f, 4, (0, Mouth - 0.0125, Upper), (12, Mouth - 0.009, Upper + 0.001), (21, Mouth + 0.001, Upper + 0.0025),
                (26, Upper + 0.0015, Upper + 0.004));
            f.Use(EyeWhite);
            Stroke(f, 5, (0, Mouth + 0.004, Upper), (12, Mouth + 0.005, Upper + 0.001), (21, Mouth + 0.009, Upper + 0.0025));
            f.Use(Lips.Lighter(36));
            Stroke(f, 5, (0, Mouth - 0.0115, Mouth - 0.005), (10, Mouth - 0.0085, Mouth - 0.0055));
        });
    }

    /// <summary>On the skin of a face, so many millimetres before it.</summary>
    private static Point On(double y, double degrees, double proud)
    {
        // Takes the first section at or above the height and the one below it, so the height must
        // be above 0.627 and at most 0.862; otherwise an index falls outside the array. The eyes
        // at 0.7505 lie between 0.715 and 0.755, with a share of 0.8875, which gives half a width
        // of 0.0782.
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
        const double Strands = 0.16;
        // This colour is for the cap alone, which every cut has, also below a hat. Short hair has
        // paler sides; the full colour is set again before the rest.
        f.Use(look.Cut == HairCut.Short ? look.Hair.Lighter(Clipped) : look.Hair);
        f.Loft(f.Coarse ? 12 : 18, new(0.735, -0.012, 0.07, 0.06, Tilt: 0.7),
            new(0.742, -0.014, 0.09, 0.079, Tilt: 0.75) { Folds = Strands },
            new(0.765, -0.012, 0.102, 0.084, Tilt: 0.64) { Folds = Strands },
            new(0.812, -0.01, 0.105, 0.086, Tilt: 0.36) { Folds = Strands },
            new(0.852, -0.008, 0.094, 0.077, Tilt: 0.14) { Folds = Strands },
            new(0.878, -0.006, 0.062, 0.05, Tilt: 0.05), new(0.889, -0.006, 0, 0));
        f.Use(look.Hair);
        // Fringe and Top are left out below a helmet or sun hat. Short and parted hair then match
        // no case and keep just the cap, while the other cuts still hang down behind.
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
    private static void Fringe(Form f) => f.Loft(f.Coarse ? 8 : 12, new(0.79, 0.086, 0.006, 0.026, -0.042),
        new(0.806, 0.086, 0.016, 0.042, -0.024), new(0.838, 0.072, 0.026, 0.053, -0.006), new(0.872, 0.044, 0.034, 0.045, 0.01),
        new(0.892, 0.02, 0.022, 0.022, 0.015));

    /// <summary>Thicker than the clipped sides, and brushed up in front.</summary>
    private static void Top(Form f) => f.Loft(f.Coarse ? 8 : 12, new(0.822, 0.088, 0.006, 0.034, 0.012),
        new(0.842, 0.084, 0.02, 0.052, 0.008), new(0.872, 0.054, 0.044, 0.06, 0.003), new(0.893, 0.024, 0.048, 0.046, -0.002),
        new(0.9, 0.01, 0, 0));

    /// <summary>
    /// A section given twice has its own ring for the surface on either side of that edge. The brim
    /// is shifted forward: it reaches 0.172 in front, but 0.12 behind.
    /// </summary>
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
        // Somebody whose coat has the colour of the skin gets a ribbon in that of the legs. It is
        // a few millimetres wider than the crown's foot, so that it shows outside the straw.
        f.Use(look.Coat == look.Skin ? look.Legs : look.Coat)
            .Loft(12, band.Grown(0.003) with { Y = 0.828 }, band.Grown(0.002) with { Y = 0.85 });
    }
}
