namespace Kr.UI;

public partial class KrUIWindowController
{
    public KrUIKeyboardWindow keyboardWindow = null!;

    /// <summary>Lets a player with a gamepad type.</summary>
    public static void ShowKeyboardWindow(KrUIKeyboardWindow.KrUIKeyboardWindowData data) =>
        Queue(static windows => windows.keyboardWindow, data);
}
