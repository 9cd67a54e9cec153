/*
 * Rigs the crane's model into a working vehicle. Build goes from the ground up: chassis and
 * wheels, outriggers, superstructure, boom with its sections, hook and ropes, and at last the
 * cameras, before Finish turns the rig into the machine. Parts are found by their names in the
 * model, and positions are read while it is still in its rest pose. Wheels and legs belong to the
 * driving state, while the section rule, the hook, the ropes and the work views belong to
 * Function1.
 */
using System.Numerics;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.Content.Machines.Rigging;

namespace Kr.Content.Machines;

/// <summary>A mobile crane of 36 tonnes. It stands on four outriggers while its boom reaches out to 38 metres.</summary>
internal static class BrM60MobileCrane
{
    private const int Sections = 4;
    /// <summary>
    /// Four sections of 7 add 28 metres to the boom when all are out.
    /// </summary>
    private const float SectionWay = 7, BeamWay = 1.75f, JackWay = 0.92f;

    public static SceneObject Build()
    {
        var rig = new Rigging(KrMachine.MachineID.BR_M60_MobileCrane);
        SceneObject chassis = rig["Chassis"];
        rig.AddBody(chassis, KrLayer.M_Body, 20, Box(1.28f, 0.7f, -3.35f, 1.5f, 3.3f), Box(1.27f, 0.5f, 3.4f, 2.6f, 5.5f)).CenterOfMass = new(0, 1, 0.9f);
        AddWheels(rig, chassis);
        KrMovementComponent[] legs =
        [
            Outrigger(rig, "FrontLeft", 10), Outrigger(rig, "FrontRight", 12), Outrigger(rig, "RearLeft", 14), Outrigger(rig, "RearRight", 16),
        ];
        // Each jack gets the three others, so this has to wait until all four exist. The array
        // holds only jacks, because Outrigger returns the jack and not the beam.
        foreach (KrMovementComponent leg in legs) leg.connectedStabilizers = Array.FindAll(legs, other => other != leg);

        rig.AddBody(rig["Superstructure"], KrLayer.M_CompIgnore, 9, Box(1.25f, 0, -2.8f, 1.1f, -0.3f), Box(-1.3f, 0, -0.2f, -0.45f, 1.8f, 1.5f));
        rig.Swings("Superstructure", 20, part =>
        {
            part.Swing();
            (part.maxSpeed, part.speedIncrease, part.retractionStateThreshold) = (0.3f, 0.15f, 0.02f); // the boom lies beside the cab, not over the next lane
        });
        Boom(rig);
        Look(rig, chassis);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Wheel, chassis, machine => machine.hasStabilizer = true);
    }

    private static void AddWheels(Rigging rig, SceneObject chassis)
    {
        KrAxle[] axles = [.. Enumerable.Range(1, 3).Select(i => rig.AddAxle(chassis, $"Wheel*{i}", 60, 0.08f, 500))];
        // Indices count from 0 while the wheel names count from 1: Wheel*1 steers, Wheel*2 and
        // Wheel*3 drive.
        axles[0].isSteered = axles[1].isDriven = axles[2].isDriven = true;
        chassis.AddDrive(drive =>
        {
            drive.axles = axles;
            (drive.idleRpm, drive.launchRpm, drive.peakRpm, drive.maxRpm, drive.peakRpmTorque) = (600, 1000, 1100, 1900, 2100);
            (drive.firstGear, drive.topGear, drive.reverseGear, drive.gears) = (52, 6, 48, 10);
            (drive.maxSpeed, drive.maxSteerAngle) = (80, 38);
        });
    }

    /// <summary>A beam that slides out and the jack at its end, which is the leg.</summary>
    private static KrMovementComponent Outrigger(Rigging rig, string corner, uint uid)
    {
        // Beam and jack take uid and uid + 1, which is why Build numbers the corners in steps of
        // two, from 10 to 17.
        string beam = "Outrigger" + corner, jack = "Jack" + corner;
        rig.AddBody(rig[beam], KrLayer.M_CompIgnore, 0.35f, Box(-2.2f, -0.13f, -0.1f, 0.17f, 0.13f, 0.1f));
        rig.Slides(beam, uid, Vector3.UnitX, BeamWay, part => Leg(part, 0.6f));
        rig.AddBody(rig[jack], KrLayer.M_CompIgnore, 0.2f, Box(0.2f, -0.08f, -0.2f, 0.1f, 0.2f));
        // Where the foot will be once the beam is fully out, in the chassis' frame: 1.75 along the
        // jack's own X and 0.08 down to the underside of its box. Going through world space makes
        // it right for either side, but only while the beam is still at rest.
        Vector3 foot = rig["Chassis"].Transform.ToLocalPoint(rig[jack].Transform.ToWorldPoint(new(BeamWay, -0.08f, 0)));
        return rig.Slides(jack, uid + 1, -Vector3.UnitY, JackWay, part =>
        {
            Leg(part, 0.22f);
            (part.isStabilizer, part.stabilizerPosition, part.parentStateDelay) = (true, foot, 0.95f);
        });
    }

    /// <summary>
    /// Beam and jack share these settings and differ only in speed, 0.6 against 0.22.
    /// </summary>
    private static void Leg(KrMovementComponent part, float speed)
    {
        part.MovesByItself();
        (part.machineState, part.maxSpeed, part.limitLerpRange) = (KrMachineState.Drive, speed, 0.06f);
    }

    /// <summary>Each section slides in the one before it, all at the same time.</summary>
    private static void Boom(Rigging rig)
    {
        rig.AddBody(rig["Boom"], KrLayer.M_CompIgnore, 3.6f, Box(0.36f, -0.36f, -0.2f, 0.5f, 8.8f));
        // This movement is also handed to the section rule and to Hook, so it has to be made
        // before both.
        KrMovementComponent boom = rig.Tips("Boom", 30, 0, 80, part =>
        {
            part.Boom();
            (part.maxSpeed, part.speedIncrease) = (0.14f, 0.1f);
        });
        var sections = new KrMovementComponent[Sections];
        for (int i = 0; i < Sections; i++)
        {
            string name = $"BoomSection{i + 1}";
            // Each section is narrower than the one that holds it: half widths run 0.3, 0.264,
            // 0.228 and 0.192 inside the boom's 0.36.
            float half = 0.3f - i * 0.036f;
            // The boxes grow by 0.13 each, from 8.8 to 9.19, so every tip looks out a little from
            // the section before.
            rig.AddBody(rig[name], KrLayer.M_CompIgnore, 0.9f - i * 0.15f, Box(half, -half, 0.3f, half + 0.1f, 8.8f + i * 0.13f));
            // Numbers run from 40 to 43, and the hook has 50, so the sections have room up to 49.
            // All of them get the same stick control and the same speed, which keeps them moving
            // together.
            sections[i] = rig.Slides(name, (uint)(40 + i), Vector3.UnitZ, SectionWay, part =>
            {
                part.Stick();
                (part.maxSpeed, part.speedIncrease, part.limitLerpRange) = (0.35f, 0.3f, 0.05f);
            });
        }
        // The boom must clear the cab before it grows longer.
        boom.Object.Add<KrMovementComponentRules>(rules =>
            (rules.machineState, rules.checkComponents) = (KrMachineState.Function1, [new(boom, 0.06f, sections)]));
        Hook(rig, boom);
    }

    /// <summary>The hook that the player sees swings behind the place where it would hang still.</summary>
    private static void Hook(Rigging rig, KrMovementComponent boom)
    {
        // The hook must have a parent in the model, as rope start and sheaves are placed in that
        // parent's frame.
        SceneObject hook = rig["Hook"], head = hook.Parent!;
        var ropeStart = new SceneObject("RopeStart", head);
        ropeStart.Transform.LocalPosition = hook.Transform.LocalPosition with { Y = -0.2f };
        var still = new SceneObject("HookPlace", ropeStart);
        // Set in world space, because the new object hangs below the rope's start and not below
        // the hook's parent. It begins exactly where the hook is.
        still.Transform.Position = hook.Transform.Position;
        // Made first because the hook's movement below takes it. Orders keep the chain right
        // within an update: the still place moves at 60, the visible hook swings after it at 62,
        // and the ropes are drawn between the two ends at 70.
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
        // Two parallel falls of rope, 0.32 apart. The upper ends stay on the boom head, the lower
        // ones hang on the visible hook and so follow its swing.
        foreach (float z in new[] { -0.16f, 0.16f })
        {
            (SceneObject sheave, SceneObject block) = (new("RopeTop", head), new("RopeEnd", hook));
            sheave.Transform.LocalPosition = ropeStart.Transform.LocalPosition + new Vector3(0, 0, z);
            block.Transform.LocalPosition = new(0, 0.22f, z);
            sheave.Add<KrRopeComponent>(rope =>
            {
                (rope.machineState, rope.componentOrder, rope.target) = (KrMachineState.Function1, 70, block.Transform);
                (rope.ropeMaterial, rope.ropeColor, rope.ropeThickness) = (Cable, new(52, 54, 58), 0.022f);
            });
        }
    }

    private static void Look(Rigging rig, SceneObject chassis)
    {
        rig.AddViews(chassis, new(0, 1.2f, 2), 13, hasRearWindow: false);
        SceneObject top = rig["Superstructure"];
        var tip = new SceneObject("BoomTip", rig["Hook"].Parent);
        // Half a metre above the head's origin, at the hook's place along the boom. The work view
        // gets this point as a high part instead of the hook, which moves down as rope runs out.
        tip.Transform.LocalPosition = rig["Hook"].Transform.LocalPosition with { Y = 0.5f };
        top.LookAtWork(new(0, 4, 5), 20, fromSide: 40).highParts = [tip.Transform];
        top.LookAround(KrMachineState.Function1, new(0, 4, 2), 20);
        rig.LookOut(KrMachineState.Function1, chassis, "CraneDriver", tilt: 0);
        // The view uses its own transform as forward target, so the turn of 110 degrees set below
        // decides from where one looks.
        KrCameraTargetOrbit hook = rig["Hook"].LookAround(KrMachineState.Function1, Vector3.Zero, 8, KrText.CameraTargetHook);
        (hook.forwardTarget, hook.Transform.LocalRotation) = (hook.Transform, Turn.Euler(0, 110, 0)); // boom and cab stand behind it
    }

    /// <summary>
    /// One material for both ropes, so a change to it shows on each.
    /// </summary>
    private static readonly Material Cable = new("Unlit", "cable");
}
