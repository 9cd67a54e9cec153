namespace Kr.MachineSystem;

/// <summary>The hinge by which a machine of two bodies steers.</summary>
public partial class KrArticulatedComponent : KrMachineComponent
{
    /// <summary>Degrees that the hinge is to bend.</summary>
    public float targetAngle;

    /// <summary>Degrees that the machine's steering bends it at most, to either side.</summary>
    public float maxSteerAngle;

    /// <summary>0 bent fully to one side, 0.5 straight, 1 bent fully to the other.</summary>
    public float SteerState => (targetAngle / maxSteerAngle + 1) * 0.5f;
}
