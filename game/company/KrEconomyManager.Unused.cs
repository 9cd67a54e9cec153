/*
 * Hands out economy factors and unit prices without the skill discounts, and changes no state.
 */
using Kr.Scene.Terrain;

namespace Kr;

// What the delivered game never uses.
public partial class KrEconomyManager
{
    [Unused] public float GetMachineValueLossPerKm() => efMachineValueLossDistance;

    /// <summary>
    /// Inverts the undiscounted cost: 5000 buys 5 cubic metres of gravel at 1000 each.
    /// </summary>
    [Unused] public float GetBulkVolumeForMoney(int money, GroundType bulkType) => money / UnitPrice(bulkType);

    [Unused] public int GetExtensionMaintainingCost() => efHomebaseExtensionMaintaining;

    [Unused] public float GetBuilderLicensePrice(string licenseID) => efBuilderLicense * 100000;

    [Unused] public float GetRealEstateExpense() => efRealEstateExpenses * 100;
}
