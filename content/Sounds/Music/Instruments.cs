/*
 * Computes single notes as waves from a note number and a length in seconds. Most pitched
 * instruments hand a formula to Make, which samples it and fades its end, while Guitar feeds noise
 * from Burst through a loop of its own. Brush and Shaker shape filtered noise, and Anvil adds up
 * rings. No state is kept between calls, and noise comes from a fixed or given seed.
 */
namespace Kr.Content.Sounds.Music;

/// <summary>Single notes, each as a piece of its own.</summary>
internal static class Instruments
{
    private const int Rate = Wave.Rate;

    /// <summary>
    /// Note 69 is 440 Hz and twelve steps double the pitch, so 57 is 220 Hz.
    /// </summary>
    public static double Pitch(int note) => 440 * Math.Pow(2, (note - 69) / 12.0);

    /// <summary>A nylon string: a burst of noise runs round and round and grows duller.</summary>
    public static Wave Guitar(int note, double seconds, double brightness)
    {
        // Weight of the previous sample in the loop's averaging. The averaging delays the sound by
        // about this many samples, which is why the same value is taken off the period.
        const double Damping = 0.5;
        // The factor lost is applied once per trip round the loop and takes the level to a
        // thousandth after 2.2 + 200 / pitch seconds. At 200 Hz that is 3.2 seconds or 640 trips,
        // so it is about 0.989; the averaging dulls high overtones faster still.
        double pitch = Pitch(note), period = Rate / pitch - Damping, lost = Math.Pow(10, -3 / (pitch * (2.2 + 200 / pitch)));
        // One cell more than the whole samples of the period, so that both neighbours of a
        // fractional delay are at hand.
        int whole = (int)period, size = whole + 1;
        double part = period - whole, last = 0;
        double[] pluck = Burst(size, brightness, note), loop = new double[size];
        // Plucked at a fifth of its length, it lacks every fifth overtone.
        for (int i = 0; i < size; i++) loop[i] = pluck[i] - 0.8 * pluck[(i + size - size / 5) % size];
        var samples = new float[(int)(seconds * Rate)];
        for (int i = 0, at = 0; i < samples.Length; i++)
        {
            int next = at + 1 == size ? 0 : at + 1;
            // loop[next] was written whole samples ago and loop[at] one sample earlier. Mixing
            // them by part tunes the string between samples: a period of 100.3 takes 70 per cent
            // of the first and 30 of the second. This must be read before loop[at] is overwritten.
            double heard = loop[next] * (1 - part) + loop[at] * part;
            loop[at] = lost * ((1 - Damping) * heard + Damping * last);
            last = heard;
            // The fade over the last 0.08 seconds touches the output alone; the loop keeps its
            // level.
            samples[i] = (float)(loop[at] * Math.Min(1, (samples.Length - i) / (0.08 * Rate)));
            at = next;
        }
        Wave string_ = new Wave(samples).HighPass(60);
        // Bands around 105 and 215 Hz are taken from copies and mixed back in, which strengthens
        // the low notes as a hollow body does.
        return string_.Mix(string_.Copy().BandPass(105, 2), 0.5).Mix(string_.Copy().BandPass(215, 2), 0.4);
    }

    /// <summary>
    /// Noise for one trip round the string, the same for the same seed. Brightness 1 leaves the
    /// noise raw and smaller values smooth it; it must be above 0, or there would be nothing to
    /// scale at the end.
    /// </summary>
    private static double[] Burst(int size, double brightness, int seed)
    {
        var chance = new Random(seed);
        var burst = new double[size];
        double soft = 0, sum = 0;
        // The first round settles the smoothing, which starts from 0; the second overwrites its
        // values with the ones that are kept.
        for (int round = 0; round < 2; round++)
            for (int i = 0; i < size; i++)
            {
                soft += brightness * (chance.NextDouble() * 2 - 1 - soft);
                burst[i] = soft;
            }
        foreach (double value in burst) sum += value;
        // Without its mean the burst puts no constant offset into the loop.
        for (int i = 0; i < size; i++) burst[i] -= sum / size;
        // Scales the root mean square to a quarter, whatever the brightness: 0.1 is divided by 0.4
        // and gives 0.25.
        double loudness = Math.Sqrt(burst.Sum(static x => x * x) / size);
        for (int i = 0; i < size; i++) burst[i] /= loudness * 4;
        return burst;
    }

    /// <summary>Tines that are struck softly.</summary>
    public static Wave Keys(int note, double seconds)
    {
        double turn = Math.Tau * Pitch(note) / Rate;
        // The sine bends its own phase, strongly at first and then less, so the tone starts bright
        // and grows pure. The seventh overtone is the short click of the strike.
        return Make(seconds, 0.12, (i, t) => 0.3 * Math.Exp(-t / 1.5) * Math.Min(1, t / 0.003)
            * (Math.Sin(turn * i + 0.9 * Math.Exp(-t / 0.4) * Math.Sin(turn * i)) + 0.06 * Math.Exp(-t / 0.06) * Math.Sin(turn * 7 * i)));
    }

