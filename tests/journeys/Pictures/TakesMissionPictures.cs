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
/// Takes the pictures of the missions' cards: what each leaves behind, on a site where it may be built. Run it for a new mission, as in
/// "./journeys --keep TakesMissionPictures/EVOI_Landscape_25x25_01".
/// </summary>
public sealed class TakesMissionPictures : WorldViews, IKeepsPictures
{
    private static readonly (Vector3 Eye, Vector3 Target) alongTheStreet = (new(-23, 8, -3.5f), new(4, 0, 0));

    /// <summary>
    /// For what is high, or hidden by houses: the eye and what it looks at, from the site's middle to the right, up and away from the
    /// street.
    /// </summary>
    private static readonly Dictionary<string, (Vector3 Eye, Vector3 Target)> views = new()
    {
        ["EVOI_GameStart_25x25_01"] = (new(5, 3.2f, -9), new(0, 1, 1)),
        ["EVOI_GameStart_25x25_02"] = (new(9, 5, -12), new(0, 0.6f, 0)),
        ["EVOI_Residential_25x25_01"] = (new(11, 7, -20), new(0, 2, 0)),
        ["EVOII_Roadworks_Campaign_50x25_01"] = alongTheStreet,
        ["EVOII_Roadworks_Campaign_50x25_02"] = alongTheStreet,
        ["EVOII_Roadworks_Campaign_50x25_03"] = alongTheStreet,
        ["EVOII_Roadworks_75x25_01"] = alongTheStreet,
        ["EVOII_Special_50x25_01"] = (new(-12, 7, -12), new(1, 1.5f, 10)),
        ["EVOII_Industrial_25x25_01"] = (new(22, 20, -38), new(0, 10, 0)),
        ["EVOIII_Residential_50x25_01"] = (new(14, 22, -32), new(0, 4, 2)),
        ["EVOIII_Roadworks_50x25_01"] = (new(-13, 6, -4), new(4, 0.5f, 4)),
        ["EVOIII_Landscape_50x50_01"] = (new(26, 20, -40), new(0, 1, 0)),
        ["EVOIII_Roadworks_100x25_01"] = (new(-8, 6, -4), new(24, 2, 0)),
        ["EVOIII_Special_25x25_01"] = (new(-14, 37, 2), new(2, 27.5f, 17)),
        ["EVOIII_HighRise_50x50_01"] = (new(30, 50, -44), new(0, 17, 0)),
        ["EVOIII_HighRise_50x50_02"] = (new(24, 64, -62), new(0, 29, 0)),
        ["EVOIII_Special_50x50_01"] = (new(-44, 14, -78), new(4, 27, 12)),
        ["EVOIII_Gatekeeper_125x125_01"] = (new(-46, 26, -84), new(0, 9, 0)),
    };

    /// <summary>What is shown of missions that leave nothing behind: a place in the world that they are about.</summary>
    private static readonly Dictionary<string, string> places = new()
    {
        ["EVOI_GameStart_25x25_03"] = "BuildingMerchantEVO1",
        ["Expansion_EVOII"] = "HomebaseEVO2",
        ["EVOII_Landscape_50x25_01"] = "EVO2_Land_001",
        [CarriesAMachine] = "EVO2_Quay_001",
        ["Expansion_EVOIII"] = "HomebaseEVO3",
        ["Expansion_EVOIV"] = "HomebaseEVO1",
    };

    /// <summary>The machine that is carried upriver.</summary>
    private const string CarriesAMachine = "EVOII_Special_Transport_01";

    public override IEnumerable<string> Cases => AllMissions.WithResult.Concat(places.Keys);

    public override (int Width, int Height) WindowSize => (1120, 500);

    protected override int Reach => 3;

    public KeptPicture PlaceOf(string picture) => new($"content/Pictures/UI/Missions/{Case}.webp", Width: 560, Quality: 84);

    protected override void Begin()
    {
        base.Begin();
        MainScene.Build(typeof(KrPositionManager), typeof(KrLocationManager), typeof(KrConstructionSiteManager),
            typeof(KrCargoManager), typeof(KrMachineManager), typeof(KrMissionManager));
    }

    protected override void Play()
    {
        PictureSettings.Apply(PictureLevel.High);
        LoadWorld();
        bool hasResult = !places.TryGetValue(Case, out string? place);
        KrConstructionSite? site = hasResult ? FindSite(KrMissionManager.LoadMissionMetaData(Case)!) : null;
        Parcel parcel = Layout.Shared[place ?? site!.siteID];
        LoadRound(parcel.At(0, 0).At(parcel.Level));
        for (int i = 0; i < 3; i++) Step();
        bool isSpecial = views.TryGetValue(Case, out var view);
        Vector3 eye = isSpecial ? PlaceOn(parcel, view.Eye) : FindEye(parcel);
        Camera.Main!.FieldOfView = 40;
        Camera.Main.Transform.Position = eye;
        Camera.Main.Transform.LookAt(PlaceOn(parcel, isSpecial ? view.Target : new(0, 1.5f, 0)));
        Vector3 between = Vector3.Lerp(eye, parcel.FromMiddle(0), 0.5f);
        LoadRound(between);
        if (site)
        {
            site!.finishedMissionId = Case;
            site.SetState(KrConstructionSiteState.Final, overrideUnlockedCheck: false, isRestore: false);
            Until(() =>
            {
                Thread.Sleep(4);
                return site.finalStateNodes is not null;
            }, "what the mission leaves behind has been made", 60);
        }
        LoadRound(between);
        if (Case == CarriesAMachine) Spawn(KrMachine.MachineID.BR_E56_Excavator, parcel.FromMiddle(-6, -4, 0.1f), parcel.Turn + 130);
        for (int i = 0; i < 60; i++, Thread.Sleep(4)) Step(); // the grass grows
        Picture("card");
    }

    private static Vector3 PlaceOn(Parcel parcel, Vector3 place) => parcel.FromMiddle(place.X, place.Z, place.Y);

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

    private static KrConstructionSite FindSite(KrMissionMetaData mission)
    {
        KrConstructionSite? site = mission.useDefinedSite
            ? KrConstructionSiteManager.GetSite(mission.definedSite, includeLockedSites: true)
            : KrConstructionSiteManager.GetRandomSite(
                mission.buildingType, new Int2(mission.xLength, mission.zLength), mission.evoStages, needsTerrains: true);
        Check(site, "there is a site for the mission");
        return site!;
    }
}
