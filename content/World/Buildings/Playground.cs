using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>What children climb on. Everything stands on its origin and looks along +z.</summary>
internal static class Playground
{
    /// <summary>Two seats under a beam, and the numbers of the children on them.</summary>
    /// <param name="leaps">Seconds of the film after which the child on the right leaps off, as soon as it swings forward.</param>
    public static void Swing(Form f, int? left, int? right, double leaps = double.MaxValue)
    {
        const double Wide = 1.7, High = 2.3, Foot = 0.9, Seat = 0.45;
        f.Use(WoodPale).Beam((-Wide, High, 0), (Wide, High, 0), 0.12);
        foreach (double x in new[] { -Wide, Wide })
        {
            foreach (double z in new[] { -Foot, Foot }) f.Beam((x, 0, z), (x, High, 0), 0.1);
            f.Solid((x - 0.1, 0, -Foot), (x + 0.1, High, Foot));
        }
        foreach (var (x, child) in new[] { (-0.75, left), (0.75, right) })
            f.At((x, High, 0), () => Hang(f, High - Seat, child, seat =>
            {
                seat.Use(ShopRed).Block((-0.24, 0, -0.09), (0.24, 0.04, 0.09)).Use(Galvanised);
                foreach (double side in new[] { -0.21, 0.21 }) seat.Beam((side, 0, 0), (side, High - Seat, 0), 0.015);
            }, x > 0 ? leaps : double.MaxValue));
    }

    /// <summary>Of a swing: degrees to either side, and seconds from one side to the other and back.</summary>
    private const double Far = 27, Period = 2.9;

    /// <summary>A seat below the origin, which looks along +z. With a child on it, it swings.</summary>
    /// <param name="build">Draws it with its ropes round its own middle.</param>
    /// <param name="leaps">Seconds of the film after which the child leaps off.</param>
    public static void Hang(Form f, double length, int? child, Action<Form> build, double leaps = double.MaxValue)
    {
        if (child is not { } who)
        {
            f.At((0, -length, 0), () => build(f));
            return;
        }
        double ahead = who * 0.8, off = leaps < double.MaxValue ? Foremost(leaps, ahead) : leaps;
        f.Moving(Motions.Swinging(Vector3.UnitX, Far, Period, ahead), swing => swing.At((0, -length, 0), () =>
        {
            build(swing);
            swing.Moving(Motions.Between(double.MinValue, off), sits => Finishing.Figures.SwingingChild(sits, who, 0.04));
        }));
        if (leaps < double.MaxValue) Leap(f, length, who, off);
    }

    /// <summary>The first moment after another at which a swing is farthest in front.</summary>
    private static double Foremost(double after, double ahead) =>
        Period * (Math.Ceiling((after + ahead) / Period - 0.75) + 0.75) - ahead;

    /// <summary>Through the air with both arms up, and onto its feet.</summary>
    private static void Leap(Form f, double length, int who, double off)
    {
        const double Flight = 1.15, Reach = 0.95, High = 0.95, Ground = 0.45;
        double turn = double.DegreesToRadians(Far), lands = off + Flight;
        Point from = (0, -length * Math.Cos(turn), length * Math.Sin(turn));
        Point to = (0, -length - Ground, from.Z + Reach);
        f.Moving(Motions.During(off, lands, Motions.Sliding(off, lands, Motions.Thrown(from, to, High))), flies =>
            Finishing.Figures.SlidingChild(flies, who));
        f.Moving(Motions.Between(lands, double.MaxValue), stands => stands.At(to, () =>
            Finishing.Figures.CheeringChild(stands, who)));
    }

    /// <summary>It goes down towards +z.</summary>
    public static void Slide(Form f)
    {
        const double High = 1.5, Half = 0.3, Length = 2.7;
        f.Use(WoodPale).Block((-Half, High - 0.06, -0.5), (Half, High, 0.1)).Solid((-Half, 0, -0.9), (Half, High, Length));
        foreach (double x in new[] { -Half, Half })
        {
            f.Use(WoodPale).Beam((x, 0, -0.5), (x, High + 0.7, -0.5), 0.08).Beam((x, 0, 0.1), (x, High + 0.7, 0.1), 0.08)
                .Beam((x, 0, -1), (x, High, -0.5), 0.06);
            f.Use(ShopRed).Beam((x, High + 0.05, 0.1), (x, 0.3, Length), 0.04, 0.16);
        }
        for (int i = 1; i < 5; i++) f.Use(WoodPale).Beam((-Half, i * High / 5, i * 0.1 - 1), (Half, i * High / 5, i * 0.1 - 1), 0.05);
        f.Use(Galvanised).Beam((0, High, 0.1), (0, 0.25, Length), Half * 2, 0.03);
    }
}
