/*
 * Fills inputConfigurations with fixed button and axis numbers for three gamepad layouts. Each
 * Generate method empties the dictionary and then calls helpers for buttons, sticks and D-pad,
 * which all end in Add, where an item is initialised and stored under its name. AddAxis and Add
 * also serve the mapping from the wizard, so a change in them reaches both.
 */
using static Kr.KrControllerInputBehaviour.ItemConfiguration;
using static Kr.KrInputManager;

namespace Kr;

// Built-in mappings.
public sealed partial class KrControllerInputBehaviour
{
    private const int FirstPad = 1;

    /// <summary>For every gamepad that the engine knows: it numbers them all alike.</summary>
    public void GenerateXBoxMapping()
    {
        inputConfigurations.Clear();
        AddUsualButtons();
        AddAxis(InputData.AXIS_STEER, 0);
        // One item holds both trigger axes, 8 as the first and 9 as the second; the triggers get
        // the same numbers again below, each under a name of its own.
        AddAxis(InputData.AXIS_THROTTLE, 8, invert: true, second: 9);
        AddSticks(rightX: 3, rightY: 4);
        AddAxis(InputData.AXIS_TRIGGER_LEFT, 8);
        AddAxis(InputData.AXIS_TRIGGER_RIGHT, 9);
        AddDPad(vertical: 6);
    }

    [Unused]
    public void GeneratePS4Mapping()
    {
        inputConfigurations.Clear();
        AddUsualButtons();
        AddAxis(InputData.AXIS_STEER, 0);
        AddAxis(InputData.AXIS_THROTTLE, 2, invert: true, second: 7);
        AddSticks(rightX: 3, rightY: 4);
        AddAxis(InputData.AXIS_TRIGGER_LEFT, 7);
        AddAxis(InputData.AXIS_TRIGGER_RIGHT, 2, invert: true);
        AddDPad(vertical: 6);
    }

    [Unused]
    public void GenerateMFIMapping()
    {
        inputConfigurations.Clear();
        // Pressing the sticks has no entry here, unlike in AddUsualButtons, so those two names
        // read as not held.
        AddButtons((InputData.BUTTON_A, 14), (InputData.BUTTON_B, 13), (InputData.BUTTON_X, 15), (InputData.BUTTON_Y, 12),
            (InputData.BUTTON_BUMPER_RIGHT, 9), (InputData.BUTTON_BUMPER_LEFT, 8), (InputData.BUTTON_START, 0), (InputData.BUTTON_BACK, 0));
        AddAxis(InputData.AXIS_STEER, 0);
        AddAxis(InputData.AXIS_THROTTLE, 10, invert: true, second: 11);
        AddSticks(rightX: 2, rightY: 3);
        AddAxis(InputData.AXIS_TRIGGER_LEFT, 10);
        AddAxis(InputData.AXIS_TRIGGER_RIGHT, 11);
        AddDPad(vertical: 4);
    }

    private void AddUsualButtons() => AddButtons(
        (InputData.BUTTON_A, 0), (InputData.BUTTON_B, 1), (InputData.BUTTON_X, 2), (InputData.BUTTON_Y, 3),
        (InputData.BUTTON_BUMPER_RIGHT, 5), (InputData.BUTTON_BUMPER_LEFT, 4), (InputData.BUTTON_START, 7), (InputData.BUTTON_BACK, 6),
        (InputData.BUTTON_THUMBSTICKLEFT, 8), (InputData.BUTTON_THUMBSTICKRIGHT, 9));

    /// <summary>
    /// Both vertical axes are inverted and the horizontal ones are not. AddShown in the wizard
    /// keeps the same rule, so change them together. The left stick has the same axes, 0 and 1, in
    /// all layouts.
    /// </summary>
    private void AddSticks(int rightX, int rightY)
    {
        AddAxis(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL, 0);
        AddAxis(InputData.AXIS_THUMBSTICKLEFT_VERTICAL, 1, invert: true);
        AddAxis(InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL, rightX);
        AddAxis(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL, rightY, invert: true);
    }

    private void AddDPad(int vertical)
    {
        AddAxis(InputData.AXIS_DPAD_HORIZONTAL, 5);
        AddAxis(InputData.AXIS_DPAD_VERTICAL, vertical);
        AddAxis(InputData.AXIS_DPAD_HORIZONTAL_ADDITIONAL, 5);
        AddAxis(InputData.AXIS_DPAD_VERTICAL_ADDITIONAL, 6);
    }

    private void AddButtons(params ReadOnlySpan<(string Name, int Button)> buttons)
    {
        // The numbers count the buttons of one pad; Gamepads.Code joins pad and button into the
        // code that the item listens to.
        foreach (var (name, button) in buttons) Add(new() { name = name, positive = Gamepads.Code(FirstPad, button) });
    }

    /// <summary>
    /// A second of -1 means that there is no second axis. The "with" makes a changed copy, so
    /// ConfigData.Default stays as it is for the other items.
    /// </summary>
    private void AddAxis(string name, int axis, bool invert = false, int second = -1) => Add(new()
    {
        name = name, type = InputType.Axis, joystickNum = FirstPad, joystickAxis = axis, joystickAxisSecond = second,
        config = ConfigData.Default with { invert = invert },
    });

    private void Add(ItemConfiguration item)
    {
        // Init comes after the caller has filled the fields and before the item can be found by
        // name. Storing through the indexer replaces an item of the same name, so the later one
        // wins.
        item.Init();
        inputConfigurations[item.name] = item;
    }
}
