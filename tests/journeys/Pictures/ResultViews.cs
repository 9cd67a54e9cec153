using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Missions;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;

namespace Journeys;

/// <summary>
/// Pictures of what missions leave behind, each on a site where it may be built, from the places from which it is seen best.
/// </summary>
public abstract class ResultViews : WorldViews
{
    /// <summary>
    /// How a result is pictured: the eye and what it looks at, from the site's middle to the right, up and away from the street; the share
    /// of the day at which light models it best, or its own lamps shine; and degrees from the lower to the upper edge.
    /// </summary>
    private readonly record struct Shot(Vector3 Eye, Vector3 Target, float Hour, float Field = USUAL_FIELD);

    private const float USUAL_FIELD = 40;

    private static readonly Dictionary<string, Shot> shots = new()
    {
        ["EVOI_Event_50x25_01"] = new(new(3.6f, 1.75f, -4.6f), new(12.6f, 2.2f, -4.3f), Hour: 0.803f, Field: 45),
        ["EVOI_GameStart_25x25_01"] = new(new(2.9f, 1.55f, -5.3f), new(1.1f, 1.6f, 4), Hour: 0.5f, Field: 39),
        ["EVOI_GameStart_25x25_02"] = new(new(-3.6f, 2.6f, -4.6f), new(2, 0.75f, 1.2f), Hour: 0.43f),
        ["EVOI_GameStart_25x25_03"] = new(new(-20.6f, 1.75f, -1.2f), new(-24.5f, 2.05f, 5), Hour: 0.42f, Field: 47),
        ["EVOI_GameStart_25x25_04"] = new(new(-5.3f, 1.9f, -3.6f), new(-0.4f, 2.25f, 7), Hour: 0.785f, Field: 44),
        ["EVOI_Gatekeeper_50x50_01"] = new(new(12.9f, 1.5f, -24.6f), new(13.5f, 2.4f, -16.4f), Hour: 0.5f, Field: 49),
        ["EVOI_Industrial_50x25_01"] = new(new(-1.6f, 1.3f, -12.3f), new(2.1f, 1.7f, 0), Hour: 0.69f, Field: 37),
        ["EVOI_Landscape_25x25_01"] = new(new(-1.2f, 1.4f, -5.4f), new(4, 0.85f, 0.4f), Hour: 0.42f),
        ["EVOI_Landscape_50x25_01"] = new(new(-11.5f, 2.3f, -10.3f), new(-0.6f, 1.9f, -4.1f), Hour: 0.42f, Field: 41),
        ["EVOI_Residential_25x25_01"] = new(new(-5.2f, 2.6f, -12.3f), new(-1.5f, 2.1f, -0.8f), Hour: 0.42f, Field: 43),
        ["EVOI_Residential_25x25_02"] = new(new(-5.4f, 4.9f, -21.6f), new(-0.7f, 3.3f, -3), Hour: 0.46f, Field: 42),
        ["EVOI_Roadworks_50x25_01"] = new(new(-4.6f, 1.5f, -14), new(1.8f, 1.5f, -4.5f), Hour: 0.67f, Field: 38),
        ["EVOII_Roadworks_Campaign_50x25_01"] = new(new(-16.2f, 1.35f, 0.9f), new(-11, 0.9f, 0), Hour: 0.45f, Field: 38),
        ["EVOII_Roadworks_Campaign_50x25_02"] = new(new(-15.8f, 2.1f, 1.4f), new(-4, 1, -0.2f), Hour: 0.807f, Field: 34),
        ["EVOII_Roadworks_Campaign_50x25_03"] = new(new(-10.3f, 1.7f, 10.3f), new(-2, 1.75f, 7.8f), Hour: 0.5f, Field: 39),
        ["EVOII_Roadworks_75x25_01"] = new(new(-1.6f, 1.8f, 3), new(5.75f, 2.5f, 9.7f), Hour: 0.71f, Field: 43),
        ["EVOII_Residential_25x25_01"] = new(new(5.6f, 12.4f, -7.9f), new(0.9f, 10.6f, 0.2f), Hour: 0.804f, Field: 36),
        ["EVOII_Gatekeeper_50x25_01"] = new(new(14.9f, 1.7f, 8.6f), new(-3, 3.2f, 9.7f), Hour: 0.36f, Field: 46),
        ["EVOII_Gatekeeper_50x25_02"] = new(new(5, 2.1f, -15.2f), new(1.5f, 1.9f, -6), Hour: 0.7f, Field: 48),
        ["EVOII_Industrial_50x25_01"] = new(new(-11, 1.85f, -13), new(-2.8f, 2.85f, -5), Hour: 0.79f, Field: 45),
        ["EVOII_Gatekeeper_25x25_01"] = new(new(-9.7f, 2.9f, -4.8f), new(-2.8f, 1.7f, 3), Hour: 0.67f, Field: 42),
        ["EVOII_Special_50x25_01"] = new(new(-15, 6.8f, 0.6f), new(-5.8f, 1.9f, 14.6f), Hour: 0.795f, Field: 46),
        ["EVOII_Industrial_25x25_01"] = new(new(-5.7f, 1.6f, -17.2f), new(-4.1f, 4.2f, -1.5f), Hour: 0.42f, Field: 45),
        ["EVOIII_Roadworks_50x25_01"] = new(new(-8.2f, 1.2f, 7.6f), new(4.6f, 1, 7.2f), Hour: 0.45f, Field: 36),
        ["EVOIII_Landscape_50x50_01"] = new(new(2.4f, 6.7f, 0), new(-0.1f, 7.1f, 11), Hour: 0.797f, Field: 41),
        ["EVOIII_Industrial_75x50_01"] = new(new(-15.6f, 3.7f, -23), new(-7.4f, 2.7f, -14), Hour: 0.7f, Field: 38),
        ["EVOIII_Roadworks_100x25_01"] = new(new(20.7f, 1.35f, 9.35f), new(14.6f, 1.95f, 9.2f), Hour: 0.58f, Field: 53),
        ["EVOIII_Special_25x25_01"] = new(new(-4, 30.3f, 12.4f), new(2, 29.9f, 16.4f), Hour: 0.38f, Field: 50),
        ["EVOIII_HighRise_50x50_01"] = new(new(0.9f, 27.6f, -10.3f), new(-1, 28.6f, 2), Hour: 0.795f, Field: 46),
        ["EVOIII_HighRise_50x50_02"] = new(new(2.6f, 46.2f, -10.4f), new(0.1f, 45.75f, 0), Hour: 0.79f, Field: 36),
        ["EVOIII_Special_50x50_01"] = new(new(-3.5f, 1.05f, -28), new(3.5f, 18.4f, 12), Hour: 0.34f, Field: 70),
        ["EVOIII_Residential_50x25_01"] = new(new(-3.8f, 2.4f, -16.5f), new(0.8f, 4.3f, 0), Hour: 0.42f, Field: 50),
        ["EVOIII_Gatekeeper_125x125_01"] = new(new(-51, 4.2f, 30.5f), new(-2, 11.7f, 3), Hour: 0.8f, Field: 46),
        ["EVOII_Special_Transport_01"] = new(new(-28.2f, 3.3f, -56.6f), new(-36, 2.45f, -48.8f), Hour: 0.5f, Field: 48),
        ["Expansion_EVOII"] = new(new(-37, 2, -38), new(-38, 2.3f, -28.8f), Hour: 0.797f, Field: 50),
        ["Expansion_EVOIII"] = new(new(-37, 2, -38), new(-38, 2.3f, -28.8f), Hour: 0.794f, Field: 50),
        ["Expansion_EVOIV"] = new(new(-3.2f, 2.2f, -15.5f), new(-0.2f, 4.2f, 0), Hour: 0.775f, Field: 42),
        ["EVOII_Landscape_50x25_01"] = new(new(-14.4f, 1.8f, -12.2f), new(-11.6f, 1.75f, 0), Hour: 0.33f, Field: 42),
    };

