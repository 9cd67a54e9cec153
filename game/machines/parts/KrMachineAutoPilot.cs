namespace Kr.MachineSystem;

/// <summary>Drives a machine after another one: near its speed, behind it while it stands, and backwards out of too tight a turn.</summary>
public partial class KrMachineAutoPilot : KrMachineComponent
{
    /// <summary>A target point behaves like following.</summary>
    public enum Mode { AutoFollow = 0, TargetPoint = 1, Realign = 2 }

    /// <summary>Place and direction of the machine; its main body's unless set.</summary>
    [Unused] public Transform? customCenter;

    /// <summary>Metres beyond the target's threshold over which the machine slows down.</summary>
    public float outerDistance = 25;

    /// <summary>Metres of the two circles that are too tight for the machine: their radius, and how far their middles lie aside.</summary>
    public float circleRadius = 7, circleMiddleOffset = 1.4f;

    /// <summary>Seconds for which a target must be too near to the side before the machine reverses.</summary>
    public float circleDelay = 0.5f;

    /// <summary>Shows the player where the machine drives to.</summary>
    [Unused] public bool showTargetIndicator;
    public Vector3 raycastOffset = new(0, 15, 0);
    public float indicatorSize = 1;

    public Mode currentMode;

    private Target? autoPilotTarget;
    private Transform mainTransform = null!;
    private KrMachineInput? machineInput;
    private KrVehicleController? vehicleBase;
    private Vector3 targetPosition, direction;
    private float targetSpeed, distanceSqr, circleTimer;
    private bool inFront = true, insideCircle, prevInsideCircle;
    private float targetSteer, targetThrottle, targetBrake;

    private const float SecondsBetweenChecks = 1;

    private float boxCastTimer;
    private bool obstructionDetected;

    /// <summary>What is followed; null while the autopilot is off.</summary>
    public Target? AutoPilotTarget
    {
        get => autoPilotTarget;
        set
        {
            autoPilotTarget = value;
            if (value is null) return;
            value.SetupValues();
            targetPosition = value.targetPosition;
        }
    }

    /// <summary>What the autopilot wants: steering and brake, and a throttle that is negative for reverse.</summary>
    public (float Steer, float Throttle, float Brake) Decision => (targetSteer, targetThrottle, targetBrake);

    public override void InitComponent()
    {
        machineInput = machine.GetInChildren<KrMachineInput>(includeInactive: true);
        vehicleBase = machine.machineController as KrVehicleController;
        mainTransform = customCenter ?? machine.MainTransform ?? Transform;
    }

    public override void ResetComponent(ResetObjectType setType) => autoPilotTarget?.SetupValues();

    /// <summary>Drives to a point in front of the leader and follows again from there.</summary>
    public void Realign() => currentMode = Mode.Realign;

    [Unused] public void EvaluateAlignment() => currentMode = Mode.AutoFollow;

    public override void UpdateComponent()
    {
        if (autoPilotTarget is not { } target) return;
        Vector3 way = targetPosition - mainTransform.Position;
        direction = way.LengthSquared() < 1e-6f ? mainTransform.Forward : Vector3.Normalize(way);
        distanceSqr = KrUtil.Distance2dSqr(mainTransform.Position, targetPosition);
        float near = target.distanceThreshold;
        float far = near + outerDistance;
        float nearness = KrMath.InverseLerp(far * far, near * near, distanceSqr);
        insideCircle = false;
        machine.SpeedLimit = 0;
        if (nearness >= 1) StayNear(target);
        else DriveTowards(target, nearness);
        Steer();
        CheckObstruction();
    }

    private bool IsAhead => Vector3.Dot(direction, mainTransform.Forward) >= 0;

    private void StayNear(Target target)
    {
        if (currentMode == Mode.Realign)
        {
            currentMode = Mode.AutoFollow;
            return;
        }
        if (!target.IsMoving)
        {
            targetThrottle = 0;
            targetBrake = 1;
            return;
        }
        machine.SpeedLimit = targetSpeed;
        inFront = IsAhead;
        targetThrottle = inFront ? 1 : -1;
        targetBrake = 0;
    }

    private void DriveTowards(Target target, float nearness)
    {
        if (target.IsMoving) prevInsideCircle = false;
        else TestTurningCircles();
        machine.SpeedLimit = float.Lerp(MathF.Max(20, 4 * targetSpeed), MathF.Max(5, 2 * targetSpeed), nearness);
        if (!insideCircle) inFront = IsAhead;
        targetThrottle = inFront != insideCircle ? 1 : -1;
        targetBrake = 0;
    }

    /// <summary>A target inside one of the two circles cannot be reached by driving forward.</summary>
    private void TestTurningCircles()
    {
        bool isInside = IsInCircle(-1) || IsInCircle(1);
        insideCircle = isInside;
        if (isInside == prevInsideCircle)
        {
            circleTimer = 0;
            return;
        }
        if (circleTimer >= circleDelay)
        {
            prevInsideCircle = isInside;
            circleTimer = 0;
            return;
        }
        circleTimer += Clock.Delta;
        insideCircle = prevInsideCircle;
    }

