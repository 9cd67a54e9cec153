using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Traffic;

/// <summary>
/// The shape of an everyday car, its nose along +x. `Top` is its outline over the middle from the tail to the nose; `Posts` are where its
/// side windows begin and end, `Screen` and `Rear` the stretches of the outline that are glass.
/// </summary>
public sealed record Car(double Width, double Wheel, double Axle, double Waist, Flat[] Top, Flat Screen, Flat Rear, double[] Posts)
{
    public static readonly Car
        Hatchback = new(1.74, 0.31, 1.26, 0.92,
            [(-1.98, 0.62), (-1.93, 1.0), (-1.55, 1.41), (-1.3, 1.46), (-0.4, 1.49), (0.22, 1.43), (1.02, 0.99), (1.6, 0.88),
                (1.92, 0.76), (2.03, 0.58)],
            (0.22, 1.02), (-1.93, -1.55), [-1.3, -0.36, -0.26, 0.92]),
        Saloon = new(1.82, 0.33, 1.42, 0.92,
            [(-2.35, 0.66), (-2.29, 1.0), (-1.72, 1.05), (-1.0, 1.39), (-0.4, 1.45), (0.24, 1.39), (1.02, 0.99), (1.85, 0.88),
                (2.22, 0.76), (2.33, 0.58)],
            (0.24, 1.02), (-1.72, -1.0), [-1.35, -0.36, -0.26, 0.92]),
        Estate = new(1.82, 0.33, 1.42, 0.93,
            [(-2.36, 0.64), (-2.32, 1.02), (-1.98, 1.42), (-1.75, 1.47), (-0.4, 1.5), (0.26, 1.43), (1.04, 1.0), (1.85, 0.89),
                (2.22, 0.77), (2.33, 0.58)],
            (0.26, 1.04), (-2.32, -1.98), [-1.98, -1.27, -1.17, -0.34, -0.24, 0.94]),
        Offroader = new(1.9, 0.38, 1.38, 1.1,
            [(-2.24, 0.76), (-2.21, 1.2), (-1.96, 1.66), (-1.75, 1.72), (-0.4, 1.74), (0.36, 1.67), (1.0, 1.19), (1.85, 1.1),
                (2.17, 0.98), (2.26, 0.7)],
            (0.36, 1.0), (-2.21, -1.96), [-1.85, -1.2, -1.08, -0.28, -0.17, 0.92]),
        Van = new(2.0, 0.35, 1.72, 1.3,
            [(-2.72, 0.7), (-2.71, 2.26), (-2.58, 2.38), (0.6, 2.4), (1.0, 2.3), (1.2, 2.1), (1.92, 1.38), (2.42, 1.17), (2.66, 0.98),
                (2.73, 0.62)],
            (1.2, 1.92), (9, 9), [0.72, 1.8]);

    public static readonly Finish[] Paints = [CarWhite, CarSilver, CarSilver, CarGrey, CarBlack, CarBlue, CarRed, CarGreen, CarSand];

    private double Tail => Top[0].X;

