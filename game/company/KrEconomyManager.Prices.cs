using Kr.Core;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Scene.Terrain;

namespace Kr;

// What things cost. Nothing is charged here: whoever asks rounds the amount and books it.
public partial class KrEconomyManager
{
    /// <summary>Metres up to which a machine is moved for nothing, and what a longer way costs at least.</summary>
    private const float ShortestDelivery = 150;
    private const float CheapestDelivery = 500;

    private static KrSkillProperties Skills => KrSkillSystem.SkillProperties;

    private static KrMachine.MachineData Entry(KrMachine.MachineID machineID) => KrMachineManager.Instance.GetMachineData(machineID);

    public float GetMachinePrice(KrMachine.MachineID machineID) =>
        Entry(machineID).price * efMachinePurchase * Skills.GetMachinePurchaseDiscount();

    /// <summary>What the dealer asks for it now, with a special offer if there is one.</summary>
    public int GetMachineOffer(KrMachine.MachineID machineID) => KrMoney.Round(GetMachinePrice(machineID) * OfferFactor);

    /// <summary>What a special offer leaves of the price; 1 without one.</summary>
    public static float OfferFactor => KrFirebase.VehicleDiscountEnabled ? KrFirebase.VehicleDiscountValue : 1;

    public float GetMachineRentalCosts(KrMachine.MachineID machineID) =>
        efMachineRentalFactor * Entry(machineID).price * Skills.GetMachineRentalDiscount();

    /// <param name="machineID">The machine.</param>
    /// <param name="timeOwned">Seconds of the month, see <see cref="GetTimeOwnedThisMonth"/>.</param>
    public float GetMachineCurrentRentalCosts(KrMachine.MachineID machineID, float timeOwned) =>
        GetMachineRentalCosts(machineID) * ShareOfMonth(timeOwned);

    /// <summary>What is to be paid when the machine is given back now.</summary>
    public int GetRentDue(KrMachine.MachineID machineID) =>
        KrMoney.Round(GetMachineCurrentRentalCosts(machineID, GetTimeOwnedThisMonth(machineID)));

    /// <summary>After so many seconds, it would have cost less to buy the machine and to sell it again than to rent it.</summary>
    public float GetTimeUntilBuyingPays(KrMachine.MachineID machineID)
    {
        float lost = GetMachineOffer(machineID) - GetResaleOfNew(machineID, OfferFactor);
        float savedEachMonth = GetMachineRentalCosts(machineID) - GetMachineMaintenanceCosts(machineID, fullHealth: true);
        return lost <= 0 ? 0 : savedEachMonth <= 0 ? float.PositiveInfinity : lost / savedEachMonth * CycleLength;
    }

    /// <summary>How much of the running month something has lasted.</summary>
    private float ShareOfMonth(float time) => CurrentCycleTime < CycleLength ? MathF.Min(time, CurrentCycleTime) / CycleLength : 1;

    /// <summary>By the month's own clock, which doesn't always run when the player's does.</summary>
    public float GetTimeOwnedThisMonth(KrMachine.MachineID machineID) =>
        TimeSince(KrProfileManager.ActiveProfile.GetMachineStats(machineID).ecoCycleTimeStamp);

    private float TimeSince(float timeStamp) => CurrentCycleTime - Math.Clamp(timeStamp, 0, CurrentCycleTime);

    public float GetTotalMachineRentalCosts() => KrMachineManager.Instance.ActiveMachineData
        .Where(static machine => machine.machineExistence == KrMachineExistence.Rented)
        .Sum(machine => GetMachineRentalCosts(machine.machineID));

    public float GetMachineMaintenanceCosts(KrMachine.MachineID machineID, bool fullHealth)
    {
        KrMachine.MachineData machine = Entry(machineID);
        float wear = fullHealth ? 1 : EvaluateMachineCondition(machine.MachineCondition);
        float gasStations = 1 - KrBalancingManager.Instance.GasStationMaintenanceCostReduction;
        return wear * machine.maintenanceCost * gasStations * efMachineMaintenance * Skills.GetMachineMaintainanceCostReduction();
    }

    public float GetTotalMachineMaintainanceCosts() => KrMachineManager.Instance.AllMachineData
        .Where(static machine => machine.IsOwnedByPlayer).Sum(machine => GetMachineMaintenanceCosts(machine.machineID, fullHealth: false));

    /// <summary>1 for a new machine, 2 for a worn-out one.</summary>
    public static float EvaluateMachineCondition(float condition) => MathF.Pow(2, MathF.Pow(1 - MathF.Pow(condition, 0.9f), 1.5f));

    public float GetMachineRepairCosts(KrMachine.MachineID machineID) => RepairCosts(Entry(machineID), Entry(machineID).MachineCondition);

    private float RepairCosts(KrMachine.MachineData machine, float condition) =>
        EvaluateRepairFactor(condition) * machine.price * efRepairCostFactor * Skills.GetMachineRepairCostReduction();

    /// <summary>What it would cost to have repaired what the company's machines wear off in a month of work.</summary>
    public float GetMonthlyRepairs()
    {
        float wear = GetMachineValueLossPerUsageMinute() * CycleLength / 60;
        return KrMachineManager.Instance.AllMachineData
            .Where(static machine => machine.machineExistence == KrMachineExistence.Purchased && machine.WearsOff)
            .Sum(machine => RepairCosts(machine, Math.Max(0, machine.MachineCondition - wear)) - GetMachineRepairCosts(machine.machineID));
    }

