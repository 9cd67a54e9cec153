using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// Any mission of the port and the city, by keys and mouse to its end. The company has its machines in store. The player looks at what the
/// mission asks for, takes a machine that can do it, and works. A part that goes wrong is told and skipped, so that the others are seen.
/// </summary>
public sealed partial class PlaysByHand : MissionJourney
{
    private const int Money = 3_000_000;

    /// <summary>Seconds without anything to do after which nothing more comes.</summary>
    private const float Patience = 40;

    /// <summary>One mission after the other in the same company. ONLY=id,id chooses some.</summary>
    private const string All = "All";

    /// <summary>Also for a single mission: others that are to be played before or after it.</summary>
    private static string[] Only => Environment.GetEnvironmentVariable("ONLY")?.Split(',') ?? [];

    /// <summary>PART=3 skips what comes before that part; PART=3-4 also what follows.</summary>
    private static readonly string[] wanted = (Environment.GetEnvironmentVariable("PART") ?? "1").Split('-');

    private readonly List<string> faults = [];

    private int flights;

    /// <summary>Of the latest mission.</summary>
    private KrUIMissionEndingWindow.KrUIMissionEndingWindowData? results;

    /// <summary>The mission that is played now.</summary>
    private string id = "";

    /// <summary>KEEP=FOLDER only puts the company there that is ready for the mission, for somebody to play.</summary>
    private static readonly string? keep = Environment.GetEnvironmentVariable("KEEP");

    private static IEnumerable<string> Missions =>
        AllMissions.Ids.Where(static id => id.StartsWith("EVOII") || id is "Expansion_EVOIII" or "Expansion_EVOIV");

    public override IEnumerable<string> Cases => keep is null ? [.. Missions, All] : AllMissions.Ids;

    /// <summary>One short mission of either stage is part of the tests.</summary>
    public override bool IsLong => Case is not ("EVOII_Roadworks_75x25_01" or "EVOIII_HighRise_50x50_01");

    /// <summary>All missions take as long as a career.</summary>
    protected override int LongestPlay => Case == All ? 1200 : base.LongestPlay;

    private bool IsAt(int part) => Mission && Mission.metaData.missionID == id && Mission.CurrentSubmissionIndex == part;

    protected override void Play()
    {
        Settle(Case == All ? "EVOIII_Gatekeeper_125x125_01" : Case);
        if (keep is not null)
        {
            Check(!Directory.Exists(keep), "KEEP names a new folder");
            KeepCompany(keep);
            return;
        }
        string[] missions = Case != All ? [.. Openers(Case).Append(Case).Union(Only)] : Only.Length > 0 ? Only : [.. Missions];
        foreach (string mission in missions) Play(mission);
        Check(faults.Count == 0, string.Join('\n', faults));
    }

    private void Play(string mission)
    {
        id = mission;
        KrUIWindowController.Requested += Note;
        int money = Company.PlayerMoney, before = faults.Count;
        Park(); // nobody takes a mission while he drives
        if (!isInCareer && !IsAt(0)) Check(KrMissionManager.StartMission(id), $"{id} begins");
        AwaitMission();
        double start = Clock.Now;
        int parts = Mission!.submissions.Count;
        bool hasSite = Mission.site;
        Vector3 middle = Mission.Transform.Position;
        Vector3 eye = Mission.Transform.ToWorldPoint(EyeOverTheSite);
        int last = wanted.Length > 1 ? int.Parse(wanted[1]) : parts;
        bool isWhole = true;
        for (int part = 0; IsAt(part); part++)
        {
            bool isAsked = Case == All || id == Case || Only.Contains(id);
            bool isCut = (Case == All || id == Case) && (part + 1 < int.Parse(wanted[0]) || part >= last);
            isWhole &= isAsked && !isCut;
            if (!isAsked || isCut) Skip(part);
            else Try(part);
        }
        See($"{id} ended");
        Console.WriteLine($"{id}: {parts + before - faults.Count} of {parts} parts by hand, {(Clock.Now - start) / 60:0.0} minutes, money "
            + $"{Company.PlayerMoney - money:+0;-0}, promised {KrMissionManager.GetMissionMetaData(id)!.totalProfit}");
        Check(Company.HasFinishedMission(id), "the company remembers the mission");
        if (isWhole && faults.Count == before) CheckPay();
        DismissWindows(2);
        KrUIWindowController.Requested -= Note;
        if (!hasSite) return;
        LookFrom($"{id} result", eye, middle + Vector3.UnitY);
        LookFrom($"{id} result afar", middle + (eye - middle) * 2 + new Vector3(0, 10, 0), middle + new Vector3(0, 12, 0));
    }

