namespace Kr;

// What the delivered game never uses.
public partial class KrCameraFrustum
{
    /// <summary>Metres from a point to a plane; positive on the side that the camera sees.</summary>
    [Unused] public float DistanceFromPlane(int plane, float x, float y, float z) => Distance(plane, new Vector3(x, y, z));

    /// <summary>Tells whether the camera sees any part of a sphere. The origin of the matrix is its centre.</summary>
    [Unused] public bool IsSphereInFrustum(in Matrix4x4 localToWorld, float radius) => IsSphereInFrustum(localToWorld.Translation, radius);

    [Unused] public bool isSphereBehindPlane(Vector3 centre, int plane, float radius) => Distance(plane, centre) < -radius;

    [Unused] public bool IsBoxInFrustum(BoxCollider box) => IsBoxInFrustum(box.Bounds);

    /// <summary>A quick test that misses the tips of long boxes.</summary>
    [Unused] public bool IsBoxApproxInFrustum(in Bounds box) => IsBoxApproxInFrustum(box.Center, box.Extents);

    [Unused] public bool IsAABBCompletelyInFrumstum(in Bounds box) => GetAABBState(box) == FrustumState.Inside;

    /// <summary>The mesh as it is, without the place of an object.</summary>
    [Unused] public bool IsAABBInFrumstum(Mesh mesh) => IsAABBInFrumstum(mesh.Bounds);

    [Unused] public bool IsAABBInFrumstum(MeshRenderer renderer) => IsAABBInFrumstum(renderer.WorldBounds);
}
