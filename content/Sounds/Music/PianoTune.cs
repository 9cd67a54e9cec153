/*
 * Builds a piano piece in three-four time that goes twice through sixteen bars. In each round Play
 * lays a bass note and a broken chord for every bar and then the melody over them, all on the keys
 * of one Band. The second round is louder, spreads its chords wider and doubles the melody.
 */
namespace Kr.Content.Sounds.Music;

/// <summary>
/// What is played on a grand piano in a room without curtains: slowly at first, to hear whether it has survived the crane.
/// </summary>
internal sealed class PianoTune : TuneList
{
    private const int Beats = 3, Rounds = 2;

    private static readonly int[] D = [38, 57, 62, 66], Bm = [35, 54, 59, 62], G = [43, 55, 59, 62], A = [45, 55, 61, 64],
        Em = [40, 55, 59, 64];

    /// <summary>
    /// Sixteen bars make 48 beats, exactly where the tune's last note ends (42 + 6), so both must
    /// change together.
    /// </summary>
    private static readonly int[][] bars = [D, Bm, G, A, D, Bm, Em, A, G, D, Em, Bm, G, A, D, D];

    /// <summary>Beat, note and length in beats.</summary>
    private static readonly (double At, int Note, double Length)[] tune =
    [
        (0, 78, 2), (2, 76, 1), (3, 74, 3), (6, 71, 1), (7, 74, 1), (8, 76, 1), (9, 73, 3), (12, 78, 2), (14, 81, 1), (15, 78, 2),
        (17, 74, 1), (18, 76, 1), (19, 79, 1), (20, 78, 1), (21, 76, 3), (24, 83, 2), (26, 81, 1), (27, 78, 3), (30, 79, 1), (31, 78, 1),
        (32, 76, 1), (33, 74, 3), (36, 71, 1), (37, 74, 1), (38, 79, 1), (39, 78, 2), (41, 73, 1), (42, 74, 6),
    ];

    protected override IEnumerable<(string Path, Func<SoundClip> Make)> Pieces => [("piano", Play)];

    private static SoundClip Play()
    {
        int length = bars.Length * Beats;
        // 2 * 48 + 6 = 102 beats, which leaves two bars after the last note.
        var band = new Band(104, Rounds * length + Beats * 2, 31);
        for (int round = 0; round < Rounds; round++)
        {
            double start = round * length, volume = 0.4 + 0.12 * round;
            for (int bar = 0; bar < bars.Length; bar++)
            {
                double at = start + bar * Beats;
                int[] chord = bars[bar];
                band.Keys(at, chord[0], volume * 0.8, 3);
                // Index 0 has already sounded as the bass. The other three follow at 0.5, 1 and
                // 1.5 beats in the first round and at 0.75, 1.5 and 2.25 in the second.
                for (int i = 1; i < chord.Length; i++) band.Keys(at + i * (round == 0 ? 0.5 : 0.75), chord[i], volume * 0.5, 2);
            }
            foreach (var (at, note, beats) in tune)
            {
                // Half a beat more than written lets each note ring into the next.
                band.Keys(start + at, note, volume, beats + 0.5);
                if (round > 0) band.Keys(start + at, note + 12, volume * 0.4, beats);
            }
        }
        return band.Finish("piano");
    }
}
