/*
 * Lends sound sources and takes them back, so that they are reused instead of made anew.
 * GetAudioSource takes one from the stack or creates it; RecycleAudioSource silences it, resets it
 * and puts it back inactive. The borrower must drop its reference on return, since the same source
 * may go to somebody else next.
 */
namespace Kr.Sound;

/// <summary>Sources that are lent out and come back. It grows with the demand.</summary>
public sealed class KrAudioSourcePool(SceneObject audioPoolParent)
{
    private readonly Stack<SoundSource> audioSourcePool = [];

    public SoundSource GetAudioSource(SceneObject? parent, Vector3 position)
    {
        SoundSource? source = null;
        while (!source && audioSourcePool.Count > 0) source = audioSourcePool.Pop();
        if (!source)
        {
            source = new SceneObject("Audio source", audioPoolParent).Add<SoundSource>();
            Reset(source);
        }
        source.Object.SetActive(true);
        source.Transform.SetParent((parent ? parent : audioPoolParent).Transform, keepWorld: false);
        // Zero means the place of the parent, not the origin of the world; other positions are in
        // world space.
        if (position == Vector3.Zero) source.Transform.LocalPosition = Vector3.Zero;
        else source.Transform.Position = position;
        return source;
    }

    /// <summary>Whoever keeps a source returns it; one that is gone is forgotten.</summary>
    public void RecycleAudioSource(SoundSource? source)
    {
        if (!source) return;
        source.Stop();
        source.Clip = null;
        source.Transform.SetParentAndReset(audioPoolParent.Transform);
        Reset(source);
        source.Object.SetActive(false);
        audioSourcePool.Push(source);
    }

    /// <summary>
    /// New and returned sources pass through here, so a borrower finds volume 0 and need not undo
    /// these settings of the one before.
    /// </summary>
    private static void Reset(SoundSource source)
    {
        source.Volume = 0;
        source.Pitch = 1;
        source.Priority = 128;
        source.Pan = 0;
        source.InWorld = 1;
        source.Loops = false;
        source.Rhythm = null;
        source.RollOff = RollOff.Logarithmic;
        source.RollOffCurve = null;
        source.MinDistance = 1;
        source.MaxDistance = 500;
        source.Doppler = 1;
        source.Group = KrSoundManager.GetMixerGroup(KrSoundType.Master);
    }
}
