/*
 * Draws the buried goods, most of them by turning an outline round an axis. Kinds ties sizes and
 * trade data to a drawing method, which gets them back as a Good. In the outlines given to Lathe
 * the first number is the distance along the axis and the second the radius, so a hollow part goes
 * out along its outside and returns along its bore. Pipe and Duct lie along x with their axis one
 * radius above the ground; the manhole parts stand on y. Culvert is made of blocks, and
 * ManholeCone of rings because its top is off centre.
 */
using Kr.Content.Cargo;
using Kr.Sound;
using static Kr.Content.Modelling.Paints;
using static Kr.KrEVOStage;
using static Kr.MachineSystem.KrMachineCategoryRank;

[assembly: Cargo<Pipes>]

namespace Kr.Content.Cargo;

/// <summary>What lies in the ground: pipes, ducts and manholes.</summary>
public sealed class Pipes : CargoFamily
{
    public override Good[] Kinds { get; } =
    [
        new("PlasticCanal_Module_2m", 0.6, 0.6, 2, Duct) { Price = 600, Tonnes = 0.06f, Sound = SoundMaterial.Plastic },
        new("ConcreteCanal_Module_1m", 1, 1, 1, Pipe) { Price = 900, Tonnes = 0.7f, Sound = SoundMaterial.Rock },
        new("ConcreteCanal_Module_2m", 1.1, 1.1, 2, Pipe) { Price = 1600, Rank = Rank2, Tonnes = 1.6f, Sound = SoundMaterial.Rock },
        new("ConcreteCanal_Module_2_5m", 1.2, 1.2, 2.5, Pipe)
        {
            Price = 2200, Stage = EVO2, Rank = Rank2, Tonnes = 2.2f, Sound = SoundMaterial.Rock,
        },
        new("ConcreteCanal_Module_4_5m", 2.3, 2, 4.5, Culvert)
        {
            Price = 6000, Seller = KrLocationType.SteelFactory, Stage = EVO2, Rank = Rank3, Tonnes = 9, Sound = SoundMaterial.Rock,
        },
        new("ConcreteCanal_ManholeModule_01", 1.2, 1, 1.2, ManholeBase)
        {
            Price = 1500, Stage = EVO2, Rank = Rank2, Tonnes = 1.5f, Sound = SoundMaterial.Rock,
        },
        new("ConcreteCanal_ManholeModule_02", 1.2, 0.8, 1.2, ManholeRing)
        {
            Price = 900, Stage = EVO2, Rank = Rank2, Tonnes = 0.8f, Sound = SoundMaterial.Rock,
        },
        new("ConcreteCanal_ManholeModule_03", 1.2, 0.6, 1.2, ManholeCone)
        {
            Price = 1100, Stage = EVO2, Rank = Rank2, Tonnes = 0.7f, Sound = SoundMaterial.Rock,
        },
    ];

    /// <summary>Lies on its side, the wide end first.</summary>
    private static void Pipe(Form f, Good g)
    {
        const double Wall = 0.12;
        double r = g.Width / 2;
        // The outline ends at its first point, which closes the wall. For a width of 1 m the
        // socket has a radius of 0.5, the barrel 0.46, and the bore goes from 0.38 to 0.36.
        f.Use(Concrete).Lathe((-g.Length / 2, r, 0), (0, r, 0), 20,
            (0, r - Wall), (0, r), (0.25, r), (0.3, r - 0.04), (g.Length, r - 0.04), (g.Length, r - Wall - 0.02), (0, r - Wall));
    }

    /// <summary>Ribbed plastic, with a socket at one end.</summary>
    private static void Duct(Form f, Good g)
    {
        double r = g.Width / 2;
        double inner = r - 0.05;
        var outline = new List<Flat> { (0, inner), (0, r), (0.18, r), (0.19, r - 0.03) };
        // Each turn adds one rib 0.06 m long. The limit keeps the last one clear of the end, so
        // the outline never runs backwards: at 2 m it starts at 1.84 and ends at 1.90.
        for (double x = 0.24; x < g.Length - 0.08; x += 0.1)
        {
            outline.Add((x, r - 0.035));
            outline.Add((x + 0.01, r - 0.008));
            outline.Add((x + 0.05, r - 0.008));
            outline.Add((x + 0.06, r - 0.035));
        }
        outline.AddRange([(g.Length, r - 0.03), (g.Length, inner), (0, inner)]);
        f.Use(ShopGreen.Lighter(12)).Lathe((-g.Length / 2, r, 0), (0, r, 0), 20, [.. outline]);
    }

