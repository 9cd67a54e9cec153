namespace Kr.UI;

// A key of the HUD that is held does what holding its button does: places, machines and mission lead to the map, the fleet's page and the
// missions.
public partial class KrUIManager
{
    private const float HeldSeconds = 0.6f;

    private static readonly KeyCode[] keysToHold = 
        [KrUIHUDController.KeyPlaces, KrUIHUDController.KeyMachines, KrUIHUDController.KeyMission];

    /// <summary>The key that is being held; none while it waits to be let go.</summary>
    private KeyCode heldKey = KeyCode.None;
    private float heldFor;

    private void LookForHeldKeys()
    {
        if (!KrKeys.IsHeld(heldKey) || KrUIWindowController.IsBlack) heldKey = KeyCode.None;
        if (Buttons.AnyWentDown && (KrAdministration.GameRunning || KrUIWindowController.IsQuickSelectionActive())) FindHeldKey();
        if (heldKey == KeyCode.None) return;
        heldFor += Clock.UnscaledDelta;
        if (heldFor < HeldSeconds) return;
        KeyCode held = heldKey;
        heldKey = KeyCode.None;
        UseHeldKey(held);
    }

    private void FindHeldKey()
    {
        foreach (KeyCode key in keysToHold)
        {
            if (!KrKeys.WentDown(key)) continue;
            heldKey = key;
            heldFor = 0;
        }
    }

    /// <summary>The key has opened its list by now. Where that was refused, it leads nowhere.</summary>
    private void UseHeldKey(KeyCode key)
    {
        KrUIQuickSelection.QuickSelectionType list = KrUIWindowController.ActiveQuickSelectionType();
        if (key == KrUIHUDController.KeyPlaces && list == KrUIQuickSelection.QuickSelectionType.Location)
            ShowMap(show: true, counterEnableHUD: true, playSound: true, fadeToBlack: false);
        else if (key == KrUIHUDController.KeyMachines && list == KrUIQuickSelection.QuickSelectionType.Machine)
        {
            KrUIWindowController.CloseQuickSelection();
            OpenCompanyMenu(KrUIMenu.MenuParams.Everything, KrUIScreen.ScreenType.Motorpool);
        }
        else if (key == KrUIHUDController.KeyMission && hudController.IsFullyActive && KrAdministration.GameRunning && !ActiveWindow)
            hudController.ShowMissionScreen();
    }
}
