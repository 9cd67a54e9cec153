using Kr.Localization;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>The company's months as the pages show them.</summary>
internal static class CompanySheets
{
    /// <summary>The running month with what it costs up to now, then the closed ones, the newest first.</summary>
    public static List<KrFinanceSheet> All()
    {
        KrProfile.PlayerData company = KrProfileManager.ActiveProfile.Data;
        KrFinanceSheet running = company.GetPreviewSheet(endOfMonth: false);
        running.UpdateTotals();
        return [running, .. company.AllSheets.Skip(1)];
    }

    public static string NameOf(List<KrFinanceSheet> sheets, int index) =>
        index == 0 ? KrText.accounts_thisMonth.Translate() : KrText.accounts_month.Translate(sheets[index].EcoCycleCount);
}