    /// <summary>Many bows that come in one after the other.</summary>
    public static Wave Strings(int note, double seconds, double detune)
    {
        double turn = Math.Tau * Pitch(note) * (1 + detune) / Rate;
        return Make(seconds, 0.9, (i, t) =>
        {
            // The second voice is 0.4 per cent sharper, which at 440 Hz beats about 1.8 times a
            // second. Adding the note number to the phases keeps the notes of a chord from swaying
            // together.
            double a = turn * i + 0.25 * Math.Sin(t * 5.1 + note), b = turn * 1.004 * i + note;
            double tone = Math.Sin(a) + Math.Sin(b) + 0.30 * (Math.Sin(2 * a) + Math.Sin(2 * b)) + 0.13 * Math.Sin(3 * a)
                + 0.07 * Math.Sin(4 * b);
            return 0.12 * Math.Min(1, t / 1.1) * tone;
        });
    }

    /// <summary>A horn or tuba: it grows bright as the breath comes.</summary>
    public static Wave Brass(int note, double seconds)
    {
        double turn = Math.Tau * Pitch(note) / Rate;
        return Make(seconds, 0.06, (i, t) =>
        {
            // Breath rises within 35 ms and then sinks towards 0.8. It sets the volume and also
            // the depth of the phase bending below, so louder is brighter too.
            double breath = Math.Min(1, t / 0.035) * (0.8 + 0.2 * Math.Exp(-t / 0.12));
            double a = turn * i + 0.05 * Math.Sin(t * 32) * Math.Min(1, t);
            return 0.2 * breath * Math.Sin(a + 1.5 * breath * Math.Sin(a) + 0.5 * breath * Math.Sin(2 * a));
        });
    }

    public static Wave Bass(int note, double seconds)
    {
        double turn = Math.Tau * Pitch(note) / Rate;
        // The overtones fade in 0.3 and 0.12 seconds against 1.1 for the ground note, so the pluck
        // is bright and the rest round.
        return Make(seconds, 0.1, (i, t) => 0.4 * Math.Min(1, t / 0.012) * Math.Exp(-t / 1.1)
            * (Math.Sin(turn * i) + 0.35 * Math.Exp(-t / 0.3) * Math.Sin(2 * turn * i)
                + 0.12 * Math.Exp(-t / 0.12) * Math.Sin(3 * turn * i)));
    }

    public static Wave Shaker(double seconds, int seed) =>
        new Wave(seconds, seed: seed).Noise(0.25).HighPass(4200).Shape(t => Math.Min(1, t / 0.012) * Math.Exp(-t / 0.03));

    /// <summary>
    /// Calls sound with the sample's index and its time in seconds. The fade stays at 1 until
    /// release seconds remain and then falls almost to 0, so that the end does not click. A note
    /// shorter than its release starts below full level: 0.06 seconds with a release of 0.12 begins
    /// at half.
    /// </summary>
    private static Wave Make(double seconds, double release, Func<int, double, double> sound)
    {
        var samples = new float[(int)(seconds * Rate)];
        for (int i = 0; i < samples.Length; i++)
            samples[i] = (float)(sound(i, (double)i / Rate) * Math.Min(1, (samples.Length - i) / (release * Rate)));
        return new Wave(samples);
    }

    // The instruments of the harbour and the city.

    /// <summary>Two reeds of an accordion that are not quite in tune with each other.</summary>
    public static Wave Reeds(int note, double seconds)
    {
        double turn = Math.Tau * Pitch(note) / Rate;
        return Make(seconds, 0.12, (i, t) =>
        {
            double sum = 0;
            // The second reed is 0.45 per cent sharper and shifted in phase by k, which gives the
            // slow beating. Even overtones are held to 0.7.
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
            // The last factor swings between 0.64 and 1, 4.6 times a second.
            double loudness = 0.32 * Math.Exp(-t / 1.9) * Math.Min(1, t / 0.002) * (0.82 + 0.18 * Math.Sin(Math.Tau * 4.6 * t));
            double blow = 0.22 * Math.Exp(-t / 0.5) * Math.Sin(4 * turn * i) + 0.05 * Math.Exp(-t / 0.05) * Math.Sin(10 * turn * i);
            return loudness * (Math.Sin(turn * i) + blow);
        });
    }

    /// <summary>A wire brush on a drum's skin.</summary>
    public static Wave Brush(double seconds, int seed) =>
        new Wave(seconds, seed: seed).Noise(0.3).BandPass(2600, 0.5).Shape(static t => Math.Min(1, t / 0.006) * Math.Exp(-t / 0.07));

    /// <summary>
    /// The phase grows faster at the start, so the pitch drops from about 89 Hz to 52 Hz within a
    /// few hundredths of a second.
    /// </summary>
    public static Wave Drum(double seconds) => Make(seconds, 0.05, static (i, t) =>
        0.9 * Math.Exp(-t / 0.13) * Math.Min(1, t / 0.003) * Math.Sin(Math.Tau * (52 * t + 1.1 * (1 - Math.Exp(-t / 0.03)))));

    /// <summary>A hammer on steel, softly.</summary>
    public static Wave Anvil(double seconds)
    {
        var blow = new Wave(seconds, seed: 9);
        // The ratios are not whole numbers, which makes it sound like metal rather than a string.
        // Dividing by the ratio makes the higher rings weaker and shorter.
        foreach (double ratio in new[] { 1, 2.71, 5.15, 8.4 }) blow.Ring(0.002, 620 * ratio, 0.16 / ratio, 0.5 / ratio, 0.001);
        return blow;
    }
}
