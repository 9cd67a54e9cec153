using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Content.Sounds;
using Kr.Content.World;
using Kr.Engine;
using Kr.Events;
using Kr.Persistence;
using Kr.Scene.GridSystem;
using Kr.Scene.Terrain;
using Kr.Sound;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// What places sound like, for half a minute each, in out/HearsTheCountry-PLACE.wav. Nothing comes near the loudspeakers' limit, and
/// nothing is silent.
/// </summary>
public sealed class HearsTheCountry : WorldViews
{
    private const float Seconds = 30;

    private static readonly Dictionary<string, (Vector2 At, float Hour)> places = new()
    {
        ["town"] = (new(-300, -330), 0.45f), ["port"] = (new(660, -60), 0.5f), ["city"] = (new(-533, 640), 0.5f),
        ["heath"] = (new(20, -850), 0.4f), ["night"] = (new(-300, -330), 0.95f), ["river"] = (new(440, -330), 0.6f),
    };

    protected override int Reach => 3;

    public override IEnumerable<string> Cases => places.Keys;

    protected override void Begin()
    {
        AllModels.Register();
        AllScenes.Register();
        AllSounds.Register();
        MainScene.Build(typeof(KrLayerManager), typeof(KrInputManager), typeof(KrCameraManager), typeof(KrVisualFxSystem),
            typeof(KrTerrainManager), typeof(KrPersistenceManager), typeof(KrPoolManager), typeof(KrGridManager), typeof(KrSoundManager));
    }

    protected override void Play()
    {
        using var sound = new SoundRecording();
        (Vector2 at, float hour) = places[Case];
        LoadWorld();
        KrVisualFxSystem.Instance.SetDaytime(hour, instant: true);
        KrSoundManager.Instance.MusicVolume = KrQualitySettings.MusicVolume; // else it would be as loud as it can be
        Vector3 ground = at.At(Layout.Shared.Ground.HeightAt(at));
        KrSoundManager.Instance.groundHeight = ground.Y;
        Camera.Main!.Transform.Position = ground + new Vector3(0, 3, 0);
        KrEvents.GameStarted.Fire(null, new KrGameStartedArgs(true)); // from now on the camera manager knows where the camera is
        LoadRound(ground);
        Pass(12); // the atmosphere of the last place fades out
        int before = sound.Samples.Length;
        Pass(Seconds);
        double sum = 0;
        foreach (float sample in sound.Samples[before..]) sum += sample * sample;
        double level = 10 * Math.Log10(sum / (sound.Samples.Length - before) + 1e-12);
        sound.SaveWave(Path.Combine(Harness.OutFolder, $"{nameof(HearsTheCountry)}-{Case}.wav"));
        Console.WriteLine($"{Case}: mean {level:0.0} dB, peak {sound.Peak:0.0} dB, {SoundMixer.PlayingCount} sounds");
        Check(sound.Peak < -3, $"nothing comes near the loudspeakers' limit ({sound.Peak} dB)");
        Check(level is > -60 and < -20, $"it is neither silent nor loud ({level:0} dB)");
    }
}
