namespace Kr.Content.Sounds;

/// <summary>A piece of sound in the making. What is written over the end of a loop goes on at its start, so loops have no seam.</summary>
public sealed class Wave
{
    public const int Rate = 32000;

    private readonly float[] samples;
    private readonly Random chance;

    public Wave(double seconds, bool loops = false, int seed = 1)
    {
        samples = new float[Math.Max(1, (int)(seconds * Rate))];
        Loops = loops;
        chance = new Random(seed);
    }

    public Wave(float[] samples)
    {
        this.samples = samples;
        chance = new Random(1);
    }

    public bool Loops { get; }

    public double Length => (double)samples.Length / Rate;

    public ReadOnlySpan<float> Samples => samples;

    public double Any(double from, double to) => from + (to - from) * chance.NextDouble();

    /// <summary>
    /// A damped tone: a struck bar, an engine's thump. It swells within `attack` seconds and falls to a third in `decay`.
    /// </summary>
    public Wave Ring(double at, double pitch, double volume, double decay, double attack = 0.001, double bend = 0, double phase = 0)
    {
        int count = (int)(Math.Min(decay * 7, Loops ? Length : Length - at) * Rate), first = (int)Math.Round(at * Rate);
        double angle = phase;
        for (int i = 0; i < count; i++)
        {
            double t = (double)i / Rate;
            Add(first + i, volume * Math.Min(1, t / attack) * Math.Exp(-t / decay) * Math.Sin(angle));
            angle += Math.Tau * pitch * (1 + bend * Math.Exp(-t / decay)) / Rate;
        }
        return this;
    }

    /// <summary>A tone that fills the piece; in a loop its pitch gives way a little to come out even.</summary>
    public Wave Hum(double pitch, double volume, double phase = 0)
    {
        double waves = Loops ? Math.Round(pitch * Length) : pitch * Length;
        for (int i = 0; i < samples.Length; i++) samples[i] += (float)(volume * Math.Sin(phase + Math.Tau * waves * i / samples.Length));
        return this;
    }

    /// <summary>A tone that slides from one pitch to another, swelling and dying away.</summary>
    public Wave Whistle(double at, double seconds, double from, double to, double volume)
    {
        int count = (int)(seconds * Rate), first = (int)(at * Rate);
        double angle = 0, pitch = from, slide = Math.Pow(to / from, 1.0 / count);
        for (int i = 0; i < count; i++, pitch *= slide)
        {
            angle += Math.Tau * pitch / Rate;
            Add(first + i, volume * Math.Sin(Math.PI * i / count) * Math.Sin(angle));
        }
        return this;
    }

    public Wave Noise(double volume)
    {
        for (int i = 0; i < samples.Length; i++) samples[i] += (float)(volume * Any(-1, 1));
        return this;
    }

    /// <summary>A single push of the air. Filters make a sound of it.</summary>
    public Wave Push(double at, double volume)
    {
        double place = at * Rate, share = place - Math.Floor(place);
        Add((int)Math.Floor(place), volume * (1 - share));
        Add((int)Math.Floor(place) + 1, volume * share);
        return this;
    }

    public Wave Copy()
    {
        var copy = new Wave(Length, Loops);
        samples.CopyTo(copy.samples, 0);
        return copy;
    }

    /// <summary>
    /// Sends it through a pipe that is open at its far end: what comes back at the end runs through again, duller each time.
    /// </summary>
    /// <param name="metres">Long pipes sound deep.</param>
    /// <param name="echo">Share that comes back, below 1.</param>
    /// <param name="dullness">0 bright to 1.</param>
    public Wave Pipe(double metres, double echo, double dullness)
    {
        const double SoundInHotGas = 480;
        var pipe = new float[Math.Max(2, (int)(2 * metres / SoundInHotGas * Rate))];
        double dull = 0;
        for (int round = Loops ? 0 : 1, at = 0; round < 2; round++)
            for (int i = 0; i < samples.Length; i++, at = (at + 1) % pipe.Length)
            {
                dull += (1 - dullness) * (pipe[at] - dull);
                pipe[at] = (float)(samples[i] - echo * dull);
                if (round == 1) samples[i] = pipe[at];
            }
        return this;
    }

    /// <summary>Adds another piece, as often as asked for, by its own shape.</summary>
    public Wave Mix(Wave other, double volume = 1, double at = 0)
    {
        int first = (int)Math.Round(at * Rate);
        for (int i = 0; i < other.samples.Length; i++) Add(first + i, other.samples[i] * volume);
        return this;
    }

