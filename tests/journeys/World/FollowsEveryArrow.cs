using Kr;
using Kr.Content.Missions;
using Kr.Content.World;
using Kr.Mission;

namespace Journeys;

/// <summary>
/// From the company's yard in each region to all its sites and places, and from its dealer and merchant to the first of them.
/// </summary>
public sealed class FollowsEveryArrow : ArrowJourney
{
    private const int FromShops = 3;

    public override bool IsLong => true;

    public override IEnumerable<string> Cases => ["EVO1", "EVO2", "EVO3"];

    protected override void Play()
    {
        GetReady();
        var stage = Enum.Parse<KrEVOStage>(Case);
        Parcel[] goals = [.. World.Parcels.Where(parcel => parcel.Plan is SitePlan or YardPlan { Type: not null }
            && WorldPlaces.StageOf(parcel) == stage)];
        foreach (string from in new[] { "Homebase", "VehicleTrader", "BuildingMerchant" })
            foreach (Parcel to in goals.Where(to => to.Plan.Id != from + Case).Take(from == "Homebase" ? goals.Length : FromShops))
                if (to.Plan is SitePlan site) WorkOn(site, () => Follow(from + Case, to));
                else Follow(from + Case, to);
        CheckAll();
    }

    /// <summary>
    /// Somebody is sent to a site when its work begins, and to some only when other work has opened the way: the ditch on it has a culvert.
    /// </summary>
    private static void WorkOn(SitePlan plan, Action play)
    {
        if (Array.Find(Plan.Sites, other => other.Opens.Contains(plan.Id)) is { } opening) Finish(opening.Id);
        KrConstructionSite site = KrConstructionSiteManager.GetSite(plan.Id, includeLockedSites: true)!;
        bool isIdle = site.state == KrConstructionSiteState.Pre;
        if (isIdle) site.SetState(KrConstructionSiteState.Construction, overrideUnlockedCheck: false, isRestore: false);
        play();
        if (isIdle) site.SetState(KrConstructionSiteState.Pre, overrideUnlockedCheck: false, isRestore: false);
    }

    private static void Finish(string id)
    {
        KrConstructionSite site = KrConstructionSiteManager.GetSite(id, includeLockedSites: true)!;
        if (site.state == KrConstructionSiteState.Final) return;
        site.finishedMissionId = AllMissions.OnSite(id);
        site.SetState(KrConstructionSiteState.Final, overrideUnlockedCheck: false, isRestore: false);
    }
}
