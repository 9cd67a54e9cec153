/*
 * Rigs the dump truck by hand from three bodies: Rear, Front and the tipping Body. Build gives
 * them mass and boxes first, then makes the bed tip and carry, then adds the drive on the rear and
 * the hinge on the front. The hinge takes the finished drive, and Finish hands both to the
 * machine, so this order has to stay.
 */
using Kr.Engine;
using Kr.MachineSystem;
using static Kr.Content.Machines.Rigging;

namespace Kr.Content.Machines;

/// <summary>An articulated dump truck: 31 tonnes empty, 39 tonnes of load. The cab's body steers on the hinge in the middle.</summary>
internal static class VelkA40ArticulatedTruck
{
    /// <summary>
    /// Floor gives the height at z in three stretches. It falls from 0.95 at z = -1.6 to 0.27 at
    /// 0.65, lies flat at 0.2 up to 4.55, then climbs by 1.3 per metre to about 0.66 at 4.9.
    /// </summary>
    private static readonly Beds.Shape bed = new()
    {
        Volume = 25,
        From = new(-1.38f, 0, -1.6f),
        To = new(1.38f, 0, 4.9f),
        Floor = static (_, z) => z < 0.65f ? float.Lerp(0.27f, 0.95f, (0.65f - z) / 2.25f) : z < 4.55f ? 0.2f : 0.2f + (z - 4.55f) * 1.3f,
        Rear = 1.05f, Front = 1.55f, Sides = 1.4f, Middle = 2.25f,
        Edge = new(0, 0.9f, -1.75f),
        EdgeWidth = 2.3f,
    };

    public static SceneObject Build()
    {
        var rig = new Rigging(KrMachine.MachineID.Velk_A40_ArticulatedTruck);
        SceneObject rear = rig["Rear"], front = rig["Front"];
        rig.AddBody(rear, KrLayer.M_Body, 9.5f, Box(1.55f, 0.65f, -4.4f, 1.4f, -0.7f)).CenterOfMass = new(0, 1, -2.2f);
        rig.AddBody(front, KrLayer.M_Body, 16, Box(1.45f, 0.75f, 0.9f, 2.3f, 4.85f), Box(1.05f, 2.3f, 0.9f, 3.75f, 2.8f)).CenterOfMass = new(0, 1.25f, 2.3f);
        rig.AddBody(rig["Body"], KrLayer.M_Comp, 5.5f, Box(1.3f, 0.05f, -0.2f, 0.2f, 4.7f), Box(-1.48f, 0.3f, -1.2f, -1.36f, 1.6f, 4.8f),
            Box(1.36f, 0.3f, -1.2f, 1.48f, 1.6f, 4.8f), Box(1.4f, 0.3f, 4.75f, 1.75f, 4.95f));
        rig.Tips("Body", 10, 0, 70, part =>
        {
            part.LiftWhileDriving();
            (part.machineState, part.maxSpeed) = (KrMachineState.Drive, 0.2f);
        });

        rig.Carries("Body", 11, bed);

        // Both axles sit on the rear body and are driven. The front axle is not among them: it
        // goes to the hinge below.
        KrAxle[] driven = [rig.AddAxle(rear, "WheelMiddle*", 80, antiRoll: 500), rig.AddAxle(rear, "WheelRear*", 80, antiRoll: 500)];
        KrVehicleController drive = rear.AddDrive(drive =>
        {
            drive.axles = driven;
            foreach (KrAxle axle in driven) axle.isDriven = true;
            (drive.idleRpm, drive.launchRpm, drive.peakRpm, drive.maxRpm, drive.peakRpmTorque) = (650, 1150, 1200, 2100, 2500);
            (drive.firstGear, drive.topGear, drive.reverseGear, drive.gears, drive.converterGain) = (62, 12, 62, 6, 0.9f);
            (drive.maxSpeed, drive.maxSteerAngle, drive.steerLerpFactor, drive.brakeDeceleration) = (57, 42, 2.5f, 5.5f);
        });
        KrArticulatedComponent hinge = front.AddHinge(drive, height: 1.15f, lean: 12, strength: 550, rig.AddAxle(front, "WheelFront*", 85, 0.1f, 300));
        rear.LookAtTool(new(-4, 4.6f, -0.8f), new(0, 0.6f, -6));
        rig.AddViews(rear, new(0, 1.4f, 0), 12.5f, hasRearWindow: false);
        // The callback stores the same drive and hinge that were wired to each other above.
        return rig.Finish<KrVehicle>(KrMachineDriveType.Articulated, rear, machine => (machine.machineController, machine.articulatedJoint) = (drive, hinge));
    }
}
