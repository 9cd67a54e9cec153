/*
 * Holds a profile's options as plain fields and pairs them with static CompanySetting
 * declarations, which find their field by its name. A declaration carries the texts, the choices,
 * in some cases a method to run for a new choice, and conditions for offering it. Saving and
 * loading both walk AllSettings and let each setting pass its value from or to one
 * GameSettingsData, so the order of that array is the order in the saved game. The lists of texts
 * follow the numbers of the enums, so the two must change together.
 */
using Kr.FileSystem;
using Kr.TrafficSystem;
using static Kr.Localization.KrText;
using static Kr.PlayerSetting;

namespace Kr;

public static partial class KrGameSettings
{
    public enum KrSteeringModel { Tilt = 0, Slider = 1 }

    public enum KrAccelerationModel { Buttons = 0, Slider = 1 }

    public enum KrSpeedModel { Kmh = 0, Mph = 1 }

    public enum KrEconomyDuration { Faster = 0, Default = 1, Slower = 2 }

    /// <summary>
    /// Default is the highest level, not a middle one: its number 3 leads to the fourth text of
    /// Traffic, settings_trafficHigh.
    /// </summary>
    public enum KrTrafficDensity { None = 0, Low = 1, Medium = 2, Default = 3 }

    /// <summary>
    /// Undefined lies far outside the three texts of Levers, which cover 0 to 2, so it is not among
    /// the choices listed there.
    /// </summary>
    public enum KrMachineInputMode { Default = 0, SAE_Euro = 1, ISO = 2, Undefined = 99 }

    public enum KrRepetitionSettings { Never = 0, JustOnce = 1, Always = 2 }

    public enum KrMinimapControlSettings { Automatic = 0, Manual = 1 }

    /// <summary>
    /// The options as the profile keeps them, each with its declaration, in the order of saved games. What comes next stands last, and says
    /// which version saved games had before it.
    /// </summary>
    public sealed record GameSettingsData
    {
        /// <summary>
        /// Without an initial value, the field of a new object is 0, Tilt, while the declaration
        /// names Slider as its otherwise. The text for Slider is settings_steeringWheel.
        /// </summary>
        public KrSteeringModel steeringModel;
        internal static readonly CompanySetting Steering = new(nameof(steeringModel), settings_controls, settings_steering,
            settings_steeringInfo, [settings_steeringTilt, settings_steeringWheel], OnSteeringChosen, (int)KrSteeringModel.Slider)
            { IsOffered = static () => CanTilt };

        public KrAccelerationModel accelerationModel;
        internal static readonly CompanySetting Acceleration = new(nameof(accelerationModel), settings_controls, settings_throttle,
            settings_throttleInfo, [settings_throttlePedals, settings_throttleSlider], static _ => RefreshControls(),
            (int)KrAccelerationModel.Buttons);

        public KrSpeedModel speedModel;
        /// <summary>
        /// Naming the argument otherwise skips the one for a method, so this declaration hands over
        /// nothing to run when the unit changes.
        /// </summary>
        internal static readonly CompanySetting SpeedUnit = new(nameof(speedModel), settings_game, settings_speedUnit, Undefined,
            [settings_kmh, settings_mph], otherwise: (int)KrSpeedModel.Mph);

        public int steeringSensitivity = 5;
        internal static readonly CompanySetting Sensitivity = new(nameof(steeringSensitivity), settings_controls,
            settings_steeringSensitivity, settings_steeringSensitivityInfo, Steps);

        /// <summary>Both volumes are kept but not used: sound is set for the device, not for the profile.</summary>
        public int sfxVolume = 10, musicVolume = 5;
        /// <summary>
        /// Without texts of their own, the two old volumes still take their places in the order of
        /// saved games. Dropping one would let a reader take its value for that of the next
        /// setting.
        /// </summary>
        internal static readonly CompanySetting OldSfxVolume = new(nameof(sfxVolume), Undefined, Undefined, Undefined, Steps);
        internal static readonly CompanySetting OldMusicVolume = new(nameof(musicVolume), Undefined, Undefined, Undefined, Steps);

        public KrEconomyDuration economyDuration = KrEconomyDuration.Default;
        /// <summary>
        /// All three choices share one text, and Numbers tells them apart by position: Faster is
        /// 45, Default 60 and Slower 90. The economy manager may not exist yet when the method
        /// runs, hence the test of Instance.
        /// </summary>
        internal static readonly CompanySetting MonthLength = new(nameof(economyDuration), settings_game, settingsEconomyDuration,
            settings_economyDurationInfo, [time_minutes, time_minutes, time_minutes],
            static _ => { if (KrEconomyManager.Instance) KrEconomyManager.Instance.SetCycleDuration(EconomyDuration); },
            (int)KrEconomyDuration.Default) { Numbers = [45, 60, 90] };

