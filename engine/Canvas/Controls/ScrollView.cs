using System.Numerics;

namespace Kr.Engine;

public enum ScrollLimit
{
    /// <summary>Gives way at the ends and springs back.</summary>
    Elastic,
    Clamped,
    None,
}

/// <summary>A window onto something larger, moved by dragging, by the wheel or by scrollbars.</summary>
public class ScrollView : UiComponent, IPotentialDragHook, IBeginDragHook, IDragHook, IEndDragHook, IScrollHook
{
    /// <summary>The rectangle that moves.</summary>
    public UiRect? Content { get; set; }

    /// <summary>The rectangle through which it is seen; the view's own when there is none.</summary>
    public UiRect? Viewport { get; set; }

    public bool Horizontal { get; set; } = true;

    public bool Vertical { get; set; } = true;

    public ScrollLimit Limit { get; set; } = ScrollLimit.Elastic;

    /// <summary>The content rolls on after a drag.</summary>
    public bool HasInertia { get; set; } = true;

    /// <summary>Share of the speed that is left after a second of rolling.</summary>
    public float Deceleration { get; set; } = 0.135f;

    /// <summary>Units moved by one step of the wheel.</summary>
    public float WheelStep { get; set; } = 80;

    /// <summary>Units per second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>From (0, 0), lower left end in sight, to (1, 1), upper right end.</summary>
    public Vector2 NormalizedPosition { get; set; }

    public float HorizontalPosition { get; set; }

    /// <summary>1 is the top.</summary>
    public float VerticalPosition { get; set; }

    public Scrollbar? HorizontalBar { get; set; }

    public Scrollbar? VerticalBar { get; set; }

    /// <summary>Told the normalized position each time it has changed.</summary>
    public Signal<Vector2> Changed { get; set; } = new();

    /// <summary>Moves the content just so far that the whole rectangle, which lies on it, is in sight.</summary>
    public void Show(UiRect part, float margin = 0) => throw new NotImplementedException();

    public virtual void OnPotentialDrag(PointerEvent e) => throw new NotImplementedException();

    public virtual void OnBeginDrag(PointerEvent e) => throw new NotImplementedException();

    public virtual void OnDrag(PointerEvent e) => throw new NotImplementedException();

    public virtual void OnEndDrag(PointerEvent e) => throw new NotImplementedException();

    public virtual void OnScroll(PointerEvent e) => throw new NotImplementedException();
}
