/*
 * Synthesises a seamless eight-second loop and a single sound of 4.2 seconds; All hands out their
 * methods as delegates, so no samples are computed until one is called. Layers are brought to a
 * mean loudness with To before mixing, so their ratios hold whatever the filters took away.
 */
namespace Kr.Content.Sounds;

/// <summary>Heard once in a lifetime, on the heath.</summary>
public static class VisitorSounds
{
    public const string Hum = "Sound/visitor/hum", Flush = "Sound/visitor/flush";

    public static IEnumerable<(string Path, Func<Wave> Make)> All => [(Hum, Theremin), (Flush, Gurgle)];

    /// <summary>A tone that wavers over a deep beat.</summary>
    private static Wave Theremin()
    {
        const double Seconds = 8;
        var tone = new Wave(Seconds, loops: true, 600);
        for (int i = 0; i < 8; i++)
        {
            double from = i % 2 == 0 ? 392 : 523, to = i % 2 == 0 ? 523 : 392;
            // Slides start a second apart but last 8 / 7.4, about 1.08 seconds, so neighbours
            // overlap and the last runs over the seam into the first.
            double at = i * Seconds / 8, length = Seconds / 7.4;
            tone.Whistle(at, length, from, to, 0.5).Whistle(at, length, from * 2.01, to * 2.01, 0.12);
        }
        Wave beat = new Wave(Seconds, loops: true, 601).Hum(55, 0.6).Hum(58, 0.6).Hum(110, 0.2);
        return tone.To(0.5).Mix(beat.To(1)).Mix(new Wave(Seconds, loops: true, 602).Noise(1).BandPass(900, 3).To(0.15)).Level(-20);
    }

    /// <summary>Water that turns round and goes, and the last of it.</summary>
    private static Wave Gurgle()
    {
        Wave rush = new Wave(4.2, seed: 605).Noise(1).BandPass(900, 0.6)
            .Shape(static t => Math.Min(1, t * 6) * Math.Exp(-Math.Max(0, t - 1.6) * 1.9));
        var bubbles = new Wave(4.2, seed: 606);
        for (int i = 0; i < 70; i++)
        {
            // The square root crowds bubbles towards the end: a draw of 0.25 already gives 0.3 +
            // 3.4 * 0.5 = 2 seconds.
            double at = 0.3 + 3.4 * Math.Sqrt(bubbles.Any(0, 1));
            bubbles.Whistle(at, 0.07, bubbles.Any(180, 420), bubbles.Any(420, 900), bubbles.Any(0.3, 1) * Math.Min(1, at / 2.2));
        }
        return rush.To(0.6).Mix(bubbles.To(0.5)).LowPass(3800).Peak(-6);
    }
}
