using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

public partial class KrEconomyManager
{
    /// <summary>
    /// Ask before anything is charged. A sum that the account would not take counts as too much for anybody. What a plant is about to
    /// charge is spent already.
    /// </summary>
    public static bool HasMoneyFor(int price)
    {
        int free = Math.Max(0, KrProfileManager.ActiveProfile.PlayerMoney - KrGravelPlantUnloader.AmountDue);
        return price <= free && price <= KrProfile.LARGEST_CHARGE;
    }

    /// <summary>The same, and tells the player if not.</summary>
    public static bool CanPay(int price)
    {
        if (HasMoneyFor(price)) return true;
        string sum = KrUIHelper.GetMoneyString(price, KrUIHelper.KrColorFormat.Disabled, unsigned: true, showCurrencySymbol: true);
        KrText advice = KrFinanceBank.OffersLoan ? KrText.InsufficientMoney_Description : KrText.InsufficientMoney_noLoan;
        KrUIWindowController.ShowConfirmWindow(KrText.InsufficientMoney_Header.Translate(), advice.Translate(sum), null);
        return false;
    }
}
