using Kr.Persistence;
using Kr.Sound;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>Lets a crane's hook down and pulls it up, straight below the upper end of its rope.</summary>
public partial class KrHookMovementComponent : KrMachineComponent
{
    private const float DeadZone = 0.1f, ClearanceBelow = 0.2f, FarthestGround = 150, NearestGround = 1.5f;

    public string inputAxis = "None";
    public KrUIVirtualInput.IconType iconType;
    public bool swapSAEAxisInputDirection = true, swapISOAxisInputDirection = true;

    /// <summary>Parts of the boom: while they are blocked or touch something, the hook is not lowered.</summary>
    public KrMovementComponent? verticalBlockComponent, horizontalBlockComponent, crabBlockComponent;

    public KrSwingComponent? swingComponent;
    public KrHookComponent? hook;

    /// <summary>Where the hook feels for the ground, in its own space.</summary>
    public Vector3 raycastOffset;

    /// <summary>The rope's upper end, and the part of the boom whose lean it makes up for.</summary>
    public Transform? ropeStart, parentRotation;

    /// <summary>Metres between the rope's upper end and the hook.</summary>
    public float minBoomHookDistance = 1, maxRopeExtension = 40;

    /// <summary>Metres per second.</summary>
    public float extensionsSpeed = 1;

    /// <summary>Marks the ground below while the hook moves.</summary>
    public bool showMovementIndicator;
    public Mesh? indicatorMesh;

    public readonly KrComponentSoundDataHodler soundData = new();

    private Material? highlightMaterial;
    private KrPoint localStartPoint;
    private float inputCounter, inputSpeedFactor = 1;
    private int movementDir;                           // 1 up, -1 down
    private bool drawMovementIndicator;

    /// <summary>The hook comes up by itself, until its lever is touched.</summary>
    public bool IsReelingIn { get; private set; }

    public bool IsPullingUp => movementDir > 0;

    /// <summary>Its lever is pulled, but the hook comes no higher by that.</summary>
    public bool PullsInVain { get; private set; }

    /// <summary>Metres up to the boom's head.</summary>
    public float WayUp => RopeLength - minBoomHookDistance;

    private float RopeLength => Vector3.Distance(ropeStart!.Position, Transform.Position);

    public override void InitComponent()
    {
        localStartPoint = new(Transform.LocalPosition, Transform.LocalRotation);
        highlightMaterial = Resources.Load<Material>("Highlight_Hook");
    }

    public void ReelIn() => IsReelingIn = true;

    public override void FixedUpdateComponent()
    {
        soundData.soundVelocity = 0;
        soundData.soundInputPressed = false;
        if (ropeStart is not null)
        {
            HangPlumb();
            float input = ReadInput();
            if (IsReelingIn) input = GoOnReeling(input);
            bool pulls = input > DeadZone, rises = pulls && PullUp(input);
            PullsInVain = pulls && !rises;
            if (rises || input < -DeadZone && LetDown(-input)) SpeedUp();
            else Rest();
        }
        soundData.ProcessAudio();
    }

    /// <summary>However the boom leans, the rope hangs straight down.</summary>
    private void HangPlumb()
    {
        ropeStart!.LocalEuler = new(parentRotation is null ? 0 : -parentRotation.LocalEuler.X, 0, 0);
        Vector3 euler = Transform.LocalEuler;
        Transform.SetLocalPose(new(0, Transform.LocalPosition.Y, 0), Turn.Euler(0, euler.Y, euler.Z));
    }

    private float GoOnReeling(float input)
    {
        IsReelingIn = MathF.Abs(input) <= DeadZone && RopeLength > minBoomHookDistance && Transform.Position.Y < ropeStart!.Position.Y;
        return IsReelingIn ? 1 : input;
    }

    private float ReadInput()
    {
        float input = KrInputManager.WorldInput.GetAxis(inputAxis);
        bool isSwapped = KrGameSettings.DataInstance.inputMode switch
        {
            KrGameSettings.KrMachineInputMode.ISO => swapISOAxisInputDirection,
            KrGameSettings.KrMachineInputMode.SAE_Euro => swapSAEAxisInputDirection,
            _ => false,
        };
        if (MathF.Abs(input) > DeadZone && KrSoundManager.Instance) KrSoundManager.Instance.ReportPlayerAction();
        return isSwapped ? -input : input;
    }

