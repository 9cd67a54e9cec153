using System.Collections;
using Kr.Persistence;
using Kr.Pooling;
using Kr.Scene.GridSystem;
using Kr.VisualFx;

namespace Kr.Mission;

// What stands on the site: before any work, meanwhile and afterwards.
public partial class KrConstructionSite
{
    /// <summary>All that one state puts into the world, once it has been made.</summary>
    private sealed record Look(KrMeshNode[] Nodes, KrDynamicCollider[] Colliders, List<KrSceneryData> Scenery,
        KrVegetationNodeData? Plants)
    {
        /// <summary>They burn at night in what has been built, for as long as it is seen.</summary>
        public List<KrStreetLampData> Lamps { get; init; } = [];

        /// <summary>What machines push over.</summary>
        public KrDynamicObjectNodeData? LooseThings { get; init; }
    }

    private readonly Dictionary<KrConstructionSiteState, Look> looks = [];

    /// <summary>Paths of those that are being made.</summary>
    private readonly HashSet<string> coming = [];

    /// <summary>Something will stand here in a moment.</summary>
    internal bool IsLookComing => coming.Count > 0;

    public KrMeshNode[]? preNodes => looks.GetValueOrDefault(KrConstructionSiteState.Pre)?.Nodes;

    public KrMeshNode[]? constructionNodes => looks.GetValueOrDefault(KrConstructionSiteState.Construction)?.Nodes;

    public KrMeshNode[]? finalStateNodes => looks.GetValueOrDefault(KrConstructionSiteState.Final)?.Nodes;

    private bool HasTiles => KrPersistenceManager.Instance && KrPersistenceManager.Instance.HasTiles;

    /// <summary>The tile is there, or on its way.</summary>
    private bool IsTileLoaded => HasTiles && (KrPersistenceManager.Instance.IsTileLoaded(tileCoordinates, remove: false)
        || KrPersistenceManager.Instance.tileMeshQueueHighRes.Contains(tileCoordinates));

    private bool IsTileActive =>
        KrGridManager.Instance && KrGridManager.Instance.grid is { } grid && grid.activeHiResIndices.ContainsKey(tileCoordinates);

    /// <summary>Shows the look of a state, as far as the site has one.</summary>
    public void AddNodesToPooling(KrConstructionSiteState state)
    {
        if (IsLocked && !preStateWhenLocked) return;
        if (state == KrConstructionSiteState.Locked) state = KrConstructionSiteState.Pre;
        if (state == KrConstructionSiteState.Final && disableOnUnlock) return;
        LoadNodeData(state);
    }

    public void LoadNodeData(KrConstructionSiteState state)
    {
        if (!looks.TryGetValue(state, out Look? look))
        {
            LoadNodes(state);
            return;
        }
        foreach (KrDynamicCollider collider in look.Colliders)
        {
            collider.isActive = false;
            collider.reference = null;
        }
        Show(look, areCollidersUrgent: false);
    }

    /// <summary>A finished site for whose mission nothing has been made looks as it did before.</summary>
    public void LoadNodes(KrConstructionSiteState state)
    {
        string name = NameOfLook(state);
        if (KrPersistenceManager.Instance.knownStaticRuntimeFiles.Contains(name)) StartRoutine(Async_LoadNodes(PathOf(state, name), state));
        else if (state == KrConstructionSiteState.Final && canHaveFinalState) FallBack();
    }

    public void SetNodes(KrSceneNodeObject? data, KrConstructionSiteState state)
    {
        if (data is null)
        {
            if (state == KrConstructionSiteState.Final) FallBack();
            return;
        }
        looks[state] = state == KrConstructionSiteState.Final ? PutInPlace(data) : TakeAsItIs(data);
        if (!KrVisualFxSystem.Instance) return;
        if (state == KrConstructionSiteState.Construction)
            KrVisualFxSystem.Instance.AddConstructionSiteFlares(this, data.StreetLamps, data.ParticleEffects);
        else KrVisualFxSystem.Instance.RemoveConstructionSiteEffects(this);
    }

    /// <summary>Takes the look of a state away.</summary>
    public void UnloadState(KrConstructionSiteState state)
    {
        if (!HasTiles) return;
        Hide(unloadMeshes: state != KrConstructionSiteState.Final || !Manager.IsLookShared(this));
        if (looks.Remove(state, out Look? look) && look.Plants is { } plants)
            KrPoolManager.Instance.VegetationPool?.UnregisterConstructionSiteNode(plants);
    }

