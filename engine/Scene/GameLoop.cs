namespace Kr.Engine;

/// <summary>
/// One game frame after the other, with or without a window: physics steps, frame hooks, routines, late frame hooks.
/// Whoever shows the game draws between <see cref="Frame"/> and <see cref="EndFrame"/>.
/// </summary>
public static class GameLoop
{
    /// <summary>A slower computer gets several game frames for each drawn one, since many rules count frames.</summary>
    public const float LongestFrame = 0.04f;

    private static double owedToPhysics;

    /// <summary>Input has been read; what was meant for the frame before is cleared here.</summary>
    public static event Action? FrameBegins;

    /// <summary>Runs after the late frame hooks and before drawing, for what follows the scene, such as sounds and layout.</summary>
    public static event Action? FrameIsSet;

    /// <param name="isShown">Whether a picture is drawn of this frame.</param>
    public static void Frame(float seconds, bool isShown = true)
    {
        Clock.BeginFrame(seconds);
        Display.CountPicture(seconds, isShown);
        InputQueue.BeginFrame();
        Guarded(FrameBegins);
        MainThread.Run();
        Scenes.Continue();
        Lifecycle.RunStarts();
        RunPhysics();
        DelayedCalls.Run();
        Lifecycle.RunStarts();
        HookLists.Frame.Call(static h => h.OnFrame());
        Routines.RunFrame();
        Lifecycle.RunStarts();
        HookLists.LateFrame.Call(static h => h.OnLateFrame());
        SoundMixer.Frame();
        Guarded(FrameIsSet);
    }

    /// <summary>After drawing: routines that wait for the end of the frame, then what was destroyed is taken apart.</summary>
    public static void EndFrame()
    {
        Routines.RunEndOfFrame();
        Lifecycle.Bury();
        Preferences.EndFrame();
    }

    /// <summary>Runs the game without drawing.</summary>
    public static void Run(float seconds, float frame = 1f / 60)
    {
        for (int i = (int)MathF.Round(seconds / frame); i > 0; i--)
        {
            Frame(frame);
            EndFrame();
        }
    }

    private static void RunPhysics()
    {
        owedToPhysics += Clock.Delta;
        if (owedToPhysics >= Clock.Step - 1e-6) Physics.ShowSolvedPoses();
        for (; owedToPhysics >= Clock.Step - 1e-6; owedToPhysics -= Clock.Step) Step();
        Physics.ShowPosesBetween((float)Math.Max(0, owedToPhysics / Clock.Step));
    }

    private static void Step()
    {
        Lifecycle.RunStarts();
        Clock.BeginStep();
        HookLists.PhysicsStep.Call(static h => h.OnPhysicsStep());
        try { Physics.Step(); }
        catch (Exception e) { Log.Exception(e, "physics"); }
        Routines.RunPhysicsStep();
        Clock.EndStep();
    }

    internal static void Guarded(Action? handlers)
    {
        if (handlers is null) return;
        foreach (Action handler in Delegate.EnumerateInvocationList(handlers))
        {
            try { handler(); }
            catch (Exception e) { Log.Exception(e); }
        }
    }

    /// <summary>Empties the world and sets the clocks to 0, as at the start of the program. For tests.</summary>
    public static void Reset()
    {
        Scenes.Reset();
        Physics.Reset();
        Routines.Reset();
        DelayedCalls.Reset();
        Lifecycle.Reset();
        MainThread.Reset();
        Clock.Reset();
        InputQueue.Reset();
        owedToPhysics = 0;
    }
}
