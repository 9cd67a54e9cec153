/*
 * Draws what lies around one building, and the building itself, in three states: fallow land,
 * building site and finished plot. Project.Of hands Fallow, Site and Finished on as separate
 * actions, so each must draw its state whole. Finished places the building at z = setback and then
 * goes on to Garden for a home or Forecourt for the rest. Both work in metres from the middle of
 * the plot, with the street at +D, and Garden passes the derived front, back and drive down to its
 * helpers.
 */
using Kr.Content.Cargo;
using Kr.Content.World.Plants;
using Kr.Content.World.TestTrack;
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Traffic;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// What surrounds a building before, while and after it goes up. The front left corner stays free for cargo, the rear right for a crane.
/// </summary>
internal sealed class Plot(Building b, double width, double depth, double setback)
{
    /// <summary>How the roof moves, if it doesn't stay on the walls.</summary>
    public Motion? RoofMoves { get; init; }

    /// <summary>
    /// The plot runs from -W to W, so 3 - W reads as 3 metres in from the left edge.
    /// </summary>
    private double W => width / 2;

    private double D => depth / 2;

    /// <summary>Metres from the building's middle to its door.</summary>
    private double Door => new Facade(b, b.Width, Facing.Front, 0).Openings(0).FirstOrDefault(static o => o.Kind == OpeningKind.Door) is
        { Kind: OpeningKind.Door } door ? door.Middle - b.Width / 2 : 0;

    public void Fallow(Form f)
    {
        Grounds.Fallow(f, width, depth, b.Seed);
        Board(f, "BUILDING LAND");
    }

    public void Site(Form f)
    {
        Grounds.AtWork(f, width, depth);
        Board(f, "WE BUILD HERE");
    }

    /// <summary>
    /// Only the building is shifted by setback here; Garden and Forecourt draw in the plot's own
    /// frame and have to add it themselves.
    /// </summary>
    public void Finished(Form f)
    {
        if (RoofMoves is { } moves) f.At((0, 0, setback), () => UnderLooseRoof(f, moves));
        else b.Build(f, (0, 0, setback));
        if (b.Rooms == RoomKind.Home) Garden(f);
        else Forecourt(f);
    }

    private void UnderLooseRoof(Form f, Motion moves)
    {
        const double Attic = 1.5; // metres that are solid
        double w = b.Width / 2, d = b.Depth / 2;
        (b with { Roof = Roof.None }).Build(f);
        // A thin ceiling closes the walls, since the house was built with Roof.None. The solid is
        // put on f, outside the moving part, so it keeps its place whatever the roof does.
        f.Use(WoodPale).Block((-w, b.Height - 0.12, -d), (w, b.Height - 0.02, d))
            .Solid((-w, b.Height, -d / 2), (w, b.Height + Attic, d / 2));
        // The two shifts cancel, so at rest the roof sits where Roofs.Build puts it. The motion
        // lies between them, which makes the middle of the wall tops the point it turns about.
        f.At((0, b.Height, 0), () => f.Moving(moves, roof => roof.At((0, -b.Height, 0), () => Roofs.Build(roof, b))));
    }

    private void Board(Form f, string text) => f.At((3 - W, 0, D - 0.1), () =>
    {
        f.Use(Timber).Block((-1.5, -0.3, -0.12), (-1.38, 3.6, 0)).Block((1.38, -0.3, -0.12), (1.5, 3.6, 0)).Use(FrameWhite)
            .Block((-1.8, 1.7, 0), (1.8, 3.6, 0.04));
        // Each layer lies a centimetre ahead of the last (panel 0.04, blue 0.05, words 0.06), for
        // faces in one plane would flicker.
        f.Use(ShopBlue).Sheet(-1.8, 3, 1.8, 3.6, 0.05).Use(FrameWhite).Words(text, (0, 3.3, 0.06), 0.36, 3.2);
        // The building itself, pressed flat, is its own picture.
        float scale = (float)Math.Min(3 / b.Width, 1.1 / (b.Height + 3));
        if (f.Coarse) return;
        var picture = new Form(coarse: true);
        (b with { Frontage = Frontage.Same }).Build(picture);
        // The scale is the smaller of two fits: 3 metres of width, or 1.1 of height with 3 metres
        // allowed for the roof. A house 10 wide and 5 high gets min(0.3, 0.1375) = 0.1375.
        // Starting at 1.8, the picture ends by 2.9, under the blue strip at 3. Its depth shrinks
        // to 0.05 in all, so the walls' back, at 0.045, still clears the panel.
        f.At((0, 1.8, 0.07),
            () => f.Within(System.Numerics.Matrix4x4.CreateScale(scale, scale, (float)(0.05 / b.Depth)), () => f.Copy(picture)));
    });

