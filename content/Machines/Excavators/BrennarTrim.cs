using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// What all of Brennar's big excavators have: a cab with one tall pane in front, a high counterweight with a yellow band, and stripes on
/// their doors.
/// </summary>
internal static class BrennarTrim
{
    public static Flat[] ExcavatorCab =>
        [(-0.38, 0.28), (1.34, 0.28), (1.61, 0.64), (1.62, 1.20), (1.20, 2.00), (-0.20, 2.00), (-0.38, 1.80)];

    /// <param name="tail">The outline of the tail by its radius.</param>
    public static void AddCounterweight(Form f, Func<double, Flat[]> tail, TrackedExcavator.Make make)
    {
        f.Use(CounterGrey).Top(0.08, 0.46, 0.12, tail(3.36));
        f.Use(make.Main).Top(0.44, 1.40, 0.12, tail(3.45));
        f.Use(make.ArmPaint).Top(0.60, 0.70, 0, tail(3.462)[1..^1]);
        f.Use(make.Dark).Top(1.39, 1.42, 0.01, Contour.Shrink(0.24, tail(3.45)));
        f.At((0, 0.86, 0), () => f.LettersRound(make.Maker, 0.26, 3.456), yaw: -90);
        f.Use(make.Dark).BothSides(() => f.Box((-3.0, 1.40, 0.62), (-2.8, 1.50, 0.70), 0.015)
            .Lens(LampKind.Tail, (-2.63, 1.12, 1.462), 0.14, 0.08,
            yaw: -90).At((-3.10, 0.12, 1.37), () => f.HazardStripes(0.09, 0.30), yaw: -66));
    }

    public static void AddSweep(Form f, Finish band)
    {
        foreach (var (x0, x1) in new[] { (-2.46, -1.64), (-1.59, -0.77) })
            f.Use(band).Face(1.4415, false, (x0, 0.30), (x1, 0.30), (x1, 0.42), (x0, 0.42)).Use(CabGrey)
                .Face(1.4415, false, (x0, 0.46), (x1, 0.46), (x1, 0.50), (x0, 0.50));
    }
}