    /// <summary>Whoever has skipped nothing gets all that was promised, but for what the merchant's crew has set.</summary>
    private void CheckPay()
    {
        Check(results is { NothingSkipped: true }, "each part counts as finished");
        foreach (var (part, paid) in KrMissionManager.GetMissionMetaData(id)!.submissions.Zip(results!.Steps))
            Check(paid.Profit == part.GetTotalProfit() || paid.OwnProfit < paid.Profit,
                $"{paid.Name} is paid with {part.GetTotalProfit()}, not {paid.Profit}");
    }

    /// <summary>A company that has come as far as this mission, knows its country, and has its fleet in store.</summary>
    private void Settle(string mission)
    {
        AwaitCompanies();
        KrMissionMetaData record = KrMissionManager.GetMissionMetaData(mission)!;
        KrEVOStage stage = record.evoStages.Max();
        List<KrMissionMetaData> all = KrMissionManager.Instance.allMissionMetaDatas;
        string[] done = [.. all.Where(other => other.evoStages.Count > 0 && other.evoStages.Max() < stage
            && other.missionType is not KrMissionType.Test and not KrMissionType.Tutorial).Select(static other => other.missionID)];
        FoundCompany(Math.Max(record.neededPlayerLevel, 5), [.. FirstFour.Union(done), .. record.requiredPlayedMissions.Except(done)]);
        Company.PlayerUnlockedEVOStage = stage;
        Company.PlayerUnlockedEvoStageBarriers = mission == "Expansion_EVOIII" ? stage + 1 : stage;
        Company.AdjustPlayerMoney(Money);
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        KrSkillSystem.SetBranchLevel(SkillBranchID.Transport, 3);
        KrSkillSystem.SetBranchLevel(SkillBranchID.Earthmoving, 3);
        foreach (KrLocation place in KrLocationManager.Instance.staticLocations.Values) place.Discover(showNotification: false);
        OwnAll();
        DismissWindows(1);
    }

    private void Skip(int part)
    {
        if (IsAt(part) && Mission!.site) LookBeforeSkipping($"{id} {part + 1} skipped");
        if (IsAt(part)) SkipPart(() => IsAt(part), $"part {part + 1}");
    }

    private void Try(int part)
    {
        double start = Clock.Now;
        try
        {
            PlayPart(part);
            Console.WriteLine($"PART {id} {part + 1}: by hand, {Clock.Now - start:0} s");
        }
        catch (JourneyException fault) when (!isInCareer)
        {
            faults.Add($"part {part + 1}: {fault.Message}");
            Console.WriteLine($"PART {id} {part + 1}: failed after {Clock.Now - start:0} s: {fault.Message}");
            LetGoOfAll();
            See($"{id} {part + 1} failed");
            LookFromAbove($"{id} {part + 1} failed above");
            Skip(part);
        }
    }

    /// <summary>A month may end meanwhile. The game stands still until its accounts are read.</summary>
    protected override void Wait()
    {
        if (HasMonthEnded) CloseCelebration();
        else base.Wait();
    }

    private static void LetGoOfAll()
    {
        foreach (KeyCode key in Enum.GetValues<KeyCode>()) Hands.Hold(key, false);
    }

    /// <summary>Does whatever is asked for, one task after the other.</summary>
    private void PlayPart(int part)
    {
        bool isNew = true;
        for (double last = Clock.UnscaledNow; IsAt(part);)
        {
            if (KrAdministration.CinematicActive) Watch(part);
            if (Listen()) last = Clock.UnscaledNow;
            KrMissionCondition? task = IsAt(part) && IsFree ? NextTask() : null;
            if (!task)
            {
                Check(Clock.UnscaledNow < last + Patience, $"there is something to do, not only {Asked()}");
                Pass(0.25f);
                continue;
            }
            if (isNew) LookAround(part);
            isNew = false;
            double start = Clock.Now;
            string name = task.GetType().Name.Replace("KrCondition", "");
            Work(task);
            Until(() => !IsOn(task) || KrUIManager.ActiveWindow, $"{name} is done, not {(task ? task.Progress : 1):0.00} of it", 15);
            Console.WriteLine($"  {name}, {Clock.Now - start:0} s");
            last = Clock.UnscaledNow;
        }
    }

