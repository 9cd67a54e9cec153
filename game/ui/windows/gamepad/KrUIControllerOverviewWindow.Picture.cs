/*
 * Colours and moves the parts of the drawn gamepad, in one of two modes. While the player tries it
 * out, UpdateOverviewMode sets the parts anew in each frame from the input. During the lesson
 * ShowStep marks the part that is asked for and writes the task, and SwingStick moves a marked
 * stick from frame to frame. Both modes write the same images, so ShowStep first resets what the
 * other mode or the step before has left.
 */
using Kr.Localization;
using static Kr.KrControllerSetupWizard;
using static Kr.KrInputManager;

namespace Kr.UI;

// The drawn gamepad: what is pressed now is lit, or what is to be pressed next.
public sealed partial class KrUIControllerOverviewWindow
{
    /// <summary>How far the drawn sticks move.</summary>
    private const float thumbstickRadius = 25;

    /// <summary>
    /// PushedAxis is for lighting a part only; the lesson takes an axis only when it is pushed much
    /// further.
    /// </summary>
    private const float PushedAxis = 0.2f, SecondsForSwing = 1.4f;

    private static readonly Color unlit = KrUIHelper.COLOR_WHITE_50, restingStick = KrUIHelper.COLOR_WHITE_25,
        mainHighlightColor = KrUIHelper.COLOR_YELLOW;

    public override void OnUpdate()
    {
        if (IsWizardActive) UpdateWizardMode();
        else
        {
            UpdateOverviewMode();
            ChooseByHolding();
        }
        // Asked again, because the calls above can end the lesson or begin one within this frame.
        if (IsWizardActive) SwingStick();
    }

    private void UpdateOverviewMode()
    {
        KrInputBehaviour input = VirtualInput;
        Light(imageButtonStart, input.GetButton(InputData.BUTTON_START), mainHighlightColor);
        Light(imageButtonBack, input.GetButton(InputData.BUTTON_BACK), mainHighlightColor);
        Light(imageButtonA, input.GetButton(InputData.BUTTON_A), KrUIHelper.COLOR_GREEN);
        Light(imageButtonB, input.GetButton(InputData.BUTTON_B), KrUIHelper.COLOR_RED);
        Light(imageButtonX, input.GetButton(InputData.BUTTON_X), KrUIHelper.COLOR_BLUE);
        Light(imageButtonY, input.GetButton(InputData.BUTTON_Y), KrUIHelper.COLOR_YELLOW);
        Light(imageBumperLeft, input.GetButton(InputData.BUTTON_BUMPER_LEFT), mainHighlightColor);
        Light(imageBumperRight, input.GetButton(InputData.BUTTON_BUMPER_RIGHT), mainHighlightColor);
        Light(imageTriggerLeft, input.GetAxis(InputData.AXIS_TRIGGER_LEFT) > PushedAxis, mainHighlightColor);
        Light(imageTriggerRight, input.GetAxis(InputData.AXIS_TRIGGER_RIGHT) > PushedAxis, mainHighlightColor);
        // One axis stands for two arms of the cross, told apart by its sign. At -0.6 upwards only
        // the lower arm is lit, and between -0.2 and 0.2 neither is. A diagonal push lights two
        // arms.
        float up = input.GetAxis(InputData.AXIS_DPAD_VERTICAL), right = input.GetAxis(InputData.AXIS_DPAD_HORIZONTAL);
        Light(imageDpadUp, up > PushedAxis, mainHighlightColor);
        Light(imageDpadDown, up < -PushedAxis, mainHighlightColor);
        Light(imageDpadRight, right > PushedAxis, mainHighlightColor);
        Light(imageDpadLeft, right < -PushedAxis, mainHighlightColor);
        MoveStick(imageThumbstickLeft, leftStickPlace, new(input.GetAxis(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL),
            input.GetAxis(InputData.AXIS_THUMBSTICKLEFT_VERTICAL)), input.GetButton(InputData.BUTTON_THUMBSTICKLEFT));
        MoveStick(imageThumbstickRight, rightStickPlace, new(input.GetAxis(InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL),
            input.GetAxis(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL)), input.GetButton(InputData.BUTTON_THUMBSTICKRIGHT));
    }

    private static void Light(Image part, bool isLit, Color color) => part.Color = isLit ? color : unlit;

    private static void MoveStick(Image stick, Vector2 rest, Vector2 push, bool isPressed)
    {
        // A push of no length has no direction, and normalizing it would give NaN as the place.
        bool isPushed = push.Length() > 0.01f;
        stick.Color = isPushed || isPressed ? mainHighlightColor : restingStick;
        // Only the direction counts: the drawn stick goes all the way however light the push.
        // (0.3, 0.4) becomes (0.6, 0.8), and so (15, 20) from rest.
        stick.UiRect.AnchoredPosition = rest + (isPushed ? Vector2.Normalize(push) * thumbstickRadius : Vector2.Zero);
    }

