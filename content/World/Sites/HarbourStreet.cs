using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>What makes a street out of a road along x: trees, lamps and people on both pavements, from `kerb` to `houses`.</summary>
internal static class HarbourStreet
{
    /// <summary>Metres from the road's kerb to the old pavement.</summary>
    private const double ParkingStrip = 2.6;

    /// <summary>While the road still waits, its shops are open again.</summary>
    /// <param name="free">Metres along the road round which no table stands on the side towards -z.</param>
    public static void Pavements(Form f, double length, double kerb, double free = double.NaN)
    {
        const double Stall = 2.6;
        double half = length / 2, walk = kerb + 1.5;
        foreach (int side in new[] { -1, 1 })
        {
            // Where cars used to park, the pavement now reaches to the road.
            f.Use(Sandstone).Block((-half, -0.1, side * kerb), (half, 0.1, side * (kerb + 0.25))).Use(Flagstones)
                .Block((-half, -0.1, side * (kerb + 0.25)), (half, 0.09, side * (kerb + ParkingStrip)));
            double yaw = side > 0 ? 180 : 0;
            for (double x = -half + 7; x < half - 4; x += 12)
            {
                f.At((x, 0.1, side * walk), () => Lights.Lantern(f))
                    .At((x + 2, 0.1, side * walk), () => Furniture.Planter(f, (int)x + side));
                if (side < 0 && Math.Abs(x + 5.6 - free) < Stall) continue;
                f.At((x + 5.6, 0.1, side * (walk + 0.7)), () => Furniture.Table(f, (int)(x + side) % 2 == 0 ? ShopRed : Sailcloth));
                f.At((x + 5.2, 0.1, side * (walk + 1.3)), () => Figures.Sit(f, (int)(x + half) + side + 1), yaw: yaw);
            }
        }
        f.At((-9, 0.1, -walk - 1.4), () => Figures.Talk(f, 4), yaw: 80).At((-8, 0.1, -walk - 1.5), () => Figures.Stand(f, 7), yaw: -95);
        f.At((3, 0.1, walk + 1.6), () => Figures.Walk(f, 3), yaw: 90).At((8.8, 0.1, -walk - 2), () => Figures.Walk(f, 10), yaw: -88)
            .At((4.1, 0.1, walk + 1.3), () => LittleThings.Dog(f, ShopBrown), yaw: 90);
    }

    /// <summary>The street is open: trees along the kerbs, lamps across it, and the fishmonger outdoors.</summary>
    public static void Open(Form f, double length, double kerb)
    {
        const double Fish = -1.6;
        Pavements(f, length, kerb, Fish);
        double half = length / 2, walk = kerb + 1.3;
        foreach (int side in new[] { -1, 1 })
            for (double x = -half + 3; x < half; x += 12)
                f.At((x, 0.1, side * walk), () =>
                {
                    YardThings.TreeGrate(f);
                    Gardening.Tree(f, (0, 0, 0), 6, Habit.StreetLime);
                });
        for (double x = -half + 7; x < half - 4; x += 12) Lights.Festoon(f, (x, 4.6, -walk - 0.2), (x, 4.6, walk + 0.2), 0.5);
        f.At((Fish, 0.1, -walk - 2.6), () =>
        {
            Fixtures.Stall(f, ShopBlue);
            f.At((0, 0, -0.5), () => Figures.Stand(f, 10)).At((-0.6, 0, 1.8), () => Figures.Talk(f, 1), yaw: 182)
                .At((0.9, 0, 1.9), () => Figures.Stand(f, 9), yaw: 170);
            f.At((2.5, 0, 1), () => Boards.Chalked(f, "COD", "CRAB", "NO", "DUST"));
        });
        f.At((-8.6, 0.1, walk + 2.6), () => Coil(f));
        foreach (var (x, paint) in new[] { (14.6, ShopRed), (15.4, CraneBlue), (16.2, OstrinYellow) }) f.At((x, 0.1, walk + 2.6), () =>
            LittleThings.Bicycle(f, paint), yaw: 82);
    }

    /// <summary>The thickest rope that was ever made in this street, round a post. Children climb on it.</summary>
    private static void Coil(Form f)
    {
        const double Thick = 0.19;
        f.Use(Granite).Cylinder((0, -0.1, 0), (0, 0.12, 0), 1.9, 28, 0.02).Use(ShopRed)
            .Lathe((0, 0.1, 0), (0, 1, 0), 18, (0, 0.42), (1.5, 0.36), (1.62, 0.62), (1.9, 0.6), (2, 0.4), (2, 0))
            .Solid((-0.9, 0, -0.9), (0.9, 1.15, 0.9));
        Finish hemp = new(0xA88C5A, SurfaceKind.Cloth);
        for (int turn = 0; turn < 4; turn++)
            for (int i = 0; i < 24; i++)
            {
                Point a = On(turn + i / 24.0), b = On(turn + (i + 1) / 24.0);
                f.Use(i % 2 == 0 ? hemp : hemp.Lighter(-14)).Limb(8, (a, Thick), (b, Thick));
            }
        f.Use(hemp).Limb(8, (On(0), Thick), ((1.9, 0.25, 0.9), Thick), ((2.6, 0.2, 1.1), Thick * 0.9)).Use(SignGold)
            .Words("ROPEWALK", (0, 0.02, 1.91), 0.16, 1.6);
        f.At((0.5, 1.15, 0.75), () => Figures.SittingChild(f, 1, 0.02), yaw: 20);

        static Point On(double turn)
        {
            double away = 1.25 - turn * 0.13;
            return (away * Math.Cos(turn * Math.Tau), 0.3 + turn * 0.3, away * Math.Sin(turn * Math.Tau));
        }
    }
}
