/*
 * Picks the site on which a mission is to be built. GetRandomSite tries the debug site first, then
 * narrows the sites listed under the type and size in sortedSites by Enabled, lock, stage and
 * terrain. From what is left it draws at random, first among those in state Pre, then among those
 * not under construction. Drawing reserves nothing: the same site can be drawn again until its
 * state changes.
 */
namespace Kr.Mission;

// The site for a mission.
public partial class KrConstructionSiteManager
{
    /// <summary>Developers can name the site that is tried first.</summary>
    public bool useDebugSite;
    public string debugSiteID = "";

    /// <summary>Draws a site for a mission. One where something stands already is taken only when no other is left.</summary>
    public static KrConstructionSite? GetRandomSite(KrBuildingType buildingType, Int2 constructionSiteSize, List<KrEVOStage>? evoStages,
        bool needsTerrains)
    {
        if (buildingType == KrBuildingType.Undefined)
        {
            Log.Error("ConstructionSiteManager: No BuildingType or ConstructionSiteSize defined!");
            return null;
        }
        KrConstructionSite? site = Instance.TryGetDebugSite(buildingType, constructionSiteSize, needsTerrains);
        if (site) return site;
        List<KrConstructionSite>? candidates = Instance.GetCandidates(buildingType, constructionSiteSize, evoStages, needsTerrains);
        site = candidates is null ? null : DrawUnused(candidates);
        if (site) return site;
        Log.Info("No available Construction Site can be found! Try already finalized Sites...");
        // An empty list means that the type and size are known but no site passed the filters,
        // which ends in null without an error. A null list means that there is no entry for the
        // size, and that is reported below if the type itself is known.
        if (candidates is not null) return candidates.Count > 0 ? DrawFinished(candidates) : null;
        if (Instance.sortedSites.ContainsKey(buildingType))
        {
            string stages = string.Join(", ", evoStages ?? []);
            Log.Error($"[ConstructionSiteManager]: Could not find site with size {constructionSiteSize.x} | {constructionSiteSize.y} for "
                + $"buildingType '{buildingType}' in evo stage(s) {stages}.");
        }
        return null;
    }

    /// <summary>Leaves only sites of the stages in the list, none of them locked.</summary>
    public static List<KrConstructionSite> GetSitesForEvo(List<KrConstructionSite> list, List<KrEVOStage> evoStages)
    {
        // Changes the caller's list in place and returns the same one, so pass a copy and not a
        // list out of sortedSites.
        list.RemoveAll(site => site.IsLocked || !evoStages.Contains(site.evoStage));
        return list;
    }

    /// <summary>Leaves only sites that can be dug, or that can't, none of them locked.</summary>
    public static List<KrConstructionSite> GetSitesWithTerrainRequirements(List<KrConstructionSite> list, bool needsTerrains)
    {
        list.RemoveAll(site => site.IsLocked || site.hasTerrains != needsTerrains);
        return list;
    }

    /// <summary>
    /// The list must not be empty: Next(0) gives 0, and list[0] then throws.
    /// </summary>
    public static KrConstructionSite GetRandomSiteFromList(List<KrConstructionSite> list) => list[Random.Shared.Next(list.Count)];

    /// <summary>Null when no site of the type has the size at all.</summary>
    private List<KrConstructionSite>? GetCandidates(KrBuildingType type, Int2 size, List<KrEVOStage>? stages, bool needsTerrains)
    {
        // The order of the lengths counts: a mission of 50 by 25 doesn't find a site of 25 by 50,
        // however that site is turned.
        if (!sortedSites.TryGetValue(type, out var bySize) || !bySize.TryGetValue(size, out List<KrConstructionSite>? all)) return null;
        // One that made way for others is switched off.
        List<KrConstructionSite> list = all.FindAll(static site => site.Enabled);
        // With null or an empty list, sites of every stage remain.
        if (stages is { Count: > 0 }) GetSitesForEvo(list, stages);
        return GetSitesWithTerrainRequirements(list, needsTerrains);
    }

    private static KrConstructionSite? DrawUnused(List<KrConstructionSite> candidates)
    {
        List<KrConstructionSite> unused = candidates.FindAll(static site => site.state == KrConstructionSiteState.Pre);
        return unused.Count > 0 ? GetRandomSiteFromList(unused) : null;
    }

    private static KrConstructionSite? DrawFinished(List<KrConstructionSite> candidates)
    {
        // Locked sites were filtered out before and DrawUnused found none in Pre, so finished ones
        // are left here.
        List<KrConstructionSite> free = candidates.FindAll(static site => site.state != KrConstructionSiteState.Construction);
        if (free.Count > 0) return GetRandomSiteFromList(free);
        Log.Info("Even after another try: No Construction Site can be found!");
        return null;
    }

    private KrConstructionSite? TryGetDebugSite(KrBuildingType type, Int2 size, bool needsTerrains)
    {
        if (!useDebugSite) return null;
        KrConstructionSite? site = GetSite(debugSiteID, includeLockedSites: false);
        if (!site)
        {
            Log.Error($"Debug Site '{debugSiteID}' can't be found.");
            return null;
        }
        // The stage isn't compared, so a debug site of another stage is taken as well.
        if (site.buildingType == type && site.Size == size && site.hasTerrains == needsTerrains)
        {
            Log.Info("Using Debug Site: " + debugSiteID);
            return site;
        }
        Log.Error($"Debug Site '{debugSiteID}' doesn't match size and/or type and/or terrain requirements of Mission. "
            + $"Requiered Size is: {size.x} | {size.y}");
        return null;
    }
}
