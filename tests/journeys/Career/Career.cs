namespace Journeys;

/// <summary>All missions from the first hole to the last, in one company, in the order in which they open.</summary>
public sealed class Career : CompanyJourney
{
    private static readonly string[] port =
    [
        "EVOII_Landscape_50x25_01", "EVOII_Roadworks_Campaign_50x25_01", "EVOII_Roadworks_Campaign_50x25_02", "EVOII_Industrial_50x25_01",
        "EVOII_Roadworks_Campaign_50x25_03", "EVOII_Residential_25x25_01", "EVOII_Roadworks_75x25_01", "EVOII_Industrial_25x25_01",
        "EVOII_Special_Transport_01", "EVOII_Special_50x25_01", "EVOII_Gatekeeper_25x25_01", "EVOII_Gatekeeper_50x25_01",
        "EVOII_Gatekeeper_50x25_02", "Expansion_EVOIII",
    ];

    private static readonly string[] city =
    [
        "EVOIII_Residential_50x25_01", "EVOIII_Roadworks_50x25_01", "EVOIII_Landscape_50x50_01", "EVOIII_Roadworks_100x25_01",
        "EVOIII_Special_25x25_01", "EVOIII_HighRise_50x50_01", "EVOIII_Industrial_75x50_01", "EVOIII_HighRise_50x50_02",
        "EVOIII_Special_50x50_01", "EVOIII_Gatekeeper_125x125_01", "Expansion_EVOIV",
    ];

    protected override IReadOnlyList<ICareerMission> Missions { get; } =
        [.. AlderVale.Stage, .. port.Concat(city).Select(PlaysByHand.InACareer)];
}
