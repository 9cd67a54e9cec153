using Kr.FileSystem;
using Kr.Persistence;

namespace Kr.Mission;

// What has become of the sites is part of the company.
public partial class KrConstructionSiteManager : IKrSavedSection
{
    void IKrSavedSection.OnSave(KrProfileFile file)
    {
        foreach (KrConstructionSitePersistence record in GetPersistence()) file.ConstructionSiteData.Add(record);
    }

    void IKrSavedSection.OnRestore(KrProfileFile file)
    {
        List<KrConstructionSitePersistence> records = file.ConstructionSiteData.ReadAll<KrConstructionSitePersistence>();
        if (records.Count > 0) RestoreConstructionSites(records);
    }

    public List<KrConstructionSitePersistence> GetPersistence() => sites.ConvertAll(static site => site.GetPersistence());

    public void RestoreConstructionSites(List<KrConstructionSitePersistence> records)
    {
        var followUps = new HashSet<string>();
        // A finished site registers those that follow it, and their records are taken then.
        for (int i = 0; i < sites.Count; i++)
        {
            KrConstructionSite site = sites[i];
            foreach (KrConstructionSitePersistence record in records)
                if (record.siteID == site.siteID) site.Restore(record);
            if (site.state == KrConstructionSiteState.Final) followUps.UnionWith(site.unlockConstructionSites);
        }
        for (int i = 0; i < sites.Count; i++)
        {
            if (sites[i].IsLocked && followUps.Contains(sites[i].siteID)) UnlockLate(sites[i]);
            DisableWhenReplaced(sites[i]);
        }
    }

    /// <summary>Mends a company in which a site stayed locked although it should have been opened.</summary>
    private static void UnlockLate(KrConstructionSite site)
    {
        Log.Info($"[ConstructionSiteManager]: Site {site.siteID} should be unlocked, but it isn't. Unlocking it now!");
        site.Unlock(isRestore: false);
    }

    /// <summary>A site that makes way for others goes once all of them are open.</summary>
    private static void DisableWhenReplaced(KrConstructionSite site)
    {
        bool areAllOpen = site.UnlocksConstructionSites;
        foreach (string id in site.unlockConstructionSites)
        {
            KrConstructionSite? next = GetSite(id, includeLockedSites: true);
            if (!next) Log.Info($"[ConstructionSiteManager]: Construction Site is null {site.siteID} | {id}");
            else if (next.IsLocked) areAllOpen = false;
        }
        if (!areAllOpen || !site.disableOnUnlock || !site.Enabled) return;
        Log.Info("[ConstructionSiteManager]: Site is enabled but it shouldn't. Setting it to be disabled now: " + site.siteID);
        site.Enabled = false;
    }
}
