using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>The pool on a hotel's roof, with a bar under palms. The deck is the ground here; the street lies towards +z.</summary>
internal static class RoofPool
{
    /// <summary>The water's edges.</summary>
    private const double Half = 5, Near = 6.6, Far = 0.8;

    public static void Build(Form f)
    {
        Water(f);
        Bathers(f);
        Board(f);
        Slide(f);
        f.At((6.6, 0, -6.3), () => Bar(f));
        Name(f);
        f.At((-8, 0, -5.6), () => Gatherings.Cafe(f, 6, 3, ShopRed));
        foreach (var (x, z) in new[] { (-9.6, 8), (9.6, 8), (-6.6, -0.7), (6.6, -0.7), (-9.8, -8.4), (9.9, -3.2) })
            f.At((x, 0, z), () => Palm(f, (int)(x + z * 3)));
        foreach (double x in new[] { -10.6, 10.6 })
        {
            foreach (double z in new[] { -5.6, 1.4, 8.9 }) f.At((x, 0, z), () => Lights.Post(f, 3));
            Lights.Festoon(f, (x, 3, -5.6), (x, 3, 1.4), 0.5);
            Lights.Festoon(f, (x, 3, 1.4), (x, 3, 8.9), 0.5);
        }
        Lights.Festoon(f, (-10.6, 3, -5.6), (10.6, 3, -5.6), 0.5);
    }

    /// <summary>From the shallow end on the left it grows deeper and bluer.</summary>
    private static void Water(Form f)
    {
        f.Use(tiles).Block((-Half, Floor - 0.02, Far), (Half, Floor, Near)).Use(FrameWhite);
        Round(-Half - Coping, Half + Coping, Far - Coping, Near + Coping, (x, z, right, front) =>
            f.Block((x, Floor, z), (right, 0.08, front)), wall: 0);
        f.Moving(Ebbs, Surface);
        foreach (double x in new[] { -2.5, 2.5 }) f.Light((x, 0.15, Far + 0.1), (x, 0, (Far + Near) / 2)); // lamps in its wall
    }

    private const double Coping = 0.45, Level = 0.04, Floor = -1.08;

    private static readonly Finish tiles = new(0x9CC6CA, SurfaceKind.Plastic);

    /// <summary>Lays something round the pool in up to four pieces, so that it stays open.</summary>
    /// <param name="lay">From a left and far corner to a right and near one.</param>
    /// <param name="wall">Metres that are left for the pool's own wall.</param>
    public static void Round(double left, double right, double far, double near, Action<double, double, double, double> lay,
        double wall = Coping / 2)
    {
        double side = Half + wall, back = Far - wall, front = Near + wall;
        Lay(left, far, right, Math.Min(near, back));
        Lay(left, Math.Max(far, front), right, near);
        Lay(left, Math.Max(far, back), -side, Math.Min(near, front));
        Lay(side, Math.Max(far, back), right, Math.Min(near, front));

        void Lay(double x, double z, double toX, double toZ)
        {
            if (toX > x && toZ > z) lay(x, z, toX, toZ);
        }
    }

    /// <summary>Most of the water leaves with the splash. In an hour it has been filled up again.</summary>
    private static (Vector3 Place, Quaternion Turn)? Ebbs(double seconds)
    {
        const double Falls = 0.6, Quick = 0.5, Fills = 60, Filled = 75;
        double share = Motions.Eased(seconds, Flops + 0.1, Flops + 0.1 + Quick) - Motions.Eased(seconds, Fills, Filled);
        return (new(0, (float)(-Falls * share), 0), Quaternion.Identity);
    }

