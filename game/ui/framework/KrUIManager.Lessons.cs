/*
 * Answers whether the interface is already in the state a lesson asks for, and if not, points at
 * the button that leads there. SetupUIEvent asks IsReached and then Point, which shows the pointer
 * at once or, while the HUD is away, keeps it in pointersToCome. A wished block of the HUD waits
 * in the same way in isHudBlockToCome. PrepareHUD listens to KrEvents.UIEvent for as long as
 * either is waiting, and carries both out when the HUD is enabled. The waiting state is static and
 * outlives a manager, so ForgetLessons has to empty it when a game is left.
 */
using Kr.Localization;
using Kr.Sound;
using EventType = Kr.Events.KrUIEventArgs.KrUIEventType;

namespace Kr.UI;

// Shows players who are learning the game which button to press, and tells whether they have already found what they are asked for.
public partial class KrUIManager
{
    /// <summary>Buttons to be shown when the HUD is back.</summary>
    private static readonly List<EventType> pointersToCome = [];

    /// <summary>
    /// Set when a validator wants the HUD blocked while there is none. Together with pointersToCome
    /// it decides whether PrepareHUD stays subscribed, so whoever resets it early must call
    /// ForgetHudIfIdle afterwards.
    /// </summary>
    private static bool isHudBlockToCome;

    /// <summary>
    /// True when the interface already is in the state that a lesson asks for. If not, the player is shown the button that leads there.
    /// </summary>
    /// <param name="eventOnly">Nothing is shown.</param>
    public static bool SetupUIEvent(EventType eventType, bool eventOnly)
    {
        // The state is asked even with eventOnly, which suppresses only the pointer and not the
        // answer.
        if (IsReached(eventType)) return true;
        if (!eventOnly) Point(eventType);
        return false;
    }

    /// <summary>Takes the pointer of a lesson away.</summary>
    public static void ClearUIEvent(EventType eventType, bool eventOnly)
    {
        // Mirrors SetupUIEvent, which shows nothing with eventOnly, so there is nothing to take
        // away.
        if (eventOnly) return;
        // The pointer may still be waiting or already be on screen, so both are handled. It must
        // leave the list before ForgetHudIfIdle, which counts what is left to decide on the
        // subscription.
        pointersToCome.Remove(eventType);
        ForgetHudIfIdle();
        ShowPointer(eventType, enable: false);
    }

    /// <summary>
    /// Reads the present state only and changes nothing. An event without an arm counts as not
    /// reached however often it is asked: MissionObjective, for example, has a pointer in
    /// ShowPointer but no state here, so SetupUIEvent points and returns false.
    /// </summary>
    private static bool IsReached(EventType eventType) => eventType switch
    {
        EventType.Map_Open => KrAdministration.MapActive,
        EventType.Map_Close => !KrAdministration.MapActive,
        EventType.CompanyMenu_Open => ActiveMenu && CompanyMenu.IsOpen,
        EventType.CompanyMenu_Close => !ActiveMenu || !CompanyMenu.IsOpen,
        EventType.HUD_Enable => KrUIHUDController.HUDActive,
        EventType.HUD_Disable => !KrUIHUDController.HUDActive,
        EventType.LocationSelection_Open => IsSelecting(KrUIQuickSelection.QuickSelectionType.Location),
        EventType.VehicleSelection_Open => IsSelecting(KrUIQuickSelection.QuickSelectionType.Machine),
        EventType.CameraSelection_Open => IsSelecting(KrUIQuickSelection.QuickSelectionType.Camera),
        EventType.CompanyMenu_Motorpool => IsShown(CompanyMenu, KrUIScreen.ScreenType.Motorpool),
        EventType.ProfileMenu_Open => IsShown(ActiveMenu, KrUIScreen.ScreenType.ProfileSelection),
        EventType.VehicleDealer_Open => IsShown(Instance.menuLocation, KrUIScreen.ScreenType.VehicleTrader),
        EventType.VehicleDealer_Close => !IsShown(Instance.menuLocation, KrUIScreen.ScreenType.VehicleTrader),
        EventType.BuildingMerchant_Open => IsShown(Instance.menuLocation, KrUIScreen.ScreenType.BuildingMerchant),
        EventType.BuildingMerchant_Close => !IsShown(Instance.menuLocation, KrUIScreen.ScreenType.BuildingMerchant),
        EventType.SteelFactory_Open => IsShown(Instance.menuLocation, KrUIScreen.ScreenType.SteelFactory),
        EventType.SteelFactory_Close => !IsShown(Instance.menuLocation, KrUIScreen.ScreenType.SteelFactory),
        EventType.VehicleHall_Open => KrAdministration.VehicleHallActive,
        EventType.VehicleHall_Close => !KrAdministration.VehicleHallActive,
        _ => false,
    };

    /// <summary>
    /// The HUD must be active too; a selection type that is still set while the HUD is away doesn't
    /// count.
    /// </summary>
    private static bool IsSelecting(KrUIQuickSelection.QuickSelectionType type) =>
        KrUIHUDController.HUDActive && KrUIWindowController.ActiveQuickSelectionType() == type;

