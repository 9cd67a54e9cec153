namespace Kr.MachineSystem;

/// <summary>
/// Drives machines on wheels: an engine, gears, axles, and wheels that steer or a hinge that bends. Trailers have one without engine.
/// </summary>
public partial class KrVehicleController : KrVehicleBase
{
    private const float StandingSpeed = 0.25f, RollOutSpeed = 2;

    /// <summary>Axles from the front to the back.</summary>
    public KrAxle[] axles = [];

    /// <summary>Revolutions per minute. Standing still, the engine turns at the launch speed under full throttle.</summary>
    public float idleRpm = 600, launchRpm = 1100, peakRpm = 1200, maxRpm = 2200;

    /// <summary>Nm at the engine's best speed; 0 for a trailer.</summary>
    public float peakRpmTorque = 1700;

    /// <summary>Engine turns for one turn of the wheels.</summary>
    public float firstGear = 36, topGear = 3, reverseGear = 34;

    public int gears = 8;

    /// <summary>Seconds without drive at a shift.</summary>
    public float shiftTime = 0.25f;

    /// <summary>How much torque a converter adds while it slips; 0 for a clutch.</summary>
    public float converterGain = 0.8f;

    /// <summary>The most that the wheels pull on level ground, as a share of the weight.</summary>
    public float launchPull = 0.3f;

    /// <summary>Top speed in km/h.</summary>
    public float maxSpeed = 89;

    /// <summary>Metres per second squared under full braking.</summary>
    public float brakeDeceleration = 7.4f;

    /// <summary>Metres per second squared with the pedals released: a hydraulic drive doesn't let its machine roll on.</summary>
    public float releaseDeceleration;

    /// <summary>The same at walking pace, as in a low gear: who shunts wants to stand where he lets go. On the road it rolls on.</summary>
    public float shuntingDeceleration;

    /// <summary>Loose earth gives way to it. A machine that digs or pushes needs the heap where it is.</summary>
    public bool partsHeaps;

    /// <summary>The pedal is released only to keep a speed.</summary>
    internal bool keepsSpeed;

    private KrPowerTrain? powerTrain;
    private double lastFree;

    /// <summary>How hard the vehicle brakes now, by whatever reason, from 0 to 1.</summary>
    public float Braking { get; private set; }

    /// <summary>Share of the load with which each wheel is braked while nobody drives.</summary>
    internal float Resting { get; private set; }

    public bool HasEngine => powerTrain is not null;

