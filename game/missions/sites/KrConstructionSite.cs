using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>A piece of land on which missions are built.</summary>
public partial class KrConstructionSite : KrBehaviour
{
    public string siteID = "Site000";
    public KrConstructionSiteState state;
    public KrBuildingType buildingType;

    /// <summary>Metres along the site's own axes.</summary>
    public int xLength = 25, zLength = 25;

    /// <summary>Its ground can be dug while a mission runs on it.</summary>
    public bool hasTerrains = true;
    public KrEVOStage evoStage;

    /// <summary>Its ground begins with a shape of its own and isn't level.</summary>
    public bool preSculpted;
    public Int2 tileCoordinates;
    public List<Int2> additionalTileCoordinates = [];
    public string[] unlockConstructionSites = [];
    public List<KrPoint> machineJumpPoints = [];

    /// <summary>The mission whose result stands here.</summary>
    public string finishedMissionId = "";

    /// <summary>The site as a location, while a mission is built on it.</summary>
    public KrLocation? location;

    /// <summary>The cells of ground that it covers, and what is loaded of them.</summary>
    public List<Int2> terrainIndices = [];
    public List<KrTerrain> terrains = [];

    /// <summary>All cells can carry machines.</summary>
    public bool terrainsLoaded;

    public bool IsUnlocked => state != KrConstructionSiteState.Locked;

    public bool IsLocked => state == KrConstructionSiteState.Locked;

    public Int2 Size => new(xLength, zLength);

    /// <summary>Degrees, in quarter turns.</summary>
    public int SiteRotation => 0;

    /// <param name="overrideUnlockedCheck">A locked site changes, too.</param>
    public void SetState(KrConstructionSiteState targetState, bool overrideUnlockedCheck, bool isRestore) { }

    public void HandleTerrains(bool load, bool deleteFromProfile, bool save) { }
}