    private static void Surface(Form f)
    {
        int columns = f.Coarse ? 10 : 60, rows = f.Coarse ? 6 : 36;
        Point Ripple(double x, double z) =>
            (x, Level + 0.012 * Math.Sin(x * 2.7 + 1.6 * Math.Sin(z * 1.3)) + 0.01 * Math.Sin(z * 3.9 - x * 1.1), z);
        f.Loft([.. Enumerable.Range(0, rows + 1).Select(row => Enumerable.Range(0, columns + 1).Select(column =>
            Ripple(double.Lerp(-Half, Half, (double)column / columns), double.Lerp(Far, Near, (double)row / rows))).ToArray())],
            (_, column) => shallow.Towards(deep, Math.Clamp(1.25 * column / columns - 0.1, 0, 1)));
        f.Use(shallow).Foam((-3, Level + 0.03, 2), 0.9, 0.9, 0.9); // below the slide
        f.At((-1.4, Level, 5.4), () => Figures.Swim(f, 15), yaw: 250).At((3.9, Level, 2.2), () => Figures.Swim(f, 17), yaw: 250);
    }

    private static readonly Finish shallow = new(0x58B0B4, SurfaceKind.Water), deep = new(0x1F78A2, SurfaceKind.Water);

    private static void Bathers(Form f)
    {
        foreach (double x in new[] { -8.6, -7, 7, 8.6 }) f.At((x, 0, 2.2), () => Lounger(f));
        foreach (var (x, who) in new[] { (-8.6, 1), (-7, 6), (8.6, 9) }) f.At((x, 0, 2.2), () => Figures.Sunbathe(f, who, Seat));
        InWater(f);
        OnEdge(f);
        foreach (var (x, z, yaw, who) in new[] { (-0.6, -2.2, 70.0, 18), (0.3, -2, -80, 13), (-0.1, -2.9, 10, 24), (3.4, -2.6, 60, 19),
            (4.2, -2.3, -70, 22) })
            f.At((x, 0, z), () => Figures.Bathe(f, who), yaw: yaw);
        f.At((-6.3, 0, 5.7), () => Figures.Bathe(f, 20), yaw: 80).At((-7.1, 0, 5.2), () => Figures.Bathe(f, 25), yaw: 60);
    }

    /// <summary>Metres from the deck to a lounger's cushion.</summary>
    private const double Seat = 0.43;

    /// <summary>Its back is lifted as far as those lean who lie on it. They sit at the origin, with their legs towards +z.</summary>
    private static void Lounger(Form f)
    {
        const double Half = 0.34, Foot = 1.35, Hinge = -0.1, Thick = 0.06;
        Flat hinge = (Hinge, Seat), top = (Hinge - 0.5, Seat + 0.66); // seen from the side
        f.Use(Larch);
        foreach (double x in new[] { -Half, Half })
        {
            f.Beam((x, Seat - 0.11, Hinge - 0.6), (x, Seat - 0.11, Foot), 0.05, 0.08)
                .Beam((x, Seat - 0.1, Hinge - 0.56), (x, Seat + 0.4, Hinge - 0.38), 0.035);
            foreach (double z in new[] { Hinge - 0.5, Foot - 0.15 }) f.Block((x - 0.03, 0, z - 0.03), (x + 0.03, Seat - 0.08, z + 0.03));
        }
        f.Use(Sailcloth).Box((-Half, Seat - Thick, Hinge), (Half, Seat, Foot), 0.02)
            .Front(-Half, Half, 0.02, hinge, top, (top.X - Thick, top.Y - 0.04), (hinge.X - Thick, hinge.Y - 0.05));
    }

    /// <summary>Three play ball, and two are in swimming rings, until the wave sets them on the hotel's name.</summary>
    private static void InWater(Form f)
    {
        const double Standing = -0.72;
        foreach (var (x, z, yaw, who) in new[] { (-3.1, 3.3, 60.0, 0), (-1.5, 2.7, -60, 1), (-1.9, 4.1, -120, 3) })
            f.At((x, Standing, z), () => Figures.BathingChild(f, who), yaw: yaw);
        f.At((-2.5, 0, 2.9), () => LittleThings.Ball(f, ShopRed), scale: 1.5);
        foreach (var (x, z, yaw, who, paint, hook) in new[]
            { (0.6, 2.9, 10.0, 2, MerchantOrange, 0.0), (2.3, 3.1, -40, 6, KobbinRaspberry, 2 * Letter) })
        {
            Finish rubber = paint.On(SurfaceKind.Plastic);
            f.Moving(Washed((hook - x, NameTop - 0.5, NameBack + 0.3 - z)), floats =>
            {
                floats.At((x, 0, z), () => SwimmingRing(floats, rubber));
                floats.At((x, Standing + 0.08, z), () => Figures.BathingChild(floats, who), yaw: yaw);
            });
            f.Moving(Motions.Between(Hung, Home), name => name.At((hook, NameTop + 0.1, NameBack + 0.2), () =>
                name.Moving(Motions.Swinging(Vector3.UnitZ, 14, 1.5, hook), hangs =>
                {
                    hangs.At((0, -0.66, 0), () => SwimmingRing(hangs, rubber with { Glow = 0.3f }), roll: 90, scale: 1.5);
                    hangs.At((0, -1, 0.14), () => Figures.JumpingBather(hangs, who));
                })));
        }
    }

