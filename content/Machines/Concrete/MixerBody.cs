using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// A drum that leans forward, with its hopper above and a chute that swings round behind the truck. Parts: Chassis > Cradle > Drum (spins
/// about x); Chassis > Chute (swings about y) > ChuteFolded and ChuteOut, of which one is seen, or PumpFlap (tips about z).
/// </summary>
/// <param name="Front">Where the drum begins behind the cab.</param>
/// <param name="Length">Along the drum's axis.</param>
/// <param name="Radius">Of its widest part.</param>
/// <param name="Reach">Length of the chute when it is folded out. Without one the concrete falls into a pump.</param>
internal sealed partial record MixerBody(
    Finish Paint, Finish Second, string Maker, double Front, double Length, double Radius, double Reach = 0)
{
    /// <summary>Degrees by which the drum leans.</summary>
    private const double Lean = 12;

    private const double Mouth = 0.52, Hinge = 1.98, FixedChute = 1.28, Trough = 0.23;

    /// <summary>The end of the chute above the ground, when it is folded out.</summary>
    private const double LowestEnd = 0.62;

    /// <summary>Degrees that the chute swings to either side of the truck's rear. On the road it lies across.</summary>
    private const double FurthestAside = 88;

    private static readonly double sin = Math.Sin(double.DegreesToRadians(Lean)), cos = Math.Cos(double.DegreesToRadians(Lean));

    /// <summary>Low enough for the widest part to clear the frame.</summary>
    private double AxisHeight => 1.12 + Radius * cos - 0.85 * sin;

    private double Rear => Front - Length * cos;

    private double MouthHeight => AxisHeight + Length * sin;

    /// <summary>Of the chute's hinge.</summary>
    private double HingeAt => Rear - 0.62;

    private double Slope => double.RadiansToDegrees(Math.Asin((Hinge - LowestEnd) / Reach));

    public void Build(Model model, Part chassis)
    {
        Form f = chassis.Form;
        Cradle(f);
        Hopper(f);
        Ladder(f);
        Part cradle = model.Add("Cradle", chassis, (Front, AxisHeight, 0));
        cradle.Lift = -Lean;
        Part drum = model.Add("Drum", cradle, spins: true);
        DrumShape(drum.Form);
        if (Reach > 0) AddChute(model, chassis);
        else
        {
            PumpHopper(f);
            FlapShape(model.Add("PumpFlap", chassis, (HingeAt - 0.60, 1.75, 0)).Form);
        }
        f.Solid((Rear + 0.3, 1.3, -Radius * 0.85), (Front - 0.2, AxisHeight + 1.1, Radius * 0.85));
        f.Spot("HopperMouth", (Rear - 0.02, MouthHeight + 0.52, 0));
    }

    private void AddChute(Model model, Part chassis)
    {
        Part chute = model.Add("Chute", chassis, (HingeAt, Hinge, 0));
        chute.Swing = 180 - FurthestAside;
        ChuteShape(chute.Form);
        FoldedShape(model.Add("ChuteFolded", chute).Form);
        OutShape(model.Add("ChuteOut", chute, hidden: true).Form);
    }

    /// <summary>The trough out of which the pump sucks, under a grille.</summary>
    private void PumpHopper(Form f)
    {
        double back = HingeAt - 0.62, front = HingeAt + 0.45;
        f.Use(Paint).BothSides(() => f.Side(0.66, 0.70, 0.012, (front, 0.98), (back + 0.2, 0.98), (back, 1.72), (front, 1.72)))
            .Box((front - 0.04, 0.98, -0.68), (front, 1.72, 0.68), 0.012);
        f.Front(back - 0.01, back + 0.05, 0.012, (-0.70, 1.30), (0.70, 1.30), (0.70, 1.74), (-0.70, 1.74));
        f.Use(Second).Side(-0.66, 0.66, 0.02, (front - 0.04, 0.90), (back + 0.24, 0.90), (back + 0.08, 1.32), (front - 0.04, 1.32));
        f.Use(WornSteel);
        for (double z = -0.6; z < 0.65; z += f.Coarse ? 0.6 : 0.12) f.Beam((front - 0.05, 1.70, z), (back + 0.05, 1.70, z), 0.022);
        f.Use(BareSteel).Cylinder((front + 0.5, 0.86, -0.24), (front - 0.1, 0.92, -0.24), 0.13, 18, 0.012)
            .Cylinder((front + 0.5, 0.86, 0.24), (front - 0.1, 0.92, 0.24), 0.13, 18, 0.012);
        f.Use(Second).At((back - 0.012, 1.52, 0), () => f.HazardStripes(1.2, 0.14), yaw: -90);
        f.Solid((back, 0.9, -0.7), (front, 1.7, 0.7));
    }

    /// <summary>Lies on the grille, hinged at its rear edge; raised, it keeps concrete from splashing over that.</summary>
    private void FlapShape(Form f)
    {
        f.Use(Second).Box((0, 0, -0.64), (0.44, 0.016, 0.64), 0.005).Box((0.40, -0.012, -0.64), (0.45, 0.028, 0.64), 0.006);
        foreach (double z in new[] { -0.42, 0.42 }) f.Use(BareSteel).Cylinder((0, 0, z - 0.07), (0, 0, z + 0.07), 0.018, 10);
        f.Use(BareSteel).Tube(0.010, 0.02, (0.36, 0.01, -0.1), (0.36, 0.06, -0.1), (0.36, 0.06, 0.1), (0.36, 0.01, 0.1));
    }

    private void DrumShape(Form f)
    {
        double widest = 0.85, cone = widest + Length * 0.28, middle = (widest + cone) / 2, lid = middle + 0.2;
        // Its shadow ends beside the lid, instead of at the end of the drum.
        Flat[] besideLid = f.Coarse ? [] : [(lid - 0.24, Radius), (lid + 0.24, Radius)];
        f.Use(Paint).Lathe((0, 0, 0), (-1, 0, 0), 40, [(0, 0), (0, 0.36), (0.34, Radius * 0.80), (widest, Radius), .. besideLid,
            (cone, Radius), (Length - 0.12, Mouth + 0.03)]);
        f.Use(BareSteel).Lathe((0, 0, 0), (-1, 0, 0), 40, (Length - 0.85, Mouth + 0.17), (Length - 0.85, Mouth + 0.27),
            (Length - 0.72, Mouth + 0.27), (Length - 0.72, Mouth + 0.12));   // the ring that runs on the rollers
        f.Use(Second).Lathe((0, 0, 0), (-1, 0, 0), 36, (Length - 0.12, Mouth + 0.03), (Length, Mouth + 0.05), (Length, Mouth - 0.03),
            (Length - 0.55, Mouth - 0.06), (Length - 0.6, 0));
        Stripes(f, widest, cone);
        foreach (int side in new[] { 1, -1 })
            f.Use(Second).At((-middle, 0, side * (Radius + 0.004)), () => f.Letters(Maker, 0.30, centred: true),
                yaw: side > 0 ? 0 : 180);
        // The lid through which the drum is cleaned
        f.Use(Second)
            .At((-lid, 0, 0), () => f.Box((-0.22, Radius - 0.03, -0.2), (0.22, Radius + 0.025, 0.2), 0.01), roll: 52);
    }

    /// <summary>Two bands that wind round the drum, by which one sees it turn.</summary>
    private void Stripes(Form f, double widest, double cone)
    {
        int steps = f.Coarse ? 14 : 40;
        f.Use(Second);
        for (int band = 0; band < 2; band++)
        {
            var path = new Point[steps + 1];
            for (int i = 0; i <= steps; i++)
            {
                double t = cone + (Length - 0.95 - cone) * i / steps;
                double radius = Radius + (Mouth + 0.03 - Radius) * (t - cone) / (Length - 0.12 - cone) - 0.012;
                double turn = band * Math.PI + i * Math.PI * 1.6 / steps;
                path[i] = (-t, radius * Math.Cos(turn), radius * Math.Sin(turn));
            }
            f.Tube(0.04, 0, path);
        }
    }

    /// <summary>The subframe, the gear in front and the rollers behind.</summary>
    private void Cradle(Form f)
    {
        double gear = Front + 0.10, rollers = Front - (Length - 0.78) * cos, low = AxisHeight + (Length - 0.78) * sin - Mouth - 0.32;
        f.Use(Second).BothSides(() =>
        {
            f.Side(0.37, 0.45, 0.012, (Rear - 0.6, 1.015), (Front + 0.2, 1.015), (Front + 0.2, 1.13), (Rear - 0.6, 1.13));
            f.Side(0.30, 0.40, 0.015, (gear - 0.34, 1.1), (gear + 0.12, 1.1), (gear + 0.04, AxisHeight + 0.1),
                (gear - 0.08, AxisHeight + 0.1));
            f.Side(0.34, 0.46, 0.015, (rollers - 0.5, 1.1), (rollers + 0.36, 1.1), (rollers + 0.12, low + 0.1),
                (rollers - 0.12, low + 0.1));
            f.Use(BareSteel).Cylinder((rollers + 0.05, low + 0.13, 0.36), (rollers - 0.12, low + 0.165, 0.36), 0.12, 18, 0.012)
                .Use(Second);
        });
        f.Box((rollers - 0.1, low - 0.06, -0.44), (rollers + 0.1, low + 0.04, 0.44), 0.012);
        f.Use(Plastic).Cylinder((gear - 0.12, AxisHeight + 0.02, 0), (gear + 0.14, AxisHeight + 0.05, 0), 0.26, 22, 0.02);
        // Water for rinsing, beside the gear
        f.Use(Aluminium).Lathe((gear - 0.3, 1.22, 0.82), (gear - 0.3, 2.02, 0.82), 20, (0, 0), (0.02, 0.2), (0.08, 0.24), (0.72, 0.24),
            (0.78, 0.2), (0.8, 0));
        f.Use(Rubber).Hose((gear - 0.3, 1.3, 0.6), (gear, AxisHeight - 0.2, 0.1), 0.02, 0.2);
    }

    /// <summary>The funnel above the drum's mouth, and the one below that leads to the chute.</summary>
    private void Hopper(Form f)
    {
        double x = Rear - 0.02, y = MouthHeight;
        f.Use(Paint)
            .Lathe((x, y + 0.02, 0), (x, 9, 0), 24, (0, 0.24), (0.06, 0.26), (0.50, 0.52), (0.54, 0.54), (0.54, 0.50), (0.06, 0.22));
        double fall = y - 0.28 - Hinge - 0.1;
        f.Lathe((HingeAt + 0.20, y - 0.28, 0), (HingeAt, Hinge + 0.1, 0), 24, (0, 0.54), (0.02, 0.56), (fall, 0.2), (fall - 0.02, 0.17),
            (0.04, 0.52));
        f.Use(Second).BothSides(() =>
        {
            f.Beam((Rear - 0.55, 1.1, 0.40), (Rear - 0.30, y + 0.2, 0.56), 0.07)
                .Beam((Rear + 0.35, 1.1, 0.42), (Rear - 0.05, y + 0.1, 0.56), 0.06);
            f.Beam((Rear - 0.05, y + 0.12, 0.56), (Rear - 0.05, y + 0.4, 0.47), 0.05)
                .Beam((Rear - 0.31, y + 0.17, 0.56), (Rear - 0.03, y + 0.11, 0.56), 0.05);
        });
        f.Box((HingeAt - 0.10, 1.1, -0.09), (HingeAt + 0.10, Hinge - 0.12, 0.09), 0.012)
            .Cylinder((HingeAt, 1.2, 0), (HingeAt, Hinge - 0.03, 0), 0.075, 18);
        f.WorkLamp((Rear - 0.34, y + 0.05, 0.66), 0.11, yaw: 180, pitch: -35);
    }

    private void Ladder(Form f)
    {
        double x = Rear - 0.36, top = MouthHeight - 0.25;
        f.Use(Aluminium).At((x, 1.0, 0.98), () => f.Ladder(0.34, top - 1.0, f.Coarse ? 3 : (int)((top - 1.0) / 0.28)), yaw: 180);
        f.Use(Galvanised).Box((x - 0.02, top - 0.05, 0.62), (x + 0.62, top - 0.02, 1.18), 0.006);
        f.Use(OstrinYellow)
            .Tube(0.018, 0.06, (x, top, 1.17), (x, top + 0.62, 1.17), (x + 0.6, top + 0.62, 1.17), (x + 0.6, top, 1.17));
        f.Solid((x, 1.0, 0.9), (x + 0.1, top, 1.15));
    }

    // The chute points along its part's x axis and slopes down.

    private static Flat[] TroughShape(double radius) => Contour.Sheet(0.012, Contour.Arc(0, radius, radius, 180, 360, 10));

    private void ChuteShape(Form f)
    {
        f.Use(Second).Lathe((0, -0.05, 0), (0, 0.05, 0), 22, (0, 0.07), (0, 0.15), (0.1, 0.15), (0.1, 0.07));
        f.At((0, 0, 0), () =>
        {
            f.Use(Second).Front(-0.12, FixedChute, 0.003, TroughShape(Trough));
            f.Front(FixedChute - 0.06, FixedChute, 0.004, Contour.Sheet(0.03, Contour.Arc(0, Trough, Trough + 0.012, 180, 360, 10)));
            f.Beam((0.05, -0.03, 0), (FixedChute - 0.25, -0.03, 0), 0.05);
            f.Spot("ChuteTop", (0.05, 0.05, 0), towards: (1, 0.05, 0));
            f.Spot("ChuteShort", (FixedChute + 0.04, 0.08, 0), towards: (FixedChute + 1, 0.08, 0));
            f.Spot("ChuteLong", (Reach + 0.04, 0.08, 0), towards: (Reach + 1, 0.08, 0));
        }, pitch: -Slope);
        f.Use(Chrome).Tube(0.022, 0, (0.02, -0.42, 0), (0.62, -0.62 * Math.Tan(double.DegreesToRadians(Slope)) - 0.03, 0));
        f.Solid((0, -0.45, -0.1), (FixedChute * 0.9, 0.05, 0.1));
    }

    /// <summary>The loose troughs lie in each other on the fixed one.</summary>
    private void FoldedShape(Form f) => f.At((0, 0, 0), () =>
    {
        int troughs = (int)Math.Ceiling((Reach - FixedChute) / FixedChute);
        for (int i = 1; i <= troughs; i++)
            f.At((0, i * 0.055, 0), () => f.Use(i % 2 == 0 ? Second : Paint).Front(0.14, FixedChute - 0.02, 0.003, TroughShape(Trough)));
    }, pitch: -Slope);

    private void OutShape(Form f) => f.At((0, 0, 0), () =>
    {
        int troughs = (int)Math.Ceiling((Reach - FixedChute) / FixedChute);
        double length = (Reach - FixedChute) / troughs;
        for (int i = 0; i < troughs; i++)
        {
            double from = FixedChute + i * length;
            f.Use(i % 2 == 0 ? Paint : Second).Front(from - 0.06, from + length, 0.003, TroughShape(Trough - 0.012 * (i % 2 + 1)));
            f.Use(BareSteel)
                .BothSides(() => f.Box((from - 0.08, Trough - 0.05, Trough - 0.02), (from + 0.08, Trough - 0.01, Trough + 0.015), 0.006));
        }
    }, pitch: -Slope);
}
