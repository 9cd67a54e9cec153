/*
 * Lets the effects, lamps and sound run for minutes of game time to see that nothing piles up, and
 * checks that fireworks end cleanly however they are interrupted. The constructor builds one world
 * with music, rain, rockets and a lamp pool, lets it settle, and then sets the day going. Play
 * advances it in fixed frames. Several tests end by comparing dayTimeStep with 0.0006, the
 * ordinary pace of the day, which a show has to give back.
 */
using System.Collections;
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.Sound;
using Kr.VisualFx;
using Xunit;

namespace Game.Tests;

/// <summary>Days, weather, music, fireworks and lamps go on and on.</summary>
public sealed class LongPlayTests : IDisposable
{
    private readonly SoundRecording ears = new();
    private readonly KrVisualFxSystem fx;
    private readonly KrQuellumPool lamps;

    public LongPlayTests()
    {
        GameLoop.Reset();
        foreach (string piece in new[] { "night/night", "explorer/EVO1/day" })
            Resources.Register($"Sound/music/{piece}", static () => new SoundClip("piece", 100, new float[900], channels: 2));
        KrAdministration.CurrentState = KrAdministration.State.Game;
        fx = new SceneObject("fx").Add<KrVisualFxSystem>(static fx =>
        {
            fx.dayTimeCurve = Curve.Linear(0, 0, 1, 1);
            fx.atmosphereSequences = [new("rain") { rainIntensityCurve = new(new CurveKey(0, 1)) }];
            var rocket = new Template("rocket", static () => new SceneObject("rocket").Add<Particles>().Object);
            fx.worldParticleRig = new SceneObject("rig", fx.Object).Add<KrWorldParticleRig>(rig =>
            {
                // Both kinds of rocket share a template, so any Particles component found in the
                // scene counts, whichever kind was fired.
                rig.rocket = rocket;
                rig.rocketGold = rocket;
            });
            fx.fireworksExplosionDeep = new SoundClip("deep", 100, new float[90]);
            fx.fireworksExplosionSparkels = fx.fireworksExplosionDeep;
        });
        lamps = new SceneObject("lamps").Add<KrQuellumPool>(static pool =>
            pool.templates = [new Template("lamp", static () => new SceneObject("lamp").Add<Lamp>().Object)]);
        lamps.Init();
        new SceneObject("sound").Add<KrSoundManager>();
        Play(seconds: 2);
        fx.AnimateDayTime = true;
    }

    public void Dispose()
    {
        KrAdministration.CurrentState = KrAdministration.State.None;
        GameLoop.Reset();
        ears.Dispose();
    }

    /// <summary>
    /// 25 frames of 0.04 seconds make a second. Play(0.04f) is exactly one frame, since the product
    /// rounds to 1.
    /// </summary>
    private static void Play(float seconds)
    {
        for (int i = (int)(seconds * 25); i > 0; i--)
        {
            GameLoop.Frame(0.04f);
            GameLoop.EndFrame();
        }
    }

    /// <summary>
    /// Inactive components count as well, so things that are hidden but kept would show up as
    /// growth.
    /// </summary>
    private static int Count => Scenes.FindAll<Component>(includeInactive: true).Count;

    /// <summary>
    /// Three rounds of 150 seconds. The lamp goes back to the pool at the end of each round, so the
    /// next can take it up again.
    /// </summary>
    private void PlayOn()
    {
        for (int i = 0; i < 3; i++)
        {
            KrQuellumReference? lamp = lamps.GetFlare(FlareType.VehicleHeadLight);
            lamp!.Enabled = true;
            fx.DoFireWorks(new(50, 10, 50), 18.5f);
            KrSoundManager.PlayUISound(KrUISoundId.CLICK);
            Play(150);
            lamps.RecycleFlare(FlareType.VehicleHeadLight, lamp);
        }
    }

    [Fact]
    public void NothingPilesUp()
    {
        // The first run fills pools and caches. What counts is that a second, equal run adds next
        // to nothing to that.
        PlayOn();
        int things = Count, playing = SoundMixer.PlayingCount;
        PlayOn();
        Assert.InRange(Count, things - 3, things + 3);
        Assert.InRange(SoundMixer.PlayingCount, 0, playing + 2);
        Assert.Equal(0.0006f, fx.dayTimeStep);
    }

    [Fact]
    public void OrdinaryFramesMakeNoGarbage()
    {
        KrQuellumReference lamp = lamps.GetFlare(FlareType.VehicleHeadLight)!;
        lamp.Enabled = true;
        // Lets first-time allocations happen before the measurement begins.
        Play(20);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Play(4);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000); // for 100 frames: a coroutine may begin among them
    }

    /// <summary>Whoever leaves the game while rockets burn finds nothing of them in the next one.</summary>
    [Theory]
    [InlineData(1)] // the evening is coming
    [InlineData(9)] // rockets burn
    public void ShowsEndWithTheirGame(float seconds)
    {
        fx.DoFireWorks(new(50, 10, 50), 18.5f);
        Play(seconds);
        // The shutdown is a coroutine driven by hand, with one frame between its steps, as the
        // engine would run it.
        IEnumerator stop = fx.Stop();
        while (stop.MoveNext()) Play(0.04f);
        Assert.Empty(Scenes.FindAll<Particles>(includeInactive: true));
        Assert.Equal(0.0006f, fx.dayTimeStep);
    }

    /// <summary>By day its flashes burnt the picture out, and of two places only one had rockets.</summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void RocketsLightUpTheNightFromAllTheirPlaces(bool getsDark, bool expected)
    {
        SunLight sun = new SceneObject("sun").Add<SunLight>();
        // Far brighter than an ordinary colour, so that finding it on the sun means a flash and
        // not daylight.
        fx.flashColor = new Color(9, 9, 9);
        fx.AnimateDayTime = getsDark;
        // Both cases start at the same time of day; whether it can get dark depends on the
        // animation being on.
        fx.SetDaytime(0.5f, instant: true);
        fx.DoFireWorks(new(50, 10, 50), 18.5f, new Vector3(500, 10, 50));
        Play(5);
        Particles[] rockets = [.. Scenes.FindAll<Particles>()];
        // The second place is at x = 500 and the first at 50, so 400 separates their rockets.
        Assert.Equal(12, rockets.Count(static rocket => rocket.Transform.Position.X > 400));
        bool hasFlashed = false;
        for (int i = 0; i < 450; i++)
        {
            Play(0.04f);
            // Looked at after every single frame for 18 seconds, because a flash may be gone by
            // the next one.
            hasFlashed |= sun.Color == fx.flashColor;
        }
        Assert.Equal(expected, hasFlashed);
    }

    /// <summary>The show waits for nobody who looks at the map or moves the clock.</summary>
    [Fact]
    public void MapAndClockDoNotKeepAShowFromItsEnd()
    {
        fx.DoFireWorks(new(50, 10, 50), 18.5f);
        Play(7);
        KrEvents.MapToggle.Fire(null, new KrMapToggleArgs(true));
        fx.SetDaytime(0.4f, instant: true);
        // No frame has run since the map opened and the clock was moved, so the pace is given back
        // at once and not at the end of the show.
        Assert.Equal(0.0006f, fx.dayTimeStep);
        Play(1);
        KrEvents.MapToggle.Fire(null, new KrMapToggleArgs(false));
        // Time enough for the show to finish with the map closed; no rocket may be left, not even
        // an inactive one.
        Play(30);
        Assert.Empty(Scenes.FindAll<Particles>(includeInactive: true));
        Assert.Equal(0.0006f, fx.dayTimeStep);
    }
}
