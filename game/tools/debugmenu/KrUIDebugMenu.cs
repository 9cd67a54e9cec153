/*
 * Runs the tabbed developers' menu. Build creates pages, tabs and buttons, InitMenu attaches their
 * handlers, and OpenMenu shows a page, listens to the gamepad and fills the legend. A click or a
 * shoulder button turns a tab's toggle on, whose handler calls ShowTab to record the index and
 * show the screen. The default page is opened without that handler, so its index is set by hand.
 * The index has to match the visible tab, because StepTab counts from it.
 */
using Kr.Localization;
using static Kr.KrInputManager;
using static Kr.UI.KrUIScreen;

namespace Kr.UI;

/// <summary>
/// The developers' menu: changes almost anything in the running game. It exists in development builds only, and a long press on the HUD's
/// company button opens it.
/// </summary>
public sealed class KrUIDebugMenu : KrUIMenu
{
    /// <summary>A tab and the page that it opens.</summary>
    public sealed record KrUIDebugMenuItem(KrUIToggle toggleElement, KrUIDebugScreen debugScreen);

    /// <summary>
    /// In the order of the tabs from left to right, which index and StepTab rely on. Empty until
    /// Build has run.
    /// </summary>
    public KrUIDebugMenuItem[] menuItems = [];
    public KrUIText screenHeader = null!;
    public KrUIButton buttonCloseMenu = null!, buttonExitGame = null!, buttonConsole = null!;
    /// <summary>
    /// May be missing: InitMenu and ToggleDebugCam both test for it, and the Y button switches the
    /// camera without it.
    /// </summary>
    public KrUIButton? buttonToggleDebugCam;

    /// <summary>The tab whose page is shown.</summary>
    private int index;

    private const float TabHeight = 56;

    /// <summary>The row of gamepad buttons lies beside them.</summary>
    private const float ButtonWidth = 215;

    private static readonly Lettering twoLines = new(22, FontWeight.Bold, 28);

    /// <summary>
    /// Needs the buttons and tabs that Build creates. Each call adds the handlers once more, so a
    /// menu must be initialised once.
    /// </summary>
    public override void InitMenu()
    {
        buttonCloseMenu.onClick += () => CloseMenu(enableHUD: true);
        buttonExitGame.onClick += ExitGame;
        buttonConsole.onClick += ShowConsole;
        if (buttonToggleDebugCam) buttonToggleDebugCam.onClick += ToggleDebugCam;
        else Log.Warning("buttonToggleDebugCam not assigned", this);
        for (int i = 0; i < menuItems.Length; i++)
        {
            // The lambda needs a copy of its own. It would otherwise share i, which equals
            // menuItems.Length after the loop, and every tab would reach past the end of the
            // array.
            int tab = i;
            menuItems[i].toggleElement.onValueChanged.Add(isOn =>
            {
                // The tab that is being left reports a change too, with false, and must not bring
                // its page back.
                if (isOn) ShowTab(tab);
            });
        }
    }

    private void ShowTab(int tab)
    {
        index = tab;
        ShowScreen(menuItems[tab].debugScreen.screenType);
    }

    /// <summary>An open menu refreshes its page; otherwise it begins with the default page.</summary>
    public override void OpenMenu(MenuParams menuParams)
    {
        if (currentScreenSet) OpenMenu(menuParams, CurrentScreen!.screenType);
        else if (defaultScreen) OpenAtDefault(menuParams);
        // Has to follow the opening, because handlers are added only while IsOpen is true. If no
        // page could be opened, this merely removes old ones.
        ListenToGamepad(true);
        ShowLegend();
    }

    private void OpenAtDefault(MenuParams menuParams)
    {
        int tab = Array.FindIndex(menuItems, item => item.debugScreen == defaultScreen);
        // FindIndex gives -1 when no tab leads to the default page; the menu then opens no page.
        if (tab < 0) return;
        menuItems[tab].toggleElement.SetQuietly(true); // its page opens with the menu
        // ShowTab does not run on this path. Without this line the shoulder buttons would count
        // from the tab used before.
        index = tab;
        OpenMenu(menuParams, defaultScreen!.screenType);
    }

    public override void CloseMenu(bool enableHUD)
    {
        base.CloseMenu(enableHUD);
        // With false the handlers go whatever IsOpen says, so X and Y no longer act once the menu
        // is closed.
        ListenToGamepad(false);
    }

    public override void OnBackButton() => CloseMenu(enableHUD: true);

