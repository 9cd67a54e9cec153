using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.Pooling;

/// <summary>Knows all solid boxes of the present tiles, and puts colliders where the player's machine may run into one.</summary>
public sealed class KrBoxColliderPool
{
    /// <summary>Below this measure of its ground plan a box is too slender to stop the camera.</summary>
    private const float Slender = 3;

    private const string StaticCar = "staticCar";

    /// <summary>Records that are looked at in a frame.</summary>
    public int nodesPerFrame = 100;

    /// <summary>Colliders that exist.</summary>
    public int populatedCollider;

    private readonly List<KrDynamicCollider> activeCollider = new(3000);
    private readonly Stack<SceneObject> cachedCollider;
    private readonly SceneObject parent;
    private readonly Transform? origin;
    private readonly uint maxCapacity;
    private readonly float sqrDistance, sqrCsDistance;
    private int currentIndex;

    /// <param name="origin">Middle of the range while there is no machine.</param>
    /// <param name="initial">Colliders that are made at once.</param>
    /// <param name="max">Idle ones that are kept.</param>
    /// <param name="distance">Metres from the machine within which boxes are solid.</param>
    public KrBoxColliderPool(SceneObject parent, Transform? origin, uint initial, uint max, float distance)
    {
        (this.parent, this.origin, maxCapacity) = (parent, origin, max);
        cachedCollider = new((int)max);
        sqrDistance = distance * distance;
        sqrCsDistance = KrMachineManager.SKIP_LOADING_SCREEN_DISTANCE * KrMachineManager.SKIP_LOADING_SCREEN_DISTANCE;
        Grow(initial);
    }

    /// <summary>Colliders that are placed in a frame; one more may be.</summary>
    public int MovesPerFrame { get; set; } = 5;

    /// <summary>All records that the pool knows, whether a collider stands for them or not.</summary>
    [Unused] public List<KrDynamicCollider> ActiveCollider => activeCollider;

    /// <summary>Idle colliders.</summary>
    [Unused] public int CurrentCapacity => cachedCollider.Count;

    /// <summary>Every record in range was found to have its collider since the last one came.</summary>
    public bool IsComplete { get; private set; } = true;

    public void Grow(uint count)
    {
        for (; count > 0 && cachedCollider.Count < maxCapacity; count--) Store(InstantiateObject());
    }

    public SceneObject InstantiateObject()
    {
        populatedCollider++;
        var made = new SceneObject("BoxCollider", parent);
        made.Transform.Position = KrDynamicCollider.STORE_POSITION;
        made.Add<BoxCollider>(static box => box.Enabled = false);
        return made;
    }

    public SceneObject Fetch() => cachedCollider.TryPop(out SceneObject? idle) ? idle : InstantiateObject();

    public void Store(SceneObject? collider)
    {
        if (!collider)
        {
            Log.Error("The BoxCollider you want to store is null");
            return;
        }
        if (cachedCollider.Count < maxCapacity)
        {
            collider.Get<BoxCollider>()!.Enabled = false;
            cachedCollider.Push(collider);
            return;
        }
        populatedCollider--;
        collider.Destroy();
    }

    public void Add(KrDynamicCollider record, bool activateInstant)
    {
        activeCollider.Add(record);
        IsComplete = false;
        if (activateInstant) Activate(record);
    }

    public void AddRange(IEnumerable<KrDynamicCollider> records, bool activateInstant)
    {
        foreach (KrDynamicCollider record in records) Add(record, activateInstant);
    }

    /// <summary>Removes what belongs to a tile and to nothing else.</summary>
    public void Remove(int x, int z, bool instantClear) =>
        Remove(record => record.gridCoordsX == x && record.gridCoordsZ == z && record.constructionSiteID.Length == 0);

    public void Remove(string constructionSiteID) => Remove(record => record.constructionSiteID == constructionSiteID);

