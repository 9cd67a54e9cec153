using System.Numerics;
using SkiaSharp;

namespace Kr.Engine;

/// <summary>A letter in a line: its number in the typeface, and where it begins.</summary>
public readonly record struct PlacedLetter(int Glyph, float At);

/// <summary>
/// The outlines of a typeface, for writing that is built instead of painted. y points up from the foot of the letters, and capitals are
/// 1 high.
/// </summary>
public static class LetterOutlines
{
    /// <summary>Puts the letters of a text side by side, as close as the typeface wants each pair.</summary>
    /// <exception cref="ArgumentException">The typeface lacks a character.</exception>
    public static (PlacedLetter[] Letters, float Width) Place(Font font, string text)
    {
        float capital = Font.ShapingSize * font.CapHeight;
        var shaped = font.Shape(text);
        var letters = new PlacedLetter[shaped.Codepoints.Length];
        for (int i = 0; i < letters.Length; i++)
        {
            int glyph = (int)shaped.Codepoints[i];
            if (glyph == 0) throw new ArgumentException($"{font.Name} lacks a character of \"{text}\".", nameof(text));
            letters[i] = new(glyph, shaped.Points[i].X / capital);
        }
        return (letters, shaped.Width / capital);
    }

    /// <summary>The closed lines round a letter. A line within another one is a hole.</summary>
    /// <param name="tolerance">How far a line may stray from the curve, as a share of the height of capitals.</param>
    public static List<Vector2[]> Of(Font font, int glyph, float tolerance)
    {
        using SKPath? path = font.Skia.GetGlyphPath((ushort)glyph);
        if (path is null || path.IsEmpty) return [];
        // Strokes that cross each other become one outline.
        using SKPath? joined = path.Simplify();
        return Lines(joined ?? path, Font.ShapingSize * font.CapHeight, tolerance);
    }

    private static List<Vector2[]> Lines(SKPath path, float capital, float tolerance)
    {
        var outlines = new List<Vector2[]>();
        var line = new List<Vector2>();
        Span<SKPoint> p = stackalloc SKPoint[4];
        using SKPath.RawIterator steps = path.CreateRawIterator();
        for (SKPathVerb verb = steps.Next(p); verb != SKPathVerb.Done; verb = steps.Next(p))
            switch (verb)
            {
                case SKPathVerb.Move:
                    line.Add(Scaled(p[0]));
                    break;
                case SKPathVerb.Line:
                    line.Add(Scaled(p[1]));
                    break;
                case SKPathVerb.Quad:
                    Vector2 start = Scaled(p[0]), pull = Scaled(p[1]), end = Scaled(p[2]);
                    Bend(line, start, Vector2.Lerp(start, pull, 2 / 3f), Vector2.Lerp(end, pull, 2 / 3f), end, tolerance);
                    break;
                case SKPathVerb.Cubic:
                    Bend(line, Scaled(p[0]), Scaled(p[1]), Scaled(p[2]), Scaled(p[3]), tolerance);
                    break;
                case SKPathVerb.Close:
                    if (line.Count > 1 && Vector2.Distance(line[0], line[^1]) < 1e-4f) line.RemoveAt(line.Count - 1);
                    if (line.Count > 2) outlines.Add([.. line]);
                    line.Clear();
                    break;
            }
        return outlines;

        Vector2 Scaled(SKPoint point) => new(point.X / capital, -point.Y / capital);
    }

    /// <summary>Adds a curve without its first point, in as few straight pieces as will do.</summary>
    private static void Bend(List<Vector2> line, Vector2 a, Vector2 b, Vector2 c, Vector2 d, float tolerance)
    {
        // The most that a curve strays from n pieces falls with the square of n.
        float bend = MathF.Max((a - 2 * b + c).Length(), (b - 2 * c + d).Length());
        int pieces = Math.Max(1, (int)MathF.Ceiling(MathF.Sqrt(0.75f * bend / tolerance)));
        for (int i = 1; i <= pieces; i++)
        {
            float t = i / (float)pieces, s = 1 - t;
            line.Add(s * s * s * a + 3 * s * s * t * b + 3 * s * t * t * c + t * t * t * d);
        }
    }
}
