using NVorbis;

namespace Kr.Engine;

/// <summary>Music from an Ogg Vorbis file.</summary>
public sealed class VorbisStream(string path) : ISoundStream
{
    private readonly VorbisReader reader = new(path);

    public int Rate => reader.SampleRate;

    public int Channels => reader.Channels;

    public long SampleCount => reader.TotalSamples;

    public int Read(float[] into) => reader.ReadSamples(into, 0, into.Length) * Channels;

    public void Seek(long sample) => reader.SamplePosition = Math.Clamp(sample, 0, SampleCount);

    public void Dispose() => reader.Dispose();
}
