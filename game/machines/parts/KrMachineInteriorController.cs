namespace Kr.MachineSystem;

/// <summary>The cockpit, loaded while the player looks out of it.</summary>
public partial class KrMachineInteriorController : KrMachineComponent
{
    public void ActivateInterior() { }

    public void DeactivateInterior() { }
}
