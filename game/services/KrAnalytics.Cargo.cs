namespace Kr;

public static partial class KrAnalytics
{
    public static void LogCargoPurchase(string cargoID, int amount) => Tell(amount, "Cargo", "Investment", cargoID);
}
