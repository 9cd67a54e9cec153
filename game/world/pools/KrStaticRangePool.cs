using System.Collections;
using Kr.Persistence;
using Kr.Scene.GridSystem;

namespace Kr.Pooling;

/// <summary>Holds the meshes of the present tiles and lets each decide whether it is drawn, whenever the camera has moved enough.</summary>
public sealed class KrStaticRangePool
{
    /// <summary>Square of the metres, and degrees, that the camera may move and turn before the meshes look again.</summary>
    private const float SqrDistance = 243.36f, Angle = 6;

    /// <summary>Set by the pool manager while it lets all nodes decide at once.</summary>
    public int nodesPerFrame = 50;

    private readonly Transform? origin;
    private Vector3 cachePosition, cacheDirection, lastCameraPos, lastCameraForward;
    private bool loadingScreenJustClosed;

    public KrStaticRangePool(Transform? origin, KrVisibleTileContainer visiblity)
    {
        (this.origin, Visiblity) = (origin, visiblity);
        KrEvents.GameLoading += OnGameLoading;
        KrEvents.GamePaused += OnGamePaused;
    }

    /// <summary>In the order in which they came.</summary>
    public List<KrMeshNode> ActiveNodes { get; private set; } = [];

    public KrVisibleTileContainer Visiblity { get; }

    /// <summary>To be called in each frame.</summary>
    public void UpdateNodes()
    {
        UpdatePosition();
        if (!KrPersistenceManager.Instance.IsStreaming && !HasMoved && !loadingScreenJustClosed) return;
        lastCameraPos = cachePosition;
        lastCameraForward = cacheDirection;
        loadingScreenJustClosed = false;
        if (KrPoolManager.Instance.debugBlockUpdate) return;
        foreach (KrMeshNode node in ActiveNodes) node.DrawMeshNode(cachePosition, cacheDirection);
    }

    /// <summary>Shows what has been added, though the camera stands still.</summary>
    public void LookAgain() => lastCameraForward = Vector3.Zero;

    public void UpdatePosition()
    {
        if (origin is null) return;
        cachePosition = origin.Position;
        cacheDirection = origin.Forward;
    }

    public void RemoveTile(int xCoords, int zCoords) => Remove(node => node.xCoord == xCoords && node.zCoord == zCoords, unloadMesh: true);

    /// <param name="ground">What stays of the site.</param>
    public void RemoveConstructionSite(string constructionSiteID, bool unloadMeshs, HashSet<KrMeshNode> ground) =>
        Remove(node => node.constructionSiteID == constructionSiteID && !ground.Contains(node), unloadMeshs);

    /// <summary>The nodes stay, but show nothing.</summary>
    public void DisableAllNodes(bool unloadMesh)
    {
        for (int i = ActiveNodes.Count - 1; i >= 0; i--) ActiveNodes[i].ClearNode(unloadMesh);
    }

    public void DeleteAllNodes() => ActiveNodes = [];

    /// <summary>While it is off, no pool works.</summary>
    public void SetActive(bool value, bool unloadMesh)
    {
        KrPoolManager.Instance.debugBlockUpdate = !value;
        if (value) loadingScreenJustClosed = true;
        else DisableAllNodes(unloadMesh);
    }

    public void RefreshAllNodes()
    {
        for (int i = ActiveNodes.Count - 1; i >= 0; i--) ActiveNodes[i].RefreshNode();
    }

    /// <summary>A frame later: what the nodes depend on is still changing.</summary>
    public void RefreshAllNodesDelayed() => KrPoolManager.Instance.StartRoutine(RefreshInNextFrame());

    /// <summary>Lists the nodes of a tile, with their meshes loaded.</summary>
    [Unused]
    public void GetNodesForTileNonAlloc(int xCoord, int zCoord, List<KrMeshNode> into)
    {
        foreach (KrMeshNode node in ActiveNodes)
        {
            if (node.xCoord != xCoord || node.zCoord != zCoord || !KrPersistenceManager.Instance.ContainsMesh(node.meshId)) continue;
            KrPersistenceManager.Instance.LoadMesh(node.meshId);
            into.Add(node);
        }
    }

    private bool HasMoved
    {
        get
        {
            if (Vector3.DistanceSquared(cachePosition, lastCameraPos) > SqrDistance || lastCameraForward == Vector3.Zero) return true;
            return Vector3.Dot(cacheDirection, lastCameraForward) < MathF.Cos(Angle * MathF.PI / 180);
        }
    }

    private void Remove(Predicate<KrMeshNode> isGone, bool unloadMesh)
    {
        for (int i = ActiveNodes.Count - 1; i >= 0; i--)
        {
            if (!isGone(ActiveNodes[i])) continue;
            ActiveNodes[i].ClearNode(unloadMesh);
            ActiveNodes.RemoveAt(i);
        }
    }

    private IEnumerator RefreshInNextFrame()
    {
        yield return null;
        RefreshAllNodes();
    }

    private void OnGameLoading(KrGameLoadingArgs args) => loadingScreenJustClosed |= !args.gameLoading;

    private void OnGamePaused(KrGamePausedArgs args) => loadingScreenJustClosed |= !args.gamePaused;
}