    private void ListenToGamepad(bool listens)
    {
        KrInputManager pad = KrInputManager.Instance;
        if (!pad) return;
        // Removing a handler that is not there does nothing, so this is done first in every case.
        // OpenMenu can run on a menu that is already open; with two handlers, one press of Y would
        // switch the camera on and straight off again.
        pad.OnButtonX -= OnControllerButtonX;
        pad.OnButtonY -= OnControllerButtonY;
        if (!listens || !IsOpen) return;
        pad.OnButtonX += OnControllerButtonX;
        pad.OnButtonY += OnControllerButtonY;
    }

    private static void ShowLegend()
    {
        if (!KrUIManager.LegendPanel) return;
        KrUILegend legend = KrUIManager.LegendPanel;
        // The legend panel is shared through KrUIManager, and entries left from an earlier use
        // would stand before these.
        legend.ClearLegend();
        legend.AddEntry(KrMenuControllerButtons.RightStick, KrText.UILegend_Scroll);
        legend.AddEntry(KrMenuControllerButtons.ShoulderLeft, KrMenuControllerButtons.ShoulderRight, KrUILegend.Seperator.SLASH, "Switch");
        legend.AddEntry(KrMenuControllerButtons.Y, "Debug Cam");
        legend.AddEntry(KrMenuControllerButtons.X, "Show Logs");
        legend.EnableLegend(useDarkSkin: false);
    }

    public override void OnControllerBumperLeft() => StepTab(-1);

    public override void OnControllerBumperRight() => StepTab(1);

    public override void OnControllerRightStick(float x, float y)
    {
        // The pattern also fails on null, so the stick does nothing while no page is shown.
        if (CurrentScreen is KrUIDebugScreen page) page.Scroll(new(x, y));
    }

    /// <summary>After the last tab comes the first.</summary>
    private void StepTab(int by)
    {
        // Adding the length keeps the sum from going negative, since % in C# keeps the sign. With
        // 8 tabs, a step of -1 from 0 gives 7 % 8 = 7, and a step of 1 from 7 gives 8 % 8 = 0.
        // There must be at least one tab.
        int tab = (index + by + menuItems.Length) % menuItems.Length;
        // The old tab goes off first, while index still points to it; turning the new one on runs
        // ShowTab, which overwrites index.
        menuItems[index].toggleElement.IsOn = false;
        menuItems[tab].toggleElement.IsOn = true;
    }

    public void OnControllerButtonY(ButtonState state)
    {
        // Acting on release gives one switch for each press, however long the button is held.
        if (state == ButtonState.Up) ToggleDebugCam();
    }

    public void OnControllerButtonX(ButtonState state)
    {
        if (state == ButtonState.Up) ShowConsole();
    }

    /// <summary>Y belongs to the camera here.</summary>
    public override void ShowScreenInfo() { }

    private void ShowConsole()
    {
        // Closing first takes the menu's X and Y handlers off before the console comes up.
        CloseMenu(enableHUD: true);
        KrDebugConsoleUI.ToggleDebugConsoleUI(includeStacktrace: true);
    }

    public void ToggleDebugCam()
    {
        KrCameraManager.Instance.ToggleDebugCamera();
        if (!buttonToggleDebugCam) return;
        // Read back after the switch, so the label names what the next press will do.
        bool isActive = KrCameraManager.Instance.DebugCameraActive;
        buttonToggleDebugCam.textLabel!.Content = isActive ? "Disable \n Debug Cam" : "Enable \n Debug Cam";
    }

    /// <summary>Shows whether an error was logged since the game began: a red version number, and a console button that calls.</summary>
    public void SetErrorActive(bool value, string message)
    {
        KrUIWindowController.Instance.labelVersion.Color = value ? KrUIHelper.COLOR_RED : KrUIHelper.COLOR_WHITE;
        buttonConsole.SetEnabled(value, keepFunctionalityActive: true);
        buttonConsole.textLabel!.Content = value ? "Log: errors" : "Log: no errors";
        // The console can only be toggled, so it must be known to be closed: a second error would
        // otherwise shut the console that the first one opened.
        if (value && KrAdministration.PauseOnException && !KrDebugConsoleUI.IsEnabled)
            KrDebugConsoleUI.ToggleDebugConsoleUI(includeStacktrace: true);
    }

    /// <summary>
    /// Nothing happens until the player confirms; then the restart is asked to save the profile.
    /// Cancelling needs no action.
    /// </summary>
    public void ExitGame() =>
        KrUIWindowController.ShowConfirmWindow("EXIT GAME?", "Do you really want to quit the game and return to the Profile Selection?",
            static () => KrAdministration.Instance.InitRestartGame(saveProfile: true), actionCancel: null);

    /// <summary>What is left between the tabs and the buttons.</summary>
    public static Area PagePlace => new(96, 252, 1728, 674);

