using System.Numerics;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>Animals that have no business on a building site, and come all the same. They look along +x.</summary>
internal static class Menagerie
{
    private const Engine.SurfaceKind Skin = Engine.SurfaceKind.Cloth;

    private static readonly Finish grey = new(0x827C78, Skin), rose = new(0xC29C94, Skin), black = new(0x2A2826, Skin),
        bare = new(0xC8988A, Skin), beak = new(0xC87A3C, Engine.SurfaceKind.Plastic), fawn = new(0xD8A24E, Skin),
        patch = new(0x8A4E22, Skin), pale = new(0xEAD2A0, Skin);

    /// <summary>Where an elephant's tail ends, and the tip of its trunk if that holds on to another's tail.</summary>
    public static readonly Point TailEnd = (-2.5, 1.35, 0), TrunkTip = (3.02, 1.42, 0);

    /// <summary>Three metres to its back, under a cloth with a golden hem. It walks, on a part that moves.</summary>
    /// <param name="greets">With its trunk in the air; or else this holds on to the tail ahead.</param>
    /// <param name="step">Seconds from one step to the next of the same foot.</param>
    public static void Elephant(Form f, Finish cloth, bool greets, double step)
    {
        const double Hem = 0.1;
        Finish hem = Mustard.On(Skin);
        Finish Dress(Vector3 at, Finish skin)
        {
            double inside = Math.Min(0.85 - Math.Abs(at.X + 0.3), at.Y - 1.5);
            return inside < 0 ? skin : inside < Hem ? hem : cloth;
        }
        var hide = new Hide(0.085, Dress).Add(grey, 0.3, ((-1.2, 1.78, 0), 0.74), ((-0.3, 1.74, 0), 0.93), ((0.6, 1.86, 0), 0.82))
            .Add(grey, 0.25, ((0.9, 2.15, 0), 0.62), ((1.5, 2.42, 0), 0.52), ((1.78, 2.12, 0), 0.4))
            .AddPair(grey, 0.15, ((1.42, 2.76, 0.17), 0.27), ((1.66, 2.6, 0.14), 0.26));
        if (greets) hide.Add(grey, 0.12, ((1.9, 2.05, 0), 0.31), ((2.35, 1.82, 0), 0.22), ((2.75, 2.0, 0), 0.17), ((2.92, 2.45, 0), 0.135),
            ((2.86, 2.95, 0), 0.11), ((3.08, 3.3, 0), 0.1));
        else hide.Add(grey, 0.12, ((1.9, 2.0, 0), 0.31), ((2.2, 1.5, 0), 0.21), ((2.45, 1.16, 0), 0.155), ((2.76, 1.12, 0), 0.12),
            (TrunkTip, 0.09));
        hide.Build(f);
        f.Use(grey).Limb(8, ((-1.8, 2.1, 0), 0.09), ((-2.1, 1.9, 0), 0.05), ((-2.32, 1.55, 0), 0.035)).Use(black)
            .Limb(6, ((-2.32, 1.56, 0), 0.04), (TailEnd, 0.055), ((-2.54, 1.22, 0), 0.01));
        foreach (int side in new[] { -1, 1 })
        {
            f.At((1.2, 2.5, side * 0.46), () => f.Moving(Motions.Swinging(Vector3.UnitY, side * 13, 1.3), ear =>
                ear.At((0, 0, 0), () => Ear(ear), yaw: side * 38)));
            f.Use(Linen).Limb(8, ((1.95, 1.86, side * 0.24), 0.075), ((2.3, 1.6, side * 0.31), 0.062), ((2.62, 1.66, side * 0.29), 0.015));
            Eye(f, (1.83, 2.45, side * 0.42), 0.062, side);
            Leg(f, (0.72, 1.5, side * 0.44), step, side > 0 ? 0 : 0.5);
            Leg(f, (-1.2, 1.5, side * 0.44), step, side > 0 ? 0.25 : 0.75);
        }
    }

    private static void Ear(Form f) => f.Use(grey.Lighter(-8)).Side(-0.025, 0.025, 0.02, Contour.Round(0.16, f.Coarse ? 1 : 4,
        (0.1, 0.25), (-0.3, 0.62), (-0.85, 0.5), (-1.06, 0), (-0.82, -0.6), (-0.42, -0.98), (-0.1, -0.62), (0.08, -0.2)));

