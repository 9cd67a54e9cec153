/*
 * Defines five unique pieces of cargo and the shapes of all but the crown. Each entry in Kinds
 * holds measures and a builder, which draws x along the length, y up and z across. Giraffe and
 * GiraffeAtPlay share GiraffeItself and differ in their slide; OpenPiano starts from Piano. These
 * two variants for play look their Good up in Goods.All, so it has to be there before they run.
 * Paint set by Use holds until the next Use, and a coarse form skips small parts, so the order of
 * calls and the early returns matter.
 */
using Kr.Content.Cargo;
using Kr.Content.World.Traffic;
using Kr.Sound;
using static Kr.Content.Modelling.Paints;
using static Kr.MachineSystem.KrMachineCategoryRank;

[assembly: Cargo<Treasures>]

namespace Kr.Content.Cargo;

/// <summary>Things that exist once, each in a mission of its own.</summary>
public sealed class Treasures : CargoFamily
{
    private static readonly Finish postYellow = SignGold.On(SurfaceKind.Paint) with { Glow = 0 };

    private static readonly Finish coat = new(0xD2962A, SurfaceKind.Wood);
    private static readonly Finish spots = new(0x86491F, SurfaceKind.Wood), hoof = ShopBrown.On(SurfaceKind.Wood);

    /// <summary>
    /// Kinds declares the two pieces under the names by which OpenPiano and GiraffeAtPlay look them
    /// up, so that cargo and scenery share one set of measures.
    /// </summary>
    private const string PianoCargo = "Cargo_Piano", GiraffeCargo = "Cargo_Giraffe";

    /// <summary>Where the giraffe's slide is steepest.</summary>
    internal static readonly Flat[] SlideAtPlay =
        [(-0.9, 2.5), (-1.4, 2.44), (-1.9, 2.16), (-2.4, 1.76), (-3.1, 1.2), (-3.7, 0.72), (-4.2, 0.38), (-4.7, 0.18), (-5.1, 0.13)];

    private const double TramFloor = 0.75;
    private const double TramSill = 1.55;
    private const double TramEaves = 2.75;
    /// <summary>
    /// Posts and benches are both spaced by this count, which keeps each bench between two posts.
    /// </summary>
    private const int TramWindows = 5;

    public override Good[] Kinds { get; } =
    [
        new("Cargo_PostVan", 1.8, 1.9, 4.2, PostVan) { Rank = Rank2, Tonnes = 1.3f, Sound = SoundMaterial.Metal },
        new(PianoCargo, 1.5, 1, 2.2, Piano) { Tonnes = 0.5f },
        new(GiraffeCargo, 2, 6, 3.6, Giraffe) { Rank = Rank4, Tonnes = 1.8f, IsUpright = true, Lug = (1.6, 0.12, 0.95) },
        new("Cargo_Tram", 2.3, 3.3, 10, Tram) { Rank = Rank4, Tonnes = 13, Sound = SoundMaterial.Metal },
        new(Goods.Crown, 3.5, 3.5, 3.5, Crown.Build) { Rank = Rank3, Tonnes = 3, Sound = SoundMaterial.Metal },
    ];

    /// <summary>Long buried: mud covers it up to the windows.</summary>
    private static void PostVan(Form f, Good g)
    {
        Car van = Car.Van;
        // The divisors 5.46, 2.4 and 2.3 fit the van to the Good's length, height and width: 4.2 /
        // 5.46 shrinks it to about 0.77 along x, while y gets 0.79 and z 0.78.
        double scale = g.Length / 5.46;
        Form body = new Form(f.Coarse).Soiled(0.9);
        van.Parked(body, postYellow);
        f.Within(System.Numerics.Matrix4x4.CreateScale((float)scale, (float)(g.Height / 2.4), (float)(g.Width / 2.3)), () => f.Copy(body));
        if (f.Coarse) return;
        f.Use(Wine.On(SurfaceKind.Paint));
        // The words go into f itself and so escape the scaling: 0.79 is a distance on the finished
        // piece and must be changed by hand if the width changes. The second side is the first
        // turned half round.
        foreach (double side in new[] { 0, 180 }) f.At((-0.7, 0, 0), () => f.Words("POST", (0, 1.25, 0.79), 0.34), yaw: side);
    }

