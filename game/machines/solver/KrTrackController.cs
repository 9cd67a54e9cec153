namespace Kr.MachineSystem;

/// <summary>
/// Drives machines on two tracks. Each track is four wheels that a hydraulic motor turns at the speed of its lever, and holds there
/// uphill and downhill.
/// </summary>
public partial class KrTrackController : KrVehicleBase
{
    private const float StandingSpeed = 0.05f;

    /// <summary>
    /// Metres per second and second: weight is slow to move on, but one track stops running faster than the other as soon as the driver
    /// wants it to.
    /// </summary>
    private const float Acceleration = 1.4f, TurnDeceleration = 8;

    /// <summary>How much of its turning a machine keeps whose tool is in the road, while it drives on. On the spot it keeps all.</summary>
    private const float TurnInTheRoad = 0.4f;

    /// <summary>Wheels of both tracks, from the front to the back.</summary>
    public Wheel? LeftTrack0, LeftTrack1, LeftTrack2, LeftTrack3, RightTrack0, RightTrack1, RightTrack2, RightTrack3;

    /// <summary>Degrees by which the outer wheels of a track turn aside when the machine turns on the spot.</summary>
    public int maxSteerValue = 55;

    /// <summary>Squared radians per second; the machine never turns faster.</summary>
    public float maxAngularVelocitySqrMag = 0.5f;

    /// <summary>Revolutions per minute.</summary>
    public float peakRpm = 1400, soundIdleRpm = 600;

    /// <summary>Nm of the engine at full load.</summary>
    public float peakTorque = 1900;

    /// <summary>How much more torque a track gets than the engine gives.</summary>
    public float hydraulicConvertFactor = 10;

    /// <summary>Nm on each wheel while the levers rest.</summary>
    public float wheelBrakeTorque = 7500;

    /// <summary>km/h against the levers from which the tracks only brake.</summary>
    public float oppositeDirThreshold = 0.02f;

    /// <summary>The machine has a second, faster stage: both levers must be held far forward for a while.</summary>
    public bool travelSpeedGear;

    /// <summary>Seconds for which both levers must be held far forward for the faster stage.</summary>
    public float travelSpeedActivationCount = 10;

    /// <summary>Top speed in km/h of the normal and of the faster stage.</summary>
    public float normalSpeed = 4.7f, travelSpeed = 9.4f;

    /// <summary>km/h at present; 0 for no limit.</summary>
    public float maxSpeed;

    /// <summary>How far each lever is pushed, from -1 to 1.</summary>
    public float leftInputValue, rightInputValue;

    /// <summary>Per second: how fast what the engine is heard to do follows what it does.</summary>
    public float soundRpmChangeRate = 1, soundTorqueChangeRate = 2;

    private float travelActivatorCounter, halfGauge = 1.3f;
    private float leftSpeed, rightSpeed;              // of the tracks, metres per second, except for how they turn the machine
    private float turnSpeed;                          // metres per second by which the left track runs faster, and the right one slower
    private float courseError;                        // radians by which the machine has been pushed off its course
    private float currentEngineTorque, currentEngineRpm;

    /// <summary>Nm of a track's motor.</summary>
    public float normalTorque => peakTorque * hydraulicConvertFactor;

    private bool IsReleased => leftInputValue == 0 && rightInputValue == 0;

    public override void InitComponent()
    {
        base.InitComponent();
        if (machine.driveType != KrMachineDriveType.Track)
        {
            Log.Error("This is not a track driven machine!", Object);
            return;
        }
        Wheel?[] wheels = [LeftTrack0, LeftTrack1, LeftTrack2, LeftTrack3, RightTrack0, RightTrack1, RightTrack2, RightTrack3];
        if (!hasRigidbody || Array.Exists(wheels, static wheel => !wheel))
        {
            Log.Error("A wheel collider of a track is missing.", Object);
            return;
        }
        wheelState = Array.ConvertAll(wheels, wheel => new KrWheelState(wheel!) { staticLoad = Weight / wheels.Length });
        // It may be loaded at its work, without having driven.
        currentEngineRpm = soundIdleRpm;
        data[KrVehicleChannel.EngineRpm] = (int)(soundIdleRpm * 1000);
        halfGauge = MathF.Abs(Transform.ToLocalPoint(RightTrack0!.Transform.Position).X);
        maxSpeed = normalSpeed;
    }

    public override void ResetComponent(ResetObjectType setType)
    {
        base.ResetComponent(setType);
        leftSpeed = rightSpeed = turnSpeed = courseError = travelActivatorCounter = 0;
    }

