/*
 * Keeps one row per kind of income or expense for a month, with running totals, and saves and
 * loads them. Add books an amount into its row and into the revenue or expense total at once,
 * while UpdateTotals derives the totals anew from the rows and alone sets EoMBalance. Whoever
 * needs that balance after a booking therefore calls UpdateTotals first. Write and Read share one
 * fixed order of fields and must change together.
 */
using Kr.FileSystem;
using Kr.Persistence;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr;

/// <summary>The company's income and expenses of one month, a row for each kind.</summary>
public sealed class KrFinanceSheet : ISerializableData
{
    /// <summary>
    /// Each item may stand here only once, because Add and Read look a row up by its item alone and
    /// take the first match.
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
    /// Taken when the sheet is made, so the economy manager must exist by then; Read replaces it
    /// with the saved month.
    /// </summary>
    public uint EcoCycleCount { get; private set; } = KrEconomyManager.Instance.CurrentCycleCount;

    /// <summary>
    /// Expenses are held as a negative sum, hence the Abs: revenue 1300 and expenses -500 give 800.
    /// </summary>
    public int AccountBalance => TotalRevenueAmount - Math.Abs(TotalExpenseAmount);

    /// <summary>Copies of the rows. Setting them replaces the rows and sums them up again.</summary>
    public List<KrFinanceTransaction> Transactions
    {
        get => transactions.ConvertAll(row => new KrFinanceTransaction(row.Category, row.TransactionItem, row.Value));
        set
        {
            transactions.Clear();
            // An item missing from the new list has no row afterwards, and Add then refuses it.
            transactions.AddRange(value);
            UpdateTotals();
        }
    }

    public static KrFinanceSheet CreateInstance() => new();

    /// <summary>
    /// The list is new but its rows are the sheet's own, so changing a Value changes the sheet and
    /// leaves the totals as they were.
    /// </summary>
    public List<KrFinanceTransaction> GetTransactions(TransactionCategory category) =>
        transactions.FindAll(row => row.Category == category);

    /// <summary>Books revenues as positive, expenses as negative values.</summary>
    public void Add(TransactionCategory category, TransactionItem item, int value)
    {
        if (transactions.Find(row => row.TransactionItem == item) is not { } found)
        {
            Log.Warning("WARNING TRANSACTION DOES NOT EXIST. INITIALIZE IT FIRST");
            return;
        }
        found.Value = KrMoney.Add(found.Value, value);
        // The caller's category picks the total, though the row was found by item. It has to match
        // the row's own, or the next UpdateTotals moves the amount to the other side.
        if (category is TransactionCategory.OneTimeRevenue or TransactionCategory.RecurringRevenue)
        {
            // A wrong sign is only logged; the amount is booked all the same.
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
    /// Recurring rows count twice, in EoMBalance and in their total. Rental 300, machine sale 1000
    /// and employees -500 give revenue 1300, expenses -500 and EoMBalance -200.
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
            // Relies on the order of the enum: both expense categories must come after
            // RecurringRevenue, and OneTimeRevenue before it.
            if (row.Category > TransactionCategory.RecurringRevenue) TotalExpenseAmount = KrMoney.Add(TotalExpenseAmount, row.Value);
            else TotalRevenueAmount = KrMoney.Add(TotalRevenueAmount, row.Value);
        }
    }

    public void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        WriteInt32(writer, transactions.Count);
        foreach (KrFinanceTransaction row in transactions)
        {
            WriteInt32(writer, (int)row.Category);
            // Items are saved as numbers, so renumbering the enum would put old amounts into other
            // rows.
            WriteInt32(writer, (int)row.TransactionItem);
            WriteInt32(writer, row.Value);
        }
        WriteInt32(writer, TotalExpenseAmount);
        WriteInt32(writer, TotalRevenueAmount);
        WriteUInt32(writer, EcoCycleCount);
    }

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        int count = CheckCount(reader, ReadInt32(reader));
        for (int i = 0; i < count; i++)
        {
            ReadInt32(reader); // the category: each row of a sheet has its own
            var item = (TransactionItem)ReadInt32(reader);
            int value = ReadInt32(reader);
            // An unknown item is dropped, but its three numbers have been read, so the next row
            // still starts at the right place.
            if (transactions.Find(row => row.TransactionItem == item) is { } found) found.Value = value;
        }
        // EoMBalance isn't saved and must come from the rows; the two totals are then overwritten
        // by the saved ones.
        UpdateTotals();
        TotalExpenseAmount = ReadInt32(reader);
        TotalRevenueAmount = ReadInt32(reader);
        EcoCycleCount = ReadUInt32(reader);
        return this;
    }
}
