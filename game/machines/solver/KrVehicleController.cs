namespace Kr.MachineSystem;

/// <summary>Drives machines on wheels: an engine, gears, axles, and wheels that steer or a hinge that bends.</summary>
public partial class KrVehicleController : KrVehicleBase
{
    /// <summary>Degrees.</summary>
    public float maxSteerAngle = 35;

    /// <summary>How fast the hinge of an articulated machine follows the wheel, per second.</summary>
    public float steerLerpFactor = 2;

    /// <summary>Revolutions per minute.</summary>
    public float idleRpm = 600, maxRpm = 2200;

    /// <summary>Nm at the engine's best speed.</summary>
    public float peakRpmTorque = 1700;

    public override float MaxSteerAngle => maxSteerAngle;
}