    /// <param name="ahead">The share of a step by which it is ahead of the others.</param>
    private static void Leg(Form f, Point hip, double step, double ahead)
    {
        const double Swing = 15;
        f.At(hip, () => f.Moving(Motions.Swinging(Vector3.UnitZ, Swing, step, ahead * step), leg =>
        {
            leg.Use(grey).Limb(leg.Coarse ? 6 : 14, ((0, 0.1, 0), 0.36), ((0.03, -0.7, 0), 0.27), ((0, -1.2, 0), 0.24),
                ((0.02, -1.42, 0), 0.27)).Cylinder((0.02, -1.5, 0), (0.02, -1.4, 0), 0.28, 14, 0.03).Use(Linen);
            foreach (double aside in new[] { -0.14, 0, 0.14 })
                leg.Limb(5, ((0.27 - Math.Abs(aside) * 0.4, -1.45, aside), 0.045), ((0.29 - Math.Abs(aside) * 0.4, -1.46, aside), 0.045));
        }));
    }

    /// <summary>White round the pupil: it sees what is going on.</summary>
    private static void Eye(Form f, Point at, double radius, int side)
    {
        Hide.Ball(f.Use(FrameWhite), at, radius);
        Hide.Ball(f.Use(CarBlack), (at.X + 0.35 * radius, at.Y, at.Z + side * 0.5 * radius), 0.68 * radius);
    }

    /// <summary>Two metres and a half from its toes to its eyes. It runs on a part that moves, or stands and can't believe it.</summary>
    /// <param name="number">On its side, as it has entered for the race.</param>
    public static void Ostrich(Form f, bool runs, string number)
    {
        const double Step = 0.46, Hip = 1.27;
        Finish white = FrameWhite.On(Skin);
        new Hide(0.045).Add(black, 0.12, ((-0.5, 1.5, 0), 0.23), ((-0.1, 1.45, 0), 0.39), ((0.28, 1.5, 0), 0.28))
            .Add(bare, 0.08, ((0.42, 1.62, 0), 0.13), ((0.64, 1.92, 0), 0.08), ((0.6, 2.28, 0), 0.062), ((0.68, 2.52, 0), 0.07))
            .Add(bare, 0.04, ((0.68, 2.6, 0), 0.105), ((0.78, 2.6, 0), 0.09)).Build(f);
        f.Use(white).Limb(f.Coarse ? 5 : 10, ((0.4, 1.6, 0), 0.17), ((0.47, 1.68, 0), 0.17)); // its collar
        foreach (var (z, up) in new[] { (0, 0.1), (0.13, 0), (-0.13, 0), (0.08, 0.17), (-0.08, 0.17) })
            f.Limb(6, ((-0.6, 1.6, z * 0.7), 0.1), ((-0.84, 1.78 + up, z), 0.13), ((-1.02, 1.74 + up, z * 1.6), 0.09),
                ((-1.1, 1.6 + up, z * 2), 0.02));
        f.Use(beak).Cone((0.84, 2.6, 0), (1.05, 2.55, 0), 0.07, 0.025, 10, 0.01);
        for (int i = 0; i < (f.Coarse ? 0 : 7); i++)
            f.Use(black).Beam((0.66, 2.68, (i - 3) * 0.02), (0.6 - i % 3 * 0.04, 2.84 + i % 2 * 0.04, (i - 3) * 0.045), 0.008);
        foreach (int side in new[] { -1, 1 })
        {
            Eye(f, (0.77, 2.65, side * 0.075), 0.055, side);
            f.At((0.15, 1.62, side * 0.3), () => f.Moving(runs ? Motions.Swinging(Vector3.UnitX, side * -16, Step) : Motions.Still, wing =>
                wing.At((0, 0, 0), () => Wing(wing, white), roll: side * -24, yaw: side * 14)));
            f.At((-0.1, 1.5, side * 0.4), () => f.Use(FrameWhite).Box((-0.23, -0.17, -0.02), (0.23, 0.17, 0.02), 0).Use(ShopRed)
                .Words(number, (0, 0, 0.03), 0.26, 0.42), yaw: side > 0 ? 0 : 180);
            f.At((-0.05, Hip, side * 0.15), () => Shank(f, runs ? Step : 0, side > 0 ? 0 : 0.5));
        }
    }

    private static void Wing(Form f, Finish tips)
    {
        f.Use(black).Limb(8, ((0.08, 0, 0), 0.1), ((-0.25, 0.02, 0), 0.15), ((-0.5, 0.05, 0), 0.08)).Use(tips);
        foreach (double y in new[] { -0.08, 0.02, 0.12 })
            f.Limb(6, ((-0.45, y, 0), 0.07), ((-0.66, y * 1.5, 0), 0.085), ((-0.8, y * 2, 0), 0.02));
    }

