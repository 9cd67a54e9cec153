using System.Runtime.InteropServices;

namespace Kr.Engine;

/// <summary>Records what the player would hear, frame by frame in the game's own time, as long as it exists.</summary>
public sealed class SoundRecording : IDisposable
{
    public const int Rate = 48000;

    private readonly SoundDevice device = SoundDevice.OpenRecording(Rate);
    private readonly List<float> samples = [];
    private readonly List<SoundStart> starts = [];
    private double owed;
    private long forgotten;

    public SoundRecording()
    {
        SoundMixer.Use(device);
        GameLoop.FrameIsSet += Record;
        SoundSource.HasBegun += Note;
    }

    /// <summary>Seconds recorded so far.</summary>
    public float Length => (forgotten + samples.Count / 2) / (float)Rate;

    /// <summary>Every clip that has begun, in turn.</summary>
    public IReadOnlyList<SoundStart> Starts => starts;

    /// <summary>What was recorded: samples for left and right in turns.</summary>
    public ReadOnlySpan<float> Samples => CollectionsMarshal.AsSpan(samples);

    /// <summary>The loudest moment in decibels; 0 is all that the loudspeakers can.</summary>
    public float Peak
    {
        get
        {
            float peak = 0;
            foreach (float sample in Samples) peak = Math.Max(peak, MathF.Abs(sample));
            return 20 * MathF.Log10(Math.Max(peak, 1e-6f));
        }
    }

    /// <summary>Mean loudness in decibels.</summary>
    public float Level
    {
        get
        {
            double sum = 0;
            foreach (float sample in Samples) sum += sample * sample;
            return (float)(10 * Math.Log10(Math.Max(sum / Math.Max(1, Samples.Length), 1e-12)));
        }
    }

    /// <summary>Drops what was recorded so far: a minute takes 23 MB.</summary>
    public void Forget()
    {
        forgotten += samples.Count / 2;
        samples.Clear();
    }

    private void Record()
    {
        owed += Clock.UnscaledDelta * Rate;
        int count = (int)owed, first = samples.Count;
        owed -= count;
        CollectionsMarshal.SetCount(samples, first + count * 2);
        device.Render(CollectionsMarshal.AsSpan(samples)[first..]);
    }

    private void Note(SoundSource source) => starts.Add(new(Length, source.Clip!.Name, source.Loops));

    public void SaveWave(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var file = new BinaryWriter(File.Create(path));
        int bytes = samples.Count * sizeof(short);
        file.Write("RIFF"u8);
        file.Write(36 + bytes);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)2);
        file.Write(Rate);
        file.Write(Rate * 4);
        file.Write((short)4);
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(bytes);
        foreach (float sample in samples) file.Write((short)(Math.Clamp(sample, -1, 1) * short.MaxValue));
    }

    public void Dispose()
    {
        GameLoop.FrameIsSet -= Record;
        SoundSource.HasBegun -= Note;
        SoundMixer.Close();
    }
}
