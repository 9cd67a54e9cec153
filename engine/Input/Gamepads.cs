namespace Kr.Engine;

/// <summary>
/// Gamepads by number, from 1: that is always the one in the player's hands, see <see cref="PadDevices"/>.
/// Those that the mapping database knows all have the same layout:
/// axes 0 and 1 left stick, 3 and 4 right stick (down is positive), 5 and 6 D-pad (up is positive), 8 and 9 triggers (0 to 1);
/// buttons 0 to 3 A, B, X, Y, 4 and 5 shoulders, 6 back, 7 start, 8 and 9 sticks, 10 guide. Others are numbered as they come.
/// </summary>
public static class Gamepads
{
    public const int MostPads = 8, AxisCount = 28, ButtonCount = 20;

    private static readonly string[] names = [.. Enumerable.Repeat("", MostPads)];
    private static readonly float[] axes = new float[MostPads * AxisCount];

    /// <summary>Entry 0 is pad 1; empty where none is plugged in.</summary>
    public static IReadOnlyList<string> Names => names;

    /// <summary>From -1 to 1; 0 for a pad or axis that isn't there.</summary>
    public static float Axis(int pad, int axis) => IsAxis(pad, axis) ? axes[Slot(pad, axis)] : 0;

    public static KeyCode Code(int pad, int button) =>
        pad is >= 1 and <= MostPads && button is >= 0 and < ButtonCount ? (KeyCode)(330 + 20 * pad + button) : KeyCode.None;

    /// <summary>Plugs a pad in at the first free number, or gives 0 when there are too many.</summary>
    public static int Connect(string name)
    {
        int free = Array.IndexOf(names, "");
        if (free < 0) return 0;
        names[free] = string.IsNullOrWhiteSpace(name) ? "Gamepad" : name;
        return free + 1;
    }

    public static void Disconnect(int pad)
    {
        if (pad is < 1 or > MostPads) return;
        names[pad - 1] = "";
        for (int i = 0; i < AxisCount; i++) MoveAxis(pad, i, 0);
        for (int i = 0; i < ButtonCount; i++) Buttons.Release(Code(pad, i));
    }

    /// <summary>Two pads change their numbers. What is held on either has to be pressed anew.</summary>
    public static void Swap(int pad, int other)
    {
        if (!IsAxis(pad, 0) || !IsAxis(other, 0)) return;
        (names[pad - 1], names[other - 1]) = (names[other - 1], names[pad - 1]);
        InputQueue.Add(new(InputKind.PadSwap, pad, new(other, 0)));
        for (int i = 0; i < ButtonCount; i++)
        {
            Buttons.Release(Code(pad, i));
            Buttons.Release(Code(other, i));
        }
    }

    public static void MoveAxis(int pad, int axis, float value)
    {
        if (IsAxis(pad, axis)) InputQueue.Add(new(InputKind.PadAxis, Slot(pad, axis), new(Math.Clamp(value, -1, 1), 0)));
    }

    private static bool IsAxis(int pad, int axis) => pad is >= 1 and <= MostPads && axis is >= 0 and < AxisCount;

    private static int Slot(int pad, int axis) => (pad - 1) * AxisCount + axis;

    internal static void ApplyAxis(int slot, float value) => axes[slot] = value;

    internal static void ApplySwap(int pad, int other)
    {
        for (int i = 0; i < AxisCount; i++) (axes[Slot(pad, i)], axes[Slot(other, i)]) = (axes[Slot(other, i)], axes[Slot(pad, i)]);
    }

    internal static void Reset()
    {
        Array.Clear(axes);
        Array.Fill(names, "");
    }
}
