/*
 * Builds the working template of a backhoe: bodies with mass, joints, wheels, drive and cameras.
 * BuildTemplate is the way in. It makes one Rigging, gives the chassis its body, then adds shovel,
 * legs, arm, axles and drive before the cameras, and closes with Finish. The helpers find their
 * parts by name in that shared rig, so the names here must be those of the model. Subclasses
 * supply Design, from which the sizes of shovel and digging bucket come.
 */
using Kr.Content.Sounds;

namespace Kr.Content.Machines;

// How backhoes drive with their shovel and dig with their arm, standing on their legs. Masses and forces are those of one of 9 tonnes.
internal abstract partial class Backhoe
{
    /// <summary>
    /// The bodies added below come to 8.99: 5.3 chassis, 1.0 arms and shovel, 0.24 legs, 1.4
    /// kingpost, 1.05 boom, stick and bucket. Take from one what you give to another.
    /// </summary>
    private const float UsualTonnes = 9;

    /// <summary>Metres by which the weight of the chassis lies in front of its middle.</summary>
    private const float Counterweight = 0.9f;

    /// <summary>
    /// Arms and shovel tilt are both given this one reach, so their limits can't drift apart.
    /// </summary>
    private static readonly LoaderReach reach = new(LowestArms: -31, HighestArms: 44, Dumped: -92, Curled: 88, MostCurl: 50);

    /// <summary>
    /// How far a leg slides down from its raised place.
    /// </summary>
    private const float LegWay = 0.46f;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Backhoe;

