using Kr.Sound;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>Brings the player's steering and pedals to a machine on wheels, and chooses between park, reverse and drive.</summary>
public partial class KrMachineInput : KrMachineComponent
{
    /// <summary>Names of the player's axes. The second one is throttle above 0 and brake below.</summary>
    public string steerAxis = "SteerAxis", brakeAndThrottleAxis = "ThrottleAxis";

    /// <summary>Added to the player's steering.</summary>
    [Unused] public float externalSteer;

    /// <summary>For the autopilot: it steers less from the lower speed on, and by this factor at the higher one, both in km/h.</summary>
    public bool steeringDecreaseBySpeed = true;
    public float steeringDecreaseFactor = 0.7f, steeringDecreaseMaxSpeed = 80, steeringDecreaseMinSpeed = 25;

    public bool cruiseControl;

    /// <summary>km/h.</summary>
    public float cruiseControlSpeed = 30;

    /// <summary>The steering wheel turns and comes back at these rates per second instead of jumping.</summary>
    public bool progressiveSteerMode = true;
    public float movementRate = 1, autoCenterRate = 1.5f;

    /// <summary>So many times as fast it turns while the machine stands. The faster it drives, the calmer it is steered.</summary>
    public float shuntingFactor = 1;

    public KrVehicleController? vehicleController;

    /// <summary>Km/h at which one no longer shunts, but drives along a road.</summary>
    private const float RoadSpeed = 55;

    /// <summary>Seconds in which a pointer comes from the pedals to the steering wheel.</summary>
    private const float SecondsToWheel = 3;

    /// <summary>Km/h below which a machine rolls out instead of keeping its speed, and to which a faster one slows down.</summary>
    private const float LeastKeptSpeed = 3, MostKeptSpeed = 50;

    /// <summary>Share of full braking with which a machine stops whose driver has turned to something else.</summary>
    private const float StopsAlone = 0.3f;

    private float steerValue, steerInput, throttle, brake;

    /// <summary>
    /// Km/h when the player last pressed the accelerator, the seconds since then, and the speed kept for his hand at the wheel.
    /// </summary>
    private float drivenSpeed, secondsSinceDriven, keptSpeed;

    private bool isAccelerating, hasLeftPedals;

    /// <summary>The steering wheel now, from -1 to 1.</summary>
    public float SteerInput => steerInput;

    public override void InitComponent()
    {
        if (machine.driveType == KrMachineDriveType.Track)
        {
            Log.Error("This is a track driven machine, use the trackController instead of a vehicleController", Object);
            return;
        }
        if (vehicleController) return;
        vehicleController = Get<KrVehicleController>();
        if (!vehicleController) Log.Warning("VehicleController script was not assigned and there is none on the object.", Object);
    }

