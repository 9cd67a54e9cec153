using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>The court of a house that was built round a tree. The tree stands in the middle, the street lies towards +z.</summary>
internal static class LimeCourt
{
    public static void Build(Form f)
    {
        f.Use(Flagstones).Block((-6.4, -0.2, -4), (6.4, 0.04, 12.4)).Use(Clinker).Block((-24, -0.2, 10.6), (24, 0.045, 12.4));
        Seat(f);
        Neighbours(f);
        foreach (int side in new[] { -1, 1 }) Garden(f, side);
        Evening(f);
    }

    /// <summary>A bench all round the trunk.</summary>
    private static void Seat(Form f)
    {
        f.At((0, 0.04, 0), () => Gardening.Ring(f, 1.5, 4));
        for (int i = 0; i < 10; i++)
            f.At((0, 0.04, 0), () => f.Use(Larch).Box((-0.68, 0.42, 1.9), (0.68, 0.48, 2.35), 0).Use(FrameDark)
                .Box((-0.55, 0, 1.95), (-0.49, 0.42, 2.3), 0), yaw: i * 36);
        foreach (var (turn, who) in new[] { (20.0, 4), (52, 7), (310, 2) }) f.At((0, 0.04, 0), () =>
            f.At((0, 0, 2.1), () => Figures.Sit(f, who)), yaw: turn);
        f.At((0, 0.04, 0), () => f.At((0, 0, 2.1), () => Figures.SittingChild(f, 1)), yaw: 75);
    }

    private static void Neighbours(Form f)
    {
        f.At((-5, 0.04, 6.6), () => Gatherings.Cafe(f, 3, 3, ShopGreen));
        f.At((4.6, 0.04, 3.8), () => Figures.CheeringChild(f, 0), yaw: 200).At((5.2, 0.04, 2.2), () => Figures.Child(f, 3), yaw: 10)
            .At((4.9, 0.04, 3), () => LittleThings.Ball(f, ShopRed));
        foreach (var (x, paint) in new[] { (-5.8, ShopRed), (-5.8, CraneBlue), (-5.8, OstrinYellow) }.Index()
            .Select(static row => (row.Index * 0.7 - 5.9, row.Item.Item2)))
            f.At((x, 0.04, -0.6), () => LittleThings.Bicycle(f, paint), yaw: 86);
        f.At((1.6, 0.04, 10.8), () => Figures.Walk(f, 9), yaw: 180).At((2.4, 0.04, 11), () => LittleThings.Dog(f, WoodPale), yaw: 170);
    }

    private static void Garden(Form f, int side) => f.Within(Matrix4x4.CreateScale(side, 1, 1), () =>
    {
        f.At((7, 0, 9.4), () => Gardening.Border(f, 16.6, 1.3, 5 + side)).At((8, 0, 4.4), () => Gardening.Border(f, 8, 0.9, 9 + side));
        Gardening.Tree(f, (21.4, 0, 6.6), 6, Plants.Habit.Birch);
        Gardening.Tree(f, (20.6, 0, -7.8), 7, Plants.Habit.Lime);
        if (side > 0) f.At((18.6, 0, 7), () => Gatherings.Picnic(f, 3));
        else f.At((17.6, 0, -9.4), () => LittleThings.Washing(f));
    });

    private static void Evening(Form f)
    {
        foreach (double x in new[] { -6.2, 6.2 })
            foreach (double z in new[] { 4.6, 11.6 }) f.At((x, 0.04, z), () => Lights.Lantern(f));
        foreach (double z in new[] { 4.6, 8, 11.6 }) Lights.Festoon(f, (-6.2, 4.2, z), (6.2, 4.2, z), 0.5);
    }
}
