/*
 * Turns SDL's joystick and gamepad events into axis and button changes on numbered pads. Take
 * sorts the events; devices that SDL can map go through MoveKnown and PressKnown to a fixed
 * numbering, others keep their raw axis and button numbers. Both ways meet in Move and Press,
 * which first let the device take number 1 if the player has just acted on it, and then report
 * under its number. The numbers dictionary must stay in step with Gamepads, so connecting,
 * swapping and disconnecting change both.
 */
using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL_GamepadAxis;
using static SDL.SDL_GamepadButton;
using static SDL.SDL3;

namespace Kr.Engine;

/// <summary>
/// Brings SDL's gamepads, known and unknown ones, to the numbered pads of the game. The one that the player uses becomes number 1,
/// whichever the system counts first: a steering wheel that is plugged in, too, must not silence it.
/// </summary>
internal sealed unsafe class PadDevices : IDisposable
{
    /// <summary>
    /// The first axis number for the hats of unmapped devices, two for each hat: hat 0 has 20 and
    /// 21, hat 1 has 22 and 23.
    /// </summary>
    private const int HatAxes = 20;

    /// <summary>An axis so far from its rest is pushed by a player. Pedals rest at one end.</summary>
    private const float Pushed = 0.5f;

    /// <summary>The number of the pad in the player's hands.</summary>
    private const int First = 1;

    /// <summary>
    /// Holds only devices to which Gamepads gave a number. Their numbers change whenever TakeInHand
    /// swaps two of them.
    /// </summary>
    private readonly Dictionary<SDL_JoystickID, int> numbers = [];

    /// <summary>Axes that are pushed, each by the device to which it belongs.</summary>
    private readonly HashSet<(SDL_JoystickID, int)> pushed = [];

