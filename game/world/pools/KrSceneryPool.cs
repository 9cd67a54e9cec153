using Kr.Persistence;

namespace Kr.Pooling;

/// <summary>
/// Buildings and other things of the present tiles, each with a borrowed renderer. A tile's things are placed over some frames and then
/// shown all at once, in the moment in which the same tile vanishes from the far world.
/// </summary>
public sealed class KrSceneryPool
{
    /// <summary>Things that are placed in a frame.</summary>
    private const int PER_FRAME = 60;

    /// <summary>Metres by which roofs, balconies and steps make a house larger than its solid box.</summary>
    private const float JUTS_OUT = 6;

    /// <summary>How fast a house fades, per second.</summary>
    private const float FADING = 4;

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

    /// <summary>Houses that are not fully seen.</summary>
    private readonly List<MeshRenderer> fading = [];

    private bool isHidden;

    public int Count => stands.Count;

    /// <summary>The solid boxes of houses between the camera and the player's machine. Whoever finds them tells so in each frame.</summary>
    public List<Collider> Hiding { get; } = [];

    public bool IsComplete => waiting.Count == 0;

    public void Add(Int2 tile, List<KrSceneryData>? scenery, string siteID = "")
    {
        if (stands.TryAdd((tile, siteID), new Stand(scenery ?? []))) waiting.Add((tile, siteID));
    }

    public void Remove(Int2 tile, string siteID = "")
    {
        waiting.Remove((tile, siteID));
        if (!stands.Remove((tile, siteID), out Stand? stand)) return;
        if (stand.IsShown) ShowFar(tile, siteID, true);
        foreach (MeshRenderer renderer in stand.Renderers)
        {
            renderer.Enabled = false;
            fading.Remove(renderer);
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
    public void UpdatePool()
    {
        Place(PER_FRAME);
        Fade();
    }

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

    /// <summary>Houses that hide the player's machine fade, but for their shadows, and come back when they no longer do.</summary>
    private void Fade()
    {
        if (Hiding.Count > 0)
            foreach (Stand stand in stands.Values)
                foreach (MeshRenderer renderer in stand.Renderers)
                    if (renderer.Shown == 1 && IsHiding(renderer)) fading.Add(renderer);
        for (int i = fading.Count - 1; i >= 0; i--)
        {
            MeshRenderer house = fading[i];
            house.Shown = Math.Clamp(house.Shown + (IsHiding(house) ? -FADING : FADING) * Clock.Delta, 0, 1);
            if (house.Shown == 1) fading.RemoveAt(i);
        }
        Hiding.Clear();
    }

    /// <summary>A gravel plant is much larger than each of its solid bins, and doesn't fade with one.</summary>
    private bool IsHiding(MeshRenderer thing)
    {
        foreach (Collider solid in Hiding)
        {
            Bounds box = solid.Bounds;
            if (Vector3.DistanceSquared(thing.Transform.Position, box.Center) > box.Size.LengthSquared()) continue;
            Vector3 larger = thing.WorldBounds.Size - box.Size, middle = thing.Transform.ToLocalPoint(box.Center);
            if (MathF.Max(larger.X, larger.Z) < JUTS_OUT && thing.Mesh!.Bounds.Contains(middle)) return true;
        }
        return false;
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
