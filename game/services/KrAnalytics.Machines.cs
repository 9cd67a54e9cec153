/*
 * Reports how machines are bought, rented, used and given back. Ids begin with "Vehicle", followed
 * by "Investment" for deals, "Action" for single deeds of the player or "Usage" for monthly sums,
 * and most end with the machine's id. Buying, selling and returning also send a resource event, so
 * that the money can be followed next to the deeds. TellAction and TellUse build the ids for the
 * last two groups.
 */
namespace Kr;

// What the player does with machines. Times are seconds.
public static partial class KrAnalytics
{
    /// <summary>
    /// The category and the first item type have the same text but different uses: one heads the
    /// ids of design events, the other sorts resource events.
    /// </summary>
    public const string EVENT_CATEGORY_VEHICLE = "Vehicle", EVENT_ITEMTYPE_VEHICLE = "Vehicle", EVENT_ITEMTYPE_VEHICLE_RENT = "Rent";

    /// <param name="count">The machines that the company owns now.</param>
    public static void LogVehiclePurchase(string vehicleId, float costs, float timePlayed, int count)
    {
        Tell(timePlayed, EVENT_CATEGORY_VEHICLE, "Investment", "Purchase", vehicleId);
        TellExpense(EVENT_CURRENCY_MONEY, costs, EVENT_ITEMTYPE_VEHICLE, vehicleId);
        // This id names no machine, since the number is the size of the whole fleet after the
        // purchase.
        Tell(count, EVENT_CATEGORY_VEHICLE, "Investment", "Owned(Total)");
    }

    public static void LogVehicleSold(string vehicleId, float revenue, float timeOwned)
    {
        Tell(timeOwned, EVENT_CATEGORY_VEHICLE, "Investment", "Sale", vehicleId);
        TellGain(EVENT_CURRENCY_MONEY, revenue, EVENT_ITEMTYPE_VEHICLE, vehicleId);
    }

    /// <param name="count">The machines that the company rents now.</param>
    public static void LogVehicleRent(string vehicleId, float timePlayed, int count)
    {
        // No expense is told here; LogVehicleReturned tells the costs when the machine goes back.
        Tell(timePlayed, EVENT_CATEGORY_VEHICLE, "Investment", "Rent", vehicleId);
        Tell(count, EVENT_CATEGORY_VEHICLE, "Investment", "Rented(Total)");
    }

    public static void LogVehicleReturned(string vehicleId, float costs, float timeRented)
    {
        Tell(timeRented, EVENT_CATEGORY_VEHICLE, "Investment", "Restitute", vehicleId);
        // The item type "Rent" keeps these costs apart from purchases, which use "Vehicle". Costs
        // of 0 send no resource event.
        TellExpense(EVENT_CURRENCY_MONEY, costs, EVENT_ITEMTYPE_VEHICLE_RENT, vehicleId);
    }

    /// <summary>
    /// The deed of storing, without a number. The overload with a time tells instead how long the
    /// machine was stored, under "Usage".
    /// </summary>
    public static void LogVehicleStored(string vehicleId) => TellAction("Stored", vehicleId);

    public static void LogVehicleRetrieved(string vehicleId) => TellAction("Retrieved", vehicleId);

    public static void LogVehicleResetToHomebase(string vehicleId) => TellAction("ResetToHomebase", vehicleId);

    /// <param name="amount">1 is a machine as good as new.</param>
    public static void LogVehicleManualRepair(string vehicleId, float amount) =>
        Tell(amount, EVENT_CATEGORY_VEHICLE, "Action", "ManualRepair", vehicleId);

    public static void LogVehicleReset(string vehicleId) => TellAction("Reset", vehicleId);

    /// <summary>These three tell how a machine has spent the closed month.</summary>
    public static void LogVehicleActive(string vehicleId, float time) => TellUse("Active", vehicleId, time);

    public static void LogVehicleIdle(string vehicleId, float time) => TellUse("Idle", vehicleId, time);

    public static void LogVehicleStored(string vehicleId, float time) => TellUse("Stored", vehicleId, time);

    /// <summary>
    /// The value is in kilometres, unlike the times of the other usage events.
    /// </summary>
    public static void LogVehicleMoved(string vehicleId, float distanceInKM) => TellUse("DrivenKM", vehicleId, distanceInKM);

    /// <summary>
    /// The null value marks an event that only counts as having happened; 0 would be a number of
    /// its own.
    /// </summary>
    private static void TellAction(string action, string vehicleId) => Tell(null, EVENT_CATEGORY_VEHICLE, "Action", action, vehicleId);

    private static void TellUse(string use, string vehicleId, float amount) =>
        Tell(amount, EVENT_CATEGORY_VEHICLE, "Usage", use, vehicleId);
}
