using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIHelper;

namespace Kr;

public partial class KrEconomyManager
{
    /// <summary>A month that ends between 0 and this is about even.</summary>
    private const int EvenBalance = 10000;

    /// <summary>Tells the player how the closed month has gone. Its sheet is still the current one.</summary>
    public void ShowEcoCycleEndingWindow(int ecoCost)
    {
        KrFinanceSheet closed = KrProfileManager.ActiveProfile.Data.CurrentSheet;
        closed.UpdateTotals();
        int balance = closed.AccountBalance;
        KrText result = balance < 0 ? KrText.financeCycleEndNegative
            : balance <= EvenBalance ? KrText.financeCycleEndNeutral : KrText.financeCycleEndPositive;
        string text = KrText.financeCycleEndText.Translate(
            result.Translate(GetMoneyString(balance, KrColorFormat.Auto, unsigned: true, showCurrencySymbol: true)),
            GetMoneyString(ecoCost, KrColorFormat.Negative, unsigned: true, showCurrencySymbol: true), "");
        KrUIWindowController.ShowConfirmWindow(KrText.financeCycleEndHeader.Translate(), text.TrimEnd(), null,
            static () => KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Default, KrUIScreen.ScreenType.Finances),
            KrText.okay.Translate(), KrText.Finances.Translate());
    }
}
