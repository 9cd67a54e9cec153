namespace Kr.Engine;

/// <summary>The application as a whole: leaving, going to the background, coming back.</summary>
public static class App
{
    public static bool IsQuitting { get; private set; }

    public static bool IsPaused { get; private set; }

    private static bool isShuttingDown;

    /// <summary>Asks to leave after this frame; quit hooks run first.</summary>
    public static void Quit() => IsQuitting = true;

    /// <summary>Called by the window when it loses or regains the player.</summary>
    public static void SetPaused(bool paused)
    {
        if (IsPaused == paused) return;
        IsPaused = paused;
        HookLists.Pause.Call(h => h.OnPause(paused));
        if (paused) SoundMixer.Rest();
    }

    /// <summary>Tells the quit hooks, then destroys all scenes. Does nothing while that is under way.</summary>
    public static void ShutDown()
    {
        if (isShuttingDown) return;
        isShuttingDown = IsQuitting = true;
        HookLists.Quit.Call(static h => h.OnQuit());
        GameLoop.Reset();
        Preferences.Save();
        isShuttingDown = IsQuitting = false;
    }
}
