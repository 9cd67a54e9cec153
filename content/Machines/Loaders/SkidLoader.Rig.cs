/*
 * Turns the skid loader's model into a drivable machine, finding parts by the names that
 * BuildModel gave them. BuildTemplate gives the chassis its body and drive, then the arms, whose
 * movement is handed on to the bucket. Finish comes last.
 */
using Kr.Content.Sounds;

namespace Kr.Content.Machines;

// How skid loaders turn on the spot and work with their buckets while they drive. Masses and forces are those of one of 3 tonnes.
internal abstract partial class SkidLoader
{
    private const float UsualTonnes = 3;

    /// <summary>
    /// At 39 degrees the hinge stands at 1.42 + 2.53 * sin 39, about 3.0 metres. At -29.5 it sinks
    /// to about 0.17, lower than its 0.26 at rest.
    /// </summary>
    private static readonly LoaderReach reach = new(LowestArms: -29.5f, HighestArms: 39, Dumped: -98, Curled: 78, MostCurl: 42);

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.WheelLoader;

    public override float SpeedAfterThreeSeconds => 8;

    internal override EngineKind? Engine => EngineSounds.Compact;

    internal override string Horn => "horn_small";

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, 1, UsualTonnes);
        SceneObject chassis = rig["Chassis"];
        // With 0.2 for the arms and 0.22 for the coupler, this makes the usual 3 tonnes.
        rig.AddBody("Chassis", KrLayer.M_Body, 2.58f);
        KrTrackController drive = HasTracks ? rig.AddTracks(chassis, contact: 1.12f) : rig.AddSkiddingWheels(chassis);
        drive.normalSpeed = Design.TopSpeed;
        drive.maxAngularVelocitySqrMag = 1.5f;
        drive.counterForceBrakeFactor = 0.5f;
        drive.soundIdleRpm = 900;
        drive.peakRpm = 2300;
        AddBucket(rig, AddArms(rig));
        rig.LookAtTool();
        rig.AddViews(chassis, 5.6f).LookPastTheCab();
        return rig.Finish<KrVehicle>(KrMachineDriveType.Track, chassis, machine =>
            machine.transformChains = rig.Chain("LoaderArms", "Coupler"));
    }

    private static KrMovementComponent AddArms(Rigging rig)
    {
        rig.AddBody("LoaderArms", KrLayer.M_CompIgnore, 0.2f);
        return rig.AddLoaderArms("LoaderArms", reach, speed: 0.42f);
    }

    private void AddBucket(Rigging rig, KrMovementComponent arms)
    {
        rig.AddBody("Coupler", KrLayer.GroundManipulator, 0.22f);
        // The bucket gets colliders but no body, as it is fixed to the coupler, which does the
        // tilting.
        rig.AddColliders(rig["Bucket"], KrLayer.GroundManipulator);
        rig.AddBucketTilt("Coupler", 12, reach, speed: 1);
        rig.AddLoaderBucket("Bucket", 13, Design.Bucket, arms, "Chassis");
        rig.AddCoupler("Coupler", "Bucket");
    }
}
