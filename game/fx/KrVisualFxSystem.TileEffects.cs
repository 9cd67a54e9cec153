using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.GridSystem;

namespace Kr.VisualFx;

// What the grid, sites and things ask for; TileEffects does it.
public partial class KrVisualFxSystem : IKrTileListener
{
    private readonly TileEffects tileEffects;

    void IKrTileListener.OnTileNear(Int2 tile) => tileEffects.AddTile(tile);

    void IKrTileListener.OnTileFar(Int2 tile) => tileEffects.RemoveTile(tile);

    void IKrTileListener.OnTileLoaded(Int2 tile, KrSceneNodeObject data) => tileEffects.OnTileLoaded(tile, data);

    [Unused] public void AddStreetLampFlares(Int2 tile) => tileEffects.AddTile(tile);

    /// <summary>Lamps and smoke come and go with the quality of the picture.</summary>
    internal void ShowTileEffectsAnew() => tileEffects.ShowAnew();

    public void PutOutLamp(Vector3 post) => tileEffects.PutOut(post);

    [Unused] public void RemoveStreetLampFlares(Int2 tile) => tileEffects.RemoveTile(tile);

    public void AddConstructionSiteFlares(KrConstructionSite site, List<KrStreetLampData>? streetLamps,
        List<KrLocalParticleEffectData>? effect) => tileEffects.AddSite(site, streetLamps, effect);

    public void RemoveConstructionSiteEffects(KrConstructionSite site) => tileEffects.RemoveSite(site);

    internal void AddSceneLamps(KrSceneLamps thing)
    {
        if (instanceInitialized) tileEffects.AddThing(thing);
    }

    internal void RemoveSceneLamps(KrSceneLamps thing) => tileEffects.RemoveThing(thing);

    /// <summary>Lamps that burn at night, of tiles and of sites.</summary>
    internal IEnumerable<KrStreetLampData> LampsIn(Rect area) =>
        tileEffects.NightLamps.Where(lamp => area.Contains(new(lamp.posRot.position.X, lamp.posRot.position.Z)));
}
