namespace Kr.UI;

/// <summary>Sums as the pages write them.</summary>
internal static class MoneyText
{
    /// <summary>In plain text with the currency, such as the price on a button.</summary>
    public static string Plain(int amount) =>
        KrUIHelper.GetMoneyString(amount, KrUIHelper.KrColorFormat.Disabled, unsigned: true, showCurrencySymbol: true);

    /// <summary>Beside another sum, which has the sign of the currency.</summary>
    public static string Bare(int amount) =>
        KrUIHelper.GetMoneyString(amount, KrUIHelper.KrColorFormat.Disabled, unsigned: true, showCurrencySymbol: false).TrimEnd();

    public static string Plain(float amount) => Plain(KrMoney.Round(amount));

    /// <summary>A price among others, in red where the company lacks the money.</summary>
    public static string Asked(int price) => KrEconomyManager.HasMoneyFor(price) ? Plain(price) : Paid(price);

    /// <summary>In red, for what the player pays.</summary>
    public static string Paid(int amount) =>
        KrUIHelper.GetMoneyString(amount, KrUIHelper.KrColorFormat.Negative, unsigned: true, showCurrencySymbol: true);

    public static string Paid(float amount) => Paid(KrMoney.Round(amount));

    /// <summary>In green, for what the player gets.</summary>
    public static string Earned(int amount) =>
        KrUIHelper.GetMoneyString(amount, KrUIHelper.KrColorFormat.Positive, unsigned: true, showCurrencySymbol: true);

    public static string Earned(float amount) => Earned(KrMoney.Round(amount));
}
