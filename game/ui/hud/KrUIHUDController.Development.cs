using Kr.MachineSystem;

namespace Kr.UI;

// Labels for developers, beside the company's money.
public partial class KrUIHUDController
{
    private const float LineHeight = 34;
    private const float RightOfCompany = 430;
    private const float TopMargin = 36;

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
        speedDisplay.SetActive(show && KrMachineManager.CurrentMachine is { IsDriving: true } machine && machine);
        foreach (KrUIPlayerInfo money in Object.GetAllInChildren<KrUIPlayerInfo>(includeInactive: true)) money.Object.SetActive(show);
        bool isShown = minimap.IsMinimapActive;
        if (!show && isShown || show && hasHiddenMinimap && !isShown) minimap.ToggleMinimap();
        hasHiddenMinimap = !show && isShown;
    }

    /// <summary>Makes them when they are first needed, with the way to the developers' menu. Players never see either.</summary>
    public void ShowDevelopmentLabels()
    {
        if (labelPlayerPosition) return;
        buttonCompanyMenu.onLongPress += static () =>
        {
            if (KrUIManager.Instance.menuDebug is { } menu && menu) menu.OpenMenu(KrUIMenu.MenuParams.Default);
        };
        Kit kit = Kit.Pinned(Object, "Development", new(0, 1), 620, 7 * LineHeight, RightOfCompany, TopMargin);
        Area place = kit.Area;
        labelPlayerPosition = kit.Label<KrUIText>(place.CutTop(LineHeight), "", Lettering.Small, Palette.Text);
        labelScreenResolution = kit.Label<KrUIText>(place.CutTop(LineHeight), $"{Display.Width} × {Display.Height}", Lettering.Small,
            Palette.Text);
        labelPerformanceDebugger = kit.Paragraph<KrUIText>(place, "", Lettering.Small, Palette.Text);
        labelPlayerPosition.Object.SetActive(!KrAdministration.CommunityBuild);
        labelScreenResolution.Object.SetActive(!KrAdministration.CommunityBuild);
        labelPerformanceDebugger.Object.SetActive(KrUIPerformanceDebugger.active);
    }
}
