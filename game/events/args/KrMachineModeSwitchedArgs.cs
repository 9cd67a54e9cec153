/*
 * Carries the machine with its state before and after, so a receiver of MachineModeSwitched can
 * see both sides.
 */
using Kr.MachineSystem;

namespace Kr.Events;

public sealed class KrMachineModeSwitchedArgs(KrMachine machine, KrMachineState previousState, KrMachineState newState) : KrEventArgs
{
    [KrEventParameter(0)] public KrMachine machine = machine;
    [KrEventParameter(1)] public KrMachineState previousState = previousState;
    [KrEventParameter(2)] public KrMachineState newState = newState;
}
