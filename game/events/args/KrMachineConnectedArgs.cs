/*
 * Keeps the two machines of a connection apart by role, active and passive, so their order in the
 * constructor matters.
 */
using Kr.MachineSystem;

namespace Kr.Events;

public sealed class KrMachineConnectedArgs(KrMachine activeMachine, KrMachine passiveMachine, bool connectionState) : KrEventArgs
{
    [KrEventParameter(0)] public KrMachine activeMachine = activeMachine;
    [KrEventParameter(1)] public KrMachine passiveMachine = passiveMachine;
    [KrEventParameter(2)] public bool connectionState = connectionState;
}
