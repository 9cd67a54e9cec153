/*
 * Defines the upright goods and a trench box, and draws each one from its width, height and
 * length. An entry in Kinds joins those sizes and the trade data to a method that builds the shape
 * in a Form, with x along the length, y up from the ground and z across the width. Wall cuts a
 * length into bays and passes each to Bay or TimberBay, while the other goods are drawn by a
 * single method. A paint chosen with Use holds until the next Use, so the order of calls decides
 * the colours.
 */
using Kr.Content.Cargo;
using Kr.Sound;
using static Kr.Content.Modelling.Paints;
using static Kr.KrEVOStage;
using static Kr.MachineSystem.KrMachineCategoryRank;

[assembly: Cargo<Panels>]

namespace Kr.Content.Cargo;

/// <summary>Walls and other upright things.</summary>
public sealed class Panels : CargoFamily
{
    public override Good[] Kinds { get; } =
    [
        new(Goods.Truss, 0.3, 2.3, 6.4, RoofTruss) { Price = 1700, Rank = Rank2, Tonnes = 0.3f, IsUpright = true },
        new(Goods.TimberWall, 0.3, 2.7, 5, static (f, g) => Wall(f, g.Length, g.Height, isTimber: true))
        {
            Price = 2600, Rank = Rank2, Tonnes = 0.9f, IsUpright = true,
        },
        new(Goods.PrecastWall, 0.3, 2.7, 5, static (f, g) => Wall(f, g.Length, g.Height, isTimber: false))
        {
            Price = 3800, Seller = KrLocationType.SteelFactory, Stage = EVO2, Rank = Rank2, Tonnes = 6, Sound = SoundMaterial.Rock,
            IsUpright = true,
        },
        new(Goods.GlassFront, 0.3, 3.3, 3.8, Glazed)
        {
            Price = 9000, Seller = KrLocationType.SteelFactory, Stage = EVO3, Rank = Rank2, Tonnes = 1.2f, Sound = SoundMaterial.Metal,
            IsUpright = true,
        },
        new("Shoringpanel_01", 2.2, 2.3, 2.5, TrenchBox)
        {
            Price = 3000, Seller = KrLocationType.SteelFactory, Stage = EVO2, Rank = Rank2, Tonnes = 1.8f, Sound = SoundMaterial.Metal,
        },
    ];

    /// <summary>Has a window every 2.5 m, as finished houses do. The outside looks along +z.</summary>
    public static void Wall(Form f, double length, double height, bool isTimber)
    {
        // Rounds to whole bays, but never to none: 5 m gives 2 bays of 2.5 m, with their middles
        // at -1.25 and 1.25.
        int bays = Math.Max(1, (int)Math.Round(length / 2.5));
        double step = length / bays;
        for (int i = 0; i < bays; i++)
            f.At(((i + 0.5) * step - length / 2, 0, 0), () =>
            {
                // The 4 mm taken off each side leave a joint of 8 mm between neighbours.
                if (isTimber) TimberBay(f, step / 2 - 0.004, height);
                else Bay(f.Use(RawConcrete), step / 2 - 0.004, height, back: -0.15);
            });
    }

    /// <summary>A piece of wall round a window.</summary>
    private static void Bay(Form f, double half, double height, double back)
    {
        // Two piers, then the parts below 0.9 m and above 2.35 m, leave a window 1.06 m wide and
        // 1.45 m high. This needs half above 0.53 and height above 2.35, or the corners of a block
        // change places.
        f.Block((-half, 0, back), (-0.53, height, 0.15)).Block((0.53, 0, back), (half, height, 0.15));
        f.Block((-0.53, 0, back), (0.53, 0.9, 0.15)).Block((-0.53, 2.35, back), (0.53, height, 0.15));
    }

