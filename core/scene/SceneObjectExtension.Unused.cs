namespace Kr;

// What the delivered game never uses.
public static partial class SceneObjectExtension
{
    /// <summary>Names from the root down to the object; "null" when there is none.</summary>
    [Unused] public static string GetNameWithParents(this SceneObject? o) => o ? o.Path : "null";

    [Unused] public static T GetOrAddComponent<T>(this SceneObject o) where T : Component, new() => o.GetOrAdd<T>();

    /// <summary>Assets are shared and stay, whatever is asked.</summary>
    [Unused] public static void SaveDestroy(this SceneObject? o, bool allowDestroyingAssets = false) => Destroy(o);

    [Unused]
    public static void SetNameDevOnly(this EngineObject? thing, string format, params object[] arguments) =>
        SetNameDevOnly(thing, string.Format(System.Globalization.CultureInfo.InvariantCulture, format, arguments));
}
