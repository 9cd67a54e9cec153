namespace Kr.MachineSystem;

/// <summary>A deck that carries other machines.</summary>
public partial class KrMachineTransportArea : KrMachineComponent
{
    /// <summary>Lets a machine go that was fixed on the deck.</summary>
    public void Disconnect(KrMachine transported) => transported.DeactivateTransportMode();
}
