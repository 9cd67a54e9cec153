using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.GridSystem;
using Kr.Shading;

namespace Kr.VisualFx;

/// <summary>Lamps, smoke and fountains of the tiles near the player, of construction sites, and of things that belong to no tile.</summary>
internal sealed class TileEffects(KrVisualFxSystem system)
{
    /// <summary>Metres within which the smoke of works is seen, and everything else.</summary>
    private const float FactorySteamRange = 300, ParticleRange = 110;

    /// <summary>Metres from a post to its lamp, at most.</summary>
    private const float LongestArm = 2.5f;

    private sealed record StreetLampFlare(KrStreetLampData Data, KrQuellumReference Flare);

    private readonly record struct LocalParticleEffect(ParticleType Type, SceneObject Effect);

    /// <summary>What a tile, a site or a thing has, and below that what the picture's quality leaves of it.</summary>
    private sealed class TileBasedEffects(List<KrStreetLampData>? lamps, List<KrLocalParticleEffectData>? particles)
    {
        public readonly List<KrStreetLampData> Lamps = [.. lamps ?? []];
        public readonly List<KrLocalParticleEffectData> Particles = particles ?? [];

        /// <summary>A site's lamps burn whatever the player chose for those of the streets: people work there.</summary>
        public bool IsSite { get; init; }

        public readonly List<StreetLampFlare> OnAtNightFlares = [], AlwaysOnFlares = [];
        public readonly List<LocalParticleEffect> ParticleEffects = [];
    }

    private readonly Dictionary<Int2, TileBasedEffects> tileEffects = [];
    private readonly Dictionary<KrConstructionSite, TileBasedEffects> constructionSiteEffects = [];
    private readonly Dictionary<KrSceneLamps, TileBasedEffects> sceneLamps = [];
    private readonly List<LocalParticleEffect> allParticleFxGos = [];

    /// <summary>Near tiles whose data is still to come.</summary>
    private readonly HashSet<Int2> awaitedTiles = [];

    private int particlesCheckIndex;

    /// <summary>Lamps that burn at night, of tiles and of sites.</summary>
    public IEnumerable<KrStreetLampData> NightLamps =>
        tileEffects.Values.Concat(constructionSiteEffects.Values).SelectMany(static effects => effects.OnAtNightFlares)
            .Select(static lamp => lamp.Data);

    public void OnTileLoaded(Int2 tile, KrSceneNodeObject data)
    {
        if (awaitedTiles.Remove(tile)) Place(tile, data);
    }

    public void AddTile(Int2 tile)
    {
        if (KrAdministration.IsOnTestTrack || tileEffects.ContainsKey(tile)) return;
        if (KrPersistenceManager.Instance.LoadedDataOf(tile) is { } data) Place(tile, data);
        else awaitedTiles.Add(tile);
    }

    public void RemoveTile(Int2 tile)
    {
        awaitedTiles.Remove(tile);
        if (tileEffects.Remove(tile, out TileBasedEffects? effects)) GiveBack(effects);
    }

    /// <summary>A lamp is dark once its post was knocked over, until the tile comes back.</summary>
    public void PutOut(Vector3 post)
    {
        foreach (TileBasedEffects effects in tileEffects.Values)
        {
            KrStreetLampData? fallen = effects.Lamps.Find(lamp =>
                !lamp.alwaysOn && KrUtil.Distance2d(lamp.posRot.position, post) < LongestArm);
            if (fallen is null) continue;
            effects.Lamps.Remove(fallen); // also while the player has none lit: he may choose them again
            if (effects.OnAtNightFlares.Find(lamp => lamp.Data == fallen) is not { } lit) return;
            KrQuellumPool.GiveBack(fallen.flareType, lit.Flare);
            effects.OnAtNightFlares.Remove(lit);
            return;
        }
    }

    public void AddSite(KrConstructionSite site, List<KrStreetLampData>? streetLamps, List<KrLocalParticleEffectData>? effect)
    {
        var effects = new TileBasedEffects(streetLamps, effect) { IsSite = true };
        if (constructionSiteEffects.TryAdd(site, effects)) Show(effects);
    }

    public void RemoveSite(KrConstructionSite site)
    {
        if (constructionSiteEffects.Remove(site, out TileBasedEffects? effects)) GiveBack(effects);
    }

    /// <summary>Lamps that belong to no tile. A restart takes all flares back, and the next game lights them anew.</summary>
    public void AddThing(KrSceneLamps thing)
    {
        if (sceneLamps.ContainsKey(thing)) return;
        sceneLamps[thing] = new TileBasedEffects(thing.lamps.ConvertAll(lamp => InWorld(thing.Transform, lamp)), null);
        Show(sceneLamps[thing]);
        thing.Glow(system.AreLampsLit);
    }

    public void RemoveThing(KrSceneLamps thing)
    {
        if (sceneLamps.Remove(thing, out TileBasedEffects? effects)) GiveBack(effects);
    }

