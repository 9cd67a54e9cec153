namespace Kr.Content.Sounds.Music;

/// <summary>
/// Music for the work on a site. The band plays while the player works; in a pause only what is calm of it goes on, at the same place.
/// </summary>
internal sealed class SiteTunes : TuneList
{
    private const int ROUNDS = 4, BARS = 8, BEATS = 4;

    /// <summary>Plays a note of the tune: beat, note, volume and length in beats.</summary>
    private delegate void Lead(Band band, double at, int note, double volume, double length);

    /// <param name="Speed">Beats a minute.</param>
    /// <param name="Pulse">Beats of each bar on which the bass plays.</param>
    /// <param name="Tune">Over the first four chords.</param>
    /// <param name="Answer">Over the last four.</param>
    private sealed record Piece(string Name, double Speed, int[][] Chords, double[] Pulse, (double At, int Note, double Length)[] Tune,
        (double At, int Note, double Length)[] Answer, double Shaker, double Strings)
    {
        public Lead Lead { get; init; } = static (band, at, note, volume, length) => band.Keys(at, note, volume, length);

        /// <summary>Strings of the chord that the guitar passes over from one note to the next.</summary>
        public int Leap { get; init; } = 3;
    }

    private static readonly int[] G = [43, 50, 55, 59, 62, 67], D = [38, 50, 57, 62, 66, 69], Em = [40, 52, 55, 59, 64, 67],
        C = [36, 48, 55, 60, 64, 67], Am = [45, 52, 57, 60, 64, 69], B7 = [47, 54, 57, 59, 63, 66], F = [41, 48, 53, 57, 60, 65],
        A = [45, 52, 57, 61, 64, 69], Bm = [47, 54, 59, 62, 66, 71];

    private static readonly Lead
        vibes = static (band, at, note, volume, length) => band.Vibes(at, note, 0.9 * volume, length),
        guitar = static (band, at, note, volume, length) => band.Guitar(at, note, 2 * volume, length + 1);

    /// <summary>Who works on a site for an hour hears each of the usual ones a few times.</summary>
    private static readonly Piece[] pieces =
    [
        new("DEFAULT/steady", 104, [G, G, C, G, Em, C, D, D], [0, 1.5, 2, 3.5],
            [(0, 71, 1), (1, 74, 0.5), (1.5, 76, 1.5), (4, 74, 1), (5, 71, 2), (8, 76, 1), (9, 79, 1), (10, 78, 1), (11, 74, 1),
                (12, 69, 3)],
            [(0, 79, 1), (1, 76, 1), (2, 71, 2), (4, 72, 1), (5, 76, 1.5), (7, 74, 1), (8, 78, 1), (9, 74, 1), (10, 69, 2), (12, 74, 1),
                (13, 76, 1), (14, 78, 2)],
            0.16, 0.18),
        new("DEFAULT/brisk", 98, [C, G, Am, F, C, G, F, G], [0, 1.5, 2, 3],
            [(0, 72, 1), (1, 76, 1), (2, 79, 1.5), (3.5, 76, 0.5), (4, 74, 2), (6, 71, 2), (8, 72, 1), (9, 76, 1), (10, 77, 1), (11, 76, 1),
                (12, 72, 3)],
            [(0, 79, 1.5), (1.5, 76, 0.5), (2, 72, 2), (4, 74, 1), (5, 71, 1), (6, 67, 2), (8, 69, 1), (9, 72, 1), (10, 77, 2),
                (12, 74, 3)],
            0.14, 0.2),
        new("DEFAULT/early", 88, [D, A, Bm, G, D, A, G, A], [0, 2, 3],
            [(0, 78, 1.5), (1.5, 76, 0.5), (2, 74, 2), (4, 73, 1), (5, 76, 1), (6, 69, 2), (8, 74, 1), (9, 78, 1), (10, 81, 2), (12, 79, 1),
                (13, 76, 1), (14, 74, 2)],
            [(0, 81, 1), (1, 78, 1), (2, 74, 2), (4, 76, 2), (6, 73, 2), (8, 71, 1), (9, 74, 1), (10, 79, 2), (12, 76, 4)],
            0.1, 0.2) { Lead = vibes, Leap = 2 },
        new("DEFAULT/tracks", 110, [Am, Am, C, G, Am, F, C, G], [0, 1, 2.5, 3],
            [(0, 69, 0.5), (0.5, 72, 0.5), (1, 76, 1.5), (4, 74, 0.5), (4.5, 72, 0.5), (5, 69, 2), (8, 67, 1), (9, 72, 1), (10, 76, 1.5),
                (12, 74, 1), (13, 71, 1), (14, 67, 2)],
            [(0, 76, 1), (1, 72, 1), (2, 69, 2), (4, 77, 1), (5, 72, 1), (6, 69, 2), (8, 79, 1.5), (9.5, 76, 0.5), (10, 72, 2), (12, 71, 1),
                (13, 74, 1), (14, 71, 2)],
            0.18, 0.16) { Lead = guitar },
        new("DEFAULT/noon", 92, [F, C, G, C, F, C, G, G], [0, 1.5, 3],
            [(0, 72, 2), (2, 77, 1), (3, 76, 1), (4, 72, 3), (8, 74, 1), (9, 71, 1), (10, 74, 1), (11, 79, 1), (12, 76, 3)],
            [(0, 81, 1), (1, 77, 1), (2, 72, 2), (4, 76, 1), (5, 72, 1), (6, 67, 2), (8, 71, 1), (9, 74, 1), (10, 79, 1), (11, 77, 1),
                (12, 74, 3)],
            0.12, 0.22) { Leap = 2 },
        new("DEFAULT/plans", 80, [Em, C, G, D, Em, C, Am, B7], [0, 2],
            [(0, 71, 1), (1, 76, 2), (4, 79, 1), (5, 76, 1), (6, 72, 2), (8, 74, 1), (9, 71, 1), (10, 67, 2), (12, 69, 1), (13, 74, 1),
                (14, 78, 2)],
            [(0, 79, 2), (2, 76, 2), (4, 72, 1), (5, 76, 1), (6, 79, 2), (8, 76, 1), (9, 72, 1), (10, 69, 2), (12, 71, 2), (14, 75, 2)],
            0.1, 0.24) { Lead = vibes },
        new("DEFAULT/uphill", 100, [G, D, Em, D, C, G, Am, D], [0, 1, 2, 3.5],
            [(0, 74, 1), (1, 79, 1), (2, 78, 1), (3, 74, 1), (4, 69, 3), (8, 71, 1), (9, 76, 1), (10, 79, 1), (11, 76, 1), (12, 74, 3)],
            [(0, 76, 1.5), (1.5, 79, 0.5), (2, 76, 2), (4, 74, 1), (5, 71, 1), (6, 67, 2), (8, 72, 1), (9, 76, 1), (10, 81, 2), (12, 78, 2),
                (14, 74, 2)],
            0.16, 0.18) { Lead = guitar, Leap = 2 },
        new("SUSPENSE/deep", 84, [Em, Em, C, B7, Em, Am, C, B7], [0, 0.5, 2, 2.5],
            [(0, 76, 3), (4, 75, 2), (6, 71, 2), (8, 72, 3), (12, 71, 4)],
            [(0, 71, 3), (4, 72, 2), (6, 69, 2), (8, 76, 2), (10, 72, 2), (12, 75, 2), (14, 71, 2)],
            0.10, 0.26),
        new("SUSPENSE/still", 78, [Am, Em, F, C, Am, Em, F, Em], [0, 2.5],
            [(0, 76, 3), (4, 71, 3), (8, 72, 2), (10, 69, 2), (12, 67, 4)],
            [(0, 72, 2), (2, 69, 2), (4, 67, 4), (8, 69, 2), (10, 72, 2), (12, 71, 4)],
            0.08, 0.28) { Lead = vibes },
        new("EPIC/high", 116, [Am, F, C, G, Am, F, G, G], [0, 1, 2, 3],
            [(0, 76, 2), (2, 77, 1), (3, 79, 1), (4, 81, 3), (8, 79, 1.5), (9.5, 77, 0.5), (10, 76, 2), (12, 74, 4)],
            [(0, 76, 1), (1, 81, 3), (4, 77, 1), (5, 81, 1), (6, 84, 2), (8, 83, 2), (10, 79, 2), (12, 74, 4)],
            0.20, 0.34),
        new("EPIC/rise", 112, [C, G, Am, F, C, G, F, G], [0, 1, 2, 3],
            [(0, 79, 2), (2, 84, 2), (4, 83, 1), (5, 79, 1), (6, 74, 2), (8, 76, 1), (9, 81, 3), (12, 77, 2), (14, 81, 2)],
            [(0, 84, 1.5), (1.5, 83, 0.5), (2, 79, 2), (4, 74, 2), (6, 79, 2), (8, 77, 1), (9, 81, 1), (10, 84, 2), (12, 83, 4)],
            0.20, 0.32) { Leap = 2 },
    ];

