using System.Collections;
using Kr.Persistence;

namespace Kr.Core;

/// <summary>How fast the player rises and what offences cost: levels, the experience they need, what they unlock, and fines.</summary>
public sealed partial class KrBalancingManager : KrManager<KrBalancingManager>, IKrLoadingPart
{
    /// <summary>Experience for each unit of money that a mission earns.</summary>
    public const float MONEY_TO_XP_FACTOR = 0.02f;

    /// <summary>Bonus that the results of a mission report when none of its steps was skipped.</summary>
    public const float MISSION_BONUS_NOTHING_SKIPPED = 0.1f;

    private const int ExperienceStep = 250;
    private const int StandardLevels = 20;

    public int maxPlayerLevel = StandardLevels, maxSkillpoints = 20;

    /// <summary>Entry n is the experience that ends level n. Each level takes 500 more than the one before it.</summary>
    public int[] experienceTable = MakeStandardTable();

    public int unlockLevelExtensionWorkshop = 10, unlockLevelExtensionGasStation = 15;
    public int unlockLevelGatekeeperEVO2 = 5, unlockLevelGatekeeperEVO3 = 10, unlockLevelGatekeeperEVO4 = 15;

    /// <summary>The share of all maintenance that each gas station saves.</summary>
    public float gasStationReduction = KrGasStationExtension.MAINTAINANCE_REDUCTION;
    public int redLightCharge = 800, speedingChargePerKmH = 13, trafficAccident = 400;

    public int MaxPlayerLevel => maxPlayerLevel;

    public int MaxSkillPoints => maxSkillpoints;

    public int[] ExperienceTable => experienceTable;

    /// <summary>The experience that ends the last level.</summary>
    public int MaxXP => experienceTable[^1];

    public int RedLightCharge => redLightCharge;

    public int SpeedingChargePerKmH => speedingChargePerKmH;

    public int TrafficCollision => trafficAccident;

    /// <summary>The share of all maintenance that the company's gas stations save.</summary>
    public float GasStationMaintenanceCostReduction =>
        KrProfileManager.HomebaseExtensionGasstationsBuilt() * gasStationReduction;

    public override IEnumerator Init()
    {
        if (experienceTable.Length != maxPlayerLevel)
            Log.Error("Check BalancingManager for experience Table, there is a missmatch between playerlevel and the experienceTable");
        if (experienceTable.Length == 0) experienceTable = MakeStandardTable();
        maxPlayerLevel = Math.Min(maxPlayerLevel, experienceTable.Length); // a level that no experience leads to can't be reached
        yield return null;
    }

    private static int[] MakeStandardTable() =>
        [.. Enumerable.Range(1, StandardLevels).Select(static level => ExperienceStep * level * (level + 1))];

    public static bool CanBuildExtensionWorkshop() => HasReached(Instance.unlockLevelExtensionWorkshop);

    public static bool CanBuildExtensionGasstation() => HasReached(Instance.unlockLevelExtensionGasStation);

    /// <summary>Never before the game has started.</summary>
    private static bool HasReached(int level) => KrAdministration.GameStarted && KrProfileManager.ActiveProfile.PlayerLevel >= level;

    // Skills have no manager of their own.

    /// <summary>Before any machine is made, since its capacity depends on them.</summary>
    void IKrLoadingPart.OnSceneStands()
    {
        KrSkillSystem.Restore();
        KrProfileManager.ActiveProfile.Data.PriceExtensions();
    }

    void IKrLoadingPart.OnBegin()
    {
        if (!KrAdministration.IsOnTestTrack) KrSkillSystem.RegisterNotification();
    }
}
