using Kr.Content.Missions;
using Kr.Engine;
using Kr.Mission;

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
        Dictionary<string, string[]> now = AllMissions.Plans.SelectMany(static plan => plan.Build().Get<KrMission>()!.submissions)
            .ToDictionary(static part => $"{part.Mission.metaData.missionID} {part.UID}", Tasks);
        string[] lost = [.. from line in File.ReadLines(Path.Combine(AppContext.BaseDirectory, "SavedMissions.txt"))
            let words = line.Split(' ')
            let part = $"{words[0]} {words[1]}"
            from task in words[2..].Except(now.GetValueOrDefault(part, []))
            select $"{part} {task}"];
        Assert.True(lost.Length == 0, $"see Step.Numbered; these have another number or are gone: {string.Join(", ", lost)}");
    }

    private static string[] Tasks(KrSubmission part)
    {
        var tasks = new List<KrMissionCondition>();
        part.GetAllChildConditions(tasks);
        return [.. tasks.Select(static task => $"{task.UID}:{task.GetType().Name.Replace("KrCondition", "")}")];
    }
}
