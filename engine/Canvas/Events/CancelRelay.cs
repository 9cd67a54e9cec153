namespace Kr.Engine;

/// <summary>Passes a cancel on while its object is selected.</summary>
public sealed class CancelRelay : Component, ICancelHook
{
    public Signal Cancelled { get; } = new();

    public void OnCancel(UiEvent e)
    {
        e.Use();
        Cancelled.Invoke();
    }
}
