using System.Collections;
using Kr.Localization;
using static Kr.UI.KrUIScreen;

namespace Kr.UI;

/// <summary>What the player sees first: the game's name over a picture, and one start screen at a time.</summary>
public class KrUIStartMenu : KrUIMenu
{
    /// <summary>Seconds in which a second press of back leaves the game.</summary>
    private const float ExitTime = 2;

    /// <summary>What is left of the picture's light between the rows of a page.</summary>
    private const float BehindPages = 0.2f;

    public Image rawBackground = null!;

    /// <summary>The sun glints on the game's name.</summary>
    public Image rawFlare = null!;
    public KrUIProfileSlot selectedProfileSlot = null!;

    private SceneObject title = null!;
    private double lastBackButtonTime = double.MinValue;
    private KrUIMessageWindow.KrUIMessageWindowData? quitNote;

    private const float FlareRadius = 128;

    /// <summary>The large preview of one company, which the screens behind the selection share.</summary>
    public KrUIProfileSlot SelectedSlot => selectedProfileSlot;

    /// <summary>The game's name, which appears with the first selection.</summary>
    public CanvasGroup TitleGroup { get; private set; } = null!;

    public override void InitMenu()
    {
        selectedProfileSlot.Init();
        selectedProfileSlot.ShowSlot(false);
    }

    /// <summary>The pictures may come a little later than the menu.</summary>
    public override void OpenMenu(MenuParams menuParams, KrUIScreen.ScreenType screenType)
    {
        base.OpenMenu(menuParams, screenType);
        KrUIManager.Instance.StartRoutine(AsyncLoadTextures());
        ShowFlare(true);
        if (KrUIManager.LegendPanel) KrUIManager.LegendPanel.DisableLegend();
    }

    /// <summary>Whoever comes back to the selection may go on with another company, and not with what he did to the last.</summary>
    public override bool ShowScreen(ScreenType screenType)
    {
        if (!base.ShowScreen(screenType)) return false;
        if (screenType == ScreenType.StartProfileSelection) BeginAnew();
        else if (quitNote is not null) KrUIWindowController.TakeBack(quitNote); // from other pages, B only leads back
        return true;
    }

    private IEnumerator AsyncLoadTextures()
    {
        const string Path = KrUIHelper.PATH_STARTMENU_BACKGROUND;
        if (rawBackground.Sprite is not null || !Resources.Exists<Sprite>(Path)) yield break;
        AssetLoad<Sprite> load = Resources.LoadAsync<Sprite>(Path);
        yield return load;
        if (!IsOpen)
        {
            Resources.Release<Sprite>(Path);
            yield break;
        }
        rawBackground.Show(load.Result);
        Motion.Start(rawBackground, Motion.Window, Ease.Linear, t => rawBackground.Color = Color.Mix(Palette.Night, Color.White, t),
            key: "appear");
    }

    public override void CloseMenu(bool enableHUD)
    {
        base.CloseMenu(enableHUD);
        if (rawBackground.Sprite is not null) Resources.Release<Sprite>(KrUIHelper.PATH_STARTMENU_BACKGROUND);
        rawBackground.Show(null);
        ShowFlare(false);
        selectedProfileSlot.ResetSlot();
    }

    private void ShowFlare(bool show)
    {
        rawFlare.Sprite = show ? Pictures.Find(KrUIHelper.PATH_STARTMENU_FLARE) : null;
        rawFlare.Color = rawFlare.Sprite is null ? Color.Clear : Color.White;
    }

    /// <summary>Returns to the selection of companies; from there a second press quits the game.</summary>
    public override void OnBackButton()
    {
        if (!CurrentScreen || CurrentScreen.screenType == KrUIScreen.ScreenType.StartLoading) return;
        if (CurrentScreen.screenType != KrUIScreen.ScreenType.StartProfileSelection)
            ShowScreen(KrUIScreen.ScreenType.StartProfileSelection);
        else if (Clock.UnscaledNow - lastBackButtonTime < ExitTime) App.Quit();
        else
        {
            quitNote = new(KrText.backButtonExitToast.Translate(), ExitTime);
            KrUIWindowController.ShowMessageWindow(quitNote);
            lastBackButtonTime = Clock.UnscaledNow;
        }
    }

