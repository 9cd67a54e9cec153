using Kr.Content.World.Buildings;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Finishing;

/// <summary>Lamps that make a place one wants to stay at after dark. All of them light what is below.</summary>
internal static class Lights
{
    /// <summary>Warm, and brighter than a window.</summary>
    private static readonly Finish bulb = Bulb;

    /// <summary>Cloth over a lamp, which shines through it after dark.</summary>
    public static Finish Through(Finish cloth) => cloth.On(SurfaceKind.Sign) with { Glow = 0.2 };

    /// <summary>A line of bulbs from one point to another. Every few metres one of them lights the ground.</summary>
    public static void Festoon(Form f, Point from, Point to, double sag = 0.6)
    {
        const double Spacing = 0.7, Reach = 4.5;
        double length = Math.Sqrt(Math.Pow(to.X - from.X, 2) + Math.Pow(to.Z - from.Z, 2));
        int bulbs = Math.Max(2, (int)(length / (f.Coarse ? 3 * Spacing : Spacing)));
        double lit = 0;
        for (int i = 0; i < bulbs; i++)
        {
            Point here = At((double)i / bulbs), next = At((i + 1.0) / bulbs);
            f.Use(FrameDark).Beam(here, next, 0.018);
            f.Use(bulb).Cone((next.X, next.Y - 0.1, next.Z), (next.X, next.Y - 0.02, next.Z), 0.032, 0.02, 6, 0);
            lit += length / bulbs;
            if (lit < Reach) continue;
            lit = 0;
            f.Light((next.X, next.Y - 0.2, next.Z));
        }

        Point At(double share) => (double.Lerp(from.X, to.X, share), double.Lerp(from.Y, to.Y, share) - 4 * sag * share * (1 - share),
            double.Lerp(from.Z, to.Z, share));
    }

    /// <summary>A wooden post for festoons and wires.</summary>
    public static void Post(Form f, double height = 3.4) => f.Use(WoodDark).SolidBlock((-0.05, -0.3, -0.05), (0.05, height, 0.05))
        .Use(FrameDark).Block((-0.065, height, -0.065), (0.065, height + 0.04, 0.065));

    /// <summary>A shaded lamp on an arm, for a wall that looks along +z.</summary>
    public static void OnWall(Form f)
    {
        f.Use(FrameDark).Tube(0.02, 0.12, (0, 0, 0), (0, 0.25, 0.05), (0, 0.3, 0.45), (0, 0.12, 0.5))
            .Cone((0, 0, 0.5), (0, 0.14, 0.5), 0.19, 0.06, 10, 0);
        f.Use(bulb).Cone((0, -0.05, 0.5), (0, 0.04, 0.5), 0.05, 0.08, 8, 0).Light((0, -0.1, 0.55));
    }

    /// <summary>A lamp that hangs on a cord so many metres long from the origin.</summary>
    public static void Hanging(Form f, double cord = 0.6)
    {
        f.Use(FrameDark).Beam((0, 0, 0), (0, -cord, 0), 0.015).Cone((0, -cord - 0.18, 0), (0, -cord, 0), 0.24, 0.05, 12, 0);
        f.Use(bulb).Cylinder((0, -cord - 0.2, 0), (0, -cord - 0.16, 0), 0.14, 10, 0).Light((0, -cord - 0.25, 0));
    }

    /// <summary>A round lantern of coloured paper that hangs on a short cord.</summary>
    public static void Paper(Form f, int number) => f.Use(FrameDark).Beam((0, 0, 0), (0, -0.14, 0), 0.012)
        .Use(papers[number % papers.Length])
        .Lathe((0, -0.44, 0), (0, 1, 0), f.Coarse ? 6 : 24, (0, 0.05), (0.02, 0.087), (0.05, 0.12), (0.1, 0.153), (0.15, 0.165),
            (0.2, 0.153), (0.25, 0.12), (0.28, 0.087), (0.3, 0.05)).Light((0, -0.4, 0));

    private static readonly Finish[] papers =
        [new(0xC88A4A, SurfaceKind.Sign, 0.16), new(0xB8543E, SurfaceKind.Sign, 0.16), new(0xD0B47C, SurfaceKind.Sign, 0.2)];

    /// <summary>On the ground before a wall that lies towards -z: it lights the wall up to its eaves, and signs on it.</summary>
    public static void Flood(Form f, double height = 3.5, double away = 1.6) => f.Use(FrameDark)
        .Box((-0.16, 0, -0.1), (0.16, 0.14, 0.1), 0.01)
        .Use(bulb).Pane((-0.13, 0.12, -0.11), (-0.13, 0.145, 0.08), (0.13, 0.145, 0.08), (0.13, 0.12, -0.11))
        .Light((0, 0.3, 0), (0, height * 0.6, -away));

    /// <summary>As in the old streets, but no higher than a door: it hides nothing of what it lights.</summary>
    public static void Lantern(Form f) => f.At((0, 0, 0), () => Furniture.Lantern(f), scale: 0.6);

    /// <summary>A low lamp beside a path.</summary>
    public static void Low(Form f) => f.Use(FrameDark).Cylinder((0, -0.1, 0), (0, 0.62, 0), 0.055, 8, 0).Use(bulb)
        .Cylinder((0, 0.62, 0), (0, 0.74, 0), 0.06, 8, 0).Use(FrameDark).Cone((0, 0.74, 0), (0, 0.8, 0), 0.11, 0.06, 8, 0)
            .Light((0, 0.8, 0));

    /// <summary>A candle lantern to put on a table or a wall.</summary>
    public static void Candle(Form f) => f.Use(FrameDark).Block((-0.07, 0, -0.07), (0.07, 0.02, 0.07))
        .Block((-0.08, 0.22, -0.08), (0.08, 0.25, 0.08))
        .Use(WindowLit).Block((-0.055, 0.02, -0.055), (0.055, 0.22, 0.055));
}