    /// <summary>It floats at the origin.</summary>
    private static void SwimmingRing(Form f, Finish rubber) => f.Use(rubber).Lathe((0, 0, 0), (0, 1, 0), f.Coarse ? 8 : 20, (0.02, 0.2),
        (0.02, 0.4), (0.12, 0.46), (0.2, 0.4), (0.2, 0.24), (0.12, 0.18), (0.02, 0.2));

    /// <summary>Seconds of the film after which two rings hang where nobody has ever hung one.</summary>
    private const double Hung = Flops + 0.9;

    /// <summary>Away with the wave, over everybody's heads, until somebody has brought a ladder.</summary>
    private static Motion Washed(Point away)
    {
        Motion flies = Motions.Sliding(Flops + 0.1, Hung, Motions.Thrown((0, 0, 0), away, 2.2));
        return seconds => seconds < Hung ? flies(seconds) : seconds < Home ? null : Motions.Still(seconds);
    }

    /// <summary>Side by side, with their legs in the water.</summary>
    private static void OnEdge(Form f)
    {
        foreach (var (x, who) in new[] { (-1, 20), (-0.35, 3), (1.2, 16), (1.85, 12), (2.5, 25) })
            f.At((x, 0.08, Far - 0.12), () => Figures.Paddle(f, who), yaw: x * 5);
        foreach (var (x, who) in new[] { (3.5, 4), (4.0, 7) }) f.At((x, 0.08, Far - 0.12), () => Figures.PaddlingChild(f, who));
    }

    /// <summary>Seconds of the film after which somebody jumps, and is in the water.</summary>
    private const double Jumps = 7.6, Flops = Jumps + 0.75;

    /// <summary>Seconds after which somebody has brought a ladder.</summary>
    private const double Home = 60;

    /// <summary>Over the deep end. Somebody thinks it over, and over, and jumps.</summary>
    private static void Board(Form f)
    {
        const double High = 1.1, Root = Half + 1.5, Tip = Half - 1.7, Z = 5.2;
        f.Use(FrameSilver);
        foreach (double z in new[] { Z - 0.3, Z + 0.3 })
            f.Tube(0.025, 0.1, (Root, 0, z), (Root, High + 0.85, z), (Half + 0.5, High + 0.85, z), (Half + 0.5, 0, z));
        for (double y = 0.25; y < High; y += 0.28) f.Beam((Root, y, Z - 0.3), (Root, y, Z + 0.3), 0.03);
        f.Use(CraneBlue).Box((Tip, High, Z - 0.25), (Root, High + 0.06, Z + 0.25), 0.01);
        const double Flight = Flops - Jumps + 0.1;
        Point tip = (Tip + 0.3, High + 0.06, Z), lands = (Tip - 1.7, Level - 0.5, Z - 0.3);
        f.Moving(Motions.Between(double.MinValue, Jumps), waits => waits.At(tip, () => Figures.BathingChild(waits, 5), yaw: -90));
        f.Moving(Motions.Passing(Jumps, Jumps + Flight, Motions.Thrown(tip, lands, 1.3)), jumps =>
            jumps.At((0, 0.3, 0), () => Figures.JumpingBather(jumps, 5), yaw: 90));
        f.Moving(Motions.Between(Jumps + Flight + 0.3, double.MaxValue), swims =>
            swims.At((lands.X, Floor + 0.2, lands.Z), () => Figures.BathingChild(swims, 5), yaw: 20));
        f.Moving(Ebbs, water =>
        {
            Surprises.Splash(water, Flops, (lands.X, Level, lands.Z), 2, deep);
            Surprises.Splash(water, Flops + 0.3, (lands.X, Level, lands.Z), 1.5, deep);
        });
    }

