namespace Kr;

/// <summary>A button on the screen. One that is named like a key answers to the key, too.</summary>
public sealed class KrVirtualButton(string name)
{
    private const int Never = -42;

    private int pressedFrame = Never, releasedFrame = Never;
    private bool pressed;

    public KeyCode Code { get; } = Enum.IsDefined(typeof(KeyCode), name) ? Enum.Parse<KeyCode>(name) : KeyCode.None;

    public bool GetButton => pressed || KrKeys.IsHeld(Code);

    // A frame late, so that everybody sees it in the same frame, whether they look before or after the screen's controls.
    public bool GetButtonDown => Clock.Frame == pressedFrame + 1 || KrKeys.WentDown(Code);

    public bool GetButtonUp => Clock.Frame == releasedFrame + 1 || KrKeys.WentUp(Code);

    public void Press()
    {
        if (pressed) return;
        pressed = true;
        pressedFrame = Clock.Frame;
    }

    public void Release()
    {
        if (!pressed) return;
        pressed = false;
        releasedFrame = Clock.Frame;
    }
}