    /// <summary>
    /// Needs some active menu, the given menu open, and the wanted screen in front within it. A
    /// missing menu or screen gives false, which makes the matching Close events count as reached.
    /// </summary>
    private static bool IsShown(KrUIMenu? menu, KrUIScreen.ScreenType screen) =>
        ActiveMenu && menu && menu.IsOpen && menu.CurrentScreen is { } shown && shown.screenType == screen;

    /// <summary>
    /// Decides between now and later. If VehicleSelection_Open is asked for while the HUD is away,
    /// it goes into pointersToCome, and its button is highlighted when HUD_Enable arrives.
    /// </summary>
    private static void Point(EventType eventType)
    {
        // The close buttons of the map and the company menu don't belong to the HUD. Waiting for
        // the HUD would hold these pointers back until the player had already closed what they
        // point at.
        bool isOutsideHud = eventType is EventType.Map_Close or EventType.CompanyMenu_Close;
        if (isOutsideHud || KrUIHUDController.HUDActive) ShowPointer(eventType, enable: true);
        else // also while a saved game is loaded
        {
            // Kept once at most, so that the single Remove in ClearUIEvent really withdraws it.
            pointersToCome.AddIfNotContained(eventType);
            AwaitHud();
        }
    }

    /// <summary>
    /// Used for both showing and clearing, so each pointer is cleared through the same button that
    /// it was shown on. Events without a case have no button to point at and pass without effect,
    /// though SetupUIEvent can still answer for them. A new pointer needs a case here, and an arm
    /// in IsReached if its state can be read.
    /// </summary>
    private static void ShowPointer(EventType eventType, bool enable)
    {
        switch (eventType)
        {
            case EventType.Map_Open: HighlightOpenMapButton(enable); break;
            case EventType.Map_Close: HighlightCloseMapButton(enable); break;
            case EventType.CompanyMenu_Open: HighlightOpenCompanyMenuButton(enable); break;
            case EventType.CompanyMenu_Close: HighlightCloseCompanyMenuButton(enable); break;
            case EventType.ProfileMenu_Open: HighlightOpenProfileMenuButton(enable); break;
            case EventType.VehicleSelection_Open: HighlightOpenMachineSelectionButton(enable); break;
            case EventType.LocationSelection_Open: HighlightOpenLocationSelectionButton(enable); break;
            case EventType.CameraSelection_Open: HighlightOpenCameraSelectionButton(enable); break;
            case EventType.CompanyMenu_Motorpool: HighlightOpenMotorPoolButton(enable); break;
            case EventType.MissionObjective: HighlightMissionObjectiveMenuButton(enable); break;
        }
    }

    /// <summary>
    /// Looks the HUD up through Instance at each use and fails without one, which is why
    /// DisableVirtualInputHighlight and UnregisterContextMenuValidator test Instance first.
    /// </summary>
    private static KrUIHUDController Hud => Instance.hudController;

    private static void HighlightOpenMapButton(bool enable)
    {
        // On a console this does nothing for either value of enable, so no clearing is missed.
        if (!KrAdministration.IsConsole) Highlight(enable, Hud.buttonOpenMap, UIEvents.Click, KrText.highlightOpenMap);
    }

    private static void HighlightCloseMapButton(bool enable) =>
        Highlight(enable, Instance.mapController.CloseButton, UIEvents.Click, KrText.highlightCloseMap);

    private static void HighlightOpenCompanyMenuButton(bool enable) =>
        Highlight(enable, Hud.ButtonCompanyMenu, UIEvents.Click, KrText.highlightOpenCompanyMenu);

    private static void HighlightCloseCompanyMenuButton(bool enable) =>
        Highlight(enable, CompanyMenu.CloseButton, UIEvents.Click, KrText.highlightCloseCompanyMenu);

    /// <summary>
    /// The gesture is a long press here, so the player is shown to hold the button instead of
    /// clicking it.
    /// </summary>
    private static void HighlightOpenProfileMenuButton(bool enable) =>
        Highlight(enable, Hud.ButtonProfileMenu, UIEvents.LongPress, KrText.highlightOpenProfileMenu);

    private static void HighlightOpenMachineSelectionButton(bool enable) =>
        Highlight(enable, Hud.ButtonMachine, UIEvents.Click, KrText.highlightOpenVehicleSelection);

    private static void HighlightOpenLocationSelectionButton(bool enable) =>
        Highlight(enable, Hud.ButtonMap, UIEvents.Click, KrText.highlightOpenLocationSelection);

    private static void HighlightOpenCameraSelectionButton(bool enable) =>
        Highlight(enable, Hud.ButtonCamera, UIEvents.Click, KrText.highlightOpenCameraSelection);

    /// <summary>
    /// Shares its button with the machine selection and differs in gesture and text: a click leads
    /// to the selection, a long press to the motor pool. As clearing compares only the button,
    /// clearing one of these pointers also removes the other.
    /// </summary>
    private static void HighlightOpenMotorPoolButton(bool enable) =>
        Highlight(enable, Hud.ButtonMachine, UIEvents.LongPress, KrText.highlightOpenMotorPool);

