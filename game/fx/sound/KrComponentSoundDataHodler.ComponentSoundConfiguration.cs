namespace Kr.Sound;

public sealed partial class KrComponentSoundDataHodler
{
    public enum OutputValue { None = 0, State = 1, Velocity = 2, VelocityChange = 3, Force = 4 }

    /// <summary>One sound of a part: what starts it, and which value shapes it.</summary>
    public sealed class ComponentSoundConfiguration
    {
        /// <summary>Sounds once when something happens, otherwise all along.</summary>
        public bool isEventSound;

        public SoundEvent triggerEvent;
        public OutputValue output = OutputValue.State;
        public KrComponentSound? sound;
        public float outputMultiplier = 1;

        /// <summary>A lasting sound is heard only while this value lies in the range.</summary>
        public OutputValue limitOutput;

        public float playSoundFrom = 0.005f, playSoundTo = 0.995f;
        public bool requiresInput;
        public float outputVal;
    }
}
