namespace Kr.MachineSystem;

/// <summary>A crane's hook, with what hangs on it.</summary>
public partial class KrHookComponent : KrMachineComponent
{
    /// <summary>What hangs on the hook, if anything.</summary>
    public KrCargoObject? ConnectedCargo { get; protected set; }

    /// <summary>Takes the piece below the hook, or lets go.</summary>
    public void ToggleCargoConnection() { }

    /// <summary>Reads the controls that the player's layout gives the hook.</summary>
    public virtual void UpdateInputMode() { }
}
