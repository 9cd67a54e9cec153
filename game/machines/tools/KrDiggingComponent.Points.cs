/*
 * Answers whether a place in the world touches the outside or the inside of the bucket. While
 * useOldVersion is off, both questions go straight to the box tests; otherwise a tree finds the
 * nearest stored point, and the place is compared with it by half a texel. The trees give indices
 * into the point arrays, so whoever changes an array must call CreateKDTrees again.
 */
namespace Kr.MachineSystem;

// The older test of what the bucket touches: by points in its volumes instead of boxes.
public partial class KrDiggingComponent
{
    /// <summary>
    /// InitComponent builds the trees only if this is already set; switched on later without
    /// CreateKDTrees, both tests answer false.
    /// </summary>
    [Unused] public bool useOldVersion;

    /// <summary>The volumes from which the points are taken.</summary>
    [Unused] public MeshCollider? innerVolumeCollider, outerVolumeCollider;

    /// <summary>Points inside the bucket and around it, in its own space.</summary>
    public Vector3[] innerPoints = [], outerPoints = [];

    public KrKDTree? InnerKDTree { get; private set; }

    public KrKDTree? OuterKDTree { get; private set; }

    public void CreateKDTrees()
    {
        InnerKDTree = KrKDTree.makeFromPoints(innerPoints);
        OuterKDTree = KrKDTree.makeFromPoints(outerPoints);
    }

    public void ClearKDTrees() => InnerKDTree = OuterKDTree = null;

    [Unused]
    public void ClearPoints()
    {
        // The trees must go too, as their indices would point past the end of the emptied arrays.
        ClearKDTrees();
        innerPoints = outerPoints = [];
    }

    /// <summary>Takes the points anew; for whoever makes templates.</summary>
    [Unused]
    public void PreCalculatePoints()
    {
        if (!meshRenderer) Log.Error("No MeshRenderer found.", Object);
        else if (!innerVolumeCollider) Log.Error("No inner volume collider found.", Object);
        else if (!outerVolumeCollider) Log.Error("No outer volume collider found.", Object);
        else
        {
            innerPoints = GetPoints(innerVolumeCollider);
            outerPoints = GetPoints(outerVolumeCollider);
            CreateKDTrees();
        }
    }

    private Vector3[] GetPoints(MeshCollider volume) =>
        KrEarthLogicCommon.GetPointsInColliders(Transform, [volume], meshRenderer!.WorldBounds, pointSize, shifted: false,
            checkMagnitude: false);

    private bool TouchesOutside(Vector3 at) =>
        !useOldVersion ? OuterContainsTest(at)
        : FindNearest(OuterKDTree, outerPoints, at, out Vector3 nearest)
            && KrEarthLogicCommon.CheckPointInSphere(at, nearest, halfTerrainResolution);

    /// <summary>
    /// Unlike outside, height above the nearest point has no limit here, so earth standing over it
    /// counts as well.
    /// </summary>
    private bool TouchesInside(Vector3 at) =>
        !useOldVersion ? InnerContainsTest(at)
        : FindNearest(InnerKDTree, innerPoints, at, out Vector3 nearest)
            && KrEarthLogicCommon.CheckPointInOrAboveSphere(at, nearest, halfTerrainResolution);

    /// <summary>
    /// Searches in the bucket's own space, where the points stay valid while it moves; a missing
    /// tree gives -1 and so false.
    /// </summary>
    private bool FindNearest(KrKDTree? tree, Vector3[] points, Vector3 at, out Vector3 nearest)
    {
        int found = tree?.findNearest(Transform.ToLocalPoint(at)) ?? -1;
        nearest = found < 0 ? default : Transform.ToWorldPoint(points[found]);
        return found >= 0;
    }
}
