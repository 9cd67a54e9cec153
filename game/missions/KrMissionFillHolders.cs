using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>Names the holders of loose material in a machine: by their places in its list, by a part's number, or else the first.</summary>
public sealed class KrMissionFillHolders
{
    /// <summary>Undefined for the machine that the player is in.</summary>
    public KrMachine.MachineID machineID;
    [Unused] public bool useLastTriggeredMachine;
    public bool useSelectedMachine;

    /// <summary>-1 for none.</summary>
    public int componentID = -1;
    [Unused] public List<int> fillStateProviderID = [];

    public List<KrMachine.MachineID> RequiredMachines =>
        useLastTriggeredMachine || useSelectedMachine || machineID == KrMachine.MachineID.Undefined ? [] : [machineID];

    /// <summary>It is about a machine of the player's choice, which may well hold nothing, or carry another tool than its bucket.</summary>
    public bool IsAnyMachine => RequiredMachines.Count == 0;

    public KrMachine? FindMachine(KrMission mission)
    {
        KrMachine.MachineID id =
            useLastTriggeredMachine ? mission.lastTriggeredMachine : useSelectedMachine ? mission.selectedMachine : machineID;
        if (id != KrMachine.MachineID.Undefined) return KrMachineManager.Instance.GetMachine(id);
        return useLastTriggeredMachine || useSelectedMachine ? null : KrMachineManager.CurrentMachine;
    }

    /// <summary>One of the list; nothing where the machine has none.</summary>
    public IKrFillState? Listed(KrMachine machine, int place)
    {
        int index = fillStateProviderID[place];
        return index >= 0 && index < machine.fillStateProvider.Length ? machine.fillStateProvider[index] : null;
    }

    /// <summary>The part with the number, or the first holder. It may turn out to hold nothing.</summary>
    public object? FindSingle(KrMachine machine, bool usesPart)
    {
        if (usesPart && componentID >= 0) return machine.GetMachineComponent((uint)componentID);
        return machine.fillStateProvider.Length > 0 ? machine.fillStateProvider[0] : null;
    }
}
