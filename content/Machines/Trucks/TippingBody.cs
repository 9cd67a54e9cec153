using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// A steel body that tips to the rear. Its sides fold down, so that it also serves as a flatbed. Parts: Chassis > Bed (tips about z) >
/// BedSideLeft and BedSideRight (fold about x), Tailgate (hangs from its upper pins); TipRam and the Scissors follow.
/// </summary>
/// <param name="Front">Where the bed begins behind the cab.</param>
/// <param name="Length">Of its floor.</param>
/// <param name="Wall">Height of its sides.</param>
internal sealed partial record TippingBody(Finish Paint, Finish Second, string Maker, double Front, double Length, double Wall)
{
    /// <summary>The floor above the road, and half of the width between the sides.</summary>
    public const double Floor = 1.27, Half = 1.205;

    private const double Hinge = 1.08, Behind = 0.30, Thick = 0.04;

    /// <summary>
    /// The scissors' places on the frame and on the bed, metres before the hinge, and the lengths of their arms: together just enough for a
    /// bed that is all the way up.
    /// </summary>
    private const double ScissorsFoot = 2.6, ScissorsHead = 2.3, LowerArm = 1.165, UpperArm = 0.866;

    /// <summary>Metres from rib to rib, and by how much they and the rails stand out: the truck may be no wider.</summary>
    private const double RibEvery = 0.6, Proud = 0.028;

    private const double Rail = 0.07;

    public Finish Lettering { get; init; } = BrennarWhite;

    private double FloorAbove => Floor - Hinge;

    /// <summary>From the hinge to the front wall.</summary>
    private double Ahead => Length - Behind;

    public void Build(Model model, Part chassis)
    {
        double hinge = Front - Length + Behind;
        Subframe(chassis.Form, hinge);
        Part bed = model.Add("Bed", chassis, (hinge, Hinge, 0));
        FloorShape(bed.Form);
        FrontWall(bed.Form);
        Form side = model.NewForm();
        SideShape(side);
        foreach (var (name, sign) in new[] { ("BedSideLeft", -1), ("BedSideRight", 1) })
        {
            Part part = model.Add(name, bed, (Ahead - Length / 2, FloorAbove + 0.01, sign * (Half + Thick)), side);
            part.Swing = sign < 0 ? 180 : 0;
        }
        Part gate = model.Add("Tailgate", bed, (-Behind - 0.02, FloorAbove + Wall - 0.02, 0));
        GateShape(gate.Form);
        model.TelescopicRam("TipRam", chassis, (hinge + 1.75, 0.80, 0), bed, (2.35, 0.04, 0), 0.17, 0.66, 3, ChassisGrey);
        AddScissors(model, chassis, bed, hinge);
        Mark(bed.Form);
    }

    /// <summary>Two arms that unfold below the bed and keep it from leaning over. They lie on each other when it is down.</summary>
    private static void AddScissors(Model model, Part chassis, Part bed, double hinge)
    {
        Part lower = model.Add("ScissorsLower", chassis, (hinge + ScissorsFoot, Hinge, 0));
        Part upper = model.Add("ScissorsUpper", bed, (ScissorsHead, 0.01, 0));
        lower.Lift = 180.9;
        upper.Lift = 181.3;
        ArmShape(lower.Form, LowerArm, 0.20);
        ArmShape(upper.Form, UpperArm, 0.14);
        lower.Form.Spot("ScissorsKnee", (LowerArm, 0, 0));
    }

    private static void ArmShape(Form f, double length, double aside)
    {
        f.Use(ChassisGrey).BothSides(() => f.Box((-0.04, -0.03, aside - 0.015), (length + 0.04, 0.03, aside + 0.015), 0.008));
        f.Use(BareSteel).Cylinder((0, 0, -0.24), (0, 0, 0.24), 0.025, 10).Cylinder((length, 0, -0.22), (length, 0, 0.22), 0.02, 10);
    }

    /// <summary>What lies on the truck's frame and carries a bed of any kind.</summary>
    internal static void Subframe(Form f, double hinge)
    {
        f.Use(ChassisGrey)
            .BothSides(() =>
                f.Side(0.36, 0.44, 0.012, (hinge - 0.22, 1.01), (hinge + 3.4, 1.01), (hinge + 3.4, 1.055), (hinge - 0.22, 1.055))
                    .Side(0.45, 0.53, 0.012,
                        Contour.Round(0.05, 3, (hinge - 0.12, 0.92), (hinge + 0.12, 0.92), (hinge + 0.07, 1.14), (hinge - 0.07, 1.14))));
        f.Use(BareSteel).Cylinder((hinge, Hinge, -0.60), (hinge, Hinge, 0.60), 0.035, 12);
        f.Use(ChassisGrey).Box((hinge + 1.60, 0.74, -0.34), (hinge + 1.90, 0.90, 0.34), 0.02);
    }

