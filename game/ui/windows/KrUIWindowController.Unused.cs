using Kr.Localization;

namespace Kr.UI;

// What the delivered game never uses.
public partial class KrUIWindowController
{
    [Unused]
    public static void ShowMessageWindow(KrText text, Action? actionClose, float msgDuration, int windowID) =>
        ShowMessageWindow(text.Translate(), actionClose, msgDuration, windowID);

    [Unused] public static void CloseConfirmWindow() => Instance.confirmWindow.Close(requeue: false);

    /// <summary>For words that are the same in every language.</summary>
    [Unused]
    public static void ShowOverlayWindow(
        string text, KrUIVerticalAlignment vAlign = KrUIVerticalAlignment.Top, bool belongsToMenu = false) =>
        ShowOverlayWindow(() => text, vAlign, belongsToMenu);

    /// <summary>Darkens the screen; the first action runs once it is black, the second once it is back.</summary>
    [Unused] public static void ShowFadeToBlackWindow() => ShowFadeToBlackWindow("");

    [Unused] public static void ShowFadeToBlackWindow(Action actionOpen) => ShowFadeToBlackWindow("", actionOpen);

    [Unused]
    public static void ShowFadeToBlackWindow(KrText locaKey, Action? actionOpen = null, Action? actionClose = null) =>
        ShowFadeToBlackWindow(locaKey.Translate(), actionOpen, actionClose);
}
