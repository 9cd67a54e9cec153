using Kr.UI;

namespace Kr.Content.Machines;

/// <summary>
/// Gives cranes a hook that is let down on ropes and takes cargo. The model marks the "RopeStart" on the boom's head; its part "Hook" hangs
/// below.
/// </summary>
internal static class Hooks
{
    private const int RopeOrder = 70;

    private static readonly Material cable = new("Unlit", "cable");

    /// <param name="Ranks">Of the cargo that it lifts.</param>
    /// <param name="Height">Metres, for the data sheet.</param>
    /// <param name="Longest">Metres of rope.</param>
    /// <param name="Speed">Metres per second.</param>
    public sealed record Winch(KrMachineCategoryRank Ranks, int Height, float Longest, float Speed = 0.8f)
    {
        /// <summary>Metres between the ropes.</summary>
        public float Apart { get; init; } = 0.32f;

        /// <summary>Of the hook block.</summary>
        public float Size { get; init; } = 1;

        public float Shortest { get; init; } = 0.9f;
    }

    /// <param name="boom">While it is barred from going down, the hook is, too.</param>
    /// <param name="leaning">The only part that leans between the machine and the rope.</param>
    /// <param name="upright">A part that stays upright while several others lean.</param>
    public static KrHookComponent AddHook(
        this Rigging rig, Winch winch, uint uid, KrMovementComponent? boom = null, SceneObject? leaning = null, SceneObject? upright = null)
    {
        SceneObject hook = rig["Hook"];
        SceneObject ropeStart = upright ? AddPlumb(rig, upright) : rig.AddAt("RopeStart");
        var still = new SceneObject("HookPlace", ropeStart);
        still.Transform.Position = hook.Transform.Position;
        // It hangs on the machine, not on the boom: so it lags behind when the boom moves, and swings on when that stops.
        hook.Transform.SetParent(rig.Root.GetInChildren<Body>()!.Transform, keepWorld: true);
        KrSwingComponent swing = AddSwing(hook, still);
        KrHookComponent made = AddGrip(hook, winch, uid + 1);
        still.Add<KrHookMovementComponent>(h =>
        {
            h.machineState = KrMachineState.Function1;
            h.componentOrder = 60;
            h.componentUID = uid;
            h.inputAxis = Controls.Hoist;
            h.swapISOAxisInputDirection = h.swapSAEAxisInputDirection = false;
            h.iconType = KrUIVirtualInput.IconType.Hook_Move_Up_Down;
            h.ropeStart = ropeStart.Transform;
            h.parentRotation = leaning ? leaning.Transform : null;
            h.swingComponent = swing;
            h.verticalBlockComponent = boom;
            h.hook = made;
            h.raycastOffset = new Vector3(0, -0.6f * winch.Size, 0);
            h.minBoomHookDistance = winch.Shortest;
            h.maxRopeExtension = winch.Longest;
            h.extensionsSpeed = winch.Speed;
            h.showMovementIndicator = true;
            h.indicatorMesh = Models.Load("HookMarker")?.Mesh;
        });
        foreach (float side in new[] { -winch.Apart / 2, winch.Apart / 2 }) AddRope(rig, hook, side, winch.Size);
        return made;
    }

    /// <summary>For tower cranes, whose hook has a long way to each piece.</summary>
    public static void HurriesTo(this Rigging rig, KrHookComponent hook, KrMovementComponent turns, KrMovementComponent runs)
    {
        hook.showWay = true;
        rig.AddPace(turns).runs = runs;
    }

    /// <summary>For mobile and truck cranes: at the end of a long boom the hook is hard to stop over a piece.</summary>
    public static void ComesGentlyTo(
        this Rigging rig, KrMovementComponent turns, KrMovementComponent[]? slides = null, KrMovementComponent[]? tips = null)
    {
        KrCranePaceComponent pace = rig.AddPace(turns);
        pace.slides = slides ?? [];
        pace.tips = tips ?? [];
    }

