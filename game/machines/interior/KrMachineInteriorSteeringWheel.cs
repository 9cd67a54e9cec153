namespace Kr.MachineSystem;

public sealed class KrMachineInteriorSteeringWheel : KrMachineInteriorComponent
{
    /// <summary>Degrees at full steering.</summary>
    public float maxDegree = 180;

    protected override Quaternion Turned => Turn.Euler(0, Machine.machineInput ? Machine.machineInput.SteerInput * maxDegree : 0, 0);
}
