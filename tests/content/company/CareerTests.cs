/*
 * Checks the tables behind a company's progress: the experience that player levels take, and the
 * targets and rewards of achievements. The constructor clears the game loop, loads the texts and
 * then builds both managers, whose instances the tests read. Dispose clears the loop again.
 */
using Kr;
using Kr.Content;
using Kr.Core;
using Kr.Engine;
using Kr.Localization;
using Kr.UI;

namespace Content.Tests;

/// <summary>What a company can reach makes sense.</summary>
public sealed class CareerTests : IDisposable
{
    public CareerTests()
    {
        GameLoop.Reset();
        KrTextManager.Init(force: true);
        MainScene.Build(typeof(KrBalancingManager), typeof(KrAchievementManager));
    }

    public void Dispose() => GameLoop.Reset();

    [Fact]
    public void Each_level_takes_more_experience_and_has_a_title()
    {
        KrBalancingManager levels = KrBalancingManager.Instance;
        Assert.Equal(levels.MaxPlayerLevel, levels.ExperienceTable.Length);
        // Sorting and dropping duplicates leaves the table as it is only if it rises strictly: 0,
        // 100, 100 would shrink to 0, 100 and fail.
        Assert.Equal(levels.ExperienceTable.Order().Distinct(), levels.ExperienceTable);
        string[] titles =
            [.. Enumerable.Range(1, levels.MaxPlayerLevel).Select(static level => KrUILevelUpWindow.GetPlayerLevelText(level).Translate())];
        Assert.Equal(levels.MaxPlayerLevel, titles.Distinct().Count());
        Assert.All(titles, static title => Assert.Equal(2, title.Split('\n').Length));
    }

    [Fact]
    public void Each_achievement_pays_more_with_each_level_and_says_what_to_do()
    {
        Assert.All(KrAchievementManager.Instance.possibleAchievements, static achievement =>
        {
            Assert.Equal(achievement.targetValue.Order(), achievement.targetValue);
            // Levels are shared out, money first: two rewards in money and one in experience make
            // three levels. The order is checked across both lists, so no experience reward may be
            // a smaller number than the last money reward.
            int[] rewards = [.. achievement.rewardMoney, .. achievement.rewardExperience];
            Assert.Equal(achievement.levels, rewards.Length);
            Assert.Equal(rewards.Order(), rewards);
            Assert.All(rewards, static reward => Assert.True(reward > 0));
            for (int level = 0; level < achievement.levels; level++)
            {
                // A brace left in the text would be a placeholder that was never filled in.
                Assert.DoesNotContain("{", achievement.GetDescirptionForLevel(level));
                Assert.NotNull(KrAchievementManager.SpriteForAchievement(achievement.achievementID, level));
            }
        });
    }
}
