/*
 * Draws long goods on cross timbers or on a pallet, and ties them. Pipes returns a shape that
 * works out from the good's size how many pipes fit, lays them in a square grid and has Pipe turn
 * each one; the boards and sheets take their shape from Pallets.Stack. Pallets.Straps ties the
 * pipes too, given a copy of the good whose height is that of the real pile.
 */
using Kr.Content.Cargo;
using Kr.Sound;
using static Kr.Content.Modelling.Paints;
using static Kr.KrEVOStage;
using static Kr.MachineSystem.KrMachineCategoryRank;

[assembly: Cargo<Bundles>]

namespace Kr.Content.Cargo;

/// <summary>Long things that are tied together.</summary>
public sealed class Bundles : CargoFamily
{
    /// <summary>Height of the timbers on which they lie.</summary>
    private const double Timbers = 0.1;

    /// <summary>From afar, a bundle of pipes whose radius is smaller looks like a block.</summary>
    private const double Thin = 0.05;

    public override Good[] Kinds { get; } =
    [
        new("Pallet_PVC_Pipes_01", 1, 0.8, 2.5, Pipes(PipeOrange, 0.115)) { Price = 1100, Tonnes = 0.2f, Sound = SoundMaterial.Plastic },
        new("Pallet_Pipe_01", 1, 0.7, 3.8, Pipes(Galvanised, 0.09))
        {
            Price = 3000, Seller = KrLocationType.SteelFactory, Stage = EVO2, Rank = Rank2, Tonnes = 1.6f, Sound = SoundMaterial.Metal,
        },
        new("Wood_01", 0.9, 0.6, 2.5, Pallets.Stack(Timber, 8, 5, 1)) { Price = 700, Tonnes = 0.5f },
        new(Goods.Rafters, 0.9, 0.6, 3.8, Pallets.Stack(Timber, 5, 3, 1)) { Price = 1200, Tonnes = 0.8f },
        new("Cargo_CorrugatedIronSheet_5m", 1.1, 0.4, 5, Pallets.Stack(Zinc, 1, 4, 1))
        {
            Price = 1900, Rank = Rank2, Tonnes = 1.2f, Sound = SoundMaterial.Metal,
        },
    ];

    /// <summary>As many pipes of a radius as the size holds.</summary>
    internal static Action<Form, Good> Pipes(Finish stuff, double radius) => (f, g) =>
    {
        // Cutting off the fraction keeps the pile within the width: 1 / 0.115 / 2 is 4.35, so four
        // pipes.
        int across = (int)(g.Width / radius / 2);
        // The 0.1 lets a layer count that lacks up to a tenth of its height; the pile may then
        // rise a little above the good.
        int high = (int)((g.Height - Timbers) / radius / 2 + 0.1);
        double top = Timbers + high * radius * 2;
        double length = g.Length / 2;
        f.Use(WoodPale);
        foreach (double x in new[] { -0.6 * length, 0.6 * length }) f.Block((x - 0.05, 0, -g.Width / 2), (x + 0.05, Timbers, g.Width / 2));
        if (f.Coarse && radius < Thin)
        {
            f.Use(stuff).Block((-length, Timbers, -across * radius), (length, top, across * radius));
            return;
        }
        // Centres lie an odd number of radii from the middle when four lie across: -3, -1, 1 and
        // 3.
        for (int y = 0; y < high; y++)
            for (int z = 0; z < across; z++)
                Pipe(f, stuff, (-length, Timbers + (2 * y + 1) * radius, (2 * z + 1 - across) * radius), g.Length, radius);
        if (!f.Coarse) Pallets.Straps(f, g with { Height = top + 0.01 });
    };

    private static void Pipe(Form f, Finish stuff, Point from, double length, double radius)
    {
        int sides = radius > 0.05 ? 10 : 5;
        Point to = (from.X + length, from.Y, from.Z);
        if (f.Coarse)
        {
            f.Use(stuff).Lathe(from, to, sides, (0, 0), (0, radius), (length, radius), (length, 0));
            return;
        }
        // The profile leaves the ends open to 0.85 of the radius. The stoppers, at 0.9, are wider
        // than that opening, so the rim hides their edge.
        f.Use(stuff).Lathe(from, to, sides, (0, radius * 0.85), (0, radius), (length, radius), (length, radius * 0.85));
        // Dark stoppers: nobody sees through a pipe of this length.
        f.Use(stuff.Lighter(-60))
            .Lathe(from, to, sides, (0.02, 0), (0.02, radius * 0.9), (length - 0.02, radius * 0.9), (length - 0.02, 0));
    }
}
