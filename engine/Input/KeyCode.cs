namespace Kr.Engine;

/// <summary>
/// Every key and button by its place on a US keyboard. The numbers are stored in settings files:
/// printable keys have their ASCII code, button n of pad p is 330 + 20 p + n.
/// </summary>
public enum KeyCode
{
    None = 0,
    Backspace = 8, Tab = 9, Clear = 12, Return = 13, Pause = 19, Escape = 27, Space = 32,
    Quote = 39, Comma = 44, Minus = 45, Period = 46, Slash = 47,
    Digit0 = 48, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    Semicolon = 59, Equals = 61, LeftBracket = 91, Backslash = 92, RightBracket = 93, BackQuote = 96,
    A = 97, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Delete = 127,
    Keypad0 = 256, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9,
    KeypadPeriod = 266, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter, KeypadEquals,
    UpArrow = 273, DownArrow, RightArrow, LeftArrow, Insert, Home, End, PageUp, PageDown,
    F1 = 282, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, F13, F14, F15,
    NumLock = 300, CapsLock, ScrollLock, RightShift, LeftShift, RightControl, LeftControl, RightAlt, LeftAlt,
    RightCommand = 309, LeftCommand, LessThan, Help = 315, Print = 316, Menu = 319,
    MouseLeft = 323, MouseRight, MouseMiddle, MouseBack, MouseForward,
    Pad1Button0 = 350, Pad1Button1, Pad1Button2, Pad1Button3, Pad1Button4, Pad1Button5, Pad1Button6, Pad1Button7, Pad1Button8, Pad1Button9,
    Pad1Button10, Pad1Button11, Pad1Button12, Pad1Button13, Pad1Button14, Pad1Button15, Pad1Button16, Pad1Button17,
    Pad1Button18, Pad1Button19,
}
