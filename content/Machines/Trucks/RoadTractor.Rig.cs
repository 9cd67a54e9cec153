namespace Kr.Content.Machines;

// How tractors drive and tow.
internal abstract partial class RoadTractor
{
    private const float UsualKilowatts = 370, UsualTorque = 2500;

    /// <summary>Of the engine.</summary>
    protected abstract int Kilowatts { get; }

    /// <summary>Degrees to which the front wheels turn.</summary>
    protected virtual float SteerAngle => 40;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Tractor;

    /// <summary>Without a trailer they leap ahead.</summary>
    public override float SpeedAfterThreeSeconds => 22;

    protected override float ChassisTonnes => 12;

    protected override float RoundView => Design.Steered > 0 ? 11.5f : 10;

    protected override float TopSpeed => 90;

    /// <summary>A trailer leans on the rear axles.</summary>
    protected override (float Front, float Rear) WheelLoads => (40f / (Design.Steered + 1), 75f / (Design.Axles.Length - Design.Steered));

    protected override void Tune(KrVehicleController drive)
    {
        // Written for a truck of the usual weight, and multiplied with that of this one.
        drive.peakRpmTorque = UsualTorque * Kilowatts / UsualKilowatts * UsualTonnes / Row.Tonnes;
        drive.firstGear = 30;
        drive.topGear = 2.9f;
        drive.reverseGear = 32;
        drive.maxSteerAngle = SteerAngle;
    }

    protected override void RigBody(Rigging rig) => rig.AddPlate(rig["Chassis"]);
}
