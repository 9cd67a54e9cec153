using Kr.FileSystem;
using static Kr.Localization.KrText;

namespace Kr;

public static partial class KrGameSettings
{
    public enum KrSteeringModel { Tilt = 0, Slider = 1 }

    public enum KrAccelerationModel { Buttons = 0, Slider = 1 }

    public enum KrSpeedModel { Kmh = 0, Mph = 1 }

    public enum KrEconomyDuration { Faster = 0, Default = 1, Slower = 2 }

    public enum KrTrafficDensity { None = 0, Low = 1, Medium = 2, Default = 3 }

    public enum KrMachineInputMode { Default = 0, SAE_Euro = 1, ISO = 2, Undefined = 99 }

    public enum KrRepetitionSettings { Never = 0, JustOnce = 1, Always = 2 }

    public enum KrMinimapControlSettings { Automatic = 0, Manual = 1 }

    /// <summary>
    /// The options as the profile keeps them, each with its declaration, in the order of saved games. What comes next stands last, and says
    /// which version saved games had before it.
    /// </summary>
    public sealed record GameSettingsData
    {
        /// <summary>All that are declared here, in this order.</summary>
        internal static readonly List<CompanySetting> AllSettings = [];

        public KrSteeringModel steeringModel;
        internal static readonly CompanySetting<KrSteeringModel> Steering = new(settings_controls, static data => ref data.steeringModel,
            settings_steering, settings_steeringInfo, [settings_steeringTilt, settings_steeringWheel], OnSteeringChosen)
        { Otherwise = KrSteeringModel.Slider, IsOffered = static () => CanTilt };

        public KrAccelerationModel accelerationModel;
        internal static readonly CompanySetting<KrAccelerationModel> Acceleration = new(settings_controls,
            static data => ref data.accelerationModel, settings_throttle, settings_throttleInfo,
            [settings_throttlePedals, settings_throttleSlider], static _ => RefreshControls())
        { Otherwise = KrAccelerationModel.Buttons };

        public KrSpeedModel speedModel;
        internal static readonly CompanySetting<KrSpeedModel> SpeedUnit = new(settings_game, static data => ref data.speedModel,
            settings_speedUnit, Undefined, [settings_kmh, settings_mph])
        { Otherwise = KrSpeedModel.Mph };

        public int steeringSensitivity = 5;
        internal static readonly CompanySetting<int> Sensitivity = new(settings_controls, static data => ref data.steeringSensitivity,
            settings_steeringSensitivity, settings_steeringSensitivityInfo, PlayerSetting.Steps);

        /// <summary>Both volumes are kept but not used: sound is set for the device, not for the profile.</summary>
        public int sfxVolume = 10, musicVolume = 5;
        internal static readonly CompanySetting<int>
            OldSfxVolume = new(Undefined, static data => ref data.sfxVolume, Undefined, Undefined, PlayerSetting.Steps),
            OldMusicVolume = new(Undefined, static data => ref data.musicVolume, Undefined, Undefined, PlayerSetting.Steps);

        public KrEconomyDuration economyDuration = KrEconomyDuration.Default;
        internal static readonly CompanySetting<KrEconomyDuration> MonthLength = new(settings_game,
            static data => ref data.economyDuration, settingsEconomyDuration, settings_economyDurationInfo,
            [time_minutes, time_minutes, time_minutes], static _ => SetMonthLength())
        { Numbers = ["45", "60", "90"], Otherwise = KrEconomyDuration.Default };

        /// <summary>Places for loads are marked.</summary>
        public bool cargoTriggerIndicator = true;
        internal static readonly CompanySetting<bool> CargoMarkers = new(settings_game, static data => ref data.cargoTriggerIndicator,
            settings_cargoMarkers, settings_cargoMarkersInfo, PlayerSetting.OffOn);

        /// <summary>The lowest quality of the picture has no cars, whatever was chosen here.</summary>
        public KrTrafficDensity trafficDensity = KrTrafficDensity.Default;
        internal static readonly CompanySetting<KrTrafficDensity> Traffic = new(settings_game, static data => ref data.trafficDensity,
            settings_traffic, settings_trafficInfo, [settings_trafficNone, settings_trafficLow, settings_trafficMedium, settings_trafficHigh],
            static _ => TrafficSystem.KrTrafficSystemManager.SetTrafficDensity(TrafficDensity))
        { Otherwise = KrTrafficDensity.Default, IsOpen = static () => KrQualitySettings.NpcVehicles };

        /// <summary>The view leans only while the player steers by tilting.</summary>
        public bool cameraRoll;
        internal static readonly CompanySetting<bool> Leaning = new(settings_controls, static data => ref data.cameraRoll,
            settings_cameraRoll, settings_cameraRollInfo, PlayerSetting.OffOn, SetCameraRoll)
        { IsOffered = static () => CanTilt, IsOpen = static () => SteeringModel == KrSteeringModel.Tilt };

        /// <summary>Which lever moves which part of a machine.</summary>
        public KrMachineInputMode inputMode;
        internal static readonly CompanySetting<KrMachineInputMode> Levers = new(settings_controls, static data => ref data.inputMode,
            SettingsInputMode, settings_inputModeInfo, [SettingsInputModeDefault, SettingsInputModeSaeEuro, SettingsInputModeISO],
            static _ => UpdateLevers())
        { Otherwise = KrMachineInputMode.Default };

        public bool cruiseControl;
        internal static readonly CompanySetting<bool> Cruising = new(settings_controls, static data => ref data.cruiseControl,
            settings_cruiseControl, settings_cruiseControlInfo, PlayerSetting.OffOn, EndCruising);

        /// <summary>Speeding, red lights and collisions cost money.</summary>
        public bool trafficViolations = true;
        internal static readonly CompanySetting<bool> Fines = new(settings_game, static data => ref data.trafficViolations,
            settingsTrafficViolations, settings_trafficViolationsInfo, PlayerSetting.OffOn);

        public KrRepetitionSettings reminderNotificationShowings = KrRepetitionSettings.Always;
        internal static readonly CompanySetting<KrRepetitionSettings> Reminders = new(settings_game,
            static data => ref data.reminderNotificationShowings, settings_reminders, settings_remindersInfo,
            [settings_never, settings_once, settings_always])
        { After = 0.8f, Otherwise = KrRepetitionSettings.Always };

        /// <summary>Letting go of the brake at a standstill drives backwards.</summary>
        public bool releaseBrakeToReverse;
        internal static readonly CompanySetting<bool> BrakeBeforeReverse = new(settings_controls,
            static data => ref data.releaseBrakeToReverse, settings_releaseBrakeToReverse, settings_releaseBrakeToReverseInfo, PlayerSetting.OffOn)
        { After = 1.7f };

        public KrMinimapControlSettings minimapControlSetting;
        internal static readonly CompanySetting<KrMinimapControlSettings> Minimap = new(settings_game,
            static data => ref data.minimapControlSetting, settings_minimap, settings_minimapInfo, [settings_automatic, settings_manual])
        { After = 2.5f };

        private void PassAll(KrRecordFields fields)
        {
            foreach (CompanySetting setting in AllSettings) setting.Pass(fields, this);
        }

        public void WriteToBinary(BinaryWriter writer) => PassAll(new(writer));

        public static GameSettingsData ReadBinary(BinaryReader reader, float profileVersion)
        {
            var data = new GameSettingsData();
            data.PassAll(new(reader, profileVersion));
            return data;
        }
    }
}
