namespace Kr.Sound;

/// <summary>
/// The engine as it is heard: loops recorded at fixed speeds, each idling along and pulling hard. The two speeds around the present one
/// are mixed, each pitched to the present one, and one crank drives them all: loops a little apart would swell and fade against each other.
/// </summary>
public sealed partial class KrMultisampledEngineSound : KrBehaviour
{
    /// <summary>One recorded speed.</summary>
    public readonly record struct rpmLoadSoundPair(int rpm, SoundClip? lowLoadClip, SoundClip? highLoadClip);

    /// <summary>The smoothing values of this class stand for fiftieths of a second.</summary>
    private const float ChangeRate = 50;

    /// <summary>Seconds that a governor takes for most of its answer.</summary>
    private const float GovernorTime = 0.9f;

    /// <summary>Volume of an engine that is held back, and shares of a second in which the throttle opens and closes.</summary>
    private const float HeldBack = 0.45f, ThrottleRate = 28;

    public float overallVolume = 1, rpmLerpRatio = 1, torqueLerpRatio = 1;

    /// <summary>Greatest change of the heard engine speed in a fiftieth of a second, in revolutions per minute.</summary>
    public float rpmChangeRate = 10;

    [Unused] public bool useRpmChangerate;

    /// <summary>Bends the speed by a power, up to <see cref="powerMaxRpm"/>.</summary>
    [Unused] public bool useRpmPower;

    public float rpmPower = 1, powerMaxRpm = 1200;

    /// <summary>Share of its speed that a sudden full load takes from the engine, until the governor has given it more fuel.</summary>
    public float sag;

    /// <summary>Share of its speed by which a hard-pressed engine strays, since no stroke is like the last.</summary>
    public float stray;

    /// <summary>No power is asked for at the moment, since a gear is being changed.</summary>
    public bool isHeldBack;

    public SoundClip? idleClip;

    /// <summary>Loops by rising speed, all between the idle and the highest speed.</summary>
    public rpmLoadSoundPair[] engineSoundClips = [];

    // Those numbered 1 hold the lower speed of the pair, those numbered 2 the upper.
    public KrDummyLoopAudioSource lowLoadAudio1 = null!, lowLoadAudio2 = null!, highLoadAudio1 = null!, highLoadAudio2 = null!,
        idleAudioSource = null!;

    public float idleRpm = 600, maxRpm = 2200, maxTorque = 12234;
    public float currentRpm, currentTorque;

    /// <summary>Share of its power that the engine was last asked for.</summary>
    public float currentLoad;

    /// <summary>The torque for which the governor has set the fuel.</summary>
    private float governedTorque;

    private float power = 1;

    private static readonly FastRandom rnd = new();

    private readonly SoundRhythm crank = new();

    /// <summary>Where the speed strays to, where it is on its way there, and until when.</summary>
    private float strayTarget, strayed;
    private double nextStray;

    /// <summary>Index of the lower speed in use; -1 below the first.</summary>
    private int lastIndex = -1;

    /// <summary>Plays on with the values as they stand, for whoever tunes a sound.</summary>
    public bool playDebugRpmSine
    {
        get;
        set
        {
            field = value;
            if (value) RegisterForUpdate(KrSoundManager.Instance);
            else UnregisterFromUpdate();
        }
    }

    public override void Init()
    {
        if (idleClip) idleAudioSource.Clip = idleClip;
        foreach (KrDummyLoopAudioSource loop in new[] { lowLoadAudio1, lowLoadAudio2, highLoadAudio1, highLoadAudio2, idleAudioSource })
        {
            loop.isPlayerVehicleEngineSound = true;
            loop.rhythm = crank;
        }
    }

    public override void OnUpdate() => PlaySound(currentRpm, currentLoad, currentTorque);

    /// <summary>Called in each physics step while the engine runs.</summary>
    public void PlaySound(float rpm, float load, float torque)
    {
        if (engineSoundClips.Length == 0) return;
        currentLoad = load;
        Smooth(rpm, torque);
        Stray();
        int last = engineSoundClips.Length - 1;
        if (currentRpm <= engineSoundClips[0].rpm) PlayBelow();
        else if (currentRpm > engineSoundClips[last].rpm) PlayAbove(engineSoundClips[last]);
        else PlayBetween();
    }

