/*
 * Lays a slab of turf, frames it with logs, and furnishes it with stalls, tables, a band, balloons
 * and visitors. Build is the way in and calls Pennants for the posts and bunting round the edge.
 * Both take the lawn's size from the same constants, while the furnishings have fixed coordinates
 * about its middle, so a smaller lawn would leave some of them outside.
 */
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>
/// Turf on a pit's ground for those who have come to see big machines: ices, buckets, shade and a band. It looks at the deck towards -x.
/// </summary>
internal static class PitPicnic
{
    /// <summary>
    /// Half and Deep are half sizes along x and z, so the lawn is 15 m by 9 m.
    /// </summary>
    private const double Half = 7.5, Deep = 4.5, High = 4;

    public static void Build(Form f)
    {
        // The turf's top is at 0.05, the height at which stalls, tables and people are placed
        // below.
        f.Use(Lawn).Block((-Half, -0.2, -Deep), (Half, 0.05, Deep)).Use(Larch.Lighter(-14));
        foreach (double z in new[] { -Deep, Deep }) f.Cylinder((-Half, 0.08, z), (Half, 0.08, z), 0.12, 10, 0.02);
        foreach (double x in new[] { -Half, Half }) f.Cylinder((x, 0.08, -Deep), (x, 0.08, Deep), 0.12, 10, 0.02);
        Pennants(f);
        f.At((4.6, 0.05, 2), () => Fixtures.Stall(f, ShopRed), yaw: -90).At((4.6, 0.05, -2.4), () => Fixtures.Stall(f, ShopBlue), yaw: -90);
        f.At((2.2, 0.05, 4), () => Boards.Chalked(f, "ICES", "BUCKETS", "SPADES"), yaw: -80);
        f.At((-0.8, 0.05, -2.9), () => Furniture.Table(f, OstrinYellow)).At((-4.9, 0.05, 2.9), () => Furniture.Table(f, ShopRed));
        f.At((-5.6, 0.05, -1.4), () => Staff.PutWithThings(f, static band => StreetLife.Band(band)), yaw: -90);
        LittleThings.Balloons(f, (2.6, 1.4, 0.1), 14);
        Staff.Put(f, static people => people
            .At((5.3, 0.05, 2), () => Figures.Talk(people, 3), yaw: -90).At((5.3, 0.05, -2.4), () => Figures.Talk(people, 14), yaw: -90)
            .At((2.5, 0.05, 2.2), () => Figures.CheeringChild(people, 3), yaw: 80)
            .At((1.5, 0.05, 1.9), () => Figures.Child(people, 5), yaw: 95).At((0.6, 0.05, 2.3), () => Figures.Stand(people, 9), yaw: 70)
            .At((2.6, 0.05, -0.2), () => Figures.Stand(people, 6), yaw: -70)
            .At((-3.1, 0.05, 0.2), () => Figures.Dance(people, 12, 1), yaw: 30));
    }

    /// <summary>Round the lawn, from post to post.</summary>
    private static void Pennants(Form f)
    {
        // Neighbours in this list are joined by bunting, so the order must go round the edge. A
        // Flat's Y holds z here.
        Flat[] posts = [(-Half, -Deep), (0, -Deep), (Half, -Deep), (Half, Deep), (0, Deep), (-Half, Deep)];
        for (int i = 0; i < posts.Length; i++)
        {
            // The remainder closes the ring: after i = 5 comes post 0.
            Flat from = posts[i], to = posts[(i + 1) % posts.Length];
            f.At((from.X, 0, from.Y), () => Lights.Post(f, High));
            LittleThings.Bunting(f, (from.X, High, from.Y), (to.X, High, to.Y));
        }
    }
}