    /// <summary>A home base may lie across two tiles: what stands in the other one stays.</summary>
    public void Remove(string constructionSiteID, Int2 tile) => Remove(record => record.constructionSiteID == constructionSiteID
        && record.gridCoordsX == tile.x && record.gridCoordsZ == tile.y);

    /// <summary>What is broken when a machine runs into one of the pool's colliders.</summary>
    public KrText DamageOf(SceneObject collider) =>
        activeCollider.Find(record => record.reference == collider)?.damage ?? KrText.trafficDamage;

    /// <summary>To be called in each frame.</summary>
    public void UpdateRange()
    {
        Vector3 center = Center;
        int end = Math.Min(currentIndex + nodesPerFrame, activeCollider.Count), moves = 0;
        for (; currentIndex < end; currentIndex++)
        {
            KrDynamicCollider record = activeCollider[currentIndex];
            bool isNear = IsNear(record, center);
            if (record.isActive && !isNear) Release(record);
            else if (!record.isActive && isNear)
            {
                Activate(record);
                // The rest waits for the next frame, which begins with this record.
                if (++moves > MovesPerFrame) return;
            }
        }
        if (currentIndex < activeCollider.Count) return;
        currentIndex = 0;
        IsComplete = true;
    }

    /// <summary>Destroys idle colliders.</summary>
    public void Reduce(int value)
    {
        for (; value > 0 && cachedCollider.TryPop(out SceneObject? idle); value--)
        {
            populatedCollider--;
            idle.Destroy();
        }
    }

    /// <summary>No collider is left. The records stay, and get theirs again when the range is next looked at.</summary>
    public void ClearPool()
    {
        foreach (KrDynamicCollider record in activeCollider)
            if (record.isActive) Release(record);
        Reduce(cachedCollider.Count);
        populatedCollider = 0;
    }

    /// <summary>Forgets all records, and keeps the colliders for others.</summary>
    public void ForgetAll() => Remove(static _ => true);

    [Unused]
    public void ProcessPoolItems(Action<SceneObject> callback)
    {
        foreach (SceneObject idle in cachedCollider) callback(idle);
    }

    private Vector3 Center
    {
        get
        {
            KrMachine? machine = KrMachineManager.CurrentMachine;
            if (machine && machine.MainTransform is { } place) return place.Position;
            return origin is null ? Vector3.Zero : origin.Position;
        }
    }

    private bool IsNear(KrDynamicCollider record, Vector3 center)
    {
        bool isOfTile = record.constructionSiteID.Length == 0 || record.constructionSiteID.IgnoreCaseContains(StaticCar);
        return KrUtil.Distance2dSqr(center, record.position + record.colliderCenter) < (isOfTile ? sqrDistance : sqrCsDistance);
    }

    private void Activate(KrDynamicCollider record)
    {
        record.reference = Fetch();
        record.isActive = true;
        Place(record, record.reference);
    }

    private static void Place(KrDynamicCollider record, SceneObject on)
    {
        bool isSlender = (record.colliderSize.X + record.scale.X) * (record.colliderSize.Z + record.scale.Z) < Slender;
        on.Layer = isSlender ? (int)KrLayer.Water : record.layer;
        on.Name = record.constructionSiteID;
        on.Transform.SetPose(record.position, record.rotation);
        on.Transform.LocalScale = record.scale;
        BoxCollider box = on.Get<BoxCollider>()!;
        box.Center = record.colliderCenter;
        box.Size = record.colliderSize;
        box.Enabled = true;
    }

    private void Release(KrDynamicCollider record)
    {
        record.ResetToStorePosition();
        Store(record.reference);
        record.reference = null;
        record.isActive = false;
    }

    private void Remove(Predicate<KrDynamicCollider> isGone)
    {
        foreach (KrDynamicCollider record in activeCollider)
            if (record.isActive && isGone(record)) Release(record);
        activeCollider.RemoveAll(isGone);
        currentIndex = 0;
    }
}
