/*
 * Shows the entries kept by KrDebugConsole in a scrolling list that can follow the newest line.
 * EnableDebugConsoleUI creates the single console on first use and activates it; OnEnable then
 * loads the list and subscribes to OnLog and the gamepad, and OnDisable undoes both. The scroller
 * draws its lines through GetNumberOfCells, GetCellViewSize and GetCellView, which read Logs by
 * index. AutoScroll decides whether a new entry pulls the view to the bottom or leaves it where
 * the reader is.
 */
using static Kr.KrDebugConsole;
using static Kr.KrInputManager;

namespace Kr.UI;

/// <summary>The log on the screen, over whatever is shown. A click on a line tells all of it.</summary>
public sealed class KrDebugConsoleUI : KrBehaviour, IKrUIRecyclingScrollerDelegate
{
    /// <summary>
    /// The names go into the markup as they are, so Colored(text, Colors.red) gives
    /// &lt;color=red&gt;; renaming a member changes the tag.
    /// </summary>
    public enum Colors { red = 0, yellow = 1 }

    /// <summary>The share of a screen.</summary>
    private const float NearBottom = 0.1f;

    private static KrDebugConsoleUI? instance;

    /// <summary>
    /// Screens per second at full stick, before ControllerScrollSpeed is applied.
    /// </summary>
    public float gamepadScrollSpeed = 0.25f;
    /// <summary>
    /// With initialAutoScroll false, scrolling to the bottom doesn't turn following on.
    /// overrideAutoScroll is set once the user has switched it by hand.
    /// </summary>
    public bool initialAutoScroll = true, overrideAutoScroll, includeStacktrace;
    public float elementHeight = 80;
    public KrUIRecyclingScroller scroller = null!;
    public SceneObject autoScrollObject = null!;
    public KrUIButton closeButton = null!, upButton = null!, focusErrorButton = null!, downButton = null!;
    public KrUIText selectedMessageDisplay = null!;

    private bool autoScroll = true;

    private const float DetailsHeight = 240;
    private const float LineHeight = 44;

    public static bool IsEnabled { get; private set; }

    /// <summary>The list shows the newest line as it comes.</summary>
    public bool AutoScroll
    {
        get => autoScroll;
        set
        {
            autoScroll = value;
            // The label tells the state, so changes go through this property and not through the
            // field.
            autoScrollObject.SetActive(value);
        }
    }

    public static void ToggleDebugConsoleUI(bool includeStacktrace)
    {
        if (IsEnabled) DisableDebugConsoleUI();
        else EnableDebugConsoleUI(includeStacktrace);
    }

    public static void EnableDebugConsoleUI(bool includeStacktrace)
    {
        // Must be set before the canvas is activated, because OnEnable returns early while it is
        // false and would neither load nor subscribe.
        IsEnabled = true;
        if (!instance)
        {
            instance = Create();
            // Taken only when the console is created; a later call with another value keeps the
            // first.
            instance.includeStacktrace = includeStacktrace;
        }
        instance.Object.SetActive(true);
        if (instance.AutoScroll) instance.ScrollToBottom();
    }

    public static void DisableDebugConsoleUI()
    {
        if (instance) instance.Object.SetActive(false);
        IsEnabled = false;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (!IsEnabled) return;
        scroller.SetActive(true);
        // Entries logged while the console was hidden reached Logs but not the list, so it is
        // loaded afresh.
        scroller.ReloadData();
        selectedMessageDisplay.Content = "";
        OnLog += ShowNewEntry;
        ListenToGamepad(true);
    }

    protected override void OnDisable()
    {
        // Removing a handler that was never added does nothing, so this also holds when OnEnable
        // returned early.
        OnLog -= ShowNewEntry;
        ListenToGamepad(false);
        scroller.SetActive(false);
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        OnLog -= ShowNewEntry;
        // Lets the next EnableDebugConsoleUI build a new console.
        if (instance == this) instance = null;
        base.OnDestroy();
    }

    private void ListenToGamepad(bool listens)
    {
        KrInputManager pad = KrInputManager.Instance;
        if (!pad) return;
        // Removed first in either case, so that calling this twice with true still leaves one
        // subscription and one reaction per event.
        pad.OnRightStick -= ScrollBy;
        pad.OnButtonStickRight -= SwitchAutoScroll;
        if (!listens) return;
        pad.OnRightStick += ScrollBy;
        pad.OnButtonStickRight += SwitchAutoScroll;
    }

    private void ShowNewEntry(LogEntry entry)
    {
        if (AutoScroll)
        {
            // This reloads the list as well, so the new entry needs no reload of its own.
            ScrollToBottom();
            return;
        }
        // Remembered across the reload, so that the reader's place isn't lost when a line arrives.
        float position = scroller.ScrollPosition;
        scroller.ReloadData();
        scroller.ScrollPosition = position;
    }

    private void ScrollBy(Vector2 stick)
    {
        ScrollView view = scroller.ScrollRect;
        float screen = view.UiRect.Height, hidden = view.Content!.Height - screen;
        // All lines fit on the screen: there is nothing to scroll, and the division below would
        // have no valid divisor.
        if (hidden <= 0) return;
        float screens = stick.Y * gamepadScrollSpeed * KrUIManager.Instance.ControllerScrollSpeed * Clock.UnscaledDelta;
        // VerticalPosition is a share of the hidden height, with 0 at the bottom, so a distance in
        // screens is converted. With a screen of 600 and 2400 hidden, 0.1 screens are 60 / 2400 =
        // 0.025.
        view.VerticalPosition = Math.Clamp(view.VerticalPosition + screens * screen / hidden, 0, 1);
        // Following starts again within a tenth of a screen from the bottom: for a screen of 600,
        // less than 60 away. While overrideAutoScroll is set the result is false, so scrolling
        // ends the following and the stick button brings it back.
        AutoScroll = !overrideAutoScroll && view.VerticalPosition * hidden < NearBottom * screen && initialAutoScroll;
    }

