using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using Kr.VisualFx;
using static Kr.KrAdministration;
using static Kr.KrInputManager;
using static Kr.UI.KrUIContextMenu;

namespace Kr;

/// <summary>Menus of the player's machine, of the place where it stands, and of things nearby, by gamepad and by keyboard.</summary>
internal sealed class WorldMenus(KrInputManager input)
{
    /// <summary>The ring has so many places.</summary>
    private const int MenuPlaces = 8;

    /// <summary>A stick pushed less chooses nothing.</summary>
    private const float ChoosingDeadZone = 0.3f;

    /// <summary>Share of a long press after which it is one that was given up, and no short one any more.</summary>
    private const float NoLongerShort = 0.35f;

    /// <summary>Seconds from which the key that fills is held, and not just tapped: then the flow ends when it is let go.</summary>
    private const float HeldFor = 0.4f;

    /// <summary>The view rests on the place whose menu is open.</summary>
    private bool looksAtPlace;

    private bool isMenuByKey;

    /// <summary>A ring is opening by a key: its first entry is chosen as soon as it stands.</summary>
    private bool marksFirst;

    /// <summary>The place in the ring that the keys have reached, clockwise from the top; none at first.</summary>
    private int? reachedPlace;

    /// <summary>When the key began to fill; none while it doesn't.</summary>
    private double? fillsSince;

    public ConstructionSight Sight { get; } = new(input);

    /// <summary>
    /// The action button belongs to the machine only when it was pressed for it. A press that chooses something in a menu would let go of
    /// what hangs on a hook, and one that is held for the menu of a place would uncouple a tool.
    /// </summary>
    public bool HasAction { get; private set; }

    public static bool IsElsewhere => VehicleHallActive || MenuActive || MapActive;

    private static KrUIContextMenu? OpenMenu => KrUIWindowController.IsContextMenuOpen() ? KrUIWindowController.Instance.contextMenu : null;

    /// <summary>Whether a menu of the world is open, or still opening.</summary>
    public static bool HasMenu
    {
        get
        {
            KrUIContextMenu? menu = KrUIWindowController.Instance ? KrUIWindowController.Instance.contextMenu : null;
            return menu && !menu.IsClosed;
        }
    }

    public void Update()
    {
        if (!GameStarted || CinematicActive || ToolWindow.HoldsGame || KrUIWindowController.IsBlack) return;
        UseMenuByKeys();
        if (looksAtPlace && !HasMenu) LookAway(); // closed with the mouse
        bool a = VirtualInput.GetButtonUp(InputData.BUTTON_A), b = VirtualInput.GetButtonUp(InputData.BUTTON_B);
        bool x = VirtualInput.GetButtonUp(InputData.BUTTON_X), y = VirtualInput.GetButtonUp(InputData.BUTTON_Y);
        if (IsControllerActive && !IsElsewhere)
        {
            if (a && IsFreeOnLocation) ToggleUnloader();
            KrUIContextMenu? menu = OpenMenu;
            if (menu) UseMenu(menu, ref a, ref b, ref x);
            else if (x && !ConstructionSight.IsHighlightActive && !WindowActive)
            {
                x = false;
                if (KrMachineManager.CurrentMachine) KrMachineManager.CurrentMachine.OpenContextMenu();
            }
        }
        // It may also end by itself, and nobody could leave it without the gamepad. While a menu is open that was chosen in it, the view
        // rests there.
        if (Sight.IsOpen && !(ConstructionSight.IsHighlightActive && IsControllerActive)) { if (!HasMenu) Sight.Leave(); }
        else if (ConstructionSight.IsHighlightActive && !IsElsewhere) Sight.Update(opensMenu: a || x, leaves: b || y);
        else if (y && ConstructionSight.CanOpen) Sight.Open();
    }

