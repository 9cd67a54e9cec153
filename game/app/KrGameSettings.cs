using Kr.MachineSystem;
using Kr.UI;
using static Kr.KrGameSettings.GameSettingsData;

namespace Kr;

/// <summary>The player's options. They belong to the profile.</summary>
public static partial class KrGameSettings
{
    private static readonly GameSettingsData dataInstance = new();

    /// <summary>The options in use. Setting it takes over the values of another record.</summary>
    public static GameSettingsData DataInstance { get => dataInstance; set => ApplySettings(value); }

    public static KrSteeringModel SteeringModel { get => dataInstance.steeringModel; set => Steering.Choose(value); }

    public static KrAccelerationModel AccelerationModel { get => dataInstance.accelerationModel; set => Acceleration.Choose(value); }

    public static KrSpeedModel SpeedModel { get => dataInstance.speedModel; set => SpeedUnit.Choose(value); }

    public static int SteeringSensitivity { get => dataInstance.steeringSensitivity; set => Sensitivity.Choose(value); }

    public static KrEconomyDuration EconomyDuration { get => dataInstance.economyDuration; set => MonthLength.Choose(value); }

    public static KrTrafficDensity TrafficDensity { get => dataInstance.trafficDensity; set => Traffic.Choose(value); }

    public static bool CargoTriggerIndicator { get => dataInstance.cargoTriggerIndicator; set => CargoMarkers.Choose(value); }

    public static bool CameraRoll { get => dataInstance.cameraRoll; set => Leaning.Choose(value); }

    public static KrMachineInputMode InputMode { get => dataInstance.inputMode; set => Levers.Choose(value); }

    public static bool CruiseControl { get => dataInstance.cruiseControl; set => Cruising.Choose(value); }

    public static KrRepetitionSettings ReminderNotificationShowings
    {
        get => dataInstance.reminderNotificationShowings;
        set => Reminders.Choose(value);
    }

    public static bool ReleaseBrakeToReverse { get => dataInstance.releaseBrakeToReverse; set => BrakeBeforeReverse.Choose(value); }

    public static bool TrafficViolations { get => dataInstance.trafficViolations; set => Fines.Choose(value); }

    public static KrMinimapControlSettings MinimapControlSettings { get => dataInstance.minimapControlSetting; set => Minimap.Choose(value); }

    /// <summary>Takes over all options but the volumes, which belong to the device.</summary>
    public static void ApplySettings(GameSettingsData data)
    {
        KrSteeringModel steering = data.steeringModel;
        foreach (CompanySetting setting in AllSettings)
            if (setting.Page != Localization.KrText.Undefined) setting.Take(data);
        SteeringModel = steering; // once more: the wheel ends the leaning of the view, which has been taken over since
    }

    /// <summary>As every game begins. Cruise control stays as it is.</summary>
    public static void SetToDefault() => ApplySettings(new() { steeringModel = KrSteeringModel.Slider, cruiseControl = CruiseControl });

    /// <summary>A device that can't feel how it is held always measures nothing.</summary>
    private static bool CanTilt => KrInputManager.Acceleration != Vector3.Zero;

    private static void OnSteeringChosen(KrSteeringModel model)
    {
        if (model == KrSteeringModel.Slider && CameraRoll) CameraRoll = false;
        RefreshControls();
    }

    private static void SetMonthLength()
    {
        if (KrEconomyManager.Instance) KrEconomyManager.Instance.SetCycleDuration(EconomyDuration);
    }

    private static void SetCameraRoll(bool isOn)
    {
        if (KrCameraManager.Instance) KrCameraManager.Instance.SetCameraRoll(isOn);
    }

    private static void UpdateLevers()
    {
        if (KrAdministration.GameStarted && KrMachineManager.CurrentMachine) KrMachineManager.CurrentMachine.UpdateInputMode();
        RefreshControls();
    }

    private static void EndCruising(bool isOn)
    {
        if (!isOn && KrAdministration.GameStarted && KrMachineManager.CurrentMachine)
            KrMachineManager.CurrentMachine.ToggleCruiseControl(forceDisable: true);
    }

    private static void RefreshControls()
    {
        if (KrAdministration.GameStarted && KrUIHUDController.Instance) KrUIHUDController.Instance.RefreshControls();
    }
}
