/*
 * Turns the forklift's model into a machine that drives and lifts. BuildTemplate gives the chassis
 * its body, adds the mast, the axles, the drive and the cameras, and calls Finish last. The mast
 * tips, the inner mast slides in it and the carriage slides in the inner mast, so the forks rise
 * by the sum of both slides. Parts are looked up by the names that BuildModel gives them.
 */
using Kr.Content.Sounds;
using Kr.UI;

namespace Kr.Content.Machines;

// How forklifts drive with their rear wheels steered, and lift. Masses and forces are those of one of 11 tonnes.
internal abstract partial class Forklift
{
    private const float UsualTonnes = 11;

    /// <summary>Each half of the mast lifts half of the way.</summary>
    private const float HalfLift = 1.95f;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Forklift;

    public override float SpeedAfterThreeSeconds => 7;

    internal override EngineKind? Engine => EngineSounds.Loader;

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, 1, UsualTonnes);
        SceneObject chassis = rig["Chassis"];
        // The bodies add up to UsualTonnes: 9.6 here, 0.7 for the mast, 0.3 and 0.4 for its two
        // stages, 11 in all.
        rig.AddBody("Chassis", KrLayer.M_Body, 9.6f);
        AddMast(rig);
        KrAxle front = rig.AddAxle("WheelFront*", 28, 0.03f, 600), rear = rig.AddAxle("WheelRear*", 28, 0.03f, 300);
        front.isDriven = rear.isSteered = true;
        rig.AddDrive(chassis, drive =>
        {
            drive.axles = [front, rear];
            drive.idleRpm = 700;
            drive.launchRpm = 1200;
            drive.peakRpm = 1300;
            drive.maxRpm = 2200;
            drive.peakRpmTorque = 420;
            drive.firstGear = 52;
            drive.topGear = 17.5f;
            drive.reverseGear = 52;
            drive.gears = 4;
            drive.converterGain = 1;
            drive.maxSpeed = 22;
            // With 2.05 between the axles, 62 degrees put the turning centre about 2.05 / tan 62 =
            // 1.09 from the middle line, just outside the front wheel at 0.80.
            drive.maxSteerAngle = 62;
            drive.steerLerpFactor = 3;
            drive.brakeDeceleration = 4;
            drive.releaseDeceleration = 1.2f;
        });
        AddLooks(rig, chassis);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Wheel, chassis);
    }

    private static void AddLooks(Rigging rig, SceneObject chassis)
    {
        const float OverTheMast = 10; // degrees more than over a cab: it hides the pallet before the forks
        rig.LookAtTool();
        rig.AddViews(chassis, 7.5f).LookDown(OverTheMast);
        // Both parts need a renderer, or this throws.
        foreach (string stage in (ReadOnlySpan<string>)["Mast", "InnerMast"]) rig[stage].Get<MeshRenderer>()!.IsCarried = false;
    }

    private static void AddMast(Rigging rig)
    {
        rig.AddBody("Mast", KrLayer.M_CompIgnore, 0.7f);
        rig.Tips("Mast", 10, -5, 8, part =>
        {
            // Comes first, so that the values set after it stand.
            part.Bucket();
            part.flipInput = true;
            part.iconType = KrUIVirtualInput.IconType.Joint_Rotate_Up_Down;
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 0.08f;
            part.speedIncrease = 0.2f;
            part.ignoreRetractionState = true;
        });
        // Kept for the rods below. Since the carriage rides on this stage, the ways add up to 3.9
        // and the speeds to 0.48; from 0.15 above the ground the forks reach about 4.05.
        KrMovementComponent inner = AddStage(rig, "InnerMast", 20, 0.3f);
        AddStage(rig, "Carriage", 21, 0.4f);
        rig["LiftRods"].Add<KrHydraulicCylinderComponent>(rods =>
        {
            rods.machineState = KrMachineState.Drive;
            rods.componentOrder = inner.componentOrder + 2;
            // The rods are children of the mast, so they follow the inner mast only through this
            // link, over its full way.
            rods.movementComponent = inner;
            rods.axis = KrMachineComponent.Axis.Y;
            rods.maxMovementRange = inner.highLimit;
        });
        rig.AddForks(30);
    }

    /// <summary>Both stages listen to one lever.</summary>
    private static KrMovementComponent AddStage(Rigging rig, string name, uint uid, float tonnes)
    {
        rig.AddBody(name, KrLayer.M_CompIgnore, tonnes);
        return rig.Slides(name, uid, Vector3.UnitY, HalfLift, part =>
        {
            part.LiftWhileDriving();
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 0.24f;
            part.speedIncrease = 0.4f;
            part.limitLerpRange = 0.04f;
            part.ignoreRetractionState = true;
        });
    }
}
