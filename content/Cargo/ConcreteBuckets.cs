/*
 * Draws a crane's bucket for concrete and says what it holds and where others bump into it. Bucket
 * takes the look from the good's width and height, while Solids and Extras carry numbers of their
 * own, so a change of size must be made in those too.
 */
using Kr.Content.Cargo;
using Kr.Sound;
using static Kr.Content.Modelling.Paints;
using static Kr.MachineSystem.KrMachineCategoryRank;

[assembly: Cargo<ConcreteBuckets>]

namespace Kr.Content.Cargo;

/// <summary>Buckets in which cranes lift concrete.</summary>
public sealed class ConcreteBuckets : CargoFamily
{
    /// <summary>Cubic metres.</summary>
    private const float Capacity = 2;

    public override Good[] Kinds { get; } =
    [
        new("ConcreteBucket01", 1.4, 1.65, 1.4, Bucket)
        {
            // Low enough for a mixer's chute to end over it
            Solids = [((-0.7, 0, -0.7), (0.7, 1.35, 0.7))],
            Price = 5000, Rank = Rank2, Tonnes = 0.5f, Sound = SoundMaterial.Metal,
            Extras = static build => build.HoldsConcrete(Capacity, mouth: 1.2f, rim: 1.22f),
        },
    ];

    /// <summary>A cone in a frame of bars, with a flap below.</summary>
    private static void Bucket(Form f, Good g)
    {
        double r = g.Width / 2;
        double top = g.Height - 0.35;
        // The profile climbs the outside and comes down the inside to its first point, which gives
        // the wall its thickness and leaves the top open. Heights count from 0.35, and the second
        // point gives only the direction: the rim ends at 0.35 + 1.01 = 1.36.
        f.Use(OstrinYellow).Lathe((0, 0.35, 0), (0, 3, 0), 24,
            (0, 0.14), (0, 0.18), (0.75, r - 0.03), (top - 0.35, r - 0.03), (top - 0.35, r), (top - 0.29, r), (top - 0.29, r - 0.06),
            (0.75, r - 0.08), (0, 0.14));
        f.Use(OstrinBlack).Box((-0.22, 0.24, -0.22), (0.22, 0.36, 0.22), 0.02);
        foreach (int x in new[] { -1, 1 })
            f.BothSides(() => f.Beam((x * 0.42, 0, 0.42), (x * 0.42, 1.1, 0.42), 0.06));
        foreach (int x in new[] { -1, 1 }) f.Beam((x * 0.42, 0.04, -0.45), (x * 0.42, 0.04, 0.45), 0.06, 0.08);
        f.BothSides(() => f.Beam((-0.45, 0.04, 0.42), (0.45, 0.04, 0.42), 0.06, 0.08));
        if (f.Coarse) return;
        // The bail arches over the mouth, close to the good's full height; the cone stops short to
        // leave it room.
        f.Use(WornSteel).Tube(0.025, 0.08, (0, top - 0.05, r - 0.03), (0, g.Height - 0.02, 0.32), (0, g.Height - 0.02, -0.32),
            (0, top - 0.05, 0.03 - r));
        f.Use(DrovikRed).Tube(0.018, 0.05, (0.2, 0.3, 0), (0.5, 0.35, 0), (0.56, 0.8, 0));
    }
}
