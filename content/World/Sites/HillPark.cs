using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// A park round a hill that children have voted for. In winter one sledges there; now one rolls, flies kites and looks over the roofs.
/// </summary>
internal static class HillPark
{
    /// <param name="heightAt">Of the hill over a place (x, z) of the site.</param>
    public static void Build(Form f, Func<double, double, double> heightAt)
    {
        Way(f, heightAt);
        Top(f, heightAt);
        Slope(f, heightAt);
        Foot(f);
    }

    public static readonly Finish Turf = new(0x64793A, SurfaceKind.Earth);

    /// <summary>How far the way up swings to the side at a place.</summary>
    private static double WayAt(double z) => z > 18 ? 0 : 4.6 * Math.Sin((18 - z) * 0.262);

    /// <summary>It winds up between low lamps.</summary>
    private static void Way(Form f, Func<double, double, double> heightAt)
    {
        const double Stride = 0.5;
        for (double z = 20.4; z > -7.4; z -= Stride)
        {
            double x = WayAt(z), y = heightAt(x, z), slope = (WayAt(z - 0.1) - x) / 0.1;
            f.At((x, y, z), () => f.Use(y < 0.1 ? Clinker : Larch).Box((-1.1, -0.12, -0.21), (1.1, 0.06, 0.21), 0),
                yaw: double.RadiansToDegrees(Math.Atan(slope)));
        }
        for (double z = 17; z > -6; z -= 3.4)
            foreach (int side in new[] { -1, 1 })
            {
                double x = WayAt(z) + side * 1.9;
                f.At((x, heightAt(x, z), z), () => Lights.Low(f));
            }
    }

    /// <summary>A round roof from which one sees the whole town, and a flag that tells whether it is open.</summary>
    private static void Top(Form f, Func<double, double, double> heightAt) => f.At((0, heightAt(0, -11) - 0.05, -11), () =>
    {
        const int Posts = 8;
        f.Use(Flagstones).Cylinder((0, -0.4, 0), (0, 0.1, 0), 3.6, 24, 0);
        for (int i = 0; i < Posts; i++)
            f.At((0, 0, 0), () =>
            {
                double half = 3.7 * Math.Tan(Math.PI / Posts);
                f.Use(FrameWhite).Box((-0.08, 0.1, 2.9), (0.08, 3, 3.06), 0).Use(TileRed)
                    .Pane((-half, 2.9, 3.7), (half, 2.9, 3.7), (0, 4.6, 0), (0, 4.6, 0))
                    .Use(Larch).Pane((half, 2.88, 3.7), (-half, 2.88, 3.7), (0, 4.5, 0), (0, 4.5, 0)).Use(FrameWhite)
                        .Box((-half, 2.72, 3.5), (half, 2.92, 3.6), 0);
                if (i % 2 == 1) f.At((0, 0.1, 2.3), () => Furniture.Bench(f), yaw: 180);
            }, yaw: (i + 0.5) * 360.0 / Posts);
        f.Use(Bulb).Cylinder((0, 2.66, 0), (0, 2.72, 0), 3.62, 24, 0); // below the eaves, all round
        f.At((0, 3.8, 0), () => Lights.Hanging(f, 0.7)).At((0, 4.5, 0), () => Furniture.Flag(f, ShopRed, 4));
        f.At((0.5, 0.1, 2.4), () => Figures.Point(f, 6), yaw: 10).At((1.3, 0.1, 2.1), () => Figures.Child(f, 0))
            .At((2.12, 0.1, 0.88), () => Figures.Sit(f, 4), yaw: 247.5);
    });