    /// <summary>Where a family has moved in: a drive and a path, a table in the sun, and what grows.</summary>
    private void Garden(Form f)
    {
        // The drive begins 1.5 metres right of the house and is 3.6 wide, so W must be at least w
        // + 5.1 to hold it. The path's top is 0.052 rather than 0.05 because it overlaps the
        // paving along the front by 0.1 metres.
        double w = b.Width / 2, front = setback + b.Depth / 2, back = front - b.Depth, drive = w + 1.5;
        f.Use(Flagstones).Block((drive, -0.2, back), (drive + 3.6, 0.05, D)).Use(Clinker)
            .Block((-w, -0.2, front), (drive, 0.05, front + 1.6)).Block((-0.7, -0.2, front + 1.5), (0.7, 0.052, D));
        Porch(f, front);
        Gardening.Terrace(f, Clinker, (-w - 2.4, 0, setback + 0.4), 2.2);
        f.At((drive + 1.8, 0.05, front + 1), () => Car.Parked(f, b.Seed), yaw: 90);
        Garage(f, drive, back);
        Fence(f, drive);
        Family(f, w, front);
        Lawn(f, front, drive);
        Behind(f, back);
    }

    /// <summary>Over the door: a gable with the house's number, on two posts. Its roof runs back into that of a low house.</summary>
    private void Porch(Form f, double front) => f.At((Door, 0.05, front), () =>
    {
        // Door is 0 when the front has no door, and the porch then stands in the middle.
        const double Half = 0.95, Out = 1.4, High = 2.6, Rise = 0.78, Eaves = 0.26, Into = 1.1, Post = 0.18;
        // Carries the roof's slope on past the posts: 2.6 - 0.78 * 0.26 / 0.95 is about 2.39, so
        // ridge, post head and eaves lie on one line.
        double low = High - Rise * Eaves / Half;
        f.Use(Limestone).Block((-Half - 0.05, 0, 0), (Half + 0.05, 0.12, Out + 0.05));
        foreach (int side in new[] { -1, 1 })
        {
            double outer = side * Half, inner = side * (Half - Post), middle = (outer + inner) / 2, eaves = side * (Half + Eaves);
            f.Use(Limestone).Block((outer + side * 0.02, 0.12, Out - Post - 0.02), (inner - side * 0.02, 0.42, Out + 0.02)).Use(FrameWhite)
                .Block((outer, 0.42, Out - Post), (inner, High, Out)).Beam((middle, High - 0.09, 0), (middle, High - 0.09, Out), Post)
                .Beam((inner, High - 0.62, Out - Post / 2), (inner - side * 0.42, High - 0.16, Out - Post / 2), 0.08)
                .Side(Out + 0.2, Out + 0.25, 0, (0, High + Rise - 0.08), (eaves, low - 0.08), (eaves, low + 0.11), (0, High + Rise + 0.11));
            f.Use(b.Cover).Side(-Into, Out + 0.2, 0, (0, High + Rise), (eaves, low), (eaves, low + 0.1), (0, High + Rise + 0.1));
        }
        f.Use(FrameWhite).Block((-Half, High - 0.18, Out - Post), (Half, High, Out)).Block((-Half, High - 0.02, 0), (Half, High, Out));
        f.Use(b.Accent.On(SurfaceKind.Wood)).Side(Out - 0.1, Out - 0.02, 0, (-Half, High), (Half, High), (0, High + Rise));
        // The low five bits plus one give a number from 1 to 32; a seed of 37 gives 6.
        f.Use(FrameWhite).Words($"{(b.Seed & 31) + 1}", (0, High + 0.3, Out - 0.01), 0.3);
        f.At((0, High, Out * 0.5), () => Lights.Hanging(f, 0.1));
    });

    private void Garage(Form f, double drive, double back)
    {
        // As wide as the drive, so the 3.6 here and in Garden must change together. It reaches 2
        // metres behind the house's back wall and 4 metres ahead of it.
        f.Use(b.Base ?? b.Wall).SolidBlock((drive, 0, back - 2), (drive + 3.6, 2.6, back + 4)).Use(FrameDark)
            .Block((drive - 0.15, 2.6, back - 2.15), (drive + 3.75, 2.75, back + 4.3))
            .Use(b.Accent.On(Engine.SurfaceKind.Wood)).Ledge(drive + 0.4, 0, drive + 3.2, 2.25, back + 4.04, back + 4);
        f.At((drive + 1.8, 2.3, back + 4.02), () => Lights.OnWall(f)).At((drive + 3.3, 0, back + 4.6), () => LittleThings.Barrel(f));
    }

