namespace Kr.MachineSystem;

/// <summary>Drives a machine after another one.</summary>
public partial class KrMachineAutoPilot : KrMachineComponent
{
    private Target? autoPilotTarget;

    /// <summary>What is followed; null while the autopilot is off.</summary>
    public Target? AutoPilotTarget
    {
        get => autoPilotTarget;
        set
        {
            autoPilotTarget = value;
            value?.SetupValues();
        }
    }
}
