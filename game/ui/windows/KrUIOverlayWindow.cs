using Kr.Events;

namespace Kr.UI;

public enum KrUIVerticalAlignment { Top = 0, Center = 1, Bottom = 2 }

/// <summary>A banner with an instruction, which stays until it is closed or replaced.</summary>
public sealed class KrUIOverlayWindow : KrUIWindow<KrUIOverlayWindow.KrUIOverlayWindowData>
{
    /// <summary>All banners share an id, so that each takes the place of the one before.</summary>
    public sealed class KrUIOverlayWindowData : KrUIWindowData
    {
        private readonly Func<string> words;
        public KrUIVerticalAlignment vAlign;
        [Unused] public Action? actionClose;

        /// <summary>It explains a menu or the map. Others would only lie on top of what the player reads there.</summary>
        public bool belongsToMenu;

        /// <summary>Those that it names, as texts write them. A button of the HUD that does the same as one of them is framed.</summary>
        public string[] controls = [];

        /// <summary>What it says, in the player's present language.</summary>
        public string MessageText => words();

        public override KrUISoundId WindowOpenSound => KrUISoundId.WINDOW_MESSAGE;

        /// <param name="words">Asked again whenever the language changes, or what it says.</param>
        public KrUIOverlayWindowData(Func<string> words, KrUIVerticalAlignment vAlign = KrUIVerticalAlignment.Top)
        {
            this.words = words;
            this.vAlign = vAlign;
            windowID = 5;
        }
    }

    /// <summary>
    /// From the upper edge, while the HUD is away. From the lower edge: below what a menu shows, or above
    /// the legend for gamepads.
    /// </summary>
    private const float High = 20, Low = 44, OverLegend = 128;

    /// <summary>From the left edge, while a ring menu with its title takes the middle, or a list the right half.</summary>
    private const float BesideMenu = 40;

    internal NoticePlate plate = null!;
    private KrUIOverlayWindowData? shown;
    private KrUIVerticalAlignment alignment;

    public override bool HoldsUpOthers => false;

    public override bool CountsAsOpen => false;

    /// <summary>Where it lies on the screen, while it lies over the upper part of the view.</summary>
    internal Rect? OverView => IsOpen && alignment == KrUIVerticalAlignment.Top ? plate.UiRect.OnScreen : null;

    /// <summary>The controls that it names there.</summary>
    internal string[] ControlsOverView => IsOpen && alignment == KrUIVerticalAlignment.Top ? shown!.controls : [];

    protected override bool MayShow(KrUIOverlayWindowData data) => data.belongsToMenu
        || !KrAdministration.MenuActive && !KrAdministration.MapActive && !KrAdministration.VehicleHallActive;

    internal override void Build()
    {
        plate = NoticePlate.Build(AddContent(), new(0.5f, 1), up: -High, Palette.Blue);
        plate.Get<Image>()!.IsPointerTarget = false;
        FadeContent(Motion.Hud);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        KrEvents.LanguageChanged += OnLanguageChanged;
    }

    protected override void OnDisable()
    {
        KrEvents.LanguageChanged -= OnLanguageChanged;
        base.OnDisable();
    }

    private void OnLanguageChanged(KrLanguageChangedArgs args) => FillAnew();

    /// <summary>What it says has changed.</summary>
    internal void FillAnew()
    {
        if (IsOpen && shown is not null) plate.Fill(shown.MessageText);
    }

    protected override void OpenWindow(KrUIOverlayWindowData data)
    {
        shown = data;
        alignment = data.vAlign;
        MakeWay(KrUIWindowController.IsContextMenuOpen());
        plate.Fill(data.MessageText);
        actionOnDeactivate = data.actionClose;
        aniControl.StartAnimation(KrUIAnimation.State.Default, instant: false);
    }

    internal void MakeWay(bool isRingOpen)
    {
        switch (alignment)
        {
            case KrUIVerticalAlignment.Top when isRingOpen || KrUIWindowController.IsQuickSelectionActive():
                plate.MoveTo(new(0, 1), new(BesideMenu, -High));
                break;
            case KrUIVerticalAlignment.Top: plate.MoveOverWorld(); break;
            case KrUIVerticalAlignment.Center: plate.MoveTo(new(0.5f), Vector2.Zero); break;
            case KrUIVerticalAlignment.Bottom when KrUIManager.ActiveMenu is KrUILocationMenu: // there lies what is for sale
                plate.MoveTo(new(0.5f, 1), new(0, -High));
                break;
            case KrUIVerticalAlignment.Bottom:
                plate.MoveTo(new(0.5f, 0), new(0, EventSystem.Device == UsedDevice.Gamepad ? OverLegend : Low));
                break;
        }
    }

    protected override void CloseWindow() => aniControl.StartAnimation(KrUIAnimation.State.Disabled, DeactivateWindow, instant: false);

    /// <summary>A banner that is still waiting is dropped, too.</summary>
    public override void Close(bool requeue)
    {
        if (!IsOpen && !requeue) ClearQueue();
        base.Close(requeue);
    }
}
