using Kr.Persistence;

namespace Kr;

/// <summary>The bank: three loans, of which one can run at a time.</summary>
public sealed partial class KrFinanceBank
{
    private static LoanPackage? currentLoan;

    private readonly LoanPackage[] packages = [new("I", 50000, 5), new("II", 250000, 10), new("III", 1000000, 15)];

    public static KrFinanceBank Instance { get; } = new();

    /// <summary>Taking a loan notes the time of the month; taking none resets the times of all.</summary>
    public static LoanPackage? CurrentLoan
    {
        get => currentLoan;
        set
        {
            currentLoan = value;
            if (value is not null)
            {
                value.EcoTimeStamp = KrEconomyManager.Instance.CurrentCycleTime;
                return;
            }
            foreach (LoanPackage package in Instance.packages)
            {
                package.EcoTimeStamp = 0;
                package.ActiveTime = 0;
            }
        }
    }

    /// <summary>All loans with their present states.</summary>
    public LoanPackage[] AllLoanPackages
    {
        get
        {
            int level = KrProfileManager.ActiveProfile.PlayerLevel;
            foreach (LoanPackage package in packages)
            {
                package.LoanPackageState = level < package.RequiredLevel ? LoanState.LOCKED
                    : package == currentLoan ? LoanState.RUNNING
                    : currentLoan is not null ? LoanState.NOT_AVAILABLE : LoanState.NORMAL;
                package.Available = package.LoanPackageState is LoanState.NORMAL or LoanState.RUNNING;
            }
            return packages;
        }
    }

    public LoanPackage? GetLoanPackage(string loanID) => Array.Find(packages, package => package.PackageID == loanID);
}
