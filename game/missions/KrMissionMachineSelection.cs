namespace Kr.Mission;

/// <summary>Which machine a condition means.</summary>
public enum KrMissionMachineSelection
{
    MachineID = 0,
    MachineCategory = 1,

    /// <summary>The one that has met a condition last.</summary>
    TriggeredMachine = 2,

    /// <summary>The one that the player has chosen for a lesson.</summary>
    SelectedMachine = 3,
}