    /// <summary>A yellow tube with a bend in it, from a platform into the shallow end.</summary>
    private static void Slide(Form f)
    {
        const double High = 2.5, X = -4.6, Z = -2.6;
        f.Use(FrameWhite);
        foreach (double x in new[] { X - 0.5, X + 0.5 })
            foreach (double z in new[] { Z - 0.5, Z + 0.5 }) f.SolidBlock((x - 0.05, 0, z - 0.05), (x + 0.05, High + 0.9, z + 0.05));
        f.Use(Larch).Block((X - 0.55, High - 0.08, Z - 0.55), (X + 0.55, High, Z + 0.55)).Use(FrameWhite)
            .Beam((X - 0.5, High + 0.85, Z - 0.5), (X - 0.5, High + 0.85, Z + 0.5), 0.05)
            .Beam((X + 0.5, High + 0.85, Z - 0.5), (X + 0.5, High + 0.85, Z + 0.5), 0.05);
        f.At((X, 0, Z - 0.9), () => LittleThings.Ladder(f, High), yaw: 180);
        f.Use(OstrinYellow.On(SurfaceKind.Plastic)).Tube(0.4, 0.9, (X, High + 0.3, Z + 0.4), (X, High - 0.1, Z + 1.5),
            (X + 1.5, 1.3, Z + 1.9), (X + 1.6, 0.55, Z + 3), (X + 1.6, 0.4, Z + 3.9));
        f.At((X + 1.6, 0.4, Z + 3.9), () => f.Use(OstrinYellow.Lighter(-90).On(SurfaceKind.Plastic)) // one looks into its end
            .Cylinder((0, 0, 0), (0, 0, 0.012), 0.34, 18, 0));
        f.At((X, High, Z - 0.15), () => Figures.BathingChild(f, 6));
    }

    /// <summary>Under a roof of straw.</summary>
    private static void Bar(Form f)
    {
        const double Wide = 2.1, Deep = 1.1;
        f.Use(Larch).SolidBlock((-Wide, 0, Deep - 0.35), (Wide, 1.02, Deep)).Use(FrameWhite).Box((-Wide - 0.1, 1.02, Deep - 0.5),
            (Wide + 0.1, 1.08, Deep + 0.15), 0.01).Use(WoodDark).SolidBlock((-Wide, 0, -Deep - 0.3), (Wide, 2, -Deep));
        Finish[] bottles = [QuistGreen, ShopRed, SignGold with { Glow = 0 }, CraneBlue, FrameWhite, MerchantOrange];
        for (int i = 0; i < (f.Coarse ? 0 : 26); i++)
            f.Use(bottles[i * 5 % bottles.Length].On(SurfaceKind.Plastic)).Cylinder((i % 13 * 0.3 - 1.8, i < 13 ? 1.2 : 1.6, 0.12 - Deep),
                (i % 13 * 0.3 - 1.8, i < 13 ? 1.48 : 1.88, 0.12 - Deep), 0.045, 6, 0);
        foreach (double x in new[] { -Wide, Wide })
            foreach (double z in new[] { -Deep - 0.2, Deep })
                f.Use(WoodPale).SolidBlock((x - 0.06, 0, z - 0.06), (x + 0.06, 2.4, z + 0.06));
        f.Use(Straw.Lighter(-34)).BothSides(() => f.Pane((-Wide - 0.6, 2.25, Deep + 0.7), (Wide + 0.6, 2.25, Deep + 0.7),
            (Wide - 0.5, 3.4, 0), (0.5 - Wide, 3.4, 0)));
        foreach (int side in new[] { 90, -90 })
            f.At((0, 0, 0), () => f.Pane((-Deep - 0.7, 2.25, Wide + 0.6), (Deep + 0.7, 2.25, Wide + 0.6), (0, 3.4, Wide - 0.5),
                (0, 3.4, Wide - 0.5)), yaw: side);
        f.At((-0.4, 0, -0.1), () => Figures.Talk(f, 12)).At((0, 2.5, 0.3), () => Lights.Hanging(f, 0.2));
        foreach (var (x, who) in new[] { (-1.5, 2), (-0.6, 14), (1.2, 7) })
        {
            f.Use(FrameSilver).Cylinder((x, 0, Deep + 0.55), (x, 0.72, Deep + 0.55), 0.03, 8, 0).Use(ShopRed)
                .Cylinder((x, 0.72, Deep + 0.55), (x, 0.78, Deep + 0.55), 0.19, 14, 0);
            f.At((x, 0, Deep + 0.55), () => Figures.Sit(f, who, 0.78), yaw: 180);
        }
    }

