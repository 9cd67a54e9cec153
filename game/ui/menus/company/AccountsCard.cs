/*
 * Draws six months of income and spending as columns with their names below, and the sums of the
 * newest month at the side. The constructor lays everything out once with empty names; Show reads
 * the finance sheets and fills it, and has to be called again when they change.
 */
using Kr.Localization;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>What came in and went out in the last months, as columns; beside them the sums of the running one.</summary>
public sealed class AccountsCard
{
    private const int Months = 6;
    private const float NameHeight = 34;

    private readonly ColumnChart chart;
    private readonly Text[] names = new Text[Months];
    private readonly Text income;
    private readonly Text spending;
    private readonly Text result;
    private readonly KrUIText resultName;

    public AccountsCard(Kit page, Area place)
    {
        Kit card = page.Card(place, "Accounts");
        Area inside = place.Inset(32, 24);
        Area sums = inside.CutRight(380, 56);
        income = card.Sum(ref sums, KrText.accounts_income, Palette.Green);
        spending = card.Sum(ref sums, KrText.accounts_spending, Palette.BrightRed);
        result = card.Sum(ref sums, KrText.accounts_result, Palette.Text, out resultName);
        // The names are cut from the same area that the chart then fills, in equal parts without
        // gaps, so both span the same width.
        Area row = inside.CutBottom(NameHeight, 12);
        Area[] columns = row.Columns(Months, 0);
        for (int i = 0; i < Months; i++) names[i] = card.Label(columns[i], "", Lettering.Small, Palette.SoftText, TextAlign.Center);
        chart = card.Place("Chart", inside).Add<ColumnChart>(added => added.IsPointerTarget = false);
    }

    /// <summary>
    /// Needs at least one sheet, as the sums read sheets[0], the newest.
    /// </summary>
    public void Show()
    {
        List<KrFinanceSheet> sheets = CompanySheets.All();
        var columns = new (float Up, float Down)[Months];
        for (int i = 0; i < Months; i++)
        {
            // Sheets run from new to old, columns from old to new: column 0 shows sheet 5, column
            // 5 sheet 0. With two sheets only columns 4 and 5 are filled; the others keep zero and
            // an empty name.
            int back = Months - 1 - i;
            bool isThere = back < sheets.Count;
            names[i].Content = isThere ? CompanySheets.NameOf(sheets, back) : "";
            if (isThere) columns[i] = (sheets[back].TotalRevenueAmount, -sheets[back].TotalExpenseAmount);
        }
        chart.SetColumns(columns);
        income.Content = MoneyText.Plain(sheets[0].TotalRevenueAmount);
        // The sign is turned as for the columns, so -500 reads as 500.
        spending.Content = MoneyText.Plain(-sheets[0].TotalExpenseAmount);
        resultName.SetLocaKey(CompanySheets.ResultOf(sheets[0]));
        // The balance keeps its sign, unlike the two sums above it.
        result.Content = KrUIHelper.GetMoneyString(
            sheets[0].AccountBalance, KrUIHelper.KrColorFormat.Disabled, unsigned: false, showCurrencySymbol: true);
    }
}