    /// <summary>A flight over the site, with a picture from the middle of it.</summary>
    private void Watch(int part)
    {
        const float Half = 3, Longest = 20;
        Pass(Half);
        if (KrAdministration.CinematicActive) See($"{id} {part + 1} flight {++flights}");
        Until(static () => !KrAdministration.CinematicActive, "the flight ends", Longest);
    }

    /// <summary>Nothing is shown or said, and the player can move.</summary>
    private static bool IsFree => Mission && Mission.ActiveSubmission && KrMissionManager.IsMissionActive && !KrAdministration.GameLoading
        && !KrAdministration.CinematicActive && !KrUIManager.ActiveWindow && !KrUIWindowController.IsBlack && KrAdministration.GameRunning;

    private static bool IsOn(KrMissionCondition task) =>
        task && Mission && Mission.ActiveSubmission && Mission.ActiveSubmission.ActiveConditions.Contains(task);

    private static string Asked() => Mission && Mission.ActiveSubmission
        ? string.Join(' ', Mission.ActiveSubmission.ActiveConditions.Select(static task => task.GetType().Name)) : "nothing";

    /// <summary>Reads what is said. Gives whether anything was.</summary>
    private bool Listen()
    {
        bool isAnything = false;
        for (int i = 0; KrUIManager.ActiveWindow; i++)
        {
            Check(i < 60, "the talk ends");
            ReadOn(KrUIManager.ActiveWindow);
            Pass(0.4f);
            isAnything = true;
        }
        return isAnything;
    }

    /// <summary>From the driver's seat, and from above the street.</summary>
    private void LookAround(int part)
    {
        string name = $"{id} {part + 1}";
        BringNear();
        Pass(1);
        See(name);
        if (Mission!.site) LookAtSite(name + " site", Mission.Transform, EyeOverTheSite);
    }

    /// <summary>Above the street, from the site's middle.</summary>
    private static Vector3 EyeOverTheSite => !Mission!.site ? default : IsOnRoad ? new(-23, 9, -4) : new(11, 13, -13 - Deep);

    /// <summary>From the street and, where the work is high up, from beside it. Pieces are there only while a machine is near.</summary>
    private void LookBeforeSkipping(string name)
    {
        const float High = 8;
        Until(static () => IsFree || KrUIManager.ActiveWindow, "the part has begun", 20);
        DismissWindows(1);
        BringNear();
        LookAtSite(name, Mission!.Transform, EyeOverTheSite);
        Vector3[] places = [.. Mission.ActiveSubmission!.AllVisibleImportantConditions.OfType<KrConditionDeliverObjects>()
            .SelectMany(static task => task.positions)];
        if (places.Length == 0 || places.Max(static place => place.Y) < High) return;
        Vector3 work = places.MaxBy(static place => place.Y);
        LookFrom(name + " high", Mission.Transform.ToWorldPoint(work + new Vector3(13, 9, -17)), Mission.Transform.ToWorldPoint(work));
    }

    /// <summary>What the player is told in passing, and paid in the end.</summary>
    private void Note(KrUIWindowData window)
    {
        switch (window)
        {
            case KrUIMessageWindow.KrUIMessageWindowData message:
                Console.WriteLine($"    \"{message.messageText}\"");
                break;
            case KrUIMissionEndingWindow.KrUIMissionEndingWindowData result:
                results = result;
                Console.WriteLine(
                    $"PAID {id}: {result.TotalTime / 60f:0.0} minutes, {result.TotalProfit} money, {result.TotalXP} experience");
                break;
        }
    }

    /// <summary>Half of the site's depth.</summary>
    private static float Deep => Mission!.site!.zLength / 2f;

    /// <summary>The site is a piece of a street, which leads through it from left to right.</summary>
    private static bool IsOnRoad => Mission!.site && Mission.site.trafficBlocker.Count > 0;
}
