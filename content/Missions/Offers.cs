/*
 * Gives the limits for offered missions, one entry per stage, where later stages still keep room
 * for earlier ones: EVO3 has 3, 4 and 6.
 */
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>How many missions wait for the player at a time.</summary>
internal static class Offers
{
    /// <summary>
    /// Made anew at each reading, so changes to a returned list don't reach the next caller.
    /// </summary>
    public static List<KrMissionGenerator.GeneratorSettings> Settings =>
    [
        new() { evoStage = KrEVOStage.EVO1, missionCountEVOI = 6, maxRoadRefurbishmentCount = 2, maxRoadLandDevCount = 3 },
        new()
        {
            evoStage = KrEVOStage.EVO2, missionCountEVOI = 4, missionCountEVOII = 6,
            maxRoadRefurbishmentCount = 2, maxRoadLandDevCount = 4,
        },
        new()
        {
            evoStage = KrEVOStage.EVO3, missionCountEVOI = 3, missionCountEVOII = 4, missionCountEVOIII = 6,
            maxRoadRefurbishmentCount = 3, maxRoadLandDevCount = 5,
        },
    ];
}
