using System.Numerics;

namespace Kr.Engine;

/// <summary>Draws something more behind the graphic on the same object.</summary>
public abstract class GraphicEffect : UiComponent
{
    private Color color = new(0, 0, 0, 0.5f);

    public Color Color { get => color; set { color = value; MarkChanged(); } }

    internal abstract float Reach { get; }

    protected void MarkChanged() => Rect?.Graphic?.MarkChanged();

    protected internal override void OnEnable() => MarkChanged();

    protected internal override void OnDisable() => MarkChanged();
}

/// <summary>A shadow of the graphic's shape.</summary>
public sealed class Shadow : GraphicEffect
{
    private Vector2 offset = new(0, -2);
    private float blur;

    public Vector2 Offset { get => offset; set { offset = value; MarkChanged(); } }

    /// <summary>0 gives a sharp shadow.</summary>
    public float Blur { get => blur; set { blur = value; MarkChanged(); } }

    internal override float Reach => MathF.Max(MathF.Abs(offset.X), MathF.Abs(offset.Y)) + blur * 2;
}

/// <summary>A line around the graphic's shape.</summary>
public sealed class Outline : GraphicEffect
{
    private float width = 2;

    public float Width { get => width; set { width = value; MarkChanged(); } }

    internal override float Reach => width;
}
