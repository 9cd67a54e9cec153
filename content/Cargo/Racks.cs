using Kr.Content.Cargo;
using Kr.Sound;
using static Kr.Content.Modelling.Paints;
using static Kr.MachineSystem.KrMachineCategoryRank;

[assembly: Cargo<Racks>]

namespace Kr.Content.Cargo;

/// <summary>Cargo that carries other cargo.</summary>
public sealed class Racks : CargoFamily
{
    private const int Walls = 4;

    /// <summary>Metres from one wall in the rack to the next, and height of the floor on which they stand.</summary>
    private const float WallStep = 0.5f;
    private const float Floor = 0.2f;

    public override Good[] Kinds { get; } =
    [
        new("Cargo_WallFrame", 2.3, 3, 5.1, WallRack)
        {
            Price = 4000, Rank = Rank2, Tonnes = 0.9f, Sound = SoundMaterial.Metal,
            Extras = static build => build.HoldsCargo(Rank1 | Rank2, [.. Enumerable.Range(0, Walls).Select(PlaceOf)]),
        },
    ];

    /// <summary>Of a wall, in the game's axes.</summary>
    private static System.Numerics.Vector3 PlaceOf(int wall) => new((wall - (Walls - 1) / 2f) * WallStep, Floor, 0);

    /// <summary>Open above. Posts at both ends keep the walls apart.</summary>
    private static void WallRack(Form f, Good g)
    {
        double length = g.Length / 2;
        double width = g.Width / 2;
        f.Use(CraneBlue);
        f.BothSides(() => f.Block((-length, 0, width - 0.14), (length, 0.14, width)));
        foreach (double x in new[] { -length, -0.07, length - 0.14 }) f.Block((x, 0.02, -width), (x + 0.14, Floor, width));
        foreach (int end in new[] { -1, 1 })
        {
            double x = end * (length - 0.05);
            f.BothSides(() => f.Beam((x, 0.1, width - 0.05), (x, g.Height, width - 0.05), 0.1));
            f.Beam((x, g.Height - 0.06, -width), (x, g.Height - 0.06, width), 0.08);
            f.Beam((x, 1.3, -width), (x, 1.3, width), 0.07);
            if (f.Coarse) continue;
            for (int i = 0; i <= Walls; i++)
            {
                double z = (i - Walls / 2.0) * WallStep;
                f.Use(MerchantOrange).Beam((x - end * 0.03, 1.3, z), (x - end * 0.35, 1.3, z), 0.06);
                f.Beam((x - end * 0.03, g.Height - 0.06, z), (x - end * 0.35, g.Height - 0.06, z), 0.06);
            }
            f.Use(CraneBlue);
        }
    }
}
