/*
 * Creates the window layer and everything in it, in one fixed order that also decides what covers
 * what. Create makes the canvas and runs Build, which adds the windows through Window, the menus
 * through their own builders, then the shade and at last the corner labels. What is built before
 * the shade is darkened by it, and what is built after it stays bright. ShowShade switches the
 * shade later on, so it needs Build to have run.
 */
namespace Kr.UI;

// The window layer, from back to front.
public partial class KrUIWindowController
{
    public static KrUIWindowController Create() => NewCanvas("Windows", KrUILayer.Windows).Add<KrUIWindowController>(c => c.Build());

    private void Build()
    {
        windowsRectTransform = Object.UiRect;
        overlayWindow = Window<KrUIOverlayWindow>(KrUIWindowType.Overlay, KrUIWindowCategory.Concurrent);
        contextMenu = KrUIContextMenu.Build(Object);
        quickSelection = KrUIQuickSelection.Build<KrUIQuickSelection>(Object);
        locationQuickSelection = KrUIQuickSelection.Build<KrUILocationQuickSelection>(Object);
        messageWindow = Window<KrUIMessageWindow>(KrUIWindowType.Message, KrUIWindowCategory.Concurrent);
        // Needs the plate of the overlay window, which therefore has to be built earlier.
        messageWindow.StandBelow(overlayWindow.plate);
        accomplishmentWindow = Window<KrUIAccomplishmentWindow>(KrUIWindowType.Accomplishment, KrUIWindowCategory.Concurrent);
        FilmSign.Build(Object);
        // Stands between the two groups: the disruptive windows follow and lie in front of it, so
        // it dims the game, the menus and the messages but not them.
        BuildShade();
        dialogueWindow = Window<KrUIDialogueWindow>(KrUIWindowType.Dialogue, KrUIWindowCategory.Disruptive);
        confirmWindow = Window<KrUIConfirmWindow>(KrUIWindowType.Confirm, KrUIWindowCategory.Disruptive);
        inputConfirmWindow = Window<KrUIInputConfirmWindow>(KrUIWindowType.InputConfirm, KrUIWindowCategory.Disruptive);
        controllerOverviewWindow = Window<KrUIControllerOverviewWindow>(KrUIWindowType.None, KrUIWindowCategory.Disruptive);
        missionEndingWindow = Window<KrUIMissionEndingWindow>(KrUIWindowType.MissionEnding, KrUIWindowCategory.Disruptive);
        levelUpWindow = Window<KrUILevelUpWindow>(KrUIWindowType.LevelUp, KrUIWindowCategory.Disruptive);
        paragonLevelUpWindow = Window<KrUIParagonLevelUpWindow>(KrUIWindowType.LevelUp, KrUIWindowCategory.Disruptive);
        shareWindow = Window<KrUIShareWindow>(KrUIWindowType.None, KrUIWindowCategory.Disruptive);
        ratingWindow = Window<KrUIRatingWindow>(KrUIWindowType.None, KrUIWindowCategory.Disruptive);
        keyboardWindow = Window<KrUIKeyboardWindow>(KrUIWindowType.None, KrUIWindowCategory.Disruptive);
        // Comes after all other windows so that the black covers them. Only the labels still lie
        // in front.
        fadeToBlackWindow = Window<KrUIFadeToBlackWindow>(KrUIWindowType.FadeToBlack, KrUIWindowCategory.Concurrent);
        BuildLabels();
    }

    private T Window<T>(KrUIWindowType type, KrUIWindowCategory category) where T : KrUIWindow, new()
    {
        SceneObject place = Object.AddChild(type.ToString());
        place.UiRect.Stretch();
        // Type and category are set before Build, so a window can rely on both while it makes its
        // content.
        return place.Add<T>(window =>
        {
            window.windowType = type;
            window.windowCategory = category;
            window.Build();
        });
    }

    private void BuildShade()
    {
        Image shade = Object.AddChild<Image>("Shade");
        shade.UiRect.Stretch();
        // In spite of the name this is the shade, not the object of overlayWindow.
        overlayObject = shade.Object;
        overlayObject.SetActive(false);
    }

    /// <summary>Darkens what lies behind a disruptive window, and takes its presses.</summary>
    internal void ShowShade(bool show)
    {
        Image shade = overlayObject.Get<Image>()!;
        overlayObject.SetActive(show);
        // Only the appearance is animated: the alpha rises with t from 0 to that of
        // Palette.Dimmed. Hiding takes effect at once.
        if (show)
            Motion.Start(shade, Motion.Window, Ease.Out, t => shade.Color = Palette.Dimmed with { A = Palette.Dimmed.A * t }, key: "shade");
    }

    private void BuildLabels()
    {
        labelVersion = Corner("Version", new(0, 0), TextAlign.Left);
        missionInfoLabel = Corner("Mission", new(0.5f, 0), TextAlign.Center);
        labelFPS = Corner("Frames", new(1, 0), TextAlign.Right);
        // Shares its corner with labelFPS and so takes the next line, at 8 + 1 * 34 = 42 from the
        // edge instead of 8.
        labelLiveValuesTimeStamp = Corner("Live values", new(1, 0), TextAlign.Right, line: 1);
    }

    /// <param name="line">Counted from the screen's edge.</param>
    private KrUIText Corner(string name, Vector2 corner, TextAlign align, int line = 0)
    {
        const float LineHeight = 34;
        Kit place = Kit.Pinned(Object, name, corner, 560, LineHeight, 24, 8 + line * LineHeight);
        KrUIText label = place.Label<KrUIText>(place.Area, "", Lettering.Small, Palette.SoftText, align);
        // Without an offset the blurred shadow surrounds the letters evenly, which keeps them
        // readable on a bright scene.
        label.Object.Add<Shadow>(s =>
        {
            s.Offset = Vector2.Zero;
            s.Blur = 3;
            s.Color = Color.Black;
        });
        return label;
    }
}