    public PadDevices()
    {
        // With "0" SDL reports no pad input while the game's window is in the background.
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "0"u8);
        // A failure is only logged: the game then runs without pads.
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD)) Log.Warning($"Gamepads cannot be used: {SDL_GetError()}");
    }

    public void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            // SDL raises the joystick events for mapped gamepads too, so these two cases serve
            // both sorts of device.
            case SDL_EVENT_JOYSTICK_ADDED: Connect(e.jdevice.which); break;
            case SDL_EVENT_JOYSTICK_REMOVED: Disconnect(e.jdevice.which); break;
            case SDL_EVENT_GAMEPAD_AXIS_MOTION: MoveKnown(e.gaxis); break;
            case SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EVENT_GAMEPAD_BUTTON_UP: PressKnown(e.gbutton); break;
            // A mapped gamepad sends this raw event beside its gamepad event. Without the
            // condition each movement would count twice, the second time under a raw axis number.
            case SDL_EVENT_JOYSTICK_AXIS_MOTION when !SDL_IsGamepad(e.jaxis.which):
                Move(e.jaxis.which, e.jaxis.axis, Share(e.jaxis.value), RestOf(e.jaxis));
                break;
            case SDL_EVENT_JOYSTICK_HAT_MOTION when !SDL_IsGamepad(e.jhat.which): TurnHat(e.jhat); break;
            case SDL_EVENT_JOYSTICK_BUTTON_DOWN or SDL_EVENT_JOYSTICK_BUTTON_UP when !SDL_IsGamepad(e.jbutton.which):
                Press(e.jbutton.which, e.jbutton.button, e.jbutton.down);
                break;
        }
    }

    private void Connect(SDL_JoystickID id)
    {
        // A repeated event for the same device must not claim a second number.
        if (numbers.ContainsKey(id)) return;
        bool isKnown = SDL_IsGamepad(id);
        bool isOpen = isKnown ? SDL_OpenGamepad(id) != null : SDL_OpenJoystick(id) != null;
        if (!isOpen)
        {
            Log.Warning($"A gamepad cannot be used: {SDL_GetError()}");
            return;
        }
        string name = (isKnown ? SDL_GetGamepadNameForID(id) : SDL_GetJoystickNameForID(id)) ?? "";
        int number = Gamepads.Connect(name);
        // Zero means that no number was given. The device stays out of numbers, and TakeInHand
        // leaves it alone.
        if (number == 0) return;
        numbers[id] = number;
        Log.Info($"Gamepad {number} is \"{name}\"{(isKnown ? "" : ", which the mapping database doesn't know")}.");
    }

    private void Disconnect(SDL_JoystickID id)
    {
        // The gamepad must be looked for first: SDL opens a joystick beneath each gamepad, so the
        // second lookup would find that one as well.
        if (SDL_GetGamepadFromID(id) is var pad && pad != null) SDL_CloseGamepad(pad);
        else if (SDL_GetJoystickFromID(id) is var stick && stick != null) SDL_CloseJoystick(stick);
        if (numbers.Remove(id, out int number)) Gamepads.Disconnect(number);
    }

    /// <summary>
    /// Gives 0 for a device without a number.
    /// </summary>
    private int Number(SDL_JoystickID id) => numbers.GetValueOrDefault(id);

    /// <summary>
    /// A short reaches one step further down than up: -32768 / 32767 is slightly below -1 and is
    /// cut to -1.
    /// </summary>
    private static float Share(short value) => Math.Max(-1, value / 32767f);

    /// <summary>
    /// The position in which SDL first saw the axis, or 0 if it has none. A pedal that rests at -1
    /// would otherwise seem pushed all the time.
    /// </summary>
    private static float RestOf(in SDL_JoyAxisEvent e)
    {
        short rest = 0;
        return SDL_GetJoystickAxisInitialState(SDL_GetJoystickFromID(e.which), e.axis, &rest) ? Share(rest) : 0;
    }

    /// <summary>
    /// Mapped sticks, triggers and crosses rest at 0, so only unmapped axes pass a rest.
    /// </summary>
    private void Move(SDL_JoystickID id, int axis, float value, float rest = 0)
    {
        // Only the step across the threshold counts, as Add is true just once until the axis comes
        // back. A pedal resting at -1 is pushed at -0.4, 0.6 from its rest. A stick that is merely
        // held can't snatch number 1 back from another device.
        if (MathF.Abs(value - rest) <= Pushed) pushed.Remove((id, axis));
        else if (pushed.Add((id, axis))) TakeInHand(id);
        Gamepads.MoveAxis(Number(id), axis, value);
    }

    /// <summary>
    /// Must run before the caller looks up the number, so that the input that caused the swap
    /// already arrives as pad 1.
    /// </summary>
    private void TakeInHand(SDL_JoystickID id)
    {
        int number = Number(id);
        if (number <= First) return;
        // The two devices trade places: if pad 3 is used, the holder of 1 becomes 3 and this one
        // 1. Swap then does the same in Gamepads.
        foreach (SDL_JoystickID other in numbers.Keys.ToArray()) if (numbers[other] == First) numbers[other] = number;
        numbers[id] = First;
        Gamepads.Swap(First, number);
    }

    private void MoveKnown(in SDL_GamepadAxisEvent e)
    {
        int axis = e.Axis switch
        {
            SDL_GAMEPAD_AXIS_LEFTX => 0, SDL_GAMEPAD_AXIS_LEFTY => 1, SDL_GAMEPAD_AXIS_RIGHTX => 3, SDL_GAMEPAD_AXIS_RIGHTY => 4,
            SDL_GAMEPAD_AXIS_LEFT_TRIGGER => 8, SDL_GAMEPAD_AXIS_RIGHT_TRIGGER => 9, _ => -1,
        };
        Move(e.which, axis, Share(e.value));
    }

    private void PressKnown(in SDL_GamepadButtonEvent e)
    {
        // SDL numbers the four directions in a row, so a range catches them. They are reported as
        // axes, not as buttons.
        if (e.Button is >= SDL_GAMEPAD_BUTTON_DPAD_UP and <= SDL_GAMEPAD_BUTTON_DPAD_RIGHT)
        {
            MoveCross(e.which);
            return;
        }
        int button = e.Button switch
        {
            SDL_GAMEPAD_BUTTON_SOUTH => 0, SDL_GAMEPAD_BUTTON_EAST => 1, SDL_GAMEPAD_BUTTON_WEST => 2, SDL_GAMEPAD_BUTTON_NORTH => 3,
            SDL_GAMEPAD_BUTTON_LEFT_SHOULDER => 4, SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER => 5,
            SDL_GAMEPAD_BUTTON_BACK => 6, SDL_GAMEPAD_BUTTON_START => 7,
            SDL_GAMEPAD_BUTTON_LEFT_STICK => 8, SDL_GAMEPAD_BUTTON_RIGHT_STICK => 9, SDL_GAMEPAD_BUTTON_GUIDE => 10, _ => -1,
        };
        Press(e.which, button, e.down);
    }

    /// <summary>
    /// Reads the state of all four directions instead of the event. Left and right together give 0,
    /// and letting go of one leaves the other in force. Up is +1 here, whereas the sticks keep
    /// SDL's sign, where down is positive.
    /// </summary>
    private void MoveCross(SDL_JoystickID id)
    {
        SDL_Gamepad* device = SDL_GetGamepadFromID(id);
        Move(id, 5, Held(SDL_GAMEPAD_BUTTON_DPAD_RIGHT) - Held(SDL_GAMEPAD_BUTTON_DPAD_LEFT));
        Move(id, 6, Held(SDL_GAMEPAD_BUTTON_DPAD_UP) - Held(SDL_GAMEPAD_BUTTON_DPAD_DOWN));
        int Held(SDL_GamepadButton button) => SDL_GetGamepadButton(device, button) ? 1 : 0;
    }

    private void TurnHat(in SDL_JoyHatEvent e)
    {
        int axis = HatAxes + 2 * e.hat;
        // A diagonal sets two bits, one for each axis: right and up gives 1 and 1.
        Move(e.which, axis, (e.value & SDL_HAT_RIGHT) != 0 ? 1 : (e.value & SDL_HAT_LEFT) != 0 ? -1 : 0);
        Move(e.which, axis + 1, (e.value & SDL_HAT_UP) != 0 ? 1 : (e.value & SDL_HAT_DOWN) != 0 ? -1 : 0);
    }

    /// <summary>
    /// Only pressing takes number 1; a release is reported under the number that the device has by
    /// then.
    /// </summary>
    private void Press(SDL_JoystickID id, int button, bool down)
    {
        if (down) TakeInHand(id);
        KeyCode code = Gamepads.Code(Number(id), button);
        if (down) Buttons.Press(code);
        else Buttons.Release(code);
    }

    public void Dispose()
    {
        // The devices are closed while SDL's subsystem still runs. The keys are copied because
        // Disconnect removes entries.
        foreach (SDL_JoystickID id in numbers.Keys.ToArray()) Disconnect(id);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
    }
}
