/*
 * Shows a list of choices at the side of the screen and holds the game while it is open.
 * OpenSelection sets the kind and its texts, fills the rows, shows the sheet, focuses a row and
 * then holds the game; CloseSelection undoes this. Rows move between two stacks, itemPool and
 * activeItems, and are used again instead of being built anew. SelectionType steers title, foot,
 * rows and the event told, so Begin has to set it before anything else reads it. Build must have
 * run before any of this, as it fills the fields.
 */
using Kr.Localization;
using Kr.Sound;

namespace Kr.UI;

/// <summary>A short list to choose from while driving: machines, views or, with a tab for each region, places.</summary>
public partial class KrUIQuickSelection : KrBehaviour
{
    public enum QuickSelectionType { None = 0, Machine = 1, Location = 2, Camera = 3 }

    public ScrollView scrollView = null!;

    /// <summary>Covers the screen behind the list; a press on it closes the list.</summary>
    public KrUIButton buttonOverlay = null!;
    public KrUIMachineInfo machineInfo = null!;
    public KrUIText labelTitle = null!;

    /// <summary>Tells what a long press does.</summary>
    public KrUIText labelHold = null!;

    /// <summary>
    /// A row is in one of the two stacks at a time: AddItem moves it to activeItems, ClearItems
    /// moves it back.
    /// </summary>
    protected readonly Stack<KrUIQuickSelectionItem> itemPool = new(), activeItems = new();
    protected List<ItemData> currentSelectionItems = [];

    /// <summary>What a long press does.</summary>
    private KrText held;

    private const float Width = 640, Height = 968, Least = 240;

    /// <summary>Does by the keyboard what a long press on the selected row does.</summary>
    internal const KeyCode KeyHold = KeyCode.X;

    private Image iconHold = null!, iconSelect = null!, iconBack = null!;
    private UiRect sheet = null!, longPress = null!, padKeys = null!, list = null!;

    /// <summary>The height of the sheet without its list.</summary>
    private float frameHeight;

    public virtual bool IsOpen
    {
        get;
        protected set
        {
            // The sound plays only on a real change; the active state and the window controller
            // are set even when the value stays the same.
            if (field != value) KrSoundManager.PlayUISound(value ? KrUISoundId.SLIDE_IN_SMALL : KrUISoundId.SLIDE_OUT_SMALL);
            field = value;
            Object.SetActive(value);
            if (KrUIWindowController.Instance) KrUIWindowController.Instance.MakeWayForList(value);
        }
    }

    public virtual QuickSelectionType SelectionType { get; protected set; }

    /// <summary>The list is over the world; the HUD waits behind it.</summary>
    private static void FadeHUD(bool visible)
    {
        if (KrUIHUDController.Instance) KrUIHUDController.Instance.FadeHUD(visible, instant: true);
    }

    /// <summary>
    /// To be called once, after Build has made the button: a second call would make each press
    /// close the list twice.
    /// </summary>
    public override void Init() => buttonOverlay.onClick += CloseSelection;

    public virtual void OpenSelection(List<ItemData> selectionItems, QuickSelectionType selectionType)
    {
        Begin(selectionType);
        // The caller's own list is kept, so what he changes in it appears with the next
        // RefreshSelection.
        currentSelectionItems = selectionItems;
        machineInfo.SetActive(selectionType == QuickSelectionType.Machine);
        RefreshSelection();
        IsOpen = true;
        FireEvent();
        BeginAtChosen();
        HoldGame(true);
    }

    /// <summary>Whoever needs another machine for his job begins with that, anybody else with what he has.</summary>
    protected void BeginAtChosen()
    {
        int chosen = currentSelectionItems.FindIndex(static item => item is { isNeeded: true, isSelected: false });
        if (chosen < 0) chosen = Math.Max(0, currentSelectionItems.FindIndex(static item => item.isSelected));
        // A stack counts from the row added last, so the index is turned round: of five rows, the
        // one at index 1 is element 3. This needs one active row for each item, in the same order.
        // An empty list gets no focus.
        if (activeItems.Count > 0) Focus(activeItems.ElementAt(activeItems.Count - 1 - chosen));
    }

