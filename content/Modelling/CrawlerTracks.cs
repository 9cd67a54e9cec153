/*
 * Builds the running gear of a tracked machine from a few measures. AddTracks draws the sprocket,
 * the idler and one shoe, lays copies of the shoe round a path, and gives these same forms to both
 * sides; Frame alone is drawn anew for each side, because it is mirrored. The path has to come
 * before the shoe, whose length is taken from the spacing of its places.
 */
namespace Kr.Content.Modelling;

/// <summary>Measures of one track; see <see cref="CrawlerTracks.AddTracks"/>.</summary>
public readonly record struct TrackSize(double Length, double Height, double Shoe, int Shoes, int Grousers = 3);

/// <summary>Tracks: a frame with rollers, a sprocket behind, an idler in front, and shoes that run round them.</summary>
public static class CrawlerTracks
{
    /// <summary>
    /// Adds "TrackLeft" and "TrackRight", half a gauge from the middle, with the turning parts "TrackLeftSprocket", "TrackLeftIdler"
    /// and so on. Their origins lie on the ground.
    /// </summary>
    /// <param name="scale">Of all measures: the details are drawn for tracks a good metre high.</param>
    /// <param name="pair">Begins the names, for machines with more than one pair.</param>
    public static void AddTracks(this Model model, Part parent, double gauge, TrackSize size, Finish paint, double x = 0, double ground = 0,
        double scale = 1, string pair = "Track")
    {
        double half = size.Length / 2 - size.Height / 2, axle = size.Height / 2, r = axle - 0.055;
        // The shoe gets no size here: Lay copies it into the belt, whose form has the size
        // already, so it would count twice.
        Form sprocket = NewForm(), idler = NewForm(), belt = NewForm(), shoe = new(model.Coarse);
        Sprocket(sprocket, r - 0.10, paint);
        Idler(idler, r - 0.10);
        // The middle two circles reach down to 0.055, the sprocket's to axle - (r - 0.01) = 0.065
        // and the idler's to 0.075, so the track rises slightly towards both ends.
        var places = Belt.Around(size.Shoes, 0.035, (-half, axle, r - 0.01), (-half + 0.35, 0.055 + r * 0.9, r * 0.9),
            (half - 0.35, 0.055 + r * 0.9, r * 0.9), (half, axle, r - 0.02));
        // The first gap stands for all, so there must be two places or more. At 0.97 of it, each
        // shoe leaves a slit.
        double pitch = Vector2.Distance(places[0].At, places[1].At);
        Shoe(shoe, pitch * 0.97, size.Shoe / 2, size.Grousers);
        belt.Lay(shoe, places);

        foreach (var (name, side) in new[] { (pair + "Left", -1), (pair + "Right", 1) })
        {
            Part frame = model.Add(name, parent, (x, ground, side * gauge / 2 * scale), NewForm());
            // Frame is drawn for the right, with its final drive at negative z, towards the
            // machine. A side of -1 flips that for the left.
            frame.Form.Within(Matrix4x4.CreateScale(1, 1, side), () => Frame(frame.Form, size, half, axle, paint));
            Part behind = model.Add(name + "Sprocket", frame, (-half * scale, axle * scale, 0), sprocket, spins: true);
            Part ahead = model.Add(name + "Idler", frame, (half * scale, axle * scale, 0), idler, spins: true);
            // Lengths for the belt need the model's size as well, while the places given to Add
            // above take only the scale.
            float all = (float)(model.Size * scale), radius = (float)r * all;
            model.AddBelt(name + "Belt", frame, belt, new((float)pitch * all, [(behind, radius), (ahead, radius)]));
        }

        Form NewForm() => new(model.Coarse, model.Size * scale);
    }

    /// <summary>
    /// Here y = 0 is the belt's line: ribs stand outwards, guide horns point inwards, and `w` is
    /// half the width.
    /// </summary>
    private static void Shoe(Form f, double pitch, double w, int grousers)
    {
        f.Soiled(0.5).Use(Paints.TrackSteel).Box((-pitch / 2, 0, -w), (pitch / 2, 0.016, w), 0);
        if (f.Coarse) return;
        // Only 1 gives the single tall rib; any other number, even 2, gives three low ones.
        double[] ribs = grousers == 1 ? [-0.42] : [-0.44, 0, 0.42];
        double rise = grousers == 1 ? 0.075 : 0.046;
        foreach (double x in ribs)
            f.Side(-w, w, 0, (x * pitch - 0.012, 0.012), (x * pitch + 0.012, 0.012), (x * pitch + 0.006, rise), (x * pitch - 0.006, rise));
        f.BothSides(() =>
        {
            // The horns span 1.1 of a shoe, or 1.1 * 0.97 = 1.067 of the spacing, so neighbours
            // overlap without a gap.
            f.Side(0.05, 0.105, 0, (-pitch * 0.55, 0), (-pitch * 0.55, -0.07), (-pitch * 0.3, -0.105), (pitch * 0.3, -0.105),
                (pitch * 0.55, -0.07), (pitch * 0.55, 0));
            foreach (double x in new[] { -0.25, 0.25 }) f.Cylinder((x * pitch, 0.014, 0.14), (x * pitch, 0.032, 0.14), 0.014, 6, 0);
        });
    }

