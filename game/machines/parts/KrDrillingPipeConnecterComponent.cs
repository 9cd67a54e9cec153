namespace Kr.MachineSystem;

/// <summary>Takes up drill pipes.</summary>
public partial class KrDrillingPipeConnecterComponent : KrMachineComponent;
