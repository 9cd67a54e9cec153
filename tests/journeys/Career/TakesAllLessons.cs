using Kr;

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
}
