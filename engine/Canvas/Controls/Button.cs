namespace Kr.Engine;

/// <summary>Something to press.</summary>
public class Button : Selectable, IPointerClickHook, ISubmitHook
{
    /// <summary>The whole set of listeners can be parked and put back.</summary>
    public Signal Clicked { get; set; } = new();

    public virtual void OnPointerClick(PointerEvent e) => throw new NotImplementedException();

    public virtual void OnSubmit(UiEvent e) => throw new NotImplementedException();
}
