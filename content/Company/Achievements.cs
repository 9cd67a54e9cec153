/*
 * Builds the list of achievements and hands it to the manager. Each entry of All goes through Paid
 * or Taught, which split its pairs into parallel arrays of targets and rewards, and Make fills in
 * what both kinds share: texts, store ids and grades. Secret may be wrapped round the result. The
 * arrays belong together by index, one element for each level.
 */
using Kr.Localization;
using static Kr.KrAchievements;

namespace Kr.Content.Company;

/// <summary>What there is to achieve. The titles are the texts "Achievement_…" with the name of the achievement.</summary>
internal static class Achievements
{
    private const int Thousand = 1000;

    /// <summary>In the order of the list that the player sees.</summary>
    private static KrAchievement[] All =>
    [
        Paid(AFreshStart, (1, 5)),
        Paid(FinishedMissions, (10, 10), (25, 50), (50, 200)),
        Paid(UnskippedMission, (5, 5), (15, 25), (35, 100)),
        Paid(CompleteDiggingMissions, (3, 2), (10, 15), (20, 60)),
        Paid(CompleteFlattenMissions, (1, 2), (5, 15), (10, 60)),
        Paid(CompleteConcreteMissions, (2, 2), (8, 15), (16, 60)),
        Paid(CompleteRoadworksMissions, (1, 5), (4, 20), (8, 60)),
        Paid(CompleteCraneMissions, (5, 2), (15, 15), (30, 60)),
        Paid(CargosTransported, (20, 2), (75, 15), (200, 60)),
        Taught(EveryMachineTutorial, (3, 100), (11, 500)),
        Paid(LevelUp, (5, 10), (10, 40), (20, 250)),
        Paid(UnlockEvo, (1, 60), (1, 200)),
        Paid(MoneyEarned, (250_000, 5), (2_000_000, 25), (10_000_000, 100)),
        Taught(MaxAccountBalance, (150_000, 100), (1_000_000, 300), (3_000_000, 1000)),
        Paid(FirstBoughtMachine, (1, 2)),
        Paid(FirstBoughtTrailer, (1, 2)),
        Paid(FirstRentedMachine, (1, 1)),
        Paid(FirstStoredMachine, (1, 1)),
        Paid(AllMachinesBought, (10, 20), (30, 100), (67, 500)),
        Paid(BrandDiversity, (5, 10), (13, 100)),
        Paid(CompleteSkillBranch, (1, 10)),
        Paid(GetAllSkills, (1, 100)),
        Paid(AllLocationsFound, (1, 50)),
        Paid(CollectiblesFound, (1, 1), (5, 5), (12, 20)),
        Paid(AllCollectiblesFound, (20, 100)),
        Paid(OverallDistance, (10_000, 2), (50_000, 10), (200_000, 50)),
        Paid(TrackDriveDistance, (500, 2), (3000, 10), (10_000, 50)),
        Paid(OverallDistanceReverse, (1000, 2), (5000, 10)),
        Paid(TrackDriveDistanceReverse, (1, 5)),
        Paid(PlayedTime, (3600, 2), (36_000, 20), (72_000, 100)),
        Paid(UseAutoLoad, (10, 2), (60, 10)),
        Paid(LocationJumper, (5, 1), (50, 5)),
        Paid(CoffeeTime, (1, 1), (10, 3)),
        Paid(MaxSpeed, (130, 5)),
        Secret(Paid(StuntBonus, (10, 1), (25, 5))),
        Secret(Paid(NightWithoutLights, (1, 2))),
        Secret(Paid(OnlyTavrelWalksOnWater, (1, 1))),
        Secret(Taught(SpeedingFine, (400, 50))),
        Secret(Taught(SpeedingFineTotal, (5000, 100))),
        Secret(Taught(RedLightStreak, (1, 50))),
        Secret(Taught(AbortATutorial, (1, 10))),
        Secret(Taught(LeaveTutorialCourse, (1, 10))),
        Paid(AllAchievementsUnlocked, (1, 1000)),
    ];

    /// <summary>
    /// All builds new objects whenever it is read, so a change to an achievement has to be made on
    /// those the manager holds.
    /// </summary>
    public static void Set(KrAchievementManager manager) => manager.possibleAchievements = All;

    /// <summary>Each level with its target and the thousands that it pays.</summary>
    private static KrAchievement Paid(KrAchievements id, params (float Target, int Thousands)[] levels)
    {
        KrAchievement made = Make(id, [.. levels.Select(static level => level.Target)]);
        made.rewardType = KrAchievement.RewardType.Money;
        // Money is written in thousands: (10, 40) pays 40,000 at target 10. Taught takes its
        // second number as it stands, so an entry moved from one to the other needs new numbers.
        made.rewardMoney = [.. levels.Select(static level => level.Thousands * Thousand)];
        return made;
    }

    /// <summary>Each level with its target and the experience that it brings.</summary>
    private static KrAchievement Taught(KrAchievements id, params (float Target, int Experience)[] levels)
    {
        // Targets are floats, which hold whole numbers exactly up to 16,777,216; the largest in
        // the list, 10,000,000, still fits.
        KrAchievement made = Make(id, [.. levels.Select(static level => level.Target)]);
        made.rewardType = KrAchievement.RewardType.Experience;
        made.rewardExperience = [.. levels.Select(static level => level.Experience)];
        return made;
    }

    /// <summary>
    /// Changes the achievement it is given and returns the same object, so that it can wrap an
    /// entry within the list.
    /// </summary>
    private static KrAchievement Secret(KrAchievement achievement)
    {
        achievement.hidden = true;
        return achievement;
    }

    /// <summary>The first level is 0.</summary>
    private static KrAchievement.PS4Grade GradeOf(KrAchievements id, int level) =>
        id == AllAchievementsUnlocked ? KrAchievement.PS4Grade.Platinum : KrAchievement.PS4Grade.Bronze + level;

    private static KrAchievement Make(KrAchievements id, float[] targets)
    {
        // Expects targets in the order of the levels, since the index is the level from here on.
        // One target makes a single achievement, two or more an incremental one.
        var made = new KrAchievement
        {
            achievementID = id,
            levels = targets.Length,
            targetValue = targets,
            incremental = targets.Length > 1,
            title = ForEachLevel($"Achievement_{id}"),
            description = ForEachLevel($"Achievement_{id}_Description"),
        };
        // Asked of the finished object, one id for each level counted from 0, and therefore not
        // part of the initializer above.
        string[] ids = [.. targets.Select((_, level) => made.GetAchievementIdPerLevel(level))];
        // The four fields share one array: writing an element through one of them changes it for
        // the others too.
        made.storeID_Android = ids;
        made.storeID_iOS = ids;
        made.xboxIDs = ids;
        made.ps4IDs = ids;
        // Grades count up from Bronze, so the third level gets Bronze + 2. C# does not check that
        // such a sum is a defined grade; look at the enum before giving an achievement a fourth
        // level.
        made.ps4Grades = [.. targets.Select((_, level) => GradeOf(id, level))];
        return made;

        // Every level shows the same text. Enum.Parse throws if KrText lacks the name, so a new
        // achievement needs both its title and its description there before the list can be built.
        KrText[] ForEachLevel(string text) => [.. Enumerable.Repeat(Enum.Parse<KrText>(text), targets.Length)];
    }
}
