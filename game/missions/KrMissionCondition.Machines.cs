/*
 * Tells which machines a condition needs and which machines match its selection. CheckMachineData
 * holds the rule; CheckMachine applies it to a machine object, and GetRelevantMachines to the
 * active machines in the world. Two kinds of selection read the mission's triggered or selected
 * machine, so Mission must be set and the answer can change during play.
 */
using Kr.MachineSystem;

namespace Kr.Mission;

public abstract partial class KrMissionCondition
{
    /// <summary>Those of its actions first.</summary>
    public List<KrMachine.MachineID> GetAllRequieredMachineIDs() =>
        [.. initActions.Concat(fullfillActions).SelectMany(static action => action.GetRequieredMachineIDs())
            .Concat(GetRequieredMachineIDs()).Distinct()];

    /// <summary>
    /// Passes on the machine's data, so the machine must not be null.
    /// </summary>
    public bool CheckMachine(
        KrMachine machine, KrMissionMachineSelection selectionType, KrMachine.MachineID machineID, KrMachineCategory category,
        KrMachineCategoryRank rank) =>
        CheckMachineData(machine.data, selectionType, machineID, category, rank);

    /// <summary>Whether it is the machine that is meant, or one of them.</summary>
    public bool CheckMachineData(
        KrMachine.MachineData machineData, KrMissionMachineSelection selectionType, KrMachine.MachineID machineID,
        KrMachineCategory category, KrMachineCategoryRank rank) => selectionType switch
    {
        KrMissionMachineSelection.MachineID => machineID == KrMachine.MachineID.Undefined || machineData.machineID == machineID,
        KrMissionMachineSelection.MachineCategory => machineData.HasMachineCategory(category, rank),
        KrMissionMachineSelection.TriggeredMachine => machineData.machineID == Mission.lastTriggeredMachine,
        KrMissionMachineSelection.SelectedMachine => machineData.machineID == Mission.selectedMachine,
        _ => false,
    };

    /// <summary>Those in the world that are meant. Where only one can be, the search ends with it.</summary>
    public List<KrMachine.MachineData> GetRelevantMachines(
        KrMissionMachineSelection selectionType, KrMachine.MachineID machineID, KrMachineCategory category, KrMachineCategoryRank rank)
    {
        // A category can match several machines, and so can MachineID with Undefined, which
        // accepts every machine. In those cases the whole list is searched.
        bool isOneMachine = selectionType != KrMissionMachineSelection.MachineCategory
            && (selectionType != KrMissionMachineSelection.MachineID || machineID != KrMachine.MachineID.Undefined);
        var found = new List<KrMachine.MachineData>();
        foreach (KrMachine.MachineData machine in KrMachineManager.Instance.ActiveMachineData)
        {
            if (!CheckMachineData(machine, selectionType, machineID, category, rank)) continue;
            found.Add(machine);
            if (isOneMachine) break;
        }
        // The list is empty when nothing matches, as with a selection type that CheckMachineData
        // doesn't know.
        return found;
    }
}
