using Kr.Content.Sounds;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Kr.Content.Machines;

// How wheel loaders bend in the middle and work with their buckets while they drive. Masses and forces are those of one of 25 tonnes.
internal abstract partial class WheelLoader
{
    private const float UsualTonnes = 25;

    /// <summary>km/h.</summary>
    private const float UsualTopSpeed = 38;

    private const float LowestBoom = -38, CurledBucket = 88;

    /// <summary>Degrees above level at which a full bucket would begin to spill over the cab.</summary>
    private const float MostCurl = 50;

    /// <summary>Degrees above level.</summary>
    private protected virtual float HighestBoom => 45;

    /// <summary>Degrees above the boom. Highest up, the bucket still tips by 45 degrees.</summary>
    private float DumpedBucket => -45 - HighestBoom;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.WheelLoader;

    internal override EngineKind? Engine => EngineSounds.Loader;

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, Design.Size, UsualTonnes);
        SceneObject rear = rig["Rear"];
        rig.AddBody("Rear", KrLayer.M_Body, 15.5f);
        rig.AddBody("Front", KrLayer.M_Body, 5.5f);
        AddBucket(rig, AddBoom(rig));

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
            drive.topGear = 18 * wheels * MathF.Min(1, UsualTopSpeed / Design.TopSpeed);
            drive.reverseGear = 70 * wheels;
            drive.gears = Design.TopSpeed > UsualTopSpeed ? 5 : 4;
            drive.converterGain = 1.2f;
            drive.maxSpeed = Design.TopSpeed;
            drive.maxSteerAngle = 38;
            drive.steerLerpFactor = 2.5f;
            drive.brakeDeceleration = 5;
            drive.counterForceBrakeFactor = 0.2f;
        });
        KrArticulatedComponent hinge = rig.AddHinge(drive, lean: 10, strength: 450, rig.AddAxle("WheelFront*", 75, 0.05f, 400));
        rig.LookAtTool();
        rig.AddViews(rear, 9.5f);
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
        return rig.Tips("Boom", 10, LowestBoom, HighestBoom, part =>
        {
            part.LiftWhileDriving();
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 0.36f;
            part.ignoreRetractionState = true;
        });
    }

    private void AddBucket(Rigging rig, KrMovementComponent boom)
    {
        rig.AddBody(TiltingPart, KrLayer.GroundManipulator, 2);
        if (HasFrontCoupler) rig.AddColliders(rig["Bucket"], KrLayer.GroundManipulator);
        rig.Tips(TiltingPart, 20, DumpedBucket, CurledBucket, part =>
        {
            part.Bucket();
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 0.9f;
            part.ignoreRetractionState = true;
            part.flipInput = true;
            part.iconType = KrUIVirtualInput.IconType.Loader_Close_Open;
            part.parentStateRestriction = Curve.Linear(0, Curl(MostCurl - LowestBoom), 1, Curl(MostCurl - HighestBoom));
            part.parentStateRestricsToAbove = false;
        });
        rig.Digs("Bucket", 21, Design.Bucket, part =>
        {
            part.isFrontLoader = true;
            part.noRotationOnEarthChecks = true;
            part.slowDownForAndBackMovement = false;
            // From high up it can't be turned further over than this.
            part.unloadDot = part.outerBlockDownDot = 0.15f;
            part.maxHeightChange = 0.1f;
            // Tipped down, its edge levels what it was emptied on.
            part.flattenComponent = rig.AddEdge(boom);
            part.flattenComponent.deepest = rig["Front"].Transform;
            part.flattenComponent.tiltComponent = part.movementComponent;
        });
        if (HasFrontCoupler) rig.AddCoupler("Coupler", "Bucket");
    }

    /// <summary>The bucket's state at an angle above the boom.</summary>
    private float Curl(float angle) => MathF.Min(1, (angle - DumpedBucket) / (CurledBucket - DumpedBucket));
}
