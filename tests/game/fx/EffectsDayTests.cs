/*
 * Tests the clock, day and night, and weather of KrVisualFxSystem, along with things that react to
 * them: listeners, lamps, driving hints, an achievement and dust. A day runs from 0 to 1, with
 * noon at 0.5. The constructor sets up one effects system with a day curve and two spells of
 * weather, puts the game into its running state and starts the clock. Tests then set the hour or
 * weather directly and turn frames, because the changes take effect as frames run.
 */
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.VisualFx;
using DayOrNight = Kr.VisualFx.KrVisualFxSystem.DayOrNight;

namespace Game.Tests;

public sealed class EffectsDayTests : MachinesFixture
{
    private readonly KrVisualFxSystem fx;

    public EffectsDayTests()
    {
        fx = new SceneObject("fx").Add<KrVisualFxSystem>(static fx =>
        {
            fx.dayTimeCurve = Curve.Lines((0, 0), (0.19f, 0.1f), (0.5f, 0.5f), (0.77f, 0.9f), (1, 1));
            // Tests refer to these by index: 0 is the rain and 1 the storm. Each curve has a
            // single key of value 1.
            fx.atmosphereSequences = [new("rain") { rainIntensityCurve = new(new CurveKey(0, 1)) },
                new("storm") { windIntensityCurve = new(new CurveKey(0, 1)) }];
        });
        Frames(20);
        KrAdministration.CurrentState = KrAdministration.State.Game;
        fx.AnimateDayTime = true;
        fx.RegisterForDaytimeChange(new DarkDriving().OnDaytimeChange);
    }

    private void AwaitEndOf(DayOrNight part)
    {
        // Stops after 500 frames, so a part of the day that does not end fails the assertion
        // instead of hanging the test.
        for (int i = 0; i < 500 && fx.IsDayOrNight == part; i++) Frames(1);
        Assert.NotEqual(part, fx.IsDayOrNight);
    }

    /// <summary>
    /// A time lapse covers a fifth of a day per second: from 0.8 to 0.77 is 0.97 of a day by way of
    /// midnight, which takes 4.85 s. Equal hours must end at once and not run a whole day round.
    /// </summary>
    [Theory]
    [InlineData(0.8f, 0.77f, 4.85f)] // through midnight
    [InlineData(0.5f, 1, 2.5f)]
    [InlineData(0.9f, 0.999f, 0.5f)]
    [InlineData(0.4f, 0.4f, 0)]
    public void A_time_lapse_runs_forward_and_ends(float from, float to, float seconds)
    {
        fx.CurrentDaytime = from;
        fx.SetDaytime(to, instant: false);
        Frames((int)(seconds / Clock.Step) + 2);
        float at = fx.CurrentDaytime;
        // A lapse that ends at 1 may already have wrapped to about 0; adding 1 makes 0.003 count
        // as 1.003. The upper margin allows for the frames that run past the target.
        Assert.InRange(at < to - 0.5f ? at + 1 : at, to - 0.0001f, to + 0.012f);
        Frames(50);
        // These 50 frames are one second, in which the clock must be back at its normal 0.0006 and
        // not at the speed of the lapse.
        Assert.Equal(0.0006f, fx.CurrentDaytime - at, 0.0001f);
    }

    [Fact]
    public void The_day_stands_still_in_a_pause_and_a_restart_ends_a_time_lapse()
    {
        fx.SetDaytime(KrPartOfTheDay.Dusk, instant: false);
        Frames(5);
        float at = fx.CurrentDaytime;
        KrAdministration.GamePaused = true;
        Frames(5);
        Assert.Equal(at, fx.CurrentDaytime);
        KrAdministration.GamePaused = false;
        // Stop and SetInitialValues are routines, so each needs frames to run before the next step
        // or check.
        fx.StartRoutine(fx.Stop());
        Frames(2);
        fx.StartRoutine(fx.SetInitialValues());
        Frames(2);
        Assert.False(fx.AnimateDayTime);
        // The lapse was still under way when the game stopped, so its faster step must not survive
        // the restart.
        Assert.Equal(0.0006f, fx.dayTimeStep);
    }

