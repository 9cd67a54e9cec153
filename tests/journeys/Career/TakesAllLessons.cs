using Kr;
using Kr.Mission;

namespace Journeys;

/// <summary>All lessons of the career one after the other, in a company that has done its first missions.</summary>
public sealed class TakesAllLessons : CompanyJourney
{
    private const int Level = 10;

    protected override IReadOnlyList<ICareerMission> Missions { get; } = [.. Career.Lessons];

    protected override void Found()
    {
        FoundCompany(Level, FirstFour);
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
    }

    /// <summary>A lesson that the career doesn't know yet would be left over.</summary>
    protected override void CheckTheEnd()
    {
        string[] left = [.. KrMissionManager.Instance.allMissionMetaDatas
            .Where(static mission => mission.missionType == KrMissionType.Tutorial && !mission.WasPlayed)
            .Select(static lesson => lesson.missionID).Distinct()];
        Check(left.Length == 0, $"all lessons have been taken, but for {string.Join(", ", left)}");
    }
}
