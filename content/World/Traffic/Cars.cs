using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Traffic;

/// <summary>
/// The shape of an everyday car, its nose along +x. `Top` is its outline over the middle, from the edge of the boot to that of the bonnet;
/// `Screen` and `Rear` are the stretches of it that are glass. `Posts` are where its side windows begin and end, `Doors` the gaps before
/// and behind its doors, from the front. The grille is 1 or 2 ribs wide to each side.
/// </summary>
public sealed record Car(double Width, double Wheel, double Axle, double Waist, Flat[] Top, Flat Screen, Flat Rear,
    double[] Posts, double[] Doors, int Grille, string Plate)
{
    public static readonly Car
        Hatchback = new(1.74, 0.31, 1.26, 0.92,
            [(-1.86, 0.99), (-1.52, 1.4), (-1.25, 1.46), (-0.4, 1.49), (0.22, 1.43), (1.02, 0.99), (1.6, 0.89), (1.91, 0.76)],
            (0.22, 1.02), (-1.86, -1.52), [-1.42, -0.36, -0.26, 0.92], [0.84, -0.31, -1.2], 1, "AV 417"),
        Saloon = new(1.82, 0.33, 1.42, 0.92,
            [(-2.23, 1.01), (-1.72, 1.06), (-1.0, 1.39), (-0.4, 1.45), (0.24, 1.39), (1.02, 0.99), (1.85, 0.89), (2.21, 0.75)],
            (0.24, 1.02), (-1.72, -1.0), [-1.35, -0.36, -0.26, 0.92], [0.89, -0.31, -1.24], 2, "LT 174"),
        Estate = new(1.82, 0.33, 1.42, 0.93,
            [(-2.24, 1.0), (-1.98, 1.41), (-1.75, 1.47), (-0.4, 1.5), (0.26, 1.43), (1.04, 1.0), (1.85, 0.9), (2.21, 0.76)],
            (0.26, 1.04), (-2.24, -1.98), [-1.98, -1.27, -1.17, -0.34, -0.24, 0.94], [0.91, -0.29, -1.22], 1, "HM 741"),
        Offroader = new(1.9, 0.38, 1.38, 1.1,
            [(-2.12, 1.18), (-1.9, 1.63), (-1.68, 1.72), (-0.4, 1.74), (0.36, 1.67), (1.0, 1.19), (1.85, 1.11), (2.14, 0.98)],
            (0.36, 1.0), (-2.12, -1.9), [-1.85, -1.2, -1.08, -0.28, -0.17, 0.92], [0.89, -0.23, -1.14], 2, "AV 147") { IsRugged = true },
        Van = new(2.0, 0.35, 1.72, 1.3,
            [(-2.6, 2.32), (-2.4, 2.38), (0.6, 2.4), (1.0, 2.3), (1.2, 2.1), (1.92, 1.38), (2.42, 1.17), (2.61, 1.02)],
            (1.2, 1.92), (9, 9), [0.72, 1.8], [1.28, 0.64, -0.68], 1, "LT 471") { IsRugged = true, IsVan = true };

    public static readonly Finish[] Paints = [CarWhite, CarSilver, CarSilver, CarGrey, CarBlack, CarBlue, CarRed, CarGreen, CarSand];

    /// <summary>How far its nose and its tail reach beyond the edges of bonnet and boot.</summary>
    internal const double Overhang = 0.12;

    /// <summary>Of a wheel.</summary>
    private const int Sides = 16, Spokes = 5;

    /// <summary>How far a tyre reaches inwards from the wheel's middle.</summary>
    private const double Back = 0.1;

    private readonly Curve outline = Contour.Soft(Top, Screen.Y, Rear.X);

    public double Height => Top.Max(static p => p.Y);

    internal double Tail => Top[0].X - Overhang;

    internal double Nose => Top[^1].X + Overhang;

    internal double Arch => Wheel + 0.045;

    internal bool IsVan { get; init; }

    /// <summary>Has wheel arches and bumpers of plastic, which stones may hit.</summary>
    internal bool IsRugged { get; init; }

    /// <summary>How deep the ledge below its windows is, as a share of an ordinary car's.</summary>
    internal double Ledge => IsVan ? 0.35 : 1;

    /// <summary>How far its side windows lean inwards with each metre of height.</summary>
    internal double Lean => IsVan ? 0.14 : 0.36;

    /// <summary>Any car, parked: part of the street's own mesh.</summary>
    public static void Parked(Form f, int seed)
    {
        var dice = new Dice(seed);
        Car car = Any(dice);
        car.Parked(f, car == Van ? CarWhite : dice.Pick(Paints));
    }

    public static Car Any(Dice dice) => dice.Pick(Hatchback, Hatchback, Saloon, Estate, Estate, Offroader, Van);

    public void Parked(Form f, Finish paint)
    {
        Standing(f, paint);
        f.Solid((Tail, 0, -Width / 2), (Nose, Height, Width / 2));
    }

    /// <summary>The car in one piece; its lamps are out.</summary>
    public void Standing(Form f, Finish paint)
    {
        int lamps = f.Lamps.Count;
        Body(f, paint);
        f.Lamps.RemoveRange(lamps, f.Lamps.Count - lamps);
        foreach (double x in new[] { -Axle, Axle }) f.BothSides(() => f.At((x, Wheel, Width / 2 - 0.11), () => StandingWheel(f)));
    }

    /// <summary>
    /// Builds a car for traffic, with wheels that turn and lamps that can be switched. Its renderers want a `Dirt` of about 0.2.
    /// </summary>
    public Model Build(string name, Finish paint, bool coarse)
    {
        var model = new Model(name, coarse) { LongestEdge = 4 };
        Part body = model.Add("Body");
        Body(body.Form, paint);
        Form wheel = model.NewForm();
        wheel.BothSides(() => Tyre(wheel));
        foreach (var (place, x, side) in new[] { ("FrontLeft", Axle, -1), ("FrontRight", Axle, 1), ("RearLeft", -Axle, -1),
            ("RearRight", -Axle, 1) })
            model.Add($"Wheel{place}", body, (x, Wheel, side * (Width / 2 - 0.11)), wheel, spins: true);
        return model;
    }

    internal double TopAt(double x) => outline.Evaluate((float)x);

    /// <summary>The height of its shoulders: level along the doors, below bonnet and boot, and meeting their edges.</summary>
    internal double WaistAt(double x)
    {
        const double Wedge = 0.025, Crown = 0.05, Flat = 0.006, Rounding = 0.45;
        double toEdge = Math.Clamp(Math.Min(x - Top[0].X, Top[^1].X - x) / Rounding, 0, 1);
        return Math.Min(Waist - Wedge * x, TopAt(x) - double.Lerp(Flat, Crown, toEdge * (2 - toEdge)));
    }

    internal bool HasWindows(double x) => x > Posts[0] && x < Posts[^1];

    internal bool IsSideWindow(double x) => Posts.Count(post => post < x) % 2 == 1;

    internal bool IsScreen(double x) => x > Screen.X && x < Screen.Y || x > Rear.X && x < Rear.Y;

    private void Body(Form f, Finish paint)
    {
        var shell = new CarShell(this, f.Coarse);
        var trim = new CarTrim(f, this, shell, paint);
        shell.Draw(f, paint);
        f.BothSides(side =>
        {
            trim.DrawSide(side);
            if (!f.Coarse) shell.DrawWheelHouses(f);
        });
        if (!f.Coarse) trim.DrawPlates();
        f.Use(Rubber).Block((Tail + 0.25, 0.2, 0.24 - Width / 2), (Nose - 0.3, Wheel * 2 + 0.08, Width / 2 - 0.24));
    }

    /// <summary>A wheel of which only the outer half is built, and so needs something behind it.</summary>
    private void StandingWheel(Form f)
    {
        Tyre(f);
        if (!f.Coarse) f.Use(Rubber).Lathe((0, 0, 0), (0, 0, 1), Sides, (-Back, 0), (-Back, Wheel));
    }

    /// <summary>The outer half of a wheel, looking along +z.</summary>
    private void Tyre(Form f)
    {
        double rim = Wheel * 0.66;
        if (f.Coarse)
        {
            f.Use(Rubber).Lathe((0, 0, 0), (0, 0, 1), Sides, (-Back, Wheel), (0.115, Wheel), (0.115, 0)).Use(CarSilver)
                .Face(0.125, false, Contour.Arc(0, 0, rim, 0, 300, 5));
            return;
        }
        const double Face = 0.092, Well = 0.03;
        f.Use(Rubber).Lathe((0, 0, 0), (0, 0, 1), Sides, (-Back, Wheel), (0.075, Wheel), (0.103, Wheel - 0.03), (0.1, rim));
        f.Use(Plastic).Lathe((0, 0, 0), (0, 0, 1), Sides / 2, (Well, rim), (Well, 0));
        f.Use(Galvanised).Lathe((0, 0, 0), (0, 0, 1), Sides, (0.104, rim + 0.012), (Well, rim - 0.03));
        for (int i = 0; i < Spokes; i++) f.At((0, 0, 0), () => Spoke(f, rim, Face, Well), pitch: i * 360.0 / Spokes);
    }

    private static void Spoke(Form f, double rim, double face, double well)
    {
        const double Foot = 0.042, Head = 0.024, Dished = 0.012;
        f.Pane((-Foot, 0, face - Dished), (Foot, 0, face - Dished), (Head, rim, face), (-Head, rim, face));
        f.Pane((Foot, 0, face - Dished), (Foot, 0, well), (Head, rim, well), (Head, rim, face));
        f.Pane((-Foot, 0, well), (-Foot, 0, face - Dished), (-Head, rim, face), (-Head, rim, well));
    }
}
