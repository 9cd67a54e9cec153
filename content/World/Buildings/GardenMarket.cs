/*
 * Lays out a merchant's forecourt: Build paves it, then sets a stall, a flower staircase, trees,
 * barrows, planters, a board and people on it. Staircase fills its steps through Pot; Pot and
 * PottedTree plant with Undergrowth.Bush. Each helper draws around its own origin, and Build
 * decides where it stands.
 */
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>Before a merchant's shop: plants, barrows and whatever else fits into a car after all. Customers look along -z at it.</summary>
internal static class GardenMarket
{
    private const double Half = 5.9;

    public static void Build(Form f)
    {
        // The paving's top is at 0.03, the height at which everything after it is set. Raise one
        // and the other must follow.
        f.Use(Clinker).Block((-Half, -0.1, -2.4), (Half, 0.03, 2.4));
        f.At((-3.7, 0.03, -1.5), () => Fixtures.Stall(f, MerchantOrange));
        f.At((0.9, 0.03, -0.9), () => Staircase(f));
        for (int i = 0; i < 3; i++) f.At((3.4 + i * 0.95, 0.03, -1.5), () => PottedTree(f, i));
        Finish[] barrows = [ShopRed, ShopGreen, CraneBlue];
        for (int i = 0; i < barrows.Length; i++) f.At((3.3 + i * 0.85, 0.03, 0.6), () => LittleThings.Wheelbarrow(f, barrows[i]), yaw: 12);
        f.At((-5.4, 0.03, 1.5), () => Furniture.Planter(f, 5)).At((5.4, 0.03, 1.9), () => Furniture.Planter(f, 8));
        f.At((-1.5, 0.03, 1.9), () => Boards.Chalked(f, "ROSES", "BARROWS", "STRAPS"), yaw: 10);
        // The static lambda cannot capture f, so the figures have to go through people.
        Staff.Put(f, static people => people.At((-4.2, 0.03, -2), () => Figures.Work(people, 10))
            .At((-4.5, 0.03, 0.7), () => Figures.Talk(people, 8), yaw: 172).At((-3.3, 0.03, 0.8), () => Figures.Stand(people, 3), yaw: 195)
            .At((0.4, 0.03, 1.2), () => Figures.Point(people, 13), yaw: 176).At((1.2, 0.03, 1.3), () => Figures.Child(people, 2), yaw: 188)
            .At((2.6, 0.03, 0.2), () => Figures.Labourer(people, 4), yaw: 70));
    }

    /// <summary>Flowers in pots on three steps.</summary>
    private static void Staircase(Form f)
    {
        const double Wide = 1.5, Deep = 0.42, Step = 0.36;
        for (int step = 0; step < 3; step++)
        {
            // The steps fall towards +z: 1.08, 0.72 and 0.36 high at z = 0, 0.42 and 0.84, each as
            // deep as the distance to the next.
            double high = Step * (3 - step), z = step * Deep;
            f.Use(Larch).SolidBlock((-Wide, 0, z - Deep / 2), (Wide, high, z + Deep / 2));
            for (int i = 0; i < (f.Coarse ? 3 : 7); i++)
                f.At((i * (f.Coarse ? 1.2 : 0.45) - 1.33, high, z), () => Pot(f, i * 5 + step * 3));
        }
    }

    private static void Pot(Form f, int number)
    {
        Finish[] blossoms = [BlossomRose, BlossomGold, BlossomPale, FlowerWhite];
        f.Use(TileRed.On(SurfaceKind.Plaster)).Cone((0, 0, 0), (0, 0.16, 0), 0.08, 0.11, 10, 0);
        f.At((0, 0.13, 0), () =>
        {
            Plants.Undergrowth.Bush(f, number, 0.42, 0.34, f.Coarse ? 3 : 12, LeafOak);
            // number must not be negative. Neighbours on a step differ by 5, so their remainders
            // by four move on by one and no two adjoining pots on it match in colour.
            if (!f.Coarse) Plants.Undergrowth.Bush(f, number + 1, 0.46, 0.38, 10, blossoms[number % blossoms.Length]);
        });
    }

    private static void PottedTree(Form f, int number)
    {
        f.Use(TileRed.On(SurfaceKind.Plaster)).Cone((0, 0, 0), (0, 0.42, 0), 0.22, 0.3, 14, 0).Solid((-0.3, 0, -0.3), (0.3, 1.6, 0.3))
            .Use(Bark).Cylinder((0, 0.4, 0), (0, 1.2, 0), 0.03, 6, 0);
        f.At((0, 1, 0), () => Plants.Undergrowth.Bush(f, number + 40, 0.95, 0.95, f.Coarse ? 5 : 60, number == 1 ? LeafLime : LeafOak));
    }
}
