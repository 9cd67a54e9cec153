using static System.FormattableString;

namespace Kr.UI;

/// <summary>Draws an icon on a square of 48 units with a margin of 4: solid shapes with clear gaps where parts meet.</summary>
internal sealed class IconPen
{
    public const float Grid = 48;

    public Shape Shape { get; } = new();

    public IconPen Fill(string drawing)
    {
        Shape.Fill(drawing);
        return this;
    }

    public IconPen Hole(string drawing)
    {
        Shape.Hole(drawing);
        return this;
    }

    public IconPen Line(string drawing, float width = 4)
    {
        Shape.Line(drawing, width);
        return this;
    }

    public IconPen Gap(string drawing, float width = 2.5f)
    {
        Shape.Gap(drawing, width);
        return this;
    }

    /// <summary>A part in front of the others: they keep their distance from it.</summary>
    public IconPen Over(string drawing)
    {
        Shape.Over(drawing);
        return this;
    }

    /// <summary>Another icon, smaller, as a part of this one.</summary>
    public IconPen Small(string icon, float x, float y, float size)
    {
        Shape.Small(Icons.ShapeOf(icon), Grid, x, y, size);
        return this;
    }

    public IconPen SmallOver(string icon, float x, float y, float size)
    {
        Shape.SmallOver(Icons.ShapeOf(icon), Grid, x, y, size);
        return this;
    }

    public static string Round(float x, float y, float r) => Invariant($"M{x - r} {y}a{r} {r} 0 1 0 {2 * r} 0a{r} {r} 0 1 0 {-2 * r} 0z");

    public static string Box(float x, float y, float width, float height, float r = 1.5f)
    {
        float w = width - 2 * r, h = height - 2 * r;
        return Invariant(
            $"M{x + r} {y}h{w}a{r} {r} 0 0 1 {r} {r}v{h}a{r} {r} 0 0 1 {-r} {r}h{-w}a{r} {r} 0 0 1 {-r} {-r}v{-h}a{r} {r} 0 0 1 {r} {-r}z");
    }

    /// <summary>A solid arrow head with its point at (x, y); direction in degrees clockwise from up.</summary>
    public IconPen Arrow(float x, float y, float direction, float size = 11)
    {
        var (sin, cos) = MathF.SinCos(direction * MathF.PI / 180);
        string P(float dx, float dy) => Invariant($"{x + dx * cos - dy * sin} {y + dx * sin + dy * cos}");
        return Fill($"M{P(0, 0)}L{P(size * 0.78f, size)}L{P(-size * 0.78f, size)}z");
    }

    public IconPen Wheels(float y, float r, params ReadOnlySpan<float> places)
    {
        foreach (float x in places) Over(Round(x, y, r)).Hole(Round(x, y, r * 0.36f));
        return this;
    }

    /// <summary>The front of every truck: cab and frame, driving to the right.</summary>
    public IconPen Truck() => Fill("M30.5 32V16.5a1.5 1.5 0 0 1 1.5-1.5h6.2l5.8 8.5v8.5z").Hole("M34 18.5h2.8l3.3 5h-6.1z")
        .Fill(Box(4, 30, 40, 5, 1)).Wheels(37, 5.5f, 12, 36);

    /// <summary>Lines that run out from a middle.</summary>
    public IconPen Rays(float x, float y, float from, float to, float width, int count)
    {
        for (int i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
            Line(Invariant($"M{x + from * cos} {y + from * sin}L{x + to * cos} {y + to * sin}"), width);
        }
        return this;
    }

    /// <summary>Small holes on a ring.</summary>
    public IconPen Studs(float x, float y, float ring, float r, int count)
    {
        for (int i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
            Hole(Round(x + ring * cos, y + ring * sin, r));
        }
        return this;
    }

    /// <summary>Slanted teeth around a drum.</summary>
    public IconPen Teeth(float x, float y, float inner, float outer, int count)
    {
        for (int i = 0; i < count; i++)
        {
            var (a, b) = MathF.SinCos(i * MathF.Tau / count);
            string P(float along, float across) => Invariant($"{x + a * along + b * across} {y - b * along + a * across}");
            Fill($"M{P(inner, -4)}L{P(outer, 3)}L{P(inner, 4)}z");
        }
        return this;
    }
}
