using Kr.Content.Sounds;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Kr.Content.Machines;

// How skid loaders turn on the spot and work with their buckets while they drive. Masses and forces are those of one of 3 tonnes.
internal abstract partial class SkidLoader
{
    private const float UsualTonnes = 3;

    private const float LowestArms = -29.5f, HighestArms = 39, DumpedBucket = -98, CurledBucket = 78;

    /// <summary>Degrees above level at which a full bucket would begin to spill over the cab.</summary>
    private const float MostCurl = 42;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.WheelLoader;

    public override float SpeedAfterThreeSeconds => 8;

    internal override EngineKind? Engine => EngineSounds.Digger;

    internal override string Horn => "horn_small";

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, 1, UsualTonnes);
        SceneObject chassis = rig["Chassis"];
        rig.AddBody("Chassis", KrLayer.M_Body, 2.58f);
        KrTrackController drive = HasTracks ? rig.AddTracks(chassis, contact: 1.12f) : rig.AddSkiddingWheels(chassis);
        drive.normalSpeed = Design.TopSpeed;
        drive.maxAngularVelocitySqrMag = 1.5f;
        drive.counterForceBrakeFactor = 0.5f;
        drive.soundIdleRpm = 900;
        drive.peakRpm = 2300;
        AddBucket(rig, AddArms(rig));
        rig.LookAtTool();
        rig.AddViews(chassis, 5.6f);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Track, chassis, machine =>
            machine.transformChains = rig.Chain("LoaderArms", "Coupler"));
    }

    private static KrMovementComponent AddArms(Rigging rig)
    {
        rig.AddBody("LoaderArms", KrLayer.M_CompIgnore, 0.2f);
        return rig.Tips("LoaderArms", 10, LowestArms, HighestArms, part =>
        {
            part.LiftWhileDriving();
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 0.42f;
            part.ignoreRetractionState = true;
        });
    }

    private void AddBucket(Rigging rig, KrMovementComponent arms)
    {
        rig.AddBody("Coupler", KrLayer.GroundManipulator, 0.22f);
        rig.AddColliders(rig["Bucket"], KrLayer.GroundManipulator);
        rig.Tips("Coupler", 12, DumpedBucket, CurledBucket, part =>
        {
            part.Bucket();
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 1;
            part.ignoreRetractionState = true;
            part.flipInput = true;
            part.iconType = KrUIVirtualInput.IconType.Loader_Close_Open;
            part.parentStateRestriction = Curve.Linear(0, Curl(MostCurl - LowestArms), 1, Curl(MostCurl - HighestArms));
            part.parentStateRestricsToAbove = false;
        });
        rig.Digs("Bucket", 13, Design.Bucket, part =>
        {
            part.isFrontLoader = true;
            part.noRotationOnEarthChecks = true;
            part.slowDownForAndBackMovement = false;
            part.unloadDot = part.outerBlockDownDot = 0.15f;
            part.maxHeightChange = 0.1f;
            part.flattenComponent = rig.AddEdge(arms);
            part.flattenComponent.deepest = rig["Chassis"].Transform;
            part.flattenComponent.tiltComponent = part.movementComponent;
        });
        rig.AddCoupler("Coupler", "Bucket");
    }

    /// <summary>The bucket's state at an angle above the arms.</summary>
    private static float Curl(float angle) => MathF.Min(1, (angle - DumpedBucket) / (CurledBucket - DumpedBucket));
}
