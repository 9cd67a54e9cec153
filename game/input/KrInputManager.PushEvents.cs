namespace Kr;

// Tells whoever wants to know that gamepad buttons and sticks were pushed.
public partial class KrInputManager
{
    public enum ButtonState { Down = 0, Pressed = 1, Up = 2 }

    private const float NoLongPress = -1;

    /// <summary>They have their own uses: the key that lifts a boom opens no list, as the gamepad's cross does.</summary>
    private const InputBehaviourType keys = InputBehaviourType.Keyboard;

    /// <summary>A stick pushed less counts as left alone.</summary>
    public float thumbStickDeadZone = 0.2f;

    /// <summary>A stick pushed this far takes one step.</summary>
    public float axisTriggerThreshold = 0.85f;

    /// <summary>Seconds for which a button must be held for a long press.</summary>
    public float longPressTime = 1.8f;

    // Left stick and D-pad, x and y each.
    private readonly float[] lastAxisValues = new float[4];

    // When the long presses of A, B, X and Y are due.
    private readonly double[] longpressExecuteTimes = [NoLongPress, NoLongPress, NoLongPress, NoLongPress];

    public event Action<ButtonState>? OnButtonA, OnButtonB, OnButtonX, OnButtonY, OnButtonStart, OnButtonBack,
        OnButtonBumperLeft, OnButtonBumperRight, OnButtonStickLeft, OnButtonStickRight;

    /// <summary>Held for <see cref="longPressTime"/>; once for each press.</summary>
    public event Action? OnButtonALongpress, OnButtonBLongpress, OnButtonXLongpress, OnButtonYLongpress;

    /// <summary>In each frame in which the stick is pushed.</summary>
    public event Action<Vector2>? OnLeftStick, OnRightStick;

    public event Action<float>? OnThrottle;

    /// <summary>One step, -1 or 1, each time the stick or the D-pad is pushed.</summary>
    public event Action<int>? OnLeftStickXTrigger, OnLeftStickYTrigger, OnDpadXTrigger, OnDpadYTrigger;

    /// <summary>How much of a long press of A has passed, 0 to 1.</summary>
    public float LongPressStateButtonA() => longpressExecuteTimes[0] == NoLongPress ? 0
        : 1 - (float)(longpressExecuteTimes[0] - Clock.UnscaledNow) / longPressTime;

    private void RaisePushEvents()
    {
        if (IsControllerActive && !BlockNativeInputs)
        {
            RaiseWithLongPress(InputData.BUTTON_A, 0, OnButtonA);
            RaiseWithLongPress(InputData.BUTTON_B, 1, OnButtonB);
            RaiseWithLongPress(InputData.BUTTON_X, 2, OnButtonX);
            RaiseWithLongPress(InputData.BUTTON_Y, 3, OnButtonY);
            Raise(InputData.BUTTON_START, OnButtonStart);
            Raise(InputData.BUTTON_BACK, OnButtonBack);
            Raise(InputData.BUTTON_BUMPER_LEFT, OnButtonBumperLeft);
            Raise(InputData.BUTTON_BUMPER_RIGHT, OnButtonBumperRight);
            Raise(InputData.BUTTON_THUMBSTICKLEFT, OnButtonStickLeft);
            Raise(InputData.BUTTON_THUMBSTICKRIGHT, OnButtonStickRight);
            RaiseStick(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL, InputData.AXIS_THUMBSTICKLEFT_VERTICAL, OnLeftStick);
            RaiseStick(InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL, InputData.AXIS_THUMBSTICKRIGHT_VERTICAL, OnRightStick);
            RaiseStep(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL, 0, OnLeftStickXTrigger);
            RaiseStep(InputData.AXIS_THUMBSTICKLEFT_VERTICAL, 1, OnLeftStickYTrigger);
            RaiseThrottle();
            RaiseStep(InputData.AXIS_DPAD_HORIZONTAL, 2, OnDpadXTrigger);
            RaiseStep(InputData.AXIS_DPAD_VERTICAL, 3, OnDpadYTrigger);
        }
        RaiseLongPress(0, OnButtonALongpress);
        RaiseLongPress(1, OnButtonBLongpress);
        RaiseLongPress(2, OnButtonXLongpress);
        RaiseLongPress(3, OnButtonYLongpress);
    }

    private static void Raise(string name, Action<ButtonState>? pushed)
    {
        if (pushed is null || !IsMeantForForeground(name)) return;
        if (Sources.GetButton(name, keys)) pushed(ButtonState.Pressed);
        if (Sources.GetButtonUp(name, keys)) pushed(ButtonState.Up);
        if (Sources.GetButtonDown(name, keys)) pushed(ButtonState.Down);
    }

    private void RaiseWithLongPress(string name, int slot, Action<ButtonState>? pushed)
    {
        Raise(name, pushed);
        if (Sources.GetButtonUp(name, keys)) longpressExecuteTimes[slot] = NoLongPress;
        // A button on the screen may go down and up in the same frame.
        else if (Sources.GetButtonDown(name, keys)) longpressExecuteTimes[slot] = Clock.UnscaledNow + longPressTime;
    }

    private void RaiseLongPress(int slot, Action? pressed)
    {
        if (pressed is null || longpressExecuteTimes[slot] == NoLongPress || Clock.UnscaledNow < longpressExecuteTimes[slot]) return;
        longpressExecuteTimes[slot] = NoLongPress;
        pressed();
    }

    private void RaiseStick(string horizontal, string vertical, Action<Vector2>? pushed)
    {
        if (pushed is null) return;
        var stick = new Vector2(PadAxis(horizontal), PadAxis(vertical));
        if (MathF.Abs(stick.X) > thumbStickDeadZone || MathF.Abs(stick.Y) > thumbStickDeadZone) pushed(stick);
    }

    private static float PadAxis(string name) => IsMeantForForeground(name) ? Sources.GetAxis(name, swapDirection: false, keys) : 0;

    private void RaiseThrottle()
    {
        if (OnThrottle is null) return;
        float throttle = PadAxis(InputData.AXIS_THROTTLE);
        if (MathF.Abs(throttle) > thumbStickDeadZone) OnThrottle(throttle);
    }

    /// <summary>After a step the axis must come back before it can take the next.</summary>
    private void RaiseStep(string axis, int slot, Action<int>? stepped)
    {
        if (stepped is null) return;
        float value = Sources.GetAxis(axis, swapDirection: false, keys), last = lastAxisValues[slot];
        lastAxisValues[slot] = value;
        if (!IsMeantForForeground(axis)) return;
        if (value > axisTriggerThreshold && last > -0.1f && last < axisTriggerThreshold) stepped(1);
        else if (value < -axisTriggerThreshold && last > -axisTriggerThreshold && last < 0.1f) stepped(-1);
    }
}
