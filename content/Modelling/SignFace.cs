using System.Collections.Concurrent;

namespace Kr.Content.Modelling;

/// <summary>A hand in which signs are lettered: the game's own typeface in one of its weights, set narrower or wider.</summary>
/// <param name="width">Of the letters, as a share of how they were drawn.</param>
/// <param name="apart">What is added between letters, as a share of the height of capitals.</param>
/// <param name="hasSerifs">Stems get feet, as sign painters of the old school make them.</param>
public sealed class SignFace(FontWeight weight, double width = 1, double apart = 0, bool hasSerifs = false)
{
    /// <summary>On machines, in yards and plants.</summary>
    public static readonly SignFace Works = new(FontWeight.Bold, apart: 0.02);

    /// <summary>On the ground, where letters are drawn out for whoever drives towards them.</summary>
    public static readonly SignFace Road = new(FontWeight.Bold, 1.1, 0.06);

    /// <summary>On dials and plates, where figures are small.</summary>
    public static readonly SignFace Plate = new(FontWeight.Regular, 1.05, 0.03);

    // Over shops
    public static readonly SignFace
        Slab = new(FontWeight.Bold, hasSerifs: true), Book = new(FontWeight.Regular, 1.1, 0.05, hasSerifs: true),
        Fine = new(FontWeight.Regular, apart: 0.2), Plain = new(FontWeight.Bold, 1.1, 0.12), Broad = new(FontWeight.Bold, 1.35, 0.02);

    /// <summary>How far an edge may stray from its curve, as a share of the height of capitals: seen from near and from afar.</summary>
    private const float NearTolerance = 0.006f, FarTolerance = 0.025f;

    private readonly ConcurrentDictionary<(int Glyph, bool Coarse), FlatLetter> cut = [];

    /// <summary>Puts the letters of a text side by side, for capitals that are 1 high.</summary>
    internal (PlacedLetter[] Letters, double Width) Set(string text)
    {
        var (letters, drawn) = LetterOutlines.Place(Fonts.Own(weight), text);
        double added = 0;
        for (int i = 0; i < letters.Length; i++)
        {
            FlatLetter shape = Cut(letters[i].Glyph, coarse: false);
            if (i > 0) added += apart;
            added += shape.SerifsBefore;
            letters[i] = letters[i] with { At = (float)(letters[i].At * width + added) };
            added += shape.SerifsAfter;
        }
        return (letters, drawn * width + added);
    }

    /// <summary>A letter, cut out once.</summary>
    internal FlatLetter Cut(int glyph, bool coarse) => cut.GetOrAdd((glyph, coarse), key =>
    {
        List<Vector2[]> outlines = LetterOutlines.Of(Fonts.Own(weight), key.Glyph, key.Coarse ? FarTolerance : NearTolerance);
        foreach (Vector2[] outline in outlines)
            for (int i = 0; i < outline.Length; i++) outline[i].X *= (float)width;
        return new(outlines, hasSerifs ? Serifs.Of(outlines) : []);
    });
}
