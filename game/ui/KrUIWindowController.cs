using Kr.Localization;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>The way for the whole program to show a window.</summary>
public partial class KrUIWindowController
{
    public static void ShowMessageWindow(KrText text, float msgDuration, int windowID, bool soundOnOpen) =>
        ShowMessageWindow(text.Translate(), msgDuration, windowID, soundOnOpen);

    public static void ShowMessageWindow(string text, float msgDuration, int windowID, bool soundOnOpen) =>
        KrProfileLinks.Notices.ShowMessageWindow(text, msgDuration, windowID);

    public static void PrepareContextMenu(Vector2 screenPosition, bool showLoadingAnimation) { }

    public static void OpenContextMenu(IKrContextMenu contextMenu) { }
}
