namespace Kr.Content.Modelling;

// Cars are lower than machines: who drives one leans back, with his legs ahead of him, and needs no helmet.
public static partial class People
{
    private const double Hips = 0.46;

    /// <summary>Adds the driver of a car with his hands on the wheel. His hips are 0.46 above `floor`, the car's own floor is
    /// higher.</summary>
    /// <param name="recline">Degrees by which he leans back.</param>
    public static Part AddCarDriver(this Model model, Part body, Point floor, double recline)
    {
        Part driver = model.Add("Driver", body, floor);
        Form f = driver.Form;
        double lean = double.DegreesToRadians(recline);
        Point shoulder = (-0.07 - 0.42 * Math.Sin(lean), Hips + 0.42 * Math.Cos(lean), 0);
        f.BothSides(() =>
        {
            f.Use(Paints.Trousers).Tube(0.075, 0.1, (0, Hips + 0.03, 0.10), (0.40, Hips + 0.13, 0.12), (0.78, Hips - 0.13, 0.12));
            f.Use(Paints.Boots).Box((0.76, Hips - 0.23, 0.07), (0.87, Hips - 0.02, 0.17), 0.03);
            f.Use(Paints.SafetyVest).Tube(0.050, 0.1, (shoulder.X, shoulder.Y, 0.20), (shoulder.X + 0.24, Hips + 0.20, 0.27),
                (0.36, Hips + 0.31, 0.17));
            f.Use(Paints.Skin).Cylinder((0.35, Hips + 0.305, 0.172), (0.43, Hips + 0.34, 0.155), 0.038, 8, 0.01);
        });
        f.Use(Paints.SafetyVest).At((-0.07, Hips, 0), () =>
        {
            f.Front(-0.11, 0.11, 0.05, (-0.15, 0), (0.15, 0), (0.22, 0.42), (0.12, 0.54), (-0.12, 0.54), (-0.22, 0.42));
            f.Use(Paints.VestStripe).Front(-0.115, 0.115, 0.045, (-0.165, 0.16), (0.165, 0.16), (0.18, 0.22), (-0.18, 0.22));
        }, pitch: recline);
        BareHead(f, (-0.07 - 0.54 * Math.Sin(lean), Hips + 0.53 * Math.Cos(lean), 0));
        return driver;
    }

    /// <summary>A low seat for <see cref="AddCarDriver"/>.</summary>
    public static void CarSeat(Form f, Point floor, double recline) => f.At(floor, () => f.Use(Paints.Seat)
        .Box((-0.24, Hips - 0.20, -0.25), (0.32, Hips - 0.05, 0.25), 0.05).At((-0.21, Hips - 0.06, 0), () =>
            f.Box((-0.09, 0, -0.25), (0.04, 0.58, 0.25), 0.05).Box((-0.07, 0.60, -0.13), (0.03, 0.78, 0.13), 0.04)
                .Box((-0.04, 0.54, -0.06), (0, 0.64, 0.06), 0.008), pitch: recline));

    private static void BareHead(Form f, Point neck) => f.At(neck, () =>
    {
        f.Use(Paints.Skin)
            .Lathe((0, 0, 0), (0, 1, 0), 14, (0, 0.052), (0.055, 0.052), (0.085, 0.085), (0.165, 0.10), (0.255, 0.088), (0.285, 0));
        f.Use(Paints.Hair).Lathe((-0.012, 0.15, 0), (-0.012, 1, 0), 16, (0, 0.085), (0.02, 0.112), (0.09, 0.106), (0.135, 0.06), (0.15, 0));
        if (f.Coarse) return;
        f.Use(Paints.Skin).Side(-0.014, 0.014, 0.005, (0.085, 0.108), (0.118, 0.112), (0.098, 0.158), (0.085, 0.158))
            .BothSides(() => f.Box((-0.02, 0.10, 0.088), (0.012, 0.155, 0.110), 0.008));
    });
}
