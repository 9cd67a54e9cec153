using Kr.Persistence;
using Kr.Scene.GridSystem;

namespace Kr.Pooling;

/// <summary>
/// The solid ground of the present tiles. Where none is loaded, nothing falls: machines and cargo far from the player are held where they
/// are until their ground comes back.
/// </summary>
public sealed class KrGroundPool
{
    /// <summary>Metres to which a machine may press a thing into the ground.</summary>
    private const float GroundThickness = 1;

    private readonly SceneObject parent;
    private readonly Dictionary<Int2, SceneObject> tiles = [];
    private readonly Dictionary<Int2, List<(string Site, SceneObject Ground)>> sites = [];
    private readonly HashSet<string> openSites = [];

    public KrGroundPool(SceneObject parent)
    {
        this.parent = parent;
        Physics.LacksGround = LacksGround;
    }

    public int Count => tiles.Count;

    /// <summary>A site's own ground can be dug, or can no longer be.</summary>
    public event Action<string, bool>? SiteOpened;

    /// <summary>Sites whose ground has made way for cells that can be dug.</summary>
    public IReadOnlyCollection<string> OpenSites => openSites;

    /// <summary>The collider is the ground of a tile, or of a site in it.</summary>
    public bool Owns(MeshCollider ground) => ground.Transform.IsChildOf(parent.Transform);

    public void Add(Int2 tile, List<KrGroundData>? ground)
    {
        if (tiles.ContainsKey(tile)) return;
        var holder = new SceneObject($"Ground {tile.x} {tile.y}", parent);
        tiles[tile] = holder;
        foreach (KrGroundData piece in ground ?? [])
        {
            if (piece.ConstructionSiteID.Length == 0)
            {
                AddGround(holder, piece);
                continue;
            }
            var lid = new SceneObject(piece.ConstructionSiteID, holder);
            lid.SetActive(!openSites.Contains(piece.ConstructionSiteID));
            AddGround(lid, piece);
            if (!sites.TryGetValue(tile, out var lids)) sites[tile] = lids = [];
            lids.Add((piece.ConstructionSiteID, lid));
        }
        Physics.ReleaseHeldBodies();
    }

    private static void AddGround(SceneObject holder, KrGroundData piece) => holder.Add<MeshCollider>(collider =>
    {
        collider.Thickness = GroundThickness;
        collider.Mesh = piece.Solid;
    });

    public void Remove(Int2 tile)
    {
        sites.Remove(tile);
        if (tiles.Remove(tile, out SceneObject? holder)) holder.Destroy();
    }

    public void Clear()
    {
        foreach (Int2 tile in tiles.Keys.ToArray()) Remove(tile);
        foreach (string site in openSites.ToArray()) Open(site, false);
    }

    /// <summary>Takes a site's ground away, for the cells that can be dug, or puts it back.</summary>
    public void Open(string constructionSiteID, bool isOpen)
    {
        if (isOpen ? !openSites.Add(constructionSiteID) : !openSites.Remove(constructionSiteID)) return;
        foreach (var lids in sites.Values)
            foreach (var (site, ground) in lids)
                if (site == constructionSiteID) ground.SetActive(!isOpen);
        SiteOpened?.Invoke(constructionSiteID, isOpen);
    }

    private bool LacksGround(Vector3 place)
    {
        if (!KrGridManager.Instance || KrGridManager.Instance.grid is null) return false;
        var tile = new Int2((int)MathF.Floor(place.X / KrGridManager.TILE_SIZE), (int)MathF.Floor(place.Z / KrGridManager.TILE_SIZE));
        return !tiles.ContainsKey(tile) && KrPersistenceManager.Instance.IsTileKnown(tile);
    }
}
