using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>
/// The wall against which a neighbour was built. One sees it in gaps, where the row ends or steps back, and while the neighbour lets the
/// player see his machine. Places on it are measured from the street, and what is big lies far from there: a neighbour who stands back
/// hides all of it or nothing.
/// </summary>
public sealed partial class Facade
{
    /// <summary>Metres for which the street front turns the corner.</summary>
    private const double Corner = 0.5;

    /// <summary>Metres by which paint and plaster lie before one another, so that they don't flicker from afar.</summary>
    private const double Coat = 0.02;

    private const double SootyTop = 1.5;

    /// <summary>Makers that nobody remembers, and what they sold.</summary>
    private static readonly (string Maker, string Goods)[] adverts =
        [("OLVANTA", "COFFEE"), ("TARNBECK", "ALE"), ("SOLVIRA", "SOAP"), ("PELLWICK", "TEA"), ("HADDERBY", "BISCUITS"), ("ZARNO", "INK")];

    /// <summary>Where the big things are: shares of the wall's length from the street.</summary>
    private double FieldStart => length * 0.34;

    private double FieldEnd => length * 0.92;

    private void SideWall(Form f)
    {
        bool hasGable = b.Roof is Roof.Eaves or Roof.Mansard;   // the wall goes on in it without a seam
        f.Use(b.SideWall).Sheet(0, 0, length, hasGable ? b.Height : b.Height - SootyTop);
        if (!hasGable) f.Sooty(0, b.Height - SootyTop, length, b.Height);
        TurnCorner(f);
        if (b.Roof == Roof.Flat) Stairwell(f);
        else if (b.IsTimbered)
        {
            Framework(f);
            BlindWindows(f, 0, 1);
        }
        else
        {
            double top = Feature(f);
            BlindWindows(f, Math.Max(1, FirstStoreyOver(top)), b.Storeys);
            if (hasGable) AtticWindow(f, isBesideChimney: top > b.Height);
        }
        for (int storey = 1; storey < b.Storeys; storey++) Landing(f, storey);
        if (!f.Coarse) f.Use(Granite).Ledge(0, -Footing, length, 0.45, 5 * Coat);
    }

    /// <summary>What tells this wall from the others, and how high it reaches.</summary>
    private double Feature(Form f) => new Dice(b.Seed, 14, side).Next(8) switch
    {
        0 or 1 => Advert(f),
        2 => Ivy(f),
        3 or 4 => ChimneyBreast(f),
        5 => LostNeighbour(f),
        _ => BarePatch(f),
    };

    private int FirstStoreyOver(double top) => Enumerable.Range(0, b.Storeys).FirstOrDefault(storey => b.FloorOf(storey) >= top, b.Storeys);

    /// <summary>An oblong that begins so many metres from the street.</summary>
    private Form Coated(Form f, double from, double low, double to, double high, int coats = 1) =>
        f.Sheet(Left(from, to), low, Left(from, to) + to - from, high, coats * Coat);

    private double Left(double from, double to) => StartsInFront ? from : length - to;

    /// <summary>
    /// The base, the wall and the mouldings of the street front end a little way round the corner. Below timber and balconies, the base
    /// runs on.
    /// </summary>
    private void TurnCorner(Form f)
    {
        double first = b.FloorOf(1);
        if (b.Base is { } foot) Coated(f.Use(foot), 0, 0, b.IsTimbered || b.Roof == Roof.Flat ? length : Corner, first);
        if (b.SideWall != b.Wall) Coated(f.Use(b.Wall), 0, b.Base is null ? 0 : first, Corner, b.Height);
        if (b.Glazing != Glazing.Moulded || f.Coarse) return;
        double left = Left(0, Corner), right = left + Corner;
        f.Use(b.Trim).Ledge(left, first - 0.08, right, first + 0.16, 0.1).Ledge(left, b.Height - 0.4, right, b.Height, 0.14);
    }

    /// <summary>The window of a landing.</summary>
    private void Landing(Form f, int storey) => f.At((0, b.FloorOf(storey), 0), () =>
    {
        const double Wide = 0.9, Sill = 0.75, Head = 2;
        double left = Left(length * 0.16, length * 0.16 + Wide);
        Opening o = new(OpeningKind.Window, 0, left, Sill, left + Wide, Head);
        f.Use(b.Panes).Room(o.Left, Sill, o.Right, Head, 3 * Coat, RoomKind.Home, (b.Seed + storey) & 63, GroupOf(storey, side));
        if (f.Coarse) return;
        f.Use(b.Trim).Sheet(o.Left - 0.1, Sill - 0.1, o.Right + 0.1, Head + 0.1, 2 * Coat);
        Sashes(f.Use(b.Frames), o, 4 * Coat, 0.06, 1, 0.5);
        f.Use(b.Trim).Ledge(o.Left - 0.14, Sill - 0.08, o.Right + 0.14, Sill, 0.1);
    });

