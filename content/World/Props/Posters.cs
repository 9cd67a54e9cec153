/*
 * Draws posters round a pillar as flat shapes, each lifted a number of thin layers off the
 * surface. Paste lays the paper and the coloured ground, lets the poster's own picture draw
 * through a Printer, writes title and date, and on a detailed form has Tear cover some of it
 * again. The layer number settles what hides what: paper 0, ground 1, pictures from 2, lettering
 * 5, torn print 6, bare paste 7. The only state is the fixed table, whose index also seeds the
 * tears.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>What the town's clubs and stages print, and the weather takes off again.</summary>
internal static class Posters
{
    /// <summary>
    /// RoadThings.Pillar counts on these: its rows are 1.17 apart, just more than Height, and
    /// posters in one row have a third of the girth each, about 1.06, for a Width of 0.84.
    /// </summary>
    private const double Width = 0.84, Height = 1.12, Border = 0.025;

    /// <summary>Between what is printed on top of each other. Thinner paper would flicker from afar.</summary>
    private const double Layer = 0.002;

    private static readonly Finish paper = Sailcloth, paste = ShopGreen.Lighter(-10);

    private sealed record Poster(string Title, string Date, Finish Ground, Finish Ink, Action<Printer> Picture);

    /// <summary>Draws on paper round a pillar: x from the middle to the right, y from the foot.</summary>
    private sealed class Printer(Form f, double radius)
    {
        public Printer Draw(int layer, Finish ink, params Flat[] outline)
        {
            f.Use(ink.On(SurfaceKind.Cloth)).FaceRound(radius + layer * Layer, outline);
            return this;
        }

        public Printer Oblong(int layer, Finish ink, double x0, double y0, double x1, double y1) =>
            Draw(layer, ink, (x0, y0), (x1, y0), (x1, y1), (x0, y1));

        /// <summary>
        /// The arc stops one step before the full turn, so that the first corner is not repeated:
        /// 16 corners run from 90 to 427.5 degrees in 15 steps of 22.5.
        /// </summary>
        public Printer Disc(int layer, Finish ink, double x, double y, double size, int corners = 16) =>
            Draw(layer, ink, Contour.Arc(x, y, size, 90, 450 - 360.0 / corners, corners - 1));

        public void Write(Finish ink, string text, double y, double height) => f.Use(ink.On(SurfaceKind.Cloth))
            .At((0, y, 0), () => f.LettersRound(text, height, radius + 5 * Layer, slant: 0));
    }

    /// <summary>
    /// Pictures stay within 0.395 to either side, where the border begins, and between about 0.20
    /// and 0.92 in height, clear of date and title. The pillar turns 60 degrees for each entry, so
    /// a seventh would land on the first.
    /// </summary>
    private static readonly Poster[] posters =
    [
        new("REGATTA", "8 JUNE", CladTeal, Sailcloth, static p => p.Oblong(2, ShopBlue, -0.395, 0.20, 0.395, 0.40)
            .Disc(2, Mustard, 0.22, 0.76, 0.10).Draw(3, Sailcloth, (-0.28, 0.40), (-0.02, 0.40), (-0.02, 0.90))
            .Draw(3, ShopRed, (0.02, 0.40), (0.24, 0.40), (0.02, 0.82))
            .Draw(3, Charcoal, (-0.18, 0.29), (0.15, 0.29), (0.24, 0.37), (-0.26, 0.37))),
        new("CIRCUS", "3-9 MAY", Mustard, Wine, static p =>
        {
            for (int i = 0; i < 6; i++) p.Oblong(2, i % 2 == 0 ? Wine : Sailcloth, i * 0.1 - 0.3, 0.24, i * 0.1 - 0.2, 0.56);
            p.Draw(2, Wine, (-0.36, 0.56), (0.36, 0.56), (0.03, 0.83), (-0.03, 0.83))
                .Draw(3, Sailcloth, (-0.1, 0.56), (0.1, 0.56), (0, 0.81)).Draw(3, Charcoal, (-0.08, 0.24), (0.08, 0.24), (0, 0.50))
                .Draw(3, ShopBlue, (0, 0.82), (0.14, 0.865), (0, 0.91));
        }),
        new("JAZZ", "FRI 21.00", Wine, Mustard, static p => p.Disc(2, Charcoal, 0, 0.56, 0.33, 24)
            .Draw(3, ClothSlate, (0, 0.56), (0.31, 0.62), (0.26, 0.74)).Draw(3, ClothSlate, (0, 0.56), (-0.31, 0.50), (-0.26, 0.38))
            .Disc(4, Mustard, 0, 0.56, 0.12).Disc(5, Charcoal, 0, 0.56, 0.02, 8)),
        new("HILL RUN", "2 SEPT", TrevaBlue, Sailcloth, static p => p.Disc(2, ShopRed, -0.2, 0.76, 0.10)
            .Draw(3, ClothSlate, (-0.16, 0.20), (0.395, 0.20), (0.395, 0.50), (0.14, 0.86))
            .Draw(4, Sailcloth, (0.048, 0.66), (0.27, 0.68), (0.14, 0.86))
            .Draw(5, Moss, (-0.395, 0.20), (0.30, 0.20), (-0.12, 0.56), (-0.395, 0.44))),
        new("CUP TIE", "30 AUG", QuistGreen, Sailcloth, static p =>
        {
            // Lines are made by covering: the green disc of 0.295 leaves a ring 0.015 wide of the
            // one of 0.31, and hides the middle of the halfway line.
            p.Oblong(2, Sailcloth, -0.395, 0.545, 0.395, 0.56).Disc(3, Sailcloth, 0, 0.55, 0.31, 24).Disc(4, QuistGreen, 0, 0.55, 0.295, 24)
                .Disc(5, Sailcloth, 0, 0.55, 0.20, 20).Disc(6, Charcoal, 0, 0.55, 0.07, 5);
            // Five patches, 72 degrees apart. They start at 54, not 90, and so face the flat sides
            // of the middle pentagon, not its corners.
            foreach (Flat patch in Contour.Arc(0, 0.55, 0.155, 54, 342, 4)) p.Disc(6, Charcoal, patch.X, patch.Y, 0.035, 5);
        }),
        new("ROSES", "21 JUNE", ShopBlue, Linen, static p =>
        {
            p.Oblong(2, Moss, -0.015, 0.20, 0.015, 0.62).Draw(2, Moss, (0.015, 0.28), (0.20, 0.36), (0.22, 0.46), (0.10, 0.42))
                .Draw(2, Moss, (-0.015, 0.24), (-0.10, 0.38), (-0.22, 0.42), (-0.20, 0.32));
            foreach (Flat petal in Contour.Arc(0, 0.68, 0.13, 0, 288, 4)) p.Disc(3, ShopRed, petal.X, petal.Y, 0.105, 10);
            p.Disc(4, Wine, 0, 0.68, 0.11, 10).Disc(5, Mustard, 0, 0.68, 0.045, 8);
        }),
    ];

    public static int Count => posters.Length;

    /// <summary>Round a pillar that stands at the origin, on the side that faces +z.</summary>
    public static void Paste(Form f, int number, double radius)
    {
        Poster poster = posters[number];
        var printer = new Printer(f, radius);
        const double Half = Width / 2, Inner = Half - Border;
        printer.Oblong(0, paper, -Half, 0, Half, Height).Oblong(1, poster.Ground, -Inner, Border, Inner, Height - Border);
        poster.Picture(printer);
        printer.Write(poster.Ink, poster.Title, 0.935, 0.115);
        printer.Write(poster.Ink, poster.Date, 0.075, 0.085);
        if (!f.Coarse) Tear(printer, number);
    }

    /// <summary>A corner is gone, and the edges have come off in places: the print first, then the paper.</summary>
    private static void Tear(Printer printer, int number)
    {
        // Both lie above the lettering. The patches of CUP TIE share layer 6, but are too near the
        // middle for a tear to reach.
        const int Print = 6, Paper = 7;
        const double Half = Width / 2 + 0.002;
        // Seeded by the poster's number. A draw added or moved here changes the tears that come
        // after it.
        var dice = new Dice(number);
        double side = dice.Pick(-1, 1), wide = dice.Between(0.08, 0.2), high = dice.Between(0.08, 0.22);
        double foot = dice.Chance(0.5) ? 0 : Height, inwards = foot > 0 ? -1 : 1;
        // The print goes 1.35 times as far as the paper, which leaves a rim of blank paper round
        // the bare paste: 0.135 against 0.1.
        Draw(Print, paper, 1.35);
        Draw(Paper, paste, 1);
        for (int i = 0; i < 5; i++)
        {
            // The depth takes the sign of the edge, so that subtracting it leads inwards on both
            // sides: -0.422 less -0.05 is -0.372.
            double y = dice.Between(0.2, Height - 0.2), edge = dice.Pick(-Half, Half), deep = Math.Sign(edge) * dice.Between(0.03, 0.07);
            Corner(Print, paper, (edge, y - dice.Between(0.02, 0.09)), (edge, y + dice.Between(0.02, 0.09)), (edge - deep, y));
        }

        void Draw(int layer, Finish ink, double size) => Corner(layer, ink, (side * Half, foot), (side * (Half - wide * size), foot),
            (side * Half, foot + inwards * high * size));

        // Counter-clockwise, whichever corner it is
        void Corner(int layer, Finish ink, Flat a, Flat b, Flat c)
        {
            // The sign of the cross product tells the direction. At the lower right corner it is
            // negative, so b and c change places.
            bool isTurned = (b.X - a.X) * (c.Y - a.Y) < (b.Y - a.Y) * (c.X - a.X);
            printer.Draw(layer, ink, isTurned ? [a, c, b] : [a, b, c]);
        }
    }
}
