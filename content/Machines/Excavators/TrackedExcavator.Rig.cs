using Kr.Content.Sounds;
using Kr.Localization;

namespace Kr.Content.Machines;

// How tracked excavators move and dig. Masses are those of one of 49 tonnes.
internal abstract partial class TrackedExcavator
{
    private const float UsualTonnes = 49;

    /// <summary>Radians per second.</summary>
    private const float UsualSwingSpeed = 0.8f;

    /// <summary>How the arm is carried: the bucket clears the foot of a steep hill.</summary>
    private const float CarriedBoom = 0.73f, CarriedStick = 0.16f, CarriedBucket = 0.22f;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Excavator;

    /// <summary>Less than the machine fills: most of the arm hangs above what stands before it.</summary>
    public override Bounds Footprint => OnGround(1.667, -3.52, 3.24, 4.815, Design.Size);

    public override float SpeedAfterThreeSeconds => 4.6f;

    /// <summary>Metres from which the driver looks at one of size 1.</summary>
    private protected virtual float UsualView => 10.65f;

    private protected virtual float SwingSpeed => UsualSwingSpeed;

    internal override EngineKind? Engine => EngineSounds.Digger;

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, Design.Size, UsualTonnes);
        SceneObject tracks = rig["Tracks"];
        rig.AddBody("Tracks", KrLayer.M_Body, 18);
        rig.AddTracks(tracks, contact: 0.907f, inwards: 0.18f).travelSpeedGear = true;
        rig.AddBody("House", KrLayer.M_CompIgnore, 21);
        AddSwing(rig).maxSpeed = SwingSpeed;
        AddArm(rig);
        AddMore(rig);
        AddBucket(rig, Design.Bucket, rig.Size);
        AddLooks(rig, tracks);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Track, tracks, machine =>
            machine.transformChains = rig.Chain("Boom", "Stick", "Bucket"));
    }

    /// <summary>Makes what only some excavators have work.</summary>
    private protected virtual void AddMore(Rigging rig) { }

    /// <summary>Turns the house.</summary>
    internal static KrMovementComponent AddSwing(Rigging rig) => rig.Swings("House", 10, part =>
    {
        part.Swing();
        part.maxSpeed = UsualSwingSpeed;
        part.speedIncrease = 0.5f;
        part.slowDownChainBased = KrMovementComponent.SlowDownChainBasedDirection.Off;
        part.ignoreRetractionState = true;
    });

    /// <summary>Lets the bucket at the end of the arm dig.</summary>
    /// <param name="volume">Cubic metres.</param>
    /// <param name="size">Of the bucket, as a share of a big one's.</param>
    internal static void AddBucket(Rigging rig, float volume, float size) => rig.Digs("Bucket", 41, volume, part =>
    {
        part.forAndBackMovementComponent = rig["Stick"].Get<KrMovementComponent>();
        Digging.Bucket(part, size);
    });

    /// <param name="tool">The part that turns the bucket: a coupler, or the bucket itself.</param>
    internal static void AddArm(Rigging rig, string tool = "Bucket")
    {
        rig.AddBody("Boom", KrLayer.M_CompIgnore, 5);
        rig.Tips("Boom", 20, -35, 57, part =>
        {
            part.Boom();
            part.maxSpeed = 0.38f;
            Carry(part, CarriedBoom);
        });
        rig.AddBody("Stick", KrLayer.GroundManipulator, 2.6f);
        rig.Tips("Stick", 30, -155, -38, part =>
        {
            part.Stick();
            part.maxSpeed = 0.55f;
            Carry(part, CarriedStick);
        });
        rig.AddBody(tool, KrLayer.GroundManipulator, 2);
        rig.Tips(tool, 40, -130, 35, part =>
        {
            part.Bucket();
            part.maxSpeed = 0.95f;
            part.speedIncrease = 1.6f;
            Carry(part, CarriedBucket);
        });
    }

    /// <summary>Sets the state in which a part of the arm is while the machine drives. It may be any other, too.</summary>
    internal static void Carry(KrMovementComponent part, float state)
    {
        part.ignoreRetractionState = true;
        part.setInitialState = true;
        part.initialState = state;
    }

    /// <summary>Steep enough to look over a machine parked beside it.</summary>
    private protected virtual KrCameraTargetOrbitStatic AddWorkView(Rigging rig) => rig.LookAtWork(8.1f, fromSide: 46, tilt: 29);

    private void AddLooks(Rigging rig, SceneObject tracks)
    {
        rig.LookFromBehind();
        rig.LookAround(KrMachineState.Drive, "View", UsualView);
        AddWorkView(rig).ShowDigging(rig);
        rig.LookAround(KrMachineState.Function1, "ArmView", 12.96f);
        rig.LookFrom(KrMachineState.Function1, "SideView", KrText.CameraTargetStatic);
        rig.LookOut(KrMachineState.Drive, tracks, tilt: 9);
        rig.LookOut(KrMachineState.Function1, tracks, tilt: 11);
    }
}
