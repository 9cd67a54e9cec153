namespace Kr.MachineSystem;

/// <summary>A deck that carries other machines.</summary>
public partial class KrMachineTransportArea : KrMachineComponent;
