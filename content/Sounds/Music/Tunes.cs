/*
 * Builds the pieces for the start, the morning, the working day and the night from shared chord
 * tables and short tunes. A piece goes through its bars of four beats, adds instruments round by
 * round, then lays tunes over them with Sing at beats counted from its start. The longer ones
 * close with End, for which their Band is made four beats longer than the rounds. Pick expects
 * chords of six notes with the bass first.
 */
namespace Kr.Content.Sounds.Music;

/// <summary>The game's own music: a guitar, soft strings and a few notes above them. Calm, for it comes back often.</summary>
internal sealed class Tunes : TuneList
{
    // From the bass up, as a guitar is played.
    private static readonly int[]
        D = [38, 50, 57, 62, 66, 69], AoverCis = [37, 52, 57, 61, 64, 69], Bm7 = [35, 50, 54, 57, 62, 66], G = [43, 50, 55, 59, 62, 69],
        Em7 = [40, 52, 55, 59, 62, 67], A = [45, 52, 57, 61, 64, 69], Asus = [45, 52, 57, 62, 64, 69], Gmaj7 = [43, 50, 54, 59, 62, 66],
        DoverFis = [42, 50, 57, 62, 66, 69], C = [36, 52, 55, 60, 64, 67];

    /// <summary>Beat, note and length in beats.</summary>
    private static readonly (double At, int Note, double Length)[]
        call = [(0, 78, 1.5), (1.5, 76, 0.5), (2, 74, 2), (4, 76, 1.5), (5.5, 74, 0.5), (6, 69, 2), (8, 71, 1), (9, 74, 1),
            (10, 76, 2), (12, 74, 3)],
        answer = [(0, 78, 1), (1, 81, 1), (2, 78, 1), (3, 76, 1), (4, 76, 2), (6, 73, 1), (7, 69, 1), (8, 71, 1.5), (9.5, 74, 0.5),
            (10, 76, 1), (11, 74, 1), (12, 74, 4)],
        work = [(0.5, 71, 0.5), (1, 74, 1), (2.5, 76, 0.5), (3, 74, 1), (4.5, 71, 0.5), (5, 69, 1.5), (8.5, 71, 0.5), (9, 74, 1),
            (10.5, 79, 0.5), (11, 76, 1), (12, 74, 1), (13, 69, 2)],
        night = [(0, 74, 3), (3, 78, 1), (4, 76, 4), (9, 73, 1), (10, 74, 2), (12, 69, 4)];

    /// <summary>
    /// Morning serves two paths at different speeds. The start loop has the speed of Daybreak, 66,
    /// so the beat does not change where the intro hands over to it.
    /// </summary>
    protected override IEnumerable<(string Path, Func<SoundClip> Make)> Pieces =>
    [
        ("start/intro", Daybreak), ("start/loop", static () => Morning("start", 66, comesUp: false)), ("explorer/EVO1/workday", Workday),
        ("explorer/EVO1/morning", static () => Morning("morning", 74, comesUp: true)), ("night/quiet", Night), ("fair", FairTune.Play),
    ];

    /// <summary>Some chords that climb to the first of the piece which follows.</summary>
    private static SoundClip Daybreak()
    {
        // Ends on Asus, which pulls to the D on which Morning begins.
        int[][] bars = [Bm7, G, Em7, Asus];
        var band = new Band(66, 16, 4, tail: 0.4);
        for (int bar = 0; bar < bars.Length; bar++)
        {
            // Guitar and strings swell from bar to bar: the guitar goes 0.45, 0.55, 0.65, 0.75.
            Pick(band, bar * 4, bars[bar], 0.45 + 0.1 * bar);
            band.Strings(bar * 4, [bars[bar][2], bars[bar][4]], 0.12 + 0.05 * bar, 4);
        }
        Sing(band, 8, [(0, 71, 2), (2, 74, 2), (4, 76, 4)], 0.4);
        return band.Finish("intro");
    }

    private static SoundClip Morning(string name, double speed, bool comesUp)
    {
        int[][] bars = [D, AoverCis, Bm7, G, D, AoverCis, G, Asus];
        const int Rounds = 4;
        var band = new Band(speed, Rounds * 32 + 4, 3);
        // A round is eight bars of four beats, hence the 32. The first is for guitar alone;
        // strings and bass join from the second.
        for (int round = 0; round < Rounds; round++)
            for (int bar = 0; bar < 8; bar++)
            {
                double at = round * 32 + bar * 4;
                Pick(band, at, bars[bar], round == 0 ? 0.75 : 0.9);
                if (round > 0) band.Strings(at, [bars[bar][2], bars[bar][3], bars[bar][4]], round == 3 ? 0.30 : 0.22, 4);
                if (round > 0) band.Bass(at, bars[bar][0], 0.45, 3);
            }
        // Beats 32 and 48 are the two halves of the second round; 80 and 112 are the second halves
        // of the third and fourth. In between the chords are heard without a tune.
        Sing(band, 32, call, 0.55);
        Sing(band, 48, answer, 0.55);
        Sing(band, 80, call, 0.6);
        // Lower moves the notes it lists by a third or fourth and drops others by an octave. The
        // call has only listed notes (78 becomes 74, 69 becomes 64); a tune with an 81 in it would
        // get a 69.
        Sing(band, 80, Lower(call), 0.25);
        Sing(band, 112, answer, 0.45);
        End(band, Rounds * 32, D);
        return band.Finish(name, comesUp: comesUp);
    }

