using Kr.Content.Cargo;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

[assembly: Cargo<Saplings>]

namespace Kr.Content.Cargo;

/// <summary>Trees to be planted.</summary>
public sealed class Saplings : CargoFamily
{
    /// <summary>The height at which one stands whose roots are in the earth.</summary>
    public const float PLANTED = -0.46f;

    private const double RootBall = 0.5;

    public override Good[] Kinds { get; } = [new("Tree_Cargo", 1.1, 2.4, 1.1, Tree) { Price = 1000, Tonnes = 0.35f }];

    /// <summary>Its roots are wrapped in sacking.</summary>
    private static void Tree(Form f, Good g)
    {
        f.Use(Linen.Lighter(-40)).Lathe((0, 0, 0), (0, RootBall, 0), 16,
            (0, 0), (0, 0.3), (0.08, 0.4), (0.28, 0.43), (0.42, 0.34), (0.47, 0.2), (RootBall, 0.12), (RootBall, 0));
        if (!f.Coarse)
            f.Use(WoodPale).Lathe((0, 0.24, 0), (0, 0.3, 0), 16, (0, 0.42), (0, 0.437), (0.025, 0.437), (0.025, 0.42));
        // Grown in a nursery, where trees stand close together.
        f.At((0, RootBall, 0), () => f.Within(Matrix4x4.CreateScale(0.68f, 1.44f, 0.68f),
            () => Trees.Broad(f, 12, 1.75, f.Coarse ? 24 : 130, LeafWillow, Bark, spread: 0.3)));
    }
}
