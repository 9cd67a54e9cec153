/*
 * Keeps one list of calls due at a moment of Clock.Now, filled by both Add methods and worked off
 * by Run, which GameLoop calls once a frame after physics and before the frame hooks. Cancelling
 * only flags an entry; Run removes flagged ones after its walk, so a running call can cancel
 * others without shifting the indices.
 */
namespace Kr.Engine;

/// <summary>Operations of components, and destructions, that are due at a moment of scaled time.</summary>
internal static class DelayedCalls
{
    private sealed class Entry
    {
        public required EngineObject Target;
        public required Action Call;
        public double Due;
        public float Repeat;
        public bool IsCancelled;

        /// <summary>An operation is known by its name: an override counts as the same as what it overrides.</summary>
        public bool IsOf(Component target, Action operation) =>
            ReferenceEquals(Target, target) && Call.Method.Name == operation.Method.Name;
    }

    private static readonly List<Entry> entries = [];

    public static void Add(Component target, Action operation, float seconds, float repeat) =>
        entries.Add(new Entry { Target = target, Call = operation, Due = Clock.Now + seconds, Repeat = repeat });

    public static void Add(SceneObject target, float seconds) =>
        entries.Add(new Entry { Target = target, Call = target.Destroy, Due = Clock.Now + seconds });

    public static bool IsPending(Component target, Action operation) =>
        entries.Exists(entry => entry.IsOf(target, operation) && !entry.IsCancelled);

    public static void Cancel(Component target, Action operation)
    {
        foreach (Entry entry in entries)
            if (entry.IsOf(target, operation)) entry.IsCancelled = true;
    }

    /// <summary>Cancels whatever the component has asked for.</summary>
    public static void CancelAll(Component target)
    {
        foreach (Entry entry in entries)
            if (ReferenceEquals(entry.Target, target)) entry.IsCancelled = true;
    }

    public static void Run()
    {
        // Taken before the walk: what a running call adds waits for the next Run, even with a
        // delay of 0.
        int count = entries.Count;
        if (count == 0) return;
        for (int i = 0; i < count; i++)
        {
            Entry e = entries[i];
            if (e.IsCancelled || !Clock.HasCome(Clock.Now, e.Due)) continue;
            // Counts from Due, not from now, so lateness does not add up: due at 1.0 with Repeat
            // 0.5 and run at 1.03, it is due again at 1.5.
            if (e.Repeat > 0) e.Due += e.Repeat;
            else e.IsCancelled = true;
            // Destroying a component cancels its entries, but a scene object's timed destruction
            // stays listed and is dropped here if the object went earlier.
            if (e.Target.IsDestroyed)
            {
                e.IsCancelled = true;
                continue;
            }
            try { e.Call(); }
            catch (Exception x) { Log.Exception(x, e.Target); }
        }
        entries.RemoveAll(static e => e.IsCancelled);
    }

    public static void Reset() => entries.Clear();
}