    /// <summary>The tile is seen from close by, or no longer.</summary>
    public void OnConstructionSiteTileToggle(bool active)
    {
        if (active) LoadAdditionalFinalStatePrefab();
        else if (finalStateAdditionalObj) finalStateAdditionalObj.Destroy();
    }

    /// <summary>What the finished mission leaves behind besides the look: something that moves, mostly.</summary>
    public void LoadAdditionalFinalStatePrefab()
    {
        if (finalStateAdditionalObj || finishedMissionId.Length == 0) return;
        string? path = KrMissionManager.GetMissionMetaData(finishedMissionId)?.finalStatePrefabPath;
        if (string.IsNullOrEmpty(path)) return;
        finalStateAdditionalObj = Resources.Create(path, parent: Object);
        if (finalStateAdditionalObj) finalStateAdditionalObj.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
    }

    /// <summary>Frees the memory of all that stands here. It is made anew when the site comes into reach again.</summary>
    internal void UnloadLooks()
    {
        foreach (KrConstructionSiteState known in looks.Keys.ToArray()) UnloadState(known);
    }

    /// <summary>
    /// Takes all that the site shows out of the world. It is kept for the next time, unless the player has seen many others by then.
    /// </summary>
    internal void Hide(bool unloadMeshes)
    {
        KrPoolManager.Instance.RemoveConstructionSiteObjects(siteID, unloadMeshes);
        KrPoolManager.Instance.SceneryPool.Remove(tileCoordinates, siteID);
        if (state == KrConstructionSiteState.Final && KrVisualFxSystem.Instance)
            KrVisualFxSystem.Instance.RemoveConstructionSiteEffects(this);
    }

    private SceneObject? finalStateAdditionalObj;
    private bool isLightRepainted;

    private void ForgetLooks()
    {
        looks.Clear();
        isLightRepainted = false;
        if (finalStateAdditionalObj) finalStateAdditionalObj.Destroy();
        finalStateAdditionalObj = null;
    }

    private void FallBack() => SetState(KrConstructionSiteState.Pre, overrideUnlockedCheck: false, isRestore: false);

    private string NameOfLook(KrConstructionSiteState state)
    {
        if (state != KrConstructionSiteState.Final) return $"{siteID}_{KrConstructionSiteManager.csStateToString[state]}";
        string own = "Mission_" + finishedMissionId;
        return KrPersistenceManager.Instance.knownStaticRuntimeFiles.Contains(own) ? own : $"Mission_Default_{xLength}x{zLength}";
    }

    private static string PathOf(KrConstructionSiteState state, string name)
    {
        bool isResult = state == KrConstructionSiteState.Final;
        return $"{(isResult ? KrSceneNodeObject.NodeDataType.FinalState : KrSceneNodeObject.NodeDataType.ConstructionSite)}/{name}";
    }

    private IEnumerator Async_LoadNodes(string path, KrConstructionSiteState state)
    {
        if (!coming.Add(path)) yield break; // the player has left and come back meanwhile
        AssetLoad<KrSceneNodeObject> load = Resources.LoadAsync<KrSceneNodeObject>(path);
        try
        {
            while (!load.IsOver) yield return null;
            if (!IsWanted(state)) yield break;
            if (!looks.ContainsKey(state)) SetNodes(load.Result, state);
            if (looks.TryGetValue(state, out Look? look)) Show(look, areCollidersUrgent: true);
        }
        finally
        {
            coming.Remove(path);
            Resources.Release(load);
        }
    }

    /// <summary>The site may have changed while its look was made, or the player may have left.</summary>
    private bool IsWanted(KrConstructionSiteState look) =>
        IsTileLoaded && (state == look || look == KrConstructionSiteState.Pre && IsLocked && preStateWhenLocked);

    private void Show(Look look, bool areCollidersUrgent)
    {
        KrPoolManager pools = KrPoolManager.Instance;
        pools.Add(look.Nodes);
        pools.Add(look.Colliders, areCollidersUrgent);
        if (look.LooseThings is { } things) pools.Add(siteID, things);
        if (look.Scenery.Count > 0) pools.SceneryPool.Add(tileCoordinates, look.Scenery, siteID);
        if (look.Plants is { } plants && !plants.isLoading && areCollidersUrgent)
            pools.VegetationPool?.RegisterConstructionSiteNode(plants);
        if (look.Lamps.Count > 0 && KrQualitySettings.StreetLamps && KrVisualFxSystem.Instance)
            KrVisualFxSystem.Instance.AddConstructionSiteFlares(this, look.Lamps, effect: null);
        NotifyLightmapRebake();
    }

