using System.Globalization;
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Mission;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// Finds the best view of what missions leave behind, while somebody looks at the pictures: it waits for lines in the file that "VIEWS"
/// names. Each has a mission, the picture's name, the share of the day, and eye and target in metres from the middle of the site to the
/// right, up and away from the street: "EVOI_Landscape_25x25_01 bridge 0.42 7.5 2.6 -4.5 0.5 0.6 0.5". The line "end" ends it.
/// </summary>
public sealed class TriesViews : ResultViews
{
    private const float FlightLens = 60;

    private string shown = "";
    private Parcel parcel = null!;

    public override IEnumerable<string> Cases => Stages;

    public override (int Width, int Height) WindowSize => (640, 360);

    protected override int Reach => 5;

    protected override int LongestPlay => int.MaxValue / 60;

    protected override void Play()
    {
        PictureSettings.Apply(QualityOr(PictureLevel.High));
        LoadWorld();
        KrQualitySettings.StreetLamps = KrQualitySettings.WorldParticles = true;
        string file = Environment.GetEnvironmentVariable("VIEWS")!;
        Console.WriteLine("ready");
        for (int read = 0; ;)
        {
            string[] lines = File.Exists(file) ? File.ReadAllLines(file) : [];
            if (read >= lines.Length)
            {
                Thread.Sleep(200);
                continue;
            }
            string line = lines[read++];
            if (line == "end") return;
            try { Take(line.Split(' ', StringSplitOptions.RemoveEmptyEntries)); }
            catch (Exception e) { Console.WriteLine($"{line}: {e}"); }
        }
    }

    private void Take(string[] words)
    {
        if (shown != words[0]) Show(KrMissionManager.LoadMissionMetaData(words[0])!);
        shown = words[0];
        if (words[1] == "flight")
        {
            Fly(words[0], float.Parse(words[2], CultureInfo.InvariantCulture));
            return;
        }
        float[] numbers = Array.ConvertAll(words[2..], static word => float.Parse(word, CultureInfo.InvariantCulture));
        KrVisualFxSystem.Instance.SetDaytime(numbers[0], instant: true);
        Look(words, PlaceOn(parcel, new(numbers[1], numbers[2], numbers[3])), PlaceOn(parcel, new(numbers[4], numbers[5], numbers[6])),
            numbers.Length > 7 ? numbers[7] : FlightLens);
    }

    private void Look(string[] words, Vector3 eye, Vector3 target, float field)
    {
        Camera.Main!.FieldOfView = field;
        Camera.Main.Transform.Position = eye;
        Camera.Main.Transform.LookAt(target);
        Steps(12);
        Picture($"{words[0]}-{words[1]}");
        Console.WriteLine($"{words[0]}-{words[1]}");
    }

    /// <summary>Four moments of the mission's last flight.</summary>
    private void Fly(string mission, float hour)
    {
        KrVisualFxSystem.Instance.SetDaytime(hour, instant: true);
        SceneObject plan = Resources.Create("Missions/" + mission)!;
        KrActionCameraMovement flight = plan.GetAllInChildren<KrActionCameraMovement>().Last();
        plan.SetActive(false);
        foreach (KrSpline? spline in new[] { flight.cameraSpline, flight.cameraTargetSpline }) spline!.Parametrize(50);
        float[] moments = [0.1f, 0.4f, 0.7f, 1];
        for (int i = 0; i < moments.Length; i++)
        {
            float share = KrCameraManager.GetSplineValue(flight.sType, moments[i], 1);
            Vector3 eye = flight.GetCameraPosition(share), target = flight.GetCameraTargetPosition(share);
            Console.WriteLine($"{eye} {target}");
            if (!flight.useWorldSpace)
            {
                eye = PlaceOn(parcel, eye);
                target = PlaceOn(parcel, target);
            }
            Look([mission, $"f{i + 1}"], eye, target, flight.fov);
        }
    }

    private void Show(KrMissionMetaData mission)
    {
        KrConstructionSite site = FindSite(mission);
        parcel = Layout.Shared[site.siteID];
        LoadRound(parcel.At(0, 0).At(parcel.Level));
        Finish(site, mission.missionID);
        LoadRound(parcel.FromMiddle(0));
        for (int i = 0; i < 60; i++, Thread.Sleep(4)) Step(); // the grass grows
    }
}
