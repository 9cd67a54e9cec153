namespace Kr.Sound;

// From beginning to end of the sound.
public sealed partial class KrMultisampledComponentSound
{
    public enum AudioState { Off = 0, Intro = 1, FadeIn = 2, Main = 3, FadeOut = 4, Outro = 5 }

    private AudioState audioState;
    private float fadeValue;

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
        SetupAudiosource(ref audioSource, clip);
        audioSource!.Doppler = useDoppler ? 0.3f : 0;
        audioSource.Loops = loops;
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
