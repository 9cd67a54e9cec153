namespace Kr.MachineSystem;

/// <summary>Pours concrete.</summary>
public partial class KrConcretePouringComponent : KrMachineComponent;
