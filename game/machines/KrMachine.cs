namespace Kr.MachineSystem;

/// <summary>A machine in the world.</summary>
public abstract partial class KrMachine : KrBehaviour;
