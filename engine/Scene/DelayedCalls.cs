using System.Reflection;

namespace Kr.Engine;

/// <summary>Calls of a component's operations by name, and destructions, due at a moment of scaled time.</summary>
internal static class DelayedCalls
{
    private sealed class Entry
    {
        public required EngineObject Target;
        public string Operation = "";
        public Action? Call;
        public double Due;
        public float Repeat;
        public bool IsCancelled;
    }

    private static readonly List<Entry> entries = [];

    public static void Add(Component target, string operation, float seconds, float repeat)
    {
        if (Find(target.GetType(), operation) is not { } method)
        {
            Log.Error($"{target} has no operation \"{operation}\" to call later.", target);
            return;
        }
        entries.Add(new Entry
        {
            Target = target, Operation = operation, Call = method.CreateDelegate<Action>(target),
            Due = Clock.Now + seconds, Repeat = repeat,
        });
    }

    public static void Add(SceneObject target, float seconds) =>
        entries.Add(new Entry { Target = target, Call = target.Destroy, Due = Clock.Now + seconds });

    private static MethodInfo? Find(Type type, string operation)
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (Type? t = type; t is not null && t != typeof(object); t = t.BaseType)
            if (t.GetMethod(operation, Own, []) is { } found && found.ReturnType == typeof(void)) return found;
        return null;
    }

    public static bool IsPending(Component target, string operation) =>
        entries.Exists(e => ReferenceEquals(e.Target, target) && e.Operation == operation && !e.IsCancelled);

    public static void Cancel(Component target, string? operation)
    {
        foreach (Entry e in entries)
            if (ReferenceEquals(e.Target, target) && (operation is null || e.Operation == operation)) e.IsCancelled = true;
    }

    public static void Run()
    {
        int count = entries.Count;
        if (count == 0) return;
        for (int i = 0; i < count; i++)
        {
            Entry e = entries[i];
            if (e.IsCancelled || !Clock.HasCome(Clock.Now, e.Due)) continue;
            if (e.Repeat > 0) e.Due += e.Repeat;
            else e.IsCancelled = true;
            if (e.Target.IsDestroyed)
            {
                e.IsCancelled = true;
                continue;
            }
            try { e.Call!(); }
            catch (Exception x) { Log.Exception(x, e.Target); }
        }
        entries.RemoveAll(static e => e.IsCancelled);
    }

    public static void Reset() => entries.Clear();
}
