namespace Kr.MachineSystem;

public sealed class KrMachineInteriorRPMGauge : KrMachineInteriorComponent
{
    /// <summary>Degrees at the end of the dial, which stands for so many turns per minute.</summary>
    public float maxDegree = 240, maxRPM = 2600;

    private float Rpm => Machine.machineController ? MathF.Abs(Machine.machineController.data[KrVehicleChannel.EngineRpm]) / 1000 : 0;

    protected override Quaternion Turned => Turn.Euler(0, maxDegree * Math.Clamp(Rpm / maxRPM, 0, 1), 0);
}