    /// <summary>Without outriggers, a machine on tracks is fixed to its place while it cannot drive.</summary>
    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        base.OnMachineStateChange(lastState, newState);
        bool drives = (machineState & newState) != 0;
        data[KrInputChannel.Brake] = drives ? 0 : 10000;
        if (machine.hasStabilizer) return;
        machine.isStabilized = !drives;
        PrepareRigidbody(setKinematic: !drives, forceValues: true);
    }

    protected override void DoUpdateBlocks()
    {
        if (wheelState.Length == 0) return;
        ChooseStage();
        IsHeld = IsReleased && MathF.Abs(Speed) < StandingSpeed && Body.AngularVelocity.LengthSquared() < 0.001f;
        if (IsReleased || forceBrake || !machine.IsStarted || IsAgainstLevers) BrakeTracks();
        else RunTracks();
        DoSteer();
    }

    /// <summary>A machine that turns on the spot stays where it is, too.</summary>
    private protected override void NoticeStandstill(KrStandstill standstill)
    {
        const float AtThing = 1.5f, Elsewhere = 3; // seconds: a digger hides from its driver what it has run into
        const float LeastShare = 0.2f; // of the way that free tracks make meanwhile: what is held may shake on its place
        const float GotFree = 0.8f; // metres per second: nothing that shakes against a thing is as fast
        bool pulls = leftInputValue * rightInputValue > 0 && Speed * MathF.Sign(leftInputValue) < GotFree;
        float patience = standstill.IsBarred ? AtThing : Elsewhere;
        float pull = MathF.Abs(leftInputValue + rightInputValue) / 2;
        standstill.Watch(Transform.Position, pulls, TopSpeed * pull * patience * LeastShare, patience);
    }

    private void ChooseStage()
    {
        if (!travelSpeedGear) return;
        travelActivatorCounter = leftInputValue >= 0.6f && rightInputValue >= 0.6f ? travelActivatorCounter + Clock.Step : 0;
        maxSpeed = travelActivatorCounter > travelSpeedActivationCount ? travelSpeed : normalSpeed;
    }

    /// <summary>
    /// Asks the tracks, not the machine: one that slips back while it climbs out of a hole must go on pulling.
    /// </summary>
    private bool IsAgainstLevers
    {
        get
        {
            float speed = (TrackSpeed(0) + TrackSpeed(4)) / 2 * 3.6f;
            return leftInputValue > 0 && rightInputValue > 0 && speed < -oppositeDirThreshold
                || leftInputValue < 0 && rightInputValue < 0 && speed > oppositeDirThreshold;
        }
    }

    private void BrakeTracks()
    {
        leftSpeed = TrackSpeed(0);
        rightSpeed = TrackSpeed(4);
        turnSpeed = courseError = 0;
        foreach (KrWheelState wheel in wheelState)
        {
            if (IsHeld) wheel.Hold();
            else
            {
                wheel.wheelCol.BrakeTarget = 0;
                wheel.wheelCol.BrakeTorque = wheelBrakeTorque / 1000;
            }
        }
    }

    private void RunTracks()
    {
        float top = TopSpeed, ahead = (leftInputValue + rightInputValue) / 2 * top;
        float most = 0.9f * MathF.Sqrt(maxAngularVelocitySqrMag) * halfGauge;
        if (ahead != 0 && machine.IsAtRoadwork) most *= TurnInTheRoad;
        float turn = Math.Clamp((leftInputValue - rightInputValue) / 2 * top, -most, most);
        leftSpeed = KrMath.MoveTowards(leftSpeed, ahead, Acceleration * Clock.Step);
        rightSpeed = KrMath.MoveTowards(rightSpeed, ahead, Acceleration * Clock.Step);
        bool isEnding = MathF.Abs(turn) < MathF.Abs(turnSpeed);
        turnSpeed = KrMath.MoveTowards(turnSpeed, turn, (isEnding ? TurnDeceleration : Acceleration) * Clock.Step);
        for (int i = 0; i < wheelState.Length; i++)
        {
            Wheel wheel = wheelState[i].wheelCol;
            // A wheel that points aside must roll faster for the track to keep its speed.
            float speed = (i < 4 ? leftSpeed + turnSpeed : rightSpeed - turnSpeed) / MathF.Cos(wheel.SteerAngle * (MathF.PI / 180));
            wheel.BrakeTarget = speed / wheel.Radius;
            wheel.BrakeTorque = normalTorque / 1000 * ShareOfPull(i);
        }
        HoldCourse();
    }

    /// <summary>
    /// A track lies on the ground with its whole length, and nothing turns it but the other track. The four wheels that stand for it hang
    /// in the air over each dip: without this a machine would swing round on uneven ground, and turn less there than its levers ask for.
    /// </summary>
    private void HoldCourse()
    {
        const float MostOff = 0.1f, Return = 4, Grip = 0.25f; // radians, per second, and kN m for each kN on the ground and metre of track
        Vector3 up = Transform.Up;
        float wanted = turnSpeed / halfGauge, turns = Vector3.Dot(Body.AngularVelocity, up);
        courseError = Math.Clamp(courseError + (wanted - turns) * Clock.Step, -MostOff, MostOff);
        float load = 0;
        foreach (KrWheelState wheel in wheelState) load += wheel.wheelCol.Load;
        float length = Vector3.Distance(LeftTrack0!.Transform.Position, LeftTrack3!.Transform.Position), most = load * length * Grip;
        float change = wanted + courseError * Return - turns;
        Body.AddTorque(up * Math.Clamp(change / Clock.Step * Body.Mass * length * length / 6, -most, most));
    }

    /// <summary>
    /// A track pulls where it lies on the ground. On an edge some of its wheels hang in the air, and the others get their torque.
    /// </summary>
    private float ShareOfPull(int wheel)
    {
        const float Even = 0.25f;
        int first = wheel < 4 ? 0 : 4;
        float all = 0;
        for (int i = first; i < first + 4; i++) all += wheelState[i].wheelCol.Load;
        return all > 0 ? MathF.Max(Even, wheelState[wheel].wheelCol.Load / all) : Even;
    }

    /// <summary>Metres per second with the levers full forward.</summary>
    private float TopSpeed
    {
        get
        {
            float limit = maxSpeed > 0 ? maxSpeed : 10;
            if (machine.SpeedLimit > 0) limit = MathF.Min(limit, machine.SpeedLimit);
            if (machine.ClampSpeed) limit = MathF.Min(limit, machine.maxClampSpeed);
            return limit / 3.6f * (1 - 0.8f * CounterForce);
        }
    }

    /// <summary>How fast a track runs now, by its two middle wheels.</summary>
    private float TrackSpeed(int first) =>
        (wheelState[first + 1].wheelCol.AngularVelocity + wheelState[first + 2].wheelCol.AngularVelocity) / 2
        * wheelState[first].wheelCol.Radius;

    /// <summary>Lets the wheels point along the circle on which the machine turns, so that the tracks do not hold it back.</summary>
    private void DoSteer()
    {
        float left = leftInputValue, right = rightInputValue, a = MathF.Abs(left), b = MathF.Abs(right);
        if (left == right) a = b = 0;
        else if (left * right >= 0) (a, b) = (a > b ? MathF.Abs(left - right) : 0, a > b ? 0 : MathF.Abs(right - left));
        Steer(0, a * maxSteerValue);
        Steer(4, -b * maxSteerValue);
    }

    private void Steer(int first, float angle)
    {
        for (int i = 0; i < 4; i++) wheelState[first + i].wheelCol.SteerAngle = angle * (i < 2 ? 1 - i * 0.5f : 0.5f - i * 0.5f);
    }

    protected override void DoUpdateData()
    {
        base.DoUpdateData();
        if (wheelState.Length == 0) return;
        float work = 0;
        foreach (KrWheelState wheel in wheelState)
            work += MathF.Abs(wheel.wheelCol.TyreForce.Y) * wheel.wheelCol.Radius * 1000 / hydraulicConvertFactor;
        float torque = IsReleased ? 0 : MathF.Min(work, peakTorque);
        float rpm = float.Lerp(soundIdleRpm, peakRpm, (MathF.Abs(leftInputValue) + MathF.Abs(rightInputValue)) * 0.5f);
        currentEngineTorque = float.Lerp(currentEngineTorque, torque, Clock.Step * soundTorqueChangeRate);
        currentEngineRpm = float.Lerp(currentEngineRpm, rpm, Clock.Step * soundRpmChangeRate);
        data[KrVehicleChannel.EngineTorque] = (int)(currentEngineTorque * 1000);
        data[KrVehicleChannel.EngineLoad] = (int)(currentEngineTorque / peakTorque * 1000);
        data[KrVehicleChannel.EngineRpm] = (int)(currentEngineRpm * 1000);
        data[KrVehicleChannel.EngineWorking] = machine.IsStarted ? 1 : 0;
        data[KrVehicleChannel.Gear] = leftInputValue < 0 && rightInputValue < 0 ? -1 : 0;
    }
}