    protected override IEnumerable<(string Path, Func<SoundClip> Make)> Pieces
    {
        get
        {
            foreach (Piece piece in pieces)
            {
                yield return ("site/" + piece.Name, () => Play(piece, isCalm: false));
                yield return ("calm/" + piece.Name, () => Play(piece, isCalm: true));
            }
        }
    }

    private static SoundClip Play(Piece piece, bool isCalm)
    {
        var band = new Band(piece.Speed, ROUNDS * BARS * BEATS + 4, 5);
        for (int bar = 0; bar < ROUNDS * BARS; bar++)
        {
            double at = bar * BEATS;
            int[] chord = piece.Chords[bar % BARS];
            band.Strings(at, [chord[2], chord[4]], piece.Strings, BEATS);
            if (isCalm) band.Keys(at + bar % 2, chord[3], 0.2, 3);
            else Drive(band, piece, at, chord, hasShaker: bar >= BARS);
        }
        for (int round = 1; round < ROUNDS; round++)
        {
            double at = round * BARS * BEATS;
            if (round != 2) Sing(piece.Tune, at);
            if (round != 1) Sing(piece.Answer, at + BARS * BEATS / 2);
        }
        return isCalm ? band.Finish("calm " + piece.Name, Band.Calm) : band.Finish(piece.Name);

        void Sing((double At, int Note, double Length)[] tune, double from)
        {
            foreach (var (beat, note, length) in tune)
                if (isCalm) band.Keys(from + beat, note - 12, 0.25, length + 0.5);
                else piece.Lead(band, from + beat, note, 0.45, length + 0.5);
        }
    }

    private static void Drive(Band band, Piece piece, double at, int[] chord, bool hasShaker)
    {
        foreach (double beat in piece.Pulse) band.Bass(at + beat, chord[0], 0.5, 0.9);
        for (int i = 0; i < 2 * BEATS; i++)
        {
            band.Guitar(at + i * 0.5, chord[1 + i * piece.Leap % 5], i % 4 == 0 ? 0.8 : 0.45, 1.5);
            if (hasShaker) band.Shaker(at + i * 0.5, i % 2 == 0 ? piece.Shaker * 0.6 : piece.Shaker);
        }
    }
}
