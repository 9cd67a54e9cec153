/*
 * Holds the strings that name axes and buttons, one key code, and a list of all those strings.
 * TakeAll walks through the list to mark each push as used, so a new name must be entered there by
 * hand as well, or TakeAll passes it by.
 */
namespace Kr;

public partial class KrInputManager
{
    /// <summary>The names by which all axes and buttons are asked for.</summary>
    public static class InputData
    {
        /// <summary>-1 left to 1 right.</summary>
        public const string AXIS_STEER = "SteerAxis";

        /// <summary>Positive drives, negative brakes.</summary>
        public const string AXIS_THROTTLE = "ThrottleAxis";
        /// <summary>
        /// The values number the sticks: 1 is left, 2 is right, 3 and 4 belong to the D-pad.
        /// </summary>
        public const string AXIS_THUMBSTICKLEFT_HORIZONTAL = "Stick1Horizontal";
        public const string AXIS_THUMBSTICKLEFT_VERTICAL = "Stick1Vertical";
        public const string AXIS_THUMBSTICKRIGHT_HORIZONTAL = "Stick2Horizontal";
        public const string AXIS_THUMBSTICKRIGHT_VERTICAL = "Stick2Vertical";
        public const string AXIS_DPAD_HORIZONTAL = "Stick3Horizontal";
        public const string AXIS_DPAD_VERTICAL = "Stick3Vertical";
        public const string AXIS_DPAD_HORIZONTAL_ADDITIONAL = "Stick4Horizontal";
        public const string AXIS_DPAD_VERTICAL_ADDITIONAL = "Stick4Vertical";

        /// <summary>One lever for each track; positive drives forwards.</summary>
        public const string AXIS_TRACK_LEFT = "TrackLeft";
        public const string AXIS_TRACK_RIGHT = "TrackRight";
        /// <summary>
        /// Spelling varies, with a space here and none in TrackLeft, so use the constants and don't
        /// build names from parts.
        /// </summary>
        public const string AXIS_TRIGGER_LEFT = "Trigger Left";
        public const string AXIS_TRIGGER_RIGHT = "Trigger Right";

        public const string BUTTON_A = "Button A";
        public const string BUTTON_B = "Button B";
        public const string BUTTON_X = "Button X";
        public const string BUTTON_Y = "Button Y";
        public const string BUTTON_START = "Button Start";
        public const string BUTTON_BACK = "Button Back";
        public const string BUTTON_BUMPER_LEFT = "Bumper Left";
        public const string BUTTON_BUMPER_RIGHT = "Bumper Right";
        public const string BUTTON_THUMBSTICKLEFT = "StickLeft Button";
        public const string BUTTON_THUMBSTICKRIGHT = "StickRight Button";

        /// <summary>
        /// A key code and not a name, so it isn't in the list below and TakeAll doesn't touch it.
        /// The key menu reads it to start and end filling, but confirms an entry with KeyCode.Space
        /// directly; a change here wouldn't reach that.
        /// </summary>
        public const KeyCode SPECIAL_ACTION = KeyCode.Space;

        /// <summary>
        /// Only the reference is readonly: whoever writes into the array changes it for everybody.
        /// </summary>
        internal static readonly string[] All =
        [
            AXIS_STEER, AXIS_THROTTLE, AXIS_THUMBSTICKLEFT_HORIZONTAL, AXIS_THUMBSTICKLEFT_VERTICAL, AXIS_THUMBSTICKRIGHT_HORIZONTAL,
            AXIS_THUMBSTICKRIGHT_VERTICAL, AXIS_DPAD_HORIZONTAL, AXIS_DPAD_VERTICAL, AXIS_DPAD_HORIZONTAL_ADDITIONAL,
            AXIS_DPAD_VERTICAL_ADDITIONAL, AXIS_TRACK_LEFT, AXIS_TRACK_RIGHT, AXIS_TRIGGER_LEFT, AXIS_TRIGGER_RIGHT, BUTTON_A, BUTTON_B,
            BUTTON_X, BUTTON_Y, BUTTON_START, BUTTON_BACK, BUTTON_BUMPER_LEFT, BUTTON_BUMPER_RIGHT, BUTTON_THUMBSTICKLEFT,
            BUTTON_THUMBSTICKRIGHT,
        ];
    }
}
