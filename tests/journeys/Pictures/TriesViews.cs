using System.Globalization;
using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.Mission;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// Finds the last view of a mission's film: it takes a picture for each line that somebody adds to the file which "VIEWS" names, until one
/// says "end". A line has the mission, the picture's name, the share of the day, eye and target in metres from the middle of the site to
/// the right, up and away from the street, and the lens: "EVOI_Landscape_25x25_01 bridge 0.42 7.5 2.6 -4.5 0.5 0.6 0.5 50". One more
/// number is the second of the film, for what moves. "EVOI_Landscape_25x25_01 film" plays the film itself at its own hour, and makes one
/// sheet of it; only machines are missing. That of a mission without a site is flown where it belongs in the world.
/// </summary>
public sealed class TriesViews : ResultViews
{
    private const int Numbers = 8;

    /// <summary>Frames after which light and shadows have followed the camera.</summary>
    private const int Settling = 5;

    /// <summary>Seconds before each picture of a film from which it is played. What lies between is left out, unless rockets fly.</summary>
    private const float Before = 0.04f;

    private const string Film = "film";

    private string shown = "";
    private Parcel parcel = null!;

    public override IEnumerable<string> Cases => Stages;

    public override (int Width, int Height) WindowSize => (640, 360);

    protected override int Reach => 5;

    protected override int LongestPlay => int.MaxValue / 60;

    protected override void Play()
    {
        string? file = Environment.GetEnvironmentVariable("VIEWS");
        Check(File.Exists(file), "VIEWS names a file");
        PictureSettings.Apply(QualityOr(PictureLevel.High));
        LoadWorld();
        KrTextManager.Init(force: true);
        KrQualitySettings.StreetLamps = KrQualitySettings.WorldParticles = true;
        for (int taken = 0; ; Thread.Sleep(200))
        {
            foreach (string line in File.ReadAllLines(file!).Skip(taken))
            {
                if (line == "end") return;
                taken++;
                Take(line.Split(' ', StringSplitOptions.RemoveEmptyEntries));
            }
        }
    }

    private void Take(string[] words)
    {
        float[] numbers = [.. words.Skip(2).Select(static word => float.Parse(word, CultureInfo.InvariantCulture))];
        bool isFilm = words.Length > 1 && words[1] == Film;
        if (!isFilm && numbers.Length < Numbers) return;
        if (shown != words[0] && HasSite(words[0])) Show(KrMissionManager.LoadMissionMetaData(words[0])!);
        shown = words[0];
        if (isFilm)
        {
            TakeFilm();
            return;
        }
        KrVisualFxSystem.Instance.SetDaytime(numbers[0], instant: true);
        Take(words[1], PlaceOn(parcel, new(numbers[1], numbers[2], numbers[3])),
            PlaceOn(parcel, new(numbers[4], numbers[5], numbers[6])), numbers[7], numbers.Length > Numbers ? numbers[Numbers] : 0);
    }

    private void TakeFilm()
    {
        SceneObject mission = Resources.Create("Missions/" + shown)!;
        KrMissionAction[] acts = [.. mission.GetAllInChildren<KrMissionAction>()];
        int last = Array.FindLastIndex(acts, static act => act is KrActionCameraMovement);
        var flight = (KrActionCameraMovement)acts[last];
        flight.InitAction();
        KrVisualFxSystem.Instance.AnimateDayTime = true;
        if (acts.Take(last).OfType<KrActionSetDaytime>().LastOrDefault() is var hour && hour) hour!.DoAction().MoveNext();
        if (!HasSite(shown)) ShowInWorld(flight, acts);
        Aim(flight, 0);
        Steps(Settling);
        if (acts.OfType<KrActionFireworks>().LastOrDefault() is var works && works) works!.DoAction().MoveNext();
        KrFilmClock.Begin();
        using var sheet = new FilmSheet($"{KrMissionManager.LoadMissionMetaData(shown)!.Header}   {shown}");
        foreach (float moment in FilmSheet.Moments(flight.TotalAnimationTime))
        {
            if (!works && KrFilmClock.Seconds < moment - Before) KrFilmClock.Begin(moment - Before);
            for (; KrFilmClock.Seconds < moment; Step()) Aim(flight, (float)KrFilmClock.Seconds);
            Picture(Film);
            sheet.Add(PathOf(Film), moment);
        }
        SaveFile(shown + ".jpg", sheet.Pack());
        Console.WriteLine(shown);
        mission.Destroy();
    }

    /// <summary>Roads and bridges have one of their own, and need no other.</summary>
    private static bool HasSite(string mission) =>
        AllMissions.SiteOfResult(mission) is not null || KrMissionManager.LoadMissionMetaData(mission)!.needsTerrains;

    /// <summary>What the mission has put there itself stands where its film ends.</summary>
    private void ShowInWorld(KrActionCameraMovement flight, KrMissionAction[] acts)
    {
        LoadRound(flight.GetCameraPosition(1));
        foreach (KrActionLoadObject load in acts.OfType<KrActionLoadObject>()
            .Where(static load => load.useWorldPosition && !load.dynamicObjects))
            for (int i = 0; i < load.templatePaths.Count; i++)
                Resources.Create(load.templatePaths[i], load.positions[i], load.rotations[i]);
        for (int i = 0; i < 60; i++, Thread.Sleep(4)) Step();
    }

    private void Aim(KrActionCameraMovement flight, float seconds)
    {
        float share = KrCameraManager.GetSplineValue(flight.sType, Math.Min(seconds, flight.animationTime), flight.animationTime);
        Aim(On(flight.GetCameraPosition(share)), On(flight.GetCameraTargetPosition(share)), flight.fov);

        Vector3 On(Vector3 place) => flight.useWorldSpace ? place : PlaceOn(parcel, place);
    }

    private static void Aim(Vector3 eye, Vector3 target, float lens)
    {
        Camera.Main!.FieldOfView = lens;
        Camera.Main.Transform.Position = eye;
        Camera.Main.Transform.LookAt(target);
    }

    private void Take(string name, Vector3 eye, Vector3 target, float lens, float second)
    {
        Aim(eye, target, lens);
        Steps(Settling);
        KrFilmClock.Begin(second);
        Steps(2);
        Picture($"{shown}-{name}");
        Console.WriteLine(PathOf($"{shown}-{name}"));
    }

    private void Show(KrMissionMetaData mission)
    {
        KrConstructionSite site = FindSite(mission);
        parcel = Layout.Shared[site.siteID];
        LoadRound(parcel.At(0, 0).At(parcel.Level));
        Finish(site, mission.missionID);
        LoadRound(parcel.FromMiddle(0));
        for (int i = 0; i < 25; i++, Thread.Sleep(4)) Step(); // the grass grows
    }
}
