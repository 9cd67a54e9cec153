namespace Kr.MachineSystem;

/// <summary>Shows how full a holder is.</summary>
public partial class KrFillPlaneComponent : KrMachineComponent;
