namespace Kr.MachineSystem;

/// <summary>Lets a crane's hook down and pulls it up.</summary>
public partial class KrHookMovementComponent : KrMachineComponent;
