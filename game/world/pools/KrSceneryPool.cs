using Kr.Persistence;

namespace Kr.Pooling;

/// <summary>
/// Buildings and other things of the present tiles, each with a borrowed renderer. A tile's things are placed over some frames and then
/// shown all at once, in the moment in which the same tile vanishes from the far world.
/// </summary>
public sealed class KrSceneryPool
{
    /// <summary>Things that are placed in a frame.</summary>
    private const int PerFrame = 60;

    private sealed class Stand(List<KrSceneryData> things)
    {
        public readonly List<KrSceneryData> Things = things;
        public readonly List<MeshRenderer> Renderers = new(things.Count);
        public bool IsShown;
    }

    /// <summary>By tile and by the extension or site that the things belong to; "" for the tile itself.</summary>
    private readonly Dictionary<(Int2 Tile, string Site), Stand> stands = [];

    /// <summary>Those that are being placed, in the order in which they came.</summary>
    private readonly List<(Int2 Tile, string Site)> waiting = [];

    private bool isHidden;

    /// <summary>Other things stand on a site than before; none, once they have gone.</summary>
    public event Action<string, IReadOnlyList<KrSceneryData>>? SiteChanged;

    public int Count => stands.Count;

    public bool IsComplete => waiting.Count == 0;

    public void Add(Int2 tile, List<KrSceneryData>? scenery, string siteID = "")
    {
        if (!stands.TryAdd((tile, siteID), new Stand(scenery ?? []))) return;
        waiting.Add((tile, siteID));
        if (siteID.Length > 0) SiteChanged?.Invoke(siteID, scenery ?? []);
    }

    public void Remove(Int2 tile, string siteID = "")
    {
        waiting.Remove((tile, siteID));
        if (!stands.Remove((tile, siteID), out Stand? stand)) return;
        if (siteID.Length > 0) SiteChanged?.Invoke(siteID, []);
        if (stand.IsShown) ShowFar(tile, siteID, true);
        foreach (MeshRenderer renderer in stand.Renderers)
        {
            renderer.Enabled = false;
            KrPersistenceManager.ReturnRenderer(renderer);
        }
    }

    /// <summary>All that stands in the tile, on its sites and in its extensions.</summary>
    public IEnumerable<KrSceneryData> ThingsOf(Int2 tile) =>
        stands.Where(stand => stand.Key.Tile == tile).SelectMany(static stand => stand.Value.Things);

    public void Clear()
    {
        foreach (var (tile, site) in stands.Keys.ToArray()) Remove(tile, site);
    }

    /// <summary>To be called in each frame.</summary>
    public void UpdatePool() => Place(PerFrame);

    /// <summary>Behind the loading screen nobody minds how long it takes.</summary>
    public void PlaceAll() => Place(int.MaxValue);

    /// <summary>Hides everything while the map is open, which shows the far world.</summary>
    public void SetActive(bool value)
    {
        if (isHidden == !value) return;
        isHidden = !value;
        foreach (var ((tile, site), stand) in stands)
            if (stand.IsShown) Switch(tile, site, stand, value);
    }

    private void Place(int most)
    {
        while (most > 0 && waiting.Count > 0)
        {
            var (tile, site) = waiting[0];
            Stand stand = stands[waiting[0]];
            for (; stand.Renderers.Count < stand.Things.Count && most > 0; most--)
                stand.Renderers.Add(Place(stand.Things[stand.Renderers.Count]));
            bool isPlaced = stand.Renderers.Count == stand.Things.Count && (KrPoolManager.Instance.VegetationPool?.IsPlaced(tile) ?? true);
            if (!isPlaced) return;
            waiting.RemoveAt(0);
            stand.IsShown = true;
            if (!isHidden) Switch(tile, site, stand, true);
        }
    }

    private static MeshRenderer Place(KrSceneryData thing)
    {
        MeshRenderer renderer = KrPersistenceManager.GetRenderer();
        renderer.Enabled = false;
        renderer.Transform.SetPose(thing.position, thing.rotation);
        renderer.Transform.LocalScale = thing.scale;
        renderer.Mesh = thing.mesh;
        renderer.FarMesh = thing.farMesh;
        renderer.FarDistance = thing.farDistance;
        renderer.EndDistance = thing.endDistance;
        renderer.Tint = thing.tint;
        renderer.Material = KrPersistenceManager.Instance.RequestMaterial(KrMaterials.MasterAtlas_Big_VCols);
        renderer.Shadows = ShadowCasting.On;
        renderer.ReceivesShadows = true;
        return renderer;
    }

    private static void Switch(Int2 tile, string site, Stand stand, bool isShown)
    {
        foreach (MeshRenderer renderer in stand.Renderers) renderer.Enabled = isShown;
        ShowFar(tile, site, !isShown);
    }

    /// <summary>Extensions and sites are not part of the far world.</summary>
    private static void ShowFar(Int2 tile, string site, bool isShown)
    {
        if (site.Length == 0) KrPersistenceManager.Instance.farWorld?.ShowThings(tile, isShown);
    }
}
