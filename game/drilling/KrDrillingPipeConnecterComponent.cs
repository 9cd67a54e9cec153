using Kr.Localization;
using Kr.Sound;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>
/// Takes up the pipes of a drilling rig. A pipe stands on the site; the rig brings its drive over it, takes hold, presses it into the
/// ground and lets go. Meanwhile the rig stands still.
/// </summary>
public partial class KrDrillingPipeConnecterComponent : KrMachineComponent, IKrPreventFunctionSwitch
{
    /// <summary>Square of the metres within which a pipe can be taken.</summary>
    private const float Catches = 0.65f;

    private const float SizeOfMark = 0.5f;

    /// <summary>Where a pipe's upper end is held, in the component's own space.</summary>
    [Unused] public Vector3 connectionPointTrigger;
    [Unused] public Vector3 connectionPoint;

    /// <summary>Marks the way to the next pipe on the ground.</summary>
    public bool showIndicator = true;

    public readonly KrComponentSoundDataHodler soundData = new();

    /// <summary>Moves the drive that carries the pipe. Its forward axis points along the mast.</summary>
    public KrMovementComponent? mcDrillingCylinder;

    /// <summary>They stand still while a pipe hangs on the rig, or the auger is in the ground or in a pipe.</summary>
    public KrMovementComponent[] blockComponents = [];

    /// <summary>How upright the drive has to be; 1 is exactly.</summary>
    public float angleDotLimit = 0.99f;

    /// <summary>Metres below the auger's tip at which it is looked whether a pipe is round it.</summary>
    public float blockInPipeOffset = 0.3f;

    /// <summary>Metres per second of a drive that swings over a pipe, for each metre that it is beside it, and the least.</summary>
    private const float SwingsPerMetre = 1, SlowestSwing = 0.3f;

    /// <summary>Metres from the drive to a pipe that the player may mean to take.</summary>
    private const float Tries = 2.5f;

    private KrDrillingComponent? drillingComponent;
    private bool hasDrillingComponent, blockComponentsFlag, drillingCompInPipe;
    private KrCargoObject? triggeredCargo;

    /// <summary>Metres from the drive to the pipe that stands nearest, seen from above.</summary>
    private float besidePipe = float.MaxValue;

    private float[] usualSpeeds = [];
    private int solidNoGroundManipulator;

    /// <summary>A pipe stands below the drive, which can take it now.</summary>
    public bool HasMarked => triggeredCargo;

    /// <summary>The player's button takes a pipe here or lets it go. Still true in the frame in which it does.</summary>
    public bool HasUseForAction { get; private set; }

    /// <summary>The button is meant for the drive, also when that can't take anything yet. The rig's hook is silent then.</summary>
    public bool AnswersAction => HasUseForAction || !IsHookInUse || showIndicator && besidePipe < Tries;

    /// <summary>The rig's hook is at work, too. It is not while a pipe is drilled in, or while the mast lies down.</summary>
    private bool IsHookInUse => Array.Exists(machine.hookComponents, static hook => hook.showIndicator);

    public Vector3 ConnectionPointTriggerWorld => Transform.ToWorldPoint(connectionPointTrigger);

    /// <summary>The auger tells whether it is in the ground.</summary>
    public bool BlockComponentsFlag { set => blockComponentsFlag = value; }

    private bool IsUpright =>
        mcDrillingCylinder && MathF.Abs(Vector3.Dot(Vector3.UnitY, mcDrillingCylinder.Transform.Forward)) > angleDotLimit;

    public override void InitComponent()
    {
        if (connectedCargo.Count == 0) connectedCargo.Add(null);
        solidNoGroundManipulator = KrDrillingGuide.SolidLayers;
        drillingComponent = machine.GetInChildren<KrDrillingComponent>(includeInactive: true);
        hasDrillingComponent = drillingComponent;
        usualSpeeds = Array.ConvertAll(blockComponents, static part => part.maxSpeed);
    }

    public override void UpdateComponent()
    {
        KrCargoManager.CargoRef? nearest = KrDrillingGuide.FindNearest(ConnectionPointTriggerWorld);
        CatchPipe(nearest);
        besidePipe = KrDrillingGuide.IsStanding(nearest) && nearest.IsDrillingCargo
            ? KrUtil.Distance2d(ConnectionPointTriggerWorld, EndOf(nearest.obj!)) : float.MaxValue;
        drillingCompInPipe = IsAugerIn(nearest);
        HasUseForAction = triggeredCargo || cargoConnected;
        if (KrInputManager.ActionWentDown)
        {
            if (HasUseForAction) ToggleCargoConnection();
            else TellWhyNot();
        }
        BlockMovementComponents();
        soundData.ProcessAudio();
    }

    private void CatchPipe(KrCargoManager.CargoRef? nearest)
    {
        if (cargoConnected || !IsUpright || !KrDrillingGuide.IsStanding(nearest))
        {
            SetTriggeredCargo(null);
            return;
        }
        Vector3 end = EndOf(nearest.obj!);
        bool isNear = Vector3.DistanceSquared(ConnectionPointTriggerWorld, end) < Catches;
        DrawMark(end, isNear);
        SetTriggeredCargo(isNear && nearest.IsDrillingCargo ? nearest.obj : null);
    }

    /// <summary>Whoever tries to take a pipe from beside it, or with a mast that leans.</summary>
    private void TellWhyNot()
    {
        if (AnswersAction && !machine.hookComponents.Any(static hook => hook.HasUseForAction))
            KrUIWindowController.ShowMessageWindow(KrText.pipeOutOfLine);
    }

