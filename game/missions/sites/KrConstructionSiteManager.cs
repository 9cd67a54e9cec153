using System.Collections;
using Kr.Scene.GridSystem;
using Kr.TrafficSystem;

namespace Kr.Mission;

/// <summary>Owns all construction sites, which stand below its object, and chooses those for missions.</summary>
public partial class KrConstructionSiteManager : KrManager<KrConstructionSiteManager>, IKrTileListener, IKrLoadingPart
{
    /// <summary>The sites on the way from one stage to the next.</summary>
    public const string EVOI_GATEKEEPER_SITE_ID = "EVO2_Gatekeeper", EVOII_GATEKEEPER_SITE_ID = "EVO3_Gatekeeper_003_01",
        EVOII_GATEKEEPER_SITE_ID_02 = "EVO3_Gatekeeper_003_02", EVOII_GATEKEEPER_SITE_ID_03 = "EVO3_Gatekeeper_003_03",
        EVOIII_GATEKEEPER_SITE_ID = "EVO4_Gatekeeper";

    public static readonly IEqualityComparer<KrConstructionSiteState> csStateComparer = new KrEnumComparer<KrConstructionSiteState>();

    /// <summary>The states in the names of the data of their looks.</summary>
    public static readonly Dictionary<KrConstructionSiteState, string> csStateToString = new(csStateComparer)
    {
        [KrConstructionSiteState.Pre] = "Pre",
        [KrConstructionSiteState.Construction] = "Construction",
        [KrConstructionSiteState.Final] = "Final",
    };

    /// <summary>
    /// Sites out of reach whose looks are kept, for those who drive to and fro along a border. A large one takes some 40 MB.
    /// </summary>
    internal const int KEPT_LOOKS = 4;

    /// <summary>These sites. The one that was seen last is the last.</summary>
    private readonly List<KrConstructionSite> seenLately = [];

    /// <summary>All there are, in the order of the scene.</summary>
    public KrConstructionSite[] allSites = [];

    /// <summary>
    /// Those that are known to the company, in the order in which they came, and among them those where something is built.
    /// </summary>
    public List<KrConstructionSite> sites = [], activeSites = [];

    public Dictionary<string, KrConstructionSite> siteIDtoSite = [];
    public Dictionary<KrBuildingType, Dictionary<Int2, List<KrConstructionSite>>> sortedSites = [];
    public Dictionary<Int2, List<KrConstructionSite>> tileToSite = [];

    /// <summary>Puts the sites below the manager's object. Content names it.</summary>
    public Action<SceneObject> build = static _ => { };

    public override IEnumerator Init()
    {
        build(Object);
        allSites = [.. Object.GetAllInChildren<KrConstructionSite>(includeInactive: true)];
        foreach (KrConstructionSite site in allSites) site.Init();
        yield return null;
    }

    public override IEnumerator SetInitialValues()
    {
        foreach (KrConstructionSite site in allSites)
            if (site.IsUnlocked || site.preStateWhenLocked) RegisterConstructionSite(site);
        yield return null;
    }

    public override IEnumerator Stop()
    {
        ShowSiteNames = false;
        for (int i = sites.Count - 1; i >= 0; i--)
        {
            sites[i].SetActiveTrafficBlocker(false);
            UnregisterConstructionSite(sites[i]);
        }
        foreach (KrConstructionSite site in allSites) site.Enabled = true;
        foreach (TrafficSystemNode node in KrTrafficSystemManager.RoadNetwork.trafficSystemNodes) node.Free();
        activeSites.Clear();
        yield return null;
    }

    public void RegisterConstructionSite(KrConstructionSite site)
    {
        if (sites.Contains(site)) return;
        sites.Add(site);
        siteIDtoSite.TryAdd(site.siteID, site);
        ListOf(site).AddIfNotContained(site);
        if (!tileToSite.TryGetValue(site.tileCoordinates, out List<KrConstructionSite>? onTile))
            tileToSite[site.tileCoordinates] = onTile = [];
        onTile.Add(site);
        site.Init();
    }

    public void UnregisterConstructionSite(KrConstructionSite site)
    {
        if (!sites.Remove(site)) return;
        siteIDtoSite.Remove(site.siteID);
        ListOf(site).Remove(site);
        tileToSite[site.tileCoordinates].Remove(site);
        seenLately.Remove(site);
        site.Stop();
    }

    /// <summary>A site by its id. Those that the company doesn't know yet are found only among the locked ones.</summary>
    public static KrConstructionSite? GetSite(string siteID, bool includeLockedSites)
    {
        if (!Instance) return null;
        if (Instance.siteIDtoSite.TryGetValue(siteID, out KrConstructionSite? site))
            return site.IsLocked && !includeLockedSites ? null : site;
        return includeLockedSites ? Array.Find(Instance.allSites, other => other.siteID == siteID) : null;
    }

    /// <summary>For tools that look at a scene before it is played.</summary>
    [Unused]
    public KrConstructionSite? GetSite_EditorOnly(string siteID)
    {
        if (allSites.Length == 0) allSites = [.. Object.GetAllInChildren<KrConstructionSite>(includeInactive: true)];
        return Array.Find(allSites, site => site.siteID == siteID);
    }

    /// <summary>Tells on which site a point lies, if any.</summary>
    public bool PointOnConstructionSite(Vector3 position, out KrConstructionSite? site, bool includeLockedSites)
    {
        site = Array.Find(allSites, other => (includeLockedSites || other.IsUnlocked) && other.PointOnSite(position));
        return site;
    }

    public void OnTileActivate(Int2 tile)
    {
        foreach (KrConstructionSite site in SitesOn(tile))
        {
            seenLately.Remove(site);
            site.OnConstructionSiteTileToggle(true);
            site.AddNodesToPooling(site.state);
            site.ToggleTrafficBlocker();
        }
    }

    public void OnTileDeactivate(Int2 tile)
    {
        foreach (KrConstructionSite site in SitesOn(tile))
        {
            site.OnConstructionSiteTileToggle(false);
            site.Hide(unloadMeshes: true);
            KeepLookOf(site);
        }
    }

    /// <summary>Nobody arrives where a building is still to come.</summary>
    bool IKrLoadingPart.IsGroundLoaded => !sites.Exists(static site => site.IsLookComing);

    private void KeepLookOf(KrConstructionSite site)
    {
        seenLately.Add(site);
        if (seenLately.Count <= KEPT_LOOKS) return;
        seenLately[0].UnloadLooks();
        seenLately.RemoveAt(0);
    }

    /// <summary>Another site shows the same building, so that its meshes are still needed.</summary>
    internal bool IsLookShared(KrConstructionSite site) => sites.Exists(other => other.siteID != site.siteID
        && other.state == KrConstructionSiteState.Final && other.finishedMissionId == site.finishedMissionId
        && Kr.Persistence.KrPersistenceManager.Instance.IsTileLoaded(other.tileCoordinates, remove: false));

    private KrConstructionSite[] SitesOn(Int2 tile) => tileToSite.TryGetValue(tile, out List<KrConstructionSite>? found) ? [.. found] : [];

    private List<KrConstructionSite> ListOf(KrConstructionSite site)
    {
        if (!sortedSites.TryGetValue(site.buildingType, out var bySize)) sortedSites[site.buildingType] = bySize = [];
        if (!bySize.TryGetValue(site.Size, out List<KrConstructionSite>? list)) bySize[site.Size] = list = [];
        return list;
    }
}
