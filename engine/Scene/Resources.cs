using System.Numerics;

namespace Kr.Engine;

/// <summary>A method that builds a tree of objects. Each call makes a new tree; meshes and materials are shared.</summary>
public sealed class Template(string path, Func<SceneObject> build)
{
    public string Path { get; } = path;

    /// <summary>Builds the tree, places it, and only then runs its hooks.</summary>
    public SceneObject Create(Vector3? position = null, Quaternion? rotation = null, SceneObject? parent = null)
    {
        var built = new List<Component>();
        SceneObject root;
        using (Lifecycle.Build(built))
        {
            root = build();
            if (parent) root.Transform.SetParent(parent.Transform, keepWorld: false);
            if (position is not null || rotation is not null)
                root.Transform.SetPose(position ?? root.Transform.Position, rotation ?? root.Transform.Rotation);
        }
        Lifecycle.Complete(built);
        return root;
    }
}

/// <summary>An asset on its way; a routine can wait for it. The result is null when there is no such asset.</summary>
public sealed class AssetLoad<T> : IWait where T : class
{
    internal Task<T?>? Task;
    internal string Path = "";

    public bool IsOver
    {
        get
        {
            if (MainThread.WaitsForWork) Task?.Wait();
            return Task is null || Task.IsCompleted;
        }
    }

    public T? Result => IsOver ? Task?.Result : null;

    /// <summary>For those who cannot go on without it.</summary>
    public T? Await() => Task?.Result;
}

/// <summary>Everything delivered with the game, by path and kind. Assets are made when first asked for and shared.</summary>
public static class Resources
{
    private sealed class Entry(Func<object?> make)
    {
        public readonly Func<object?> Make = make;
        public object? Asset;
        public int Users;
    }

    private static readonly Dictionary<(string Path, Type Kind), Entry> entries = [];

    public static void Register(string path, Func<SceneObject> build) => Register<Template>(path, () => new Template(path, build));

    public static void Register<T>(string path, Func<T?> make) where T : class
    {
        lock (entries) entries[(path, typeof(T))] = new Entry(make);
    }

    public static bool Exists<T>(string path) where T : class
    {
        lock (entries) return entries.ContainsKey((path, typeof(T)));
    }

    /// <summary>Paths of one kind below a folder.</summary>
    public static List<string> List<T>(string folder) where T : class
    {
        lock (entries)
            return [.. entries.Keys.Where(k => k.Kind == typeof(T) && k.Path.StartsWith(folder, StringComparison.Ordinal))
                .Select(k => k.Path).Order(StringComparer.Ordinal)];
    }

    /// <summary>Gives the asset, or null and one log line when there is none of this kind at the path.</summary>
    public static T? Load<T>(string path) where T : class
    {
        Entry? entry;
        lock (entries) entries.TryGetValue((path, typeof(T)), out entry);
        if (entry is null)
        {
            Log.Warning($"There is no {typeof(T).Name} \"{path}\".");
            return null;
        }
        lock (entry)
        {
            entry.Users++;
            if (entry.Asset is not null) return (T)entry.Asset;
            try { entry.Asset = entry.Make(); }
            catch (Exception e) { Log.Exception(e, path); }
            return (T?)entry.Asset;
        }
    }

    /// <summary>
    /// Makes the asset on a thread of its own: the shared ones may be busy for minutes. Templates are ready at once: their trees are built
    /// by Create.
    /// </summary>
    public static AssetLoad<T> LoadAsync<T>(string path) where T : class => new()
    {
        Task = AssetThreads.Run(() => Load<T>(path)),
        Path = path,
    };

    /// <summary>Creates a template's tree, or gives null and a log line when there is none at the path.</summary>
    [AliveOrNull]
    public static SceneObject? Create(string path, Vector3? position = null, Quaternion? rotation = null, SceneObject? parent = null) =>
        Load<Template>(path)?.Create(position, rotation, parent);

    /// <summary>Gives back one use; the asset is dropped when nobody uses it any more.</summary>
    public static void Release<T>(string path) where T : class
    {
        Entry? entry;
        lock (entries) entries.TryGetValue((path, typeof(T)), out entry);
        if (entry is null) return;
        lock (entry) if (--entry.Users <= 0) Drop(entry);
    }

    /// <summary>Gives back what was asked for. What is still on its way goes as soon as it has come.</summary>
    public static void Release<T>(AssetLoad<T> load) where T : class
    {
        if (load.Task is not { IsCompleted: false } onTheWay) Release<T>(load.Path);
        else onTheWay.ContinueWith(_ => Release<T>(load.Path), TaskScheduler.Default);
    }

    /// <summary>Drops what is loaded and has no user.</summary>
    public static void ReleaseUnused()
    {
        lock (entries) foreach (Entry e in entries.Values) lock (e) if (e.Users <= 0) Drop(e);
    }

    private static void Drop(Entry entry)
    {
        (entry.Asset as IDisposable)?.Dispose();
        entry.Asset = null;
        entry.Users = 0;
    }
}
