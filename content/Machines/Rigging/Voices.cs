/*
 * Builds a machine's sound components and ties them to what drives them. AddVoice hangs a holder
 * on the main body and fills its vehicle audio through the Set helpers, reading torque and gears
 * from the drive, so the drive has to be there first. AddHydraulics creates one pump and one
 * engine load and lists both with the moving parts it finds, passing the load on to buckets and
 * winches. Beneath these, AddWork, AddStrike and their like create components, while WhileMoved,
 * WhileAtWork, ByForce and Once wrap a component in the rule by which it plays.
 */
using Kr.Content.Sounds;
using Kr.Sound;
using static Kr.Sound.KrComponentSoundDataHodler;

namespace Kr.Content.Machines;

/// <summary>Gives machines their sounds: engine, horn, brakes and hydraulics, and whatever pours out of them.</summary>
internal static partial class Voices
{
    private const KrMachineState Working = KrMachineState.Active;

    /// <summary>Share of its power that an engine gives to an arm that meets nothing.</summary>
    private const float InTheAir = 0.3f;

    /// <summary>The vehicle itself comes first, for the sounds follow what it does.</summary>
    private const int AfterVehicle = 60;

    /// <summary>
    /// The result may be null, and callers put it into their sound fields as it comes.
    /// </summary>
    private static SoundClip? Clip(string name) => Resources.Load<SoundClip>($"Sound/machines/{name}");

    /// <summary>
    /// Files are numbered from 1: ("bump", 4) asks for bump_1 to bump_4. The array has `count`
    /// entries whatever is found, so a clip that does not load leaves a null in its place; keep the
    /// count in step with the files.
    /// </summary>
    private static SoundClip?[] Clips(string name, int count) => [.. Enumerable.Range(1, count).Select(i => Clip($"{name}_{i}"))];

    /// <summary>Adds all that the vehicle itself makes heard. The object is that of the machine's main body.</summary>
    public static void AddVoice(this SceneObject main, MachineDefinition machine, EngineKind kind, bool hasTracks)
    {
        // The horn and the loops of the vehicle hang on this one object, so its height above the
        // main body moves them all.
        var holder = new SceneObject("Voice", main);
        float volume = EngineVolume(machine.Row.Tonnes);
        bool isCar = machine.Class == KrMachine.MachineClass.Civil;
        holder.Transform.LocalPosition = new(0, 1.6f, 0);
        holder.Add<KrVehicleAudio>(audio =>
        {
            audio.machineState = Working;
            audio.componentOrder = AfterVehicle;
            SetEngine(audio.engine, holder, kind, volume);
            // Comes after SetEngine and needs the drive already in place: with no drive, or one of
            // another kind, the engine keeps the torque it had. AddDrive has by then multiplied
            // the peak by the rig's heaviness, so the scaled figure is taken. Towed wheels give 0,
            // which is not null and therefore does replace it.
            audio.engine.maxTorque = TorqueOf(main) ?? audio.engine.maxTorque;
            if (HasGearbox(main)) audio.engine.shiftUp = audio.engine.shiftDown = Clip("shift");
            audio.engine.horn = Clip(machine.Horn);
            if (!isCar) audio.engine.reverseBeepAudioSource = AddLoop(holder, "reverse_beeper");
            SetFanAndTurbo(audio.engineExtras, holder, volume);
            // Only a machine on wheels with more than four cylinders gets an engine brake.
            SetBrakes(audio.brake, holder, hasEngineBrake: !hasTracks && kind.Cylinders > 4);
            SetWind(audio.wind, holder, isCar);
            SetImpacts(audio, holder);
            if (hasTracks) SetTracks(audio.wheels, holder);
            else audio.wheels.skidAudioSource = AddLoop(holder, "skid");
        });
    }

    /// <summary>A machine's power goes by its weight: the engine of a small digger is half as loud as that of a big one.</summary>
    private static float EngineVolume(float tonnes)
    {
        const float Loudest = 40, Growth = 0.3f, Least = 0.45f, RoomForOthers = 0.78f;
        // At 40 tonnes the power is 1 and the volume 0.78; heavier machines stay there. At 4
        // tonnes, 0.1 to the power of 0.3 is about 0.5, which gives 0.39. Below some 2.8 tonnes
        // the lower bound holds the volume at about 0.35, also for a weight of 0.
        return RoomForOthers * Math.Clamp(MathF.Pow(tonnes / Loudest, Growth), Least, 1);
    }

    /// <summary>
    /// Null stands for no drive as well as for a drive of neither kind.
    /// </summary>
    private static float? TorqueOf(SceneObject main) => DriveOf(main) switch
    {
        KrVehicleController wheeled => wheeled.peakRpmTorque,
        KrTrackController tracked => tracked.peakTorque,
        _ => null,
    };

