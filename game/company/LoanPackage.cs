using Kr.Localization;

namespace Kr;

/// <summary>A loan that the bank offers.</summary>
public sealed class LoanPackage(string packageID, int value, int requiredLevel)
{
    public string PackageID { get; } = packageID;

    public int Value { get; } = value;

    public int RequiredLevel { get; } = requiredLevel;

    /// <summary>What the player can do with it now.</summary>
    public LoanState LoanPackageState => KrFinanceBank.StateOf(this);

    public bool Available => LoanPackageState is LoanState.NORMAL or LoanState.RUNNING;

    /// <summary>Seconds of play for which the loan has been running.</summary>
    public float ActiveTime { get; set; }

    /// <summary>Seconds into the month at which it was taken.</summary>
    public float EcoTimeStamp { get; set; }

    /// <summary>Of a whole month.</summary>
    public float MonthlyInterest => KrEconomyManager.Instance.GetMonthlyInterest(this);

    /// <summary>The interest of this month so far.</summary>
    public int InterestDue => KrMoney.Round(KrEconomyManager.Instance.GetLoanRepayValue(this));

    /// <summary>What paying it back costs now, with the interest of this month.</summary>
    public int AmountDue => Value + InterestDue;

    [Unused] public string PackageName => $"{KrText.Bank_Loan_Title.Translate()} {PackageID}";
}
