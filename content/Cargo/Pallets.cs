/*
 * Draws pallets and what lies on them. A loaded shape first draws Base, then puts its pieces
 * between Deck and the good's height, drawn in by Rim at the sides, and ends with Straps. Stack is
 * a maker of shapes that binds the counts and the finish. Bundles uses it and Straps for its own
 * goods, so a change to either shows there too. A coarse form gets one block for a stack, or the
 * bare rolls and barrels, and no straps.
 */
using Kr.Content.Cargo;
using Kr.Sound;
using static Kr.Content.Modelling.Paints;
using static Kr.KrEVOStage;
using static Kr.MachineSystem.KrMachineCategoryRank;

[assembly: Cargo<Pallets>]

namespace Kr.Content.Cargo;

/// <summary>What is stacked on a pallet and strapped to it.</summary>
public sealed class Pallets : CargoFamily
{
    /// <summary>Metres from the ground to the pallet's boards and to what stands on them.</summary>
    private const double Boards = 0.105;
    private const double Deck = 0.13;

    /// <summary>The pallet stands out so far round its load.</summary>
    private const double Rim = 0.03;

    public override Good[] Kinds { get; } =
    [
        new("Pallet_01", 1, 0.7, 1.2, Empty) { Price = 200, Tonnes = 0.12f },
        new(Goods.Bricks, 1, 1, 1.2, Stack(BrickRaw, 3, 4, 4)) { Price = 1200, Tonnes = 1.1f, Sound = SoundMaterial.Rock },
        new("Pallet_Wood_01", 1, 0.9, 1.2, Stack(Timber, 4, 9, 1)) { Price = 900, Tonnes = 0.5f },
        new("Pallet_ConcreteBag_01", 1, 0.9, 1.2,
            Stack(Sailcloth, 2, 5, 2, bevel: 0.05)) { Price = 800, Tonnes = 1.2f, Sound = SoundMaterial.Rock },
        new("Pallet_ConcreteBricks_01", 1, 0.8, 1.2,
            Stack(RawConcrete, 4, 5, 4)) { Price = 1100, Tonnes = 1.3f, Sound = SoundMaterial.Rock },
        new(Goods.RoofTiles, 1, 0.9, 1.2, Stack(RoofRed, 2, 2, 12)) { Price = 1500, Tonnes = 0.9f, Sound = SoundMaterial.Rock },
        new("Pallet_Roof_02", 1, 0.9, 1.2,
            Stack(RoofSlate, 2, 2, 12)) { Price = 2400, Stage = EVO2, Tonnes = 1, Sound = SoundMaterial.Rock },
        new("Pallet_Sod_01", 1, 1, 1.2, Stack(Moss, 2, 4, 5, bevel: 0.08)) { Price = 700, Tonnes = 0.7f },
        new("Pallet_Insulation_01", 1.1, 1.1, 1.2,
            Stack(Mustard, 2, 3, 1, bevel: 0.05)) { Price = 900, Tonnes = 0.15f, Sound = SoundMaterial.Plastic },
        new("Pallet_VaporRetarder_01", 1, 1.1, 1.2, Rolls) { Price = 1000, Stage = EVO2, Tonnes = 0.3f, Sound = SoundMaterial.Plastic },
        new("Pallet_Bitumen", 1.1, 1, 1.2, Barrels) { Price = 1300, Stage = EVO2, Tonnes = 0.9f, Sound = SoundMaterial.Metal },
        new("Pallet_Drywall_01", 1.2, 0.7, 2.5, Stack(PlasterChalk, 1, 10, 1)) { Price = 1400, Tonnes = 1 },
        new("Pallet_MDF_01", 1.2, 0.7, 2.5, Stack(Khaki, 1, 10, 1)) { Price = 1600, Stage = EVO2, Tonnes = 1.1f },
        new("Pallet_WallFormWork_01", 1.2, 1, 2.5, Stack(Shuttering, 2, 8, 1)) { Price = 2800, Stage = EVO2, Rank = Rank2, Tonnes = 1.2f },
        new(Goods.RoofPlates, 1.1, 0.9, 3.8, Stack(CladSilver, 1, 6, 1))
        {
            Price = 3400, Seller = KrLocationType.SteelFactory, Stage = EVO2, Rank = Rank2, Tonnes = 1.5f, Sound = SoundMaterial.Metal,
        },
    ];

