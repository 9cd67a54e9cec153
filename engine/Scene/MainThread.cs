using System.Collections.Concurrent;

namespace Kr.Engine;

/// <summary>Brings answers from other threads to the game: they run at the beginning of the next frame.</summary>
public static class MainThread
{
    private static readonly ConcurrentQueue<Action> waiting = new();

    /// <summary>What <see cref="Work"/> has begun, in that order.</summary>
    private static readonly List<(Task Task, Action Answer)> working = [];

    /// <summary>
    /// Each frame first waits for the work that was begun before it, and whoever asks whether an asset has come waits for it.
    /// A script then plays the same however busy the computer is.
    /// </summary>
    public static bool WaitsForWork { get; set; }

    public static void Post(Action action) => waiting.Enqueue(action);

    /// <summary>Works on another thread and brings the result to the game. Only the main thread may call this.</summary>
    public static void Work<T>(Func<T> work, Action<T> answer)
    {
        Task<T> task = Task.Run(work);
        working.Add((task, () => answer(task.GetAwaiter().GetResult())));
    }

    internal static void Run()
    {
        for (int i = waiting.Count; i > 0 && waiting.TryDequeue(out Action? action); i--) Guarded(action);
        for (int i = 0, last = working.Count; i < last;)
        {
            var (task, answer) = working[i];
            if (!WaitsForWork && !task.IsCompleted)
            {
                i++;
                continue;
            }
            working.RemoveAt(i);
            last--;
            Guarded(answer);
        }
    }

    private static void Guarded(Action action)
    {
        try { action(); }
        catch (Exception e) { Log.Exception(e); }
    }

    internal static void Reset()
    {
        waiting.Clear();
        working.Clear();
    }
}
