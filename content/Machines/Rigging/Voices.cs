using Kr.Content.Sounds;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.Sound;
using static Kr.Sound.KrComponentSoundDataHodler;

namespace Kr.Content.Machines;

/// <summary>Gives machines their engine, horn, brakes and hydraulics to hear.</summary>
internal static class Voices
{
    private const KrMachineState Working = KrMachineState.Active;

    private static SoundClip? Clip(string name) => Resources.Load<SoundClip>($"Sound/machines/{name}");

    private static SoundClip?[] Clips(string name, int count) => [.. Enumerable.Range(1, count).Select(i => Clip($"{name}_{i}"))];

    /// <summary>Everything that the vehicle itself makes heard. The main body's object carries it.</summary>
    public static void AddVoice(this SceneObject main, EngineKind kind, string horn, bool hasTracks, float volume = 1)
    {
        KrVehicleBase? drive = main.Get<KrVehicleBase>();
        if (!drive) drive = main.Transform.Root.Object.GetInChildren<KrVehicleBase>(includeInactive: true);
        var holder = new SceneObject("Voice", main);
        holder.Transform.LocalPosition = new(0, 1.6f, 0);
        holder.Add<VPAudio>(audio =>
        {
            (audio.machineState, audio.componentOrder) = (Working, 60);
            VPAudio.Engine engine = audio.engine;
            engine.multisampledEngine = AddEngine(holder, kind, volume);
            engine.idleRpm = kind.Idle;
            engine.maxTorque = drive switch { KrVehicleController wheeled => wheeled.peakRpmTorque, KrTrackController tracked => tracked.peakTorque, _ => engine.maxTorque };
            (engine.startEngine, engine.shiftUp, engine.shiftDown) = (Resources.Load<SoundClip>(EngineSounds.StartPath(kind)), Clip("shift"), Clip("shift"));
            engine.skipFirstShift = true;
            (engine.horn, engine.hornVolume, engine.hornPosition) = (Clip(horn), 0.5f, holder.Transform);
            engine.reverseBeepAudioSource = AddLoop(holder, "reverse_beeper", KrSoundType.Vehicle);
            (audio.engineExtras.coolingFanSource, audio.engineExtras.coolingFanVolume) = (AddLoop(holder, "fan", KrSoundType.Vehicle), 0.25f);
            (audio.engineExtras.turboAudioSource, audio.engineExtras.turboMinRpm, audio.engineExtras.turboMaxRpm) = (AddLoop(holder, "turbo", KrSoundType.Vehicle), 1100, 2200);
            audio.engineExtras.turboMaxVolume = 0.5f;
            audio.brake.brakeAudioSource = AddLoop(holder, "brake", KrSoundType.Vehicle);
            audio.brake.maxVolume = 0.4f;
            if (!hasTracks && kind.Cylinders > 4) audio.brake.jakeBrakeAudioSource = AddLoop(holder, "jake_brake", KrSoundType.Vehicle);
            (audio.brake.jakeMinPitch, audio.brake.jakeMaxPitch, audio.brake.jakeMaxVolume) = (0.5f, 1.8f, 1);
            audio.wind.windAudioSource = AddLoop(holder, "wind", KrSoundType.Environment);
            audio.wheels.bumpAudioClip = Clip("bump");
            audio.drags.hardDragAudioSource = AddLoop(holder, "drag_hard", KrSoundType.Fx);
            audio.drags.softDragAudioSource = AddLoop(holder, "drag_soft", KrSoundType.Fx);
            (audio.impacts.softImpactClips, audio.impacts.mediumImpactClips, audio.impacts.hardImpactClips) =
                (Clips("impact_soft", 3), Clips("impact_medium", 3), Clips("impact_hard", 3));
            (audio.impacts.minPitch, audio.impacts.maxPitch, audio.impacts.minSpeed) = (0.8f, 1.1f, 0.6f);
            audio.wheels.hasTracks = hasTracks;
            if (hasTracks)
            {
                audio.wheels.tracksSquealSource = AddLoop(holder, "track_squeal", KrSoundType.Vehicle);
                (audio.wheels.tracksSquealMaxVolume, audio.wheels.tracksMinSpeed) = (0.5f, 0.3f);
                (audio.wheels.tracksClacksHard, audio.wheels.tracksClacksPerSecondPerKMh) = (Clips("track_clack", 4), 5);
            }
            else audio.wheels.skidAudioSource = AddLoop(holder, "skid", KrSoundType.Vehicle);
        });
    }

