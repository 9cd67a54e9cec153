using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

/// <summary>A building that the player can add to the home base of one stage.</summary>
public abstract class KrHomebaseExtension(KrEVOStage location, float price)
{
    public enum ExtensionState { Locked = 0, Unlocked = 1, Built = 2 }

    private const float ResaleShare = 0.5f;
    private const float MonthlyShare = 0.1f;

    /// <summary>The price when the company was founded or loaded.</summary>
    protected int cost = KrMoney.Round(price);

    /// <summary>How the company's screens show it, once <see cref="InitUIElements"/> has run.</summary>
    public Sprite? mainIcon;
    public Sprite? smallIcon;
    public string titel = "";
    public string description = "";
    public bool uiSet;

    public KrEVOStage Location { get; } = location;

    /// <summary>What it costs now, with the player's skills.</summary>
    public abstract int Cost { get; set; }

    [Unused] public int ResellingValue => KrMoney.Round(cost * ResaleShare);

    /// <summary>What it costs each month.</summary>
    [Unused] public int MaintainanceCost { get; set; } = KrMoney.Round(KrMoney.Round(price) * MonthlyShare);

    public ExtensionState State { get; private set; }

    /// <summary>What analytics and the pictures' files call it.</summary>
    public abstract string Kind { get; }

    /// <summary>What it looks like in the yard.</summary>
    public string PicturePath => $"UI/Extensions/{Kind}_{Location}";

    public abstract void InitUIElements();

    /// <summary>What it does, and what that is worth to the company with its machines as they are now.</summary>
    protected string WithSavings(string work, float savedEachMonth) => IsLocked() || savedEachMonth < 1 ? work
        : Written.Sentences(work, KrText.homebaseExtension_Saves.Translate(MoneyText.Plain(savedEachMonth)));

    protected abstract void SetBuilt(bool isBuilt);

    public bool IsBuilt() => State == ExtensionState.Built;

    /// <summary>Extensions of a stage that the player has reached are unlocked by asking.</summary>
    public bool IsLocked()
    {
        if (KrProfileManager.ActiveProfile.PlayerUnlockedEVOStage < Location) return State == ExtensionState.Locked;
        if (!IsBuilt()) State = ExtensionState.Unlocked;
        return false;
    }

    public void ChangeState(ExtensionState state) => State = state;

    /// <summary>
    /// Builds it for the player. False when it is locked or stands already, or the player can't pay it, and then says so.
    /// </summary>
    public bool Buy()
    {
        if (IsLocked() || IsBuilt() || !KrEconomyManager.CanPay(Cost)) return false;
        OnBuild();
        KrAdministration.SaveCompany();
        return true;
    }

    /// <summary>False when there is nothing to sell.</summary>
    public bool Sell()
    {
        if (!IsBuilt()) return false;
        OnSale();
        KrAdministration.SaveCompany();
        return true;
    }

    /// <summary>Builds and pays it. Whoever asks has made sure that the player can pay.</summary>
    public void OnBuild()
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        profile.Spend(TransactionItem.HomebaseExtensionPurchase, Cost, KrAnalytics.MoneySpentCategory.HomebaseExtension);
        SetBuilt(true);
        ChangeState(ExtensionState.Built);
        KrAnalytics.LogHomebaseExtensionBuilt(Location, Kind, profile.TotalPlayedTime);
    }

    /// <summary>What its sale brings now: half its present price.</summary>
    public int SaleRevenue => KrMoney.Round(Cost * ResaleShare);

    /// <summary>Pulls it down.</summary>
    public void OnSale()
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        profile.Book(TransactionItem.HomebaseExtensionSale, SaleRevenue);
        SetBuilt(false);
        ChangeState(ExtensionState.Unlocked);
        KrAnalytics.LogHomebaseExtensionSold(Location, Kind, profile.TotalPlayedTime);
    }
}
