/*
 * Fills the pages for driving and for the game with rows, each tied to a setting by one function
 * that stores a choice and one that reads it back. A list hands over the index of the chosen text,
 * which is cast to the setting's enum, so the texts must stand in the order of the enum's values;
 * steering alone turns the index round. The traffic row is kept in a field, because HoldTraffic
 * blocks or frees it by the quality of the picture.
 */
using Kr.Localization;
using static Kr.KrGameSettings;

namespace Kr.UI;

// How the player drives and what happens in the game belong to the company. Only what has an effect by now can be set.
public sealed partial class KrUICompanyScreenSettings
{
    /// <summary>
    /// Null until AddGame has built the row.
    /// </summary>
    private KrUISettingsEntry? traffic;

    private void AddControls(Page page)
    {
        Add(page).SetupText(static index => InputMode = (KrMachineInputMode)index, static () => (int)InputMode, KrText.SettingsInputMode,
            KrText.settings_inputModeInfo, [KrText.SettingsInputModeDefault, KrText.SettingsInputModeSaeEuro, KrText.SettingsInputModeISO]);
        AddSwitch(page, static on => ReleaseBrakeToReverse = on, static () => ReleaseBrakeToReverse, KrText.settings_releaseBrakeToReverse,
            KrText.settings_releaseBrakeToReverseInfo);
        Add(page).SetupText(static index => AccelerationModel = (KrAccelerationModel)index, static () => (int)AccelerationModel,
            KrText.settings_throttle, KrText.settings_throttleInfo, [KrText.settings_throttlePedals, KrText.settings_throttleSlider]);
        // Asked only while the page is being built: the rows for tilting don't come or go
        // afterwards unless it is built again.
        if (CanTilt) AddTilting(page);
        Add(page).SetupSlider(static value => SteeringSensitivity = value, static () => SteeringSensitivity, 0, MostSensitive,
            KrText.settings_steeringSensitivity, KrText.settings_steeringSensitivityInfo, 1);
        AddSwitch(page, static on => CruiseControl = on, static () => CruiseControl, KrText.settings_cruiseControl,
            KrText.settings_cruiseControlInfo);
        AddSwitch(page, static on => KrInputManager.Instance.IsGamepadWanted = on, static () => KrInputManager.Instance.IsGamepadWanted,
            KrText.settings_gamepad, KrText.settings_gamepadInfo);
    }

    /// <summary>The view leans only while the player steers by tilting: choosing the wheel switches that off, too.</summary>
    private void AddTilting(Page page)
    {
        // The wheel stands first in the list, but has the higher enum value. Taking the index from
        // 1 converts both ways: index 0 is stored as 1 and read back as 1 - 1 = 0.
        Add(page).SetupText(ChooseSteering, static () => 1 - (int)SteeringModel, KrText.settings_steering, KrText.settings_steeringInfo,
            [KrText.settings_steeringWheel, KrText.settings_steeringTilt]);
        Add(page).SetupText(ChooseCameraRoll, static () => CameraRoll, KrText.settings_cameraRoll, KrText.settings_cameraRollInfo,
            DeviceSetting.OffOn);
    }

    private void ChooseSteering(int index)
    {
        // The same reversal as in the function that reads the value; change both or neither.
        SteeringModel = (KrSteeringModel)(1 - index);
        // The camera roll depends on the steering, so its row must be read again as well.
        ReadAgain();
    }

    private static void ChooseCameraRoll(int index, ref bool canSwitchOff, ref bool canSwitchOn)
    {
        // Index 1 is "on", as in the other lists of off and on.
        CameraRoll = index == 1;
        // The flag can only be narrowed here: with the wheel it becomes false, while with tilting
        // it keeps what the caller passed in.
        canSwitchOn &= SteeringModel == KrSteeringModel.Tilt;
    }

    /// <summary>A device that can't feel how it is held always measures nothing.</summary>
    private static bool CanTilt => KrInputManager.Acceleration != Vector3.Zero;

    /// <summary>The lowest quality of the picture has no cars, whatever was chosen here.</summary>
    private void HoldTraffic()
    {
        // Before the page for the game is built there is no row to block.
        if (!traffic) return;
        if (KrQualitySettings.NpcVehicles) traffic.UnBlock();
        else traffic.Block();
    }

    private void AddGame(Page page)
    {
        // The minutes are translated while the page is built, so another language needs new rows.
        // Their order is that of KrEconomyDuration.
        string[] lengths = [.. from minutes in (string[])["45", "60", "90"] select KrText.time_minutes.Translate(minutes)];
        Add(page).SetupText(static index => EconomyDuration = (KrEconomyDuration)index, static () => (int)EconomyDuration,
            KrText.settingsEconomyDuration, KrText.settings_economyDurationInfo, lengths);
        AddSwitch(page, static on => TrafficViolations = on, static () => TrafficViolations, KrText.settingsTrafficViolations,
            KrText.settings_trafficViolationsInfo);
        // Kept so that HoldTraffic can reach the row later.
        traffic = Add(page).SetupText(static index => TrafficDensity = (KrTrafficDensity)index, static () => (int)TrafficDensity,
            KrText.settings_traffic, KrText.settings_trafficInfo,
            [KrText.settings_trafficNone, KrText.settings_trafficLow, KrText.settings_trafficMedium, KrText.settings_trafficHigh]);
        AddSwitch(page, static on => CargoTriggerIndicator = on, static () => CargoTriggerIndicator, KrText.settings_cargoMarkers,
            KrText.settings_cargoMarkersInfo);
        Add(page).SetupText(static index => SpeedModel = (KrSpeedModel)index, static () => (int)SpeedModel, KrText.settings_speedUnit,
            KrText.Undefined, [KrText.settings_kmh, KrText.settings_mph]);
        Add(page)
            .SetupText(static index => MinimapControlSettings = (KrMinimapControlSettings)index, static () => (int)MinimapControlSettings,
                KrText.settings_minimap, KrText.settings_minimapInfo, [KrText.settings_automatic, KrText.settings_manual]);
        Add(page).SetupText(static index => ReminderNotificationShowings = (KrRepetitionSettings)index,
            static () => (int)ReminderNotificationShowings, KrText.settings_reminders, KrText.settings_remindersInfo,
            [KrText.settings_never, KrText.settings_once, KrText.settings_always]);
    }
}
