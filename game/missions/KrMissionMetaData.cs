using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>The catalogue record of a mission.</summary>
public sealed partial class KrMissionMetaData
{
    public string missionID = "";
    public KrMissionType missionType = KrMissionType.Undefined;

    /// <summary>The machine that a tutorial explains, and the one that the player chose for it.</summary>
    public KrMachine.MachineID tutorialMachine, selectedMachine;

    public List<KrMachine.MachineID> RequiredMachineIDs { get; } = [];

    /// <summary>A tutorial lends out the machine with all that it holds.</summary>
    public bool IsTutorialOf(KrMachine.MachineID machine) =>
        missionType == KrMissionType.Tutorial && machine != KrMachine.MachineID.Undefined
            && (tutorialMachine == machine || selectedMachine == machine || RequiredMachineIDs.Contains(machine));
}
