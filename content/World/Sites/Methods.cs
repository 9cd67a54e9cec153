/*
 * Plans how a building rises as a row of steps, each offering slots for pieces of cargo amid what
 * the crew has made so far. The three public methods are lazy iterators, so code after a yield
 * runs only when the next step is asked for. PrecastPanels and SteelFrames carry one Progress from
 * step to step, which makes the order of Add and Step matter; Skeleton takes a fresh one from
 * Risen for each leap upwards. Spread and Along work out where the pieces go.
 */
using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>Ways to put up a building from the cargo that is sold. What a piece cannot fill, the crew makes to measure.</summary>
public static class Methods
{
    private const double Panel = 5, PanelHeight = 2.7, ColumnHeight = 3.5;

    /// <summary>For houses with their eaves to the street, whose sides are multiples of 2.5 m.</summary>
    public static IEnumerable<Step> PrecastPanels(Building b)
    {
        var site = new Progress();
        double w = b.Width / 2, d = b.Depth / 2;
        for (int storey = 0; storey < b.Storeys; storey++)
        {
            double y = b.FloorOf(storey), ceiling = b.FloorOf(storey + 1);
            site.Add(f => f.Around(b.Footprint, (length, _) =>
            {
                f.Use(RawConcrete).Block((-0.3, 0, 0), (0, PanelHeight, 0.3));
                // Along sets only whole panels, from the left end of a side, and this wall closes
                // the rest. On 12.5 m two panels reach to 10 m, and 2.5 m is filled about its
                // middle at 11.25 m.
                if (length % Panel > 0.1)
                    f.At((length - length % Panel / 2, 0, 0.15), () => Goods.Wall(f, length % Panel, PanelHeight, isTimber: false));
            }, y));
            yield return site.Step("Walls", Along(b.Footprint, Goods.PrecastWall, y, 0.15), 4,
                y > 0 ? f => Falsework.Scaffold(f, b, y) : null);
            // Closes the gap between the panels' top and the next floor, and reaches 0.3 m out to
            // lie flush over the walls.
            site.Add(f =>
                f.Use(Concrete).SolidBlock((-w - 0.3, y + PanelHeight, -d - 0.3), (w + 0.3, ceiling, d + 0.3)));
        }

        // The trusses make the top of the roof; on a deeper house the crew lengthens them.
        Good truss = Goods.All[Goods.Truss];
        // Where the house is deeper than the truss is long, the truss is lifted by its own slope
        // times what is missing, so that its line still meets the eaves. With a truss 10 m long
        // and 3 m high, a depth of 12 m lifts it by 1 * 3 / 5 = 0.6 m.
        double half = truss.Length / 2, foot = b.Height + Math.Max(0, d - half) * truss.Height / half;
        double[] xs = Spread(b.Width - 0.2, 1.25);
        site.Add(f => f.Use(Timber).BothSides(() =>
        {
            f.SolidBlock((-w, b.Height, half - 0.3), (w, foot + 0.01, half - 0.15));
            foreach (double x in xs) f.Beam((x, foot + 0.08, half), (x, b.Height - 0.15, d + 0.45), 0.1, 0.18);
        }));
        yield return site.Step("Trusses", xs.Select(x => new Slot(Goods.Truss, (x, foot, 0), 90)), 4,
            f => Falsework.Scaffold(f, b, b.Height));

        // Leaves the Progress behind and builds the house itself, from a copy in grey and underlay
        // without dormers, so that battens and the first tiles can lie on its real roof.
        yield return new("Tiles", f =>
        {
            (b with { Wall = PlasterGrey, Base = null, Cover = Underlay, Accent = PlasterGrey, HasDormers = false }).Build(f);
            double slope = Math.Tan(double.DegreesToRadians(b.Pitch));
            // A point 0.21 m above the eaves at z = d, rising to the ridge at z = 0; beyond d it
            // sinks below that, for the overhang.
            Point Roof(double x, double z) => (x, b.Height + 0.21 + (d - z) * slope, z);
            f.BothSides(() =>
            {
                for (double z = 0.2; z < d + 0.4; z += 0.35) f.Use(Timber).Beam(Roof(-w - 0.3, z), Roof(w + 0.3, z), 0.06, 0.04);
                f.At((0, 0.05, 0),
                    () => f.Use(b.Cover).Pane(Roof(-w - 0.35, d + 0.45), Roof(w * 0.3, d + 0.45), Roof(-w * 0.3, 0), Roof(-w - 0.35, 0)));
            });
            Falsework.Scaffold(f, b, b.Height);
            // The deck's top must stay at the height of the slots for the tiles below, and its
            // length must hold them from 0 to w.
            f.Use(WoodPale).SolidBlock((-0.8, b.Height - 0.75, d + 0.5), (w + 0.8, b.Height - 0.6, d + 2.9)).Use(Galvanised);
            foreach (double x in new[] { -0.7, w / 2, w + 0.7 }) f.Beam((x, 0, d + 2.8), (x, b.Height - 0.7, d + 2.8), 0.07);
        }, [.. Enumerable.Range(0, 4).Select(i => new Slot(Goods.RoofTiles, (i * w / 3, b.Height - 0.6, d + 2.2)))]);
    }

