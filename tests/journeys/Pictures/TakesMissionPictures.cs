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
        Vector3 eye = FindEye(parcel);
        Camera.Main!.FieldOfView = 40;
        Camera.Main.Transform.Position = eye;
        Camera.Main.Transform.LookAt(parcel.At(0, parcel.Depth * 0.5f).At(parcel.Level + 1.5f));
        LoadRound(eye);
        site.finishedMissionId = Case;
        site.SetState(KrConstructionSiteState.Final, overrideUnlockedCheck: false, isRestore: false);
        LoadRound(eye);
        for (int i = 0; i < 60; i++, Thread.Sleep(4)) Step(); // the grass grows
        Picture("card");
    }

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