    private void FloorShape(Form f)
    {
        double y = FloorAbove;
        f.Soiled(0.15).Use(BedWear.Plates).Box((-Behind, y - 0.02, -Half), (Ahead, y, Half), 0.004).Soiled(0);
        BedWear.Floor(f, -Behind, Ahead, y, Half);
        f.Use(Paint)
            .BothSides(() => f.Side(Half - 0.02, Half + Thick, 0.008, (-Behind - 0.006, y - 0.10), (Ahead, y - 0.10), (Ahead, y - 0.002),
                (-Behind - 0.006, y - 0.002)));
        f.Use(Second)
            .BothSides(() => f.Side(0.34, 0.44, 0.012, (-Behind + 0.1, y - 0.12), (Ahead - 0.05, y - 0.12), (Ahead - 0.05, y - 0.02),
                (-Behind + 0.1, y - 0.02)));
        for (double x = -Behind + 0.2; x < Ahead; x += 0.55)
            f.Box((x - 0.025, y - 0.09, -Half + 0.02), (x + 0.025, y - 0.02, Half - 0.02), 0.006);
        f.Use(BareSteel).BothSides(() =>
        {
            for (double x = -Behind + 0.45; x < Ahead - 0.2; x += 0.9)
                f.Tube(0.010, 0.01, (x - 0.05, y - 0.06, Half + Thick), (x - 0.05, y - 0.06, Half + Thick + 0.035),
                    (x + 0.05, y - 0.06, Half + Thick + 0.035), (x + 0.05, y - 0.06, Half + Thick));
        });
    }

    private void FrontWall(Form f)
    {
        double y = FloorAbove, top = y + Wall + 0.32, w = Half + Thick;
        f.Use(Paint).Front(Ahead, Ahead + 0.045, 0.01, (-w, y - 0.06), (w, y - 0.06), (w, top), (-w, top));
        foreach (double z in new[] { -0.8, 0, 0.8 }) f.Box((Ahead + 0.04, y, z - 0.05), (Ahead + 0.09, top - 0.02, z + 0.05), 0.01);
        f.Box((Ahead - 0.01, top - 0.03, -w - 0.005), (Ahead + 0.10, top + 0.03, w + 0.005), 0.015);
        f.At((Ahead + 0.006, top + 0.0315, -w), () => BedWear.Edge(f, 2 * w, 0.078), yaw: -90);
        f.At((Ahead - 0.003, y, 0), () => BedWear.Wall(f, Paint, 2 * Half, top - y), yaw: -90);
        f.BothSides(() => f.Use(Paint).Box((Ahead - 0.10, y, w - 0.03), (Ahead + 0.03, y + Wall + 0.04, w + 0.03), 0.012)
            .Box((-Behind - 0.03, y - 0.1, w - 0.03), (-Behind + 0.05, y + Wall + 0.04, w + 0.03), 0.012));
        f.Use(Second).Tube(0.012, 0, (Ahead + 0.06, y + 0.25, -1.1), (Ahead + 0.06, top - 0.06, -1.1));
    }

    /// <summary>Hinged at its origin, as seen from its right.</summary>
    private void SideShape(Form f)
    {
        double l = Length / 2 - 0.09;
        f.Use(Paint).Side(-Thick, 0, 0.006, (-l, 0), (l, 0), (l, Wall), (-l, Wall))
            .Side(-Thick - 0.006, Proud, 0.014, (-l, Wall - Rail), (l, Wall - Rail), (l, Wall), (-l, Wall))
            .Side(-0.01, 0.022, 0.008, (-l, 0.01), (l, 0.01), (l, Rail), (-l, Rail));
        int panels = (int)Math.Round(2 * l / RibEvery);
        for (int i = 0; i <= panels; i++)
        {
            double x = -l + 0.03 + i * (2 * l - 0.06) / panels;
            f.Box((x - 0.03, 0.02, -0.01), (x + 0.03, Wall - 0.02, Proud - 0.002), 0.012);
        }
        foreach (double x in new[] { -l * 0.7, 0, l * 0.7 })
            f.Use(BareSteel).Cylinder((x - 0.08, 0, 0.005), (x + 0.08, 0, 0.005), 0.022, 10);
        NameBoard(f);
        f.At((0, 0.01, -Thick - 0.003), () => BedWear.Wall(f, Paint, 2 * l, Wall - Rail), yaw: 180);
        f.At((-l, Wall + 0.0015, 0.013), () => BedWear.Edge(f, 2 * l, 0.044));
        f.Solid((-l, 0.03, -Thick), (l, Wall, 0.01));
    }

