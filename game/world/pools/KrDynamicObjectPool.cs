/*
 * Lends reusable scene objects to tiles and construction sites, which hand in lists of what stands
 * where. A tile's things come out once it is both loaded and activated, in either order; a site's
 * once it is added. Those calls only put a container into activeTiles: UpdatePool then works
 * through its list, over several frames if need be, as soon as Init has fetched the templates. A
 * thing that is hit moves from its container to collidedObjects, and returns to the idle stack of
 * its id when its timer runs out. After ClearPool, tiles and sites must be announced anew.
 */
using System.Collections;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.VisualFx;

namespace Kr.Pooling.DynamicObject;

/// <summary>Puts out the loose things of the present tiles, and takes back what was knocked away.</summary>
public sealed class KrDynamicObjectPool
{
    public const string POOL_DATA_PATH = "DynamicPoolData";

    /// <summary>Things that are put out in a frame.</summary>
    private const int PerFrame = 20;

    /// <summary>Metres: as far as the longest train reaches.</summary>
    private const float AwakeDistance = 35;

    /// <summary>
    /// Sites carry this as their coordinate, so that TileDeactivated, which searches activeTiles by
    /// coordinate, does not take a site for a tile.
    /// </summary>
    private static readonly Int2 NoTile = new(int.MinValue, int.MinValue);

    private sealed class TileContainer(KrDynamicObjectNodeData sourceData, Int2 tileCoord)
    {
        public readonly KrDynamicObjectNodeData SourceData = sourceData;
        public readonly Int2 TileCoord = tileCoord;
        public readonly List<KrDynamicObjectScript> ActiveObjects = [];

        /// <summary>Things of the source that have had their turn.</summary>
        public int Spawned;
    }

    /// <summary>
    /// Idle things by object id. A stack must outlast the things of its id that are out, since
    /// PoolObject looks it up without a check.
    /// </summary>
    private readonly Dictionary<int, Stack<KrDynamicObjectScript>> objectPool = [];
    private readonly Dictionary<int, Template> templateDict = [];
    /// <summary>
    /// Keeps a tile's container after the tile is deactivated, so that it can be activated again
    /// without a new load.
    /// </summary>
    private readonly Dictionary<Int2, TileContainer> gridToContainer = [];
    private readonly List<TileContainer> activeTiles = new(9);
    /// <summary>
    /// Also holds tiles that were activated before their data came; TileLoaded looks here to catch
    /// up.
    /// </summary>
    private readonly HashSet<Int2> activeTileCoords = [];
    private readonly Dictionary<string, TileContainer> siteToContainer = [];
    private readonly List<KrDynamicObjectScript> collidedObjects = new(2);
    private bool isInitialized, active, onlyBatch;

    /// <summary>Off, nothing loose stands in the world.</summary>
    [Unused] public bool IsActive { get => active; set => SetActive(value); }

    /// <summary>Things that stand or fly in the world now.</summary>
    [Unused] public int Count => activeTiles.Sum(static tile => tile.ActiveObjects.Count) + collidedObjects.Count;

    /// <summary>Everything loose is there.</summary>
    public bool IsComplete => !isInitialized || activeTiles.TrueForAll(static tile => tile.Spawned == tile.SourceData.data!.Length);

    public void SetActive(bool value)
    {
        if (active == value) return;
        active = value;
        // Init runs over several frames. Until it is through, UpdatePool does nothing and
        // IsComplete is true.
        if (value) KrPoolManager.Instance.StartRoutine(Init());
        else ClearPool();
    }

    public IEnumerator Init()
    {
        if (isInitialized) yield break;
        templateDict.Clear();
        if (!Resources.Exists<KrDynamicObjectPoolData>(POOL_DATA_PATH)
            || Resources.Load<KrDynamicObjectPoolData>(POOL_DATA_PATH) is not { } data)
        {
            Log.Error("Can't load KrDynamicObjectPoolData at path " + POOL_DATA_PATH);
            yield break;
        }
        yield return data.GenerateDict(templateDict);
        // Removing a handler that is not there does no harm, so this pair leaves one subscription
        // however often Init gets here.
        KrQualitySettings.onQualitySettingsChanged -= OnQualitySettingsChanged;
        KrQualitySettings.onQualitySettingsChanged += OnQualitySettingsChanged;
        OnQualitySettingsChanged(KrQualitySettings.CurrentSettings);
        isInitialized = true;
        active = true;
    }