    /// <summary>A grand piano with its lid closed; the keys look along -x.</summary>
    private static void Piano(Form f, Good g)
    {
        double length = g.Length / 2;
        double width = g.Width / 2;
        Finish black = CarBlack;
        Flat[] outline = PianoOutline(length, width);
        f.Use(black).Top(0.62, 0.94, 0, outline);
        f.Use(black.Lighter(8)).Top(0.95, g.Height - 0.01, 0, outline);
        f.Use(black).Block((-length, 0.62, -width), (0.3 - length, 0.72, width));
        f.BothSides(() => f.Block((-length, 0.72, width - 0.07), (0.3 - length, 0.86, width)));
        f.Use(FrameWhite).Block((0.04 - length, 0.72, 0.08 - width), (0.2 - length, 0.745, width - 0.08));
        foreach (var (x, z) in new[] { (0.35 - length, 0.2 - width), (0.35 - length, width - 0.2), (0.72 * length, 0.4 - width) })
        {
            f.Use(black).Cone((x, 0.06, z), (x, 0.62, z), 0.05, 0.08, 8);
            f.Use(SignGold.On(SurfaceKind.Steel) with { Glow = 0 }).Cylinder((x, 0, z - 0.02), (x, 0.07, z - 0.02), 0.035, 8);
        }
        if (f.Coarse) return;
        f.Use(CarBlack);
        // Leaving out the places with remainder 2 or 6 gives groups of two and three black keys.
        // The 36 places hold 26 keys, and with a width of 1.5 the last ends at 0.65, inside the
        // white strip's 0.67.
        for (int i = 0; i < 36; i++)
            if (i % 7 is not (2 or 6))
                f.Block((0.1 - length, 0.745, 0.115 - width + i * 0.0363), (0.2 - length, 0.757, 0.13 - width + i * 0.0363));
        f.Use(black).Beam((0.42 - length, 0.62, 0), (0.38 - length, 0.16, 0), 0.05)
            .Block((0.26 - length, 0.1, -0.14), (0.42 - length, 0.17, 0.14));
        f.Use(SignGold.On(SurfaceKind.Steel) with { Glow = 0 });
        foreach (double z in new[] { -0.08, 0, 0.08 }) f.Block((0.16 - length, 0.1, z - 0.018), (0.26 - length, 0.115, z + 0.018));
    }

    /// <summary>Polished mahogany, which one sees on the lid's inner side.</summary>
    private static readonly Finish veneer = new(0x64392A, SurfaceKind.Lacquer);

    /// <summary>From the keys along the straight side to the tail, and back along the curved one.</summary>
    private static Flat[] PianoOutline(double length, double width) =>
    [
        (0.28 - length, -width), (0.7 * length, -width), (0.92 * length, 0.12 - width), (length, 0.35 - width),
        (0.94 * length, 0.62 - width), (0.6 * length, 0.78 - width), (0.25 * length, 0.92 - width), (-0.1 * length, 0.85 * width),
        (-0.3 * length, width), (0.28 - length, width),
    ];

