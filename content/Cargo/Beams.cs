/*
 * Draws beams and columns out of plain blocks. Kinds pairs each row with a shape method, which
 * gets the good back when it is built and reads its sizes from there. Steel is a maker of such
 * methods: it keeps the paint, and so serves two rows. The shapes are centred on the origin with
 * their underside at height 0, and leave out small parts when the form is coarse.
 */
using Kr.Content.Cargo;
using Kr.Sound;
using static Kr.Content.Modelling.Paints;
using static Kr.KrEVOStage;
using static Kr.MachineSystem.KrMachineCategoryRank;

[assembly: Cargo<Beams>]

namespace Kr.Content.Cargo;

/// <summary>Single beams and columns.</summary>
public sealed class Beams : CargoFamily
{
    public override Good[] Kinds { get; } =
    [
        new("Wood_03", 0.4, 0.6, 6.4, GluedBeam) { Price = 1800, Rank = Rank2, Tonnes = 0.8f },
        new(Goods.Column, 0.5, 3.5, 0.5, SteelColumn)
        {
            Price = 3200, Seller = KrLocationType.SteelFactory, Stage = EVO2, Rank = Rank2, Tonnes = 0.6f, Sound = SoundMaterial.Metal,
            IsUpright = true,
        },
        new(Goods.MainBeam, 0.4, 0.7, 12, Steel(Primer))
        {
            Price = 6500, Seller = KrLocationType.SteelFactory, Stage = EVO2, Rank = Rank3, Tonnes = 3, Sound = SoundMaterial.Metal,
        },
        new(Goods.Girder, 0.8, 1.1, 13, Steel(CraneBlue)) { Rank = Rank3, Tonnes = 7, Sound = SoundMaterial.Metal },
    ];

    private static void GluedBeam(Form f, Good g)
    {
        const int Boards = 10;
        double length = g.Length / 2;
        double width = g.Width / 2;
        f.Use(WoodPale);
        foreach (double x in new[] { -0.6 * length, 0.6 * length }) f.Block((x - 0.06, 0, -width), (x + 0.06, 0.08, width));
        for (int i = 0; i < Boards; i++)
        {
            // The boards share the height above the two bearers: at 0.6 m high, (0.6 - 0.08) / 10
            // makes each 0.052 thick.
            double low = 0.08 + i * (g.Height - 0.08) / Boards;
            double high = low + (g.Height - 0.08) / Boards;
            // The remainder scatters the shades without chance: -4, 7, 1, 12 and so on, the same
            // at each build.
            f.Use(Timber.Lighter(i * 11 % 17 - 4)).Block((-length, low, 0.06 - width), (length, high, width - 0.06));
        }
        if (f.Coarse) return;
        // The caps stand out a few millimetres from the wood, so that their faces don't coincide
        // with it and flicker.
        foreach (int end in new[] { -1, 1 })
            f.Use(ShopGreen)
                .Block((end * (length + 0.003), 0.077, 0.055 - width), (end * (length - 0.12), g.Height + 0.004, width - 0.055));
    }

    /// <summary>Its end plates make it stand.</summary>
    private static void SteelColumn(Form f, Good g)
    {
        double half = g.Width / 2;
        f.Use(Primer).Block((-0.015, 0.03, -0.17), (0.015, g.Height - 0.03, 0.17));
        f.BothSides(() => f.Block((-0.17, 0.03, 0.17), (0.17, g.Height - 0.03, 0.2)));
        f.Block((-half, 0, -half), (half, 0.03, half));
        f.Block((-half, g.Height - 0.03, -half), (half, g.Height, half));
        if (f.Coarse) return;
        // The bolts sit at 0.21, between the flange's edge at 0.17 and the plate's at 0.25.
        foreach (int x in new[] { -1, 1 })
            f.Use(BareSteel).BothSides(() => f.Cylinder((x * 0.21, 0.03, 0.21), (x * 0.21, 0.07, 0.21), 0.02, 6, 0));
    }

    /// <summary>Two flanges, a web between them, and ribs that keep it from bending.</summary>
    private static Action<Form, Good> Steel(Finish paint) => (f, g) =>
    {
        const int Ribs = 7;
        const double Flange = 0.04;
        double length = g.Length / 2;
        double width = g.Width / 2;
        f.Use(paint).Block((-length, 0, -width), (length, Flange, width));
        f.Block((-length, g.Height - Flange, -width), (length, g.Height, width));
        f.Block((-length, Flange, -0.02), (length, g.Height - Flange, 0.02));
        for (int i = 0; i < Ribs && !f.Coarse; i++)
        {
            // A rib's own 0.03 comes off the length first, so the last ends flush: at 12 m the
            // first starts at -6 and the seventh at 5.97.
            double x = i * (g.Length - 0.03) / (Ribs - 1) - length;
            f.Block((x, Flange, 0.01 - width), (x + 0.03, g.Height - Flange, width - 0.01));
        }
    };
}
