using System.Numerics;
using SkiaSharp;

namespace Kr.Engine;

/// <summary>
/// Draws plates, shapes, pictures and text. Units are those of the canvas; x points right and y downwards from the upper left corner
/// of <see cref="Area"/>. A pen is only good during the call that receives it.
/// </summary>
public sealed class Pen
{
    private readonly SKPaint paint = new() { IsAntialias = true };
    private readonly SKRoundRect round = new();

    internal SKCanvas Canvas = null!;

    /// <summary>What the groups above leave of every colour.</summary>
    internal float Alpha = 1;

    /// <summary>Told of each text, for instance to check whether it can be read.</summary>
    internal ITextWatcher? Watcher;

    internal Graphic? Graphic;

    /// <summary>The rectangle to draw in; its upper left corner is (0, 0).</summary>
    public Area Area { get; internal set; }

    /// <summary>The colour of the graphic that is drawn.</summary>
    public Color Color { get; internal set; } = Color.White;

    public void Fill(Area area, Color color, float corner = 0) => Box(area, corner, Ink(color));

    /// <summary>A line along the inside of the edge.</summary>
    public void Outline(Area area, Color color, float width = 2, float corner = 0) =>
        Box(area.Inset(width / 2), MathF.Max(0, corner - width / 2), Stroke(color, width));

    /// <summary>The soft shadow of something that lies above the rest.</summary>
    public void Shadow(Area area, Color color, float height, float corner = 0)
    {
        SKPaint ink = Ink(color);
        ink.MaskFilter = Blurs.Of(height * 0.6f);
        Box(area with { Y = area.Y + height / 2 }, corner, ink);
        ink.MaskFilter = null;
    }

    /// <summary>
    /// From one colour to another, downwards or across. The change may end after a length; the last colour fills the rest.
    /// </summary>
    public void Fade(Area area, Color first, Color last, bool across = false, float corner = 0, float length = 0)
    {
        // A clear end takes the other end's tone, or the middle would turn grey.
        if (first.A == 0) first = last.WithAlpha(0);
        if (last.A == 0) last = first.WithAlpha(0);
        if (length == 0) length = across ? area.Width : area.Height;
        var end = across ? new SKPoint(area.X + length, area.Y) : new SKPoint(area.X, area.Y + length);
        using var shader = SKShader.CreateLinearGradient(new(area.X, area.Y), end, [Skia(first), Skia(last)], null, SKShaderTileMode.Clamp);
        SKPaint ink = Ink(Color.White);
        ink.Shader = shader;
        Box(area, corner, ink);
        ink.Shader = null;
    }

    public void Disc(float x, float y, float radius, Color color) => Canvas.DrawCircle(x, y, radius, Ink(color));

    /// <summary>Part of a ring inside the radius, clockwise from the top; a share of 1 closes it.</summary>
    public void Ring(float x, float y, float radius, float width, Color color, float share = 1, float start = 0)
    {
        float r = radius - width / 2;
        if (share >= 1) Canvas.DrawCircle(x, y, r, Stroke(color, width));
        else if (share > 0)
            Canvas.DrawArc(SKRect.Create(x - r, y - r, 2 * r, 2 * r), start * 360 - 90, share * 360, false, Stroke(color, width));
    }

    /// <summary>A slice of a disc, clockwise from the top, with a hole in the middle. Angles in degrees.</summary>
    public void Slice(float x, float y, float inner, float outer, float from, float to, Color color)
    {
        using var path = new SKPathBuilder();
        path.ArcTo(SKRect.Create(x - outer, y - outer, 2 * outer, 2 * outer), from - 90, to - from, true);
        path.ArcTo(SKRect.Create(x - inner, y - inner, 2 * inner, 2 * inner), to - 90, from - to, false);
        path.Close();
        using SKPath slice = path.Detach();
        Canvas.DrawPath(slice, Ink(color));
    }

    public void Line(float x1, float y1, float x2, float y2, Color color, float width = 2) =>
        Canvas.DrawLine(x1, y1, x2, y2, Stroke(color, width));

    public void Polygon(ReadOnlySpan<Vector2> corners, Color color)
    {
        using var path = new SKPathBuilder();
        for (int i = 0; i < corners.Length; i++)
            if (i == 0) path.MoveTo(corners[i].X, corners[i].Y); else path.LineTo(corners[i].X, corners[i].Y);
        path.Close();
        using SKPath polygon = path.Detach();
        Canvas.DrawPath(polygon, Ink(color));
    }

    /// <summary>A line through points, or around them.</summary>
    public void Lines(ReadOnlySpan<Vector2> points, Color color, float width = 2, bool closed = false)
    {
        using var path = new SKPathBuilder();
        for (int i = 0; i < points.Length; i++)
            if (i == 0) path.MoveTo(points[i].X, points[i].Y); else path.LineTo(points[i].X, points[i].Y);
        if (closed) path.Close();
        using SKPath lines = path.Detach();
        SKPaint ink = Stroke(color, width);
        ink.StrokeJoin = SKStrokeJoin.Round;
        Canvas.DrawPath(lines, ink);
    }

