namespace Kr;

/// <summary>Kinds of rows on a finance sheet. The values are stored in saved games.</summary>
public enum TransactionCategory { OneTimeRevenue = 0, RecurringRevenue = 1, OneTimeExpense = 2, RecurringExpense = 3 }