    /// <summary>What drives by oil, or has a few gears behind a converter, changes them and its direction without a sound.</summary>
    private static bool HasGearbox(SceneObject main) => DriveOf(main) is KrVehicleController { gears: > 5 };

    /// <summary>
    /// Looks on the main body first, then in everything under the root of its hierarchy, inactive
    /// objects included, so a drive on another body of the machine is found too.
    /// </summary>
    private static KrVehicleBase? DriveOf(SceneObject main) =>
        main.Get<KrVehicleBase>() ?? main.Transform.Root.Object.GetInChildren<KrVehicleBase>(includeInactive: true);

    private static void SetEngine(KrVehicleAudio.Engine engine, SceneObject holder, EngineKind kind, float volume)
    {
        engine.multisampledEngine = AddEngineLoops(holder, kind, volume);
        engine.idleRpm = kind.Idle;
        engine.startEngine = Resources.Load<SoundClip>(EngineSounds.StartPath(kind));
        engine.stopEngine = Resources.Load<SoundClip>(EngineSounds.StopPath(kind));
        engine.skipFirstShift = true;
        engine.hornVolume = 0.7f;
        engine.hornPosition = holder.Transform;
    }

    private static void SetFanAndTurbo(KrVehicleAudio.EngineExtras extras, SceneObject holder, float volume)
    {
        extras.coolingFanSource = AddLoop(holder, "fan");
        extras.coolingFanVolume = 0.25f;
        extras.turboAudioSource = AddLoop(holder, "turbo");
        extras.turboMinRpm = 1100;
        extras.turboMaxRpm = 2200;
        // Follows the engine's volume, so it ends at about 0.7 for the heaviest machines; the fan
        // keeps its 0.25 on all of them.
        extras.turboMaxVolume = 0.9f * volume;
    }

    private static void SetBrakes(KrVehicleAudio.Brake brake, SceneObject holder, bool hasEngineBrake)
    {
        brake.brakeAudioSource = AddLoop(holder, "brake");
        brake.maxVolume = 0.4f;
        // Only the source depends on the engine brake; its pitches and volume are set either way.
        if (hasEngineBrake) brake.jakeBrakeAudioSource = AddLoop(holder, "jake_brake");
        brake.jakeMinPitch = 0.5f;
        brake.jakeMaxPitch = 1.8f;
        brake.jakeMaxVolume = 1;
    }

    /// <summary>
    /// The air and the tyres tell how fast it goes; at full speed they are louder than the engine. A car is heard from much nearer.
    /// </summary>
    private static void SetWind(KrVehicleAudio.Wind wind, SceneObject holder, bool isCar)
    {
        // Goes to the environment's mixer group, not to the vehicle's, which is what AddLoop takes
        // by default.
        wind.windAudioSource = AddLoop(holder, "wind", KrSoundType.Environment);
        wind.minSpeed = 2;
        wind.maxSpeed = 24;
        wind.minPitch = 0.6f;
        wind.maxVolume = isCar ? 0.5f : 1;
    }

    /// <summary>
    /// Runs for wheels and tracks alike, before AddVoice chooses between skidding and track sounds,
    /// so both kinds get the bump clips.
    /// </summary>
    private static void SetImpacts(KrVehicleAudio audio, SceneObject holder)
    {
        audio.wheels.bumpAudioClips = Clips("bump", 4);
        audio.drags.hardDragAudioSource = AddLoop(holder, "drag_hard", KrSoundType.Fx);
        audio.drags.softDragAudioSource = AddLoop(holder, "drag_soft", KrSoundType.Fx);
        audio.drags.scratchAudioClip = Clip("scratch");
        audio.impacts.softImpactClips = Clips("impact_soft", 3);
        audio.impacts.mediumImpactClips = Clips("impact_medium", 3);
        audio.impacts.hardImpactClips = Clips("impact_hard", 3);
        audio.impacts.minPitch = 0.8f;
        audio.impacts.maxPitch = 1.1f;
        audio.impacts.minSpeed = 0.6f;
        audio.impacts.maxSpeed = 6.5f;
        audio.impacts.minVolume = 0.8f;
        audio.impacts.randomVolume = 0.1f;
        audio.impacts.echoClips = Clips("impact_echo", 4);
        audio.impacts.rubbleClips = Clips("rubble", 3);
    }