    /// <summary>Lets an open menu use the released buttons. Those that it uses are set to false; the others are still to be used.</summary>
    private void UseMenu(KrUIContextMenu menu, ref bool a, ref bool b, ref bool x)
    {
        var stick = new Vector2(VirtualInput.GetAxis(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL),
            VirtualInput.GetAxis(InputData.AXIS_THUMBSTICKLEFT_VERTICAL));
        if (MathF.Abs(stick.X) < ChoosingDeadZone) stick.X = 0;
        if (MathF.Abs(stick.Y) < ChoosingDeadZone) stick.Y = 0;
        if (stick == Vector2.Zero) menu.DeselectAllButtons();
        else menu.SetButtonSelected(EntryAt(stick));

        bool hasChosen = menu.AnySelected();
        if ((a || x) && !b) menu.ExecuteSelected();
        if (a && !hasChosen) return;
        if (a || b || x) LeaveMenu();
        a = b = x = false;
    }

    /// <summary>Back to the machine.</summary>
    private void LookAway()
    {
        looksAtPlace = false;
        if (KrCameraManager.Instance) KrCameraManager.Instance.ResetCameraAction(waitForNextAction: false);
    }

    private void LeaveMenu()
    {
        LookAway();
        KrUIWindowController.CloseContextMenu();
        if (GamePaused && !MenuActive) SetGamePaused(false);
        Sight.Forget();
    }

    /// <summary>The ring's buttons count clockwise from the top.</summary>
    public static ContextMenuParam EntryAt(Vector2 stick)
    {
        float eighths = MathF.Atan2(stick.Y, stick.X) * (MenuPlaces / MathF.Tau);
        var direction = (ContextMenuDirection)((int)MathF.Round(eighths + MenuPlaces) % MenuPlaces);
        return (ContextMenuParam)(1 << (ContextMenuDirection.N - direction + MenuPlaces) % MenuPlaces);
    }

    /// <summary>The machine stands where it has something to do, and nothing is open.</summary>
    private static bool IsFreeOnLocation =>
        !OpenMenu && !WindowActive && !KrUIWindowController.IsQuickSelectionActive()
            && !GamePaused && KrMachineManager.CurrentMachineData is { } data && data.IsOnLocation();

    private static void ToggleUnloader()
    {
        KrGravelPlantUnloader? unloader = KrGravelPlantUnloader.ActiveUnloader;
        if (!unloader) return;
        bool begins = !unloader.IsUnLoading;
        unloader.Unload(begins);
        if (begins) KrUIWindowController.ShowMessageWindow(KrText.fillMachine, 1);
    }

    public void OnLongPressA()
    {
        if (!GameRunning || !IsControllerActive || !KrUIHUDController.HUDActive || !IsFreeOnLocation
            || KrGravelPlantUnloader.ActiveUnloader
            || Array.Exists(KrMachineManager.CurrentMachine!.concretePouringComponents, static outlet => outlet.IsPouring))
            return;
        OpenPlaceMenu();
    }

    /// <summary>Opens the menu of the place where the machine stands, and looks there. False where there is none.</summary>
    private bool OpenPlaceMenu()
    {
        if (!IsFreeOnLocation) return false;
        KrLocationContextMenu? menu = KrMachineManager.CurrentMachineData!.OpenCurrentLocationContextMenu();
        if (menu is not IKrContextMenu offers) return false;
        if (KrCameraManager.Instance) KrCameraManager.Instance.LookAtCameraSetActive(true, offers.Position);
        looksAtPlace = true;
        return true;
    }

    /// <summary>Called before anything uses the button: what takes it has it until it is let go.</summary>
    public void SeeWhoseActionItIs()
    {
        bool isHeldForPlace = IsControllerActive && input.LongPressStateButtonA() > NoLongerShort && IsFreeOnLocation;
        if (GamePaused || HasMenu || isHeldForPlace) HasAction = true;
        else if (!VirtualInput.GetButton(InputData.BUTTON_A) && !VirtualInput.GetButtonUp(InputData.BUTTON_A)) HasAction = false;
    }

    /// <summary>A key opens a menu, those that steer choose, Enter or Space does what was chosen.</summary>
    private void UseMenuByKeys()
    {
        if (!HasMenu) isMenuByKey = marksFirst = false;
        if (marksFirst && OpenMenu is { } opened && opened) MarkFirst(opened);
        EndFillingByKey();
        if (!Buttons.AnyWentDown) return;
        KrUIContextMenu? menu = OpenMenu;
        if (!menu)
        {
            reachedPlace = null;
            OpenMenuByKey();
        }
        else if (KrKeys.WentDown(KeyMachineMenu) || KrKeys.WentDown(KeyPlaceMenu)) LeaveMenu();
        else if (isMenuByKey) ChooseByKeys(menu);
    }

