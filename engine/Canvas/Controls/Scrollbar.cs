/*
 * Turns a position and a length into the anchors of a handle, and pointer drags back into a
 * position. Value, Size, Direction, Handle and SetQuietly end in ShowValue, which places the
 * handle; only Value tells Changed. OnPointerDown must come before OnDrag, because it stores the
 * grip that the drag subtracts.
 */
using System.Numerics;

namespace Kr.Engine;

/// <summary>Shows which part of something long is in sight, and moves it.</summary>
public sealed class Scrollbar : Selectable, IPotentialDragHook, IBeginDragHook, IDragHook
{
    private float value, size = 0.2f;
    private float grip;

    /// <summary>
    /// Without navigation, keys neither arrive at the bar nor find a neighbour from it.
    /// </summary>
    public Scrollbar() => Navigation = Navigation.None;

    /// <summary>Position of the handle, 0 to 1.</summary>
    public float Value
    {
        get => value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (this.value == value) return;
            this.value = value;
            ShowValue();
            Changed.Invoke(value);
        }
    }

    /// <summary>Length of the handle as a share of the bar.</summary>
    public float Size
    {
        get => size;
        set
        {
            size = Math.Clamp(value, 0, 1);
            ShowValue();
        }
    }

    public SlideDirection Direction
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    } = SlideDirection.BottomToTop;

    public UiRect? Handle
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    public Signal<float> Changed { get; set; } = new();

    /// <summary>
    /// Rests on the order of SlideDirection, where both upright values come last.
    /// </summary>
    private bool IsUpright => Direction >= SlideDirection.BottomToTop;

    private bool IsReversed => Direction is SlideDirection.RightToLeft or SlideDirection.TopToBottom;

    internal void SetQuietly(float value, float size)
    {
        value = Math.Clamp(value, 0, 1);
        if (this.value == value && this.size == size) return;
        this.value = value;
        this.size = Math.Clamp(size, 0, 1);
        ShowValue();
    }

    private void ShowValue()
    {
        if (Handle is not { } handle) return;
        // The handle travels only over the part it leaves free: value 0.5 with size 0.2 puts it
        // from 0.4 to 0.6.
        float from = (IsReversed ? 1 - value : value) * (1 - size);
        handle.AnchorMin = IsUpright ? new(0, from) : new(from, 0);
        handle.AnchorMax = IsUpright ? new(1, from + size) : new(from + size, 1);
    }

    public void OnPotentialDrag(PointerEvent e) => e.HasDragThreshold = false;

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (Handle is not { } handle || e.Button != PointerButton.Left) return;
        bool isOnHandle = handle.Contains(e.Position);
        // Measured from the handle's lower or left edge. After a press beside it, half its length
        // centres it on the pointer.
        grip = isOnHandle ? Along(handle.FromScreen(e.Position) - handle.Local.Position) : Along(handle.Size) / 2;
        if (!isOnHandle) OnDrag(e);
    }

    public void OnBeginDrag(PointerEvent e) { }

    public void OnDrag(PointerEvent e)
    {
        if (Handle?.ParentRect is not { } track || e.Button != PointerButton.Left || !IsInteractable) return;
        float room = Along(track.Size) * (1 - size);
        // A handle that fills its track has nowhere to go, and the next line would divide by zero.
        if (room <= 0) return;
        float share = Math.Clamp((Along(track.FromScreen(e.Position) - track.Local.Position) - grip) / room, 0, 1);
        Value = IsReversed ? 1 - share : share;
    }

    private float Along(Vector2 v) => IsUpright ? v.Y : v.X;
}
