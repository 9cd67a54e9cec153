/*
 * Offers the mapping to the menus as an IArrangedPad: a direction from the left stick and the
 * D-pad, with A to submit and B to cancel. Everything is asked by logical name, so it follows
 * whichever mapping is loaded.
 */
using static Kr.KrInputManager;

namespace Kr;

public sealed partial class KrControllerInputBehaviour : IArrangedPad
{
    /// <summary>The mapping is the player's own.</summary>
    public bool IsArranged { get; private set; }

    Vector2 IArrangedPad.Direction
    {
        get
        {
            Vector2 direction = NavigationKeys.SkipsPadStick ? Vector2.Zero
                : new(GetAxis(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL), GetAxis(InputData.AXIS_THUMBSTICKLEFT_VERTICAL));
            // Stick and D-pad are added: 1 from each gives 2, as nothing is clamped here.
            if (!NavigationKeys.SkipsPadAcross) direction.X += GetAxis(InputData.AXIS_DPAD_HORIZONTAL);
            if (!NavigationKeys.SkipsPadUp) direction.Y += GetAxis(InputData.AXIS_DPAD_VERTICAL);
            return direction;
        }
    }

    bool IArrangedPad.SubmitWentDown => GetButtonDown(InputData.BUTTON_A);

    bool IArrangedPad.SubmitWentUp => GetButtonUp(InputData.BUTTON_A);

    bool IArrangedPad.CancelWentDown => GetButtonDown(InputData.BUTTON_B);

    bool IArrangedPad.CancelWentUp => GetButtonUp(InputData.BUTTON_B);
}
