namespace Kr.Engine;

/// <summary>The application as a whole: leaving, going to the background, coming back.</summary>
public static class App
{
    public static bool IsQuitting { get; private set; }

    public static bool IsPaused { get; private set; }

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

    /// <summary>Tells the quit hooks, then destroys all scenes.</summary>
    public static void ShutDown()
    {
        IsQuitting = true;
        HookLists.Quit.Call(static h => h.OnQuit());
        GameLoop.Reset();
        Preferences.Save();
        IsQuitting = false;
    }
}
