using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Mission;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// What all missions of a stage leave behind, from the street, as their last flight sees it, and after dark. Take the pictures before a
/// change as well, and look at both side by side. "ONLY=Roadworks,GameStart ./journeys ShowsTheResults/EVO1" takes some of them.
/// </summary>
public sealed class ShowsTheResults : ResultViews
{
    private const float Day = 0.42f, Night = 0.84f, FlightLens = 60, EyeHeight = 1.6f;

    public override IEnumerable<string> Cases => Stages;

    public override (int Width, int Height) WindowSize => (960, 540);

    protected override void Play()
    {
        PictureSettings.Apply(QualityOr(PictureLevel.High));
        LoadWorld();
        KrQualitySettings.StreetLamps = true;
        foreach (KrMissionMetaData mission in Wanted(WithResult)) Show(mission);
    }

    private void Show(KrMissionMetaData mission)
    {
        KrConstructionSite site = FindSite(mission);
        Parcel parcel = Layout.Shared[site.siteID];
        LoadRound(parcel.At(0, 0).At(parcel.Level));
        Finish(site, mission.missionID);
        LoadRound(parcel.FromMiddle(0));
        (Vector3 eye, Vector3 target) = ViewOf(mission.missionID, parcel);
        KrVisualFxSystem.Instance.SetDaytime(Day, instant: true);
        Look(eye, target, FieldOf(mission.missionID));
        for (int i = 0; i < 60; i++, Thread.Sleep(4)) Step(); // the grass grows
        Picture(mission.missionID + "-1");
        (Vector3[] eyes, Vector3[] targets) = FindFlight(mission.missionID, parcel);
        Look(eyes[1], targets[1], FlightLens);
        Picture(mission.missionID + "-2");
        KrVisualFxSystem.Instance.SetDaytime(Night, instant: true);
        Look(eyes[^1], targets[^1], FlightLens);
        Steps(20);
        Picture(mission.missionID + "-3");
    }

    private static void Look(Vector3 eye, Vector3 target, float lens)
    {
        Camera.Main!.FieldOfView = lens;
        Camera.Main.Transform.Position = eye;
        Camera.Main.Transform.LookAt(target);
    }

    /// <summary>The last one that shows the whole site, and no detail of it; else one that comes in over the street.</summary>
    private static (Vector3[] Eyes, Vector3[] Targets) FindFlight(string mission, Parcel parcel)
    {
        const float ShortestOfAll = 6;
        SceneObject plan = Resources.Create("Missions/" + mission)!;
        KrActionCameraMovement[] flights = [.. plan.GetAllInChildren<KrActionCameraMovement>()];
        int whole = Array.FindLastIndex(flights, static flight => flight.animationTime >= ShortestOfAll
            && flight.cameraSpline!.points[^1].Y >= EyeHeight); // one of them follows a marble
        KrActionCameraMovement flight = flights[Math.Max(0, whole)];
        plan.SetActive(false);
        return (PointsOf(flight.cameraSpline!), PointsOf(flight.cameraTargetSpline!));

        Vector3[] PointsOf(KrSpline line) =>
            flight.useWorldSpace ? line.points : Array.ConvertAll(line.points, point => PlaceOn(parcel, point));
    }
}
