using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>A house of wood with red shutters that ticks: at teatime a bird as large as a calf comes out and says so.</summary>
internal static class CuckooClock
{
    private const double Half = 1.25, Out = 0.62, Wall = 2.2, Ridge = 3.4, Door = 0.8, Sill = 0.15, Lintel = 1.75;

    /// <summary>The origin is on the wall, at the height of the eaves.</summary>
    /// <param name="calls">Seconds of the film after which the bird comes out for the first time.</param>
    public static void Build(Form f, double calls)
    {
        Case(f);
        f.At((0, 2.35, Out + 0.02), () => Dial(f));
        foreach (int side in new[] { -1, 1 }) Leaf(f, side, calls - 0.35);
        f.Moving(Comes(calls), bird => bird.At((0, 0.7, 0), () =>
        {
            bird.Use(Brass);
            for (int i = 0; i < 7; i++) // the shears on which it sits
                foreach (int side in new[] { -1, 1 })
                    bird.Beam((side * 0.2, -0.42, -0.4 * i), (-side * 0.2, -0.42, -0.4 * (i + 1)), 0.06);
            bird.At((0, 0, 0), () => Cuckoo(bird), scale: 1.55);
        }));
        Works(f);
    }

    /// <summary>Out, a nod, and in again: three times, and the last time it stays to see whether there is cake.</summary>
    private static Motion Comes(double calls)
    {
        const double Each = 1.15, Reach = 3, Rise = 0.35, Inside = -0.9, Stays = 40;
        return seconds =>
        {
            double gone = seconds - calls;
            if (gone < 0 || gone >= Stays) return null;
            double phase = gone / Each;
            double share = phase >= 2 ? Math.Min(1, (phase - 2) * 3) : Math.Clamp(1.5 - Math.Abs(phase % 1 - 0.5) * 3.6, 0, 1);
            double nods = phase >= 2.4 ? 9 * Math.Sin(5 * gone) : 0;
            return (new(0, (float)(Rise * share), (float)double.Lerp(Inside, Reach, share)), Turn.About(Vector3.UnitX, (float)nods));
        };
    }

    /// <summary>Hung on the wall, with a roof of its own.</summary>
    private static void Case(Form f)
    {
        const double Back = -1.6, Eaves = 0.35;
        f.Use(Larch).Block((-Half, -0.5, Back), (-Door, Wall, Out)).Block((Door, -0.5, Back), (Half, Wall, Out))
            .Block((-Door, -0.5, Back), (Door, Sill, Out)).Block((-Door, Lintel, Back), (Door, Wall, Out))
            .Side(Back, Out, 0, (-Half, Wall), (Half, Wall), (0, Ridge));
        f.Use(OstrinBlack).Block((-Door, Sill, Back), (Door, Lintel, Back + 0.1));
        double slope = (Ridge - Wall) / Half;
        foreach (int side in new[] { -1, 1 })
            f.Use(ShopRed.On(SurfaceKind.Wood)).Side(Back, Out + 0.4, 0, (0, Ridge), (side * (Half + Eaves), Wall - Eaves * slope),
                (side * (Half + Eaves), Wall - Eaves * slope + 0.14), (0, Ridge + 0.16));
        f.Use(FrameWhite).Box((-Half - 0.1, -0.62, Out - 0.1), (Half + 0.1, -0.48, Out + 0.1), 0.01);
        foreach (int side in new[] { -1, 1 })
            f.Box((side * Door - 0.05, Sill, Out), (side * Door + 0.05, Lintel, Out + 0.05), 0);
    }

    /// <summary>It is four.</summary>
    private static void Dial(Form f)
    {
        const double Radius = 0.43;
        f.Use(FrameWhite).Cylinder((0, 0, 0), (0, 0, 0.05), Radius, 28, 0.01).Use(CarBlack);
        for (int hour = 0; hour < 12; hour++)
        {
            (double sin, double cos) = Math.SinCos(hour * Math.Tau / 12);
            f.Beam((0.3 * sin, 0.3 * cos, 0.055), (0.38 * sin, 0.38 * cos, 0.055), hour % 3 == 0 ? 0.05 : 0.025, 0.01);
        }
        f.Beam((0, -0.04, 0.065), (0, 0.32, 0.065), 0.035, 0.01).Beam((-0.04, 0.02, 0.07), (0.19, -0.11, 0.07), 0.05, 0.01);
    }