        /// <summary>Places for loads are marked.</summary>
        public bool cargoTriggerIndicator = true;
        internal static readonly CompanySetting CargoMarkers = new(nameof(cargoTriggerIndicator), settings_game, settings_cargoMarkers,
            settings_cargoMarkersInfo, OffOn);

        /// <summary>The lowest quality of the picture has no cars, whatever was chosen here.</summary>
        public KrTrafficDensity trafficDensity = KrTrafficDensity.Default;
        /// <summary>
        /// The method ignores the number it is given and reads TrafficDensity instead. IsOpen is a
        /// function, so it follows the quality of the picture as that changes, rather than keeping
        /// what held when the declaration was made.
        /// </summary>
        internal static readonly CompanySetting Traffic = new(nameof(trafficDensity), settings_game, settings_traffic, settings_trafficInfo,
            [settings_trafficNone, settings_trafficLow, settings_trafficMedium, settings_trafficHigh],
            static _ => KrTrafficSystemManager.SetTrafficDensity(TrafficDensity), (int)KrTrafficDensity.Default)
            { IsOpen = static () => KrQualitySettings.NpcVehicles };

        /// <summary>The view leans only while the player steers by tilting.</summary>
        public bool cameraRoll;
        /// <summary>
        /// Two conditions work here: IsOffered asks whether the device can tilt at all, IsOpen
        /// whether tilting is the steering chosen now. A device that can tilt but is steered by the
        /// slider meets only the first.
        /// </summary>
        internal static readonly CompanySetting Leaning = new(nameof(cameraRoll), settings_controls, settings_cameraRoll,
            settings_cameraRollInfo, OffOn,
            static _ => { if (KrCameraManager.Instance) KrCameraManager.Instance.SetCameraRoll(CameraRoll); })
            { IsOffered = static () => CanTilt, IsOpen = static () => SteeringModel == KrSteeringModel.Tilt };

        /// <summary>Which lever moves which part of a machine.</summary>
        public KrMachineInputMode inputMode;
        internal static readonly CompanySetting Levers = new(nameof(inputMode), settings_controls, SettingsInputMode,
            settings_inputModeInfo, [SettingsInputModeDefault, SettingsInputModeSaeEuro, SettingsInputModeISO], UpdateLevers,
            (int)KrMachineInputMode.Default);

        public bool cruiseControl;
        internal static readonly CompanySetting Cruising = new(nameof(cruiseControl), settings_controls, settings_cruiseControl,
            settings_cruiseControlInfo, OffOn, EndCruising);

        /// <summary>Speeding, red lights and collisions cost money.</summary>
        public bool trafficViolations = true;
        internal static readonly CompanySetting Fines = new(nameof(trafficViolations), settings_game, settingsTrafficViolations,
            settings_trafficViolationsInfo, OffOn);

        public KrRepetitionSettings reminderNotificationShowings = KrRepetitionSettings.Always;
        /// <summary>
        /// The first declaration here with an after, and later ones carry higher versions: 0.8,
        /// 1.7, 2.5. A game saved at version 1.0 therefore holds the reminders, but neither
        /// releaseBrakeToReverse nor minimapControlSetting.
        /// </summary>
        internal static readonly CompanySetting Reminders = new(nameof(reminderNotificationShowings), settings_game, settings_reminders,
            settings_remindersInfo, [settings_never, settings_once, settings_always], otherwise: (int)KrRepetitionSettings.Always,
            after: 0.8f);

        /// <summary>Letting go of the brake at a standstill drives backwards.</summary>
        public bool releaseBrakeToReverse;
        internal static readonly CompanySetting BrakeBeforeReverse = new(nameof(releaseBrakeToReverse), settings_controls,
            settings_releaseBrakeToReverse, settings_releaseBrakeToReverseInfo, OffOn, after: 1.7f);

        public KrMinimapControlSettings minimapControlSetting;
        internal static readonly CompanySetting Minimap = new(nameof(minimapControlSetting), settings_game, settings_minimap,
            settings_minimapInfo, [settings_automatic, settings_manual], after: 2.5f);

        /// <summary>
        /// Writes no names and no count here, so the reader depends on meeting the settings in this
        /// same order.
        /// </summary>
        public void WriteToBinary(BinaryWriter writer) => Array.ForEach(AllSettings, setting => setting.Pass(new(writer), this));

        public static GameSettingsData ReadBinary(BinaryReader reader, float profileVersion)
        {
            // Starts from the initial values of the fields, so a setting that an older game lacks
            // keeps its own, such as Automatic for the minimap. The version goes along with the
            // reader, because the settings need it to tell what the saved game contains.
            var data = new GameSettingsData();
            Array.ForEach(AllSettings, setting => setting.Pass(new(reader, profileVersion), data));
            return data;
        }
    }
}