    /// <summary>As it is played: the lid is up, and opens towards +z.</summary>
    internal static void OpenPiano(Form f)
    {
        // The roll of the lid in degrees. The prop below is matched to it by hand: 0.73 m out from
        // the hinge, a lid at 48 degrees has risen 0.81 m, which is where the beam ends.
        const double Opened = -48;
        Good g = Goods.All[PianoCargo];
        double length = g.Length / 2;
        double width = g.Width / 2;
        Piano(f, g);
        f.Use(SignGold.On(SurfaceKind.Steel) with { Glow = 0 }).Top(g.Height - 0.01, g.Height, 0, (0.4 - length, 0.08 - width),
            (0.66 * length, 0.08 - width), (0.84 * length, 0.5 - width), (0, 0.6 * width), (0.4 - length, 0.8 * width));
        // The outline is moved by width so that its straight side lies at z = 0 and the lid turns
        // about that edge, which At puts back at -width. Unmoved, it would swing about its middle.
        // The veneer is an outline with 5 cm less in both half measures, on the lid's lower side.
        f.At((0, g.Height + 0.01, -width),
            () => f.Use(CarBlack).Top(0, 0.03, 0, Contour.Moved(0, width, PianoOutline(length, width)))
                .Use(veneer).Top(-0.006, 0, 0, Contour.Moved(0, width, PianoOutline(length - 0.05, width - 0.05))), roll: Opened);
        f.Use(CarBlack).Beam((-0.2, g.Height, 0.7 * width), (-0.2, g.Height + 0.82, -0.02), 0.03);
    }

    // A giraffe for a playground: children climb up its neck and slide down its back. It looks along +x.

    /// <summary>On the way, its slide is folded up.</summary>
    private static void Giraffe(Form f, Good g)
    {
        GiraffeItself(f, g);
        // Two points make a straight slide. With a length of 3.6 it ends at x = -1.7, still above
        // the base, which reaches to -1.8.
        Slide(f, (-1, 2.48), (0.1 - g.Length / 2, 0.35));
    }

    /// <summary>
    /// Where children play with it, the slide reaches far out behind it. Its end is 5.1 m from the origin, a
    /// hand's breadth above the ground.
    /// </summary>
    internal static void GiraffeAtPlay(Form f)
    {
        GiraffeItself(f, Goods.All[GiraffeCargo]);
        Slide(f, SlideAtPlay);
        // Both stands are placed by hand on the course of SlideAtPlay: its line from (-2.4, 1.76)
        // to (-3.1, 1.2) passes (-2.5, 1.68). If that course changes, they have to move with it.
        SlideStand(f, (-2.5, 1.68));
        SlideStand(f, (-3.9, 0.57));
    }

    /// <summary>Two posts below the slide, on which its trough lies, and a bar between them.</summary>
    private static void SlideStand(Form f, Flat slide)
    {
        // At 0.17 from the middle the trough's underside is about 5 mm above slide.Y, so posts
        // that end 0.02 above it reach into the trough's wall but not through it.
        const double Aside = 0.17, Thick = 0.09, Bar = 0.22;
        f.Use(WoodPale).Beam((slide.X, slide.Y - Bar, -Aside), (slide.X, slide.Y - Bar, Aside), 0.06)
            .BothSides(() => f.Beam((slide.X, 0, Aside), (slide.X, slide.Y + 0.02, Aside), Thick));
    }

    /// <summary>Metres from the middle to that of the neck's upper end.</summary>
    private const double Neck = 1.2;

    private static void GiraffeItself(Form f, Good g)
    {
        double length = g.Length / 2;
        double width = g.Width / 2;
        f.Use(WoodPale).Box((-length, 0, -width), (length, 0.12, width), 0.02);
        f.BothSides(() =>
        {
            Flank(f, g.Height);
            f.Use(hoof);
            foreach (double x in new[] { -0.74, 0.71 }) f.Box((x - 0.14, 0.12, 0.28), (x + 0.14, 0.3, 0.44), 0.03);
        });
        f.Use(coat).Box((-0.95, 2.2, -0.32), (0.9, 2.5, 0.32), 0.05);
        // Head draws itself looking along +x with the neck near x = 0, so the turn happens about
        // the neck's upper end. As 112 degrees is more than a right angle, the nose points partly
        // back towards the slide.
        f.At((Neck, 0, 0), () => Head(f, g), yaw: -112);
        Ladder(f, g.Height);
        Tail(f);
    }

