/*
 * Keeps one month's bookings as a fixed set of rows, one for each transaction item, with running
 * totals beside them. Add changes a row and the matching total together, while UpdateTotals
 * rebuilds the totals from the rows. Revenues are held as positive and expenses as negative
 * values, and the totals rely on that. Write and Read go through the same two helpers, Rows and
 * Totals, so both directions keep the same field order.
 */
using Kr.FileSystem;
using Kr.Persistence;

namespace Kr;

/// <summary>The company's income and expenses of one month, a row for each kind.</summary>
public sealed class KrFinanceSheet : ISerializableData
{
    /// <summary>
    /// An item may stand in only one row, because rows are looked up by item alone. An item missing
    /// here can't be booked or loaded.
    /// </summary>
    private static readonly (TransactionCategory Category, TransactionItem[] Items)[] rows =
    [
        (TransactionCategory.OneTimeRevenue,
            [TransactionItem.Achievement, TransactionItem.Loan, TransactionItem.MachineSale, TransactionItem.MaterialSale,
                TransactionItem.Mission, TransactionItem.BuildingSale, TransactionItem.InAppPurchase,
                TransactionItem.HomebaseExtensionSale]),
        (TransactionCategory.RecurringRevenue, [TransactionItem.BuildingRental]),
        (TransactionCategory.OneTimeExpense,
            [TransactionItem.BuildingPermission, TransactionItem.Delivery, TransactionItem.HomebaseExtensionPurchase,
                TransactionItem.LoanRepaid, TransactionItem.MachinePurchase, TransactionItem.Penalties, TransactionItem.MaterialPurchase]),
        (TransactionCategory.RecurringExpense,
            [TransactionItem.HomebaseMaintainings, TransactionItem.LoanRate, TransactionItem.Employee, TransactionItem.MachineMaintainings,
                TransactionItem.MachineRental]),
    ];

    private readonly List<KrFinanceTransaction> transactions =
        [.. from row in rows from item in row.Items select new KrFinanceTransaction(row.Category, item, 0)];

    public int TotalExpenseAmount { get; private set; }

    public int TotalRevenueAmount { get; private set; }

    /// <summary>What comes in and goes out every month.</summary>
    public int EoMBalance { get; private set; }

    /// <summary>
    /// Taken from the economy manager when the sheet is created, so that manager must exist by
    /// then. Loading replaces it with the saved number.
    /// </summary>
    public uint EcoCycleCount { get; private set; } = KrEconomyManager.Instance.CurrentCycleCount;

    /// <summary>
    /// Expenses are summed as negative values, hence Abs: revenue 500 and expenses -200 give 300.
    /// </summary>
    public int AccountBalance => TotalRevenueAmount - Math.Abs(TotalExpenseAmount);

    /// <summary>Copies of the rows. Setting them replaces the rows and sums them up again.</summary>
    public List<KrFinanceTransaction> Transactions
    {
        get => transactions.ConvertAll(row => new KrFinanceTransaction(row.Category, row.TransactionItem, row.Value));
        set
        {
            transactions.Clear();
            // The given row objects themselves are kept, unlike in the getter, so a later change
            // to them reaches this sheet without updating its totals.
            transactions.AddRange(value);
            UpdateTotals();
        }
    }

    public static KrFinanceSheet CreateInstance() => new();

    /// <summary>
    /// The list is new but its rows are the sheet's own; changing a value through them leaves the
    /// totals behind until UpdateTotals runs.
    /// </summary>
    public List<KrFinanceTransaction> GetTransactions(TransactionCategory category) =>
        transactions.FindAll(row => row.Category == category);

    /// <summary>Books revenues as positive, expenses as negative values.</summary>
    public void Add(TransactionCategory category, TransactionItem item, int value)
    {
        // An unknown item returns before any total is touched, so rows and totals stay in step.
        if (transactions.Find(row => row.TransactionItem == item) is not { } found)
        {
            Log.Warning("WARNING TRANSACTION DOES NOT EXIST. INITIALIZE IT FIRST");
            return;
        }
        found.Value = KrMoney.Add(found.Value, value);
        // The total is chosen by the category passed in, not by that of the row found, so callers
        // must pass the one listed for the item. A wrong sign is only logged; the value is booked
        // all the same.
        if (category is TransactionCategory.OneTimeRevenue or TransactionCategory.RecurringRevenue)
        {
            if (value < 0) Log.Warning($"WARNING: A REVENUE WAS ADDED WITH NEGATIVE VALUE! Type: <{item}>");
            TotalRevenueAmount = KrMoney.Add(TotalRevenueAmount, value);
        }
        else
        {
            if (value > 0) Log.Warning($"WARNING: AN EXPENSE WAS ADDED WITH POSITIVE VALUE! Type: <{item}>");
            TotalExpenseAmount = KrMoney.Add(TotalExpenseAmount, value);
        }
    }

    /// <summary>
    /// EoMBalance is computed only here, so it doesn't follow bookings made through Add until this
    /// runs again.
    /// </summary>
    public void UpdateTotals()
    {
        TotalExpenseAmount = 0;
        TotalRevenueAmount = 0;
        EoMBalance = 0;
        foreach (KrFinanceTransaction row in transactions)
        {
            if (row.Category is TransactionCategory.RecurringRevenue or TransactionCategory.RecurringExpense)
                EoMBalance = KrMoney.Add(EoMBalance, row.Value);
            // Depends on the order of the enum: both expense categories must come after
            // RecurringRevenue.
            if (row.Category > TransactionCategory.RecurringRevenue) TotalExpenseAmount = KrMoney.Add(TotalExpenseAmount, row.Value);
            else TotalRevenueAmount = KrMoney.Add(TotalRevenueAmount, row.Value);
        }
    }

    public void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        var fields = new KrRecordFields(writer);
        Rows(fields);
        Totals(fields);
    }

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        var fields = new KrRecordFields(reader, KrProfile.VersionOf(file));
        Rows(fields);
        // Must come before Totals: it derives EoMBalance, which isn't saved, and then the saved
        // totals replace the sums made here. Those can still include rows that were left out.
        UpdateTotals();
        Totals(fields);
        return this;
    }

    /// <summary>What is read goes to the row of its kind. One that this version doesn't know is left out.</summary>
    private void Rows(KrRecordFields fields)
    {
        List<(TransactionCategory Category, TransactionItem Item, int Value)> saved =
            [.. transactions.Select(static row => (row.Category, row.TransactionItem, row.Value))];
        fields.Of(saved, static (fields, ref row) =>
        {
            fields.Of(ref row.Category);
            fields.Of(ref row.Item);
            fields.Of(ref row.Value);
        });
        // Matches by item and ignores the saved category. When writing, this only puts the same
        // values back.
        foreach ((_, TransactionItem item, int value) in saved)
            if (transactions.Find(row => row.TransactionItem == item) is { } found) found.Value = value;
    }

    private void Totals(KrRecordFields fields)
    {
        TotalExpenseAmount = fields.Of(TotalExpenseAmount);
        TotalRevenueAmount = fields.Of(TotalRevenueAmount);
        EcoCycleCount = fields.Of(EcoCycleCount);
    }
}
