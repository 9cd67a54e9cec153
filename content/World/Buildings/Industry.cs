/*
 * Draws industrial structures into the form the caller hands over, from single primitives up to
 * whole girders and heaps. Bigger parts are built on smaller ones: drums end with a gallery that
 * strings railings round the top, the conveyor hangs on a lattice girder, and a heap is a mound
 * with a solid core. The form's current finish is shared state, so a finish must be chosen before
 * a railing or lattice is drawn. When the form is coarse, small details are dropped or divided
 * more roughly.
 */
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>Parts of which works and plants are put together.</summary>
public static class Industry
{
    /// <summary>A chimney of brick, or of concrete with red and white rings.</summary>
    public static void Chimney(Form f, Point at, double height, bool isBrick) => f.At(at, () =>
    {
        double foot = height / 22, head = foot * 0.6;
        f.Use(isBrick ? BrickDark : Concrete).Cone((0, -1, 0), (0, height, 0), foot, head, 20, 0)
            .Solid((-foot, 0, -foot), (foot, height, foot));
        for (int i = 0; i < 4; i++)
        {
            // Brick bands lie 18% of the height apart, concrete rings 6%. At 50 m, brick gets thin
            // bands at 41, 32, 23 and 14; concrete gets rings 3 m high from 47, 44, 41 and 38,
            // which stack without gaps up to the top.
            double y = height * (1 - 0.06 * (i + 1) * (isBrick ? 3 : 1)), top = y + (isBrick ? 0.3 : height * 0.06);
            // Follows the taper of the shaft and stays at least 0.06 outside it, so that a band is
            // not buried in the wall.
            double Radius(double level) => double.Lerp(foot, head, level / height) + 0.06;
            f.Use(isBrick ? Sandstone : i % 2 == 0 ? SheetRed : PlasterChalk).Cone((0, y, 0), (0, top, 0), Radius(y), Radius(top), 20, 0);
        }
        f.Use(Coal).Cylinder((0, height, 0), (0, height + 0.5, 0), head + 0.15, 20, 0).Use(SignRed)
            .Block((-0.2, height, head), (0.2, height + 0.4, head + 0.4));
    });

    /// <summary>A drum on legs that ends in a funnel.</summary>
    public static void Silo(Form f, Point at, double radius, double height, Finish paint, Finish band) => f.At(at, () =>
    {
        // The funnel reaches full width at the waist, 6.4 m up for a radius of 3, so the height
        // must exceed that. Legs stand on a square of half side 0.7 radius, whose corners lie at
        // 0.99 radius, just inside the drum.
        double waist = 2.5 + radius * 1.3, r = radius * 0.7;
        f.Use(paint).Lathe((0, 0, 0), (0, 1, 0), 20, (2.5, 0), (2.5, 0.3), (waist, radius), (height, radius), (height + radius * 0.3, 0));
        f.Use(band).Cylinder((0, height - 3, 0), (0, height - 1.6, 0), radius + 0.04, 20, 0).Solid((-r, 0, -r), (r, height, r));
        // Each side draws only the leg at its start and one brace, so four sides give four legs.
        f.Use(WornSteel).Around(Form.Oblong(2 * r, 2 * r),
            (length, _) => f.Beam((0, 0, 0), (0, waist + 0.3, 0), 0.22).Beam((0, 0.3, 0), (length, waist - 0.5, 0), 0.09));
        Gallery(f, radius, height);
    });

    /// <summary>
    /// A standing drum with a shallow cone for a roof; its wall begins 1 m below ground.
    /// </summary>
    public static void Tank(Form f, Point at, double radius, double height, Finish paint) => f.At(at, () =>
    {
        f.Use(paint.On(SurfaceKind.Plaster)).Lathe((0, 0, 0), (0, 1, 0), 32, (-1, radius), (height, radius), (height + radius * 0.14, 0))
            .Solid((-radius * 0.9, 0, -radius * 0.9), (radius * 0.9, height, radius * 0.9));
        for (double y = 2.4; y < height && !f.Coarse; y += 2.4)
            f.Use(paint.Lighter(-22)).Lathe((0, y, 0), (0, y + 1, 0), 32, (0, radius + 0.02), (0.08, radius + 0.02));
        Gallery(f, radius, height);
    });

