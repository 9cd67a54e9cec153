/*
 * Makes the upright faces of a house in the plane z = 0. Wall takes the rectangles from Openings,
 * covers the rest of the plane with panes, then fills each hole: Recess lines its sides, and
 * Glazing, Door or Casement closes it. These work from the hole's lower left corner, and the
 * shared Reveal keeps glass, leaf and lining at one depth.
 */
using Kr.Content.Modelling;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.TestTrack;

public static partial class Houses
{
    private const double Reveal = -0.16;   // windows sit this deep in the wall

    /// <summary>A wall in the plane x, y facing +z, cut open for its doors and windows.</summary>
    private static void Wall(Form f, double length, double height, Opening[] openings, Style style)
    {
        // An edge outside 0 to end would carry the wall past its own size, so openings must lie
        // inside it. Without openings one pane remains.
        double[] Edges(IEnumerable<double> edges, double end) => [.. edges.Append(0).Append(end).Distinct().Order()];
        double[] xs = Edges(openings.SelectMany(o => new[] { o.X, o.X + o.Width }), length), ys = Edges(openings.SelectMany(o => new[] { o.Y, o.Y + o.Height }), height);
        f.Use(style.Wall);
        for (int i = 0; i < xs.Length - 1; i++)
            for (int j = 0; j < ys.Length - 1; j++)
            {
                // The edges of the openings are themselves grid lines, so a cell lies wholly
                // inside or outside and its middle settles which. A window from 2 to 3 in a 5 m
                // wall gives the columns 0 to 2, 2 to 3 and 3 to 5.
                double x = (xs[i] + xs[i + 1]) / 2, y = (ys[j] + ys[j + 1]) / 2;
                if (Array.Exists(openings, o => x > o.X && x < o.X + o.Width && y > o.Y && y < o.Y + o.Height)) continue;
                f.Pane((xs[i], ys[j], 0), (xs[i + 1], ys[j], 0), (xs[i + 1], ys[j + 1], 0), (xs[i], ys[j + 1], 0));
            }
        foreach (Opening o in openings)
            f.At((o.X, o.Y, 0), () =>
            {
                Recess(f, o.Width, o.Height, style.Wall);
                // Taken from place and wall length alone, so coarse and fine builds ask for the
                // same pane: X 0.73, Y 1.25 and length 10 give 34.
                Finish pane = WindowNumber((int)(o.X * 1.3 + o.Y * 2.7 + length * 3));
                // Coarse is asked first, so a door then becomes a plain pane as well.
                if (f.Coarse) Glazing(f, pane, o.Width, o.Height);
                else if (o.IsDoor) Door(f, o.Width, o.Height, style.Shutters);
                else Casement(f, pane, o.Width, o.Height, style.Shutters);
            });
    }

    private static void Recess(Form f, double w, double h, Finish wall)
    {
        const double T = Reveal;
        f.Use(wall).Pane((0, 0, 0), (0, 0, T), (0, h, T), (0, h, 0)).Pane((w, 0, T), (w, 0, 0), (w, h, 0), (w, h, T))
            .Pane((0, h, T), (w, h, T), (w, h, 0), (0, h, 0)).Pane((0, 0, 0), (w, 0, 0), (w, 0, T), (0, 0, T));
        if (f.Coarse) return;
        f.Use(PlasterWhite).Box((-0.13, -0.02, 0), (0, h + 0.13, 0.03), 0).Box((w, -0.02, 0), (w + 0.13, h + 0.13, 0.03), 0)
            .Box((-0.13, h, 0), (w + 0.13, h + 0.14, 0.035), 0);
    }

    private static void Glazing(Form f, Finish pane, double w, double h) => f.Use(pane).Pane((0, 0, Reveal), (w, 0, Reveal), (w, h, Reveal), (0, h, Reveal));

    private static void Door(Form f, double w, double h, Finish paint)
    {
        const double T = Reveal;
        f.Use(paint).Box((0, 0, T - 0.03), (w, h, T + 0.02), 0.01);
        foreach (double y in new[] { 0.12, 1.18 }) f.Box((0.14, y, T), (w - 0.14, y + 0.86, T + 0.045), 0.02);
        f.Use(Chrome).Tube(0.012, 0.02, (w - 0.12, 1.02, T), (w - 0.12, 1.02, T + 0.08), (w - 0.22, 1.02, T + 0.08));
        // Its front lies 5 mm before the upper panel, which would otherwise cover it.
        f.Use(Window).Box((0.2, 1.34, T + 0.02), (w - 0.2, 1.92, T + 0.05), 0.004);
    }

    /// <summary>A window with curtains, bars, sill and shutters.</summary>
    private static void Casement(Form f, Finish pane, double w, double h, Finish shutters)
    {
        const double T = Reveal;
        Glazing(f, pane, w, h);
        f.Use(Curtain);
        foreach (double x in new[] { 0.06, w - 0.26 }) f.Pane((x, 0.05, T + 0.004), (x + 0.20, 0.05, T + 0.004), (x + 0.20, h - 0.05, T + 0.004), (x, h - 0.05, T + 0.004));
        f.Use(WoodWhite);
        foreach (double x in new[] { 0, w / 2 - 0.035, w - 0.07 }) f.Box((x, 0, T), (x + 0.07, h, T + 0.05), 0);
        f.Box((0.05, 0, T), (w - 0.05, 0.07, T + 0.045), 0).Box((0.05, h * 0.66, T), (w - 0.05, h * 0.66 + 0.035, T + 0.045), 0)
            .Box((0.05, h - 0.07, T), (w - 0.05, h, T + 0.045), 0);
        f.Use(Concrete).Box((-0.16, -0.09, 0.001), (w + 0.16, 0.0, 0.09), 0.01).Use(shutters);
        // Half a window wide each, they begin 15 cm from the opening, just clear of the 13 cm
        // frame from Recess.
        foreach (double x in new[] { -0.15 - w / 2, w + 0.15 })
        {
            f.Box((x, 0, 0.015), (x + w / 2, h, 0.055), 0);
            for (int i = 0; i < 2; i++) f.Box((x + 0.06, 0.07 + i * h / 2, 0.05), (x + w / 2 - 0.06, h / 2 - 0.07 + i * h / 2, 0.068), 0);
        }
    }
}
