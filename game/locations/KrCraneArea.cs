namespace Kr;

/// <summary>A place beside a construction site where the player sets up a tower crane.</summary>
public partial class KrCraneArea
{
    /// <summary>Its own small location.</summary>
    public KrLocation? Location { get; set; }

    /// <summary>Only this crane can be set up here; Undefined for any.</summary>
    public MachineSystem.KrMachine.MachineID possibleMachineFilter;

    /// <summary>Binds the area to the mission that begins.</summary>
    public void InitData(Mission.KrMission mission) { }

    /// <summary>Comes and goes with the steps for which it is meant.</summary>
    public void HandleSubmissionChange(int submissionIndex, bool start) { }

    /// <summary>Sets a crane up that stands elsewhere.</summary>
    public void AddMachineAsCraneAreaMachine(MachineSystem.KrMachine machine) { }

    /// <summary>Puts the crane that stands here away.</summary>
    public void ClearMachine() { }

    /// <summary>Sets up one of the player's cranes here.</summary>
    public void SpawnCrane(MachineSystem.KrMachine.MachineID machineID)
    {
        if (Location is { } place)
            MachineSystem.KrMachineManager.Instance.SpawnStoredMachine(machineID, place.uid, overrideMaxMachineCounter: true, instant: true);
    }
}
