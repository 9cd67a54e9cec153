using Kr.Localization;

namespace Kr.UI;

/// <summary>Holds every window that pops up, and is the way for the whole program to show one.</summary>
public partial class KrUIWindowController : KrUIRootElement
{
    /// <summary>The layer in which windows lie.</summary>
    public UiRect windowsRectTransform = null!;

    public SceneObject overlayObject = null!;

    public KrUIMessageWindow messageWindow = null!;
    public KrUIConfirmWindow confirmWindow = null!;
    public KrUIInputConfirmWindow inputConfirmWindow = null!;
    public KrUIDialogueWindow dialogueWindow = null!;
    public KrUIOverlayWindow overlayWindow = null!;
    public KrUIFadeToBlackWindow fadeToBlackWindow = null!;

    public KrUIText labelVersion = null!, missionInfoLabel = null!, labelFPS = null!;

    /// <summary>Tells developers since when the remote values of the balance hold.</summary>
    public KrUIText labelLiveValuesTimeStamp = null!;

    private readonly List<KrUIWindow> activeWindows = [];

    public static KrUIWindowController Instance { get; private set; } = null!;

    /// <summary>Messages, overlays and fades do not count.</summary>
    public static bool IsAnyWindowOpen =>
        Instance && (IsQuickSelectionActive() || Instance.activeWindows.Exists(static window => window.IsOpen && window.CountsAsOpen));

    /// <summary>Runs once, when the controller has been created.</summary>
    public override void Init()
    {
        Instance = this;
        KrUIVirtualKeyboardProvider.ServeAllFields();
        activeWindows.AddRange(
        [
            messageWindow, confirmWindow, inputConfirmWindow, dialogueWindow, missionEndingWindow, overlayWindow, fadeToBlackWindow,
            accomplishmentWindow, levelUpWindow, shareWindow, keyboardWindow, paragonLevelUpWindow, ratingWindow,
            controllerOverviewWindow,
        ]);
        foreach (KrUIWindow window in activeWindows) window.InitWindow();
        contextMenu!.Init();
        quickSelection!.Init();
        locationQuickSelection!.Init();
        labelVersion.Content = KrAdministration.GameVersion;
        if (KrAdministration.ClosedBeta) labelVersion.Content += $" | Closed Beta | User: {BetaUser}";
    }

    /// <summary>Tells testers apart; drawn once on each device.</summary>
    private static int BetaUser
    {
        get
        {
            if (!KrPlayerPrefs.HasKey("BetaUser")) KrPlayerPrefs.SetInt("BetaUser", Random.Shared.Next(5000));
            return KrPlayerPrefs.GetInt("BetaUser");
        }
    }
}
