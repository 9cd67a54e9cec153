/*
 * Builds the three menu pieces, each by its own method from a shared table of chords. Each gives
 * Band a length of exactly its bars and a tail of 0, and adds no closing chord, so that the end
 * can lead back into the beginning. Accompaniment is laid bar by bar and melodies are placed by
 * beat, after which Finish returns the clip. AtThePiano and AtTheWindow each play one bar for
 * Office.
 */
namespace Kr.Content.Sounds.Music;

/// <summary>What is heard in the office and at the traders. They go round and round, so they have no end.</summary>
internal sealed class MenuTunes : TuneList
{
    /// <summary>
    /// Index 0 is the bass; patterns pick from indices 1 to 5, so six entries are needed.
    /// </summary>
    private static readonly int[] D = [38, 50, 57, 62, 66, 69], G = [43, 50, 55, 59, 62, 67], Em = [40, 52, 55, 59, 64, 67],
        A = [45, 52, 57, 61, 64, 69], Bm = [47, 54, 59, 62, 66, 71], C = [36, 48, 55, 60, 64, 67], Am = [45, 52, 57, 60, 64, 69],
        b7 = [47, 54, 57, 59, 63, 66];

    protected override IEnumerable<(string Path, Func<SoundClip> Make)> Pieces =>
        [("menu/INGAME", Office), ("menu/TRADER_VEHICLES", Showroom), ("menu/TRADER_STEELFACTORY", Forge)];

    /// <summary>
    /// Few notes, for somebody who reads. After eight bars at the piano the window is opened: a guitar, other chords and high bells. Then
    /// it goes on at the piano, with a brush.
    /// </summary>
    private static SoundClip Office()
    {
        int[][] inside = [D, Bm, G, A, D, Bm, Em, A], outside = [G, D, C, G, Em, Bm, C, A];
        // Three parts of 32 beats make 96: piano from 0, window from 32 and piano again from 64.
        // One pass of the loop below writes the same bar of all three.
        const int Bars = 8, Length = 4, Beats = 3 * Bars * Length;
        var band = new Band(72, Beats, 41, tail: 0);
        for (int bar = 0; bar < Bars; bar++)
        {
            double at = bar * Length;
            AtThePiano(band, at, inside[bar], bar);
            AtTheWindow(band, at + Bars * Length, outside[bar], bar);
            // The return starts four chords later in the row, so it closes on inside[3], an A that
            // leads back to the D at the beginning. Passing bar + 1 also shifts the figure by a
            // note.
            AtThePiano(band, at + 2 * Bars * Length, inside[(bar + 4) % Bars], bar + 1);
            band.Brush(at + 2 * Bars * Length + 1, 0.2);
            band.Brush(at + 2 * Bars * Length + 3, 0.26);
        }
        // Beats count from the start of the whole piece: these notes lie in the two piano parts,
        // entering at 16 and at 66.
        foreach (var (at, note, length) in new[] { (16, 78, 3), (20, 74, 3), (24, 71, 2), (26, 74, 2), (28, 76, 4), (66, 81, 3),
            (70, 78, 2), (73, 76, 3), (77, 74, 3), (82, 73, 2), (85, 76, 2), (88, 74, 4) }) band.Vibes(at, note, 0.22, length);
        // The bells of the window part, which fill beats 32 to 64.
        foreach (var (at, note, length) in new[] { (32, 83, 1.5), (33.5, 86, 0.5), (34, 88, 2), (37, 86, 1), (38, 81, 2), (40, 79, 1),
            (41, 84, 1), (42, 88, 2), (44.5, 86, 1.5), (46, 83, 2), (48, 79, 1), (49, 83, 1), (50, 88, 1.5), (52, 86, 1), (53, 83, 1),
            (54, 78, 2), (56, 84, 2), (58, 88, 1), (59, 91, 1), (60, 88, 1), (61, 85, 3) }) band.Vibes(at, note, 0.25, length);
        return band.Finish("office");
    }

    private static void AtThePiano(Band band, double at, int[] chord, int bar)
    {
        // Notes fall on beats 0, 1.5, 2 and 3.5. Steps of three modulo four touch each of the
        // indices 2 to 5 once, and bar turns the order: bar 0 gives 2, 5, 4, 3 and bar 1 gives 3,
        // 2, 5, 4.
        for (int i = 0; i < 4; i++) band.Keys(at + i + 0.5 * (i % 2), chord[2 + (i * 3 + bar) % 4], 0.24, 2.5);
        band.Bass(at, chord[0], 0.3, 3.6);
        band.Strings(at, [chord[2], chord[3]], 0.13, 4);
    }

