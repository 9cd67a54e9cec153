namespace Kr.Persistence;

// The table of the tiles' own meshes. One at a time is loaded, the most urgent first.
public sealed partial class KrPersistenceManager
{
    private readonly record struct MeshLoadingWrapper(int Hash, Int2 Coord, KrMaterials MaterialID, int CompareValue);

    private readonly Dictionary<int, KrMeshData> meshPaths = [];
    private readonly List<MeshLoadingWrapper> meshLoadQueue = [];
    private readonly Queue<int> meshUnloadQueue = [];
    private AssetLoad<Mesh>? meshLoad;
    private KrMeshData? meshOnTheWay;

    /// <summary>All meshes by their ids.</summary>
    public static Dictionary<int, KrMeshData> MeshPaths => Instance.meshPaths;

    private bool isLoadingMesh => meshLoad is not null;

    /// <summary>A mesh's id comes from its name as it is listed.</summary>
    public static int IdOf(string meshName) => meshName.GetPersistentHashCode();

    public bool ContainsMesh(int id) => meshPaths.ContainsKey(id);

    public void RequestMeshLoading(int id, Int2 coord, KrMaterials materialID)
    {
        if (!meshPaths.TryGetValue(id, out KrMeshData? entry) || entry.isLoading || entry.isMeshLoaded || entry.loadingRequested) return;
        entry.loadingRequested = true;
        meshLoadQueue.Add(new(id, coord, materialID, GetLoadingOrder(materialID)));
    }

    public void EnqueueMeshUnload(int id)
    {
        if (!meshPaths.TryGetValue(id, out KrMeshData? entry) || entry.meshUnloadRequested) return;
        entry.meshUnloadRequested = true;
        meshUnloadQueue.Enqueue(id);
    }

    /// <summary>Loads at once, for those who cannot wait.</summary>
    public void LoadMesh(int id)
    {
        if (!meshPaths.TryGetValue(id, out KrMeshData? entry) || entry.isMeshLoaded) return;
        entry.mesh = Resources.Load<Mesh>(PathOf(entry));
        SetLoaded(entry);
    }

    public void UnloadMesh(int id)
    {
        KrMeshData entry = meshPaths[id];
        if (entry.isMeshLoaded) Resources.Release<Mesh>(PathOf(entry));
        entry.mesh = null;
        entry.isLoading = false;
        entry.isMeshLoaded = false;
        entry.loadingRequested = false;
        entry.meshUnloadRequested = false;
    }

    private static string PathOf(KrMeshData entry) => "_TileMeshes/" + entry.name;

    private void LoadMeshTable()
    {
        meshPaths.Clear();
        foreach (string name in meshNames()) meshPaths.TryAdd(IdOf(name), new KrMeshData(name.Replace(".mesh", "")));
    }

    private void UnloadMeshes()
    {
        double end = Clock.RealNow + UnloadTime;
        while (meshUnloadQueue.TryDequeue(out int id))
        {
            UnloadMesh(id);
            if (Clock.RealNow > end) return;
        }
    }

    private void LoadNextMesh()
    {
        while (meshLoadQueue.Count > 0)
        {
            int next = IndexOfMostUrgent();
            int id = meshLoadQueue[next].Hash;
            Int2 tile = meshLoadQueue[next].Coord;
            KrMeshData entry = meshPaths[id];
            meshLoadQueue.RemoveAt(next);
            if (entry.isMeshLoaded || !entry.loadingRequested) continue;
            if (tileData.TryGetValue(tile, out AssetLoad<KrSceneNodeObject>? data) && data.IsOver)
            {
                LoadMesh(id); // takes no time: it was made together with the tile's data
                lastArrival = Clock.Frame;
                return;
            }
            entry.isLoading = true;
            meshOnTheWay = entry;
            meshLoad = Resources.LoadAsync<Mesh>(PathOf(entry));
            return;
        }
    }

    /// <summary>Of equally urgent ones the first that was asked for.</summary>
    private int IndexOfMostUrgent()
    {
        int best = 0;
        for (int i = 1; i < meshLoadQueue.Count; i++)
            if (meshLoadQueue[i].CompareValue < meshLoadQueue[best].CompareValue) best = i;
        return best;
    }

    /// <summary>A mesh that is no longer wanted when it comes is given back at once.</summary>
    private void TakeMesh()
    {
        if (meshLoad is null || !meshLoad.IsOver) return;
        KrMeshData entry = meshOnTheWay!;
        lastArrival = Clock.Frame;
        if (entry.isLoading)
        {
            entry.mesh = meshLoad.Result;
            SetLoaded(entry);
        }
        else Resources.Release<Mesh>(PathOf(entry));
        meshLoad = null;
    }

    private static void SetLoaded(KrMeshData entry)
    {
        entry.isLoading = false;
        entry.isMeshLoaded = true;
        entry.loadingRequested = false;
    }
}
