namespace Journeys;

/// <summary>The first stage of a career, from the first hole to the signed lease at the port. Each can also be played alone.</summary>
public sealed class AlderVale : CompanyJourney
{
    internal static ICareerMission[] Stage { get; } =
    [
        new DigsTheWalnutHole(), new DigsTheSandpit(), new FetchesThePallets(), new MendsTheWorkshop(), new SetsUpTheFair(),
        new DigsThePond(), new BuildsTheCottage(), new BuildsTheHumps(), new BuildsTheCulvert(), new RaisesAHouse(),
        new BuildsTheBarn(), new OpensTheGorge(), new LeasesTheWharf(),
    ];

    protected override IReadOnlyList<ICareerMission> Missions => Stage;
}
