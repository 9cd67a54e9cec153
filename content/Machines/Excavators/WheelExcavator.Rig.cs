using Kr.Content.Sounds;
using Kr.Localization;

namespace Kr.Content.Machines;

// How wheeled excavators drive to their work and stand on their supports there. Masses and forces are those of one of 49 tonnes, as for all
// excavators.
internal abstract partial class WheelExcavator
{
    private const float UsualTonnes = 49;

    /// <summary>How the arm is carried: low enough for the road, with the bucket's mouth up, and before the front supports.</summary>
    private const float CarriedBoom = 0.66f, CarriedStick = 0.28f, CarriedBucket = 0.16f;

    /// <summary>Metres by which the supports come down. They lift the machine a little.</summary>
    private const float SupportWay = 0.56f;

    /// <summary>Metres by which its weight presses the springs. Stiffer ones throw the machine off a low loader's ramps.</summary>
    private const float Sag = 0.07f;

    private const float UsualView = 9.8f;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Excavator;

    /// <summary>Less than the machine fills: most of the arm hangs above what stands before it.</summary>
    public override Bounds Footprint => OnGround(1.28, -2.5, 3.2, 4.5);

    internal override EngineKind? Engine => EngineSounds.Digger;

    private string TiltingPart => HasArmCoupler ? "Coupler" : "Bucket";

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, 1, UsualTonnes);
        SceneObject chassis = rig["Chassis"];
        rig.AddBody("Chassis", KrLayer.M_Body, 17);
        AddSupports(rig);
        rig.AddBody("House", KrLayer.M_CompIgnore, 21);
        TrackedExcavator.AddSwing(rig);
        TrackedExcavator.AddArm(rig, TiltingPart);
        TrackedExcavator.Carry(rig["Boom"].Get<KrMovementComponent>()!, CarriedBoom);
        TrackedExcavator.Carry(rig["Stick"].Get<KrMovementComponent>()!, CarriedStick);
        TrackedExcavator.Carry(rig[TiltingPart].Get<KrMovementComponent>()!, CarriedBucket);
        if (HasArmCoupler) rig.AddColliders(rig["Bucket"], KrLayer.GroundManipulator);
        TrackedExcavator.AddBucket(rig, Design.Bucket, (float)Design.Arm);
        if (HasArmCoupler) rig.AddCoupler("Coupler", "Bucket", KrMachineState.Function1);
        AddWheels(rig, chassis);
        AddLooks(rig, chassis);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Wheel, chassis, machine =>
        {
            machine.hasStabilizer = true;
            machine.transformChains = rig.Chain("Boom", "Stick", TiltingPart);
        });
    }

    private static void AddSupports(Rigging rig)
    {
        uint uid = 60;
        KrMovementComponent[] supports =
        [
            .. from part in rig.Model.Parts
            where part.Name.StartsWith("Support", StringComparison.Ordinal)
            select rig.AddLeg((part.Name, SupportWay, 0.6f), uid++),
        ];
        Outriggers.StandTogether(supports);
    }

    private void AddWheels(Rigging rig, SceneObject chassis)
    {
        KrAxle front = rig.AddAxle("WheelFront*", 120, Sag, 1500), rear = rig.AddAxle("WheelRear*", 120, Sag, 1500);
        front.isSteered = front.isDriven = rear.isDriven = true;
        rig.AddDrive(chassis, drive =>
        {
            drive.axles = [front, rear];
            drive.idleRpm = 750;
            drive.launchRpm = 1300;
            drive.peakRpm = 1350;
            drive.maxRpm = 2100;
            drive.peakRpmTorque = 2100;
            drive.firstGear = 36;
            drive.topGear = 9;
            drive.reverseGear = 34;
            drive.gears = 4;
            drive.converterGain = 1.1f;
            drive.maxSpeed = Design.TopSpeed;
            drive.maxSteerAngle = 40;
            drive.brakeDeceleration = 4.5f;
            drive.releaseDeceleration = 1.2f;
        });
    }

    private static void AddLooks(Rigging rig, SceneObject chassis)
    {
        rig.LookFromBehind();
        rig.LookAround(KrMachineState.Drive, "View", UsualView);
        rig.LookAtWork(0.8f * UsualView, fromSide: 55, tilt: 30).ShowDigging(rig);
        rig.LookAround(KrMachineState.Function1, "ArmView", UsualView + 1);
        rig.LookFrom(KrMachineState.Function1, "SideView", KrText.CameraTargetStatic);
        rig.LookOut(KrMachineState.Drive, chassis, tilt: 9);
        rig.LookOut(KrMachineState.Function1, chassis, tilt: 11);
    }
}
