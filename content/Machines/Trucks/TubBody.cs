using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// A steel tub with a narrow floor, from which earth slides by itself. Parts: Chassis > Bed (tips about z) > Tailgate (hangs from its upper
/// pins); TipRam follows.
/// </summary>
/// <param name="Front">Where it begins behind the cab.</param>
/// <param name="Length">Of its floor.</param>
/// <param name="Wall">Height of its sides.</param>
/// <param name="Ribs">On each side. Without any it is smooth and keeps asphalt warm, under a cover that is rolled up.</param>
/// <param name="Guard">Metres by which a roof reaches forward over the cab.</param>
internal sealed record TubBody(
    Finish Paint, Finish Second, string Maker, double Front, double Length, double Wall, int Ribs, double Guard = 0)
{
    private const double Floor = 1.25, Hinge = 1.08, Behind = 0.30, Half = 1.19, FloorHalf = 0.96, Slant = 0.36, Steel = 0.04;

    private static double FloorAbove => Floor - Hinge;

    /// <summary>From the hinge to the front wall.</summary>
    private double Ahead => Length - Behind;

    private double Rim => FloorAbove + Wall;

    private bool IsSmooth => Ribs == 0;

    public void Build(Model model, Part chassis)
    {
        double hinge = Front - Length + Behind;
        TippingBody.Subframe(chassis.Form, hinge);
        Part bed = model.Add("Bed", chassis, (hinge, Hinge, 0));
        Trough(bed.Form);
        if (IsSmooth) Lagging(bed.Form);
        else Hoops(bed.Form);
        FrontWall(bed.Form);
        Part gate = model.Add("Tailgate", bed, (-Behind - 0.02, Rim + 0.02, 0));
        Gate(gate.Form);
        model.TelescopicRam("TipRam", chassis, (hinge + 1.75, 0.80, 0), bed, (2.35, 0.04, 0), 0.17, 0.66, 3, ChassisGrey);
        Mark(bed.Form);
    }

    /// <summary>The right half of the section from the middle of the floor to the rim, `by` metres further out.</summary>
    private Flat[] RightHalf(double by) =>
        [(0, FloorAbove - by), (FloorHalf + by * 0.4, FloorAbove - by), (Half + by, FloorAbove + Slant - by * 0.4), (Half + by, Rim)];

    private Flat[] Section(double by)
    {
        Flat[] right = RightHalf(by);
        return [.. right.Reverse().SkipLast(1).Select(static p => (Flat)(-p.X, p.Y)), .. right.Skip(1)];
    }

    private void Trough(Form f)
    {
        f.Soiled(0.15).Use(IsSmooth ? BedWear.Plates : Paint).Front(-Behind, Ahead, 0.004, Contour.Sheet(Steel, Section(0))).Soiled(0);
        BedWear.Floor(f, -Behind, Ahead, FloorAbove + Steel / 2, FloorHalf);
        if (!IsSmooth) f.BothSides(() => BareWall(f));
        f.Use(Second).BothSides(() =>
        {
            f.Side(0.34, 0.44, 0.012, (-Behind + 0.1, FloorAbove - 0.13), (Ahead - 0.05, FloorAbove - 0.13),
                (Ahead - 0.05, FloorAbove - 0.01),
                (-Behind + 0.1, FloorAbove - 0.01));
            f.Use(Paint).Side(Half - 0.03, Half + 0.075, 0.015, (-Behind - 0.01, Rim - 0.08), (Ahead + 0.02, Rim - 0.08),
                (Ahead + 0.02, Rim + 0.02), (-Behind - 0.01, Rim + 0.02));
        });
    }

    /// <summary>The right slope and the wall over it, from which loads have taken the paint.</summary>
    private void BareWall(Form f)
    {
        const double Inside = Steel / 2 + 0.004;
        double middle = (Ahead - Behind) / 2, foot = FloorAbove + Slant;
        f.Use(BedWear.Plates).Pane((-Behind, FloorAbove + Inside, FloorHalf - Inside * 0.4),
            (Ahead, FloorAbove + Inside, FloorHalf - Inside * 0.4),
            (Ahead, foot + Inside * 0.4, Half - Inside), (-Behind, foot + Inside * 0.4, Half - Inside));
        f.At((middle, foot, Half - Inside), () => BedWear.Wall(f, Paint, Length, Wall - Slant - 0.08), yaw: 180);
    }

    /// <summary>Ribs from the floor's beams up to the rim.</summary>
    private void Hoops(Form f)
    {
        Flat[] outer = RightHalf(0.065), inner = RightHalf(0.005);
        outer[0].X = inner[0].X = 0.38;
        outer[^1].Y = inner[^1].Y = Rim - 0.05;
        f.Use(Paint).BothSides(() =>
        {
            for (int i = 0; i < Ribs; i++)
            {
                double x = -Behind + 0.06 + i * (Length - 0.12) / (Ribs - 1);
                f.Front(x - 0.05, x + 0.05, 0.01, [.. outer, .. inner.Reverse()]);
            }
        });
        double between = -Behind + 0.06 + (Ribs / 2 - 0.5) * (Length - 0.12) / (Ribs - 1);
        f.Use(Second).At((between, FloorAbove + Slant + (Wall - Slant) * 0.34, Half + 0.023), () => f.Letters(Maker, 0.17, centred: true))
            .At((between, FloorAbove + Slant + (Wall - Slant) * 0.34, -Half - 0.023), () => f.Letters(Maker, 0.17, centred: true),
            yaw: 180);
    }

    /// <summary>A second, smooth skin in panels, and the cover along the left rim.</summary>
    private void Lagging(Form f)
    {
        double low = FloorAbove + Slant - 0.02, high = Rim - 0.09, panel = (Length - 0.1) / 4;
        f.BothSides(() =>
        {
            for (int i = 0; i < 4; i++)
            {
                double x = -Behind + 0.05 + i * panel;
                f.Use(Paint).Side(Half + 0.01, Half + 0.062, 0.012, (x, low), (x + panel - 0.012, low), (x + panel - 0.012, high),
                    (x, high));
            }
            f.Use(Second).Box((-Behind + 0.05, low + 0.10, Half + 0.058), (Ahead - 0.06, low + 0.19, Half + 0.066), 0.002);
        });
        double middle = (Ahead - Behind) / 2;
        f.Use(Second).At((middle, low + (high - low) * 0.46, Half + 0.0635), () => f.Letters(Maker, 0.30, centred: true))
            .At((middle, low + (high - low) * 0.46, -Half - 0.0635), () => f.Letters(Maker, 0.30, centred: true), yaw: 180);
        f.Use(Tarpaulin).Cylinder((-Behind, Rim + 0.08, -Half - 0.02), (Ahead, Rim + 0.08, -Half - 0.02), 0.07, 14, 0.02);
        // The thermometer by which the yard hand sees whether the asphalt is still hot
        f.Use(Chrome).Cylinder((Ahead - 0.6, low + 0.32, Half + 0.05), (Ahead - 0.6, low + 0.32, Half + 0.085), 0.07, 18, 0.006)
            .Use(BrennarWhite).Cylinder((Ahead - 0.6, low + 0.32, Half + 0.08), (Ahead - 0.6, low + 0.32, Half + 0.088), 0.055, 18, 0);
    }

    private void FrontWall(Form f)
    {
        double top = Rim + 0.30;
        f.Use(Paint).Front(Ahead - 0.01, Ahead + 0.045, 0.012,
            [.. Section(0.02), (Half - 0.16, top), (-Half + 0.16, top)]);
        foreach (double z in new[] { -0.7, 0, 0.7 }) f.Box((Ahead + 0.04, FloorAbove - 0.02, z - 0.05),
            (Ahead + 0.10, top - 0.04, z + 0.05), 0.012);
        f.Box((Ahead - 0.02, top - 0.05, -Half + 0.12), (Ahead + 0.11, top + 0.02, Half - 0.12), 0.015);
        if (Guard == 0) return;
        f.Side(-1.06, 1.06, 0.015, (Ahead + 0.08, top - 0.04), (Ahead + Guard, top + 0.03), (Ahead + Guard, top + 0.075),
            (Ahead + 0.08, top + 0.015));
        f.BothSides(() => f.Side(0.98, 1.06, 0.01, (Ahead + 0.09, top - 0.26), (Ahead + Guard - 0.1, top + 0.025), (Ahead + 0.09, top)));
        f.Use(Second).At((Ahead + Guard + 0.001, top + 0.034, 0), () => f.HazardStripes(1.6, 0.038), yaw: 90);
    }

    private void Gate(Form f)
    {
        double drop = -Rim - 0.02;
        f.Use(Paint).Front(-0.045, 0.005, 0.01, [.. Section(0.03).Select(p => (Flat)(p.X, p.Y + drop))]);
        for (double y = -0.12; y > -Wall + 0.30; y -= 0.30) f.Box((-0.09, y - 0.04, -Half + 0.03), (-0.035, y + 0.04, Half - 0.03), 0.012);
        f.BothSides(() => f.Use(BareSteel).Cylinder((0, 0, Half - 0.03), (0, 0, Half + 0.11), 0.03, 12)
            .Use(Paint).Box((-0.05, -0.10, Half - 0.02), (0.03, 0.04, Half + 0.035), 0.012));
        f.Use(Second).At((-0.047, -Wall + 0.10, 0), () => f.HazardStripes(1.5, 0.10), yaw: -90);
        f.Solid((-0.05, -Wall, -FloorHalf), (0.01, 0, FloorHalf));
    }

    private void Mark(Form f)
    {
        double low = FloorAbove;
        f.Solid((-Behind + 0.05, low - 0.10, -FloorHalf), (Ahead, low, FloorHalf))
            .Solid((Ahead, low, -Half), (Ahead + 0.08, Rim + 0.28, Half))
            .BothSides(() => f.Solid((-Behind, low + Slant, Half), (Ahead, Rim, Half + 0.06)));
        f.Area("Load", (-Behind, 0, -Half), (Ahead, Rim + 0.22, Half)).Spot("LoadRear", (-Behind, Rim - 0.10, 0))
            .Spot("LoadFront", (Ahead, Rim, 0))
            .Spot("LoadSide", (1, Rim - 0.05, Half)).Area("Outlet", (-Behind - 0.12, low + 0.05, -0.85),
            (-Behind - 0.12, low + 0.05, 0.85));
        foreach (Flat p in Section(-Steel / 2)[1..^1]) f.Spot("Floor", (1, p.Y, p.X));
    }
}
