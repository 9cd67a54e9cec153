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
public partial class ScrollView : UiComponent, IPotentialDragHook, IBeginDragHook, IDragHook, IEndDragHook, IScrollHook, ILateFrameHook
{
    private Vector2 dragFrom, contentFrom, lastPosition, springSpeed;
    private (Rect View, Rect Content) last;
    private bool isDragged;
    private Scrollbar? horizontalBar, verticalBar;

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

    /// <summary>Scrolls to what keys or a gamepad select inside.</summary>
    public bool FollowsSelection { get; set; }

    /// <summary>Units per second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>A finger or the mouse holds the content.</summary>
    public bool IsDragged => isDragged;

    public Scrollbar? HorizontalBar { get => horizontalBar; set => Connect(ref horizontalBar, value, OnHorizontalBar); }

    public Scrollbar? VerticalBar { get => verticalBar; set => Connect(ref verticalBar, value, OnVerticalBar); }

    /// <summary>Told the normalized position after each frame in which it has changed.</summary>
    public Signal<Vector2> Changed { get; set; } = new();

    /// <summary>From (0, 0), lower left end in sight, to (1, 1), upper right end.</summary>
    public Vector2 NormalizedPosition
    {
        get => new(HorizontalPosition, VerticalPosition);
        set
        {
            HorizontalPosition = value.X;
            VerticalPosition = value.Y;
        }
    }

    public float HorizontalPosition
    {
        get => Normalized(ViewArea.X, ViewArea.Width, ContentArea.X, ContentArea.Width);
        set => MoveTo(value, 0);
    }

    /// <summary>Vertical scroll position from 0, the bottom, to 1, the top.</summary>
    public float VerticalPosition
    {
        get => Normalized(ViewArea.Y, ViewArea.Height, ContentArea.Y, ContentArea.Height);
        set => MoveTo(value, 1);
    }

    private static float Normalized(float view, float seen, float content, float length) =>
        length - seen <= 0.01f ? view > content ? 1 : 0 : (view - content) / (length - seen);

    private UiRect View => Viewport ?? UiRect;

    private Rect ViewArea => View.Local;

    /// <summary>The content as the view sees it.</summary>
    private Rect ContentArea => Content is null ? default : AreaOf(Content);

    private Rect AreaOf(UiRect rect)
    {
        Rect own = rect.Local;
        Vector3 low = View.ToLocalPoint(rect.ToWorldPoint(new(own.Position, 0)));
        Vector3 high = View.ToLocalPoint(rect.ToWorldPoint(new(own.XMax, own.YMax, 0)));
        return new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    private void MoveTo(float share, int axis)
    {
        if (Content is null) return;
        Rect view = ViewArea, content = ContentArea;
        float hidden = axis == 0 ? content.Width - view.Width : content.Height - view.Height;
        float wanted = (axis == 0 ? view.X : view.Y) - share * hidden, by = wanted - (axis == 0 ? content.X : content.Y);
        if (MathF.Abs(by) < 0.01f) return;
        Content.AnchoredPosition += axis == 0 ? new Vector2(by, 0) : new(0, by);
        Velocity = axis == 0 ? new(0, Velocity.Y) : new(Velocity.X, 0);
    }

    /// <summary>How far the content must move so that it leaves no gap.</summary>
    private Vector2 Gap
    {
        get
        {
            if (Limit == ScrollLimit.None) return Vector2.Zero;
            Rect view = ViewArea, content = ContentArea;
            return new(Horizontal ? GapOf(view.X, view.XMax, content.X, content.XMax, false) : 0,
                Vertical ? GapOf(view.Y, view.YMax, content.Y, content.YMax, true) : 0);
        }
    }

    /// <summary>Content that is shorter than the view rests at the view's left or upper edge.</summary>
    private static float GapOf(float viewLow, float viewHigh, float low, float high, bool restsHigh)
    {
        if (high - low <= viewHigh - viewLow) return restsHigh ? viewHigh - high : viewLow - low;
        return low > viewLow ? viewLow - low : high < viewHigh ? viewHigh - high : 0;
    }

    /// <summary>Moves the content just so far that the whole rectangle, which lies on it, is in sight.</summary>
    public void Show(UiRect part, float margin = 0)
    {
        if (Content is null) return;
        Content.AnchoredPosition += WayTo(part, margin);
        Content.AnchoredPosition += Gap;
        Velocity = Vector2.Zero;
    }

    private Vector2 WayTo(UiRect part, float margin)
    {
        Rect view = ViewArea, area = AreaOf(part);
        return new(Horizontal ? Way(view.X, view.XMax, area.X - margin, area.XMax + margin) : 0,
            Vertical ? Way(view.Y, view.YMax, area.Y - margin, area.YMax + margin) : 0);

        static float Way(float low, float high, float from, float to) =>
            from < low ? low - from : to > high ? MathF.Max(high - to, low - from) : 0;
    }

    private void Connect(ref Scrollbar? field, Scrollbar? bar, Action<float> handler)
    {
        if (field) field.Changed.Remove(handler);
        field = bar;
        if (bar) bar.Changed.Add(handler);
    }

    private void OnHorizontalBar(float value) => HorizontalPosition = value;

    private void OnVerticalBar(float value) => VerticalPosition = value;
}
