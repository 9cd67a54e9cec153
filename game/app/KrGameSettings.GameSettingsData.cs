using Kr.FileSystem;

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

    /// <summary>The options as the profile keeps them.</summary>
    public sealed record GameSettingsData
    {
        public KrSteeringModel steeringModel;
        public KrAccelerationModel accelerationModel;
        public KrSpeedModel speedModel;
        public int steeringSensitivity = 5;

        /// <summary>Both volumes are kept but not used: sound is set for the device, not for the profile.</summary>
        public int sfxVolume = 10, musicVolume = 5;
        public KrEconomyDuration economyDuration = KrEconomyDuration.Default;
        public KrTrafficDensity trafficDensity = KrTrafficDensity.Default;
        public bool cameraRoll;
        public bool cargoTriggerIndicator = true;
        public KrMachineInputMode inputMode;
        public bool cruiseControl;
        public bool trafficViolations = true;
        public KrRepetitionSettings reminderNotificationShowings = KrRepetitionSettings.Always;
        public bool releaseBrakeToReverse;
        public KrMinimapControlSettings minimapControlSetting;

        /// <summary>What comes next stands last, after the version of the profile before it.</summary>
        private void Fields(KrRecordFields fields)
        {
            fields.Of(ref steeringModel);
            fields.Of(ref accelerationModel);
            fields.Of(ref speedModel);
            fields.Of(ref steeringSensitivity);
            fields.Of(ref sfxVolume);
            fields.Of(ref musicVolume);
            fields.Of(ref economyDuration);
            fields.Of(ref cargoTriggerIndicator);
            fields.Of(ref trafficDensity);
            fields.Of(ref cameraRoll);
            fields.Of(ref inputMode);
            fields.Of(ref cruiseControl);
            fields.Of(ref trafficViolations);
            fields.After(0.8f).Of(ref reminderNotificationShowings);
            fields.After(1.7f).Of(ref releaseBrakeToReverse);
            fields.After(2.5f).Of(ref minimapControlSetting);
        }

        public void WriteToBinary(BinaryWriter writer) => Fields(new(writer));

        public static GameSettingsData ReadBinary(BinaryReader reader, float profileVersion)
        {
            var data = new GameSettingsData();
            data.Fields(new(reader, profileVersion));
            return data;
        }
    }
}
