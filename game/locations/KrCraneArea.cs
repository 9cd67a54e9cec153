namespace Kr;

/// <summary>A place beside a construction site where the player sets up a tower crane.</summary>
public partial class KrCraneArea
{
    /// <summary>Its own small location.</summary>
    public KrLocation? Location { get; set; }

    /// <summary>Sets up one of the player's cranes here.</summary>
    public void SpawnCrane(MachineSystem.KrMachine.MachineID machineID)
    {
        if (Location is { } place)
            MachineSystem.KrMachineManager.Instance.SpawnStoredMachine(machineID, place.uid, overrideMaxMachineCounter: true,
                instant: true);
    }
}
