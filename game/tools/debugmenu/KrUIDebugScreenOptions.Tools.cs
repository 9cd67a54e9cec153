using Kr.Debugging;

namespace Kr.UI;

// What helps to look into the running game.
public sealed partial class KrUIDebugScreenOptions
{
    private TitleSafeAreaDisplay? safeArea;

    private void AddTools(DebugSheet sheet)
    {
        sheet.Section("Looking into the game");
        sheet.Toggle("Drawings of parts", static on => KrDebugDraw.IsShown = on);
        sheet.Toggle("Wheels of the machine", static on =>
        {
            KrDebugDraw.IsShown |= on;
            KrTelemetryDisplay.Show(on);
        });
        sheet.Toggle("Border of television screens", ShowSafeArea);
        sheet.Button("Report a fault", () =>
        {
            menu.CloseMenu(enableHUD: true);
            KrUIHUDController.Instance!.ToggleBetaReport();
        });
        sheet.Button("Fetch the texts anew", static () =>
            Localization.KrTextManager.UpdateFileFromSpreadsheet(null, completeLoca: true));
        sheet.Button("The game's own log", KrUIAdvancedConsole.Toggle);
        sheet.Button("Change log", KrUIChangeLogWindow.Open);
        if (KrAdministration.MantisEnabled) sheet.Button("Report to the bug tracker", KrUIWindowController.OpenMantisWindow);
        sheet.Button("Time the loading of the world", () =>
        {
            menu.CloseMenu(enableHUD: true);
            KrPerformanceManager.Instance.StartPerformanceTest();
        });
    }

    private void ShowSafeArea(bool on)
    {
        if (!safeArea) safeArea = Camera.Main!.Object.Add<TitleSafeAreaDisplay>();
        safeArea!.Enabled = on;
    }
}
