/*
 * Makes the model of a tandem roller into a vehicle that drives, steers at its joint and compacts.
 * Rigging gets the design's size along with the usual weight, and the figures here are written for
 * that weight. The order counts: the rear axle goes into the drive, the drive into the hinge with
 * the front axle, and Finish takes drive and hinge.
 */
using Kr.Content.Sounds;
using Kr.Roads;

namespace Kr.Content.Machines;

// How tandem rollers drive: on both drums, and as well backwards as forwards. Masses and forces are those of one of 7 tonnes.
internal abstract partial class TandemRoller
{
    /// <summary>
    /// The two bodies add up to this: 3.7 + 3.3. Change them together.
    /// </summary>
    private const float UsualTonnes = 7;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Roller;

    public override float SpeedAfterThreeSeconds => 7;

    internal override EngineKind? Engine => EngineSounds.Roller;

    internal override string Horn => "horn_small";

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, Design.Size, UsualTonnes);
        SceneObject rear = rig["Rear"];
        rig.AddBody("Rear", KrLayer.M_Body, 3.7f);
        rig.AddBody("Front", KrLayer.M_Body, 3.3f);
        // The load counts for each end: 2 x 18 + 2 x 17 = 70 kN, just over the weight of 7 tonnes.
        KrAxle driven = rig.AddDrum("DrumRear", 18);
        driven.isDriven = true;
        KrVehicleController drive = rig.AddDrive(rear, drive =>
        {
            drive.axles = [driven];
            drive.idleRpm = 850;
            drive.launchRpm = 1500;
            drive.peakRpm = 1400;
            drive.maxRpm = 2300;
            drive.peakRpmTorque = 260;
            drive.firstGear = 90;
            drive.topGear = 42;
            drive.reverseGear = 70;
            drive.gears = 3;
            drive.converterGain = 0.6f;
            drive.maxSpeed = Design.TopSpeed;
            drive.maxSteerAngle = 33;
            drive.brakeDeceleration = 3;
            drive.releaseDeceleration = 1.2f;
        });
        KrArticulatedComponent hinge = rig.AddHinge(drive, lean: 8, strength: 70, rig.AddDrum("DrumFront", 17));
        rig.AddRoadTool(KrRoadVertexState.Compacted, 10, tool =>
        {
            tool.allowReverseWorking = true;
            // A top speed of 13 allows 7.8 while compacting.
            tool.maxSpeedWhilePaving = Design.TopSpeed * 0.6f;
            tool.dustOnlyWhenPaving = true;
        });
        rig.LookAtTool();
        rig.AddViews(rear, 7).longWayBack = Views.LongerThanALane;
        return rig.Finish<KrVehicle>(KrMachineDriveType.Articulated, rear, machine =>
        {
            machine.machineController = drive;
            machine.articulatedJoint = hinge;
        });
    }
}
