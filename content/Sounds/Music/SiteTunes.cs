namespace Kr.Content.Sounds.Music;

/// <summary>
/// Music for the work on a site. The band plays while the player works; in a pause only what is calm of it goes on, at the same place.
/// </summary>
internal sealed class SiteTunes : TuneList
{
    private const int BARS = 8, BEATS = 4;

    /// <summary>
    /// What a piece is put together from, each of eight bars: a beginning without a tune, the tune, another one over other chords, the
    /// first again but fuller, and the first almost alone, without the rhythm.
    /// </summary>
    private enum Part { Opening, Tune, Middle, Return, Alone }

    private static readonly Part[]
        climbs = [Part.Opening, Part.Tune, Part.Middle, Part.Return],
        setsOff = [Part.Tune, Part.Middle, Part.Alone, Part.Return],
        wakes = [Part.Alone, Part.Opening, Part.Tune, Part.Middle, Part.Tune],
        wanders = [Part.Middle, Part.Tune, Part.Alone, Part.Middle, Part.Return];

    /// <summary>Plays a note of the tune: beat, note, volume and length in beats.</summary>
    private delegate void Lead(Band band, double at, int note, double volume, double length);

    /// <param name="Speed">Beats a minute.</param>
    /// <param name="Pulse">Beats of each bar on which the bass plays.</param>
    /// <param name="Tune">Over the first four chords.</param>
    /// <param name="Answer">Over the last four.</param>
    /// <param name="Middle">Chords of the middle part, and the tune over all of them.</param>
    private sealed record Piece(string Name, double Speed, int[][] Chords, double[] Pulse, (double At, int Note, double Length)[] Tune,
        (double At, int Note, double Length)[] Answer, int[][] Middle, (double At, int Note, double Length)[] MiddleTune,
        double Shaker, double Strings)
    {
        public Lead Lead { get; init; } = keys;

        public Part[] Form { get; init; } = climbs;

        /// <summary>Has the tune of the middle part, and takes over the first one when it returns.</summary>
        public Lead Second { get; init; } = vibes;

        /// <summary>The chord on which the piece comes to rest.</summary>
        public int[] Home { get; init; } = Chords[0];

        /// <summary>Strings of the chord that the guitar passes over from one note to the next.</summary>
        public int Leap { get; init; } = 3;
    }

    private static readonly int[] G = [43, 50, 55, 59, 62, 67], D = [38, 50, 57, 62, 66, 69], Em = [40, 52, 55, 59, 64, 67],
        C = [36, 48, 55, 60, 64, 67], Am = [45, 52, 57, 60, 64, 69], B7 = [47, 54, 57, 59, 63, 66], F = [41, 48, 53, 57, 60, 65],
        A = [45, 52, 57, 61, 64, 69], Bm = [47, 54, 59, 62, 66, 71], Dm = [38, 50, 57, 62, 65, 69];

    private static readonly Lead
        keys = static (band, at, note, volume, length) => band.Keys(at, note, volume, length),
        vibes = static (band, at, note, volume, length) => band.Vibes(at, note, 0.9 * volume, length),
        guitar = static (band, at, note, volume, length) => band.Guitar(at, note, 2 * volume, length + 1),
        horn = static (band, at, note, volume, length) => band.Brass(at, note - 12, 0.5 * volume, length - 0.5, 0.4);

