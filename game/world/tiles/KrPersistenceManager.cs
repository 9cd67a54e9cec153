using System.Collections;
using Kr.Scene.GridSystem;

namespace Kr.Persistence;

/// <summary>
/// Brings the tiles of the world that the grid asks for, a little in each frame, and gives what they hold to the pools. What takes time
/// is made by other threads meanwhile.
/// </summary>
public sealed partial class KrPersistenceManager : KrManager<KrPersistenceManager>, IKrLoadingPart, IDisposable
{
    /// <summary>Every tile for which there is data; none where the world is no tiled one.</summary>
    public List<Int2> allKnownTiles = [];

    /// <summary>Names of the meshes that belong to a tile, as their paths below the tile meshes.</summary>
    public Func<IEnumerable<string>> meshNames = static () => [];

    /// <summary>Shows the world far beyond the grid, and each tile of the grid that is not drawn from close by.</summary>
    public IKrFarWorld? farWorld;

    /// <summary>Data of construction sites that exists. Sites look here before they load any.</summary>
    public string[] knownStaticRuntimeFiles = [];

    /// <summary>Seconds.</summary>
    private const float cleanUpIntervall = 30;

    private static double nextCleanUpAllowed;

    public bool HasTiles => allKnownTiles.Count > 0;

    int IKrLoadingPart.GroundCount => loadedTiles.Count + loadedCollider.Count;

    /// <summary>Nobody is kept waiting where there are no tiles.</summary>
    bool IKrLoadingPart.IsGroundLoaded => !HasTiles || AllTilesLoaded() && !IsLoading() && KrPoolManager.Instance.IsAtRest;

    public override IEnumerator Init()
    {
        foreach (KrMaterialPersistence entry in materials)
            if (entry.mat is not null && entry.mat.Shader.Contains("NonLightmapped")) entry.applyLightmap = false;
        FillRendererPool();
        DisposeCullingGroup();
        LoadMeshTable();
        yield return null;
    }

    public override IEnumerator SetInitialValues()
    {
        InitCullingGroup();
        RegisterForUpdateEvent(OnUpdate);
        yield return null;
    }

    /// <summary>The next company finds the world as this one did: nothing loaded, nothing asked for.</summary>
    public override IEnumerator Stop()
    {
        DisposeCullingGroup();
        UnregisterFromUpdateEvent(OnUpdate);
        meshLoadQueue.Clear();
        foreach (Int2 tile in loadedTiles.ToArray()) KrPoolManager.Instance.RemoveGridTile(tile);
        loadedTiles.Clear();
        loadedCollider.Clear();
        loadedMeshNodes.Clear();
        loadedDynamicCollider.Clear();
        meshUnloadQueue.Clear();
        foreach (int id in meshPaths.Keys) UnloadMesh(id);
        StopQueues();
        yield return null;
    }

    /// <summary>Drops what nobody uses any more.</summary>
    /// <param name="withTimeLimit">Not sooner than <see cref="cleanUpIntervall"/> after the last time.</param>
    public static void CleanUpResources(bool withTimeLimit)
    {
        if (withTimeLimit && Clock.UnscaledNow <= nextCleanUpAllowed) return;
        nextCleanUpAllowed = Clock.UnscaledNow + cleanUpIntervall;
        Resources.ReleaseUnused();
        KrMemoryManager.CleanGarbageWithLimit();
    }

    public void Dispose() => DisposeCullingGroup();

    protected override void OnDestroy()
    {
        foreach (KrMaterialPersistence entry in materials)
            if (entry.autoUnload) UnloadMaterial(entry.id);
        DisposeCullingGroup();
    }
}
