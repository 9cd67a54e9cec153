/*
 * Passes tiles, construction sites and their contents into the pools and out again. OnTileActivate
 * and the Add methods bring things in; RemoveGridTile clears a tile from the pools and from
 * persistence, while RemoveColliderTile can take the colliders alone. Vegetation and dynamic
 * objects are passed on only while their pools are switched on.
 */
using Kr.Persistence;
using Kr.Pooling;
using Kr.Scene.GridSystem;

namespace Kr;

// What the grid and the streaming tell of tiles goes on to the pools.
public sealed partial class KrPoolManager
{
    public void GridCoordChangedVisiblity(Int2 tile, CullingGroupEvent change) => VisibleTiles.GridCoordChangedVisiblity(tile, change);

    public void OnTileActivate(Int2 tile)
    {
        ShowExtensionsOf(tile);
        if (dynamicObjectPoolActive) DynamicObjectPool.TileActivated(tile);
    }

    void IKrTileListener.OnTileDeactivate(Int2 tile) => RemoveGridTile(tile);

    public void RemoveGridTile(Int2 tile)
    {
        // Only a tile that counts as loaded is taken out of StaticRagePool, and this is asked
        // before Forget is called for it.
        if (KrPersistenceManager.Instance.IsTileLoaded(tile, remove: true)) StaticRagePool.RemoveTile(tile.x, tile.y);
        RemoveColliderTile(tile);
        KrPersistenceManager.Instance.Forget(tile);
        SceneryPool.Remove(tile);
        GroundPool.Remove(tile);
        staticVegetationPool.RemoveTile(tile);
        // Needed although the tile's colliders and scenery are already gone: it also clears the
        // entry in shownExtensions. Otherwise Show would take the extension for present when the
        // tile returns, and add nothing.
        HideExtensionsOf(tile);
        if (dynamicObjectPoolActive) DynamicObjectPool.TileDeactivated(tile);
    }

    public void RemoveColliderTile(Int2 tile)
    {
        KrPersistenceManager.Instance.ForgetCollider(tile);
        ColliderPool.Remove(tile.x, tile.y, instantClear: false);
    }

    /// <summary>Takes away what stands on a site. Its ground belongs to the tiles, and stays as long as they do.</summary>
    public void RemoveConstructionSiteObjects(string siteID, bool unloadMeshes)
    {
        // The site's nodes known to persistence are handed over as ground, which is to be spared.
        StaticRagePool.RemoveConstructionSite(siteID, unloadMeshes, ground: [.. KrPersistenceManager.Instance.NodesOf(siteID)]);
        ColliderPool.Remove(siteID);
        if (dynamicObjectPoolActive) DynamicObjectPool.RemoveSite(siteID);
    }

    /// <summary>
    /// Null counts as empty, so callers may pass missing data.
    /// </summary>
    public void Add(IEnumerable<KrMeshNode>? nodes)
    {
        foreach (KrMeshNode node in nodes ?? []) Add(node);
    }

    /// <summary>The ground of a site that is being dug stays away.</summary>
    public void Add(KrMeshNode node)
    {
        // A node that is already active isn't added twice, so overlapping requests do no harm.
        if (!GroundPool.OpenSites.Contains(node.constructionSiteID)) StaticRagePool.ActiveNodes.AddIfNotContained(node);
    }

    public void Remove(IEnumerable<KrMeshNode> nodes)
    {
        foreach (KrMeshNode node in nodes)
        {
            // Clears the node and its mesh before it leaves ActiveNodes, even if it was never in
            // that list.
            node.ClearNode(unloadMesh: true);
            StaticRagePool.ActiveNodes.Remove(node);
        }
    }

    /// <summary>
    /// While the pool is off the data is dropped, not kept for later.
    /// </summary>
    public void Add(KrVegetationNodeData vegetation)
    {
        if (staticVegetationPoolActive) staticVegetationPool.AddNodeData(vegetation);
    }

    public void Add(Int2 tile, KrDynamicObjectNodeData things)
    {
        if (dynamicObjectPoolActive) DynamicObjectPool.TileLoaded(tile, things);
    }

    public void Add(string siteID, KrDynamicObjectNodeData things)
    {
        if (dynamicObjectPoolActive) DynamicObjectPool.AddSite(siteID, things);
    }

    public void Add(KrDynamicCollider collider, bool activateInstant) => ColliderPool.Add(collider, activateInstant);

    public void Add(IEnumerable<KrDynamicCollider>? colliders, bool activateInstant)
    {
        if (colliders is not null) ColliderPool.AddRange(colliders, activateInstant);
    }

    [Unused]
    public void Remove(KrDynamicCollider[] colliders, bool clearInstant)
    {
        foreach (KrDynamicCollider collider in colliders) ColliderPool.Remove(collider.gridCoordsX, collider.gridCoordsZ, clearInstant);
    }

    /// <summary>Takes away the ground of a construction site, for cells that can be dug, or puts it back.</summary>
    public void OpenSiteGround(string siteID, bool isOpen)
    {
        // Comes before the nodes are added back: Add skips nodes whose site is still among
        // OpenSites.
        GroundPool.Open(siteID, isOpen);
        if (isOpen)
        {
            // An empty ground list spares nothing, so here the ground goes too. Its meshes stay
            // loaded for the way back.
            StaticRagePool.RemoveConstructionSite(siteID, unloadMeshs: false, ground: []);
            return;
        }
        Add(KrPersistenceManager.Instance.NodesOf(siteID));
        StaticRagePool.LookAgain();
    }
}
