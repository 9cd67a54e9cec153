/*
 * Gathers the requests that reach a machine's sound within a physics step and turns them into one
 * factor. PlayContinuous and PlayOneShot only note the request; FixedUpdateComponent then lets the
 * derived class act on it in UpdateAudioSource and clears the sum for the next step. Derived
 * classes borrow and return their sources through SetupAudiosource and Return.
 */
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Kr.Sound;

/// <summary>A sound that the parts of a machine make together: their requests of a physics step become one factor.</summary>
public abstract class KrComponentSound : KrMachineComponent
{
    /// <summary>What several requests in one step add up to.</summary>
    public enum HandleMultipleUpdates { None = 0, Add = 1, Average = 2, ExtremeValue = 3 }

    public KrSoundType soundType = KrSoundType.Vehicle;
    public HandleMultipleUpdates handleMultipleUpdates = HandleMultipleUpdates.ExtremeValue;

    protected bool playWasTriggered, oneShotPlay;
    protected float currentAudioFactor;
    private int audioFactorUpdates;

    protected KrComponentSound() => componentOrder = 64900;

    public abstract void SetPosition(Vector3 soundPosition);

    protected abstract void UpdateAudioSource();

    public virtual void PlayContinuous(float audioFactor, GroundType groundType)
    {
        UpdateAudioFactor(audioFactor);
        playWasTriggered = true;
    }

    public virtual void PlayOneShot(float audioFactor)
    {
        UpdateAudioFactor(audioFactor);
        // Only playWasTriggered is cleared after the step; oneShotPlay is left to the derived
        // class.
        playWasTriggered = oneShotPlay = true;
    }

    [Unused] public virtual void StopOneShot() { }

    public override void FixedUpdateComponent()
    {
        // Requests of 0.2 and 0.6 have been summed to 0.8 and become 0.4 here.
        if (playWasTriggered && handleMultipleUpdates == HandleMultipleUpdates.Average && audioFactorUpdates > 1)
            currentAudioFactor /= audioFactorUpdates;
        // Must run before the resets below, or it would find factor 0 and no request.
        UpdateAudioSource();
        currentAudioFactor = 0;
        audioFactorUpdates = 0;
        playWasTriggered = false;
    }

    private void UpdateAudioFactor(float audioFactor)
    {
        switch (handleMultipleUpdates)
        {
            case HandleMultipleUpdates.Add: currentAudioFactor += audioFactor; break;
            case HandleMultipleUpdates.Average:
                currentAudioFactor += audioFactor;
                audioFactorUpdates++;
                break;
            case HandleMultipleUpdates.ExtremeValue:
                // Compares sizes but keeps the sign: 0.3 and then -0.5 give -0.5.
                if (MathF.Abs(audioFactor) > MathF.Abs(currentAudioFactor)) currentAudioFactor = audioFactor;
                break;
            // Without a rule the last request wins.
            default: currentAudioFactor = audioFactor; break;
        }
    }

    /// <summary>Borrows a source when there is none yet, and gives it the clip.</summary>
    protected void SetupAudiosource(ref SoundSource? source, SoundClip? clip)
    {
        if (!source) source = KrSoundManager.Instance.GetAudioSource(Object, Vector3.Zero);
        KrSoundManager.SetUp(source, clip, soundType);
    }

    protected static void Return(ref SoundSource? source)
    {
        // The manager may be gone already; then only the reference is dropped.
        if (source && KrSoundManager.Instance) KrSoundManager.Instance.RecycleAudioSource(source);
        source = null;
    }
}