    private static KrMultisampledEngineSound AddEngine(SceneObject holder, EngineKind kind, float volume)
    {
        int[] speeds = EngineSounds.Speeds;
        return holder.Add<KrMultisampledEngineSound>(sound =>
        {
            (sound.overallVolume, sound.rpmLerpRatio, sound.torqueLerpRatio) = (volume, 0.12f, 0.2f);
            sound.idleClip = Resources.Load<SoundClip>(EngineSounds.IdlePath(kind));
            sound.engineSoundClips = [.. speeds.Select((speed, i) => new KrMultisampledEngineSound.rpmLoadSoundPair(speed,
                Resources.Load<SoundClip>(EngineSounds.Path(kind, speed, pulls: false)), Resources.Load<SoundClip>(EngineSounds.Path(kind, speed, pulls: true)), StepAt(i)))];
            (sound.idleAudioSource, sound.lowLoadAudio1, sound.lowLoadAudio2) = (AddLoop(holder), AddLoop(holder), AddLoop(holder));
            (sound.highLoadAudio1, sound.highLoadAudio2) = (AddLoop(holder), AddLoop(holder));
        });

        // Between two recorded speeds the lower one is pitched up and the upper one down; the mean of both steps suits either side.
        double StepAt(int i)
        {
            double below = i == 0 ? kind.Idle : speeds[i - 1], above = i + 1 < speeds.Length ? speeds[i + 1] : 2200;
            return (1 - below / speeds[i] + (above / speeds[i] - 1)) / 2;
        }
    }

    private static KrDummyLoopAudioSource AddLoop(SceneObject holder, string? clip = null, KrSoundType type = KrSoundType.Vehicle) =>
        new SceneObject(clip ?? "Engine loop", holder).Add<KrDummyLoopAudioSource>(loop =>
            (loop.mixerGroup, loop.Clip) = (KrSoundManager.GetMixerGroup(type), clip is null ? null : Clip(clip)));

    /// <summary>All moving parts share one pump; each of them presses on the engine, and a bucket rings when it strikes.</summary>
    public static void AddHydraulics(this SceneObject root, SceneObject main)
    {
        List<KrMovementComponent> parts = root.GetAllInChildren<KrMovementComponent>(includeInactive: true);
        if (parts.Count == 0) return;
        var holder = new SceneObject("Hydraulics", main);
        holder.Transform.LocalPosition = new(0, 1.4f, 0);
        KrMultisampledComponentSound pump = AddPump(holder);
        KrEngineComponentSound pull = AddPull(holder);
        foreach (KrDiggingComponent bucket in root.GetAllInChildren<KrDiggingComponent>(includeInactive: true)) AddBucket(bucket, pull);
        foreach (KrMovementComponent part in parts)
        {
            AddMovement(part, pump);
            AddMovement(part, pull);
            bool isTurntable = part.axis.Y >= 0.9f;
            if (isTurntable) AddMovement(part, AddWork(part.Object, Working, 0.5f, Clip("swing")));
        }
    }

    private static KrMultisampledComponentSound AddPump(SceneObject holder) => holder.Add<KrMultisampledComponentSound>(sound =>
    {
        sound.machineState = Working;
        sound.mainClip = Clip("hydraulics");
        sound.loopMain = true;
        sound.outroClip = Clip("hydraulics_end");
        sound.fade = true;
        sound.fadeTime = 0.15f;
        sound.stopDelayAfterLossOfInput = 0.06f;
        sound.minVolume = 0.12f;
        sound.maxVolume = 0.4f;
        sound.minPitch = 0.85f;
        sound.maxPitch = 1.2f;
    });

    /// <summary>The engine labours while the pump works.</summary>
    private static KrEngineComponentSound AddPull(SceneObject holder) => holder.Add<KrEngineComponentSound>(sound =>
    {
        sound.machineState = Working;
        sound.rpmChangeRate = 6;
        sound.torqueChangeRate = 8;
        sound.rpmCurve = Curve.Lines((0, 0), (0.05f, 0.45f), (0.4f, 0.65f), (1, 0.8f));
        sound.torqueCurve = Curve.Lines((0, 0), (0.05f, 0.25f), (0.4f, 0.5f), (1, 0.75f));
    });

