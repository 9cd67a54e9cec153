using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Plants;

/// <summary>How a kind of broad tree grows. Lengths are shares of its height.</summary>
public sealed record Habit(Finish Leaf, Finish Bark)
{
    public static readonly Habit
        Lime = new(LeafLime, GreyBark) { Stem = 0.24f, Breadth = 0.6f, Widest = 0.3f, Boughs = 18, Arch = 0.2f },
        // In avenues trees are cut so that shops and signs are seen below their crowns.
        StreetLime = Lime with { Stem = 0.52f, Breadth = 0.34f, Widest = 0.4f },
        Hornbeam = Lime with { Stem = 0.3f, Breadth = 0.32f, Rise = 1.5f, Stout = 0.015f },
        Plane = new(LeafPlane, PlaneBark)
        {
            Stem = 0.52f, Breadth = 0.36f, Widest = 0.5f, Boughs = 14, Rise = 0.9f, Unruly = 0.3f, Stout = 0.018f,
        },
        Oak = new(LeafOak, Paints.Bark) { Stem = 0.22f, Breadth = 1, Widest = 0.45f, Boughs = 14, Unruly = 0.45f, Stout = 0.03f },
        Beech = new(LeafBeech, GreyBark) { Stem = 0.2f, Breadth = 0.78f },
        Ash = new(LeafAsh, GreyBark) { Stem = 0.26f, Breadth = 0.76f, Widest = 0.55f, Rise = 1.2f, Unruly = 0.5f },
        Alder = new(LeafAlder, Paints.Bark) { Stem = 0.18f, Breadth = 0.6f, Widest = 0.3f },
        Willow = new(LeafWillow, Paints.Bark)
        {
            Stem = 0.2f, Breadth = 0.95f, Widest = 0.5f, Arch = 0.35f, Droop = 0.24f, Stout = 0.03f,
        },
        Birch = new(LeafBirch, BirchBark)
        {
            Stem = 0.22f, Breadth = 0.5f, Widest = 0.35f, Rise = 1.3f, Unruly = 0.5f, Arch = 0.25f, Droop = 0.1f, Stout = 0.013f,
        },
        Fruit = new(LeafLime.Lighter(-4), Paints.Bark)
        {
            Stem = 0.25f, Breadth = 1, Widest = 0.5f, Boughs = 12, Unruly = 0.4f, Stout = 0.026f,
        },
        Apple = Fruit with { Apples = 48 },
        Poplar = new(LeafPoplar, GreyBark)
        {
            Stem = 0.1f, Breadth = 0.15f, Widest = 0.4f, Boughs = 32, Rise = 3, Unruly = 0.5f, Stout = 0.016f,
        },
        Pine = new(LeafPine, PineBark) { Stem = 0.5f, Breadth = 0.62f, Widest = 0.55f, Boughs = 11, Unruly = 0.6f, Flat = 0.45f };

    /// <summary>Of the trunk below the lowest leaves.</summary>
    public float Stem { get; init; }

    /// <summary>Of the crown from side to side.</summary>
    public float Breadth { get; init; }

    /// <summary>Where the crown is broadest, from 0 at its foot to 1 at its top.</summary>
    public float Widest { get; init; } = 0.4f;

    public int Boughs { get; init; } = 16;

    /// <summary>Metres that a bough rises for each metre that it reaches out.</summary>
    public float Rise { get; init; } = 0.6f;

    /// <summary>0 grows as if it were clipped; at 1 some boughs don't leave the trunk.</summary>
    public float Unruly { get; init; } = 0.35f;

    /// <summary>By how much a bough bends up on its way to where it ends.</summary>
    public float Arch { get; init; } = 0.1f;

    /// <summary>How far the twigs hang down.</summary>
    public float Droop { get; init; }

    /// <summary>Height of a clump of leaves by its breadth.</summary>
    public float Flat { get; init; } = 0.7f;

    /// <summary>How many are ripe. One sees them from close by.</summary>
    public int Apples { get; init; }

    /// <summary>Radius of the trunk.</summary>
    public float Stout { get; init; } = 0.02f;

    /// <summary>Radius of the crown at a place between its foot (0) and its top (1).</summary>
    internal float RadiusAt(float place)
    {
        const float Foot = 0.2f, Top = 0.04f;   // the crown is cut off below, and nearly closed above
        float off = place < Widest ? (Widest - place) / (Widest + Foot) : (place - Widest) / (1 - Widest + Top);
        return Breadth / 2 * MathF.Sqrt(1 - off * off);
    }
}
