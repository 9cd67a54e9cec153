namespace Kr;

/// <summary>The keyboard as the game's controls see it: while the player types a text, its keys are letters and nothing else.</summary>
internal static class KrKeys
{
    public static bool IsHeld(KeyCode key) => key != KeyCode.None && !Keyboard.IsTyping && Buttons.IsHeld(key);

    public static bool WentDown(KeyCode key) => key != KeyCode.None && !Keyboard.IsTyping && Buttons.WentDown(key);

    public static bool WentUp(KeyCode key) => key != KeyCode.None && !Keyboard.IsTyping && Buttons.WentUp(key);
}