    private static void AtTheWindow(Band band, double at, int[] chord, int bar)
    {
        for (int i = 0; i < 8; i++)
        {
            // Steps of three modulo five run through indices 1 to 5, in bar 0 as 1, 4, 2, 5, 3, 1,
            // 4, 2. The fourth and eighth notes go up an octave, and the first of each four is
            // louder.
            band.Guitar(at + i * 0.5, chord[1 + (bar + i * 3) % 5] + (i % 4 == 3 ? 12 : 0), i % 4 == 0 ? 0.6 : 0.42, 2.5);
            band.Shaker(at + i * 0.5, i % 2 == 0 ? 0.12 : 0.2);
        }
        band.Bass(at, chord[0], 0.3, 1.8);
        band.Bass(at + 2.5, chord[0] + 7, 0.22, 1.3);
    }

    /// <summary>Somebody would like to sell something.</summary>
    private static SoundClip Showroom()
    {
        int[][] bars = [G, Em, C, D, G, Em, Am, D];
        // 32 bars, so the eight chords go round four times.
        const int Beats = 128;
        var band = new Band(108, Beats, 42, tail: 0);
        for (int bar = 0; bar < Beats / 4; bar++)
        {
            double at = bar * 4;
            int[] chord = bars[bar % 8];
            // The second number is semitones above the root: over G the bass plays 43, 50, 55, 50.
            foreach (var (beat, up) in new[] { (0.0, 0), (1.5, 7), (2, 12), (3, 7) }) band.Bass(at + beat, chord[0] + up, 0.42, 0.8);
            foreach (double beat in new[] { 1.0, 2.5, 3 })
                for (int i = 2; i < 5; i++) band.Keys(at + beat, chord[i], 0.17, 0.4);
            for (int i = 0; i < 8; i++) band.Shaker(at + i * 0.5, i % 2 == 0 ? 0.1 : 0.18);
            band.Drum(at, 0.25);
            band.Brush(at + 1, 0.3);
            band.Brush(at + 3, 0.3);
        }
        // Round 0 has no tune. The phrase lasts 14 beats, so an answer fits 16 beats later: round
        // 1 has none, round 2 answers on the keys an octave lower and round 3 at the same height.
        for (int round = 1; round < 4; round++)
            foreach (var (beat, note, length) in new[] { (0, 74, 0.5), (0.5, 76, 0.5), (1, 79, 1), (2.5, 76, 0.5), (3, 74, 1), (4, 71, 1.5),
                (8, 72, 0.5), (8.5, 74, 0.5), (9, 76, 1), (10.5, 79, 0.5), (11, 78, 1), (12, 74, 2) })
            {
                band.Vibes(round * 32 + beat, note, 0.34, length);
                if (round > 1) band.Keys(round * 32 + 16 + beat, note - (round == 2 ? 12 : 0), 0.34, length);
            }
        return band.Finish("showroom");
    }

    /// <summary>Slow blows on steel over deep strings.</summary>
    private static SoundClip Forge()
    {
        int[][] bars = [Em, Em, C, b7, Em, Am, C, b7];
        // 24 bars, so the eight chords go round three times.
        const int Beats = 96;
        var band = new Band(80, Beats, 43, tail: 0);
        for (int bar = 0; bar < Beats / 4; bar++)
        {
            double at = bar * 4;
            int[] chord = bars[bar % 8];
            // Drum and bass share beats 0 and 2.5, and the anvil strikes between them on 1 and 3.
            band.Drum(at, 0.45);
            band.Drum(at + 2.5, 0.3);
            band.Anvil(at + 1, 0.32);
            band.Anvil(at + 3, 0.22);
            band.Bass(at, chord[0], 0.5, 1.9);
            band.Bass(at + 2.5, chord[0], 0.35, 1.3);
            band.Strings(at, [chord[1], chord[2]], 0.26, 4);
            for (int i = 0; i < 4; i++) band.Guitar(at + i, chord[2 + i % 3], 0.34, 2);
        }
        // The keys play in bars 8 to 11 and 16 to 19, so the first round and the second half of
        // the others are left to the forge.
        foreach (var (at, note, length) in new[] { (32, 71, 3), (36, 67, 3), (40, 64, 2), (42, 67, 2), (44, 66, 4), (64, 76, 3),
            (68, 72, 3), (72, 71, 2), (74, 67, 2), (76, 66, 4) }) band.Keys(at, note, 0.3, length);
        return band.Finish("forge");
    }
}
