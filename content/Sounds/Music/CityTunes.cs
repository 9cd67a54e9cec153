/*
 * Builds the two Highmoor pieces, both through Play, which differ in tempo, chord order, seed and
 * in which melody comes first. Play lays 32 bars of bass, keys and brushes on one Band, then lets
 * Sing put the melodies over them, adds a closing chord and has Finish return the clip. Positions
 * are counted in beats from the start of the piece, four to a bar.
 */
namespace Kr.Content.Sounds.Music;

/// <summary>Highmoor: a small band late in the afternoon, with vibes over it.</summary>
internal sealed class CityTunes : TuneList
{
    /// <summary>How late the second half of each beat comes.</summary>
    private const double Swing = 0.62;

    /// <summary>
    /// Index 0 is the root for the bass and indices 2 to 5 are the notes for the keys, so a chord
    /// needs six entries.
    /// </summary>
    private static readonly int[] Fmaj7 = [41, 53, 57, 60, 64, 67], Em7 = [40, 52, 55, 59, 62, 67], Dm7 = [38, 50, 53, 57, 60, 64],
        g7 = [43, 50, 53, 57, 59, 64], Cmaj7 = [36, 52, 55, 59, 62, 67], Am7 = [45, 52, 55, 60, 64, 67],
        e7 = [40, 50, 56, 59, 62, 67];

    /// <summary>
    /// Beat, note and length in beats over four bars. The starts at .62 match Swing but are written
    /// out, so a change to Swing alone would pull the melody away from the band.
    /// </summary>
    private static readonly (double At, int Note, double Length)[]
        avenue = [(0, 76, 1.5), (1.62, 79, 0.4), (2, 81, 2), (4.62, 79, 0.4), (5, 76, 1), (6, 74, 2), (8, 72, 1), (9, 74, 0.6),
            (9.62, 76, 1), (11, 77, 1), (12, 76, 1.6), (13.62, 74, 2)],
        corner = [(0.62, 72, 0.4), (1, 76, 1), (2, 79, 1), (3, 83, 1), (4, 81, 2.6), (7, 79, 1), (8, 77, 1.6), (9.62, 76, 0.4), (10, 74, 2),
            (12, 71, 1), (13, 74, 1), (14, 72, 2)];

    protected override IEnumerable<(string Path, Func<SoundClip> Make)> Pieces =>
    [
        ("explorer/EVO3/avenue", static () => Play("avenue", 96, [Fmaj7, Em7, Dm7, g7, Cmaj7, Am7, Dm7, g7], avenue, corner, 31)),
        ("explorer/EVO3/rooftops", static () => Play("rooftops", 84, [Am7, Dm7, g7, Cmaj7, Fmaj7, Dm7, e7, Am7], corner, avenue, 32)),
    ];

    private static SoundClip Play(string name, double speed, int[][] bars, (double, int, double)[] first, (double, int, double)[] second,
        int seed)
    {
        const int Rounds = 4;
        var band = new Band(speed, Rounds * 32 + 4, seed);
        for (int bar = 0; bar < Rounds * 8; bar++)
        {
            double at = bar * 4;
            int[] chord = bars[bar % 8], next = bars[(bar + 1) % 8];
            // Root, fifth, octave, then a semitone beside the next root, from below if that root
            // is higher and otherwise from above. Dm7 to g7 (38 to 43) walks 38, 45, 50, 42.
            int[] walk = [chord[0], chord[0] + 7, chord[0] + 12, next[0] + (next[0] > chord[0] ? -1 : 1)];
            for (int i = 0; i < 4; i++) band.Bass(at + i, walk[i], 0.4, 0.95);
            foreach (double beat in bar % 2 == 0 ? new[] { 0, 1 + Swing } : [Swing, 2, 3 + Swing])
                for (int i = 2; i < 6; i++) band.Keys(at + beat, chord[i], 0.13, 0.7);
            for (int i = 0; i < 4; i++)
            {
                band.Brush(at + i, i % 2 == 0 ? 0.14 : 0.42);
                band.Brush(at + i + Swing, 0.16);
            }
            if (bar is >= 16 and < 24) band.Strings(at, [chord[2], chord[3]], 0.16, 4);
        }
        for (int round = 0; round < Rounds; round++)
        {
            // The first melody waits until beat 16 in the opening round and is left out of round
            // 2, where the strings of bars 16 to 23 fill in.
            if (round != 2) Sing(band, round * 32 + (round == 0 ? 16 : 0), first);
            if (round > 0) Sing(band, round * 32 + 16, second);
        }
        // Uses the four beats that were added to the band's length: beats 128 to 132.
        foreach (int note in bars[0][2..]) band.Vibes(Rounds * 32, note, 0.3, 4);
        return band.Finish(name, comesUp: true);
    }

    private static void Sing(Band band, double at, (double, int, double)[] tune)
    {
        foreach (var (beat, note, length) in tune) band.Vibes(at + beat, note, 0.42, length);
    }
}
