using Kr.Core;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

/// <summary>Lowers the maintenance of all machines.</summary>
public sealed class KrGasStationExtension(KrEVOStage location)
    : KrHomebaseExtension(location, KrEconomyManager.Instance.GetgasStationPurchaseCosts())
{
    /// <summary>The share that each gas station saves, unless content says otherwise.</summary>
    public const float MAINTAINANCE_REDUCTION = 0.05f;

    public override int Cost { get => KrMoney.Round(KrEconomyManager.Instance.GetgasStationPurchaseCosts()); set => cost = value; }

    protected override string Kind => "GasStation";

    public override void InitUIElements()
    {
        mainIcon = KrUIManager.GetIcon(KrSprite.x128_Icons_Gasstation);
        smallIcon = KrUIManager.GetIcon(KrSprite.x50_Icons_Gasstation);
        titel = KrText.homebaseExtension_GasStation.Translate();
        KrBalancingManager balancing = KrBalancingManager.Instance;
        float upkeep = KrEconomyManager.Instance.GetTotalMachineMaintainanceCosts() / (1 - balancing.GasStationMaintenanceCostReduction);
        description = Written.Sentences(
            KrText.homebaseExtension_GasStation_Description.Translate(KrMoney.Round(balancing.gasStationReduction * 100)),
            KrText.homebaseExtension_GasStation_Saves.Translate(MoneyText.Plain(upkeep * balancing.gasStationReduction)));
        uiSet = true;
    }

    protected override void SetBuilt(bool isBuilt) => KrProfileManager.ActiveProfile.Data.BuildGasstation(Location, isBuilt);
}
