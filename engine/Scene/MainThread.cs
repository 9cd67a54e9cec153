using System.Collections.Concurrent;

namespace Kr.Engine;

/// <summary>Brings answers from other threads to the game: they run at the beginning of the next frame.</summary>
public static class MainThread
{
    private static readonly ConcurrentQueue<Action> waiting = new();

    public static void Post(Action action) => waiting.Enqueue(action);

    internal static void Run()
    {
        for (int i = waiting.Count; i > 0 && waiting.TryDequeue(out Action? action); i--)
        {
            try { action(); }
            catch (Exception e) { Log.Exception(e); }
        }
    }

    internal static void Reset() => waiting.Clear();
}