    protected void Begin(QuickSelectionType selectionType)
    {
        FadeHUD(visible: false);
        SelectionType = selectionType;
        labelTitle.SetLocaKey(selectionType switch
        {
            QuickSelectionType.Machine => KrText.hud_Machines,
            QuickSelectionType.Location => KrText.jumpToLocation, // a press does it, and pays
            _ => KrText.hud_Views,
        });
        labelHold.Object.Parent!.SetActive(selectionType != QuickSelectionType.Camera);
        // Views get the navigation text as well, but their row in the foot has just been hidden.
        held = selectionType == QuickSelectionType.Machine ? KrText.storeMachine : KrText.startNavigation;
        ExplainHold(EventSystem.Device);
    }

    /// <summary>
    /// Changes of device are heard only while the list is enabled. For those that came before,
    /// Begin calls ExplainHold itself.
    /// </summary>
    protected override void OnEnable() => EventSystem.DeviceChanged.Add(ExplainHold);

    protected override void OnDisable() => EventSystem.DeviceChanged.Remove(ExplainHold);

    /// <summary>Where the world goes on behind the list, the machine brakes: its pedals don't hear the player meanwhile.</summary>
    protected static void HoldGame(bool isHeld)
    {
        // Only a console has something to release here: elsewhere a call with false does nothing.
        if (KrAdministration.IsConsole) KrAdministration.SetGamePaused(isHeld);
        else if (isHeld) MachineSystem.KrMachineManager.LeavePedals();
    }

    private static void Focus(KrUIQuickSelectionItem item) => Select(item.button.Object);

    protected static void Select(SceneObject? thing)
    {
        EventSystem? events = EventSystem.Current;
        // While the event system is in the middle of selecting, the request is dropped and not
        // made up for later.
        if (events && !events.IsSelecting) events.Select(thing);
    }

    public virtual void RefreshSelection()
    {
        // Old rows go first, or a refresh of an open list would double them. The sheet is fitted
        // last because it counts the active rows.
        ClearItems();
        foreach (ItemData item in currentSelectionItems) AddItem(item);
        FitSheet();
    }

    protected void AddItem(ItemData data)
    {
        KrUIQuickSelectionItem item = itemPool.TryPop(out KrUIQuickSelectionItem? idle) ? idle : KrUIQuickSelectionItem.Build(this);
        item.SetupItem(data, SelectionType);
        item.SetActive(true);
        activeItems.Push(item);
    }

    /// <summary>Rows are kept for the next time, in their order.</summary>
    public virtual void ClearItems()
    {
        // Emptying from the end puts the first row on top of the pool. Rows A, B, C leave as C, B,
        // A, and the next list takes A, B, C again, so each keeps its position in the scroll view.
        while (activeItems.TryPop(out KrUIQuickSelectionItem? item))
        {
            item.SetActive(false);
            itemPool.Push(item);
        }
        scrollView.VerticalPosition = 1;
    }

    public virtual void CloseSelection()
    {
        ClearItems();
        SelectionType = QuickSelectionType.None;
        IsOpen = false;
        FadeHUD(visible: true);
        HoldGame(false);
        if (!KrUIManager.ActiveWindow) Select(null); // a window that has opened meanwhile has the focus
    }

    public void OnControllerBackButton(KrInputManager.ButtonState state)
    {
        if (state == KrInputManager.ButtonState.Up) CloseSelection();
    }

    public virtual void OnBumperRight(KrInputManager.ButtonState state) { }

    public virtual void OnBumperLeft(KrInputManager.ButtonState state) { }

    public virtual void FireEvent()
    {
        // Reads SelectionType, so it has to run after Begin; for None nothing is told.
        KrUIEventArgs.KrUIEventType told = SelectionType switch
        {
            QuickSelectionType.Machine => KrUIEventArgs.KrUIEventType.VehicleSelection_Open,
            QuickSelectionType.Location => KrUIEventArgs.KrUIEventType.LocationSelection_Open,
            QuickSelectionType.Camera => KrUIEventArgs.KrUIEventType.CameraSelection_Open,
            _ => KrUIEventArgs.KrUIEventType.None,
        };
        if (told != KrUIEventArgs.KrUIEventType.None) KrEvents.UIEvent.Fire(this, new(told));
    }

    internal static T Build<T>(SceneObject canvas) where T : KrUIQuickSelection, new()
    {
        SceneObject place = canvas.AddChild(typeof(T).Name);
        place.UiRect.Stretch();
        place.SetActive(false);
        return place.Add<T>(list => list.Build());
    }