    private static KrStreetLampData InWorld(Transform thing, KrStreetLampData lamp) => new()
    {
        flareType = lamp.flareType,
        color = lamp.color,
        alwaysOn = lamp.alwaysOn,
        intensityScale = lamp.intensityScale,
        rangeScale = lamp.rangeScale,
        coneScale = lamp.coneScale,
        posRot = new(thing.ToWorldPoint(lamp.posRot.position), thing.Rotation * lamp.posRot.rotation),
    };

    private void Place(Int2 tile, KrSceneNodeObject data)
    {
        tileEffects[tile] = new TileBasedEffects(data.StreetLamps, data.ParticleEffects);
        Show(tileEffects[tile]);
    }

    /// <summary>The player has chosen another quality of the picture.</summary>
    public void ShowAnew()
    {
        foreach (TileBasedEffects effects in All)
        {
            GiveBack(effects);
            Show(effects);
        }
    }

    private IEnumerable<TileBasedEffects> All => tileEffects.Values.Concat(constructionSiteEffects.Values).Concat(sceneLamps.Values);

    private void Show(TileBasedEffects effects)
    {
        if (KrQualitySettings.StreetLamps || effects.IsSite) Light(effects);
        if (KrQualitySettings.WorldParticles) Start(effects);
    }

    private void Light(TileBasedEffects effects)
    {
        foreach (KrStreetLampData lamp in effects.Lamps)
        {
            KrQuellumReference? flare = KrQuellumPool.Borrow(lamp.flareType);
            if (!flare) continue;
            flare.Transform.SetPose(lamp.posRot.position, lamp.posRot.rotation);
            flare.UpdatePosition();
            flare.Strengthen(lamp.intensityScale * lamp.intensityScale, lamp.rangeScale, lamp.coneScale);
            flare.Enabled = lamp.alwaysOn || system.AreLampsLit;
            if (lamp.flareType == FlareType.LocationLight) flare.GlobalTintColor = lamp.color;
            (lamp.alwaysOn ? effects.AlwaysOnFlares : effects.OnAtNightFlares).Add(new(lamp, flare));
        }
    }

    private void Start(TileBasedEffects effects)
    {
        foreach (KrLocalParticleEffectData data in effects.Particles)
        {
            SceneObject? effect = KrParticlePool.Borrow(data.effect);
            if (!effect) continue;
            effect.Transform.SetParent(system.particlePool!.Transform, keepWorld: false);
            effect.Transform.SetPose(data.posRot.position, data.posRot.rotation);
            if (!effects.IsSite && effect.GetInChildren<MeshRenderer>() is { } renderer)
            {
                renderer.Values = new ShaderValues();
                renderer.Values.Set(KrStandardShader.CutoffDistance, 0);
            }
            effect.SetActive(false); // most of a tile's effects come out of sight, and need no start yet
            var placed = new LocalParticleEffect(data.effect, effect);
            effects.ParticleEffects.Add(placed);
            allParticleFxGos.Add(placed);
            ShowIfSeen(placed);
        }
    }

    private void GiveBack(TileBasedEffects effects)
    {
        foreach (StreetLampFlare lamp in effects.AlwaysOnFlares.Concat(effects.OnAtNightFlares))
            KrQuellumPool.GiveBack(lamp.Data.flareType, lamp.Flare);
        foreach (LocalParticleEffect placed in effects.ParticleEffects)
        {
            allParticleFxGos.Remove(placed);
            KrParticlePool.GiveBack(placed.Type, placed.Effect);
        }
        effects.AlwaysOnFlares.Clear();
        effects.OnAtNightFlares.Clear();
        effects.ParticleEffects.Clear();
    }

    public void Clear()
    {
        foreach (TileBasedEffects effects in All) GiveBack(effects);
        sceneLamps.Clear();
        tileEffects.Clear();
        constructionSiteEffects.Clear();
        allParticleFxGos.Clear();
        awaitedTiles.Clear();
    }

    public void SwitchNightLamps()
    {
        foreach (TileBasedEffects effects in All)
            foreach (StreetLampFlare lamp in effects.OnAtNightFlares)
                if (lamp.Flare) lamp.Flare.Enabled = system.AreLampsLit;
        foreach (KrSceneLamps thing in sceneLamps.Keys) thing.Glow(system.AreLampsLit);
    }

    /// <summary>Each frame one effect in turn is shown or hidden.</summary>
    public void CheckNextParticles()
    {
        if (allParticleFxGos.Count == 0) return;
        particlesCheckIndex = (particlesCheckIndex + 1) % allParticleFxGos.Count;
        ShowIfSeen(allParticleFxGos[particlesCheckIndex]);
    }

    private static void ShowIfSeen(LocalParticleEffect placed)
    {
        var (type, effect) = placed;
        Vector3 way = effect.Transform.Position - KrCameraManager.CameraPositionBuffered;
        float range = type == ParticleType.FactorySteam ? FactorySteamRange : ParticleRange;
        bool isSeen = way.LengthSquared() < range * range && Vector3.Dot(way, KrCameraManager.CameraForwardBuffered) > 0;
        if (isSeen == effect.ActiveSelf) return;
        effect.SetActive(isSeen);
        if (!isSeen) return;
        foreach (Particles system in effect.GetAllInChildren<Particles>()) system.PlaySettled();
    }
}
