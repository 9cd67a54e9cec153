/*
 * Turns the truck's parts into a working machine. BuildTemplate gives Rear, Front and Body their
 * masses, lets Body tip and carry a load, drives the two rear axles, and joins Front to the drive
 * by a hinge with the undriven front axle. Finish comes last, as it stores the drive and the hinge
 * made before it.
 */
using Kr.Content.Sounds;

namespace Kr.Content.Machines;

// How articulated dump trucks drive and tip: the cab's body steers on the hinge in the middle. Masses and forces are those of one of 31
// tonnes.
internal abstract partial class ArticulatedTruck
{
    /// <summary>
    /// The sum of the three bodies below, 9.5 + 16 + 5.5; keep it so when a mass changes.
    /// </summary>
    private const float UsualTonnes = 31;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Dumper;

    public override float SpeedAfterThreeSeconds => 12;

    internal override EngineKind? Engine => EngineSounds.Hauler;

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, Design.Size, UsualTonnes);
        SceneObject rear = rig["Rear"];
        rig.AddBody("Rear", KrLayer.M_Body, 9.5f);
        rig.AddBody("Front", KrLayer.M_Body, 16);
        rig.AddBody("Body", KrLayer.M_Comp, 5.5f);
        rig.Tips("Body", 10, 0, 70, part =>
        {
            part.LiftAtRear();
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 0.2f;
        });
        rig.Carries("Body", 11, Design.Bed);

        // The star stands for Left and Right in the wheel names from BuildModel.
        KrAxle[] driven = [rig.AddAxle("WheelMiddle*", 80, antiRoll: 500), rig.AddAxle("WheelRear*", 80, antiRoll: 500)];
        KrVehicleController drive = rig.AddDrive(rear, drive =>
        {
            drive.axles = driven;
            foreach (KrAxle axle in driven) axle.isDriven = true;
            // The four engine speeds rise from idle to launch, peak and maximum; keep that order.
            drive.idleRpm = 650;
            drive.launchRpm = 1150;
            drive.peakRpm = 1200;
            drive.maxRpm = 2100;
            drive.peakRpmTorque = 2500;
            drive.firstGear = 62;
            drive.topGear = 12;
            drive.reverseGear = 62;
            drive.gears = 6;
            drive.converterGain = 0.9f;
            drive.maxSpeed = Design.TopSpeed;
            drive.maxSteerAngle = 42;
            drive.steerLerpFactor = 2.5f;
            drive.brakeDeceleration = 5.5f;
        });
        // The front axle is made here and left out of driven, so it carries and steers without
        // pulling.
        KrArticulatedComponent hinge = rig.AddHinge(drive, lean: 12, strength: 550, rig.AddAxle("WheelFront*", 85, 0.1f, 300));
        rig.LookAtTool();
        rig.AddViews(rear, 11.47f, hasRearWindow: false);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Articulated, rear, machine =>
        {
            machine.machineController = drive;
            machine.articulatedJoint = hinge;
        });
    }
}
