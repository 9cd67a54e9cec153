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

    /// <summary>What the month's result is called: borrowed money is in it, too.</summary>
    public static KrText ResultOf(KrFinanceSheet sheet) =>
        sheet.Transactions.Exists(IsLoan) ? KrText.accounts_resultWithLoan : KrText.accounts_result;

    private static bool IsLoan(KrFinanceTransaction row) =>
        row is { TransactionItem: TransactionItem.Loan or TransactionItem.LoanRepaid, Value: not 0 };

    public static string NameOf(List<KrFinanceSheet> sheets, int index) =>
        index == 0 ? KrText.accounts_thisMonth.Translate() : KrText.accounts_month.Translate(sheets[index].EcoCycleCount);
}
