namespace Kr.Engine;

/// <summary>The computer's loudspeakers, or a recording: gives its voices to the loudest of the playing sources.</summary>
internal sealed unsafe class SoundDevice : IDisposable
{
    private const int MostVoices = 56;
    private const float Inaudible = 0.0008f;

    private static readonly List<SoundClip> known = [];

    private readonly nint device, context;
    private readonly uint filter;
    private readonly SoundRoom room;
    private readonly SoundVoice[] voices;
    private SoundSource[] wanted = new SoundSource[64];
    private float[] order = new float[64];

    private SoundDevice(nint device, int* attributes)
    {
        this.device = device;
        context = OpenAl.CreateContext(device, attributes);
        OpenAl.MakeCurrent(context);
        OpenAl.DistanceModel(0);                                         // distances are the game's own affair
        uint tone;
        OpenAl.GenFilters(1, &tone);
        OpenAl.SetFilter(tone, OpenAl.FilterType, OpenAl.LowPass);
        OpenAl.SetFilter(tone, OpenAl.LowPassGain, 1f);
        filter = tone;
        room = new();
        voices = [.. NewVoices()];
    }

    /// <summary>Null, and a line in the log, when the computer has none.</summary>
    public static SoundDevice? OpenLoudspeakers()
    {
        try
        {
            nint device = OpenAl.OpenDevice(null);
            if (device != 0) return new SoundDevice(device, null);
            Log.Info("There is no sound device: the game is silent.");
        }
        catch (DllNotFoundException e) { Log.Warning($"No sound, since its library is missing: {e.Message}"); }
        return null;
    }

    /// <summary>Plays into memory; see <see cref="Render"/>.</summary>
    public static SoundDevice OpenRecording(int rate)
    {
        int* attributes = stackalloc int[] { OpenAl.FormatChannels, OpenAl.Stereo, OpenAl.FormatType, OpenAl.Float,
            OpenAl.Frequency, rate, 0 };
        return new SoundDevice(OpenAl.OpenLoopback(null), attributes);
    }

    public bool IsClosed { get; private set; }

    /// <summary>Gives what is heard next, left and right taking turns.</summary>
    public void Render(Span<float> into)
    {
        if (IsClosed) return;
        fixed (float* samples = into) OpenAl.Render(device, samples, into.Length / 2);
    }

    internal static void Remember(SoundClip clip) => known.Add(clip);

    public void Show(List<SoundSource> playing)
    {
        OpenAl.DeferUpdates();
        room.Show();
        int count = FindAudible(playing);
        if (count > voices.Length)
        {
            Array.Sort(order, wanted, 0, count);
            count = voices.Length;
        }
        for (int i = 0; i < count; i++) wanted[i].IsChosen = true;
        foreach (SoundVoice voice in voices)
            if (voice.IsLent && !(voice.Source!.IsChosen && voice.Source.IsPlaying)) voice.Release();
        int free = 0;
        for (int i = 0; i < count; i++)
        {
            SoundSource source = wanted[i];
            source.IsChosen = false;
            if (source.Voice is null && FindFree(ref free) is { } voice) voice.Begin(source);
            source.Voice?.Show(filter, room);
        }
        Array.Clear(wanted, 0, count);
        OpenAl.ProcessUpdates();
    }

    private int FindAudible(List<SoundSource> playing)
    {
        if (playing.Count > wanted.Length)
        {
            wanted = new SoundSource[playing.Count * 2];
            order = new float[wanted.Length];
        }
        int count = 0;
        foreach (SoundSource source in playing)
        {
            source.Hear();
            if (source.Loudness < Inaudible) continue;
            // Whoever has a voice keeps it against others that are just as loud.
            order[count] = source.Priority - source.Loudness * (source.Voice is null ? 100 : 130);
            wanted[count++] = source;
        }
        return count;
    }

    private SoundVoice? FindFree(ref int from)
    {
        for (; from < voices.Length; from++) if (voices[from].IsFree) return voices[from++];
        return null;
    }

    private static List<SoundVoice> NewVoices()
    {
        var made = new List<SoundVoice>();
        OpenAl.GetError();
        for (int i = 0; i < MostVoices; i++)
        {
            uint handle;
            OpenAl.GenSources(1, &handle);
            if (OpenAl.GetError() != 0) break;
            OpenAl.Set(handle, OpenAl.SourceRelative, 1);
            made.Add(new(handle));
        }
        return made;
    }

    public void Dispose()
    {
        if (IsClosed) return;
        IsClosed = true;
        foreach (SoundVoice voice in voices) voice.Dispose();
        foreach (SoundClip clip in known) clip.Buffer = 0;
        known.Clear();
        OpenAl.MakeCurrent(0);
        OpenAl.DestroyContext(context);
        OpenAl.CloseDevice(device);
    }
}
