namespace Kr.MachineSystem;

/// <summary>A tool that can be attached to a machine.</summary>
public partial class KrConnectableMachineComponent : KrMachineComponent;
