/*
 * Describes a piece of cargo and a machine by their IDs, for both CargoConnected and
 * DrillingPipeConnected.
 */
using Kr.MachineSystem;

namespace Kr.Events;

public sealed class KrCargoConnectedArgs(bool value, string cargoUID, string cargoID, KrMachine.MachineID machineID) : KrEventArgs
{
    [KrEventParameter(0)] public bool value = value;
    [KrEventParameter(1)] public string cargoUID = cargoUID;
    [KrEventParameter(2)] public string cargoID = cargoID;
    [KrEventParameter(3)] public KrMachine.MachineID machineID = machineID;
}
