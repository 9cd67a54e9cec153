namespace Kr.MachineSystem;

public sealed class KrMachineInteriorSpeedometer : KrMachineInteriorComponent
{
    /// <summary>Degrees at the end of the dial, which stands for so many km/h.</summary>
    public float maxDegree = 240, maxSpeed = 60;

    protected override Quaternion Turned => Turn.Euler(0, maxDegree * Math.Clamp(Machine.AbsCurrentSpeed / maxSpeed, 0, 1), 0);
}
