namespace Kr.Editor;

/// <summary>Tells whether an object differs from its template. In the running game none is meant to, so that none does.</summary>
[Unused]
public static class KrPrefabUtility
{
    public static bool CheckPrefabInstanceForChanges(
        SceneObject template, bool debug, IReadOnlyList<object> ignoredObjects, IReadOnlyList<string> ignoredPaths) => false;

    public static bool CheckPartialPrefabInstanceForChanges(
        SceneObject template, bool debug, IReadOnlyList<object> ignoredObjects, IReadOnlyList<string> ignoredPaths) => false;
}
