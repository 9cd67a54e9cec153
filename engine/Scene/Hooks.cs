namespace Kr.Engine;

/// <summary>Called each game frame while active and enabled.</summary>
public interface IFrameHook { void OnFrame(); }

/// <summary>Called each game frame after all frame hooks and routines.</summary>
public interface ILateFrameHook { void OnLateFrame(); }

/// <summary>Called before the solver of each physics step.</summary>
public interface IPhysicsStepHook { void OnPhysicsStep(); }

/// <summary>Told when the application goes to the background and when it returns.</summary>
public interface IPauseHook { void OnPause(bool paused); }

/// <summary>Told once that the application quits, before anything is destroyed.</summary>
public interface IQuitHook { void OnQuit(); }

/// <summary>Live components with one kind of hook. They may come and go while the list is being walked.</summary>
internal sealed class HookList<T> where T : class
{
    private readonly List<T?> hooks = [];
    private bool hasGaps;
    private int walks;

    public void Add(T hook) => hooks.Add(hook);

    public void Remove(T hook)
    {
        int at = hooks.IndexOf(hook);
        if (at < 0) return;
        if (walks == 0) hooks.RemoveAt(at);
        else
        {
            hooks[at] = null;
            hasGaps = true;
        }
    }

    /// <summary>Calls every hook that was there at the beginning; one that throws is logged and the others still run.</summary>
    public void Call(Action<T> call)
    {
        walks++;
        int count = hooks.Count;
        for (int i = 0; i < count; i++)
        {
            if (hooks[i] is not { } hook) continue;
            try { call(hook); }
            catch (Exception e) { Log.Exception(e, hook); }
        }
        if (--walks > 0 || !hasGaps) return;
        hooks.RemoveAll(h => h is null);
        hasGaps = false;
    }
}

internal static class HookLists
{
    public static readonly HookList<IFrameHook> Frame = new();
    public static readonly HookList<ILateFrameHook> LateFrame = new();
    public static readonly HookList<IPhysicsStepHook> PhysicsStep = new();
    public static readonly HookList<IPauseHook> Pause = new();
    public static readonly HookList<IQuitHook> Quit = new();

    public static void Add(Component c)
    {
        if (c is IFrameHook frame) Frame.Add(frame);
        if (c is ILateFrameHook late) LateFrame.Add(late);
        if (c is IPhysicsStepHook step) PhysicsStep.Add(step);
        if (c is IPauseHook pause) Pause.Add(pause);
        if (c is IQuitHook quit) Quit.Add(quit);
        if (c is IPhysicsReport report) PhysicsNode.Of(c.Object).Add(report);
    }

    public static void Remove(Component c)
    {
        if (c is IFrameHook frame) Frame.Remove(frame);
        if (c is ILateFrameHook late) LateFrame.Remove(late);
        if (c is IPhysicsStepHook step) PhysicsStep.Remove(step);
        if (c is IPauseHook pause) Pause.Remove(pause);
        if (c is IQuitHook quit) Quit.Remove(quit);
        if (c is IPhysicsReport report) PhysicsNode.Of(c.Object).Remove(report);
    }
}
