/*
 * Assembles the C11's template from fixed numbers rather than from marks in the model. Build gives
 * the rear and front their bodies, then makes the drive and the drum's axle, which the hinge
 * between the two frames needs, and lets Finish tie drive and hinge to the vehicle.
 */
using Kr.Engine;
using Kr.MachineSystem;
using static Kr.Content.Machines.Rigging;

namespace Kr.Content.Machines;

/// <summary>A soil compactor of 11.5 tonnes. Its drum rolls in the front body.</summary>
internal static class QuistC11Compactor
{
    public static SceneObject Build()
    {
        var rig = new Rigging(KrMachine.MachineID.Quist_C11_Compactor);
        SceneObject rear = rig["Rear"], front = rig["Front"], drum = rig["Drum"];
        // Box takes half the width, then bottom, back, top and front. Here z runs forward, so the
        // model's x -2.9 to 0.3 becomes the z range.
        rig.AddBody(rear, KrLayer.M_Body, 5.4f, Box(1.1f, 0.62f, -2.9f, 1.95f, 0.3f), Box(0.8f, 1.95f, -0.95f, 2.95f, 0.45f)).CenterOfMass = new(0, 0.9f, -1.2f);
        rig.AddBody(front, KrLayer.M_Body, 6.1f, Box(1.17f, 0.5f, 0.46f, 1.1f, 2.6f)).CenterOfMass = new(0, 0.75f, 1.6f);
        KrAxle wheels = rig.AddAxle(rear, "WheelRear*", 28, 0.04f, 300);
        wheels.isDriven = true;
        KrVehicleController drive = rear.AddDrive(drive =>
        {
            drive.axles = [wheels];
            (drive.idleRpm, drive.launchRpm, drive.peakRpm, drive.maxRpm, drive.peakRpmTorque) = (800, 1500, 1300, 2200, 550);
            (drive.firstGear, drive.topGear, drive.reverseGear, drive.gears, drive.converterGain) = (90, 45, 70, 3, 0.6f);
            (drive.maxSpeed, drive.maxSteerAngle, drive.brakeDeceleration) = (12, 35, 3.5f);
        });
        // The drum stands on both of its ends and carries its weight on stiff rubber.
        KrAxle roll = KrAxle.Create(front, drum.Transform.LocalPosition with { X = 0.95f }, drum.Transform.LocalPosition.Y, 30, sag: 0.02f, travel: 0.08f);
        // The drum is one part for both ends of the axle, so it is shown on the left side alone.
        roll.leftShown = drum.Transform;
        KrArticulatedComponent hinge = front.AddHinge(drive, height: 0.85f, lean: 10, strength: 120, roll);
        // Radius and half width repeat the model's "Rolls" area and must change with it.
        drum.AddRoller(10, radius: 0.75f, halfWidth: 1.05f);
        front.LookAtTool(new(-2.1f, 3, -1), new(0.2f, 0, 2));
        rig.AddViews(rear, new(0, 1.1f, 0.5f), 8);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Articulated, rear, machine => (machine.machineController, machine.articulatedJoint) = (drive, hinge));
    }
}
