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

    /// <summary>Trees stand close together there.</summary>
    private static readonly Habit fromNursery = Habit.Lime with { Leaf = LeafWillow, Stem = 0.38f, Breadth = 0.36f };

    public override Good[] Kinds { get; } =
        [new("Tree_Cargo", 1.1, 2.4, 1.1, Tree) { Price = 1000, Tonnes = 0.35f, Lug = (0.3, 0.28, 0.3) }];

    /// <summary>Its roots are wrapped in sacking.</summary>
    private static void Tree(Form f, Good g)
    {
        f.Use(Linen.Lighter(-40)).Lathe((0, 0, 0), (0, RootBall, 0), 16,
            (0, 0), (0, 0.3), (0.08, 0.4), (0.28, 0.43), (0.42, 0.34), (0.47, 0.2), (RootBall, 0.12), (RootBall, 0));
        if (!f.Coarse)
            f.Use(WoodPale).Lathe((0, 0.24, 0), (0, 0.3, 0), 16, (0, 0.42), (0, 0.437), (0.025, 0.437), (0.025, 0.42));
        f.At((0, RootBall, 0), () => Trees.Broad(f, 12, 1.74, f.Coarse ? 24 : 130, fromNursery));
    }
}