    /// <summary>In the middle of the gable, or where a chimney goes up, next to it on the yard's side.</summary>
    private void AtticWindow(Form f, bool isBesideChimney)
    {
        const double Wide = 0.84, Sill = 0.75, Head = 1.85, Aside = 1.6;
        double from = (length - Wide) / 2 + (isBesideChimney ? Aside : 0), left = Left(from, from + Wide);
        Roofs.Attic(f, b, new(OpeningKind.Window, 0, left, b.Height + Sill, left + Wide, b.Height + Head), 2 * Coat);
    }

    /// <summary>A strip in the colour of the balconies marks the stairs of newer houses.</summary>
    private void Stairwell(Form f) => Coated(f.Use(b.Accent), length * 0.16 - 0.35, b.FloorOf(1), length * 0.16 + 1.25, b.Height);

    /// <summary>Posts, rails and braces, plainer than on the front.</summary>
    private void Framework(Form f)
    {
        const double W = 0.18;
        const int Posts = 6;
        double step = (length - W) / Posts;
        for (int storey = 1; storey < b.Storeys; storey++)
            f.At((0, b.FloorOf(storey), 0), () =>
            {
                double height = b.FloorOf(storey + 1) - b.FloorOf(storey);
                f.Use(b.Trim).Sheet(0, -W, length, W, 2 * Coat);
                for (int i = 0; i <= Posts; i++) f.Sheet(i * step, W, i * step + W, height, Coat);
                if (f.Coarse) return;
                f.Sheet(0, height * 0.55, length, height * 0.55 + W, Coat).Stripe((W, height - 0.1), (step, W), W, Coat)
                    .Stripe((length - W, height - 0.1), (length - step, W), W, Coat);
            });
        f.Sheet(0, b.Height - W, length, b.Height, 2 * Coat);
    }

    /// <summary>Painted on the wall when the street was young, and paler every year.</summary>
    private double Advert(Form f)
    {
        const double Pale = 0.3, Band = 0.3, Foot = 1.5, Edge = 0.12;
        var dice = new Dice(b.Seed, 15);
        var (maker, goods) = dice.Pick(adverts);
        double left = Left(FieldStart, FieldEnd), right = left + FieldEnd - FieldStart, wide = right - left, middle = (left + right) / 2;
        double low = b.Storeys > 3 ? b.FloorOf(1) + 0.4 : Foot, top = Math.Min(low + wide * 0.8, b.Height - 0.7);
        double line = double.Lerp(low, top, Band);
        Finish ground = Faded(dice.Pick(ShopGreen, ShopBlue, ShopRed, ShopBrown)), ink = Faded(PlasterIvory.Lighter(24));
        f.Use(f.Coarse ? ground : ink).Sheet(left, low, right, top, Coat);
        if (f.Coarse) return top;
        f.Use(ground).Sheet(left + Edge, line + Edge / 2, right - Edge, top - Edge, 2 * Coat)
            .Sheet(left + Edge, low + Edge, right - Edge, line - Edge / 2, 2 * Coat).Use(ink)
            .Words(maker, (middle, (line + top) / 2, 3 * Coat), (top - low) * 0.36, wide - 0.8, face: SignFace.Slab)
            .Words(goods, (middle, (low + line) / 2, 3 * Coat), (top - low) * Band * 0.5, wide - 1, face: SignFace.Book);
        return top;

        Finish Faded(Finish paint) => paint.On(b.SideWall.Kind).Towards(b.SideWall, Pale);
    }

    /// <summary>Has climbed from the yard, and thins out towards the eaves.</summary>
    private double Ivy(Form f)
    {
        const double Highest = 9.5;
        int leaves = f.Coarse ? 5 : 170, rungs = f.Coarse ? 2 : 8;
        float size = f.Coarse ? 2.4f : 0.85f;
        double top = Math.Min(b.Height - 0.4, Highest), middle = (FieldStart + FieldEnd) / 2, half = (FieldEnd - FieldStart) / 2;
        f.Use(HedgeShade).Face(Coat, false, [.. Enumerable.Range(0, rungs + 1).Select(i => Edge((double)i / rungs, -0.7)),
            .. Enumerable.Range(0, rungs + 1).Select(i => Edge(1 - (double)i / rungs, 0.7))]);
        var random = new Random(b.Seed);
        for (int i = 0; i < leaves; i++)
        {
            Flat here = Edge(Math.Pow((i + 0.5) / leaves, 1.25), random.NextDouble() * 2 - 1);
            var at = new Vector3((float)here.X, (float)here.Y, 0.1f);
            f.Use(LeafOak.Lighter(random.Next(26) - 22));
            Leaves.Card(f, random, at, size, new(at - Vector3.UnitZ, Vector3.One), Vector3.UnitZ * 4, 0.7f);
        }
        return top;

        Flat Edge(double up, double aside)
        {
            double wide = half * (1 - 0.7 * up) * (0.8 + 0.2 * Math.Sin(up * 17 + b.Seed + 2 * Math.Sign(aside)));
            double x = middle + 0.4 * Math.Sin(up * 6 + b.Seed) + aside * wide;
            return (Left(x, x), up * top);
        }
    }

