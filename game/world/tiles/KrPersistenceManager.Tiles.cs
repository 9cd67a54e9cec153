using System.Collections;
using Kr.Pooling;
using Kr.Scene.GridSystem;

namespace Kr.Persistence;

// The queues of tiles, and what happens to one when its turn has come.
public sealed partial class KrPersistenceManager
{
    /// <summary>Real seconds that a frame may spend on giving meshes back.</summary>
    private const double UnloadTime = 0.006;

    /// <summary>Tiles whose data other threads make at the same time.</summary>
    private const int MostAtWork = 3;

    /// <summary>Tiles that wait for their turn to be seen from close by.</summary>
    public readonly KrRandomAccessQueue<Int2> tileMeshQueueHighRes = new();

    private readonly KrRandomAccessQueue<Int2> lowResMeshQueue = new(), tileColliderQueue = new();
    private readonly Queue<Int2> lowResUnloadQueue = new();
    private readonly List<Int2> loadedTiles = [], loadedCollider = [];

    /// <summary>Kept for the next visit.</summary>
    private readonly Dictionary<Int2, List<KrMeshNode>> loadedMeshNodes = [];

    private readonly Dictionary<Int2, List<KrDynamicCollider>> loadedDynamicCollider = [];

    /// <summary>Of the tiles that are wanted now: on its way or there.</summary>
    private readonly Dictionary<Int2, AssetLoad<KrSceneNodeObject>> tileData = [];

    private readonly HashSet<Int2> missingTiles = [];

    /// <summary>Wanted by somebody who may not have come after all.</summary>
    private readonly List<Int2> prepared = [];

    private int lastArrival;

    public List<Int2> LoadedTiles => loadedTiles;

    public void QueueLoadTileMesh(Int2 tile) => tileMeshQueueHighRes.Enqueue(tile);

    public void QueueLoadTileCollider(Int2 tile) => tileColliderQueue.Enqueue(tile);

    public void QueueLoadTileLowRes(Int2 tile)
    {
        if (IsTileKnown(tile)) lowResMeshQueue.Enqueue(tile);
    }

    public void QueueUnloadLowRes(Int2 tile)
    {
        if (!lowResUnloadQueue.Contains(tile)) lowResUnloadQueue.Enqueue(tile);
    }

    /// <summary>The tile is no longer wanted: neither its meshes nor its colliders.</summary>
    internal void Forget(Int2 tile)
    {
        tileMeshQueueHighRes.Remove(tile);
        ForgetCollider(tile);
        ReleaseData(tile);
    }

    internal void ForgetCollider(Int2 tile)
    {
        tileColliderQueue.Remove(tile);
        loadedCollider.Remove(tile);
    }

    /// <summary>Some tile has come, and no mesh is on the way.</summary>
    public bool AllTilesLoaded() => loadedTiles.Count > 0 && meshLoadQueue.Count == 0 && !isLoadingMesh;

    /// <summary>Tiles wait for their turn.</summary>
    public static bool IsLoading() =>
        Instance.tileMeshQueueHighRes.Count > 0 || Instance.tileColliderQueue.Count > 0 || Instance.lowResMeshQueue.Count > 0;

    /// <summary>Something has come in this frame or is still to come, so that each mesh has to look anew whether it is drawn.</summary>
    internal bool IsStreaming => IsLoading() || meshLoadQueue.Count > 0 || isLoadingMesh || Clock.Frame <= lastArrival + 1;

    /// <param name="remove">The tile counts as gone from now on.</param>
    public bool IsTileLoaded(Int2 tile, bool remove)
    {
        if (!loadedTiles.Contains(tile)) return false;
        if (!remove) return true;
        loadedTiles.Remove(tile);
        loadedCollider.Remove(tile);
        return true;
    }

    public bool IsTileKnown(Int2 tile) => GetTileIndex(tile) >= 0;

    /// <summary>A frame that gives meshes back loads nothing.</summary>
    public void OnUpdate()
    {
        UpdateCullingGroup();
        if (meshUnloadQueue.Count > 0)
        {
            UnloadMeshes();
            return;
        }
        TakeMesh();
        if (!isLoadingMesh) LoadNextMesh();
        if (tileMeshQueueHighRes.Count > 0) LoadNext(tileMeshQueueHighRes, LoadTileMesh);
        if (tileColliderQueue.Count > 0) LoadNext(tileColliderQueue, LoadTileCollider);
        if (lowResMeshQueue.Count > 0 && meshLoadQueue.Count == 0) LoadLowResMesh(lowResMeshQueue.Dequeue());
        while (lowResUnloadQueue.TryDequeue(out Int2 tile)) UnloadLowRes(tile);
    }

    /// <summary>Behind the loading screen all that is ready comes at once: a mesh takes no time when its tile is there.</summary>
    void IKrLoadingPart.OnAwaitGround()
    {
        foreach (MeshLoadingWrapper wanted in meshLoadQueue) LoadMesh(wanted.Hash);
        meshLoadQueue.Clear();
        for (int waiting = -1; waiting != Waiting;)
        {
            waiting = Waiting;
            LoadNext(tileMeshQueueHighRes, LoadTileMesh);
            LoadNext(tileColliderQueue, LoadTileCollider);
        }
        while (lowResMeshQueue.Count > 0) LoadLowResMesh(lowResMeshQueue.Dequeue());
    }