    private static void Sprocket(Form f, double r, Finish paint)
    {
        const int Teeth = 21;
        var rim = new Flat[Teeth * 4];
        for (int i = 0; i < rim.Length; i++)
        {
            // Four points make a tooth: two at its tip, then two in the gap.
            double angle = (i + 0.5) * Math.Tau / rim.Length, q = r + (i % 4 is 0 or 1 ? 0.035 : -0.03);
            rim[i] = (q * Math.Cos(angle), q * Math.Sin(angle));
        }
        f.Use(paint).Side(-0.035, 0.035, 0.005, rim);
        f.Lathe((0, 0, -0.16), (0, 0, 0.16), 24, (0, 0), (0, r * 0.55), (0.05, r * 0.66), (0.27, r * 0.66), (0.32, r * 0.55), (0.32, 0));
        f.BoltRing(r * 0.5, 12, -0.18, 0.18, 0.016);
    }

    /// <summary>
    /// The profile mirrors itself about 0.09, which is z = 0, so one idler fits both sides; change
    /// both halves together.
    /// </summary>
    private static void Idler(Form f, double r) =>
        f.Use(Paints.TrackSteel).Lathe((0, 0, -0.09), (0, 0, 0.09), 28, (0.02, 0), (0.02, r * 0.3),
            (0.05, r * 0.35), (0.05, r * 0.8), (0, r * 0.86), (0, r), (0.05, r), (0.055, r + 0.04), (0.125, r + 0.04), (0.13, r), (0.18, r),
            (0.18, r * 0.86), (0.13, r * 0.8), (0.13, r * 0.35), (0.16, r * 0.3), (0.16, 0));

    private static void Frame(Form f, TrackSize size, double half, double axle, Finish paint)
    {
        double height = size.Height;
        int rollers = (int)(size.Length / 0.56);
        for (int i = 0; i < rollers; i++)
        {
            // Spreads the rollers evenly between the axles, which takes at least two. Length 4 and
            // height 1 give 7, from -1.08 to 1.08 in steps of 0.36.
            double x = -half + 0.42 + i * (2 * half - 0.84) / (rollers - 1);
            f.Use(Paints.TrackSteel)
                .Lathe((x, 0.235, -0.17), (x, 0.235, 0.17), 14, (0, 0), (0, 0.07), (0.04, 0.075), (0.05, 0.115), (0.08, 0.115),
                    (0.09, 0.085), (0.25, 0.085), (0.26, 0.115), (0.29, 0.115), (0.3, 0.075), (0.34, 0.07), (0.34, 0));
        }
        foreach (double x in new[] { -half * 0.4, half * 0.4 })
        {
            f.Use(Paints.TrackSteel).Cylinder((x, height - 0.235, -0.12), (x, height - 0.235, 0.12), 0.07, 14);
            // The bracket's foot sinks into the frame below, whose top is at 0.68 of the height,
            // for heights up to about 1.31.
            f.Use(paint).Box((x - 0.05, height - 0.42, -0.1), (x + 0.05, height - 0.25, 0.1));
        }
        // The shoulder at 0.52 stays below the top only if the height exceeds 0.77; use the scale
        // for smaller tracks.
        f.Use(paint).Front(-half + 0.42, half - 0.48, 0.02, (-0.22, 0.30), (0.22, 0.30), (0.22, 0.52), (0.13, height * 0.68),
            (-0.13, height * 0.68), (-0.22, 0.52));
        // Final drive and the fork that holds the idler
        f.Cylinder((-half, axle, -0.30), (-half, axle, -0.10), 0.24, 20, 0.03);
        f.BothSides(() =>
        {
            // The plates start at 0.11, clear of the idler, which ends at 0.09.
            f.Side(0.11, 0.17, 0.01, (half - 0.62, 0.36), (half + 0.09, axle - 0.09), (half + 0.09, axle + 0.09),
                (half - 0.62, height * 0.64));
            f.Side(0.11, 0.17, 0.01, (-half + 0.62, 0.36), (-half - 0.05, axle - 0.12), (-half - 0.05, axle + 0.12),
                (-half + 0.62, height * 0.64));
            f.Side(0.175, 0.2, 0.006, (-half + 0.5, 0.17), (half - 0.5, 0.17), (half - 0.6, 0.32), (-half + 0.6, 0.32));
        });
    }
}
