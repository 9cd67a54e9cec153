/*
 * Builds a wooden playground giraffe from the measures of its Good, with x towards the head, y up
 * and z across. Giraffe lays the base, draws legs and a Flank for both sides, joins them with the
 * body and then adds head, rungs and slide. Neck and head follow the height, while legs and body
 * have fixed coordinates. The paint chosen with Use stays in force for the shapes after it, so the
 * order of calls counts.
 */
using Kr.Content.Modelling;
using Kr.Engine;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Cargo;

// A giraffe for a playground: children climb up its neck and slide down its back.
public sealed partial class Treasures
{
    private static readonly Finish coat = Mustard.On(SurfaceKind.Wood);
    private static readonly Finish spots = ShopBrown.On(SurfaceKind.Wood);

    /// <summary>It looks along +x.</summary>
    private static void Giraffe(Form f, Good g)
    {
        double length = g.Length / 2;
        double width = g.Width / 2;
        f.Use(WoodPale).Box((-length, 0, -width), (length, 0.12, width), 0.02);
        f.BothSides(() =>
        {
            foreach (double x in new[] { -0.75, 0.7 })
                f.Use(coat).Side(0.32, 0.46, 0.03, (x - 0.13, 0.12), (x + 0.11, 0.12), (x + 0.16, 2.3), (x - 0.2, 2.3));
            f.Use(spots);
            foreach (double x in new[] { -0.76, 0.69 }) f.Box((x - 0.15, 0.12, 0.3), (x + 0.14, 0.34, 0.48), 0.02);
            Flank(f, g.Height);
        });
        f.Use(coat).Box((-0.95, 2.1, -0.32), (0.95, 2.5, 0.32), 0.05);
        Head(f, g);
        Ladder(f, g.Height);
        Slide(f, length);
    }

    /// <summary>One side of body and neck, cut out of a thick board.</summary>
    private static void Flank(Form f, double height)
    {
        f.Use(coat).Side(0.3, 0.42, 0.03, (-1.02, 2), (0.95, 2), (1.08, 2.5), (1.36, height - 0.95), (0.98, height - 0.9), (0.55, 3.2),
            (-0.75, 2.95), (-1.1, 2.6));
        if (f.Coarse) return;
        // Made anew in each call, so that draws made elsewhere do not shift these spots.
        var dice = new Dice(5);
        foreach (var (x, y, size) in new[]
        {
            (-0.75, 2.55, 0.19), (-0.3, 2.3, 0.17), (-0.22, 2.75, 0.18), (0.25, 2.5, 0.2), (0.62, 2.25, 0.14), (0.72, 2.85, 0.17),
            (0.95, 3.3, 0.16), (0.98, 3.8, 0.15), (1.14, 4.25, 0.13), (1.16, 4.68, 0.11),
        })
        {
            // An arc of 300 degrees in 5 steps has its corners 60 degrees apart, so a turn of up
            // to 60 covers every way such a hexagon can lie.
            double turn = dice.Between(0, 60);
            // The face lies 4 mm outside the board, whose outer side is at 0.42, so that the two
            // do not share a plane.
            f.Use(spots).At((x, y, 0.424), () => f.Face(0, false, Contour.Arc(0, 0, size, 0, 300, 5)), pitch: turn);
        }
    }

    private static void Head(Form f, Good g)
    {
        double top = g.Height - 0.35;
        double nose = g.Length / 2 - 0.01;
        f.Use(coat)
            .Side(-0.2, 0.2, 0.05, (0.95, top - 0.65), (1.36, top - 0.62), (nose, top - 0.42), (nose, top - 0.2), (1.45, top), (1.05, top));
        f.Use(spots).BothSides(() =>
        {
            f.Cylinder((1.15, top - 0.02, 0.1), (1.13, g.Height - 0.06, 0.12), 0.03, 8);
            f.Cylinder((1.13, g.Height - 0.08, 0.12), (1.13, g.Height, 0.12), 0.055, 10);
            f.Cone((1.02, top - 0.08, 0.2), (0.96, top, 0.42), 0.07, 0.02, 8);
        });
        if (f.Coarse) return;
        f.Use(FrameWhite).BothSides(() => f.Cylinder((1.4, top - 0.18, 0.19), (1.4, top - 0.18, 0.212), 0.055, 12, 0));
        f.Use(CarBlack).BothSides(() => f.Cylinder((1.41, top - 0.18, 0.2), (1.41, top - 0.18, 0.22), 0.03, 10, 0));
        f.Use(spots).Tube(0.012, 0, (nose + 0.005, top - 0.33, -0.12), (nose + 0.005, top - 0.36, 0), (nose + 0.005, top - 0.33, 0.12));
    }

    /// <summary>Rungs between the two boards of the neck.</summary>
    private static void Ladder(Form f, double height)
    {
        f.Use(DrovikRed);
        // With a height of 6 there are eight rungs, from 2.75 to 4.85.
        for (double y = 2.75; y < height - 1.1; y += 0.3)
        {
            // Sets each rung 0.036 further forward than the one below, to follow the lean of the
            // neck.
            double x = 0.95 + 0.12 * (y - 2.5);
            f.Cylinder((x, y, -0.34), (x, y, 0.34), 0.025, 8, 0);
        }
    }

    private static void Slide(Form f, double length)
    {
        f.Use(SundrelBlue).Pane((-1, 2.5, -0.26), (-1, 2.5, 0.26), (0.1 - length, 0.35, 0.26), (0.1 - length, 0.35, -0.26));
        // The same surface 2 cm lower, with its corners in the opposite order so that it faces the
        // other way.
        f.Pane((-1, 2.48, 0.26), (-1, 2.48, -0.26), (0.1 - length, 0.33, -0.26), (0.1 - length, 0.33, 0.26));
        f.BothSides(() => f.Beam((-1, 2.58, 0.27), (0.12 - length, 0.43, 0.27), 0.04, 0.18));
    }
}
