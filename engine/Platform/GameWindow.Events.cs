/*
 * Carries traffic between SDL and the rest of the engine, both ways. Inwards, TakeEvents empties
 * SDL's queue and Take sends each event to the application, the keyboard, the buttons, the mouse,
 * the touches or, when no case claims it, the pads. Outwards, ApplySettings runs at the start of
 * each Draw and passes on to SDL what the game has changed in Keyboard, Mouse and Display.
 * Positions are turned on the way in from SDL's, which count down from the top, into pixels that
 * count up from the bottom.
 */
using System.Numerics;
using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL3;

namespace Kr.Engine;

public sealed unsafe partial class GameWindow
{
    private readonly ClickEcho echo = new();
    /// <summary>
    /// What SDL was last told, for ApplySettings to compare. isSynchronised starts false while
    /// Display.IsSynchronised starts true, so unless the game turns that off first, the first
    /// picture sets the swap interval.
    /// </summary>
    private bool isTyping, isCursorVisible = true, isCursorHand, isFullScreen, isSynchronised;
    private SDL_Cursor* hand;

    /// <summary>Hands what happened since the last call to the input devices and the application.</summary>
    public void TakeEvents()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e)) Take(e);
        motion.Read();
    }

    private void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EVENT_QUIT: App.Quit(); break;
            case SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EVENT_WINDOW_SAFE_AREA_CHANGED or SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                ReadSize();
                break;
            // Keys let go while another window has the focus send no event here, and would
            // otherwise stay pressed.
            case SDL_EVENT_WINDOW_FOCUS_LOST: Buttons.ReleaseAll(); break;
            // Play goes on taking events during the pause, which is how the event that ends it
            // gets through.
            case SDL_EVENT_WINDOW_MINIMIZED or SDL_EVENT_WILL_ENTER_BACKGROUND: App.SetPaused(true); break;
            case SDL_EVENT_WINDOW_RESTORED or SDL_EVENT_DID_ENTER_FOREGROUND: App.SetPaused(false); break;

            case SDL_EVENT_KEYMAP_CHANGED: Keyboard.LayoutChanged.Invoke(); break;
            // Has to stand before the general case, which would pass the key to the game. Repeats
            // are swallowed too, so holding the key switches only once.
            case SDL_EVENT_KEY_DOWN when IsFullScreenKey(e.key):
                if (!e.key.repeat) Display.FullScreenKey?.Invoke();
                break;
            case SDL_EVENT_KEY_DOWN: Buttons.Press(KeyMap.Code(e.key.scancode)); break;
            case SDL_EVENT_KEY_UP: Buttons.Release(KeyMap.Code(e.key.scancode)); break;
            case SDL_EVENT_TEXT_INPUT when e.text.GetText() is { } text: Keyboard.Type(text); break;

            case SDL_EVENT_MOUSE_MOTION: Mouse.MoveTo(FromWindow(e.motion.x, e.motion.y)); break;
            // A press that echo recognises by button and time ends here, before it moves the mouse
            // or presses anything.
            case SDL_EVENT_MOUSE_BUTTON_DOWN when echo.Is((int)e.button.Button, e.button.timestamp): break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN:
                // Moved first, so that the press finds the mouse where the click happened.
                Mouse.MoveTo(FromWindow(e.button.x, e.button.y));
                Buttons.Press(MouseCode(e.button.Button));
                break;
            case SDL_EVENT_MOUSE_BUTTON_UP: Buttons.Release(MouseCode(e.button.Button)); break;
            case SDL_EVENT_MOUSE_WHEEL:
                // Flipped wheels report both axes with the opposite sign; this turns them back.
                float turn = e.wheel.direction == SDL_MouseWheelDirection.SDL_MOUSEWHEEL_FLIPPED ? -1 : 1;
                Mouse.Scroll(new Vector2(e.wheel.x, e.wheel.y) * turn);
                break;

            case SDL_EVENT_FINGER_DOWN: Touches.Press((long)(ulong)e.tfinger.fingerID, FromShare(e.tfinger)); break;
            case SDL_EVENT_FINGER_MOTION: Touches.Move((long)(ulong)e.tfinger.fingerID, FromShare(e.tfinger)); break;
            case SDL_EVENT_FINGER_UP: Touches.Lift((long)(ulong)e.tfinger.fingerID, FromShare(e.tfinger)); break;
            case SDL_EVENT_FINGER_CANCELED: Touches.Cancel((long)(ulong)e.tfinger.fingerID); break;

            default: pads.Take(e); break;
        }
    }

    /// <summary>F11, or Alt and Enter together. The game never hears of them.</summary>
    private static bool IsFullScreenKey(in SDL_KeyboardEvent key) =>
        key.scancode == SDL_Scancode.SDL_SCANCODE_F11
        || key.scancode == SDL_Scancode.SDL_SCANCODE_RETURN && (key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0;

    /// <summary>From points below the window's upper left corner.</summary>
    private Vector2 FromWindow(float x, float y)
    {
        // With a density of 2 and a Height of 1440, the point (50, 100) becomes the pixel (100,
        // 1240).
        float density = SDL_GetWindowPixelDensity(window);
        return new(x * density, Height - y * density);
    }

    /// <summary>
    /// SDL gives fingers as shares of the window from 0 to 1: y = 0.25 at a Height of 720 becomes
    /// 540.
    /// </summary>
    private Vector2 FromShare(in SDL_TouchFingerEvent finger) => new(finger.x * Width, (1 - finger.y) * Height);

    private static KeyCode MouseCode(SDLButton button) => button switch
    {
        SDLButton.SDL_BUTTON_LEFT => KeyCode.MouseLeft,
        SDLButton.SDL_BUTTON_RIGHT => KeyCode.MouseRight,
        SDLButton.SDL_BUTTON_MIDDLE => KeyCode.MouseMiddle,
        SDLButton.SDL_BUTTON_X1 => KeyCode.MouseBack,
        SDLButton.SDL_BUTTON_X2 => KeyCode.MouseForward,
        _ => KeyCode.None,
    };

    private void ShowHand(bool shown)
    {
        // Made on first use and kept for later changes.
        if (hand == null) hand = SDL_CreateSystemCursor(SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER);
        SDL_Cursor* cursor = shown ? hand : SDL_GetDefaultCursor();
        if (cursor != null) SDL_SetCursor(cursor); // otherwise the system has none
    }

    /// <summary>Carries out what the game has asked of the window since the last picture.</summary>
    private void ApplySettings()
    {
        if (isTyping != Keyboard.IsTyping)
        {
            isTyping = Keyboard.IsTyping;
            if (isTyping) SDL_StartTextInput(window);
            else SDL_StopTextInput(window);
        }
        if (isCursorVisible != Mouse.IsCursorVisible)
        {
            isCursorVisible = Mouse.IsCursorVisible;
            if (isCursorVisible) SDL_ShowCursor();
            else SDL_HideCursor();
        }
        if (isCursorHand != Mouse.IsOnButton) ShowHand(isCursorHand = Mouse.IsOnButton);
        if (isFullScreen != Display.IsFullScreen) SDL_SetWindowFullscreen(window, isFullScreen = Display.IsFullScreen);
        // An interval of 1 makes SDL_GL_SwapWindow wait for the screen's refresh, 0 shows the
        // picture at once.
        if (isSynchronised != Display.IsSynchronised) SDL_GL_SetSwapInterval((isSynchronised = Display.IsSynchronised) ? 1 : 0);
    }
}
