/*
 * Builds one polka of three rounds, sixteen bars of four beats each. Play first lays the low
 * brass, the off-beat chords and the shaker for the whole piece, then puts the melody over it in a
 * second pass, and Finish returns the clip. The chords and the melody meet only through their beat
 * numbers.
 */
namespace Kr.Content.Sounds.Music;

/// <summary>A small brass band on the market square: it plays one polka, and that with all its breath.</summary>
internal static class FairTune
{
    private const double Speed = 126;

    private const int Beats = 4, Rounds = 3;

    /// <summary>
    /// Indices 0 and 1 are the low notes for beats 0 and 2; whatever follows is the off-beat chord.
    /// </summary>
    private static readonly int[] F = [41, 48, 57, 60, 65], C7 = [36, 43, 58, 60, 64], Bb = [34, 41, 58, 62, 65], Dm = [38, 45, 57, 62, 65];

    /// <summary>
    /// Sixteen bars make 64 beats, and the tune is written against them, ending at beat 62. Another
    /// number of bars moves the start of each later round but not the notes within the tune.
    /// </summary>
    private static readonly int[][] bars = [F, F, C7, C7, C7, C7, F, F, Bb, Bb, F, Dm, C7, C7, F, F];

    /// <summary>Beat, note and length in beats.</summary>
    private static readonly (double At, int Note, double Length)[] tune =
    [
        (0, 72, 1), (1, 69, 0.5), (1.5, 72, 0.5), (2, 77, 2), (4, 76, 0.5), (4.5, 77, 0.5), (5, 79, 1), (6, 77, 2),
        (8, 70, 1), (9, 67, 0.5), (9.5, 70, 0.5), (10, 76, 2), (12, 74, 0.5), (12.5, 76, 0.5), (13, 77, 1), (14, 76, 2),
        (16, 79, 1), (17, 76, 0.5), (17.5, 74, 0.5), (18, 72, 1), (19, 70, 1), (20, 67, 0.5), (20.5, 70, 0.5), (21, 72, 0.5),
        (21.5, 74, 0.5), (22, 76, 2), (24, 77, 1), (25, 72, 1), (26, 69, 1), (27, 72, 1), (28, 77, 3),
        (32, 74, 1.5), (33.5, 77, 0.5), (34, 82, 2), (36, 81, 0.5), (36.5, 82, 0.5), (37, 81, 0.5), (37.5, 79, 0.5), (38, 77, 2),
        (40, 81, 1), (41, 77, 1), (42, 72, 2), (44, 74, 1), (45, 77, 1), (46, 81, 2),
        (48, 79, 1), (49, 76, 0.5), (49.5, 79, 0.5), (50, 82, 1), (51, 79, 1), (52, 76, 1), (53, 74, 1), (54, 72, 1), (55, 76, 1),
        (56, 77, 1), (57, 72, 1), (58, 77, 1), (60, 77, 2),
    ];

    public static SoundClip Play()
    {
        int length = bars.Length * Beats;
        // 3 * 64 + 4 = 196 beats, so one bar stays free after the last round.
        var band = new Band(Speed, Rounds * length + Beats, 17);
        for (int round = 0; round < Rounds; round++)
            for (int bar = 0; bar < bars.Length; bar++)
            {
                double at = round * length + bar * Beats;
                int[] chord = bars[bar];
                band.Brass(at, chord[0], 0.75, 0.8, 0.25);
                band.Brass(at + 2, chord[1], 0.65, 0.8, 0.25);
                foreach (double beat in new[] { 1, 3 })
                {
                    for (int i = 2; i < chord.Length; i++) band.Brass(at + beat, chord[i], 0.24, 0.4, 0.7);
                    band.Shaker(at + beat, 0.22);
                }
            }
        for (int round = 0; round < Rounds; round++)
            foreach (var (beat, note, held) in tune)
            {
                // A note sounds for 92 per cent of its length, which leaves a short gap for breath
                // before the next.
                band.Brass(round * length + beat, note, 0.5, held * 0.92, 0.45);
                // From the second round on, a quieter horn doubles the tune an octave lower: 72
                // gets 60 beneath it.
                if (round > 0) band.Brass(round * length + beat, note - 12, 0.28, held * 0.92, 0.6);
            }
        return band.Finish("fair");
    }
}
