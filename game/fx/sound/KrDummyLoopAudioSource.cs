namespace Kr.Sound;

/// <summary>A loop that borrows a source only while somebody asks for it again and again.</summary>
public sealed class KrDummyLoopAudioSource : KrBehaviour
{
    private const float Inaudible = 0.01f, LowestPitch = 0.1f, HighestPitch = 10;

    private static readonly FastRandom rnd = new();

    /// <summary>Seconds without a request after which the source goes back.</summary>
    public float returnInactiveSourceTime = 0.2f;

    public SoundGroup? mixerGroup;
    public float minDistance = 1, maxDistance = 200, spatialBlend = 1;
    public RollOff rolloffMode = RollOff.Custom;

    /// <summary>The loop is heard like the engine of the player's machine.</summary>
    public bool isPlayerVehicleEngineSound;

    /// <summary>Loops with the same rhythm are kept in step.</summary>
    public SoundRhythm? rhythm;

    private SoundSource? source;
    private SoundClip? clip;
    private double lastPlayTime;
    private float vol = 1, pit = 1, doppler = 0.3f, barLength = 1;
    private bool lop = true;

    [Unused] public bool hasSource => source;

    public SoundClip? Clip
    {
        get => clip;
        set
        {
            if (ReferenceEquals(clip, value)) return;
            clip = value;
            if (!source) return;
            source.Clip = value;
            Begin(source);
        }
    }

    public float volume
    {
        get => vol;
        set
        {
            vol = value;
            if (source) source.Volume = value;
        }
    }

    public float pitch
    {
        get => pit;
        set
        {
            if (source && IsStrange(value) && !IsStrange(pit)) Log.Info("This is a damn high pitch", Object);
            pit = value;
            if (source) source.Pitch = value;
        }
    }

    /// <summary>Seconds of the clip after which its rhythm begins anew.</summary>
    public float bar
    {
        get => barLength;
        set
        {
            barLength = value;
            if (source) source.Bar = value;
        }
    }

    public float dopplerLevel
    {
        get => doppler;
        set
        {
            doppler = value;
            if (source) source.Doppler = value;
        }
    }

    public bool loop
    {
        get => lop;
        set
        {
            lop = value;
            if (source) source.Loops = value;
        }
    }

    /// <summary>Asks for the loop to go on; needed at least every 0.2 s.</summary>
    public void Play()
    {
        if (vol <= Inaudible || !KrSoundManager.Instance) return;
        lastPlayTime = Clock.UnscaledNow;
        if (source)
        {
            if (!source.IsPlaying) source.Play();
            return;
        }
        if (!clip) return;
        source = Borrow();
        Begin(source);
        RegisterForUpdate(KrSoundManager.Instance);
    }

    public void Stop()
    {
        if (source && KrSoundManager.Instance) KrSoundManager.Instance.RecycleAudioSource(source);
        source = null;
    }

    [Unused] public void Pause() => Stop();

    public override void OnUpdate()
    {
        if (Clock.UnscaledNow - lastPlayTime <= returnInactiveSourceTime) return;
        Stop();
        UnregisterFromUpdate();
    }

    /// <summary>Something is wrong with whoever asks for such a pitch.</summary>
    private static bool IsStrange(float pitch) => pitch is < LowestPitch or > HighestPitch;

    private SoundSource Borrow()
    {
        KrSoundManager manager = KrSoundManager.Instance;
        SoundSource lent = manager.GetAudioSource(Object, Vector3.Zero);
        lent.Clip = clip;
        lent.Group = mixerGroup;
        lent.Volume = vol;
        lent.Pitch = pit;
        lent.Loops = lop;
        lent.Rhythm = rhythm;
        lent.Bar = barLength;
        lent.Doppler = doppler;
        lent.MinDistance = minDistance;
        lent.MaxDistance = maxDistance;
        lent.InWorld = spatialBlend;
        lent.RollOff = rolloffMode;
        lent.RollOffCurve = isPlayerVehicleEngineSound
            ? manager.PlayerVehicleRolloffCurve
            : KrSoundManager.AttenuatedLogarithmicRolloffCurve;
        return lent;
    }

    /// <summary>Loops of the same kind must not sound in step.</summary>
    private void Begin(SoundSource lent)
    {
        if (!clip) return;
        lent.Position = rnd.Next(Math.Max(1, clip.SampleCount - 1));
        lent.Play();
    }

    protected override void OnDestroy()
    {
        Stop();
        base.OnDestroy();
    }
}