    /// <summary>Legs, body and neck of one side, cut out of one thick board, with a mane along the neck.</summary>
    private static void Flank(Form f, double height)
    {
        // One closed outline: from the hind foot along the belly, round the forefoot, up the
        // neck's front, down its nape and over the back. Only the two corners at the neck's upper
        // end follow height, so a taller giraffe gets a longer neck on the same legs and body.
        f.Use(coat).Side(0.3, 0.42, 0.02, Contour.Round(0.3, f.Coarse ? 1 : 5,
            (-0.85, 0.12), (-0.64, 0.12), (-0.68, 1.1), (-0.5, 1.65), (-0.36, 2.16), (0.12, 2.08), (0.5, 1.9), (0.6, 1.2), (0.61, 0.12),
            (0.81, 0.12), (0.83, 1.2), (1.02, 1.95), (1.1, 2.5), (1.2, 3.4), (1.42, height - 0.9), (1.04, height - 0.85), (0.82, 4),
            (0.5, 3.3), (0.15, 3.06), (-0.6, 2.88), (-1.02, 2.74), (-1.13, 2.4), (-1.02, 1.7), (-0.86, 1.15)));
        if (f.Coarse) return;
        f.Use(hoof).Side(0.32, 0.4, 0.01, (0.5, 3.28), (0.82, 3.98), (1.04, height - 0.87), (0.93, height - 0.83), (0.71, 4.02),
            (0.39, 3.32));
        var dice = new Dice(5);
        foreach (var (x, y, size) in new[]
        {
            (-0.9, 2.5, 0.17), (-0.86, 2.07, 0.17), (-0.52, 2.62, 0.18), (-0.53, 2.2, 0.17), (-0.13, 2.72, 0.17), (-0.14, 2.32, 0.16),
            (0.24, 2.84, 0.17), (0.25, 2.43, 0.18), (0.6, 3.06, 0.16), (0.63, 2.65, 0.18), (0.62, 2.22, 0.17), (0.95, 2.42, 0.1),
            (0.95, 2.9, 0.14), (0.8, 3.42, 0.15), (1.06, 3.33, 0.1), (0.98, 3.78, 0.14), (1.1, 4.13, 0.13), (1.08, 4.45, 0.11),
            (1.22, 4.7, 0.11), (-0.76, 1.65, 0.12), (-0.76, 1.3, 0.07), (0.78, 1.8, 0.12), (0.72, 1.47, 0.09), (0.72, 1.2, 0.07),
        })
        {
            const int Corners = 7;
            // Drawn once for the whole patch, as a part of the angle between two corners: values
            // up to 1, or 360 / 7 degrees, cover every way a regular figure of seven corners can
            // lie.
            double turn = dice.Between(0, 1);
            // The array is filled at once, so each corner draws its distance once, before the next
            // patch draws its turn.
            Flat[] patch = [.. Enumerable.Range(0, Corners).Select(i =>
            {
                (double sin, double cos) = Math.SinCos((i + turn) * Math.Tau / Corners);
                double away = size * dice.Between(0.88, 1.16);
                return new Flat(x + away * cos, y + away * sin);
            })];
            f.Use(spots).Face(0.424, false, Contour.Round(0.05, 2, patch));
        }
    }

