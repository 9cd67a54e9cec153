using Kr.Content.Sounds;
using Kr.Engine;
using Kr.MachineSystem;

namespace Kr.Content.Machines;

// How tractors drive and tow. Their front axle is the origin. Masses and forces are those of one of 9 tonnes and 370 kW.
internal abstract partial class RoadTractor
{
    private const float UsualTonnes = 9;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Tractor;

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
            drive.idleRpm = 550;
            drive.launchRpm = 900;
            drive.peakRpm = 1100;
            drive.maxRpm = 1900;
            drive.peakRpmTorque = 2500;
            drive.firstGear = 30;
            drive.topGear = 2.9f;
            drive.reverseGear = 32;
            drive.gears = 8;
            drive.converterGain = 0;
            drive.maxSteerAngle = 40;
        });
        rig.AddPlate(chassis);
        rig.LookAtTool();
        rig.AddViews(chassis, 10, hasRearWindow: false);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Wheel, chassis);
    }
}