    /// <summary>Metres to the name from the middle of the roof, to its upper edge, and from letter to letter.</summary>
    private const double NameBack = -9.1, NameTop = 6.1, Letter = 2.05;

    /// <summary>Letters as high as a man on a dark board, over bar and slide, which the whole quarter reads.</summary>
    private static void Name(Form f)
    {
        const string Words = "MERIDIAN";
        const double Back = NameBack, Foot = NameTop - 2.2;
        f.Use(board).Box((-8.6, Foot - 0.4, Back - 0.1), (8.6, Foot + 2.2, Back - 0.04), 0).Use(SignGold);
        foreach (double y in new[] { Foot - 0.4, Foot + 2.2 }) f.Beam((-8.6, y, Back - 0.05), (8.6, y, Back - 0.05), 0.06);
        f.Use(FrameDark);
        for (double x = -8.4; x < 8.5; x += 2.8) f.SolidBlock((x - 0.05, 0, Back - 0.2), (x + 0.05, Foot + 1.7, Back - 0.1));
        for (int i = 0; i < Words.Length; i++)
            f.Use(SignGold).Words($"{Words[i]}", ((i - (Words.Length - 1) / 2.0) * Letter, Foot + 0.9, Back), 1.9, 2);
    }

    /// <summary>As the sky at night, so that the letters stand out from lit windows behind them.</summary>
    private static readonly Finish board = new(0x14202E, SurfaceKind.Wood);

    /// <summary>In a tub.</summary>
    private static void Palm(Form f, int seed)
    {
        const int Fronds = 11, Joints = 5;
        double high = 2.3 + Math.Abs(seed) % 4 * 0.3;
        f.Use(CraneBlue).Lathe((0, 0, 0), (0, 1, 0), 14, (0, 0.3), (0.55, 0.42), (0.6, 0.42), (0.6, 0.36), (0.5, 0.34), (0.5, 0))
            .Solid((-0.3, 0, -0.3), (0.3, 0.6, 0.3));
        f.Use(Bark.Lighter(14)).Tube(0.075, 0.2, (0, 0.4, 0), (0.08, high * 0.6, 0), (0.02, high, 0.04));
        for (int i = 0; i < Fronds; i++)
            f.At((0.02, high, 0.04), () =>
            {
                double rise = 0.75 - i % 3 * 0.3, reach = 1.5 + i % 2 * 0.25;
                Point Rib(int joint, double side)
                {
                    double along = (double)joint / Joints, wide = 0.26 * Math.Sin(Math.PI * (0.1 + along * 0.88));
                    return (side * wide, rise * along * 1.4 - 1.5 * along * along - Math.Abs(side) * 0.14, reach * along);
                }
                f.Use((i % 2 == 0 ? LeafLime : LeafOak).On(SurfaceKind.Cloth).Lighter(i % 4 * 5));
                for (int joint = 0; joint < Joints; joint++)
                    foreach (int side in new[] { -1, 1 })
                        f.Pane(Rib(joint, 0), Rib(joint + 1, 0), Rib(joint + 1, side), Rib(joint, side))
                            .Pane(Rib(joint, side), Rib(joint + 1, side), Rib(joint + 1, 0), Rib(joint, 0));
            }, yaw: i * 360.0 / Fronds + seed * 23);
    }
}