    private int Waiting => tileMeshQueueHighRes.Count + tileColliderQueue.Count;

    /// <summary>The first tile whose data is there comes in; meanwhile the data of the next is made.</summary>
    private void LoadNext(KrRandomAccessQueue<Int2> queue, Action<Int2> load)
    {
        int working = 0, most = KrAdministration.GameLoading ? Environment.ProcessorCount : MostAtWork;
        for (int i = 0; i < queue.Count && working < most; i++)
        {
            Int2 tile = queue[i];
            if (IsDataThere(tile))
            {
                queue.Remove(tile);
                load(tile);
                return;
            }
            working++;
        }
    }

    /// <summary>Has the ground round a place made before anybody is there: for those who are about to be brought there.</summary>
    public void Prepare(Vector3 place)
    {
        if (!KrGridManager.Instance || KrGridManager.Instance.grid is not { } grid) return;
        foreach (Int2 tile in prepared)
            if (!grid.activeHiResIndices.ContainsKey(tile)) ReleaseData(tile);
        prepared.Clear();
        Int2 middle = grid.TileOf(place);
        for (int x = -grid.NearReach; x <= grid.NearReach; x++)
            for (int y = Math.Abs(x) - grid.NearReach; y <= grid.NearReach - Math.Abs(x); y++) prepared.Add(middle + new Int2(x, y));
        foreach (Int2 tile in prepared) IsDataThere(tile);
    }

    private bool IsDataThere(Int2 tile)
    {
        if (!IsTileKnown(tile) || missingTiles.Contains(tile)) return true;
        return Ask(tile).IsOver;
    }

    private AssetLoad<KrSceneNodeObject> Ask(Int2 tile)
    {
        if (!tileData.TryGetValue(tile, out AssetLoad<KrSceneNodeObject>? data))
            tileData[tile] = data = Resources.LoadAsync<KrSceneNodeObject>(KrSceneNodeObject.PathOf(tile));
        return data;
    }

    public void LoadTileMesh(Int2 tile)
    {
        if (!IsTileKnown(tile) || loadedTiles.Contains(tile)) return;
        loadedTiles.Add(tile);
        lastArrival = Clock.Frame;
        KrPoolManager pools = KrPoolManager.Instance;
        if (DataOf(tile) is not { } data) return;
        if (loadedMeshNodes.TryGetValue(tile, out List<KrMeshNode>? known)) pools.Add(known);
        else if (data.HasMeshNodes) pools.Add(loadedMeshNodes[tile] = data.MeshNodes!.ConvertAll(static node => node.GetMeshNode()));
        pools.GroundPool.Add(tile, data.ground);
        pools.SceneryPool.Add(tile, data.scenery);
        if (data.HasVegetationNode) pools.Add(data.VegetationNode!);
        if (data.HasDynamicNode) pools.Add(tile, data.DynamicObjectNode!);
        foreach (IKrTileListener listener in KrGridManager.Listeners) listener.OnTileLoaded(tile, data);
    }

    public void LoadTileCollider(Int2 tile)
    {
        if (!IsTileKnown(tile) || loadedCollider.Contains(tile)) return;
        loadedCollider.Add(tile);
        if (!loadedDynamicCollider.TryGetValue(tile, out List<KrDynamicCollider>? known))
        {
            if (DataOf(tile) is not { HasCollider: true } data) return;
            loadedDynamicCollider[tile] = known = data.DynamicCollider!;
        }
        foreach (KrDynamicCollider collider in known)
        {
            collider.gridCoordsX = tile.x;
            collider.gridCoordsZ = tile.y;
        }
        KrPoolManager.Instance.Add(known, activateInstant: false);
    }

    /// <summary>Null for a tile whose data could not be made: the log has told why, and nobody tries again.</summary>
    private KrSceneNodeObject? DataOf(Int2 tile)
    {
        if (!IsTileKnown(tile) || missingTiles.Contains(tile)) return null;
        KrSceneNodeObject? data = Ask(tile).Await();
        if (data is null) missingTiles.Add(tile);
        return data;
    }

    /// <summary>Null until the tile has come in.</summary>
    internal KrSceneNodeObject? LoadedDataOf(Int2 tile) => loadedTiles.Contains(tile) ? DataOf(tile) : null;

    /// <summary>The tile has left: whoever wants it again has its data made anew.</summary>
    private void ReleaseData(Int2 tile)
    {
        if (tileData.Remove(tile, out AssetLoad<KrSceneNodeObject>? data)) Resources.Release(data);
    }

    /// <summary>Nodes of a construction site in the present tiles.</summary>
    internal IEnumerable<KrMeshNode> NodesOf(string constructionSiteID) =>
        loadedTiles.Where(loadedMeshNodes.ContainsKey).SelectMany(tile => loadedMeshNodes[tile])
            .Where(node => node.constructionSiteID == constructionSiteID);

    private void StopQueues()
    {
        while (lowResMeshs.Count > 0) UnloadLowRes(lowResMeshs.Keys.First());
        lowResUnloadQueue.Clear();
        lowResMeshQueue.Clear();
        tileMeshQueueHighRes.Clear();
        tileColliderQueue.Clear();
        foreach (Int2 tile in tileData.Keys.ToArray()) ReleaseData(tile);
        LowResDrawCoords.Clear();
    }
}
