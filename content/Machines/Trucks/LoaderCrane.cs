/*
 * Builds the crane's model as a tree of named parts and sets it in the folded pose in which it
 * travels. Build puts foot and legs on the chassis, then hangs column, boom, arm, beams and hook
 * one from another, so that a turn or slide of one carries what follows it. The shape methods draw
 * in the coordinates of their own part, with its pivot at the origin. Rig looks the parts up by
 * the names given here and starts from the same resting angles, so a renamed part or moved joint
 * has to be followed there.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// The crane behind a truck's cab, folded across it on the road. Parts: Chassis > Column (turns about y) > CraneBoom > CraneArm (both lift
/// about z) > CraneExtension1 and so on (slide out along x) > Hook; Chassis > OutriggerLeft > JackLeft, and the same on the right.
/// </summary>
/// <param name="Arm">Length of the outer arm.</param>
/// <param name="Extensions">How many beams slide out of it.</param>
/// <param name="Way">Metres that each slides.</param>
/// <param name="Strength">Thickness of its outer arm.</param>
internal sealed partial record LoaderCrane(
    Finish Paint, Finish Second, string Name, double Arm, int Extensions, double Way, double Strength = 1)
{
    /// <summary>
    /// Boom is the distance between the boom's two pivots, Pivot the height of its lower one above
    /// the column's base. Aside sets the arm beside the boom, which lets it fold past. Level is the
    /// top of the foot, and Left takes the column off the truck's middle.
    /// </summary>
    private const double Boom = 1.86, Pivot = 1.0, Aside = -0.30, Level = 1.30, Left = -0.55;

    /// <summary>Degrees at rest: the boom above level, the arm folded back below it.</summary>
    private const double RestingBoom = 22, FoldedArm = -175;

    /// <summary>
    /// Metres from the pulley's axis at the tip straight down to the hook, in the folded pose.
    /// </summary>
    private const double HookDrop = 0.52;

    /// <param name="x">The column's axis on the chassis.</param>
    public void Build(Model model, Part chassis, double x)
    {
        Foot(chassis.Form, x);
        Legs(model, chassis, x);
        Part column = model.Add("Column", chassis, (x, Level, Left));
        // Turns the line of the boom across the truck. Raised by 22 degrees it covers 1.86 · cos
        // 22° = 1.72 m, so from the column at z = -0.55 its far pivot comes to 1.17, within the
        // truck's half width of 1.25.
        column.Swing = -90;
        ColumnShape(column.Form);
        Part boom = model.Add("CraneBoom", column, (0, Pivot, 0));
        boom.Lift = RestingBoom;
        BoomShape(boom.Form);
        Part arm = model.Add("CraneArm", boom, (Boom, 0, Aside));
        arm.Lift = FoldedArm;
        ArmShape(arm.Form);
        // Both ends repeat the pins drawn in ColumnShape and BoomShape, (0.24, 0.20) and (0.74,
        // -0.13). Move a pin and its ram together.
        model.Ram("LuffRam", column, (0.24, 0.20, 0), boom, (0.74, -0.13, 0), 0.13, 0.92, Second);
        FoldingRam(model, boom, arm);
        Part last = arm;
        // Each beam is the child of the one before, so their slides add up: four of 1.95 m carry
        // the hook 7.8 m out. The hook has to hang from the last, where the chain of ReachOf ends.
        for (int i = 1; i <= Extensions; i++) last = Extension(model, last, i);
        AddHook(model, last);
        chassis.Form.Spot("WorkView", (x - 1.6, 1.6, 0));
        // Belongs to the column and turns with it, while WorkView stays with the chassis.
        column.Form.Spot("BoomView", (1.2, 1.2, 0));
    }

    private void Foot(Form f, double x)
    {
        f.Use(Second).Box((x - 0.27, 1.0, -1.16), (x + 0.27, Level - 0.02, 1.16), 0.02);
        f.Use(Paint).BothSides(() => f.Box((x - 0.29, 0.98, 1.08), (x + 0.29, Level, 1.18), 0.012));
        f.Use(Second).Cylinder((x, Level - 0.04, Left), (x, Level + 0.05, Left), 0.25, 28);
        f.Solid((x - 0.25, 1.0, -1.1), (x + 0.25, Level, 1.1));
        // Levers for the one who works from the ground, and the oil tank
        f.Use(Second).Box((x - 0.2, Level, 0.80), (x + 0.2, Level + 0.30, 1.14), 0.03).Use(Plastic);
        // Five levers 0.075 apart, from -0.15 to 0.15, so they stand evenly about the column's
        // axis.
        for (int i = 0; i < 5; i++)
            f.Tube(0.008, 0, (x - 0.15 + i * 0.075, Level + 0.28, 1.02), (x - 0.15 + i * 0.075, Level + 0.42, 1.10))
                .Cylinder((x - 0.15 + i * 0.075, Level + 0.40, 1.09), (x - 0.15 + i * 0.075, Level + 0.45, 1.115), 0.016, 8, 0.004);
    }

    /// <summary>Two beams side by side in the foot, each with a jack at its end.</summary>
    private void Legs(Model model, Part chassis, double x)
    {
        // Drawn once and given to both sides. The beam runs inward along -z from its head, where
        // the jack stands.
        Form beam = model.NewForm().Solid((-0.08, -0.09, -1.9), (0.08, 0.09, 0.17));
        Form jack = model.NewForm().Solid((-0.17, -0.08, -0.17), (0.17, 0.1, 0.17));
        beam.Use(Paint).Box((-0.07, -0.09, -1.95), (0.07, 0.09, 0.02), 0.01).Use(Second).Box((-0.09, -0.34, 0), (0.09, 0.20, 0.15), 0.02)
            .Cylinder((0, -0.38, 0.075), (0, 0.36, 0.075), 0.07, 16, 0.01);
        beam.At((0, -0.14, 0.152), () => beam.HazardStripes(0.16, 0.24));
        jack.Use(Chrome).Cylinder((0, 0, 0), (0, 0.72, 0), 0.045, 14, 0.004).Use(BareSteel).Cylinder((0, -0.04, 0), (0, 0.05, 0), 0.07, 14)
            .Use(Second).Lathe((0, -0.08, 0), (0, 1, 0), 20, (0, 0), (0, 0.16), (0.03, 0.17), (0.045, 0.09), (0.05, 0));
        foreach (var (side, sign) in new[] { ("Left", -1), ("Right", 1) })
        {
            // The offset of 0.12 along the truck lets the beams pass each other: each is 0.14
            // wide, which leaves 0.10 between them. Half a turn on the left makes that beam, too,
            // point inward from its own side.
            Part arm = model.Add("Outrigger" + side, chassis, (x + sign * 0.12, 1.14, sign * 1.10), beam);
            arm.Swing = sign < 0 ? 180 : 0;
            // The jack's plate starts at 1.14 - 0.40 - 0.08 = 0.66 above the ground, less than the
            // 0.77 of JackWay.
            model.Add("Jack" + side, arm, (0, -0.40, 0.075), jack);
        }
    }

    private void ColumnShape(Form f)
    {
        f.Use(Paint).Lathe((0, 0.02, 0), (0, 1, 0), 24, (0, 0), (0, 0.23), (0.10, 0.23), (0.16, 0.16), (0.66, 0.145), (0.68, 0));
        f.Side(-0.135, 0.135, 0.02,
            Contour.Round(0.06, 2, (-0.19, 0.56), (0.15, 0.56), (0.13, 0.92), (0.02, 1.10), (-0.12, 1.10), (-0.21, 0.90)));
        f.BothSides(() =>
        {
            f.Use(Paint)
                .Side(0.10, 0.145, 0.01, Contour.Round(0.05, 3, (0.05, 0.10), (0.34, 0.10), (0.34, 0.28), (0.12, 0.42), (0.05, 0.42)));
            f.Use(BareSteel).Cylinder((0.24, 0.20, 0.0), (0.24, 0.20, 0.16), 0.035, 12)
                .Cylinder((0, Pivot, 0.0), (0, Pivot, 0.17), 0.055, 16);
        });
        f.Use(Rubber).Hose((-0.20, 0.15, 0.08), (-0.10, 1.06, 0.06), 0.016, 0.14, (-1, 0, 0))
            .Hose((-0.20, 0.15, -0.02), (-0.10, 1.06, -0.02), 0.016, 0.16, (-1, 0, 0));
        f.WorkLamp((0.16, 0.74, 0.22), 0.11, pitch: -20, kind: LampKind.Crane);
        f.Solid((-0.17, 0.05, -0.16), (0.17, 1.0, 0.16));
    }

    private void BoomShape(Form f)
    {
        f.Use(Paint)
            .Side(-0.09, 0.09, 0.012,
                Contour.Round(0.05, 2, (-0.10, -0.10), (0.55, -0.19), (0.95, -0.19), (Boom + 0.06, -0.10), (Boom + 0.10, 0.02),
                    (Boom + 0.02, 0.11), (0.4, 0.13), (-0.10, 0.09)));
        f.Use(BareSteel).Cylinder((0.74, -0.13, -0.11), (0.74, -0.13, 0.11), 0.035, 12)
            .Cylinder((Boom, 0, -0.42), (Boom, 0, 0.12), 0.05, 16);
        // The letters lie 2 mm outside the boom's sides at 0.09, or they would sink into the
        // paint. The second set is turned round to be read from the other side.
        f.Use(Second).At((1.05, -0.05, 0.092), () => f.Letters(Name, 0.13, centred: true))
            .At((1.05, -0.05, -0.092), () => f.Letters(Name, 0.13, centred: true), yaw: 180);
        f.Use(Rubber).Hose((-0.06, 0.10, 0.05), (0.5, 0.15, 0.05), 0.014, 0.06, (0, 1, 0)).Use(BareSteel)
            .Tube(0.012, 0, (0.5, 0.145, 0.05), (Boom - 0.3, 0.135, 0.05));
        f.Solid((0.2, -0.17, -0.09), (Boom - 0.1, 0.12, 0.09));
    }

    /// <summary>
    /// A section with six corners, as (z, y): flat on top, with the lower edges cut off. For half
    /// 0.10 and height 0.125 the sides end at y = -0.0625 and the bottom is 0.09 wide.
    /// </summary>
    private static Flat[] Beam(double half, double height) =>
        [(-half, height), (half, height), (half, -height * 0.5), (half * 0.45, -height), (-half * 0.45, -height), (-half, -height * 0.5)];

    private void ArmShape(Form f)
    {
        // The section grows with Strength, and push keeps the cylinder's axis 0.065 above it. With
        // its radius of 0.045 the cylinder clears the arm by 0.02. The knuckle below keeps its
        // size, because its pin has to meet FoldingRam.
        double half = 0.10 * Strength, height = 0.125 * Strength, push = height + 0.065;
        f.Use(Paint).Front(-0.12, Arm - 0.12, 0.012, Beam(half, height))
            .Front(Arm - 0.18, Arm - 0.10, 0.01, Beam(half + 0.015, height + 0.015))
            .Front(0.25, 0.33, 0.01, Beam(half + 0.01, height + 0.01));
        f.Side(-0.10, 0.10, 0.012,
            Contour.Round(0.05, 3, (-0.28, 0.06), (-0.14, -0.10), (0.20, -0.12), (0.20, 0.10), (-0.08, 0.30), (-0.24, 0.28)));
        f.Use(BareSteel).Cylinder((-0.165, 0.225, -0.09), (-0.165, 0.225, 0.24), 0.03, 12);
        f.Use(Second).At((Arm * 0.58, -0.045, -half - 0.002), () => f.Letters(Name, 0.11, centred: true), yaw: 180);
        // The cylinder that pushes the beams out
        f.Use(Second).Cylinder((0.3, push, 0), (Arm - 0.35, push, 0), 0.045, 14, 0.01).Use(Chrome)
            .Cylinder((Arm - 0.36, push, 0), (Arm + 0.02, push, 0), 0.022, 10, 0);
        f.Use(Paint).Box((0.34, height - 0.015, -0.03), (0.40, push + 0.01, 0.03), 0.008);
        f.Solid((0, -0.11, -0.1), (Arm - 0.15, 0.12, 0.1));
    }

    /// <summary>Two bars carry the ram's push round the knuckle.</summary>
    private void FoldingRam(Model model, Part boom, Part arm)
    {
        // The bars work in the gap between boom and arm, whose sides lie at z = -0.09 and -0.20;
        // -0.145 is its middle. Seen from the arm, that is 0.155, since 0.155 + Aside = -0.145.
        // The pins may be at most 0.40 + 0.36 = 0.76 apart; folded, they are about 0.53.
        var (lever, bar) = model.Linkage("KnuckleLink", boom, (Boom - 0.28, 0.04, -0.145), 0.40, arm, (-0.165, 0.225, 0.155), 0.36);
        lever.Form.Use(Second)
            .Side(-0.035, -0.015, 0.006, Contour.Round(0.035, 2, (-0.05, -0.05), (0.45, -0.04), (0.45, 0.04), (-0.05, 0.05)))
            .Side(0.015, 0.035, 0.006, Contour.Round(0.035, 2, (-0.05, -0.05), (0.45, -0.04), (0.45, 0.04), (-0.05, 0.05)));
        // Thinner than the 0.03 between the lever's two plates, so it swings between them.
        bar.Form.Use(Second)
            .Side(-0.012, 0.012, 0.006, Contour.Round(0.035, 2, (-0.05, -0.045), (0.41, -0.045), (0.41, 0.045), (-0.05, 0.045)));
        model.Ram("FoldRam", boom, (0.25, 0.20, -0.145), lever, (0.40, 0, 0), 0.085, 0.98, Second);
    }

    private Part Extension(Model model, Part inner, int i)
    {
        // Each beam is thinner than the one round it and looks out 0.05 further, so its collar
        // begins where the last one ends. The steps don't grow with Strength: at Strength 1 the
        // seventh beam is still 0.009 in half width, and an eighth would fall below zero.
        double half = 0.10 * Strength - i * 0.013, height = 0.125 * Strength - i * 0.015, end = Arm - 0.1 + i * 0.05;
        Part part = model.Add($"CraneExtension{i}", inner);
        Form f = part.Form;
        f.Use(i % 2 == 1 ? BrennarWhite : Paint).Front(0.2, end - 0.004, 0.006, Beam(half, height)).Use(Paint)
            .Front(end - 0.05, end, 0.006, Beam(half + 0.012, height + 0.012));
        f.Solid((0.3, -height, -half), (end, height, half));
        return part;
    }

    /// <summary>Hangs from the tip, which looks back and down while the crane is folded.</summary>
    private void AddHook(Model model, Part last)
    {
        // The end of the last beam, as Extension reckons it, and 0.10 more for the pulley. With an
        // Arm of 2.15 and four beams: 2.25 + 0.10 = 2.35.
        double tip = Arm - 0.1 + Extensions * 0.05 + 0.10;
        Form f = last.Form;
        f.Use(Second)
            .BothSides(() => f.Side(0.05, 0.067, 0.006,
                Contour.Round(0.04, 2, (tip - 0.16, -0.07), (tip + 0.05, -0.10), (tip + 0.07, 0.05), (tip - 0.16, 0.07))));
        f.Use(BareSteel).Cylinder((tip, -0.03, -0.075), (tip, -0.03, 0.075), 0.02, 10)
            .Lathe((tip, -0.03, -0.03), (tip, -0.03, 0.03), 18, (0, 0), (0, 0.07), (0.015, 0.055), (0.045, 0.055), (0.06, 0.07), (0.06, 0));
        f.Spot("RopeStart", (tip, -0.03, 0)).Spot("BoomTip", (tip, 0.1, 0));
        // The tip's whole tilt, 22 - 175 = -153 degrees. Sine and cosine turn the drop into the
        // beam's own axes, about (0.24, 0.46) from the pulley, which is 0.52 straight down in the
        // world. The opposite Lift then sets the hook upright. Both follow the resting angles.
        double lean = double.DegreesToRadians(RestingBoom + FoldedArm);
        Part hook = model.Add("Hook", last, (tip - HookDrop * Math.Sin(lean), -0.03 - HookDrop * Math.Cos(lean), 0));
        hook.Lift = -(RestingBoom + FoldedArm);
        HookBlocks.Build(hook.Form, "3 T", 0.62);
        hook.Form.Spot("HookView", (0, 0, 0));
    }
}
