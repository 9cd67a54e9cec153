using Kr.Sound;

namespace Kr.MachineSystem;

// What the part does in each physics step.
public partial class KrMovementComponent
{
    private const float TurnDeadZone = 0.02f, SlideDeadZone = 0.2f;

    /// <summary>
    /// Metres per second of a part that slides by itself, up to its very end. A kilometre from the middle of the world the way of a slower
    /// one in a step is too short to change its position, and it would never arrive.
    /// </summary>
    private const float SlowestSlide = 0.1f;

    /// <summary>One direction is barred in the next step only.</summary>
    public bool blockPositiveInput, blockNegativeInput;

    /// <summary>What held the part in its last step. Parts whose turn comes later in a step ask for it.</summary>
    private bool wasBarredFromExtending, wasBarredFromRetracting, wasColliding;

    public bool IsBarredFromExtending => blockPositiveInput || wasBarredFromExtending;

    public bool IsBarredFromRetracting => blockNegativeInput || wasBarredFromRetracting;

    public bool IsTouched => IsColliding || wasColliding;

    /// <summary>False holds the part still.</summary>
    public bool canMoveComponent = true;

    /// <summary>Input moved the part in the last step.</summary>
    protected bool inputPressed;

    public bool DidMove => inputPressed && state is > 0.005f and < 0.995f;

    /// <summary>What was asked of the part in the last step, by its driver or by itself: from -1, towards state 0, to 1.</summary>
    public float Push { get; private set; }

    /// <summary>The part moves now, by input or by itself.</summary>
    public bool IsPushed => inputPressed || IsAutoMoving;

    public override void FixedUpdateComponent()
    {
        if (!properSetup) return;
        if (setChildMasses && !childMassesSet && !parent) SetChildMasses();
        CheckOutrigger();
        CheckUnloadLocation();
        MeasureJoint();
        if (!canMoveComponent) blockPositiveInput = blockNegativeInput = true;
        ProcessGlobalLimits();
        ProcessMovement();
        soundData.soundState = state;
        wasColliding = isColliding;
        isColliding = false;
        Touch = null;
        soundData.ProcessAudio();
    }

    private void ProcessMovement()
    {
        FollowPose();
        UpdateState();
        if (Turns) KeepWithinParentRestriction();

        float playerInput = ReadInput();
        if (legInChain is { IsStabilized: true }) playerInput = 0;
        if (playerInput == 0) inputPressedTime = 0;
        CheckArrival();
        float input = autoPositiveInput ? 1 : autoNegativeInput ? -1 : playerInput;
        Push = input;
        float strength = MathF.Abs(input), deadZone = Turns ? TurnDeadZone : SlideDeadZone;

        inputPressed = false;
        float share = 1;
        float change = 0;
        if (input > deadZone && !blockPositiveInput) (share, change) = Extend();
        else if (input < -deadZone && !blockNegativeInput) (share, change) = Retract();

        float limit = share * strength * (IsOnGround && useMaxSpeedOnGround ? maxSpeedOnGround : maxSpeed);
        if (inputPressed) Accelerate(Turns ? change * strength : change, limit);
        else Brake(limit);
        wasBarredFromExtending = blockPositiveInput;
        wasBarredFromRetracting = blockNegativeInput;
        blockPositiveInput = blockNegativeInput = false;
        if (!Turns) return;
        if (usePositionFix)
            Transform.Position = parentTransform!.Position + Vector3.Transform(initialJointLocalPosition, parentTransform.Rotation);
        SlowDownLongChain(input);
    }

    /// <summary>
    /// Towards state 1: the share of the top speed that the nearness of the limit leaves, and the change of speed per second.
    /// </summary>
    private (float Share, float Change) Extend()
    {
        Outrigger?.TakeInput(releases: flipStabilizing);
        if (!ChainAllowsExtending || !Turns && SlidBy() > highLimit || IsAheadOfPartners()) return (1, 0);
        Outrigger?.CheckFinalPosition();
        inputPressed = true;
        float turningBack = TargetSpeed < 0 && !IsSpedUp ? speedDecrease : 0;
        return (ShareNearLimit(1 - state), speedIncrease + turningBack);
    }

