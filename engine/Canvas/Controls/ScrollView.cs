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
public class ScrollView : UiComponent, IPotentialDragHook, IBeginDragHook, IDragHook, IEndDragHook, IScrollHook, ILateFrameHook
{
    private Vector2 dragFrom, contentFrom, lastPosition, springSpeed;
    private (Rect View, Rect Content) last;
    private bool isDragged;
    private Scrollbar? horizontalBar, verticalBar;

    /// <summary>Seconds in which elastic ends pull back about two thirds of the way.</summary>
    private const float SpringTime = 0.1f;

    /// <summary>Units beside what is selected that are in sight, too.</summary>
    private const float FollowMargin = 16;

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

    public virtual void OnPotentialDrag(PointerEvent e)
    {
        if (e.Button == PointerButton.Left) Velocity = Vector2.Zero;
    }

    public virtual void OnBeginDrag(PointerEvent e)
    {
        if (e.Button != PointerButton.Left || Content is null || !IsActiveAndEnabled) return;
        dragFrom = View.FromScreen(e.Position);
        contentFrom = Content.AnchoredPosition;
        isDragged = true;
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (!isDragged || Content is null) return;
        Vector2 by = View.FromScreen(e.Position) - dragFrom;
        Content.AnchoredPosition = contentFrom + new Vector2(Horizontal ? by.X : 0, Vertical ? by.Y : 0);
        Vector2 gap = Gap, size = View.Size;
        // Beyond an end the content follows the finger less and less.
        if (Limit == ScrollLimit.Elastic) gap -= new Vector2(Stretch(gap.X, size.X), Stretch(gap.Y, size.Y));
        Content.AnchoredPosition += gap;
    }

    private static float Stretch(float gap, float size) =>
        size <= 0 ? 0 : (1 - 1 / (MathF.Abs(gap) * 0.55f / size + 1)) * size * MathF.Sign(gap);

    public virtual void OnEndDrag(PointerEvent e)
    {
        if (e.Button == PointerButton.Left) isDragged = false;
    }

    public virtual void OnScroll(PointerEvent e)
    {
        if (Content is null || !IsActiveAndEnabled) return;
        // A plain wheel moves a list that only goes sideways, too.
        Vector2 by = Vertical ? new(Horizontal ? -e.Scroll.X : 0, -e.Scroll.Y) : new(e.Scroll.Y - e.Scroll.X, 0);
        Content.AnchoredPosition += by * WheelStep;
        Content.AnchoredPosition += Gap;
        Velocity = Vector2.Zero;
    }

    /// <summary>
    /// Goes on by what is in sight, 1, or back, -1. A selection inside goes along. False when there is nothing more that way.
    /// </summary>
    public bool TurnPage(int by)
    {
        const float Share = 0.9f; // the last line is seen again
        if (Content is null || !Vertical || !IsActiveAndEnabled) return false;
        UiRect? selected = SelectedInside();
        float before = Content.AnchoredPosition.Y, page = Share * ViewArea.Height;
        float height = selected is null ? 0 : AreaOf(selected).Center.Y;
        Content.AnchoredPosition += new Vector2(0, by * page);
        Content.AnchoredPosition += Gap;
        Velocity = Vector2.Zero;
        float way = MathF.Abs(Content.AnchoredPosition.Y - before);
        if (way < 1) return false;
        if (selected is not null) SelectNear(way > page - 1 ? height : by > 0 ? ViewArea.Y : ViewArea.YMax);
        return true;
    }

    /// <summary>By a distance in units; upwards is positive. For gamepad sticks. A selection inside stays in sight.</summary>
    public void Scroll(float distance)
    {
        if (Content is null || !Vertical || !IsActiveAndEnabled) return;
        float hidden = ContentArea.Height - ViewArea.Height;
        if (hidden <= 0) return;
        float before = VerticalPosition;
        VerticalPosition = Math.Clamp(before + distance / hidden, 0, 1);
        if (VerticalPosition == before || SelectedInside() is not { } selected || IsInSight(selected)) return;
        Rect area = AreaOf(selected), view = ViewArea;
        SelectNear(Math.Clamp(area.Center.Y, view.Y + area.Height, MathF.Max(view.YMax - area.Height, view.Y + area.Height)));
    }

