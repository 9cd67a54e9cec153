using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using Kr.Content.World.Plants;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// What stands on a plot whatever is built there. The front left corner stays free for cargo, the rear right for a crane.
/// </summary>
internal static class Grounds
{
    /// <summary>Plots wider than this have a second cabin, a skip, and a fence on both sides of the gate.</summary>
    private const double Wide = 30;

    /// <summary>Metres from the middle of a street to its kerb. Only avenues are wider.</summary>
    public const double WIDEST_STREET = 5.5;

    /// <summary>As dull as the streets around it: even a little shine would mirror the sky, and show as a blue strip.</summary>
    public static readonly Finish NewAsphalt = Blacktop.Lighter(-14).On(SurfaceKind.Even);

    /// <summary>Waste land with a few bushes, pegged out.</summary>
    public static void Fallow(Form f, double width, double depth, int seed)
    {
        double w = width / 2;
        double d = depth / 2;
        var dice = new Dice(seed);
        for (int i = 0; i < width * depth / 70; i++)
            Bush(f, (dice.Between(2 - w, w - 2), 0, dice.Between(2 - d, d - 4)), dice.Between(0.9, 2.6),
                dice.Pick(LeafOak, LeafLime, GrassDry));
        f.Around(Form.Oblong(width - 1, depth - 1), (length, _) =>
        {
            for (double x = 0; x < length; x += 4) f.Use(WoodPale).Beam((x, -0.3, 0), (x + 0.05, 1.1, 0), 0.1);
            f.Use(Galvanised).Beam((0, 0.9, 0), (length, 0.9, 0), 0.015);
        });
    }

    /// <summary>Metres from the middle of the front within which nothing bars the way to the street.</summary>
    public static double HalfGate(double width) => width > Wide ? width * 0.2 : width / 2;

    /// <summary>A fence with a wide way in, the crew's cabin, lamps and stores.</summary>
    public static void AtWork(Form f, double width, double depth)
    {
        double w = width / 2;
        double d = depth / 2;
        // A small plot is open to the street and at its corners: whoever turns in cuts them.
        bool isSmall = width <= Wide;
        double corner = isSmall ? Dressings.FreeCorner : 0;
        f.Around(Form.Oblong(width - 0.8, depth - 0.8), (length, side) =>
        {
            if (side > 0) f.At((side == 1 ? corner : 0, 0, 0), () => Falsework.Fence(f, side == 2 ? length : length - corner, side));
            else if (!isSmall) Falsework.Fence(f, length / 2 - HalfGate(width), side);
        });
        f.Put(Goods.Cabin, (2.2 - w, 0, 4.2 - d), 90).Solid((1 - w, 0, 1.2 - d), (3.4 - w, 2.6, 7.2 - d))
            .At((1.6 - w, 0, 8.6 - d), () => Stores.Toilet(f.Solid((-0.57, 0, -0.57), (0.57, 2.28, 0.57))), yaw: 90);
        f.Put(Goods.Rebar, (w - 1.4, 0, 2), 90).Put(Goods.Bricks, (w - 1.5, 0, 6)).Put("Pallet_ConcreteBag_01", (w - 1.6, 0, 7.4), 12);
        f.At((0.9 - w, 0, d - 6.5), () => Furniture.SingleMast(f, 7), yaw: 90)
            .At((w - 0.9, 0, -1.5), () => Furniture.SingleMast(f, 7), yaw: -90);
        if (isSmall) return;
        f.At((w * 0.5, 0, d - 0.4), () => Falsework.Fence(f, w * 0.5 - 0.4, 4));
        f.Put(Goods.Cabin, (2.2 - w, 2.6, 4.2 - d), 90).Solid((1 - w, 2.6, 1.2 - d), (3.4 - w, 5.2, 7.2 - d))
            .At((2 - w, 0, 13 - d), () => Stores.Skip(f.Solid((-1.8, 0, -0.95), (1.8, 1.4, 0.95))), yaw: 90);
    }

    /// <summary>Before doors that nobody has opened since the flood: weeds and driftwood.</summary>
    public static void ShutYard(Form f)
    {
        var dice = new Dice(11);
        for (int i = 0; i < 7; i++)
            Bush(f, (dice.Between(-7, 7), 0, dice.Between(-11.5, -7)), dice.Between(0.4, 0.9), dice.Pick(GrassDry, LeafLime));
        f.Use(WoodDark).Beam((-4, 0.12, -9), (-0.6, 0.16, -8.2), 0.24).Beam((1, 0.1, -10), (3.6, 0.14, -7.9), 0.18);
    }

    /// <summary>A yard with machines all round needs no fence: barriers and a lamp mark the work before the doors.</summary>
    public static void OpenYard(Form f)
    {
        foreach (double z in new[] { -11, -8.4 }) f.At((-5.5, 0, z), () => Props.Barrier(f.Solid((-0.25, 0, -1.1), (0.25, 1.1, 1.1))));
        f.At((-8, 0, -11), () => Furniture.SingleMast(f, 7), yaw: 90);
    }