    /// <summary>As <see cref="Extend"/>, towards state 0.</summary>
    private (float Share, float Change) Retract()
    {
        Outrigger?.TakeInput(releases: !flipStabilizing);
        if (!ChainAllowsRetracting || !Turns && SlidBy() < lowLimit || IsBehindPartners()) return (1, 0);
        inputPressed = true;
        float turningBack = TargetSpeed > 0 && !IsSpedUp ? speedDecrease : 0;
        return (ShareNearLimit(state), -speedIncrease - turningBack);
    }

    private float ShareNearLimit(float distance)
    {
        if (!hasLimits) return IsAutoMoving && moveToState >= 0 ? ShareNearTarget : 1;
        float range = IsSpedUp ? limitLerpRange * longInputLerpRangeMultiplyer : limitLerpRange;
        float share = 1 - limitSlowdownPercent * (1 - KrMath.InverseLerp(0, range, distance));
        return !Turns && IsAutoMoving ? MathF.Max(share, MathF.Min(SlowestSlide / maxSpeed, 1)) : share;
    }

    /// <summary>A heavy part that turns freely would run on beyond the state where it was sent.</summary>
    private float ShareNearTarget
    {
        get
        {
            const float Near = 0.06f, Slowest = 0.12f;
            return Math.Clamp(MathF.Abs(WayTo(moveToState)) / Near, Slowest, 1);
        }
    }

    private void Accelerate(float change, float limit)
    {
        CountLongInput();
        if (IsSpedUp)
        {
            limit = limit * longInputMaxSpeedMultiplyer;
            change = change * longInputSpeedIncreaseMultiplyer;
        }
        float speed = Math.Clamp(TargetSpeed + change * Clock.Step, -limit, limit);
        soundData.soundInputPressed = true;
        Hear(speed);
        TargetSpeed = speed;
        SetDrive(KrMovementDriveMode.Velocity, velocityDamper, velocityMaximumForce);
        if (KrSoundManager.Instance) KrSoundManager.Instance.ReportPlayerAction();
    }

    /// <summary>Without any input the limit is 0, so the part stops at once; input that is refused lets it run out.</summary>
    private void Brake(float limit)
    {
        inputPressedForLongTime = false;
        Outrigger?.TakeInput(releases: false);
        float speed = TargetSpeed, change = speedDecrease * Clock.Step;
        if (speed < 0) speed = Math.Clamp(speed + change, -limit, 0);
        else if (speed > 0) speed = Math.Clamp(speed - change, 0, limit);
        if (Turns) Hear(speed);
        TargetSpeed = speed;
        if (MathF.Abs(speed) < 1e-6f) SetDrive(KrMovementDriveMode.Position);
    }

    private void Hear(float speed)
    {
        soundData.soundVelocityChange = MathF.Abs(speed - soundData.soundVelocity);
        soundData.soundVelocity = speed;
    }

    /// <summary>
    /// Turns the part back when the machine's tilt or its own movement has taken it beyond a world angle. No delivered machine asks for it:
    /// see <see cref="KrPrepareMachineTransportComponent.mCompsGlobalLimit"/>.
    /// </summary>
    private void ProcessGlobalLimits()
    {
        if (!useGlobalLimits || !Turns || IsAutoMoving) return;
        float world = WorldAngle();
        // The limit called "min" is the upper one.
        if (world <= minGlobalLimit && world >= maxGlobalLimit) return;
        bool isAbove = world > minGlobalLimit;
        float excess = world - (isAbove ? minGlobalLimit : maxGlobalLimit);
        SetState(KrMath.InverseLerp(0, fullAngle, WrapAngle(angle - excess)));
        if (!blockInputOnGlobalLimit) return;
        if (isAbove == positiveInputPushesToGlobalMaxLimit) blockNegativeInput = true;
        else blockPositiveInput = true;
    }

    /// <summary>The part's Euler angle in the world about its own axis.</summary>
    private float WorldAngle()
    {
        bool isAlongOne = Vector3.Abs(axis) is { } a && (a == Vector3.UnitX || a == Vector3.UnitY || a == Vector3.UnitZ);
        return isAlongOne ? WrapAngle(Vector3.Dot(Transform.Euler, axis)) : 0;
    }
}