    /// <summary>Marks what the player is to press next, and says how.</summary>
    private void ShowStep()
    {
        foreach (Image part in AllParts) part.Color = unlit;
        // SwingStick may have left a stick halfway, and it moves only the one that is asked for.
        imageThumbstickLeft.UiRect.AnchoredPosition = leftStickPlace;
        imageThumbstickRight.UiRect.AnchoredPosition = rightStickPlace;
        // Three states follow from this: an input is asked for, the lesson is complete, or the
        // gamepad is just tried out.
        bool asks = IsWizardActive && !wizard.AllStepsFinished();
        labelStep.SetText(asks ? TaskOf(wizard.CurrentItemID) : IsWizardActive ? KrText.controller_Complete : KrText.controller_Try);
        labelCount.Content = asks ? $"{wizard.CurrentItemIndex() + 1} / {wizard.ItemCount()}" : "";
        // While an input is asked for, this line belongs to the scan, which writes there what it
        // has heard.
        if (!asks) currentInput.SetText(KrText.controller_HoldToChoose);
        // Visible while an input is asked for, and outside the lesson if a gamepad is connected. A
        // completed lesson hides it.
        currentInput.Object.SetActive(asks || !IsWizardActive && KrControllerInputBehaviour.ConnectedDeviceID.Length > 0);
        if (!asks) return;
        foreach (Image part in PartsOf(wizard.CurrentItemID)) part.Color = mainHighlightColor;
    }

    private Image[] AllParts => [imageButtonStart, imageButtonBack, imageButtonA, imageButtonB, imageButtonX, imageButtonY,
        imageDpadUp, imageDpadDown, imageDpadLeft, imageDpadRight, imageTriggerLeft, imageTriggerRight, imageBumperLeft, imageBumperRight,
        imageThumbstickLeft, imageThumbstickRight];

    /// <summary>
    /// One push tells a whole axis, so the cross is marked only at its right or upper arm. Both
    /// axes of the right stick, and any input not listed, end in the last case.
    /// </summary>
    private Image[] PartsOf(PossibleInputs input) => input switch
    {
        PossibleInputs.A => [imageButtonA],
        PossibleInputs.B => [imageButtonB],
        PossibleInputs.X => [imageButtonX],
        PossibleInputs.Y => [imageButtonY],
        PossibleInputs.Start => [imageButtonStart],
        PossibleInputs.BumperLeft => [imageBumperLeft],
        PossibleInputs.BumperRight => [imageBumperRight],
        PossibleInputs.TriggerLeft => [imageTriggerLeft],
        PossibleInputs.TriggerRight => [imageTriggerRight],
        PossibleInputs.DPadHorizontal => [imageDpadRight],
        PossibleInputs.DPadVertical => [imageDpadUp],
        PossibleInputs.ThumbstickLeftHorizontal or PossibleInputs.ThumbstickLeftVertical => [imageThumbstickLeft],
        _ => [imageThumbstickRight],
    };

    private static KrText TaskOf(PossibleInputs input) => input switch
    {
        <= PossibleInputs.BumperLeft => KrText.controller_PressButton,
        PossibleInputs.TriggerRight or PossibleInputs.TriggerLeft => KrText.controller_PullTrigger,
        PossibleInputs.DPadHorizontal => KrText.controller_CrossRight,
        PossibleInputs.DPadVertical => KrText.controller_CrossUp,
        PossibleInputs.ThumbstickLeftHorizontal or PossibleInputs.ThumbstickRightHorizontal => KrText.controller_StickRight,
        _ => KrText.controller_StickUp,
    };

    /// <summary>The marked stick shows by itself which way it is meant.</summary>
    private void SwingStick()
    {
        if (wizard.AllStepsFinished()) return;
        (Image? stick, Vector2 rest, Vector2 way) = wizard.CurrentItemID switch
        {
            PossibleInputs.ThumbstickLeftHorizontal => (imageThumbstickLeft, leftStickPlace, Vector2.UnitX),
            PossibleInputs.ThumbstickLeftVertical => (imageThumbstickLeft, leftStickPlace, Vector2.UnitY),
            PossibleInputs.ThumbstickRightHorizontal => (imageThumbstickRight, rightStickPlace, Vector2.UnitX),
            PossibleInputs.ThumbstickRightVertical => (imageThumbstickRight, rightStickPlace, Vector2.UnitY),
            _ => (null, default, default),
        };
        if (!stick) return;
        // Runs from 0 to 1 in 1.4 seconds, on the unscaled clock, so a changed speed of the game
        // does not alter it.
        float share = (float)(Clock.UnscaledNow / SecondsForSwing % 1);
        // Out in the first half, held at the end in the second, then back at once: a share of 0.25
        // gives 12.5 units, and from 0.5 on it stays at 25.
        stick.UiRect.AnchoredPosition = rest + way * (thumbstickRadius * MathF.Min(1, 2 * share));
    }
}
