using Kr.Content.Sounds;
using Kr.UI;

namespace Kr.Content.Machines;

// How motor graders drive, and hold their blade over the ground. Masses and forces are those of one of 15 tonnes.
internal abstract partial class MotorGrader
{
    private const float UsualTonnes = 15;

    /// <summary>
    /// Degrees by which the drawbar rises behind: cutting, on the road, and highest. On the road, it must clear a low-loader's ramps.
    /// </summary>
    private const float LowestBlade = -5.5f, CarriedLift = 10.5f, HighestBlade = 11;

    /// <summary>Degrees to which the blade can stand aslant.</summary>
    private const float MostAngle = 52;

    /// <summary>km/h.</summary>
    private const float WorkSpeed = 9;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.MotorGrader;

    internal override bool ReachesOverNeck => false;

    internal override EngineKind? Engine => EngineSounds.Loader;

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, Design.Size, UsualTonnes);
        SceneObject chassis = rig["Chassis"];
        rig.AddBody("Chassis", KrLayer.M_Body, 12.4f);
        AddBlade(rig);
        if (Teeth > 0) Dozer.AddRipper(rig, Teeth);
        AddWheels(rig, chassis);
        rig.LookAtTool();
        rig.AddViews(chassis, 10.5f);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Wheel, chassis);
    }

    private void AddWheels(Rigging rig, SceneObject chassis)
    {
        KrAxle front = rig.AddAxle("WheelFront*", 21, 0.04f, 250), middle = rig.AddAxle("WheelMiddle*", 26, 0.04f, 250),
            rear = rig.AddAxle("WheelRear*", 26, 0.04f, 250);
        front.isSteered = middle.isDriven = rear.isDriven = true;
        rig.AddDrive(chassis, drive =>
        {
            drive.axles = [front, middle, rear];
            drive.idleRpm = 750;
            drive.launchRpm = 1300;
            drive.peakRpm = 1350;
            drive.maxRpm = 2100;
            drive.peakRpmTorque = 850;
            drive.firstGear = 62;
            drive.topGear = 9;
            drive.reverseGear = 56;
            drive.gears = 6;
            drive.converterGain = 1;
            drive.maxSpeed = Design.TopSpeed;
            drive.maxSteerAngle = 46;
            drive.brakeDeceleration = 4.5f;
            drive.releaseDeceleration = 1.2f;
        });
    }

    private static void AddBlade(Rigging rig)
    {
        rig.AddBody("Drawbar", KrLayer.GroundManipulator, 0.8f);
        KrMovementComponent lift = rig.TipsBack("Drawbar", 10, LowestBlade, HighestBlade, part =>
        {
            part.LiftWhileDriving();
            part.iconType = KrUIVirtualInput.IconType.Blade_Up_Down;
            part.maxSpeed = 0.12f;
            SetWork(part);
            ShowLiftBehind(part);
        });
        rig.AddBody("Circle", KrLayer.GroundManipulator, 0.8f);
        KrMovementComponent turn = rig.Swings("Circle", 15, part =>
        {
            part.Set(KrInputManager.InputData.AXIS_DPAD_HORIZONTAL, KrInputManager.InputData.AXIS_DPAD_HORIZONTAL,
                KrUIVirtualInput.IconType.Swing_Left_Right);
            part.maxSpeed = 0.4f;
            SetWork(part);
        }, left: MostAngle + (float)CarriedAngle, right: MostAngle - (float)CarriedAngle);
        rig.AddBody("Blade", KrLayer.GroundManipulator, 1);
        KrMovementComponent tilt = rig.Rolls("Blade", 20, 7, part =>
        {
            part.Bucket();
            part.iconType = KrUIVirtualInput.IconType.Joint_Rotate_Left_Right;
            part.maxSpeed = 0.07f;
            SetWork(part);
        });
        KrFlattenComponent blade = rig.AddBlade(lift, tilt, turn);
        blade.maxWorkSpeed = WorkSpeed;
        blade.slopeFollows = 200;
        // The earth rolls along the low blade and off its end.
        blade.maxHeight = 0.75f * rig.Size;
        blade.range = 1.8f * rig.Size;
    }

    /// <summary>The arrows of lessons, which would point the other way at a part that reaches back from its hinge.</summary>
    private static void ShowLiftBehind(KrMovementComponent part)
    {
        var overBlade = new Vector3(0, 0.9f, -2.2f);
        part.hasDirectionIndicatorPosition = true;
        part.positiveDirectionIndicatorPosition = part.negativeDirectionIndicatorPosition = overBlade;
        part.positiveDirectionIndicatorRotation = new(0, 90, 0);
        part.negativeDirectionIndicatorRotation = new(0, 90, 180);
    }

    /// <summary>The blade works while the grader drives.</summary>
    private static void SetWork(KrMovementComponent part)
    {
        part.machineState = KrMachineState.Drive;
        part.speedIncrease = 0.4f;
        part.ignoreRetractionState = true;
    }
}
