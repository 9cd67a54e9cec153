/*
 * Either machine may be null, so receivers of MachineSwitched must check both.
 */
using Kr.MachineSystem;

namespace Kr.Events;

public sealed class KrMachineSwitchedArgs(KrMachine? previousMachine, KrMachine? newMachine) : KrEventArgs
{
    [KrEventParameter(0)] public KrMachine? previousMachine = previousMachine;
    [KrEventParameter(1)] public KrMachine? newMachine = newMachine;
}
