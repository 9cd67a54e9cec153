namespace Kr.Content.Company;

/// <summary>Where this game's prices differ from the usual ones.</summary>
internal static class Prices
{
    /// <summary>Sellers are near, and what they bring is bulky: at the full rate its delivery would cost more than the cargo.</summary>
    private const float CargoDelivery = 0.25f;

    /// <summary>For each cell of the loading grid, as to a yard: by way of the warehouse nobody gets round it.</summary>
    private const int DeliveryToWarehouse = 1000;

    /// <summary>What they save has to pay for them within three hours of play, also for a company with its first two machines.</summary>
    private const int FuelStation = 500, Workshop = 1000, UpkeepOfExtension = 0;

    /// <summary>
    /// Of a machine's price, each month. Whoever sells it again loses a quarter of that: for one job or two it is rented, from about the
    /// third it is worth buying.
    /// </summary>
    private const float Rent = 0.25f;

    public static void Set(KrEconomyManager economy)
    {
        economy.efMachineRentalFactor = Rent;
        economy.efMaterialDelivery = CargoDelivery;
        economy.deliveryToWarehouse = DeliveryToWarehouse;
        economy.efGasStationBaseCost = FuelStation;
        economy.efWorkshopBaseCost = Workshop;
        economy.efHomebaseExtensionMaintaining = UpkeepOfExtension;
    }
}
