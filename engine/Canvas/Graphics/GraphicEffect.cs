using SkiaSharp;

namespace Kr.Engine;

/// <summary>Draws something more behind the graphic on the same object.</summary>
public abstract class GraphicEffect : UiComponent
{
    private Color color = new(0, 0, 0, 0.5f);

    public Color Color { get => color; set => Set(ref color, value); }

    /// <summary>How far the effect reaches beyond the graphic.</summary>
    internal abstract float Reach { get; }

    /// <summary>Turns the graphic's picture into that of the effect.</summary>
    private protected abstract SKImageFilter MakeFilter(SKColor color);

    internal void Paint(Pen pen, Graphic graphic)
    {
        using SKImageFilter filter = MakeFilter(
            new SKColor((byte)(color.R * 255), (byte)(color.G * 255), (byte)(color.B * 255), (byte)(color.A * 255)));
        using var paint = new SKPaint { ImageFilter = filter };
        pen.Canvas.SaveLayer(paint);
        graphic.OnPaint(pen);
        pen.Canvas.Restore();
    }

    private protected void Set<T>(ref T field, T value)
    {
        field = value;
        if (Object) UiRect.MarkGraphic();
    }

    protected internal override void OnEnable() => UiRect.MarkGraphic();

    protected internal override void OnDisable() => UiRect.MarkGraphic();
}
