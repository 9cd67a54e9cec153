using System.Reflection;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.KrGameSettings.GameSettingsData;

namespace Kr;

/// <summary>The player's options. They belong to the profile.</summary>
public static partial class KrGameSettings
{
    /// <summary>All that <see cref="GameSettingsData"/> declares, in its order.</summary>
    internal static CompanySetting[] AllSettings => field ??=
        [.. typeof(GameSettingsData).GetFields(BindingFlags.Static | BindingFlags.NonPublic).OrderBy(static member => member.MetadataToken)
            .Select(static member => member.GetValue(null)).OfType<CompanySetting>()];

    private static readonly GameSettingsData dataInstance = new();

    /// <summary>The options in use. Setting it takes over the values of another record.</summary>
    public static GameSettingsData DataInstance { get => dataInstance; set => ApplySettings(value); }

    public static KrSteeringModel SteeringModel { get => dataInstance.steeringModel; set => Steering.Choose((int)value); }

    /// <summary>
    /// A company may come from a tablet to a computer that can't feel how it is held: there it is steered by the wheel and the keys.
    /// </summary>
    public static bool IsSteeredByTilting => SteeringModel == KrSteeringModel.Tilt && CanTilt;

    public static KrAccelerationModel AccelerationModel { get => dataInstance.accelerationModel; set => Acceleration.Choose((int)value); }

    [Unused] public static KrSpeedModel SpeedModel { get => dataInstance.speedModel; set => SpeedUnit.Choose((int)value); }

    public static int SteeringSensitivity { get => dataInstance.steeringSensitivity; set => Sensitivity.Choose(value); }

    public static KrEconomyDuration EconomyDuration { get => dataInstance.economyDuration; set => MonthLength.Choose((int)value); }

    public static KrTrafficDensity TrafficDensity { get => dataInstance.trafficDensity; set => Traffic.Choose((int)value); }

    public static bool CargoTriggerIndicator { get => dataInstance.cargoTriggerIndicator; set => CargoMarkers.Choose(value); }

    public static bool CameraRoll { get => dataInstance.cameraRoll; set => Leaning.Choose(value); }

    public static KrMachineInputMode InputMode { get => dataInstance.inputMode; set => Levers.Choose((int)value); }

    public static bool CruiseControl { get => dataInstance.cruiseControl; set => Cruising.Choose(value); }

    public static KrRepetitionSettings ReminderNotificationShowings
    {
        get => dataInstance.reminderNotificationShowings;
        set => Reminders.Choose((int)value);
    }

    [Unused]
    public static bool ReleaseBrakeToReverse { get => dataInstance.releaseBrakeToReverse; set => BrakeBeforeReverse.Choose(value); }

    public static bool TrafficViolations { get => dataInstance.trafficViolations; set => Fines.Choose(value); }

    [Unused]
    public static KrMinimapControlSettings MinimapControlSettings
    {
        get => dataInstance.minimapControlSetting;
        set => Minimap.Choose((int)value);
    }

    /// <summary>Takes over all options but the volumes, which belong to the device.</summary>
    public static void ApplySettings(GameSettingsData data)
    {
        KrSteeringModel steering = data.steeringModel;
        foreach (CompanySetting setting in AllSettings)
            if (setting.Page != Localization.KrText.Undefined) setting.Choose(setting.ValueIn(data));
        SteeringModel = steering; // once more: the wheel ends the leaning of the view, which has been taken over since
    }

    /// <summary>As every game begins.</summary>
    public static void SetToDefault() => ApplySettings(new() { steeringModel = KrSteeringModel.Slider });

    /// <summary>A device that can't feel how it is held always measures nothing.</summary>
    private static bool CanTilt => KrInputManager.Acceleration != Vector3.Zero;

    private static void OnSteeringChosen(int model)
    {
        if (model == (int)KrSteeringModel.Slider && CameraRoll) CameraRoll = false;
        RefreshControls();
    }

    private static void UpdateLevers(int _)
    {
        if (KrAdministration.GameStarted && KrMachineManager.CurrentMachine) KrMachineManager.CurrentMachine.UpdateInputMode();
        RefreshControls();
    }

    private static void EndCruising(int _)
    {
        if (!CruiseControl && KrAdministration.GameStarted && KrMachineManager.CurrentMachine)
            KrMachineManager.CurrentMachine.ToggleCruiseControl(forceDisable: true);
    }

    private static void RefreshControls()
    {
        if (KrAdministration.GameStarted && KrUIHUDController.Instance) KrUIHUDController.Instance.RefreshControls();
    }
}
