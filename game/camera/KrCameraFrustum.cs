using System.Runtime.CompilerServices;

namespace Kr;

/// <summary>Tells what a camera can see, so that nobody works for what is out of view.</summary>
public sealed partial class KrCameraFrustum
{
    public enum FrustumState { Outside = 0, Inside = 1, Intersect = 2 }

    public const int NEAR = 0, LEFT = 1, RIGHT = 2, BOTTOM = 3, TOP = 4, FAR = 5, PLANE_COUNT = 6;

    /// <summary>The camera has moved or turned since the update before.</summary>
    public bool hasChangedSinceLastFrame;

    // Unit normals pointing inwards and the distance against them.
    private readonly Vector4[] planes = new Vector4[PLANE_COUNT];
    private float farPlaneDistance;
    private Vector3 lastFramePosition;
    private Quaternion lastFrameRotation;

    public void UpdatePlanes(Camera camera)
    {
        Vector3 position = camera.Transform.Position;
        Quaternion rotation = camera.Transform.Rotation;
        hasChangedSinceLastFrame = !position.AlmostEquals(lastFramePosition) || Quaternion.Dot(rotation, lastFrameRotation) <= 0.999999f
            || MathF.Abs(camera.Far - farPlaneDistance) >= 1e-6f * MathF.Max(camera.Far, farPlaneDistance);
        if (hasChangedSinceLastFrame)
        {
            lastFramePosition = position;
            lastFrameRotation = rotation;
            farPlaneDistance = camera.Far;
        }
        Frustum seen = camera.Frustum;
        planes[LEFT] = seen[0];
        planes[RIGHT] = seen[1];
        planes[BOTTOM] = seen[2];
        planes[TOP] = seen[3];
        planes[NEAR] = seen[4];
        planes[FAR] = seen[5];
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private float Distance(int plane, in Vector3 point) => Vector4.Dot(planes[plane], new Vector4(point, 1));

    public bool IsSphereInFrustum(in Vector3 centre, float radius) => GetSphereState(centre, radius) != FrustumState.Outside;

    /// <summary>As above, for a camera that sees no further than the given distance.</summary>
    public bool IsSphereInFrustum(in Vector3 centre, float farDistance, float radius)
    {
        for (int i = 0; i < FAR; i++) if (Distance(i, centre) < -radius) return false;
        return Distance(FAR, centre) + (farDistance - farPlaneDistance) >= -radius;
    }

    public FrustumState GetSphereState(in Vector3 centre, float radius)
    {
        var state = FrustumState.Inside;
        for (int i = 0; i < PLANE_COUNT; i++)
        {
            float distance = Distance(i, centre);
            if (distance < -radius) return FrustumState.Outside;
            if (distance <= radius) state = FrustumState.Intersect;
        }
        return state;
    }

    public bool IsSphereCompletelyInFrustum(in Vector3 centre, float radius) => GetSphereState(centre, radius) == FrustumState.Inside;

    /// <summary>A box that only touches a plane from outside is not seen.</summary>
    public bool IsBoxInFrustum(in Bounds box)
    {
        for (int i = 0; i < PLANE_COUNT; i++) if (Distance(i, Farthest(box, i)) <= 0) return false;
        return true;
    }

    public bool IsBoxApproxInFrustum(in Vector3 centre, in Vector3 extents) =>
        IsSphereInFrustum(centre, Vector3.Abs(extents).GetHighestComponent());

    public FrustumState GetAABBState(in Bounds box)
    {
        var state = FrustumState.Inside;
        for (int i = 0; i < PLANE_COUNT; i++)
        {
            if (Distance(i, Farthest(box, i)) < 0) return FrustumState.Outside;
            if (Distance(i, Nearest(box, i)) < 0) state = FrustumState.Intersect;
        }
        return state;
    }

    public bool IsAABBInFrumstum(in Bounds box) => GetAABBState(box) != FrustumState.Outside;

    /// <summary>The corner that lies furthest on the seen side of a plane.</summary>
    private Vector3 Farthest(in Bounds box, int plane) => box.Center + box.Extents * Side(plane);

    private Vector3 Nearest(in Bounds box, int plane) => box.Center - box.Extents * Side(plane);

    private Vector3 Side(int plane)
    {
        Vector4 p = planes[plane];
        return new(p.X >= 0 ? 1 : -1, p.Y >= 0 ? 1 : -1, p.Z >= 0 ? 1 : -1);
    }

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
