namespace Kr.UI;

/// <summary>Passes a click on a text on to the switch beside it.</summary>
public sealed class SwitchWords : UiComponent, IPointerClickHook
{
    public Toggle Toggle { get; set; } = null!;

    public void OnPointerClick(PointerEvent e) => Toggle.OnPointerClick(e);
}
