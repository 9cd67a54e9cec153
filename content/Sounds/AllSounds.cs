using Kr.Content.Effects;
using Kr.Content.Sounds.Music;

namespace Kr.Content.Sounds;

/// <summary>Every sound of the game by its path. All are computed, once on a computer for each build of the game.</summary>
public static class AllSounds
{
    public static IEnumerable<(string Path, Func<Wave> Make)> List =>
        [.. EngineSounds.All, .. MachineSounds.All, .. EarthSounds.All, .. ImpactSounds.All, .. InterfaceSounds.All, .. NatureSounds.All,
            .. CountrySounds.All, .. YardSounds.All, .. Fireworks.Sounds, .. PeopleSounds.All, .. VisitorSounds.All, .. TrafficSounds.All,
            .. StreetSounds.All, .. DistantSounds.All];

    public static void Register()
    {
        TuneList.Register();
        foreach (var (path, make) in List) Resources.Register<SoundClip>(path, () => Get(path, make));
    }

    /// <summary>Reads a sound that an earlier start has computed, or computes and keeps it.</summary>
    private static SoundClip Get(string path, Func<Wave> make)
    {
        SoundClip clip = KeptFile.Get(path,
            file => new SoundClip(path, Wave.Rate, ModelFile.ReadArray<short>(file)),
            static (file, clip) => ModelFile.WriteArray(file, clip.Samples),
            () => make().ToClip(path));
        return Surrounds(path) ? new SoundClip(path, () => new EndlessStream(clip.Samples)) : clip;
    }

    /// <summary>The weather and the hum of a place come from nowhere in particular.</summary>
    private static bool Surrounds(string path) =>
        path.StartsWith("Sound/ambience/atmospheres/", StringComparison.Ordinal) || path == "Sound/ambience/rain";

    /// <summary>Computes them all in the background, so that none has to be waited for later.</summary>
    public static Task Prepare() => BehindTheMenu.Run(static () =>
        Parallel.ForEach(List, new ParallelOptions { MaxDegreeOfParallelism = 2 }, static sound => Resources.Load<SoundClip>(sound.Path)));
}
