/*
 * Makes two clips of each site piece, one for work and one for a pause. Play walks the form part
 * by part, eight bars of four beats each, gives every bar to Drive or Linger and then lays the
 * tunes over the part with Sing. Both clips share speed, form and length, so a beat in one is the
 * same moment in the other; timing must change in both together. The helpers below Drive write
 * their notes straight into the Band, at beats counted from the start of the piece.
 */
using Part = Kr.Content.Sounds.Music.SitePiece.Part;

namespace Kr.Content.Sounds.Music;

/// <summary>
/// Music for the work on a site. The band plays while the player works; in a pause only what is calm of it goes on, at the same place.
/// </summary>
internal sealed class SiteTunes : TuneList
{
    private const int Bars = 8, Beats = 4;

    protected override IEnumerable<(string Path, Func<SoundClip> Make)> Pieces
    {
        get
        {
            // Only delegates are handed out here; a clip is made when its delegate is called. The
            // loop variable is a new one in each round, so each delegate keeps its own piece.
            foreach (SitePiece piece in SitePieces.All)
            {
                yield return ("site/" + piece.Name, () => Play(piece, isCalm: false));
                yield return ("calm/" + piece.Name, () => Play(piece, isCalm: true));
            }
        }
    }

    private static SoundClip Play(SitePiece piece, bool isCalm)
    {
        double end = piece.Form.Length * Bars * Beats;
        // A form of four parts lasts 4 * 32 = 128 beats; the four beats on top hold the closing
        // chord.
        var band = new Band(piece.Speed, end + Beats, 5);
        for (int i = 0; i < piece.Form.Length; i++)
        {
            Part part = piece.Form[i];
            double start = i * Bars * Beats;
            for (int bar = 0; bar < Bars; bar++)
            {
                // Both lists need at least eight chords, and a chord six notes from the bass up,
                // because the helpers read as far as index 5.
                int[] chord = (part == Part.Middle ? piece.Middle : piece.Chords)[bar];
                if (isCalm) Linger(band, piece, part, start, bar, chord);
                else Drive(band, piece, part, start, bar, chord);
            }
            if (part != Part.Opening) Sing(band, piece, part, start, isCalm);
        }
        band.Strings(end, [piece.Home[2], piece.Home[3]], piece.Strings, Beats);
        if (!isCalm) Strum(band, end, piece.Home, 0.5);
        return isCalm ? band.Finish("calm " + piece.Name, comesUp: true) : band.Finish(piece.Name, Band.AtWork, comesUp: true);
    }

    /// <summary>The tunes of a part. When the first one returns, it comes from somebody else and in another octave.</summary>
    private static void Sing(Band band, SitePiece piece, Part part, double start, bool isCalm)
    {
        // The second half of a part starts four bars in: for a part from beat 32 that is beat 48.
        double half = start + Bars / 2 * Beats, volume = isCalm ? 0.25 : 0.45;
        SitePiece.Player lead = isCalm ? SitePiece.Keys : piece.Lead, second = isCalm ? SitePiece.Vibes : piece.Second;
        int octave = isCalm ? -12 : 0;
        switch (part)
        {
            case Part.Middle: Voice(second, piece.MiddleTune, start, volume, octave); break;
            case Part.Alone:
                Voice(second, piece.Answer, start, volume, octave);
                Voice(lead, piece.Tune, half, volume, octave);
                break;
            case Part.Return:
                // The octave which the lead leaves free: -12 at work, where the lead is at 0, and
                // 0 in a pause, where the lead is at -12.
                int otherOctave = -12 - octave;
                Voice(second, piece.Tune, start, volume, otherOctave);
                Voice(lead, piece.Answer, half, volume, octave);
                Voice(second, piece.Answer, half, volume / 2, otherOctave);
                break;
            default:
                Voice(lead, piece.Tune, start, volume, octave);
                Voice(lead, piece.Answer, half, volume, octave);
                break;
        }

        // These parameters hide the outer ones of the same name. Half a beat is added to each
        // length, so a note rings on into the next.
        void Voice(SitePiece.Player lead, (double At, int Note, double Length)[] tune, double from, double volume, int octave)
        {
            foreach (var (beat, note, length) in tune) lead(band, from + beat, note + octave, volume, length + 0.5);
        }
    }

    /// <summary>A bar of what is heard in a pause.</summary>
    private static void Linger(Band band, SitePiece piece, Part part, double start, int bar, int[] chord)
    {
        double at = start + bar * Beats;
        band.Strings(at, [chord[2], chord[4]], piece.Strings, Beats);
        // The note falls on beat 0 of one bar and beat 1 of the next; the number of the part
        // decides which comes first.
        band.Keys(at + (bar + (int)part) % 2, chord[3], 0.2, 3);
        if (part == Part.Middle) band.Keys(at + 2, chord[5], 0.16, 2);
        if (part == Part.Return) band.Bass(at, chord[0], 0.16, Beats);
    }