    /// <summary>Who works on a site for an hour hears each of the usual ones a few times.</summary>
    private static readonly Piece[] pieces =
    [
        new("DEFAULT/steady", 104, [G, G, C, G, Em, C, D, D], [0, 1.5, 2, 3.5],
            [(0, 71, 1), (1, 74, 0.5), (1.5, 76, 1.5), (4, 74, 1), (5, 71, 2), (8, 76, 1), (9, 79, 1), (10, 78, 1), (11, 74, 1),
                (12, 69, 3)],
            [(0, 79, 1), (1, 76, 1), (2, 71, 2), (4, 72, 1), (5, 76, 1.5), (7, 74, 1), (8, 78, 1), (9, 74, 1), (10, 69, 2), (12, 74, 1),
                (13, 76, 1), (14, 78, 2)],
            [Em, Bm, C, G, Am, Em, C, D], [(0, 71, 3), (3, 74, 1), (4, 78, 2), (6, 74, 2), (8, 76, 3), (11, 74, 1), (12, 71, 3),
                (16, 72, 1), (17, 76, 2), (19, 74, 1), (20, 71, 3), (24, 76, 2), (26, 79, 2), (28, 78, 3)],
            0.16, 0.18),
        new("DEFAULT/brisk", 98, [C, G, Am, F, C, G, F, G], [0, 1.5, 2, 3],
            [(0, 72, 1), (1, 76, 1), (2, 79, 1.5), (3.5, 76, 0.5), (4, 74, 2), (6, 71, 2), (8, 72, 1), (9, 76, 1), (10, 77, 1), (11, 76, 1),
                (12, 72, 3)],
            [(0, 79, 1.5), (1.5, 76, 0.5), (2, 72, 2), (4, 74, 1), (5, 71, 1), (6, 67, 2), (8, 69, 1), (9, 72, 1), (10, 77, 2),
                (12, 74, 3)],
            [Am, Em, F, C, Dm, Am, F, G], [(0, 76, 1.5), (1.5, 74, 0.5), (2, 72, 2), (4, 71, 1), (5, 74, 1), (6, 79, 2), (8, 77, 1.5),
                (9.5, 76, 0.5), (10, 72, 2), (12, 76, 3), (16, 74, 1), (17, 77, 1), (18, 81, 2), (20, 81, 1), (21, 79, 1), (22, 76, 2),
                (24, 77, 2), (26, 72, 2), (28, 74, 1), (29, 71, 1), (30, 74, 2)],
            0.14, 0.2) { Form = setsOff, Second = guitar },
        new("DEFAULT/early", 88, [D, A, Bm, G, D, A, G, A], [0, 2, 3],
            [(0, 78, 1.5), (1.5, 76, 0.5), (2, 74, 2), (4, 73, 1), (5, 76, 1), (6, 69, 2), (8, 74, 1), (9, 78, 1), (10, 81, 2), (12, 79, 1),
                (13, 76, 1), (14, 74, 2)],
            [(0, 81, 1), (1, 78, 1), (2, 74, 2), (4, 76, 2), (6, 73, 2), (8, 71, 1), (9, 74, 1), (10, 79, 2), (12, 76, 4)],
            [G, D, Em, Bm, G, D, Em, A], [(0, 83, 2), (2, 79, 1), (3, 76, 1), (4, 78, 2), (6, 74, 2), (8, 76, 1), (9, 79, 2), (11, 76, 1),
                (12, 74, 3), (16, 79, 2), (18, 83, 2), (20, 81, 3), (23, 78, 1), (24, 79, 1), (25, 76, 1), (26, 71, 2), (28, 73, 1),
                (29, 76, 2)],
            0.1, 0.2) { Form = wakes, Lead = vibes, Leap = 2, Second = keys },
        new("DEFAULT/tracks", 110, [Am, Am, C, G, Am, F, C, G], [0, 1, 2.5, 3],
            [(0, 69, 0.5), (0.5, 72, 0.5), (1, 76, 1.5), (4, 74, 0.5), (4.5, 72, 0.5), (5, 69, 2), (8, 67, 1), (9, 72, 1), (10, 76, 1.5),
                (12, 74, 1), (13, 71, 1), (14, 67, 2)],
            [(0, 76, 1), (1, 72, 1), (2, 69, 2), (4, 77, 1), (5, 72, 1), (6, 69, 2), (8, 79, 1.5), (9.5, 76, 0.5), (10, 72, 2), (12, 71, 1),
                (13, 74, 1), (14, 71, 2)],
            [F, C, Dm, Am, F, C, Dm, Em], [(0, 72, 1), (1, 77, 2), (3, 76, 1), (4, 79, 2), (6, 76, 2), (8, 77, 1), (9, 74, 1),
                (10, 69, 2), (12, 72, 3), (16, 69, 1), (17, 72, 1), (18, 77, 2), (20, 76, 1), (21, 79, 1), (22, 84, 2), (24, 81, 1.5),
                (25.5, 77, 0.5), (26, 74, 2), (28, 71, 2), (30, 76, 2)],
            0.18, 0.16) { Form = wanders, Lead = guitar, Second = keys },
        new("DEFAULT/noon", 92, [F, C, G, C, F, C, G, G], [0, 1.5, 3],
            [(0, 72, 2), (2, 77, 1), (3, 76, 1), (4, 72, 3), (8, 74, 1), (9, 71, 1), (10, 74, 1), (11, 79, 1), (12, 76, 3)],
            [(0, 81, 1), (1, 77, 1), (2, 72, 2), (4, 76, 1), (5, 72, 1), (6, 67, 2), (8, 71, 1), (9, 74, 1), (10, 79, 1), (11, 77, 1),
                (12, 74, 3)],
            [Am, G, F, C, Am, Em, F, G], [(0, 81, 3), (3, 79, 1), (4, 74, 2), (6, 79, 2), (8, 77, 1.5), (9.5, 76, 0.5), (10, 72, 1),
                (11, 69, 1), (12, 67, 3), (16, 69, 1), (17, 72, 1), (18, 76, 2), (20, 79, 3), (23, 76, 1), (24, 77, 2), (26, 81, 2),
                (28, 83, 1), (29, 79, 2)],
            0.12, 0.22) { Form = wakes, Leap = 2, Home = C },
        new("DEFAULT/plans", 80, [Em, C, G, D, Em, C, Am, B7], [0, 2],
            [(0, 71, 1), (1, 76, 2), (4, 79, 1), (5, 76, 1), (6, 72, 2), (8, 74, 1), (9, 71, 1), (10, 67, 2), (12, 69, 1), (13, 74, 1),
                (14, 78, 2)],
            [(0, 79, 2), (2, 76, 2), (4, 72, 1), (5, 76, 1), (6, 79, 2), (8, 76, 1), (9, 72, 1), (10, 69, 2), (12, 71, 2), (14, 75, 2)],
            [G, D, Am, Em, G, D, C, B7], [(0, 79, 1.5), (1.5, 78, 0.5), (2, 74, 2), (4, 69, 1), (5, 74, 2), (7, 78, 1), (8, 76, 2),
                (10, 72, 2), (12, 71, 3), (16, 74, 1), (17, 79, 2), (19, 83, 1), (20, 81, 2), (22, 78, 2), (24, 79, 1), (25, 76, 1),
                (26, 72, 2), (28, 75, 3)],
            0.1, 0.24) { Form = wanders, Lead = vibes, Second = guitar },
        new("DEFAULT/uphill", 100, [G, D, Em, D, C, G, Am, D], [0, 1, 2, 3.5],
            [(0, 74, 1), (1, 79, 1), (2, 78, 1), (3, 74, 1), (4, 69, 3), (8, 71, 1), (9, 76, 1), (10, 79, 1), (11, 76, 1), (12, 74, 3)],
            [(0, 76, 1.5), (1.5, 79, 0.5), (2, 76, 2), (4, 74, 1), (5, 71, 1), (6, 67, 2), (8, 72, 1), (9, 76, 1), (10, 81, 2), (12, 78, 2),
                (14, 74, 2)],
            [C, D, Bm, Em, C, D, G, D], [(0, 79, 2), (2, 76, 1), (3, 72, 1), (4, 74, 1), (5, 78, 2), (8, 78, 2), (10, 74, 2), (12, 71, 1),
                (13, 76, 2), (16, 72, 1), (17, 76, 1), (18, 79, 2), (20, 81, 1), (21, 78, 1), (22, 74, 2), (24, 83, 3), (27, 79, 1),
                (28, 78, 1), (29, 74, 2)],
            0.16, 0.18) { Form = setsOff, Lead = guitar, Leap = 2 },
        new("SUSPENSE/deep", 84, [Em, Em, C, B7, Em, Am, C, B7], [0, 0.5, 2, 2.5],
            [(0, 76, 3), (4, 75, 2), (6, 71, 2), (8, 72, 3), (12, 71, 4)],
            [(0, 71, 3), (4, 72, 2), (6, 69, 2), (8, 76, 2), (10, 72, 2), (12, 75, 2), (14, 71, 2)],
            [Am, Em, F, B7, Am, C, F, B7], [(0, 72, 3), (3, 71, 1), (4, 67, 4), (8, 69, 2), (10, 72, 2), (12, 75, 3), (16, 76, 3),
                (19, 72, 1), (20, 79, 3), (24, 77, 2), (26, 72, 2), (28, 71, 3)],
            0.10, 0.26),
        new("SUSPENSE/still", 78, [Am, Em, F, C, Am, Em, F, Em], [0, 2.5],
            [(0, 76, 3), (4, 71, 3), (8, 72, 2), (10, 69, 2), (12, 67, 4)],
            [(0, 72, 2), (2, 69, 2), (4, 67, 4), (8, 69, 2), (10, 72, 2), (12, 71, 4)],
            [Dm, Am, G, Em, Dm, Am, F, Em], [(0, 74, 4), (5, 72, 1), (6, 76, 2), (8, 74, 3), (11, 71, 1), (12, 67, 3), (16, 69, 2),
                (18, 77, 2), (20, 76, 4), (24, 72, 2), (26, 69, 2), (28, 71, 3)],
            0.08, 0.28) { Form = wakes, Lead = vibes, Second = keys },
        new("EPIC/high", 116, [Am, F, C, G, Am, F, G, G], [0, 1, 2, 3],
            [(0, 76, 2), (2, 77, 1), (3, 79, 1), (4, 81, 3), (8, 79, 1.5), (9.5, 77, 0.5), (10, 76, 2), (12, 74, 4)],
            [(0, 76, 1), (1, 81, 3), (4, 77, 1), (5, 81, 1), (6, 84, 2), (8, 83, 2), (10, 79, 2), (12, 74, 4)],
            [F, G, Em, Am, F, G, C, G], [(0, 72, 1), (1, 77, 2), (3, 76, 1), (4, 74, 3), (7, 79, 1), (8, 79, 2), (10, 76, 2), (12, 72, 1),
                (13, 76, 2), (16, 81, 2), (18, 77, 2), (20, 79, 1), (21, 83, 2), (24, 84, 3), (27, 79, 1), (28, 83, 1), (29, 79, 1),
                (30, 74, 2)],
            0.20, 0.34) { Second = horn },
        new("EPIC/rise", 112, [C, G, Am, F, C, G, F, G], [0, 1, 2, 3],
            [(0, 79, 2), (2, 84, 2), (4, 83, 1), (5, 79, 1), (6, 74, 2), (8, 76, 1), (9, 81, 3), (12, 77, 2), (14, 81, 2)],
            [(0, 84, 1.5), (1.5, 83, 0.5), (2, 79, 2), (4, 74, 2), (6, 79, 2), (8, 77, 1), (9, 81, 1), (10, 84, 2), (12, 83, 4)],
            [Am, Em, F, C, Dm, F, G, G], [(0, 81, 1.5), (1.5, 79, 0.5), (2, 76, 2), (4, 79, 3), (7, 76, 1), (8, 77, 1), (9, 81, 1),
                (10, 84, 2), (12, 79, 3), (16, 77, 1.5), (17.5, 76, 0.5), (18, 74, 2), (20, 81, 2), (22, 77, 2), (24, 74, 1), (25, 79, 1),
                (26, 83, 2), (28, 83, 1), (29, 81, 1), (30, 79, 2)],
            0.20, 0.32) { Form = setsOff, Leap = 2, Second = horn },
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
        double end = piece.Form.Length * BARS * BEATS;
        var band = new Band(piece.Speed, end + BEATS, 5);
        for (int i = 0; i < piece.Form.Length; i++)
        {
            Part part = piece.Form[i];
            double start = i * BARS * BEATS;
            for (int bar = 0; bar < BARS; bar++)
            {
                int[] chord = (part == Part.Middle ? piece.Middle : piece.Chords)[bar];
                if (isCalm) Linger(band, piece, part, start, bar, chord);
                else Drive(band, piece, part, start, bar, chord);
            }
            if (part != Part.Opening) Sing(band, piece, part, start, isCalm);
        }
        band.Strings(end, [piece.Home[2], piece.Home[3]], piece.Strings, BEATS);
        if (!isCalm) Strum(band, end, piece.Home, 0.5);
        return isCalm ? band.Finish("calm " + piece.Name, comesUp: true) : band.Finish(piece.Name, Band.AtWork, comesUp: true);
    }

