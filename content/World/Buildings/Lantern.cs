using Kr.Content.Cargo;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>
/// The concert hall at the head of the boulevard: a paper lantern of glass, thirty metres high, in a park with a lake. The street lies
/// towards +z.
/// </summary>
internal static class Lantern
{
    /// <summary>Height of a ring of glass, and where the crown stands.</summary>
    public const double Tier = 4.5, Top = Foot + 6 * Tier;

    /// <summary>The hall stands on steps.</summary>
    private const double Foot = 0.9;

    private const int Ribs = 24;

    /// <summary>Metres by which the ribs stand out from the glass: they throw shadows on it.</summary>
    private const double RibsOut = 0.35;

    /// <summary>Metres from the middle to the glass, ring by ring: it swells like a lantern.</summary>
    private static readonly double[] reach = [14.5, 17.2, 18.4, 17.6, 15, 11];

    /// <summary>Panes like oiled paper, a colour for each ring from below. They shine after dark only.</summary>
    private static readonly Finish[] paper =
    [
        new(0xC08A48, SurfaceKind.Sign, 0.3), new(0x94502E, SurfaceKind.Sign, 0.18), new(0xA8683A, SurfaceKind.Sign, 0.22),
        new(0xB67C3C, SurfaceKind.Sign, 0.27), new(0xCFA66A, SurfaceKind.Sign, 0.36), new(0xC08A48, SurfaceKind.Sign, 0.3),
    ];

    private static readonly Finish wood = Larch, steel = FrameBronze, gold = SignGold;

    public static void Plinth(Form f)
    {
        for (int step = 0; step < 3; step++)
            f.Use(Limestone).Cylinder((0, -0.3, 0), (0, 0.3 * (step + 1), 0), 23 - step * 0.8, 48, 0.02);
        for (int way = 0; way < 4; way++) f.At((0, 0, 0), () => f.Solid((-8, 0, -19.5), (8, Foot, 19.5)), yaw: way * 45);
    }

    /// <summary>Curved ribs, before there is any glass.</summary>
    /// <param name="tiers">How many rings high.</param>
    public static void Frame(Form f, int tiers)
    {
        for (int rib = 0; rib < Ribs; rib++)
            f.At((0, 0, 0), () =>
            {
                for (int i = 0; i < tiers; i++)
                    f.Use(steel).Beam((ReachAt(i) + RibsOut, HeightOf(i), 0), (ReachAt(i + 1) + RibsOut, HeightOf(i + 1), 0), 0.3, 0.8);
            }, yaw: rib * 360.0 / Ribs);
        for (int i = 0; i <= tiers; i++) Ring(f, i);
    }

    /// <summary>The hall inside, a body of wood like that of a cello.</summary>
    public static void Heart(Form f)
    {
        f.Use(wood).Lathe((0, Foot, 0), (0, 20, 0), f.Coarse ? 12 : 32, (0, 8.5), (3, 9.6), (9, 9.9), (14, 8.8), (17.5, 6.2), (18.6, 0));
        f.Solid((-8, Foot, -8), (8, 18, 8));
        f.Use(WindowLit);
        for (int i = 0; i < 8; i++) f.At((0, 0, 0), () => f.Block((9.55, Foot, -0.9), (9.75, Foot + 3.2, 0.9)), yaw: i * 45 + 22.5);
    }

    public static void Finished(Form f)
    {
        Plinth(f);
        for (int step = 0; step < 3; step++) // a line of light below the edge of each step
            f.Use(Bulb).Cylinder((0, 0.3 * step + 0.2, 0), (0, 0.3 * step + 0.25, 0), 23.03 - step * 0.8, 48, 0);
        Heart(f);
        Frame(f, reach.Length);
        for (int tier = 0; tier < reach.Length; tier++) Glass(f, tier);
        for (int tier = 1; tier < reach.Length; tier++) Gallery(f, tier);
        foreach (int tier in new[] { 1, 3, 5 })
            for (int i = 0; i < 6; i++)
            {
                (double sin, double cos) = Math.SinCos(i * Math.Tau / 6);
                double out1 = ReachAt(tier) - 2.4;
                f.Use(Bulb).Box((out1 * cos - 0.2, HeightOf(tier) + 1, out1 * sin - 0.2),
                    (out1 * cos + 0.2, HeightOf(tier) + 1.4, out1 * sin + 0.2), 0.05)
                    .Light((out1 * cos, HeightOf(tier) + 1, out1 * sin));
            }
        f.Use(Copper).Cone((0, Top, 0), (0, Top + 1.2, 0), ReachAt(reach.Length), 2.4, Ribs, 0).Put(Goods.Crown, (0, Top + 1.2, 0))
            .Use(Bulb).Cylinder((0, Top + 1.3, 0), (0, Top + 3.6, 0), 0.5, 12, 0.1);
        Doors(f);
    }

