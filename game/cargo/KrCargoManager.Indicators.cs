namespace Kr;

// What marks cargo, hooks and places on the ground. Static, so that machines can work in a scene without cargo.
public partial class KrCargoManager
{
    /// <summary>Marks a place on the ground.</summary>
    public static Mesh? targetIndicatorMesh;

    /// <summary>Marks what lies straight below a hook or bucket; the second one also points to the nearest cargo.</summary>
    public static Mesh? hookIndicatorMeshClear;
    public static Mesh? hookIndicatorMeshDirection;
    public static Material? hookIndicatorMaterial;

    /// <summary>Marks where a hook takes cargo, before and after it has chosen the piece.</summary>
    public static Mesh? indicatorMeshDefault;
    public static Mesh? indicatorMeshTriggered;

    /// <summary>Also for the ghost of a piece where it would be put down.</summary>
    public static Material? indicatorMaterial;
    public static Material? indicatorMaterialTint;

    /// <summary>Marks a cell of a cargo area.</summary>
    public static Mesh? cargoGridIndicator;
    public static Mesh? basicCube;
    public static Mesh? drillingIndicatorAdditionalMesh;

    /// <summary>A copy of its own for whoever colours it.</summary>
    public static Material? hookIndicatorMaterialInstance;

    /// <summary>A hook works now, so cargo shows where it can be taken.</summary>
    public bool HookComponentActive { private get; set; }
}
