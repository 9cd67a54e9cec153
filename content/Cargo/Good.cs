using Kr.Sound;

namespace Kr.Content.Cargo;

/// <summary>
/// A kind of cargo: its look, and what the merchant knows of it. It stands on its origin and fills a box of its size in metres, whose
/// length lies along x.
/// </summary>
public sealed record Good(string Id, double Width, double Height, double Length, Action<Form, Good> Shape)
{
    /// <summary>Of one piece. Those that cost nothing belong to missions and are in no shop.</summary>
    public int Price { get; init; }

    public KrLocationType Seller { get; init; } = KrLocationType.BuildingMerchant;

    /// <summary>The part of the map from which on it is sold.</summary>
    public KrEVOStage Stage { get; init; } = KrEVOStage.EVO1;

    /// <summary>What a crane or a truck must be able to carry.</summary>
    public KrMachineCategoryRank Rank { get; init; } = KrMachineCategoryRank.Rank1;

    public float Tonnes { get; init; } = 0.5f;

    /// <summary>What is heard when it hits something.</summary>
    public SoundMaterial Sound { get; init; } = SoundMaterial.Wood;

    /// <summary>Stands on a narrow foot: its weight sits so low that it comes to rest upright.</summary>
    public bool IsUpright { get; init; }

    /// <summary>Where one of four slings holds on to a piece that can't be lifted by its top.</summary>
    public Point? Lug { get; init; }

    /// <summary>The boxes that others bump into; one round the whole piece unless given.</summary>
    public (Point From, Point To)[]? Solids { get; init; }

    /// <summary>Parts that only this kind has, such as the places in a rack.</summary>
    public Action<CargoBuild>? Extras { get; init; }

    public bool IsForSale => Price > 0;

    public void Build(Form f) => Shape(f, this);
}
