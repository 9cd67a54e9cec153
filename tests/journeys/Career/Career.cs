/*
 * Puts together the list that CompanyJourney plays from front to back: the stage of AlderVale,
 * then the port, then the city. Missions of the port and the city are given by ID and become
 * PlaysByHand objects, and WithLessons sets each mission's lessons right before it. FROM and UNTIL
 * count places in this finished list, lessons included, so whatever is inserted shifts the numbers
 * of all that follows and of companies already kept.
 */
namespace Journeys;

/// <summary>All missions from the first hole to the last, in one company, in the order in which they open, and all lessons.</summary>
public sealed class Career : CompanyJourney
{
    /// <summary>
    /// The order here is the order of play.
    /// </summary>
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

    /// <summary>The lessons before a mission. It wants a level at which the company could also buy their machines.</summary>
    private static readonly Dictionary<string, string[]> lessons = new()
    {
        ["EVOI_Event_50x25_01"] = ["Newcomer", "Maintenance", "Excavator"],
        ["EVOI_Landscape_25x25_01"] = ["Loader"],
        ["EVOI_Residential_25x25_01"] = ["Mixer"],
        ["EVOI_Landscape_50x25_01"] = ["Dozer"],
        ["EVOI_Roadworks_50x25_01"] = ["TruckCrane", "Grader"],
        ["EVOI_Residential_25x25_02"] = ["TowerCrane"],
        ["EVOII_Landscape_50x25_01"] = ["Tractor"],
        ["EVOII_Roadworks_75x25_01"] = ["Road"],
        ["EVOII_Special_50x25_01"] = ["Drill"],
    };

    /// <summary>
    /// Spread into a list at once, because the base class counts it and reads it by index, and must
    /// meet the same mission objects each time.
    /// </summary>
    protected override IReadOnlyList<ICareerMission> Missions { get; } =
        [.. AlderVale.Stage.Concat(port.Concat(city).Select(PlaysByHand.InACareer)).SelectMany(WithLessons)];

    /// <summary>
    /// Evaluated lazily: each pass over it calls TakesALesson.InACareer anew.
    /// </summary>
    internal static IEnumerable<ICareerMission> Lessons => lessons.Values.SelectMany(static names => names).Select(TakesALesson.InACareer);

    /// <summary>
    /// A mission without an entry gives only itself. EVOI_Roadworks_50x25_01 gives three:
    /// TruckCrane, Grader, then the mission. Keys must equal a mission's Id exactly, or their
    /// lessons do not get into the career.
    /// </summary>
    private static IEnumerable<ICareerMission> WithLessons(ICareerMission mission) =>
        [.. lessons.GetValueOrDefault(mission.Id, []).Select(TakesALesson.InACareer), mission];
}
