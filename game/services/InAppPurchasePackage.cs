using Kr.Localization;

namespace Kr;

/// <summary>A pack of the game's money that the store sells.</summary>
public sealed class InAppPurchasePackage(KrStoreProduct product, KrText name, KrText description, int money, int experience, string icon)
{
    public KrStoreProduct Product { get; private set; } = product;

    public KrText Name { get; } = name;

    public KrText Description { get; } = description;

    public int MoneyValue { get; } = money;

    public int XpValue { get; } = experience;

    public string ProductSpritePath { get; } = icon;

    /// <summary>The store has told what it costs.</summary>
    public bool ReceivedStoreData { get; private set; }

    public void UpdateProductData(KrStoreProduct received, bool fromStore)
    {
        Product = received;
        ReceivedStoreData = fromStore;
    }
}
