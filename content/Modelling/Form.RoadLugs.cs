/*
 * Lays two staggered rows of low blocks on each tyre of a road wheel, using the same `Lug` as the
 * big field tyres.
 */
namespace Kr.Content.Modelling;

public sealed partial class Form
{
    /// <summary>Blocks on a <see cref="RoadWheel"/> that also leaves the road.</summary>
    public Form RoadLugs(double radius, double width, bool twin)
    {
        const double Gap = 0.03, Sunk = 0.014;
        if (Coarse) return this;
        var tread = new Tread(20, 0.05, 0.018);
        // Has to match how `RoadWheel` places twins: with a width of 0.3, their middles lie at
        // -0.165 and 0.165.
        double aside = (width + Gap) / 2;
        Use(Paints.Rubber);
        foreach (double middle in twin ? new[] { -aside, aside } : [0])
            Within(Matrix4x4.CreateTranslation(0, 0, (float)middle), () =>
            {
                for (int side = -1; side <= 1; side += 2)
                    for (int i = 0; i < tread.Lugs; i++)
                        Lug((i + (side > 0 ? 0.5 : 0)) * Math.Tau / tread.Lugs, side, radius - Sunk, width / 2, tread);
            });
        return this;
    }
}
