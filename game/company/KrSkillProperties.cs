/*
 * Collects the effects of learned skills as factors and switches that other code reads through the
 * getters. KrSkillSystem ties the callbacks of its skill tree to one instance, and learning a
 * skill calls the matching setter here. Some setters replace a factor and others add to it, so
 * learning the same skills again needs a fresh instance. ResetSkillSystem therefore drops the tree
 * and this object together.
 */
namespace Kr;

/// <summary>What the learned skills change: factors that are 1, and switches that are off, until a skill changes them.</summary>
public sealed class KrSkillProperties
{
    private float moneyBonus = 1, xpBonus = 1, earthCapacity = 1;
    private float cargoPurchaseDiscount = 1, bulkReturnBonus = 1, machineRentalDiscount = 1, machinePurchaseDiscount = 1;
    private float machineDeliveryDiscount = 1;
    private float machineRepairCostsReduction = 1, extensionCostsReduction = 1, machineRepairSpeed = 1, machineMaintainanceCost = 1;

    public bool IsVirtualAssistantWorkerEnabled { get; private set; }

    public bool IsMerchantLoadEnabled { get; private set; }

    public bool IsCargoSiteDeliveryEnabled { get; private set; }

    public float GetMoneyBonus() => moneyBonus;

    public float GetXPBonus() => xpBonus;

    /// <summary>Share of their capacity that buckets and beds hold; all of it with the whole branch learned.</summary>
    public float GetEarthCapacityFactor() => earthCapacity - KrSkillSystem.FullEarthCapacity;

    /// <summary>
    /// A factor for the price, not the share saved; the limits keep it between nothing and the full
    /// price.
    /// </summary>
    public float GetCargoPurchaseDiscount() => Math.Clamp(cargoPurchaseDiscount, 0, 1);

    public float GetBulkReturnBonus() => bulkReturnBonus;

    public float GetMachineRentalDiscount() => Math.Clamp(machineRentalDiscount, 0, 1);

    public float GetMachinePurchaseDiscount() => Math.Clamp(machinePurchaseDiscount, 0, 1);

    public float GetMachineDeliveryDiscount() => Math.Clamp(machineDeliveryDiscount, 0, 1);

    public float GetMachineRepairCostReduction() => Math.Clamp(machineRepairCostsReduction, 0, 1);

    public float GetExtensionCostReduction() => Math.Clamp(extensionCostsReduction, 0, 1);

    public float GetRepairSpeedBonus() => machineRepairSpeed;

    /// <summary>
    /// What is left to pay: the skill's -0.25 makes this 0.75.
    /// </summary>
    public float GetMachineMaintainanceCostReduction() => machineMaintainanceCost;

    /// <summary>
    /// Replaces the former bonus, because each level of the branch brings its whole sum: after
    /// 0.05, 0.1, 0.15 and 0.2 the factor is 1.2, not 1.5.
    /// </summary>
    public void SetMoneyXpBonus(float m) => moneyBonus = xpBonus = 1 + m;

    /// <summary>
    /// Replaces too. GetEarthCapacityFactor takes 0.2 off, so 0.05 gives 0.85 and the last level's
    /// 0.2 gives 1.
    /// </summary>
    public void SetEarthCapacity(float m) => earthCapacity = 1 + m;

    /// <summary>
    /// Adds to the factor, and discounts come as negative numbers: -0.2 turns 1 into 0.8.
    /// </summary>
    public void SetCargoDiscount(float m) => cargoPurchaseDiscount += m;

    public void SetBulkReturnBonus(float m) => bulkReturnBonus += m;

    public void SetMachineRentalDiscount(float m) => machineRentalDiscount += m;

    public void SetMachinePurchaseDiscount(float m) => machinePurchaseDiscount += m;

    public void SetMachineDeliveryDiscount(float m) => machineDeliveryDiscount += m;

    public void SetMachineRepairCostReduction(float m) => machineRepairCostsReduction += m;

    public void SetExtensionCostReduction(float m) => extensionCostsReduction += m;

    public void SetMachineRepairSpeed(float m) => machineRepairSpeed += m;

    public void SetMachineMaintainanceCost(float m) => machineMaintainanceCost += m;

    public void UnlockVirtualAssistantWorker(bool enable) => IsVirtualAssistantWorkerEnabled = enable;

    public void UnlockCargoMerchantLoad(bool enable) => IsMerchantLoadEnabled = enable;

    public void UnlockCargoSiteDelivery(bool enable) => IsCargoSiteDeliveryEnabled = enable;
}