    private bool PullUp(float input)
    {
        movementDir = 1;
        if (hook && hook.IsLoadCaught && hook.ConnectedCargo!.Transform.Position.Y < Transform.Position.Y) return false;
        if (RopeLength <= minBoomHookDistance || Transform.Position.Y >= ropeStart!.Position.Y) return false;
        Move(input);
        return true;
    }

    private bool LetDown(float input)
    {
        movementDir = -1;
        if (IsLoweringBlocked || RopeLength >= maxRopeExtension) return false;
        if (IsOnSomething()) return false;
        Move(-input);
        return true;
    }

    /// <summary>
    /// A loaded hook goes down until its rope is slack, an empty one until it nearly touches. It feels from its upper end: what has already
    /// come up beside the hook holds it, too.
    /// </summary>
    private bool IsOnSomething()
    {
        if (hook && hook.HasConnectedCargo) return hook.IsRopeSlack;
        float height = MathF.Max(0, Transform.Position.Y - Transform.ToWorldPoint(raycastOffset).Y);
        return Physics.Raycast(Transform.Position, -Vector3.UnitY, out _, height + ClearanceBelow, KrLayerManager.SolidObjects,
            TriggerQuery.Ignore);
    }

    private bool IsLoweringBlocked
    {
        get
        {
            if (crabBlockComponent && crabBlockComponent.IsTouched) return true;
            if (horizontalBlockComponent
                && (horizontalBlockComponent.IsBarredFromRetracting || horizontalBlockComponent.IsBarredFromExtending)) return true;
            return verticalBlockComponent && verticalBlockComponent.IsBarredFromRetracting;
        }
    }

    private void Move(float input)
    {
        Transform.Position += new Vector3(0, input * extensionsSpeed * inputSpeedFactor * Clock.Step, 0);
        soundData.soundVelocity = MathF.Abs(input * extensionsSpeed);
        soundData.soundInputPressed = true;
    }

    /// <summary>A long way goes faster after two seconds, and again after five.</summary>
    private void SpeedUp()
    {
        inputCounter += Clock.Step;
        if (inputCounter is > 2 and < 5) inputSpeedFactor = float.Lerp(inputSpeedFactor, 1.7f, Clock.Step);
        else if (inputCounter > 5) inputSpeedFactor = float.Lerp(inputSpeedFactor, 2.3f, Clock.Step);
        drawMovementIndicator = true;
    }

    private void Rest()
    {
        inputCounter = movementDir = 0;
        inputSpeedFactor = 1;
        drawMovementIndicator = false;
    }

    public override void LateUpdateComponent()
    {
        if (!drawMovementIndicator || !showMovementIndicator || !indicatorMesh || !highlightMaterial) return;
        int ground = KrLayerManager.SolidObjects & ~KrLayerManager.Mask(KrLayer.GroundManipulator);
        if (!Physics.Raycast(Transform.Position, -Vector3.UnitY, out RayHit hit, FarthestGround, ground) || hit.Distance <= NearestGround)
            return;
        float size = KrMath.CovertValueRange(hit.Distance * 0.5f, 0, 50, 0.5f, KrDeviceSpecs.isPhone ? 5 : 2.5f);
        Matrix4x4 at = Matrix4x4.CreateScale(size);
        if (movementDir < 0) at *= Matrix4x4.CreateRotationX(MathF.PI) * Matrix4x4.CreateTranslation(0, 2 * size, 0);
        Draw.Mesh(indicatorMesh, at * Matrix4x4.CreateTranslation(hit.Point), highlightMaterial);
    }

    public override void ResetComponent(ResetObjectType setType)
    {
        IsReelingIn = false;
        Transform.SetLocalPose(localStartPoint.position, localStartPoint.rotation);
    }

    public override void OnStore()
    {
        componentData = new KrHookMovementPersitence
        {
            cargoConnected = hook && hook.ConnectedCargo,
            position = Transform.LocalPosition,
        };
        base.OnStore();
    }

    /// <summary>Only a hook with cargo hangs where it was.</summary>
    public override void OnRestore()
    {
        base.OnRestore();
        if (componentData is not KrHookMovementPersitence { cargoConnected: true } record) return;
        Transform.LocalPosition = record.position;
        if (ropeStart is not null) HangPlumb();
        // Whatever keeps the rope upright on a leaning arm has not run yet, and the load would get a rope of another length.
        if (ropeStart is not null && parentRotation is null) ropeStart.Rotation = machine.MainTransform!.Rotation;
        if (swingComponent) swingComponent.SetToTargetPosition();
    }
}