    private static void HighlightMissionObjectiveMenuButton(bool enable) =>
        Highlight(enable, Hud.ButtonMission, UIEvents.Click, KrText.highlightMissionObjective);

    private static void Highlight(bool enable, KrUIButton? button, UIEvents gesture, KrText text)
    {
        // A button that doesn't exist is passed over, both when showing and when clearing.
        if (!button) return;
        if (enable) HighlightElement(button, gesture, text);
        else ClearHighlightElement(button);
    }

    /// <summary>Darkens everything but a button, and tells what to do with it. The game waits for the player.</summary>
    public static void HighlightElement(KrUIButton button, UIEvents gesture, KrText text)
    {
        KrUIHighlightHelper.Instance.EnableHighlight(button, gesture);
        // The overlay is tied to the menu if one is active at this moment.
        KrUIWindowController.ShowOverlayWindow(text, belongsToMenu: KrAdministration.MenuActive);
        KrSoundManager.PlayUISound(KrUISoundId.UI_HIGHLIGHT);
    }

    /// <summary>Nothing when another button has been highlighted since, or none.</summary>
    public static void ClearHighlightElement(KrUIButton button)
    {
        // The overlay window is shared, so this test must precede the closing. If a lesson clears
        // button A after button B has been highlighted, B keeps both its highlight and its text.
        if (KrUIHighlightHelper.Instance.HighlightedButton != button) return;
        KrUIWindowController.CloseOverlayWindow();
        KrUIHighlightHelper.Instance.DisableHighlightButton(button);
    }

    /// <summary>An object of the world that a lesson is about may now decide which entries of context menus can be used.</summary>
    /// <param name="disableHUD">The HUD is seen but can't be used meanwhile.</param>
    public static void RegisterContextMenuValidator(IKrContextMenuItemValidator validator, bool disableHUD)
    {
        // Without a context menu the validator isn't registered, but the HUD is still blocked
        // below if that was asked for.
        if (Instance.windowController.contextMenu is { } menu && menu) menu.RequestEvent(validator);
        if (!disableHUD) return;
        if (KrUIHUDController.HUDActive) Hud.BlockHUD(block: true, instant: false);
        else
        {
            // The HUD isn't there to be blocked yet, so the wish is noted and PrepareHUD carries
            // it out.
            isHudBlockToCome = true;
            AwaitHud();
        }
    }

    /// <summary>
    /// Undoes RegisterContextMenuValidator. A caller that had the HUD blocked there should pass
    /// enableHUD here, as otherwise the block, or the wish for it, remains.
    /// </summary>
    public static void UnregisterContextMenuValidator(IKrContextMenuItemValidator validator, bool enableHUD)
    {
        if (!Instance) return;
        if (Instance.windowController.contextMenu is { } menu && menu) menu.ClearEvent(validator);
        if (!enableHUD) return;
        // Must be reset before ForgetHudIfIdle, which would otherwise keep the subscription, and
        // PrepareHUD could then block the HUD after the lesson has let it go.
        isHudBlockToCome = false;
        ForgetHudIfIdle();
        Hud.BlockHUD(block: false, instant: false);
    }

    private static void ForgetHudIfIdle()
    {
        // Pointers and the block share one subscription, so it may end only when neither is
        // waiting. Taking away one pointer of two leaves it in place.
        if (pointersToCome.Count == 0 && !isHudBlockToCome) KrEvents.UIEvent -= PrepareHUD;
    }

    private static void AwaitHud()
    {
        // Removing first keeps PrepareHUD subscribed once, however many pointers are waiting;
        // removing a handler that isn't there does nothing.
        KrEvents.UIEvent -= PrepareHUD;
        KrEvents.UIEvent += PrepareHUD;
    }

    private static void PrepareHUD(KrUIEventArgs args)
    {
        // Other events leave the subscription and the waiting state as they are.
        if (args.eventType != EventType.HUD_Enable) return;
        KrEvents.UIEvent -= PrepareHUD;
        if (isHudBlockToCome) Hud.BlockHUD(block: true, instant: false);
        isHudBlockToCome = false;
        // Calls ShowPointer directly and not Point, which might add to pointersToCome during the
        // loop and so make the enumeration throw. The list is emptied only after the loop.
        foreach (EventType eventType in pointersToCome) ShowPointer(eventType, enable: true);
        pointersToCome.Clear();
    }

    /// <summary>The game is left.</summary>
    private static void ForgetLessons()
    {
        // The event is static, so a subscription left here would carry over into the next game.
        KrEvents.UIEvent -= PrepareHUD;
        pointersToCome.Clear();
        isHudBlockToCome = false;
        // Takes away any highlighted button, whether or not it came from a lesson's event, along
        // with its overlay.
        if (KrUIHighlightHelper.Instance.HighlightedButton is { } button) ClearHighlightElement(button);
        // Lifts the block at once instead of gradually, and does so even if none was set. This
        // needs Instance, so it has to run while the manager still exists.
        Hud.BlockHUD(block: false, instant: true);
    }
}
