/*
 * Plays one session from the driver's seat and judges it by numbers: loudness, pace of the day,
 * brightness of the sky, HUD coverage and draw counts. The stages of Play build on each other,
 * through the seated machine, the picture settings, the lamps and one recording that spans the
 * run. ShowAt sets hour and camera for each picture, while Loudness lets time pass itself to
 * gather samples.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// The player's machine is heard (also in out/WorksThroughTheDay.wav), the day passes over it, and its lamps light the night.
/// </summary>
public sealed class WorksThroughTheDay : Journey
{
    protected override void Play()
    {
        using var sound = new SoundRecording();
        TakeTheSeat();
        KrMachine machine = KrMachineManager.CurrentMachine!;
        Until(() => machine.IsStarted, "the engine runs");
        Pass(1);
        Check(Loudness(sound, 1) > -50, "the engine is heard");

        KrVisualFxSystem fx = KrVisualFxSystem.Instance;
        float before = fx.CurrentDaytime;
        Pass(1);
        // One second may add 0.0005 to 0.0007. With noon at 0.5 a day spans 0 to 1, so it lasts
        // about 1 / 0.0006 = 1667 seconds.
        CheckNear(before + 0.0006f, fx.CurrentDaytime, 0.0001f, "the time of day a second later");
        PictureSettings.Apply(PictureLevel.Medium);
        PictureSettings.EdgeSamples = 0;
        KrQualitySettings.FogMultiplier = 1;
        KrQualitySettings.StreetLamps = true;
        Shot noon = ShowAt(0.5f, "noon");
        CheckHud(noon);
        CountDraws();
        Tap(KeyCode.L);
        Check(machine.LightsWrapper!.HeadlightsEnabled, "the head lamps are on");
        Shot dusk = ShowAt(0.765f, "dusk");
        Shot night = ShowAt(0.9f, "night");
        Rect sky = noon.Part(0.2f, 0.85f, 0.6f, 1);
        float dark = night.Brightness(sky);
        // Night must stay below 70% of both others in the same strip of sky: with noon at 0.60 and
        // dusk at 0.40, below 0.28.
        Check(dark < noon.Brightness(sky) * 0.7f && dark < dusk.Brightness(sky) * 0.7f,
            $"the night is dark: {dark:0.00} after {noon.Brightness(sky):0.00} at noon and {dusk.Brightness(sky):0.00} at dusk");

        KrMachine truck = SitIn(KrMachine.MachineID.Velk_A40_ArticulatedTruck);
        if (!truck.LightsWrapper!.HeadlightsEnabled) Tap(KeyCode.L);
        truck.LightsWrapper.ToggleRotatingLights();
        ShowAt(0.9f, "truck by night");
        ShowAt(0.765f, "truck at dusk");
        ShowAt(0.4f, "truck");
        Press(KeyCode.W);
        Pass(1.5f);
        ShowAt(0.4f, "truck pulls");
        Release(KeyCode.W);
        sound.SaveWave(Path.Combine(Harness.OutFolder, "WorksThroughTheDay.wav"));
        Check(sound.Peak < -3, $"nothing comes near the loudspeakers' limit ({sound.Peak} dB)");
    }

    /// <summary>The instruments are there, and leave the middle of the picture to the world.</summary>
    private static void CheckHud(Shot shot)
    {
        float instruments = shot.Covered(shot.Part(0.63f, 0.74f, 0.81f, 0.86f));
        float middle = shot.Covered(shot.Part(0.25f, 0, 0.75f, 0.7f));
        Check(instruments > 0.8f && middle < 0.02f, $"the HUD covers {instruments:0%} of its place and {middle:0%} of the middle");
    }

    /// <summary>What the player sees must not cost more than an ordinary graphics card can do sixty times a second.</summary>
    private void CountDraws()
    {
        Step();
        Window.Draw();
        // The lower bounds matter too: a nearly empty frame would be cheap, yet must not pass.
        Check(PictureStatistics.DrawCalls is > 50 and <= 500, $"{PictureStatistics.DrawCalls} draws make up a frame at medium quality");
        Check(PictureStatistics.Triangles is > 100_000 and <= 2_000_000,
            $"{PictureStatistics.Triangles} triangles make up a frame at medium quality");
    }

    /// <summary>
    /// Mean power in dB of just the samples that arrive while the given seconds pass. The 1e-12
    /// holds pure silence at -120 dB instead of minus infinity; a mean square of 0.00001 gives -50.
    /// </summary>
    private float Loudness(SoundRecording sound, float seconds)
    {
        int before = sound.Samples.Length;
        Pass(seconds);
        double sum = 0;
        foreach (float sample in sound.Samples[before..]) sum += sample * sample;
        return (float)(10 * Math.Log10(sum / (sound.Samples.Length - before) + 1e-12));
    }

    private Shot ShowAt(float hour, string name)
    {
        KrVisualFxSystem.Instance.SetDaytime(hour, instant: true);
        Pass(0.5f);
        // The camera is placed after the half second, from where the machine is by then, so a
        // truck under way stays in the picture.
        Transform eye = Camera.Main!.Transform, main = KrMachineManager.CurrentMachine!.MainTransform!;
        eye.Position = main.ToWorldPoint(new(-11, 3.4f, 12));
        eye.LookAt(main.ToWorldPoint(new(0, 2.2f, 1)));
        return Picture(name);
    }
}
