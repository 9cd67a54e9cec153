using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>Below the wind turbine on the heath: one walks there on Sundays. The street lies towards +z.</summary>
internal static class WindHill
{
    /// <param name="foot">Of the tower.</param>
    public static void Build(Form f, Point foot)
    {
        Gardening.Path(f, Ballast.Lighter(14), 1.8, (-2, 24.4), (-1, 16), (3, 8), (foot.X, foot.Z + 5));
        Gardening.Path(f, Ballast.Lighter(14), 1.5, (-1, 16), (-9, 10), (-13, 5));
        Gardening.Terrace(f, Flagstones, (-14, 0, 4), 3.4, 1.3);
        f.At(foot, () =>
        {
            f.At((0, 0, 0), () => Gardening.Ring(f, 3.9, 6));
            f.At((3.4, 0, 4.6), () => Boards.OnPosts(f, ShopGreen, 4, "ALDER VALE", "HARVESTS THE AIR"), yaw: -12);
            foreach (double x in new[] { -4.4, 4.4 }) f.At((x, 0, 3.4), () => Lights.Lantern(f));
        });
        f.At((-15.6, 0.06, 4.6), () => Gatherings.OnBench(f, 4), yaw: 30).At((-12, 0.06, 4.4), () => LittleThings.PicnicTable(f), yaw: -20)
            .At((-12.4, 0.06, 3.7), () => Figures.Sit(f, 7), yaw: -20);
        f.At((foot.X + 1.4, 0, foot.Z + 8), () => Figures.Point(f, 5), yaw: 185)
            .At((foot.X - 0.6, 0, foot.Z + 8.4), () => Gatherings.Crowd(f, 6, 1.6), yaw: 180);
        foreach (var (x, z, seed) in new[] { (9.0, 15.0, 2), (14, 8, 5), (-8, 18, 8) }) f.At((x, 0, z), () =>
            Gatherings.Picnic(f, seed), yaw: seed * 25);
        f.At((16, 0, 16.4), () => Figures.CheeringChild(f, 0), yaw: 40).At((13, 0, 19), () => LittleThings.Dog(f, WoodWhite), yaw: 60)
            .At((-4, 0, 21.4), () => LittleThings.Bicycle(f, ShopRed), yaw: 80)
            .At((-4.8, 0, 21.2), () => LittleThings.Bicycle(f, CraneBlue), yaw: 84);
        foreach (var (x, z) in new[] { (1.4, 20.0), (0.6, 12), (-7, 11.6) }) f.At((x, 0, z), () => Lights.Low(f));
        var dice = new Dice(36);
        for (int i = 0; i < 60; i++)
        {
            double x = dice.Between(-23, 23), z = dice.Between(-23, 22);
            bool isTaken = Math.Abs(x + 14) < 5.5 && Math.Abs(z - 4) < 4.6 || x > 6 && z > 5 && Math.Abs(x - 11.5) < 6 && z < 18;
            if (!isTaken) Grounds.Bush(f, (x, 0, z), dice.Between(0.5, 1.2), dice.Pick(LeafHeather, LeafHeather, BlossomGold, GrassDry));
        }
        foreach (var (x, z) in new[] { (-21.0, -6.0), (20, -14), (21, 3) }) Gardening.Tree(f, (x, 0, z), 6, Habit.Birch);
    }
}