    /// <summary>The tunes of a part. When the first one returns, it comes from somebody else and in another octave.</summary>
    private static void Sing(Band band, Piece piece, Part part, double start, bool isCalm)
    {
        double half = start + BARS / 2 * BEATS, volume = isCalm ? 0.25 : 0.45;
        Lead lead = isCalm ? keys : piece.Lead, second = isCalm ? vibes : piece.Second;
        int octave = isCalm ? -12 : 0;
        switch (part)
        {
            case Part.Middle: Voice(second, piece.MiddleTune, start, volume, octave); break;
            case Part.Alone:
                Voice(second, piece.Answer, start, volume, octave);
                Voice(lead, piece.Tune, half, volume, octave);
                break;
            case Part.Return:
                int otherOctave = -12 - octave;
                Voice(second, piece.Tune, start, volume, otherOctave);
                Voice(lead, piece.Answer, half, volume, octave);
                Voice(second, piece.Answer, half, volume / 2, otherOctave);
                break;
            default:
                Voice(lead, piece.Tune, start, volume, octave);
                Voice(lead, piece.Answer, half, volume, octave);
                break;
        }

        void Voice(Lead lead, (double At, int Note, double Length)[] tune, double from, double volume, int octave)
        {
            foreach (var (beat, note, length) in tune) lead(band, from + beat, note + octave, volume, length + 0.5);
        }
    }