    /// <summary>
    /// It tapers to a soft muzzle, and the ears stand out to both sides. It looks back over the shoulder at those on the slide.
    /// </summary>
    private static void Head(Form f, Good g)
    {
        const double Nose = 0.62;
        double top = g.Height - 0.35;
        f.Use(coat).Side(-0.2, 0.2, 0.06, Contour.Round(0.1, f.Coarse ? 1 : 4, (-0.2, top - 0.85), (0.22, top - 0.78), (0.32, top - 0.56),
            (Nose - 0.04, top - 0.52), (Nose, top - 0.3), (0.3, top - 0.08), (0.08, top), (-0.15, top - 0.04)));
        f.BothSides(() =>
        {
            f.Use(hoof).Limb(8, ((-0.03, top - 0.04, 0.09), 0.03), ((-0.08, g.Height - 0.1, 0.12), 0.03))
                .Cylinder((-0.08, g.Height - 0.13, 0.12), (-0.08, g.Height, 0.12), 0.055, 10, 0.02);
            f.Use(coat).Limb(8, ((-0.12, top - 0.14, 0.17), 0.03), ((-0.16, top - 0.12, 0.33), 0.085), ((-0.22, top - 0.02, 0.52), 0.015));
        });
        if (f.Coarse) return;
        // Eye, pupil and nostril are discs that stand out from the head's side at 0.2 by different
        // amounts, to 0.212, 0.22 and 0.206, so that the pupil covers the white and none lies
        // flush with the wood.
        f.BothSides(() => f.Use(FrameWhite).Cylinder((0.2, top - 0.22, 0.19), (0.2, top - 0.22, 0.212), 0.062, 14, 0)
            .Use(CarBlack).Cylinder((0.215, top - 0.22, 0.2), (0.215, top - 0.22, 0.22), 0.038, 12, 0)
            .Cylinder((Nose - 0.1, top - 0.32, 0.19), (Nose - 0.1, top - 0.32, 0.206), 0.02, 8, 0)
            .Tube(0.01, 0.02, (Nose - 0.03, top - 0.43, 0.2), (Nose - 0.14, top - 0.46, 0.203), (Nose - 0.24, top - 0.41, 0.203)));
    }

    /// <summary>Beside the slide.</summary>
    private static void Tail(Form f) => f.Use(coat).Limb(6, ((-1.08, 2.6, 0.36), 0.035), ((-1.22, 2.35, 0.38), 0.025),
        ((-1.24, 1.95, 0.38), 0.02)).Use(hoof).Limb(8, ((-1.24, 1.98, 0.38), 0.02), ((-1.25, 1.8, 0.38), 0.055),
        ((-1.23, 1.58, 0.38), 0.01));

    /// <summary>Rungs between the two boards of the neck.</summary>
    private static void Ladder(Form f, double height)
    {
        f.Use(DrovikRed);
        for (double y = 2.75; y < height - 1.1; y += 0.3)
        {
            double x = 0.95 + 0.12 * (y - 2.5);
            f.Cylinder((x, y, -0.34), (x, y, 0.34), 0.025, 8, 0);
        }
    }

    /// <summary>
    /// Turns the points of a course into a curved trough: it adds points between them, makes a Rib
    /// at each and joins the ribs. The course has to run towards -x, since its order is reversed
    /// before the ribs are joined.
    /// </summary>
    private static void Slide(Form f, params Flat[] course)
    {
        const int Steps = 6;
        // Each stretch gives the points for shares 0 to 5/6, so the course's last point is added
        // by itself. Nine points make 49 ribs, two make 7.
        Flat[] soft = [.. from i in Enumerable.Range(0, course.Length - 1)
                          from step in Enumerable.Range(0, Steps)
                          select Between(i, (double)step / Steps), course[^1]];
        Finish paint = ShopRed.Lighter(18).On(SurfaceKind.Lacquer);
        f.Loft([.. soft.Reverse().Select(Rib)], (_, _) => paint); // ribs follow each other towards +x

        // Through all points without a corner.
        Flat Between(int i, double share)
        {
            // The first and last stretch lack a neighbour on one side; the end point itself takes
            // its place, which keeps the index in range.
            Flat before = course[Math.Max(0, i - 1)], from = course[i], to = course[i + 1];
            Flat after = course[Math.Min(course.Length - 1, i + 2)];
            return (Soft(before.X, from.X, to.X, after.X, share), Soft(before.Y, from.Y, to.Y, after.Y, share));
        }

        // A cubic that starts at from and ends at to. Its slope is (to - before) / 2 at the start
        // and (after - from) / 2 at the end, so two stretches share one slope where they meet.
        // From 2.44 to 2.16, with 2.5 before and 1.76 after, the middle is about 2.321 and not
        // 2.3.
        static double Soft(double before, double from, double to, double after, double t) => from + t / 2 * (to - before
            + t * (2 * before - 5 * from + 4 * to - after + t * (3 * (from - to) + after - before)));
    }