    /// <summary>Fruit trees along three sides; the middle is free.</summary>
    public static void Orchard(Form f)
    {
        foreach (double z in new[] { -10.5, -5.5, -0.5, 4.5 })
            foreach (double x in new[] { -11, 11 }) FruitTree(f, (x, 0, z));
        foreach (double x in new[] { -6, -1, 4 }) FruitTree(f, (x, 0, -11));
    }

    private static void FruitTree(Form f, Point at) => f.At(at, () =>
        Trees.Broad(f.Solid((-0.12, 0, -0.12), (0.12, 2, 0.12)), (int)(at.X * 3 + at.Z), 3.2, f.Coarse ? 80 : 420,
            at.Z < 0 ? Habit.Fruit : Habit.Fruit with { Leaf = LeafOak }));

    /// <summary>
    /// Barriers across a road, at both ends of the work. While somebody works there, they stand beside it: machines come and go, and stop
    /// there. The corner where goods are delivered stays free.
    /// </summary>
    /// <param name="kerb">Metres from the road's middle. The barriers stand behind it while somebody works there.</param>
    public static void RoadClosed(Form f, double width, bool isWorkedOn, double kerb = WIDEST_STREET)
    {
        const double BehindKerb = 1.2;
        double edge = kerb + BehindKerb;
        double end = width / 2 - 1;
        foreach (double x in new[] { -end, end })
            foreach (double z in !isWorkedOn ? new[] { -2.2, 0, 2.2 } : x < 0 ? [-edge] : [-edge, edge])
                f.At((x, 0, z), () => Props.Barrier(f.Solid((-0.25, 0, -1.1), (0.25, 1.1, 1.1))), yaw: x < 0 ? 180 : 0);
    }

    /// <summary>A road that is rebuilt at night, between masts with lamps.</summary>
    public static void LitRoad(Form f, double width)
    {
        RoadClosed(f, width, isWorkedOn: true);
        Lamps(f);
    }

    /// <summary>Masts on both sides of a road.</summary>
    public static void Lamps(Form f)
    {
        const double Aside = 6.6, Height = 8;
        foreach (double x in new[] { -24, 0, 24 }) f.At((x, 0, -Aside), () => Furniture.SingleMast(f, Height));
        foreach (double x in new[] { -12, 12 }) f.At((x, 0, Aside), () => Furniture.SingleMast(f, Height), yaw: 180);
    }

    /// <summary>Metres over the ground of a road's surface.</summary>
    public const double AsphaltTop = 0.06;

    /// <summary>A new road along x, with its markings.</summary>
    /// <param name="surface">What it is made of, if that isn't usual asphalt.</param>
    /// <param name="isBoulevard">Has a double line along its middle in place of dashes.</param>
    public static void Asphalt(Form f, double length, double width, Finish? surface = null, bool isBoulevard = false)
    {
        const double Dash = 3, Apart = 0.14;
        f.Use(surface ?? NewAsphalt).SolidBlock((-length / 2, -0.2, -width / 2), (length / 2, AsphaltTop, width / 2)).Use(RoadMarking);
        if (isBoulevard)
        {
            foreach (double z in new[] { -Apart, Apart }) f.Floor(-length / 2, z - 0.065, length / 2, z + 0.065, AsphaltTop + 0.006);
            return;
        }
        for (double x = -length / 2 + Dash; x + Dash < length / 2; x += 2 * Dash) f.Floor(x, -0.06, x + Dash, 0.06, AsphaltTop + 0.006);
    }

    /// <summary>A lawn with a tree and a bench, for whatever leaves no building behind.</summary>
    public static void Green(Form f)
    {
        Tree(f, (-6, 0, -5), 7);
        Tree(f, (7, 0, 3), 5.5);
        f.At((-2, 0, -6), () => Furniture.Bench(f)).At((3, 0, -7), () => Furniture.Bench(f), yaw: 12);
        for (int i = 0; i < 6; i++) Bush(f, (-9 + i * 3.6, 0, -10), 1 + i % 3 * 0.25, i % 2 == 0 ? LeafLime : BlossomRose);
    }

    public static void Bush(Form f, Point at, double size, Finish leaf) =>
        f.At(at, () => Undergrowth.Bush(f.Stands("Bush", (-size * 0.35, 0.1, -size * 0.35), (size * 0.35, size * 0.7, size * 0.35)),
            (int)(at.X * 9), size, size * 0.8, f.Coarse ? 12 : 70, leaf));

    public static void Tree(Form f, Point at, double height) =>
        f.At(at,
            () => Trees.Broad(f.Solid((-0.15, 0, -0.15), (0.15, 3, 0.15)), (int)Math.Abs(at.Z), height, f.Coarse ? 120 : 700, Habit.Lime));
}
