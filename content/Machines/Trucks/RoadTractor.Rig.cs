using Kr.Content.Sounds;
using Kr.Engine;
using Kr.MachineSystem;

namespace Kr.Content.Machines;

// How tractors drive and tow. Their front axle is the origin. Masses and forces are those of one of 9 tonnes and 370 kW.
internal abstract partial class RoadTractor
{
    private const float UsualTonnes = 9;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Tractor;

    public override Bounds Footprint => OnGround(1.55, Design.FrameEnd - 0.05, 3.85, 1.5);

    public override float SpeedAfterThreeSeconds => 22;

    internal override EngineKind? Engine => EngineSounds.Truck;

    internal override string Horn => "horn_air";

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, 1, UsualTonnes);
        SceneObject chassis = rig["Chassis"];
        rig.AddBody("Chassis", KrLayer.M_Body, 9);
        KrAxle front = rig.AddAxle("WheelFront*", 30, antiRoll: 150);
        KrAxle[] rear = [.. Design.Axles.Select((_, i) => rig.AddAxle($"WheelRear*{i + 1}", 28, 0.05f, 250))];
        front.isSteered = true;
        foreach (KrAxle axle in rear) axle.isDriven = true;
        rig.AddDrive(chassis, drive =>
        {
            drive.axles = [front, .. rear];
            (drive.idleRpm, drive.launchRpm, drive.peakRpm, drive.maxRpm, drive.peakRpmTorque) = (550, 900, 1100, 1900, 2500);
            (drive.firstGear, drive.topGear, drive.reverseGear, drive.gears, drive.converterGain) = (30, 2.9f, 32, 8, 0);
            drive.maxSteerAngle = 40;
        });
        rig.AddPlate(chassis);
        rig.LookAtTool();
        rig.AddViews(chassis, 10, hasRearWindow: false);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Wheel, chassis);
    }
}