    private static KrCranePaceComponent AddPace(this Rigging rig, KrMovementComponent turns) =>
        turns.Object.Add<KrCranePaceComponent>(pace =>
        {
            pace.machineState = KrMachineState.Function1;
            pace.componentOrder = 8; // before the parts whose speed it sets
            pace.turns = turns;
            pace.rope = rig.Root.GetInChildren<KrHookMovementComponent>()!;
        });

    private static SceneObject AddPlumb(Rigging rig, SceneObject upright)
    {
        SceneObject plumb = rig.AddAt("RopeStart");
        plumb.Transform.Rotation = upright.Transform.Rotation;
        plumb.Add<HangsUpright>(hangs =>
        {
            hangs.machineState = KrMachineState.Function1;
            hangs.componentOrder = 59;
            hangs.upright = upright.Transform;
        });
        return new SceneObject("Rope", plumb);
    }

    /// <summary>The hook that the player sees swings behind the place where it would hang still.</summary>
    private static KrSwingComponent AddSwing(SceneObject hook, SceneObject still) => hook.Add<KrSwingComponent>(s =>
    {
        s.machineState = KrMachineState.Function1;
        s.componentOrder = 62;
        s.target = still.Transform;
        // A slower hook would hang far behind a boom that turns, on ropes that seem to stretch.
        s.heightImpact = Curve.Lines((-30, 1.1f), (-12, 1.6f), (-4, 2.4f), (-1, 4));
        s.rotationImpact = Curve.Linear(0, 0, 3, 14);
    });

    /// <summary>The hook moves as its crane moves it, and below it is the space in which it finds cargo.</summary>
    internal static KrHookComponent AddGrip(SceneObject hook, Winch winch, uint uid)
    {
        hook.Add<Body>(body =>
        {
            body.IsKinematic = true;
            body.Mass = 0.2f;
        });
        float tip = -0.45f * winch.Size;
        KrHookComponent made = hook.Add<KrHookComponent>(grip =>
        {
            grip.machineState = KrMachineState.Function1;
            grip.componentOrder = 64;
            grip.componentUID = uid;
            grip.cargoRank = winch.Ranks;
            grip.workingHeight = winch.Height;
            grip.ropeOffset = grip.jointAnchorOffset = new Vector3(0, tip, 0);
            grip.ropeMaterial = cable;
            grip.ropeColor = new Color32(62, 64, 68);
            grip.ropeThickness = 0.012f;
            // A wall or a truss makes its quarter turn in some five seconds, and stops where the key is let go.
            grip.rotatableHookStrength = 500;
            grip.rotateHookSlowDownLerp = 4;
        });
        made.AddGripping();
        var reach = new SceneObject("Grip", hook);
        reach.Transform.LocalPosition = new Vector3(0, tip - 0.15f, 0);
        reach.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Size = new Vector3(0.9f, 0.8f, 0.9f);
        });
        reach.Add<KrHookTrigger>(trigger =>
        {
            trigger.machineState = KrMachineState.Function1;
            trigger.componentOrder = 66;
            trigger.hook = made;
        });
        return made;
    }

    private static void AddRope(Rigging rig, SceneObject hook, float side, float size)
    {
        (SceneObject head, Mark start) = rig.Place("RopeStart");
        var sheave = new SceneObject("RopeTop", head);
        var block = new SceneObject("RopeEnd", hook);
        sheave.Transform.LocalPosition = start.Middle + new Vector3(0, 0, side);
        block.Transform.LocalPosition = new Vector3(0, 0.22f * size, side);
        sheave.Add<KrRopeComponent>(rope =>
        {
            rope.machineState = KrMachineState.Function1;
            rope.componentOrder = RopeOrder;
            rope.target = block.Transform;
            rope.ropeMaterial = cable;
            rope.ropeColor = new Color32(52, 54, 58);
            rope.ropeThickness = 0.022f * MathF.Max(0.6f, size);
        });
    }
}