    public void ClearPool()
    {
        // Things in use go back to their stacks first, so that the loop below destroys them along
        // with the idle ones. Were objectPool emptied earlier, PoolObject would find no stack and
        // throw.
        foreach (TileContainer tile in activeTiles) CleanUpContainer(tile);
        activeTiles.Clear();
        PoolCollided();
        foreach (Stack<KrDynamicObjectScript> idle in objectPool.Values)
            foreach (KrDynamicObjectScript thing in idle) thing.Object.Destroy();
        objectPool.Clear();
        gridToContainer.Clear();
        siteToContainer.Clear();
        templateDict.Clear();
        activeTileCoords.Clear();
        KrQualitySettings.onQualitySettingsChanged -= OnQualitySettingsChanged;
        isInitialized = false;
        active = false;
    }

    public void TileLoaded(Int2 coord, KrDynamicObjectNodeData nodeData)
    {
        // The first data for a coordinate wins until ClearPool. Its array may be empty but not
        // null, because UpdatePool reads the length unchecked.
        if (!gridToContainer.TryAdd(coord, new TileContainer(nodeData, coord))) return;
        if (activeTileCoords.Contains(coord)) activeTiles.Add(gridToContainer[coord]);
    }

    public void TileActivated(Int2 coord)
    {
        if (!activeTileCoords.Add(coord)) return;
        if (gridToContainer.TryGetValue(coord, out TileContainer? tile)) activeTiles.Add(tile);
    }

    /// <summary>What was knocked over stands again when the tile comes back.</summary>
    public void TileDeactivated(Int2 coord)
    {
        activeTileCoords.Remove(coord);
        int index = activeTiles.FindIndex(tile => tile.TileCoord == coord);
        if (index < 0) return;
        CleanUpContainer(activeTiles[index]);
        activeTiles.RemoveAtBySwap(index);
    }

    /// <summary>The loose things of a construction site come and go with its look.</summary>
    public void AddSite(string siteID, KrDynamicObjectNodeData nodeData)
    {
        // A second call for the same site replaces its things instead of doubling them.
        RemoveSite(siteID);
        activeTiles.Add(siteToContainer[siteID] = new TileContainer(nodeData, NoTile));
    }

    public void RemoveSite(string siteID)
    {
        if (!siteToContainer.Remove(siteID, out TileContainer? site)) return;
        CleanUpContainer(site);
        activeTiles.Remove(site);
    }

    /// <summary>While the map is open, nothing is seen flying.</summary>
    public void SetPoolObjectsActive(bool active)
    {
        foreach (KrDynamicObjectScript thing in collidedObjects) thing.Hide(!active);
        foreach (TileContainer tile in activeTiles)
            foreach (KrDynamicObjectScript thing in tile.ActiveObjects) thing.Hide(!active);
    }

    /// <summary>To be called in each frame.</summary>
    public void UpdatePool()
    {
        if (!active || !isInitialized) return;
        // Backwards, because RemoveAtBySwap fills the gap with the last entry, which has then had
        // its turn already. A thing that was merely pushed comes with a timer of -1 and leaves
        // here at once.
        for (int i = collidedObjects.Count - 1; i >= 0; i--)
        {
            collidedObjects[i].despawnTimer -= Clock.Delta;
            if (collidedObjects[i].despawnTimer >= 0) continue;
            PoolObject(collidedObjects[i]);
            collidedObjects.RemoveAtBySwap(i);
        }
        WakeNear();
        // One allowance for all containers together. With lists of 12 and 30, the first frame puts
        // out 12 and 8, the second 20, the third the last 2.
        int left = PerFrame;
        foreach (TileContainer tile in activeTiles)
            for (; tile.Spawned < tile.SourceData.data!.Length && left > 0; left--) SpawnNext(tile);
    }