    private double Nose => Top[^1].X;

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
        f.Solid((Tail, 0, -Width / 2), (Nose, Top.Max(p => p.Y), Width / 2));
    }

    /// <summary>The car in one piece; its lamps are out.</summary>
    public void Standing(Form f, Finish paint)
    {
        int lamps = f.Lamps.Count;
        Body(f, paint);
        f.Lamps.RemoveRange(lamps, f.Lamps.Count - lamps);
        foreach (double x in new[] { -Axle, Axle }) f.BothSides(() => f.At((x, Wheel, Width / 2 - 0.11), () => Tyre(f)));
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

    private void Body(Form f, Finish paint)
    {
        double arch = Wheel + 0.06;
        IEnumerable<double> arches = f.Coarse
            ? []
            : new[] { -1, -0.92, -0.7, -0.38, 0, 0.38, 0.7, 0.92, 1 }.SelectMany(t => new[] { t * arch - Axle, t * arch + Axle });
        double[] xs = [.. Top.Select(p => p.X).Concat(Posts).Concat(arches).DistinctBy(x => Math.Round(x, 3)).Order()];
        Finish Patch(int i, int j)
        {
            double x = (xs[i] + xs[i + 1]) / 2;
            bool isGlass = j == 4
                ? Posts.Count(post => post < x) % 2 == 1
                : j >= 6 && (x > Screen.X && x < Screen.Y || x > Rear.X && x < Rear.Y);
            return isGlass ? CarGlass : j == 0 || j == 4 && x > Posts[0] && x < Posts[^1] ? Plastic : paint;
        }
        f.BothSides(side =>
        {
            f.Loft([.. xs.Select(x => Rib(x, f.Coarse))], Patch);
            foreach (double x in new[] { Tail, Nose })
                f.At((x, 0, 0), () => f.Use(paint).Face(0, x < 0, [.. Rib(x, true).Select(p => (Flat)(-p.Z, p.Y)), (0, Rib(x, true)[0].Y)]),
                    yaw: 90);
            Lamps(f, side);
            if (f.Coarse) return;
            Fittings(f, paint);
            if (Posts.Length == 2) VanFittings(f, paint);
        });
        f.Use(Rubber).Block((Tail + 0.25, 0.2, 0.24 - Width / 2), (Nose - 0.3, Wheel * 2 + 0.08, Width / 2 - 0.24));
    }

    private double HeightAt(double x)
    {
        int i = Math.Max(1, Array.FindIndex(Top, p => p.X >= x - 1e-6));
        return double.Lerp(Top[i - 1].Y, Top[i].Y, (x - Top[i - 1].X) / (Top[i].X - Top[i - 1].X));
    }

    private double HalfWidthAt(double x) => Width / 2 * (1 - 0.2 * Math.Pow(Math.Clamp((x - Nose + 0.7) / 0.7, 0, 1),
        2.5) - 0.1 * Math.Pow(Math.Clamp((Tail + 0.5 - x) / 0.5, 0, 1), 2.5));

    /// <summary>The right half of the body's section, from the sill to the middle of the roof.</summary>
    private Point[] Rib(double x, bool coarse)
    {
        double top = HeightAt(x);
        double w = HalfWidthAt(x);
        double waist = Math.Min(Waist - 0.025 * x, top - 0.08);
        double arch = Wheel + 0.06;
        double off = Math.Abs(Math.Abs(x) - Axle);
        double low = !coarse && off < arch - 1e-4
            ? Wheel + Math.Sqrt(arch * arch - off * off)
            : Wheel * 0.62 + (Math.Abs(x) > Axle + arch + 0.1 ? 0.05 : 0);
        double eave = Math.Min(top - 0.075, waist + 0.68), lean = (eave - waist) * (Waist > 1.2 ? 0.14 : 0.36), edge = w - 0.05 - lean;
        return [(x, low, w - 0.03), (x, Math.Min(Math.Max(low + 0.035, Wheel), waist - 0.06), w - 0.01),
            (x, Math.Max(low + 0.04, waist - 0.16), w), (x, waist - 0.02, w - 0.03), (x, waist, w - 0.05),
            (x, eave, edge), (x, top - 0.035, edge - 0.08), (x, top - 0.008, edge * 0.5), (x, top, 0)];
    }

    private void Lamps(Form f, int side)
    {
        double front = Top[^2].Y - 0.09, rear = Math.Min(Top[1].Y, Waist) - 0.1, w = HalfWidthAt(Nose), back = HalfWidthAt(Tail);
        f.Use(CarGlass).Top(front - 0.06, front + 0.06, 0.012, (Nose - 0.02, w - 0.33), (Nose - 0.025, w + 0.015), (Nose - 0.3, w + 0.13),
            (Nose - 0.3, w - 0.33));
        f.Lit(LampKind.Head, (Nose, front, w - 0.15),
            s => s.Block((Nose - 0.05, front - 0.03, w - 0.25), (Nose - 0.012, front + 0.035, w - 0.03)));
        f.At((Tail, rear, back),
            () => f.Lit(LampKind.Tail, (0, 0, 0.15),
                s => s.Box((-0.2, -0.06, -0.035), (Top[1].X < Tail + 0.02 ? 0.02 : -0.01, 0.06, 0.3), 0.012)), yaw: 180);
        if (f.Coarse) return;
        f.At((Tail, rear - 0.09, back),
            () => f.Lit(LampKind.Brake, (0, 0, 0.15), s => s.Block((-0.1, -0.025, 0), (0.005, 0.025, 0.26))), yaw: 180);
        f.Lit(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (Nose, 0.47, w - 0.1),
            s => s.Block((Nose - 0.05, 0.45, w - 0.2), (Nose + 0.008, 0.49, w - 0.05)));
    }

    private void Fittings(Form f, Finish paint)
    {
        double w = Width / 2, front = Top[^2].Y - 0.09;
        f.Use(Plastic).Block((Nose - 0.2, front - 0.06, 0), (Nose - 0.01, front + 0.035, HalfWidthAt(Nose) - 0.34))
            .Block((Nose - 0.1, 0.27, 0), (Nose + 0.012, 0.41, w - 0.32))
            .Block((Tail - 0.012, 0.26, 0), (Tail + 0.1, 0.42, w - 0.16));
        f.Use(FrameWhite).Block((Nose, 0.42, 0), (Nose + 0.02, 0.53, 0.26)).Block((Tail - 0.018, 0.48, 0), (Tail, 0.59, 0.26));
        f.Use(paint).Box((Posts[^1] - 0.2, Waist, w - 0.08), (Posts[^1] - 0.1, Waist + 0.12, w + 0.14), 0.025);
        foreach (double x in Posts.Length > 2 ? new[] { Posts[^1] - 0.03, Posts[^2] - 0.05 } : [Posts[0] - 0.08, Posts[0] - 1.4])
            f.Use(Rubber).Sheet(x - 0.006, Wheel + 0.03, x + 0.006, Waist - 0.15, w + 0.002);
        foreach (double x in Posts.Length > 2 ? new[] { Posts[^2] + 0.08, Posts[^2] - 0.75 } : [Posts[0] + 0.05])
            f.Use(paint.Lighter(-25)).Ledge(x, Waist - 0.15, x + 0.17, Waist - 0.12, w + 0.02, w - 0.02);
    }

    /// <summary>Large plain sides need their pressed panels, rails and doors.</summary>
    private void VanFittings(Form f, Finish paint)
    {
        const double Lean = 0.14, Panel = 1.28, Apart = 0.1, Low = 0.1, High = 0.6;
        double waist = Waist + 0.02, side = Width / 2 - 0.045, rear = Tail + 0.22, front = Posts[0] - 0.14;
        f.Use(Plastic).Ledge(Tail + 0.12, 0.56, front, 0.68, Width / 2 + 0.015, Width / 2 - 0.03)
            .Sheet(rear, waist - 0.1, front, waist - 0.07, Width / 2 + 0.002);
        f.Use(paint.Lighter(-25));
        for (double x = rear; x + Panel < front + Apart; x += Panel + Apart)
            f.Pane((x, waist + Low, side + 0.012 - Lean * Low), (x + Panel, waist + Low, side + 0.012 - Lean * Low),
                (x + Panel, waist + High, side + 0.012 - Lean * High), (x, waist + High, side + 0.012 - Lean * High));
        f.Use(CarGlass).Block((Tail - 0.012, 1.42, 0.1), (Tail, 1.98, 0.72))
            .Use(Plastic).Block((Tail - 0.016, 0.64, 0), (Tail, 2.22, 0.012)).Block((Tail - 0.03, 1.1, 0.06), (Tail, 1.15, 0.24));
        foreach (double y in new[] { 0.85, 1.95 }) f.Block((Tail - 0.03, y, Width / 2 - 0.24), (Tail, y + 0.09, Width / 2 - 0.18));
    }

    /// <summary>The outer half of a wheel, looking along +z.</summary>
    private void Tyre(Form f)
    {
        double rim = Wheel * 0.66;
        if (f.Coarse) {
            f.Use(Rubber).Lathe((0, 0, 0), (0, 0, 1), 16, (-0.1, Wheel), (0.115, Wheel), (0.115, 0)).Use(CarSilver)
                .Face(0.125, false, Contour.Arc(0, 0, rim, 0, 300, 5));
            return; }
        f.Use(Rubber).Lathe((0, 0, 0), (0, 0, 1), 16, (-0.1, Wheel), (0.07, Wheel), (0.105, Wheel - 0.035), (0.1, rim), (0.06, 0));
        f.Use(CarSilver.Lighter(30).On(SurfaceKind.Plastic)).Lathe((0, 0, 0), (0, 0, 1), 16, (0.112, rim + 0.012), (0.108, rim - 0.02));
        for (int i = 0; i < 5; i++)
            f.At((0, 0, 0), () => f.Face(0.109, false, (-0.04, 0), (0.04, 0), (0.026, rim), (-0.026, rim)), pitch: i * 72);
    }
}
