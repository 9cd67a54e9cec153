namespace Kr.Engine;

/// <summary>A set of objects that is loaded and unloaded together.</summary>
public sealed class Scene(string name)
{
    public string Name { get; } = name;
    internal readonly List<SceneObject> Roots = [];
}

/// <summary>The progress of loading a scene; a routine can wait for it.</summary>
public sealed class SceneLoad : IWait
{
    public float Progress { get; internal set; }

    public bool IsOver { get; internal set; }

    /// <summary>Nothing was loaded: no such scene, or its builder threw.</summary>
    public bool HasFailed { get; internal set; }

    public Scene? Scene { get; internal set; }
}

/// <summary>The loaded scenes, and the builders of those that can be loaded.</summary>
public static class Scenes
{
    /// <summary>Name of the scene that holds objects which outlive their own.</summary>
    private const string Kept = "kept";

    private static readonly Dictionary<string, Func<IEnumerable<float>>> builders = [];
    private static readonly List<Scene> loaded = [new Scene("")];
    private static readonly List<(SceneLoad Load, IEnumerator<float> Steps, List<Component> Built, bool Alone)> loading = [];
    private static Scene? target;

    /// <summary>The scene that takes new root objects.</summary>
    public static Scene Active { get; private set; } = loaded[0];

    internal static Scene Target => target ?? Active;

    public static IReadOnlyList<Scene> Loaded => loaded;

    /// <summary>Names a scene. Its builder yields its progress (0 to 1) wherever loading may pause for a frame.</summary>
    public static void Register(string name, Func<IEnumerable<float>> builder) => builders[name] = builder;

    public static void Register(string name, Action build)
    {
        builders[name] = Build;
        IEnumerable<float> Build()
        {
            build();
            yield break;
        }
    }

    /// <summary>Loads a scene over the next frames, beside the others or in place of all that is not kept.</summary>
    public static SceneLoad Load(string name, bool additive)
    {
        var load = new SceneLoad();
        if (!builders.TryGetValue(name, out var builder))
        {
            Log.Error($"There is no scene \"{name}\".");
            load.HasFailed = true;
            load.IsOver = true;
            return load;
        }
        load.Scene = new Scene(name);
        loading.Add((load, Begin(builder), [], !additive));
        return load;
    }

    private static IEnumerator<float> Begin(Func<IEnumerable<float>> builder)
    {
        foreach (float progress in builder()) yield return progress;
    }

    public static Scene? Find(string name) => loaded.Find(s => s.Name == name);

    /// <summary>Destroys a scene's objects at the end of the frame, except for those that are kept.</summary>
    public static void Unload(string name)
    {
        if (Find(name) is { } scene) Remove(scene);
        else Log.Warning($"Scene \"{name}\" is not loaded.");
    }

    /// <summary>Advances loading by one slice; called once a frame.</summary>
    internal static void Continue()
    {
        for (int i = 0; i < loading.Count; i++)
        {
            var (load, steps, built, alone) = loading[i];
            bool goesOn;
            target = load.Scene;
            try
            {
                using (Lifecycle.Build(built)) goesOn = steps.MoveNext();
                if (goesOn) load.Progress = steps.Current;
            }
            catch (Exception e)
            {
                Log.Exception(e, load.Scene!.Name);
                foreach (SceneObject o in load.Scene.Roots.ToArray()) o.DestroyNow();
                load.HasFailed = true;
                load.IsOver = true;
                loading.RemoveAt(i--);
                continue;
            }
            finally { target = null; }
            if (goesOn) continue;
            loading.RemoveAt(i--);
            loaded.Add(load.Scene!);
            if (alone) RemoveAllBut(load.Scene!);
            target = load.Scene;
            Lifecycle.Complete(built);
            target = null;
            load.Progress = 1;
            load.IsOver = true;
        }
    }

    /// <summary>The old objects are gone before the new ones wake up. Kept ones move to a scene of their own.</summary>
    private static void RemoveAllBut(Scene next)
    {
        Active = next;
        var kept = new Scene(Kept);
        foreach (Scene scene in loaded.ToArray())
        {
            if (scene == next) continue;
            loaded.Remove(scene);
            foreach (SceneObject root in scene.Roots.ToArray())
                if (root.KeepAcrossScenes && root) Move(root, kept);
                else root.DestroyNow();
        }
        loaded.Insert(0, kept);
    }

    private static Scene KeptScene()
    {
        if (Find(Kept) is { } kept) return kept;
        loaded.Insert(0, new Scene(Kept));
        return loaded[0];
    }

    private static void Move(SceneObject root, Scene to)
    {
        root.Scene.Roots.Remove(root);
        to.Roots.Add(root);
        Adopt(root, to);
    }

    private static void Adopt(SceneObject target, Scene scene)
    {
        target.Scene = scene;
        foreach (SceneObject child in target.Children) Adopt(child, scene);
    }

    private static void Remove(Scene scene)
    {
        foreach (SceneObject root in scene.Roots.ToArray())
            if (root.KeepAcrossScenes && root) Move(root, KeptScene());
            else root.Destroy();
        loaded.Remove(scene);
        if (Active != scene) return;
        if (loaded.Count == 0) loaded.Add(new Scene(""));
        Active = loaded[^1];
    }

    /// <summary>All active, enabled components of a class or interface in the loaded scenes, in scene order.</summary>
    public static List<T> FindAll<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        foreach (Scene scene in loaded) foreach (SceneObject root in scene.Roots) root.GetAllInChildren(found, includeInactive);
        return found;
    }

    internal static SceneObject? FirstActive(Predicate<SceneObject> test)
    {
        foreach (Scene scene in loaded)
        {
            SceneObject? found = First(scene.Roots, test);
            if (found) return found;
        }
        return null;
    }

    /// <summary>Looks at each object before those below it.</summary>
    private static SceneObject? First(List<SceneObject> objects, Predicate<SceneObject> test)
    {
        foreach (SceneObject o in objects)
        {
            if (!o || !o.ActiveInHierarchy) continue;
            SceneObject? found = test(o) ? o : First(o.Children, test);
            if (found) return found;
        }
        return null;
    }

    internal static void Reset()
    {
        // Some objects make others when they are destroyed.
        for (int pass = 0; pass < 3; pass++)
            foreach (Scene scene in loaded.ToArray()) foreach (SceneObject root in scene.Roots.ToArray()) root.DestroyNow();
        loaded.Clear();
        loading.Clear();
        loaded.Add(Active = new Scene(""));
        target = null;
    }
}
