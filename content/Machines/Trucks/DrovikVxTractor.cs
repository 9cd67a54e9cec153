using Kr.Engine;
using Kr.MachineSystem;
using static Kr.Content.Machines.Rigging;

namespace Kr.Content.Machines;

/// <summary>A road tractor with three axles and 500 hp. Its front axle is the origin.</summary>
internal static class DrovikVxTractor
{
    public static SceneObject Build()
    {
        var rig = new Rigging(KrMachine.MachineID.DROVIK_VX_Tractor);
        SceneObject chassis = rig["Chassis"];
        // The frame behind the cab is low and narrow, so that a trailer's neck can tilt over it.
        Body body = rig.AddBody(chassis, KrLayer.M_Body, 9, Box(1.24f, 0.55f, -0.78f, 3.6f, 1.4f), Box(1.2f, 0.5f, -5.5f, 0.95f, -0.78f));
        body.CenterOfMass = new(0, 0.95f, -1.4f);
        KrAxle front = rig.AddAxle(chassis, "WheelFront*", 30, antiRoll: 150);
        KrAxle[] rear = [rig.AddAxle(chassis, "WheelRear*1", 28, 0.05f, 250), rig.AddAxle(chassis, "WheelRear*2", 28, 0.05f, 250)];
        chassis.AddDrive(drive =>
        {
            drive.axles = [front, .. rear];
            front.isSteered = rear[0].isDriven = rear[1].isDriven = true;
            (drive.idleRpm, drive.launchRpm, drive.peakRpm, drive.maxRpm, drive.peakRpmTorque) = (550, 900, 1100, 1900, 2500);
            (drive.firstGear, drive.topGear, drive.reverseGear, drive.gears, drive.converterGain) = (30, 2.9f, 32, 8, 0);
            drive.maxSteerAngle = 40;
        });
        rig.AddPlate(chassis);
        chassis.LookAtTool(new(-2.7f, 3.2f, 1.5f), new(-0.8f, 0.8f, -6));
        rig.AddViews(chassis, new(0, 1.4f, -1), 10, hasRearWindow: false);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Wheel, chassis);
    }
}
