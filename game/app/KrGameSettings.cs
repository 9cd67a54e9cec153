using Kr.MachineSystem;
using Kr.TrafficSystem;
using Kr.UI;

namespace Kr;

/// <summary>The player's options. They belong to the profile.</summary>
public static partial class KrGameSettings
{
    public const int MostSensitive = 10;

    private static readonly GameSettingsData dataInstance = new();

    /// <summary>The options in use. Setting it takes over the values of another record.</summary>
    public static GameSettingsData DataInstance { get => dataInstance; set => ApplySettings(value); }

    public static KrSteeringModel SteeringModel
    {
        get => dataInstance.steeringModel;
        set
        {
            dataInstance.steeringModel = Known(value, KrSteeringModel.Slider);
            if (value == KrSteeringModel.Slider && CameraRoll) CameraRoll = false;
            RefreshControls();
        }
    }

    public static KrAccelerationModel AccelerationModel
    {
        get => dataInstance.accelerationModel;
        set
        {
            dataInstance.accelerationModel = Known(value, KrAccelerationModel.Buttons);
            RefreshControls();
        }
    }

    public static KrSpeedModel SpeedModel
    {
        get => dataInstance.speedModel;
        set => dataInstance.speedModel = Known(value, KrSpeedModel.Mph);
    }

    /// <summary>From 0 to <see cref="MostSensitive"/>.</summary>
    public static int SteeringSensitivity
    {
        get => dataInstance.steeringSensitivity;
        set => dataInstance.steeringSensitivity = Math.Clamp(value, 0, MostSensitive);
    }

    public static KrEconomyDuration EconomyDuration
    {
        get => dataInstance.economyDuration;
        set
        {
            dataInstance.economyDuration = Known(value, KrEconomyDuration.Default);
            if (KrEconomyManager.Instance) KrEconomyManager.Instance.SetCycleDuration(dataInstance.economyDuration);
        }
    }

    public static KrTrafficDensity TrafficDensity
    {
        get => dataInstance.trafficDensity;
        set
        {
            dataInstance.trafficDensity = Known(value, KrTrafficDensity.Default);
            KrTrafficSystemManager.SetTrafficDensity(dataInstance.trafficDensity);
        }
    }

    public static bool CargoTriggerIndicator
    {
        get => dataInstance.cargoTriggerIndicator;
        set => dataInstance.cargoTriggerIndicator = value;
    }

    public static bool CameraRoll
    {
        get => dataInstance.cameraRoll;
        set
        {
            dataInstance.cameraRoll = value;
            if (KrCameraManager.Instance) KrCameraManager.Instance.SetCameraRoll(value);
        }
    }

    /// <summary>Which lever moves which part of a machine.</summary>
    public static KrMachineInputMode InputMode
    {
        get => dataInstance.inputMode;
        set
        {
            dataInstance.inputMode = value == KrMachineInputMode.Undefined
                ? KrMachineInputMode.Default
                : Known(value, KrMachineInputMode.Default);
            if (KrAdministration.GameStarted && KrMachineManager.CurrentMachine) KrMachineManager.CurrentMachine.UpdateInputMode();
            RefreshControls();
        }
    }

    public static bool CruiseControl
    {
        get => dataInstance.cruiseControl;
        set
        {
            dataInstance.cruiseControl = value;
            if (!value && KrAdministration.GameStarted && KrMachineManager.CurrentMachine)
                KrMachineManager.CurrentMachine.ToggleCruiseControl(forceDisable: true);
        }
    }

    public static KrRepetitionSettings ReminderNotificationShowings
    {
        get => dataInstance.reminderNotificationShowings;
        set => dataInstance.reminderNotificationShowings = Known(value, KrRepetitionSettings.Always);
    }

    /// <summary>Letting go of the brake at a standstill drives backwards.</summary>
    public static bool ReleaseBrakeToReverse
    {
        get => dataInstance.releaseBrakeToReverse;
        set => dataInstance.releaseBrakeToReverse = value;
    }

    /// <summary>Speeding, red lights and collisions cost money.</summary>
    public static bool TrafficViolations { get => dataInstance.trafficViolations; set => dataInstance.trafficViolations = value; }

    public static KrMinimapControlSettings MinimapControlSettings
    {
        get => dataInstance.minimapControlSetting;
        set => dataInstance.minimapControlSetting = value;
    }

    /// <summary>Takes over all options but the volumes, which belong to the device.</summary>
    public static void ApplySettings(GameSettingsData data)
    {
        CameraRoll = data.cameraRoll;
        SteeringModel = data.steeringModel;
        AccelerationModel = data.accelerationModel;
        SteeringSensitivity = data.steeringSensitivity;
        EconomyDuration = data.economyDuration;
        TrafficDensity = data.trafficDensity;
        CargoTriggerIndicator = data.cargoTriggerIndicator;
        InputMode = data.inputMode;
        CruiseControl = data.cruiseControl;
        ReminderNotificationShowings = data.reminderNotificationShowings;
        ReleaseBrakeToReverse = data.releaseBrakeToReverse;
        SpeedModel = data.speedModel;
        TrafficViolations = data.trafficViolations;
        MinimapControlSettings = data.minimapControlSetting;
    }

    /// <summary>As every game begins. Cruise control stays as it is.</summary>
    public static void SetToDefault() => ApplySettings(new() { steeringModel = KrSteeringModel.Slider, cruiseControl = CruiseControl });

    /// <summary>Files may hold values that this version does not know.</summary>
    private static T Known<T>(T value, T otherwise) where T : struct, Enum => Enum.IsDefined(value) ? value : otherwise;

    private static void RefreshControls()
    {
        if (KrAdministration.GameStarted && KrUIHUDController.Instance) KrUIHUDController.Instance.RefreshControls();
    }
}
