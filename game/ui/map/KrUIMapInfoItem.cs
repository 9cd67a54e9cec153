using Kr.Localization;

namespace Kr.UI;

/// <summary>A hint on the map, told in a window.</summary>
public sealed class KrUIMapInfoItem(Vector3 position, string header, string body)
{
    public string Header => header;

    [Unused] public string Body => body;

    public Vector3 Position => position;

    public KrSprite Icon { get; init; } = KrSprite.x50_Icons_Help;

    public void ShowInfo() => KrUIWindowController.ShowConfirmWindow(header, body, null, KrText.okay.Translate());
}
