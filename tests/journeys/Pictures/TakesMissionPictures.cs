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
        ["EVOII_Roadworks_Campaign_50x25_01"] = alongTheStreet,
        ["EVOII_Roadworks_Campaign_50x25_02"] = alongTheStreet,
        ["EVOII_Roadworks_Campaign_50x25_03"] = alongTheStreet,
        ["EVOII_Roadworks_75x25_01"] = alongTheStreet,
        ["EVOII_Industrial_25x25_01"] = (new(22, 20, -38), new(0, 10, 0)),
        ["EVOIII_Residential_50x25_01"] = (new(14, 22, -32), new(0, 4, 2)),
        ["EVOIII_Roadworks_50x25_01"] = (new(-13, 6, -4), new(4, 0.5f, 4)),
        ["EVOIII_Landscape_50x50_01"] = (new(26, 20, -40), new(0, 1, 0)),
        ["EVOIII_Roadworks_100x25_01"] = (new(-8, 6, -4), new(24, 2, 0)),
        ["EVOIII_Special_25x25_01"] = (new(-14, 37, 2), new(2, 27.5f, 17)),
        ["EVOIII_HighRise_50x50_01"] = (new(36, 40, -52), new(0, 15, 0)),
        ["EVOIII_HighRise_50x50_02"] = (new(46, 44, -76), new(0, 22, 0)),
        ["EVOIII_Special_50x50_01"] = (new(-44, 14, -78), new(4, 27, 12)),
        ["EVOIII_Gatekeeper_125x125_01"] = (new(-46, 26, -84), new(0, 9, 0)),
    };

    public override IEnumerable<string> Cases => AllMissions.WithResult;

    public override (int Width, int Height) WindowSize => (1120, 500);

    protected override int Reach => 3;

    public KeptPicture PlaceOf(string picture) => new($"content/Pictures/UI/Missions/{Case}.webp", Width: 560, Quality: 84);

    protected override void Begin()
    {
        base.Begin();
        MainScene.Build(typeof(KrPositionManager), typeof(KrLocationManager), typeof(KrConstructionSiteManager),
            typeof(KrCargoManager), typeof(KrMachineManager));
    }

    protected override void Play()
    {
        PictureSettings.Apply(PictureLevel.High);
        LoadWorld();
        KrConstructionSite site = FindSite(KrMissionManager.LoadMissionMetaData(Case)!);
        Parcel parcel = Layout.Shared[site.siteID];
        LoadRound(parcel.At(0, 0).At(parcel.Level));
        for (int i = 0; i < 3; i++) Step();
        bool isSpecial = views.TryGetValue(Case, out var view);
        Vector3 eye = isSpecial ? PlaceOn(parcel, view.Eye) : FindEye(parcel);
        Camera.Main!.FieldOfView = 40;
        Camera.Main.Transform.Position = eye;
        Camera.Main.Transform.LookAt(PlaceOn(parcel, isSpecial ? view.Target : new(0, 1.5f, 0)));
        LoadRound(eye);
        site.finishedMissionId = Case;
        site.SetState(KrConstructionSiteState.Final, overrideUnlockedCheck: false, isRestore: false);
        LoadRound(eye);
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