    [Fact]
    public void Listeners_hear_of_dusk_and_dawn_once_and_one_that_fails_keeps_no_other_from_it()
    {
        List<DayOrNight> heard = [];
        // Registered before the recording listener, so its exception comes first and would cut
        // that one off if it were not caught.
        fx.RegisterForDaytimeChange(static _ => throw new InvalidOperationException("broken listener"));
        fx.RegisterForDaytimeChange(heard.Add);
        fx.SetDaytime(0.95f, instant: true);
        Frames(3);
        fx.SetDaytime(0.5f, instant: true);
        Frames(3);
        Assert.Equal([DayOrNight.Night, DayOrNight.Day], heard);
    }

    [Theory]
    [InlineData(false, false, 1)]
    [InlineData(true, false, 0)] // the lamps were on for a moment
    [InlineData(false, true, 0)] // the clock was set
    public void A_night_without_lights_counts(bool lampsOn, bool clockSet, float counted)
    {
        KrVehicle truck = Truck((_, chassis) => Add<KrLightsWrapperComponent>(chassis, "lamps", KrMachineState.Active));
        Drive(truck);
        fx.CurrentDaytime = 0.5f;
        Frames(1);
        // Setting the hour above must not count as tampering with the clock, which would void the
        // achievement, so the mark is cleared before the night begins.
        KrVisualFxSystem.setDayTimeCalled = false;
        // At 0.2 per second a whole day lasts five seconds, so each wait stays within its 500
        // frames.
        fx.dayTimeStep = 0.2f;
        AwaitEndOf(DayOrNight.Day);
        if (clockSet) fx.CurrentDaytime = 0.1f;
        // The first call switches the lamps on and the second off again. They are dark when the
        // night ends, yet that moment of light is enough to lose the achievement.
        if (lampsOn) truck.LightsWrapper!.ToggleHeadLights();
        if (lampsOn) truck.LightsWrapper!.ToggleHeadLights();
        AwaitEndOf(DayOrNight.Night);
        Assert.Equal(counted, Achieved.GetValueOrDefault(KrAchievements.NightWithoutLights));
    }

    [Theory, InlineData(false, 1), InlineData(true, 0)]
    public void Who_drives_into_the_night_without_lights_is_told_once(bool lampsOn, int told)
    {
        const int Hint = -63;
        KrVehicle truck = Truck((_, chassis) => Add<KrLightsWrapperComponent>(chassis, "lamps", KrMachineState.Active));
        Drive(truck);
        if (lampsOn) truck.LightsWrapper!.ToggleHeadLights();
        fx.CurrentDaytime = 0.95f;
        // The hint comes after a delay: not within the first two seconds, but within six, and then
        // once. With the lamps on it does not come at all.
        Frames(100); // 2 s
        Assert.DoesNotContain(Hint, Messages);
        Frames(200);
        Assert.Equal(told, Messages.Count(static id => id == Hint));
    }

    [Fact]
    public void The_weather_of_a_saved_game_goes_on()
    {
        fx.RestoreAtmosphereSequence(1, 0.95f, float.MaxValue);
        Frames(1);
        Assert.InRange(fx.wind.intensity, 0.5f, 0.8f); // half of the storm is left
        // Seven more seconds outlast the rest of the storm. The id then falls back to -1, for no
        // weather, and a time for the next spell is set.
        Frames(350);
        Assert.Equal(-1, fx.ActiveAtmosphereSequenceId);
        Assert.InRange(fx.NextAtmosphereEvent, 0.35f, 1.1f);
    }

