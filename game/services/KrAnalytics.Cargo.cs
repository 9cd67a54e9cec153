/*
 * Reports a cargo purchase as a design event with the amount as its value.
 */
namespace Kr;

public static partial class KrAnalytics
{
    public const string EVENT_CATEGORY_CARGO_PURCHASE = "Cargo";

    public static void LogCargoPurchase(string cargoID, int amount) =>
        Tell(amount, EVENT_CATEGORY_CARGO_PURCHASE, "Investment", cargoID);
}
