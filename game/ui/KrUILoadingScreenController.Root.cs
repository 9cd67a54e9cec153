/*
 * Builds the loading screen's canvas and prepares it hidden. Create makes the object and calls
 * Build, which lays out picture, tip, text, bar and spinner. Init must come afterwards, since it
 * uses those parts, and it sets Instance, through which the static updates reach the screen.
 * SetUIObjectsActive later switches the groups kept here on and off.
 */
using Kr.Localization;

namespace Kr.UI;

public partial class KrUILoadingScreenController : KrUIRootElement
{
    public CanvasGroup cGroup = null!;
    public Image background = null!;
    public KrUIText loadingFeedback = null!, loadingTipp = null!;

    /// <summary>The ground grows from left to right while the game loads.</summary>
    public GroundLine loadingBar = null!;

    /// <summary>
    /// Parents of the tip and of the bar with their surroundings, so that one switch hides a whole
    /// group.
    /// </summary>
    private SceneObject tipGroup = null!, barGroup = null!;
    private KrLoadingCircleAnimation spinner = null!;

    public static KrUILoadingScreenController Create()
    {
        KrUILoadingScreenController made = NewCanvas("Loading screen", KrUILayer.LoadingScreen).Add<KrUILoadingScreenController>();
        made.Build();
        return made;
    }

    /// <summary>Machines can be moved in a game that has no other interface.</summary>
    private static void CreateWithoutInterface()
    {
        KrUILoadingScreenController made = Create();
        made.Object.KeepAcrossScenes = true;
        made.Init();
    }

    private void Build()
    {
        SceneObject screen = Object.AddChild("Content");
        screen.UiRect.Stretch();
        cGroup = screen.Add<CanvasGroup>();
        background = Kit.Backdrop(screen);
        Kit.ShadeBelow(screen, clear: 520, dark: 880, alpha: 0.88f);
        Kit page = Kit.On(screen);

        var place = new Area(96, 760, 1180, 170);
        Kit tip = page.Group(place, "Tip");
        tipGroup = tip.Parent;
        tip.Icon("x34_Icons_Info", place.X + 22, place.Y + 24, 44, Palette.Yellow);
        tip.Label(new(place.X + 64, place.Y, 900, 48), KrText.loadingScreen_tip, Lettering.Heading, Palette.Yellow);
        loadingTipp = tip.Paragraph<KrUIText>(place.Below(place.Y + 60), "", Lettering.Body, Palette.Text);

        loadingFeedback = page.Label<KrUIText>(new(1100, 912, 724, 40), "", Lettering.Small, Palette.SoftText, TextAlign.Right);
        var line = new Area(96, 972, 1728, 32);
        Kit bar = page.Group(line, "Bar");
        barGroup = bar.Parent;
        bar.Plate(line with { Height = 8 }, Palette.Control, 0);
        loadingBar = bar.GroundLine(line.X, line.Y, line.Width, strokes: line.Width, size: 2);
        // Lies over the right end of the bar, from 1752 to 1816 where the bar runs from 96 to
        // 1824. This works because the two are not shown together.
        spinner = KrLoadingCircleAnimation.Create(page, 1784, 984, 32);
    }

    public override void Init()
    {
        Instance = this;
        cGroup.Alpha = 0;
        background.Color = KrUIHelper.COLOR_BLACK;
        SetUIObjectsActive(false);
        cGroup.Object.SetActive(false);
        // Tips are optional: without the data an error is logged, and the screen later appears
        // without a tip.
        tooltipData = Resources.Exists<KrTooltipData>("UI_Tooltips") ? Resources.Load<KrTooltipData>("UI_Tooltips") : null;
        if (tooltipData is null) Log.Error("No Tooltips found???");
    }

    protected override void OnDestroy()
    {
        // If the screen is destroyed while in use, the flag is cleared here, so that it does not
        // outlive the screen.
        if (CurrentState != ScreenState.InActive) KrAdministration.GameLoading = false;
        base.OnDestroy();
    }
}