    /// <summary>A rail round the top of a drum, and the ladder to it.</summary>
    private static void Gallery(Form f, double radius, double y)
    {
        f.Use(WornSteel).Block((-0.3, 0.5, radius), (-0.24, y + 1, radius + 0.3)).Block((0.24, 0.5, radius), (0.3, y + 1, radius + 0.3));
        if (f.Coarse) return;
        for (double rung = 1; rung < y; rung += 0.6) f.Sheet(-0.3, rung, 0.3, rung + 0.06, radius + 0.25);
        // Eleven chords of 30 degrees cover 330, which leaves one gap in the rail.
        f.Use(BrennarYellow).Around(Contour.Arc(0, 0, radius - 0.05, 0, -330, 11), (length, _) => Railing(f, length), y);
    }

    /// <summary>A railing along x.</summary>
    public static void Railing(Form f, double length)
    {
        f.Block((0, 1, -0.03), (length, 1.06, 0.03)).Block((0, 0.5, -0.02), (length, 0.54, 0.02));
        // No post closes the far end: a length of 5 has posts at 0, 2 and 4. In a ring the next
        // piece begins there with its own.
        for (double x = 0; x < length; x += 2) f.Block((x, 0, -0.025), (x + 0.05, 1, 0.025));
    }

    /// <summary>A square girder of four chords and a zigzag on each side.</summary>
    public static void Lattice(Form f, Point from, Point to, double width) =>
        f.Within(Form.Facing(Form.V(from), Form.V(to) - Form.V(from)), () =>
        {
            double length = Vector3.Distance(Form.V(from), Form.V(to)), w = width / 2;
            // Fields are about as long as the girder is wide. A length of 13 at width 1.2 gives
            // 10, or 6 when coarse; a very short girder still gets one.
            int fields = Math.Max(1, (int)(length / width / (f.Coarse ? 1.6 : 1)));
            for (int side = 0; side < 4; side++)
                f.At((0, 0, 0), () =>
                {
                    f.Beam((0, w, w), (length, w, w), width * 0.09);
                    // Even fields rise from -w to w and odd ones fall back, so each bar starts
                    // where the last ended.
                    for (int i = 0; i < fields; i++)
                        f.Beam((length * i / fields, i % 2 * width - w, w), (length * (i + 1) / fields, w - i % 2 * width, w),
                            width * 0.055);
                }, roll: side * 90);
        });

    /// <summary>A covered belt on trestles.</summary>
    public static void Conveyor(Form f, Point from, Point to, Finish paint, Finish? casing = null)
    {
        Lattice(f.Use(paint), from, to, 1.2);
        // The paint is set back afterwards because the trestles below are drawn with it.
        f.Use(casing ?? SheetGrey).Beam((from.X, from.Y + 0.85, from.Z), (to.X, to.Y + 0.85, to.Z), 1.25, 0.45).Use(paint);
        // The run must not be vertical: its cross product with the up axis would be zero and could
        // not be normalised.
        Vector3 a = Form.V(from), way = Form.V(to) - a, side = Vector3.Normalize(Vector3.Cross(way, Vector3.UnitY));
        // A run of 30 m has trestles at 9 and 19; one of 13 m or less has none.
        for (float at = 9; at < way.Length() - 4; at += 10)
            foreach (int s in new[] { -1, 1 })
            {
                // Feet splay outwards by 12% of the height, 1.2 m for a top at 10 m.
                Vector3 top = a + Vector3.Normalize(way) * at + side * s * 0.55f, foot = top + side * s * top.Y * 0.12f;
                f.Beam((foot.X, -0.5, foot.Z), (top.X, top.Y - 0.5, top.Z), 0.2);
            }
    }

    /// <summary>Pipes on frames along x, high enough for lorries.</summary>
    public static void PipeBridge(Form f, double length)
    {
        // The length is split evenly into spans of at most 9 m: 20 m makes three of about 6.67.
        for (double x = 0; x <= length; x += length / Math.Ceiling(length / 9))
            f.Use(WornSteel).BothSides(() => f.SolidBlock((x - 0.12, 0, 1), (x + 0.12, 6.2, 1.24)))
                .Block((x - 0.12, 5.6, -1.2), (x + 0.12, 5.85, 1.2));
        // Adding the radius to 5.85 rests each pipe on top of the crossbar, whatever its
        // thickness.
        foreach (var (z, radius, paint) in new[] { (-0.55, 0.42, SheetGrey), (0.25, 0.26, SheetRed), (0.75, 0.15, BrennarYellow) })
            f.Use(paint).Cylinder((0, 5.85 + radius, z), (length, 5.85 + radius, z), radius, 10, 0);
    }