    /// <summary>A bar of the band. In the last one of a part it holds its breath, and leads on with a few strokes.</summary>
    private static void Drive(Band band, SitePiece piece, Part part, double start, int bar, int[] chord)
    {
        double at = start + bar * Beats;
        bool isLast = bar == Bars - 1;
        // The last bar of a part stops after two beats, which keeps the rest free for LeadOn.
        double end = isLast ? Beats / 2 : Beats;
        band.Strings(at, part == Part.Middle ? [chord[2], chord[3], chord[4]] : [chord[2], chord[4]], piece.Strings, Beats);
        if (part == Part.Middle)
        {
            band.Bass(at, chord[0], 0.6, 2.4);
            foreach (double beat in new[] { 0, 1.5, 3 }.Where(beat => beat < end)) Strum(band, at + beat, chord, 0.42);
            if (!isLast) band.Brush(at + 2, 2 * piece.Shaker);
        }
        else if (part == Part.Alone)
        {
            band.Bass(at, chord[0], 0.4, Beats);
            for (int i = 0; i < 3; i++) band.Guitar(at + i * 0.5, chord[2 + i], 0.5, 4);
        }
        else
        {
            bool isSparse = part == Part.Opening && bar < Bars / 2;
            if (!isSparse) Pulse(band, piece, at, end, chord, fifth: part == Part.Return ? 7 : 0);
            // In the returning part 5 - Leap runs the guitar's pattern backwards, as indexes are
            // taken modulo 5. From 0 a leap of 2 gives 0, 2, 4, 1, 3, and a leap of 3 gives 0, 3,
            // 1, 4, 2. A leap above 5 would make the index negative.
            if (piece.IsOnKeys) Chop(band, at, end, chord, isSparse);
            else Pick(band, at, end, chord, part == Part.Return ? 5 - piece.Leap : piece.Leap, first: (int)part + bar % 2, isSparse);
            if (part != Part.Opening) Shake(band, at, end, piece.Shaker);
            if (part == Part.Return) band.Drum(at, 0.3);
        }
        if (isLast) LeadOn(band, part, at + end, chord);
    }

    /// <param name="fifth">How far every second note of the bass lies above the others.</param>
    private static void Pulse(Band band, SitePiece piece, double at, double end, int[] chord, int fifth)
    {
        // The beats in Pulse must ascend, for the loop ends at the first one that is not before
        // the end of the bar.
        for (int i = 0; i < piece.Pulse.Length && piece.Pulse[i] < end; i++)
            band.Bass(at + piece.Pulse[i], chord[0] + i % 2 * fifth, 0.5, 0.9);
    }

    /// <summary>The guitar, note by note. A sparse bar has half as many, and they ring longer.</summary>
    private static void Pick(Band band, double at, double end, int[] chord, int leap, int first, bool isSparse)
    {
        // Two steps to a beat, so eight in a full bar and four in a last one. The index stays
        // within 1 to 5, which leaves the bass note to Pulse. A sparse bar skips odd steps but
        // keeps the count: with leap 2 from 0 it plays notes 1, 5, 4, 3.
        for (int i = 0; i < 2 * end; i += isSparse ? 2 : 1)
            band.Guitar(at + i * 0.5, chord[1 + (first + i * leap) % 5], isSparse ? 1 : i % 4 == 0 ? 0.8 : 0.45, isSparse ? 3 : 1.5);
    }

    /// <summary>The piano's chords, off the beat; the last one of a bar comes early and is held.</summary>
    private static void Chop(Band band, double at, double end, int[] chord, bool isSparse)
    {
        // In a last bar only the strokes at 0.5 and 1.5 come before the end at 2.
        foreach (var (beat, length) in isSparse ? [(0.5, 2.5)] : new[] { (0.5, 0.4), (1.5, 0.9), (3, 0.3), (3.5, 0.8) })
            for (int i = 2; i < 5 && beat < end; i++) band.Keys(at + beat, chord[i], 0.24, length);
        for (int i = 0; i < end; i += 2) band.Guitar(at + i, chord[1], 0.5, 2);
    }

    private static void Strum(Band band, double at, int[] chord, double volume)
    {
        // Starts at index 1, so the bass note is left out; the strings follow each other by 0.03
        // beats, as under a hand.
        for (int i = 1; i < chord.Length; i++) band.Guitar(at + i * 0.03, chord[i], volume, 2);
    }

    private static void Shake(Band band, double at, double end, double volume)
    {
        for (int i = 0; i < 2 * end; i++) band.Shaker(at + i * 0.5, i % 2 == 0 ? volume * 0.6 : volume);
    }

    /// <summary>Each part ends in another way.</summary>
    private static void LeadOn(Band band, Part part, double at, int[] chord)
    {
        // Strokes fall 0.5, 1 and 1.5 beats after the band stops and grow from 0.25 to 0.45, twice
        // that on the guitar. The returning part gets none, because the condition fails at once.
        for (int i = 1; i < 4 && part != Part.Return; i++)
        {
            double beat = at + i * 0.5, volume = 0.15 + 0.1 * i;
            if (part is Part.Opening or Part.Alone) band.Guitar(beat, chord[1 + i], 2 * volume, 1);
            else if (part == Part.Middle) band.Drum(beat, volume);
            else band.Brush(beat, volume);
        }
    }
}
