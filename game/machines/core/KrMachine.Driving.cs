using Kr.UI;

namespace Kr.MachineSystem;

// Speed, brakes and gears.
public abstract partial class KrMachine
{
    internal const float KmhPerMetrePerSecond = 3.6f;

    /// <summary>km/h above which a clamped machine is held back.</summary>
    public float maxClampSpeed = 10;

    /// <summary>The template holds the machine back always, for checks of locations.</summary>
    [Unused] public bool clampLocationCheckSpeed;

    /// <summary>Who holds the machine back now.</summary>
    private readonly HashSet<object> clampedBy = [];

    private float speedLimit;
    private float currentSpeed;
    private int lastSpeedCalculationFrame = -1;

    /// <summary>km/h, negative backwards; 0 in every state but Drive.</summary>
    public float CurrentSpeed
    {
        get
        {
            if (currentMachineState != KrMachineState.Drive) return 0;
            if (lastSpeedCalculationFrame == Clock.Frame) return currentSpeed;
            lastSpeedCalculationFrame = Clock.Frame;
            return currentSpeed = machineController && machineController.cachedRigidbody
                ? Vector3.Dot(machineController.cachedRigidbody.Velocity, machineController.Transform.Forward) * KmhPerMetrePerSecond
                : 0;
        }
    }

    public float AbsCurrentSpeed => MathF.Abs(CurrentSpeed);

    /// <summary>What <see cref="CurrentSpeed"/> said last, without its sign and in the player's unit.</summary>
    public float CurrentDisplaySpeed =>
        MathF.Abs(currentSpeed) * (ShowsMiles ? KrUIHelper.KMH_TO_MPH_FACTOR : 1);

    private static bool ShowsMiles => KrGameSettings.DataInstance.speedModel == KrGameSettings.KrSpeedModel.Mph;

    public bool IsDriving => AbsCurrentSpeed > 2;

    /// <summary>It is slow already, and its driver has left the pedals.</summary>
    private bool IsRollingOut
    {
        get
        {
            const float Slow = 6; // km/h; what lies on the bed hardly slides
            return AbsCurrentSpeed < Slow && KrInputManager.WorldInput.GetAxis(KrInputManager.InputData.AXIS_THROTTLE) == 0;
        }
    }

    /// <summary>It stands, doesn't turn, and its driver moves none of its parts.</summary>
    public bool IsAtRest => AbsCurrentSpeed < 0.5f && !IsTurning
        && !Array.Exists(machineComponents, static part => part is KrMovementComponent { DidMove: true });

    /// <summary>Radians per second, above 0 to the right.</summary>
    public float TurnSpeed =>
        machineController && machineController.cachedRigidbody is var body && body ? body.AngularVelocity.Y : 0;

    /// <summary>It turns, if only on the spot. Whoever leans on a wall with his tail trembles.</summary>
    public bool IsTurning
    {
        get
        {
            const float Trembling = 0.07f; // radians per second
            return MathF.Abs(TurnSpeed) > Trembling;
        }
    }

    /// <summary>Stands at once, with all that it tows: who gets out has no time to brake.</summary>
    public void Halt()
    {
        for (KrMachine? machine = this; machine; machine = machine.ConnectedPassiveMachine)
        {
            if (!machine.machineController || machine.machineController.cachedRigidbody is not { } body || !body) continue;
            body.Velocity = body.AngularVelocity = Vector3.Zero;
            machine.lastSpeedCalculationFrame = -1;
        }
    }

    /// <summary>The machine is faster than its parts allow now.</summary>
    public bool ClampSpeed => (clampedBy.Count > 0 || clampLocationCheckSpeed) && AbsCurrentSpeed > maxClampSpeed;

    /// <summary>Each part that holds the machine back lets go of it itself.</summary>
    public void ClampSpeedSetActive(bool value, object? by = null)
    {
        if (value) clampedBy.Add(by ?? this);
        else clampedBy.Remove(by ?? this);
    }

    /// <summary>Speed limit in km/h; 0 for none.</summary>
    public float SpeedLimit
    {
        get => speedLimit;
        set
        {
            speedLimit = value;
            SmoothBrake = value > 0 && AbsCurrentSpeed > value;
        }
    }

    [Unused] public bool SpeedLimitActive => speedLimit > 0 && AbsCurrentSpeed > speedLimit;

    /// <summary>Brakes fully for the next physics step.</summary>
    public virtual bool ForceBrake
    {
        get => machineController && machineController.forceBrake;
        set { if (machineController) machineController.forceBrake = value; }
    }

    public virtual bool SmoothBrake
    {
        set { if (machineController) machineController.smoothBrake = value; }
    }

    public virtual bool IsInReverse => machineController && machineController.data[KrVehicleChannel.Gear] < 0;

    /// <summary>The driver wants it to drive, ahead or back.</summary>
    public bool IsPulling => machineController && machineController.data[KrInputChannel.Throttle] > 0;

    public virtual bool IsBraking => machineController
        && (machineController.data[KrInputChannel.Brake] >= 1 || machineController.data[KrInputChannel.Handbrake] > 0);

    /// <summary>A towed machine on its outriggers holds the one that tows it.</summary>
    public bool CanDrive => currentCouplingState != KrCouplingState.Active || !ConnectedPassiveMachine
        || !ConnectedPassiveMachine.hasStabilizer || !ConnectedPassiveMachine.isStabilized;

    /// <summary>Degrees by which the machine steers at most.</summary>
    public float MaxSteerInput =>
        driveType is KrMachineDriveType.Wheel or KrMachineDriveType.Articulated && machineController ? machineController.MaxSteerAngle : 0;

    /// <summary>Holds the machine back while a tool works in the ground.</summary>
    public void SlowDown(bool enable)
    {
        if (!machineController) return;
        machineController.hasCounterForce = enable;
        if (!enable) machineController.customCounterForce = null;
    }

    public void SetCustomCounterForce(float value)
    {
        if (machineController) machineController.customCounterForce = value;
    }

    /// <summary>Holds the present speed from now on, or lets go. Only a machine that drives forward can hold its speed.</summary>
    public void ToggleCruiseControl(bool forceDisable)
    {
        if (!machineInput) return;
        if (forceDisable || machineInput.cruiseControl) machineInput.cruiseControl = false;
        else if (CurrentSpeed > 3)
        {
            machineInput.cruiseControl = true;
            machineInput.cruiseControlSpeed = CurrentSpeed;
        }
    }

    /// <summary>The player's only pointer takes the steering wheel, or leaves it.</summary>
    public void HoldWheel(bool isHeld)
    {
        if (machineInput) machineInput.HoldWheel(isHeld);
    }

    public void Honk()
    {
        if (engineAudio) engineAudio.Honk();
    }

    private void ClearSpeedLimit()
    {
        speedLimit = 0;
        SmoothBrake = false;
    }

    /// <summary>A vehicle that nobody drives stands in neutral, parked.</summary>
    private void Park()
    {
        if (MachineType != KrMachineType.Vehicle || !machineController) return;
        machineController.data[KrInputChannel.ManualGear] = 0;
        machineController.data[KrInputChannel.AutomaticGear] = KrVehicleData.GearPark;
    }
}