    /// <summary>A trough with a rounded bottom and thick edges, seen along the slide; a point twice is an edge.</summary>
    private static Point[] Rib(Flat at)
    {
        // Half and Wall measure the middle of the wall. Thick is added for the outside and taken
        // off for the inside, so at.Y lies midway in a bottom 7 cm thick.
        const double Half = 0.27, Thick = 0.035, Wall = 0.2;
        Point On(double turn, double half, double deep) => (at.X, at.Y + Wall - deep * Math.Sin(turn), -half * Math.Cos(turn));
        double[] turns = [.. Enumerable.Range(0, 9).Select(static i => Math.PI * i / 8)];
        Point[] outside = [.. turns.Select(turn => On(turn, Half + Thick, Wall + Thick))],
            inside = [.. turns.Reverse().Select(turn => On(turn, Half - Thick, Wall - Thick))];
        // Goes round under the trough and back along its inner side, gives the four corners of the
        // rims twice and ends at its first point, which makes 22 points for each rib.
        return [.. outside, outside[^1], inside[0], .. inside, inside[^1], outside[0]];
    }

    // The city's oldest tram: two axles, open platforms at both ends, a clerestory roof.

    private static void Tram(Form f, Good g)
    {
        double length = g.Length / 2;
        double width = g.Width / 2;
        double saloon = length - 1.5;
        f.Use(OstrinBlack).Block((0.2 - length, 0.5, -0.75), (length - 0.2, TramFloor, 0.75));
        f.BothSides(() => TramTruck(f, saloon));
        f.Use(FrameDark).Block((-saloon, TramFloor, 0.2 - width), (saloon, TramFloor + 0.04, width - 0.2));
        f.BothSides(() => TramSide(f, saloon, width));
        if (!f.Coarse) TramSeats(f, saloon, width);
        foreach (int end in new[] { -1, 1 }) f.At((0, 0, 0), () => TramEnd(f, length, width, saloon), yaw: end > 0 ? 0 : 180);
        TramRoof(f, g);
    }

    /// <summary>One side of what it runs on: two spoked wheels in a frame, each below a spring of steel leaves.</summary>
    private static void TramTruck(Form f, double saloon)
    {
        // The wheel's widest part has a radius of Tyre + 0.03, which equals the axle's height of
        // 0.37, so it just touches y = 0.
        const double Axle = 0.37, Tyre = 0.34, Rail = 0.6, Frame = 0.84;
        foreach (double x in new[] { -1.5, 1.5 })
        {
            f.Use(WornSteel).Lathe((x, Axle, Rail), (x, Axle, 2), f.Coarse ? 12 : 28, (0, Tyre + 0.03), (0.03, Tyre + 0.03), (0.04, Tyre),
                (0.13, Tyre), (0.13, Tyre - 0.07), (0.05, Tyre - 0.08)).Cylinder((x, Axle, Rail), (x, Axle, Frame + 0.02), 0.07, 12, 0.01);
            f.Use(OstrinBlack).Box((x - 0.12, Axle - 0.13, Frame - 0.06), (x + 0.12, Axle + 0.14, Frame + 0.09), 0.03);
            if (f.Coarse) continue;
            // Each bar crosses the whole wheel, so four bars 45 degrees apart show as eight
            // spokes. Their ends, 0.28 from the axle, are sunk into the rim.
            for (int i = 0; i < 4; i++) f.At((x, Axle, 0), () =>
                f.Box((0.06 - Tyre, -0.022, Rail + 0.05), (Tyre - 0.06, 0.022, Rail + 0.09), 0), pitch: i * 45);
            // Each leaf is 0.2 shorter and 0.035 lower than the one above, so the lengths go from
            // 1.0 down to 0.4. The lowest ends at 0.515, just above the axle box at 0.51.
            for (int leaf = 0; leaf < 4; leaf++)
                f.Use(WornSteel.Lighter(-20)).Box((x - 0.5 + leaf * 0.1, 0.62 - leaf * 0.035, Frame - 0.03),
                    (x + 0.5 - leaf * 0.1, 0.65 - leaf * 0.035, Frame + 0.05), 0);
        }
        f.Use(OstrinBlack).Box((-2.25, 0.4, Frame - 0.04), (2.25, 0.48, Frame + 0.02), 0.01)
            .Beam((-saloon, 0.5, Frame), (-2.2, 0.44, Frame), 0.05).Beam((2.2, 0.44, Frame), (saloon, 0.5, Frame), 0.05);
    }

