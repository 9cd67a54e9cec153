using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// Hedda's orchard with its new walnut. The street lies towards +z; the left of its front stays free, for there the first excavator waits.
/// </summary>
internal static class OrchardCorner
{
    public static void Build(Form f, Point walnut)
    {
        Grounds.Orchard(f);
        f.At(walnut, () =>
        {
            Gardening.Ring(f, 1.15, 2);
            Stakes(f);
        });
        Grounds.Tree(f, walnut, 3.6);
        f.At((walnut.X + 1.5, 0, walnut.Z + 0.9), () => LittleThings.WateringCan(f), yaw: 30);
        f.At((walnut.X - 1.9, 0, walnut.Z + 0.2), () => Figures.Stand(f, Figures.Hedda), yaw: 88);
        Table(f);
        for (int i = 0; i < 4; i++) f.At((6.6 + i % 2 * 0.25, 0, -7.4 + i * 1.1), () => Beehive(f, i), yaw: -70 + i * 7);
        f.At((8.6, 0, -3.4), () => Gardening.Border(f, 3.4, 0.9, 3), yaw: 90);
        Harvest(f);
        Gate(f);
    }

    /// <summary>Two stakes and a strap, until it can stand by itself.</summary>
    private static void Stakes(Form f)
    {
        foreach (double x in new[] { -0.45, 0.45 }) f.Use(WoodPale).Block((x - 0.035, 0, -0.035), (x + 0.035, 1.35, 0.035));
        f.Use(Strap).Beam((-0.45, 1.2, 0), (0.45, 1.2, 0), 0.03, 0.05);
    }

    /// <summary>Under lamps between two old trees: one guest and cake.</summary>
    private static void Table(Form f)
    {
        Gardening.Terrace(f, Flagstones, (4.4, 0, -0.6), 2, 1.2);
        f.At((4.4, 0.06, -0.6), () =>
        {
            LittleThings.PicnicTable(f);
            f.At((-0.5, 0, -0.72), () => Figures.Sit(f, 4)).At((0.5, 0, 0.72), () => Figures.Sit(f, 0), yaw: 180);
            f.At((0.5, 0.77, 0), () => Lights.Candle(f));
        });
        foreach (var (x, z) in new[] { (1.4, -3.4), (7.4, 2) }) f.At((x, 0, z), () => Lights.Post(f));
        Lights.Festoon(f, (1.4, 3.3, -3.4), (7.4, 3.3, 2), 0.7);
        Lights.Festoon(f, (1.4, 3.3, -3.4), (10.8, 3.2, -5.4), 0.8);
        Lights.Festoon(f, (7.4, 3.3, 2), (10.8, 3.2, -0.4), 0.4);
        Gardening.SteppingStones(f, (3.2, 0, 11), (3.6, 0, 2));
        f.At((2.2, 0, 4), () => LittleThings.Dog(f, ShopBrown), yaw: 200);
    }

    private static void Harvest(Form f)
    {
        f.At((-6, 0, -9.6), () => LittleThings.Ladder(f, 2.9)).At((-4.6, 0, -9.3), () => LittleThings.Crate(f, ShopRed), yaw: 12)
            .At((-4, 0, -9.5), () => LittleThings.Crate(f, Mustard), yaw: -20)
                .At((-4.3, 0.25, -9.4), () => LittleThings.Crate(f, ShopRed), yaw: 4);
        f.At((-2.7, 0, -8.6), () => LittleThings.Wheelbarrow(f, ShopGreen), yaw: 130);
        f.At((-7.4, 0, -8.4), () => Figures.Point(f, 10), yaw: 190);
    }

    private static void Gate(Form f)
    {
        const double Front = 11.9, Left = 2.1, Right = 4.3;
        f.At((Right, 0, Front), () => Props.PicketFence(f, 11.9 - Right))
            .At((3.2, 0, Front), () => Gardening.RoseArch(f, (Right - Left) / 2));
        f.At((5, 0, Front - 0.9), () => Gardening.Border(f, 6, 1, 9));
        f.At((1.4, 0, Front), () => LittleThings.Letterbox(f, ShopRed), yaw: 90).At((5.2, 0, 8.4), () => Lights.Low(f))
            .At((2.2, 0, 6.6), () => Lights.Low(f));
    }

    private static void Beehive(Form f, int number)
    {
        Finish[] colours = [ShopBlue, Mustard, WoodWhite, ShopRed];
        f.Use(WoodDark).Block((-0.26, 0, -0.2), (-0.2, 0.3, 0.24)).Block((0.2, 0, -0.2), (0.26, 0.3, 0.24));
        f.Use(colours[number]).SolidBlock((-0.26, 0.3, -0.24), (0.26, 0.62, 0.24)).Block((-0.26, 0.64, -0.24), (0.26, 0.92, 0.24));
        f.Use(OstrinBlack).Block((-0.14, 0.34, 0.22), (0.14, 0.37, 0.25)).Use(Zinc).Block((-0.31, 0.92, -0.29), (0.31, 0.98, 0.29));
    }
}