    public override void ResetComponent(ResetObjectType setType)
    {
        steerValue = 0;
        StopCruising();
    }

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState) => StopCruising();

    private void StopCruising()
    {
        cruiseControl = false;
        drivenSpeed = keptSpeed = 0;
    }

    /// <summary>
    /// Whoever steers with his only pointer can't press the accelerator: meanwhile the machine keeps the speed at which he left that.
    /// </summary>
    public void HoldWheel(bool isHeld) =>
        keptSpeed = !isHeld ? 0 : MathF.Min(MostKeptSpeed, secondsSinceDriven < SecondsToWheel ? drivenSpeed : machine.CurrentSpeed);

    /// <summary>
    /// A window or a menu takes the player's attention while his machine may roll on. It stops afterwards, unless he drives: nobody who has
    /// read something still knows how fast he was.
    /// </summary>
    public void LeavePedals() => hasLeftPedals = true;

    /// <summary>Not against what has stopped the machine.</summary>
    private bool KeepsSpeedForWheel => MathF.Min(keptSpeed, machine.CurrentSpeed) > LeastKeptSpeed && secondsSinceDriven > 0;

    public override void FixedUpdateComponent()
    {
        if (!vehicleController || !machine.CanDrive) return;
        ReadAxes();
        float speed = vehicleController.data[KrVehicleChannel.Speed] * 0.001f;
        if (!machine.IsStarted || machine.ForceBrake || machine.hasStabilizer && machine.isStabilized)
            steerInput = throttle = brake = speed = 0;
        else if (cruiseControl) HoldSpeed(cruiseControlSpeed);
        else if (KeepsSpeedForWheel) HoldSpeed(keptSpeed);
        if (steerInput != 0) steerInput = Shape(steerInput);
        if (progressiveSteerMode) TurnSteeringWheel();
        ChooseGear(speed);
        vehicleController.keepsSpeed = cruiseControl || KeepsSpeedForWheel;
        hasLeftPedals &= throttle == 0 && brake == 0 && MathF.Abs(speed) > 0.5f && !vehicleController.keepsSpeed;
        if (hasLeftPedals) brake = StopsAlone;
        vehicleController.data.SetPedals(steerInput, throttle, brake);
    }

    private void ReadAxes()
    {
        KrInputBehaviour input = KrInputManager.WorldInput;
        steerInput = KrCameraManager.CameraControllActive ? 0 : Math.Clamp(input.GetAxis(steerAxis) + externalSteer, -1, 1);
        float pedal = input.GetAxis(brakeAndThrottleAxis);
        throttle = Math.Clamp(pedal, 0, 1);
        brake = Math.Clamp(-pedal, 0, 1);
        if (pedal != 0 && KrSoundManager.Instance) KrSoundManager.Instance.ReportPlayerAction();
        CruiseAfterAccelerating();
        if (brake > 0) StopCruising();
        secondsSinceDriven += Clock.Step;
        if (throttle == 0) return;
        drivenSpeed = machine.CurrentSpeed;
        secondsSinceDriven = 0;
    }

    /// <summary>If the player wants it, the machine keeps the speed at which he lets go of the throttle.</summary>
    private void CruiseAfterAccelerating()
    {
        bool accelerated = isAccelerating;
        isAccelerating = throttle > 0;
        if (!KrGameSettings.CruiseControl || accelerated == isAccelerating) return;
        cruiseControl = false;
        if (accelerated) machine.ToggleCruiseControl(forceDisable: false);
    }

    private void HoldSpeed(float wanted)
    {
        float speed = machine.CurrentSpeed;
        if (speed < wanted) throttle += 1;
        else if (speed > wanted && throttle >= 0.1f) throttle -= 0.3f;
        throttle = Math.Clamp(throttle, 0, 1);
    }

    /// <summary>Small movements steer finely; how much so is the player's choice.</summary>
    private static float Shape(float steer)
    {
        float power = KrGameSettings.IsSteeredByTilting ? 1 : float.Lerp(2, 0, 0.1f * KrGameSettings.SteeringSensitivity);
        return steer * MathF.Pow(MathF.Abs(steer), power);
    }

    private void TurnSteeringWheel()
    {
        bool isReleased = MathF.Abs(steerInput) < 0.01f, isSameSide = steerValue >= 0 == steerInput >= 0;
        float rate = isReleased ? autoCenterRate : isSameSide ? movementRate : autoCenterRate + movementRate;
        rate *= float.Lerp(shuntingFactor, 1, MathF.Min(1, machine.AbsCurrentSpeed / RoadSpeed));
        steerInput = steerValue = KrMath.MoveTowards(steerValue, isReleased ? 0 : steerInput, rate * Clock.Step);
    }

    private void ChooseGear(float speed)
    {
        KrVehicleData data = vehicleController!.data;
        if (throttle > 0 && speed < -0.5f)
        {
            brake = MathF.Max(throttle, brake);
            throttle = 0;
            return;
        }
        if (speed >= 0.5f || data[KrVehicleChannel.EngineWorking] == 0) return;
        if (brake > 0)
        {
            int gear = data[KrInputChannel.AutomaticGear];
            if (gear == KrVehicleData.GearDrive && KrGameSettings.DataInstance.releaseBrakeToReverse) return;
            Shift(KrVehicleData.GearReverse, "R");
            throttle = MathF.Max(throttle, brake);
            brake = 0;
        }
        else if (throttle > 0) Shift(KrVehicleData.GearDrive, "D");
        else if (speed > -1) Shift(KrVehicleData.GearPark, "P");
    }

    private void Shift(int gear, string letter)
    {
        if (!vehicleController!.data.SetGear(gear)) return;
        if (KrUIHUDController.Instance is { } hud && hud.speedDisplay) hud.speedDisplay.SetGear(letter);
    }
}