    private static void SetTracks(KrVehicleAudio.Wheels wheels, SceneObject holder)
    {
        wheels.hasTracks = true;
        wheels.tracksSquealSource = AddLoop(holder, "track_squeal");
        wheels.tracksSquealMinVolume = 0.4f;
        wheels.tracksSquealMaxVolume = 0.8f;
        wheels.tracksMinSpeed = 0.3f;
        wheels.tracksMaxSpeed = 3;
        wheels.tracksClacksMinVolume = 0.3f;
        wheels.tracksClacksMaxVolume = 0.6f;
        wheels.tracksClacksHard = Clips("track_clack", 4);
        wheels.tracksClacksPerSecondPerKMh = 5;
    }

    private static KrMultisampledEngineSound AddEngineLoops(SceneObject holder, EngineKind kind, float volume) =>
        holder.Add<KrMultisampledEngineSound>(sound =>
        {
            sound.overallVolume = volume;
            sound.rpmLerpRatio = 0.2f;
            sound.sag = 0.14f;
            sound.stray = 0.012f;
            sound.torqueLerpRatio = 0.2f;
            sound.idleClip = Resources.Load<SoundClip>(EngineSounds.IdlePath(kind));
            // One pair of loops for each of the engine's sampled speeds, in the order of
            // `kind.Speeds`. The five sources below are made without a clip of their own.
            sound.engineSoundClips = Array.ConvertAll(kind.Speeds, speed => LoopsAt(kind, speed));
            sound.idleAudioSource = AddLoop(holder);
            sound.lowLoadAudio1 = AddLoop(holder);
            sound.lowLoadAudio2 = AddLoop(holder);
            sound.highLoadAudio1 = AddLoop(holder);
            sound.highLoadAudio2 = AddLoop(holder);
        });

    /// <summary>
    /// Each speed has two recordings, one without load and one pulling; the speed travels with them
    /// in the pair.
    /// </summary>
    private static KrMultisampledEngineSound.rpmLoadSoundPair LoopsAt(EngineKind kind, int speed)
    {
        SoundClip? idling = Resources.Load<SoundClip>(EngineSounds.Path(kind, speed, pulls: false));
        SoundClip? pulling = Resources.Load<SoundClip>(EngineSounds.Path(kind, speed, pulls: true));
        return new(speed, idling, pulling);
    }

    /// <summary>
    /// Every loop sits on a child object of its own, named after its clip. Without a clip name the
    /// source stays empty.
    /// </summary>
    private static KrDummyLoopAudioSource AddLoop(SceneObject holder, string? clip = null, KrSoundType type = KrSoundType.Vehicle) =>
        new SceneObject(clip ?? "Engine loop", holder).Add<KrDummyLoopAudioSource>(loop =>
        {
            loop.mixerGroup = KrSoundManager.GetMixerGroup(type);
            loop.Clip = clip is null ? null : Clip(clip);
        });

    /// <summary>
    /// Adds the sounds of all moving parts. They share one pump, each of them loads the engine, and a bucket rings when it strikes.
    /// </summary>
    public static void AddHydraulics(this SceneObject root, SceneObject main)
    {
        List<KrMovementComponent> parts = root.GetAllInChildren<KrMovementComponent>(includeInactive: true);
        // Without moving parts nothing is added, not even for buckets and winches, and no empty
        // holder is left behind.
        if (parts.Count == 0) return;
        var holder = new SceneObject("Hydraulics", main);
        holder.Transform.LocalPosition = new(0, 1.4f, 0);
        // Pump and engine load are created once, on the main body, and the same two instances are
        // listed with all the parts. Creating them inside the loop would give each part its own
        // pump.
        KrMultisampledComponentSound pump = AddPump(holder);
        KrEngineComponentSound engineLoad = AddEngineLoad(holder);
        foreach (KrDiggingComponent bucket in root.GetAllInChildren<KrDiggingComponent>(includeInactive: true))
            bucket.AddDigging(engineLoad);
        foreach (KrHookMovementComponent winch in root.GetAllInChildren<KrHookMovementComponent>(includeInactive: true))
            winch.AddWinding(engineLoad);
        foreach (KrMovementComponent part in parts)
        {
            // Turns a speed into a share of the top speed: with a top speed of 20 the factor is
            // 0.05, and a speed of 10 counts as 0.5. A top speed of 0 would divide by zero, so the
            // speed is then taken as it is.
            float share = part.maxSpeed > 0 ? 1 / part.maxSpeed : 1;
            part.soundData.sounds.Add(WhileMoved(pump, share));
            // At full speed this gives exactly InTheAir, at half speed 0.15. Heavier load comes
            // from the buckets, which report their force to the same component.
            part.soundData.sounds.Add(WhileMoved(engineLoad, InTheAir * share));
            // An axis within about 26 degrees of straight up counts as that of a swing, given unit
            // length.
            bool isSwing = part.axis.Y >= 0.9f;
            if (isSwing) part.soundData.sounds.Add(WhileMoved(AddWork(part.Object, Working, 0.7f, Clip("swing")), share));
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
        sound.minVolume = 0.3f;
        sound.maxVolume = 0.7f;
        sound.minPitch = 0.85f;
        sound.maxPitch = 1.2f;
    });

