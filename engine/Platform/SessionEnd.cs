using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Kr.Engine;

/// <summary>
/// Saves the player's work when the session ends under the running game: at log-out and shut-down, or when the screen is gone. The system
/// then ends the process without asking it.
/// </summary>
internal static unsafe partial class SessionEnd
{
    private const uint EndSession = 0x16;
    private const int WindowProcedure = -4;

    /// <summary>For a thread that is not the game's own.</summary>
    private const int SecondsToEnd = 10;

    private static nint procedureBefore;
    private static int gameThread;

    /// <summary>Called by the thread of the game.</summary>
    public static void Watch(SDL_Window* window)
    {
        gameThread = Environment.CurrentManagedThreadId;
        if (OperatingSystem.IsWindows())
        {
            nint handle = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0);
            delegate* unmanaged<nint, uint, nint, nint, nint> procedure = &OnMessage;
            procedureBefore = SetWindowLongPtr(handle, WindowProcedure, (nint)procedure);
        }
        else if (SDL_GetCurrentVideoDriver() == "x11") XSetIOErrorHandler(&OnScreenLost);
    }

    /// <summary>
    /// Quits in order, so that everything is saved. Log-out and closed terminals send several signals in a row, and none may cut the save
    /// off. Only whoever asks again by the keyboard ends the program at once.
    /// </summary>
    public static void OnSignal(PosixSignalContext asked)
    {
        asked.Cancel = !App.IsQuitting || asked.Signal is PosixSignal.SIGHUP or PosixSignal.SIGTERM;
        App.Quit();
    }

    /// <summary>Windows ends the process as soon as the message is answered.</summary>
    [UnmanagedCallersOnly]
    private static nint OnMessage(nint window, uint message, nint first, nint second)
    {
        if (message == EndSession && first != 0) Save();
        return CallWindowProc(procedureBefore, window, message, first, second);
    }

    /// <summary>Xlib ends the process as soon as this returns.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int OnScreenLost(nint display)
    {
        if (Environment.CurrentManagedThreadId == gameThread) Save();
        else
        {
            App.Quit();
            Thread.Sleep(TimeSpan.FromSeconds(SecondsToEnd));
        }
        return 0;
    }

    /// <summary>Also when the game has been asked to quit already: at log-out the screen may go before that frame is over.</summary>
    internal static void Save()
    {
        Desktop.Current = new NobodyThere();
        try { App.ShutDown(); }
        catch (Exception e) { Log.Exception(e); }
        App.Quit();
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("user32", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindowLongPtr(nint window, int index, nint value);

    [LibraryImport("user32", EntryPoint = "CallWindowProcW")]
    private static partial nint CallWindowProc(nint procedure, nint window, uint message, nint first, nint second);

    /// <summary>A message box would wait for a player who is gone.</summary>
    private sealed class NobodyThere : IDesktop
    {
        public int Ask(string title, string text, IReadOnlyList<string> buttons) => -1;

        public bool Open(Uri address) => false;
    }
}
