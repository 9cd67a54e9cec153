namespace Kr;

public partial class KrCargoManager
{
    /// <summary>Marks a place on the ground.</summary>
    public static Mesh? targetIndicatorMesh;
    public static Material? hookIndicatorMaterial;
}