    /// <summary>A thing without a template is left out.</summary>
    private void SpawnNext(TileContainer tile)
    {
        // Counted before the template is looked up: an id without one would otherwise be tried for
        // ever, and IsComplete would never come true.
        KrDynamicObjectNodeData.ObjectData data = tile.SourceData.data![tile.Spawned++];
        KrDynamicObjectScript? thing = GetPooledObjects(data.objectId);
        if (!thing) return;
        thing.Spawn(data);
        thing.Hide(false);
        // A reused thing may still be awake from its last place. WakeNear has already run in this
        // frame, so it decides in the next.
        thing.IsAwake = false;
        tile.ActiveObjects.Add(thing);
    }

    /// <summary>Only what stands near the player's machine looks out for it: each that does costs time in every physics step.</summary>
    private void WakeNear()
    {
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!machine) return;
        Vector3 place = machine.GetPosition();
        foreach (TileContainer tile in activeTiles)
            foreach (KrDynamicObjectScript thing in tile.ActiveObjects)
                thing.IsAwake = !onlyBatch && KrUtil.InRadius(place, thing.Place, AwakeDistance);
    }

    private void CleanUpContainer(TileContainer tile)
    {
        foreach (KrDynamicObjectScript thing in tile.ActiveObjects) PoolObject(thing);
        tile.ActiveObjects.Clear();
        // Makes UpdatePool put out the whole list again if the container stays in activeTiles or
        // returns to it.
        tile.Spawned = 0;
    }

    private void PoolObject(KrDynamicObjectScript thing)
    {
        thing.Object.SetActive(false);
        thing.CleanUp();
        objectPool[thing.objectId].Push(thing);
    }

    private void PoolCollided()
    {
        foreach (KrDynamicObjectScript thing in collidedObjects) PoolObject(thing);
        collidedObjects.Clear();
    }

    private KrDynamicObjectScript? GetPooledObjects(int objectId)
    {
        if (!templateDict.TryGetValue(objectId, out Template? template)) return null;
        if (!objectPool.TryGetValue(objectId, out Stack<KrDynamicObjectScript>? idle)) objectPool[objectId] = idle = [];
        if (idle.TryPop(out KrDynamicObjectScript? thing)) return thing;
        SceneObject made = template.Create(parent: KrPoolManager.Instance.Object);
        thing = made.Get<KrDynamicObjectScript>()!;
        thing.CacheComponents();
        // Subscribed only when the thing is made; doing so at each reuse would report one blow
        // several times.
        thing.objectCollided += OnObjectCollided;
        return thing;
    }

    private void OnObjectCollided(KrDynamicObjectScript thing)
    {
        // A thing that was only pushed gets no Body, so it can report again before UpdatePool
        // removes it.
        collidedObjects.AddIfNotContained(thing);
        if (thing.isPost && KrVisualFxSystem.Instance) KrVisualFxSystem.Instance.PutOutLamp(thing.Place);
        // Out of its container, or it would be pooled twice. Spawned stays as it is, so no
        // substitute appears meanwhile.
        foreach (TileContainer tile in activeTiles)
            if (tile.ActiveObjects.Remove(thing)) return;
    }

    /// <summary>At the lowest quality loose things can only be looked at. What was knocked away stands again after a change.</summary>
    private void OnQualitySettingsChanged(KrQualitySettings.KrGraphicSettings settings)
    {
        bool isLow = settings == KrQualitySettings.KrGraphicSettings.Low;
        if (onlyBatch == isLow) return;
        onlyBatch = isLow;
        foreach (TileContainer tile in activeTiles) CleanUpContainer(tile);
        // In the other direction there is nothing to collect, since at low quality nothing is
        // awake to be hit.
        if (isLow) PoolCollided();
    }
}
