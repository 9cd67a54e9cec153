using static Kr.KrInputManager;

namespace Kr;

/// <summary>
/// Answers the logical names from keys. Keys count by their place on the board, so that every layout steers with the same fingers.
/// </summary>
public sealed partial class KrKeyboardInputBehaviour : KrInputBehaviour
{
    public const float VALUE_NEUTRAL = 0, VALUE_POSITIVE = 1, VALUE_NEGATIVE = -1;

    /// <summary>While it is held, the keys that steer turn the view.</summary>
    public const KeyCode KeyTurnView = KeyCode.B;

    /// <summary>All keys that drive and work. Whatever shows or tells them asks <see cref="KeysOf"/>.</summary>
    private static readonly OrderedDictionary<string, (KeyCode Positive, KeyCode Negative)> keys = new()
    {
        [InputData.AXIS_THROTTLE] = (KeyCode.W, KeyCode.S),
        [InputData.AXIS_THUMBSTICKLEFT_VERTICAL] = (KeyCode.W, KeyCode.S),
        [InputData.AXIS_STEER] = (KeyCode.D, KeyCode.A),
        [InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL] = (KeyCode.D, KeyCode.A),
        [InputData.AXIS_THUMBSTICKRIGHT_VERTICAL] = (KeyCode.UpArrow, KeyCode.DownArrow),
        [InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL] = (KeyCode.RightArrow, KeyCode.LeftArrow),
        [InputData.AXIS_DPAD_VERTICAL_ADDITIONAL] = (KeyCode.Keypad8, KeyCode.Keypad5),
        [InputData.AXIS_DPAD_HORIZONTAL_ADDITIONAL] = (KeyCode.Keypad6, KeyCode.Keypad4),
        [InputData.AXIS_DPAD_VERTICAL] = (KeyCode.R, KeyCode.F),
        [InputData.AXIS_DPAD_HORIZONTAL] = (KeyCode.E, KeyCode.Q),
        [InputData.BUTTON_BUMPER_LEFT] = (KeyCode.Y, KeyCode.None),
        [InputData.BUTTON_BUMPER_RIGHT] = (KeyCode.C, KeyCode.None),
        [InputData.AXIS_TRIGGER_LEFT] = (KeyCode.Q, KeyCode.None),
        [InputData.AXIS_TRIGGER_RIGHT] = (KeyCode.E, KeyCode.None),
        [InputData.BUTTON_A] = (InputData.SPECIAL_ACTION, KeyCode.None),
        [InputData.BUTTON_B] = (KeyTurnView, KeyCode.None),
    };

    private readonly OrderedDictionary<string, KeyboardConfiguration> inputConfigurations = [];
    private double lastUpdateTime;

    public KrKeyboardInputBehaviour()
    {
        foreach (var (name, (positive, negative)) in keys)
            inputConfigurations.Add(name, new KeyboardConfiguration(name) { positive = positive, negative = negative });

        // The key marked Y lies beside C on some boards and far away on others: there its neighbour does the same.
        inputConfigurations[InputData.BUTTON_BUMPER_LEFT].positiveAlt = KeyCode.Z;
    }

    /// <summary>The keys that push an axis up or to the right, and back. None for what no key moves by itself.</summary>
    public static (KeyCode Positive, KeyCode Negative) KeysOf(string name) => keys.TryGetValue(name, out var pair) ? pair : default;

    /// <summary>The keys of a stick, round from the one that pushes it up: up, left, down, right.</summary>
    public static KeyCode[] KeysOf(string vertical, string horizontal) =>
        [KeysOf(vertical).Positive, KeysOf(horizontal).Negative, KeysOf(vertical).Negative, KeysOf(horizontal).Positive];

    /// <summary>The keys of each name.</summary>
    [Unused] public IReadOnlyDictionary<string, KeyboardConfiguration> InputConfigurations => inputConfigurations;

    public override InputBehaviourType BehaviourType => InputBehaviourType.Keyboard;

    public override void UpdateModule()
    {
        float deltaTime = (float)(Clock.UnscaledNow - lastUpdateTime);
        lastUpdateTime = Clock.UnscaledNow;
        for (int i = 0; i < inputConfigurations.Count; i++) inputConfigurations.GetAt(i).Value.UpdateInput(deltaTime);
    }

    public override float GetAxis(string axisName, bool swapDirection = false)
    {
        float value = axisName switch
        {
            InputData.AXIS_THROTTLE or InputData.AXIS_TRACK_LEFT or InputData.AXIS_TRACK_RIGHT when KrKeys.IsHeld(KeyTurnView) =>
                VALUE_NEUTRAL,
            InputData.AXIS_TRACK_LEFT => Track(turn: 1),
            InputData.AXIS_TRACK_RIGHT => Track(turn: -1),
            _ => inputConfigurations.TryGetValue(axisName, out KeyboardConfiguration? keys) ? keys.GetAxis() : VALUE_NEUTRAL,
        };
        return swapDirection ? -value : value;
    }

    /// <summary>
    /// The keys that drive a car drive tracks, too: one hand cannot hold two levers. A steering wheel takes its time to turn back; levers
    /// that are let go don't.
    /// </summary>
    private float Track(float turn)
    {
        float steer = GetButton(InputData.AXIS_STEER) ? GetAxis(InputData.AXIS_STEER) : VALUE_NEUTRAL;
        return Math.Clamp(GetAxis(InputData.AXIS_THROTTLE) + turn * steer, VALUE_NEGATIVE, VALUE_POSITIVE);
    }

    public override bool GetButton(string keycode) =>
        inputConfigurations.TryGetValue(keycode, out KeyboardConfiguration? keys) && keys.GetButton();

    public override bool GetButtonUp(string keycode) =>
        inputConfigurations.TryGetValue(keycode, out KeyboardConfiguration? keys) && keys.GetButtonUp();

    public override bool GetButtonDown(string keycode) =>
        inputConfigurations.TryGetValue(keycode, out KeyboardConfiguration? keys) && keys.GetButtonDown();

    public override bool AnyButtonDown()
    {
        for (int i = 0; i < inputConfigurations.Count; i++)
            if (inputConfigurations.GetAt(i).Value is var keys && (keys.GetButton() || keys.GetAxis() != VALUE_NEUTRAL)) return true;
        return false;
    }
}
