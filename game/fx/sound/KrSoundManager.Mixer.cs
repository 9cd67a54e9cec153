namespace Kr.Sound;

// Volumes and tones of the groups, and how they follow the state of the game.
public partial class KrSoundManager
{
    /// <summary>Decibels of the machines and the world while the game is paused.</summary>
    private const float MUTE_VOLUME = -90;

    private const float VOLUME_FADE_IN_RATE = 5, VOLUME_FADE_OUT_RATE = 1;

    private static readonly SoundGroup
        master = new("Master"), effects = new("Effects", master), lasting = new("Lasting", effects), vehicle = new("Vehicle", lasting),
        environment = new("Environment", lasting), fx = new("Fx", effects), music = new("Music", master), ui = new("UI", master);

    // Glass and steel around the driver keep the high tones out; under water or in another state of mind most are gone.
    private static readonly SoundSnapshot
        noEq = new("noEq"),
        interior = new("interior", (vehicle, 0.45f), (fx, 0.3f), (environment, 0.15f)),
        lowPass = new("lowPass", (vehicle, 0.06f), (fx, 0.06f), (environment, 0.06f), (music, 0.2f));

    private static readonly SoundSnapshot[] blended = new SoundSnapshot[2];
    private static readonly float[] weights = new float[2];

    public float vehicleInteriorVolume = -5, fxInteriorVolume, environmentInteriorVolume = -9;

    private float userVehicleVolume, userFxVolume, userEnvironmentVolume;
    private bool useInteriorSnapshot, bypassInterior;

    /// <summary>The player hears the world from behind the panes of a cab.</summary>
    public bool IsInCab => useInteriorSnapshot && !bypassInterior;

    /// <summary>Settings from 0 to 10.</summary>
    public float MusicVolume { set => music.Decibels = ToDecibels(value); }

    public float SfxBusVolume { set => effects.Decibels = ToDecibels(value); }

    /// <summary>Volume of the machines in decibels.</summary>
    public float VehicleVolume { get => vehicle.Decibels; set => vehicle.Decibels = value; }

    public float FxVolume { get => fx.Decibels; set => fx.Decibels = value; }

    public float EnvironmentVolume { get => environment.Decibels; set => environment.Decibels = value; }

    public static SoundGroup GetMixerGroup(KrSoundType type)
    {
        switch (type)
        {
            case KrSoundType.Master: return master;
            case KrSoundType.Vehicle: return vehicle;
            case KrSoundType.Fx: return fx;
            case KrSoundType.Environment: return environment;
            case KrSoundType.UI: return ui;
            case KrSoundType.Music: return music;
            default:
                Log.Warning("Tried to get mixergroup for unknown sound type. Routing sound to master.");
                return master;
        }
    }

    /// <summary>Decibels of a setting from 0 (silent) to 10 (full).</summary>
    internal static float ToDecibels(float setting) =>
        (float)double.Lerp(SoundGroup.Silence, 0, Math.Clamp(1 - Math.Abs(Math.Pow(setting / 10.0 - 1, 3)), 0, 1));

    /// <summary>
    /// Engines, the world and music grow quieter for a moment, as they do in an ear that hears something loud.
    /// </summary>
    /// <param name="force">0 to 1.</param>
    public void GiveWay(float force)
    {
        const float Deepest = -9, MusicSeconds = 1;
        lasting.Decibels = MathF.Min(lasting.Decibels, Deepest * force);
        Music.DuckMusic(MusicSeconds * force);
    }

    /// <summary>Lets what has given way come back.</summary>
    private static void ComeBack()
    {
        const float Rate = 1.8f;
        lasting.Decibels = KrGlide.Lerp(lasting.Decibels, 0, Rate * Clock.UnscaledDelta);
    }

    private void ReadUserVolumes()
    {
        userVehicleVolume = VehicleVolume;
        userFxVolume = FxVolume;
        userEnvironmentVolume = EnvironmentVolume;
    }

    private void GamePauseFading(bool pause)
    {
        VehicleVolume = Fade(VehicleVolume, pause ? MUTE_VOLUME : useInteriorSnapshot ? vehicleInteriorVolume : userVehicleVolume);
        FxVolume = Fade(FxVolume, pause ? MUTE_VOLUME : useInteriorSnapshot ? fxInteriorVolume : userFxVolume);
        EnvironmentVolume = Fade(EnvironmentVolume,
            pause ? MUTE_VOLUME : useInteriorSnapshot ? environmentInteriorVolume : userEnvironmentVolume);
    }

    private static float Fade(float now, float target)
    {
        float rate = target - now < -0.01f ? VOLUME_FADE_OUT_RATE : VOLUME_FADE_IN_RATE;
        return float.Lerp(now, target, Math.Min(1, rate * Clock.UnscaledDelta));
    }

    private void OnInteriorCamera(KrMachineInteriorCameraArgs args)
    {
        useInteriorSnapshot = args.Activated && !args.IsOpenVehicle;
        ActivateIteriorSnapshot(useInteriorSnapshot);
    }

    private static void ActivateIteriorSnapshot(bool on) => Blend(noEq, interior, on ? 1 : 0);

    private void BypassInteriorSnapshot(bool bypass)
    {
        if (bypass == bypassInterior) return;
        ActivateIteriorSnapshot(!bypass && useInteriorSnapshot);
        bypassInterior = bypass;
    }

    /// <summary>0 leaves the tones as they are, 1 muffles everything.</summary>
    public void BlendLowPass(float crossfader) => Blend(useInteriorSnapshot ? interior : noEq, lowPass, crossfader);

    private static void Blend(SoundSnapshot from, SoundSnapshot to, float share)
    {
        blended[0] = from;
        blended[1] = to;
        weights[0] = 1 - share;
        weights[1] = share;
        SoundSnapshot.Blend(blended, weights);
    }
}
