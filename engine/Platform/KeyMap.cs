/*
 * Translates between SDL's scancodes, which name a key by its place on the board, and the engine's
 * KeyCode. Build fills one table, indexed by scancode, during static initialization, and nothing
 * here changes it afterwards. Code reads the table directly; NameOf searches it the other way
 * round and asks SDL what the layout has at that place.
 */
using SDL;
using static SDL.SDL_Scancode;

namespace Kr.Engine;

/// <summary>SDL's key positions as key codes.</summary>
internal static class KeyMap
{
    private static readonly KeyCode[] codes = Build();

    /// <summary>
    /// The cast to uint turns a negative position into a huge number, so one comparison refuses
    /// both ends: -1 becomes 4294967295 and gives None.
    /// </summary>
    public static KeyCode Code(SDL_Scancode position) => (uint)position < codes.Length ? codes[(int)position] : KeyCode.None;

    /// <summary>What the player's keyboard layout writes on the key.</summary>
    public static string? NameOf(KeyCode code)
    {
        // Two positions can share a code, and the search stops at the lower one: Backslash is
        // named after SDL_SCANCODE_BACKSLASH, not after SDL_SCANCODE_NONUSHASH.
        int position = Array.IndexOf(codes, code);
        // Without modifiers SDL names the unshifted key. On a German layout KeyCode.Y gives "Z",
        // since that is what the key in this place writes.
        return position < 0
            ? null
            : SDL3.SDL_GetKeyName(SDL3.SDL_GetKeyFromScancode((SDL_Scancode)position, SDL_Keymod.SDL_KMOD_NONE, false));
    }

    private static KeyCode[] Build()
    {
        // Positions that nothing below fills keep the default value of KeyCode.
        var map = new KeyCode[(int)SDL_SCANCODE_COUNT];
        for (int i = 0; i < 26; i++) map[(int)SDL_SCANCODE_A + i] = KeyCode.A + i;
        // The loops need both enums to count up without gaps. SDL puts 0 after 9, so this one
        // covers 1 to 9 and the zeros stand in others.
        for (int i = 0; i < 9; i++)
        {
            map[(int)SDL_SCANCODE_1 + i] = KeyCode.Digit1 + i;
            map[(int)SDL_SCANCODE_KP_1 + i] = KeyCode.Keypad1 + i;
        }
        for (int i = 0; i < 12; i++) map[(int)SDL_SCANCODE_F1 + i] = KeyCode.F1 + i;
        // F13 doesn't follow F12 in SDL's numbering and needs a run of its own.
        for (int i = 0; i < 3; i++) map[(int)SDL_SCANCODE_F13 + i] = KeyCode.F13 + i;
        foreach (var (position, code) in others) map[(int)position] = code;
        return map;
    }

    /// <summary>
    /// A property, not a field: static fields are set from top to bottom, so a field down here
    /// would still be null when codes calls Build.
    /// </summary>
    private static (SDL_Scancode Position, KeyCode Code)[] others =>
    [
        (SDL_SCANCODE_0, KeyCode.Digit0), (SDL_SCANCODE_KP_0, KeyCode.Keypad0),
        (SDL_SCANCODE_RETURN, KeyCode.Return), (SDL_SCANCODE_ESCAPE, KeyCode.Escape), (SDL_SCANCODE_AC_BACK, KeyCode.Escape),
        (SDL_SCANCODE_BACKSPACE, KeyCode.Backspace), (SDL_SCANCODE_TAB, KeyCode.Tab), (SDL_SCANCODE_SPACE, KeyCode.Space),
        (SDL_SCANCODE_MINUS, KeyCode.Minus), (SDL_SCANCODE_EQUALS, KeyCode.Equals),
        (SDL_SCANCODE_LEFTBRACKET, KeyCode.LeftBracket), (SDL_SCANCODE_RIGHTBRACKET, KeyCode.RightBracket),
        (SDL_SCANCODE_BACKSLASH, KeyCode.Backslash), (SDL_SCANCODE_NONUSHASH, KeyCode.Backslash),
        (SDL_SCANCODE_SEMICOLON, KeyCode.Semicolon), (SDL_SCANCODE_APOSTROPHE, KeyCode.Quote), (SDL_SCANCODE_GRAVE, KeyCode.BackQuote),
        (SDL_SCANCODE_COMMA, KeyCode.Comma), (SDL_SCANCODE_PERIOD, KeyCode.Period), (SDL_SCANCODE_SLASH, KeyCode.Slash),
        (SDL_SCANCODE_NONUSBACKSLASH, KeyCode.LessThan), (SDL_SCANCODE_CAPSLOCK, KeyCode.CapsLock),
        (SDL_SCANCODE_PRINTSCREEN, KeyCode.Print), (SDL_SCANCODE_SCROLLLOCK, KeyCode.ScrollLock), (SDL_SCANCODE_PAUSE, KeyCode.Pause),
        (SDL_SCANCODE_INSERT, KeyCode.Insert), (SDL_SCANCODE_DELETE, KeyCode.Delete), (SDL_SCANCODE_HOME, KeyCode.Home),
        (SDL_SCANCODE_END, KeyCode.End), (SDL_SCANCODE_PAGEUP, KeyCode.PageUp), (SDL_SCANCODE_PAGEDOWN, KeyCode.PageDown),
        (SDL_SCANCODE_UP, KeyCode.UpArrow), (SDL_SCANCODE_DOWN, KeyCode.DownArrow),
        (SDL_SCANCODE_LEFT, KeyCode.LeftArrow), (SDL_SCANCODE_RIGHT, KeyCode.RightArrow),
        (SDL_SCANCODE_NUMLOCKCLEAR, KeyCode.NumLock), (SDL_SCANCODE_KP_DIVIDE, KeyCode.KeypadDivide),
        (SDL_SCANCODE_KP_MULTIPLY, KeyCode.KeypadMultiply), (SDL_SCANCODE_KP_MINUS, KeyCode.KeypadMinus),
        (SDL_SCANCODE_KP_PLUS, KeyCode.KeypadPlus), (SDL_SCANCODE_KP_ENTER, KeyCode.KeypadEnter),
        (SDL_SCANCODE_KP_PERIOD, KeyCode.KeypadPeriod), (SDL_SCANCODE_KP_EQUALS, KeyCode.KeypadEquals),
        (SDL_SCANCODE_LSHIFT, KeyCode.LeftShift), (SDL_SCANCODE_RSHIFT, KeyCode.RightShift),
        (SDL_SCANCODE_LCTRL, KeyCode.LeftControl), (SDL_SCANCODE_RCTRL, KeyCode.RightControl),
        (SDL_SCANCODE_LALT, KeyCode.LeftAlt), (SDL_SCANCODE_RALT, KeyCode.RightAlt),
        (SDL_SCANCODE_LGUI, KeyCode.LeftCommand), (SDL_SCANCODE_RGUI, KeyCode.RightCommand),
        (SDL_SCANCODE_APPLICATION, KeyCode.Menu), (SDL_SCANCODE_HELP, KeyCode.Help), (SDL_SCANCODE_CLEAR, KeyCode.Clear),
    ];
}
