using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>What the player still lacks for a mission.</summary>
public sealed class KrMissionRequirements
{
    /// <summary>The stage that has to be opened, if any.</summary>
    public KrEVOStage neededEvoStage = KrEVOStage.None;
    public int neededPlayerLevel;

    /// <summary>Jobs that no machine of the player can do. Rented ones help only in the first list.</summary>
    public List<KrMachine.MachineData.FunctionCategory> missingMachineFunctions = [], missingMachineFunctionsRentedExcluded = [];

    public List<KrMachine.MachineID> missingMachines = [], missingMachinesRentedExcluded = [];

    /// <summary>Another mission opens it; <see cref="missionToUnlock"/> names one.</summary>
    public bool isLocked;
    public string missionToUnlock = "";

    /// <summary>How many machines the player has to buy first.</summary>
    public int machinesToPurchase;
    public int neededMoneyForMission;
    public bool playAbleOnlyOnceAlreadyPlayed;

    /// <summary>The only stage in which it can be played, if the player is in another.</summary>
    public KrEVOStage currentEvoStage = KrEVOStage.None;

    /// <param name="report">Nothing when none was asked for.</param>
    public readonly record struct RequirementsReturn(bool isPlayable, string? report);
}
