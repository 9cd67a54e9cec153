/*
 * Turns the state of a vehicle into engine, gear, brake, wind and horn sounds, and drives the
 * bumps, drags and tyres of the same class. InitComponent binds the vehicle; without one the
 * update methods return at once. In a physics step the brake comes first, since it may write
 * AddedTorque, then the engine, which reads it and sets the revolutions and load that turbo and
 * fan processing follows, and at the end the added channels are cleared. The sounds of starting
 * and stopping the engine are played outside that cycle.
 */
using System.Collections;
using Kr.Sound;

namespace Kr.MachineSystem;

/// <summary>Turns what a vehicle does into sound: engine, gears, brakes, tyres or tracks, impacts, horn.</summary>
public partial class KrVehicleAudio : KrMachineComponent
{
    /// <summary>
    /// Both are in the raw units of the input and vehicle channels, which hold whole numbers.
    /// </summary>
    private const int FullBrake = 10000, JakeBrakeSpeed = 3000;

    private static readonly FastRandom rnd = new();

    public KrSoundType defaultSoundType = KrSoundType.Vehicle;

    private KrVehicleBase vehicle = null!;
    private float m_engineRpm, m_engineLoadRatio, m_turboRatio, fanFadeValue;
    /// <summary>
    /// Starts below all forward gears, so the first step in gear 0 or higher counts as a shift up,
    /// which skipFirstShift silences.
    /// </summary>
    private int lastGear = -1;
    /// <summary>
    /// The lowest value lets the first honk through and keeps the engine from being held back
    /// before any shift.
    /// </summary>
    private double lastHornPlayTime = double.MinValue, lastShiftTime = double.MinValue;

    /// <summary>Revolutions per minute as heard: working parts make the engine turn faster than driving alone.</summary>
    public float EngineRpm => m_engineRpm;

    public override void InitComponent()
    {
        if (!machine.machineController) return; // it stands for good, and makes the sounds of its parts only
        vehicle = machine.machineController;
        // Hooked up before the check of the engine sound, so a vehicle without one still has its
        // impacts. OnSelfDestruct takes the handler off again.
        vehicle.OnImpact += ProcessImpactsAudio;
        // The first contact with the ground is no bump.
        lastDownforces = new float[vehicle.wheelState.Length];
        // ProcessBumps gets a NaN difference from these in its first step, which never counts as a
        // rise.
        Array.Fill(lastDownforces, float.NaN);
        if (engine.reverseBeepAudioSource) engine.reverseBeepAudioSource.volume = engine.reverseBeepVolume;
        KrMultisampledEngineSound? sound = engine.multisampledEngine;
        if (!sound)
        {
            Log.Warning($"Multisampled Engine is not assigned. {machine.data.machineID} will not have sound.");
            return;
        }
        // The sound gets its limits and starts at idle before Init is called.
        sound.maxTorque = engine.maxTorque;
        sound.maxRpm = engine.maxRpm;
        sound.idleRpm = engine.idleRpm;
        sound.currentRpm = engine.idleRpm;
        sound.currentTorque = 0;
        sound.Init();
    }

    public override void FixedUpdateComponent()
    {
        if (!vehicle || !machine.IsStarted) return;
        ProcessBrake();
        ProcessEngine();
        ProcessEngineExtras();
        ProcessBumps();
        ProcessDrag();
        float speed = KrMath.InverseLerp(wind.minSpeed, wind.maxSpeed, vehicle.cachedRigidbody!.Velocity.Length());
        PlayContinuousAudio(wind.windAudioSource, speed, wind.minPitch, wind.maxPitch, 0, wind.maxVolume);
        // Cleared only after ProcessEngine has read them, so whatever adds revolutions or torque
        // has to write them again for the next step.
        vehicle.data[KrVehicleChannel.AddedRpm] = 0;
        vehicle.data[KrVehicleChannel.AddedTorque] = 0;
    }

    public override void UpdateComponent()
    {
        // Tyres are smoothed with Clock.Delta, and so belong here and not in the physics step.
        if (vehicle && machine.IsStarted) ProcessTires();
    }

    private void ProcessBrake()
    {
        // Whole numbers: only a brake that is fully applied on a vehicle that moves ahead is heard.
        int hand = vehicle.data[KrInputChannel.Handbrake] / FullBrake, foot = vehicle.data[KrInputChannel.Brake] / FullBrake;
        int speed = vehicle.data[KrVehicleChannel.Speed];
        // The speed is divided as a whole number too: 999 gives 0, 1000 and more give 1, and
        // reversing is clamped to 0. With the default portion, the foot brake alone gives 0.5 and
        // both brakes 1.
        float level = (hand * brake.portionEBrake + foot * (1 - brake.portionEBrake)) * Math.Clamp(speed / 1000, 0, 1);
        PlayContinuousAudio(brake.brakeAudioSource, level * brake.maxVolume, 1, 1, 0, 1);
        // The engine brake is heard only downhill, where the forward direction points below the
        // horizon by more than 0.02.
        if (!brake.jakeBrakeAudioSource || level <= 0.01f || speed < JakeBrakeSpeed || machine.MainTransform!.Forward.Y >= -0.02f) return;
        PlayContinuousAudio(brake.jakeBrakeAudioSource, level * brake.jakeMaxVolume, brake.jakeMinPitch, brake.jakeMaxPitch, 0, 1);
        // Replaces the pitch that the call above took from the brake level. The revolutions are
        // those of the step before, since ProcessEngine runs later.
        AdjustPitchWithRatio(brake.jakeBrakeAudioSource, brake.jakeMinPitch, brake.jakeMaxPitch,
            KrMath.InverseLerp(engine.idleRpm, engine.maxRpm, m_engineRpm));
        // Channels hold thousandths: 1700 is written as 1700000, and ProcessEngine divides it back
        // to 1700. The cast drops any fraction of maxTorque first.
        vehicle.data[KrVehicleChannel.AddedTorque] = (int)engine.maxTorque * 1000;
    }

