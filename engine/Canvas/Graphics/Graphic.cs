using System.Numerics;

namespace Kr.Engine;

/// <summary>Something visible on a canvas. An object has one at most. It is painted again only after a change.</summary>
public abstract class Graphic : UiComponent
{
    private Color color = Color.White;

    internal readonly PaintItem Item;

    protected Graphic() => Item = new(this);

    public Color Color { get => color; set => Set(ref color, value); }

    /// <summary>Off: the pointer goes through to what lies behind.</summary>
    public bool IsPointerTarget { get; set; } = true;

    /// <summary>Draws the graphic; the pen's area is the object's rectangle.</summary>
    protected internal abstract void OnPaint(Pen pen);

    /// <summary>How far the drawing reaches beyond the rectangle.</summary>
    protected internal virtual float Overhang => 0;

    /// <summary>Whether a point, measured from the pivot, meets the graphic. Asked for points inside the rectangle.</summary>
    public virtual bool IsHitAt(Vector2 local) => true;

    /// <summary>Asks for the graphic to be painted again.</summary>
    public void MarkChanged() => Item.Mark();

    /// <summary>Stores a property's value and repaints if it is another one.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        MarkChanged();
    }

    protected internal override void OnEnable()
    {
        UiRect.Graphic = this;
        UiRect.MarkOrder();
    }

    protected internal override void OnDisable()
    {
        if (ReferenceEquals(UiRect.Graphic, this)) UiRect.Graphic = null;
        Item.Leave();
    }
}
