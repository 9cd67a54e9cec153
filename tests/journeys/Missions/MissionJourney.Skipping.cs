using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

// Missions without their work.
public abstract partial class MissionJourney
{
    /// <summary>Missions that open this one, or its site, from the first on.</summary>
    protected static IEnumerable<string> Openers(string mission) => KrMissionManager.Instance.allMissionMetaDatas
        .Where(other => other.unlockedMissions.Contains(mission))
        .SelectMany(static other => Openers(other.missionID).Append(other.missionID));

    /// <summary>Takes the seat, skips the missions that open this one, and begins it.</summary>
    protected void BeginAfterOpeners(int level, string mission)
    {
        AwaitCompanies();
        string[] openers = [.. Openers(mission)];
        BeginAfter(level, [], openers.FirstOrDefault(mission));
        foreach (string opener in openers) SkipWhole(opener);
    }

    /// <summary>It opens the site of the one that is meant.</summary>
    private void SkipWhole(string opener)
    {
        while (Mission && Mission.metaData.missionID == opener)
        {
            int part = Mission.CurrentSubmissionIndex;
            DismissWindows(2);
            SkipPart(() => IsAt(opener, part), $"{opener}, part {part}");
        }
        DismissWindows(2);
        KrMissionMetaData next = KrMissionManager.Instance.allMissionMetaDatas
            .First(mission => KrMissionManager.GetMissionMetaData(opener)!.unlockedMissions.Contains(mission.missionID));
        if (!Mission) Check(KrMissionManager.StartMission(next.missionID), $"{next.missionID} begins");
        AwaitMission();
    }

    /// <summary>Skips the present part of the mission, and closes what is said about it.</summary>
    /// <param name="isOn">Whether that part still goes on.</param>
    /// <param name="part">Names it when it can't be skipped.</param>
    protected void SkipPart(Func<bool> isOn, string part)
    {
        Mission!.SkipCurrentSubmission();
        double end = Clock.UnscaledNow + 60;
        while (isOn())
        {
            Check(Clock.UnscaledNow < end, $"{part} can be skipped");
            DismissWindows(1);
        }
    }

    protected static bool IsAt(string mission, int part) =>
        Mission && Mission.metaData.missionID == mission && Mission.CurrentSubmissionIndex == part;

    /// <summary>Sees and hears what a part begins with, until it waits for the player or is over by itself.</summary>
    protected void AwaitWork(string mission, int part)
    {
        double end = Clock.UnscaledNow + 120;
        do
        {
            Check(Clock.UnscaledNow < end, $"{mission}, part {part + 1}: there is something to do");
            DismissWindows(1);
        }
        while (IsAt(mission, part) && !WaitsForPlayer);
    }

    private static bool WaitsForPlayer => !KrUIWindowController.IsBlack && Mission!.ActiveSubmission is { } part
        && part.ActiveConditions.Count > 0 && !part.ActiveConditions.Exists(static task => task is KrConditionGroup);

    /// <summary>Leaves the game and takes it up again in the middle of a part: the same has to be done as before.</summary>
    protected void ComeBack(string mission, int part)
    {
        string[] tasks = Tasks();
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        TakeTheSeat();
        Until(() => Company.HasFinishedMission(mission) || Mission && Mission.ActiveSubmission && !KrAdministration.GameLoading,
            "the mission goes on", 60);
        Pass(1);
        if (Company.HasFinishedMission(mission)) return; // where everybody has to leave, nobody stands any more
        Check(IsAt(mission, part), $"part {part} goes on, not {Mission!.CurrentSubmissionIndex}");
        string[] now = Tasks();
        Check(now.Order().SequenceEqual(tasks.Order()),
            $"{mission}, part {part + 1}: the same is to be done: {string.Join(", ", tasks)}; not: {string.Join(", ", now)}");
    }

    private static string[] Tasks() =>
        [.. Mission!.ActiveSubmission!.ActiveConditions.Select(static task => $"{task.UID} {task.GetType().Name}")];

    /// <summary>A picture without what lies on the screen.</summary>
    /// <param name="eye">From the middle of the site, to the right, up and away from the street.</param>
    protected void LookAtSite(string name, Transform site, Vector3 eye)
    {
        LookFrom(name, site.ToWorldPoint(eye), site.Position + new Vector3(0, 1, 0));
    }

    /// <summary>The same from anywhere. The game's camera goes on from where it was.</summary>
    protected void LookFrom(string name, Vector3 eye, Vector3 target)
    {
        Transform camera = Camera.Main!.Transform;
        Vector3 position = camera.Position;
        Quaternion rotation = camera.Rotation;
        KrUIManager.ShowHUD(false);
        camera.Position = eye;
        camera.LookAt(target);
        Picture(name);
        camera.SetPose(position, rotation);
        KrUIManager.ShowHUD(true);
    }
}
