/*
 * Keeps plant data by tile and turns it into groves, each holding the renderers of one node, once
 * the mesh config is loaded. AddNodeData and RegisterConstructionSiteNode store data at any time,
 * but Plant queues a grove for it only when the pool is initialised; Init plants what came
 * earlier. UpdateVegetation fills the queued groves bit by bit and handles the trees that fall.
 * Removing a node, changing the quality and clearing the pool all lead to GiveBack, which returns
 * the renderers. Stored data can outlive its groves, so the pool can be switched off and on again.
 */
using System.Collections;
using Kr.Persistence;
using Kr.Scene.GridSystem;
using Kr.Vegetation;
using static Kr.KrQualitySettings;

namespace Kr.Pooling;

/// <summary>
/// Shows the trees and bushes of the present tiles. Each has a renderer of its own, which draws it finely, coarsely or not at all by its
/// distance; further away the far world takes over.
/// </summary>
public sealed partial class KrStaticVegetationPool(KrVisibleTileContainer visibleTileContainer)
{
    private const string LOADING_PATH = "Vegetation/MeshData";

    /// <summary>Plants that are placed in a frame.</summary>
    private const int PerFrame = 80;

    /// <summary>Those of a tile, or of a construction site in it.</summary>
    private sealed class Grove(KrVegetationNodeData node)
    {
        public readonly KrVegetationNodeData Node = node;
        public readonly List<MeshRenderer> Renderers = [];

        /// <summary>Trees among them that give way to machines, as long as they stand.</summary>
        public readonly List<Transform> Slender = [];

        /// <summary>Trees, and after them groups of bushes, that have had their turn.</summary>
        public int Next;

        /// <summary>
        /// With 10 trees and 3 groups, Next passes the trees at 0 to 9 and the groups at 10 to 12,
        /// and 13 means done. A node without plants is done from the start.
        /// </summary>
        public bool IsPlaced => Next == Node.trees.Length + Node.bushes.Length;
    }

    private readonly Dictionary<Int2, KrVegetationNodeData> dataNodes = [];
    private readonly Dictionary<Int2, List<KrVegetationNodeData>> csDataNodes = [];
    /// <summary>
    /// Filled only while isInitialized is true; IsPlaced relies on each node in dataNodes having
    /// its entry here then.
    /// </summary>
    private readonly Dictionary<KrVegetationNodeData, Grove> groves = [];
    private readonly List<Grove> waiting = [];
    private KrVegetationMeshData? config;
    private bool active, isInitialized, isHidden;

    /// <summary>Off, nothing grows in the world.</summary>
    public bool IsActive { get => active; set => SetActive(value); }

    /// <summary>
    /// Also true before Init has finished, when nothing can be queued yet.
    /// </summary>
    public bool IsComplete => !isInitialized || waiting.Count == 0;

    [Unused] public int ActiveTiles => visibleTileContainer.visibleTiles.Count;

    [Unused] public int ActiveTreeCount => NodesNear().Sum(static node => node.trees.Length);

    [Unused] public int ActiveBushGroups => NodesNear().Sum(static node => node.bushes.Length);

    public IEnumerator Init()
    {
        active = true;
        if (!Resources.Exists<KrVegetationMeshData>(LOADING_PATH))
        {
            if (KrPersistenceManager.Instance.HasTiles) Log.Error("Could not load VegetationMeshConfig at Path " + LOADING_PATH);
            yield break;
        }
        AssetLoad<KrVegetationMeshData> load = Resources.LoadAsync<KrVegetationMeshData>(LOADING_PATH);
        yield return load;
        config = load.Result;
        if (config is null) yield break;
        foreach (KrVegetationMeshData.TreeData tree in config.data)
        {
            tree.runtimeMaterials = Array.ConvertAll(tree.materials, KrPersistenceManager.Instance.RequestMaterial);
            tree.camEvents = Array.ConvertAll(tree.materials, KrPersistenceManager.Instance.GetCameraEvent);
        }
        foreach (KrVegetationMeshData.BushData bush in config.bushData)
        {
            bush.runtimeMaterial = KrPersistenceManager.Instance.RequestMaterial(bush.material);
            bush.camEvent = KrPersistenceManager.Instance.GetCameraEvent(bush.material);
        }
        // Has to come before planting, since renderers take over these distances when they are
        // placed.
        SetQuality(CurrentSettings);
        // Unsubscribing first keeps it to one subscription, however often Init runs.
        onQualitySettingsChanged -= SetQuality;
        onQualitySettingsChanged += SetQuality;
        // Plant does nothing until this is set.
        isInitialized = true;
        foreach (KrVegetationNodeData node in dataNodes.Values) Plant(node);
        foreach (List<KrVegetationNodeData> nodes in csDataNodes.Values)
            foreach (KrVegetationNodeData node in nodes) Plant(node);
    }

    /// <summary>
    /// Switching off keeps the data; switching on loads the config anew and plants from that data.
    /// </summary>
    public void SetActive(bool value)
    {
        if (active == value) return;
        active = value;
        if (!value) ClearPool(clearData: false);
        else if (!isInitialized) KrPoolManager.Instance.StartRoutine(Init());
    }

