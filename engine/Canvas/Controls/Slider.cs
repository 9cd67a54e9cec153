using System.Numerics;

namespace Kr.Engine;

public enum SlideDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom }

/// <summary>A value between two limits, dragged or stepped through.</summary>
public class Slider : Selectable, IPotentialDragHook, IDragHook
{
    private float min, max = 1, value;
    private bool wholeNumbers;
    private Vector2 grip;

    public float Min
    {
        get => min;
        set
        {
            min = value;
            SetValue(this.value, tells: true);
        }
    }

    public float Max
    {
        get => max;
        set
        {
            max = value;
            SetValue(this.value, tells: true);
        }
    }

    public bool WholeNumbers
    {
        get => wholeNumbers;
        set
        {
            wholeNumbers = value;
            SetValue(this.value, tells: true);
        }
    }

    /// <summary>Kept between the limits. Setting another value tells the listeners.</summary>
    public float Value { get => value; set => SetValue(value, tells: true); }

    public float NormalizedValue { get => max == min ? 0 : (value - min) / (max - min); set => Value = min + (max - min) * value; }

    public SlideDirection Direction
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    /// <summary>Grows with the value, on the rectangle it lies in.</summary>
    public UiRect? Fill
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    /// <summary>Moves with the value, along the rectangle it lies in.</summary>
    public UiRect? Handle
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    /// <summary>How far a key or stick moves the value; 0 for a tenth of the way, or one for whole numbers.</summary>
    public float Step { get; set; }

    public Signal<float> Changed { get; set; } = new();

    public void SetQuietly(float value) => SetValue(value, tells: false);

    private void SetValue(float wanted, bool tells)
    {
        wanted = Math.Clamp(wholeNumbers ? MathF.Round(wanted) : wanted, min, MathF.Max(min, max));
        bool isNew = wanted != value;
        value = wanted;
        ShowValue();
        if (isNew && tells) Changed.Invoke(value);
    }

    private bool IsUpright => Direction >= SlideDirection.BottomToTop;

    private bool IsReversed => Direction is SlideDirection.RightToLeft or SlideDirection.TopToBottom;

    private void ShowValue()
    {
        float share = NormalizedValue, at = IsReversed ? 1 - share : share;
        if (Fill is { } fill)
        {
            var (from, to) = IsReversed ? (at, 1f) : (0f, at);
            fill.AnchorMin = IsUpright ? new(0, from) : new(from, 0);
            fill.AnchorMax = IsUpright ? new(1, to) : new(to, 1);
        }
        if (Handle is not { } handle) return;
        handle.AnchorMin = IsUpright ? new(0, at) : new(at, 0);
        handle.AnchorMax = IsUpright ? new(1, at) : new(at, 1);
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (!Takes(e)) return;
        // A grip on the handle keeps its place under the finger; a press beside it brings the handle there.
        grip = Handle is { } handle && handle.Contains(e.Position) ? handle.FromScreen(e.Position) - handle.Local.Center : Vector2.Zero;
        if (Handle is null || !Handle.Contains(e.Position)) Follow(e);
    }

    public virtual void OnPotentialDrag(PointerEvent e) => e.HasDragThreshold = false;

    public virtual void OnDrag(PointerEvent e) { if (Takes(e)) Follow(e); }

    private bool Takes(PointerEvent e) => e.Button == PointerButton.Left && IsActiveAndEnabled && IsInteractable;

    private void Follow(PointerEvent e)
    {
        if ((Handle ?? Fill)?.ParentRect is not { } track) return;
        Vector2 point = track.FromScreen(e.Position) - grip - track.Local.Position;
        float length = IsUpright ? track.Size.Y : track.Size.X;
        float share = length <= 0 ? 0 : Math.Clamp((IsUpright ? point.Y : point.X) / length, 0, 1);
        NormalizedValue = IsReversed ? 1 - share : share;
    }

    /// <summary>Keys along the slider move its value; those across it lead to the neighbours.</summary>
    public override void OnMove(MoveEvent e)
    {
        int step = (e.Direction, IsUpright) switch
        {
            (MoveDirection.Right, false) or (MoveDirection.Up, true) => 1,
            (MoveDirection.Left, false) or (MoveDirection.Down, true) => -1,
            _ => 0,
        };
        if (step == 0 || !IsInteractable)
        {
            base.OnMove(e);
            return;
        }
        Value += step * (IsReversed ? -1 : 1) * (Step > 0 ? Step : wholeNumbers ? 1 : (max - min) / 10);
        e.Use();
    }
}