    /// <summary>
    /// Unlike a bare mound, this adds a solid box, smaller than the visible heap.
    /// </summary>
    public static void Heap(Form f, Point at, double radius, Finish stuff)
    {
        Mound(f, at, radius, stuff);
        f.At(at, () => f.Solid((-radius * 0.6, 0, -radius * 0.6), (radius * 0.6, radius * 0.3, radius * 0.6)));
    }

    /// <summary>What has spilt: a heap so low that wheels roll over it.</summary>
    public static void Mound(Form f, Point at, double radius, Finish stuff) => f.At(at, () =>
    {
        int rings = f.Coarse ? 4 : 12, spokes = f.Coarse ? 12 : 36;
        Point Spot(int ring, int spoke)
        {
            double t = (double)ring / rings, turn = Math.Tau * spoke / spokes, x = Math.Cos(turn) * t, z = Math.Sin(turn) * t;
            // Sampling by place gives heaps in different spots different shapes, while near and
            // far versions of one heap follow the same bumps.
            double rough = Relief.Rough((float)(x * 2.5 + at.X + 99), (float)(z * 2.5 + at.Z + 99), 4) - 0.5;
            double reach = radius * (1 + 0.3 * rough);
            // Shadows are cast by the far version: it keeps inside the near one.
            return (x * reach, radius * (0.62 * (1.02 - Math.Sqrt(t * t + 0.01)) + 0.16 * rough * (1 - t) - (f.Coarse ? 0.06 : 0.02)),
                -z * reach);
        }
        // The last spoke repeats the first to close the surface, and ring 0 is a single point, the
        // tip.
        f.Loft(
            [.. Enumerable.Range(0, rings + 1)
                .Select(ring => Enumerable.Range(0, spokes + 1).Select(spoke => Spot(ring, spoke)).ToArray())], (_, _) => stuff);
    });

    /// <summary>A flat roof on posts with lamps under it.</summary>
    public static void Canopy(Form f, double width, double depth, double height, Finish rim)
    {
        f.Use(CladWhite).Block((0.1 - width / 2, height + 0.1, 0.1 - depth / 2), (width / 2 - 0.1, height + 0.7, depth / 2 - 0.1));
        f.Use(rim).Around(Form.Oblong(width, depth), (length, _) => f.Block((0, 0, -0.1), (length, 0.9, 0)), height);
        // Counts the gaps, not the posts: a width of 18 gives 2 gaps and pairs of posts at -8, 0
        // and 8. The width must be above zero, since the gaps are divided by below.
        int posts = (int)Math.Ceiling(width / 9);
        for (int i = 0; i <= posts; i++)
        {
            double x = (width - 2) * ((double)i / posts - 0.5);
            f.Use(FrameSilver).BothSides(() => f.SolidBlock((x - 0.14, 0, depth / 2 - 1.3), (x + 0.14, height + 0.1, depth / 2 - 1)));
            // The first pair is skipped because each lamp hangs 3.8 m back towards the previous
            // pair.
            if (i > 0) f.Use(Bulb).Block((x - 4, height + 0.04, -0.6), (x - 3.6, height + 0.1, 0.6)).Light((x - 3.8, height - 0.1, 0));
        }
    }

    /// <summary>A crane that bridges a yard along x.</summary>
    public static void Gantry(Form f, double span, double height, Finish paint)
    {
        f.Use(paint).BothSides(() =>
        {
            f.Block((-span / 2 - 3, height, 0.7), (span / 2 + 3, height + 1.5, 1.3));
            foreach (double x in new[] { -span / 2, span / 2 }) f.Beam((x, 0.8, 3.6), (x, height, 1), 0.6);
        });
        // Drawn outside the mirrored part, as one beam already joins the feet on both sides.
        foreach (double x in new[] { -span / 2, span / 2 }) f.SolidBlock((x - 0.4, 0.1, -4.4), (x + 0.4, 1, 4.4));
        // The hook hangs down to 5 m below the girders' underside, so the height must be greater
        // than that.
        f.Use(CabGrey).Block((1, height + 1.5, -1.5), (4, height + 2.8, 1.5)).Beam((2.5, height + 1.5, 0), (2.5, height - 4, 0), 0.1)
            .Use(BrennarYellow)
            .Block((2.1, height - 5, -0.2), (2.9, height - 4, 0.2));
    }
}
