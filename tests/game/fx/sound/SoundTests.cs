/*
 * Checks the sound system from the volumes of its groups down to single loops, engines, machine
 * parts and ambience. The constructor resets the game loop and the static volumes and adds a
 * KrSoundManager, which the tests reach through its Instance. Most of them then drive a sound by
 * hand, one call for each step, and read its fields or a SoundRecording. Frames moves the mixer
 * and the manager on, so tests that only need an engine's own reckoning leave it out.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.Scene.Terrain;
using Kr.Sound;
using Kr.VisualFx;
using Xunit;

namespace Game.Tests;

public sealed class SoundTests : IDisposable
{
    /// <summary>
    /// Silent clips of 2 seconds. They are told apart by name or by reference, so what they contain
    /// doesn't matter.
    /// </summary>
    private static readonly SoundClip
        idle = Clip("idle"), low0 = Clip("low0"), high0 = Clip("high0"), low1 = Clip("low1"), high1 = Clip("high1"), low2 = Clip("low2"),
        high2 = Clip("high2");

    public SoundTests()
    {
        GameLoop.Reset();
        KrAdministration.CurrentState = KrAdministration.State.None;
        // The volumes outlive their manager, and another test may have left a menu open.
        foreach (KrSoundType type in (KrSoundType[])[KrSoundType.Vehicle, KrSoundType.Fx, KrSoundType.Environment])
            KrSoundManager.GetMixerGroup(type).Decibels = 0;
        new SceneObject("sound").Add<KrSoundManager>();
        Frames(5);
    }

    /// <summary>
    /// The state is static and would otherwise go on silencing groups in whichever test comes next.
    /// </summary>
    public void Dispose()
    {
        KrAdministration.CurrentState = KrAdministration.State.None;
        GameLoop.Reset();
    }

    private static SoundClip Clip(string name) => new(name, 1000, new float[2000]);

    private static void Frames(int count)
    {
        for (; count > 0; count--)
        {
            GameLoop.Frame(0.02f);
            GameLoop.EndFrame();
        }
    }

    /// <summary>
    /// The rows lie on -80 times the cube of the distance from 10, measured in tenths: 5 gives -80
    /// * 0.5³ = -10 and 1 gives -80 * 0.9³ = -58.32. The distance has no sign, so 14 is quieter
    /// than 10 and not louder: -80 * 0.4³ = -5.12.
    /// </summary>
    [Theory]
    [InlineData(0, -80)]
    [InlineData(1, -58.32f)]
    [InlineData(5, -10)]
    [InlineData(9, -0.08f)]
    [InlineData(10, 0)]
    [InlineData(14, -5.12f)]
    public void SettingsBecomeDecibels(float setting, float decibels) => Assert.Equal(decibels, KrSoundManager.ToDecibels(setting), 0.01f);

    [Fact]
    public void HousesNearTheListenerSendSoundsBack()
    {
        KrSoundManager.Instance.groundHeight = 10;
        new SceneObject("ears").Add<Camera>().Transform.Position = new(100, 25, 100); // above the roofs
        Frames(40);
        Assert.Equal(0, SoundListener.Walls.Share);
        // The rows stand 13 to either side and are 2 thick, so their faces are 12 away, the least
        // distance allowed below. They reach from 7 up to 17, while the camera is at 25: walls
        // must be looked for nearer to the ground than the camera is.
        foreach (float side in new[] { -1, 1 })
            new SceneObject("houses").Add<BoxCollider>(static row => row.Size = new(2, 10, 200)).Transform.Position =
                new(100 + side * 13, 12, 100);
        Frames(40);
        Assert.InRange(SoundListener.Walls.Share, 0.9f, 1);
        Assert.InRange(SoundListener.Walls.Distance, 12, 20);
        // The search for walls goes on while the game runs, so it may not allocate once it has
        // settled.
        Assert.Equal(0, Garbage.Of(static () => Frames(50)));
    }

    [Fact]
    public void MenusSilenceMachinesAndTheMapDoesNot()
    {
        KrSoundManager sound = KrSoundManager.Instance;
        KrAdministration.CurrentState = KrAdministration.State.Game | KrAdministration.State.Menu;
        Frames(1);
        // The volume falls by 90 decibels a second, and one frame lasts 0.02 seconds, which makes
        // -1.8.
        Assert.Equal(-90 * 0.02f, sound.VehicleVolume, 0.01f);
        Frames(250);
        Assert.True(sound.FxVolume < -85);
        // Menu stays set beside Map, so the map has to win over the menu and bring the volumes
        // back.
        KrAdministration.CurrentState |= KrAdministration.State.Map;
        Frames(100);
        Assert.Equal(0, sound.VehicleVolume, 0.05f);
        Assert.Equal(0, sound.EnvironmentVolume, 0.05f);
    }

    [Fact]
    public void InACabTheWorldIsQuietAndDullExceptOnTheMap()
    {
        KrSoundManager sound = KrSoundManager.Instance;
        SoundGroup world = KrSoundManager.GetMixerGroup(KrSoundType.Environment);
        KrAdministration.CurrentState = KrAdministration.State.Game;
        KrEvents.MachineInteriorCameraActivated.Fire(this, new(activated: true, isOpenVehicle: false));
        // Three seconds, enough for the volumes to arrive at their values for a cab.
        Frames(150);
        Assert.Equal((-5, 0, -9), (MathF.Round(sound.VehicleVolume), MathF.Round(sound.FxVolume), MathF.Round(sound.EnvironmentVolume)));
        Assert.InRange(world.Openness, 0.1f, 0.5f);
        KrAdministration.CurrentState |= KrAdministration.State.Map;
        Frames(2);
        // Two frames suffice here: the muffling is lifted at once, unlike the volumes, which
        // glide.
        Assert.Equal(1, world.Openness);
        // No new camera event is fired, so the manager has to remember through the map that the
        // player sits in a cab.
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Frames(2);
        Assert.InRange(world.Openness, 0.1f, 0.5f);
        KrEvents.MachineInteriorCameraActivated.Fire(this, new(activated: false, isOpenVehicle: false));
        Frames(150);
        Assert.Equal((1, 0), (world.Openness, MathF.Round(sound.EnvironmentVolume)));
    }

    [Fact]
    public void ALoopHoldsASourceOnlyWhileItIsAskedFor()
    {
        KrDummyLoopAudioSource loop = new SceneObject("loop").Add<KrDummyLoopAudioSource>(l => l.Clip = idle);
        // Too quiet to be heard, so Play must not take a source for it.
        loop.volume = 0.01f;
        loop.Play();
        Assert.False(loop.hasSource);
        loop.volume = 0.5f;
        for (int i = 0; i < 20; i++)
        {
            loop.Play();
            Frames(1);
        }
        Assert.True(loop.hasSource);
        // Nobody calls Play from here on. The source is kept for at least 9 frames, so that a
        // short gap in the requests doesn't cut the loop, and is given back within 13.
        Frames(9);
        Assert.True(loop.hasSource);
        Frames(4);
        Assert.False(loop.hasSource);
        loop.Play();
        Assert.True(loop.hasSource);
        // A loop that is destroyed while it sounds has to give its source back too.
        loop.Object.Destroy();
        Frames(2);
        Assert.Equal(0, SoundMixer.PlayingCount);
    }

    /// <summary>
    /// Builds an engine with clips for 1000, 1400 and 1900 turns, each with a version for low and
    /// for high load. The loops are children of the engine's object. Clips and loops are set while
    /// the component is added, because Init comes right after.
    /// </summary>
    private static KrMultisampledEngineSound Engine()
    {
        var holder = new SceneObject("engine");
        KrDummyLoopAudioSource Loop() => new SceneObject("loop", holder).Add<KrDummyLoopAudioSource>();
        KrMultisampledEngineSound engine = holder.Add<KrMultisampledEngineSound>(e =>
        {
            e.idleAudioSource = Loop();
            e.lowLoadAudio1 = Loop();
            e.lowLoadAudio2 = Loop();
            e.highLoadAudio1 = Loop();
            e.highLoadAudio2 = Loop();
            e.idleClip = idle;
            e.maxTorque = 1000;
            e.engineSoundClips = [new(1000, low0, high0), new(1400, low1, high1), new(1900, low2, high2)];
        });
        engine.Init();
        return engine;
    }

    /// <summary>What is heard at a speed (turns a minute) and a torque: clip, volume, pitch.</summary>
    [Theory]
    [InlineData(600, 0, "idle 1.00 x1.00")]
    [InlineData(1000, 0, "low0 1.00 x1.00")]
    [InlineData(1000, 1000, "high0 1.00 x1.00")]
    [InlineData(1400, 0, "low1 1.00 x1.00")]
    [InlineData(1200, 0, "low0 0.75 x1.20, low1 0.75 x0.86")]
    [InlineData(800, 0, "idle 0.75 x1.33, low0 0.75 x0.80")]
    [InlineData(2200, 1000, "high2 1.00 x1.16")]
    [InlineData(9000, 0, "low2 1.00 x1.16")]
    public void TheEngineMixesTheSpeedsAroundItsOwn(float rpm, float torque, string heard)
    {
        KrMultisampledEngineSound engine = Engine();
        // Speed and torque start at their targets, so one call shows the settled mix and not a
        // step on the way there.
        engine.currentRpm = Math.Min(rpm, 2200);
        engine.currentTorque = torque;
        engine.PlaySound(rpm, 0, torque);
        var loops = new[] { engine.idleAudioSource, engine.lowLoadAudio1, engine.lowLoadAudio2, engine.highLoadAudio1,
            engine.highLoadAudio2 };
        // Sorted by clip, since it makes no difference here which of the loops has which clip.
        // Those without a source are silent and left out.
        Assert.Equal(heard, string.Join(", ", loops.Where(l => l.hasSource).OrderBy(l => l.Clip!.Name)
            .Select(l => FormattableString.Invariant($"{l.Clip!.Name} {l.volume:0.00} x{l.pitch:0.00}"))));
    }

    /// <summary>Two loops of one engine sound together at most speeds. Out of step they would cancel each other's tone.</summary>
    [Theory]
    [InlineData(1100)]
    [InlineData(1200)]
    [InlineData(1300)]
    public void AnEngineAtSteadySpeedIsHeardSteadily(float rpm)
    {
        // Decibels against the level of a single loop. Two loops may add up to something louder,
        // but a drop of more than 1 would mean that they work against each other.
        const float Quieter = 1, Louder = 4;
        using var ears = new SoundRecording();
        KrMultisampledEngineSound engine = Engine();
        engine.engineSoundClips = [new(1000, Firing(1000), null), new(1400, Firing(1400), null)];
        // Going back to 1000 each time makes the second loop start anew, so that one lucky start
        // in step can't pass the test.
        for (int i = 0; i < 20; i++)
        {
            float alone = LevelAt(1000);
            Assert.InRange(LevelAt(rpm), alone - Quieter, alone + Louder);
        }

        float LevelAt(float speed)
        {
            engine.currentRpm = speed;
            Run(10);
            // Drops what was recorded while the mix was still changing; the 50 steps after it are
            // what counts.
            ears.Forget();
            Run(50);
            return ears.Level;

            void Run(int steps)
            {
                for (; steps > 0; steps--)
                {
                    engine.PlaySound(speed, 0, 0);
                    Frames(1);
                }
            }
        }
    }

    /// <summary>The tone of six cylinders.</summary>
    private static SoundClip Firing(int rpm)
    {
        // The clip lasts 3.6 seconds. At 1000 turns the tone has 50 periods a second, at 1400 it
        // has 70, which makes 180 and 252 whole periods, so the loop has no click at its seam.
        const int Rate = 32000, Length = 36 * Rate / 10;
        float pitch = rpm / 20f;
        return new($"{rpm}", Rate, [.. Enumerable.Range(0, Length).Select(i => 0.2f * MathF.Sin(i * pitch % Rate / Rate * MathF.Tau))]);
    }

    [Fact]
    public void ASuddenLoadTakesSpeedFromTheEngineUntilTheGovernorAnswers()
    {
        KrMultisampledEngineSound engine = Engine();
        // A tenth of 1500 is 150, so the speed could fall to 1350 at most; the range below leaves
        // room for the steps before and after the lowest point.
        engine.sag = 0.1f;
        engine.currentRpm = 1500;
        Assert.Equal(1500, SpeedAfter(5, torque: 0), 1f);
        Assert.InRange(SpeedAfter(5, torque: 1000), 1340, 1420);
        Assert.InRange(SpeedAfter(300, torque: 1000), 1495, 1500);

        float SpeedAfter(int steps, float torque)
        {
            // No frames run here: the engine's speed moves on with each call of PlaySound.
            for (; steps > 0; steps--) engine.PlaySound(1500, 1, torque);
            return engine.currentRpm;
        }
    }

    [Fact]
    public void WhileAGearIsChangedTheEngineIsHalfAsLoud()
    {
        KrMultisampledEngineSound engine = Engine();
        engine.currentRpm = 1400;
        engine.isHeldBack = true;
        // Eight calls, as the volume glides to its new value and doesn't jump.
        Assert.InRange(VolumeAfter(8), 0.4f, 0.55f);
        engine.isHeldBack = false;
        Assert.InRange(VolumeAfter(8), 0.95f, 1);

        float VolumeAfter(int steps)
        {
            for (; steps > 0; steps--) engine.PlaySound(1400, 0, 0);
            // At exactly 1400 the clip of that speed is held by the second of the two loops, and
            // it sounds alone.
            return engine.lowLoadAudio2.volume;
        }
    }

    [Theory]
    [InlineData(KrSoundType.Vehicle, -9)]
    [InlineData(KrSoundType.Fx, 0)]
    public void EnginesGiveWayToACrashAndComeBack(KrSoundType type, float decibels)
    {
        using var ears = new SoundRecording();
        // A period has 100 samples, so the 3200 hold 32 whole ones and the tone loops without a
        // break.
        float[] tone = [.. Enumerable.Range(0, 3200).Select(static i => 0.1f * MathF.Sin(i * MathF.Tau / 100))];
        new SceneObject("source").Add<SoundSource>(source =>
        {
            source.Clip = new SoundClip("tone", 32000, tone);
            source.Loops = true;
            source.InWorld = 0;
            source.Group = KrSoundManager.GetMixerGroup(type);
        }).Play();
        float before = Level();
        KrSoundManager.Instance.GiveWay(1);
        Frames(2);
        // The margin of 2.5 allows for the volume being on its way back already while the level is
        // measured.
        Assert.Equal(before + decibels, Level(), 2.5f);
        Frames(250);
        Assert.Equal(before, Level(), 0.5f);

        // Lets one frame pass before it forgets the recording, so that the level comes from the
        // four frames after it.
        float Level()
        {
            Frames(1);
            ears.Forget();
            Frames(4);
            return ears.Level;
        }
    }

    [Fact]
    public void TheHarderAPartWorksTheMoreBlowsAreHeard()
    {
        int gentle = Blows(0), hard = Blows(1);
        // Even without force some blows are heard, as long as the part is asked for. The upper
        // limit of 40 also keeps three times the number below the 200 of the next check.
        Assert.InRange(gentle, 5, 40);
        Assert.InRange(hard, 3 * gentle, 200);

        static int Blows(float force)
        {
            using var ears = new SoundRecording();
            KrScatteredComponentSound stones = new SceneObject("stones").Add<KrScatteredComponentSound>(static s => s.clips = [low0, low1]);
            for (int i = 0; i < 1500; i++)
            {
                stones.PlayContinuous(force, GroundType.NONE);
                stones.FixedUpdateComponent();
                Frames(1);
            }
            return ears.Starts.Count;
        }
    }

    [Fact]
    public void ALoopPlaysOnWhenTheSpeedPassesItsOwn()
    {
        // At 1350 the clip for 1400 is the upper neighbour, at 1450 the lower one. The two loops
        // have to swap their roles and not their clips, or the clip would start again from its
        // beginning.
        KrMultisampledEngineSound engine = Engine();
        engine.currentRpm = 1350;
        engine.PlaySound(1350, 0, 0);
        KrDummyLoopAudioSource shared = engine.lowLoadAudio2;
        SoundSource source = shared.GetInChildren<SoundSource>()!;
        int position = source.Position;
        engine.currentRpm = 1450;
        engine.PlaySound(1450, 0, 0);
        Assert.Same(shared, engine.lowLoadAudio1);
        Assert.Equal((low1, position), (source.Clip, source.Position));
    }

    /// <summary>
    /// Writes down the factor that the base class has worked out for each step and plays nothing.
    /// </summary>
    private sealed class Probe : KrComponentSound
    {
        public readonly List<float> Factors = [];

        public override void SetPosition(Vector3 soundPosition) { }

        protected override void UpdateAudioSource() => Factors.Add(currentAudioFactor);
    }

    /// <summary>
    /// ExtremeValue keeps the number farthest from zero with its sign, Add may go beyond 1, and
    /// None lets the last request win.
    /// </summary>
    [Theory]
    [InlineData(KrComponentSound.HandleMultipleUpdates.ExtremeValue, 0.3f, -0.7f, -0.7f)]
    [InlineData(KrComponentSound.HandleMultipleUpdates.Average, 0.4f, 0.8f, 0.6f)]
    [InlineData(KrComponentSound.HandleMultipleUpdates.Add, 0.4f, 0.8f, 1.2f)]
    [InlineData(KrComponentSound.HandleMultipleUpdates.None, 0.8f, 0.4f, 0.4f)]
    public void RequestsOfOneStepBecomeOneFactor(KrComponentSound.HandleMultipleUpdates rule, float first, float second, float factor)
    {
        Probe probe = new SceneObject("probe").Add<Probe>(p => p.handleMultipleUpdates = rule);
        probe.PlayContinuous(first, GroundType.NONE);
        probe.PlayContinuous(second, GroundType.NONE);
        probe.FixedUpdateComponent();
        // A second step without requests has to give 0: they count for one step only.
        probe.FixedUpdateComponent();
        Assert.Equal([factor, 0], probe.Factors, (a, b) => MathF.Abs(a - b) < 1e-5f);
    }

    /// <summary>
    /// With limitOutput set to State, a part at either end of its range, 0 or 1, is silent, and
    /// between them the state itself is the factor. A blow gives the full 1 whatever the state is.
    /// </summary>
    [Theory]
    [InlineData(0, false, null)]
    [InlineData(1, false, null)]
    [InlineData(0.5f, false, 0.5f)]
    [InlineData(0.5f, true, 1f)]
    public void APartTellsItsSoundsWhatItDoes(float state, bool isBlow, float? heard)
    {
        Probe probe = new SceneObject("probe").Add<Probe>();
        var part = new KrComponentSoundDataHodler { soundState = state };
        part.sounds.Add(isBlow
            ? new()
            {
                isEventSound = true,
                triggerEvent = SoundEvent.Hit,
                output = KrComponentSoundDataHodler.OutputValue.None,
                sound = probe
            }
            : new() { limitOutput = KrComponentSoundDataHodler.OutputValue.State, sound = probe });
        // Hit comes together with another flag, so the trigger must be looked for among the flags
        // and not compared as a whole.
        if (isBlow) part.DispatchSoundEvent(SoundEvent.Hit | SoundEvent.On);
        part.ProcessAudio();
        probe.FixedUpdateComponent();
        part.soundState = 0;
        // The event isn't sent again, so the blow may not be heard a second time.
        part.ProcessAudio();
        probe.FixedUpdateComponent();
        Assert.Equal([heard ?? 0, 0], probe.Factors);
    }

    [Fact]
    public void ASoundFadesInGoesOnAndEndsWhenNobodyAsks()
    {
        KrMultisampledComponentSound pump = new SceneObject("pump").Add<KrMultisampledComponentSound>(p =>
        {
            p.mainClip = idle;
            p.loopMain = true;
            p.fade = true;
            p.fadeTime = 0.1f;
            p.stopDelayAfterLossOfInput = 0.1f;
            p.minVolume = 0;
        });
        void Run(int steps, bool asks)
        {
            for (; steps > 0; steps--)
            {
                if (asks) pump.PlayContinuous(1, GroundType.NONE);
                pump.FixedUpdateComponent();
                Frames(1);
            }
        }
        // The fade of 0.1 seconds takes 5 steps of 0.02, so after 3 the volume is near 0.6.
        Run(3, asks: true);
        Assert.InRange(pump.CurrentVolume, 0.3f, 0.8f);
        Run(10, asks: true);
        Assert.Equal(1, pump.CurrentVolume);
        // Four steps are 0.08 seconds, still within the delay of 0.1, so nothing fades yet.
        Run(4, asks: false);
        Assert.Equal(1, pump.CurrentVolume);
        // Delay and fade take about 5 steps each; 18 without a request are enough for both.
        Run(14, asks: false);
        Assert.False(pump.IsPlaying);
        Assert.Equal(0, SoundMixer.PlayingCount);
    }

    [Fact]
    public void NoClipIsChosenTwiceInARowAndNoneIsLeftOut()
    {
        // Each machine has a list of its own.
        SoundClip?[] heard = [.. Enumerable.Range(0, 60).Select(static _ => ClipChoice.Next([low0, low1, low2]))];
        Assert.Equal(3, heard.Distinct().Count());
        Assert.DoesNotContain(heard.Zip(heard.Skip(1)), static pair => pair.First == pair.Second);
        Assert.Same(idle, ClipChoice.Next([idle]));
        Assert.Null(ClipChoice.Next([]));
    }

    /// <summary>
    /// Puts a clip, or null for none, under the two paths of the atmosphere. The test calls it with
    /// null at its end, so that later tests don't hear its clips.
    /// </summary>
    private static void RegisterAtmospheres(SoundClip? day, SoundClip? night)
    {
        Resources.Register("Sound/ambience/atmospheres/atmo_vilage_europe_day", () => day);
        Resources.Register("Sound/ambience/atmospheres/atmo_vilage_europe_night", () => night);
    }

    [Fact]
    public void TheNightHasAnAtmosphereOfItsOwnAndBothAreHeardOnTheWay()
    {
        // Drops the manager of the constructor, so that the one made below finds the clips already
        // registered.
        GameLoop.Reset();
        RegisterAtmospheres(low0, high0);
        KrVisualFxSystem fx = new SceneObject("fx").Add<KrVisualFxSystem>(static fx => fx.dayTimeCurve = Curve.Linear(0, 0, 1, 1));
        KrSoundManager sound = new SceneObject("sound").Add<KrSoundManager>();
        Await("low0");
        fx.SetDaytime(0.95f, instant: true);
        Await("high0 low0");
        Frames(600);
        Assert.Equal("high0", Heard());
        RegisterAtmospheres(null, null);

        string Heard() =>
            string.Join(' ',
                sound.Object.GetAllInChildren<SoundSource>().Where(static s => s.IsPlaying).Select(static s => s.Clip!.Name).Order());

        // Runs frames until the wanted clips are heard, 400 at most, and then compares once more,
        // so that a failure shows what was heard instead.
        void Await(string expected)
        {
            for (int i = 0; i < 400 && Heard() != expected; i++)
            {
                Thread.Sleep(1); // the clip comes from another thread
                Frames(1);
            }
            Assert.Equal(expected, Heard());
        }
    }
}
