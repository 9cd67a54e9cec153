namespace Kr.MachineSystem;

/// <summary>A part that moves between two limits, such as a boom.</summary>
public partial class KrMovementComponent : KrMachineComponent
{
    /// <summary>0 at one limit, 1 at the other.</summary>
    public float state;
}