    /// <summary>A smooth plate over the ribs.</summary>
    private void NameBoard(Form f)
    {
        const double High = 0.24;
        double y = Wall * 0.45, half = 0.6;
        f.Use(Paint).Box((-half, y - High / 2, 0), (half, y + High / 2, Proud), 0.006);
        f.Use(Lettering).At((0, y - 0.075, Proud + 0.0015), () => f.Letters(Maker, 0.15, centred: true));
    }

    /// <summary>Hangs from its upper pins, as seen from its front.</summary>
    private void GateShape(Form f)
    {
        const double Ribs = 0.6, Out = -0.07;
        double w = Half + 0.01, drop = Wall - 0.02;
        f.Use(Paint).Front(-0.03, 0.01, 0.006, (-w, -drop), (w, -drop), (w, 0), (-w, 0))
            .Front(Out, -0.02, 0.012, (-w, -0.06), (w, -0.06), (w, 0.02), (-w, 0.02))
            .Front(Out, -0.02, 0.015, (-w, -drop), (w, -drop), (w, -drop + Rail), (-w, -drop + Rail));
        foreach (double z in new[] { 0.04 - w, -Ribs, Ribs, w - 0.04 })
            f.Box((Out + 0.004, -drop + 0.03, z - 0.04), (-0.02, -0.03, z + 0.04), 0.014);
        f.At((0.0125, -drop, 0), () => BedWear.Wall(f, Paint, 2 * w - 0.04, drop), yaw: 90);
        f.At((-0.057, 0.0215, -w + 0.03), () => BedWear.Edge(f, 2 * w - 0.06, 0.024), yaw: -90);
        f.BothSides(() => Fastenings(f, w, drop));
        f.Solid((-0.05, -drop, -w), (0.01, 0, w));
        f.Use(Lettering).At((-0.0315, -drop * 0.62, 0), () => f.Letters(Maker, Math.Min(0.15, drop * 0.3), centred: true), yaw: -90);
        f.BothSides(() => f.At((-0.032, -drop + Rail + 0.03, (Ribs + w) / 2), () => f.HazardStripes(0.42, 0.10), yaw: -90));
    }

    /// <summary>The right hinge with its strap, and the latch below it.</summary>
    private void Fastenings(Form f, double w, double drop)
    {
        double strap = Math.Min(0.34, drop * 0.45), z = w - 0.045;
        f.Use(Second).Box((-0.082, -strap, z - 0.03), (-0.06, 0.03, z + 0.03), 0.006)
            .Box((-0.10, -drop + 0.02, z - 0.04), (-0.06, -drop + 0.13, z + 0.04), 0.012);
        f.Use(BareSteel).Cylinder((0, 0, w - 0.02), (0, 0, w + 0.08), 0.028, 12)
            .Bolts((-0.082, -strap + 0.04, z), (-0.082, -0.03, z), 3, (-1, 0, 0))
            .Tube(0.011, 0.02, (-0.095, -drop + 0.075, z), (-0.125, -drop + 0.075, z), (-0.125, -drop + 0.20, z));
    }

    private void Mark(Form f)
    {
        double y = FloorAbove;
        f.Solid((-Behind + 0.05, y - 0.10, -Half), (Ahead, y, Half)).Solid((Ahead, y, -Half), (Ahead + 0.08, y + Wall + 0.3, Half));
        f.Area("Load", (-Behind, 0, -Half), (Ahead, y + Wall + 0.28, Half)).Spot("LoadRear", (-Behind, y + Wall - 0.10, 0))
            .Spot("LoadFront", (Ahead, y + Wall, 0))
            .Spot("LoadSide", (1, y + Wall - 0.04, Half)).Spot("Floor", (-Behind, y, 0)).Spot("Floor", (Ahead, y, 0))
            .Area("Outlet", (-Behind - 0.12, y + 0.05, -0.95), (-Behind - 0.12, y + 0.05, 0.95));
        f.Spot("CargoArea", (Ahead - 0.02, y + 0.005, 0));
    }
}
