namespace Kr.UI;

/// <summary>The yellow line with slanted strokes on which titles and the game's name stand.</summary>
public sealed class GroundLine : Graphic
{
    private float strokes = 60, weight = 1, share = 1;

    /// <summary>How far the slanted strokes go on.</summary>
    public float Strokes { get => strokes; set => Set(ref strokes, value); }

    public float Weight { get => weight; set => Set(ref weight, value); }

    /// <summary>How much of the line is there already, for loading.</summary>
    public float Share { get => share; set => Set(ref share, Math.Clamp(value, 0, 1)); }

    protected override void OnPaint(Pen pen)
    {
        float width = pen.Area.Width * share;
        if (width <= 0) return;
        pen.Fill(new(0, 0, width, 4 * weight), pen.Color);
        for (float at = 12 * weight; at <= MathF.Min(strokes, width); at += 12 * weight)
            pen.Line(at, 3 * weight, at - 10 * weight, 14 * weight, pen.Color, 2.8f * weight);
    }
}