    /// <summary>Flowers behind pickets, with an arch of roses over the path.</summary>
    private void Fence(Form f, double drive)
    {
        const double Gate = 1;
        f.Around(Form.Oblong(width - 1.4, depth - 1.4), (length, side) =>
        {
            // Side 0 gets no hedge; the pickets below are placed separately, on the line D - 0.7,
            // which is just as far in from the edge.
            if (side == 0) return;
            Undergrowth.Hedge(f, side, length, 0.9, 1.4, LeafOak);
            f.Solid((0, 0, -0.3), (length, 1.2, 0.3));
        });
        // Two runs leave the gate and the drive open. With W = 10 and drive = 6 they go from -9.3
        // to -1 and from 1 to 5.8.
        foreach (var (from, to) in new[] { (0.7 - W, -Gate), (Gate, drive - 0.2) })
        {
            // The border is 0.6 shorter than its fence, so a run under a metre would leave hardly
            // any.
            if (to - from < 1) continue;
            f.At((from, 0, D - 0.7), () => Props.PicketFence(f.Solid((0, 0, -0.1), (to - from, 1.1, 0.1)), to - from));
            f.At((from + 0.4, 0, D - 1.6), () => Gardening.Border(f, to - from - 0.6, 1.1, b.Seed + (int)from));
        }
        f.At((0, 0, D - 0.7), () => Gardening.RoseArch(f, Gate))
            .At((Gate + 0.5, 0, D - 0.3), () => LittleThings.Letterbox(f, b.Accent), yaw: 90);
        foreach (double z in new[] { D - 3.2, D - 6 }) f.At((1.1, 0, z), () => Lights.Low(f));
    }

    private void Family(Form f, double w, double front)
    {
        // The same spot as the middle of the terrace that Garden lays; move both together.
        f.At((-w - 2.4, 0.06, setback + 0.4), () =>
        {
            LittleThings.PicnicTable(f);
            f.At((-0.4, 0, -0.72), () => Figures.Sit(f, b.Seed + 2)).At((0.45, 0, 0.72), () => Figures.SittingChild(f, b.Seed), yaw: 180);
            f.At((0.5, 0.77, 0.1), () => Lights.Candle(f));
        }, yaw: 20);
        // The tree stands 4.8 metres from the house, but at least 2 inside the left edge: with w =
        // 4.5, W = 15 gives -9.3 and W = 10 gives -8.
        double tree = Math.Max(2 - W, -w - 4.8);
        Gardening.Tree(f, (tree, 0, setback + 0.4), 4.4, Habit.Apple);
        f.At((tree, 0, setback + 0.4), () => Gardening.Windfall(f, 1.8, b.Seed));
        Lights.Festoon(f, (tree + 0.4, 2.7, setback + 1.2), (-w, 2.5, setback + 2), 0.4);
        Lights.Festoon(f, (tree + 0.4, 2.7, setback - 0.4), (-w, 2.5, setback - 1.6), 0.4);
        // x + 0.9 is the middle of a border 1.8 long. Half of that plus the porch slab's half
        // width of 1 makes 1.9, so a border that would run into the porch is left out.
        foreach (double x in new[] { -w + 0.3, w - 2.1 })
            if (Math.Abs(x + 0.9 - Door) > 1.9) f.At((x, 0, front + 0.45), () => Gardening.Border(f, 1.8, 0.7, b.Seed + (int)x));
        const double Dog = 1.6;
        bool isDoorAside = Door > Dog; // the way out of it stays free
        // The run ends on the same side of the dog as the door: at 3 for a door at 2.5, at -2.4
        // for one at 0.
        double stops = isDoorAside ? Dog + 1.4 : -2.4;
        // The height 0.17 is the top of the porch slab, 0.05 + 0.12, which ends 1.45 metres out;
        // after that the way steps down.
        Gatherings.ComesRunning(f, b.Seed + 1, 5.9, 7.6, (Door, 0.17, front + 0.7), (Door, 0.17, front + 1.4),
            (Door - 0.4, 0.05, front + 2.2), (stops, 0, front + 3.4));
        f.At((stops + 0.9, 0, front + 3.6), () => LittleThings.Ball(f, ShopRed));
        f.At((isDoorAside ? 0.4 - w : w - 0.4, 0.05, front + 1.1), () => LittleThings.Bicycle(f, b.Accent), yaw: 4)
            .At((Dog, 0, front + 2.6), () => LittleThings.Dog(f, ShopBrown), yaw: -40);
    }