    /// <summary>
    /// The caller receives a menu whose fields are filled but whose buttons do nothing until
    /// InitMenu has run.
    /// </summary>
    public static KrUIDebugMenu Create()
    {
        KrUIDebugMenu menu = NewCanvas("Developers' menu", KrUILayer.Menu).Add<KrUIDebugMenu>();
        menu.Build();
        return menu;
    }

    private void Build()
    {
        Image back = Kit.Backdrop(Object);
        back.Color = Palette.DarkGlass;
        Kit kit = Kit.On(Object);
        Area page = Kit.Page;
        screenHeader = kit.PageHead<KrUIText>(ref page, "");
        // Both strips come off the same page, the tabs from its top and the buttons from its
        // bottom, so neither can overlap the other.
        Area tabs = page.CutTop(TabHeight, 20), buttons = page.CutBottom(Kit.ButtonHeight);
        BuildButtons(kit, buttons);

        (string Name, KrUIDebugScreen Screen)[] pages =
        [
            ("Missions", Page<KrUIDebugScreenMissionHelper>(ScreenType.DebugMissionHelper, "MISSIONS")),
            ("Progress", Page<KrUIDebugScreenGameHelper>(ScreenType.DebugGameHelper, "PROGRESS")),
            ("Machines", Page<KrUIDebugScreenMachines>(ScreenType.DebugMachines, "MACHINES")),
            ("Cargo", Page<KrUIDebugScreenCargoHelper>(ScreenType.DebugCargoHelper, "CARGO")),
            ("Locations", Page<KrUIDebugScreenLocations>(ScreenType.DebugLocations, "LOCATIONS")),
            ("Options", Page<KrUIDebugScreenOptions>(ScreenType.DebugOptions, "OPTIONS")),
            ("Tracking", Page<KrUIDebugScreenTrackingHelper>(ScreenType.DebugTrackingHelper, "TRACKING")),
            ("Display", Page<KrUIDebugScreenUITest>(ScreenType.DebugUITest, "DISPLAY AND COLOURS")),
        ];
        // OpenAtDefault looks for this very screen among the menu items, so it has to be one of
        // the pages listed above.
        defaultScreen = pages[0].Screen;
        // No tab is on before the first opening, and StepTab turns the old one off before the new
        // one on; the group must allow both.
        ToggleGroup group = Object.Add<ToggleGroup>(static g => g.AllowsNone = true);
        Area[] places = tabs.Columns(pages.Length, 8);
        menuItems = new KrUIDebugMenuItem[pages.Length];
        // Tab and screen are paired by position, so names and pages cannot drift apart when the
        // list above changes.
        for (int i = 0; i < pages.Length; i++) menuItems[i] = new(BuildTab(kit, places[i], pages[i].Name, group), pages[i].Screen);
    }

    private T Page<T>(ScreenType type, string header) where T : KrUIDebugScreen, new()
    {
        T screen = AddScreen<T>(type);
        screen.screenHeader = header;
        return screen;
    }

    private static KrUIToggle BuildTab(Kit kit, Area at, string name, ToggleGroup group)
    {
        Image plate = kit.Plate(at, Palette.Control, name: name);
        Kit inside = kit.In(plate, at);
        // Taken from the area before the label is placed, so that the words keep clear of the
        // line.
        Image line = inside.Plate(at.CutBottom(5), Palette.Yellow, 0, "Line");
        line.IsPointerTarget = false;
        KrUIToggle tab = plate.Object.Add<KrUIToggle>();
        tab.textLabel = inside.Label<KrUIText>(at.Inset(12, 0), name, Lettering.SmallStrong, Palette.Text, TextAlign.Center);
        tab.Mark = line;
        tab.Group = group;
        ControlLook.On(tab, plate, Kit.TonesOf(Rank.Other), shrinks: false);
        return tab;
    }

    private void BuildButtons(Kit kit, Area row)
    {
        buttonCloseMenu = kit.Button<KrUIButton>(row.CutLeft(ButtonWidth, 16), "Close", rank: Rank.Main);
        buttonConsole = kit.Button<KrUIButton>(row.CutLeft(ButtonWidth, 16), "Log");
        buttonToggleDebugCam = kit.Button<KrUIButton>(row.CutLeft(ButtonWidth + 60, 16), "Enable \n Debug Cam");
        // The label exists only once the button is built, so its lettering is replaced afterwards.
        twoLines.ApplyTo(buttonToggleDebugCam.textLabel!);
        buttonExitGame = kit.Button<KrUIButton>(row.CutLeft(ButtonWidth, 16), "Leave game", rank: Rank.Danger);
    }
}