    /// <summary>0 for a new machine, 2 for a worn-out one.</summary>
    public static float EvaluateRepairFactor(float condition) => MathF.Pow(3, MathF.Pow(1 - MathF.Pow(condition, 0.9f), 1.3f)) - 1;

    public float GetMachineResellingValue(KrMachine.MachineID machineID) =>
        GetResaleOfNew(machineID, KrProfileManager.ActiveProfile.GetMachineStats(machineID).paidShare)
        * (1 - (1 - Entry(machineID).MachineCondition) * efMachineMaxResaleReduction);

    /// <summary>
    /// Before any wear. By the catalogue: who learns to buy cheaper doesn't own less. Only what came from a special offer sells for its
    /// share again.
    /// </summary>
    private float GetResaleOfNew(KrMachine.MachineID machineID, float paidShare) =>
        Entry(machineID).price * efMachinePurchase * paidShare * efMachineBasicResaleFactor;

    public float GetMachineDeliveryCosts(KrMachine.MachineID machineID, float distance) => distance < ShortestDelivery ? 0 : MathF.Max(
        CheapestDelivery, distance / 1000 * (Entry(machineID).deliveryCost / 2.5f) * Skills.GetMachineDeliveryDiscount());

    public float GetMachineValueLossPerUsageMinute() => efMachineValueLossUsageTime;

    public float GetMachineValueLossPerIdleMinute() => efMachineValueLossIdleTime;

    public float GetMachineValueRepairPerMinute() =>
        efMachineValueRepairAmount
        * (Skills.GetRepairSpeedBonus() + KrWorkShopExtension.REPAIR_SPEED * KrProfileManager.ActiveProfile.Data.WorkshopsBuilt);

    public float GetBulkCargoCost(float volume, GroundType bulkType) => volume * UnitPrice(bulkType);

    /// <summary>What the seller pays for it.</summary>
    public float GetBulkCargoReturnRevenue(float volume, GroundType bulkType) =>
        GetBulkCargoCost(volume, bulkType) * 0.5f * Skills.GetBulkReturnBonus();

    /// <summary>
    /// What the load of a machine brings when it is given up. Concrete and hot asphalt can only be bought, and their price comes back. All
    /// else may have been dug for nothing.
    /// </summary>
    public float GetLoadValue(float volume, GroundType bulkType) => bulkType is GroundType.CONCRETE or GroundType.ASPHALT_HOT_CARGO
        ? GetBulkCargoCost(volume, bulkType) : GetBulkCargoReturnRevenue(volume, bulkType);

    /// <summary>Of a cubic metre.</summary>
    public static float UnitPrice(GroundType bulkType) => bulkType switch
    {
        GroundType.SOIL_CARGO or GroundType.CONCRETE => 500,
        GroundType.GRAVEL_CARGO => 1000,
        GroundType.SAND_CARGO => 750,
        GroundType.ASPHALT_HOT_CARGO or GroundType.ASPHALT_OLD_CARGO => 1500,
        _ => 1,
    };

    public float GetWorkshopPurchaseCosts() => efWorkshopBaseCost * Skills.GetExtensionCostReduction();

    public float GetgasStationPurchaseCosts() => efGasStationBaseCost * Skills.GetExtensionCostReduction();

    /// <summary>What one of them costs each month, as it is charged now.</summary>
    public int GetExtensionUpkeep(KrHomebaseExtension extension) => HasUpkeep(extension) ? KrMoney.Round(UpkeepOfExtensions(1)) : 0;

    public float GetTotalHomebaseExtensionCost() =>
        UpkeepOfExtensions(KrProfileManager.ActiveProfile.Data.BuiltExtensions.Count(HasUpkeep));

    /// <summary>The workshop of the first homebase costs nothing.</summary>
    private static bool HasUpkeep(KrHomebaseExtension extension) => extension is not KrWorkShopExtension { Location: KrEVOStage.EVO1 };

    private float UpkeepOfExtensions(int count) => count * efHomebaseExtensionMaintaining * Skills.GetExtensionCostReduction();

    public int GetHomebaseMaintainingCost(KrEVOStage evo) => evo switch
    {
        KrEVOStage.EVO2 => efHomebaseBaseMaintaining,
        KrEVOStage.EVO3 => 2 * efHomebaseBaseMaintaining,
        _ => 0,
    };

    /// <summary>Of all homebases that the company has.</summary>
    public float GetTotalHomeBaseMaintaingCost()
    {
        KrEVOStage reached = KrProfileManager.ActiveProfile.PlayerUnlockedEVOStage;
        return GetTotalHomebaseExtensionCost()
            + Enum.GetValues<KrEVOStage>().Where(stage => stage <= reached).Sum(GetHomebaseMaintainingCost);
    }

    public float GetEmployeeSalary(int employeeCount) => employeeCount * efEmployeeSalaries;

    /// <summary>Each month, for a building that the company lets.</summary>
    public float GetRealEstateIncome() => efRealEstateIncome * 100;

    public float GetLoanInterestRate() => efLoanInterestRate;

    /// <summary>All prices of a loan follow from this one.</summary>
    public float GetMonthlyInterest(LoanPackage loan) => loan.Value * (GetLoanInterestRate() - 1);

    /// <summary>Only the interest of the running month, when the loan is paid back now. The loan itself comes on top.</summary>
    public float GetLoanRepayValue(LoanPackage? loan) =>
        loan is null ? 0 : GetMonthlyInterest(loan) * ShareOfMonth(TimeSince(loan.EcoTimeStamp));
}