    /// <summary>Roses in the grass on one side of the path; on the other, those who have more room have more children.</summary>
    private void Lawn(Form f, double front, double drive)
    {
        const double Path = 0.7, Fence = 2.2, Least = 3;
        double middle = (front + 1.6 + D - Fence) / 2;
        // What counts is the depth between the paving and the flowers at the fence. With D = 12
        // and front = 4 that is 4.2, enough, and middle is 7.7.
        if (D - Fence - front - 1.6 < Least) return;
        Roses((Path + drive) / 2 + 0.7, 0.8);
        if (b.Storeys < 2) Roses(0.55 * -W, 1);
        else Swing(f, (0.6 * -W, 0, middle));

        // The sign of x also picks the blossom, so the two sides of the path differ; a coarse form
        // gets no blossom.
        void Roses(double x, double radius) => f.At((x, 0, middle), () =>
        {
            Gardening.Ring(f, radius, b.Seed + (int)x);
            Undergrowth.Bush(f, b.Seed, 1.1, 1.1, f.Coarse ? 10 : 60, LeafOak);
            if (!f.Coarse) Undergrowth.Bush(f, b.Seed + 1, 1.15, 1.15, 26, x < 0 ? BlossomRose : BlossomPale);
        });
    }

    private void Swing(Form f, Point at)
    {
        const double Leaps = 7.3; // seconds of the film
        f.At(at, () => Playground.Swing(f, left: null, right: b.Seed + 4, Leaps), yaw: 16);
    }

    /// <summary>What feeds and clothes them, where there is room for it.</summary>
    private void Behind(Form f, double back)
    {
        Grounds.Tree(f, (W - 3.4, 0, 3 - D), 5.6);
        Grounds.Tree(f, (3.4 - W, 0, 3.4 - D), 6.5);
        // back + D is the room behind the house, which shrinks as setback goes below 0. The two
        // trees are drawn before this test and so stand in any case.
        if (back + D < 5) return;
        f.At((0.4, 0, 3.2 - D), () => LittleThings.Washing(f)).At((5 - W, 0, 3.4 - D), () => Gardening.Vegetables(f, b.Seed));
        f.At((7 - W, 0, 5.6 - D), () => Figures.Kneel(f, b.Seed + 5), yaw: 180)
            .At((9.8 - W, 0, 4.8 - D), () => LittleThings.Wheelbarrow(f, b.Accent), yaw: 60);
    }

    private void Forecourt(Form f)
    {
        bool isOffice = b.Frontage == Frontage.Lobby;
        f.Use(isOffice ? Flagstones : Blacktop).Block((1.5 - W, -0.3, 1.5 - D), (W - 1.5, 0.06, D)).At((0, 0.06, 0), () =>
        {
            // This frame is already raised by 0.06 to the top of the paving, so the crown sits 2.8
            // metres above b.Height.
            if (isOffice)
                f.At((0, b.Height + 2.74, setback), () => TowerSquare.Crown(f))
                    .At((0, 0, (D + b.Depth / 2) / 2 + 1), () => Furniture.Fountain(f));
            for (int i = 0; i < 3; i++) f.At((2.6 - W + i * 1.6, 0, D - 0.8), () => Furniture.Flag(f, b.Accent));
            // The else belongs to isOffice: each z gets either two trees with benches or one
            // parked car. A bench stands at 0.85 of its tree's x, nearer the middle.
            foreach (double z in Methods.Spread(depth - 10, isOffice ? 9 : 2.7))
                if (isOffice)
                    foreach (double x in new[] { 5 - W, W - 5 })
                        Grounds.Tree(f.At((x * 0.85, 0, z), () => Furniture.Bench(f), yaw: x > 0 ? -90 : 90), (x, 0, z), 7.5);
                else f.At((5 - W, 0, z), () => Car.Parked(f, b.Seed + (int)z), yaw: 180);
            foreach (double x in new[] { -b.Width / 2, b.Width / 2 }) f.At((x, 0, D - 0.6), () => Furniture.Mast(f, 7), yaw: 180);
        });
    }
}
