namespace Kr.Content.Sounds.Music;

/// <summary>A piece for the work on a site, as it stands on the band's sheets.</summary>
/// <param name="Speed">Beats a minute.</param>
/// <param name="Pulse">Beats of each bar on which the bass plays.</param>
/// <param name="Tune">Over the first four chords.</param>
/// <param name="Answer">Over the last four.</param>
/// <param name="Middle">Chords of the middle part, and the tune over all of them.</param>
internal sealed record SitePiece(string Name, double Speed, int[][] Chords, double[] Pulse, (double At, int Note, double Length)[] Tune,
    (double At, int Note, double Length)[] Answer, int[][] Middle, (double At, int Note, double Length)[] MiddleTune,
    double Shaker, double Strings)
{
    /// <summary>
    /// What a piece is put together from, each of eight bars: a beginning without a tune, the tune, another one over other chords, the
    /// first again but fuller, and the first almost alone, without the rhythm.
    /// </summary>
    public enum Part { Opening, Tune, Middle, Return, Alone }

    /// <summary>Plays a note of the tune: beat, note, volume and length in beats.</summary>
    public delegate void Player(Band band, double at, int note, double volume, double length);

    public static readonly Player
        Keys = static (band, at, note, volume, length) => band.Keys(at, note, volume, length),
        Vibes = static (band, at, note, volume, length) => band.Vibes(at, note, 0.9 * volume, length),
        Guitar = static (band, at, note, volume, length) => band.Guitar(at, note, 2 * volume, length + 1),
        Horn = static (band, at, note, volume, length) => band.Brass(at, note - 12, 0.5 * volume, length - 0.5, 0.4),
        Reeds = static (band, at, note, volume, length) => band.Reeds(at, [note], 0.6 * volume, length - 0.4);

    public Player Lead { get; init; } = Keys;

    /// <summary>Has the tune of the middle part, and takes over the first one when it returns.</summary>
    public Player Second { get; init; } = Vibes;

    public Part[] Form { get; init; } = [Part.Opening, Part.Tune, Part.Middle, Part.Return];

    /// <summary>The chord on which the piece comes to rest.</summary>
    public int[] Home { get; init; } = Chords[0];

    /// <summary>Strings of the chord that the guitar passes over from one note to the next.</summary>
    public int Leap { get; init; } = 3;

    /// <summary>The piano has the chords, off the beat, where other pieces have the guitar's single notes.</summary>
    public bool IsOnKeys { get; init; }
}
