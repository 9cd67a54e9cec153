namespace Kr.Engine;

/// <summary>A graphic that is drawn by a method. Call <see cref="Graphic.MarkChanged"/> when what it shows has changed.</summary>
public sealed class Drawing : Graphic
{
    private Action<Pen>? draw;
    private float reach;

    public Action<Pen>? Draw { get => draw; set => Set(ref draw, value); }

    /// <summary>How far the drawing reaches beyond the rectangle.</summary>
    public float Reach { get => reach; set => Set(ref reach, value); }

    protected internal override float Overhang => reach;

    protected internal override void OnPaint(Pen pen) => draw?.Invoke(pen);
}
