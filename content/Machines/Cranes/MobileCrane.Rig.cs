using System.Numerics;
using Kr.Content.Modelling;
using Kr.Content.Sounds;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;

namespace Kr.Content.Machines;

// How mobile cranes stand on four outriggers while their booms reach out. Masses and forces are those of one of 36 tonnes.
internal abstract partial class MobileCrane
{
    private const float UsualTonnes = 36;

    private const float SectionWay = 7, BeamWay = 1.75f, JackWay = 0.92f;

    private static readonly Material cable = new("Unlit", "cable");

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Crane;

    public override Bounds Footprint => OnGround(1.6, -3.4, 3.6, 8.5, Design.Size);

    internal override EngineKind? Engine => EngineSounds.Crane;

    internal override string Horn => "horn_air";

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, Design.Size, UsualTonnes);
        SceneObject chassis = rig["Chassis"];
        rig.AddBody("Chassis", KrLayer.M_Body, 20);
        AddWheels(rig, chassis);
        KrMovementComponent[] legs =
        [
            Outrigger(rig, "FrontLeft", 10), Outrigger(rig, "FrontRight", 12), Outrigger(rig, "RearLeft", 14), Outrigger(rig, "RearRight", 16),
        ];
        foreach (KrMovementComponent leg in legs) leg.connectedStabilizers = Array.FindAll(legs, other => other != leg);

        rig.AddBody("Superstructure", KrLayer.M_CompIgnore, 9);
        rig.Swings("Superstructure", 20, part =>
        {
            part.Swing();
            part.maxSpeed = 0.3f;
            part.speedIncrease = 0.15f;
            part.retractionStateThreshold = 0.02f; // the boom lies beside the cab, not over the next lane
        });
        AddBoom(rig);
        AddLooks(rig, chassis);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Wheel, chassis, machine => machine.hasStabilizer = true);
    }

    private static void AddWheels(Rigging rig, SceneObject chassis)
    {
        KrAxle[] all = [.. axles.Select((_, i) => rig.AddAxle($"Wheel*{i + 1}", 60, 0.08f, 500))];
        all[0].isSteered = true;
        foreach (KrAxle axle in all[1..]) axle.isDriven = true;
        rig.AddDrive(chassis, drive =>
        {
            drive.axles = all;
            (drive.idleRpm, drive.launchRpm, drive.peakRpm, drive.maxRpm, drive.peakRpmTorque) = (600, 1000, 1100, 1900, 2100);
            (drive.firstGear, drive.topGear, drive.reverseGear, drive.gears) = (52, 6, 48, 10);
            (drive.maxSpeed, drive.maxSteerAngle) = (80, 38);
        });
    }

    /// <summary>A beam that slides out and the jack at its end, which is the leg.</summary>
    private static KrMovementComponent Outrigger(Rigging rig, string corner, uint uid)
    {
        string beam = "Outrigger" + corner, jack = "Jack" + corner;
        rig.AddBody(beam, KrLayer.M_CompIgnore, 0.35f);
        rig.Slides(beam, uid, Vector3.UnitX, BeamWay, part => Leg(part, 0.6f));
        rig.AddBody(jack, KrLayer.M_CompIgnore, 0.2f);
        Vector3 foot = rig["Chassis"].Transform.ToLocalPoint(rig[jack].Transform.ToWorldPoint(new Vector3(BeamWay, -0.08f, 0) * rig.Size));
        return rig.Slides(jack, uid + 1, -Vector3.UnitY, JackWay, part =>
        {
            Leg(part, 0.22f);
            (part.isStabilizer, part.stabilizerPosition, part.parentStateDelay) = (true, foot, 0.95f);
        });
    }

    private static void Leg(KrMovementComponent part, float speed)
    {
        part.MovesByItself();
        (part.machineState, part.maxSpeed, part.limitLerpRange) = (KrMachineState.Drive, speed, 0.06f);
    }

    /// <summary>Each section slides in the one before it, all at the same time.</summary>
    private static void AddBoom(Rigging rig)
    {
        rig.AddBody("Boom", KrLayer.M_CompIgnore, 3.6f);
        KrMovementComponent boom = rig.Tips("Boom", 30, 0, 80, part =>
        {
            part.Boom();
            (part.maxSpeed, part.speedIncrease) = (0.14f, 0.1f);
        });
        var sections = new KrMovementComponent[Sections];
        for (int i = 0; i < Sections; i++)
        {
            string name = $"BoomSection{i + 1}";
            rig.AddBody(name, KrLayer.M_CompIgnore, 0.9f - i * 0.15f);
            sections[i] = rig.Slides(name, (uint)(40 + i), Vector3.UnitZ, SectionWay, part =>
            {
                part.Stick();
                (part.maxSpeed, part.speedIncrease, part.limitLerpRange) = (0.35f, 0.3f, 0.05f);
            });
        }
        // The boom must clear the cab before it grows longer.
        boom.Object.Add<KrMovementComponentRules>(rules =>
            (rules.machineState, rules.checkComponents) = (KrMachineState.Function1, [new(boom, 0.06f, sections)]));
        AddHook(rig, boom);
    }

    /// <summary>The hook that the player sees swings behind the place where it would hang still.</summary>
    private static void AddHook(Rigging rig, KrMovementComponent boom)
    {
        SceneObject hook = rig["Hook"], head = hook.Parent!, ropeStart = rig.AddAt("RopeStart");
        var still = new SceneObject("HookPlace", ropeStart);
        still.Transform.Position = hook.Transform.Position;
        KrSwingComponent swing = hook.Add<KrSwingComponent>(s =>
        {
            (s.machineState, s.componentOrder, s.target) = (KrMachineState.Function1, 62, still.Transform);
            (s.heightImpact, s.rotationImpact) = (Curve.Linear(-40, 0.05f, -1, 2), Curve.Linear(0, 0, 3, 14));
        });
        still.Add<KrHookMovementComponent>(h =>
        {
            (h.machineState, h.componentOrder, h.componentUID, h.inputAxis) = (KrMachineState.Function1, 60, 50, Controls.Hoist);
            (h.swapISOAxisInputDirection, h.swapSAEAxisInputDirection, h.iconType) = (false, false, KrUIVirtualInput.IconType.Hook_Move_Up_Down);
            (h.ropeStart, h.parentRotation, h.swingComponent, h.verticalBlockComponent) = (ropeStart.Transform, boom.Transform, swing, boom);
            (h.raycastOffset, h.minBoomHookDistance, h.maxRopeExtension, h.extensionsSpeed) = (new(0, -0.6f, 0), 0.9f, 45, 0.8f);
            (h.showMovementIndicator, h.indicatorMesh) = (true, Models.Load("HookMarker")?.Mesh);
        });
        foreach (float z in new[] { -0.16f, 0.16f })
        {
            (SceneObject sheave, SceneObject block) = (new("RopeTop", head), new("RopeEnd", hook));
            sheave.Transform.LocalPosition = ropeStart.Transform.LocalPosition + new Vector3(0, 0, z);
            block.Transform.LocalPosition = new(0, 0.22f, z);
            sheave.Add<KrRopeComponent>(rope =>
            {
                (rope.machineState, rope.componentOrder, rope.target) = (KrMachineState.Function1, 70, block.Transform);
                (rope.ropeMaterial, rope.ropeColor, rope.ropeThickness) = (cable, new(52, 54, 58), 0.022f);
            });
        }
    }

    private static void AddLooks(Rigging rig, SceneObject chassis)
    {
        rig.AddViews(chassis, 13, hasRearWindow: false);
        rig.LookAtWork(20, fromSide: 40).highParts = [rig.AddAt("BoomTip").Transform];
        rig.LookAround(KrMachineState.Function1, "BoomView", 20);
        rig.LookOut(KrMachineState.Function1, chassis, "CraneDriver", tilt: 0);
        KrCameraTargetOrbit hook = rig.LookAround(KrMachineState.Function1, "HookView", 8, KrText.CameraTargetHook);
        (hook.forwardTarget, hook.Transform.LocalRotation) = (hook.Transform, Turn.Euler(0, 110, 0)); // boom and cab stand behind it
    }
}
