namespace Kr.Content.Sounds.Music;

/// <summary>Plays a piece bit by bit from the one copy that there is of it.</summary>
internal sealed class PieceStream(short[] samples) : ISoundStream
{
    private int at;

    public int Rate => Wave.Rate;

    public int Channels => 2;

    public long SampleCount => samples.Length / Channels;

    public int Read(float[] into)
    {
        int count = Math.Min(into.Length, samples.Length - at);
        for (int i = 0; i < count; i++) into[i] = samples[at + i] / (float)short.MaxValue;
        at += count;
        return count;
    }

    public void Seek(long sample) => at = (int)Math.Clamp(sample, 0, SampleCount) * Channels;

    public void Dispose() { }
}