    private static readonly string[] only = Environment.GetEnvironmentVariable("ONLY")?.Split(',') ?? [""];

    /// <summary>The world is loaded once for all missions of a stage.</summary>
    protected static string[] Stages => ["EVO1", "EVO2", "EVO3"];

    /// <summary>The missions that change their site: first those that divide it into plots, on which others then build.</summary>
    protected static IEnumerable<string> WithResult =>
        (from site in Plan.Sites where site.GoesWhenDone select AllMissions.OnSite(site.Id)).Concat(AllMissions.WithResult);

    protected override int Reach => 3;

    protected override void Begin()
    {
        base.Begin();
        MainScene.Build(typeof(KrPositionManager), typeof(KrLocationManager), typeof(KrConstructionSiteManager),
            typeof(KrCargoManager), typeof(KrMachineManager), typeof(KrMissionManager));
    }

    /// <summary>Those of the case's stage, or of these the ones that "ONLY" names by parts of their ids.</summary>
    protected IEnumerable<KrMissionMetaData> Wanted(IEnumerable<string> missions) => missions
        .Where(static mission => Array.Exists(only, part => mission.Contains(part, StringComparison.Ordinal)))
        .Select(static mission => KrMissionManager.LoadMissionMetaData(mission)!).Where(mission => mission.evoStages[0].ToString() == Case);

