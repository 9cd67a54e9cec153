using System.Globalization;
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Mission;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// Finds the last view of a mission's film: it takes a picture for each line that somebody adds to the file which "VIEWS" names, until one
/// says "end". A line has the mission, the picture's name, the share of the day, eye and target in metres from the middle of the site to
/// the right, up and away from the street, and the lens: "EVOI_Landscape_25x25_01 bridge 0.42 7.5 2.6 -4.5 0.5 0.6 0.5 50".
/// </summary>
public sealed class TriesViews : ResultViews
{
    private const int Numbers = 8;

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
        if (numbers.Length != Numbers) return;
        if (shown != words[0]) Show(KrMissionManager.LoadMissionMetaData(words[0])!);
        shown = words[0];
        KrVisualFxSystem.Instance.SetDaytime(numbers[0], instant: true);
        Camera.Main!.FieldOfView = numbers[7];
        Camera.Main.Transform.Position = PlaceOn(parcel, new(numbers[1], numbers[2], numbers[3]));
        Camera.Main.Transform.LookAt(PlaceOn(parcel, new(numbers[4], numbers[5], numbers[6])));
        const int Settling = 12;
        Steps(Settling);
        Picture($"{words[0]}-{words[1]}");
        Console.WriteLine(PathOf($"{words[0]}-{words[1]}"));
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
