using Kr.Content.Missions;
using Kr.Engine;
using Kr.Mission;
using static Kr.Content.Missions.Steps;

namespace Content.Tests;

/// <summary>
/// A company that was left in the middle of a mission goes on there in a later version of the game. It knows each task by its number.
/// SavedMissions.txt has the tasks that companies may know, a part of a mission a line: add new ones, and never change the others.
/// </summary>
public sealed class SavedMissionTests : IDisposable
{
    public SavedMissionTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    [Fact]
    public void A_mission_finds_its_saved_tasks_again()
    {
        Dictionary<string, string[]> saved = File.ReadLines(Path.Combine(AppContext.BaseDirectory, "SavedMissions.txt"))
            .Select(static line => line.Split(' ')).ToDictionary(static words => $"{words[0]} {words[1]}", static words => words[2..]);
        Dictionary<string, string[]> now = AllMissions.Plans.Where(static plan => AllMissions.Ids.Contains(plan.Id))
            .SelectMany(static plan => plan.Build().Get<KrMission>()!.submissions)
            .ToDictionary(static part => $"{part.Mission.metaData.missionID} {part.UID}", Tasks);
        string[] lost = Missing(saved, now, static (task, tasks) => tasks.Contains(task) || tasks.Contains(NumberOf(task) + GONE));
        string[] added = Missing(now, saved, static (task, tasks) => tasks.Any(old => NumberOf(old) == NumberOf(task)));
        Assert.True(lost.Length == 0, $"see Step.Numbered; these have another number or are gone: {string.Join(", ", lost)}");
        Assert.True(added.Length == 0, $"these are new, add them to SavedMissions.txt:\n{string.Join('\n', added)}");
    }

    /// <summary>The tasks of the one that have no match in the same part of the other, written as in the file.</summary>
    private static string[] Missing(Dictionary<string, string[]> one, Dictionary<string, string[]> other,
        Func<string, string[], bool> isAmong) =>
        [.. from part in one
            let tasks = part.Value.Where(task => !isAmong(task, other.GetValueOrDefault(part.Key, [])))
            where tasks.Any()
            select $"{part.Key} {string.Join(' ', tasks)}"];

    /// <summary>With the colon behind it.</summary>
    private static string NumberOf(string task) => task[..(task.IndexOf(':') + 1)];

    private static string KindOf(KrMissionCondition task) =>
        task.Object.Name == GONE ? GONE : task.GetType().Name.Replace("KrCondition", "");

    private static string[] Tasks(KrSubmission part)
    {
        var tasks = new List<KrMissionCondition>();
        part.GetAllChildConditions(tasks);
        return [.. tasks.Select(static task => $"{task.UID}:{KindOf(task)}")];
    }
}
