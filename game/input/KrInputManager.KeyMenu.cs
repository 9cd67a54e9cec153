using Kr.MachineSystem;
using Kr.UI;
using static Kr.UI.KrUIContextMenu;

namespace Kr;

// The menus of the player's machine, and of the place where it stands, by the keyboard: a key opens them, those that steer choose, Enter
// or Space does what was chosen.
public partial class KrInputManager
{
    /// <summary>Opens the menu of the machine that the player drives, and closes it again.</summary>
    public const KeyCode KeyMachineMenu = KeyCode.G;

    /// <summary>The same for the place where the machine stands.</summary>
    public const KeyCode KeyPlaceMenu = KeyCode.T;

    /// <summary>The ring has so many places.</summary>
    private const int MenuPlaces = 8;

    private bool isMenuByKey;

    /// <summary>The ring of a place is opening by a key: its first entry is chosen as soon as it stands.</summary>
    private bool marksFirst;

    /// <summary>The place in the ring that the keys have reached, clockwise from the top; none at first.</summary>
    private int? reachedPlace;

    /// <summary>Seconds from which the key that fills is held, and not just tapped: then the flow ends when it is let go.</summary>
    private const float HeldFor = 0.4f;

    /// <summary>When the key began to fill; none while it doesn't.</summary>
    private double? fillsSince;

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
        if (HasMenu || IsElsewhere || IsHighlightActive || KrAdministration.WindowActive) return;
        if (!KrAdministration.GameRunning || KrUIWindowController.IsQuickSelectionActive() || !KrMachineManager.CurrentMachine) return;
        if (fills)
        {
            ToggleUnloader();
            fillsSince = KrGravelPlantUnloader.IsAnyUnloading ? Clock.UnscaledNow : null;
        }
        else if (isPlace) isMenuByKey = marksFirst = OpenPlaceMenu();
        else
        {
            KrMachineManager.CurrentMachine.OpenContextMenu();
            isMenuByKey = true;
        }
    }

    /// <summary>The keys still reach any other entry at once.</summary>
    private void MarkFirst(KrUIContextMenu menu)
    {
        marksFirst = false;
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
        int goal = BitOperations.Log2((uint)GetContextItemFromThumbstick(way));
        bool isOneKey = way.X == 0 || way.Y == 0;
        reachedPlace = isOneKey && reachedPlace is { } from ? NextPlace(menu, from, goal) : goal;
        menu.SetButtonSelected(PlaceOf(reachedPlace.Value));
    }

    /// <summary>The next entry on the shorter way round to a place; what lies opposite is reached at once.</summary>
    internal static int NextPlace(KrUIContextMenu menu, int from, int goal)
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
