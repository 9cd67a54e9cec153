using Kr.Localization;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>The company's months as the pages show them.</summary>
internal static class CompanySheets
{
    private static KrProfile.PlayerData Company => KrProfileManager.ActiveProfile.Data;

    /// <summary>The running month with what has been paid in it, then the closed ones, the newest first.</summary>
    public static List<KrFinanceSheet> All() => [Company.CurrentSheet, .. Company.AllSheets.Skip(1)];

    /// <summary>What the running month has cost besides, up to now. It is paid at the month's end.</summary>
    public static List<KrFinanceTransaction> Due()
    {
        List<KrFinanceTransaction> paid = Company.CurrentSheet.GetTransactions(TransactionCategory.RecurringExpense);
        List<KrFinanceTransaction> due = Company.GetPreviewSheet(endOfMonth: false).GetTransactions(TransactionCategory.RecurringExpense);
        foreach (KrFinanceTransaction row in due)
            row.Value -= paid.Find(other => other.TransactionItem == row.TransactionItem)?.Value ?? 0;
        return due;
    }

    /// <summary>What the month's result is called: borrowed money is in it, too.</summary>
    public static KrText ResultOf(KrFinanceSheet sheet) =>
        sheet.Transactions.Exists(IsLoan) ? KrText.accounts_resultWithLoan : KrText.accounts_result;

    private static bool IsLoan(KrFinanceTransaction row) =>
        row is { TransactionItem: TransactionItem.Loan or TransactionItem.LoanRepaid, Value: not 0 };

    public static string NameOf(List<KrFinanceSheet> sheets, int index) =>
        index == 0 ? KrText.accounts_thisMonth.Translate() : KrText.accounts_month.Translate(sheets[index].EcoCycleCount);
}
