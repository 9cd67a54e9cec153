using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>Names a part of a machine by its number. With several machines, each has its own part in the second list.</summary>
public sealed class KrMissionMachinePart
{
    public KrMachine.MachineID machineID;

    /// <summary>The part's <see cref="KrMachineComponent.componentUID"/>; -1 for none.</summary>
    public int componentID = -1;
    public List<KrMachine.MachineID> machineIDs = [];
    public List<int> componentIDs = [];

    public List<KrMachine.MachineID> RequiredMachines =>
        machineIDs.Count == 0 && machineID != KrMachine.MachineID.Undefined ? [machineID] : [];

    /// <summary>Chooses the part of the one machine that is meant. False when the lists don't have it.</summary>
    public bool Choose(KrMachine.MachineID chosen)
    {
        if (machineIDs.Count == 0) return true;
        int index = machineIDs.Count == 1 ? 0 : machineIDs.IndexOf(chosen);
        if (index < 0) return false;
        machineID = machineIDs[index];
        componentID = componentIDs[index];
        return true;
    }
}
