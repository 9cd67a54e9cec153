/*
 * Compares the answers of KrAdministration and KrDeviceSpecs with worked examples: state flags,
 * frame rate, pausing, battery and screen measures. Most are static and need no loaded game. The
 * meter alone needs an instance, which is added inactive so that the test itself decides when it
 * measures.
 */
using Kr;
using Kr.Engine;
using Kr.Events;
using static Kr.KrAdministration;

namespace Game.Tests;

/// <summary>What the game is doing, and what the computer below it can bear.</summary>
public sealed class AppStateTests : UiFixture
{
    /// <summary>
    /// The state is a set of flags, and any flag beside Game stops the game here. The map and the
    /// vehicle hall still hear gestures; a menu or a pause does not.
    /// </summary>
    [Theory]
    [InlineData(State.Game, true, true)]
    [InlineData(State.Game | State.Map, false, true)]
    [InlineData(State.Game | State.Menu, false, false)]
    [InlineData(State.Game | State.Paused, false, false)]
    [InlineData(State.VehicleHall, false, true)]
    public void The_game_runs_only_while_nothing_lies_over_it(State state, bool runs, bool hearsGestures)
    {
        CurrentState = state;
        Assert.Equal((runs, hearsGestures), (GameRunning, GesturesActive));
    }

    [Fact]
    public void The_meter_counts_pictures_and_not_the_frames_between_them()
    {
        KrAdministration game = IdleManager.Add<KrAdministration>();
        for (int i = 0; i < 60; i++)
        {
            // Sixty frames of 1/30 second are two seconds. Every third is shown, which makes 20
            // pictures, or 10 a second.
            GameLoop.Frame(1 / 30f, isShown: i % 3 == 2);
            GameLoop.EndFrame();
            game.MeasureFrameRate();
        }
        Assert.Equal(10, FPS, 0.1f);
    }

    [Fact]
    public void Only_who_has_paused_the_game_hears_that_it_was_his_doing()
    {
        KrEvents.GamePaused += Note;
        // The result tells whether the call changed anything. The second pause returns false and
        // raises no event, so two calls are noted and not three.
        Assert.Equal([true, false, true], [SetGamePaused(true), SetGamePaused(true), SetGamePaused(false)]);
        KrEvents.GamePaused -= Note;
        Assert.Equal(["True", "False"], Told);
        Assert.Equal(1, Clock.Scale);

        void Note(KrGamePausedArgs args) => Told.Add(args.gamePaused.ToString());
    }

    /// <summary>
    /// A level of -1 does not count as low: a charging device keeps its 60 frames with it. Below
    /// that, 0.29 brings 30 even on a desktop, while 0.8 on battery brings 30 only elsewhere.
    /// </summary>
    [Theory]
    [InlineData(BatteryStatus.Charging, 0.29f, false, 30)]
    [InlineData(BatteryStatus.Charging, -1, false, 60)]
    [InlineData(BatteryStatus.Discharging, 0.8f, false, 30)]
    [InlineData(BatteryStatus.Full, 1, false, 60)]
    [InlineData(BatteryStatus.Unknown, -1, false, 30)]
    [InlineData(BatteryStatus.Discharging, 0.8f, true, 60)]
    [InlineData(BatteryStatus.Discharging, 0.29f, true, 30)]
    public void A_low_battery_gets_fewer_frames(BatteryStatus status, float level, bool isDesktop, int frames) =>
        Assert.Equal(frames, FrameRateFor(status, level, isDesktop));

    [Fact]
    public void Screens_are_measured_in_inches_and_their_safe_area_lies_on_them()
    {
        // 1080 by 1920 points at 480 per inch are 2.25 by 4 inches, with a diagonal of 4.59. Zero
        // points per inch give infinity instead of an exception.
        Assert.Equal([4.59f, 9.43f, float.PositiveInfinity],
            [KrDeviceSpecs.GetSizeInInches(1080, 1920, 480), KrDeviceSpecs.GetSizeInInches(1600, 2560, 320),
                KrDeviceSpecs.GetSizeInInches(1280, 720, 0)]);
        // The left edge moves from -10 to 0, the width is cut to 1280, and from 50 upwards 670 of
        // the 720 remain.
        Assert.Equal(new Area(0, 50, 1280, 670), KrDeviceSpecs.ClampSafeArea(new(-10, 50, 1400, 720), 1280, 720));
    }
}
