namespace Kr.Content.Sounds.Music;

/// <summary>
/// A bow for work that is done, and a longer one for a new part of the country. The band plays on softly, for whoever reads the result.
/// </summary>
internal sealed class SuccessTunes : TuneList
{
    private static readonly int[] D = [38, 50, 57, 62, 66, 69], G = [43, 50, 55, 59, 62, 67], A = [45, 52, 57, 61, 64, 69],
        Bm = [47, 54, 59, 62, 66, 71];

    private static readonly int[][] calm = [D, Bm, G, A];

    protected override IEnumerable<(string Path, Func<SoundClip> Make)> Pieces =>
    [
        ("success/short", static () => Play("success", [G, A, D])),
        ("success/long", static () => Play("new stage", [D, Bm, G, A, Bm, G, A, D])),
    ];

    private static SoundClip Play(string name, int[][] chords)
    {
        const int Rests = 12;
        const int Rest = 8;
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
            for (int k = 0; k < 4; k++) band.Keys(at + k * 2, chord[2 + (k * 3 + i) % 4], 0.2, 3);
        }
        return band.Finish(name);
    }
}
