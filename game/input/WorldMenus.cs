using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using Kr.VisualFx;
using static Kr.KrAdministration;
using static Kr.KrInputManager;
using static Kr.KrKeyboardInputBehaviour;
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

    private const float SecondsToRead = 3;

    /// <summary>Whoever taps again and again is told once.</summary>
    private const int HoldMessageID = -24;

    /// <summary>The keys of both hands choose in the ring.</summary>
    private static readonly (KeyCode Positive, KeyCode Negative)[]
        keysAcross = [KeysOf(InputData.AXIS_STEER), KeysOf(InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL)],
        keysAlong = [KeysOf(InputData.AXIS_THROTTLE), KeysOf(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL)];

    /// <summary>The view rests on the place whose menu is open.</summary>
    private bool looksAtPlace;

    /// <summary>The stick is pushed, and what it points at is chosen until it comes back.</summary>
    private bool isStickChoosing;

    /// <summary>A ring is opening by a key: its first entry is chosen as soon as it stands.</summary>
    private bool marksFirst;

    /// <summary>The place in the ring that the keys have reached, clockwise from the top; none at first.</summary>
    private int? reachedPlace;

    /// <summary>The player holds A for the menu of a place, and has not yet come to it.</summary>
    private bool isHoldingForPlace;

    /// <summary>When the key began to fill; none while it doesn't.</summary>
    private double? fillsSince;

    public ConstructionSight Sight { get; } = new(input);

    private static KrUIContextMenu? OpenMenu => KrUIWindowController.IsContextMenuOpen() ? KrUIWindowController.Instance.contextMenu : null;

    public void Update()
    {
        if (!GameStarted) return;
        UseMenuByKeys();
        TakeHeldAction();
        bool a = IsReleased(InputData.BUTTON_A), b = IsReleased(InputData.BUTTON_B);
        bool x = IsReleased(InputData.BUTTON_X), y = IsReleased(InputData.BUTTON_Y);
        if (VirtualInput.GetButtonUp(InputData.BUTTON_A)) TellHowToHold(isTapped: a);
        switch (Foreground)
        {
            case KrForeground.Ring:
                if (OpenMenu is { } menu && menu) UseMenu(menu, a, b, x);
                break;
            case KrForeground.Surroundings:
                // It may end by itself, and nobody could leave it without the gamepad.
                if (ConstructionSight.IsHighlightActive && IsControllerActive) Sight.Update(opensMenu: a || x, leaves: b || y);
                else Sight.Leave();
                break;
            case KrForeground.World when ConstructionSight.IsHighlightActive:
                if (a) Take(InputData.BUTTON_A);
                Sight.Update(opensMenu: a || x, leaves: b || y);
                break;
            case KrForeground.World:
                if (a && IsControllerActive && IsFreeOnLocation) ToggleUnloader();
                if (x && KrMachineManager.CurrentMachine) KrMachineManager.CurrentMachine.OpenContextMenu();
                else if (y && ConstructionSight.CanOpen) Sight.Open();
                break;
        }
    }

    private static bool IsReleased(string button) => VirtualInput.GetButtonUp(button) && IsMeantForForeground(button);

    /// <summary>Lets an open menu use the released buttons.</summary>
    private void UseMenu(KrUIContextMenu menu, bool a, bool b, bool x)
    {
        ChooseByStick(menu);
        bool hasChosen = menu.AnySelected();
        if (a && IsControllerActive && !hasChosen && !isStickChoosing && menu.IsOpen)
            menu.ShowTooltip(KrText.ring_hold.Translate());
        if ((a || x) && !b) menu.ExecuteSelected();
        if (b || x || a && hasChosen) LeaveMenu();
    }

    /// <summary>What keys, mouse or D-pad have chosen stays so until the stick is pushed.</summary>
    private void ChooseByStick(KrUIContextMenu menu)
    {
        var stick = new Vector2(StickAxis(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL), StickAxis(InputData.AXIS_THUMBSTICKLEFT_VERTICAL));
        if (stick != Vector2.Zero) menu.SetButtonSelected(EntryAt(stick));
        else if (isStickChoosing) menu.DeselectAllButtons();
        else if (CrossPushed() is var cross && cross != Vector2.Zero) menu.SetButtonSelected(EntryAt(cross));
        isStickChoosing = stick != Vector2.Zero;
    }

    /// <summary>A boom that is still being lifted by the D-pad chooses nothing.</summary>
    private static Vector2 CrossPushed() =>
        IsMeantForForeground(InputData.AXIS_DPAD_HORIZONTAL) && IsMeantForForeground(InputData.AXIS_DPAD_VERTICAL)
            ? new(StickAxis(InputData.AXIS_DPAD_HORIZONTAL), StickAxis(InputData.AXIS_DPAD_VERTICAL)) : Vector2.Zero;

    private static float StickAxis(string axis)
    {
        float push = Sources.GetAxis(axis, swapDirection: false, without: InputBehaviourType.Keyboard);
        return MathF.Abs(push) < ChoosingDeadZone ? 0 : push;
    }

    /// <summary>Back to the machine, before anything else takes the view.</summary>
    public void GiveViewBack()
    {
        Sight.Leave();
        if (!looksAtPlace) return;
        looksAtPlace = false;
        if (KrCameraManager.Instance) KrCameraManager.Instance.ResetCameraAction(waitForNextAction: false);
    }

    private static void LeaveMenu()
    {
        KrUIWindowController.CloseContextMenu();
        if (GamePaused && !MenuActive) SetGamePaused(false);
    }

    /// <summary>The ring's buttons count clockwise from the top.</summary>
    public static ContextMenuParam EntryAt(Vector2 stick)
    {
        float eighths = MathF.Atan2(stick.Y, stick.X) * (MenuPlaces / MathF.Tau);
        var direction = (ContextMenuDirection)((int)MathF.Round(eighths + MenuPlaces) % MenuPlaces);
        return (ContextMenuParam)(1 << (ContextMenuDirection.N - direction + MenuPlaces) % MenuPlaces);
    }

    /// <summary>The machine stands where it has something to do, and nothing lies before it.</summary>
    private static bool IsFreeOnLocation =>
        Foreground == KrForeground.World && KrMachineManager.CurrentMachineData is { } data && data.IsOnLocation();

    private static void ToggleUnloader()
    {
        KrGravelPlantUnloader? unloader = KrGravelPlantUnloader.ActiveUnloader;
        if (!unloader) return;
        bool begins = !unloader.IsUnLoading;
        unloader.Unload(begins);
        if (begins) KrUIWindowController.ShowMessageWindow(KrText.fillMachine, 1);
    }

    /// <summary>Where A, held, leads to the menu of the place, and does nothing else.</summary>
    private static bool HasPlaceForAction =>
        GameRunning && IsControllerActive && KrUIHUDController.HUDActive && IsFreeOnLocation && !KrGravelPlantUnloader.ActiveUnloader
            && !Array.Exists(KrMachineManager.CurrentMachine!.concretePouringComponents, static outlet => outlet.IsPouring);

    public void OnLongPressA() { if (HasPlaceForAction) OpenPlaceMenu(); }

    /// <summary>Whoever holds A for the menu of a place, and gives that up, would let go of what hangs on the hook.</summary>
    private void TakeHeldAction()
    {
        if (input.LongPressStateButtonA() <= NoLongerShort || !HasPlaceForAction) return;
        Take(InputData.BUTTON_A);
        isHoldingForPlace = true;
    }

    /// <summary>Whoever lets go of A before the menu of the place has come would believe that it does nothing.</summary>
    private void TellHowToHold(bool isTapped)
    {
        bool isMeant = isTapped || isHoldingForPlace;
        isHoldingForPlace = false;
        if (isMeant && HasPlaceForAction && KrUIHUDController.IsPlaceMenuOffered)
            KrUIWindowController.ShowMessageWindow(KrText.ring_holdA, SecondsToRead, HoldMessageID);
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

    /// <summary>A key opens a menu, those that steer choose, Enter or Space does what was chosen.</summary>
    private void UseMenuByKeys()
    {
        if (!KrUIWindowController.IsRingOpen) marksFirst = false;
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
        else ChooseByKeys(menu);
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
        if (Foreground != KrForeground.World || ConstructionSight.IsHighlightActive || !KrMachineManager.CurrentMachine) return;
        if (fills)
        {
            ToggleUnloader();
            fillsSince = KrGravelPlantUnloader.IsAnyUnloading ? Clock.UnscaledNow : null;
        }
        else if (isPlace) marksFirst = OpenPlaceMenu();
        else
        {
            KrMachineManager.CurrentMachine.OpenContextMenu();
            marksFirst = true;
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
        var way = new Vector2(Pushed(keysAcross), Pushed(keysAlong));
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

    private static int Pushed((KeyCode Positive, KeyCode Negative)[] keys) =>
        (Array.Exists(keys, static pair => KrKeys.IsHeld(pair.Positive)) ? 1 : 0)
        - (Array.Exists(keys, static pair => KrKeys.IsHeld(pair.Negative)) ? 1 : 0);
}
