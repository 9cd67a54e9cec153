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

    protected readonly Stack<KrUIQuickSelectionItem> itemPool = new(), activeItems = new();
    protected List<ItemData> currentSelectionItems = [];

    /// <summary>What a long press does.</summary>
    private KrText held;

    public virtual bool IsOpen
    {
        get;
        protected set
        {
            if (field != value) KrSoundManager.PlayUISound(value ? KrUISoundId.SLIDE_IN_SMALL : KrUISoundId.SLIDE_OUT_SMALL);
            field = value;
            Object.SetActive(value);
            if (KrUIWindowController.Instance) KrUIWindowController.Instance.overlayWindow.MakeWay(isRingOpen: false);
        }
    }

    public virtual QuickSelectionType SelectionType { get; protected set; }

    /// <summary>The list is over the world; the HUD waits behind it.</summary>
    private static void FadeHUD(bool visible)
    {
        if (KrUIHUDController.Instance) KrUIHUDController.Instance.FadeHUD(visible, instant: true);
    }

    public override void Init() => buttonOverlay.onClick += CloseSelection;

    public virtual void OpenSelection(List<ItemData> selectionItems, QuickSelectionType selectionType)
    {
        Begin(selectionType);
        currentSelectionItems = selectionItems;
        machineInfo.SetActive(selectionType == QuickSelectionType.Machine);
        RefreshSelection();
        IsOpen = true;
        FireEvent();
        int selected = Math.Max(0, selectionItems.FindIndex(static item => item.isSelected));
        if (activeItems.Count > 0) Focus(activeItems.ElementAt(activeItems.Count - 1 - selected));
        ListenToPad();
    }

    protected void Begin(QuickSelectionType selectionType)
    {
        FadeHUD(visible: false);
        SelectionType = selectionType;
        labelTitle.SetLocaKey(selectionType switch
        {
            QuickSelectionType.Machine => KrText.hud_Machines, QuickSelectionType.Location => KrText.hud_Places, _ => KrText.hud_Views,
        });
        labelHold.Object.Parent!.SetActive(selectionType != QuickSelectionType.Camera);
        held = selectionType == QuickSelectionType.Machine ? KrText.storeMachine : KrText.startNavigation;
        ExplainHold(EventSystem.Device);
    }

    protected override void OnEnable() => EventSystem.DeviceChanged.Add(ExplainHold);

    protected override void OnDisable() => EventSystem.DeviceChanged.Remove(ExplainHold);

    protected void ListenToPad()
    {
        if (KrAdministration.IsConsole) KrAdministration.SetGamePaused(true);
        KrInputManager pad = KrInputManager.Instance;
        if (!pad) return;
        pad.OnButtonB -= OnControllerBackButton;
        pad.OnButtonB += OnControllerBackButton;
        pad.OnButtonBumperRight -= OnBumperRight;
        pad.OnButtonBumperRight += OnBumperRight;
        pad.OnButtonBumperLeft -= OnBumperLeft;
        pad.OnButtonBumperLeft += OnBumperLeft;
    }

    private void IgnorePad()
    {
        if (KrAdministration.IsConsole) KrAdministration.SetGamePaused(false);
        KrInputManager pad = KrInputManager.Instance;
        if (!pad) return;
        pad.OnButtonB -= OnControllerBackButton;
        pad.OnButtonBumperRight -= OnBumperRight;
        pad.OnButtonBumperLeft -= OnBumperLeft;
    }

    private static void Focus(KrUIQuickSelectionItem item) => Select(item.button.Object);

    protected static void Select(SceneObject? thing)
    {
        EventSystem? events = EventSystem.Current;
        if (events && !events.IsSelecting) events.Select(thing);
    }

    public virtual void RefreshSelection()
    {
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
        IgnorePad();
        if (!KrUIManager.ActiveWindow) Select(null); // a window that has opened meanwhile has the focus
    }

    public void OnControllerBackButton(KrInputManager.ButtonState state)
    {
        if (state == KrInputManager.ButtonState.Up && !KrUIManager.Instance.IsPadBackTaken) CloseSelection();
    }

    public virtual void OnBumperRight(KrInputManager.ButtonState state) { }

    public virtual void OnBumperLeft(KrInputManager.ButtonState state) { }

    public virtual void FireEvent()
    {
        KrUIEventArgs.KrUIEventType told = SelectionType switch
        {
            QuickSelectionType.Machine => KrUIEventArgs.KrUIEventType.VehicleSelection_Open,
            QuickSelectionType.Location => KrUIEventArgs.KrUIEventType.LocationSelection_Open,
            QuickSelectionType.Camera => KrUIEventArgs.KrUIEventType.CameraSelection_Open,
            _ => KrUIEventArgs.KrUIEventType.None,
        };
        if (told != KrUIEventArgs.KrUIEventType.None) KrEvents.UIEvent.Fire(this, new(told));
    }
}
