namespace Kr.MachineSystem;

/// <summary>Brings the player's steering and pedals to a machine on wheels.</summary>
public partial class KrMachineInput : KrMachineComponent
{
    public bool cruiseControl;

    /// <summary>km/h.</summary>
    public float cruiseControlSpeed = 30;
}