    internal override EngineKind? Engine => EngineSounds.Loader;

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, 1, UsualTonnes);
        SceneObject chassis = rig["Chassis"];
        Body frame = rig.AddBody("Chassis", KrLayer.M_Body, 5.3f);
        // The body must exist before its centre can be moved, and the shift adds to the centre it
        // already has.
        frame.CenterOfMass += Vector3.UnitZ * Counterweight; // the kingpost behind is heavier than a real one
        AddShovel(rig);
        Outriggers.StandTogether(AddLeg(rig, "LegLeft", 30), AddLeg(rig, "LegRight", 31));
        AddArm(rig);
        // The front pair only gets steering here and the rear pair only drive.
        KrAxle front = rig.AddAxle("WheelFront*", 20, 0.04f, 200), rear = rig.AddAxle("WheelRear*", 26, 0.04f, 300);
        front.isSteered = rear.isDriven = true;
        rig.AddDrive(chassis, drive =>
        {
            drive.axles = [front, rear];
            drive.maxSteerAngle = 42;
            drive.idleRpm = 750;
            drive.launchRpm = 1200;
            drive.peakRpm = 1300;
            drive.maxRpm = 2200;
            drive.peakRpmTorque = 420;
            drive.firstGear = 78;
            drive.topGear = 16;
            drive.reverseGear = 66;
            drive.gears = 4;
            drive.converterGain = 1.1f;
            drive.maxSpeed = 40;
            drive.maxSteerAngle = 48;
            drive.brakeDeceleration = 5;
            drive.releaseDeceleration = 1.2f;
        });
        rig.LookAtTool();
        rig.AddViews(chassis, 9);
        AddWorkView(rig, chassis);
        rig.LookAround(KrMachineState.Function1, "ArmView", 11);
        // The view follows the bucket's body, which exists only once AddArm has run.
        rig.LookOut(KrMachineState.Function1, chassis, "CraneDriver", leans: 0.36f) // past the back of the seat
            .lookAtTarget = rig["Bucket"].Get<Body>();
        return rig.Finish<KrVehicle>(KrMachineDriveType.Wheel, chassis, machine =>
        {
            machine.hasStabilizer = true;
            // Ordered from the root of the arm to its tip.
            machine.transformChains =
                [new KrTransformChain { transformChain = [rig["Boom"].Transform, rig["Stick"].Transform, rig["Bucket"].Transform] }];
        });
    }

    /// <summary>From the side, arm and hole are in the middle and the shovel at the edge, however the arm swings.</summary>
    private static void AddWorkView(Rigging rig, SceneObject chassis)
    {
        // A marker at the kingpost that looks backwards. It hangs on the chassis and not on the
        // kingpost, so it keeps its direction while the arm swings. The copied local position
        // means the same point only if the kingpost is also a direct child of the chassis.
        var tail = new SceneObject("Tail", chassis)
        {
            Transform = { LocalPosition = rig["Kingpost"].Transform.LocalPosition, LocalRotation = Turn.Euler(0, 180, 0) },
        };
        KrCameraTargetOrbitStatic view = rig.LookAtWork(9.5f, fromSide: -82, tilt: 31);
        view.forwardTarget = tail.Transform;
        view.staysAtFlank = true;
        view.ShowDigging(rig, nearest: 0.6f);
    }

    /// <summary>
    /// The arms come first because the bucket at the end is handed their movement component.
    /// </summary>
    private void AddShovel(Rigging rig)
    {
        rig.AddBody("LoaderArms", KrLayer.M_CompIgnore, 0.5f);
        KrMovementComponent arms = rig.AddLoaderArms("LoaderArms", reach, speed: 0.36f);
        rig.AddBody("Shovel", KrLayer.GroundManipulator, 0.5f);
        rig.AddBucketTilt("Shovel", 12, reach, speed: 0.9f);
        rig.AddLoaderBucket("Shovel", 13, Design.Shovel, arms, "Chassis");
    }

    private static KrMovementComponent AddLeg(Rigging rig, string name, uint uid)
    {
        rig.AddBody(name, KrLayer.M_CompIgnore, 0.12f);
        // The foot is a point 0.09 below the leg's origin, taken through the world into the
        // chassis's own space. It's measured once, with the leg where the template has it, and
        // doesn't follow the slide.
        Vector3 foot = rig["Chassis"].Transform.ToLocalPoint(rig[name].Transform.ToWorldPoint(new Vector3(0, -0.09f, 0)));
        return rig.Slides(name, uid, -Vector3.UnitY, LegWay, part =>
        {
            part.MovesByItself();
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 0.2f;
            part.limitLerpRange = 0.06f;
            part.isStabilizer = true;
            part.stabilizerPosition = foot;
        });
    }

    /// <summary>
    /// Goes from the chassis outwards, kingpost, boom, stick, bucket, with a body before each
    /// joint. Digging comes last, since it needs the stick's movement component.
    /// </summary>
    private void AddArm(Rigging rig)
    {
        rig.AddBody("Kingpost", KrLayer.M_CompIgnore, 1.4f); // heavy enough to carry the arm without shaking
        // 82 to either side, so the arm sweeps 164 in all.
        rig.Swings("Kingpost", 40, part =>
        {
            part.Swing();
            part.maxSpeed = 0.8f;
            part.speedIncrease = 0.5f;
        }, left: 82, right: 82);
        rig.AddBody("Boom", KrLayer.M_CompIgnore, 0.5f);
        rig.Tips("Boom", 41, -42, 100, part =>
        {
            part.Boom();
            part.maxSpeed = 0.42f;
        });
        rig.AddBody("Stick", KrLayer.GroundManipulator, 0.3f);
        rig.Tips("Stick", 42, -166, -38, part =>
        {
            part.Stick();
            part.maxSpeed = 0.6f;
        });
        rig.AddBody("Bucket", KrLayer.GroundManipulator, 0.25f);
        rig.Tips("Bucket", 43, -130, 35, part =>
        {
            part.Bucket();
            part.maxSpeed = 0.95f;
            part.speedIncrease = 1.6f;
            part.ignoreRetractionState = true;
        });
        rig.Digs("Bucket", 44, Design.Bucket, part =>
        {
            part.forAndBackMovementComponent = rig["Stick"].Get<KrMovementComponent>();
            Digging.Bucket(part, size: 1); // small as it is, it bites as deep as a big one, so that the first missions get on
            part.resistance = 0.07f;
        });
    }
}
