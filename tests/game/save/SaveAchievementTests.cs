/*
 * Runs one achievement with the steps 10, 50 and 100 through gains, saving and restoring. The
 * constructor chooses a slot before anything else, then gives the manager its achievement, indexes
 * it and leaves that manager alone in the list that the fixture had filled. The diary and the
 * player's money show what was paid.
 */
using Kr;
using Kr.Persistence;

namespace Game.Tests;

public sealed class SaveAchievementTests : SaveFixture
{
    private readonly KrAchievement money = new()
    {
        achievementID = KrAchievements.MoneyEarned, levels = 3, targetValue = [10, 50, 100],
        rewardType = KrAchievement.RewardType.Money, rewardMoney = [1, 2, 4],
    };

    public SaveAchievementTests()
    {
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        KrAchievementManager manager = KrAchievementManager.Instance;
        manager.possibleAchievements = [money];
        manager.IndexAchievements();
        KrManagerBase.managerList = [manager];
    }

    [Fact]
    public void One_gain_can_reach_all_levels_and_each_pays_once()
    {
        // 120 passes 10, 50 and 100 at once and pays 1 + 2 + 4 = 7. The two later values add
        // neither money nor notes.
        KrAchievementManager.IncreaseAchievement(KrAchievements.MoneyEarned, 120);
        KrAchievementManager.SetAchievementValue(KrAchievements.MoneyEarned, 110);
        KrAchievementManager.SetAchievementValue(KrAchievements.MoneyEarned, 130);

        Assert.Equal((true, 130, 50_007), (money.Completed, money.currentValue, Profile.PlayerMoney));
        Assert.Equal(["MoneyEarned 120", "MoneyEarned 120", "MoneyEarned 120"], Diary.Noted);
    }

    [Fact]
    public void A_saved_company_goes_on_with_its_achievements()
    {
        KrAchievementManager.IncreaseAchievement(KrAchievements.MoneyEarned, 60);
        Assert.True(KrSerializableObjectManager.SerializeProfile());
        // Clears the object in memory, so the values checked below must come from the file: 60
        // passes 10 and 50, hence level 3.
        money.Reset();

        Reload();
        KrSerializableObjectManager.RestoreSections();

        Assert.Equal((3, 60, false), (money.currentLevel, money.currentValue, money.Completed));
    }

    [Fact]
    public void A_company_without_achievements_is_saved_too()
    {
        KrAchievementManager.Instance.possibleAchievements = [];
        KrAchievementManager.Instance.IndexAchievements();

        Assert.True(KrSerializableObjectManager.SerializeProfile());

        KrSerializableObjectManager.RestoreSections();
        // RestoreSections does not throw when a section fails, so the log has to be searched.
        Assert.DoesNotContain(Logged, static text => text.Contains("Exception"));
    }
}
