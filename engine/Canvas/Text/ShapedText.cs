/*
 * Turns a text into placed glyphs once per text and font, so that measuring and drawing share the
 * result. Of looks in a store common to all callers; on a miss the constructor cuts the text into
 * stretches that one face can write, and Add shapes each behind the last. Glyphs are placed at
 * Font.ShapingSize, while Width and the cedi strokes are shares of the size: callers multiply
 * Width by their size, and Draw shrinks the canvas for the glyphs alone.
 */
using SkiaSharp;

namespace Kr.Engine;

/// <summary>The letters of a text put in their places, for a size of one unit. Kept, since the same words come back all the time.</summary>
internal sealed class ShapedText
{
    private static readonly Dictionary<(string, Font), ShapedText> known = [];

    private readonly SKTextBlob? glyphs;
    private readonly List<float>? strokes;

    /// <summary>Width as a share of the size.</summary>
    public float Width { get; }

    public bool IsBold { get; }

    public static ShapedText Of(string text, Font font)
    {
        if (known.TryGetValue((text, font), out ShapedText? shaped)) return shaped;
        // Clearing only drops references, so a ShapedText that a caller still holds stays usable.
        if (known.Count > 8000) known.Clear();
        return known[(text, font)] = new ShapedText(text, font);
    }

    internal static void ForgetAll() => known.Clear();

    private ShapedText(string text, Font font)
    {
        IsBold = font.IsBold;
        using var builder = new SKTextBlobBuilder();
        float x = 0;
        for (int start = 0; start < text.Length;)
        {
            Font face = FaceFor(text, start, font, out int length);
            while (start + length < text.Length && FaceFor(text, start + length, font, out int more) == face) length += more;
            x = Add(builder, text.Substring(start, length), face, x, ref strokes);
            start += length;
        }
        glyphs = builder.Build();
        Width = x / Font.ShapingSize;
    }

    private static Font FaceFor(string text, int at, Font font, out int length)
    {
        length = char.IsSurrogatePair(text, at) ? 2 : 1;
        int character = length == 2 ? char.ConvertToUtf32(text, at) : text[at];
        // These stay in the asked font without a look at its glyphs: Add writes the cedi as a C
        // and drops the soft hyphen.
        if (character is <= ' ' or Cedi or SoftHyphen || font.Has(character)) return font;
        foreach (Font? fallback in font.Fallbacks) if (fallback is not null && fallback.Has(character)) return fallback;
        return Fonts.WithCharacter(character) ?? font;
    }

    internal const char Cedi = '₵';
    private const char SoftHyphen = '\u00ad';

    private static float Add(SKTextBlobBuilder builder, string part, Font face, float x, ref List<float>? strokes)
    {
        // Condensed faces lack the cedi sign: it is a C that gets its upright stroke here.
        string letters = part.Replace(Cedi, 'C').Replace("\u00ad", "");
        // For "5₵" the stroke stands at x, plus the width of "5", plus 0.54 of a C's width, all
        // divided by ShapingSize.
        for (int i = part.IndexOf(Cedi); i >= 0; i = part.IndexOf(Cedi, i + 1))
            (strokes ??= []).Add(
                (x + face.Shape(part[..i].Replace(Cedi, 'C')).Width + face.Skia.MeasureText("C") * 0.54f) / Font.ShapingSize);
        var placed = face.Shape(letters);
        var ids = new ushort[placed.Codepoints.Length];
        var points = new SKPoint[ids.Length];
        for (int i = 0; i < ids.Length; i++)
        {
            ids[i] = (ushort)placed.Codepoints[i];
            points[i] = placed.Points[i] + new SKPoint(x, 0);
        }
        if (ids.Length > 0) builder.AddPositionedRun(ids, face.Skia, points);
        return x + placed.Width;
    }

    /// <summary>Draws at the origin of a canvas that is scaled to the size.</summary>
    public void Draw(SKCanvas canvas, SKPaint ink)
    {
        if (glyphs is not null)
        {
            canvas.Save();
            canvas.Scale(1 / Font.ShapingSize);
            canvas.DrawText(glyphs, 0, 0, ink);
            canvas.Restore();
        }
        if (strokes is null) return;
        // Strokes are drawn after Restore because they are shares of the size already; they run
        // from 0.8 above the baseline to 0.09 below it.
        ink.IsStroke = true;
        ink.StrokeWidth = IsBold ? 0.085f : 0.06f;
        foreach (float at in strokes) canvas.DrawLine(at, -0.8f, at, 0.09f, ink);
        // The paint is the caller's and goes back to filling; its stroke width stays changed.
        ink.IsStroke = false;
    }
}
