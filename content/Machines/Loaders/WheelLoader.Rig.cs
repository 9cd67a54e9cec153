/*
 * Turns the finished model into a working vehicle: bodies with masses, a drive on the rear axle,
 * the joint in the middle, and the motion of boom and bucket. BuildTemplate runs the steps in
 * order, since later ones need what earlier ones return: the bucket needs the boom's movement, the
 * hinge needs the drive. Parts are found by the names that BuildModel gives them.
 */
using Kr.Content.Sounds;

namespace Kr.Content.Machines;

// How wheel loaders bend in the middle and work with their buckets while they drive. Masses and forces are those of one of 25 tonnes.
internal abstract partial class WheelLoader
{
    private const float UsualTonnes = 25;

    /// <summary>km/h.</summary>
    private const float UsualTopSpeed = 38;

    /// <summary>Degrees by which its driver's view looks down less than others: over the long machine, one would see no horizon.</summary>
    private const float LongBonnet = 6;

    /// <summary>Degrees above level.</summary>
    private protected virtual float HighestBoom => 45;

    /// <summary>Highest up, the bucket still tips by 45 degrees.</summary>
    private LoaderReach Reach => new(LowestArms: -38, HighestBoom, Dumped: -45 - HighestBoom, Curled: 88, MostCurl: 50);

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.WheelLoader;

    internal override EngineKind? Engine => EngineSounds.Loader;

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, Design.Size, UsualTonnes);
        SceneObject rear = rig["Rear"];
        // The masses of rear, front, boom and tilting part, 15.5 + 5.5 + 2 + 2, add up to
        // UsualTonnes; keep that sum when shifting weight.
        rig.AddBody("Rear", KrLayer.M_Body, 15.5f);
        rig.AddBody("Front", KrLayer.M_Body, 5.5f);
        AddBucket(rig, AddBoom(rig));

        // Capped at 1, so larger loaders keep the usual gears. At size 0.64 first gear is 85 *
        // 0.64 = 54.4.
        float wheels = MathF.Min(1, rig.Size); // small ones turn faster
        KrAxle driven = rig.AddAxle("WheelRear*", 58, 0.05f, 400);
        KrVehicleController drive = rig.AddDrive(rear, drive =>
        {
            drive.axles = [driven];
            driven.isDriven = true;
            drive.idleRpm = 700;
            drive.launchRpm = 1300;
            drive.peakRpm = 1300;
            drive.maxRpm = 2100;
            drive.peakRpmTorque = 1700;
            drive.firstGear = 85 * wheels;
            // Only a top speed above 38 makes this gear longer; slower loaders keep the factor 1.
            drive.topGear = 18 * wheels * MathF.Min(1, UsualTopSpeed / Design.TopSpeed);
            drive.reverseGear = 70 * wheels;
            drive.gears = Design.TopSpeed > UsualTopSpeed ? 5 : 4;
            drive.converterGain = 1.2f;
            drive.maxSpeed = Design.TopSpeed;
            drive.maxSteerAngle = 38;
            drive.steerLerpFactor = 2.5f;
            drive.brakeDeceleration = 5;
            drive.releaseDeceleration = 1.2f;
            drive.counterForceBrakeFactor = 0.2f;
        });
        // The front axle goes to the hinge and is not among the driven ones.
        KrArticulatedComponent hinge = rig.AddHinge(drive, lean: 10, strength: 450, rig.AddAxle("WheelFront*", 75, 0.05f, 400));
        rig.LookAtTool();
        rig.AddViews(rear, 9.5f).LookDown(-LongBonnet);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Articulated, rear, machine =>
        {
            machine.machineController = drive;
            machine.articulatedJoint = hinge;
            machine.transformChains = rig.Chain("Boom", "Bucket");
        });
    }

    private KrMovementComponent AddBoom(Rigging rig)
    {
        rig.AddBody("Boom", KrLayer.M_CompIgnore, 2);
        return rig.AddLoaderArms("Boom", Reach, speed: 0.36f);
    }

    private void AddBucket(Rigging rig, KrMovementComponent boom)
    {
        // The body belongs to the part that tilts; behind a coupler, the bucket gets only
        // colliders.
        rig.AddBody(TiltingPart, KrLayer.GroundManipulator, 2);
        if (HasFrontCoupler) rig.AddColliders(rig["Bucket"], KrLayer.GroundManipulator);
        // Angles count from the boom: raised to 58, a tilt of -103 leaves the bucket 45 degrees
        // below level.
        rig.AddBucketTilt(TiltingPart, 20, Reach, speed: 0.9f);
        rig.AddLoaderBucket("Bucket", 21, Design.Bucket, boom, "Front");
        if (HasFrontCoupler) rig.AddCoupler("Coupler", "Bucket");
    }
}
