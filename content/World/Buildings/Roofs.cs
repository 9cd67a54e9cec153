/*
 * Puts the roof on a building, with what belongs to it: gables, dormers, chimneys, skylights or
 * machinery. Build moves the origin to the top of the walls and picks Terrace, Sawtooth or Pitched
 * by the kind of roof. Pitched describes a slope as one profile from eaves to ridge, and passes it
 * on to Coping, Hip and Gable so that their edges meet. Random choices come from dice made from
 * the building's seed, so a building looks the same each time. Coarse forms leave out small parts
 * such as gutters and sashes.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

internal static class Roofs
{
    /// <summary>
    /// How far the eaves reach beyond the wall, and how thick the roof is.
    /// </summary>
    private const double Overhang = 0.45, Thick = 0.16;

    /// <summary>Metres of gravel on a flat roof.</summary>
    public const double Gravel = 0.1;

    /// <summary>
    /// Gable and stepped roofs are turned by 90 degrees with width and depth swapped, so Pitched
    /// can take the ridge to run along x. Roof.None draws nothing.
    /// </summary>
    public static void Build(Form f, Building b) => f.At((0, b.Height, 0), () =>
    {
        if (b.Roof == Roof.Flat) Terrace(f, b);
        else if (b.Roof == Roof.Sawtooth) Sawtooth(f, b);
        else if (b.Roof is Roof.Gable or Roof.Stepped) f.At((0, 0, 0), () => Pitched(f, b, b.Depth / 2, b.Width / 2), yaw: 90);
        else if (b.Roof != Roof.None) Pitched(f, b, b.Width / 2, b.Depth / 2);
    });

    /// <summary>The ridge runs along x, `w` to either side; the eaves are `d` from it.</summary>
    private static void Pitched(Form f, Building b, double w, double d)
    {
        // The terrace test applies to hipped and mansard roofs alike: between neighbours both get
        // upright ends instead of hips.
        bool isTurned = b.Roof is Roof.Gable or Roof.Stepped, isHipped = b.Roof is Roof.Hipped or Roof.Mansard && !b.IsTerraced;
        // The eaves drop below the wall's top as they reach out, so that the slope passes the
        // wall's face at Thick. At 45 degrees they end at 0.16 - 0.45 = -0.29. A turned roof in a
        // terrace has its eaves towards the neighbours, so they don't reach out.
        double slope = Math.Tan(double.DegreesToRadians(b.Pitch)), eaves = isTurned && b.IsTerraced ? 0 : Overhang;
        // How far the roof passes the end walls. It stops 0.2 short behind a stepped gable and is
        // flush where a neighbour adjoins.
        double verge = b.Roof == Roof.Stepped ? -0.2 : b.IsTerraced && !isTurned ? 0 : 0.35;
        // From the eaves to the ridge: how far in from the wall, and how high
        Flat[] line = b.Roof == Roof.Mansard
            ? [(-0.25, 0), (0.9, 2.9), (d, 2.9 + (d - 0.9) * 0.3)]
            : [(-eaves, Thick - eaves * slope), (d, Thick + d * slope)];
        // Half the roof's length at a point of the profile. A hip shortens it with height: with w
        // = 8 and d = 5 it is 8.45 at the eaves and 3 at the ridge. Otherwise it is the same all
        // the way up.
        double End(Flat p) => isHipped ? w - p.X : w + verge;
        f.BothSides(() =>
        {
            for (int i = 0; i < line.Length - 1; i++)
            {
                (double X, double Y) p = line[i];
                (double X, double Y) q = line[i + 1];
                // Only a mansard has a second strip, the flatter upper one, and that is zinc.
                f.Use(i > 0 ? Zinc : b.Cover)
                    .Pane((-End(p), p.Y, d - p.X), (End(p), p.Y, d - p.X), (End(q), q.Y, d - q.X), (-End(q), q.Y, d - q.X));
            }
            if (b.IsTerraced && !isTurned && !f.Coarse) Coping(f, w, d, line);
            Flat foot = line[0], head = line[1];
            Finish board = b.Cover.Kind == SurfaceKind.Ribbed ? b.Accent : b.IsTimbered ? b.Trim : b.Frames;
            f.Use(board).Sheet(-End(foot), foot.Y - Thick, End(foot), foot.Y, d - foot.X);
            if (!isHipped && b.Roof != Roof.Mansard)
            {
                // The underside. Its corners go round the opposite way to those of the upper side,
                // so that it faces down.
                f.Pane((End(foot), foot.Y - Thick, d - foot.X), (-End(foot), foot.Y - Thick, d - foot.X), (-End(head), head.Y - Thick, 0),
                    (End(head), head.Y - Thick, 0));
                // Boards along the sloping edges are left out where the roof doesn't pass the end
                // wall.
                foreach (double x in verge > 0 ? [-End(foot), End(foot)] : Array.Empty<double>())
                    f.Beam((x, foot.Y - 0.07, d - foot.X), (x, head.Y - 0.07, 0), 0.06, 0.24);
            }
            if (!f.Coarse && eaves > 0)
                f.Use(Galvanised)
                    .Tube(0.07, 0, (-End(foot), foot.Y - 0.06, d - foot.X + 0.06), (End(foot), foot.Y - 0.06, d - foot.X + 0.06));
            // Dormers on a hipped roof keep 2 m away from both ends, where the slope narrows. The
            // slope passed on is the mean from eaves to ridge, which for a mansard is neither of
            // its two.
            if (b.HasDormers) Dormers(f, b, isHipped ? w - 2 : w, d, (head.Y - foot.Y) / (head.X - foot.X));
            else if (b.Cover.Kind == SurfaceKind.Ribbed) RoofLights(f, w, d, slope);
        });
        foreach (int end in new[] { -1, 1 })
            f.At((end * w, 0, 0), () =>
            {
                // Turned so that +z points out of the end wall. A gable gets the profile without
                // its overhang: with d = 5 at 45 degrees, the points (-0.45, -0.29) and (5, 5.16)
                // become (5, 0) and (0, 5.08).
                if (isHipped) Hip(f, b, line, d);
                else
                    Gable(f, b, [.. line.Select(p => (Flat)(d - Math.Max(0, p.X), p.X < 0 ? 0 : p.Y - Thick / 2))],
                        isTurned || !b.IsTerraced);
            }, yaw: end * 90);
        // A hipped roof gets no sloping underside above, so a flat slab closes it at the eaves.
        if (isHipped)
            f.Use(b.Frames)
                .Block((-End(line[0]), line[0].Y - Thick, line[0].X - d + 0.01), (End(line[0]), line[0].Y - 0.01, d - line[0].X - 0.01));
        Flat ridge = line[^1];
        double core = isHipped ? w - d / 2 : w;
        // One rough box stands for the whole roof as a solid: half its depth and 0.6 of its
        // height.
        f.Solid((-core, 0, -d / 2), (core, ridge.Y * 0.6, d / 2));
        // A hipped roof on a square plan ends in a point, where End gives 0, and so has no ridge
        // to cover.
        if (End(ridge) > 0.1) f.Use(b.Cover.On(SurfaceKind.RoofTile)).Beam((-End(ridge), ridge.Y, 0), (End(ridge), ridge.Y, 0), 0.24, 0.14);
        if (b.Rooms == RoomKind.Home) Chimneys(f, b, Math.Max(0.5, End(ridge) - 1), ridge.Y);
    }

    /// <summary>Stones on top of the walls between neighbours: a fire stops there.</summary>
    private static void Coping(Form f, double w, double d, Flat[] line)
    {
        const double Half = 0.11, High = 0.2;
        f.Use(Sandstone);
        // Half a stone's width in from the ends, so the stones stay within this house's own walls.
        foreach (double x in new[] { Half - w, w - Half })
            for (int i = 0; i < line.Length - 1; i++)
                f.Beam((x, line[i].Y, d - line[i].X), (x, line[i + 1].Y, d - line[i + 1].X), 2 * Half, High);
    }

    /// <summary>
    /// The sloping end of a hipped roof, in a frame with z = 0 at the end wall. Its corners are the
    /// same as those of the long slopes, and at the ridge its width falls to 0, which makes the
    /// last strip a triangle.
    /// </summary>
    private static void Hip(Form f, Building b, Flat[] line, double d)
    {
        for (int i = 0; i < line.Length - 1; i++)
        {
            (double X, double Y) p = line[i];
            (double X, double Y) q = line[i + 1];
            f.Use(i > 0 ? Zinc : b.Cover).Pane((p.X - d, p.Y, -p.X), (d - p.X, p.Y, -p.X), (d - q.X, q.Y, -q.X), (q.X - d, q.Y, -q.X));
        }
    }

    /// <summary>The wall under the end of a roof; `half` is its right half from the eaves up.</summary>
    private static void Gable(Form f, Building b, Flat[] half, bool isSeen)
    {
        double d = half[0].X, rise = half[^1].Y, z = 0.04;
        if (b.Roof == Roof.Stepped)
        {
            // Steps are at least 0.85 m wide: with d = 5 there are five of 1 m.
            int steps = (int)(d / 0.85);
            for (int i = 0; i < steps; i++)
            {
                // Each step is narrower than the one below and begins at its top. With d and rise
                // both 5, half widths go from 5 down to 1 and tops from 1.45 up to 5.45, 0.45
                // above the line of the slope.
                double x = d * (steps - i) / steps, top = rise * (i + 1) / steps + 0.45;
                f.Use(b.Wall).Block((-x, i == 0 ? 0 : top - rise / steps, -0.35), (x, top, 0)).Use(b.Trim);
                // The capping covers only the part that the next step leaves free; on the topmost
                // step both halves meet in the middle.
                foreach (int s in new[] { -1, 1 }) f.Block((s * (x + 0.06), top, -0.41), (s * Math.Max(0, x - d / steps), top + 0.1, 0.06));
            }
        }
        else
            f.Use(isSeen ? b.Wall : b.SideWall)
                .Face(0, false, [.. half, .. half.SkipLast(1).Reverse().Select(p => (Flat)(-p.X, p.Y))]);
        if (b.Rooms != RoomKind.Home || !isSeen && !b.IsTimbered) return;   // a plain side wall has windows of its own

        // One row of windows for each attic floor of 2.5 m, as long as more than 2.4 m remain
        // below the peak. A rise of 5 gives two.
        for (double y = 0; y < rise - 2.4; y += 2.5)
        {
            // Half the wall's width at 2.1 m above the floor, so that the windows' upper corners
            // stay under the slope. With d and rise both 5 it is 2.9, enough for three windows 2 m
            // apart; on the next floor it is 0.4, and the minimum of one applies.
            double room = d * (1 - (y + 2.1) / rise), wide = d * (1 - y / rise);
            int count = Math.Max(1, (int)(room * 2 / 1.9));
            for (int i = 0; i < count; i++)
                Attic(f, b, new(OpeningKind.Window, i, (i - (count - 1) / 2.0) * 2 - 0.42, y + 0.75, (i - (count - 1) / 2.0) * 2 + 0.42,
                    y + 1.85), z);
            if (!b.IsTimbered) continue;
            f.Use(b.Trim).Ledge(-wide, y - 0.12, wide, y + 0.14, 0.1)
                .Sheet(-wide + 0.75 * d / rise, y + 0.55, wide - 0.75 * d / rise, y + 0.72, 0.025);
            // Posts stand on the half metres, 0.16 wide, so they end just where a window of 0.84
            // begins. Under the slope their tops are cut to the roof's height.
            for (double x = (count + 1) % 2 + 0.5 - 12; x < wide; x++)
                f.Sheet(x - 0.08, y, x + 0.08, Math.Min(y + 2.5, rise * (1 - Math.Abs(x) / d)), 0.025);
        }
    }

    /// <summary>A small window that lies on its wall.</summary>
    internal static void Attic(Form f, Building b, Opening o, double z)
    {
        // The dice depend on the window's place as well as the seed, so its look doesn't change
        // with the order of drawing.
        var dice = new Dice(b.Seed, (int)(o.Left * 9), (int)o.Sill);
        f.Use(b.Panes).Room(o.Left, o.Sill, o.Right, o.Head, z, RoomKind.Home, dice.Next(), dice.Pick(1, 1, 7, 5));
        if (f.Coarse) return;
        Facade.Sashes(f.Use(b.Frames), o, z + 0.02, 0.07, 2);
        f.Use(b.Trim).Ledge(o.Left - 0.08, o.Sill - 0.08, o.Right + 0.08, o.Sill, z + 0.08);
    }

    private static void Dormers(Form f, Building b, double w, double d, double slope)
    {
        // One dormer per bay on a mansard, otherwise one per 3.6 m, and at least one. With w = 8
        // that is four, spread evenly 4 m apart.
        int count = Math.Max(1, (int)(2 * w / (b.Roof == Roof.Mansard ? b.Bay : 3.6)));
        double inset = b.Roof == Roof.Mansard ? 0.02 : 0.7;
        // On a plain slope this is the height of the roof's surface at the dormer's front.
        double foot = b.Roof == Roof.Mansard ? 0.5 : Thick + inset * slope;
        // The dormer runs back until the slope has risen by 2.1, more than its own height of 1.9,
        // and 0.2 further, so its rear end is hidden in the roof.
        double back = -2.1 / slope - 0.2;
        for (int i = 0; i < count; i++)
            f.At(((i + 0.5) * 2 * w / count - w, foot, d - inset), () =>
            {
                f.Use(b.Roof == Roof.Mansard ? b.Trim : b.Wall)
                    .Side(back, 0, 0, (-0.65, -0.1), (0.65, -0.1), (0.65, 1.4), (0, 1.85), (-0.65, 1.4)).Use(b.Cover)
                    .Pane((0.85, 1.31, 0.2), (0.85, 1.31, back), (0, 1.9, back), (0, 1.9, 0.2))
                    .Pane((-0.85, 1.31, back), (-0.85, 1.31, 0.2), (0, 1.9, 0.2), (0, 1.9, back));
                Attic(f, b with { Seed = b.Seed + i }, new(OpeningKind.Window, i, -0.45, 0.25, 0.45, 1.3), 0.03);
            });
    }

    private static void RoofLights(Form f, double w, double d, double slope)
    {
        // Height of the slope at z, lifted by 0.08 so that the lights lie clear of the covering.
        double Y(double z) => Thick + 0.08 + (d - z) * slope;
        for (double x = 2 - w; x < w - 3; x += 6)
            f.Use(CladWhite.On(SurfaceKind.Paint))
                .Pane((x, Y(d * 0.7), d * 0.7), (x + 1.4, Y(d * 0.7), d * 0.7), (x + 1.4, Y(d * 0.15), d * 0.15),
                    (x, Y(d * 0.15), d * 0.15));
    }

    private static void Chimneys(Form f, Building b, double reach, double ridge)
    {
        var dice = new Dice(b.Seed, 11);
        // A long ridge has a chimney on either half, a short one only on the -x half.
        for (int i = reach > 5 ? 2 : 1; i > 0; i--)
            f.At((dice.Between(0.3, 1) * reach * (i == 1 ? -1 : 1), ridge, dice.Pick(-0.9, 0.9)), () =>
            {
                // It starts 1.8 below the ridge because it stands 0.9 to one side, where the roof
                // is lower, and would otherwise float.
                f.Use(dice.Pick(BrickOld, BrickDark, PlasterGrey)).Block((-0.4, -1.8, -0.28), (0.4, 0.7, 0.28));
                if (!f.Coarse)
                    f.Use(Concrete).Block((-0.46, 0.7, -0.34), (0.46, 0.8, 0.34)).Use(RoofRed)
                        .Cylinder((0.15, 0.8, 0), (0.15, 1.15, 0), 0.1, 8, 0);
            });
    }

    /// <summary>A flat roof behind a parapet, with the head of the stairs and some machinery.</summary>
    private static void Terrace(Form f, Building b)
    {
        double parapet = b.Glazing == Glazing.Curtain && b.Storeys > 3 ? 1.6 : 0.6;
        f.Use(RoofGravel).Top(0, Gravel, 0, Contour.Shrink(0.1, b.Footprint)).Around(b.Footprint, (length, _) =>
            f.Use(b.Wall).Block((0, 0, -0.3), (length, parapet, 0)).Use(FrameSilver)
                .Block((-0.05, parapet, -0.34), (length + 0.05, parapet + 0.07, 0.05)));
        var dice = new Dice(b.Seed, 12);
        double w = b.Width / 2 - 2.5, d = b.Depth / 2 - 2.5;
        // A small roof has no room for machinery and keeps only gravel and parapet.
        if (w < 1.5 || d < 1.5) return;
        if (b.Storeys > 3) f.Use(dice.Pick(CladSilver, CladDark)).SolidBlock((-w * 0.45, 0, -d * 0.6), (w * 0.35, 2.8, d * 0.3));
        // About one machine for 12 square metres of this quarter, at most nine: w = 7.5 and d = 5
        // give 3.1, so four. They may overlap, and the growing height keeps their tops from lying
        // in one plane.
        for (int i = 0; i < Math.Min(9, w * d / 12); i++)
            f.At((dice.Between(-w, w), Gravel, dice.Between(-d, d)), () =>
            {
                f.Use(SheetGrey.Lighter(dice.Next(30) - 15)).Block((-0.9, 0, -0.6), (0.9, 0.9 + i * 0.05, 0.6));
                if (!f.Coarse) f.Use(FrameDark).Cylinder((0, 0.9, 0), (0, 1.05 + i * 0.05, 0), 0.45, 10, 0);
            });
    }

    /// <summary>Teeth along the front, each with a steep side of glass.</summary>
    private static void Sawtooth(Form f, Building b)
    {
        // Two bays to a tooth, with an odd bay shared out among them, since step divides the whole
        // width.
        int teeth = Math.Max(1, b.BaysIn(b.Width) / 2);
        double step = b.Width / teeth, d = b.Depth / 2, rise = step * 0.36;
        for (int i = 0; i < teeth; i++)
            f.At((i * step - b.Width / 2, 0, 0), () =>
            {
                f.Use(b.Wall).Side(-d, d, 0, (0, 0), (step, 0), (step, rise));
                f.Use(b.Cover).Beam((0, 0.1, 0), (step + 0.2, rise + 0.17, 0), b.Depth + 0.4, 0.16);
                // Panes 2.3 wide every 2.5 m along the steep side, as far as a whole one fits: a
                // depth of 10 takes three.
                for (double z = -d + 0.5; z < d - 2.4; z += 2.5)
                    f.At((step, 0, -z), () => f.Use(b.Panes).Room(0, 0.6, 2.3, rise - 0.3, 0.05, RoomKind.Office, i, 11), yaw: 90);
            });
    }
}
