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
        AddOpener(sheet, "Report a fault", static () => KrUIHUDController.Instance!.ToggleBetaReport());
        sheet.Button("Fetch the texts anew", () =>
            Localization.KrTextManager.UpdateFileFromSpreadsheet(ShowNewTexts, completeLoca: true));
        sheet.Button("Write the texts as a table", static () =>
        {
            SpreadsheetExport.Write(KrGoogleSpreadsheetConnector.OwnFolder);
            KrUIWindowController.ShowConfirmWindow("Texts", KrGoogleSpreadsheetConnector.OwnFolder, null);
        });
        AddOpener(sheet, "The game's own log", KrUIAdvancedConsole.Toggle);
        AddOpener(sheet, "Change log", KrUIChangeLogWindow.Open);
        if (KrAdministration.MantisEnabled) AddOpener(sheet, "Report to the bug tracker", KrUIWindowController.OpenMantisWindow);
        AddOpener(sheet, "Time the loading of the world", static () => KrPerformanceManager.Instance.StartPerformanceTest());
        KrUIButton crash = sheet.Button("Mail the last crash");
        crash.Object.Add<KrUISendCrashReport>(sender => sender.button = crash).Init();
    }

    /// <summary>A button for what needs the world in view: this menu would cover it, also on screenshots.</summary>
    private void AddOpener(DebugSheet sheet, string text, Action open) => sheet.Button(text, () =>
    {
        menu.CloseMenu(enableHUD: true);
        open();
    });

    private void ShowNewTexts()
    {
        if (IsOpen) RefreshScreen(immediate: true);
    }

    private void ShowSafeArea(bool on)
    {
        if (!safeArea) safeArea = Camera.Main!.Object.Add<TitleSafeAreaDisplay>();
        safeArea!.Enabled = on;
    }
}
