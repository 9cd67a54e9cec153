using SkiaSharp;

namespace Kr.Engine;

/// <summary>
/// A flat shape put together from solid parts, with clear gaps where parts meet; it takes any colour and stays sharp at any size.
/// Parts are written as SVG path data, y downwards.
/// </summary>
public sealed class Shape
{
    private const float StrokeWidth = 4, Space = 2.5f;

    internal SKPath Path { get; private set; } = new();

    private static SKPath Parse(string drawing) => SKPath.ParseSvgPathData(drawing) ?? throw new FormatException("Not a path: " + drawing);

    private static SKPath Thick(SKPath path, float width)
    {
        using var paint = new SKPaint
        {
            IsStroke = true,
            StrokeWidth = width,
            StrokeJoin = SKStrokeJoin.Round,
            StrokeCap = SKStrokeCap.Butt
        };
        return paint.GetFillPath(path) ?? new SKPath();
    }

    private Shape With(SKPath part, SKPathOp op)
    {
        Path = Path.Op(part, op) ?? Path;
        return this;
    }

    public Shape Fill(string drawing) => With(Parse(drawing), SKPathOp.Union);

    public Shape Hole(string drawing) => With(Parse(drawing), SKPathOp.Difference);

    public Shape Line(string drawing, float width = StrokeWidth) => With(Thick(Parse(drawing), width), SKPathOp.Union);

    public Shape Gap(string drawing, float width = Space) => With(Thick(Parse(drawing), width), SKPathOp.Difference);

    /// <summary>A part in front of the others: they keep their distance from it.</summary>
    public Shape Over(string drawing) => Over(Parse(drawing));

    /// <summary>Another shape, drawn on a grid of the given size, as a smaller part of this one about a point.</summary>
    public Shape Small(Shape other, float grid, float x, float y, float size) => With(Scaled(other, grid, x, y, size), SKPathOp.Union);

    public Shape SmallOver(Shape other, float grid, float x, float y, float size) => Over(Scaled(other, grid, x, y, size));

    private Shape Over(SKPath part)
    {
        With(Thick(part, 2 * Space), SKPathOp.Difference);
        With(part, SKPathOp.Difference);
        return With(part, SKPathOp.Union);
    }

    private static SKPath Scaled(Shape other, float grid, float x, float y, float size)
    {
        var part = new SKPath(other.Path);
        float scale = size / grid;
        part.Transform(SKMatrix.CreateScaleTranslation(scale, scale, x - size / 2, y - size / 2));
        return part;
    }
}
