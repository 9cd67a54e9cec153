namespace Kr.Sound;

/// <summary>What a working part tells of itself in each physics step, for its sounds.</summary>
public partial class KrComponentSoundDataHodler
{
    public float soundState, soundVelocity, soundVelocityChange;

    /// <summary>The player moves the part.</summary>
    public bool soundInputPressed;

    private SoundEvent currentSoundEvents;

    /// <summary>Something happened; it is heard at the next processing.</summary>
    public void DispatchSoundEvent(SoundEvent soundEvent) => currentSoundEvents |= soundEvent;

    /// <summary>Called by the part once in each physics step.</summary>
    public void ProcessAudio()
    {
        soundInputPressed = false;
        currentSoundEvents = 0;
    }
}
