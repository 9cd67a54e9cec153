namespace Kr.Engine;

/// <summary>Keeps a voice supplied with pieces of a long sound, which another thread reads ahead.</summary>
internal sealed unsafe class SoundStreamFeed : IDisposable
{
    private const float PieceLength = 0.4f;
    private const int Pieces = 3;

    private readonly uint voice;
    private readonly SoundClip clip;
    private readonly bool loops;
    private readonly ISoundStream stream;
    private readonly float[] read;
    private readonly short[] piece;
    private readonly uint[] all = new uint[Pieces], spare = new uint[Pieces];
    private int spareCount = Pieces, pieceSize;
    private Task reading;

    public SoundStreamFeed(uint voice, SoundClip clip, int from, bool loops)
    {
        this.voice = voice;
        this.clip = clip;
        this.loops = loops;
        stream = clip.Open!();
        read = new float[(int)(clip.Rate * PieceLength) * clip.Channels];
        piece = new short[read.Length];
        fixed (uint* buffers = all) OpenAl.GenBuffers(Pieces, buffers);
        all.CopyTo(spare, 0);
        reading = Task.Run(() =>
        {
            stream.Seek(from);
            ReadPiece();
        });
    }

    public bool HasData => spareCount < Pieces;

    public void Run()
    {
        int done;
        OpenAl.Get(voice, OpenAl.BuffersProcessed, &done);
        for (; done > 0; done--)
            fixed (uint* buffer = &spare[spareCount++]) OpenAl.Unqueue(voice, 1, buffer);
        if (spareCount == 0) return;
        if (MainThread.WaitsForWork) Task.WaitAny(reading);
        if (!reading.IsCompleted) return;
        if (reading.IsFaulted)
        {
            Log.Exception(reading.Exception!.InnerException!, clip.Name);
            reading = Task.CompletedTask;
            pieceSize = 0;
        }
        if (pieceSize == 0) return;
        uint next = spare[--spareCount];
        fixed (short* samples = piece)
            OpenAl.Fill(next, clip.Channels == 1 ? OpenAl.Mono16 : OpenAl.Stereo16, samples, pieceSize * sizeof(short), clip.Rate);
        OpenAl.Queue(voice, 1, &next);
        reading = Task.Run(ReadPiece);
    }

    private void ReadPiece()
    {
        pieceSize = stream.Read(read);
        if (pieceSize == 0 && loops)
        {
            stream.Seek(0);
            pieceSize = stream.Read(read);
        }
        for (int i = 0; i < pieceSize; i++) piece[i] = (short)(Math.Clamp(read[i], -1, 1) * short.MaxValue);
    }

    /// <summary>The voice must have been stopped.</summary>
    public void Dispose()
    {
        OpenAl.Set(voice, OpenAl.Buffer, 0);
        fixed (uint* buffers = all) OpenAl.DeleteBuffers(Pieces, buffers);
        reading.ContinueWith(_ => stream.Dispose(), TaskScheduler.Default);
    }
}
