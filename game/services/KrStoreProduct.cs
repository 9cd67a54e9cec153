namespace Kr;

/// <summary>A product of the store.</summary>
public sealed partial class KrStoreProduct(string identifier, string title, bool isConsumable)
{
    public string Identifier { get; } = identifier;

    public string Title { get; } = title;

    /// <summary>It can be bought again and again.</summary>
    public bool IsConsumable { get; } = isConsumable;

    /// <summary>With the currency of the player's country, once the store has told it.</summary>
    public string LocalizedPrice { get; init; } = "";
}