    /// <summary>Boards on a frame of studs.</summary>
    private static void TimberBay(Form f, double half, double height)
    {
        const double Back = 0.06;
        Bay(f.Use(Timber), half, height, Back);
        if (f.Coarse) return;
        f.Use(Timber.Lighter(16));
        // Studs and rails are 0.08 m wide and end just at the window: -0.61 + 0.08 = -0.53, and
        // 0.82 + 0.08 = 0.9. Move them together with the opening in Bay.
        foreach (double x in new[] { -half, -0.61, 0.53, half - 0.08 }) f.Block((x, 0.08, -0.15), (x + 0.08, height - 0.08, Back));
        foreach (double y in new[] { 0, 0.82, 2.35, height - 0.08 }) f.Block((-half, y, -0.15), (half, y + 0.08, Back));
        f.Use(Larch);
        foreach (double x in new[] { -half + 0.1, -0.66, 0.6, half - 0.16 }) f.Ledge(x, 0, x + 0.06, height, 0.17, 0.15);
    }

    private static void RoofTruss(Form f, Good g)
    {
        double length = g.Length / 2 - 0.05;
        double height = g.Height - 0.1;
        f.Use(Timber).Block((-length, 0, -0.05), (length, 0.16, 0.05));
        foreach (int side in new[] { -1, 1 })
        {
            f.Beam((side * length, 0.08, 0), (0, height, 0), 0.1, 0.18);
            f.Beam((side * length / 3, 0.1, 0), (0, height - 0.05, 0), 0.07, 0.1);
            // This strut meets the rafter near its middle: with a height of 2.2 it ends at 1.1,
            // where the rafter's axis is at 1.14.
            f.Beam((side * length / 3, 0.1, 0), (side * length / 2, height / 2, 0), 0.07, 0.1);
        }
    }

    private static void Glazed(Form f, Good g)
    {
        double length = g.Length / 2;
        // The pane ends 0.05 m inside the outline and the frame is 0.08 m wide, so the frame
        // covers its edges.
        f.Use(PaneBlue.On(SurfaceKind.Chrome).Lighter(-20)).Block((0.05 - length, 0.05, -0.03), (length - 0.05, g.Height - 0.05, 0.03));
        f.Use(FrameSilver);
        foreach (double x in new[] { -length, -0.04, length - 0.08 }) f.Block((x, 0, -0.15), (x + 0.08, g.Height, 0.15));
        foreach (double y in new[] { 0, 0.7, g.Height - 0.08 }) f.Block((-length, y, -0.08), (length, y + 0.08, 0.08));
    }

    /// <summary>Two steel plates and the struts that keep the sides of a trench apart.</summary>
    private static void TrenchBox(Form f, Good g)
    {
        const double Thick = 0.1;
        double length = g.Length / 2;
        double width = g.Width / 2;
        f.BothSides(() =>
        {
            f.Use(OstrinYellow).Block((-length, 0, width - Thick), (length, g.Height, width - 0.02));
            // Leaves only this lambda: the struts below are drawn in the coarse form too.
            if (f.Coarse) return;
            f.Use(OstrinYellow.Lighter(-16));
            for (int i = 0; i <= 4; i++)
            {
                double y = i * (g.Height - 0.1) / 4;
                f.Ledge(-length, y, length, y + 0.1, width, width - 0.02);
            }
            // Stands 2 mm further out than the ribs it crosses, so that their faces do not lie in
            // one plane.
            foreach (double x in new[] { -length, length - 0.12 }) f.Ledge(x, 0, x + 0.12, g.Height, width + 0.002, width - 0.02);
        });
        foreach (double x in new[] { 0.35 - length, length - 0.35 })
            foreach (double y in new[] { 0.6, g.Height - 0.35 })
            {
                // The struts run from plate to plate, so they are drawn once, outside BothSides.
                f.Use(WornSteel).Cylinder((x, y, Thick - width), (x, y, width - Thick), 0.05, 10, 0);
                f.Use(DrovikRed).Cylinder((x, y, -0.3), (x, y, 0.3), 0.065, 10);
            }
    }
}
