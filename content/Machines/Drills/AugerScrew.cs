/*
 * Draws an auger along x: a square bar, a core with a collar, a pointed tip, the spiral blade and
 * four cutting teeth at its lower end. Build sets the lengths and calls Flights, which walks along
 * the core, lets AddEdge add a row of corners at each step and Join connect it to the row before.
 * The order of corners in AddEdge is what Join counts on.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>A screw that bores along x and lifts the earth between its flights.</summary>
internal static class AugerScrew
{
    private const double Core = 0.11, Thickness = 0.03, Pitch = 0.46;

    /// <param name="rod">Where the bar begins on which it hangs.</param>
    /// <param name="from">Where the screw begins.</param>
    public static void Build(Form f, double rod, double from, double tip, double radius)
    {
        // The last 0.18 is the cone's. The blade runs from 0.10 after the start to here, so the
        // screw must be longer than 0.28.
        double end = tip - 0.18;
        f.Use(BareSteel).Box((rod, -0.10, -0.10), (from + 0.05, 0.10, 0.10), 0.015);
        f.Soiled(0.75).Use(WornSteel).Cylinder((from, 0, 0), (end + 0.02, 0, 0), Core + 0.01, 14)
            .Cylinder((from, 0, 0), (from + 0.08, 0, 0), 0.2, 18).Cone((end, 0, 0), (tip, 0, 0), Core, 0.02, 10);
        Flights(f, from + 0.10, end, radius);
        f.Use(BareSteel);
        // The angle at which the blade ends, in degrees, so that the teeth sit on its last edge. A
        // blade of 0.92 makes two turns, 720 degrees. The teeth step outwards by 0.08 and each
        // lags 3 degrees more.
        double last = double.RadiansToDegrees((end - from - 0.10) / Pitch * Math.Tau);
        for (int i = 0; i < 4; i++)
            f.At((end - 0.03, 0, 0), () => f.Side(-0.03, 0.03, 0.008, (-0.04, 0.16 + i * 0.08),
                (0.11, 0.17 + i * 0.08), (0.13, 0.21 + i * 0.08),
                (-0.04, 0.22 + i * 0.08)), roll: last - 2 - i * 3);
        f.Soiled(0);
    }

    private static void Flights(Form f, double from, double to, double radius)
    {
        // Steps follow the number of turns: 2 metres give 121, or 43 when coarse. The loop runs
        // once more than that, as n strips need n + 1 spokes.
        int steps = (int)((to - from) / Pitch * (f.Coarse ? 10 : 28));
        int before = 0;
        for (int i = 0; i <= steps; i++)
        {
            double x = from + (to - from) * i / steps;
            (double sin, double cos) = Math.SinCos((x - from) / Pitch * Math.Tau);
            int here = AddEdge(f, x, (float)cos, (float)sin, radius);
            if (i > 0) Join(f, before, here);
            before = here;
        }
    }

    /// <summary>One spoke of the blade: below, above, and its rim.</summary>
    private static int AddEdge(Form f, double x, float cos, float sin, double radius)
    {
        const float Slant = 0.25f;
        Vector3 below = new(1, Slant * sin, -Slant * cos), rim = new(0, cos, sin);
        Vector3 At(double back, double r) => new((float)(x - back), (float)r * cos, (float)r * sin);
        // Six corners at four places: the outer ones are added twice with different normals, so
        // the rim keeps a sharp edge. The first number is returned, and the others follow it
        // without a gap.
        int first = f.Add(At(0, Core), below);
        f.Add(At(0, radius), below, wear: 1);
        f.Add(At(Thickness, Core), -below);
        f.Add(At(Thickness, radius), -below, wear: 1);
        f.Add(At(Thickness, radius), rim, wear: 1);
        f.Add(At(0, radius), rim, wear: 1);
        return first;
    }

    private static void Join(Form f, int a, int b)
    {
        // The offsets are those of AddEdge: 0 and 1 below, 2 and 3 above, 4 and 5 the rim. The
        // upper strip goes round the other way because it faces the other way.
        f.Quad(a, a + 1, b + 1, b);
        f.Quad(a + 2, b + 2, b + 3, a + 3);
        f.Quad(a + 4, b + 4, b + 5, a + 5);
    }
}
