namespace Kr;

// The factors by which the company's economy is balanced. Content can set them; some can be changed after release.
public partial class KrEconomyManager
{
    public float efMachinePurchase = 1;
    public float efCargoPurchase = 1;
    public float efMachineMaintenance = 1;

    /// <summary>Share of its price that a machine costs each month as rent.</summary>
    public float efMachineRentalFactor = 0.1f;
    public float efEmployeeSalaries = 1000;
    public float efBuilderLicense = 1;
    public float efRealEstateIncome = 1;
    public float efRealEstateExpenses = 1;

    /// <summary>Share of its condition that a machine loses on a kilometre, and in a minute of use or of waiting.</summary>
    public float efMachineValueLossDistance = 0.01f;
    public float efMachineValueLossUsageTime = 0.001f;
    public float efMachineValueLossIdleTime = 0.001f;

    /// <summary>Share of its condition that a stored machine regains in a minute.</summary>
    public float efMachineValueRepairAmount = 0.01f;

    /// <summary>What a loan grows to in a month.</summary>
    public float efLoanInterestRate = 1.04f;
    public float efMachineBasicResaleFactor = 0.75f;
    public float efCargoResaleFactor = 0.5f;

    /// <summary>Share of its value that a worn-out machine has lost.</summary>
    public float efMachineMaxResaleReduction = 0.5f;
    public float efMaterialDelivery = 1;

    /// <summary>Taken off all cargo prices, beside the player's own discount.</summary>
    [Unused] public float efCargoDiscountFactor;

    /// <summary>Each month, for the home base of the second stage; that of the third costs twice as much.</summary>
    public int efHomebaseBaseMaintaining = 25000;
    public int efHomebaseExtensionMaintaining = 2500;

    /// <summary>Share of its price that the repair of a machine costs, times its wear.</summary>
    public float efRepairCostFactor = 0.125f;
    public float efWorkshopBaseCost = 25000;
    public float efGasStationBaseCost = 25000;

    /// <summary>Live values beyond these are mistakes, and change nothing.</summary>
    private const float MostTimes = 100;
    private const int DearestUpkeep = 10_000_000;

    private void OnLiveValuesChanged(KrEventArgs args)
    {
        Take("Economy_MachineMaintenance", ref efMachineMaintenance, 0, MostTimes);
        Take("Economy_MachineValueLossDistance", ref efMachineValueLossDistance, 0, 1);
        Take("Economy_MachineValueLossUsageTime", ref efMachineValueLossUsageTime, 0, 1);
        Take("Economy_MachineValueLossIdleTime", ref efMachineValueLossIdleTime, 0, 1);
        Take("Economy_MachineValueRepairAmount", ref efMachineValueRepairAmount, 0, 1);
        Take("Economy_LoanInterestRate", ref efLoanInterestRate, 1, 2);
        Take("Economy_MaterialDelivery", ref efMaterialDelivery, 0, MostTimes);
        Take("Economy_HomebaseBaseMaintaining", ref efHomebaseBaseMaintaining);
        Take("Economy_HomebaseExtensionMaintaining", ref efHomebaseExtensionMaintaining);
    }

    private static void Take(string key, ref float factor, float least, float most)
    {
        float value = KrLiveValues.GetFloatValue(key, factor);
        if (value >= least && value <= most) factor = value;
        else Log.Warning($"[KrLiveValues]: {key} is {value}, and must be from {least} to {most}.");
    }

    private static void Take(string key, ref int upkeep)
    {
        int value = KrLiveValues.GetIntValue(key, upkeep);
        if (value is >= 0 and <= DearestUpkeep) upkeep = value;
        else Log.Warning($"[KrLiveValues]: {key} is {value}, and must be from 0 to {DearestUpkeep}.");
    }
}
