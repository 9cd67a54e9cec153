namespace Kr.MachineSystem;

/// <summary>Follows the steering; on tracks it shows which of them runs faster.</summary>
public sealed class KrMachineInteriorSteeringWheel : KrMachineInteriorComponent
{
    /// <summary>Degrees at full steering.</summary>
    public float maxDegree = 180;

    public bool isWheeledVehicle = true;

    private KrTrackInput? trackInput;

    /// <summary>By which it is turned now, to the right.</summary>
    public float Degrees => Steering * maxDegree;

    protected override Quaternion Turned => Turn.Euler(0, Degrees, 0);

    private float Steering
    {
        get
        {
            if (isWheeledVehicle) return Machine.machineInput ? Machine.machineInput.SteerInput : 0;
            return trackInput ? (trackInput.LeftTrackValue - trackInput.RightTrackValue) / 2 : 0;
        }
    }

    protected override void OnActivate()
    {
        if (!isWheeledVehicle) trackInput = Machine.GetInChildren<KrTrackInput>();
    }
}
