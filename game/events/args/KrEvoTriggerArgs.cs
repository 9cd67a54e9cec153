using Kr.MachineSystem;

namespace Kr.Events;

public sealed class KrEvoTriggerArgs(KrEVOStage evoStage, bool isEnter, KrMachine.MachineID machineID) : KrEventArgs
{
    [KrEventParameter(0)] public KrEVOStage evoStage = evoStage;
    [KrEventParameter(1)] public bool isEnter = isEnter;

    /// <summary>Whether the player controlled this machine when the event was fired.</summary>
    [KrEventParameter(2)] public bool isCurrentMachine = KrMachineManager.CurrentMachineID == machineID;
    [KrEventParameter(3)] public KrMachine.MachineID machineID = machineID;
}