    /// <summary>A bar of what is heard in a pause.</summary>
    private static void Linger(Band band, Piece piece, Part part, double start, int bar, int[] chord)
    {
        double at = start + bar * BEATS;
        band.Strings(at, [chord[2], chord[4]], piece.Strings, BEATS);
        band.Keys(at + (bar + (int)part) % 2, chord[3], 0.2, 3);
        if (part == Part.Middle) band.Keys(at + 2, chord[5], 0.16, 2);
        if (part == Part.Return) band.Bass(at, chord[0], 0.16, BEATS);
    }

    /// <summary>A bar of the band. In the last one of a part it holds its breath, and leads on with a few strokes.</summary>
    private static void Drive(Band band, Piece piece, Part part, double start, int bar, int[] chord)
    {
        double at = start + bar * BEATS;
        bool isLast = bar == BARS - 1;
        double end = isLast ? BEATS / 2 : BEATS;
        band.Strings(at, part == Part.Middle ? [chord[2], chord[3], chord[4]] : [chord[2], chord[4]], piece.Strings, BEATS);
        if (part == Part.Middle)
        {
            band.Bass(at, chord[0], 0.6, 2.4);
            foreach (double beat in new[] { 0, 1.5, 3 }.Where(beat => beat < end)) Strum(band, at + beat, chord, 0.42);
            if (!isLast) band.Brush(at + 2, 2 * piece.Shaker);
        }
        else if (part == Part.Alone)
        {
            band.Bass(at, chord[0], 0.4, BEATS);
            for (int i = 0; i < 3; i++) band.Guitar(at + i * 0.5, chord[2 + i], 0.5, 4);
        }
        else
        {
            bool isSparse = part == Part.Opening && bar < BARS / 2;
            if (!isSparse) Pulse(band, piece, at, end, chord, fifth: part == Part.Return ? 7 : 0);
            Pick(band, at, end, chord, part == Part.Return ? 5 - piece.Leap : piece.Leap, first: (int)part + bar % 2, isSparse);
            if (part != Part.Opening) Shake(band, at, end, piece.Shaker);
            if (part == Part.Return) band.Drum(at, 0.3);
        }
        if (isLast) LeadOn(band, part, at + end, chord);
    }

