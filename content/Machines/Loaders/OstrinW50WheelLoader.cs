/*
 * Builds the rigged loader in one pass: bodies with their joints, then digging, then drive and
 * hinge. Later steps take what earlier ones return: the boom's movement goes to the bucket's edge,
 * the rear half's drive to the hinge, and both drive and hinge to the finished machine, so the
 * order matters. Curl turns angles into the bucket's state, which limits how far it may curl as
 * the boom rises. Here z points forwards and x across.
 */
using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.Content.Machines.Rigging;

namespace Kr.Content.Machines;

/// <summary>A wheel loader of 25 tonnes. It bends in the middle and works with its bucket while it drives.</summary>
internal static class OstrinW50WheelLoader
{
    private const float LowestBoom = -38, HighestBoom = 45, DumpedBucket = -90, CurledBucket = 88;

    /// <summary>Degrees above level at which a full bucket would begin to spill over the cab.</summary>
    private const float MostCurl = 50;

    /// <summary>It opens forwards and, lying flat, a little upwards.</summary>
    private static readonly Digging.Shape bucket = new()
    {
        Volume = 4,
        Opening = Vector3.Normalize(new(0, 0.5f, 0.85f)),
        Mouth = new(0, 0.3f, 1.15f),
        MouthSize = new(3, 1.5f),
        Teeth = [new(0, -0.37f, 1.55f), new(-1.5f, -0.37f, 1.55f), new(1.5f, -0.37f, 1.55f)],
        Inside = [Box(1.5f, -0.33f, 0.3f, 0.9f, 0.9f), Box(1.5f, -0.33f, 0.9f, 0.2f, 1.55f)],
        Outside = [Box(1.55f, -0.45f, 0.35f, -0.3f, 1.3f)],
    };

    public static SceneObject Build()
    {
        var rig = new Rigging(KrMachine.MachineID.Ostrin_W50_WheelLoader);
        SceneObject rear = rig["Rear"], front = rig["Front"];
        // The masses of the four bodies, 15.5 and 5.5 here and 2 each for boom and bucket, add up
        // to the 25 tonnes.
        rig.AddBody(rear, KrLayer.M_Body, 15.5f, Box(0.85f, 0.7f, -3.5f, 2.4f, -0.2f), Box(0.8f, 1.6f, -1, 3.4f, 0.5f)).CenterOfMass = new(0, 1.1f, -1.8f);
        rig.AddBody(front, KrLayer.M_Body, 5.5f, Box(0.75f, 0.7f, 0.2f, 1.4f, 2.2f), Box(0.5f, 1.4f, 0.5f, 2.3f, 1.3f)).CenterOfMass = new(0, 1, 1.5f);

        rig.AddBody(rig["Boom"], KrLayer.M_CompIgnore, 2, Box(0.6f, -0.2f, 0, 0.4f, 3));
        KrMovementComponent boom = rig.Tips("Boom", 10, LowestBoom, HighestBoom, part =>
        {
            part.LiftWhileDriving();
            (part.machineState, part.maxSpeed, part.ignoreRetractionState) = (KrMachineState.Drive, 0.36f, true);
        });
        rig.AddBody(rig["Bucket"], KrLayer.GroundManipulator, 2, Box(1.56f, -0.38f, 0.1f, -0.3f, 1.5f), Box(1.56f, -0.3f, 0.02f, 1, 0.35f));
        rig.Tips("Bucket", 20, DumpedBucket, CurledBucket, part =>
        {
            part.Bucket();
            (part.machineState, part.maxSpeed, part.ignoreRetractionState) = (KrMachineState.Drive, 0.9f, true);
            (part.flipInput, part.iconType) = (true, KrUIVirtualInput.IconType.Loader_Close_Open);
            // The limit runs over the boom's state from lowest to highest. At -38 degrees the
            // bucket may stand 50 + 38 = 88 above the boom, which is state (88 + 90) / 178 = 1. At
            // 45 only 5 are left, state 95 / 178, or about 0.53. So a bucket curled at the ground
            // is held back as it rises.
            part.parentStateRestriction = Curve.Linear(0, Curl(MostCurl - LowestBoom), 1, Curl(MostCurl - HighestBoom));
            part.parentStateRestricsToAbove = false;
        });
        rig.Digs("Bucket", 21, bucket, part =>
        {
            (part.isFrontLoader, part.noRotationOnEarthChecks, part.slowDownForAndBackMovement) = (true, true, false);
            // From high up it can't be turned further over than this.
            part.unloadDot = part.outerBlockDownDot = 0.15f;
            part.maxHeightChange = 0.1f;
            // Tipped down, its edge levels what it was emptied on.
            part.flattenComponent = rig["Bucket"].AddEdge(boom, edge: new(0, -0.37f, 1.5f), halfWidth: 1.5f);
            (part.flattenComponent.deepest, part.flattenComponent.tiltComponent) = (front.Transform, part.movementComponent);
        });

        // Only the rear axle goes into the drive's own list; the front one is handed to the hinge
        // below.
        KrAxle driven = rig.AddAxle(rear, "WheelRear*", 58, 0.05f, 400);
        KrVehicleController drive = rear.AddDrive(drive =>
        {
            drive.axles = [driven];
            driven.isDriven = true;
            (drive.idleRpm, drive.launchRpm, drive.peakRpm, drive.maxRpm, drive.peakRpmTorque) = (700, 1300, 1300, 2100, 1700);
            (drive.firstGear, drive.topGear, drive.reverseGear, drive.gears, drive.converterGain) = (85, 18, 70, 4, 1.2f);
            (drive.maxSpeed, drive.maxSteerAngle, drive.steerLerpFactor, drive.brakeDeceleration) = (38, 38, 2.5f, 5);
            drive.counterForceBrakeFactor = 0.2f;
        });
        // The hinge needs the finished drive, so it comes after AddDrive.
        KrArticulatedComponent hinge = front.AddHinge(drive, height: 1, lean: 10, strength: 450, rig.AddAxle(front, "WheelFront*", 75, 0.05f, 400));
        front.LookAtTool(new(-2.5f, 3.6f, -0.4f), new(0.3f, 0.3f, 4.6f));
        rig.AddViews(rear, new(0, 1.2f, 0.5f), 9.5f);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Articulated, rear, machine => (machine.machineController, machine.articulatedJoint) = (drive, hinge));
    }

    /// <summary>The bucket's state at an angle above the boom.</summary>
    private static float Curl(float angle) => MathF.Min(1, (angle - DumpedBucket) / (CurledBucket - DumpedBucket));
}