    private UiRect? SelectedInside()
    {
        SceneObject? selected = EventSystem.Current ? EventSystem.Current.Selected : null;
        return selected && selected.Transform is UiRect chosen && chosen.IsChildOf(Content!) ? chosen : null;
    }

    private void SelectNear(float height)
    {
        Selectable? nearest = Selectable.All
            .Where(control => control.IsReachedByKeys && control.UiRect.IsChildOf(Content!)
                && ViewArea.Contains(AreaOf(control.UiRect).Center))
            .MinBy(control => MathF.Abs(AreaOf(control.UiRect).Center.Y - height) + (IsInSight(control.UiRect) ? 0 : ViewArea.Height));
        if (nearest) nearest.Select();
    }

    /// <summary>A view that follows the selection leaves it where it is.</summary>
    private bool IsInSight(UiRect part) => WayTo(part, FollowsSelection ? FollowMargin : 0).LengthSquared() < 1;

    public void OnLateFrame()
    {
        if (Content is null) return;
        float seconds = Clock.UnscaledDelta;
        if (FollowsSelection && EventSystem.ShowsFocus) Follow(seconds);
        if (isDragged) MeasureSpeed(seconds);
        else Roll(seconds);
        lastPosition = Content.AnchoredPosition;
        Report();
    }

    private void Follow(float seconds)
    {
        if (isDragged || SelectedInside() is not { } chosen) return;
        Vector2 way = WayTo(chosen, FollowMargin);
        if (way.LengthSquared() < 1) return;
        Content!.AnchoredPosition += way * (1 - MathF.Exp(-seconds * 18));
        Velocity = Vector2.Zero;
    }

    private void MeasureSpeed(float seconds)
    {
        if (seconds <= 0) return;
        Vector2 speed = (Content!.AnchoredPosition - lastPosition) / seconds;
        Velocity = HasInertia ? Vector2.Lerp(Velocity, speed, Math.Clamp(seconds * 10, 0, 1)) : Vector2.Zero;
    }

    private void Roll(float seconds)
    {
        Vector2 gap = Gap;
        if (gap.LengthSquared() > 0.25f)
        {
            if (Limit == ScrollLimit.Clamped)
            {
                Content!.AnchoredPosition += gap;
                Velocity = Vector2.Zero;
                return;
            }
            springSpeed = Velocity;
            Vector2 left = Spring(gap, seconds);
            Content!.AnchoredPosition += gap - left;
            Velocity = springSpeed;
            return;
        }
        if (Velocity == Vector2.Zero) return;
        Velocity *= MathF.Pow(Deceleration, seconds);
        if (!HasInertia || Velocity.LengthSquared() < 1) Velocity = Vector2.Zero;
        Content!.AnchoredPosition += Velocity * seconds;
        if (Limit == ScrollLimit.Clamped) Content.AnchoredPosition += Gap;
    }

    /// <summary>Lets a gap close without overshooting; gives what is left of it.</summary>
    private Vector2 Spring(Vector2 gap, float seconds)
    {
        float pull = 2 / SpringTime, fade = MathF.Exp(-pull * seconds);
        Vector2 drift = (-springSpeed + pull * gap) * seconds;
        springSpeed = (springSpeed + pull * drift) * fade;
        Vector2 left = (gap + drift) * fade;
        if (left.LengthSquared() < 0.25f)
        {
            left = Vector2.Zero;
            springSpeed = Vector2.Zero;
        }
        return left;
    }

    private void Report()
    {
        var now = (ViewArea, ContentArea);
        if (now == last) return;
        last = now;
        var (view, content) = now;
        if (horizontalBar) horizontalBar.SetQuietly(HorizontalPosition, content.Width <= 0 ? 1 : view.Width / content.Width);
        if (verticalBar) verticalBar.SetQuietly(VerticalPosition, content.Height <= 0 ? 1 : view.Height / content.Height);
        Changed.Invoke(NormalizedPosition);
    }

    protected internal override void OnDisable()
    {
        isDragged = false;
        Velocity = Vector2.Zero;
    }
}
