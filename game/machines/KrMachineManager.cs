namespace Kr.MachineSystem;

/// <summary>Knows all machines and the one that the player controls.</summary>
public partial class KrMachineManager
{
    /// <summary>Undefined while the player controls none.</summary>
    public static KrMachine.MachineID CurrentMachineID => KrMachine.MachineID.Undefined;
}
