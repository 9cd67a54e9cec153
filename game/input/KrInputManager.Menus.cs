using Kr.UI;

namespace Kr;

// What others ask of the menus of the world.
public partial class KrInputManager
{
    /// <summary>Ways to push a stick, from the right against the clock.</summary>
    public enum ContextMenuDirection { E = 0, NE = 1, N = 2, NW = 3, W = 4, SW = 5, S = 6, SE = 7 }

    /// <summary>Opens the menu of the machine that the player drives, and closes it again.</summary>
    public const KeyCode KeyMachineMenu = KeyCode.G;

    /// <summary>The same for the place where the machine stands.</summary>
    public const KeyCode KeyPlaceMenu = KeyCode.T;

    /// <summary>How fast the view moves from one thing nearby to the next.</summary>
    public float highlightFocusSpeed = 4;

    private readonly WorldMenus menus;
    private readonly LongPressMenus longPressMenus = new();

    public KrInputManager() => menus = new(this);

    /// <summary>The player has just pressed the action button for the machine.</summary>
    public static bool ActionWentDown => WorldInput.GetButtonDown(InputData.BUTTON_A);

    /// <summary>The player has just let go of the action button, which was pressed for the machine.</summary>
    public static bool ActionWentUp => WorldInput.GetButtonUp(InputData.BUTTON_A);

    /// <summary>What the view looks at while the player chooses among the things nearby.</summary>
    public Vector3 HighlightTargetPos => menus.Sight.Target;

    /// <summary>The ring's buttons count clockwise from the top.</summary>
    [Unused]
    public static KrUIContextMenu.ContextMenuParam GetContextItemFromThumbstick(Vector2 thumbstickValue) =>
        WorldMenus.EntryAt(thumbstickValue);

    /// <summary>False when it was not open.</summary>
    public bool LeaveConstructionSight() => menus.Sight.Leave();

    /// <summary>A ring is closing, whoever has closed it: the view goes back to the machine before anything else takes it.</summary>
    internal void OnRingClosed() => menus.GiveViewBack();
}