    /// <summary>Turns a loop so that one of its tones begins it on the way up. Loops that play together don't cancel that tone.</summary>
    /// <param name="waves">Of the tone, in the whole loop.</param>
    public Wave BeginWith(int waves)
    {
        double sine = 0, cosine = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            var (sin, cos) = Math.SinCos(Math.Tau * waves * i / samples.Length);
            sine += samples[i] * sin;
            cosine += samples[i] * cos;
        }
        int late = (int)Math.Round(-Math.Atan2(cosine, sine) / Math.Tau / waves * samples.Length);
        float[] all = [.. samples];
        for (int i = 0; i < all.Length; i++) samples[i] = all[(i + late + all.Length) % all.Length];
        return this;
    }

    /// <summary>Multiplies with another piece of the same length, which is scaled and then raised.</summary>
    public Wave Times(Wave other, double scale, double raise)
    {
        for (int i = 0; i < samples.Length; i++) samples[i] *= (float)(other.samples[i] * scale + raise);
        return this;
    }

    /// <summary>Multiplies with a volume that depends on the time in seconds.</summary>
    public Wave Shape(Func<double, double> volume)
    {
        for (int i = 0; i < samples.Length; i++) samples[i] *= (float)volume((double)i / Rate);
        return this;
    }

    public Wave LowPass(double pitch, double resonance = 0.7) => Filter(pitch, resonance, 0);

    public Wave HighPass(double pitch, double resonance = 0.7) => Filter(pitch, resonance, 1);

    public Wave BandPass(double pitch, double resonance = 1) => Filter(pitch, resonance, 2);

    /// <summary>Rounds off what is too loud, as a loudspeaker or a hard-pressed engine does.</summary>
    public Wave Drive(double much)
    {
        for (int i = 0; i < samples.Length; i++) samples[i] = (float)(Math.Tanh(samples[i] * much) / Math.Tanh(much));
        return this;
    }

    /// <summary>Brings the loudest moment to this many decibels below what can be played.</summary>
    public Wave Peak(double decibels)
    {
        float peak = Loudest;
        float factor = peak > 0 ? (float)(Math.Pow(10, decibels / 20) / peak) : 0;
        for (int i = 0; i < samples.Length; i++) samples[i] *= factor;
        return this;
    }

    public float Loudest => samples.Max(MathF.Abs);

    /// <summary>The mean over the whole piece.</summary>
    public double Loudness
    {
        get
        {
            double sum = 0;
            foreach (float sample in samples) sum += sample * sample;
            return Math.Sqrt(Math.Max(sum / samples.Length, 1e-12));
        }
    }

    /// <summary>Brings it to a mean loudness; 1 is that of the loudest even tone.</summary>
    public Wave To(double loudness)
    {
        float factor = (float)(loudness / Loudness);
        for (int i = 0; i < samples.Length; i++) samples[i] *= factor;
        return this;
    }

    /// <summary>Brings it to a mean loudness in decibels, yet never louder at any moment than -3.</summary>
    public Wave Level(double decibels)
    {
        To(Math.Pow(10, decibels / 20));
        return Peak(Math.Min(-3, 20 * Math.Log10(Loudest + 1e-9)));
    }

    /// <summary>Brings it to a mean loudness in decibels. Peaks that would be louder than -3 are rounded off.</summary>
    public Wave Dense(double decibels)
    {
        const double Limit = 0.7;
        To(Math.Pow(10, decibels / 20));
        for (int i = 0; i < samples.Length; i++) samples[i] = (float)(Limit * Math.Tanh(samples[i] / Limit));
        return this;
    }

    public SoundClip ToClip(string name)
    {
        if (!Loops) FadeEnds();
        return new(name, Rate, samples);
    }

    private void FadeEnds()
    {
        const int Fade = Rate / 200;
        for (int i = 0; i < Math.Min(Fade, samples.Length); i++)
        {
            samples[^(i + 1)] *= (float)i / Fade;
            if (i < 32) samples[i] *= i / 32f;
        }
    }

    private void Add(int at, double value)
    {
        if (Loops) at = (at % samples.Length + samples.Length) % samples.Length;
        else if (at < 0 || at >= samples.Length) return;
        samples[at] += (float)value;
    }

    /// <summary>A filter with one bend: 0 keeps what is below the pitch, 1 what is above, 2 what is around it.</summary>
    private Wave Filter(double pitch, double resonance, int kind)
    {
        double w = Math.Tau * Math.Min(pitch, Rate * 0.45) / Rate;
        double cos = Math.Cos(w);
        double alpha = Math.Sin(w) / (2 * resonance);
        double scale = 1 / (1 + alpha);
        double b1 = kind == 0 ? 1 - cos : kind == 1 ? -(1 + cos) : 0;
        double b0 = kind == 2 ? alpha : Math.Abs(b1) / 2;
        double b2 = kind == 2 ? -alpha : b0;
        double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
        // A loop is run through twice, so that its start follows on its end.
        for (int round = Loops ? 0 : 1; round < 2; round++)
            for (int i = 0; i < samples.Length; i++)
            {
                double x = samples[i], y = (b0 * x + b1 * x1 + b2 * x2 + 2 * cos * y1 - (1 - alpha) * y2) * scale;
                x2 = x1;
                x1 = x;
                y2 = y1;
                y1 = y;
                if (round == 1) samples[i] = (float)y;
            }
        return this;
    }
}
