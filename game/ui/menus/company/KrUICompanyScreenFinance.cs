using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenFinance>(ScreenType.Finances, above: ScreenType.ManagementSelection)]

namespace Kr.UI;

/// <summary>The accounts of the running month and of the last five, by kinds of income and expenses.</summary>
public class KrUICompanyScreenFinance : KrUIScreen, IPagedScreen
{
    private const float SumsWidth = 420;
    private const float AmountWidth = 260;

    private List<KrFinanceSheet> sheets = [];
    private PageFrame frame = null!;
    private Tabs tabs = null!;
    private Table table = null!;
    private Text income = null!;
    private Text spending = null!;
    private Text result = null!;
    private KrUIText resultName = null!;
    private Text monthly = null!;
    private Text note = null!;

    /// <summary>Which month is shown first: 0 is the running one, 1 the last that has ended.</summary>
    public static int startSheetOffset;

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.Finances);
        Kit kit = frame.Kit;
        tabs = kit.Tabs(frame.Place.CutTop(56, 26), 0);
        tabs.Changed.Add(ShowMonth);
        Area sums = frame.Place.CutRight(SumsWidth, 24);
        Area rows = frame.Place;
        table = kit.Card(rows).Table(rows.Inset(16, 12), scrolls: true, AmountWidth);
        table.SetHead("x38_Icons_Money");
        BuildSums(kit.Card(sums), sums.Inset(32, 28));
    }

    private void BuildSums(Kit card, Area place)
    {
        income = card.Sum(ref place, KrText.accounts_income, Palette.Green, gap: 24);
        spending = card.Sum(ref place, KrText.accounts_spending, Palette.BrightRed, gap: 24);
        result = card.Sum(ref place, KrText.accounts_result, Palette.Text, out resultName, gap: 24);
        monthly = card.Sum(ref place, KrText.accounts_fixed, Palette.Text, gap: 24);
        note = card.Paragraph(place, "", Lettering.Small, Palette.SoftText, TextAlign.Right);
    }

    public override void FillScreen()
    {
        frame.ShowKeys(("LB", KrText.accounts_otherMonth));
        sheets = CompanySheets.All();
        int first = Math.Clamp(startSheetOffset, 0, sheets.Count - 1);
        startSheetOffset = 0;
        string[] names = new string[sheets.Count];
        for (int i = 0; i < names.Length; i++) names[i] = CompanySheets.NameOf(sheets, i);
        tabs.SetNames(names, first);
        ShowMonth(first);
    }

    public bool TurnPage(int by) => tabs.Step(by);

    private void ShowMonth(int index)
    {
        KrFinanceSheet sheet = sheets[index];
        table.Clear();
        AddCategory(KrText.accounts_oneTimeRevenue, sheet.GetTransactions(TransactionCategory.OneTimeRevenue));
        AddCategory(KrText.accounts_recurringRevenue, sheet.GetTransactions(TransactionCategory.RecurringRevenue));
        AddExpenses(sheet, isRunning: index == 0);
        KrText resultText = CompanySheets.ResultOf(sheet);
        table.AddTotal(resultText.Translate(), Signed(sheet.AccountBalance));
        if (index == 0) AddCategory(KrText.accounts_due, CompanySheets.Due());
        income.Content = MoneyText.Plain(sheet.TotalRevenueAmount);
        spending.Content = MoneyText.Plain(-sheet.TotalExpenseAmount);
        resultName.SetLocaKey(resultText);
        result.Content = KrUIHelper.GetMoneyString(
            sheet.AccountBalance, KrUIHelper.KrColorFormat.Disabled, unsigned: false, showCurrencySymbol: true);
        monthly.Content = MoneyText.Plain(index == 0 ? KrProfileManager.ActiveProfile.Data.CostsAtMonthEnd() : -sheet.EoMBalance);
        note.Content = index == 0 ? KrText.accounts_monthEnds.Translate(MinutesLeft()) : "";
        if (NeedsSelection) table.SelectFirst();
    }

    private static int MinutesLeft()
    {
        KrEconomyManager economy = KrEconomyManager.Instance;
        return (int)MathF.Ceiling((economy.CycleLength - economy.CurrentCycleTime) / 60);
    }

    /// <summary>Before the month's end, only repairs and returned machines are paid of what else comes every month.</summary>
    private void AddExpenses(KrFinanceSheet sheet, bool isRunning)
    {
        List<KrFinanceTransaction> once = sheet.GetTransactions(TransactionCategory.OneTimeExpense);
        List<KrFinanceTransaction> monthly = sheet.GetTransactions(TransactionCategory.RecurringExpense);
        AddCategory(KrText.accounts_oneTimeExpense, isRunning ? [.. once, .. monthly] : once);
        if (!isRunning) AddCategory(KrText.accounts_recurringExpense, monthly);
    }

    /// <summary>Rows without an amount would only hide the others.</summary>
    private void AddCategory(KrText name, List<KrFinanceTransaction> rows)
    {
        rows.RemoveAll(static row => row.Value == 0);
        if (rows.Count == 0) return;
        int sum = 0;
        foreach (KrFinanceTransaction row in rows) sum = KrMoney.Add(sum, row.Value);
        table.AddHeading(name.Translate(), Signed(sum));
        foreach (KrFinanceTransaction row in rows) table.AddRow(KrTextManager.GetTranslation(row.GetLocaKey()), Signed(row.Value));
    }

    private static string Signed(int amount) =>
        KrUIHelper.GetMoneyString(amount, KrUIHelper.KrColorFormat.Disabled, unsigned: false, showCurrencySymbol: true);

    public override void ActivateNavigation() => table.SelectFirst();
}
