namespace Kr;

/// <summary>One row of a finance sheet. Expenses are negative.</summary>
public sealed class KrFinanceTransaction(TransactionCategory category, TransactionItem transactionItem, int value)
{
    public TransactionCategory Category { get; } = category;

    public TransactionItem TransactionItem { get; } = transactionItem;

    public int Value { get; set; } = value;

    /// <summary>The id of the row's text.</summary>
    public string GetLocaKey() => "FinanceTransaction_" + TransactionItem;
}