    /// <summary>Its windows are let down: one sees who rides in it.</summary>
    private static void TramSide(Form f, double saloon, double width)
    {
        // Glass fills only the part above this height; between the strip on the sill and the bar
        // below the glass, the side stays open.
        const double Toplight = TramEaves - 0.34;
        f.Use(Wine.On(SurfaceKind.Paint)).Block((-saloon, TramFloor - 0.12, width - 0.06), (saloon, TramSill, width));
        f.Use(QuistCream).Block((-saloon, TramSill, width - 0.07), (saloon, TramSill + 0.1, width + 0.01));
        f.Block((-saloon, TramEaves - 0.16, width - 0.06), (saloon, TramEaves, width));
        f.Block((-saloon, Toplight - 0.04, width - 0.06), (saloon, Toplight, width));
        f.Use(CarGlass).Block((0.02 - saloon, Toplight, width - 0.05), (saloon - 0.02, TramEaves - 0.1, width - 0.03));
        f.Use(QuistCream);
        for (int i = 0; i <= TramWindows; i++)
        {
            double x = double.Lerp(-saloon, saloon - 0.1, (double)i / TramWindows);
            f.Block((x, TramSill, width - 0.07), (x + 0.1, TramEaves, width));
        }
        if (f.Coarse) return;
        f.Use(SignGold.On(SurfaceKind.Paint) with { Glow = 0 })
            .Sheet(0.1 - saloon, TramFloor + 0.05, saloon - 0.1, TramFloor + 0.08, width + 0.003);
        f.Sheet(0.1 - saloon, TramSill - 0.1, saloon - 0.1, TramSill - 0.07, width + 0.003);
        f.At((0, 1.09, width), () => TramNumber(f, 0.42));
    }

    /// <summary>In a ring of gold, facing +z.</summary>
    private static void TramNumber(Form f, double radius)
    {
        // Three layers, each a few millimetres further out than the last. The white disc has 0.9
        // of the radius and so leaves the ring, 0.042 wide for a radius of 0.42.
        f.Use(SignGold.On(SurfaceKind.Paint) with { Glow = 0 }).Cylinder((0, 0, 0), (0, 0, 0.012), radius, 28, 0);
        f.Use(FrameWhite).Cylinder((0, 0, 0.004), (0, 0, 0.018), radius * 0.9, 28, 0);
        f.Use(Wine.On(SurfaceKind.Paint)).Words("1", (0, 0, 0.022), radius * 1.35);
    }

    /// <summary>A bench at each window. Their backs stand towards +x.</summary>
    private static void TramSeats(Form f, double saloon, double width)
    {
        const double Aisle = 0.25;
        for (int i = 0; i < TramWindows; i++)
        {
            // The half step puts each bench in the middle of its fifth of the saloon: at -2.8,
            // -1.4, 0, 1.4 and 2.8 when saloon is 3.5.
            double x = double.Lerp(-saloon, saloon, (i + 0.5) / TramWindows);
            f.Use(Larch).BothSides(() => f.Block((x - 0.2, TramFloor + 0.4, Aisle), (x + 0.2, TramFloor + 0.46, width - 0.08))
                .Block((x + 0.2, TramFloor + 0.4, Aisle), (x + 0.24, TramFloor + 0.95, width - 0.08)));
        }
    }

