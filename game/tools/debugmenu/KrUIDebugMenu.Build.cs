/*
 * Builds the canvas of the developers' menu and fills the fields that the rest of the class works
 * with. Create adds the component and runs Build, which cuts the page into header, tabs and
 * buttons, creates the screens and pairs each with a tab. The controls get their places and looks
 * here, while InitMenu gives them their handlers.
 */
using static Kr.UI.KrUIScreen;

namespace Kr.UI;

public partial class KrUIDebugMenu
{
    private const float TabHeight = 56;

    /// <summary>The row of gamepad buttons lies beside them.</summary>
    private const float ButtonWidth = 215;

    /// <summary>
    /// For the camera button, whose words are broken over two lines.
    /// </summary>
    private static readonly Lettering twoLines = new(22, FontWeight.Bold, 28);

    /// <summary>What is left between the tabs and the buttons.</summary>
    public static Area PagePlace => new(96, 252, 1728, 674);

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
        // The page goes in by reference and comes back without the header's strip, so the tabs
        // start below it.
        screenHeader = kit.PageHead<KrUIText>(ref page, "");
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
        // The first entry is the page that a fresh menu opens, so reordering the list changes it.
        defaultScreen = pages[0].Screen;
        ToggleGroup group = Object.Add<ToggleGroup>(static g => g.AllowsNone = true);
        // The tabs share the width by the number of pages: a further entry narrows them all and
        // needs no other change.
        Area[] places = tabs.Columns(pages.Length, 8);
        menuItems = new KrUIDebugMenuItem[pages.Length];
        for (int i = 0; i < pages.Length; i++) menuItems[i] = new(BuildTab(kit, places[i], pages[i].Name, group), pages[i].Screen);
    }

    private T Page<T>(ScreenType type, string header) where T : KrUIDebugScreen, new()
    {
        // The menu asks for a page by its screen type, so each page needs a type of its own.
        T screen = AddScreen<T>(type);
        screen.screenHeader = header;
        return screen;
    }

    private static KrUIToggle BuildTab(Kit kit, Area at, string name, ToggleGroup group)
    {
        Image plate = kit.Plate(at, Palette.Control, name: name);
        // What lies inside the plate is still placed with the same area as the plate itself.
        Kit inside = kit.In(plate, at);
        // The cut also shortens the area, so the label is centred above the line: of 56 units in
        // height, 51 are left to it.
        Image line = inside.Plate(at.CutBottom(5), Palette.Yellow, 0, "Line");
        // The line lies over the plate, and must not catch the pointer in the tab's place.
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
        // Cutting from the left makes the order of these lines the order on screen. Three buttons
        // of 215, one of 275 and the three gaps of 16 between them take 968 units.
        buttonCloseMenu = kit.Button<KrUIButton>(row.CutLeft(ButtonWidth, 16), "Close", rank: Rank.Main);
        buttonConsole = kit.Button<KrUIButton>(row.CutLeft(ButtonWidth, 16), "Log");
        buttonToggleDebugCam = kit.Button<KrUIButton>(row.CutLeft(ButtonWidth + 60, 16), "Enable \n Debug Cam");
        twoLines.ApplyTo(buttonToggleDebugCam.textLabel!);
        buttonExitGame = kit.Button<KrUIButton>(row.CutLeft(ButtonWidth, 16), "Leave game", rank: Rank.Danger);
    }
}
