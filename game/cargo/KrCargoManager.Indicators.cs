namespace Kr;

public partial class KrCargoManager
{
    /// <summary>Marks a place on the ground.</summary>
    public static Mesh? targetIndicatorMesh;

    /// <summary>Marks what lies straight below a hook or bucket.</summary>
    public static Mesh? hookIndicatorMeshClear;
    public static Material? hookIndicatorMaterial;
}
