namespace Kr.Engine;

/// <summary>Gives a long sound piece by piece. It is read on another thread than the scene's.</summary>
public interface ISoundStream : IDisposable
{
    int Rate { get; }

    int Channels { get; }

    /// <summary>Samples of one channel.</summary>
    long SampleCount { get; }

    /// <summary>Fills the start of the array, channels taking turns, and gives the number of values; 0 at the end.</summary>
    int Read(float[] into);

    void Seek(long sample);
}
