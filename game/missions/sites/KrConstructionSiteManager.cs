using System.Collections;

namespace Kr.Mission;

/// <summary>Owns all construction sites.</summary>
public partial class KrConstructionSiteManager : KrManager<KrConstructionSiteManager>
{
    public const string EVOI_GATEKEEPER_SITE_ID = "EVO2_Gatekeeper", EVOII_GATEKEEPER_SITE_ID = "EVO3_Gatekeeper_003_01",
        EVOII_GATEKEEPER_SITE_ID_02 = "EVO3_Gatekeeper_003_02", EVOII_GATEKEEPER_SITE_ID_03 = "EVO3_Gatekeeper_003_03",
        EVOIII_GATEKEEPER_SITE_ID = "EVO4_Gatekeeper";

    /// <summary>Those below the manager's object, in the order of the scene.</summary>
    public KrConstructionSite[] allSites = [];

    /// <summary>Those that can be used now.</summary>
    public List<KrConstructionSite> sites = [];

    public override IEnumerator Init()
    {
        yield return null;
    }

    public static KrConstructionSite? GetSite(string siteID, bool includeLockedSites) => null;

    /// <summary>Draws a site for a mission. Finished ones come last.</summary>
    public static KrConstructionSite? GetRandomSite(KrBuildingType buildingType, Int2 constructionSiteSize, List<KrEVOStage>? evoStages,
        bool needsTerrains) => null;

    /// <summary>Tells on which site a point lies, if any.</summary>
    public bool PointOnConstructionSite(Vector3 position, out KrConstructionSite? site, bool includeLockedSites)
    {
        site = null;
        return false;
    }
}
