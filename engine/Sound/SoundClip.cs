namespace Kr.Engine;

/// <summary>
/// A recorded or computed sound, held in memory or read while it plays. Sounds with a place in the world need one channel.
/// </summary>
public sealed class SoundClip : EngineObject
{
    /// <summary>Samples from -1 to 1; of two channels left and right take turns.</summary>
    public SoundClip(string name, int rate, ReadOnlySpan<float> samples, int channels = 1)
        : this(name, rate, new short[samples.Length / channels * channels], channels)
    {
        for (int i = 0; i < Samples.Length; i++) Samples[i] = (short)MathF.Round(Math.Clamp(samples[i], -1, 1) * short.MaxValue);
    }

    /// <summary>Takes samples as the device wants them.</summary>
    public SoundClip(string name, int rate, short[] samples, int channels = 1)
    {
        Name = name;
        Rate = rate;
        Channels = channels;
        SampleCount = samples.Length / channels;
        Samples = samples;
    }

    /// <summary>A long piece that is read bit by bit; each source that plays it opens it anew.</summary>
    public SoundClip(string name, Func<ISoundStream> open)
    {
        using ISoundStream first = open();
        Name = name;
        Rate = first.Rate;
        Channels = first.Channels;
        SampleCount = (int)Math.Min(int.MaxValue, first.SampleCount);
        Open = open;
    }

    public int Rate { get; }

    public int Channels { get; }

    /// <summary>Samples of one channel.</summary>
    public int SampleCount { get; }

    /// <summary>Seconds at its own pitch.</summary>
    public float Length => (float)SampleCount / Rate;

    /// <summary>Empty for a long piece that is read bit by bit.</summary>
    public short[] Samples { get; } = [];

    /// <summary>Begins a long piece anew; null when it lies in memory.</summary>
    public Func<ISoundStream>? Open { get; }

    /// <summary>What the device keeps for this clip.</summary>
    internal uint Buffer { get; set; }
}
