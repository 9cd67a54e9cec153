using Kr.Localization;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenBank>(ScreenType.BankSelection, above: ScreenType.CompanySelection)]

namespace Kr.UI;

/// <summary>The bank: how the company's money has gone, and the ways to more of it.</summary>
public sealed class KrUICompanyScreenBank : KrUISelectionScreen
{
    internal const float ChartHeight = 360;

    private static readonly Way coinPacks =
        new(ScreenType.BankInAppPurchase, "x50_Icons_Money", KrText.bank_coins, static () => KrText.bank_coinsInfo.Translate());

    private AccountsCard accounts = null!;

    protected override KrText Title => KrText.company_bank;

    /// <summary>Without a store nobody is led to its empty shelves.</summary>
    protected override IReadOnlyList<Way> Ways { get; } =
    [
        new(ScreenType.BankLoanSelection, "x34_Icons_Kredit", KrText.bank_loans, DescribeLoan),
        new(ScreenType.Finances, "x50_Icons_Contracts", KrText.Finances, static () => KrText.bank_financesInfo.Translate()),
        .. KrBilling.IsAvailable ? (Way[])[coinPacks] : [],
    ];

    protected override void BuildAbove(Kit kit, ref Area place) => accounts = new AccountsCard(kit, place.CutTop(ChartHeight, 24));

    public override void FillScreen()
    {
        base.FillScreen();
        accounts.Show();
    }

    private static string DescribeLoan() => KrFinanceBank.CurrentLoan is { } loan
        ? KrText.bank_loanRunning.Translate(MoneyText.Plain(loan.Value)) : KrText.bank_loansInfo.Translate();
}