    private void ProcessEngine()
    {
        if (engine.mute) return;
        m_engineRpm = MathF.Abs(vehicle.data[KrVehicleChannel.EngineRpm] / 1000f) + vehicle.data[KrVehicleChannel.AddedRpm] / 1000f;
        m_engineLoadRatio = KrGlide.Lerp(m_engineLoadRatio, MathF.Abs(vehicle.data[KrVehicleChannel.EngineLoad] / 1000f),
            engine.loadChangeRate * Clock.Step);
        int gear = vehicle.data[KrVehicleChannel.Gear];
        KrMultisampledEngineSound? sound = engine.multisampledEngine;
        if (sound)
        {
            // This also limits EngineRpm and the turbo, which read the same field.
            if (gear < 0) m_engineRpm = Math.Clamp(m_engineRpm, 0, engine.clampReverseRpm);
            float torque = MathF.Abs(vehicle.data[KrVehicleChannel.EngineTorque] / 1000f)
                + vehicle.data[KrVehicleChannel.AddedTorque] / 1000f;
            // The time of a shift is set further down, so the engine is held back from the step
            // after it.
            sound.isHeldBack = Clock.PhysicsNow < lastShiftTime + engine.shiftPause;
            if (!sound.playDebugRpmSine) sound.PlaySound(m_engineRpm, m_engineLoadRatio, torque);
        }
        // Only a change between two forward gears holds the engine back; from 0 to 1 it doesn't.
        if (gear != lastGear && gear > 0 && lastGear > 0 && engine.shiftUp) lastShiftTime = Clock.PhysicsNow;
        bool isSilentShift = engine.skipFirstShift && lastGear <= 0;
        if (gear > lastGear && !isSilentShift)
            PlayOneTime(engine.shiftUp, vehicle.Transform.Position, engine.shiftVolume, 1, KrSoundType.Vehicle);
        if (gear < lastGear) PlayOneTime(engine.shiftDown, vehicle.Transform.Position, engine.shiftVolume, 1, KrSoundType.Vehicle);
        lastGear = gear;
        // Equal values give a pitch of 1. This overload leaves the volume alone, so the one set in
        // InitComponent stays.
        if (gear < 0) PlayContinuousAudio(engine.reverseBeepAudioSource, 1, 1);
    }

    private void ProcessEngineExtras()
    {
        EngineExtras extras = engineExtras;
        // By default 4500 revolutions give 0.5, and with a load of 0.8 the turbo aims at 0.4.
        // Needs the values that ProcessEngine has just set.
        float turbo = KrMath.InverseLerp(extras.turboMinRpm, extras.turboMaxRpm, m_engineRpm) * m_engineLoadRatio;
        m_turboRatio = KrGlide.Lerp(m_turboRatio, turbo, extras.turboRatioChangeRate * Clock.Step);
        PlayContinuousAudio(extras.turboAudioSource, m_turboRatio, extras.turboMinPitch, extras.turboMaxPitch, 0, extras.turboMaxVolume);
        // Starts at 0 and is never set back, so the fan fades in once.
        fanFadeValue = KrGlide.Lerp(fanFadeValue, 1, Clock.Step);
        PlayContinuousAudio(extras.coolingFanSource, fanFadeValue, 1, 1, 0, extras.coolingFanVolume);
    }

    public void Honk()
    {
        if (!engine.horn || engine.hornPosition is null || Clock.Now <= lastHornPlayTime + 0.2) return;
        PlayOneTime(engine.horn, engine.hornPosition.Position, engine.hornVolume, 1, KrSoundType.Fx);
        lastHornPlayTime = Clock.Now;
    }

    /// <summary>A routine that ends when the engine runs.</summary>
    public virtual IEnumerator PlayEngineStartSound(Action callback)
    {
        // Without a start clip the callback runs as soon as the routine is advanced.
        if (engine.startEngine)
        {
            while (KrAdministration.GameLoading) yield return null;
            yield return Wait.Seconds(0.3f);
            KrMultisampledEngineSound? sound = engine.multisampledEngine;
            SoundSource? source = sound ? PlayOneTime(engine.startEngine, sound.Transform.Position, sound.overallVolume, 1,
                KrSoundType.Vehicle) : null;
            if (source) source.RollOffCurve = KrSoundManager.Instance.PlayerVehicleRolloffCurve;
            // Waits for 95 percent of the clip even when nothing could be played, so the callback
            // comes just before its end.
            yield return KrAdministration.WaitForRealSeconds(0.95f * engine.startEngine.Length);
        }
        callback();
    }

    /// <summary>An engine that is switched off runs down.</summary>
    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        const float Fastest = 1.3f;
        KrMultisampledEngineSound? sound = engine.multisampledEngine;
        // The machine has to count as started still when this is called, or the stop sound is left
        // out.
        if (newState != KrMachineState.Off || !machine.IsStarted || !sound || engine.mute) return;
        // By default 750 revolutions give 750 / 600 = 1.25, while 2200 would give 3.7 and is held
        // at 1.3.
        float pitch = Math.Clamp(sound.currentRpm / engine.idleRpm, 1, Fastest);
        SoundSource? source = PlayOneTime(engine.stopEngine, sound.Transform.Position, sound.overallVolume, pitch, KrSoundType.Vehicle);
        if (source) source.RollOffCurve = KrSoundManager.Instance.PlayerVehicleRolloffCurve;
    }

    public override void OnSelfDestruct()
    {
        if (vehicle) vehicle.OnImpact -= ProcessImpactsAudio;
    }
}