    /// <summary>For halls 7.7 m high and 12.5 to 16 m deep.</summary>
    public static IEnumerable<Step> SteelFrames(Building b)
    {
        var site = new Progress();
        double w = b.Width / 2 - 0.35, d = b.Depth / 2 - 0.35, eaves = 2 * ColumnHeight;
        double[] xs = Spread(2 * w, b.Bay);
        IEnumerable<Slot> Columns(double y) =>
            xs.SelectMany(x => new[] { new Slot(Goods.Column, (x, y, d)), new Slot(Goods.Column, (x, y, -d)) });
        yield return site.Step("Columns", Columns(0), 4);

        site.Add(Columns(ColumnHeight));
        site.Add(f => f.BothSides(() =>
        {
            foreach (double x in xs)   // a seat for the beam's end
                f.Use(Primer).Front(x - 0.18, x + 0.18, 0, (5.5, eaves), (d - 0.2, eaves - 0.9), (d + 0.2, eaves), (d + 0.2, eaves + 0.7),
                    (6, eaves + 0.7), (6, eaves))
                    .Solid((x - 0.18, eaves - 0.3, 5.5), (x + 0.18, eaves, d));
            foreach (double y in new[] { 5.2, eaves }) f.Use(Galvanised).Beam((-w, y, d + 0.25), (w, y, d + 0.25), 0.1, 0.18);
            // Braces cross in the first bay only. Spread returns two places or more, so xs[1]
            // exists.
            f.Beam((xs[0], 0.2, d), (xs[1], eaves, d), 0.07).Beam((xs[1], 0.2, d), (xs[0], eaves, d), 0.07);
        }));
        yield return site.Step("Beams", xs.Select(x => new Slot(Goods.MainBeam, (x, eaves, 0), 90)), 4);

        double top = eaves + 0.88, clad = xs[xs.Length / 2];
        site.Add(f =>
        {
            foreach (double z in Spread(2 * d, 1.6)) f.Use(Galvanised).Block((-w, eaves + 0.7, z - 0.05), (w, top, z + 0.05));
            f.Use(b.Wall).BothSides(() => f.SolidBlock((-w - 0.35, 0, d + 0.3), (clad - 2, top, d + 0.4)))
                .SolidBlock((-w - 0.4, 0, -d - 0.3), (-w - 0.3, top, d + 0.3));
            f.Use(b.Cover).Block((-w - 0.4, top, -d - 0.5), (clad - 4, top + 0.1, d + 0.5)).Solid((-w, top - 0.2, -d), (w, top, d));
        });
        // Takes the third and second frames from the right, where the cover laid above has not
        // come yet, and so needs three frames or more.
        yield return site.Step("Roof",
            xs[^3..^1].SelectMany(x => new[] { new Slot(Goods.RoofPlates, (x, top, 3), 90), new Slot(Goods.RoofPlates, (x, top, -3), 90) }),
            4);
    }

