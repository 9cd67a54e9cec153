/*
 * Builds a waltz of three beats to a bar and a shanty of four, from one shared table of chords.
 * Both lay the accompaniment bar by bar on a Band, then place the melodies by beat, add a closing
 * chord and call Finish. Sing plays a melody for either piece, on the accordion or on the keys.
 */
namespace Kr.Content.Sounds.Music;

/// <summary>Brackwater: an accordion on the quay, and a song to haul ropes by.</summary>
internal sealed class HarbourTunes : TuneList
{
    private const int Bars = 16;

    /// <summary>
    /// Index 0 is the bass and the rest rise from there. The shanty's guitar reads up to index 5,
    /// so six entries are needed.
    /// </summary>
    private static readonly int[] Dm = [38, 50, 57, 62, 65, 69], C = [36, 48, 55, 60, 64, 67], Am = [45, 52, 57, 60, 64, 69],
        F = [41, 48, 53, 57, 60, 65], Bb = [46, 53, 58, 62, 65, 70], G = [43, 50, 55, 59, 62, 67], Gm = [43, 50, 55, 58, 62, 67],
        A = [45, 52, 57, 61, 64, 69];

    /// <summary>Beat, note and length in beats; three beats to a bar.</summary>
    private static readonly (double At, int Note, double Length)[]
        quay = [(0, 74, 2), (2, 76, 1), (3, 77, 1), (4, 76, 1), (5, 72, 1), (6, 74, 2), (8, 69, 1), (9, 69, 3), (12, 74, 2), (14, 76, 1),
            (15, 77, 2), (17, 79, 1), (18, 76, 2), (20, 73, 1), (21, 74, 3)],
        tide = [(0, 81, 2), (2, 79, 1), (3, 77, 2), (5, 76, 1), (6, 77, 1), (7, 76, 1), (8, 74, 1), (9, 72, 3), (12, 70, 2), (14, 74, 1),
            (15, 72, 2), (17, 69, 1), (18, 70, 1), (19, 69, 1), (20, 73, 1), (21, 74, 3)],
        haul = [(0, 67, 1), (1, 71, 0.5), (1.5, 74, 1.5), (3, 71, 1), (4, 72, 1), (5, 76, 1), (6, 74, 2), (8, 67, 1), (9, 71, 0.5),
            (9.5, 74, 1.5), (11, 76, 1), (12, 74, 1), (13, 71, 1), (14, 69, 2)];

    protected override IEnumerable<(string Path, Func<SoundClip> Make)> Pieces =>
        [("explorer/EVO2/quay", Waltz), ("explorer/EVO2/ropes", Shanty)];

    private static SoundClip Waltz()
    {
        int[][] first = [Dm, C, Dm, Am, Dm, F, A, Dm], second = [F, Dm, Bb, F, Gm, F, A, Dm];
        const int Rounds = 3;
        // 3 * 16 * 3 + 6 = 150 beats: two bars remain for the closing chord at beat 144.
        var band = new Band(126, Rounds * Bars * 3 + 6, 21);
        for (int bar = 0; bar < Rounds * Bars; bar++)
        {
            double at = bar * 3;
            // The first eight bars of a round use one row and the last eight the other: bar 26 is
            // the eleventh of its round and gets second[2], Bb.
            int[] chord = (bar % Bars < 8 ? first : second)[bar % 8];
            band.Bass(at, chord[0], 0.42, 1.6);
            // The chord answers the bass on beats 1 and 2. Its strings follow each other by 0.015
            // of a beat, like a hand passing over them.
            foreach (int beat in new[] { 1, 2 })
                for (int i = 2; i < 5; i++) band.Guitar(at + beat + i * 0.015, chord[i], 0.32, 1);
            if (bar >= Bars) band.Reeds(at, chord.AsSpan(2, 2), 0.16, 2.9);
            if (bar >= Bars) band.Brush(at + 1, 0.3);
        }
        for (int round = 0; round < Rounds; round++)
        {
            // Each melody fills 24 beats, or eight bars, so quay lies over the first row of chords
            // and tide, 24 beats later, over the second. The accordion takes over from the keys
            // after round 0.
            Sing(band, round * Bars * 3, quay, 0.42, isAccordion: round > 0);
            Sing(band, round * Bars * 3 + 24, tide, 0.42, isAccordion: round > 0);
        }
        band.Strings(Rounds * Bars * 3, [Dm[2], Dm[3], Dm[4]], 0.2, 4);
        return band.Finish("quay", comesUp: true);
    }

    private static SoundClip Shanty()
    {
        int[][] bars = [G, C, G, Dm, G, C, F, G];
        const int Rounds = 5;
        var band = new Band(92, Rounds * 32 + 4, 22);
        for (int bar = 0; bar < Rounds * 8; bar++)
        {
            double at = bar * 4;
            int[] chord = bars[bar % 8];
            band.Drum(at, 0.38);
            band.Drum(at + 2, 0.26);
            foreach (double beat in new[] { 1.0, 3 }) band.Brush(at + beat, bar < 8 ? 0.2 : 0.42);
            band.Bass(at, chord[0], 0.45, 1.8);
            band.Bass(at + 2, chord[0] + 7, 0.35, 1.6);
            // Eight half-beats step through the chord by twos and wrap within indices 1 to 5: 1,
            // 3, 5, 2, 4, 1, 3, 5. Even steps are louder.
            for (int i = 0; i < 8; i++) band.Guitar(at + i * 0.5, chord[1 + i * 2 % 5], i % 2 == 0 ? 0.5 : 0.3, 1.5);
            if (bar is >= 8 and < 16 or >= 24) band.Reeds(at, chord.AsSpan(2, 3), 0.12, 3.9);
        }
        // Here haul fills four bars of four beats, so its starts are multiples of 16. Nothing is
        // sung from 0, 64 and 112 for 16 beats each, and the accordion has the tune at 80 and 96.
        foreach (int at in new[] { 16, 32, 48, 80, 96, 128, 144 }) Sing(band, at, haul, 0.42, isAccordion: at is >= 80 and < 128);
        // The last chord is rolled from low to high, its sixth string 0.4 of a beat after the
        // first.
        for (int i = 0; i < G.Length; i++) band.Guitar(Rounds * 32 + i * 0.08, G[i], 0.6);
        return band.Finish("ropes", comesUp: true);
    }

    private static void Sing(Band band, double at, (double At, int Note, double Length)[] tune, double volume, bool isAccordion)
    {
        // Reeds stop a little early so that repeated notes stay apart, and play at 0.8 of the
        // volume; keys ring half a beat into the next note.
        foreach (var (beat, note, length) in tune)
            if (isAccordion) band.Reeds(at + beat, [note], volume * 0.8, length * 0.95);
            else band.Keys(at + beat, note, volume, length + 0.5);
    }
}
