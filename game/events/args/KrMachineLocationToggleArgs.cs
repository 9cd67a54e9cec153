/*
 * Pairs a machine's data, not the machine itself, with a location, and value gives the toggle's
 * direction.
 */
using Kr.MachineSystem;

namespace Kr.Events;

public sealed class KrMachineLocationToggleArgs(KrMachine.MachineData machineData, KrLocation location, bool value) : KrEventArgs
{
    [KrEventParameter(0)] public KrMachine.MachineData machineData = machineData;
    [KrEventParameter(1)] public KrLocation location = location;
    [KrEventParameter(2)] public bool value = value;
}
