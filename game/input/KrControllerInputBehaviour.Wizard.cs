/*
 * Turns the steps captured by the set-up wizard into a mapping. GenerateWizardMapping goes through
 * wizardInputs, finds the step for each and lets AddShown build an item, whose type depends both
 * on how the game reads the name and on what the player used. Some steps feed a second name as
 * well, and the two triggers together make the throttle. It doesn't clear inputConfigurations,
 * because the constructor calls it while that is still empty.
 */
using static Kr.KrControllerInputBehaviour.ItemConfiguration;
using static Kr.KrControllerSetupWizard;
using static Kr.KrInputManager;

namespace Kr;

// The mapping that the player makes by pressing one thing after the other.
public sealed partial class KrControllerInputBehaviour
{
    /// <summary>
    /// ShouldBe is how the game asks for the name; what the player really used is in the step and
    /// may differ. The wizard has no step for Back or for pressing the sticks, so these names get
    /// no item and read as not held.
    /// </summary>
    private static readonly (PossibleInputs Input, string Name, ScanType ShouldBe)[] wizardInputs =
    [
        (PossibleInputs.A, InputData.BUTTON_A, ScanType.Button),
        (PossibleInputs.B, InputData.BUTTON_B, ScanType.Button),
        (PossibleInputs.X, InputData.BUTTON_X, ScanType.Button),
        (PossibleInputs.Y, InputData.BUTTON_Y, ScanType.Button),
        (PossibleInputs.Start, InputData.BUTTON_START, ScanType.Button),
        (PossibleInputs.BumperRight, InputData.BUTTON_BUMPER_RIGHT, ScanType.Button),
        (PossibleInputs.BumperLeft, InputData.BUTTON_BUMPER_LEFT, ScanType.Button),
        (PossibleInputs.TriggerRight, InputData.AXIS_TRIGGER_RIGHT, ScanType.Axis),
        (PossibleInputs.TriggerLeft, InputData.AXIS_TRIGGER_LEFT, ScanType.Axis),
        (PossibleInputs.DPadHorizontal, InputData.AXIS_DPAD_HORIZONTAL, ScanType.Axis),
        (PossibleInputs.DPadVertical, InputData.AXIS_DPAD_VERTICAL, ScanType.Axis),
        (PossibleInputs.ThumbstickLeftHorizontal, InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL, ScanType.Axis),
        (PossibleInputs.ThumbstickLeftVertical, InputData.AXIS_THUMBSTICKLEFT_VERTICAL, ScanType.Axis),
        (PossibleInputs.ThumbstickRightHorizontal, InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL, ScanType.Axis),
        (PossibleInputs.ThumbstickRightVertical, InputData.AXIS_THUMBSTICKRIGHT_VERTICAL, ScanType.Axis),
    ];

    private void GenerateWizardMapping(KrControllerSetupWizard wizard)
    {
        foreach (var (input, name, shouldBe) in wizardInputs)
        {
            // The wizard creates all its steps at once, so a step that the player left out is
            // found too. It gets an item with KeyCode.None or axis -1.
            if (!wizard.Items.TryGetValue(input, out SetupItem? shown)) continue;
            AddShown(name, GetInputType(shown.type, shouldBe), shown);
            // The second name is read as an axis whatever was pressed: a D-pad captured as a
            // button becomes ButtonAsAxis under both names.
            if (SecondName(input) is { } second) AddShown(second, AxisType(shown), shown);
        }
        if (wizard.Items.TryGetValue(PossibleInputs.TriggerLeft, out SetupItem? left)
            && wizard.Items.TryGetValue(PossibleInputs.TriggerRight, out SetupItem? right)) AddThrottle(left, right);
    }

    /// <summary>The second axis that the same thing on the gamepad moves.</summary>
    private static string? SecondName(PossibleInputs input) => input switch
    {
        PossibleInputs.DPadHorizontal => InputData.AXIS_DPAD_HORIZONTAL_ADDITIONAL,
        PossibleInputs.DPadVertical => InputData.AXIS_DPAD_VERTICAL_ADDITIONAL,
        PossibleInputs.ThumbstickLeftHorizontal => InputData.AXIS_STEER,
        _ => null,
    };

    private void AddThrottle(SetupItem left, SetupItem right)
    {
        // One item can't mix a button and an axis. The throttle then gets no item and reads as 0,
        // while the two triggers keep theirs, which were added before.
        if (left.type != right.type)
        {
            Log.Error("InputType of Triggers differ, this is not supported...");
            return;
        }
        // The left axis comes first and inverted, the right one second, in the same order as 8 and
        // 9 in GenerateXBoxMapping. With buttons, the right key is the positive one and the left
        // key the negative one.
        if (AxisType(right) == InputType.Axis) AddAxis(InputData.AXIS_THROTTLE, left.Axis, invert: true, second: right.Axis);
        else
            Add(new() { name = InputData.AXIS_THROTTLE, type = InputType.ButtonAsAxis, positive = right.keyCode, negative = left.keyCode });
    }

    private static InputType AxisType(SetupItem shown) => shown.type == ScanType.Axis ? InputType.Axis : InputType.ButtonAsAxis;

    /// <summary>
    /// Joins what was captured with what the game expects. A button pressed for a trigger gives
    /// ButtonAsAxis, an axis moved for A gives AxisAsButton, and a match gives the plain type.
    /// </summary>
    private static InputType GetInputType(ScanType wizardType, ScanType shouldBe)
    {
        if (shouldBe == ScanType.Axis) return wizardType == ScanType.Axis ? InputType.Axis : InputType.ButtonAsAxis;
        return wizardType == ScanType.Button ? InputType.Button : InputType.AxisAsButton;
    }

    private void AddShown(string name, InputType type, SetupItem shown)
    {
        // Steering and the D-pad are not turned round, just as in the built-in mappings.
        bool isUpsideDown = name is InputData.AXIS_THUMBSTICKLEFT_VERTICAL or InputData.AXIS_THUMBSTICKRIGHT_VERTICAL;
        var item = new ItemConfiguration { name = name, type = type, config = ConfigData.Default with { invert = isUpsideDown } };
        // AxisAsButton listens to an axis too, so it needs pad and axis number instead of a key
        // code. If several axes were captured, the first one counts.
        if (type is InputType.Axis or InputType.AxisAsButton)
        {
            item.joystickNum = FirstPad;
            item.joystickAxis = shown.Axis;
        }
        else item.positive = shown.keyCode;
        Add(item);
    }
}
