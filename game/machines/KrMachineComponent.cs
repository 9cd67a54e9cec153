namespace Kr.MachineSystem;

/// <summary>A part of a machine.</summary>
public abstract partial class KrMachineComponent : KrBehaviour;
