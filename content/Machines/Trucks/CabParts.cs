using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// What the cabs of all makers have in common. A cab's origin is the hinge low in front; its floor lies 0.42 above, its sides 1.24 from the
/// middle.
/// </summary>
internal static class CabParts
{
    /// <summary>The hinge of a cab that stands over the front axle.</summary>
    private static readonly Point overTheAxle = (1.28, 0.92, 0);

    /// <summary>Adds part Cab with its driver to the chassis.</summary>
    public static Part Begin(Model model, Part chassis, Point? hinge = null)
    {
        Part cab = model.Add("Cab", chassis, hinge ?? overTheAxle);
        model.AddLorryDriver(cab, (-0.98, 0.42, -0.56));
        model.AddSteeringWheel(cab, (-0.52, 1.10, -0.56), 32);
        return cab;
    }

    /// <summary>Floor, seats, dashboard, and a bunk where there is room.</summary>
    public static void Inside(Form f, double back)
    {
        const double Bunk = -1.9;
        f.Use(CabGrey).Box((back + 0.03, 0.34, -1.12), (-0.06, 0.44, 1.12), 0.02);
        People.Seat(f, (-0.98, 0.42, -0.56));
        People.Seat(f, (-0.98, 0.42, 0.56));
        f.Use(Plastic).Side(-1.12, 1.12, 0.05, (-0.40, 0.44), (-0.06, 0.44), (-0.04, 1.08), (-0.32, 1.08), (-0.42, 0.94));
        f.Spot(CabFittings.Dashboard, (-0.18, 1.14, -0.56)).Spot(CabFittings.Shelf, (-0.19, 1.14, 0.62));
        f.BothSides(() => f.Side(1.09, 1.135, 0.012, (-1.24, 0.46), (-0.10, 0.46), (-0.10, 1.13), (-1.24, 1.13))
            .Box((-1.10, 0.84, 1.02), (-0.52, 0.90, 1.10), 0.02).Box((-1.30, 1.10, 1.085), (-0.05, 1.172, 1.215), 0.016));
        if (back < Bunk) f.Use(Seat).Box((back + 0.04, 0.8, -1.0), (back + 0.66, 0.98, 1.0), 0.05);
    }

    /// <summary>The wall behind the seats, with a window in it.</summary>
    public static void BackWall(Form f, Finish paint, double back)
    {
        double x = back - 0.02;
        f.Use(paint).Front(x - 0.03, x + 0.04, 0.02, (-1.20, 0.34), (1.20, 0.34), (1.20, 1.30), (-1.20, 1.30))
            .Front(x - 0.03, x + 0.04, 0.02, (-1.20, 1.90), (1.20, 1.90), (1.20, 2.10), (-1.20, 2.10));
        f.BothSides(() => f.Front(x - 0.03, x + 0.04, 0.02, (0.72, 1.26), (1.20, 1.26), (1.20, 1.94), (0.72, 1.94)));
        f.Use(Glass).Pane((x, 1.30, -0.72), (x, 1.30, 0.72), (x, 1.90, 0.72), (x, 1.90, -0.72));
    }

    /// <summary>Two steps before each door, and the grip beside it.</summary>
    public static void Steps(Form f, Finish second) => f.BothSides(() =>
    {
        f.Use(second).Side(1.14, 1.24, 0.02, (-0.62, -0.56), (-0.50, -0.56), (-0.50, 0.06), (-0.62, 0.06));
        foreach (double y in new[] { -0.44, -0.14 }) f.Use(CabGrey).Box((-0.58, y, 1.02), (-0.12, y + 0.03, 1.255), 0.006);
        f.Use(CabGrey).Tube(0.02, 0.05, (-1.33, 0.50, 1.25), (-1.33, 0.50, 1.29), (-1.33, 1.60, 1.29), (-1.33, 1.60, 1.25));
    });

    /// <summary>A large and a small mirror on each side.</summary>
    /// <param name="x">Of their glass.</param>
    public static void Mirrors(Form f, Finish shell, double x) => f.BothSides(() =>
    {
        f.Use(Plastic).Tube(0.018, 0.06, (-0.14, 1.98, 1.20), (x + 0.06, 2.00, 1.44), (x + 0.06, 1.25, 1.44), (-0.04, 1.22, 1.22));
        f.Use(shell).MirrorHead(x, 1.50, 1.92, 1.33, 1.54, 0.09).Use(shell).MirrorHead(x, 1.24, 1.46, 1.33, 1.54, 0.09);
    });

    /// <summary>A thin sheet above the windscreen, seen from above only: it must not hide the sky from the driver.</summary>
    public static void Visor(Form f, double deep) => f.Use(Plastic).At((-0.10, 2.06, 0),
        () => f.Pane((0, 0, -1.10), (0, 0, 1.10), (deep, 0, 1.10), (deep, 0, -1.10)), pitch: -20);

    /// <summary>Two wipers that lie on the lower edge of the windscreen.</summary>
    /// <param name="x">Just before the glass there.</param>
    public static void Wipers(Form f, double x)
    {
        foreach (double z in new[] { -0.55, 0.35 }) f.Wiper((x - 0.01, 1.08, z), (x - 0.045, 1.17, z + 0.02), (x - 0.055, 1.21, z + 0.74));
    }

    /// <summary>Seams and handle of the door, which ends at `post`.</summary>
    public static void Door(Form f, double post, double low) => f.Use(Plastic)
        .Tube(0.006, 0, (post, low, 1.243), (post, 2.0, 1.243)).Tube(0.006, 0, (-0.10, 0.10, 1.243), (-0.10, 1.06, 1.243))
        .Box((post + 0.08, 0.92, 1.23), (post + 0.26, 0.97, 1.262), 0.008);
}
