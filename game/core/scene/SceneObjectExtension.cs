namespace Kr;

public static class SceneObjectExtension
{
    /// <summary>Names from the root down to the object; "null" when there is none.</summary>
    public static string GetNameWithParents(this SceneObject? o) => o ? o.Path : "null";
}
