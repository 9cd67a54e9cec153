/*
 * Makes the music for the result of a site: two bows of different length, and a quiet evening
 * piece. Play sets the given chords two beats apart and then goes round the calm chords for 96
 * beats more, in one clip. Evening is built on its own from the same chord tables. Times are beats
 * from the start of the clip.
 */
namespace Kr.Content.Sounds.Music;

/// <summary>
/// A bow for work that is done, and a longer one for a new part of the country. The band plays on softly, for whoever reads the result.
/// </summary>
internal sealed class SuccessTunes : TuneList
{
    /// <summary>
    /// Six notes each, from the bass up. Play reads index 5, so a shorter chord would fail.
    /// </summary>
    private static readonly int[] D = [38, 50, 57, 62, 66, 69], G = [43, 50, 55, 59, 62, 67], A = [45, 52, 57, 61, 64, 69],
        Bm = [47, 54, 59, 62, 66, 71];

    /// <summary>
    /// Must stay below the chords: static fields are set in the order of the text, and above them
    /// this would hold nulls.
    /// </summary>
    private static readonly int[][] calm = [D, Bm, G, A];

    protected override IEnumerable<(string Path, Func<SoundClip> Make)> Pieces =>
    [
        ("success/short", static () => Play("success", [G, A, D])),
        ("success/long", static () => Play("new stage", [D, Bm, G, A, Bm, G, A, D])), ("success/none", Evening),
    ];

    private static SoundClip Play(string name, int[][] chords)
    {
        const int Rests = 12;
        const int Rest = 8;
        // Two beats for each chord and two to let the last one ring: three chords make 8 beats,
        // eight make 18.
        int bow = chords.Length * 2 + 2;
        var band = new Band(100, bow + Rests * Rest, 61);
        for (int i = 0; i < chords.Length; i++)
        {
            int[] chord = chords[i];
            band.Drum(i * 2, 0.4);
            band.Bass(i * 2, chord[0], 0.5, 2);
            band.Strings(i * 2, [chord[2], chord[3], chord[4]], 0.34, 2);
            for (int k = 0; k < 4; k++) band.Guitar(i * 2 + k * 0.5, chord[2 + k], 0.6, 2);
            band.Keys(i * 2, chord[5] + 12, 0.4, 2);
        }
        for (int i = 0; i < Rests; i++)
        {
            int[] chord = calm[i % calm.Length];
            double at = bow + i * Rest;
            band.Strings(at, [chord[2], chord[4]], 0.16, Rest);
            band.Bass(at, chord[0], 0.2, Rest - 1);
            // Steps of 3 modulo 4 touch each of the four upper notes once, from another start in
            // the next bar: indexes 2, 5, 4, 3, then 3, 2, 5, 4.
            for (int k = 0; k < 4; k++) band.Keys(at + k * 2, chord[2 + (k * 3 + i) % 4], 0.2, 3);
        }
        return band.Finish(name);
    }

    /// <summary>The tools are put away: for a result that nobody celebrates.</summary>
    private static SoundClip Evening()
    {
        int[][] bars = [G, D, Bm, A, G, D, G, A];
        const int Bars = 24;
        const int Length = 4;
        var band = new Band(70, Bars * Length + Length, 62);
        for (int bar = 0; bar < Bars; bar++)
        {
            double at = bar * Length;
            int[] chord = bars[bar % bars.Length];
            band.Strings(at, [chord[2], chord[4]], 0.14, Length);
            if (bar >= 8) band.Bass(at, chord[0], 0.3, Length);
            // Four of the five upper notes, one on each beat: indexes 1, 4, 2, 5 in the first bar
            // and 2, 5, 3, 1 in the second.
            for (int i = 0; i < 4; i++) band.Guitar(at + i, chord[1 + (i * 3 + bar) % 5], i == 0 ? 0.6 : 0.4, 3);
        }
        // The tune is 16 beats long and enters with bars 4, 12 and 18, so it is over two bars
        // before the closing chord.
        foreach (double at in new[] { 16, 48, 72 })
            foreach (var (beat, note, length) in new[] { (0.0, 74, 1.5), (1.5, 71, 0.5), (2, 67, 2), (4, 69, 1), (5, 74, 3), (9, 71, 1),
                (10, 74, 1), (11, 78, 1), (12, 76, 4) })
                band.Keys(at + beat, note, 0.32, length + 0.5);
        band.Strings(Bars * Length, [D[2], D[3]], 0.16, Length);
        return band.Finish("evening", comesUp: true);
    }
}
