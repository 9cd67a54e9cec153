using System.Runtime.InteropServices;

namespace Kr.Engine;

/// <summary>A named node of the scene: it has a place, children and components.</summary>
public sealed class SceneObject : EngineObject
{
    internal readonly List<Component> ComponentList = [];
    internal readonly List<SceneObject> Children = [];
    internal bool IsTakenApart;
    private bool activeSelf = true;
    private int layer;

    public SceneObject(string name, SceneObject? parent = null) : this(name, parent, new Transform()) { }

    /// <summary>For objects with a special kind of place, such as the rectangles of the interface.</summary>
    public SceneObject(string name, SceneObject? parent, Transform transform)
    {
        Name = name;
        Transform = transform;
        transform.Object = this;
        bool isRoot = ReferenceEquals(parent, null); // what is added to a destroyed object shares its fate
        Scene = isRoot ? Scenes.Target : parent!.Scene;
        ActiveInHierarchy = true;
        if (isRoot) Scene.Roots.Add(this);
        else transform.SetParent(parent!.Transform, keepWorld: false);
    }

    public Transform Transform { get; }

    public Scene Scene { get; internal set; }

    /// <summary>0 to 31; decides what collides with it, who sees it and which light falls on it.</summary>
    public int Layer
    {
        get => layer;
        set
        {
            if (layer == value) return;
            layer = value;
            Transform.Listener?.OnLayerChanged();
        }
    }

    public string Tag { get; set; } = "";

    /// <summary>Survives when a scene is loaded in place of all others. Counts for the root of a tree.</summary>
    public bool KeepAcrossScenes { get; set; }

    public SceneObject? Parent => Transform.Parent?.Object;

    public SceneObject Root => Transform.Root.Object;

    /// <summary>Has no parent, not even a destroyed one.</summary>
    private bool IsRoot => Transform.Parent is null;

    /// <summary>The object's own switch.</summary>
    public bool ActiveSelf => activeSelf;

    /// <summary>True when the object and all its parents are switched on.</summary>
    public bool ActiveInHierarchy { get; private set; }

    public IReadOnlyList<Component> Components => ComponentList;

    public void SetActive(bool active)
    {
        if (activeSelf == active) return;
        activeSelf = active;
        RefreshActive();
    }

    internal void RefreshActive()
    {
        bool now = activeSelf && !IsDestroyed && (IsRoot || Parent!.ActiveInHierarchy);
        if (now == ActiveInHierarchy) return;
        ActiveInHierarchy = now;
        Transform.OnActiveChanged();
        for (int i = 0; i < ComponentList.Count; i++)
        {
            if (!now) ComponentList[i].StopAllRoutines();
            Lifecycle.Refresh(ComponentList[i]);
        }
        for (int i = 0; i < Children.Count; i++) Children[i].RefreshActive();
    }

    public T Add<T>() where T : Component, new() => Attach(new T());

    /// <summary>Adds a component and sets its fields before any of its hooks runs.</summary>
    public T Add<T>(Action<T> set) where T : Component, new()
    {
        var component = new T { Object = this };
        set(component);
        return Attach(component);
    }

    public Component Add(Type type) => Attach((Component)Activator.CreateInstance(type)!);

    private T Attach<T>(T component) where T : Component
    {
        component.Object = this;
        ComponentList.Add(component);
        Lifecycle.Added(component);
        return component;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The first component of this class or interface on the object itself.</summary>
    public T? Get<T>() where T : class
    {
        foreach (Component c in CollectionsMarshal.AsSpan(ComponentList))
            if (c is T found && !c.IsDestroyed) return found;
        return null;
    }

    /// <summary>The first one on the object or below it, in scene order.</summary>
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy) return null;
        if (Get<T>() is { } own) return own;
        foreach (SceneObject child in Children)
            if (!child.IsDestroyed && child.GetInChildren<T>(includeInactive) is { } found) return found;
        return null;
    }

    /// <summary>The first one on the object or above it.</summary>
    public T? GetInParents<T>(bool includeInactive = false) where T : class
    {
        // A component that is being destroyed still finds what its object lies in.
        for (SceneObject? o = this; !ReferenceEquals(o, null); o = o.Parent)
            if ((includeInactive || o.ActiveInHierarchy) && o.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>All components of this class or interface on the object itself.</summary>
    public List<T> GetAll<T>() where T : class
    {
        var found = new List<T>();
        GetAll(found);
        return found;
    }

    /// <summary>Adds them to a list that the caller reuses.</summary>
    public void GetAll<T>(List<T> into) where T : class
    {
        foreach (Component c in ComponentList) if (c is T found && !c.IsDestroyed) into.Add(found);
    }

    /// <summary>All on the object and below it, in scene order.</summary>
    public List<T> GetAllInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        GetAllInChildren(found, includeInactive);
        return found;
    }

    public void GetAllInChildren<T>(List<T> into, bool includeInactive = false) where T : class
    {
        if (IsDestroyed || !includeInactive && !ActiveInHierarchy) return;
        GetAll(into);
        foreach (SceneObject child in Children) child.GetAllInChildren(into, includeInactive);
    }

    /// <summary>Finds a descendant by its path of names, such as "Cab/Seat".</summary>
    public SceneObject? FindChild(string path)
    {
        int slash = path.IndexOf('/');
        string first = slash < 0 ? path : path[..slash];
        foreach (SceneObject child in Children)
            if (!child.IsDestroyed && child.Name == first)
                return slash < 0 ? child : child.FindChild(path[(slash + 1)..]);
        return null;
    }

    /// <summary>Names from the root down to this object.</summary>
    public string Path => IsRoot ? Name : $"{Parent!.Path}/{Name}";

    public void SetLayerOfAll(int layer)
    {
        Layer = layer;
        foreach (SceneObject child in Children) child.SetLayerOfAll(layer);
    }

    /// <summary>The first active object of this name in the loaded scenes.</summary>
    public static SceneObject? Find(string name) => Scenes.FirstActive(o => o.Name == name);

    /// <summary>Switches the object off for good: it equals null at once and is taken apart at the end of the frame.</summary>
    public void Destroy() => Lifecycle.Destroy(this);

    /// <summary>Destroys it after scaled seconds.</summary>
    public void Destroy(float seconds) => DelayedCalls.Add(this, seconds);

    public void DestroyNow() => Lifecycle.DestroyNow(this);

    internal void SetDestroyed()
    {
        IsDestroyed = true;
        ActiveInHierarchy = false;
        Transform.OnActiveChanged();
    }

    internal void LeaveParent()
    {
        if (IsRoot) Scene.Roots.Remove(this);
        else Parent!.Children.Remove(this);
    }
}
