using Kr.Sound;

namespace Kr.MachineSystem;

// What a template sets. Speeds are metres per second, forces newtons.
public partial class KrVehicleAudio
{
    public readonly Engine engine = new();
    public readonly EngineExtras engineExtras = new();
    public readonly Wheels wheels = new();
    public readonly Impacts impacts = new();
    public readonly Drags drags = new();
    public readonly Wind wind = new();
    public readonly Brake brake = new();

    public sealed class Engine
    {
        [Unused] public bool mute;
        public KrMultisampledEngineSound? multisampledEngine;
        public float idleRpm = 600, maxRpm = 2200, maxTorque = 1700;

        /// <summary>The engine never sounds faster than this in reverse.</summary>
        public float clampReverseRpm = 2200;

        public SoundClip? startEngine, stopEngine, shiftUp, shiftDown;

        /// <summary>The first gear goes in without a sound.</summary>
        public bool skipFirstShift;

        public float loadChangeRate = 3, shiftVolume = 0.2f;

        /// <summary>Seconds for which the engine is held back while a gear is changed with a sound.</summary>
        public float shiftPause = 0.2f;

        public KrDummyLoopAudioSource? reverseBeepAudioSource;
        public float reverseBeepVolume = 0.2f;
        public SoundClip? horn;
        public float hornVolume = 0.2f;
        public Transform? hornPosition;
    }

    public sealed class EngineExtras
    {
        public KrDummyLoopAudioSource? turboAudioSource;
        public float turboMinRpm = 3500, turboMaxRpm = 5500, turboMinPitch = 0.8f, turboMaxPitch = 1.5f, turboMaxVolume = 1,
            turboRatioChangeRate = 8;
        public KrDummyLoopAudioSource? coolingFanSource;
        public float coolingFanVolume;
    }

    public sealed class Wheels
    {
        public bool hasTracks;
        public KrDummyLoopAudioSource? skidAudioSource;
        public float skidMinSlip = 2, skidMaxSlip = 7, skidMinPitch = 0.9f, skidMaxPitch = 0.8f, skidMaxVolume = 0.75f,
            skidIntensity = 0.5f, skidRatioChangeRate = 10;

        /// <summary>Heard in turn.</summary>
        public SoundClip?[] bumpAudioClips = [];

        /// <summary>Newtons by which the load of a wheel rises within a step, for one that carries a tonne at rest.</summary>
        public float bumpMinForceDelta = 2000, bumpMaxForceDelta = 18000, bumpMinVolume = 0.2f, bumpMaxVolume = 0.6f,
            bumpRandomPitch = 0.2f;

        /// <summary>Seconds between two bumps of a machine.</summary>
        public float bumpMinInterval = 0.13f;

        public KrDummyLoopAudioSource? tracksSquealSource;
        public float tracksSquealCutoutSpeed = 0.1f, tracksSquealMinVolume = 0.1f, tracksSquealMaxVolume = 0.2f,
            tracksSquealMinPitch = 0.7f, tracksSquealMaxPitch = 1;
        public SoundClip?[] tracksClacksHard = [];
        public float tracksClacksMinVolume = 0.1f, tracksClacksMaxVolume = 0.4f, tracksClacksMinPitch = 0.96f, tracksClacksMaxPitch = 1.04f;

        /// <summary>Clacks of the track in a second, for each metre per second.</summary>
        public float tracksClacksPerSecondPerKMh = 1;

        public float tracksMinSpeed = 2, tracksMaxSpeed = 5;
    }

    public sealed class Impacts
    {
        public SoundClip?[] softImpactClips = [], mediumImpactClips = [], hardImpactClips = [];
        public KrSoundType soundType = KrSoundType.Fx;
        public float minSpeed = 0.1f, maxSpeed = 10, minPitch = 0.3f, maxPitch = 0.6f, randomPitch = 0.2f, minVolume = 0.7f, maxVolume = 1,
            randomVolume = 0.2f;

        /// <summary>What comes back from walls.</summary>
        public SoundClip?[] echoClips = [];

        /// <summary>What breaks off and comes down after a hard impact.</summary>
        public SoundClip?[] rubbleClips = [];

        /// <summary>Share of the hardest impact from which on walls send it back.</summary>
        public float echoMinHardness = 0.35f;

        /// <summary>Seconds after an impact in which the body jolts on, and the share of its volume with which that is heard.</summary>
        public float joltTime = 0.8f, joltVolume = 0.4f;

        /// <summary>Times the speed of the impact, above which it is another one.</summary>
        public float joltSpeed = 1.5f;
    }

    public sealed class Drags
    {
        public KrDummyLoopAudioSource? hardDragAudioSource, softDragAudioSource;
        public float cutoutSpeed = 0.01f, minSpeed = 2, maxSpeed = 20, minPitch = 0.6f, maxPitch = 0.8f, minVolume = 0.8f, maxVolume = 1;
        public SoundClip? scratchAudioClip;

        /// <summary>Chance of a scratch in each physics step.</summary>
        public float scratchRandomThreshold = 0.02f;

        public float scratchMinSpeed = 2, scratchMinInterval = 0.2f, scratchMinPitch = 0.7f, scratchMaxPitch = 1.1f,
            scratchMinVolume = 0.9f, scratchMaxVolume = 1;
    }

    public sealed class Wind
    {
        public KrDummyLoopAudioSource? windAudioSource;
        public float minSpeed = 3, maxSpeed = 30, minPitch = 0.5f, maxPitch = 1, maxVolume = 0.5f;
    }

    public sealed class Brake
    {
        public KrDummyLoopAudioSource? brakeAudioSource;
        public float maxVolume = 1;

        /// <summary>The handbrake's share in the sound.</summary>
        public float portionEBrake = 0.5f;

        /// <summary>The engine as a brake on the way down.</summary>
        public KrDummyLoopAudioSource? jakeBrakeAudioSource;

        public float jakeMinPitch, jakeMaxPitch, jakeMaxVolume;
    }
}
