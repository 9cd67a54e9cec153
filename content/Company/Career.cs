using Kr.Core;

namespace Kr.Content.Company;

/// <summary>How a company rises.</summary>
internal static class Career
{
    /// <summary>The experience at which each level begins.</summary>
    private static readonly int[] levels =
    [
        100, 500, 1400, 3200, 6000, 9500, 12500, 15500, 19000, 26500,
        34000, 40500, 46500, 51500, 56500, 61500, 67000, 74000, 84000, 91000,
    ];

    public static void Set(KrBalancingManager balancing)
    {
        balancing.experienceTable = levels;
        balancing.gasStationReduction = 0.2f; // upkeep is low: a twentieth of it would never pay for the building
        balancing.unlockLevelGatekeeperEVO2 = 5;
        balancing.unlockLevelGatekeeperEVO3 = 10;
        balancing.unlockLevelGatekeeperEVO4 = 18;
    }
}
