namespace Kr.Engine;

/// <summary>Shows which part of something long is in sight, and moves it.</summary>
public sealed class Scrollbar : Selectable, IPotentialDragHook, IBeginDragHook, IDragHook
{
    /// <summary>0 to 1.</summary>
    public float Value { get; set; }

    /// <summary>Length of the handle as a share of the bar.</summary>
    public float Size { get; set; } = 0.2f;

    public SlideDirection Direction { get; set; } = SlideDirection.BottomToTop;

    public UiRect? Handle { get; set; }

    public Signal<float> Changed { get; set; } = new();

    public void OnPotentialDrag(PointerEvent e) => throw new NotImplementedException();

    public void OnBeginDrag(PointerEvent e) => throw new NotImplementedException();

    public void OnDrag(PointerEvent e) => throw new NotImplementedException();
}
