using Kr.Content.World.Buildings;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>What stands only while a building goes up.</summary>
internal static class Falsework
{
    /// <summary>Boards on pegs outside the corners of a pit, with a cord between them.</summary>
    public static void Pegs(Form f, Flat[] pit) => f.Around(pit, (length, _) =>
    {
        foreach (double x in new[] { -0.8, 0.8, length - 0.8 }) f.Use(Timber).Block((x - 0.04, -0.2, 0.76), (x + 0.04, 0.9, 0.84));
        f.Use(ConeOrange).Block((-0.9, 0.62, 0.84), (0.9, 0.76, 0.87)).Block((length - 0.9, 0.62, 0.84), (length + 0.9, 0.76, 0.87))
            .Block((-0.8, 0.76, -0.01), (length + 0.8, 0.78, 0.01));
    });

    /// <summary>Boards round what is to be poured, propped from outside, and a mat of bars within.</summary>
    public static void Shutter(Form f, Flat[] pour, double depth)
    {
        f.Around(pour, (length, _) =>
        {
            f.Use(Shuttering).SolidBlock((-0.06, -depth, 0), (length, 0.15, 0.06)).Use(Timber).Ledge(0, -0.08, length, 0.02, 0.14, 0.06);
            for (double x = 0.3; x < length && !f.Coarse; x += 1.25)
                f.Ledge(x, -depth, x + 0.08, 0.25, 0.16, 0.06).Beam((x + 0.04, 0, 0.16), (x + 0.04, -depth, 0.9), 0.06);
        });
        if (f.Coarse) return;
        double w = pour[1].X - 0.1, d = pour[1].Y - 0.1;
        foreach (double x in Methods.Spread(2 * w, 0.45)) f.Use(Rust).Beam((x, -0.15, -d), (x, -0.15, d), 0.03);
        foreach (double z in Methods.Spread(2 * d, 0.45)) f.Beam((-w, -0.12, z), (w, -0.12, z), 0.03);
    }

    /// <summary>A scaffold round a house, with its highest deck a little below `height`.</summary>
    public static void Scaffold(Form f, Building b, double height) => f.Around(Form.Oblong(b.Width + 2.7, b.Depth + 2.7), (length, side) =>
    {
        double top = height - 0.65, bar = f.Coarse ? 0.06 : 0.05;
        double[] xs = [.. Methods.Spread(length, 2.5).Select(x => x + length / 2)];
        foreach (double x in xs[..^1])
            f.Use(Galvanised).Beam((x, 0, 0), (x, top + 1.1, 0), bar)
                .Beam((Math.Max(x, 0.75), 0, -0.75), (Math.Max(x, 0.75), top, -0.75), bar);
        for (double y = top; y > 1; y -= 2)
        {
            f.Use(WoodPale).Block((0, y - 0.05, -0.75), (length - 0.75, y, 0)).Use(DrovikRed).Block((0, y, -0.03), (length, y + 0.15, 0));
            f.Use(Galvanised).Beam((0, y + 1, 0), (length, y + 1, 0), bar).Beam((xs[1], Math.Max(0, y - 2), 0.04), (xs[2], y, 0.04), bar);
            if (!f.Coarse) f.Beam((0, y + 0.55, 0), (length, y + 0.55, 0), 0.035);
        }
    });

    /// <summary>The bare walls of one floor, with a window every 2.5 m, on a floor or a slab at y.</summary>
    public static void Walls(Form f, Building b, double y, double height) => f.Around(b.Footprint, (length, _) =>
    {
        f.Use(RawConcrete).Block((-0.3, 0, 0), (0, height, 0.3)).Solid((0, 0, 0), (length, height, 0.3));
        f.At((length / 2, 0, 0.15), () => Cargo.Goods.Wall(f, length, height, isTimber: false));
    }, y);

    /// <summary>A bare floor of a tower.</summary>
    public static void Deck(Form f, Building b, double y, bool hasRail)
    {
        f.Use(RawConcrete).SolidBlock((0.1 - b.Width / 2, y - 0.28, 0.1 - b.Depth / 2), (b.Width / 2 - 0.1, y, b.Depth / 2 - 0.1));
        if (hasRail) f.Around(Form.Oblong(b.Width - 0.3, b.Depth - 0.3), (length, _) => Industry.Railing(f.Use(ConeOrange), length), y);
    }

    /// <summary>The shaft of the lifts, with the form that climbs on it.</summary>
    public static void Core(Form f, double height) =>
        f.Use(RawConcrete).SolidBlock((-3, 0, -3), (3, height - 0.3, 3)).Around(Form.Oblong(6, 6), (length, _) =>
        {
            f.Use(Shuttering).Block((-0.2, -2.4, 0), (length, 0, 0.2)).Use(DrovikRed).Ledge(-0.3, -0.7, length + 0.3, -0.55, 0.3)
                .Ledge(-0.3, -1.9, length + 0.3, -1.75, 0.3);
            for (double x = 0.2; x < length && !f.Coarse; x += 0.5) f.Use(Rust).Beam((x, -0.3, -0.15), (x, 1.1, -0.15), 0.035);
        }, height);

    /// <summary>Length of a panel of a fence, and its names in the stock: with a sheet and without.</summary>
    private const double Panel = 3.4;

    public const string MESH_FENCE = "MeshFence", SHEET_FENCE = "SheetFence";

    /// <summary>Loose panels on concrete feet along x, which a machine pushes over; some carry a sheet.</summary>
    public static void Fence(Form f, double length, int seed)
    {
        int panels = Math.Max(1, (int)Math.Round(length / Panel));
        double step = length / panels;
        var dice = new Dice(seed);
        for (int i = 0; i < panels; i++)
        {
            string name = dice.Chance(0.22) ? SHEET_FENCE : MESH_FENCE;
            f.At((i * step, 0, 0), () => f.Loose(name, step / Panel), yaw: dice.Between(-1.5, 1.5));
        }
    }

    /// <summary>One of them.</summary>
    public static void BuildPanel(Form f, bool hasSheet)
    {
        const double End = Panel - 0.06;
        f.Use(RawConcrete).Block((-0.12, 0, -0.32), (0.12, 0.14, 0.32)).Use(Galvanised).Beam((0.06, 0.1, 0), (0.06, 2, 0), 0.04)
            .Beam((End, 0.1, 0), (End, 2, 0), 0.04)
            .Beam((0.06, 1.95, 0), (End, 1.95, 0), 0.035).Beam((0.06, 0.25, 0), (End, 0.25, 0), 0.035);
        for (double x = 0.2; x < End && !f.Coarse; x += 0.17) f.BothSides(() => f.Sheet(x, 0.25, x + 0.008, 1.95));
        if (hasSheet) f.Use(Netting).Block((0.1, 0.3, -0.025), (End - 0.04, 1.9, 0.025));
    }
}
