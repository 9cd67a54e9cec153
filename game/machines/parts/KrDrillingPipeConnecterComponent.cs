namespace Kr.MachineSystem;

/// <summary>Takes up drill pipes.</summary>
public partial class KrDrillingPipeConnecterComponent : KrMachineComponent
{
    /// <summary>Marks where a pipe would go.</summary>
    public bool showIndicator = true;

    public bool HasConnectedCargo { get; protected set; }
}
