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

    private readonly OrderedDictionary<string, KeyboardConfiguration> inputConfigurations = [];
    private double lastUpdateTime;

    public KrKeyboardInputBehaviour()
    {
        Add(InputData.AXIS_THROTTLE, KeyCode.W, KeyCode.S);
        Add(InputData.AXIS_THUMBSTICKLEFT_VERTICAL, KeyCode.W, KeyCode.S);
        Add(InputData.AXIS_STEER, KeyCode.D, KeyCode.A);
        Add(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL, KeyCode.D, KeyCode.A);
        Add(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL, KeyCode.UpArrow, KeyCode.DownArrow);
        Add(InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL, KeyCode.RightArrow, KeyCode.LeftArrow);
        Add(InputData.AXIS_DPAD_VERTICAL_ADDITIONAL, KeyCode.Keypad8, KeyCode.Keypad5);
        Add(InputData.AXIS_DPAD_HORIZONTAL_ADDITIONAL, KeyCode.Keypad6, KeyCode.Keypad4);
        Add(InputData.AXIS_DPAD_VERTICAL, KeyCode.R, KeyCode.F);
        Add(InputData.AXIS_DPAD_HORIZONTAL, KeyCode.E, KeyCode.Q);
        Add(InputData.BUTTON_BUMPER_LEFT, KeyCode.Y);
        Add(InputData.BUTTON_BUMPER_RIGHT, KeyCode.C);
        Add(InputData.AXIS_TRIGGER_LEFT, KeyCode.Q);
        Add(InputData.AXIS_TRIGGER_RIGHT, KeyCode.E);
        Add(InputData.BUTTON_A, KeyCode.Space);
        Add(InputData.BUTTON_B, KeyTurnView);

        // The key marked Y lies beside C on some boards and far away on others: there its neighbour does the same.
        inputConfigurations[InputData.BUTTON_BUMPER_LEFT].positiveAlt = KeyCode.Z;
    }

    private void Add(string name, KeyCode positive, KeyCode negative = KeyCode.None) =>
        inputConfigurations.Add(name, new KeyboardConfiguration(name) { positive = positive, negative = negative });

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
