using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Content.Modelling;
using Kr.Content.World;
using Kr.Engine;
using Kr.Mission;

namespace Content.Tests;

/// <summary>What a job ends with: the last flight of its camera.</summary>
public sealed class FilmTests
{
    /// <summary>Places of the camera that are tried along its way.</summary>
    private const int Places = 24;

    /// <summary>Metres round the eye in which nothing may be.</summary>
    private const float Room = 0.35f;

    public static TheoryData<string> Missions => [.. AllMissions.WithResult];

    /// <summary>One ended in the neighbour's house, and one in the bucket of a loader.</summary>
    [Theory, MemberData(nameof(Missions))]
    public void The_camera_flies_through_nothing_and_sees_what_was_built(string mission)
    {
        MissionPlan plan = Array.Find(AllMissions.Plans, plan => plan.Id == mission)!;
        SceneObject parts = plan.Build();
        KrActionCameraMovement film = parts.GetAllInChildren<KrActionCameraMovement>().Last();
        film.cameraSpline!.Parametrize(Places);
        film.cameraTargetSpline!.Parametrize(Places);
        var form = new Form(coarse: false);
        plan.Result!(form);
        var built = new FilmSet(form);
        var faults = new List<string>();
        for (int i = 0; i <= Places; i++)
        {
            float seconds = film.TotalAnimationTime * i / Places;
            Vector3 eye = FromMiddle(plan, film, film.GetCameraPosition(
                KrCameraManager.GetSplineValue(film.sType, seconds, film.animationTime)));
            if (IsInside(built, InKit(eye), seconds)) faults.Add($"{eye:0.0} is in what was built, after {seconds:0.0} s");
            faults.AddRange(from site in SitesOf(plan) where Obstacles.StandAt(On(site, eye))
                            select $"{eye:0.0} is in something on {site.Id}");
        }
        Vector3 last = FromMiddle(plan, film, film.GetCameraPosition(1)), target = FromMiddle(plan, film, film.GetCameraTargetPosition(1));
        faults.AddRange(from site in SitesOf(plan)
                        from share in Enumerable.Range(1, Places / 2).Select(static i => i / (float)Places)
                        where Obstacles.StandAt(On(site, Vector3.Lerp(last, target, share)))
                        select $"something hides what was built on {site.Id}, {Vector3.Distance(last, target) * share:0.0} m away");
        const float Free = 0.5f; // of the way
        if (built.IsStillBetween(InKit(last), Vector3.Lerp(InKit(last), InKit(target), Free)))
            faults.Add("something hides the middle of the last view");
        parts.Destroy();
        Assert.True(faults.Count == 0, string.Join('\n', faults.Distinct()));
    }

    /// <summary>They burnt the picture out by day, as the clock stood still.</summary>
    [Fact]
    public void It_gets_dark_for_fireworks()
    {
        int shows = 0;
        foreach (MissionPlan plan in AllMissions.Plans)
        {
            SceneObject parts = plan.Build();
            bool stands = false;
            foreach (KrMissionAction act in parts.GetAllInChildren<KrMissionAction>())
            {
                if (act is KrActionSetDaytime hour) stands = hour.stopDaytimeChange;
                if (act is not KrActionFireworks) continue;
                Assert.False(stands, $"{plan.Id}: the clock runs");
                shows++;
            }
            parts.Destroy();
        }
        Assert.True(shows > 0);
    }

    /// <summary>All on which the mission may be played.</summary>
    private static IEnumerable<SitePlan> SitesOf(MissionPlan plan) => plan.ResultSite is not null
        ? Plan.Sites.Where(site => site.Id == plan.ResultSite)
        : Plan.Sites.Where(site => site.Type == plan.Record.buildingType && HasSize(site, plan.Record));

    private static bool HasSize(SitePlan site, KrMissionMetaData mission)
    {
        Parcel parcel = Layout.Shared[site.Id];
        return mission.evoStages.Exists(stage => site.Id.StartsWith(stage.ToString(), StringComparison.Ordinal))
            && MathF.Round(parcel.Width) == mission.xLength && MathF.Round(parcel.Depth) == mission.zLength;
    }

    /// <summary>A film on another mission's site is flown in the world.</summary>
    private static Vector3 FromMiddle(MissionPlan plan, KrActionCameraMovement film, Vector3 place)
    {
        if (!film.useWorldSpace) return place;
        Parcel parcel = Layout.Shared[plan.ResultSite!];
        Vector3 middle = parcel.FromMiddle(0), away = place - middle;
        return new(Vector3.Dot(away, parcel.FromMiddle(1) - middle), away.Y, Vector3.Dot(away, parcel.FromMiddle(0, 1) - middle));
    }

    private static Vector3 On(SitePlan site, Vector3 place) => Layout.Shared[site.Id].FromMiddle(place.X, place.Z, place.Y);

    /// <summary>What a mission leaves behind is drawn with the street towards +z.</summary>
    private static Vector3 InKit(Vector3 place) => place with { Z = -place.Z };

    /// <summary>Something is right beside the eye, or round it on all sides.</summary>
    private static bool IsInside(FilmSet built, Vector3 eye, double seconds)
    {
        Vector3[] ways = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ];
        return Array.Exists(ways, way => built.Hits(eye, eye + Room * way, seconds));
    }
}
