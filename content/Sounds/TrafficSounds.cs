using Kr.Content.Sounds.Music;
using Kr.TrafficSystem;

namespace Kr.Content.Sounds;

/// <summary>What is heard of other people's cars, and of birds that take off.</summary>
internal static class TrafficSounds
{
    public const string Wings = "Sound/traffic/wings";

    /// <summary>Factors on the pitch of the horn: each car takes one that lies far from its neighbours'.</summary>
    private const float LowestHorn = 0.8f, HornRange = 0.45f, GoldenRatio = 0.618f;

    private const string Radio = "Sound/traffic/radio", Engine = "Sound/traffic/engine_";

    private static readonly EngineKind[] engines =
    [
        new("small car", 4, 850, 1.7, 760, 0.25, 0.9, 7, 0.15, 53),
        new("van", 4, 800, 2.2, 620, 0.7, 1, 9, 0.25, 59),
    ];

    /// <summary>Seconds for which a driver may hoot, and how often.</summary>
    private static readonly (double Seconds, int Times)[] hoots = [(0.3, 1), (0.55, 1), (1.1, 1), (0.2, 2)];

    private static readonly string[] horns = [.. hoots.Select(static (_, i) => $"Sound/traffic/horn_{i + 1}")];

    public static IEnumerable<(string Path, Func<Wave> Make)> All =>
    [
        (Wings, TakeOff), (Radio, PlayRadio),
        .. engines.Select(static (kind, i) => (Engine + i, (Func<Wave>)(() => Pass(kind)))),
        .. hoots.Select(static (hoot, i) => (horns[i], (Func<Wave>)(() => Hoot(hoot.Seconds, hoot.Times)))),
    ];

    /// <summary>Makes all that the cars need, on any thread.</summary>
    public static void Prepare()
    {
        for (int i = 0; i < engines.Length; i++) Resources.Load<SoundClip>(Engine + i);
        foreach (string sound in horns.Prepend(Radio)) Resources.Load<SoundClip>(sound);
    }

    /// <summary>Every fifth car is a van. No two in a street have the same horn.</summary>
    public static KrNPCVehicleSoundImplementation Make(int number) => new()
    {
        engineSound = Resources.Load<SoundClip>(Engine + (number % 5 == 4 ? 1 : 0)),
        radioSound = Resources.Load<SoundClip>(Radio),
        horns = Array.ConvertAll(horns, Resources.Load<SoundClip>),
        hornPitch = LowestHorn + HornRange * (number * GoldenRatio % 1),
    };

    /// <summary>Two notes a third apart, and what the houses send back.</summary>
    private static Wave Hoot(double seconds, int times)
    {
        const double Pause = 0.12, Echoes = 0.4;
        var hoots = new Wave(times * (seconds + Pause) + Echoes);
        for (int i = 0; i < times; i++) hoots.Mix(MachineSounds.Horn(seconds, 2400, [392, 494]), 1, i * (seconds + Pause));
        return YardSounds.Distant(hoots, -8);
    }

    /// <summary>Outside a car its tyres are heard more than its engine.</summary>
    private static Wave Pass(EngineKind kind)
    {
        Wave engine = EngineSounds.Loop(kind, 1750, 0.35);
        Wave tyres = new Wave(engine.Length, loops: true, kind.Seed + 7).Noise(1).BandPass(1050, 0.6).HighPass(250, 0.5);
        return engine.To(1).Mix(tyres.To(1.4)).Level(-21);
    }

    /// <summary>Many wings that clap the air, each by itself, fewer and fewer.</summary>
    private static Wave TakeOff()
    {
        var wings = new Wave(2.6, seed: 61);
        for (int i = 0; i < 190; i++)
        {
            double at = wings.Any(0, 1) * wings.Any(0, 2.4);
            wings.Mix(new Wave(0.09, seed: i).Noise(1).BandPass(520 + i % 9 * 60, 0.8).Shape(static t => Math.Sin(Math.PI * t / 0.09)),
                wings.Any(0.3, 1), at);
        }
        return wings.Peak(-9);
    }

    /// <summary>Two bars of a song behind closed windows.</summary>
    private static Wave PlayRadio()
    {
        const double Beat = 0.55;
        int[][] chords = [[57, 60, 64], [53, 57, 60], [48, 52, 55], [55, 59, 62]];
        var song = new Wave(Beat * 16, loops: true, 67);
        for (int bar = 0; bar < 4; bar++)
        {
            foreach (int note in chords[bar]) song.Mix(Instruments.Keys(note + 12, Beat * 4), 0.5, bar * 4 * Beat);
            for (int beat = 0; beat < 4; beat++)
            {
                double at = (bar * 4 + beat) * Beat;
                song.Mix(Instruments.Bass(chords[bar][0] - 12, Beat * 0.9), 0.9, at);
                song.Mix(Instruments.Shaker(0.15, 5), beat % 2 == 0 ? 0.3 : 0.7, at + Beat / 2);
                song.Mix(Instruments.Guitar(chords[bar][(beat + bar) % 3] + 24, Beat * 1.5, 0.5), 0.6, at + Beat / 2);
            }
        }
        return song.LowPass(1100).HighPass(70).Level(-30);
    }
}
