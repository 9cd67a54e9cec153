namespace Kr.Engine;

/// <summary>A switch, or one of several choices when it belongs to a group.</summary>
public class Toggle : Selectable, IPointerClickHook, ISubmitHook
{
    /// <summary>Setting another value tells the listeners.</summary>
    public bool IsOn { get; set; }

    public ToggleGroup? Group { get; set; }

    /// <summary>Shown while the toggle is on.</summary>
    public Graphic? Mark { get; set; }

    public Signal<bool> Changed { get; set; } = new();

    public void SetQuietly(bool on) => throw new NotImplementedException();

    public virtual void OnPointerClick(PointerEvent e) => throw new NotImplementedException();

    public virtual void OnSubmit(UiEvent e) => throw new NotImplementedException();
}
