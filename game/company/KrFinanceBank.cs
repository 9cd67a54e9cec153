using Kr.Persistence;

namespace Kr;

/// <summary>
/// The bank: three loans, of which one can run at a time. It decides what the player can take and pay back; the company's data books it
/// and knows which loan runs.
/// </summary>
public sealed class KrFinanceBank
{
    public static KrFinanceBank Instance { get; } = new();

    public LoanPackage[] AllLoanPackages { get; } = [new("I", 50000, 5), new("II", 250000, 10), new("III", 1000000, 15)];

    /// <inheritdoc cref="KrProfile.PlayerData.ActiveLoan"/>
    public static LoanPackage? CurrentLoan
    {
        get => KrProfileManager.ActiveProfile.Data.ActiveLoan;
        set => KrProfileManager.ActiveProfile.Data.ActiveLoan = value;
    }

    internal void ResetTimes()
    {
        foreach (LoanPackage package in AllLoanPackages)
        {
            package.EcoTimeStamp = 0;
            package.ActiveTime = 0;
        }
    }

    internal static LoanState StateOf(LoanPackage package)
    {
        if (KrProfileManager.ActiveProfile.PlayerLevel < package.RequiredLevel) return LoanState.LOCKED;
        if (CurrentLoan is not { } running) return LoanState.NORMAL;
        return running == package ? LoanState.RUNNING : LoanState.NOT_AVAILABLE;
    }

    public LoanPackage? GetLoanPackage(string loanID) => Array.Find(AllLoanPackages, package => package.PackageID == loanID);

    // What the player can do at the bank.

    /// <summary>What paying back the running loan costs now, with the interest of this month. 0 without a loan.</summary>
    public static int AmountDue => CurrentLoan?.AmountDue ?? 0;

    /// <summary>The interest of this month so far.</summary>
    public static int InterestDue => CurrentLoan?.InterestDue ?? 0;

    /// <summary>
    /// What the player must have to pay it back. A month's end takes no more than there is: who paid the loan back just before it, and
    /// took it again just after, would have had the month for nothing.
    /// </summary>
    public static int MoneyToRepay => KrMoney.Add(AmountDue, KrProfileManager.ActiveProfile.Data.CostsBesideLoan);

    public static bool CanRepay => CurrentLoan is not null && KrEconomyManager.HasMoneyFor(MoneyToRepay);

    /// <summary>The bank would give the player a loan now.</summary>
    public static bool OffersLoan =>
        Array.Exists(Instance.AllLoanPackages, static loan => loan.LoanPackageState == LoanState.NORMAL);

    /// <summary>False when the bank does not give this loan now; its state tells why.</summary>
    public bool TakeLoan(LoanPackage package)
    {
        if (!AllLoanPackages.Contains(package) || package.LoanPackageState != LoanState.NORMAL) return false;
        KrProfileManager.ActiveProfile.Data.TakeLoan(package);
        KrAdministration.SaveCompany();
        return true;
    }

    /// <summary>False when there is no loan, or too little money, see <see cref="MoneyToRepay"/>.</summary>
    public bool RepayLoan()
    {
        if (!CanRepay) return false;
        KrProfileManager.ActiveProfile.Data.RepayLoan();
        KrAdministration.SaveCompany();
        return true;
    }
}
