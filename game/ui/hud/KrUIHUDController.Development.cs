using Kr.MachineSystem;

namespace Kr.UI;

// Labels for developers, beside the minimap, where the HUD leaves room.
public partial class KrUIHUDController
{
    private const float LineHeight = 34;
    private const float RightMargin = 380;
    private const float TopMargin = 300;

    public KrUIText labelPlayerPosition = null!, labelScreenResolution = null!, labelPerformanceDebugger = null!;

    /// <summary>Where testers gather pictures for a report. Development builds only.</summary>
    public KrUIBetaReportWindow? betaReportWindow;

    private bool hasHiddenMinimap;

    /// <summary>Opens the testers' window or closes it.</summary>
    public void ToggleBetaReport()
    {
        if (!KrAdministration.DevelopmentBuild || KrAdministration.IsConsole) return;
        if (!betaReportWindow) betaReportWindow = KrUIBetaReportWindow.Create(Object);
        betaReportWindow!.Toggle();
    }

    /// <summary>False when it was not open.</summary>
    internal bool CloseBetaReport()
    {
        if (!betaReportWindow || !betaReportWindow!.IsActive) return false;
        betaReportWindow.Hide();
        return true;
    }

    /// <summary>Makes room for the testers' window.</summary>
    internal void ShowTopDisplays(bool show)
    {
        speedDisplay.SetActive(show && KrMachineManager.CurrentMachine is { currentMachineState: KrMachineState.Drive });
        foreach (KrUIPlayerInfo money in Object.GetAllInChildren<KrUIPlayerInfo>(includeInactive: true)) money.Object.SetActive(show);
        bool isShown = minimap.IsMinimapActive;
        if (!show && isShown || show && hasHiddenMinimap && !isShown) minimap.ToggleMinimap();
        hasHiddenMinimap = !show && isShown;
    }

    /// <summary>Makes them when they are first needed, with the way to the developers' menu. Players never see either.</summary>
    /// <param name="enabledPlayerPos">Off, where the camera is and how large the picture is stay hidden.</param>
    public void ShowDevelopmentLabels(bool enabledPlayerPos)
    {
        if (labelPlayerPosition) return;
        buttonCompanyMenu.onLongPress += static () =>
        {
            if (KrUIManager.Instance.menuDebug is { } menu && menu) menu.OpenMenu(KrUIMenu.MenuParams.Default);
        };
        Kit kit = Kit.Pinned(Object, "Development", new(1, 1), 620, 7 * LineHeight, RightMargin, TopMargin);
        Area place = kit.Area;
        labelPlayerPosition = Line(ref place, "");
        labelScreenResolution = Line(ref place, $"{Display.Width} × {Display.Height}");
        labelPerformanceDebugger = kit.Paragraph<KrUIText>(place, "", Lettering.Small, Palette.Text, TextAlign.Right);
        labelPlayerPosition.Object.SetActive(enabledPlayerPos && !KrAdministration.CommunityBuild);
        labelScreenResolution.Object.SetActive(enabledPlayerPos && !KrAdministration.CommunityBuild);
        labelPerformanceDebugger.Object.SetActive(KrUIPerformanceDebugger.active);

        KrUIText Line(ref Area from, string text) =>
            kit.Label<KrUIText>(from.CutTop(LineHeight), text, Lettering.Small, Palette.Text, TextAlign.Right);
    }
}
