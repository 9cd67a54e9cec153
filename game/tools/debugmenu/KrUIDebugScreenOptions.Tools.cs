/*
 * Adds the switches and buttons for inspecting the running game to the options page. AddTools
 * builds them, and FillTools sets the switches to what the game's systems report, as the page
 * itself stores no on or off. Tools that need a clear view go through AddOpener, which closes the
 * menu before it opens them. Fetching texts ends later in ShowNewTexts, which reports the result
 * and refreshes the page if it is still open.
 */
using Kr.Debugging;
using Kr.MachineSystem;
using Kr.VisualFx;

namespace Kr.UI;

// What helps to look into the running game.
public sealed partial class KrUIDebugScreenOptions
{
    private const float ResultSeconds = 3;

    private KrUIToggle toggleDrawings = null!, toggleMachine = null!, toggleWheels = null!, toggleBorder = null!, toggleMeasuring = null!;
    private TitleSafeAreaDisplay? safeArea;

    private void AddTools(DebugSheet sheet)
    {
        sheet.Section("Looking into the game");
        toggleDrawings = sheet.Toggle("Drawings of parts", static on => KrDebugDraw.IsShown = on);
        toggleMachine = sheet.Toggle("Meshes of the machine", HighlightMachine);
        toggleWheels = sheet.Toggle("Wheels of the machine", on =>
        {
            // The wheels need the drawings, so switching them on shows both. Switching them off
            // leaves the drawings as they were, since "or false" changes nothing.
            KrDebugDraw.IsShown |= on;
            KrTelemetryDisplay.Show(on);
            // The line above may have switched the drawings on, and their own toggle has to show
            // it.
            FillTools();
        });
        toggleBorder = sheet.Toggle("Border of television screens", ShowSafeArea);
        toggleMeasuring = sheet.Toggle("Frame rate and memory", KrUIManager.Instance.ToggleUIDebugger);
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
        // Decided once, when the page is built; a later change of the setting doesn't add or
        // remove the button.
        if (KrAdministration.MantisEnabled) AddOpener(sheet, "Report to the bug tracker", KrUIWindowController.OpenMantisWindow);
        AddOpener(sheet, "Time the loading of the world", static () => KrPerformanceManager.Instance.StartPerformanceTest());
        KrUIButton crash = sheet.Button("Mail the last crash");
        // The button has no action of its own here. The sender is given it before Init runs.
        crash.Object.Add<KrUISendCrashReport>(sender => sender.button = crash).Init();
    }

    /// <summary>A button for what needs the world in view: this menu would cover it, also on screenshots.</summary>
    private void AddOpener(DebugSheet sheet, string text, Action open) => sheet.Button(text, () =>
    {
        // Closing comes first, so that what opens next appears over the game with its HUD.
        menu.CloseMenu(enableHUD: true);
        open();
    });

    private static KrHighlightMachine? MachineHighlight => KrVisualFxSystem.Instance ? KrVisualFxSystem.Instance.machineHighlight : null;

    private static void HighlightMachine(bool on)
    {
        KrHighlightMachine? highlight = MachineHighlight;
        KrMachine? machine = KrMachineManager.CurrentMachine;
        // Without a machine or the effects system there is nothing to light up.
        if (!highlight || !machine) return;
        // Registered on every call, because the current machine may be another one than last time.
        highlight.RegisterMeshes([.. machine.Object.GetAllInChildren<MeshRenderer>()]);
        // The highlight can only be flipped, so it is compared first: asking for "on" while it is
        // already on must not turn it off.
        if (highlight.IsHighlighted != on) highlight.ToggleHighlight();
    }

    private void ShowNewTexts()
    {
        // Counts as fetched only if the connector reports no failure and at least one entry is
        // there.
        bool isFetched = !KrGoogleSpreadsheetConnector.HasFailed && Localization.KrTextManager.Entries.Count > 0;
        KrUIWindowController.ShowMessageWindow(
            isFetched ? "The new texts are in use." : "No new texts: the log says why. The old ones stay.", ResultSeconds);
        if (IsOpen) RefreshScreen(immediate: true);
    }

    /// <summary>Keys and other windows switch some of them, too.</summary>
    private void FillTools()
    {
        // Set quietly because the wheels' handler calls this method: a set that ran the handlers
        // would lead straight back here.
        toggleDrawings.SetQuietly(KrDebugDraw.IsShown);
        toggleMachine.SetQuietly(MachineHighlight && MachineHighlight!.IsHighlighted);
        toggleWheels.SetQuietly(KrTelemetryDisplay.IsShown);
        toggleBorder.SetQuietly(safeArea && safeArea!.Enabled);
        toggleMeasuring.SetQuietly(KrUIPerformanceDebugger.active);
    }

    private void ShowSafeArea(bool on)
    {
        // The display is added to the main camera at first use and then only switched on and off,
        // so repeated clicks don't pile up more of them.
        if (!safeArea) safeArea = Camera.Main!.Object.Add<TitleSafeAreaDisplay>();
        safeArea!.Enabled = on;
    }
}
