/*
 * Keeps a shower of rain over the main camera. OnCreate makes the two particle systems and two
 * sound loops that the other methods use. On each frame OnFrame reads the strength of the rain and
 * the wind, moves the shower and sets its rate, then has Splash cast rays for the landing drops
 * and Hear set the volumes. Without rain or a camera it stops the drops and goes no further.
 */
using Kr.Sound;
using Kr.VisualFx;

namespace Kr.Content.Effects;

/// <summary>Rain as it is seen and heard round the camera: falling drops, and splashes where they land.</summary>
public sealed class Rainfall : Component, IFrameHook
{
    private const float FallSpeed = 9.5f, DropsPerSecond = 3200;

    /// <summary>Metres above the camera at which drops begin, and across the shower.</summary>
    private const float Height = 7.5f, Width = 26;

    /// <summary>Metres round the camera within which splashes are seen; a drop is caught so far above and below.</summary>
    private const float SplashReach = 11, RoofHeight = 8, Depth = 14;

    private const int MostSplashesInAFrame = 10;

    private static readonly FastRandom chance = new();
    private static readonly ShaderValue slant = "slant", nearest = "_cutoffDistance";

    private readonly Material streaks = new("Rain", "rain") { Blend = Blend.Alpha };
    private Particles drops = null!, splashes = null!;
    private KrDummyLoopAudioSource patter = null!, roof = null!;
    private float cab;
    private bool isPatterMade;

    protected override void OnCreate()
    {
        streaks.Values.Set(nearest, 1.6f);   // none within the cab
        drops = Object.Add<Particles>(p =>
        {
            p.PlaysAtOnce = false;
            p.Material = streaks;
            p.StartColor = new(0.75f, 0.80f, 0.86f, 0.5f);
            p.ColorOverLife = new();
            p.StartSize = 0.75f;
            p.StartSpeed = FallSpeed;
            // At a steady 9.5 a second a drop covers about 11.9 in this time, from 7.5 above the
            // camera to some 4.4 below it.
            p.StartLife = 1.25f;
            p.Spread = 0.6f;
            p.Variation = 0.12f;
            p.Box = new(Width, Width, 1);
            // In full rain 3200 a second for 1.25 seconds make 4000 alive; the limit of 4160
            // leaves a little room.
            p.MostAlive = (int)(DropsPerSecond * 1.3f);
        });
        // On an object of its own, because Splash moves it to every hit while the drops stay above
        // the camera.
        splashes = new SceneObject("Splashes", Object).Add<Particles>(static p =>
        {
            p.PlaysAtOnce = false;
            p.StartColor = new(0.86f, 0.9f, 0.95f, 0.42f);
            p.StartSize = 0.035f;
            p.Growth = 3.2f;
            p.StartSpeed = 0.7f;
            p.StartLife = 0.22f;
            p.Spread = 60;
            p.Gravity = 0.5f;
            p.MostAlive = 260;
            p.EndDistance = 30;
        });
        patter = AddLoop(KrSoundType.Environment);
        roof = AddLoop(KrSoundType.Fx);
    }

    private KrDummyLoopAudioSource AddLoop(KrSoundType type) => Object.Add<KrDummyLoopAudioSource>(loop =>
    {
        loop.spatialBlend = 0;
        loop.mixerGroup = KrSoundManager.GetMixerGroup(type);
    });

    public void OnFrame()
    {
        if (!KrVisualFxSystem.Instance) return;
        float rain = KrVisualFxSystem.Instance.rain.intensity;
        Camera? camera = Camera.Main;
        if (rain <= 0 || !camera)
        {
            if (drops.IsPlaying) drops.Stop();
            return;
        }
        Vector3 fall = new Vector3(0, -FallSpeed, 0) + KrVisualFxSystem.Instance.wind.WindVector * 0.4f;
        // Not brought back to length 1: with a level view the shower lies 7.8 ahead, and when the
        // camera looks straight down it stays overhead.
        Vector3 ahead = camera.Transform.Forward with { Y = 0 };
        // The start is moved upwind by 0.6 seconds of sideways drift, so that slanting drops still
        // pass the camera. Z serves as the up direction because the fall is nearly parallel to Y.
        Transform.SetPose(camera.Transform.Position + new Vector3(0, Height, 0) + ahead * (Width * 0.3f) - fall with { Y = 0 } * 0.6f,
            Turn.Look(fall, Vector3.UnitZ));
        streaks.Values.Set(slant, new Vector4(fall / FallSpeed, 0));
        drops.Rate = rain * DropsPerSecond;
        if (!drops.IsPlaying) drops.Play();
        Splash(rain, camera.Transform.Position + ahead * (SplashReach * 0.6f));
        Hear(rain);
    }

    /// <summary>On whatever a drop meets first: a roof, the machine, the street.</summary>
    private void Splash(float rain, Vector3 middle)
    {
        // While time stands still, splashes would pile up without ageing.
        if (Clock.Delta <= 0) return;
        // Rounded down: rain of 0.5 gives 5 rays a frame, and below 0.1 there are none.
        for (int i = (int)(rain * MostSplashesInAFrame); i > 0; i--)
        {
            var (sin, cos) = MathF.SinCos(chance.Between(0, MathF.Tau));
            // The square root spreads the hits evenly over the circle; without it they would crowd
            // in the middle. A draw of 0.25 lands at half the reach, 5.5.
            Vector3 from = middle + new Vector3(sin, 0, cos) * (SplashReach * MathF.Sqrt((float)chance.NextDouble()));
            from.Y += RoofHeight;
            if (!Physics.Raycast(from, -Vector3.UnitY, out RayHit hit, RoofHeight + Depth, triggers: TriggerQuery.Ignore)) continue;
            splashes.Transform.SetPose(hit.Point + new Vector3(0, 0.03f, 0), Turn.Look(hit.Normal, Vector3.UnitX));
            splashes.Emit(1);
        }
    }

    private void Hear(float rain)
    {
        if (!isPatterMade && SoundMixer.HasDevice)
        {
            // Set before the loading starts, so that it is asked for once and not on every frame
            // until the clips arrive.
            isPatterMade = true;
            MainThread.Work(static () => Resources.Load<SoundClip>("Sound/ambience/rain"), clip => patter.Clip = clip);
            MainThread.Work(static () => Resources.Load<SoundClip>(Sounds.NatureSounds.RainOnCab), clip => roof.Clip = clip);
        }
        // Stands before the check of the patter's clip, so the drumming doesn't wait for that
        // clip.
        if (KrSoundManager.Instance) Drum(rain);
        if (!patter.Clip) return;
        patter.volume = MathF.Sqrt(rain) * 0.9f * (KrSoundManager.Instance ? KrSoundManager.Instance.AmbientFactor : 1);
        patter.Play();
    }

    /// <summary>Over the driver's head the drops drum on sheet metal.</summary>
    private void Drum(float rain)
    {
        const float Rate = 6;
        // Moves a share of the remaining way, 0.1 at 60 frames a second, so the sound fades when
        // the driver gets in or out. The cap of 1 stops a frame longer than a sixth of a second
        // from overshooting.
        cab = float.Lerp(cab, KrSoundManager.Instance.IsInCab ? 1 : 0, Math.Min(1, Rate * Clock.Delta));
        roof.volume = MathF.Sqrt(rain) * cab;
        roof.Play();
    }
}