    private bool IsInCircle(int side)
    {
        Vector3 center = mainTransform.ToWorldPoint(new(side * (circleRadius + circleMiddleOffset), 0, 0));
        return KrUtil.InRadiusSqr(KrUtil.Distance2dSqr(center, targetPosition), circleRadius);
    }

    private void Steer()
    {
        float side = Vector3.Dot(direction, mainTransform.Right);
        if (side == 0) targetSteer = 0;
        else if (insideCircle) targetSteer = -MathF.Sign(side);
        else targetSteer = MathF.Sign(side) * KrMath.InverseLerp(0, 0.5f, MathF.Abs(side));
    }

    public override void FixedUpdateComponent()
    {
        if (!machine.CanDrive || !vehicleBase) return;
        if (autoPilotTarget is { } target)
        {
            targetPosition = target.CalculateTargetPosition(currentMode, Clock.Step);
            targetSpeed = target.currentSpeed;
        }
        float steer = targetSteer, raw = targetThrottle, brake = Math.Clamp(targetBrake - raw, 0, 1);
        float speed = vehicleBase.data[KrVehicleChannel.Speed] * 0.001f;
        if (!machine.IsStarted || machine.ForceBrake || machine.hasStabilizer && machine.isStabilized) steer = raw = brake = speed = 0;
        float throttle = Math.Clamp(raw, 0, 1);
        ChooseGear(raw, speed, ref throttle, ref brake);
        vehicleBase.data.SetPedals(steer * SteeringLeft(speed * 3.6f), throttle, brake);
    }

    /// <summary>The faster, the less the machine steers, by the settings of its driver's controls.</summary>
    private float SteeringLeft(float kmh)
    {
        if (!machineInput || !machineInput.steeringDecreaseBySpeed) return 1;
        float slowness = KrMath.InverseLerp(machineInput.steeringDecreaseMaxSpeed, machineInput.steeringDecreaseMinSpeed, kmh);
        return float.Lerp(machineInput.steeringDecreaseFactor, 1, slowness);
    }

    private void ChooseGear(float raw, float speed, ref float throttle, ref float brake)
    {
        if (throttle > 0 && speed < -0.5f)
        {
            brake = MathF.Max(throttle, brake);
            throttle = 0;
        }
        else if (speed >= 0.5f) return;
        else if (brake > 0)
        {
            if (raw >= 0) return;
            vehicleBase!.data.SetGear(KrVehicleData.GearReverse);
            throttle = MathF.Max(throttle, brake);
            brake = 0;
        }
        else if (throttle > 0) vehicleBase!.data.SetGear(KrVehicleData.GearDrive);
        else if (speed > -1) vehicleBase!.data.SetGear(KrVehicleData.GearPark);
    }

    // What stands in the way, and the mark on the ground.

    /// <summary>
    /// Once a second a box as wide as the machine looks ahead, or back. What it finds stops the machine until the next look.
    /// </summary>
    private void CheckObstruction()
    {
        boxCastTimer += Clock.Delta;
        if (boxCastTimer >= SecondsBetweenChecks)
        {
            boxCastTimer = 0;
            bool isBlocked = IsWayBlocked();
            if (isBlocked && !obstructionDetected) machine.Honk();
            obstructionDetected = isBlocked;
        }
        if (obstructionDetected)
        {
            targetThrottle = 0;
            targetBrake = 1;
        }
    }

    private bool IsWayBlocked()
    {
        if (!machine.machineTrigger) return false;
        KrBounds box = new(machine.machineTrigger);
        float side = inFront ? 1 : -1, height = 0.6f * box.size.Y;
        Transform main = machine.MainTransform!;
        Vector3 start = main.ToWorldPoint(new(0, height, box.center.Z + side * (0.5f * box.size.Z + 0.25f)));
        float distance = distanceSqr >= 9 ? 3 : distanceSqr > 1 ? MathF.Sqrt(3) : 1;
        return Physics.BoxCast(start, new Vector3(box.size.X, height, 0.2f) / 2, main.Forward * side, out _, main.Rotation, distance,
            KrLayerManager.SolidDynamicObjects, TriggerQuery.Ignore);
    }

    public override void LateUpdateComponent()
    {
        Mesh? mesh = KrCargoManager.targetIndicatorMesh;
        Material? material = KrCargoManager.hookIndicatorMaterial;
        if (!showTargetIndicator || !mesh || !material) return;
        if (!Physics.Raycast(targetPosition + raycastOffset, -Vector3.UnitY, out RayHit hit, 50, KrLayerManager.SolidObjects,
            TriggerQuery.Ignore))
            return;
        Draw.Mesh(mesh, Matrix4x4.CreateScale(indicatorSize) * Matrix4x4.CreateTranslation(hit.Point + new Vector3(0, 0.1f, 0)), material);
    }
}
