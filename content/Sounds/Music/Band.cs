namespace Kr.Content.Sounds.Music;

/// <summary>Puts notes into a piece, each with its place between left and right, and gives all of them a room.</summary>
/// <param name="tail">Seconds in which the last notes die away. Without any the piece goes round: its end sounds on into its start.</param>
internal sealed class Band(double beatsPerMinute, double beats, int seed, double tail = 4)
{
    /// <summary>Loudness units of most pieces, and of those that have to be heard over machines at work.</summary>
    private const float Usual = -19.5f;
    internal const float AtWork = -16.9f;

    /// <summary>Seconds in which a piece comes up out of the sounds of the world.</summary>
    private const double ComesUp = 3.8;

    /// <summary>Pitch above which strings, breath and skins are lifted, and how much is added to them.</summary>
    private const double AirFrom = 3200, Air = 1.8;

    private readonly double beat = 60 / beatsPerMinute;
    private readonly Wave left = new(beats * 60 / beatsPerMinute + tail, loops: tail == 0),
        right = new(beats * 60 / beatsPerMinute + tail, loops: tail == 0),
        hall = new(beats * 60 / beatsPerMinute + tail, loops: tail == 0);
    private readonly Dictionary<(string, int, int), Wave> notes = [];
    private readonly Random chance = new(seed);

    public void Guitar(double at, int note, double volume, double length = 4) =>
        Play(at, volume, 0.35, 0.3, Note("guitar", note, length, () => Instruments.Guitar(note, length * beat + 0.1, 0.45)));

    public void Keys(double at, int note, double volume, double length) =>
        Play(at, volume, 0.62, 0.5, Note("keys", note, length, () => Instruments.Keys(note, length * beat + 0.5)));

    public void Bass(double at, int note, double volume, double length) =>
        Play(at, volume, 0.5, 0.08, Note("bass", note, length, () => Instruments.Bass(note, length * beat)));

    /// <param name="place">Between left and right, 0 to 1.</param>
    public void Brass(double at, int note, double volume, double length, double place) =>
        Play(at, volume, place, 0.3, Note("brass", note, length, () => Instruments.Brass(note, length * beat + 0.06)));

    public void Shaker(double at, double volume) =>
        Play(at, volume, 0.7, 0.15, Note("shaker", 0, 1, static () => Instruments.Shaker(0.15, 5)));

    /// <summary>An accordion's chord.</summary>
    public void Reeds(double at, ReadOnlySpan<int> chord, double volume, double length)
    {
        foreach (int note in chord)
            Play(at, volume, 0.4, 0.25, Note("reeds", note, length, () => Instruments.Reeds(note, length * beat + 0.05)));
    }

    public void Vibes(double at, int note, double volume, double length) =>
        Play(at, volume, 0.58, 0.45, Note("vibes", note, length, () => Instruments.Vibes(note, length * beat + 0.8)));

    public void Brush(double at, double volume) =>
        Play(at, volume, 0.45, 0.15, Note("brush", 0, 1, static () => Instruments.Brush(0.4, 12)));

    public void Drum(double at, double volume) => Play(at, volume, 0.5, 0.05, Note("drum", 0, 1, static () => Instruments.Drum(0.6)));

    public void Anvil(double at, double volume) => Play(at, volume, 0.75, 0.6, Note("anvil", 0, 1, static () => Instruments.Anvil(1.6)));

    /// <summary>A chord of soft strings, wide across the room.</summary>
    public void Strings(double at, int[] chord, double volume, double length)
    {
        foreach (int note in chord)
        {
            left.Mix(Note("strings left", note, length, () => Instruments.Strings(note, length * beat + 0.9, 0.0015)), volume, at * beat);
            right.Mix(Note("strings right", note, length, () => Instruments.Strings(note, length * beat + 0.9, -0.0015)),
                volume, at * beat);
            hall.Mix(Note("strings left", note, length, static () => throw new InvalidOperationException()), volume * 0.35, at * beat);
        }
    }

    private Wave Note(string kind, int note, double length, Func<Wave> make)
    {
        var key = (kind, note, (int)(length * 100));
        return notes.TryGetValue(key, out Wave? known) ? known : notes[key] = make();
    }

    /// <summary>Nobody plays quite evenly.</summary>
    private void Play(double at, double volume, double place, double room, Wave note)
    {
        double time = Math.Max(0, at * beat + (chance.NextDouble() - 0.5) * 0.014);
        volume *= 0.88 + 0.24 * chance.NextDouble();
        left.Mix(note, volume * Math.Cos(place * Math.PI / 2), time);
        right.Mix(note, volume * Math.Sin(place * Math.PI / 2), time);
        hall.Mix(note, volume * room, time);
    }

    /// <param name="comesUp">It begins while the player is out, and must not burst in.</param>
    public SoundClip Finish(string name, float loudness = Usual, bool comesUp = false)
    {
        hall.HighPass(180).LowPass(6500, 0.6);
        left.Mix(Room(6.9, 8.7, 10.1, 11.3, 13.7), 1, 0.02);
        right.Mix(Room(7.3, 9.1, 9.8, 11.9, 14.3), 1, 0.027);
        foreach (Wave side in new[] { left, right }) side.Mix(side.Copy().HighPass(AirFrom, 0.5), Air);
        if (comesUp)
            foreach (Wave side in new[] { left, right })
                side.Shape(static t => Math.Pow(Math.Sin(Math.PI / 2 * Math.Min(1, t / ComesUp)), 1.5));
        var both = new float[left.Samples.Length * 2];
        for (int i = 0; i < left.Samples.Length; i++)
        {
            both[2 * i] = left.Samples[i];
            both[2 * i + 1] = right.Samples[i];
        }
        float factor = MathF.Pow(10, (loudness - Loudness.Of(both, Wave.Rate)) / 20);
        short[] piece = Array.ConvertAll(both, sample => (short)(Rounded(sample * factor) * short.MaxValue));
        return new(name, () => new PieceStream(piece));
    }

    /// <summary>Takes the edge off the few notes that stand out, so that none has to be left quiet for their sake.</summary>
    private static float Rounded(float sample)
    {
        const float Free = 0.45f, Room = 0.15f;
        float over = MathF.Abs(sample) - Free;
        return over <= 0 ? sample : MathF.CopySign(Free + Room * MathF.Tanh(over / Room), sample);
    }

    private Wave Room(params double[] walls)
    {
        var room = new Wave(hall.Length, hall.Loops);
        foreach (double wall in walls) room.Mix(hall.Copy().Pipe(wall, 0.8, 0.3), 0.28);
        return room.HighPass(150);
    }
}
