using System.Numerics;
using Kr;
using Kr.Content;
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
    /// For what is high, or hidden by houses: the eye and what it looks at, from the site's middle to the right, up and away from the
    /// street.
    /// </summary>
    private static readonly Dictionary<string, (Vector3 Eye, Vector3 Target)> views = new()
    {
        ["EVOI_Event_50x25_01"] = (new(-7, 2.1f, -4.6f), new(10.5f, 2.6f, 5.1f)),
        ["EVOI_Landscape_25x25_01"] = (new(-7.5f, 4.6f, -14), new(0.5f, 0.5f, 1)),
        ["EVOI_GameStart_25x25_01"] = (new(4.4f, 2.5f, -7.5f), new(0, 1.35f, 2.5f)),
        ["EVOI_GameStart_25x25_02"] = (new(0, 2.5f, -7.7f), new(0.6f, 1.6f, 1)),
        ["EVOI_GameStart_25x25_04"] = (new(-5.7f, 1.9f, -3.6f), new(0.84f, 2.5f, 6.7f)),
        ["EVOI_Industrial_50x25_01"] = (new(5, 2.6f, -18.6f), new(1, 3, 0)),
        ["EVOI_Landscape_50x25_01"] = (new(-13, 5.4f, -17.5f), new(1, 0.8f, -1)),
        ["EVOI_Roadworks_50x25_01"] = (new(-5.5f, 3.2f, -15.4f), new(1.6f, 1.2f, -4)),
        ["EVOI_Residential_25x25_01"] = (new(-7.6f, 2.9f, -11.8f), new(-2.1f, 2, -0.8f)),
        ["EVOI_Residential_25x25_02"] = (new(-6.5f, 4.4f, -20.5f), new(-1, 2.5f, -2)),
        ["EVOII_Roadworks_Campaign_50x25_01"] = (new(-17.6f, 2.3f, 0.5f), new(-6, 0.7f, -0.2f)),
        ["EVOII_Roadworks_Campaign_50x25_02"] = (new(-14.1f, 2.1f, 0.6f), new(-5, 0.65f, 0)),
        ["EVOII_Roadworks_Campaign_50x25_03"] = (new(-12.4f, 2.6f, 7.6f), new(-2.4f, 1.45f, 6.9f)),
        ["EVOII_Roadworks_75x25_01"] = (new(5.2f, 2.1f, -1.3f), new(6.5f, 2, 9.6f)),
        ["EVOII_Residential_25x25_01"] = (new(7.6f, 12.6f, -7.6f), new(0.9f, 10.7f, 0)),
        ["EVOII_Gatekeeper_50x25_01"] = (new(18.8f, 3.6f, 9.4f), new(0, 2.1f, 11.8f)),
        ["EVOII_Gatekeeper_50x25_02"] = (new(-11, 7.6f, -17), new(1, 0.6f, 0)),
        ["EVOII_Industrial_50x25_01"] = (new(-11.8f, 2.3f, -14.6f), new(-2.2f, 2.9f, -5)),
        ["EVOII_Gatekeeper_25x25_01"] = (new(-7.6f, 3.1f, -9.4f), new(-1.3f, 2.1f, 3)),
        ["EVOI_Gatekeeper_50x50_01"] = (new(2.5f, 3.2f, -29), new(6.9f, 3, -17.8f)),
        ["EVOII_Landscape_50x25_01"] = (new(4, 8, -21), new(-3, 0, 2)),
        ["EVOII_Special_50x25_01"] = (new(-28, 3.2f, 11), new(-10.5f, 2.7f, 17.3f)),
        ["EVOII_Industrial_25x25_01"] = (new(-7.8f, 2, -18.4f), new(-3.4f, 7.9f, 0)),
        ["EVOIII_Residential_50x25_01"] = (new(8, 7, -25), new(-0.5f, 5, 0)),
        ["EVOIII_Roadworks_50x25_01"] = (new(-10.8f, 2.3f, 6.8f), new(4, 0.9f, 7)),
        ["EVOIII_Landscape_50x50_01"] = (new(4.5f, 4.8f, -14.5f), new(-1.9f, 6.5f, 11)),
        ["EVOIII_Industrial_75x50_01"] = (new(-15.6f, 4.1f, -23), new(-7.4f, 2.7f, -14)),
        ["EVOIII_Roadworks_100x25_01"] = (new(24.2f, 1.8f, 10.1f), new(14, 2.65f, 7.5f)),
        ["EVOIII_Special_25x25_01"] = (new(-2.2f, 32.8f, 5.6f), new(1.4f, 30.1f, 16.2f)),
        ["EVOIII_HighRise_50x50_01"] = (new(3, 33.4f, -14.2f), new(-0.2f, 27.3f, 0)),
        ["EVOIII_HighRise_50x50_02"] = (new(-12.4f, 49.4f, -18.6f), new(1, 43.2f, 0)),
        ["EVOIII_Special_50x50_01"] = (new(1.2f, 1.7f, -29), new(4, 17.8f, 12)),
        ["EVOIII_Gatekeeper_125x125_01"] = (new(-62, 8, 44), new(-6, 12, 4)),
    };

    /// <summary>Shares of the day at which the sun reaches a result that lies in the shade else, or at which it shines itself.</summary>
    private static readonly Dictionary<string, float> hours = new()
    {
        ["EVOI_Gatekeeper_50x50_01"] = 0.5f,
        ["EVOI_Event_50x25_01"] = 0.58f,
        ["EVOI_GameStart_25x25_01"] = 0.64f,
        ["EVOI_GameStart_25x25_04"] = 0.77f,
        ["EVOI_Industrial_50x25_01"] = 0.76f,
        ["EVOII_Roadworks_Campaign_50x25_01"] = 0.5f,
        ["EVOII_Roadworks_Campaign_50x25_02"] = 0.5f,
        ["EVOII_Roadworks_Campaign_50x25_03"] = 0.5f,
        ["EVOII_Roadworks_75x25_01"] = 0.56f,
        ["EVOII_Residential_25x25_01"] = 0.5f,
        ["EVOII_Gatekeeper_50x25_01"] = 0.5f,
        ["EVOII_Industrial_50x25_01"] = 0.6f,
        ["EVOII_Gatekeeper_25x25_01"] = 0.58f,
        ["EVOII_Special_50x25_01"] = 0.5f,
        ["EVOII_Industrial_25x25_01"] = 0.5f,
        ["EVOIII_Special_50x50_01"] = 0.315f,
        ["EVOIII_Residential_50x25_01"] = 0.53f,
        ["EVOIII_Landscape_50x50_01"] = 0.48f,
        ["EVOIII_Industrial_75x50_01"] = 0.66f,
        ["EVOIII_Roadworks_100x25_01"] = 0.5f,
        ["EVOIII_Roadworks_50x25_01"] = 0.45f,
        ["EVOIII_Special_25x25_01"] = 0.5f,
        ["EVOIII_HighRise_50x50_01"] = 0.44f,
        ["EVOIII_HighRise_50x50_02"] = 0.74f,
        ["EVOIII_Gatekeeper_125x125_01"] = 0.8f,
    };

    /// <summary>Degrees from the lower to the upper edge of a picture.</summary>
    private const float USUAL_FIELD = 40, WIDE_FIELD = 72;

    private static readonly string[] only = Environment.GetEnvironmentVariable("ONLY")?.Split(',') ?? [""];

    /// <summary>The world is loaded once for all missions of a stage.</summary>
    protected static string[] Stages => ["EVO1", "EVO2", "EVO3"];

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
    protected static (Vector3 Eye, Vector3 Target) ViewOf(string mission, Parcel parcel)
    {
        bool isSpecial = views.TryGetValue(mission, out var view);
        return (isSpecial ? PlaceOn(parcel, view.Eye) : FindEye(parcel), PlaceOn(parcel, isSpecial ? view.Target : new(0, 1.5f, 0)));
    }

    /// <summary>When the card's picture is taken, if not at the usual hour.</summary>
    protected static float? HourOf(string mission) => hours.TryGetValue(mission, out float hour) ? hour : null;

    /// <summary>Only a wide lens has both the people at the foot of a turbine, a silo or a tower and its top in the picture.</summary>
    protected static float FieldOf(string mission) => mission switch
    {
        "EVOIII_Special_50x50_01" => WIDE_FIELD,
        "EVOII_Industrial_25x25_01" => SILO_FIELD,
        "EVOIII_HighRise_50x50_01" => ROOF_FIELD,
        "EVOIII_Roadworks_50x25_01" or "EVOIII_Roadworks_100x25_01" => STREET_FIELD,
        "EVOII_Gatekeeper_50x25_01" => TOWER_FIELD,
        _ => USUAL_FIELD,
    };

    private const float SILO_FIELD = 62, TOWER_FIELD = 46, ROOF_FIELD = 46, STREET_FIELD = 35;

    protected void Finish(KrConstructionSite site, string mission)
    {
        foreach (SitePlan opener in Plan.Sites.Where(plan => plan.GoesWhenDone && plan.Opens.Contains(site.siteID)))
            KrConstructionSiteManager.GetSite(opener.Id, includeLockedSites: true)!
                .SetState(KrConstructionSiteState.Final, overrideUnlockedCheck: false, isRestore: false);
        site.finishedMissionId = mission;
        site.SetState(KrConstructionSiteState.Final, overrideUnlockedCheck: false, isRestore: false);
        Until(() =>
        {
            Thread.Sleep(4);
            return site.finalStateNodes is not null;
        }, "what the mission leaves behind has been made", 60);
    }

    /// <summary>The first that fits, so that pictures can be compared with those of other days.</summary>
    protected static KrConstructionSite FindSite(KrMissionMetaData mission)
    {
        KrConstructionSite? site = mission.useDefinedSite
            ? KrConstructionSiteManager.GetSite(mission.definedSite, includeLockedSites: true)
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
