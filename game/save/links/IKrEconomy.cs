using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Kr.Persistence;

/// <summary>The running month and its costs. Implemented by the economy manager.</summary>
public interface IKrEconomy
{
    /// <summary>Seconds of the month that have passed.</summary>
    float CurrentCycleTime => 0;

    uint CurrentCycleCount => 0;

    /// <summary>Seconds of a month.</summary>
    float CycleLength => 3600;

    /// <summary>Length from the next month on; 0 when it stays.</summary>
    float NewCycleLength => 0;

    float GetMachinePrice(KrMachine.MachineID machineID) => 0;

    /// <summary>What a machine brings in its present condition.</summary>
    float GetMachineResellingValue(KrMachine.MachineID machineID) => 0;

    float GetMachineRepairCosts(KrMachine.MachineID machineID) => 0;

    /// <summary>What it costs to bring a machine over a distance in metres. The way round the corner is free.</summary>
    float GetMachineDeliveryCosts(KrMachine.MachineID machineID, float distance) =>
        distance < 150 ? 0 : MathF.Max(500, distance / 1000 * KrMachineManager.Instance.GetMachineData(machineID).deliveryCost / 2.5f);

    /// <summary>Share of its condition that a machine loses in a minute of use.</summary>
    float GetMachineValueLossPerUsageMinute() => 0;

    float GetMachineValueLossPerIdleMinute() => 0;

    /// <summary>Share of its condition that a stored machine regains in a minute.</summary>
    float GetMachineValueRepairPerMinute() => 0;

    /// <summary>Of a volume in cubic metres.</summary>
    float GetBulkCargoCost(float volume, GroundType bulkType) => 0;

    float GetBulkCargoReturnRevenue(float volume, GroundType bulkType) => 0;

    /// <summary>The rent of a whole month.</summary>
    float GetMachineRentalCosts(KrMachine.MachineID machineID) => 0;

    /// <summary>The rent up to now.</summary>
    float GetMachineCurrentRentalCosts(KrMachine.MachineID machineID, float timeOwned) => 0;

    float GetMachineMaintenanceCosts(KrMachine.MachineID machineID, bool fullHealth) => 0;

    float GetEmployeeSalary(int employeeCount) => employeeCount * 1000f;

    float GetRealEstateIncome() => 100;

    float GetTotalHomeBaseMaintaingCost() => 0;

    float GetWorkshopPurchaseCosts() => 25000;

    float GetgasStationPurchaseCosts() => 25000;

    /// <summary>1.04 stands for 4 % a month.</summary>
    float GetLoanInterestRate() => 1.04f;

    /// <summary>The interest of the running month, due when a loan is repaid.</summary>
    float GetLoanRepayValue(LoanPackage loan) => 0;

    /// <summary>Shows the player the closed month and what it has cost.</summary>
    void ShowEcoCycleEndingWindow(int ecoCost) { }
}