    /// <summary>Back at the selection, as no company may be in use meanwhile.</summary>
    internal void Synchronise()
    {
        ShowScreen(KrUIScreen.ScreenType.StartProfileSelection);
        KrGameServices.SyncAllSavegames();
    }

    public void ShowSettings() => ShowScreen(KrUIScreen.ScreenType.ProfileSettings);

    /// <summary>Opens the settings from the selection of companies.</summary>
    public override void OnControllerHelpButton()
    {
        if (CurrentScreen && CurrentScreen.screenType == KrUIScreen.ScreenType.StartProfileSelection) ShowSettings();
        else base.OnControllerHelpButton();
    }

    /// <summary>Pages with a title of their own do without the game's name, and over a darker picture.</summary>
    public void HideTitle(bool hide)
    {
        title.SetActive(!hide);
        if (rawBackground.Sprite is null) return;
        Color from = rawBackground.Color;
        Color to = Color.Mix(Palette.Night, Color.White, hide ? BehindPages : 1);
        Motion.Start(rawBackground, Motion.Page, Ease.Linear, t => rawBackground.Color = Color.Mix(from, to, t), key: "appear");
    }

    /// <summary>Sets the first word of a title in bold and the rest light.</summary>
    public static void SetFormattedTitle(string title, KrUIText labelBold, KrUIText labelLight)
    {
        int split = title.IndexOf(' ');
        (labelBold.Content, labelLight.Content) = split < 1 ? (title, "") : (title[..split], title[split..]);
    }

    /// <summary>Where the preview stands, with room beside it for what is told of the company.</summary>
    public static Area PreviewPlace => new(96, 372, KrUIProfileSlot.Width, KrUIProfileSlot.Height);

    public static Area PanelPlace => new(512, 372, 1312, KrUIProfileSlot.Height);

    public static KrUIStartMenu Create()
    {
        KrUIStartMenu menu = NewCanvas("Start menu", KrUILayer.Menu).Add<KrUIStartMenu>();
        menu.Build();
        return menu;
    }

    private void Build()
    {
        rawBackground = Kit.Backdrop(Object);
        Kit.ShadeLeft(Object, clear: 1500, alpha: 0.69f);
        Kit.ShadeBelow(Object, clear: 780, dark: 1010, alpha: 0.75f);
        Kit page = Kit.On(Object);
        BuildTitle(page);
        selectedProfileSlot = KrUIProfileSlot.Build(page, PreviewPlace);

        AddScreen<KrUIStartScreenLoading>(ScreenType.StartLoading);
        KrUIScreen selection = AddScreen<KrUIStartScreenProfileSelection>(ScreenType.StartProfileSelection);
        foreach (KrUIScreen screen in (KrUIScreen[])
            [
                AddScreen<KrUIStartScreenProfileDetails>(ScreenType.StartProfileDetails),
                AddScreen<KrUIStartScreenProfileCreation>(ScreenType.StartProfileCreation),
                AddScreen<KrUIStartScreenProfileDelete>(ScreenType.StartProfileEditDelete),
                AddScreen<KrUICompanyScreenSettings>(ScreenType.ProfileSettings),
            ]) screen.PreviousScreen = selection;
    }

    /// <summary>The name stands on the ground line, as a building does on a section drawing.</summary>
    private void BuildTitle(Kit page)
    {
        var type = new Lettering(150, FontWeight.Bold, 150);
        const string Name = "Groundwork";
        float width = type.Measure(Name), ground = 236;
        Kit group = page.Group(new(90, 96, width + 16, 180), "Title");
        group.Label(new(90, ground - 140, width + 16, 150), Name, type, Palette.Text);
        group.GroundLine(96, ground, width - 8, strokes: width - 8, size: 2);
        rawFlare = group.Picture(null, Area.Around(96 + width - 8, ground, FlareRadius));
        rawFlare.Color = Color.Clear;
        rawFlare.IsPointerTarget = false;
        title = group.Parent;
        TitleGroup = group.Fader;
    }
}