    /// <summary>Uproots everything. Switched on again, the pool plants what it still has the data of.</summary>
    public void ClearPool(bool clearData)
    {
        active = false;
        isInitialized = false;
        // Renderers go back while groves still leads to them, so this comes before the Clear.
        foreach (Grove grove in groves.Values) GiveBack(grove);
        groves.Clear();
        waiting.Clear();
        if (config is not null) Resources.Release<KrVegetationMeshData>(LOADING_PATH);
        config = null;
        onQualitySettingsChanged -= SetQuality;
        if (!clearData) return;
        foreach (KrVegetationNodeData node in dataNodes.Values) node.Unload(force: true);
        foreach (KrVegetationNodeData node in csDataNodes.Values.SelectMany(static nodes => nodes)) node.Unload(force: true);
        dataNodes.Clear();
        csDataNodes.Clear();
    }

    /// <summary>The plants of a tile, in place of those it had.</summary>
    public void AddNodeData(KrVegetationNodeData node)
    {
        var tile = new Int2(node.coordX, node.coordY);
        if (dataNodes.TryGetValue(tile, out KrVegetationNodeData? old))
        {
            if (ReferenceEquals(old, node)) return;
            Uproot(old);
        }
        dataNodes[tile] = node;
        // Bushes don't count here: a tile with nothing but bushes gets false.
        node.hasMesh = node.trees.Length > 0;
        Plant(node);
    }

    /// <summary>
    /// Nodes of construction sites in the tile stay until they are unregistered.
    /// </summary>
    public void RemoveTile(Int2 tile)
    {
        if (dataNodes.Remove(tile, out KrVegetationNodeData? node)) Uproot(node);
    }

    public void RegisterConstructionSiteNode(KrVegetationNodeData node)
    {
        var tile = new Int2(node.coordX, node.coordY);
        if (!csDataNodes.TryGetValue(tile, out List<KrVegetationNodeData>? nodes)) csDataNodes[tile] = nodes = new(1);
        nodes.Add(node);
        Plant(node);
    }

    /// <summary>Removes the first node of the same site.</summary>
    public void UnregisterConstructionSiteNode(KrVegetationNodeData node)
    {
        if (!csDataNodes.TryGetValue(new Int2(node.coordX, node.coordY), out List<KrVegetationNodeData>? nodes)) return;
        // Matched by site, so the node passed in may be another object than the registered one,
        // which is the one uprooted and unloaded.
        int index = nodes.FindIndex(other => other.constructionSiteID == node.constructionSiteID);
        if (index < 0) return;
        Uproot(nodes[index]);
        nodes[index].Unload(force: false);
        nodes.RemoveAt(index);
    }

    /// <summary>To be called in each late frame.</summary>
    public void UpdateVegetation()
    {
        // In this order, a tree placed in this frame can be hit and begin to tilt in the same
        // frame.
        Place(PerFrame);
        KnockOver();
        Topple();
    }

    /// <summary>
    /// Without the limit per frame, an active and initialised pool has an empty queue when this
    /// returns.
    /// </summary>
    public void PlaceAll() => Place(int.MaxValue);

    /// <summary>While the map is open, the far world shows the woods.</summary>
    public void SetShown(bool value)
    {
        if (isHidden == !value) return;
        isHidden = !value;
        foreach (Grove grove in groves.Values)
            foreach (MeshRenderer renderer in grove.Renderers) renderer.Enabled = value;
    }

    private IEnumerable<KrVegetationNodeData> NodesNear()
    {
        // Only tiles with distance index 0 count, and their construction sites are left out.
        foreach (KrVisibleTileContainer.VisibleTile tile in visibleTileContainer.visibleTiles)
            if (tile.distanceIndex == 0 && dataNodes.TryGetValue(tile.coord, out KrVegetationNodeData? node)) yield return node;
    }

    private void Plant(KrVegetationNodeData node)
    {
        if (!isInitialized || groves.ContainsKey(node)) return;
        var grove = new Grove(node);
        groves[node] = grove;
        waiting.Add(grove);
    }

    private void Uproot(KrVegetationNodeData node)
    {
        if (!groves.Remove(node, out Grove? grove)) return;
        // Left in the queue, the grove would be given renderers that nothing returns later.
        waiting.Remove(grove);
        GiveBack(grove);
    }

    private void GiveBack(Grove grove)
    {
        // Has to run while Renderers is still full, as that tells which falling trunks belong to
        // this grove. Otherwise Topple would go on turning a transform that has been handed back.
        falling.RemoveAll(tree => grove.Renderers.Exists(renderer => renderer.Transform == tree.Trunk));
        grove.Slender.Clear();
        foreach (MeshRenderer renderer in grove.Renderers)
        {
            renderer.Enabled = false;
            KrPersistenceManager.ReturnRenderer(renderer);
        }
        grove.Renderers.Clear();
    }
}
