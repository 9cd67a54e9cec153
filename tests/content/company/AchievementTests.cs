/*
 * Compares the targets of achievements, and the levels of skills, with what the content really
 * offers. The constructor builds a scene with the balancing and achievement managers; the test
 * counts machines, lessons, levels, stages and medals from the catalogues and holds each target
 * against its count.
 */
using Kr;
using Kr.Content;
using Kr.Content.Machines;
using Kr.Content.Missions;
using Kr.Content.World;
using Kr.Core;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Content.Tests;

/// <summary>Nothing is asked of the player that the game doesn't have.</summary>
public sealed class AchievementTests : IDisposable
{
    public AchievementTests()
    {
        GameLoop.Reset();
        KrTextManager.Init(force: true);
        MainScene.Build(typeof(KrBalancingManager), typeof(KrAchievementManager));
    }

    public void Dispose() => GameLoop.Reset();

    [Fact]
    public void No_achievement_asks_for_more_than_there_is()
    {
        // A machine with unlock level 0 is not counted, nor is one that is hidden or bound to a
        // place.
        KrMachine.MachineData[] forSale = Array.FindAll(Catalogue.Create(),
            static machine => machine is { locationBoundMachine: false, isHidden: false, unlockLevel: > 0 });
        int lessons = AllMissions.Plans.Count(static plan => plan.Record.missionType == KrMissionType.Tutorial);
        int dozerLessons = AllMissions.Plans.Count(static plan => KrMissionManager.IsDozerTutorial(plan.Id));
        int[] levels = KrBalancingManager.Instance.ExperienceTable;
        // The most that can be reached for each achievement. With 10 lessons, 2 of them for
        // dozers, it is 9; with 4 stages it is 3.
        var most = new Dictionary<KrAchievements, int>
        {
            [KrAchievements.AllMachinesBought] = forSale.Length,
            [KrAchievements.BrandDiversity] = forSale.DistinctBy(static machine => machine.manufacturer).Count(),
            [KrAchievements.EveryMachineTutorial] = lessons - dozerLessons + 1, // the two with a blade count as one
            [KrAchievements.LevelUp] = levels.Length,
            [KrAchievements.UnlockEvo] = Plan.Stages.Length - 1,
            [KrAchievements.CollectiblesFound] = Plan.Medals.Length,
            [KrAchievements.AllCollectiblesFound] = Plan.Medals.Length,
        };
        // Achievements without an entry above pass unchecked, so a new one with a limit needs its
        // own. Only the last target is compared, which covers the earlier ones as long as targets
        // rise.
        foreach (KrAchievement achievement in KrAchievementManager.Instance.possibleAchievements)
            if (most.TryGetValue(achievement.achievementID, out int there))
                Assert.True(achievement.targetValue[^1] <= there, $"{achievement.achievementID}: there are only {there}");
        // Every branch filled to its top must not need more points than there are levels: 31 skill
        // levels against 30 would fail.
        int skills = KrSkillSystem.AllSkillBranches.Sum(static branch => branch.MaxLevel);
        Assert.True(skills <= levels.Length, "there is a point for each skill");
    }
}
