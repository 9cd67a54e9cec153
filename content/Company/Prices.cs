namespace Kr.Content.Company;

/// <summary>Where this game's prices differ from the usual ones.</summary>
internal static class Prices
{
    /// <summary>Sellers are near, and what they bring is bulky: at the full rate its delivery would cost more than the cargo.</summary>
    private const float CargoDelivery = 0.25f;

    public static void Set(KrEconomyManager economy) => economy.efMaterialDelivery = CargoDelivery;
}
