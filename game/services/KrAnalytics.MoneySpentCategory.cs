/*
 * Sorts expenses for LogMoneySpent, which sends the member's name and not its number, so renaming
 * a member changes the event id.
 */
namespace Kr;

public static partial class KrAnalytics
{
    /// <summary>The kinds of expenses that are told apart.</summary>
    public enum MoneySpentCategory
    {
        HomebaseExtension = 0,
        BulkCargo = 1,
        Cargo = 2,
        CargoDelivery = 3,
        FastTravel = 4,
        VehicleBought = 5,
        VehicleRent = 6,
        VehicleRepair = 7,
        Accident = 8,
        RedLightRunning = 9,
        SpeedTrap = 10,
    }
}