    /// <summary>Where the stoves are. It goes up to the roof, between irons that hold the floors.</summary>
    private double ChimneyBreast(Form f)
    {
        const double Half = 0.65, Foot = 0.95, Proud = 0.16;
        double middle = length / 2, slope = Math.Tan(double.DegreesToRadians(b.Pitch));
        double top = b.Height + (b.Roof == Roof.Eaves ? (middle - Half) * slope : b.Roof == Roof.Mansard ? 2.8 : 0);
        f.Use(b.SideWall.Lighter(-5)).Ledge(middle - Half, 0, middle + Half, top, Proud);
        if (f.Coarse) return top;
        f.Ledge(middle - Foot, 0, middle + Foot, b.FloorOf(1), Proud + Coat).Use(b.Trim)
            .Ledge(middle - Foot - 0.06, b.FloorOf(1) - 0.06, middle + Foot + 0.06, b.FloorOf(1) + 0.08, Proud + 0.06);
        for (int storey = 1; storey < b.Storeys; storey++) Tie(f, length * 0.78, b.FloorOf(storey));
        return top;
    }

    /// <summary>An iron cross at the end of a beam, so many metres from the street.</summary>
    private void Tie(Form f, double from, double at)
    {
        const double Half = 0.22, Thick = 0.055;
        double x = Left(from, from);
        f.Use(Rust.Lighter(-30)).Stripe((x - Half, at - Half), (x + Half, at + Half), Thick, 2 * Coat)
            .Stripe((x - Half, at + Half), (x + Half, at - Half), Thick, 2 * Coat);
    }

    /// <summary>A lower house once leant here. One still sees where its roof was, its floors and its stoves.</summary>
    private double LostNeighbour(Form f)
    {
        const double Room = 2.6, Rise = 2, Hearth = 0.4;
        double left = Left(FieldStart, FieldEnd), right = left + FieldEnd - FieldStart, middle = (left + right) / 2;
        int storeys = Math.Max(1, b.Storeys - 2);
        double eaves = storeys * Room + 0.3, top = eaves + Rise;
        Finish wall = b.SideWall, mortar = wall.Towards(PlasterGrey, 0.45).Lighter(-6);
        f.Use(wall.Lighter(-13)).Face(Coat, false, (left, 0), (right, 0), (right, eaves), (middle, top), (left, eaves)).Use(mortar);
        if (f.Coarse) return top;
        f.Stripe((left - 0.3, eaves - 0.16), (middle, top), 0.15, 2 * Coat)
            .Stripe((middle, top), (right + 0.3, eaves - 0.16), 0.15, 2 * Coat)
            .Sheet(left, 0, left + 0.13, eaves, 2 * Coat).Sheet(right - 0.13, 0, right, eaves, 2 * Coat);
        for (int storey = 0; storey < storeys; storey++)
        {
            double floor = storey * Room + 0.3;
            if (storey > 0) f.Use(mortar).Sheet(left, floor - 0.16, right, floor, 2 * Coat);
            f.Use(mortar).Sheet(middle - Hearth - 0.15, floor, middle + Hearth + 0.15, floor + 1.25, 2 * Coat)
                .Use(wall.Lighter(-60)).Sheet(middle - Hearth, floor, middle + Hearth, floor + 0.95, 3 * Coat);
        }
        return top;
    }

    /// <summary>Where plaster has come off near the yard. Bricks have none to lose.</summary>
    private double BarePatch(Form f)
    {
        if (f.Coarse || b.SideWall.Kind != SurfaceKind.Plaster) return 0;
        double at = Math.Min(FieldEnd, length - 1.1), x = Left(at, at), way = StartsInFront ? -1 : 1;
        Flat[] patch = [(-0.9, 0), (1.9, 0), (1.5, 0.7), (0.9, 0.8), (0.6, 1.5), (0, 1.9), (-0.5, 1.4), (-0.7, 0.9)];
        foreach (var (scale, finish, coats) in new[] { (1.12, b.SideWall.Lighter(-26), 1), (1.0, BrickOld, 2) })
            f.Use(finish).Face(coats * Coat, false, Array.ConvertAll(patch, p => new Flat(x + way * p.X * scale, 0.2 + p.Y * scale)));
        return 0;
    }

    /// <summary>Walled up when the neighbour came, or only there for the looks.</summary>
    private void BlindWindows(Form f, int from, int end)
    {
        const double Wide = 1, Sill = 0.8, Head = 2.2, Frame = 0.12, Shade = 0.1;
        for (int storey = from; storey < end && !f.Coarse; storey++)
            foreach (double share in new[] { 0.42, 0.68 })
            {
                double left = Left(length * share, length * share + Wide), low = b.FloorOf(storey) + Sill, top = low + Head - Sill;
                Finish wall = storey == 0 && b.Base is { } foot ? foot : b.SideWall;
                f.Use(b.Trim).Sheet(left - Frame, low - Frame, left + Wide + Frame, top + Frame, 2 * Coat)
                    .Use(wall.Lighter(-12)).Sheet(left, low, left + Wide, top, 3 * Coat);
                f.Use(wall.Lighter(-50)).Sheet(left, top - Shade, left + Wide, top, 4 * Coat);
            }
    }
}