    /// <summary>Lake, lime trees and lamps. The hall stands in the middle of it.</summary>
    public static void Park(Form f, double width, double depth)
    {
        double w = width / 2, d = depth / 2;
        f.Use(Flagstones).Block((-5, -0.2, 18), (5, 0.06, d)).Cylinder((0, -0.2, 0), (0, 0.05, 0), 27, 48, 0);
        f.At((-32, 0, -22), () => Lake(f));
        for (double z = 26; z < d - 2; z += 7)
            foreach (double x in new[] { -9, 9 })
            {
                bool hidesTheSeedling = x > 0 && z < 44;
                if (z > 34 && !hidesTheSeedling) Sites.Grounds.Tree(f, (x * 2.2, 0, z), 6);
                f.At((x * 0.72, 0.06, z + 3.5), () => TestTrack.Props.StreetLamp(f), yaw: x > 0 ? -90 : 90).Light((x * 0.55, 5.9, z + 3.5));
            }
        foreach (double x in new[] { -5.8, 5.8 })
            for (double z = 30; z < d - 4; z += 14) f.At((x, 0.06, z), () => Furniture.Bench(f), yaw: x > 0 ? -90 : 90);
        var dice = new Dice(37);
        for (int i = 0; i < 34; i++)
        {
            double turn = dice.Between(0, Math.Tau), far = dice.Between(33, 56), x = far * Math.Cos(turn), z = far * Math.Sin(turn);
            bool hidesTheHall = z > 12 && Math.Abs(x) < 30;
            if (Math.Abs(x) > w - 3 || Math.Abs(z) > d - 3 || hidesTheHall || x < -12 && z < -4) continue;
            Sites.Grounds.Tree(f, (x, 0, z), dice.Between(5, 9));
        }
        for (int i = 0; i < 28; i++)
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / 28);
            if (Math.Abs(cos) < 0.35 && sin > 0) continue; // the way in
            Sites.Grounds.Bush(f, (29 * cos, 0, 29 * sin), 1.1 + i % 3 * 0.3, i % 2 == 0 ? BlossomPale : LeafLime);
        }
    }

    /// <summary>The last hole: a seedling, and the bench from which one sees it.</summary>
    public static void Seedling(Form f) => f.At((20, 0, 34), () =>
    {
        f.Put("Tree_Cargo", (0, Saplings.PLANTED, 0)).At((0, 0, 2.6), () => Furniture.Bench(f), yaw: 180)
            .At((-1.6, 0, 1.2), () => Lights.Lantern(f));
        f.Use(WoodPale).SolidBlock((1, -0.2, -0.05), (1.08, 0.9, 0.03)).Use(FrameWhite).Block((0.7, 0.6, 0.03), (1.4, 0.95, 0.06))
            .Use(ShopGreen)
            .Words("WALNUT", (1.05, 0.78, 0.07), 0.14, 0.6);
    });

    private static void Lake(Form f)
    {
        const int Points = 84;
        Flat[] shore = [.. Enumerable.Range(0, Points).Select(i =>
        {
            double turn = i * Math.Tau / Points;
            (double sin, double cos) = Math.SinCos(-turn);
            double far = 1 + 0.1 * Math.Sin(5 * turn) + 0.06 * Math.Cos(3 * turn);
            return (Flat)(19 * far * cos, 15 * far * sin);
        })];
        f.Use(Limestone).Top(-0.2, 0.12, 0, Contour.Shrink(-0.6, shore)).Use(Window).Top(0, 0.15, 0, shore);
        for (int i = 0; i < 8; i++) // the hall stands where the ninth would be
        {
            Flat p = shore[i * 9];
            Sites.Grounds.Bush(f, (p.X * 1.1, 0, p.Y * 1.1), 1.2 + i % 3 * 0.4, i % 2 == 0 ? LeafWillow : GrassDry);
        }
    }

    private static double ReachAt(int ring) =>
        ring == 0 ? reach[0] - 1.6 : ring == reach.Length ? reach[^1] - 3.4 : (reach[ring - 1] + reach[ring]) / 2;

    private static double HeightOf(int ring) => Foot + ring * Tier;

    /// <summary>A band of bronze with a thin golden edge that shines at night.</summary>
    private static void Ring(Form f, int ring)
    {
        double r = ReachAt(ring) + 0.25, y = HeightOf(ring);
        for (int i = 0; i < Ribs; i++)
            f.At((0, y, 0), () =>
            {
                double half = r * Math.Tan(Math.PI / Ribs) + 0.02;
                f.Use(steel).Block((r - 0.4, -0.16, -half), (r, 0.12, half)).Use(gold).Block((r, -0.03, -half), (r + 0.04, 0.03, half));
            }, yaw: (i + 0.5) * 360.0 / Ribs);
    }

    /// <summary>Round the hall on every storey, warmly lit: guests look out over the lake from here.</summary>
    private static void Gallery(Form f, int tier)
    {
        const double Deep = 3.6;
        double edge = ReachAt(tier) - 0.1, wall = Math.Min(edge, ReachAt(tier + 1)) - Deep, y = HeightOf(tier);
        f.Use(glowing.Lighter(-30))
            .Lathe((0, y - 0.14, 0), (0, y + 1, 0), Ribs, (0, wall - 0.5), (0, edge), (0.2, edge), (0.2, wall - 0.5)).Use(glowing)
            .Cylinder((0, y, 0), (0, y + Tier, 0), wall, Ribs, 0);
        for (int i = 0; i < Ribs; i++)
            f.At((0, y + 0.06, 0), () =>
            {
                bool hasDoor = i % 3 == 1;
                f.Use(hasDoor ? WoodDark : wood).Box((wall - 0.1, 0, -0.55), (wall + 0.06, 2.3, hasDoor ? 0.55 : -0.4), 0);
                double half = (edge - 0.3) * Math.Tan(Math.PI / Ribs);
                f.Use(gold).Beam((edge - 0.3, 1, -half), (edge - 0.3, 1, half), 0.05);
                bool hasGuest = (i * 5 + tier * 3) % 7 < 4;
                if (hasGuest) f.At((edge - 0.8, 0, 0.3 - i % 3 * 0.4), () => Figures.Stand(f, i * 3 + tier), yaw: 50 + i % 5 * 20);
            }, yaw: (i + 0.5) * 360.0 / Ribs);
    }

    /// <summary>Metres from a gallery's floor to the paper over it.</summary>
    private const double Open = 2.5;

    /// <summary>The wall behind the guests.</summary>
    private static readonly Finish glowing = new(0xC9904A, SurfaceKind.Sign, 0.2);

    /// <summary>Panes between the ribs.</summary>
    private static void Glass(Form f, int tier)
    {
        double low = ReachAt(tier), high = ReachAt(tier + 1), y = HeightOf(tier);
        for (int i = 0; i < Ribs; i++)
        {
            bool isDoor = tier == 0 && (i + Ribs / 4) % Ribs is 0 or 23;
            if (isDoor) continue;
            int pane = i;
            f.At((0, y, 0), () =>
            {
                double half = Math.Tan(Math.PI / Ribs), foot = low * half, head = high * half;
                // Shades of paper above; below them one looks into the galleries.
                double share = tier == 0 ? 0 : Open / Tier, middle = double.Lerp(low, high, share), waist = double.Lerp(foot, head, share);
                Point a = (middle, Math.Max(0.12, share * Tier), waist), b = (middle, Math.Max(0.12, share * Tier), -waist),
                    c = (high, Tier - 0.16, -head), d = (high, Tier - 0.16, head);
                f.Use(paper[tier].Lighter(pane * 5 % 4 * 4 - 6)).Pane(a, b, c, d).Pane(b, a, d, c);
            }, yaw: (i + 0.5) * 360.0 / Ribs);
        }
    }

    private static void Doors(Form f) => f.At((0, Foot, ReachAt(0) + 0.4), () =>
    {
        f.Use(steel).Block((-2.6, 0, -1.2), (-2.2, 4.2, 0.6)).Block((2.2, 0, -1.2), (2.6, 4.2, 0.6))
            .Block((-2.6, 3.8, -1.2), (2.6, 4.3, 1.4));
        // Before them a canopy like a fan, and a red carpet down the steps.
        for (int i = -4; i <= 4; i++)
            f.Use(i % 2 == 0 ? Copper : gold.On(SurfaceKind.Chrome) with { Glow = 0 })
                .Pane((i * 1.1 - 0.55, 5.6, 7.6), (i * 1.1 + 0.55, 5.6, 7.6), (i * 0.62 + 0.31, 4.4, 0), (i * 0.62 - 0.31, 4.4, 0))
                .Use(wood).Pane((i * 1.1 + 0.55, 5.55, 7.6), (i * 1.1 - 0.55, 5.55, 7.6), (i * 0.62 - 0.31, 4.35, 0), (i * 0.62 + 0.31,
                4.35, 0));
        foreach (double x in new[] { -4.6, 4.6 }) f.Use(steel).SolidBlock((x - 0.14, -Foot, 6.9), (x + 0.14, 5.4, 7.2));
        f.Use(Bulb).Block((-5, 5.35, 7.5), (5, 5.45, 7.6)).Light((-2.6, 5, 5)).Light((2.6, 5, 5));
        f.Use(ShopRed.On(SurfaceKind.Cloth)).Block((-1.5, -0.1, 0), (1.5, 0.03, 6.2)).Block((-1.5, -Foot, 6), (1.5, 0.1 - Foot, 12));
        f.Use(wood).Block((-2.2, 0, -0.4), (-0.05, 3.6, -0.3)).Block((0.05, 0, -0.4), (2.2, 3.6, -0.3)).Use(gold)
            .Words("LANTERN", (0, 4.06, 1.42), 0.34, 4.6);
    });
}
