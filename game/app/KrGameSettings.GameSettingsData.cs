using static Kr.FileSystem.KrBuiltinTypeSerializer;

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

        public void WriteToBinary(BinaryWriter writer)
        {
            WriteInt32(writer, (int)steeringModel);
            WriteInt32(writer, (int)accelerationModel);
            WriteInt32(writer, (int)speedModel);
            WriteInt32(writer, steeringSensitivity);
            WriteInt32(writer, sfxVolume);
            WriteInt32(writer, musicVolume);
            WriteInt32(writer, (int)economyDuration);
            WriteBoolean(writer, cargoTriggerIndicator);
            WriteInt32(writer, (int)trafficDensity);
            WriteBoolean(writer, cameraRoll);
            WriteInt32(writer, (int)inputMode);
            WriteBoolean(writer, cruiseControl);
            WriteBoolean(writer, trafficViolations);
            WriteInt32(writer, (int)reminderNotificationShowings);
            WriteBoolean(writer, releaseBrakeToReverse);
            WriteInt32(writer, (int)minimapControlSetting);
        }

        public static GameSettingsData ReadBinary(BinaryReader reader, float profileVersion)
        {
            var data = new GameSettingsData
            {
                steeringModel = (KrSteeringModel)ReadInt32(reader),
                accelerationModel = (KrAccelerationModel)ReadInt32(reader),
                speedModel = (KrSpeedModel)ReadInt32(reader),
                steeringSensitivity = ReadInt32(reader),
                sfxVolume = ReadInt32(reader),
                musicVolume = ReadInt32(reader),
                economyDuration = (KrEconomyDuration)ReadInt32(reader),
                cargoTriggerIndicator = ReadBoolean(reader),
                trafficDensity = (KrTrafficDensity)ReadInt32(reader),
                cameraRoll = ReadBoolean(reader),
                inputMode = (KrMachineInputMode)ReadInt32(reader),
                cruiseControl = ReadBoolean(reader),
                trafficViolations = ReadBoolean(reader),
            };
            if (profileVersion > 0.8f) data.reminderNotificationShowings = (KrRepetitionSettings)ReadInt32(reader);
            if (profileVersion > 1.7f) data.releaseBrakeToReverse = ReadBoolean(reader);
            if (profileVersion > 2.5f) data.minimapControlSetting = (KrMinimapControlSettings)ReadInt32(reader);
            return data;
        }
    }
}
