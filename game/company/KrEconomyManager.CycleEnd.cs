using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIHelper;

namespace Kr;

public partial class KrEconomyManager
{
    /// <summary>A month that ends between 0 and this is about even.</summary>
    private const int EvenBalance = 10000;

    /// <summary>A machine in this condition or a worse one needs care.</summary>
    private const float PoorCondition = 0.5f;

    /// <summary>Shares of the month's expenses: rent that takes more is much, revenue that brings no more is little.</summary>
    private const float MuchRent = 0.33f;
    private const float LittleRevenue = 0.5f;

    /// <summary>Tells the player how the closed month has gone. Its sheet is still the current one.</summary>
    public void ShowEcoCycleEndingWindow(int ecoCost)
    {
        KrFinanceSheet closed = KrProfileManager.ActiveProfile.Data.CurrentSheet;
        string text = KrText.financeCycleEndText.Translate(
            ResultOf(closed.AccountBalance),
            GetMoneyString(ecoCost, KrColorFormat.Negative, unsigned: true, showCurrencySymbol: true),
            AdviceFor(closed));
        KrUIWindowController.ShowConfirmWindow(
            KrText.financeCycleEndHeader.Translate(), text.TrimEnd(), null, OpenClosedSheet, KrText.okay.Translate(),
            KrText.Finances.Translate());
    }

    private static string ResultOf(int balance) =>
        SentenceFor(balance).Translate(GetMoneyString(balance, KrColorFormat.Auto, unsigned: true, showCurrencySymbol: true));

    internal static KrText SentenceFor(int balance) => balance switch
    {
        < 0 => KrText.financeCycleEndNegative,
        <= EvenBalance => KrText.financeCycleEndNeutral,
        _ => KrText.financeCycleEndPositive,
    };

    /// <summary>The most pressing of what could be done better, if anything.</summary>
    private string AdviceFor(KrFinanceSheet closed)
    {
        float expenses = Math.Abs((float)closed.TotalExpenseAmount);
        if (KrMachineManager.Instance.AllMachineData.Any(static machine =>
            machine.IsOwnedByPlayer && machine.MachineCondition <= PoorCondition))
            return KrText.financeCycleEndHintMaintenance.Translate();
        float rent = GetTotalMachineRentalCosts();
        if (rent > 0 && rent >= MuchRent * expenses) return KrText.financeCycleEndHintRent.Translate();
        return closed.TotalRevenueAmount <= LittleRevenue * expenses ? KrText.financeCycleEndHintRevenue.Translate() : "";
    }

    private static void OpenClosedSheet()
    {
        KrUICompanyScreenFinance.startSheetOffset = 1;
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Default, KrUIScreen.ScreenType.Finances);
    }
}