    /// <summary>As long as the site looks as at the beginning, the light map that was delivered with the world is right.</summary>
    private void NotifyLightmapRebake()
    {
        if (state != startState || isLightRepainted) RepaintLight();
    }

    /// <summary>Something else throws shadows here now than before.</summary>
    internal void RepaintLight()
    {
        if (!KrVisualFxSystem.Instance) return;
        isLightRepainted = true;
        foreach (Int2 tile in additionalTileCoordinates.Prepend(tileCoordinates))
            KrVisualFxSystem.Instance.QueueLightmapForRebakeSite(tile, this);
    }

    private Look TakeAsItIs(KrSceneNodeObject data) => new([.. (data.MeshNodes ?? []).Select(static node => node.GetMeshNode())],
        [.. (data.DynamicCollider ?? []).Select(Own)], data.scenery ?? [], data.HasVegetationNode ? data.VegetationNode!.Clone() : null)
    {
        LooseThings = data.HasDynamicNode ? data.DynamicObjectNode : null,
    };

    /// <summary>Finished buildings can stand on any site that fits: they are made round the origin.</summary>
    private Look PutInPlace(KrSceneNodeObject data)
    {
        KrVegetationNodeData? plants = null;
        if (data.HasVegetationNode)
        {
            plants = data.VegetationNode!.Clone(Transform.LocalToWorld, IsRotated);
            plants.coordX = tileCoordinates.x;
            plants.coordY = tileCoordinates.y;
            plants.constructionSiteID = siteID;
            plants.isFinalStateNode = true;
            plants.finalStateLTW = Transform.LocalToWorld;
        }
        return new([.. (data.MeshNodes ?? []).Select(PutInPlace)], [.. (data.DynamicCollider ?? []).Select(PutInPlace)],
            (data.scenery ?? []).ConvertAll(PutInPlace), plants)
        {
            Lamps = (data.StreetLamps ?? []).ConvertAll(PutInPlace),
        };
    }

    private KrMeshNode PutInPlace(KrMeshNodeData data)
    {
        KrMeshNode node = data.GetMeshNode();
        node.xCoord = tileCoordinates.x;
        node.zCoord = tileCoordinates.y;
        node.SetCoords();
        node.constructionSiteID = siteID;
        node.SetMatrix(Transform.LocalToWorld);
        node.checkPosition = Transform.Position;
        if (HasLightOfItsTile(node)) TakeLightOfItsTile(node);
        return node;
    }

    /// <summary>These two reach so far beyond their tile that each mesh is lit by the one it lies in.</summary>
    private bool HasLightOfItsTile(KrMeshNode node) => node is { UseLightmap: true, ValidMesh: true }
        && (finishedMissionId == KrMissionManager.EVOII_GATEKEEPER_MISSION_03
            || finishedMissionId.Contains("EVOIII_Roadworks", StringComparison.OrdinalIgnoreCase));

    private void TakeLightOfItsTile(KrMeshNode node)
    {
        KrPersistenceManager.Instance.LoadMesh(node.meshId);
        if (KrPersistenceManager.MeshPaths[node.meshId].mesh is not { } mesh) return;
        node.checkPosition = Transform.ToWorldPoint(mesh.Bounds.Center);
        Int2 tile = node.checkPosition.GetTilePosition();
        node.UseCustomLightMapCoord(tile.x, tile.y);
    }

    private KrDynamicCollider PutInPlace(KrDynamicCollider local)
    {
        KrDynamicCollider collider = Own(local);
        collider.position = Transform.ToWorldPoint(local.position);
        collider.rotation = Transform.Rotation * local.rotation;
        return collider;
    }

    /// <summary>The data may be shared by several sites; each has colliders of its own.</summary>
    private KrDynamicCollider Own(KrDynamicCollider shared) => new()
    {
        position = shared.position,
        rotation = shared.rotation,
        scale = shared.scale,
        layer = shared.layer,
        colliderCenter = shared.colliderCenter,
        colliderSize = shared.colliderSize,
        constructionSiteID = siteID,
        gridCoordsX = tileCoordinates.x,
        gridCoordsZ = tileCoordinates.y,
    };

    private KrStreetLampData PutInPlace(KrStreetLampData lamp) => lamp with
    {
        posRot = new(Transform.ToWorldPoint(lamp.posRot.position), Transform.Rotation * lamp.posRot.rotation),
    };

    private KrSceneryData PutInPlace(KrSceneryData thing)
    {
        thing.position = Transform.ToWorldPoint(thing.position);
        thing.rotation = Transform.Rotation * thing.rotation;
        return thing;
    }
}