    private static SoundClip Workday()
    {
        int[][] bars = [G, DoverFis, Em7, C, G, DoverFis, C, D];
        const int Rounds = 4;
        var band = new Band(96, Rounds * 32 + 4, 7);
        for (int round = 0; round < Rounds; round++)
            for (int bar = 0; bar < 8; bar++)
            {
                double at = round * 32 + bar * 4;
                int[] chord = bars[bar];
                // Here note is an index into the chord and no pitch: (1, 3, 0.6) over G plays 59
                // on beat 1 at 0.85 * 0.6 = 0.51.
                foreach (var (beat, note, volume) in new[] { (0.0, 0, 1.0), (1, 3, 0.6), (1.5, 4, 0.5), (2, 1, 0.8), (2.5, 3, 0.45),
                    (3, 4, 0.6), (3.5, 2, 0.5) })
                    band.Guitar(at + beat, chord[note], 0.85 * volume, 2);
                // Layers come in one after the other: bass and shaker with the second round,
                // strings with the third.
                if (round > 0) foreach (double beat in new[] { 0, 1.5, 2.5 }) band.Bass(at + beat, chord[0], 0.5, 1);
                if (round > 0) for (int i = 0; i < 8; i++) band.Shaker(at + i * 0.5, i % 2 == 0 ? 0.10 : 0.17);
                if (round > 1) band.Strings(at, [chord[2], chord[4]], 0.2, 4);
            }
        // Twice in the second round, then across the middle of the rest: the second half of the
        // third round and the first half of the fourth. The last 16 beats are left to the band.
        foreach (double at in new[] { 32, 48, 80, 96 }) Sing(band, at, work, 0.5);
        End(band, Rounds * 32, G);
        return band.Finish("day_1", comesUp: true);
    }

    private static SoundClip Night()
    {
        int[][] bars = [Bm7, Gmaj7, DoverFis, A, Bm7, Gmaj7, Em7, Asus];
        const int Rounds = 3;
        var band = new Band(58, Rounds * 32 + 4, 11);
        for (int round = 0; round < Rounds; round++)
            for (int bar = 0; bar < 8; bar++)
            {
                double at = round * 32 + bar * 4;
                int[] chord = bars[bar];
                band.Strings(at, [chord[1], chord[2], chord[4]], 0.3, 4);
                band.Bass(at, chord[0], 0.4, 4);
                // Odd notes come half a beat late, so they fall on 0, 1.5, 2 and 3.5. The index
                // moves on with the bar: 2, 3, 4, 5, then 3, 4, 5, 2.
                for (int i = 0; i < 4; i++) band.Keys(at + i + 0.5 * (i % 2), chord[2 + (i + bar) % 4], 0.22, 3);
                // The guitar is heard in the middle round only, so the piece begins and ends
                // without it, but for the last chord.
                if (round == 1) Pick(band, at, chord, 0.4);
            }
        Sing(band, 16, night, 0.45);
        Sing(band, 48, night, 0.45);
        Sing(band, 64, night, 0.4);
        End(band, Rounds * 32, D);
        return band.Finish("night_1", comesUp: true);
    }

    private static void Pick(Band band, double at, int[] chord, double volume)
    {
        // Indexes into the chord, one for each half beat; the bass opens the bar and the next
        // string marks beat 2. D gives 38, 57, 62, 66, 50, 62, 69, 62.
        ReadOnlySpan<int> strings = [0, 2, 3, 4, 1, 3, 5, 3];
        for (int i = 0; i < 8; i++) band.Guitar(at + i * 0.5, chord[strings[i]], volume * (i == 0 ? 1 : i == 4 ? 0.8 : 0.6));
    }

    private static void Sing(Band band, double at, (double At, int Note, double Length)[] tune, double volume)
    {
        // The 0.6 beats on top let a note sound into the next one, so the tune does not break off
        // between them.
        foreach (var (beat, note, length) in tune) band.Keys(at + beat, note, volume, length + 0.6);
    }

    /// <summary>The second voice, a third or fourth below in the same key.</summary>
    private static (double, int, double)[] Lower((double At, int Note, double Length)[] tune) =>
        [.. tune.Select(static n =>
            (n.At, n.Note switch { 78 => 74, 76 => 71, 74 => 69, 71 => 67, 69 => 64, _ => n.Note - 12 }, n.Length))];

    private static void End(Band band, double at, int[] chord)
    {
        // The chord is rolled from the bass up, its sixth note 0.45 beats after the first.
        for (int i = 0; i < chord.Length; i++) band.Guitar(at + i * 0.09, chord[i], 0.7);
        band.Strings(at, [chord[2], chord[3]], 0.2, 4);
    }
}
