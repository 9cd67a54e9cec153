namespace Kr.UI;

// The key that lists the places opens the map when it is held, as the button does.
public partial class KrUIManager
{
    private const float MapKeySeconds = 0.6f;

    /// <summary>Seconds for which the key has been held; none while it waits to be let go.</summary>
    private float? mapKeyHeld;

    private void LookForHeldMapKey()
    {
        if (!KrKeys.IsHeld(KrUIHUDController.KeyMap))
        {
            mapKeyHeld = null;
            return;
        }
        bool listsPlaces = KrUIWindowController.ActiveQuickSelectionType() == KrUIQuickSelection.QuickSelectionType.Location;
        if (KrKeys.WentDown(KrUIHUDController.KeyMap) && (KrAdministration.GameRunning || listsPlaces)) mapKeyHeld = 0;
        if (mapKeyHeld is not { } held) return;
        mapKeyHeld = held + Clock.UnscaledDelta;
        if (held < MapKeySeconds || !listsPlaces) return;
        mapKeyHeld = null;
        ShowMap(show: true, counterEnableHUD: true, playSound: true, fadeToBlack: false);
    }
}
