/*
 * Builds one slow night piece of three rounds over eight chords. Lamps lays bass, strings and
 * vibes under all 24 bars, adds a guitar in the middle round, then places the melody on the keys
 * and a closing chord, and Finish returns the clip.
 */
namespace Kr.Content.Sounds.Music;

/// <summary>For those who still drive when the lamps are lit.</summary>
internal sealed class NightTunes : TuneList
{
    private static readonly int[] Am7 = [45, 52, 55, 60, 64, 67], F = [41, 53, 57, 60, 64, 67], C = [36, 48, 55, 60, 64, 67],
        G = [43, 50, 55, 59, 62, 67], Dm7 = [38, 50, 53, 57, 60, 65], Em7 = [40, 52, 55, 59, 62, 67];

    protected override IEnumerable<(string Path, Func<SoundClip> Make)> Pieces => [("night/lamps", Lamps)];

    private static SoundClip Lamps()
    {
        int[][] bars = [Am7, F, C, G, Am7, Dm7, F, Em7];
        const int Rounds = 3;
        // 3 * 32 + 4 = 100 beats; the last four hold the closing strings.
        var band = new Band(62, Rounds * 32 + 4, 51);
        for (int bar = 0; bar < Rounds * 8; bar++)
        {
            double at = bar * 4;
            int[] chord = bars[bar % 8];
            band.Bass(at, chord[0], 0.38, 3.8);
            band.Strings(at, [chord[2], chord[3], chord[4]], bar < 8 ? 0.2 : 0.28, 4);
            // The figure starts one chord note later in each bar: bar 1 plays indices 3, 4, 5, 2,
            // the last one an octave up.
            for (int i = 0; i < 4; i++) band.Vibes(at + i, chord[2 + (i + bar) % 4] + (i == 3 ? 12 : 0), 0.13, 2);
            if (bar is >= 8 and < 16) for (int i = 0; i < 8; i++) band.Guitar(at + i * 0.5, chord[1 + i * 2 % 5], 0.22, 3);
        }
        // The phrase fills 16 beats, so those at 48 and 64 join without a gap across the start of
        // the last round.
        foreach (int at in new[] { 16, 48, 64 })
            foreach (var (beat, note, length) in new[] { (0.0, 76, 3.0), (3, 79, 1), (4, 77, 3), (8, 76, 2), (10, 72, 2), (12, 74, 4) })
                band.Keys(at + beat, note, 0.36, length);
        band.Strings(Rounds * 32, [Am7[2], Am7[3]], 0.2, 4);
        return band.Finish("lamps", comesUp: true);
    }
}
