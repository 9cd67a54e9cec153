namespace Kr.UI;

/// <summary>The gamepad buttons that have an icon.</summary>
public enum KrMenuControllerButtons
{
    LeftStick = 0,
    RightStick = 1,
    A = 2,
    B = 3,
    X = 4,
    Y = 5,
    Start = 6,
    Select = 7,
    ShoulderLeft = 8,
    ShoulderRight = 9,
    TriggerLeft = 10,
    TriggerRight = 11,
    DpadUp = 12,
    DpadDown = 13,
    DpadLeft = 14,
    DpadRight = 15,
    RightStickPressed = 16,
    LeftStickPressed = 17,
    Dpad = 18,
}
