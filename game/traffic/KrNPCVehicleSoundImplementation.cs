using Kr.Sound;

namespace Kr.TrafficSystem;

/// <summary>What is heard of a car: an engine that changes gear as it gains speed, its horn, and now and then a radio.</summary>
public sealed class KrNPCVehicleSoundImplementation
{
    private const int Gears = 6;

    /// <summary>Speed for each gear at which the engine turns fastest.</summary>
    private const float SpeedOfAGear = 6;

    /// <summary>Share of the highest engine speed below which the driver shifts down.</summary>
    private const float ShiftsDown = 0.3f;

    private static readonly FastRandom rnd = new();

    public SoundClip? engineSound, radioSound;
    public SoundClip?[] horns = [];

    /// <summary>Factor on the pitch of its horn.</summary>
    public float hornPitch = 1;

    public float minPitch = 0.8f, maxPitch = 1.2f, minVolume = 0.6f, maxVolume = 1;

    /// <summary>Metres per second at which the engine is loudest.</summary>
    public float maxSpeed = 33;

    private TrafficSystemVehicle vehicle = null!;
    private SoundSource? engineSource, radioSource;
    private float currentRpm = 1;
    private bool hornPlaying, enabled;

    public int CurrentGear { get; private set; } = 1;

    /// <summary>Cars before the camera are louder than those behind it.</summary>
    public float CameraDotFactor { get; set; }

    public void Init(TrafficSystemVehicle owner) => vehicle = owner;

    public void Enable(bool enable)
    {
        if (enable == enabled || !KrSoundManager.Instance) return;
        enabled = enable;
        if (enable)
        {
            if (!engineSource && engineSound) engineSource = Begin(engineSound);
            if (!radioSource && radioSound && rnd.Next(10) <= 1) radioSource = Begin(radioSound);
            return;
        }
        KrSoundManager.Instance.RecycleAudioSource(engineSource);
        KrSoundManager.Instance.RecycleAudioSource(radioSource);
        engineSource = null;
        radioSource = null;
    }

    /// <summary>One hoot at a time.</summary>
    public void Horn()
    {
        if (!enabled || hornPlaying || horns.Length == 0) return;
        SoundClip? clip = horns[rnd.Next(horns.Length)];
        if (!clip) return;
        hornPlaying = true;
        KrSoundManager sounds = KrSoundManager.Instance;
        sounds.PlayOnce(clip, vehicle.Transform.Position, KrSoundType.Environment, sounds.npcVehicleVolume, hornPitch,
            reach: sounds.npcVehicleRolloffDistance, donePlayingCallback: DoneHorn);
    }

    public void DoFixedUpdate(float currentSpeed, float fixedDeltaTime)
    {
        if (!engineSource) return;
        float target = currentSpeed / (CurrentGear * SpeedOfAGear);
        currentRpm = float.Lerp(currentRpm, target, Math.Clamp(fixedDeltaTime, 0, 1));
        if (currentRpm > 1 && CurrentGear < Gears) CurrentGear++;
        if (target < ShiftsDown && CurrentGear >= 2) CurrentGear--;
        engineSource.Pitch = float.Lerp(minPitch, maxPitch, Math.Clamp(currentRpm, 0, 1));
        engineSource.Volume = float.Lerp(minVolume, maxVolume, KrMath.InverseLerp(0, maxSpeed, currentSpeed))
            * KrSoundManager.Instance.npcVehicleVolume * CameraDotFactor;
    }

    private void DoneHorn() => hornPlaying = false;

    private SoundSource Begin(SoundClip loop)
    {
        KrSoundManager sounds = KrSoundManager.Instance;
        SoundSource source = sounds.GetAudioSource(vehicle.Object, Vector3.Zero);
        KrSoundManager.SetUp(source, loop, KrSoundType.Environment, sounds.npcVehicleRolloffDistance);
        source.Loops = true;
        source.Volume = sounds.npcVehicleVolume;
        source.Pitch = 1;
        source.Doppler = 0.5f;
        source.Play();
        return source;
    }
}