    /// <summary>
    /// For towers with storeys of 3.5 m whose sides are multiples of 3.8 m. A core climbs ahead, the glass follows some storeys below.
    /// </summary>
    public static IEnumerable<Step> Skeleton(Building b)
    {
        double[] xs = Spread(b.Width - 1.4, 5.4), zs = Spread(b.Depth - 1.4, 6);
        // Leaves out the places within 4 m of the middle both ways, where the core stands.
        IEnumerable<Slot> Columns(int storey) => xs.SelectMany(x => zs.Where(z => Math.Abs(x) > 4 || Math.Abs(z) > 4)
            .Select(z => new Slot(Goods.Column, (x, b.FloorOf(storey), z))));
        // The tower with `floors` storeys of columns, the lowest `glazed` of them finished. Decks
        // start at 1, as the ground needs none, and the core stops one floor above the last
        // storey.
        Progress Risen(int floors, int glazed)
        {
            var site = new Progress();
            if (glazed > 0) site.Add((b with { Storeys = glazed, Roof = Roof.None, Sign = "" }).Build);
            for (int storey = glazed; storey < floors; storey++) site.Add(Columns(storey));
            site.Add(f =>
            {
                for (int storey = Math.Max(glazed, 1); storey <= floors; storey++)
                    Falsework.Deck(f, b, b.FloorOf(storey), hasRail: storey > glazed);
                Falsework.Core(f, b.FloorOf(Math.Min(floors + 2, b.Storeys + 1)));
            });
            return site;
        }
        yield return Risen(0, 0).Step("Columns", Columns(0), 5);

        int middle = b.Storeys / 2;
        // Counts on 8 storeys or more, so that `glazed` is not negative. Of 20, six are finished,
        // columns fill storeys 6 to 9, and those of storey 10 are added to carry the slabs at
        // floor 11.
        Progress half = Risen(middle, middle - 4);
        double y = b.FloorOf(middle + 1);
        half.Add(Columns(middle));
        half.Add(f =>
        {
            foreach (double x in xs) f.Use(Primer).SolidBlock((x - 0.28, y - 0.4, zs[0]), (x + 0.28, y + 0.01, zs[^1]));
        });
        IEnumerable<Slot> slabs = xs.Zip(xs.Skip(1), (left, right) => (left + right) / 2)
            .SelectMany(x =>
                Spread(b.Depth - 3.4, 2.45).Where(z => Math.Abs(x) > 6 || Math.Abs(z) > 4.5).Select(z => new Slot(Goods.Slab, (x, y, z))));
        yield return half.Step("Slabs", slabs, 6);

        yield return Risen(b.Storeys, b.Storeys - 3).Step("Glass", Along(b.Footprint, Goods.GlassFront, b.FloorOf(b.Storeys - 3), 0.15), 6);
        yield return new("Crown", b.Build, new Slot(Goods.Crown, (0, b.Height + 2.8, 0)));
    }

    /// <summary>As many pieces as fit on each side of a footprint, from its left end and `outside` metres before it.</summary>
    internal static IEnumerable<Slot> Along(Flat[] footprint, string cargo, double y, double outside)
    {
        double piece = Goods.All[cargo].Length;
        foreach (var (a, b) in footprint.Zip([.. footprint[1..], footprint[0]]))
        {
            double length = double.Hypot(b.X - a.X, b.Y - a.Y), x = (b.X - a.X) / length, z = (b.Y - a.Y) / length;
            // `at` is the middle of a piece, and the 0.01 lets the last one in despite rounding.
            // The offset (-z, x) points outwards only if the corners run so that the side at the
            // greatest z goes towards +x.
            for (double at = piece / 2; at + piece / 2 < length + 0.01; at += piece)
                yield return new(cargo, (a.X + x * at - z * outside, y, a.Y + z * at + x * outside),
                    double.RadiansToDegrees(Math.Atan2(-z, x)));
        }
    }

    /// <summary>Places from one end of a length to the other, about `apart` from each other and centred on 0.</summary>
    internal static double[] Spread(double length, double apart)
    {
        // Rounding the gaps keeps both ends occupied and bends `apart` instead: 9.8 m at 1.25
        // gives 8 gaps of 1.225 and 9 places. At least one gap avoids dividing by zero.
        int gaps = Math.Max(1, (int)Math.Round(length / apart));
        return [.. Enumerable.Range(0, gaps + 1).Select(i => length * i / gaps - length / 2)];
    }
}