    /// <summary>One of two in the opening. It flies open.</summary>
    private static void Leaf(Form f, int side, double at)
    {
        const double Opens = 0.25, Wide = 125, Stays = 42;
        f.At((side * Door, 0, Out + 0.03), () => f.Moving(seconds =>
        {
            double share = seconds >= at + Stays ? 0 : Math.Clamp((seconds - at) / Opens, 0, 1);
            return (Vector3.Zero, Turn.About(Vector3.UnitY, (float)(side * Wide * share)));
        }, leaf => leaf.Use(ShopRed.On(SurfaceKind.Wood)).Box((Math.Min(0, -side * Door), Sill, 0), (Math.Max(0, -side * Door), Lintel,
            0.05), 0.01).Use(FrameWhite).Box((-side * 0.31 - 0.09, 0.85, 0.04), (-side * 0.31 + 0.09, 1.03, 0.07), 0.01)));
    }

    /// <summary>A pendulum, and weights in the shape of fir cones, before the wall.</summary>
    private static void Works(Form f)
    {
        const double Length = 2.1, Before = 0.5;
        f.At((0, -0.5, Before), () => f.Moving(Motions.Swinging(Vector3.UnitZ, 13, 1.6), swings => swings.Use(Brass)
            .Beam((0, 0, 0), (0, -Length, 0), 0.04).Cylinder((0, -Length, -0.03), (0, -Length, 0.04), 0.27, 24, 0.01)));
        foreach (var (x, length) in new[] { (-0.8, 1.5), (0.8, 2.5) })
            f.Use(Brass).Beam((x, -0.5, Before), (x, -0.5 - length, Before), 0.025).Use(WoodDark)
                .Lathe((x, -0.5 - length, Before), (x, -9, Before), 12, (0, 0.03), (0.06, 0.12), (0.3, 0.14), (0.55, 0.03), (0.58, 0));
    }

    /// <summary>It looks along +z, with its beak wide open.</summary>
    private static void Cuckoo(Form f)
    {
        Finish back = CraneBlue.On(SurfaceKind.Cloth), belly = OstrinYellow.On(SurfaceKind.Cloth),
            beak = PipeOrange.On(SurfaceKind.Lacquer);
        int sides = f.Coarse ? 7 : 18;
        f.Use(back).Limb(sides, ((0, -0.12, -0.62), 0.07), ((0, 0.02, -0.3), 0.24), ((0, 0.14, 0.02), 0.31), ((0, 0.42, 0.2), 0.23))
            .Limb(sides, ((0, 0.5, 0.2), 0.24), ((0, 0.54, 0.28), 0.2)).Use(belly)
            .Limb(sides, ((0, -0.06, -0.16), 0.2), ((0, 0.08, 0.1), 0.28), ((0, 0.28, 0.24), 0.19));
        f.Use(beak).Cone((0, 0.6, 0.42), (0, 0.74, 0.82), 0.11, 0.01, 10, 0).Cone((0, 0.5, 0.42), (0, 0.4, 0.74), 0.1, 0.01, 10, 0);
        f.Use(back.Lighter(-16)).Limb(sides, ((0, -0.06, -0.5), 0.11), ((0, 0.02, -0.8), 0.09), ((0, 0.16, -1.1), 0.05)); // its tail
        foreach (int side in new[] { -1, 1 })
        {
            f.Use(ShopRed.On(SurfaceKind.Cloth)).Limb(sides, ((side * 0.24, 0.22, 0.1), 0.1), ((side * 0.29, 0.1, -0.2), 0.13),
                ((side * 0.22, 0.02, -0.62), 0.03)); // a folded wing
            f.Use(FrameWhite).Limb(sides, ((side * 0.15, 0.62, 0.36), 0.075), ((side * 0.155, 0.622, 0.37), 0.07)).Use(CarBlack)
                .Limb(8, ((side * 0.17, 0.63, 0.425), 0.034), ((side * 0.172, 0.63, 0.43), 0.03));
        }
    }
}
