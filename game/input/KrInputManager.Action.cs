using Kr.UI;
using static Kr.KrAdministration;

namespace Kr;

// The action button belongs to the machine only when it was pressed for it. A press that chooses something in a menu would let go of what
// hangs on a hook, and one that is held for the menu of a place would uncouple a tool.
public partial class KrInputManager
{
    /// <summary>Share of a long press after which it is one that was given up, and no short one any more.</summary>
    private const float NoLongerShort = 0.35f;

    private bool isActionTaken;

    /// <summary>The player has just pressed the action button for the machine.</summary>
    public static bool ActionWentDown => IsActionFree && VirtualInput.GetButtonDown(InputData.BUTTON_A);

    /// <summary>The player has just let go of the action button, which was pressed for the machine.</summary>
    public static bool ActionWentUp => IsActionFree && VirtualInput.GetButtonUp(InputData.BUTTON_A);

    private static bool IsActionFree => !Instance || !Instance.isActionTaken;

    /// <summary>Called before anything uses the button: what takes it has it until it is let go.</summary>
    private void SeeWhoseActionItIs()
    {
        bool isHeldForPlace = IsControllerActive && LongPressStateButtonA() > NoLongerShort && IsFreeOnLocation;
        if (GamePaused || HasMenu || isHeldForPlace) isActionTaken = true;
        else if (!VirtualInput.GetButton(InputData.BUTTON_A) && !VirtualInput.GetButtonUp(InputData.BUTTON_A)) isActionTaken = false;
    }
}