    /// <summary>Heard the louder the faster the player moves the part.</summary>
    private static void AddMovement(KrMovementComponent part, KrComponentSound sound)
    {
        float share = part.maxSpeed > 0 ? 1 / part.maxSpeed : 1;
        part.soundData.sounds.Add(new() { output = OutputValue.Velocity, outputMultiplier = share, requiresInput = true, sound = sound });
    }

    private static void AddBucket(KrDiggingComponent bucket, KrEngineComponentSound pull)
    {
        KrRandomOneShotComponentSound blow = bucket.Object.Add<KrRandomOneShotComponentSound>(sound =>
        {
            sound.machineState = Working;
            sound.clips = [new(Clips("bucket_soft", 3), 0), new(Clips("bucket_hard", 3), 0.5f)];
        });
        KrMultisampledComponentSound dig = AddWork(bucket.Object, Working, 0.8f, Clip("earth_dig"));
        List<ComponentSoundConfiguration> sounds = bucket.soundData.sounds;
        sounds.Add(new() { output = OutputValue.Velocity, limitOutput = OutputValue.Velocity, playSoundFrom = 0.5f, playSoundTo = 1, sound = dig });
        sounds.Add(new() { output = OutputValue.Velocity, limitOutput = OutputValue.Velocity, playSoundFrom = 0.5f, playSoundTo = 1, sound = pull });
        sounds.Add(new() { isEventSound = true, triggerEvent = SoundEvent.On, output = OutputValue.None, outputMultiplier = 0.2f, sound = blow });
        // It rattles in its pins when it stops with a jerk.
        sounds.Add(new() { isEventSound = true, triggerEvent = SoundEvent.Hit, output = OutputValue.VelocityChange, outputMultiplier = 0.08f, sound = blow });
    }

    /// <summary>The kingpin falls into its lock, and is let go.</summary>
    public static void AddLock(this KrMachineCouplingActive plate)
    {
        KrRandomOneShotComponentSound blow = plate.Object.Add<KrRandomOneShotComponentSound>(sound =>
            (sound.machineState, sound.clips) = (KrMachineState.Always, [new(Clips("impact_medium", 3), 0), new(Clips("impact_hard", 3), 0.5f)]));
        foreach (var (happened, strength) in new[] { (SoundEvent.On, 0.8f), (SoundEvent.Off, 0.4f) })
            plate.soundData.sounds.Add(new() { isEventSound = true, triggerEvent = happened, output = OutputValue.None, outputMultiplier = strength, sound = blow });
    }

    /// <summary>What pours out of buckets and beds is heard where it lands.</summary>
    public static void AddPouring(this SceneObject root)
    {
        foreach (KrUnloadComponent outlet in root.GetAllInChildren<KrUnloadComponent>(includeInactive: true))
        {
            KrMultisampledComponentSound pour = AddWork(outlet.Object, outlet.machineState, 0.9f, null);
            (pour.couplingState, pour.usePosition, pour.useGroundTypes) = (outlet.couplingState, true, true);
            pour.groundTypeSounds = [.. pourings.Select(static p => new KrMultisampledComponentSound.GroundTypeSound(p.Material, null, Clip(p.Sound), null))];
            outlet.soundData.sounds.Add(new() { output = OutputValue.Velocity, limitOutput = OutputValue.Velocity, playSoundFrom = 0.5f, playSoundTo = 1, sound = pour });
        }
    }

    private static readonly (GroundType Material, string Sound)[] pourings =
    [
        (GroundType.SOIL_CARGO, "pour_soil"), (GroundType.GRAVEL_CARGO, "pour_gravel"), (GroundType.SAND_CARGO, "pour_sand"),
        (GroundType.ASPHALT_HOT_CARGO, "pour_soil"), (GroundType.ASPHALT_OLD_CARGO, "pour_gravel"),
    ];

    private static KrMultisampledComponentSound AddWork(SceneObject at, KrMachineState states, float volume, SoundClip? clip) =>
        at.Add<KrMultisampledComponentSound>(sound =>
        {
            (sound.machineState, sound.mainClip, sound.loopMain) = (states, clip, true);
            (sound.fade, sound.fadeTime, sound.stopDelayAfterLossOfInput) = (true, 0.2f, 0.15f);
            (sound.minVolume, sound.maxVolume, sound.minPitch, sound.maxPitch) = (0.2f, volume, 0.9f, 1);
        });
}
