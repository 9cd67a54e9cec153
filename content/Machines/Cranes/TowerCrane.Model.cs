/*
 * Builds the model of a tower crane as a chain of four parts, each placed relative to the one
 * before. BuildModel reads Design once, adds the parts from the foot up and has static methods
 * draw most of their shapes. Coordinates are those of a crane of size 1, and make.Size goes to the
 * model alone. The mast, jib and stays share constants, so that they still meet when one of these
 * changes.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Tower cranes that put themselves up and turn at their foot. Size 1 is 23 m high with a jib of 26 m. Parts: Foot > Tower with ballast and
/// jib (turns about y) > Trolley (slides out along x) > Hook; ropes are drawn by the game.
/// </summary>
internal abstract partial class TowerCrane : MachineDefinition
{
    /// <summary>
    /// Mast is the x of the mast's centre, 0.85 off the axis on which the tower turns. Lower and
    /// Upper are half widths: the lower mast spans 0.30 to 1.40, the upper 0.42 to 1.28. Overlap is
    /// the height where the lower one ends.
    /// </summary>
    private const double Jib = 21.2, Reach = 26, Mast = 0.85, Lower = 0.55, Upper = 0.43, Overlap = 11.5, NearestTrolley = 3.2,
        HookDrop = 3.4;

    public sealed record Make(string Maker, string Type, Finish Main, Finish Second, double Size, KrMachineCategoryRank Lifts);

    protected abstract Make Design { get; }

    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model($"{make.Maker} {make.Type}", coarse, make.Size) { LongestEdge = 6 };
        Part foot = model.Add("Foot");
        Cross(foot.Form, make);
        Part tower = model.Add("Tower", foot, (0, 1.02, 0));
        // The tower's origin is its pivot at 1.02. Moving the shapes down by as much lets these
        // methods use heights above the ground. What is added outside this call counts from the
        // pivot, so WorkView at 6 lies 7.02 up.
        tower.Form.At((0, -1.02, 0), () =>
        {
            Platform(tower.Form, make);
            MastShape(tower.Form, make);
            JibShape(tower.Form, make);
            Stays(tower.Form, make);
        });
        // Counts from the tower's pivot: 21.2 - 1.02 = 20.18. The hook then starts at 21.2 - 3.4 =
        // 17.8 above the ground.
        Part trolley = model.Add("Trolley", tower, (NearestTrolley, Jib - 1.02, 0));
        TrolleyShape(trolley.Form, make);
        Part hook = model.Add("Hook", trolley, (0, -HookDrop, 0));
        HookBlocks.Build(hook.Form, "4 T", 0.9);
        hook.Form.Spot("HookView", (0, 0, 0));
        foot.Form.Spot("Weight", (0, 0.6, 0)).Spot("View", (0, Jib / 2, 0));
        tower.Form.Spot("WorkView", (9, 6, 0));
        AddExtras(model);
        return model;
    }

    /// <summary>Four arms with a jack at each end, on planks.</summary>
    private static void Cross(Form f, Make make)
    {
        // Draws one arm along x and turns it to 45, 135, 225 and 315 degrees. Its end at 2.75 then
        // lies 1.94 out along both x and z, within the solid box of 2.1.
        for (int i = 0; i < 4; i++)
            f.At((0, 0, 0), () =>
            {
                f.Use(make.Second).Side(-0.11, 0.11, 0.015, (0.3, 0.52), (2.62, 0.52), (2.75, 0.58), (2.75, 0.74), (0.3, 0.86));
                f.Use(Chrome).Cylinder((2.62, 0.14, 0), (2.62, 0.70, 0), 0.05, 14).Use(make.Main)
                    .Cylinder((2.62, 0.42, 0), (2.62, 0.86, 0), 0.085, 16, 0.01);
                // The first number of each pair is the way along the axis, so the plate reaches
                // from 0.10 to 0.16. It starts 1 cm inside the planks, whose top is at 0.11.
                f.Use(make.Second).Lathe((2.62, 0.10, 0), (2.62, 1, 0), 20, (0, 0), (0, 0.20), (0.03, 0.20), (0.05, 0.08), (0.06, 0));
                f.Use(WoodPale).Box((2.28, 0, -0.34), (2.96, 0.06, 0.34), 0.006).Box((2.34, 0.055, -0.28), (2.90, 0.11, 0.28), 0.006);
            }, yaw: 45 + 90 * i);
        f.Use(make.Second).Top(0.48, 0.90, 0.03, Contour.Arc(0, 0, 0.70, 0, 345, 15)).Use(BareSteel)
            .Cylinder((0, 0.88, 0), (0, 1.03, 0), 0.62, 40, 0.01);
        f.Solid((-2.1, 0, -2.1), (2.1, 0.88, 2.1));
    }

    /// <summary>Turns with the tower: winches, cabinet and slabs of ballast opposite the jib.</summary>
    private static void Platform(Form f, Make make)
    {
        f.Use(make.Main).Box((-2.05, 1.02, -0.62), (1.25, 1.20, 0.62), 0.02)
            .BothSides(() => f.Box((-2.05, 1.02, 0.52), (1.25, 1.32, 0.62), 0.012));
        f.Use(CounterGrey);
        // Slabs 0.32 thick at steps of 0.34 leave gaps of 0.02. The fifth ends at 3.02, just under
        // the top of the solid box at 3.05.
        for (int i = 0; i < 5; i++) f.Box((-2.05, 1.34 + i * 0.34, -1.05), (-1.25, 1.66 + i * 0.34, 1.05), 0.03);
        f.Use(make.Second).At((-2.056, 2.1, 0), () => f.Letters(make.Maker, 0.24, centred: true), yaw: -90);
        f.BothSides(() => f.Use(BareSteel).Cylinder((-1.65, 1.3, 1.02), (-1.65, 3.10, 1.02), 0.03, 10));
        // Hoist winch and the cabinet that feeds it
        f.Use(TrackSteel).Lathe((-0.72, 1.52, -0.34), (-0.72, 1.52, 0.34), 26, (0, 0), (0, 0.27), (0.04, 0.27), (0.05, 0.18), (0.63, 0.18),
            (0.64, 0.27), (0.68, 0.27), (0.68, 0));
        f.Use(make.Second).BothSides(() => f.Side(0.35, 0.41, 0.01, (-1.02, 1.20), (-0.42, 1.20), (-0.60, 1.66), (-0.84, 1.66)));
        f.Use(make.Second).Cylinder((-0.72, 1.52, 0.40), (-0.72, 1.52, 0.86), 0.16, 18, 0.02).Use(make.Main)
            .Box((-0.22, 1.22, -0.98), (0.42, 2.30, -0.62), 0.03);
        f.Use(WarningLabel).Face(-0.982, true, (0.02, 1.9), (0.20, 1.9), (0.11, 2.06));
        f.Beacon((-0.05, 2.30, -0.80));
        f.Solid((-2.05, 1.05, -1.05), (-1.2, 3.05, 1.05)).Solid((-1.2, 1.05, -0.65), (1.25, 1.6, 0.65));
    }

    /// <summary>Two square towers of steel tube, the upper one standing in the lower.</summary>
    private static void MastShape(Form f, Make make)
    {
        Lattice(f.Use(make.Main), Mast, 1.2, Overlap, Lower, 0.075, 12);
        // Starts 0.9 below the top of the lower mast, so the two overlap from 10.6 to 11.5. The
        // collar that follows covers the joint.
        Lattice(f.Use(make.Main), Mast, Overlap - 0.9, Jib + 0.15, Upper, 0.06, 12);
        f.Use(make.Second)
            .Box((Mast - Lower - 0.05, Overlap - 0.12, -Lower - 0.05), (Mast + Lower + 0.05, Overlap + 0.06, Lower + 0.05), 0.015);
        f.At((Mast + Lower - 0.12, 1.3, 0), () => f.Use(Galvanised).Ladder(0.34, Overlap - 1.5, f.Coarse ? 2 : 34, 0.012), yaw: -90);
        f.Solid((Mast - Lower, 1.2, -Lower), (Mast + Lower, Overlap, Lower))
            .Solid((Mast - Upper, Overlap, -Upper), (Mast + Upper, Jib, Upper));
    }

    /// <summary>
    /// Draws one side and turns it about the mast's centre four times. A side brings only one
    /// corner post, so none is drawn twice. The bays fill the height evenly: 10.3 / 12 = 0.86 each
    /// in the lower mast.
    /// </summary>
    private static void Lattice(Form f, double x, double from, double to, double half, double bar, int bays)
    {
        double step = (to - from) / bays;
        for (int side = 0; side < 4; side++)
            f.At((x, 0, 0), () =>
            {
                f.Beam((half, from, half), (half, to, half), bar * 1.5);
                for (int i = 0; i < bays; i++)
                {
                    double y = from + i * step;
                    bool isUp = i % 2 == 0;
                    // Even bays lean one way and odd ones the other, so a brace starts where the
                    // last one ended and they form a zigzag.
                    f.Beam((isUp ? -half : half, y, half), (isUp ? half : -half, y + step, half), bar * 0.7);
                    if (!f.Coarse) f.Beam((-half, y, half), (half, y, half), bar * 0.6);
                }
            }, yaw: side * 90);
    }

    /// <summary>A beam of three tubes; the trolley runs on the lower two.</summary>
    private static void JibShape(Form f, Make make)
    {
        const double Half = 0.42, Rise = 0.85, From = Mast - Upper;
        const int Bays = 20;
        double step = (Reach - From) / Bays;
        f.Use(make.Main).BothSides(() => f.Beam((From, Jib, Half), (Reach, Jib, Half), 0.10));
        f.Beam((From, Jib + Rise, 0), (Reach - 0.6, Jib + Rise * 0.8, 0), 0.09);
        for (int i = 0; i < Bays; i++)
        {
            // The apex sinks with the upper tube, from 0.85 to 0.69 above the lower ones. The last
            // apex lies at x = 25.36, just short of the tube's end at 25.4; keep them together
            // when changing Bays.
            double x = From + i * step, top = Jib + Rise * (1 - 0.2 * i / Bays);
            f.BothSides(() =>
                f.Beam((x, Jib, Half), (x + step / 2, top, 0), 0.045).Beam((x + step / 2, top, 0), (x + step, Jib, Half), 0.045));
            if (!f.Coarse) f.Beam((x, Jib, -Half), (x, Jib, Half), 0.045);
        }
        f.Use(make.Second).Box((Reach - 0.06, Jib - 0.08, -Half - 0.06), (Reach + 0.06, Jib + 0.5, Half + 0.06), 0.015);
        // The board at negative z is turned by 180 degrees, so that its letters also face
        // outwards.
        foreach (int side in new[] { -1, 1 })
            f.Use(make.Second)
                .At((9.5, Jib + 0.12, side * (Half + 0.075)),
                    () => f.Box((-2.6, -0.1, -0.03), (2.6, 0.60, 0.0), 0.006).Use(BrennarWhite)
                        .At((0, 0.12, 0.006), () => f.Letters(make.Maker, 0.36, centred: true)), yaw: side > 0 ? 0 : 180);
        f.Solid((From, Jib - 0.05, -Half), (Reach, Jib + 0.6, Half)).Spot("BoomTip", (Reach, Jib + 0.5, 0));
        f.Beacon((Reach - 0.3, Jib + 0.5, 0));
    }

    /// <summary>The peak over the mast and the ropes that hold the jib against the ballast.</summary>
    private static void Stays(Form f, Make make)
    {
        const double Peak = Jib + 2.0, Back = -1.35;
        f.Use(make.Main)
            .BothSides(() => f.Beam((Mast - Upper, Jib + 0.1, Upper), (Mast - 0.25, Peak, 0.06), 0.08)
                .Beam((Mast + Upper, Jib + 0.1, Upper), (Mast - 0.25, Peak, 0.06), 0.07)
                .Beam((Mast - Upper, Jib + 0.1, Upper), (Back, Jib + 1.0, 0.25), 0.07)
                .Beam((Back, Jib + 1.0, 0.25), (Mast - 0.25, Peak, 0.06), 0.05));
        f.Use(BareSteel).BothSides(() => f.Beam((Back, Jib + 1.0, 0.25), (-1.65, 3.08, 0.55), 0.03));
        // The ends are fixed numbers that meet the sloping upper tube, whose axis is about 0.76
        // above the jib at x = 14 and 0.70 at x = 22. Change them with the slope.
        f.Beam((Mast - 0.25, Peak, 0), (14, Jib + 0.78, 0), 0.035).Beam((Mast - 0.25, Peak, 0), (22, Jib + 0.74, 0), 0.03);
        f.Use(TrackSteel).Lathe((Mast - 0.25, Peak, -0.08), (Mast - 0.25, Peak, 0.08), 20, (0, 0), (0, 0.19), (0.05, 0.15), (0.11, 0.15),
            (0.16, 0.19), (0.16, 0));
    }

    /// <summary>
    /// The origin is level with the jib's lower tubes. The wheels span z 0.36 to 0.48 to sit over
    /// those tubes at 0.42, a figure local to JibShape, so both methods must change together.
    /// </summary>
    private static void TrolleyShape(Form f, Make make)
    {
        f.Use(make.Second)
            .BothSides(() => f.Box((-0.42, -0.14, 0.34), (0.42, -0.06, 0.50), 0.012).Use(TrackSteel)
                .Cylinder((-0.32, 0.10, 0.36), (-0.32, 0.10, 0.48), 0.07, 14).Cylinder((0.32, 0.10, 0.36), (0.32, 0.10, 0.48), 0.07, 14)
                .Use(make.Second).Box((-0.36, -0.1, 0.485), (-0.28, 0.12, 0.505), 0.004)
                .Box((0.28, -0.1, 0.485), (0.36, 0.12, 0.505), 0.004));
        foreach (double x in new[] { -0.34, 0.34 }) f.Use(make.Second).Box((x - 0.05, -0.14, -0.46), (x + 0.05, -0.06, 0.46), 0.01);
        foreach (double x in new[] { -0.17, 0.17 })
            f.Use(TrackSteel)
                .Lathe((x, -0.12, -0.05), (x, -0.12, 0.05), 20, (0, 0), (0, 0.13), (0.025, 0.10), (0.075, 0.10), (0.1, 0.13), (0.1, 0));
        f.Spot("RopeStart", (0, -0.2, 0));
    }
}