    /// <summary>Draws a shape at its own size.</summary>
    public void Shape(Shape shape, Color color) => Canvas.DrawPath(shape.Path, Ink(color));

    /// <summary>Draws a sprite over the whole area, in a colour or multiplied by it.</summary>
    public void Sprite(Sprite sprite, Area area, Color color) => sprite.Paint(this, area, color);

    /// <summary>Draws a square sprite about a point.</summary>
    public void Icon(Sprite? sprite, float x, float y, float size, Color color, float turn = 0)
    {
        if (sprite == null) return;
        if (turn == 0)
        {
            sprite.Paint(this, Area.Around(x, y, size / 2), color);
            return;
        }
        Push();
        Turn(turn, x, y);
        sprite.Paint(this, Area.Around(x, y, size / 2), color);
        Pop();
    }

    /// <summary>One line of plain text, its capitals in the middle of the area's height. Gives its width.</summary>
    public float Text(string text, Area area, Font font, float size, Color color, TextAlign align = TextAlign.Left)
    {
        float width = ShapedText.Of(text, font).Width * size;
        float x = align switch { TextAlign.Center => area.MiddleX - width / 2, TextAlign.Right => area.Right - width, _ => area.X };
        Glyphs(ShapedText.Of(text, font), text, x, area.MiddleY + size * font.CapHeight / 2, size, color);
        return width;
    }

    /// <summary>Width of one line of plain text.</summary>
    public static float Measure(string text, Font font, float size) => ShapedText.Of(text, font).Width * size;

    internal void Glyphs(ShapedText text, string source, float x, float baseline, float size, Color color)
    {
        Watcher?.Look(this, source, new(x, baseline - size * 0.72f, text.Width * size, size * 0.74f), size, text.IsBold, color);
        Canvas.Save();
        Canvas.Translate(x, baseline);
        SnapToPixels();
        Canvas.Scale(size);
        text.Draw(Canvas, Ink(color));
        Canvas.Restore();
    }

    /// <summary>
    /// Moves to where letters come to lie anyway: on whole pixels up and down, and on quarters sideways. Text that glides would otherwise
    /// leave something new for each place in Skia's memory, which then takes longer and longer to search.
    /// </summary>
    private void SnapToPixels()
    {
        SKMatrix place = Canvas.TotalMatrix;
        if (place.SkewX != 0 || place.SkewY != 0) return;
        place.TransX = MathF.Round(place.TransX * 4) / 4;
        place.TransY = MathF.Round(place.TransY);
        Canvas.SetMatrix(place);
    }

    internal void Picture(SKImage image, SKRect part, Area area, Color color)
    {
        SKPaint ink = Ink(Color.White with { A = color.A });
        using SKColorFilter? tint = color.R < 1 || color.G < 1 || color.B < 1
            ? SKColorFilter.CreateBlendMode(new SKColor(Byte(color.R), Byte(color.G), Byte(color.B)), SKBlendMode.Modulate) : null;
        ink.ColorFilter = tint;
        Canvas.DrawImage(image, part, ToSkia(area), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), ink);
        ink.ColorFilter = null;
    }

    private static byte Byte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + 0.5f);

    /// <summary>Remembers the present place, turn and clipping until <see cref="Pop"/>.</summary>
    public void Push() => Canvas.Save();

    public void Pop() => Canvas.Restore();

    public void Move(float x, float y) => Canvas.Translate(x, y);

    public void Scale(float factor, float x = 0, float y = 0) => Canvas.Scale(factor, factor, x, y);

    /// <summary>Turns what is drawn next clockwise about a point, in degrees.</summary>
    public void Turn(float degrees, float x, float y) => Canvas.RotateDegrees(degrees, x, y);

    /// <summary>Nothing drawn next is seen outside the area.</summary>
    public void Clip(Area area, float corner = 0)
    {
        if (corner <= 0)
        {
            Canvas.ClipRect(ToSkia(area), antialias: true);
            return;
        }
        round.SetRect(ToSkia(area), Radius(area, corner), Radius(area, corner));
        Canvas.ClipRoundRect(round, antialias: true);
    }

    internal SKPaint Ink(Color color)
    {
        paint.ColorF = new(color.R, color.G, color.B, color.A * Alpha);
        paint.IsStroke = false;
        return paint;
    }

    internal SKPaint Stroke(Color color, float width)
    {
        SKPaint ink = Ink(color);
        ink.IsStroke = true;
        ink.StrokeWidth = width;
        return ink;
    }

    private void Box(Area area, float corner, SKPaint ink)
    {
        float radius = Radius(area, corner);
        if (radius <= 0) Canvas.DrawRect(ToSkia(area), ink);
        else Canvas.DrawRoundRect(ToSkia(area), radius, radius, ink);
    }

    private static float Radius(Area area, float corner) => MathF.Min(corner, MathF.Min(area.Width, area.Height) / 2);

    internal static SKRect ToSkia(Area a) => SKRect.Create(a.X, a.Y, a.Width, a.Height);

    private static SKColorF Skia(Color c) => new(c.R, c.G, c.B, c.A);
}