    private static KrEngineComponentSound AddEngineLoad(SceneObject holder) => holder.Add<KrEngineComponentSound>(sound =>
    {
        sound.machineState = Working;
        sound.rpmChangeRate = 4;
        sound.torqueChangeRate = 8;
        sound.speedHoldTime = 4.5f;
        // The working speed is set once; the harder the work, the more it gives way.
        sound.rpmCurve = Curve.Lines((0, 0), (0.05f, 0.74f), (InTheAir, 0.74f), (1, 0.54f));
        // InTheAir is a corner of both curves as well as the factor in AddHydraulics, so an arm at
        // full speed lands on that corner even if the constant changes. An input of 0.65 lies
        // halfway from there to 1 and gives 0.64 on the speed curve; here it gives 0.75. Both
        // curves start at 0, so a resting machine asks for nothing.
        sound.torqueCurve = Curve.Lines((0, 0), (0.05f, 0.2f), (InTheAir, 0.4f), (0.7f, 0.8f), (1, 0.9f));
    });

    /// <summary>
    /// Sets the common values of a loop; callers overwrite what differs on the component they get
    /// back. `volume` is the upper bound, above a lower one of 0.2 that several callers replace.
    /// The clip may be null, as in AddPouring, which supplies clips by ground type. AddStrain
    /// builds its pitch curve from `minPitch`, so a change here reaches it too.
    /// </summary>
    private static KrMultisampledComponentSound AddWork(SceneObject at, KrMachineState states, float volume, SoundClip? clip) =>
        at.Add<KrMultisampledComponentSound>(sound =>
        {
            sound.machineState = states;
            sound.mainClip = clip;
            sound.loopMain = true;
            sound.fade = true;
            sound.fadeTime = 0.2f;
            sound.stopDelayAfterLossOfInput = 0.15f;
            sound.minVolume = 0.2f;
            sound.maxVolume = volume;
            sound.minPitch = 0.9f;
            sound.maxPitch = 1;
        });

    /// <summary>Steel that is struck; above half of the full strength the hard clips are heard.</summary>
    private static KrRandomOneShotComponentSound AddStrike(SceneObject at, KrMachineState states, string soft, string hard) =>
        at.Add<KrRandomOneShotComponentSound>(sound =>
        {
            sound.machineState = states;
            // The second number is the strength from which a set is used. Each name needs three
            // numbered files.
            sound.clips = [new(Clips(soft, 3), 0), new(Clips(hard, 3), 0.5f)];
        });

    /// <summary>Heard while input moves the part, by its speed as a share of the top speed.</summary>
    private static ComponentSoundConfiguration WhileMoved(KrComponentSound sound, float share) => new()
    {
        output = OutputValue.Velocity,
        outputMultiplier = share,
        requiresInput = true,
        sound = sound,
    };

    /// <summary>Heard while the part reports that it works: more than half of its full value.</summary>
    private static ComponentSoundConfiguration WhileAtWork(KrComponentSound sound) => new()
    {
        output = OutputValue.Velocity,
        limitOutput = OutputValue.Velocity,
        playSoundFrom = 0.5f,
        playSoundTo = 1,
        sound = sound,
    };

    /// <summary>Heard while the part reports that it works, and shaped by how hard it does.</summary>
    private static ComponentSoundConfiguration ByForce(KrComponentSound sound)
    {
        ComponentSoundConfiguration work = WhileAtWork(sound);
        // Only the shaping value changes: the limit set by WhileAtWork still looks at velocity, so
        // the sound plays between 0.5 and 1 of that, however great the force. The configuration is
        // new with each call, so no other sound is touched.
        work.output = OutputValue.Force;
        return work;
    }

    /// <summary>
    /// `strength` multiplies the chosen output. For the rattle of a bucket, 0.08 brings a velocity
    /// change of 6.25 to 0.5, where AddStrike goes over to its hard clips.
    /// </summary>
    private static ComponentSoundConfiguration Once(SoundEvent happened, KrComponentSound sound, float strength,
        OutputValue output = OutputValue.None) => new()
        {
            isEventSound = true,
            triggerEvent = happened,
            output = output,
            outputMultiplier = strength,
            sound = sound,
        };
}