    private void EndFillingByKey()
    {
        if (fillsSince is not { } start || KrKeys.IsHeld(InputData.SPECIAL_ACTION)) return;
        fillsSince = null;
        if (Clock.UnscaledNow - start > HeldFor && KrGravelPlantUnloader.IsAnyUnloading) KrGravelPlantUnloader.StopAllUnloaders();
    }

    private void OpenMenuByKey()
    {
        bool isPlace = KrKeys.WentDown(KeyPlaceMenu), fills = KrKeys.WentDown(InputData.SPECIAL_ACTION) && !IsControllerActive;
        if (!isPlace && !fills && !KrKeys.WentDown(KeyMachineMenu)) return;
        if (HasMenu || IsElsewhere || ConstructionSight.IsHighlightActive || WindowActive) return;
        if (!GameRunning || KrUIWindowController.IsQuickSelectionActive() || !KrMachineManager.CurrentMachine) return;
        if (fills)
        {
            ToggleUnloader();
            fillsSince = KrGravelPlantUnloader.IsAnyUnloading ? Clock.UnscaledNow : null;
        }
        else if (isPlace) isMenuByKey = marksFirst = OpenPlaceMenu();
        else
        {
            KrMachineManager.CurrentMachine.OpenContextMenu();
            isMenuByKey = marksFirst = true;
        }
    }

    /// <summary>
    /// The mouse may rest on an entry already, or a hint ask for one: whoever then only confirms does as he is told. The keys still reach
    /// any other at once.
    /// </summary>
    private void MarkFirst(KrUIContextMenu menu)
    {
        marksFirst = false;
        if ((menu.Chosen ?? menu.Wanted) is { } chosen) menu.SetButtonSelected(chosen);
        for (int place = 0; place < MenuPlaces && !menu.AnySelected(); place++)
            if (menu.HasEntry(PlaceOf(place))) menu.SetButtonSelected(PlaceOf(place));
    }

    /// <summary>
    /// Two keys together choose what lies between them, and one after the other they go round the ring. What was chosen stays so when they
    /// are let go.
    /// </summary>
    private void ChooseByKeys(KrUIContextMenu menu)
    {
        if (KrKeys.WentDown(KeyCode.Return) || KrKeys.WentDown(KeyCode.KeypadEnter) || KrKeys.WentDown(KeyCode.Space))
        {
            if (!menu.AnySelected()) return;
            menu.ExecuteSelected();
            LeaveMenu();
            return;
        }
        var way = new Vector2(Pushed(KeyCode.D, KeyCode.RightArrow) - Pushed(KeyCode.A, KeyCode.LeftArrow),
            Pushed(KeyCode.W, KeyCode.UpArrow) - Pushed(KeyCode.S, KeyCode.DownArrow));
        if (way == Vector2.Zero) return;
        int goal = BitOperations.Log2((uint)EntryAt(way));
        bool isOneKey = way.X == 0 || way.Y == 0;
        reachedPlace = isOneKey && reachedPlace is { } from ? NextPlace(menu, from, goal) : goal;
        menu.SetButtonSelected(PlaceOf(reachedPlace.Value));
    }

    /// <summary>The next entry on the shorter way round to a place; what lies opposite is reached at once.</summary>
    public static int NextPlace(KrUIContextMenu menu, int from, int goal)
    {
        int clockwise = (goal - from + MenuPlaces) % MenuPlaces;
        if (clockwise == MenuPlaces / 2) return goal;
        int step = clockwise < MenuPlaces / 2 ? 1 : MenuPlaces - 1;
        while (from != goal)
        {
            from = (from + step) % MenuPlaces;
            if (menu.HasEntry(PlaceOf(from))) break;
        }
        return from;
    }

    private static ContextMenuParam PlaceOf(int place) => (ContextMenuParam)(1 << place);

    private static int Pushed(KeyCode key, KeyCode other) => KrKeys.IsHeld(key) || KrKeys.IsHeld(other) ? 1 : 0;
}
