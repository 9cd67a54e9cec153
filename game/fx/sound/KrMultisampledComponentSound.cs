using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Kr.Sound;

/// <summary>
/// A sound that begins, goes on while the part works, and ends: each with a clip of its own, if need be by the kind of ground.
/// </summary>
public sealed class KrMultisampledComponentSound : KrComponentSound
{
    /// <summary>Clips for one kind of ground.</summary>
    public record GroundTypeSound(GroundType groundType, SoundClip? introClip, SoundClip? mainClip, SoundClip? outroClip);

    public bool useGroundTypes, useDoppler = true, usePosition;

    /// <summary>Seconds for which the sound goes on when nobody asks for it any more.</summary>
    public float stopDelayAfterLossOfInput;

    public SoundClip? introClip, mainClip, outroClip;
    public GroundTypeSound[] groundTypeSounds = [];
    public bool loopMain;

    /// <summary>The sound fades in where there is no intro, and out while the end is heard.</summary>
    public bool fade;

    public float fadeTime = 0.2f;
    public float minPitch = 0.8f, maxPitch = 1, minVolume = 0.8f, maxVolume = 1;

    /// <summary>Share by which each time may be higher or lower than the others.</summary>
    public float unrest;

    /// <summary>Curves that take the place of the plain ranges.</summary>
    public Curve? volumeCurve, pitchCurve;

    private static readonly FastRandom rnd = new();

    private SoundSource? audioSource;
    private GroundType currentGroundType;
    private double lastPlayTime;
    private float volume, pitch = 1, ownPitch = 1;

    private AudioState audioState;
    private float fadeValue;

    [Unused] public float CurrentVolume => audioSource ? audioSource.Volume : 0;

    [Unused] public float CurrentPitch => audioSource ? audioSource.Pitch : 0;

    /// <summary>The last value lay outside its range.</summary>
    public bool VolumeCapped { get; private set; }

    public bool PitchCapped { get; private set; }

    [Unused] public bool IsPlaying => audioState != AudioState.Off;

    public override void PlayContinuous(float audioFactor, GroundType groundType)
    {
        lastPlayTime = Clock.Now;
        currentGroundType = groundType;
        if (audioState is AudioState.Off or AudioState.FadeOut or AudioState.Outro) SetAudioState(AudioState.Intro);
        base.PlayContinuous(audioFactor, groundType);
    }

    public override void PlayOneShot(float audioFactor)
    {
        base.PlayOneShot(audioFactor);
        if (audioState != AudioState.Off) SetAudioState(AudioState.Off);
        SetAudioState(AudioState.Intro);
    }

    public override void StopOneShot() => SetAudioState(AudioState.Outro);

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if ((machineState & newState) == 0) SetAudioState(AudioState.Off);
    }

    public override void SetPosition(Vector3 soundPosition)
    {
        if (usePosition && audioSource) audioSource.Transform.Position = soundPosition;
    }

    public override void OnSelfDestruct() => Return(ref audioSource);

    protected override void UpdateAudioSource()
    {
        if (audioState == AudioState.Off) return;
        UpdateState();
        if (playWasTriggered) Shape();
        if (!audioSource) return;
        audioSource.Volume = volume * (fade ? fadeValue : 1);
        audioSource.Pitch = pitch * ownPitch;
    }

    private void Shape()
    {
        float wantedVolume = volumeCurve?.Evaluate(currentAudioFactor)
            ?? float.Lerp(minVolume, maxVolume, Math.Clamp(currentAudioFactor, 0, 1));
        float wantedPitch = pitchCurve?.Evaluate(currentAudioFactor)
            ?? float.Lerp(minPitch, maxPitch, Math.Clamp(currentAudioFactor, 0, 1));
        volume = Math.Clamp(wantedVolume, minVolume, maxVolume);
        pitch = Math.Clamp(wantedPitch, minPitch, maxPitch);
        VolumeCapped = volume != wantedVolume;
        PitchCapped = pitch != wantedPitch;
    }

    // From beginning to end of the sound.

    public enum AudioState { Off = 0, Intro = 1, FadeIn = 2, Main = 3, FadeOut = 4, Outro = 5 }

    private void SetAudioState(AudioState state)
    {
        audioState = state;
        switch (state)
        {
            case AudioState.Off:
                Return(ref audioSource);
                oneShotPlay = false;
                break;
            case AudioState.Intro:
                if (Begin(Choose(static s => s.introClip, introClip), loops: false)) fadeValue = 1;
                else SetAudioState(fade ? AudioState.FadeIn : AudioState.Main);
                break;
            case AudioState.FadeIn:
            case AudioState.Main:
                EnterMain(state);
                break;
            case AudioState.Outro:
                if (Begin(Choose(static s => s.outroClip, outroClip), loops: false) && !fade) break;
                SetAudioState(fade ? AudioState.FadeOut : AudioState.Off);
                break;
        }
    }

    private void EnterMain(AudioState state)
    {
        SoundClip? main = Choose(static s => s.mainClip, mainClip);
        if (!main)
        {
            SetAudioState(AudioState.Outro);
            return;
        }
        if (state == AudioState.Main) fadeValue = 1;
        if (!(audioSource && audioSource.Clip == main && audioSource.IsPlaying)) Begin(main, loopMain);
    }

    private bool Begin(SoundClip? clip, bool loops)
    {
        if (!clip || !KrSoundManager.Instance) return false;
        ownPitch = 1 + rnd.Between(-unrest, unrest);
        SetupAudiosource(ref audioSource, clip);
        audioSource!.Doppler = useDoppler ? 0.3f : 0;
        audioSource.Loops = loops;
        // Nobody wants to hear the same stones each time.
        if (loops) audioSource.Position = rnd.Next(Math.Max(1, clip.SampleCount));
        audioSource.Play();
        return true;
    }

    private SoundClip? Choose(Func<GroundTypeSound, SoundClip?> clipOf, SoundClip? plain)
    {
        if (!useGroundTypes) return plain;
        foreach (GroundTypeSound sound in groundTypeSounds) if (sound.groundType == currentGroundType) return clipOf(sound);
        return null;
    }

    private bool HasEnded => !audioSource || !audioSource.IsPlaying;

    private bool IsNearEnd => HasEnded || audioSource!.Position > 0.95f * audioSource.Clip!.SampleCount;

    private void UpdateState()
    {
        bool sounds = audioState is AudioState.Intro or AudioState.FadeIn or AudioState.Main;
        if (sounds && !oneShotPlay && !playWasTriggered && Clock.Now > lastPlayTime + stopDelayAfterLossOfInput)
        {
            SetAudioState(AudioState.Outro);
            return;
        }
        float fadeStep = Clock.Step / Math.Max(fadeTime, 1e-3f);
        switch (audioState)
        {
            case AudioState.Intro when IsNearEnd: SetAudioState(AudioState.Main); break;
            case AudioState.FadeIn when fadeValue < 1: fadeValue += fadeStep; break;
            case AudioState.FadeIn: SetAudioState(AudioState.Main); break;
            case AudioState.Main when HasEnded: SetAudioState(AudioState.Outro); break;
            case AudioState.FadeOut when fadeValue > 0: fadeValue -= fadeStep; break;
            case AudioState.FadeOut: SetAudioState(AudioState.Off); break;
            case AudioState.Outro when HasEnded: SetAudioState(AudioState.Off); break;
        }
    }
}