    /// <summary>A box for a brook to run through.</summary>
    private static void Culvert(Form f, Good g)
    {
        const double Wall = 0.25;
        double length = g.Length / 2;
        double width = g.Width / 2;
        f.Use(RawConcrete).Block((-length, 0, -width), (length, Wall, width))
            .Block((-length, g.Height - Wall, -width), (length, g.Height, width));
        f.BothSides(() =>
        {
            f.Block((-length, Wall, width - Wall), (length, g.Height - Wall, width));
            // The corners inside are filled.
            f.Front(-length, length, 0, (width - Wall, Wall), (width - Wall, Wall + 0.2), (width - Wall - 0.2, Wall));
            // Listed counterclockwise, with z to the right and y up, like the lower corner; keep
            // that order when changing points.
            f.Front(-length, length, 0, (width - Wall, g.Height - Wall), (width - Wall - 0.2, g.Height - Wall),
                (width - Wall, g.Height - Wall - 0.2));
        });
    }

    private static void ManholeBase(Form f, Good g)
    {
        const double Socket = 0.07;
        double end = g.Width / 2;
        double r = end - Socket;
        // Starts and ends on the axis, which gives a closed floor 0.2 m thick below a wall of 0.13
        // m.
        f.Use(Concrete).Lathe((0, 0, 0), (0, g.Height, 0), 24,
            (0, 0), (0, r), (g.Height - 0.06, r), (g.Height - 0.06, r - 0.05), (g.Height, r - 0.06), (g.Height, r - 0.13),
            (0.2, r - 0.13), (0.2, 0));
        // The sockets for the pipes that meet in it.
        foreach (int side in new[] { -1, 1 })
        {
            // Starts well inside the wall because the wall curves away: at a width of 1.2 m its
            // outside is at 0.53 in the middle but only at 0.44 beside the socket, and the socket
            // starts at 0.38.
            f.Use(Concrete).Lathe((side * (r - 0.15), 0.45, 0), (side * end, 0.45, 0), 20, (0, 0.3), (Socket + 0.15, 0.3),
                (Socket + 0.15, 0.24), (Socket + 0.1, 0.23));
            // Its radius is 5 mm more than the 0.23 where the socket's outline ends, so no gap
            // shows round it.
            f.Use(Rubber).Cylinder((side * (end - 0.06), 0.45, 0), (side * (end - 0.05), 0.45, 0), 0.235, 20, 0);
        }
    }

    private static void ManholeRing(Form f, Good g)
    {
        double r = g.Width / 2;
        f.Use(Concrete).Lathe((0, 0, 0), (0, g.Height, 0), 24,
            (0, r - 0.06), (0, r), (g.Height - 0.06, r), (g.Height - 0.06, r - 0.05), (g.Height, r - 0.06), (g.Height, r - 0.13),
            (0, r - 0.13), (0, r - 0.06));
        if (f.Coarse) return;
        // The rungs' ends lie at the wall's inner radius, but 0.15 m off the middle, where the
        // wall is nearer; so they sink about 2.5 cm into it. The heights are fixed and do not
        // follow g.Height.
        foreach (double y in new[] { 0.2, 0.5 })
            f.Use(ConeOrange).Tube(0.014, 0.03, (r - 0.13, y, -0.15), (r - 0.3, y, -0.15), (r - 0.3, y, 0.15), (r - 0.13, y, 0.15));
    }

    /// <summary>Narrows to the width of a lid; one side is straight, for the rungs.</summary>
    private static void ManholeCone(Form f, Good g)
    {
        const int Sides = 24;
        const double Opening = 0.31;
        const double Wall = 0.12;
        double r = g.Width / 2;
        // Moves the top until its outside is flush with the foot at +x: 0.17 + 0.31 + 0.12 = 0.6,
        // which is r. The bore is upright there as well, since 0.17 + 0.31 = 0.48 = r - Wall.
        double shift = r - Opening - Wall;
        Point[] Ring(double y, double radius, double x) =>
            [.. Enumerable.Range(0, Sides + 1)
                .Select(i => (Point)(x + radius * Math.Cos(i * Math.Tau / Sides), y, radius * Math.Sin(i * Math.Tau / Sides)))];
        // The rings go up the outside, across the rim and down the bore; another order would fold
        // the surface.
        f.Loft([Ring(0, r, 0), Ring(0.14, r, 0), Ring(g.Height, Opening + Wall, shift), Ring(g.Height, Opening, shift),
            Ring(0.1, r - Wall, 0)], static (_, _) => Concrete);
    }
}