    public override void InitComponent()
    {
        base.InitComponent();
        if (!hasRigidbody) return;
        wheelState = KrAxle.WheelsOf(axles, Weight);
        if (peakRpmTorque > 0 && Array.Exists(axles, static axle => axle.isDriven)) powerTrain = new KrPowerTrain(this);
        FindSteering();
    }

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        base.OnMachineStateChange(lastState, newState);
        if (newState != KrMachineState.Drive && (machineState & newState) != 0) data[KrInputChannel.Brake] = 10000;
    }

    public override void ResetComponent(ResetObjectType setType)
    {
        base.ResetComponent(setType);
        steer = 0;
        powerTrain?.Stop();
    }

    protected override void DoUpdateBlocks()
    {
        DoSteer(data[KrInputChannel.Steer] / 10000f);
        float throttle = data[KrInputChannel.Throttle] / 10000f;
        float brake = MathF.Max(data[KrInputChannel.Brake], data[KrInputChannel.Handbrake]) / 10000f;
        bool isReleased = throttle == 0;
        LimitPedals(ref throttle, ref brake);
        Drive(throttle);
        IsHeld = MustHold(throttle, brake);
        Resting = FindResting(throttle, isReleased && !keepsSpeed);
        Brake(Braking = brake);
        foreach (KrAxle axle in axles) axle.SetAntiRoll();
    }

    /// <summary>One that is told to wait, or that pushes its bucket into a heap, isn't stuck.</summary>
    private protected override void NoticeStandstill(KrStandstill standstill)
    {
        const float AtObstacle = 1.5f, Elsewhere = 3; // seconds: who has run into a post wonders at once why he stands there
        const float LeastWay = 0.5f, LeastThrottle = 0.3f;
        bool pulls = HasEngine && machine.IsStarted && !forceBrake && !hasCounterForce && !IsParked
            && data[KrInputChannel.Throttle] > LeastThrottle * 10000;
        standstill.Watch(Transform.Position, pulls, LeastWay, standstill.IsBarred ? AtObstacle : Elsewhere);
        if (partsHeaps) PartHeaps(pulls);
    }

    private void PartHeaps(bool pulls)
    {
        const float Struggles = 1, SetsOff = 0.7f; // metres per second, seconds
        if (!pulls || MathF.Abs(Speed) > Struggles) lastFree = Clock.Now;
        else if (Clock.Now - lastFree > SetsOff)
            KrHeapParting.Clear(Transform, machine.GetMachineTriggerBounds(combineWithCoupledMachine: false, backToTheWall: false));
    }

    private void LimitPedals(ref float throttle, ref float brake)
    {
        float speed = MathF.Abs(Speed) * 3.6f, limit = machine.SpeedLimit > 0 ? MathF.Min(machine.SpeedLimit, maxSpeed) : maxSpeed;
        throttle *= Math.Clamp((limit - speed) / 2, 0, 1);
        // The further above the limit, the harder it brakes.
        if (machine.ClampSpeed || smoothBrake && speed > limit)
        {
            throttle = 0;
            brake = MathF.Max(brake, Math.Clamp((speed - limit) / 10, 0.15f, 0.8f));
        }
        if (forceBrake)
        {
            throttle = 0;
            brake = 1;
        }
        if (!machine.IsStarted) throttle = 0;
        SlowForCorner(ref throttle, ref brake);
        brake = MathF.Max(brake, CounterForce);
    }

    /// <summary>Passes the engine's torque on to the wheels by the load on them, as locked differentials do.</summary>
    private void Drive(float throttle)
    {
        if (powerTrain is null) return;
        float load = 0, turning = 0, all = 0;
        for (int i = 0; i < wheelState.Length; i++)
        {
            Wheel wheel = wheelState[i].wheelCol;
            all += wheel.Load;
            if (!axles[i / 2].isDriven) continue;
            load += wheel.Load;
            turning += wheel.Load * wheel.AngularVelocity;
        }
        if (machine.IsStarted) powerTrain.Step(throttle, load > 0 ? turning / load : 0, data[KrInputChannel.AutomaticGear]);
        else powerTrain.Stop();

        float most = LaunchForce(all), torque = powerTrain.WheelTorque;
        for (int i = 0; i < wheelState.Length; i++)
        {
            if (!axles[i / 2].isDriven) continue;
            KrWheelState wheel = wheelState[i];
            float share = load > 0 ? wheel.wheelCol.Load / load : 0, force = MathF.Min(most * share, wheel.Traction);
            wheel.wheelCol.DriveTorque = Math.Clamp(torque * share, -force * wheel.wheelCol.Radius, force * wheel.wheelCol.Radius);
        }
    }

    /// <summary>kN. Empty vehicles do not leap forward in low gear; uphill and with a trailer they may pull harder.</summary>
    private float LaunchForce(float load)
    {
        float towed = machine.HasConnectedPassiveCoupling ? 0.25f : 0;
        return load * (launchPull + towed + 2.5f * Steepness);
    }

    private bool IsParked
    {
        get
        {
            if (HasEngine) return data[KrInputChannel.AutomaticGear] is not (KrVehicleData.GearDrive or KrVehicleData.GearReverse);
            if (!machine.HasConnectedActiveCoupling) return true;
            KrVehicleBase? towing = machine.ConnectedActiveMachine!.machineController;
            return towing && (towing.IsHeld || towing is KrVehicleController { IsParked: true });
        }
    }

    /// <summary>Sine of the angle at which the vehicle stands uphill or downhill.</summary>
    private float Steepness => MathF.Abs(Vector3.Transform(Vector3.UnitZ, Body.Rotation).Y);

    /// <summary>The same with a sign: uphill the slope brakes, downhill it pushes.</summary>
    private float Climb => Vector3.Transform(Vector3.UnitZ, Body.Rotation).Y * MathF.Sign(Speed);

    /// <summary>A held vehicle lets go when its engine pulls hard enough for the hill it stands on.</summary>
    private bool MustHold(float throttle, float brake)
    {
        if (MathF.Abs(Speed) > StandingSpeed) return false;
        if (throttle == 0 || powerTrain is null) return brake > 0.05f || IsParked;
        if (!IsHeld || IsParked) return IsParked;
        float direction = MathF.Sign(powerTrain.WheelTorque), pull = 0, need = GroundForce;
        foreach (KrWheelState wheel in wheelState) pull += wheel.wheelCol.DriveTorque / wheel.wheelCol.Radius;
        // The wheels of both bodies of an articulated machine may push against each other; only the rest must be overcome.
        if (machine.articulatedJoint && machine.articulatedJoint.articulatedFront)
            need += machine.articulatedJoint.articulatedFront.GroundForce;
        if (machine.ConnectedPassiveMachine is { } towed && towed.machineController is KrVehicleController trailer)
            need += trailer.GroundForce;
        return pull * direction < need * direction;
    }

    /// <summary>kN along the vehicle that the ground gives its wheels.</summary>
    private float GroundForce => KrWheelState.GroundForceOf(wheelState);

    /// <summary>Parked while it still rolls, or with its pedals released: it comes to rest softly, on a hill too.</summary>
    private float FindResting(float throttle, bool isReleased)
    {
        if (IsParked) return 0.2f + Steepness;
        if (!HasEngine)
            return machine.ConnectedActiveMachine!.machineController is KrVehicleController { Resting: > 0 } towing ? towing.Resting : 0;
        float released = isReleased ? MathF.Max(releaseDeceleration, shuntingDeceleration * Slowness) / -Physics.Gravity.Y : 0;
        float drive = released > 0 ? MathF.Max(0, released - Climb) : 0;
        return throttle == 0 && MathF.Abs(Speed) < RollOutSpeed ? MathF.Max(drive, 0.07f + Steepness) : drive;
    }

    /// <summary>1 at a walking pace, and 0 from where one drives on a road.</summary>
    private float Slowness
    {
        get
        {
            const float Walks = 2.2f, Drives = 4.5f; // metres per second
            return KrMath.InverseLerp(Drives, Walks, MathF.Abs(Speed));
        }
    }

    private void Brake(float pedal)
    {
        float share = MathF.Max(pedal * brakeDeceleration / -Physics.Gravity.Y, Resting);
        float drag = powerTrain is null ? 0 : powerTrain.Drag / Math.Max(1, drivenWheels);
        for (int i = 0; i < wheelState.Length; i++)
            if (IsHeld) wheelState[i].Hold();
            else wheelState[i].Brake(share, axles[i / 2].isDriven ? drag : 0);
    }

    protected override void DoUpdateData()
    {
        base.DoUpdateData();
        data[KrVehicleChannel.EngineWorking] = powerTrain is not null && machine.IsStarted ? 1 : 0;
        if (powerTrain is null) return;
        data[KrVehicleChannel.EngineRpm] = machine.IsStarted ? (int)(powerTrain.Rpm * 1000) : 0;
        data[KrVehicleChannel.EngineLoad] = (int)(powerTrain.Load * 1000);
        data[KrVehicleChannel.EngineTorque] = (int)(powerTrain.EngineTorque * 1000);
        data[KrVehicleChannel.Gear] = powerTrain.Gear;
    }
}
