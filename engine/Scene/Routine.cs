using System.Collections;

namespace Kr.Engine;

/// <summary>What a routine can yield besides another routine: it goes on when the wait says so.</summary>
public interface IWait { bool IsOver { get; } }

/// <summary>Waits for a routine's yield. Yielding null waits for the next frame.</summary>
public static class Wait
{
    /// <summary>Goes on after the frame has been drawn.</summary>
    public static readonly object EndOfFrame = new();

    /// <summary>Goes on after the next physics step.</summary>
    public static readonly object PhysicsStep = new();

    /// <summary>Scaled seconds: stands still while the game is paused.</summary>
    public static IWait Seconds(float seconds) => new Until(() => Clock.Now, Clock.Now + seconds);

    public static IWait RealSeconds(float seconds) => new Until(() => Clock.UnscaledNow, Clock.UnscaledNow + seconds);

    public static IWait For(Func<bool> condition) => new Condition(condition);

    private sealed class Until(Func<double> clock, double end) : IWait { public bool IsOver => clock() >= end; }

    private sealed class Condition(Func<bool> condition) : IWait { public bool IsOver => condition(); }
}

/// <summary>A method that runs over several frames. Handle for stopping it or waiting for it.</summary>
public sealed class Routine
{
    internal readonly IEnumerator Steps;
    internal readonly Component Host;
    internal object? WaitsFor;
    internal Routine? Waiter;

    internal Routine(Component host, IEnumerator steps) => (Host, Steps) = (host, steps);

    /// <summary>Ran to its end, or threw.</summary>
    public bool IsDone { get; internal set; }

    public bool IsStopped { get; private set; }

    public bool IsRunning => !IsDone && !IsStopped;

    /// <summary>Whoever waits for a stopped routine waits for ever.</summary>
    public void Stop()
    {
        StopWithoutForgetting();
        Host.Forget(this);
    }

    internal void StopWithoutForgetting() => IsStopped = true;
}

/// <summary>Advances all routines.</summary>
internal static class Routines
{
    private static readonly List<Routine> running = [];
    private static int walks;

    /// <summary>Runs the first segment at once.</summary>
    public static void Begin(Routine routine)
    {
        running.Add(routine);
        Step(routine);
    }

    public static void RunFrame() => Walk(static r => r.WaitsFor switch
    {
        null => true,
        IWait wait => wait.IsOver,
        _ => false,
    });

    public static void RunEndOfFrame() => Walk(static r => ReferenceEquals(r.WaitsFor, Wait.EndOfFrame));

    public static void RunPhysicsStep() => Walk(static r => ReferenceEquals(r.WaitsFor, Wait.PhysicsStep));

    private static void Walk(Func<Routine, bool> isDue)
    {
        walks++;
        int count = running.Count; // those started during the walk have had their first segment already
        for (int i = 0; i < count; i++)
        {
            Routine r = running[i];
            if (!r.IsRunning) continue;
            bool due;
            try { due = isDue(r); }
            catch (Exception e) { Log.Exception(e, r.Host); due = true; }
            if (due) Step(r);
        }
        if (--walks == 0) running.RemoveAll(static r => !r.IsRunning);
    }

    private static void Step(Routine routine)
    {
        bool goesOn = false;
        try
        {
            goesOn = routine.Steps.MoveNext();
            if (goesOn) routine.WaitsFor = Understand(routine, routine.Steps.Current);
        }
        catch (Exception e) { Log.Exception(e, routine.Host); }
        if (goesOn) { if (routine.WaitsFor is Routine { IsDone: true }) routine.WaitsFor = null; return; }
        if (routine.IsStopped) return;
        routine.IsDone = true;
        routine.Host.Forget(routine);
        if (routine.Waiter is { IsRunning: true } waiter) Step(waiter);
    }

    private static object? Understand(Routine routine, object? yielded)
    {
        if (yielded is IEnumerator steps) yielded = routine.Host.StartRoutine(steps);
        if (yielded is Routine { IsDone: false } other) other.Waiter = routine;
        return yielded is Routine or IWait || ReferenceEquals(yielded, Wait.EndOfFrame) || ReferenceEquals(yielded, Wait.PhysicsStep)
            ? yielded
            : null;
    }

    public static void Reset() => running.Clear();
}