    /// <summary>From the hip, which is its origin, to two toes.</summary>
    private static void Shank(Form f, double step, double ahead)
    {
        const double Thigh = 34, Shin = 30;
        Point knee = (0.14, -0.4, 0);
        f.Moving(step > 0 ? Motions.Swinging(Vector3.UnitZ, Thigh, step, ahead * step) : Motions.Still, leg =>
        {
            leg.Use(bare).Limb(10, ((0, 0.05, 0), 0.17), ((0.08, -0.2, 0), 0.11), (knee, 0.06));
            leg.At(knee, () => leg.Moving(step > 0 ? Motions.Swinging(Vector3.UnitZ, Shin, step, (ahead - 0.22) * step) : Motions.Still,
                shin => shin.Use(bare).Limb(8, ((0, 0, 0), 0.062), ((-0.07, -0.4, 0), 0.038), ((-0.1, -0.8, 0), 0.045))
                    .Limb(6, ((-0.1, -0.82, 0), 0.045), ((0.12, -0.84, 0), 0.03))
                    .Limb(6, ((-0.1, -0.82, 0), 0.04), ((0.04, -0.84, 0.09), 0.02))));
        });
    }

    /// <summary>
    /// The head of a giraffe that stands nine floors lower, and as much of its neck as one sees: its muzzle is 1.5 m ahead of the origin,
    /// below its ears.
    /// </summary>
    public static void TallGiraffe(Form f)
    {
        Finish Netted(Vector3 at, Finish skin) => skin == fawn ? IsPatch(at) ? patch : pale : skin;
        new Hide(0.085, Netted).Add(fawn, 0.2, ((-0.05, 0, 0), 0.4), ((-0.72, -0.85, 0), 0.45), ((-1.75, -2.6, 0), 0.52),
            ((-2.5, -4.6, 0), 0.58), ((-2.9, -6.6, 0), 0.64), ((-3, -9.5, 0), 0.7)).Build(f);
        new Hide(0.055).Add(fawn, 0.15, ((0, 0, 0), 0.38), ((0.45, -0.14, 0), 0.35), ((0.95, -0.42, 0), 0.24))
            .Add(pale, 0.1, ((1.05, -0.48, 0), 0.25), ((1.3, -0.6, 0), 0.22)).AddPair(pale, 0.06, ((1.32, -0.5, 0.1), 0.12),
                ((1.42, -0.56, 0.08), 0.1)).Build(f);
        f.Use(patch).Limb(8, ((-0.38, 0.18, 0), 0.09), ((-1.14, -0.72, 0), 0.11), ((-2.22, -2.42, 0), 0.11),
            ((-3.04, -4.45, 0), 0.1)); // its mane
        foreach (int side in new[] { -1, 1 })
        {
            f.Use(fawn).Limb(10, ((0.02, 0.25, side * 0.16), 0.085), ((-0.1, 0.72, side * 0.2), 0.07)).Use(patch)
                .Limb(10, ((-0.1, 0.72, side * 0.2), 0.11), ((-0.12, 0.82, side * 0.205), 0.1));
            Hide.Flap(f.Use(fawn), (-0.1, 0.18, side * 0.3), 0.4, yaw: side * -105, pitch: 12, roll: 0, ((0, 0, 0), 0.08),
                ((0.28, 0, 0), 0.17), ((0.66, 0, 0), 0.03));
            Eye(f, (0.42, 0.02, side * 0.3), 0.125, side);
            f.Use(patch).Limb(6, ((0.3, 0.17, side * 0.34), 0.035), ((0.45, 0.19, side * 0.4), 0.035), ((0.58, 0.12, side * 0.36), 0.03));
            Hide.Ball(f.Use(CarBlack), (1.5, -0.47, side * 0.12), 0.035);
        }
    }

    /// <summary>Brown where one of many scattered middles is clearly the nearest.</summary>
    private static bool IsPatch(Vector3 at)
    {
        const float Apart = 0.48f, Seam = 0.06f;
        float nearest = float.MaxValue, next = float.MaxValue;
        Vector3 cell = new(MathF.Floor(at.X / Apart), MathF.Floor(at.Y / Apart), MathF.Floor(at.Z / Apart));
        for (int i = 0; i < 27; i++)
        {
            Vector3 there = cell + new Vector3(i % 3 - 1, i / 3 % 3 - 1, i / 9 - 1);
            float away = Vector3.Distance(at, (there + Scattered(there)) * Apart);
            next = Math.Min(next, Math.Max(away, nearest));
            nearest = Math.Min(nearest, away);
        }
        return next - nearest > Seam;

        static Vector3 Scattered(Vector3 cell)
        {
            float number = Vector3.Dot(cell, new(12.9f, 78.2f, 37.7f));
            return new(Share(number), Share(number + 3.1f), Share(number + 7.7f));
        }

        static float Share(float number)
        {
            float high = MathF.Sin(number) * 4375.5f;
            return 0.15f + 0.7f * (high - MathF.Floor(high));
        }
    }
}
