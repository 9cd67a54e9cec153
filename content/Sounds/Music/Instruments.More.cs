namespace Kr.Content.Sounds.Music;

// The instruments of the harbour and the city.
internal static partial class Instruments
{
    /// <summary>Two reeds of an accordion that are not quite in tune with each other.</summary>
    public static Wave Reeds(int note, double seconds)
    {
        double turn = Math.Tau * Pitch(note) / Rate;
        return Make(seconds, 0.12, (i, t) =>
        {
            double sum = 0;
            for (int k = 1; k <= 7; k++)
                sum += (Math.Sin(turn * k * i) + 0.8 * Math.Sin(turn * 1.0045 * k * i + k)) / Math.Pow(k, 1.25) * (k % 2 == 0 ? 0.7 : 1);
            return 0.10 * Math.Min(1, t / 0.07) * sum;
        });
    }

    /// <summary>Bars of metal over pipes whose lids turn.</summary>
    public static Wave Vibes(int note, double seconds)
    {
        double turn = Math.Tau * Pitch(note) / Rate;
        return Make(seconds, 0.3, (i, t) =>
        {
            double loudness = 0.32 * Math.Exp(-t / 1.9) * Math.Min(1, t / 0.002) * (0.82 + 0.18 * Math.Sin(Math.Tau * 4.6 * t));
            double blow = 0.22 * Math.Exp(-t / 0.5) * Math.Sin(4 * turn * i) + 0.05 * Math.Exp(-t / 0.05) * Math.Sin(10 * turn * i);
            return loudness * (Math.Sin(turn * i) + blow);
        });
    }

    /// <summary>A wire brush on a drum's skin.</summary>
    public static Wave Brush(double seconds, int seed) =>
        new Wave(seconds, seed: seed).Noise(0.3).BandPass(2600, 0.5).Shape(static t => Math.Min(1, t / 0.006) * Math.Exp(-t / 0.07));

    public static Wave Drum(double seconds) => Make(seconds, 0.05, static (i, t) =>
        0.9 * Math.Exp(-t / 0.13) * Math.Min(1, t / 0.003) * Math.Sin(Math.Tau * (52 * t + 1.1 * (1 - Math.Exp(-t / 0.03)))));

    /// <summary>A hammer on steel, softly.</summary>
    public static Wave Anvil(double seconds)
    {
        var blow = new Wave(seconds, seed: 9);
        foreach (double ratio in new[] { 1, 2.71, 5.15, 8.4 }) blow.Ring(0.002, 620 * ratio, 0.16 / ratio, 0.5 / ratio, 0.001);
        return blow;
    }
}
