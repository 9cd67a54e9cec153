using Kr.Persistence;

namespace Kr;

// What the player can do at the bank.
public sealed partial class KrFinanceBank
{
    /// <summary>What paying back the running loan costs now, with the interest of this month. 0 without a loan.</summary>
    public static int AmountDue => currentLoan is null ? 0 : currentLoan.Value + InterestDue;

    /// <summary>The interest of this month so far.</summary>
    public static int InterestDue => KrMoney.Round(KrEconomyManager.Instance.GetLoanRepayValue(currentLoan));

    public static bool CanRepay => currentLoan is not null && KrEconomyManager.HasMoneyFor(AmountDue);

    /// <summary>The bank would give the player a loan now.</summary>
    public static bool OffersLoan =>
        Array.Exists(Instance.AllLoanPackages, static loan => loan.LoanPackageState == LoanState.NORMAL);

    /// <summary>False when the bank does not give this loan now; its state tells why.</summary>
    public bool TakeLoan(LoanPackage package)
    {
        if (!AllLoanPackages.Contains(package) || package.LoanPackageState != LoanState.NORMAL) return false;
        KrProfileManager.ActiveProfile.Data.SetLoan(package);
        CurrentLoan = package;
        KrAdministration.SaveCompany();
        return true;
    }

    /// <summary>False when there is no loan, or not enough money for it and its interest.</summary>
    public bool RepayLoan()
    {
        if (!CanRepay) return false;
        KrProfileManager.ActiveProfile.Data.RepayLoan();
        KrAdministration.SaveCompany();
        return true;
    }
}