    /// <param name="fifth">How far every second note of the bass lies above the others.</param>
    private static void Pulse(Band band, Piece piece, double at, double end, int[] chord, int fifth)
    {
        for (int i = 0; i < piece.Pulse.Length && piece.Pulse[i] < end; i++)
            band.Bass(at + piece.Pulse[i], chord[0] + i % 2 * fifth, 0.5, 0.9);
    }

    /// <summary>The guitar, note by note. A sparse bar has half as many, and they ring longer.</summary>
    private static void Pick(Band band, double at, double end, int[] chord, int leap, int first, bool isSparse)
    {
        for (int i = 0; i < 2 * end; i += isSparse ? 2 : 1)
            band.Guitar(at + i * 0.5, chord[1 + (first + i * leap) % 5], isSparse ? 1 : i % 4 == 0 ? 0.8 : 0.45, isSparse ? 3 : 1.5);
    }

    private static void Strum(Band band, double at, int[] chord, double volume)
    {
        for (int i = 1; i < chord.Length; i++) band.Guitar(at + i * 0.03, chord[i], volume, 2);
    }

    private static void Shake(Band band, double at, double end, double volume)
    {
        for (int i = 0; i < 2 * end; i++) band.Shaker(at + i * 0.5, i % 2 == 0 ? volume * 0.6 : volume);
    }

    /// <summary>Each part ends in another way.</summary>
    private static void LeadOn(Band band, Part part, double at, int[] chord)
    {
        for (int i = 1; i < 4 && part != Part.Return; i++)
        {
            double beat = at + i * 0.5, volume = 0.15 + 0.1 * i;
            if (part is Part.Opening or Part.Alone) band.Guitar(beat, chord[1 + i], 2 * volume, 1);
            else if (part == Part.Middle) band.Drum(beat, volume);
            else band.Brush(beat, volume);
        }
    }
}
