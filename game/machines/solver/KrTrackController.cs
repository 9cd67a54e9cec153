namespace Kr.MachineSystem;

/// <summary>Drives machines on two tracks.</summary>
public partial class KrTrackController : KrVehicleBase
{
    /// <summary>Revolutions per minute.</summary>
    public float peakRpm = 1400, soundIdleRpm = 600;

    /// <summary>Nm of the engine at full load.</summary>
    public float peakTorque = 1900;

    /// <summary>km/h at present; 0 for no limit.</summary>
    public float maxSpeed;

    /// <summary>How far each lever is pushed, from -1 to 1.</summary>
    public float leftInputValue, rightInputValue;
}
