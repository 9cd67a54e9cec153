namespace Kr;

public static class SceneObjectExtension
{
    /// <summary>Names from the root down to the object; "null" when there is none.</summary>
    [Unused] public static string GetNameWithParents(this SceneObject? o) => o ? o.Path : "null";

    [Unused] public static T GetOrAddComponent<T>(this SceneObject o) where T : Component, new() => o.GetOrAdd<T>();

    public static void Destroy(this SceneObject? o)
    {
        if (o) o.Destroy();
    }

    /// <summary>Assets are shared and stay, whatever is asked.</summary>
    [Unused] public static void SaveDestroy(this SceneObject? o, bool allowDestroyingAssets = false) => Destroy(o);

    /// <summary>True also for scene objects and components that were destroyed.</summary>
    public static bool IsNull(this object? thing) => thing is null or EngineObject { IsDestroyed: true };

    /// <summary>Names something for those who look at the scene; a component gives its object the name.</summary>
    public static void SetNameDevOnly(this EngineObject? thing, string name)
    {
        if (!thing) return;
        if (thing is Component component) component.Object.Name = name;
        else thing.Name = name;
    }

    [Unused]
    public static void SetNameDevOnly(this EngineObject? thing, string format, params object[] arguments) =>
        SetNameDevOnly(thing, string.Format(System.Globalization.CultureInfo.InvariantCulture, format, arguments));
}