    private void Smooth(float rpm, float torque)
    {
        float target = Math.Clamp(rpm, idleRpm, maxRpm), rate = ChangeRate * Clock.Step;
        if (useRpmPower) target = idleRpm + MathF.Pow(KrMath.InverseLerp(idleRpm, powerMaxRpm, target), rpmPower) * (maxRpm - idleRpm);
        target = MathF.Max(idleRpm, target * (1 - sag * (currentTorque - governedTorque) / maxTorque));
        if (useRpmChangerate) currentRpm += Math.Clamp(target - currentRpm, -rate * rpmChangeRate, rate * rpmChangeRate);
        else currentRpm = float.Lerp(currentRpm, target, Math.Clamp(rate * rpmLerpRatio, 0, 1));
        currentTorque = float.Lerp(currentTorque, Math.Clamp(torque, 0, maxTorque), Math.Clamp(rate * torqueLerpRatio, 0, 1));
        power = KrGlide.Lerp(power, isHeldBack ? HeldBack : 1, ThrottleRate * Clock.Step);
        governedTorque = float.Lerp(governedTorque, currentTorque, Math.Clamp(Clock.Step / GovernorTime, 0, 1));
    }

    private void Stray()
    {
        const float Rate = 9, Shortest = 0.06f, Longest = 0.5f;
        if (Clock.Now > nextStray)
        {
            nextStray = Clock.Now + rnd.Between(Shortest, Longest);
            strayTarget = stray * Pull * rnd.Between(-1, 1);
        }
        strayed = KrGlide.Lerp(strayed, strayTarget, Rate * Clock.Step);
    }

    private static float Ease(float x) => 1 - (1 - x) * (1 - x);

    private float Pull => KrMath.InverseLerp(0, maxTorque, currentTorque);

    private void PlayBelow()
    {
        rpmLoadSoundPair first = engineSoundClips[0];
        if (lastIndex != -1) SwapSources(-1);
        lowLoadAudio2.Clip = first.lowLoadClip;
        highLoadAudio2.Clip = first.highLoadClip;
        float e = (first.rpm - currentRpm) / (first.rpm - idleRpm), pull = Pull * Pull;
        Set(idleAudioSource, Ease(e), idleRpm);
        SetPair(lowLoadAudio2, highLoadAudio2, Ease(1 - e), pull, first.rpm);
    }

    private void PlayAbove(in rpmLoadSoundPair last)
    {
        lowLoadAudio1.Clip = last.lowLoadClip;
        lowLoadAudio2.Clip = last.lowLoadClip;
        highLoadAudio1.Clip = last.highLoadClip;
        highLoadAudio2.Clip = last.highLoadClip;
        float e = (maxRpm - currentRpm) / (maxRpm - last.rpm);
        SetPair(lowLoadAudio2, highLoadAudio2, 1, Pull * Pull, last.rpm);
    }

    private void PlayBetween()
    {
        int i = 0;
        while (currentRpm > engineSoundClips[i + 1].rpm) i++;
        rpmLoadSoundPair lower = engineSoundClips[i], upper = engineSoundClips[i + 1];
        if (i != lastIndex) SwapSources(i);
        lowLoadAudio1.Clip = lower.lowLoadClip;
        lowLoadAudio2.Clip = upper.lowLoadClip;
        highLoadAudio1.Clip = lower.highLoadClip;
        highLoadAudio2.Clip = upper.highLoadClip;
        float e = (upper.rpm - currentRpm) / (upper.rpm - lower.rpm);
        SetPair(lowLoadAudio1, highLoadAudio1, Ease(e), Pull, lower.rpm);
        SetPair(lowLoadAudio2, highLoadAudio2, Ease(1 - e), Pull, upper.rpm);
    }

    /// <summary>A loop that goes on into the next pair of speeds keeps playing, in its other role.</summary>
    private void SwapSources(int index)
    {
        (lowLoadAudio1, lowLoadAudio2) = (lowLoadAudio2, lowLoadAudio1);
        (highLoadAudio1, highLoadAudio2) = (highLoadAudio2, highLoadAudio1);
        lastIndex = index;
    }

    /// <param name="rpm">Speed at which the loops were recorded.</param>
    private void SetPair(KrDummyLoopAudioSource low, KrDummyLoopAudioSource high, float share, float pull, float rpm)
    {
        Set(low, share * Ease(1 - pull), rpm);
        Set(high, share * Ease(pull), rpm);
    }

    private void Set(KrDummyLoopAudioSource loop, float volume, float rpm)
    {
        // Two turns of the crank fire every cylinder once.
        const float SecondsOfTwoTurns = 120;
        loop.volume = overallVolume * power * volume;
        loop.pitch = currentRpm / rpm * (1 + strayed);
        loop.bar = SecondsOfTwoTurns / rpm;
        loop.Play();
    }
}
