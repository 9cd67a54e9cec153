/*
 * Shapes the boom and its legs as a tree of parts, in the pose for the road. Build goes from the
 * chassis outwards, because each part is placed in the frame of its parent: the turret on its
 * foot, each arm at the end of the one before, the hose at the last tip. Rig later looks up the
 * names and spots set here and shares some of the constants, such as the folded angle and the hose
 * radius.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// The boom of a concrete pump, whose arms lie beside each other over the truck on the road. Parts: Chassis > Turret (turns about y) >
/// PumpArm1 > PumpArm2 and so on (all lift about z) > PumpHose; OutriggerFrontLeft > JackFrontLeft, and the same at the other corners.
/// </summary>
/// <param name="Arms">Their lengths, from the turret on.</param>
internal sealed partial record PumpBoom(Finish Paint, Finish Second, string Name, double[] Arms)
{
    /// <summary>
    /// Foot and Pivot are heights on the chassis, so the first joint sits 3.62 - 1.22 = 2.40 up the
    /// turret. Arms are 2 * 0.085 = 0.17 wide and set 0.235 apart, which leaves 0.065 between
    /// neighbours when they lie folded.
    /// </summary>
    private const double Foot = 1.22, Pivot = 3.62, Aside = 0.62, Between = 0.235, HalfWidth = 0.085, PipeRadius = 0.062;

    /// <summary>Degrees at rest: each arm is folded back along the one before it.</summary>
    private const double Folded = -179;

    private const double HoseLength = 2.1, HoseRadius = 0.07;

    private string LastArm => $"PumpArm{Arms.Length}";

    /// <param name="x">The turret's axis on the chassis.</param>
    /// <param name="rear">Where the rear legs stand.</param>
    public void Build(Model model, Part chassis, double x, double rear)
    {
        FootShape(chassis.Form, x);
        AddLegs(model, chassis, ("Front", x), ("Rear", rear));
        Part turret = model.Add("Turret", chassis, (x, Foot, Aside));
        turret.Swing = 180;
        TurretShape(turret.Form);
        Part last = turret;
        // Each arm is the parent of the next, so lifting one carries what lies beyond it. Arms
        // needs at least one entry, since the hose reads the last length and the ram looks up
        // PumpArm1.
        for (int i = 0; i < Arms.Length; i++) last = AddArm(model, last, i);
        AddHose(model, last);
        // Comes after the loop because PumpArm1 must exist. The lower end at (0.34, 0.95) is the
        // steel pin drawn in TurretShape, so the two have to move together.
        model.Ram("LuffRam", turret, (0.34, 0.95, 0), model["PumpArm1"], (1.5, -0.16, 0), 0.17, 1.62, Second);
        chassis.Form.Spot("WorkView", (x - 2, 2, 0));
    }

    private void FootShape(Form f, double x)
    {
        f.Use(Second).Box((x - 0.34, 1.0, -1.14), (x + 0.34, Foot - 0.02, 1.14), 0.02);
        f.Use(Second).Cylinder((x, Foot - 0.04, Aside), (x, Foot + 0.12, Aside), 0.38, 32);
        f.Use(Paint).BothSides(() => f.Box((x - 0.36, 0.96, 1.06), (x + 0.36, Foot + 0.02, 1.20), 0.014));
        f.Solid((x - 0.3, 1.0, -1.1), (x + 0.3, Foot, 1.1));
        // Pump drive and oil tank beside the turret
        f.Use(Second).Box((x - 0.30, Foot, -1.10), (x + 0.28, Foot + 0.72, -0.25), 0.04);
        f.At((x + 0.285, Foot + 0.36, -0.68), () => f.Grille(0.62, 0.46, 7, Second, CabGrey), yaw: 90);
    }

    private void TurretShape(Form f)
    {
        double top = Pivot - Foot;
        f.Use(Paint).Lathe((0, 0.10, 0), (0, 9, 0), 28, (0, 0), (0, 0.34), (0.12, 0.34), (0.3, 0.19), (top - 0.62, 0.155), (top - 0.62, 0));
        f.Side(-0.16, 0.16, 0.02,
            Contour.Round(0.07, 2, (-0.22, top - 0.60), (0.20, top - 0.60), (0.18, top - 0.12), (0.10, top + 0.11), (-0.12, top + 0.11),
                (-0.24, top - 0.16)));
        f.BothSides(() =>
        {
            f.Use(Paint).Side(0.10, 0.15, 0.012, Contour.Round(0.06, 3, (0.08, 0.72), (0.46, 0.80), (0.46, 1.04), (0.08, 1.30)));
            f.Use(BareSteel).Cylinder((0.34, 0.95, 0.02), (0.34, 0.95, 0.17), 0.045, 12)
                .Cylinder((0, top, 0.05), (0, top, 0.19), 0.075, 18);
        });
        f.Use(Galvanised).Tube(PipeRadius, 0.16, (-0.28, 0.1, 0), (-0.28, top + 0.18, 0), (0.1, top + 0.20, 0));
        f.Solid((-0.2, 0.1, -0.2), (0.2, top, 0.2));
        f.Spot("BoomView", (3, top, 0));
    }

    private Part AddArm(Model model, Part inner, int i)
    {
        bool isFirst = i == 0;
        Part arm = model.Add($"PumpArm{i + 1}", inner, isFirst ? (0, Pivot - Foot, 0) : (Arms[i - 1], 0, -Between));
        // With lengths of 7.5, 7.1, 6.8 and 6.5 the second arm starts at 7.5 and comes back to
        // about 0.4, the third goes out to about 7.2 and the fourth returns to about 0.7.
        arm.Lift = isFirst ? 0 : Folded;
        // Outer arms are slimmer: the strengths of four are 1, 0.83, 0.66 and 0.49, which scale
        // the height of the beam but not its width.
        ArmShape(arm.Form, Arms[i], strength: 1 - 0.17 * i, isFirst);
        // Where the hoses of the joint end
        if (!isFirst) inner.Form.Spot($"HoseFrom{i}", (Arms[i - 1] - 0.55, 0.05, -HalfWidth), towards: (Arms[i - 1], 0.05, -HalfWidth));
        // The two spots lie on the faces that the arms turn to each other, so the hose crosses
        // only the gap between them. The rig takes its direction from the marks.
        if (!isFirst) arm.Form.Spot($"HoseTo{i}", (0.55, 0.05, HalfWidth), towards: (0, 0.05, HalfWidth));
        return arm;
    }

    private void ArmShape(Form f, double length, double strength, bool isFirst)
    {
        double thick = 0.17 * strength, tip = 0.10 * strength;
        f.Use(Paint).Side(-HalfWidth, HalfWidth, 0.012,
            Contour.Round(0.05, 2, (-0.12, -0.11), (0.5, -thick), (length * 0.55, -thick), (length + 0.12, -tip), (length + 0.14, tip),
                (length * 0.5, thick * 0.8), (-0.14, 0.12)));
        f.Use(Second).Cylinder((0, 0, -0.14), (0, 0, 0.14), 0.115, 22).Cylinder((length, 0, -0.24), (length, 0, 0.12), 0.105, 22);
        f.Use(BareSteel).At((0, 0, 0.145), () => f.BoltRing(0.08, 8, 0, 0.01));
        // Keeps the pipe clear of the beam: on the first arm its centre is at 0.1445 + 0.062 +
        // 0.01 = 0.2165, so its underside is at 0.1545, above the beam's 0.136 at mid-length.
        double pipe = thick * 0.85 + PipeRadius + 0.01;
        f.Use(Galvanised).Tube(PipeRadius, 0.12, (0.02, 0.10, 0), (0.30, pipe, 0), (length - 0.32, pipe, 0), (length, 0.11, -0.02));
        // An arm of 7.5 gets five brackets, from 0.8 to 6.6, as the next at 8.05 would pass 7.1. A
        // coarse form ends the loop before the first.
        for (double x = 0.8; x < length - 0.4 && !f.Coarse; x += 1.45)
            f.Use(Second).Box((x - 0.03, thick * 0.6, -0.05), (x + 0.03, pipe + PipeRadius + 0.012, 0.05), 0.006);
        // The letters stand 0.003 off each face, as surfaces in the same plane would flicker.
        if (isFirst)
            f.Use(Second).At((length * 0.42, -0.055, -HalfWidth - 0.003), () => f.Letters(Name, 0.17, centred: true), yaw: 180)
                .At((length * 0.42, -0.055, HalfWidth + 0.003), () => f.Letters(Name, 0.17, centred: true));
        f.Solid((0.2, -thick, -HalfWidth), (length - 0.1, thick, HalfWidth));
    }

    /// <summary>On the road it lies along the last arm, out of which it hangs at work.</summary>
    private void AddHose(Model model, Part last)
    {
        double tip = Arms[^1];
        last.Form.Spot("BoomTip", (tip, 0.1, 0));
        Part hose = model.Add("PumpHose", last, (tip, -0.02, -0.2));
        hose.Lift = Folded;
        Form f = hose.Form;
        f.Use(Second).Cylinder((0, 0, -0.09), (0, 0, 0.09), 0.10, 18);
        f.Use(Rubber).Tube(HoseRadius, 0, (0.02, 0, 0), (HoseLength, 0, 0));
        f.Use(BareSteel);
        foreach (double x in new[] { 0.14, HoseLength - 0.12 }) f.Cylinder((x, 0, 0), (x + 0.1, 0, 0), HoseRadius + 0.014, 18);
        // HoseEnd lies just past the rubber, at 2.15, and points on along the hose. The rig turns
        // the outlet that way, so concrete leaves in line with the hose.
        f.Spot("HoseEnd", (HoseLength + 0.05, 0, 0), towards: (9, 0, 0)).Spot("Weight", (HoseLength * 0.6, 0, 0));
        f.Spot("HoseView", (HoseLength, 0, 0));
    }

    /// <summary>A beam that slides out of the frame at each corner, with a jack at its end.</summary>
    private void AddLegs(Model model, Part chassis, params (string Name, double X)[] places)
    {
        // One beam and one jack form serve all four corners, so a change to either shows on every
        // leg.
        Form beam = model.NewForm().Solid((-0.09, -0.1, -1.9), (0.09, 0.1, 0.17));
        Form jack = model.NewForm().Solid((-0.2, -0.08, -0.2), (0.2, 0.1, 0.2));
        beam.Use(Paint).Box((-0.08, -0.10, -1.95), (0.08, 0.10, 0.02), 0.01).Use(Second).Box((-0.10, -0.36, 0), (0.10, 0.18, 0.15), 0.02)
            .Cylinder((0, -0.40, 0.075), (0, 0.30, 0.075), 0.075, 16, 0.01);
        beam.At((0, -0.14, 0.152), () => beam.HazardStripes(0.18, 0.24));
        jack.Use(Chrome).Cylinder((0, 0, 0), (0, 0.72, 0), 0.05, 14, 0.004).Use(BareSteel).Cylinder((0, -0.04, 0), (0, 0.05, 0), 0.08, 14)
            .Use(Second).Lathe((0, -0.08, 0), (0, 1, 0), 20, (0, 0), (0, 0.19), (0.03, 0.20), (0.045, 0.10), (0.05, 0));
        foreach ((string name, double x) in places)
            foreach ((string side, int sign) in new[] { ("Left", -1), ("Right", 1) })
            {
                // Left and right beams both reach across the middle of the truck, so they are set
                // 0.26 apart lengthwise. At 0.16 wide they pass each other with 0.10 between them.
                Part arm = model.Add($"Outrigger{name}{side}", chassis, (x + sign * 0.13, 0.885, sign * 1.09), beam);
                arm.Swing = sign < 0 ? 180 : 0;
                // The jack hangs on the beam and travels out with it. AddLeg puts together the
                // same names, such as JackFrontLeft.
                model.Add($"Jack{name}{side}", arm, (0, -0.40, 0.075), jack);
            }
    }
}
