using Kr.Engine;

namespace Kr.Content.Sounds.Music;

/// <summary>
/// Music for the work on a site. The band plays while the player works; in a pause only what is calm of it goes on, at the same place.
/// </summary>
internal sealed class SiteTunes : TuneList
{
    private const int ROUNDS = 4, BARS = 8, BEATS = 4;

    /// <param name="Speed">Beats a minute.</param>
    /// <param name="Pulse">Beats of each bar on which the bass plays.</param>
    private sealed record Piece(string Name, double Speed, int[][] Chords, double[] Pulse, (double At, int Note, double Length)[] Tune,
        double Shaker, double Strings);

    private static readonly int[] G = [43, 50, 55, 59, 62, 67], D = [38, 50, 57, 62, 66, 69], Em = [40, 52, 55, 59, 64, 67],
        C = [36, 48, 55, 60, 64, 67], Am = [45, 52, 57, 60, 64, 69], B7 = [47, 54, 57, 59, 63, 66], F = [41, 48, 53, 57, 60, 65];

    private static readonly Piece[] pieces =
    [
        new("DEFAULT/steady", 104, [G, G, C, G, Em, C, D, D], [0, 1.5, 2, 3.5],
            [(0, 71, 1), (1, 74, 0.5), (1.5, 76, 1.5), (4, 74, 1), (5, 71, 2), (8, 76, 1), (9, 79, 1), (10, 78, 1), (11, 74, 1),
                (12, 69, 3)],
            0.16, 0.18),
        new("DEFAULT/brisk", 98, [C, G, Am, F, C, G, F, G], [0, 1.5, 2, 3],
            [(0, 72, 1), (1, 76, 1), (2, 79, 1.5), (3.5, 76, 0.5), (4, 74, 2), (6, 71, 2), (8, 72, 1), (9, 76, 1), (10, 77, 1), (11, 76, 1),
                (12, 72, 3)],
            0.14, 0.2),
        new("SUSPENSE/deep", 84, [Em, Em, C, B7, Em, Am, C, B7], [0, 0.5, 2, 2.5],
            [(0, 76, 3), (4, 75, 2), (6, 71, 2), (8, 72, 3), (12, 71, 4)], 0.10, 0.26),
        new("EPIC/high", 116, [Am, F, C, G, Am, F, G, G], [0, 1, 2, 3],
            [(0, 76, 2), (2, 77, 1), (3, 79, 1), (4, 81, 3), (8, 79, 1.5), (9.5, 77, 0.5), (10, 76, 2), (12, 74, 4)], 0.20, 0.34),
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
        for (int round = isCalm ? 2 : 1; round < ROUNDS; round++)
            foreach (var (beat, note, length) in piece.Tune)
                band.Keys(round * BARS * BEATS + beat, isCalm ? note - 12 : note, isCalm ? 0.25 : 0.45, length + 0.5);
        return band.Finish((isCalm ? "calm " : "") + piece.Name);
    }

    private static void Drive(Band band, Piece piece, double at, int[] chord, bool hasShaker)
    {
        foreach (double beat in piece.Pulse) band.Bass(at + beat, chord[0], 0.5, 0.9);
        for (int i = 0; i < 2 * BEATS; i++)
        {
            band.Guitar(at + i * 0.5, chord[1 + i * 3 % 5], i % 4 == 0 ? 0.8 : 0.45, 1.5);
            if (hasShaker) band.Shaker(at + i * 0.5, i % 2 == 0 ? piece.Shaker * 0.6 : piece.Shaker);
        }
    }
}
