/*
 * Puts the workshops and gas stations of home bases into the mesh, collider and scenery pools, and
 * takes them out again. Requests come from tiles that arrive or leave, and from UpdateVisuals when
 * a purchase changes; both end in Show and Hide. The data is kept by kind and tile, and loaded by
 * the first Show at the latest. shownExtensions remembers what the pools hold, so a repeated
 * request does nothing.
 */
using Kr.Persistence;
using Kr.Pooling;
using Kr.Scene.GridSystem;

namespace Kr;

// The workshops and gas stations by which home bases are extended: they stand only once they have been bought.
public sealed partial class KrPoolManager
{
    private const string Workshop = "Workshop", Gasstation = "Gasstation";

    /// <summary>The tiles of each home base. One lies across the border of two.</summary>
    private static readonly (Int2 Tile, KrEVOStage Stage)[] homebaseMapping =
    [
        (new(-5, -4), KrEVOStage.EVO1),
        (new(4, 1), KrEVOStage.EVO2),
        (new(-2, 5), KrEVOStage.EVO3),
        (new(-2, 4), KrEVOStage.EVO3),
    ];

    /// <summary>
    /// Equality compares the lists by reference, so two loads of the same data count as different
    /// extensions.
    /// </summary>
    private sealed record Extension(string SiteID, Int2 Tile, List<KrMeshNode> Nodes, List<KrDynamicCollider> Colliders,
        List<KrSceneryData> Scenery);

    private readonly Dictionary<(string Kind, Int2 Tile), Extension> extensions = [];
    private readonly HashSet<Extension> shownExtensions = [];
    private bool homebaseExtensionDataLoaded;

    public void UpdateVisualsWorkshop(KrEVOStage stage, bool show) => UpdateVisuals(Workshop, stage, show);

    public void UpdateVisualsGasstation(KrEVOStage stage, bool show) => UpdateVisuals(Gasstation, stage, show);

    /// <summary>
    /// An early call spares the first Show the loading. Each run makes new records that
    /// shownExtensions doesn't recognise, so run it while nothing is shown.
    /// </summary>
    public void LoadHomebaseExtensionsData()
    {
        homebaseExtensionDataLoaded = true;
        foreach (var (tile, stage) in homebaseMapping)
            foreach (string kind in new[] { Workshop, Gasstation }) LoadExtension(kind, tile, stage);
    }

    /// <summary>A home base that has no such extension in a tile has nothing to show there.</summary>
    private void LoadExtension(string kind, Int2 tile, KrEVOStage stage)
    {
        // For a workshop in tile (-5, -4) the path ends in "Workshop_-5_-4".
        string path = $"{KrSceneNodeObject.NodeDataType.HomebaseExtension}/{kind}_{tile.x}_{tile.y}";
        if (!Resources.Exists<KrSceneNodeObject>(path) || Resources.Load<KrSceneNodeObject>(path) is not { } data) return;
        // Named by stage, not by tile: (-2, 5) and (-2, 4) both get "Workshop_EVO3". Removal
        // therefore has to name the tile as well.
        string siteID = $"{kind}_{stage}";
        List<KrDynamicCollider> colliders = data.DynamicCollider ?? [];
        foreach (KrDynamicCollider collider in colliders)
        {
            // Stamps site and tile on each collider, the same pair that Hide gives to
            // ColliderPool.Remove.
            collider.constructionSiteID = siteID;
            collider.gridCoordsX = tile.x;
            collider.gridCoordsZ = tile.y;
        }
        List<KrMeshNode> nodes = (data.MeshNodes ?? []).ConvertAll(static node => node.GetMeshNode());
        extensions[(kind, tile)] = new(siteID, tile, nodes, colliders, data.scenery ?? []);
        Resources.Release<KrSceneNodeObject>(path);
    }

    /// <summary>The profile says that an extension has been built or sold.</summary>
    private void UpdateVisuals(string kind, KrEVOStage stage, bool show)
    {
        foreach (var (tile, ofStage) in homebaseMapping)
        {
            // The loop runs on after a match, since EVO3 has two tiles.
            if (ofStage != stage) continue;
            // Hiding needs no look at the grid. Showing waits for a tile that is active in high
            // resolution; for the others OnTileActivate asks the profile when they arrive.
            if (!show) Hide(kind, tile);
            else if (KrGridManager.Instance && KrGridManager.Instance.grid is { } grid && grid.activeHiResIndices.ContainsKey(tile))
                Show(kind, tile);
        }
    }

    private void ShowExtensionsOf(Int2 tile)
    {
        foreach (var (homebase, stage) in homebaseMapping)
        {
            if (homebase != tile) continue;
            if (KrProfileManager.HomebaseExtensionWorkshopBuilt(stage)) Show(Workshop, tile);
            if (KrProfileManager.HomebaseExtensionGasstationBuilt(stage)) Show(Gasstation, tile);
        }
    }

    /// <summary>
    /// Doesn't ask the profile: Hide passes over what isn't shown.
    /// </summary>
    private void HideExtensionsOf(Int2 tile)
    {
        Hide(Workshop, tile);
        Hide(Gasstation, tile);
    }

    /// <summary>
    /// Empties shownExtensions but keeps the loaded data for the next start.
    /// </summary>
    private void HideAllExtensions()
    {
        foreach (var (tile, _) in homebaseMapping) HideExtensionsOf(tile);
    }

    private void Show(string kind, Int2 tile)
    {
        if (!homebaseExtensionDataLoaded) LoadHomebaseExtensionsData();
        // Add returns false for an extension that already stands, so its parts enter the pools
        // once. A tile without such an extension ends here too.
        if (!extensions.TryGetValue((kind, tile), out Extension? extension) || !shownExtensions.Add(extension)) return;
        Add(extension.Nodes);
        Add(extension.Colliders, activateInstant: false);
        SceneryPool.Add(tile, extension.Scenery, extension.SiteID);
    }

    private void Hide(string kind, Int2 tile)
    {
        if (!extensions.TryGetValue((kind, tile), out Extension? extension) || !shownExtensions.Remove(extension)) return;
        Remove(extension.Nodes);
        // Site and tile together spare the other EVO3 tile, which may still show the same site.
        ColliderPool.Remove(extension.SiteID, tile);
        SceneryPool.Remove(tile, extension.SiteID);
    }
}
