using Kr.Sound;

namespace Kr.Content.Sounds;

/// <summary>What loose things make heard when they hit something or are set down: four sounds for each material.</summary>
public static class ImpactSounds
{
    /// <summary>
    /// How a body of one material rings: its lowest tone, those above it, how long they last in seconds, and the noise of the blow.
    /// </summary>
    private sealed record Body(double Pitch, double[] Ratios, double Decay, double Noise, double Brightness);

    private static readonly Dictionary<SoundMaterial, Body> bodies = new()
    {
        [SoundMaterial.Wood] = new(165, [1, 2.4, 4.1, 6.2], 0.035, 0.5, 2600),
        [SoundMaterial.Plastic] = new(235, [1, 1.7, 2.9], 0.028, 0.35, 1900),
        [SoundMaterial.Rock] = new(120, [1, 3.3, 7.9], 0.018, 1.4, 3800),
        [SoundMaterial.Metal] = new(210, [1, 2.76, 4.1, 5.4, 7.3, 8.9, 11.6], 0.16, 0.3, 6000),
    };

    public static IEnumerable<(string Path, Func<Wave> Make)> All => bodies.SelectMany(static entry => new (string, Func<Wave>)[]
    {
        ($"{FolderOf(entry.Key)}/soft", () => Hit(entry.Value, force: 0.3, seed: 1)),
        ($"{FolderOf(entry.Key)}/medium", () => Hit(entry.Value, force: 0.6, seed: 2)),
        ($"{FolderOf(entry.Key)}/hard", () => Hit(entry.Value, force: 1, seed: 3)),
        ($"{FolderOf(entry.Key)}/set", () => SetDown(entry.Value)),
    });

    public static void Set(KrSoundManager sounds) => sounds.physicsMaterialSounds =
        [.. bodies.Keys.Select(static material => new KrSoundManager.PhysicsMaterialSounds(material, FolderOf(material)))];

    private static string FolderOf(SoundMaterial material) => $"Sound/impacts/{material}";

    /// <summary>The harder the blow, the deeper its thump, the longer it rings and the brighter it is.</summary>
    private static Wave Hit(Body body, double force, int seed)
    {
        double decay = body.Decay * (0.7 + 0.6 * force);
        double length = Math.Min(1.2, decay * 6 + 0.15);
        Wave blow = new Wave(length, seed: seed).Noise(body.Noise).LowPass(body.Brightness)
            .Shape(t => Math.Exp(-t / (0.008 + 0.014 * force)));
        for (int i = 0; i < body.Ratios.Length; i++)
        {
            double share = i == 0 ? 1 : (0.2 + 0.5 * force) / i;
            blow.Ring(0, body.Pitch * body.Ratios[i] * blow.Any(0.97, 1.03), share, decay / Math.Sqrt(body.Ratios[i]));
        }
        return blow.Ring(0, 85 - 25 * force, 1.5 * force, 0.05 + 0.04 * force, 0.002, 0.5).LowPass(body.Brightness * 1.6).Peak(-5);
    }

    /// <summary>One edge comes down first.</summary>
    private static Wave SetDown(Body body)
    {
        var both = new Wave(0.8);
        both.Mix(Hit(body, 0.25, 4), 0.6);
        both.Mix(Hit(body, 0.4, 5), 0.8, at: 0.07);
        return both.Peak(-8);
    }
}