    private void Build()
    {
        Image shade = Object.AddChild<Image>("Behind");
        shade.UiRect.Stretch();
        shade.Color = Color.Black.WithAlpha(0.25f);
        buttonOverlay = shade.Object.Add<KrUIButton>();
        buttonOverlay.Navigation = Navigation.None;

        Kit kit = Kit.Pinned(Object, "Sheet", new(1, 0.5f), Width, Height);
        kit.Shadow(kit.Area, 40).UiRect.Stretch();
        kit.Plate(kit.Area, Palette.Night).UiRect.Stretch();
        // Each cut makes the area smaller, so the order decides who gets what: title row and foot
        // first, then the tabs, and the list takes what is left. In the same way machineInfo takes
        // its 330 units of the title row before the title gets the rest.
        Area inside = kit.Area.Inset(28, 24), head = inside.CutTop(56, 20), foot = inside.CutBottom(40, 16);
        machineInfo = KrUIMachineInfo.Build(kit, head.CutRight(330, 16));
        labelTitle = kit.Label<KrUIText>(head, "", Lettering.Heading, Palette.Text);
        Kit hold = kit.Group(foot, "Long press");
        iconHold = hold.Icon("x64_Inputs_Hold", foot.X + 16, foot.MiddleY, 36, Color.White);
        labelHold = hold.Label<KrUIText>(foot with { X = foot.X + 44, Width = foot.Width - 44 }, "", Lettering.Small, Palette.SoftText);
        BuildPadKeys(kit, foot);
        BuildTabs(kit, ref inside);
        scrollView = kit.List(inside with { X = inside.X - 10, Width = inside.Width + 20 });
        sheet = kit.Parent.UiRect;
        longPress = hold.Parent.UiRect;
        list = scrollView.UiRect;
        frameHeight = Height - inside.Height;
        list.Pin(new(0, 1), new(0, 1), new(inside.X - 10, -inside.Y), list.Size);
        foreach (UiRect row in (ReadOnlySpan<UiRect>)[longPress, padKeys])
            row.Pin(Vector2.Zero, Vector2.Zero, new(foot.X, Height - foot.Bottom), row.Size);
    }

    /// <summary>At the right end of the foot, beside what X does.</summary>
    private void BuildPadKeys(Kit kit, Area foot)
    {
        Kit keys = kit.Group(foot, "Gamepad");
        padKeys = keys.Parent.UiRect;
        iconSelect = BuildPadKey(keys, foot with { X = foot.Right - 260, Width = 140 }, KrText.UILegend_Confirm);
        iconBack = BuildPadKey(keys, foot with { X = foot.Right - 110, Width = 110 }, KrText.UILegend_Back);
    }

    private static Image BuildPadKey(Kit kit, Area at, KrText action)
    {
        kit.Label(at with { X = at.X + 44, Width = at.Width - 44 }, action, Lettering.Small, Palette.SoftText);
        return kit.Icon("x64_Inputs_Hold", at.X + 16, at.MiddleY, 32, Color.White);
    }

    /// <summary>The mouse is held; gamepad and keyboard have a button for it.</summary>
    private void ExplainHold(UsedDevice device)
    {
        bool hasPad = device == UsedDevice.Gamepad, hasMouse = device == UsedDevice.Pointer;
        iconHold.Sprite = hasPad ? KrUIManager.GetPadIcon(KrMenuControllerButtons.X)
            : ControlIcons.SpriteOf(hasMouse ? KeyCode.MouseLeft : KeyHold);
        string action = held.Translate();
        labelHold.Content = hasMouse ? KrText.hud_Hold.Translate(action) : action;
        padKeys.Object.SetActive(hasPad);
        iconSelect.Sprite = KrUIManager.GetPadIcon(KrMenuControllerButtons.A);
        iconBack.Sprite = KrUIManager.GetPadIcon(KrMenuControllerButtons.B);
    }

    /// <summary>A short list takes a small sheet.</summary>
    private void FitSheet()
    {
        float rows = activeItems.Count * (KrUIQuickSelectionItem.Height + 8) + 12;
        // Asks for each row's own state, because OpenSelection fits the sheet while the whole list
        // is still inactive. Only when both are off, as for views without a gamepad, does the
        // sheet lose the foot and its gap; the 16 has to match the one cut in Build.
        bool hasFoot = longPress.Object.ActiveSelf || padKeys.Object.ActiveSelf;
        float frame = frameHeight - (hasFoot ? 0 : longPress.Height + 16);
        sheet.Height = Math.Clamp(frame + rows, Least, Height);
        list.Height = sheet.Height - frame;
    }

    /// <summary>
    /// A list with tabs cuts their strip off the area here. What it leaves becomes the scroll view.
    /// </summary>
    protected virtual void BuildTabs(Kit kit, ref Area inside) { }
}
