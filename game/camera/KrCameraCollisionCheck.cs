using Kr.MachineSystem;

namespace Kr;

/// <summary>Asks the world what stands in the camera's way. Triggers never do.</summary>
public class KrCameraCollisionCheck : KrBehaviour
{
    /// <summary>Metres across up to which an obstacle counts as a post, which hides nothing.</summary>
    private const float WidestPost = 0.9f;

    /// <summary>Metres by which balconies reach beyond a house's solid box, and the height from which on it may have some.</summary>
    private const float JutsOut = 1.5f, HouseHeight = 8;

    /// <summary>
    /// Metres by which a pitched roof rises above a house's solid box, and the least width and height of one that may have such a roof.
    /// </summary>
    private const float RoofHeight = 3, RoofWidth = 5, EavesHeight = 2.4f;

    /// <summary>Metres beside the camera within which a wall would fill half of the picture.</summary>
    private const float CloseBy = 2.5f;

    /// <summary>Metres per second above which a machine only passes by.</summary>
    private const float StandsStill = 0.3f;

    /// <summary>Layers that block the view, the ground, and what the camera must not enter.</summary>
    public int positionCollisionMask, terrainCollisionMask, sphereCollisionMask;

    /// <summary>Houses and what stands about don't block the view: they are not drawn before the player's machine.</summary>
    public bool SeesThrough { get; set; }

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

    /// <summary>Whether a house, the ground or another machine that is parked there hides a point of a machine.</summary>
    public bool IsHidden(Vector3 point, Vector3 eye, KrMachine machine)
    {
        if (Blocks(point, eye, out _, positionCollisionMask) || RoofBlocks(point, eye, out _)) return true;
        Physics.RaycastAll(point, eye - point, hits, Vector3.Distance(point, eye), KrLayerManager.MachineLayers, TriggerQuery.Ignore);
        foreach (RayHit hit in hits) if (IsParkedBeside(machine, hit.Collider)) return true;
        return false;
    }

    /// <summary>Metres that the camera can draw back on its way from start to end, with no balcony before it or roof below.</summary>
    public float FreeWay(Vector3 start, Vector3 end)
    {
        float way = Vector3.Distance(start, end);
        if (way < 0.01f) return way;
        if (!Blocks(start, end + (end - start) * (JutsOut / way), out RayHit hit, positionCollisionMask))
            return RoofBlocks(start, end, out hit) ? MathF.Min(hit.Distance, way) : way;
        bool isHouse = hit.Collider is BoxCollider && hit.Collider.Bounds.Size.Y > HouseHeight;
        return Math.Clamp(hit.Distance - (isHouse ? JutsOut : 0), 0, way);
    }

    /// <summary>Metres from the start to the ground; 0 when there is none in between.</summary>
    public float SimpleTerrainCollision(Vector3 start, Vector3 end) =>
        Blocks(start, end, out RayHit hit, terrainCollisionMask) ? hit.Distance : 0;

    /// <summary>Metres of earth above a point: it may lie in a heap, or below the edge of a pit.</summary>
    public float EarthAbove(Vector3 point)
    {
        const float High = 50;
        int earth = KrLayerManager.Mask(KrLayer.DigableGround);
        return Blocks(point + Vector3.UnitY * High, point, out RayHit hit, earth) ? High - hit.Distance : 0;
    }

    /// <summary>
    /// How many metres a camera must come nearer to its target so that nothing reaches into its picture: looks back from the nearest
    /// place allowed, through the middle and the corners of the picture.
    /// </summary>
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

    /// <summary>Adds the solid boxes of all houses that hide a place from a camera, or fill its picture from close by.</summary>
    public void FindHouses(Vector3 place, Transform camera, List<Collider> found)
    {
        int houses = KrLayerManager.Mask(KrLayer.Default);
        for (int side = -1; side <= 1; side++)
        {
            Vector3 way = camera.Position + side * CloseBy * camera.Right - JutsOut * Vector3.UnitY - place;
            Physics.RaycastAll(place, way, hits, way.Length(), houses, TriggerQuery.Ignore);
            foreach (RayHit hit in hits)
            {
                Vector3 size = hit.Collider.Bounds.Size;
                if (MathF.Min(size.X, size.Z) > RoofWidth && !found.Contains(hit.Collider)) found.Add(hit.Collider);
            }
        }
    }

    public bool SphereIntersection(Vector3 position, float radius)
    {
        Physics.OverlapSphere(position, radius, touched, sphereCollisionMask, TriggerQuery.Ignore);
        foreach (Collider collider in touched) if (Counts(collider)) return true;
        return false;
    }

    /// <summary>
    /// Only what stands still and hides something: the load in a truck is ground, too, but drives along, and a lamp post or a trunk would
    /// only make the camera jump.
    /// </summary>
    private bool Counts(Collider collider) =>
        !collider.Body && MathF.Max(collider.Bounds.Size.X, collider.Bounds.Size.Z) > WidestPost
            && !(SeesThrough && collider.Object.Layer == (int)KrLayer.Default);

    /// <summary>What the machine tows or carries isn't beside it.</summary>
    private static bool IsParkedBeside(KrMachine machine, Collider collider)
    {
        if (!collider.Body || collider.Body!.Velocity.Length() > StandsStill) return false;
        KrMachine? other = collider.GetInParents<KrMachine>();
        if (!other || other == machine || Carries(machine, other!)) return false;
        return !machine.HasConnectedPassiveCoupling
            || other != machine.ConnectedPassiveMachine && !Carries(machine.ConnectedPassiveMachine!, other!);
    }

    private static bool Carries(KrMachine machine, KrMachine load)
    {
        if (!machine.machineTrigger) return false;
        BoxCollider deck = machine.machineTrigger!;
        Vector3 place = Vector3.Abs(deck.Transform.ToLocalPoint(load.GetPosition()) - deck.Center) * 2;
        return place.X < deck.Size.X && place.Z < deck.Size.Z;
    }

    private bool RoofBlocks(Vector3 start, Vector3 end, out RayHit hit)
    {
        if (!Blocks(start, end - Vector3.UnitY * RoofHeight, out hit, positionCollisionMask)) return false;
        if (hit.Collider is not BoxCollider) return false;
        Vector3 size = hit.Collider.Bounds.Size;
        return MathF.Min(size.X, size.Z) > RoofWidth && size.Y > EavesHeight;
    }

    private bool Blocks(Vector3 start, Vector3 end, out RayHit hit, int layers)
    {
        if (!Physics.Linecast(start, end, out hit, layers, TriggerQuery.Ignore)) return false;
        if (Counts(hit.Collider)) return true;
        Physics.RaycastAll(start, end - start, hits, Vector3.Distance(start, end), layers, TriggerQuery.Ignore);
        foreach (RayHit next in hits)
        {
            if (!Counts(next.Collider)) continue;
            hit = next;
            return true;
        }
        return false;
    }
}
