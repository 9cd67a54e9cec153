namespace Kr;

public static partial class SceneObjectExtension
{
    public static void Destroy(this SceneObject? o)
    {
        if (o) o.Destroy();
    }

    /// <summary>True also for scene objects and components that were destroyed.</summary>
    public static bool IsNull(this object? thing) => thing is null or EngineObject { IsDestroyed: true };

    /// <summary>Names something for those who look at the scene; a component gives its object the name.</summary>
    public static void SetNameDevOnly(this EngineObject? thing, string name)
    {
        if (!thing) return;
        if (thing is Component component) component.Object.Name = name;
        else thing.Name = name;
    }
}
