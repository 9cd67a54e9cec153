namespace Kr.Engine;

/// <summary>All keys and buttons of all devices by their code. The window presses them, and so may a test.</summary>
public static class Buttons
{
    private const int Count = 512;

    private static readonly bool[] isPressed = new bool[Count]; // on the device, ahead of what the frames have seen
    private static readonly bool[] isHeld = new bool[Count];
    private static readonly List<int> down = [], up = [];
    private static readonly List<KeyCode> struck = [];
    private static int heldCount;

    public static bool IsHeld(KeyCode code) => (uint)code < Count && isHeld[(int)code];

    /// <summary>True in exactly one game frame for each press.</summary>
    public static bool WentDown(KeyCode code) => down.Contains((int)code);

    public static bool WentUp(KeyCode code) => up.Contains((int)code);

    public static bool AnyWentDown => down.Count > 0;

    public static bool AnyIsHeld => heldCount > 0;

    /// <summary>
    /// What went down in this frame, and again each repetition of a key held down, in order. For text fields and key settings.
    /// </summary>
    public static IReadOnlyList<KeyCode> Struck => struck;

    /// <summary>Pressing a button that is down already counts as the keyboard's repetition.</summary>
    public static void Press(KeyCode code)
    {
        if (code is <= KeyCode.None or >= (KeyCode)Count) return;
        isPressed[(int)code] = true;
        InputQueue.Add(new(InputKind.ButtonDown, (int)code));
    }

    public static void Release(KeyCode code)
    {
        if (code is <= KeyCode.None or >= (KeyCode)Count || !isPressed[(int)code]) return;
        isPressed[(int)code] = false;
        InputQueue.Add(new(InputKind.ButtonUp, (int)code));
    }

    /// <summary>Lets go of everything, as when the window loses the keyboard.</summary>
    public static void ReleaseAll()
    {
        for (int i = 0; i < Count; i++) Release((KeyCode)i);
    }

    internal static bool HasMouseChanged
    {
        get
        {
            foreach (int code in down) if (IsMouse(code)) return true;
            foreach (int code in up) if (IsMouse(code)) return true;
            return false;
        }
    }

    private static bool IsMouse(int code) => code is >= (int)KeyCode.MouseLeft and <= (int)KeyCode.MouseForward;

    internal static bool HasChanged(int code) => down.Contains(code) || up.Contains(code);

    internal static void Apply(int code, bool isDown)
    {
        if (isDown) struck.Add((KeyCode)code);
        if (isHeld[code] == isDown) return;
        isHeld[code] = isDown;
        heldCount += isDown ? 1 : -1;
        (isDown ? down : up).Add(code);
    }

    internal static void BeginFrame()
    {
        down.Clear();
        up.Clear();
        struck.Clear();
    }

    internal static void Reset()
    {
        BeginFrame();
        Array.Clear(isPressed);
        Array.Clear(isHeld);
        heldCount = 0;
    }
}
