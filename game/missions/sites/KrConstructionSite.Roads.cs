using Kr.TrafficSystem;

namespace Kr.Mission;

// Traffic and people keep out while something is built.
public partial class KrConstructionSite
{
    /// <summary>The harbour street that takes three missions: cars come back after the last one.</summary>
    private const string StreetInThreeSteps = "EVO2_Roadworks_008", StreetMissions = "EVOII_Roadworks_Campaign_50x25_0";

    /// <summary>The site is a piece of a street, without fence and gate.</summary>
    public bool IsStreet => trafficBlocker.Count > 0;

    /// <summary>Does what the present state asks for.</summary>
    public void ToggleTrafficBlocker()
    {
        switch (state)
        {
            case KrConstructionSiteState.Construction:
                SetActiveTrafficBlocker(true);
                break;
            case KrConstructionSiteState.Pre: // also when a mission was given up
                SetActiveTrafficBlocker(enableTrafficBlockerInPreState);
                break;
            case KrConstructionSiteState.Final when siteID != StreetInThreeSteps:
                SetActiveTrafficBlocker(false);
                break;
            case KrConstructionSiteState.Final when finishedMissionId is StreetMissions + "1" or StreetMissions + "2"
                or StreetMissions + "3":
                SetActiveTrafficBlocker(finishedMissionId != StreetMissions + "3");
                break;
        }
    }

    public void SetActiveTrafficBlocker(bool value)
    {
        KrTrafficSystemRoadNetwork network = KrTrafficSystemManager.RoadNetwork;
        foreach (int node in blockerNodeIDs)
            if (value) network.BlockNode(node, siteID);
            else network.UnblockNode(node, siteID);
        if (value) ActivatePedestrianBlocker();
        else LetPedestriansPass();
    }

    [Unused] public void DisableTrafficBlocker() => SetActiveTrafficBlocker(false);

    public void ActivatePedestrianBlocker()
    {
        if (KrAgentManager.GetSpawner(evoStage) is not { } spawner) return;
        foreach (KrTrafficBlocker blocker in trafficBlocker)
        {
            blocker.Object.SetActive(true);
            if (blocker.collider) spawner.AddConstructionSiteBounds(blocker.collider.Bounds);
        }
    }

    private void LetPedestriansPass()
    {
        if (KrAgentManager.GetSpawner(evoStage) is not { } spawner) return;
        foreach (KrTrafficBlocker blocker in trafficBlocker)
            if (blocker.collider && CheckBlockerDeactivation(blocker)) spawner.RemoveConstructionSiteBounds(blocker.collider.Bounds);
    }

    /// <summary>Tells whether nobody needs the blocker any more. Some stand between two sites.</summary>
    public bool CheckBlockerDeactivation(KrTrafficBlocker blocker) =>
        !blocker.isSharedByMultipleSites || !Array.Exists(blocker.linkedConstructionSites, static site =>
            site.state == KrConstructionSiteState.Construction
            || site.state == KrConstructionSiteState.Pre && site.enableTrafficBlockerInPreState);
}