    /// <summary>Where the card's picture is taken from, and what it looks at.</summary>
    protected static (Vector3 Eye, Vector3 Target) ViewOf(string mission, Parcel parcel) => shots.TryGetValue(mission, out Shot shot)
        ? (PlaceOn(parcel, shot.Eye), PlaceOn(parcel, shot.Target)) : (FindEye(parcel), PlaceOn(parcel, new(0, 1.5f, 0)));

    /// <summary>Somebody has chosen from where the mission is seen.</summary>
    protected static bool HasView(string mission) => shots.ContainsKey(mission);

    /// <summary>When the card's picture is taken, if not at the usual hour.</summary>
    protected static float? HourOf(string mission) => shots.TryGetValue(mission, out Shot shot) ? shot.Hour : null;

    protected static float FieldOf(string mission) => shots.TryGetValue(mission, out Shot shot) ? shot.Field : USUAL_FIELD;

    protected void Finish(KrConstructionSite site, string mission)
    {
        foreach (SitePlan opener in Plan.Sites.Where(plan => plan.GoesWhenDone && plan.Opens.Contains(site.siteID)))
            KrConstructionSiteManager.GetSite(opener.Id, includeLockedSites: true)!
                .SetState(KrConstructionSiteState.Final, overrideUnlockedCheck: false, isRestore: false);
        site.finishedMissionId = mission;
        site.SetState(KrConstructionSiteState.Final, overrideUnlockedCheck: false, isRestore: false);
        KrConstructionSite[] plots = site.disableOnUnlock ? Array.ConvertAll(site.unlockConstructionSites,
            static id => KrConstructionSiteManager.GetSite(id, includeLockedSites: true)!) : [];
        Until(() =>
        {
            Thread.Sleep(4);
            return plots.Length > 0 ? Array.TrueForAll(plots, static plot => plot.preNodes is not null) : site.finalStateNodes is not null;
        }, "what the mission leaves behind has been made", 60);
    }

    /// <summary>The first that fits, so that pictures can be compared with those of other days.</summary>
    protected static KrConstructionSite FindSite(KrMissionMetaData mission)
    {
        KrConstructionSite? site = AllMissions.SiteOfResult(mission.missionID) is { } own
            ? KrConstructionSiteManager.GetSite(own, includeLockedSites: true)
            : Plan.Sites.Where(plan => plan.Type == mission.buildingType && HasSize(plan, mission))
                .Select(static plan => KrConstructionSiteManager.GetSite(plan.Id, includeLockedSites: true)).First();
        Check(site, "there is a site for the mission");
        return site!;
    }

    private static bool HasSize(SitePlan plan, KrMissionMetaData mission)
    {
        Parcel parcel = Layout.Shared[plan.Id];
        return mission.evoStages.Exists(stage => plan.Id.StartsWith(stage.ToString(), StringComparison.Ordinal))
            && MathF.Round(parcel.Width) == mission.xLength && MathF.Round(parcel.Depth) == mission.zLength;
    }

    protected static Vector3 PlaceOn(Parcel parcel, Vector3 place) => parcel.FromMiddle(place.X, place.Z, place.Y);

    /// <summary>
    /// Over the street, to the left or right, far or near: the first place from which no hill hides the site. Houses are no obstacle
    /// here; look at the picture.
    /// </summary>
    private static Vector3 FindEye(Parcel parcel)
    {
        Vector3 gate = parcel.At(0, 1).At(parcel.Level + 2.5f);
        float up = parcel.Level + 4 + parcel.Depth * 0.12f;
        Vector3[] places =
        [
            .. from away in new[] { 4 + parcel.Depth * 0.25f, 6, 3 }
               from side in new[] { -0.62f, 0.62f, -0.4f, 0.4f, -0.8f, 0.8f }
               select parcel.At(parcel.Width * side, -away).At(up),
        ];
        int free = Array.FindIndex(places, place =>
            !Physics.Raycast(gate, Vector3.Normalize(place - gate), out _, Vector3.Distance(gate, place) + 1));
        return places[Math.Max(0, free)];
    }
}
