/*
 * Shows message boxes and opens addresses through SDL. Ask returns the index of the pressed
 * button, or -1 without an answer, and turns to the box of Windows itself if a native library is
 * missing.
 */
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Kr.Engine;

internal sealed unsafe partial class SdlDesktop : IDesktop
{
    public int Ask(string title, string text, IReadOnlyList<string> buttons)
    {
        try { return ShowBox(title, text, buttons); }
        catch (DllNotFoundException) when (OperatingSystem.IsWindows())
        {
            // Somebody has moved the program away from its libraries, and would see nothing at all.
            return ShowWindowsBox(0, text, title, 0) > 0 ? 0 : -1;
        }
    }

    /// <summary>
    /// AbsoluteUri is the escaped form: a space goes out as %20.
    /// </summary>
    public bool Open(Uri address) => SDL_OpenURL(address.AbsoluteUri);

    public bool IsOnMobileData => Network.Reachability == Reachability.ReachableViaCarrierDataNetwork;

    /// <summary>
    /// Needs at least one button, as the first becomes the one that the Return key presses.
    /// </summary>
    private static int ShowBox(string title, string text, IReadOnlyList<string> buttons)
    {
        var texts = new List<nint>();
        // Copies a text to memory that the garbage collector doesn't move, and notes it for
        // freeing.
        byte* Native(string s)
        {
            texts.Add(Marshal.StringToCoTaskMemUTF8(s));
            return (byte*)texts[^1];
        }
        SDL_MessageBoxButtonData* choices = stackalloc SDL_MessageBoxButtonData[buttons.Count];
        for (int i = 0; i < buttons.Count; i++) choices[i] = new() { buttonID = i, text = Native(buttons[i]) };
        choices[0].flags = SDL_MessageBoxButtonFlags.SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT;
        var box = new SDL_MessageBoxData { title = Native(title), message = Native(text), numbuttons = buttons.Count, buttons = choices };
        // Stays -1 if the box can't be shown; its text then goes to the error stream.
        int pressed = -1;
        if (!SDL_ShowMessageBox(&box, &pressed)) Console.Error.WriteLine($"{title}: {text}");
        // Only now, since SDL reads the texts while the box is open.
        texts.ForEach(Marshal.FreeCoTaskMem);
        return pressed;
    }

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int ShowWindowsBox(nint owner, string text, string title, uint kind);
}
