/*
 * Puts together the on-screen console: a dark page with a row of buttons, the list of log lines
 * and a panel for the details of one line. Create calls Build while the canvas is still inactive,
 * and Build leaves the list to BuildList. MakeEntry is called later, when the scroller needs a
 * line it can't reuse.
 */
namespace Kr.UI;

public partial class KrDebugConsoleUI
{
    private const float DetailsHeight = 240;
    private const float LineHeight = 44;

    private static KrDebugConsoleUI Create()
    {
        SceneObject root = KrUIRootElement.NewCanvas("KrDebugConsole", KrUILayer.Debug);
        root.KeepAcrossScenes = true;
        // OnEnable uses the scroller and the details text, so the canvas stays inactive until
        // Build has made them.
        root.SetActive(false);
        KrDebugConsoleUI console = root.Add<KrDebugConsoleUI>();
        console.Build();
        ToolWindow.Put(root, console.closeButton, DisableDebugConsoleUI);
        return console;
    }

    private void Build()
    {
        // Replaces the field's default with the height MakeEntry gives a line; the two must agree
        // for scroll offsets to fit.
        elementHeight = LineHeight;
        Image back = Kit.Backdrop(Object);
        back.Color = Color.Black.WithAlpha(0.92f);
        Kit kit = Kit.On(Object);
        Area page = Kit.Page, buttons = page.CutTop(56, 16);
        closeButton = kit.Button<KrUIButton>(buttons.CutRight(200, 12), "Close", DisableDebugConsoleUI);
        focusErrorButton = kit.Button<KrUIButton>(buttons.CutRight(240, 12), "Last error", FocusError);
        downButton = kit.Button<KrUIButton>(buttons.CutRight(200, 12), "Newest", ScrollToBottom);
        upButton = kit.Button<KrUIButton>(buttons.CutRight(200, 12), "Oldest", ScrollToTop);
        autoScrollObject = kit.Label(buttons, "Follows the newest line", Lettering.Small, Palette.SoftText).Object;
        Area details = page.CutBottom(DetailsHeight, 16);
        kit.Plate(details, Palette.Ground).IsPointerTarget = false;
        selectedMessageDisplay = kit.Paragraph<KrUIText>(details.Inset(20, 16), "", Lettering.Small, Palette.Text);
        // The list gets what the cuts for buttons and details have left of the page.
        BuildList(kit, page);
    }

    private void BuildList(Kit kit, Area place)
    {
        Image view = kit.Plate(place, Color.Clear, 0, "Lines");
        view.Object.Add<ScrollView>();
        view.Object.Add<Mask>();
        scroller = view.Object.Add<KrUIRecyclingScroller>();
        scroller.Init();
        // From here on the scroller asks this object for the count, height and content of lines.
        scroller.Delegate = this;
    }

    private KrDebugConsoleUIEntry MakeEntry(SceneObject list)
    {
        Image line = list.AddChild<Image>("Line");
        line.UiRect.Pin(new(0, 1), new(0, 1), Vector2.Zero, new(scroller.Object.UiRect.Size.X, LineHeight));
        Kit kit = Kit.In(line.Object);
        var entry = line.Object.Add<KrDebugConsoleUIEntry>();
        entry.image = line;
        Area place = kit.Area.Inset(12, 0), icon = place.CutLeft(32, 12);
        entry.iconImage = kit.Icon("x50_Icons_Info", icon.MiddleX, icon.MiddleY, 28, Palette.SoftText);
        entry.text = kit.Label<KrUIText>(place, "", Lettering.Small, Palette.Text);
        // entry.data is read at the click, so a reused line tells of the record it holds then.
        kit.Pressable<KrUIButton>(line, () => ShowLowEntry(entry.data));
        return entry;
    }
}
