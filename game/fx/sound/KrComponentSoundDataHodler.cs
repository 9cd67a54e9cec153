using Kr.Scene.Terrain;

namespace Kr.Sound;

/// <summary>What a working part tells of itself in each physics step, and which sounds it makes with that.</summary>
public sealed partial class KrComponentSoundDataHodler
{
    public List<ComponentSoundConfiguration> sounds = [];

    public float soundState, soundVelocity, soundVelocityChange;

    /// <summary>How hard the part works, or how much it moves: 0 to 1.</summary>
    public float soundForce;

    /// <summary>The player moves the part.</summary>
    public bool soundInputPressed;

    /// <summary>What lies under the part.</summary>
    public GroundType groundType;

    private SoundEvent currentSoundEvents;
    private Vector3 soundPosition;
    private bool positionSet;

    public Vector3 SoundPosition
    {
        set
        {
            soundPosition = value;
            positionSet = true;
        }
    }

    /// <summary>Something happened; it is heard at the next processing.</summary>
    public void DispatchSoundEvent(SoundEvent soundEvent) => currentSoundEvents |= soundEvent;

    /// <summary>Called by the part once in each physics step.</summary>
    public void ProcessAudio()
    {
        foreach (ComponentSoundConfiguration sound in sounds)
        {
            if (sound.isEventSound) TellOfEvent(sound);
            else if (!TellOfMotion(sound)) continue;
            if (positionSet && sound.sound) sound.sound.SetPosition(soundPosition);
        }
        soundInputPressed = false;
        currentSoundEvents = 0;
    }

    private void TellOfEvent(ComponentSoundConfiguration sound)
    {
        if ((sound.triggerEvent & currentSoundEvents) == 0) return;
        sound.outputVal = (sound.output == OutputValue.None ? 1 : MathF.Abs(Read(sound.output))) * sound.outputMultiplier;
        if (sound.sound) sound.sound.PlayOneShot(sound.outputVal);
    }

    /// <summary>False when the sound has nothing to do with what happens.</summary>
    private bool TellOfMotion(ComponentSoundConfiguration sound)
    {
        if (sound.requiresInput && !soundInputPressed || sound.output == OutputValue.None) return false;
        float gate = Read(sound.limitOutput);
        if (sound.limitOutput != OutputValue.None && !(gate >= sound.playSoundFrom && gate <= sound.playSoundTo)) return true;
        sound.outputVal = MathF.Abs(Read(sound.output)) * sound.outputMultiplier;
        if (sound.sound) sound.sound.PlayContinuous(sound.outputVal, groundType);
        return true;
    }

    private float Read(OutputValue value) => value switch
    {
        OutputValue.State => soundState,
        OutputValue.Velocity => soundVelocity,
        OutputValue.VelocityChange => soundVelocityChange,
        OutputValue.Force => soundForce,
        _ => 0,
    };
}
