using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>What hangs on a crane's ropes: a sheave between two plates and the hook below them. The ropes end at its origin.</summary>
internal static class HookBlocks
{
    /// <param name="load">The writing on its plates.</param>
    /// <param name="size">1 is that of a crane for 12 tonnes.</param>
    public static void Build(Form f, string load, double size) => f.At((0, 0, 0), () =>
    {
        f.Use(OstrinYellow)
            .BothSides(() => f.Side(0.085, 0.115, 0.01,
                Contour.Round(0.10, 3, (-0.20, -0.10), (0.20, -0.10), (0.24, 0.26), (0.12, 0.40), (-0.12, 0.40), (-0.24, 0.26))));
        f.Use(TrackSteel)
            .Lathe((0, 0.20, -0.04), (0, 0.20, 0.04), 24, (0, 0), (0, 0.19), (0.02, 0.17), (0.06, 0.17), (0.08, 0.19), (0.08, 0));
        f.Use(BareSteel).Cylinder((0, 0.20, -0.14), (0, 0.20, 0.14), 0.035, 12).Box((-0.14, -0.14, -0.11), (0.14, -0.04, 0.11), 0.02)
            .Cylinder((0, -0.24, 0), (0, -0.10, 0), 0.045, 14);
        f.Side(-0.035, 0.035, 0.014, Contour.Sheet(0.075, [(0, -0.20), .. Contour.Arc(0, -0.39, 0.14, 90, -190, 14)]));
        f.Use(OstrinBlack).At((0, 0.06, 0.117), () => f.Letters(load, 0.07, centred: true))
            .At((0, 0.06, -0.117), () => f.Letters(load, 0.07, centred: true), yaw: 180);
    }, scale: size);
}
