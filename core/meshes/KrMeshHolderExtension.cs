namespace Kr;

[Unused]
public static class KrMeshHolderExtension
{
    /// <summary>Where a component's mesh lies on the disk: nowhere, for meshes are made by code.</summary>
    public static string GetAssetPath(this Component holder) => "";
}