    private void SwitchAutoScroll(ButtonState state)
    {
        // Acts on release only, so one press switches once.
        if (state != ButtonState.Up) return;
        AutoScroll = !AutoScroll;
        overrideAutoScroll = true;
    }

    private void ScrollToTop() => scroller.ScrollPosition = 0;

    /// <summary>
    /// The 1 stands for the end of the list here, while in VerticalPosition the bottom is 0.
    /// </summary>
    private void ScrollToBottom() => scroller.ReloadData(1);

    /// <summary>Goes to the newest error.</summary>
    private void FocusError()
    {
        // Searches from the newest entry backwards. Without an error neither the position nor
        // AutoScroll changes.
        for (int i = Logs.Count - 1; i >= 0; i--)
        {
            if (Logs[i].type is not (LogKind.Error or LogKind.Exception)) continue;
            // Otherwise the next entry to arrive would pull the view away from the error.
            AutoScroll = false;
            // Lines have one height, so the offset from the top is a product: entry 10 at height
            // 44 starts at 440.
            scroller.ScrollPosition = i * elementHeight;
            return;
        }
    }

    public int GetNumberOfCells(KrUIRecyclingScroller scroller) => Logs.Count;

    public float GetCellViewSize(KrUIRecyclingScroller scroller, int dataIndex) => elementHeight;

    public KrUIRecyclingScrollerCellView GetCellView(KrUIRecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var cell = scroller.GetCellView("Line", MakeEntry);
        // Shading goes by the index in Logs and not by the cell, so neighbouring lines differ
        // whichever cells are reused.
        cell.SetData(Logs[dataIndex], lightSkin: dataIndex % 2 == 0);
        return cell;
    }

    public static string Colored(string message, Colors color) => $"<color={color}>{message}</color>";

    [Unused] public static string Sized(string message, int size) => $"<size={size}>{message}</size>";

    public void ShowLowEntry(LogEntry entry) => selectedMessageDisplay.Content = $"<b>{entry.message}</b>\n{entry.stackTrace}";

    private static KrDebugConsoleUI Create()
    {
        SceneObject root = KrUIRootElement.NewCanvas("KrDebugConsole", KrUILayer.Debug);
        root.KeepAcrossScenes = true;
        root.SetActive(false);
        KrDebugConsoleUI console = root.Add<KrDebugConsoleUI>();
        console.Build();
        // Comes after Build, which makes the closeButton passed here.
        ToolWindow.Put(root, console.closeButton, DisableDebugConsoleUI);
        return console;
    }

    private void Build()
    {
        elementHeight = LineHeight;
        Image back = Kit.Backdrop(Object);
        back.Color = Color.Black.WithAlpha(0.92f);
        Kit kit = Kit.On(Object);
        // buttons is cut off the page first and then divided from the right: Close, Last error,
        // Newest, Oldest. The label gets what is left of the strip.
        Area page = Kit.Page, buttons = page.CutTop(56, 16);
        closeButton = kit.Button<KrUIButton>(buttons.CutRight(200, 12), "Close", DisableDebugConsoleUI);
        focusErrorButton = kit.Button<KrUIButton>(buttons.CutRight(240, 12), "Last error", FocusError);
        downButton = kit.Button<KrUIButton>(buttons.CutRight(200, 12), "Newest", ScrollToBottom);
        upButton = kit.Button<KrUIButton>(buttons.CutRight(200, 12), "Oldest", ScrollToTop);
        autoScrollObject = kit.Label(buttons, "Follows the newest line", Lettering.Small, Palette.SoftText).Object;
        Area details = page.CutBottom(DetailsHeight, 16);
        kit.Plate(details, Palette.Ground).IsPointerTarget = false;
        selectedMessageDisplay = kit.Paragraph<KrUIText>(details.Inset(20, 16), "", Lettering.Small, Palette.Text);
        BuildList(kit, page);
    }

    private void BuildList(Kit kit, Area place)
    {
        Image view = kit.Plate(place, Color.Clear, 0, "Lines");
        view.Object.Add<ScrollView>();
        view.Object.Add<Mask>();
        scroller = view.Object.Add<KrUIRecyclingScroller>();
        // Init comes before the delegate is set, and both before the canvas is first activated,
        // when OnEnable reloads the list.
        scroller.Init();
        scroller.Delegate = this;
    }

    private KrDebugConsoleUIEntry MakeEntry(SceneObject list)
    {
        Image line = list.AddChild<Image>("Line");
        // The width is taken from the scroller when the line is made, the height is the one
        // elementHeight was set to.
        line.UiRect.Pin(new(0, 1), new(0, 1), Vector2.Zero, new(scroller.Object.UiRect.Size.X, LineHeight));
        Kit kit = Kit.In(line.Object);
        var entry = line.Object.Add<KrDebugConsoleUIEntry>();
        entry.image = line;
        Area place = kit.Area.Inset(12, 0), icon = place.CutLeft(32, 12);
        entry.iconImage = kit.Icon("x50_Icons_Info", icon.MiddleX, icon.MiddleY, 28, Palette.SoftText);
        entry.text = kit.Label<KrUIText>(place, "", Lettering.Small, Palette.Text);
        kit.Pressable<KrUIButton>(line, () => ShowLowEntry(entry.data));
        return entry;
    }
}
