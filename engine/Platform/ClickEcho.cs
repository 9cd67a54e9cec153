namespace Kr.Engine;

/// <summary>
/// Some window managers look at each click before they pass it on, and the game then hears of it twice. Nobody presses a button so fast.
/// </summary>
public sealed class ClickEcho
{
    /// <summary>Nanoseconds after a press within which the same button can't have been pressed again.</summary>
    private const ulong Fastest = 40_000_000;

    private ulong lastPress;
    private int lastButton;

    /// <summary>Notes a press, unless it is the echo of the one before.</summary>
    public bool Is(int button, ulong time)
    {
        if (button == lastButton && time - lastPress < Fastest) return true;
        lastButton = button;
        lastPress = time;
        return false;
    }
}
