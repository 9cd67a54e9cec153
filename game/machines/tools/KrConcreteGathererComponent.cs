namespace Kr.MachineSystem;

/// <summary>Holds concrete.</summary>
public partial class KrConcreteGathererComponent : KrMachineComponent;
