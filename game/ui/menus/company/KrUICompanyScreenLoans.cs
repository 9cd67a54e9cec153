using Kr.Localization;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenLoans>(ScreenType.BankLoanSelection, above: ScreenType.BankSelection)]

namespace Kr.UI;

/// <summary>The loans of the bank, below the company's accounts.</summary>
public sealed class KrUICompanyScreenLoans : KrUIScreen
{
    private readonly List<KrUICardLoan> cards = [];
    private PageFrame frame = null!;
    private AccountsCard accounts = null!;

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.company_bank);
        accounts = new AccountsCard(frame.Kit, frame.Place.CutTop(KrUICompanyScreenBank.ChartHeight, 24));
    }

    public override void FillScreen()
    {
        frame.ShowKeys(("A", KrText.UILegend_Confirm));
        accounts.Show();
        LoanPackage[] loans = KrFinanceBank.Instance.AllLoanPackages;
        if (cards.Count == 0) BuildCards(loans.Length);
        for (int i = 0; i < loans.Length; i++) cards[i].Show(loans[i]);
    }

    private void BuildCards(int count)
    {
        foreach (Area place in frame.Place.Columns(count, 24))
            cards.Add(KrUICardLoan.Build(frame.Kit, place, () => RefreshScreen(immediate: true)));
        NavigationStartElement = cards[0].Button;
    }
}