    [Fact]
    public void An_unknown_spell_of_weather_is_reported_and_another_will_come()
    {
        // There are two sequences, so index 9 does not exist. The failure is logged, and a next
        // event is still planned, so the weather does not stop for good.
        fx.RestoreAtmosphereSequence(9, 0.5f, float.MaxValue);
        Assert.Contains(Logged.Messages, static m => m.Text.Contains("restore atmosphere sequence failed"));
        Assert.InRange(fx.NextAtmosphereEvent, 0.35f, 1.1f);
    }

    [Fact]
    public void Lamps_burn_below_rain_clouds_as_at_night_and_go_out_after_the_rain()
    {
        // The shops are read from _CityInput by divisibility: they count as lit when its whole
        // part is a multiple of 29, whatever other factors it holds.
        const int ShopsAndSigns = 29;
        List<(bool Lamps, bool Shops)> seen = [];
        // The same hour is looked at before, during and after the rain, so a difference between
        // these comes from the weather and not the clock. The last look, at night, gives the
        // pattern that the rain has to match.
        Look(0.5f);
        fx.StartAtmosphereSequence(0, 0.5f);
        Look(0.5f);
        fx.AtmosphereSequenceEnded();
        Look(0.5f);
        Look(0.95f);
        Assert.Equal([(false, false), (true, true), (false, false), (true, true)], seen);

        void Look(float hour)
        {
            fx.SetDaytime(hour, instant: true);
            // Lamps and shader values follow the new hour as frames run, so they are read a few
            // frames later.
            Frames(3);
            seen.Add((fx.AreLampsLit, (int)ShaderGlobals.Values.GetFloat("_CityInput") % ShopsAndSigns == 0));
        }
    }

    [Fact]
    public void Rain_wets_the_roads_and_they_dry_again()
    {
        fx.StartAtmosphereSequence(0, 0.5f);
        // About one second of rain brings the wetness close to 0.9. After twelve dry seconds it
        // must be exactly 0, not just near it.
        Frames(51);
        Assert.Equal(0.9f, fx.rain.roadWettness, 0.03f);
        fx.AtmosphereSequenceEnded();
        Frames(600);
        Assert.Equal(0, fx.rain.roadWettness);
    }

    [Fact]
    public void Earth_that_is_tipped_in_rain_raises_no_dust()
    {
        var pool = new SceneObject("effects").Add<KrParticlePool>(static pool => pool.templates = [new Template("earth", static () =>
            new SceneObject("earth").Add<KrUnloadParticleReference>(static earth =>
            {
                earth.main = earth.Object.AddChild<Particles>("stream");
                earth.dust = earth.Object.AddChild<Particles>("dust");
                earth.rocks = earth.Object.AddChild<Particles>("clods");
                earth.groundDust = earth.Object.AddChild<Particles>("dust below");
            }).Object)]);
        // The templates are set before Init, and the pool is ready before the shovel asks it for
        // effects.
        pool.Init();
        KrSoilUnloadParticleComponent shovel = new SceneObject("shovel").Add<KrSoilUnloadParticleComponent>(static shovel =>
            shovel.groundTypeEffects = [new(GroundType.SOIL, ParticleType.ExhaustSmoke)]);
        shovel.InitComponent();
        // Wet comes first and dry second with the same shovel, so the second round also shows that
        // the dust returns once the road has dried.
        foreach (float wet in new[] { 0.9f, 0 })
        {
            fx.rain.roadWettness = wet;
            shovel.Play(GroundType.SOIL);
            shovel.DoDust(GroundType.SOIL);
            shovel.DoGroundDust(GroundType.SOIL);
            KrUnloadParticleReference earth = shovel.GetInChildren<KrUnloadParticleReference>()!;
            Assert.True(earth.main!.Emits && earth.rocks!.Emits);
            // Both kinds of dust depend on the wetness, while the falling earth and the clods
            // checked above come out in either case.
            Assert.Equal((wet == 0, wet == 0), (earth.dust!.Emits, earth.groundDust!.Emits));
        }
    }
}
