/*
 * Prices a gas station, fills the inherited display fields and records in the active profile
 * whether it stands. The base class runs buying and selling and calls SetBuilt from both. The
 * description holds the saving as it was when InitUIElements ran, so that must run again to show
 * later changes.
 */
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

    /// <summary>
    /// Reading asks for the present price each time; setting changes only the inherited field, from
    /// which ResellingValue is worked out.
    /// </summary>
    public override int Cost { get => KrMoney.Round(KrEconomyManager.Instance.GetgasStationPurchaseCosts()); set => cost = value; }

    public override string Kind => "GasStation";

    public override void InitUIElements()
    {
        mainIcon = KrUIManager.GetIcon(KrSprite.x128_Icons_Gasstation);
        smallIcon = KrUIManager.GetIcon(KrSprite.x50_Icons_Gasstation);
        titel = KrText.homebaseExtension_GasStation.Translate();
        int share = KrMoney.Round(KrBalancingManager.Instance.gasStationReduction * 100);
        description = WithSavings(KrText.homebaseExtension_GasStation_Description.Translate(share), SavedEachMonth);
        uiSet = true;
    }

    /// <summary>With the company's machines as they are now, and the other fuel stations.</summary>
    private static float SavedEachMonth
    {
        get
        {
            KrBalancingManager balancing = KrBalancingManager.Instance;
            float left = 1 - balancing.GasStationMaintenanceCostReduction;
            // The total is already lowered by the present reduction, so dividing undoes that: 900
            // at a reduction of 0.1 is 1000 in full, of which a share of 0.05 saves 50.
            float upkeep = KrEconomyManager.Instance.GetTotalMachineMaintainanceCosts() / left;
            return upkeep * balancing.gasStationReduction;
        }
    }

    protected override void SetBuilt(bool isBuilt) => KrProfileManager.ActiveProfile.Data.BuildGasstation(Location, isBuilt);
}