    /// <summary>Pieces stacked so many across, high and along.</summary>
    internal static Action<Form, Good> Stack(Finish stuff, int across, int high, int along, double bevel = 0) => (f, g) =>
    {
        Base(f, g);
        f.Use(stuff);
        double length = g.Length / 2 - Rim;
        double width = g.Width / 2 - Rim;
        if (f.Coarse)
        {
            f.Block((-length, Deck, -width), (length, g.Height, width));
            return;
        }
        // Built from the counts alone, not from a clock. The throws are used in order, so one more
        // per piece changes the look of those that follow.
        var dice = new Dice(across, high);
        for (int x = 0; x < along; x++)
            for (int y = 0; y < high; y++)
                for (int z = 0; z < across; z++)
                {
                    // Boards and sheets are never quite in line.
                    double shift = along == 1 ? dice.Between(-0.025, 0.025) : 0;
                    // Share turns a count into a place: the second of 3 columns on a half width of
                    // 0.47 starts at 0.47 * (2 / 3 - 1) = -0.157. The shift is added to both ends,
                    // so a board moves without growing.
                    Point from = (Share(x, along, length) + shift, Deck + y * (g.Height - Deck) / high, Share(z, across, width));
                    Point to = (Share(x + 1, along, length) + shift, Deck + (y + 1) * (g.Height - Deck) / high,
                        Share(z + 1, across, width));
                    Piece(f.Use(stuff.Lighter(dice.Next(24) - 14)), from, to, bevel);
                }
        Straps(f, g);
    };

    /// <summary>A place on the way from -half to half.</summary>
    private static double Share(int number, int count, double half) => half * (2.0 * number / count - 1);

    private static void Piece(Form f, Point from, Point to, double bevel)
    {
        // Half a gap comes off each side and a whole one off the top only, so a piece still rests
        // on the layer below. Bevelled pieces get no gap: their edges part them.
        const double Gap = 0.012;
        if (bevel > 0) f.Box(from, to, bevel);
        else f.Block((from.X + Gap / 2, from.Y, from.Z + Gap / 2), (to.X - Gap / 2, to.Y - Gap, to.Z - Gap / 2));
    }

    /// <summary>The pallet itself, of the size of the good.</summary>
    private static void Base(Form f, Good g, double bottom = 0)
    {
        double length = g.Length / 2;
        double width = g.Width / 2;
        double foot = 0.88 * (length - Rim);
        f.Use(WoodPale);
        foreach (double x in new[] { -foot, 0, foot }) f.Block((x - 0.05, bottom, Rim - width), (x + 0.05, bottom + Boards, width - Rim));
        // Pallets longer than 1.3 m get one slab in place of boards even when the form is fine.
        if (f.Coarse || g.Length > 1.3)
        {
            f.Block((-length, bottom + Boards, -width), (length, bottom + Deck, width));
            return;
        }
        const int Count = 6;
        for (int i = 0; i < Count; i++)
        {
            // At 1 m wide a board has a sixth, 0.167, less 0.015 on each side, which leaves slits
            // of 0.03.
            double z = Share(i, Count, width);
            f.Use(WoodPale.Lighter(i * 7 % 13 - 8))
                .Block((-length, bottom + Boards, z + 0.015), (length, bottom + Deck, z + 2 * width / Count - 0.015));
        }
    }

