using Kr.Localization;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

// Road blocks between the stages. They go when the mission is done that opens the road.
public partial class KrLocationManager
{
    private static readonly (string Site, string Mission)[] secondGatekeepers =
    [
        (KrConstructionSiteManager.EVOII_GATEKEEPER_SITE_ID, KrMissionManager.EVOII_GATEKEEPER_MISSION),
        (KrConstructionSiteManager.EVOII_GATEKEEPER_SITE_ID_02, KrMissionManager.EVOII_GATEKEEPER_MISSION_02),
        (KrConstructionSiteManager.EVOII_GATEKEEPER_SITE_ID_03, KrMissionManager.EVOII_GATEKEEPER_MISSION_03),
    ];

    /// <summary>Templates of all that closes the first stage, and the second.</summary>
    public string evo1BarriesResourcesPath = "EVOI_Barrier", evo2BarriesResourcesPath = "EVOII_Barrier";

    /// <summary>The barriers that stand now. The map shows them.</summary>
    public SceneObject? evo1Barries, evo2Barries;

    /// <summary>The stage whose border is to be open when its barriers are made. A mission that goes on is loaded before them.</summary>
    private KrEVOStage hiddenBorder;

    /// <summary>Opens the roads up to a stage, and closes those behind it.</summary>
    public void SetEvoStageBarriers(KrEVOStage stage, bool updateProfile)
    {
        SetBarriers(ref evo1Barries, evo1BarriesResourcesPath, KrEVOStage.EVO2, stage);
        SetBarriers(ref evo2Barries, evo2BarriesResourcesPath, KrEVOStage.EVO3, stage);
        hiddenBorder = KrEVOStage.None;
        if (stage > KrEVOStage.EVO1)
            Finish(KrConstructionSiteManager.EVOI_GATEKEEPER_SITE_ID, KrMissionManager.EVOI_GATEKEEPER_MISSION,
                "Could not find GateKeeper EVO I Site.", isKeptWhileBuilt: false);
        if (stage > KrEVOStage.EVO2)
            for (int i = 0; i < secondGatekeepers.Length; i++)
                Finish(secondGatekeepers[i].Site, secondGatekeepers[i].Mission, $"Could not find GateKeeper EVO II Site {i + 1:00}.",
                    isKeptWhileBuilt: true);
        Log.Info($"[LocationManager]: Set unlocked Evo Stage Barries to {stage}");
        KrProfile profile = KrProfileManager.ActiveProfile;
        if (stage == profile.PlayerUnlockedEvoStageBarriers + 1)
            KrUIWindowController.ShowConfirmWindow(KrTextManager.GetTranslation(stage), KrText.EVOUnlocked_m.Translate(), null);
        if (updateProfile) profile.PlayerUnlockedEvoStageBarriers = stage;
        KrEvents.EvoBarrierRemoved.Fire(this, new KrEvoBarrierRemovedArgs(stage));
    }

    /// <summary>The border is open in the last pictures of the mission that opens it; closed again if that is given up.</summary>
    internal void ShowBarriers(KrEVOStage stageBehind, bool areShown)
    {
        SceneObject? barriers = stageBehind == KrEVOStage.EVO2 ? evo1Barries : stageBehind == KrEVOStage.EVO3 ? evo2Barries : null;
        if (barriers) barriers!.SetActive(areShown);
        else hiddenBorder = areShown ? KrEVOStage.None : stageBehind;
    }

    /// <summary>Whatever a mission has opened for its last pictures.</summary>
    private void CloseBorders()
    {
        hiddenBorder = KrEVOStage.None;
        if (evo1Barries) evo1Barries.SetActive(true);
        if (evo2Barries) evo2Barries.SetActive(true);
    }

    private void SetBarriers(ref SceneObject? barriers, string template, KrEVOStage stageBehind, KrEVOStage unlocked)
    {
        bool isClosed = unlocked < stageBehind;
        if (isClosed && !barriers && Resources.Exists<Template>(template))
        {
            barriers = Resources.Create(template, parent: Object);
            barriers!.SetActive(stageBehind != hiddenBorder);
        }
        if (isClosed || !barriers) return;
        barriers.Destroy();
        barriers = null;
    }

    /// <summary>Where the road is open, its site must look built, also in a company that has never played the mission there.</summary>
    private static void Finish(string siteID, string missionID, string complaint, bool isKeptWhileBuilt)
    {
        KrConstructionSite? site = KrConstructionSiteManager.GetSite(siteID, includeLockedSites: true);
        if (!site)
        {
            Log.Error(complaint);
            return;
        }
        site.finishedMissionId = missionID;
        bool isDone = site.state == KrConstructionSiteState.Final || isKeptWhileBuilt && site.state == KrConstructionSiteState.Construction;
        if (!isDone) site.SetState(KrConstructionSiteState.Final, overrideUnlockedCheck: false, isRestore: false);
    }
}
