using Kr.MachineSystem;

namespace Kr;

/// <summary>Asks where the ground is in the camera's way. Other things fade before the player's machine.</summary>
public class KrCameraCollisionCheck : KrBehaviour
{
    /// <summary>Layers that block the view, the ground, and what the camera must not enter.</summary>
    public int positionCollisionMask, terrainCollisionMask, sphereCollisionMask;

    private readonly List<Vector3> hitPoints = [];
    private readonly List<RayHit> hits = [];
    private readonly List<Collider> touched = [];

    public override void Init()
    {
        if (!KrLayerManager.Instance) return;
        positionCollisionMask = KrLayerManager.CameraPositionCollision;
        terrainCollisionMask = KrLayerManager.Earth;
        sphereCollisionMask = KrLayerManager.CameraSphereCollision;
    }

    /// <summary>Metres from the first obstacle to the end; 0 for a free way.</summary>
    public float SimpleCollision(Vector3 start, Vector3 end) => SimpleCollision(start, end, out _);

    public float SimpleCollision(Vector3 start, Vector3 end, out RayHit hit) =>
        Blocks(start, end, out hit, positionCollisionMask) ? Vector3.Distance(hit.Point, end) : 0;

    /// <summary>Metres from the start to the ground; 0 when there is none in between.</summary>
    [Unused]
    public float SimpleTerrainCollision(Vector3 start, Vector3 end) =>
        Blocks(start, end, out RayHit hit, terrainCollisionMask) ? hit.Distance : 0;

    /// <summary>Metres of earth above a point: it may lie in a heap, or below the edge of a pit.</summary>
    public float EarthAbove(Vector3 point)
    {
        const float High = 50;
        int earth = KrLayerManager.Mask(KrLayer.DigableGround);
        return Blocks(point + Vector3.UnitY * High, point, out RayHit hit, earth) ? High - hit.Distance : 0;
    }

    /// <summary>Metres that a camera must come nearer for a clear picture: looks back through its middle and its corners.</summary>
    public float NearClipPlaneCollisionCheck(Vector3 camPosition, Vector3 targetPosition, float minCamDistance, Transform cameraPivot)
    {
        Camera? camera = KrCameraManager.CurrentCamera;
        if (!camera)
        {
            Log.Error("No Camera assigned.");
            return 0;
        }
        Vector3 forward = cameraPivot.Forward, nearest = targetPosition - forward * minCamDistance;
        float way = Vector3.Distance(camPosition, nearest);
        float halfHeight = MathF.Tan(camera.FieldOfView * (MathF.PI / 360)) * camera.Near;
        Vector3 up = cameraPivot.Up * halfHeight, right = cameraPivot.Right * (halfHeight * Display.Width / Display.Height);
        Vector3 middle = nearest + forward * camera.Near, back = -forward * way;
        float free = way;
        foreach (Vector3 point in (ReadOnlySpan<Vector3>)[middle, middle + up - right, middle + up + right, middle - up - right,
            middle - up + right])
            if (Blocks(point, point + back, out RayHit hit, positionCollisionMask)) free = MathF.Min(free, hit.Distance);
        return way - free;
    }

    /// <summary>All places at which a line enters something, the nearest first. The list serves again in the next call.</summary>
    public List<Vector3> RayCastAllCollision(Vector3 start, Vector3 end)
    {
        hitPoints.Clear();
        Physics.RaycastAll(start, end - start, hits, Vector3.Distance(start, end), positionCollisionMask, TriggerQuery.Ignore);
        foreach (RayHit hit in hits) hitPoints.Add(hit.Point);
        return hitPoints;
    }

    public bool SphereIntersection(Vector3 position, float radius)
    {
        Physics.OverlapSphere(position, radius, touched, sphereCollisionMask, TriggerQuery.Ignore);
        foreach (Collider collider in touched) if (IsGround(collider)) return true;
        return false;
    }

    /// <summary>The land, and earth that can be dug unless a truck carries it. Poured concrete is part of a building.</summary>
    private static bool IsGround(Collider collider) =>
        !collider.Body && (collider is MeshCollider || collider.Object.Layer != (int)KrLayer.Default)
        && !collider.Get<KrConcreteLogicParent>();

    private bool Blocks(Vector3 start, Vector3 end, out RayHit hit, int layers)
    {
        // Mostly the way is free, or ground comes first: a single ray tells that sooner.
        if (!Physics.Linecast(start, end, out hit, layers, TriggerQuery.Ignore)) return false;
        if (IsGround(hit.Collider)) return true;
        Physics.RaycastAll(start, end - start, hits, Vector3.Distance(start, end), layers, TriggerQuery.Ignore);
        hit = hits.Find(static next => IsGround(next.Collider));
        return hit.Collider;
    }
}
