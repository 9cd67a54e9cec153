namespace Kr.MachineSystem;

/// <summary>The place on a machine where cargo stands.</summary>
public partial class KrCargoAreaMobile : KrMachineComponent;