    /// <summary>The middle of a standing pipe's upper end.</summary>
    private static Vector3 EndOf(KrCargoObject pipe)
    {
        Vector3 size = pipe.cargoTrigger ? pipe.cargoTrigger.Size : Vector3.Zero;
        return pipe.Transform.ToWorldPoint(new(0, size.Y / 2, size.Z / 2));
    }

    private bool IsAugerIn(KrCargoManager.CargoRef? nearest)
    {
        if (!hasDrillingComponent || !drillingComponent || nearest is not { IsInPlace: true }) return false;
        Vector3 below = drillingComponent.WorldTerrainCheckPosition - new Vector3(0, blockInPipeOffset, 0);
        return nearest.obj!.cargoTrigger is { } box && box && box.Contains(below);
    }

    private static void DrawMark(Vector3 at, bool isNear)
    {
        Mesh? mesh = isNear ? KrCargoManager.indicatorMeshTriggered : KrCargoManager.indicatorMeshDefault;
        if (!mesh || !KrCargoManager.indicatorMaterial) return;
        Matrix4x4 place = Matrix4x4.CreateScale(SizeOfMark) * Matrix4x4.CreateTranslation(at);
        Draw.Mesh(mesh, place, KrCargoManager.indicatorMaterial, shadows: ShadowCasting.Off);
    }

    private void BlockMovementComponents()
    {
        if (mcDrillingCylinder) mcDrillingCylinder.blockNegativeInput = cargoConnected;
        foreach (KrMovementComponent part in blockComponents)
            part.canMoveComponent = !(cargoConnected || blockComponentsFlag || drillingCompInPipe);
    }

    /// <summary>A drive that is let down stops on the pipe, which it would go through else.</summary>
    private void RestOnPipe()
    {
        if (cargoConnected || !triggeredCargo || !mcDrillingCylinder) return;
        if (ConnectionPointTriggerWorld.Y <= EndOf(triggeredCargo!).Y) mcDrillingCylinder.blockPositiveInput = true;
    }

    /// <summary>At full speed drive or hook would be past the pipe, or its place, before the driver has let go of the lever.</summary>
    private void SwingGently()
    {
        float beside = besidePipe;
        foreach (KrHookComponent hook in machine.hookComponents)
            if (hook.IsLed && hook.Goal is { } goal) beside = MathF.Min(beside, KrUtil.Distance2d(hook.Transform.Position, goal));
        for (int i = 0; i < blockComponents.Length; i++)
        {
            float reach = MathF.Max(1, KrUtil.Distance2d(ConnectionPointTriggerWorld, blockComponents[i].Transform.Position));
            float gentle = MathF.Max(SlowestSwing, beside * SwingsPerMetre) / reach;
            blockComponents[i].maxSpeed = MathF.Min(usualSpeeds[i], gentle);
        }
    }

    private void UnblockMovementComponents()
    {
        foreach (KrMovementComponent part in blockComponents) part.canMoveComponent = true;
    }

    public void SetTriggeredCargo(KrCargoObject? cargo)
    {
        KrCargoObject? before = triggeredCargo;
        if (before && before != cargo) before.IsTriggered = false;
        triggeredCargo = cargo;
        if (cargo) cargo.IsTriggered = true;
        if (before != cargo || cargoConnected) UpdateInputMode();
    }

    /// <summary>Shows the button that takes a pipe or lets it go.</summary>
    private void UpdateInputMode()
    {
        if (KrUIHUDController.Instance is not { } hud || !machine.IsActive) return;
        bool isTriggered = triggeredCargo && triggeredCargo.IsTriggered;
        bool isShown = isTriggered || cargoConnected;
        bool isUsable = isTriggered ? CanConnect(triggeredCargo) : cargoConnected;
        // While the button belongs to the rig's hook, that one decides over it.
        if (!isShown && Array.Exists(machine.hookComponents, static hook => hook.HasUseForAction)) return;
        if (hud.ButtonSpecialAction.Object.ActiveSelf != isShown || isTriggered)
            hud.SetupSpecialActionButton(isShown, isUsable, KrMachineCategory.RotaryDrill);
    }

    public override void LateUpdateComponent()
    {
        if (!showIndicator) return;
        DrawIndicator();
        DrawMark(ConnectionPointTriggerWorld, triggeredCargo || cargoConnected);
    }

    private void DrawIndicator()
    {
        const float Close = 0.2f;
        if (!cargoConnected && IsUpright)
            KrDrillingGuide.Draw(ConnectionPointTriggerWorld, solidNoGroundManipulator, Close, triggeredCargo,
                KrCargoManager.hookIndicatorMaterial);
    }

    public override void ResetComponent(ResetObjectType setType)
    {
        ForceDisconnect();
        UnblockMovementComponents();
    }

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if (!IsStateActive) SetTriggeredCargo(null);
    }

    /// <summary>The pipe stays on the site.</summary>
    public override void OnSelfDestruct() => ForceDisconnect();

    public virtual string ErrorMessageFunctionSwitch => KrText.letGoOfPipe.Translate();

    public virtual bool HasHighlightMesh => HighlightMesh;

    public virtual MeshRenderer? HighlightMesh => cargoConnected && ConnectedCargo is { } pipe && pipe ? pipe.mainMeshFilter : null;

    public virtual bool CanSwitchMode(KrMachineState targetState) => !cargoConnected;
}
