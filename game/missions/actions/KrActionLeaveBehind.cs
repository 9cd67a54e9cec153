using System.Collections;

namespace Kr.Mission;

/// <summary>
/// A site that another mission has finished looks as this one leaves it: the tree that was planted at the beginning has grown by the end.
/// </summary>
public sealed class KrActionLeaveBehind : KrMissionAction
{
    public string siteID = "", otherMissionID = "";

    public override IEnumerator DoAction()
    {
        ShowResultOf(Mission.metaData.missionID);
        yield break;
    }

    public override void OnMissionEnd(KrMissionOperation operation)
    {
        if (operation != KrMissionOperation.FinishMission && HasBegun) ShowResultOf(otherMissionID);
    }

    /// <summary>The site remembers it, too, unless the mission was put aside.</summary>
    public override IEnumerator OnRestore() => DoAction();

    private void ShowResultOf(string mission)
    {
        KrConstructionSite? site = KrConstructionSiteManager.GetSite(siteID, includeLockedSites: true);
        if (!site || site.state == KrConstructionSiteState.Construction) return;
        site.finishedMissionId = mission;
        site.SetState(KrConstructionSiteState.Final, overrideUnlockedCheck: false, isRestore: false);
    }
}