    /// <summary>The driver's platform at the end towards +x.</summary>
    private static void TramEnd(Form f, double length, double width, double saloon)
    {
        double tip = length - 0.08; // the lamp stands out
        Flat[] dash = Bow(0);
        f.Use(OstrinBlack).Top(0.55, 0.66, 0.01, [(saloon, 0.35 - width), .. dash, (saloon, width - 0.35)]);
        f.Box((tip - 0.06, 0.5, -0.5), (tip + 0.03, 0.62, 0.5), 0.03);
        // Follows the outer edge and comes back along an inner one, reversed so that the outline
        // does not cross itself: a wall 5 cm thick. The rail on it is made likewise, from 2 cm
        // outside to 8 cm inside.
        f.Use(Wine.On(SurfaceKind.Paint)).Top(0.66, TramSill, 0, [.. dash, .. Bow(0.05).Reverse()]);
        f.Use(QuistCream).Top(TramSill, TramSill + 0.05, 0, [.. Bow(-0.02), .. Bow(0.08).Reverse()]);
        f.Use(Wine.On(SurfaceKind.Paint)).Block((saloon - 0.05, TramFloor + 0.01, 0.02 - width), (saloon + 0.005, TramSill, width - 0.02));
        f.Use(CarGlass).Block((saloon - 0.04, TramSill, 0.08 - width), (saloon - 0.01, TramEaves, width - 0.08));
        f.Use(QuistCream).BothSides(() => f.Beam((length - 0.36, TramSill, width - 0.38), (length - 0.36, TramEaves, width - 0.38), 0.07));
        f.Beam((tip - 0.03, TramSill, 0), (tip - 0.03, TramEaves, 0), 0.06);
        if (f.Coarse) return;
        f.Use(SignGold.On(SurfaceKind.Steel) with { Glow = 0 })
            .Cylinder((length - 0.3, TramSill, 0.3), (length - 0.3, TramSill + 0.12, 0.3), 0.07, 10);
        f.Cone((tip - 0.04, 1.05, 0), (tip + 0.09, 1.05, 0), 0.09, 0.16, 18, 0.01).Use(Paints.Bulb)
            .Cylinder((tip + 0.08, 1.05, 0), (tip + 0.096, 1.05, 0), 0.13, 16, 0);
        f.At((length - 0.5, TramEaves + 0.34, 0), () => TramNumber(f, 0.2), yaw: 90);

        // The platform's round end, so many metres inside of its outer edge.
        Flat[] Bow(double inside) => [.. Enumerable.Range(0, f.Coarse ? 5 : 13).Select(i =>
        {
            (double sin, double cos) = Math.SinCos(Math.PI * (i / (f.Coarse ? 4.0 : 12) - 0.5));
            // The angle runs from -90 to 90 degrees, so with a half width of 1.15 the outer edge
            // starts at z = -0.8 and ends at 0.8, level with the floor's corners at the saloon.
            return new Flat(tip - 0.62 + (0.62 - inside) * cos, (width - 0.35 - inside) * sin);
        })];
    }

    private static void TramRoof(Form f, Good g)
    {
        double length = g.Length / 2;
        double width = g.Width / 2;
        f.Use(FrameWhite.Lighter(-16)).Top(TramEaves, TramEaves + 0.16, 0.06,
            (0.1 - length, 0), (0.3 - length, 0.45 - width), (1.2 - length, -width), (length - 1.2, -width), (length - 0.3, 0.45 - width),
            (length - 0.1, 0), (length - 0.3, width - 0.45), (length - 1.2, width), (1.2 - length, width), (0.3 - length, width - 0.45));
        // The clerestory starts 2 cm inside the roof, and its cover 2 cm inside the clerestory, so
        // that no gap opens. Both end by the Good's height, so a higher tram only gets a taller
        // clerestory.
        f.Use(QuistCream).Box((1.2 - length, TramEaves + 0.14, -0.6), (length - 1.2, g.Height - 0.18, 0.6), 0.04);
        f.Use(FrameWhite.Lighter(-16)).Box((1 - length, g.Height - 0.2, -0.7), (length - 1, g.Height - 0.1, 0.7), 0.04);
        if (f.Coarse) return;
        f.Use(WornSteel).Tube(0.025, 0.05, (-0.6, g.Height - 0.1, 0), (-0.2, g.Height - 0.03, 0), (2.6, g.Height - 0.01, 0));
    }
}
