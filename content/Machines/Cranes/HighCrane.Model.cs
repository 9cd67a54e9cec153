/*
 * Builds the model of a tall tower crane from the few measurements in Design. BuildModel adds the
 * parts from the foot up, each as a child of the one that carries it, and hands their forms to the
 * shape methods, which draw into them. Peak decides between two kinds: with it there are stays and
 * fixed slabs, without it a higher beam and ballast that travels. A form keeps the finish of the
 * last Use, so the order of calls within a shape matters.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Tall tower cranes that turn at their top, where the driver sits. Parts: Foot with ballast and mast > Tower, which is all that turns
/// about
/// y: cab, jib and counter-jib > Trolley (slides out along x) > Hook; ropes are drawn by the game.
/// </summary>
internal abstract partial class HighCrane : MachineDefinition
{
    /// <summary>
    /// Platform is the height of the jib above the tower's origin, so a child of the tower at y =
    /// Platform is level with the beam on which the trolley runs. HookDrop is how far below the
    /// trolley the hook hangs in the model.
    /// </summary>
    private const double HookDrop = 4, TrolleyDrop = 0.14, Platform = 1.3;

    /// <param name="Jib">Metres from the ground to the beam on which the trolley runs.</param>
    /// <param name="Reach">From the mast to the end of the jib.</param>
    /// <param name="Counter">From the mast to the end of the ballast behind it.</param>
    /// <param name="Base">Half of its foot.</param>
    /// <param name="Mast">Half of the mast's width.</param>
    public sealed record Make(string Maker, string Type, Finish Main, Finish Second, double Jib, double Reach, double Counter, double Base,
        double Mast, KrMachineCategoryRank Lifts)
    {
        /// <summary>Ropes from a peak over the mast hold the jib. Without it the jib is strong enough by itself.</summary>
        public double Peak { get; init; }
    }

    protected abstract Make Design { get; }

    /// <summary>Metres by which travelling ballast follows the trolley.</summary>
    private const double BallastWay = 5;

    /// <summary>
    /// The Ballast part exists only when this is true, and BuildTemplate asks the same question
    /// before it looks the part up by name.
    /// </summary>
    private bool HasTravellingBallast => Design.Peak == 0;

    /// <summary>
    /// The trolley's place in the model and the inner end of its way: 0.75 + 2.4 = 3.15 for the
    /// S81. BuildTemplate subtracts it from the reach to get the length of the way.
    /// </summary>
    private double NearestTrolley => Design.Mast + 2.4;

    /// <summary>The beam's width and height.</summary>
    private double Beam => Design.Peak > 0 ? 1.1 : 1.7;

    /// <summary>
    /// Parents have to be added before their children, and AddExtras comes last so that an override
    /// can look up the finished parts by name.
    /// </summary>
    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model($"{make.Maker} {make.Type}", coarse) { LongestEdge = 8 };
        Part foot = model.Add("Foot");
        Cross(foot.Form);
        MastShape(foot.Form);
        double top = make.Jib - Platform;
        Part tower = model.Add("Tower", foot, (0, top, 0));
        Form f = tower.Form;
        // The tower's origin lies at the slewing ring, at 33 - 1.3 = 31.7 for the S81. Shifting
        // back by that lets the shapes below use heights from the ground, as the mast does.
        f.At((0, -top, 0), () =>
        {
            Ring(f);
            JibShape(f);
            CounterJib(f);
            if (make.Peak > 0) Stays(f);
            CabShape(f);
        });
        // Must match the seat in CabShape: there x is Mast - 0.55 + 0.90 and z is the middle of
        // the cab, -Mast - 0.22 - 0.63. The height is the cab's floor as seen from the tower's
        // origin.
        model.AddDriver(tower, (make.Mast + 0.35, 0.32 - 1.15, -make.Mast - 0.85));
        if (HasTravellingBallast) AddBallast(model, tower);
        AddSearchlight(model, tower);
        Part trolley = model.Add("Trolley", tower, (NearestTrolley, Platform, 0));
        TrolleyShape(trolley.Form);
        Part hook = model.Add("Hook", trolley, (0, -HookDrop, 0));
        HookBlocks.Build(hook.Form, make.Peak > 0 ? "8 T" : "16 T", make.Peak > 0 ? 1.2 : 1.5);
        hook.Form.Spot("HookView", (0, 0, 0));
        foot.Form.Spot("Weight", (0, 1, 0)).Spot("View", (0, make.Jib / 2, 0));
        f.Spot("Weight", (0, 0.5, 0)).Spot("WorkView", (make.Reach * 0.3, 0, 0));
        AddExtras(model);
        return model;
    }

    /// <summary>Four feet on planks, beams between them, and slabs of concrete that hold it all down.</summary>
    private void Cross(Form f)
    {
        Make make = Design;
        // The feet stand 0.45 inside Base, because the planks under them reach 0.45 further out
        // and so end at Base.
        double b = make.Base - 0.45;
        for (int i = 0; i < 4; i++)
            f.At((0, 0, 0), () =>
            {
                f.Use(make.Second).Box((-b, 0.42, b - 0.18), (b, 0.86, b + 0.18), 0.03);
                f.Beam((0.4, 0.64, 0.4), (b, 0.64, b), 0.34, 0.40);
                f.Use(WoodPale).Box((b - 0.55, 0, b - 0.55), (b + 0.45, 0.16, b + 0.45), 0.01);
                f.Use(BareSteel).Cylinder((b, 0.15, b), (b, 0.44, b), 0.16, 18, 0.01);
            }, yaw: 90 * i);
        // Slabs are 0.51 thick and 0.52 apart: three of them reach 2.41, five reach 3.45. The
        // solid box at the end follows the same count and stops 0.05 higher.
        int slabs = make.Base > 3.5 ? 5 : 3;
        f.Use(CounterGrey);
        for (int i = 0; i < slabs; i++)
            f.BothSides(() => f.Box((-b + 0.1, 0.86 + i * 0.52, make.Mast + 0.25), (b - 0.1, 1.37 + i * 0.52, b + 0.1), 0.04));
        // Adding half the spacing, 0.26, for each slab above the first keeps the name near the
        // middle of the stack: y is 1.48 for three slabs and 2.0 for five.
        f.Use(make.Second).At((0, 0.96 + (slabs - 1) * 0.26, b + 0.103), () => f.Letters(make.Maker, 0.44, centred: true))
            .At((0, 0.96 + (slabs - 1) * 0.26, -b - 0.103), () => f.Letters(make.Maker, 0.44, centred: true), yaw: 180);
        f.Solid((-make.Base, 0, -make.Base), (make.Base, 0.9 + slabs * 0.52, make.Base));
    }

    /// <summary>Square sections, each bolted onto the one below, with a ladder inside.</summary>
    private void MastShape(Form f)
    {
        Make make = Design;
        double from = 0.62, to = make.Jib - Platform - 0.35, half = make.Mast, bar = half * 0.17;
        // Whole bays about as high as the mast is wide. For the S81 30.73 / 1.5 = 20.49 gives 20,
        // and step becomes 1.5365 so that they fill the mast without a rest. The mast has to be
        // longer than half, or bays is 0 and step is infinite.
        int bays = (int)Math.Round((to - from) / (half * 2));
        double step = (to - from) / bays;
        f.Use(make.Main);
        // One side is drawn four times, turned by 90 degrees each time. It brings only one corner
        // post with it, so no post is drawn twice.
        for (int side = 0; side < 4; side++)
            f.At((0, 0, 0), () =>
            {
                f.Beam((half, from, half), (half, to, half), bar);
                for (int i = 0; i < bays; i++)
                {
                    double y = from + i * step;
                    // Even bays lean one way and odd ones the other, so each diagonal starts where
                    // the one below it ended.
                    bool isUp = i % 2 == 0;
                    f.Beam((isUp ? -half : half, y, half), (isUp ? half : -half, y + step, half), bar * 0.5);
                    if (!f.Coarse) f.Beam((-half, y, half), (half, y, half), bar * 0.45);
                }
            }, yaw: side * 90);
        f.Use(make.Second);
        // Collars sit on every third joint, beginning with the third: for the 20 bays of the S81
        // at joints 3 to 18, six rows of four. The coarse model has none.
        for (int i = 3; i < bays && !f.Coarse; i += 3)
            foreach (var (x, z) in new[] { (half, half), (half, -half), (-half, half), (-half, -half) })
                f.Box((x - bar * 0.75, from + i * step - 0.12, z - bar * 0.75), (x + bar * 0.75, from + i * step + 0.12, z + bar * 0.75),
                0.01);
        // About one rung for each 0.6 metres, rounded down, which gives 51 for the S81; the coarse
        // model makes do with 2.
        f.Use(Galvanised).At((-half * 0.5, from, 0), () => f.Ladder(0.42, to - from, f.Coarse ? 2 : (int)((to - from) / 0.6), 0.018),
            yaw: 90);
        f.Solid((-half, from, -half), (half, to, half));
    }

    /// <summary>The slewing ring with its gears, and the platform round it.</summary>
    private void Ring(Form f)
    {
        Make make = Design;
        double y = make.Jib - Platform, half = make.Mast;
        // The mast stops at y - 0.35 and this box begins at y - 0.40, so the overlap of 0.05
        // leaves no gap between what stands and what turns.
        f.Use(make.Second).Box((-half - 0.1, y - 0.40, -half - 0.1), (half + 0.1, y - 0.12, half + 0.1), 0.02).Use(BareSteel)
            .Cylinder((0, y - 0.14, 0), (0, y + 0.10, 0), half * 1.05, 36, 0.012);
        f.Use(make.Main).Box((-half - 0.15, y + 0.08, -half - 0.15), (half + 0.15, y + 0.34, half + 0.15), 0.02);
        // These side plates go up to the top of the beam because jib and counter-jib begin only at
        // the faces of the mast, and something has to join the two.
        f.BothSides(() => f.Use(make.Main).Box((-half - 0.1, y + 0.3, half - 0.12), (half + 0.1, make.Jib + Beam, half + 0.06), 0.02)
            .Use(make.Second).Cylinder((-half * 0.5, y + 0.34, half * 0.45), (-half * 0.5, y + 1.0, half * 0.45), 0.18, 18, 0.02));
        f.Use(Galvanised).BothSides(() => f.Box((-half - 0.9, y + 0.04, half + 0.1), (half + 0.3, y + 0.08, half + 0.72), 0.006)
            .Use(OstrinYellow).Rail(1.0, (-half - 0.9, y + 1.08, half + 0.70), (-half * 0.3, y + 1.08, half + 0.70),
            (half + 0.3, y + 1.08, half + 0.70)));
    }

    /// <summary>Two tubes below, on which the trolley runs, and one above.</summary>
    private void JibShape(Form f)
    {
        Make make = Design;
        double half = Beam * 0.5, from = make.Mast, y = make.Jib, bar = 0.07 + Beam * 0.05;
        // The cast rounds down: 45 / 1.65 = 27.27 gives 27 bays for the S81, and step becomes
        // 44.25 / 27 = 1.64. Reach must be at least 1.5 times Beam, or there is no bay to divide
        // by.
        int bays = (int)(make.Reach / (Beam * 1.5));
        double step = (make.Reach - from) / bays;
        // The beam loses 35 percent of its height on the way out: the upper tube of the S150 falls
        // from 60.3 at the mast to 59.705 at the tip.
        double TopAt(double x) => y + Beam * (1 - 0.35 * (x - from) / (make.Reach - from));
        f.Use(make.Main).BothSides(() => f.Beam((from, y, half), (make.Reach, y, half), bar * 1.4));
        // The upper tube ends half a step before the tip, where the last pair of diagonals meets.
        f.Beam((from, TopAt(from), 0), (make.Reach - step / 2, TopAt(make.Reach - step / 2), 0), bar * 1.3);
        for (int i = 0; i < bays; i++)
        {
            double x = from + i * step, top = TopAt(x + step / 2);
            f.BothSides(() => f.Beam((x, y, half), (x + step / 2, top, 0), bar * 0.6)
                .Beam((x + step / 2, top, 0), (x + step, y, half), bar * 0.6));
            if (!f.Coarse) f.Beam((x, y, -half), (x, y, half), bar * 0.6);
        }
        f.Use(make.Second).Box((make.Reach - 0.08, y - 0.10, -half - 0.08), (make.Reach + 0.10, y + 0.7, half + 0.08), 0.02);
        double middle = make.Reach * 0.34, tall = Beam * 0.55;
        // The far board is turned by 180 degrees, so that the name reads from left to right on
        // both sides.
        foreach (int side in new[] { -1, 1 })
            f.At((middle, y + 0.14, side * (half + 0.10)), () =>
            {
                f.Use(make.Second).Box((-tall * 4.4, -0.1, -0.03), (tall * 4.4, tall * 1.5, 0), 0.008);
                f.Use(BrennarWhite).At((0, tall * 0.28, 0.006), () => f.Letters(make.Maker, tall, centred: true));
            }, yaw: side > 0 ? 0 : 180);
        f.Solid((from, y - 0.05, -half), (make.Reach, y + Beam * 0.8, half)).Spot("BoomTip", (make.Reach, y + Beam, 0));
        f.Beacon((make.Reach, y + 0.69, 0));
    }

    /// <summary>Winch, cabinet and slabs of ballast.</summary>
    private void CounterJib(Form f)
    {
        Make make = Design;
        double half = Beam * 0.5 + 0.1, y = make.Jib, end = -make.Counter, near = -make.Mast;
        f.Use(make.Main).BothSides(() => f.Box((end, y - 0.12, half - 0.12), (near, y + 0.18, half), 0.015));
        for (double x = near - 0.6; x > end; x -= 1.4) f.Box((x - 0.05, y - 0.08, -half + 0.05), (x + 0.05, y + 0.1, half - 0.05), 0.01);
        f.Use(Galvanised).Box((end + 1.6, y + 0.18, -half + 0.02), (near, y + 0.22, half - 0.02), 0.006);
        f.Use(OstrinYellow).BothSides(() =>
            f.Rail(1.0, (end + 1.7, y + 1.22, half), ((end + near) / 2, y + 1.22, half), (near - 0.2, y + 1.22, half)));
        // The count also places the winch, even where no fixed slabs are drawn: -12.5 + 4 * 0.40 +
        // 1.1 = -9.8 for the S81 and -17 + 6 * 0.40 + 1.1 = -13.5 for the S150.
        int slabs = make.Base > 3.5 ? 6 : 4;
        f.Use(CounterGrey);
        for (int i = 0; i < slabs && !HasTravellingBallast; i++) f.Box((end - 0.02 + i * 0.40, y - 1.6, -half - 0.35),
            (end + i * 0.40 + 0.35, y + 0.85, half + 0.35),
            0.03);
        if (!HasTravellingBallast) f.Use(make.Second).At((end - 0.023, y - 0.7, 0), () => f.Letters(make.Type, 0.55, centred: true),
            yaw: -90);
        double winch = end + slabs * 0.40 + 1.1;
        f.Use(TrackSteel).Lathe((winch, y + 0.72, -half * 0.6), (winch, y + 0.72, half), 28, (0, 0), (0, 0.46), (0.05, 0.46), (0.06, 0.32),
            (half * 1.2, 0.32), (half * 1.2 + 0.01, 0.46), (half * 1.2 + 0.06, 0.46), (half * 1.2 + 0.06, 0));
        f.Use(make.Second).Box((winch - 0.4, y + 0.2, -half * 0.75), (winch + 0.4, y + 0.6, half * 0.75), 0.02)
            .Box((winch + 0.8, y + 0.2, -half + 0.1), (winch + 1.8, y + 1.7, half * 0.3), 0.03);
        f.Use(WarningLabel).Face(-half + 0.098, true, (winch + 1.2, y + 1.1), (winch + 1.5, y + 1.1), (winch + 1.35, y + 1.36));
        f.Solid((end, y - 1.6, -half - 0.3), (end + slabs * 0.40, y + 0.85, half + 0.3))
            .Solid((end, y - 0.1, -half), (near, y + 0.6, half));
    }

    /// <summary>A load far out needs its counterweight far out, too: slabs that run to and fro below the counter-jib.</summary>
    private void AddBallast(Model model, Part tower)
    {
        Make make = Design;
        double half = Beam * 0.5;
        // This is the near end of its way, x = -17 + 1.2 + 5 = -10.8 for the S150. Moved back by
        // BallastWay it is at -15.8, and the last slab, which begins 1.2 behind the origin, then
        // ends at -17, level with Counter.
        Form f = model.Add("Ballast", tower, (-make.Counter + 1.2 + BallastWay, Platform, 0)).Form;
        f.Use(make.Second).Box((-1.3, -0.30, -half), (1.3, -0.14, half), 0.02);
        f.Use(CounterGrey);
        for (int i = 0; i < 6; i++) f.Box((-1.2 + i * 0.40, -2.3, -half - 0.2), (-0.83 + i * 0.40, -0.28, half + 0.2), 0.03);
        f.Use(make.Second).At((-1.203, -1.5, 0), () => f.Letters(make.Type, 0.50, centred: true), yaw: -90);
    }

    /// <summary>Turns with the load, which it lights at night.</summary>
    private void AddSearchlight(Model model, Part tower)
    {
        // A part of its own, because BuildTemplate makes it look at the hook, while the bracket
        // drawn below belongs to the tower's form and keeps its place there.
        Form f = model.Add("Searchlight", tower, (Design.Mast + 1.1, Platform - 0.42, Beam * 0.5 + 0.02)).Form;
        f.WorkLamp((0.1, 0, 0), 0.34, kind: LampKind.Head);
        tower.Form.Use(Design.Second).Box((Design.Mast + 1.0, Platform - 0.42, Beam * 0.5 - 0.08),
            (Design.Mast + 1.12, Platform + 0.02, Beam * 0.5 + 0.04), 0.01);
    }

    /// <summary>The peak over the mast, with bars to both arms.</summary>
    private void Stays(Form f)
    {
        Make make = Design;
        double peak = make.Jib + make.Peak, half = make.Mast, foot = make.Jib + Beam;
        f.Use(make.Main).BothSides(() => f.Beam((half, foot - 0.1, half - 0.05), (0.1, peak, 0.14), 0.13)
            .Beam((-half, foot - 0.1, half - 0.05), (-0.1, peak, 0.14), 0.13)
            .Beam((half * 0.6, foot + make.Peak * 0.25, half * 0.66), (-half * 0.6, foot + make.Peak * 0.25, half * 0.66), 0.07));
        f.Box((-0.2, peak - 0.12, -0.22), (0.2, peak + 0.12, 0.22), 0.02);
        f.Use(BareSteel);
        foreach (double share in new[] { 0.36, 0.76 })
        {
            double x = make.Reach * share;
            // The end of the bar follows the slope of the upper tube and lies slightly above it.
            // For the S81 the share 0.36 gives x = 16.2 and a height of 33 + 1.1 * 0.874 + 0.02 =
            // 33.98.
            f.Beam((0.1, peak, 0), (x, make.Jib + Beam * (1 - 0.35 * share) + 0.02, 0), 0.06);
        }
        f.BothSides(() => f.Beam((-0.1, peak, 0.1), (-make.Counter + 1.9, make.Jib + 0.16, Beam * 0.5 + 0.04), 0.05));
        f.Beacon((0, peak + 0.11, 0));
    }

    /// <summary>Hangs beside the ring, under the jib, with glass down to the driver's feet.</summary>
    private void CabShape(Form f)
    {
        Make make = Design;
        // The cab hangs on the side of negative z, for the S81 from right = -0.97 to left = -2.23.
        // Its floor is 0.83 below the tower's origin; BuildModel repeats that number for the
        // driver.
        double floor = make.Jib - Platform + 0.32 - 1.15, right = -make.Mast - 0.22, left = right - 1.26, back = make.Mast - 0.55;
        f.At((back, floor, 0), () =>
        {
            Cab.Build(f, left, right, 0.10, 0.62, make.Main, make.Main, (0, 0), (1.02, 0), (1.62, 0.02), (2.02, 0.62), (1.94, 1.36),
                (1.70, 1.96), (0, 1.96));
            // The hook is seen between the driver's boots.
            f.Use(Glass).Pane((1.03, 0.03, left + 0.065), (1.62, 0.05, left + 0.065), (1.62, 0.05, right - 0.065),
                (1.03, 0.03, right - 0.065));
            f.Use(make.Second).Tube(0.016, 0, (1.32, 0.045, left + 0.05), (1.32, 0.045, right - 0.05));
            People.Seat(f, (0.90, 0.04, (left + right) / 2));
            f.WorkLamp((1.72, 2.08, left + 0.2), 0.15, pitch: -30).WorkLamp((1.72, 2.08, right - 0.2), 0.15, pitch: -30);
        });
        f.Use(make.Second).Box((back + 0.1, floor + 1.9, right - 0.6), (back + 0.3, floor + 2.3, right + 0.3), 0.015)
            .Box((back + 1.1, floor + 1.9, right - 0.6), (back + 1.3, floor + 2.3, right + 0.3), 0.015);
        f.Solid((back, floor, left), (back + 2, floor + 2, right));
    }

    private void TrolleyShape(Form f)
    {
        // Both sizes follow Beam, so that the trolley fits either kind of jib: half is the z at
        // which JibShape lays the lower tubes, and the side plates are drawn around it.
        double half = Beam * 0.5, along = Beam * 0.6;
        f.Use(Design.Second).BothSides(() => f.Box((-along, -TrolleyDrop - 0.14, half - 0.08), (along, -TrolleyDrop, half + 0.10), 0.012)
            .Box((-along + 0.05, -TrolleyDrop - 0.05, half + 0.08), (-along + 0.17, 0.16, half + 0.12), 0.006)
            .Box((along - 0.17, -TrolleyDrop - 0.05, half + 0.08), (along - 0.05, 0.16, half + 0.12), 0.006));
        foreach (double x in new[] { -along + 0.06, along - 0.06 })
            f.Use(Design.Second).Box((x - 0.06, -TrolleyDrop - 0.14, -half), (x + 0.06, -TrolleyDrop - 0.02, half), 0.01);
        foreach (double x in new[] { -0.24, 0.24 })
            f.Use(TrackSteel).Lathe((x, -0.30, -0.06), (x, -0.30, 0.06), 22, (0, 0), (0, 0.18), (0.03, 0.14), (0.09, 0.14), (0.12, 0.18),
            (0.12, 0));
        f.Use(Design.Second).Box((-along, -0.34, -0.10), (along, -0.26, -0.07), 0.008)
            .Box((-along, -0.34, 0.07), (along, -0.26, 0.10), 0.008);
        f.Spot("RopeStart", (0, -0.36, 0));
    }
}
