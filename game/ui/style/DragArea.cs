namespace Kr.UI;

/// <summary>A place on which the pointer drags something that is not a control, such as a machine that turns.</summary>
public sealed class DragArea : UiComponent, IDragHook
{
    /// <summary>Raised with the way of each frame in pixels.</summary>
    public Signal<Vector2> Dragged { get; } = new();

    public void OnDrag(PointerEvent e) => Dragged.Invoke(e.Delta);
}
