/*
 * Tells the carrying machine from the carried one, with load giving the direction of the
 * TransportMachine event.
 */
using Kr.MachineSystem;

namespace Kr.Events;

public sealed class KrMachineTransportArgs(bool load, KrMachine loadingMachine, KrMachine loadedMachine) : KrEventArgs
{
    [KrEventParameter(0)] public bool load = load;
    [KrEventParameter(1)] public KrMachine loadingMachine = loadingMachine;
    [KrEventParameter(2)] public KrMachine loadedMachine = loadedMachine;
}
