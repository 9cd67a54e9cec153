/*
 * Gives a starting or restored mission its construction site and makes the place ready. TakeSite
 * must come before PrepareSite, which reads mission.site and treats a missing one as a mission
 * that needs none. PrepareSite is a coroutine: it waits for the terrains before it takes over the
 * site's location and pose.
 */
using System.Collections;
using Kr.Localization;
using Kr.UI;

namespace Kr.Mission;

// The site of a mission that starts.
public partial class KrMissionManager
{
    /// <summary>
    /// A defined site is enough by itself; otherwise terrains must be wanted and both lengths be
    /// above zero.
    /// </summary>
    private static bool NeedsSite(KrMissionMetaData record) =>
        record.useDefinedSite || record is { needsTerrains: true, xLength: > 0, zLength: > 0 };

    /// <summary>Finds the mission's site. False when there is none; then the mission goes, and the player is told.</summary>
    private static bool TakeSite(KrMission mission, KrMissionPersistence? saved)
    {
        KrMissionMetaData record = mission.metaData;
        // A saved id goes before the record's, even when it is empty: "" is not null, so a
        // restored mission with an empty id goes on to ChooseSite and not to the defined site.
        string id = saved?.siteID ?? (record.useDefinedSite ? record.definedSite : "");
        KrConstructionSite? site = id.Length > 0
            ? KrConstructionSiteManager.GetSite(id, KrAdministration.Instance.autoUnlockSites)
            : ChooseSite(record);
        if (site)
        {
            mission.site = site;
            return true;
        }
        mission.Object.Destroy();
        Log.Error(id.Length > 0
            ? ReasonWhyNot(id, saved is not null, record.missionID)
            : "[Mission]: Could not find site for mission: " + record.missionID);
        KrUIWindowController.ShowMessageWindow(KrText.missionSiteNotFound, 3);
        return false;
    }

    /// <summary>The site of the offer, unless something has been built there since.</summary>
    private static KrConstructionSite? ChooseSite(KrMissionMetaData record)
    {
        KrConstructionSite? offered = record.constructionSiteID.Length > 0
            ? KrConstructionSiteManager.GetSite(record.constructionSiteID, includeLockedSites: false)
            : null;
        // The offered site is taken at once only while its state is still Pre. Otherwise a random
        // one that fits type, size and stages is sought, and if none is found the offered site is
        // used after all, or null if there was none.
        if (offered && offered.state == KrConstructionSiteState.Pre) return offered;
        return KrConstructionSiteManager.GetRandomSite(record.buildingType, new Int2(record.xLength, record.zLength), record.evoStages,
            needsTerrains: true)
            is { } other && other ? other : offered;
    }

    private static string ReasonWhyNot(string siteID, bool isRestore, string missionID)
    {
        // Locked sites are included here only so that the log can tell a locked site from an
        // unknown one.
        KrConstructionSite? site = KrConstructionSiteManager.GetSite(siteID, includeLockedSites: true);
        bool isLocked = site && site.IsLocked;
        return $"[MissionManager]: The {(isRestore ? "stored" : "defined")} site '{siteID}' "
            + (isLocked ? "is locked. Cancel start of mission '" : "could not be found. Cancel start of mission '") + missionID + "'.";
    }

    private static IEnumerator PrepareSite(KrMission mission, bool isRestore)
    {
        string verb = isRestore ? "Restoring" : "Starting", id = mission.metaData.missionID;
        if (!mission.site)
        {
            Log.Info($"[Mission]: {verb} Mission '{id}'. (Needs no site).");
            yield break;
        }
        KrConstructionSite site = mission.site;
        Log.Info($"[MissionManager]: {verb} mission '{id}' on site '{site.siteID}'.");
        site.SetState(KrConstructionSiteState.Construction, overrideUnlockedCheck: false, isRestore: false);
        while (site.hasTerrains && !site.terrainsLoaded) yield return null;
        mission.location = site.location;
        mission.Transform.SetPose(site.Transform.Position, site.Transform.Rotation);
        // Without a location there is no centre to clear around and nothing to navigate to.
        if (mission.location is not { } place) yield break;
        // Only a fresh start clears the site; a restored mission keeps what stands there.
        if (!isRestore) yield return mission.ClearSite(place.center, removeMissionCargos: true, isMissionEnd: false);
        if (!mission.IsStartTutorial) KrUIManager.ShowNavigationIndicator(place, showMessage: false);
    }
}
