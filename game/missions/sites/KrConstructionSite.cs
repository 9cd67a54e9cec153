using Kr.Scene.Terrain;
using Kr.TrafficSystem;

namespace Kr.Mission;

/// <summary>
/// A piece of land on which missions are built: an oblong on the lattice of 25 m, turned by quarters. Its place in the world is that of its
/// object, whose z axis leads away from the street.
/// </summary>
public partial class KrConstructionSite : KrBehaviour
{
    /// <summary>Where delivered cargo may be put down. The corners are in the world.</summary>
    public sealed class CargoSpawnArea
    {
        public Vector3[] bounds = [];
    }

    private const int Cell = 25;

    /// <summary>Saved games, the data of its looks, its location and the blocks on its roads know the site by this name.</summary>
    public string siteID = "Site000";

    /// <summary>The state in which a company finds it at first, and from then on the present one.</summary>
    public KrConstructionSiteState state;

    /// <summary>While it is locked, it looks as it will before any work.</summary>
    public bool preStateWhenLocked = true;

    /// <summary>The map shows nothing of it while it is locked.</summary>
    public bool blockMapPreStateWhenLocked;

    public KrBuildingType buildingType;

    /// <summary>Metres along the site's own axes, in multiples of 25.</summary>
    public int xLength = 25, zLength = 25;

    /// <summary>Its ground can be dug while a mission runs on it.</summary>
    public bool hasTerrains = true;

    public KrEVOStage evoStage = KrEVOStage.None;

    /// <summary>Something stands here when a mission has been finished.</summary>
    public bool canHaveFinalState = true;

    /// <summary>Its ground begins with a delivered shape and isn't level.</summary>
    [Unused] public bool preSculpted;

    [Unused] public Texture? terrainMainTexture;

    /// <summary>Shows the fixed border of its ground a little lower than the land around it.</summary>
    [Unused] public bool reduceLockedTerrainHeight;

    public List<KrTrafficBlocker> trafficBlocker = [];

    /// <summary>The nodes of the road network that lie on the site.</summary>
    public List<int> blockerNodeIDs = [];

    public bool enableTrafficBlockerInPreState;

    /// <summary>The tile of the world that holds it, and others whose light it changes.</summary>
    public Int2 tileCoordinates;
    public List<Int2> additionalTileCoordinates = [];

    /// <summary>Metres by which it changes the light beyond its borders: towards -x, -z, +x and +z.</summary>
    [Unused] public Vector4 additionalLightBakingSize;

    /// <summary>The sites that can be used once this one is finished.</summary>
    public string[] unlockConstructionSites = [];

    /// <summary>Sites into which this one is divided later. Their ground is its ground, too.</summary>
    public string[] sitesWithin = [];

    /// <summary>The site is gone once it has unlocked others: they take its place.</summary>
    public bool disableOnUnlock;

    public List<CargoSpawnArea> cargoSpawnAreas = [];
    public List<KrPoint> machineJumpPoints = [];

    /// <summary>The mission whose result stands here.</summary>
    public string finishedMissionId = "";

    /// <summary>The site as a location, while a mission is built on it.</summary>
    public KrLocation? location;

    /// <summary>The cells of ground that it covers, and those that are loaded, column by column.</summary>
    public List<Int2> terrainIndices = [];
    public List<KrTerrain> terrains = [];

    /// <summary>All cells can carry machines.</summary>
    public bool terrainsLoaded;

    private KrConstructionSiteState startState;

    public bool IsUnlocked => state != KrConstructionSiteState.Locked;

    public bool IsLocked => state == KrConstructionSiteState.Locked;

    public bool UnlocksConstructionSites => unlockConstructionSites.Length > 0;

    public Int2 Size => new(xLength, zLength);

    private static KrConstructionSiteManager Manager => KrConstructionSiteManager.Instance;

    public override void Init() => startState = state;

    /// <summary>Called in each frame until the cells carry machines.</summary>
    public override void OnUpdate()
    {
        terrainsLoaded =
            terrains.TrueForAll(static cell => cell.stackData.terrainCollider && cell.stackData.terrainCollider.colliderLoaded);
        if (!terrainsLoaded) return;
        UnregisterFromUpdate();
        OpenGround(true);
    }

    /// <summary>Forgets what became of the site, for the next company.</summary>
    public void Stop()
    {
        UnregisterFromUpdate();
        state = startState;
        location = null;
        finishedMissionId = "";
        terrains.Clear();
        terrainsLoaded = false;
        ForgetLooks();
    }

    public KrConstructionSitePersistence GetPersistence() =>
        new() { siteID = siteID, state = state, finishedMissionId = finishedMissionId };
}
