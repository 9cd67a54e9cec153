namespace Kr.UI;

public partial class KrUIWindowController
{
    private KrUIMantisWindow? mantisWindow;

    /// <summary>Testers tell of a fault. Does nothing in a build for players.</summary>
    public static void OpenMantisWindow()
    {
        if (!Instance || !KrAdministration.MantisEnabled) return;
        if (!Instance.mantisWindow) Instance.mantisWindow = KrUIMantisWindow.Create();
        Instance.mantisWindow!.OpenWindow();
    }
}