    private static void Slope(Form f, Func<double, double, double> heightAt)
    {
        foreach (var (x, z, who) in new[] { (-9.6, 3.0, 0), (8.4, 6.4, 3), (5, 12, 1), (-6.4, 11.4, 2) })
            f.At((x, heightAt(x, z), z), () => Figures.CheeringChild(f, who), yaw: x * 9);
        Kite(f, (-9.2, heightAt(-9.6, 3) + 1.3, 3), (-15, 13, -4), ShopRed);
        Kite(f, (8.8, heightAt(8.4, 6.4) + 1.3, 6.4), (15.6, 15, 0), OstrinYellow);
        foreach (var (x, z, seed) in new[] { (-12.4, 9.0, 2), (12.6, 12, 5), (-14, -3, 4), (13.4, -2, 7) }) f.At((x, heightAt(x, z), z),
            () => Gatherings.Picnic(f, seed), yaw: seed * 30);
        Grass(f, heightAt);
        var dice = new Dice(30);
        for (int i = 0; i < 90; i++)
        {
            double x = dice.Between(-19, 19), z = dice.Between(-21, 19);
            if (Math.Abs(x - WayAt(z)) < 2 || Math.Abs(x) < 5 && z < -6) continue;
            f.At((x, heightAt(x, z) - 0.03, z), () =>
                Undergrowth.Bush(f, dice.Next(99), 0.8, 0.34, f.Coarse ? 2 : 9,
                dice.Pick(FlowerWhite, FlowerGold, BlossomPale, GrassBlade)));
        }
    }

    /// <summary>As long as next door, with poppies in it, and rocks to climb on.</summary>
    private static void Grass(Form f, Func<double, double, double> heightAt)
    {
        var dice = new Dice(31);
        for (int i = 0; i < (f.Coarse ? 160 : 1500); i++)
        {
            double x = dice.Between(-19.6, 19.6), z = dice.Between(-21.6, 20);
            if (Math.Abs(x - WayAt(z)) < 1.5 || Math.Abs(x) < 4.4 && z < -6.6) continue;
            f.At((x, heightAt(x, z) - 0.05, z), () => Undergrowth.Tuft(f, i, 0.24, 9, i % 12 == 0 ? FlowerGold : GrassBlade), scale: 1.5);
        }
        foreach (var (x, z, size) in new[] { (-8.0, 8.0, 1.5), (-9.2, 9, 0.9), (9.6, 1.2, 1.7), (10.8, 2.4, 0.8), (-10.4, -7, 1.2) })
            f.At((x, heightAt(x, z) - 0.15, z), () => Undergrowth.Lump(f, (int)(x * 3), Limestone, sharp: true), yaw: x * 40, scale: size);
    }

    private static void Kite(Form f, Point hand, Point high, Finish paint)
    {
        f.Use(FrameWhite).Beam(hand, high, 0.015);
        f.At(high, () => f.Use(paint.On(SurfaceKind.Cloth)).Side(0, 0.02, 0, (0, -1), (0.65, 0.25), (0, 0.85), (-0.65, 0.25))
            .Use(CraneBlue.On(SurfaceKind.Cloth))
            .Side(0.021, 0.03, 0, (0, -1), (0.65, 0.25), (0, 0.25)).Use(FrameWhite).Beam((0, -1, 0), (0.4, -2.6, 0.2), 0.05), yaw: 10);
    }

    private static void Foot(Form f)
    {
        f.Use(Clinker).Block((-24.4, -0.1, 20.6), (24.4, 0.05, 23));
        foreach (double x in new[] { -18, -9, 9, 18 }) f.At((x, 0.05, 20.4), () => Lights.Lantern(f));
        foreach (var (x, seed) in new[] { (-14.0, 4), (-5, 1), (13, 8) }) f.At((x, 0.05, 21.2), () => Gatherings.OnBench(f, seed));
        f.At((5, 0, 20.2), () => Boards.OnPosts(f, ShopGreen, 4.2, "THE HILL", "BIGGER AS RESOLVED 4:1"), yaw: -6);
        f.At((-20.6, 0, 19.4), () => Gardening.Border(f, 9.6, 1.3, 3)).At((10, 0, 19.4), () => Gardening.Border(f, 10.6, 1.3, 8));
        f.At((-17, 0.05, 22.2), () => Figures.Walk(f, 3), yaw: 90).At((3, 0.05, 22.4), () => Figures.Walk(f, 8), yaw: -90)
            .At((2.2, 0.05, 22.2), () => LittleThings.Dog(f, ShopBrown), yaw: -90);
    }
}
