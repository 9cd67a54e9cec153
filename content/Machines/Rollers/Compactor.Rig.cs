/*
 * Turns the compactor model into a machine that drives, for every size. BuildTemplate makes the
 * two bodies, the driven rear axle and the drive first, since the hinge needs the drive and the
 * drum's axle. Finish then hands drive and hinge to the vehicle.
 */
using Kr.Content.Sounds;

namespace Kr.Content.Machines;

// How soil compactors roll: the drum turns in the front body. Masses and forces are those of one of 11.5 tonnes.
internal abstract partial class Compactor
{
    /// <summary>
    /// The tonnage for which the forces below are written; the two bodies, 5.4 and 6.1, add up to
    /// it.
    /// </summary>
    private const float UsualTonnes = 11.5f;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Compactor;

    internal override EngineKind? Engine => EngineSounds.Roller;

    internal override string Horn => "horn_small";

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, Design.Size, UsualTonnes);
        SceneObject rear = rig["Rear"];
        rig.AddBody("Rear", KrLayer.M_Body, 5.4f);
        rig.AddBody("Front", KrLayer.M_Body, 6.1f);
        // The star takes in WheelRearLeft and WheelRearRight, so these names must match the
        // model's.
        KrAxle wheels = rig.AddAxle("WheelRear*", 28, 0.04f, 300);
        wheels.isDriven = true;
        KrVehicleController drive = rig.AddDrive(rear, drive =>
        {
            drive.axles = [wheels];
            drive.idleRpm = 800;
            drive.launchRpm = 1500;
            drive.peakRpm = 1300;
            drive.maxRpm = 2200;
            drive.peakRpmTorque = 550;
            drive.firstGear = 90;
            drive.topGear = 45;
            drive.reverseGear = 70;
            drive.gears = 3;
            drive.converterGain = 0.6f;
            drive.maxSpeed = Design.TopSpeed;
            drive.maxSteerAngle = 35;
            drive.brakeDeceleration = 3.5f;
            drive.releaseDeceleration = 1.2f;
        });
        KrArticulatedComponent hinge = rig.AddHinge(drive, lean: 10, strength: 120, AddDrum(rig));
        rig.AddRoller(10);
        rig.LookAtTool();
        rig.AddViews(rear, 8).longWayBack = Views.LongerThanALane;
        return rig.Finish<KrVehicle>(KrMachineDriveType.Articulated, rear, machine =>
        {
            machine.machineController = drive;
            machine.articulatedJoint = hinge;
        });
    }

    /// <summary>The drum stands on both of its ends and carries its weight on stiff rubber.</summary>
    private static KrAxle AddDrum(Rigging rig)
    {
        (SceneObject drum, Mark rolls) = rig.Place("Rolls");
        Transform place = drum.Transform;
        // Half the rolling width less 0.1: 2.1 / 2 - 0.1 = 0.95 at size 1.
        float fromMiddle = rolls.Size.X / 2 - 0.1f;
        // The axle is made without the rig's help, so its stiffness is multiplied by Heaviness
        // here. The drum's height serves as its radius.
        KrAxle axle = KrAxle.Create(rig["Front"], place.LocalPosition with { X = fromMiddle }, place.LocalPosition.Y, 30 * rig.Heaviness,
            sag: 0.02f, travel: 0.08f);
        axle.leftShown = place;
        return axle;
    }
}