    private static void Empty(Form f, Good g)
    {
        // Five pallets share the height: 0.7 / 5 is 0.14, one centimetre more than a pallet's
        // 0.13.
        const int Count = 5;
        for (int i = 0; i < Count; i++)
        {
            double shift = new Dice(i).Between(-0.02, 0.02);
            // The 0.05 taken off the length makes room for a shift of up to 0.02 either way. The
            // yaw follows the shift and stays within 0.6 degrees.
            f.At((shift, i * g.Height / Count, 0), () => Base(f, g with { Length = g.Length - 0.05, Width = g.Width - 0.01 }),
                yaw: 30 * shift);
        }
    }

    private static void Rolls(Form f, Good g)
    {
        const int Across = 4;
        Base(f, g);
        // Four rolls fill the width within the rim: 0.47 / 4 is 0.1175. The five rows along are
        // 1.14 / 5 = 0.228 apart, just the thickness of a roll at 0.97 of the radius, so a change
        // of size must keep the two in step.
        double radius = (g.Width / 2 - Rim) / Across;
        for (int x = -2; x <= 2; x++)
            for (int z = 0; z < Across; z++)
            {
                // A chequerboard. Comparing with 0 also works for negative sums, whose remainder
                // is 0 or -1.
                Finish wrap = (x + z) % 2 == 0 ? ShopBlue : FrameWhite;
                var foot = new Point(x * (g.Length - 2 * Rim) / 5, Deck, (2 * z + 1 - Across) * radius);
                f.Use(wrap).Cylinder(foot, (foot.X, g.Height, foot.Z), radius * 0.97, 12);
                if (!f.Coarse) f.Use(Rubber).Cylinder((foot.X, g.Height, foot.Z), (foot.X, g.Height + 0.004, foot.Z), radius * 0.35, 8, 0);
            }
        Straps(f, g);
    }

    private static void Barrels(Form f, Good g)
    {
        const double Radius = 0.265;
        Base(f, g);
        // A third of a barrel's height: 0.29 at 1 m, so the two hoops begin 0.42 and 0.71 above
        // the ground.
        double rib = (g.Height - Deck) / 3;
        foreach (int x in new[] { -1, 1 })
            f.BothSides(() =>
            {
                Point foot = (x * 0.28, Deck, 0.27);
                // The last points go down inside the edge, so the lid lies 0.02 below it.
                f.Use(x > 0 ? Charcoal.On(Engine.SurfaceKind.Paint) : DrovikRed).Lathe(foot, (foot.X, g.Height, foot.Z), 18,
                    (0, 0), (0, Radius), (rib, Radius - 0.006), (rib + 0.02, Radius + 0.006), (rib + 0.04, Radius - 0.006),
                    (2 * rib, Radius - 0.006), (2 * rib + 0.02, Radius + 0.006), (2 * rib + 0.04, Radius - 0.006),
                    (3 * rib, Radius), (3 * rib, Radius - 0.02), (3 * rib - 0.02, Radius - 0.025), (3 * rib - 0.02, 0));
                if (!f.Coarse)
                    f.Use(Tar).Cylinder((foot.X + 0.15, g.Height - 0.02, foot.Z), (foot.X + 0.15, g.Height - 0.004, foot.Z), 0.035, 8, 0);
            });
        // A copy with a lower height puts the bands at 0.594, between the hoops and not over the
        // lids.
        Straps(f, g with { Height = Deck + 1.6 * rib });
    }

    /// <summary>Two bands that hold the load together.</summary>
    internal static void Straps(Form f, Good g)
    {
        if (f.Coarse) return;
        double width = g.Width / 2 - Rim;
        foreach (double x in new[] { -0.3 * g.Length, 0.3 * g.Length })
        {
            f.Use(ShopBlue).Block((x - 0.015, g.Height - 0.015, -width), (x + 0.015, g.Height + 0.006, width));
            // The side bands start at 0.1, below the deck, and stand 6 mm out from the load.
            f.BothSides(() => f.Block((x - 0.015, 0.1, width - 0.005), (x + 0.015, g.Height + 0.006, width + 0.006)));
        }
    }
}
