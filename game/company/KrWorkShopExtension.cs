using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

/// <summary>The first one repairs stored machines, each further one makes that faster. The first home base gets it for nothing.</summary>
public sealed class KrWorkShopExtension(KrEVOStage location)
    : KrHomebaseExtension(location, location == KrEVOStage.EVO1 ? 0 : KrEconomyManager.Instance.GetWorkshopPurchaseCosts())
{
    /// <summary>The share by which each workshop repairs faster.</summary>
    public const float REPAIR_SPEED = 0.05f;

    public override int Cost
    {
        get => Location == KrEVOStage.EVO1 ? cost : KrMoney.Round(KrEconomyManager.Instance.GetWorkshopPurchaseCosts());
        set => cost = value;
    }

    public override string Kind => "Workshop";

    public override void InitUIElements()
    {
        mainIcon = KrUIManager.GetIcon(KrSprite.x128_Icons_Workshop);
        smallIcon = KrUIManager.GetIcon(KrSprite.x50_Icons_Workshop);
        titel = KrText.homebaseExtension_Workshop.Translate();
        description = IsOnlyOne
            ? WithSavings(KrText.homebaseExtension_Workshop_First.Translate(), KrEconomyManager.Instance.GetMonthlyRepairs())
            : KrText.homebaseExtension_Workshop_Description.Translate(KrMoney.Round(REPAIR_SPEED * 100));
        uiSet = true;
    }

    private bool IsOnlyOne => KrProfileManager.ActiveProfile.Data.WorkshopsBuilt == (IsBuilt() ? 1 : 0);

    protected override void SetBuilt(bool isBuilt) => KrProfileManager.ActiveProfile.Data.BuildWorkshop(Location, isBuilt);
}
